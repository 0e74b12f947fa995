using Banners.Messages;

namespace Banners.Server;

/// <summary>How far a player has come in the campaign, as the client is told.</summary>
public static class CampaignRecords
{
    public static int StarsOf(this Call c, ChapterRule chapter) => chapter.Stages.Sum(stage => c.Progress(stage)?.Stars ?? 0);

    public static bool IsPassed(this Call c, ChapterRule chapter) =>
        chapter.Stages.TrueForAll(stage => c.Progress(stage) != null);

    /// <summary>A chapter follows the one before it; hard and hell ones also wait for the same chapter one difficulty lower.</summary>
    public static bool IsOpen(this Call c, ChapterRule chapter)
    {
        bool Passed(int id) => c.Rules.Stages.Chapter(id) is not { } earlier || c.IsPassed(earlier);
        return (chapter.Id % 100 == 1 || Passed(chapter.Id - 1)) && (chapter.Difficulty == 0 || Passed(chapter.Id - 100));
    }

    public static bool IsOpen(this Call c, StageRule stage) => c.Player.Level >= stage.Needs && c.HasWayTo(stage);

    /// <summary>Whatever his level: the client tests that itself, so that a stage it holds opens when the level comes.</summary>
    private static bool HasWayTo(this Call c, StageRule stage) =>
        c.IsOpen(c.Rules.Stages.Chapter(stage.Chapter)!)
        && (c.Rules.Stages.Find(stage.Chapter, stage.Number - 1) is not { } earlier || c.Progress(earlier) != null);

    /// <summary>The first normal stage that is still to be won, else the last.</summary>
    public static StageRule Reached(this Call c) =>
        c.Rules.Stages.Normal[Math.Min(c.StagesWon(), c.Rules.Stages.Normal.Count - 1)];

    /// <summary>How many normal stages lie behind the player.</summary>
    public static int StagesWon(this Call c) => c.Rules.Stages.Normal.TakeWhile(stage => c.Progress(stage) != null).Count();

    public static Attempts AttemptsAt(this Call c, StageRule stage) => new(c, stage.Key, stage.Attempts);

    public static VelkXiaoGuan Stage(this Call c, StageRule stage) =>
        new()
        {
            daguanID = stage.Chapter,
            id = stage.Number,
            locked = !c.HasWayTo(stage),
            pass = c.Progress(stage) != null,
            star = c.Progress(stage)?.Stars ?? 0,
            leaveCount = c.AttemptsAt(stage).Left,
            totalCount = stage.Attempts,
            buyCount = c.AttemptsAt(stage).Bought,
            gold = stage.AttemptPrice,
            power = stage.Stamina,
            silver = stage.Silver,
            exp = c.ExpFor(stage.PlayerExp),
            level = stage.Needs,
            fight = stage.Level,
            dropItems = c.SpoilsOf(stage),
        };

    /// <summary>All that may fall at a stage today. What a great donation asks for stands first: he comes for that.</summary>
    public static List<string> SpoilsOf(this Call c, StageRule stage) =>
        [.. c.Rules.Drops(DonationFeature.DropList(c)).Select(drop => drop.Item), .. c.DropsOf(stage)];

    public static VelkDaGuanDetail Chapter(this Call c, ChapterRule chapter) =>
        new() { info = c.ChapterInfo(chapter), xiaoGuans = [.. chapter.Stages.Select(c.Stage)] };

    public static VelkDaGuanInfo ChapterInfo(this Call c, ChapterRule chapter)
    {
        int stars = c.StarsOf(chapter);
        List<int> boxes =
        [
            .. chapter.Boxes.Select(box =>
                c.Player.Campaign.Boxes.Contains(Box(chapter, box.Stars)) ? 2
                : stars >= box.Stars ? 1
                : 0
            ),
        ];
        return new()
        {
            id = chapter.Id,
            locked = !c.IsOpen(chapter),
            pass = c.IsPassed(chapter),
            star = stars,
            difficulty = chapter.Difficulty,
            boxStatusList = boxes,
            boxStatus = boxes.Contains(1) ? 1 : 0,
        };
    }

    public static string Box(ChapterRule chapter, int stars) => $"{chapter.Id}_{stars}";
}
