using Banners.Messages;

namespace Banners.Server;

/// <summary>
/// Three windows may open by themselves after the whole state has arrived. Their features set the flags whenever they have
/// something to show; here all but one a day at most are taken back.
/// </summary>
internal static class SelfOpeningWindows
{
    public const int LeastLevel = 15;

    /// <summary>The herald speaks of the monthly card and of the first days' gifts, and has nothing for who took both.</summary>
    private static bool HasTidings(VelkMainPBRespExt main) =>
        main.monthCard is { monthCardGiftStatus: not CardGiftStatus.Taken } || main.loginGiftResp is { allReceived: false };

    public static void Choose(Call c, VelkMainPBRespExt main)
    {
        var shown = c.Player.WindowsShown;
        bool free = c.Player.Level >= LeastLevel && c.Realm.DayOf(c.Player.Created) != c.Today && !shown.ContainsValue(c.Today);
        main.showMainWuJiang = main.showMainWuJiang && IsDue("general", c.Running(Occasion.LimitedGeneral)?.Days);
        main.isGongGaoDailyFirst = main.isGongGaoDailyFirst && IsDue("bulletin", c.Season(Calendar.Round / 2));
        main.showMainHuoDong = main.showMainHuoDong && HasTidings(main) && IsDue("events", c.Season(Calendar.Round));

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
