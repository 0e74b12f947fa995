using System.Collections;
using System.Reflection;
using Banners.Client;
using Banners.Messages;
using Banners.Server;
using ProtoBuf;

namespace Banners.Game.Players;

/// <summary>Holds what the client believes the player owns against what the server would tell a client that has just come.</summary>
internal static class Caches
{
    /// <summary>What may differ until the next full load, since no window shows it. Whatever else differs is told wrongly to somebody.</summary>
    private static readonly HashSet<(Type, string)> shownNowhere =
    [
        // The line-up of a siege holds it against itself: who is wounded brings the life that he had in his last fight.
        (typeof(WuJiangBase), nameof(WuJiangBase.life)),
        // Read in the reply that brings them, at the end of a fight.
        (typeof(VelkAlwaysAttackWuJiang), nameof(VelkAlwaysAttackWuJiang.killNum)),
        (typeof(VelkAlwaysAttackWuJiang), nameof(VelkAlwaysAttackWuJiang.addNum)),
        (typeof(VelkAlwaysAttackWuJiang), nameof(VelkAlwaysAttackWuJiang.killLevel)),
        (typeof(VelkAlwaysAttackWuJiang), nameof(VelkAlwaysAttackWuJiang.isAwake)),
        (typeof(VelkBuySilver), nameof(VelkBuySilver.success)),
        (typeof(BuyResp), nameof(BuyResp.success)),
        // The winners among the others are only told to who looks at the page, and it asks whenever it opens.
        (typeof(VelkCaiShenRewardItemList), nameof(VelkCaiShenRewardItemList.items)),
        (typeof(VelkJuBaoPenRewardItemList), nameof(VelkJuBaoPenRewardItemList.items)),
        // The last gift stays on its page, under the word that all are taken.
        (typeof(VelkOnlineGiftResp), nameof(VelkOnlineGiftResp.rewarItemList)),
        (typeof(CreateRoleRewardResp), nameof(CreateRoleRewardResp.rewarItemList)),
        // The dots of the drives need neither, and their windows open with an answer of their own.
        .. from drive in (Type[])[typeof(SnowmanInitResp), typeof(CaoChuanJieJianInitResp), typeof(DaYanSanJunInitResp)]
        from field in (string[])[nameof(SnowmanInitResp.leaveTime), nameof(SnowmanInitResp.curCount)]
        select (drive, field),
        // Held together with the points that they bring.
        (typeof(VelkPlayerInfo), nameof(VelkPlayerInfo.power)),
        (typeof(VelkPlayerInfo), nameof(VelkPlayerInfo.nextPowerTime)),
        (typeof(VelkPlayerInfo), nameof(VelkPlayerInfo.skillNum)),
        (typeof(VelkPlayerInfo), nameof(VelkPlayerInfo.nextSkillNumTime)),
        (typeof(VelkHuBaoResp), nameof(VelkHuBaoResp.robPower)),
        (typeof(VelkHuBaoResp), nameof(VelkHuBaoResp.nextRobPowerTime)),
    ];

    /// <summary>The client counts whole seconds, and the server takes a time that ends within two for over.</summary>
    private const long Seconds = 3_000;

    private static readonly Dictionary<Type, FieldInfo[]> members = [];

    public static List<string> Disagreements(PlayedGame game)
    {
        var told = WholeState(game);
        var session = VelkHttpWrapper.instance;
        // As its page does.
        if (session.VelkShowSpendGoldGift)
            session.payCache.VelkUpdateSpendGoldCount(session.playerInfo.todaySpendGold);
        // The server gives a free draw in the last seconds that the client still counts. Windows and dots go by the time as well.
        var (draws, offer) = (session.lookForInit, told.lookForInit!);
        if (draws.nextFreeTime <= Seconds)
            offer.isFree = draws.isFree;
        if (draws.nextSilverFreeTime <= Seconds)
            offer.isSilverFree = draws.isSilverFree;
        var (generals, campaign, pay, siege) = (session.wuJCache, session.pveCache, session.payCache, session.alwaysAttackCache);
        // The full record of a new general is fetched when it is first needed.
        told.wuJiangDetails.RemoveAll(general => generals.VelkFindWuJiangDetail(general.name) == null);
        var details = told.wuJiangDetails.Select(general => generals.VelkFindWuJiangDetail(general.name)!);
        int[] nextRewards =
        [
            session.VelkNextPassRewardLevelId,
            session.VelkNextHardPassRewardLevelId,
            session.VelkNextHellPassRewardLevelId,
        ];
        return
        [
            .. Differences("team", generals.formation, told.resp!.formation),
            .. Differences("bag", generals.packageItems, told.packageItems, stack => stack.itemId),
            .. Differences("generals", details, told.wuJiangDetails, general => general.name),
            .. Differences("roll", generals.wuJiangs, told.wuJiangs, general => general.name),
            .. Differences("souls", session.fightSoulCache.soulItems, told.fightSouls, soul => soul.id),
            .. Differences("potions", generals.yaoshuis, told.yaoShuis, potion => potion.id),
            .. Differences("medals", generals.wuJiangKillItems, told.wuJiangKillItems, medal => medal.id),
            .. Differences("techs", generals.legionInfos, told.legionInfos, tech => tech.type),
            .. Differences("stores", generals.storeRefreshItems, told.storeRefreshItems),
            .. Differences("chapters", campaign.daGuans, told.pveDaGuanIndex, chapter => chapter.id),
            .. Differences("stages", campaign.daGuanDetails, told.pveDaGuanDetails, chapter => chapter.info.id),
            .. Differences("chapter rewards", campaign.pveChapterRewardResps, told.pvePassRewardResps, reward => reward.daGuan),
            .. Differences("next rewards", nextRewards, told.nextPassRewardLevelId.ToArray()),
            .. Differences("reached chapter", campaign.currentDaGuanIndex, told.currentDaGuanID),
            .. Differences("reached stage", campaign.currentXiaoGuanIndex, told.currentXiaoGuanID),
            .. Differences("products", pay.gifts, told.gifts, product => product.id),
            .. Differences("funds", pay.growthFundResps, told.growthFundResps),
            .. Differences("offers", pay.conditionGiftResps.FindAll(pack => pack.isTriiger), told.conditionGiftResps),
            .. Differences("cities", siege.daGuans, told.alwaysAttackDaGuans),
            .. Differences("besiegers", siege.bloodWuJiangs.Values, told.alwaysAttackWuJiangs, general => general.name),
            .. Differences("floors", session.tongTianCache.floorItems, told.tongTianInitResp!.floorItems, floor => floor.floorId),
            .. Differences("carts", session.huBaoCache.huSongItems, told.initHuBaoResp!.items),
            .. Differences("events", session.weekActivities, told.weekActivities),
            .. Differences("news", session.newActivities, told.newActivities),
            .. Differences("power rate", session.VelkFightRate, told.fightRate),
            .. Differences("offer", session.VelkShowBuyGift, told.showBuyGift),
            .. Differences("goals", session.VelkShowGoalTask, told.showGoalTask),
            .. Differences("dot of the goals", session.VelkGoalTaskHint, !told.nothingAtGoals),
            .. Differences("dot of the carnival", session.VelkJiaNianHuaHint, !told.nothingAtCarnival),
            .. Differences("stamina", Stamina(session.playerInfo), Stamina(told.resp.playerInfo!)),
            .. Differences("skill points", SkillPoints(session.playerInfo), SkillPoints(told.resp.playerInfo!)),
            .. Differences("raids", Raids(session.huBaoCache.resp), Raids(told.initHuBaoResp.resp!)),
            .. Asked(game, "GuoGuanInfo", session.info),
            .. Asked(game, "ExclusiveForge", generals.exclusiveForgeInfo is { exclusiveWeapons.Count: > 0 } forge ? forge : null),
            .. Asked(game, "InitWiseSkill", session.wiseSkillResp is { wiseSkillDatas.Count: > 0 } skills ? skills : null),
            .. Records(session.HeldRecords.ToDictionary(record => record.GetType()), told),
        ];
    }

    /// <summary>Looking changes nothing: what a load would write is taken back.</summary>
    private static VelkMainPBRespExt WholeState(PlayedGame game)
    {
        var state = FullState.Closed();
        var chapters = VelkHttpWrapper.instance.pveCache.daGuanDetails.ConvertAll(chapter => chapter.info.id);
        try
        {
            game.OnServer(c =>
            {
                var offered = c.Player.Gifts.PacksOffered.Keys.ToHashSet();
                foreach (var feature in c.Realm.Features)
                    feature.Load(c, state);
                // Also those that the player has looked at since.
                state.pveDaGuanDetails = chapters.ConvertAll(id => c.Chapter(c.Rules.Stages.Chapter(id)!));
                // A load offers what has been earned by then.
                state.conditionGiftResps.RemoveAll(pack => !offered.Contains(pack.conditionalType));
                // Before it opens, each load deals out its teams anew.
                if (!c.IsUnlocked(KingFeature.Key))
                    state.wangZheInfo = null;
                throw new OperationCanceledException();
            });
        }
        catch (OperationCanceledException) { }
        return state;
    }

    /// <summary>What the client asks for once, when it first needs it, and then keeps current by other replies.</summary>
    private static IEnumerable<string> Asked<T>(PlayedGame game, string request, T? held)
        where T : class
    {
        if (held == null)
            return [];
        var realm = game.Server.Realm;
        var router = new Router(realm);
        foreach (var feature in realm.Features)
            feature.Map(router);
        var session = realm.Sessions.Find(HttpBehaviour.instance.cookie);
        return Differences(request, held, Wire.Decode<T>(router.Run(request, new(session, "", [], Enveloped: false))));
    }

    /// <summary>A count that grows by itself, with the part of the next point that has passed.</summary>
    private sealed record Refilled(long Time);

    private static Refilled Refill(int count, long next, long step) => new(count * step + (next > 0 ? step - next : 0));

    private static Refilled Stamina(VelkPlayerInfo player) => Refill(player.power, player.nextPowerTime, player.powerStep);

    private static Refilled SkillPoints(VelkPlayerInfo player) =>
        Refill(player.skillNum, player.nextSkillNumTime, player.skillNumRecoverTime * 1000L);

    private static Refilled Raids(VelkHuBaoResp escorts) =>
        Refill(escorts.robPower, escorts.nextRobPowerTime, escorts.robPowerStep);

    private static IEnumerable<string> Records(Dictionary<Type, object> held, object told) =>
        MembersOf(told)
            .Select(field => field.GetValue(told))
            .Where(IsRecord)
            .SelectMany(record =>
                held.TryGetValue(record!.GetType(), out object? own)
                    ? Differences(own.GetType().Name, own, record)
                    : Records(held, record)
            );

    private static bool IsRecord(object? value) => value != null && MembersOf(value).Length > 0;

    /// <summary>The fields of a record; none of anything else.</summary>
    private static FieldInfo[] MembersOf(object value)
    {
        var type = value.GetType();
        if (!members.TryGetValue(type, out var fields))
            members[type] = fields = type.IsDefined(typeof(ProtoContractAttribute))
                ? Array.FindAll(type.GetFields(), field => field.IsDefined(typeof(ProtoMemberAttribute)))
                : [];
        return fields;
    }

    private static IEnumerable<string> Differences<T, TKey>(string what, IEnumerable<T> held, List<T> told, Func<T, TKey> key)
        where TKey : notnull
    {
        var (own, others) = (held.ToDictionary(key), told.ToDictionary(key));
        return own
            .Keys.Union(others.Keys)
            .SelectMany(name => Differences($"{what}.{name}", own.GetValueOrDefault(name), others.GetValueOrDefault(name)));
    }

    private static IEnumerable<string> Differences(string what, object? held, object? told) =>
        (held, told) switch
        {
            (IList own, IList others) when own.Count == others.Count => HasSameRecords(own, others)
                ? []
                : Enumerable.Range(0, own.Count).SelectMany(i => Differences($"{what}.{i}", own[i], others[i])),
            (Refilled own, Refilled other) when IsSameTime(own.Time, other.Time) => [],
            (not null, not null) when IsRecord(told) => MembersOf(told)
                .Where(field => !Agree(field, field.GetValue(held), field.GetValue(told)))
                .SelectMany(field => Differences($"{what}.{field.Name}", field.GetValue(held), field.GetValue(told))),
            _ => Equals(held, told) ? [] : [$"{what} is {Words(held)} in the client and {Words(told)} on the server."],
        };

    /// <summary>Windows bring what can be claimed to the top of the lists that the model holds.</summary>
    private static bool HasSameRecords(IList held, IList told) =>
        told.Cast<object?>()
            .Index()
            .All(row => IsSame(held[row.Index], row.Item) || held.Cast<object?>().Any(own => IsSame(own, row.Item)));

    private static bool IsSame(object? held, object? told) => IsRecord(told) && !Differences("", held, told).Any();

    private static bool Agree(FieldInfo field, object? held, object? told) =>
        Equals(held, told)
        || shownNowhere.Contains((field.DeclaringType!, field.Name))
        || field.Name.EndsWith("Time", StringComparison.OrdinalIgnoreCase)
            && held is int or long
            && IsSameTime(Convert.ToInt64(held), Convert.ToInt64(told));

    /// <summary>Times that are left run on both sides, and once they are over nobody asks how long ago.</summary>
    private static bool IsSameTime(long held, long told) =>
        held <= Seconds && told <= Seconds || Math.Abs(held - told) <= Seconds;

    private static string Words(object? value) =>
        value switch
        {
            null => "missing",
            IList list => $"{list.Count} long",
            _ => $"{value}",
        };
}
