using Banners.Messages;

namespace Banners.Server;

/// <summary>
/// Three windows may open by themselves after the whole state has arrived. Their features set the flags whenever they have
/// something to show; here all but one a day at most are taken back.
/// </summary>
internal static class SelfOpeningWindows
{
    public const int LeastLevel = 15;

    public static void Choose(Call c, VelkMainPBRespExt main)
    {
        var shown = c.Player.WindowsShown;
        bool free = c.Player.Level >= LeastLevel && c.Realm.DayOf(c.Player.Created) != c.Today && !shown.ContainsValue(c.Today);
        main.showMainWuJiang = main.showMainWuJiang && IsDue("general", c.Running(Occasion.LimitedGeneral)?.Days);
        main.isGongGaoDailyFirst = main.isGongGaoDailyFirst && IsDue("bulletin", c.Season(Calendar.Round / 2));
        main.showMainHuoDong = main.showMainHuoDong && IsDue("events", c.Season(Calendar.Round));

        bool IsDue(string window, Period? onceIn)
        {
            if (!free || onceIn is not { } period || period.Contains(shown.GetValueOrDefault(window)))
                return false;
            shown[window] = c.Today;
            free = false;
            return true;
        }
    }
}
