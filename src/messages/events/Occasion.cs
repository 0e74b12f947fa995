namespace Banners.Messages;

/// <summary>Whatever comes and goes with the calendar. Table srv_calendar has the days.</summary>
public enum Occasion
{
    // Entries on the main screen
    StrawBoats, LimitedGeneral, DailySpending, Feast, Roulette, EventStages, DailyTopUp, Dice, Snowman, TreasureBowl, LimitedBoss, LimitedGift, Meal,

    // Tabs of the reward hall
    GodOfWealth, RecruitingGifts, TotalTopUp, CallOut, TopUpDays, HuntGifts,

    // The carnival
    CarnivalLogin, CarnivalBulletin, CarnivalTasks, CarnivalExchange, CarnivalDailyTasks, CarnivalDailyExchange,
    CarnivalOffers, CarnivalDailyOffers, CarnivalDailyRush, CarnivalRush, CarnivalTotalSpending, CarnivalDailySpending,
    CarnivalDailyTopUp, CarnivalTotalTopUp, CarnivalTopUpRow,
    PowerRace, PowerRaceResult, SpendingRace, SpendingRaceResult, CrossSpendingRace, CrossSpendingRaceResult,

    // Bonus days
    SweepThroughBonus, ImmortalBonus, NormalStageBonus, HardStageBonus, HellStageBonus, DoubleSouls, DoubleStamina, LegionBossBonus,
}
