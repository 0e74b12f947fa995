using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>One lesson: a row of controls that the player is led to press.</summary>
public sealed class Guide
{
    public int index,
        unlockLevel,
        unlockLevelId;
    public bool isFinished,
        isUnlocked;

    /// <summary>Left half done, it counts as finished at the next login.</summary>
    public bool skipUnFinished;

    /// <summary>The server hears nothing of its steps.</summary>
    public bool skilServer;

    public List<GuideItem> steps = [];

    public static Guide Read(string key)
    {
        var guide = new Guide
        {
            index = int.Parse(key),
            skipUnFinished = ResTableFullNameWrapper.GetItem("guide", key, "skip") != "0",
            skilServer = ResTableFullNameWrapper.GetItem("guide", key, "skipServer") == "1",
        };
        string table = $"guide_{key}";
        var numbers = ResTableContainer.GetTable(table)?.GetCol("step") ?? [];
        guide.steps = [.. numbers.Select(number => GuideItem.Read(guide, table, number)).OrderBy(item => item.step)];
        return guide;
    }

    /// <summary>The step at a position counted from 1.</summary>
    public GuideItem? At(int position) => steps.ElementAtOrDefault(position - 1);

    public void Finish()
    {
        steps.ForEach(item => item.finished = true);
        isFinished = true;
    }

    /// <summary>Goes on at a step: those before it count as done, and those from it on are played again.</summary>
    /// <param name="from">Where the player stood.</param>
    /// <param name="to">Where he goes on.</param>
    public void Jump(GuideItem from, GuideItem to)
    {
        foreach (var item in steps)
        {
            if (item.step >= from.step && item.step < to.step)
                item.finished = true;
            else if (item.step >= to.step && item.step <= from.step && !item.skipReset)
                item.finished = false;
        }
    }

    public GuidePB Progress() =>
        new()
        {
            index = index,
            finished = isFinished,
            steps = steps.ConvertAll(item => new GuideItemPB { step = item.step, finished = item.finished }),
        };
}

/// <summary>A step of a guide, as its table has it.</summary>
public sealed class GuideItem(Guide parent)
{
    public readonly Guide parent = parent;
    public int step,
        returnStep,
        count,
        sub;
    public string windowName = "",
        objName = "",
        hintCond = "",
        hint = "",
        dialogName = "",
        sound = "",
        doAction = "";
    public bool finished,
        pause,
        dialoged,
        skipReset;

    /// <summary>How often the player has left its window without having seen its hint.</summary>
    public int misses;

    public static GuideItem Read(Guide guide, string table, string key)
    {
        string Cell(string column) => ResTableFullNameWrapper.GetItem(table, key, column);
        return new(guide)
        {
            step = int.Parse(key),
            windowName = Cell("windowName"),
            objName = Cell("objName"),
            hintCond = Cell("hintCond"),
            hint = Cell("hint"),
            returnStep = Utils.TryParse(Cell("returnStep"), 0),
            count = Utils.TryParse(Cell("count"), 0),
            pause = Cell("pause") == "1",
            sub = Utils.TryParse(Cell("sub"), 0),
            dialogName = Cell("dialogName"),
            skipReset = Cell("skipReset") == "1",
            sound = Cell("sound"),
            doAction = Cell("doAction"),
        };
    }
}

/// <summary>A control that a step wants pressed, and what a click on it does.</summary>
public sealed class VelkGuideStepItem(SceneObject clickObj, Action onClick)
{
    public readonly SceneObject clickObj = clickObj;
    public readonly Action onClick = onClick;
    public bool finished;
}

public interface INewGuideHelper
{
    bool checkUnlock(int index, int unlockLevel, int unlockLevelId);
}

/// <summary>When a guide may begin: at its level and stage, and some only when there is something to do in them.</summary>
public sealed class VelkNewGuideHelpler : INewGuideHelper
{
    private const int FirstBattle = 1,
        Recruiting = 3,
        SignIn = 10,
        SoulHunt = 11,
        Immortal = 16,
        HorseHunt = 18,
        GearBreak = 19,
        FirstRecruits = 27,
        Summoning = 31,
        FreePlace = 32;
    private const int LevelOfGearBreak = 15;

    public static readonly VelkNewGuideHelpler instance = new();

    /// <summary>The lesson on breakthroughs is shown on somebody of the team who can have one now.</summary>
    public static WuJiangBase? ReadyForGearBreak =>
        Session
            .BattleFormation.wuJiangs.Select(Session.VelkGetWuJiang)
            .FirstOrDefault(static general => general is { level: >= LevelOfGearBreak, CanBreakUp: true });

    public bool checkUnlock(int index, int unlockLevel, int unlockLevelId)
    {
        if (index == FirstBattle)
            return true;
        var session = Session;
        if (session.VelkPlayerInfo.Level < unlockLevel || session.CurrentLevelId < unlockLevelId)
            return false;
        return index switch
        {
            Recruiting => session.HasTimedDraw,
            SignIn => session.VelkHasLoginReward,
            Summoning => session.VelkCanSummonWuJiang,
            GearBreak => ReadyForGearBreak != null && !session.VelkGetAllWuJiangs().Exists(HasBrokenThrough),
            FirstRecruits => CanPlace(2),
            FreePlace => CanPlace(1),
            Immortal => session.VelkHasXianRen,
            // These end with a hunt, which costs gold once the free one is used.
            SoulHunt => session.payCache.huntSoulInitResp is { nextFreeTime: <= 0 },
            HorseHunt => session.payCache.huntHorseInitResp is { nextFreeTime: <= 0 },
            _ => true,
        };
    }

    private static bool HasBrokenThrough(WuJiangBase general) =>
        general.weaponBreakLevel + general.armBreakLevel + general.accBreakLevel > 0;

    /// <summary>The player may have brought them into the team by himself.</summary>
    public static bool CanPlace(int recruits) =>
        Session.BattleFormation.wuJiangs.Count(static name => name != "") + recruits
        <= Math.Min(VelkHttpWrapper.TeamSize, Session.VelkGetAllWuJiangs().Count);
}
