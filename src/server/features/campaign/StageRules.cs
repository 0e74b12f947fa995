namespace Banners.Server;

/// <param name="OriginOffset">How much of the road lies behind its origin.</param>
public sealed record MapRule(string Scene, int Length, double OriginOffset, string CameraTheme);

/// <summary>One campaign stage.</summary>
/// <param name="Needs">Player level.</param>
/// <param name="Level">Level of its enemies.</param>
/// <param name="Soul">General whose souls fall here.</param>
/// <param name="FirstWin">Comes with the first win.</param>
/// <param name="Drops">List of table srv_drop.</param>
/// <param name="Story">Number of the told battle that stands here until the stage has been won; 0 for none.</param>
public sealed record StageRule(
    string Key,
    int Chapter,
    int Number,
    int Needs,
    int Level,
    MapRule Map,
    List<List<Goods>> Waves,
    string Boss,
    string Soul,
    int Stamina,
    int PlayerExp,
    int GeneralExp,
    int Silver,
    int Attempts,
    int AttemptPrice,
    List<Goods> FirstWin,
    string Drops,
    int Story
)
{
    public int Enemies => Waves.Sum(wave => wave.Sum(g => g.Count)) + (Boss == "" ? 0 : 1);
}

/// <param name="Boxes">Number of stars and what the box at that number holds.</param>
/// <param name="Reward">For winning every stage.</param>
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

    public StageRules(GameContent data, string language)
    {
        var maps = data["srv_map"]
            .Rows.ToDictionary(
                r => r.Key,
                r => new MapRule(r.Key["scene_".Length..], r.Int("length"), r.Number("offset"), r["camera"])
            );
        var armies = data["srv_army"]
            .Rows.ToDictionary(
                r => r.Key,
                r => ((string[])["wave1", "wave2", "wave3"]).Select(r.GoodsIn).Where(w => w.Count > 0).ToList()
            );
        var texts = data["pve_xiaoguan"];
        foreach (var row in data["srv_stage"].Rows)
        {
            string[] parts = row.Key.Split('_');
            var unlock = texts.Find(row.Key);
            var firstWin = row.GoodsIn("gift");
            foreach (string column in (string[])["reward1", "reward2"])
                if (unlock?[column] is { Length: > 0 } item)
                    firstWin.Add(new(item, Math.Max(1, unlock.Value.Int(column + "Count"))));
            _stages[row.Key] = new(
                row.Key,
                int.Parse(parts[1]),
                int.Parse(parts[2]),
                row.Int("needs"),
                row.Int("level"),
                maps[row["map"]],
                armies[row["army"]],
                row["boss"],
                row["soul"],
                row.Int("power"),
                row.Int("exp"),
                row.Int("generalExp"),
                row.Int("silver"),
                row.Int("attempts"),
                row.Int("price"),
                firstWin,
                row["drops"],
                row.Int("story")
            );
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
                        data.Text(r["heading"], language),
                        data.Text(r["rewardName"], language),
                        data.Text(r["about"], language),
                        r["bigIcon"],
                        r["smallIcon"],
                        r["effect"]
                    );
                }),
        ];
    }

    public static string Key(int chapter, int stage) => $"PVE_{chapter:00}_{stage:00}";

    public StageRule? Find(int chapter, int stage) => _stages.GetValueOrDefault(Key(chapter, stage));

    public ChapterRule? Chapter(int id) => Chapters.Find(c => c.Id == id);
}
