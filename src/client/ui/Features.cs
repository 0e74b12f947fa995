/*
 * Turns the levels and stages in Session.VelkSysInfo into FeatureGate values, one property for
 * each feature. A gate takes the level first and the stage second, then optionally the text keys
 * for a missing level and a missing stage. Callers ask the gate whether it is open, what is
 * lacking, or let Admits show the hint. Of finds a gate by its row name instead, and such a gate
 * has the default texts.
 */
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// From when on each feature is open. Every entry, tab, dot, goal and hint that leads to one or speaks of it asks here. Each has
/// the name of its row in the server's table, which refuses whoever comes too early.
/// </summary>
public static class Features
{
    /// <summary>
    /// Read anew at each question and never kept here, so gates follow whatever VelkSysInfo the
    /// session holds at that moment. A gate that a caller stores keeps its old numbers.
    /// </summary>
    private static VelkSysInfo At => Session.VelkSysInfo;

    /// <summary>
    /// By the name of its row, for tables that speak of it; also what no window asks about. Null before anybody plays, and where
    /// an older server doesn't tell.
    /// </summary>
    public static FeatureGate? Of(string name) =>
        At.openings.Find(opening => opening.name == name) is { } found ? new FeatureGate(found.level, found.stage) : null;

    // ---- from the first levels on ----

    public static FeatureGate Campaign => new(At.pveLevel, At.pveLevelId);
    /// <summary>
    /// Without keys of its own a gate speaks through "UnLockLevel" and "opensAfterStage". Say it
    /// asks for level 10 and stage 5: a player of level 12 whose CurrentLevelId is 4 gets the stage
    /// text, one of level 8 with CurrentLevelId 5 gets the level text filled with 10.
    /// </summary>
    public static FeatureGate Bag => new(At.otherLevel, At.otherLevelId);
    public static FeatureGate Generals => new(At.wujiangDetailLevel, At.wujiangDetailLevelId);
    /// <summary>
    /// The order of the keys matters: the third argument is formatted with the level number, the
    /// fourth with the title of the stage.
    /// </summary>
    public static FeatureGate Recruiting => new(At.lookForLevel, At.lookForLevelId, "lookForClick", "lookForClickLevelId");
    public static FeatureGate Summoning => new(At.zhaoxiangLevel, At.zhaoxiangLevelId);
    public static FeatureGate Rewards => new(At.unlockJiangliLevel, At.unlockJiangliLevelId);
    public static FeatureGate DailyTasks => new(At.dailyTaskLevel, At.dailyTaskLevelId);
    public static FeatureGate MoneyTree => new(At.cashcowLevel, At.cashcowLevelId, "cashcowUnlock", "cashcowUnlockLevelId");
    /// <summary>
    /// Stage 0 counts as won, so the level alone decides and the stage text is never reached.
    /// </summary>
    public static FeatureGate GoldGuide => new(At.unlockGoldGuideLevel, 0);
    public static FeatureGate Explore => new(At.unlockExploreLevel, At.unlockExploreLevelId);

    // ---- how a general grows ----

    public static FeatureGate Training => new(At.levelupLevel, At.levelupLevelId, "levelupUnlock", "levelupUnlockLevelId");
    public static FeatureGate Gear => new(At.equipupLevel, At.equipupLevelId, "equipupUnlock", "equipupUnlockLevelId");
    public static FeatureGate GearBreak => new(At.weaponupLevel, At.weaponupLevelId, "weaponupUnlock", "weaponupUnlockLevelId");
    public static FeatureGate Skills => new(At.skillupLevel, At.skillupLevelId, "skillupUnlock", "skillupUnlockLevelId");
    public static FeatureGate StarUp => new(At.starupLevel, At.starupLevelId, "starupUnlock", "starupUnlockLevelId");
    public static FeatureGate Kills =>
        new(At.unlockKillLevel, At.unlockKillLevelId, "wujiangkillUnlock", "wujiangkillUnlockLevelId");
    /// <summary>
    /// A level above maxWuJiangLevel overrides both keys: with a maximum of 100 and a level of 120,
    /// Demand gives "featureNotOpenYet", whatever stage is lacking.
    /// </summary>
    public static FeatureGate FightSouls =>
        new(At.unlockFightSoulLevel, At.unlockFightSoulLevelId, "fightsoulUnlock", "fightsoulUnlockLevelId");
    public static FeatureGate Horses => new(At.unlockHorseLevel, At.unlockHorseLevelId, "horseUnlock", "horseUnlockLevelId");
    public static FeatureGate Inheritance =>
        new(At.unlockWujiangInhertLevel, At.unlockWujiangInhertLevelId, "wujiangInhertUnlock", "wujiangInhertUnlockLevelId");
    public static FeatureGate Bonding => new(At.unlockSwornLevel, At.unlockSwornLevelId);
    public static FeatureGate WiseSkills => new(At.unlockWiseskillLevel, At.unlockWiseskillLevelId);
    /// <summary>
    /// One key is enough here, because a gate with stage 0 can only lack the level.
    /// </summary>
    public static FeatureGate Books => new(At.unlockBookTechLevel, 0, "BookUnlock");
    public static FeatureGate Forge => new(At.unlockExclusiveForgeLevel, 0, "exclusiveUnlock");

    // ---- arenas ----

    public static FeatureGate Ladder =>
        new(At.unlockPvpLadderLevel, At.unlockPvpLadderLevelId, "leitaiUnlock", "leitaiUnlockLevelId");
    public static FeatureGate King => new(At.unlockWangZheLevel, At.unlockWangZheLevelId);
    /// <summary>
    /// The value is compared with the player's level, though its name doesn't say so.
    /// </summary>
    public static FeatureGate CrossArena => new(At.unlockCrossPVP, 0);
    public static FeatureGate Melee => new(At.unlockMeleeLevel, 0, "meleeClick");

    // ---- side modes ----

    public static FeatureGate SweepThrough =>
        new(At.huodongLevel, At.huodongLevelId, "huodongVelkClick", "huodongVelkClickLevelId");
    /// <summary>
    /// Only the level text is its own; a player who lacks the stage reads the default
    /// "opensAfterStage".
    /// </summary>
    public static FeatureGate Biography => new(At.unlockLiezhuanLevel, At.unlockLiezhuanLevelId, "liezhuanUnlock");
    public static FeatureGate Endless => new(At.unlockLilianLevel, At.unlockLilianLevelId, "lilianUnlock");
    public static FeatureGate WorldBoss => new(At.unlockMoWangLevel, At.unlockMoWangLevelId, "mowangClick");
    public static FeatureGate Tower => new(At.unlockTongTianLevel, At.unlockTongTianLevelId, "tongtianVelkClick");
    public static FeatureGate Heroes => new(At.unLockQunXiongLevel, At.unLockQunXiongLevelId, "qunxiongVelkClick");
    /// <summary>
    /// Shares level and stage with Heroes, so the two open together and a change of those values
    /// moves both. Only the text for a missing level differs.
    /// </summary>
    public static FeatureGate IdleStage => new(At.unLockQunXiongLevel, At.unLockQunXiongLevelId);
    public static FeatureGate Escort => new(At.unLockHuBaoLevel, At.unLockHuBaoLevelId, "hubaoClick");
    public static FeatureGate Immortal => new(At.unlockXianRenLevel, At.unlockXianRenLevelId, "xianrenClick");
    /// <summary>
    /// Tied to the values of Immortal in the same way.
    /// </summary>
    public static FeatureGate CityDefence => new(At.unlockXianRenLevel, At.unlockXianRenLevelId);
    /// <summary>
    /// Also a plain level, with no stage beside it.
    /// </summary>
    public static FeatureGate Gates => new(At.unlockGuoGuan, 0, "GuoGuanClick");
    public static FeatureGate Maze => new(At.unlockBaGuaLevel, At.unlockBaGuaLevelId, "bazhentuUnlock");

    // ---- other lords ----

    public static FeatureGate Chat => new(At.unlockChat, 0, "ChatUnlock");
    public static FeatureGate Friends => new(At.unlockFriendLevel, 0);
    public static FeatureGate Leaderboards => new(At.unlockRankLevel, At.unlockRankLevelId);
    public static FeatureGate Legion => new(At.unlockJTLevel, At.unlockJTLevelId);
    /// <summary>
    /// Level and stage are both needed. If they were 30 and 40, a player of level 35 with
    /// CurrentLevelId 39 would still be refused, and Lacks would give (0, 40).
    /// </summary>
    public static FeatureGate Conquest => new(At.unlockconquerLevel, At.unlockconquerLevelId);
}
