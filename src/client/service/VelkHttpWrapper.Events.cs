/*
 * Tells whether an event runs by using the enum member's number as an index into weekActivities,
 * the list of switches that TakeSession takes over from the server. The named properties go
 * through Runs, which casts the member and asks VelkShowWeekActivity. Nothing is stored here, so a
 * new list takes effect at the next reading.
 */
namespace Banners.Client;

/// <summary>Places in the lists of events that run and of events that are new.</summary>
public enum VelkEWeekActivities
{
    /// <summary>
    /// The order gives the numbers: Roulette is 0, ACTIVITY_PVE 12, DaYanSanJun 15. A member
    /// inserted or moved would make those behind it read another event's switch.
    /// </summary>
    Roulette,
    LimitWuJiang,
    BuyPower,
    XianRen,
    HengSao,
    PVE,
    LegionBoss,
    PVEDoubleSoul,
    JuBaoPen,
    Dice,
    PVE_Hard,
    PVE_Hell,
    ACTIVITY_PVE,
    Snowman,
    CaoChuanJieJian,
    DaYanSanJun,
}

// Which events run.
public sealed partial class VelkHttpWrapper
{
    /// <summary>
    /// An index outside the list gives false instead of throwing: with 13 switches, Snowman at 13
    /// does not run.
    /// </summary>
    public bool VelkShowWeekActivity(int activityType) => weekActivities.ElementAtOrDefault(activityType);

    public bool VelkShowRouletteActivity => Runs(VelkEWeekActivities.Roulette);
    public bool VelkShowLimitWuJiangActivity => Runs(VelkEWeekActivities.LimitWuJiang);
    public bool VelkShowBuyPowerActivity => Runs(VelkEWeekActivities.BuyPower);
    public bool VelkShowXianRenActivity => Runs(VelkEWeekActivities.XianRen);
    public bool VelkShowHengSaoActivity => Runs(VelkEWeekActivities.HengSao);
    public bool VelkShowLegionBossActivity => Runs(VelkEWeekActivities.LegionBoss);
    public bool VelkShowPVEDoubleSoulActivity => Runs(VelkEWeekActivities.PVEDoubleSoul);
    public bool VelkShowJuBaoPenActivity => Runs(VelkEWeekActivities.JuBaoPen);
    public bool VelkShowDiceActivity => Runs(VelkEWeekActivities.Dice);
    public bool ShowActivityPveActivity => Runs(VelkEWeekActivities.ACTIVITY_PVE);
    public bool VelkShowSnowman => Runs(VelkEWeekActivities.Snowman);
    public bool VelkShowCaoChuanJieJian => Runs(VelkEWeekActivities.CaoChuanJieJian);
    public bool VelkShowDaYanSanJun => Runs(VelkEWeekActivities.DaYanSanJun);

    /// <param name="difficulty">0 normal, 1 hard, 2 hell.</param>
    public bool VelkShowPVEActivity(int difficulty) =>
        Runs(
            difficulty switch
            {
                1 => VelkEWeekActivities.PVE_Hard,
                2 => VelkEWeekActivities.PVE_Hell,
                _ => VelkEWeekActivities.PVE,
            }
        );

    private bool Runs(VelkEWeekActivities activity) => VelkShowWeekActivity((int)activity);
}
