using Banners.Messages;

namespace Banners.Client;

public static class LimitedBosses
{
    /// <summary>The event runs, and one of its hours of fighting has come.</summary>
    public static bool VelkTimesUp(this VelkLimitBossResp boss) =>
        boss is { startTime: <= 0, endTime: >= 0 }
        && boss.times.Exists(static hour => hour is { startTime: <= 0, endTime: >= 0 });
}
