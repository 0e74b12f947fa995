namespace Banners.Messages;

/// <summary>
/// What tasks, goals and events can ask of a player. Saves and tables hold the names, so a name stays for good.
/// A new one goes into the group that it belongs to.
/// </summary>
public enum Deed
{
    // Counted
    Login, GoldSpent, TopUp, Stage, HardStage,
    Recruit, TenDraw, LimitedDraw, SoulHunt, HorseHunt, MoneyTree, Spin, Throw,
    GearLevel, SkillLevel, Potion,
    Ladder, CrossArena, Melee, WorldBoss, SweepThrough,
    Biography, EndlessCity, TowerFloor, Immortal, Gate, ConquestCity,
    Escort, StaminaSent, Meal, Donation, Oath,

    // The best value is kept: the highest, and of a rank the lowest
    TowerTop, Chronicle, InLegion, TechLevel, HorseLevel, PurpleHorses, EpicSouls, WiseSkills, BookLevel, StarUp, LadderRank,

    // Read from the player's state; nobody reports them. The last two have a chapter as their subject
    Level, Generals, FourStarGenerals, Power, StagesWon, ChapterStages, ChapterStars,
}
