using Banners.Messages;

namespace Banners.Server;

/// <summary>What the main screen asks for: the player's whole state, the times that run on, notices and level-ups.</summary>
public sealed class MainScreenFeature(Realm realm) : IFeature
{
    public void Map(Router router)
    {
        router.Map<VelkMainPBReq, VelkMainPBRespExt>("syncMainInfo", (c, _) => LoadAll(c));
        router.Map<ServerAccept, VelkSysNoticeEx>(
            "syncSysInfo",
            (c, _) =>
                new()
                {
                    notice = new(),
                    time = Times(c),
                    playerInfo = c.PlayerInfo(),
                    success = true,
                }
        );
        router.Map<ServerAccept, VelkLoadTimeResp>("loadTime", (c, _) => Times(c));
        router.Map<ServerAccept, VelkCenterNotice>("getCenterNotice", (_, _) => new());
        // The button of the carnival is always there; without an event it only says so.
        router.Map<firstJiaNianHuaReq, TotalDataResp>("getActivityList", (_, _) => new() { leftdata = new(), rightdata = new() });
        router.Map<ServerAccept, VelkPlayerLevelupInfoExt>("getPlayerLevelUp", LevelUps);
    }

    private VelkMainPBRespExt LoadAll(Call c)
    {
        var main = FullState.Closed();
        foreach (var feature in realm.Features)
            feature.Load(c, main);
        return main;
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        main.resp!.playerInfo = c.PlayerInfo();
        (main.refreshTime, main.serverTime) = (realm.UntilMidnight, c.Now);
        main.regTime = NewPlayerFeature.RegisteredAt(c.Player);
        main.showLogo = true;
    }

    /// <summary>Only the times that some feature runs differ from the closed ones.</summary>
    private VelkLoadTimeResp Times(Call c)
    {
        var main = LoadAll(c);
        return new()
        {
            refreshTime = main.refreshTime,
            serverTime = c.Now,
            dayTime = realm.SinceMidnight,
            playerInfo = main.resp!.playerInfo,
            nextFreeTime = main.lookForInit!.nextFreeTime,
            nextSilverFreeTime = main.lookForInit.nextSilverFreeTime,
            freePowerTimes = main.freePowerResp!.times,
            payGiftStartTime = main.payGiftResp!.startTime,
            payGiftEndTime = main.payGiftResp.endTime,
            lookForGiftStartTime = main.lookForGiftResp!.startTime,
            lookForGiftEndTime = main.lookForGiftResp.endTime,
            payDayGiftStartTime = main.payDayGiftResp!.startTime,
            payDayGiftEndTime = main.payDayGiftResp.endTime,
            dailyPayGiftStartTime = main.dailyPayGiftResp!.startTime,
            dailyPayGiftEndTime = main.dailyPayGiftResp.endTime,
            spendGoldGiftStartTime = main.spendGoldGiftResp!.startTime,
            spendGoldGiftEndTime = main.spendGoldGiftResp.endTime,
            huntSoulGiftStartTime = main.huntSoulGiftResp!.startTime,
            huntSoulGiftEndTime = main.huntSoulGiftResp.endTime,
            secretStoreStartTime = main.secretStoreStartTime,
            secretStoreEndTime = main.secretStoreEndTime,
            hasMail = main.mails!.mails.Count > 0,
            mails = main.mails,
            monthCardPersonCount = main.monthCard!.count,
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
                yuanbaoReward = pending.Gold,
                yinbiReward = pending.Silver,
                powerReward = pending.Stamina,
                unlocks = [.. pending.Unlocks.Select(id => new VelkLevelUpUnlock { unlockId = id })],
            },
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }
}
