using Banners.Messages;

namespace Banners.Server;

/// <summary>What the main screen asks for: the player's whole state, the times that run on, notices and level-ups.</summary>
public sealed class MainScreenFeature : IFeature
{
    private const long RivalsPace = 10 * Milliseconds.Minute;

    public void Map(Router router)
    {
        router.Map<VelkMainPBReq, VelkMainPBRespExt>("syncMainInfo", (c, _) => LoadAll(c));
        router.Map<ServerAccept, VelkSysNoticeEx>("syncSysInfo", Poll);
        router.Map<ServerAccept, VelkLoadTimeResp>("loadTime", (c, _) => AllTimes(c));
        router.Map<ServerAccept, VelkCenterNotice>("getCenterNotice", (c, _) => Notices.Centre(c));
        router.Map<ServerAccept, VelkPlayerLevelupInfoExt>("getPlayerLevelUp", LevelUps);
    }

    private static VelkMainPBRespExt LoadAll(Call c)
    {
        var main = FullState.Closed();
        foreach (var feature in c.Realm.Features)
            feature.Load(c, main);
        SelfOpeningWindows.Choose(c, main);
        return main;
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        main.resp!.playerInfo = c.PlayerInfo();
        main.refreshTime = c.UntilMidnight;
        main.serverTime = c.Now;
        main.clockShift = (long)c.Realm.ClockAt(c.Now).Offset.TotalMilliseconds;
        main.fightRate = c.FightRate();
        main.regTime = NewPlayerFeature.RegisteredAt(c.Player);
        main.showLogo = true;
        main.hasUntoldLevel = c.Player.LevelUps is { Levels: > 0 };
        c.Open("goldguide", (level, _) => main.sysInfo!.unlockGoldGuideLevel = level);
        foreach (string feature in c.Rules.Features.Where(feature => !IsOver(c, feature)))
            c.Open(
                feature,
                (level, stage) =>
                    main.sysInfo!.openings.Add(
                        new()
                        {
                            name = feature,
                            level = level,
                            stage = stage,
                        }
                    )
            );
    }

    public void Times(Call c, VelkLoadTimeResp times)
    {
        times.playerInfo = c.PlayerInfo();
        times.refreshTime = c.UntilMidnight;
        times.serverTime = c.Now;
        times.dayTime = c.SinceMidnight;
        // Whatever somebody does may show in some window. What the rivals do follows from the clock.
        times.dealings = HashCode.Combine(times.dealings, c.Database.Changes, Presence.Count(c), c.Now / RivalsPace);
    }

    private static VelkLoadTimeResp AllTimes(Call c)
    {
        var times = FullState.ClosedTimes();
        foreach (var feature in c.Realm.Features)
            feature.Times(c, times);
        return times;
    }

    private static VelkSysNoticeEx Poll(Call c, ServerAccept request)
    {
        // Nobody waits for this reply, so it is the time to give a new zone its rivals.
        Rivals.CatchUp(c);
        var times = AllTimes(c);
        return new()
        {
            notice = Notices.Marquee(c),
            time = times,
            playerInfo = times.playerInfo,
            success = true,
        };
    }

    /// <summary>Their rewards were paid with the levels; this only tells of them, once.</summary>
    private static VelkPlayerLevelupInfoExt LevelUps(Call c, ServerAccept request)
    {
        var pending = c.Player.LevelUps ?? new();
        c.Player.LevelUps = null;
        return new()
        {
            levelupInfo = new()
            {
                level = c.Player.Level,
                levels = pending.Levels,
                yuanbaoReward = pending.Gold,
                yinbiReward = pending.Silver,
                powerReward = pending.Stamina,
                unlocks = [.. Opened(c, pending.Levels).Select(feature => new VelkLevelUpUnlock { unlockId = feature })],
            },
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }

    /// <summary>The goals end with a player's first days. Nobody is promised them after that, however late he reaches their level.</summary>
    private static bool IsOver(Call c, string feature) => feature == GoalFeature.Feature && GoalFeature.AreClosed(c);

    /// <summary>What his last levels have brought him. Some still waits for a stage, and older roles have had some for long.</summary>
    private static IEnumerable<string> Opened(Call c, int levels) =>
        c
            .Rules.Data["PlayerLevelUpInfo"]
            .Rows.Select(row => row.Key)
            .Where(feature => !IsOver(c, feature) && c.IsUnlocked(feature) && c.Unlock(feature).Level > c.Player.Level - levels);
}
