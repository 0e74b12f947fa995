using Banners.Messages;

namespace Banners.Client;

public static class LimitedBosses
{
    public static bool TimesUp(this VelkLimitBossTime hour) => hour is { startTime: <= 0, endTime: >= 0 };

    /// <summary>The event runs, and one of its hours of fighting has come.</summary>
    public static bool VelkTimesUp(this VelkLimitBossResp boss) => OpenHour(boss) != null;

    private static VelkLimitBossTime? OpenHour(VelkLimitBossResp boss) =>
        boss is { startTime: <= 0, endTime: >= 0 } ? boss.times.Find(TimesUp) : null;
}
