namespace Banners.Server;

/// <param name="Boxes">Number of stars and what the box at that number holds.</param>
/// <param name="Reward">For winning every stage.</param>
/// <param name="Heading">The cell of a text column, like the next two.</param>
public sealed record ChapterRule(
    int Id,
    int Difficulty,
    List<StageRule> Stages,
    List<(int Stars, List<Goods> Goods)> Boxes,
    List<Goods> Reward,
    string Heading,
    string RewardName,
    string About,
    string BigIcon,
    string SmallIcon,
    string Effect
);

/// <summary>The campaign. Normal chapters are numbered from 1, hard ones from 101, hell ones from 201.</summary>
public sealed class StageRules
{
    private readonly Dictionary<string, StageRule> _stages = [];
    public List<ChapterRule> Chapters { get; }

    /// <summary>The stages of the normal chapters, in their order.</summary>
    public List<StageRule> Normal { get; }

    public StageRules(GameContent data)
    {
        foreach (var row in data["srv_stage"].Rows)
        {
            var stage = _stages[row.Key] = StageRule.Read(data, row);
            // The map announces these, so they stand in the client's table.
            if (data["pve_xiaoguan"].Find(row.Key) is { } shown)
                foreach (string column in ((string[])["reward1", "reward2"]).Where(column => shown[column] != ""))
                    stage.FirstWin.Add(new(shown[column], Math.Max(1, shown.Int(column + "Count"))));
        }
        var stages = _stages.Values.ToLookup(s => s.Chapter);
        Chapters =
        [
            .. data["srv_chapter"]
                .Rows.Select(r =>
                {
                    int id = int.Parse(r.Key);
                    int[] stars = id < 100 ? [10, 20, 30] : [6, 12];
                    return new ChapterRule(
                        id,
                        id / 100,
                        [.. stages[id].OrderBy(s => s.Number)],
                        [.. stars.Select((s, i) => (s, r.GoodsIn($"box{i + 1}")))],
                        r.GoodsIn("reward"),
                        r["heading"],
                        r["rewardName"],
                        r["about"],
                        r["bigIcon"],
                        r["smallIcon"],
                        r["effect"]
                    );
                }),
        ];
        Normal = [.. Chapters.Where(chapter => chapter.Difficulty == 0).SelectMany(chapter => chapter.Stages)];
    }

    public static string Key(int chapter, int stage) => $"PVE_{chapter:00}_{stage:00}";

    public StageRule? Find(int chapter, int stage) => _stages.GetValueOrDefault(Key(chapter, stage));

    public ChapterRule? Chapter(int id) => Chapters.Find(c => c.Id == id);
}
