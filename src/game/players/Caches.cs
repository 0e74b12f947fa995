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
    /// <summary>What need not agree between two full loads.</summary>
    private static readonly (Type, string)[] keptUntilLoad =
    [
        // meant to stay
        (typeof(VelkWuJiang), nameof(VelkWuJiang.fightGrades)),
        // a run that begins anew has no team before its first fight
        (typeof(VelkAlwaysAttackInfo), nameof(VelkAlwaysAttackInfo.wuJiangs)),
        // read by no window
        (typeof(WuJiangBase), nameof(WuJiangBase.life)),
        (typeof(VelkBuySilver), nameof(VelkBuySilver.success)),
        (typeof(BuyResp), nameof(BuyResp.success)),
        // grow with his level, and come with the next purchase
        (typeof(VelkBuySilver), nameof(VelkBuySilver.num)),
        (typeof(VelkBuySilver), nameof(VelkBuySilver.tenNum)),
        (typeof(VelkHuBaoResp), nameof(VelkHuBaoResp.searchMoney)),
        // deleted ones stay, unseen
        (typeof(VelkPlayerMailInfo), nameof(VelkPlayerMailInfo.mails)),
        // about others: told when a page asks, or once a minute
        (typeof(VelkCaiShenRewardItemList), nameof(VelkCaiShenRewardItemList.items)),
        (typeof(VelkJuBaoPenRewardItemList), nameof(VelkJuBaoPenRewardItemList.items)),
        (typeof(VelkMonthCardResp), nameof(VelkMonthCardResp.count)),
        (typeof(VelkWelfareItem), nameof(VelkWelfareItem.curCount)),
        (typeof(VelkWelfareItem), nameof(VelkWelfareItem.status)),
        // for who has just come
        (typeof(VelkSysInfo), nameof(VelkSysInfo.mainHuoDongLevel)),
        // the dots of the drives need neither, and their windows ask anew
        .. from drive in (Type[])[typeof(SnowmanInitResp), typeof(CaoChuanJieJianInitResp), typeof(DaYanSanJunInitResp)]
        from field in (string[])[nameof(SnowmanInitResp.leaveTime), nameof(SnowmanInitResp.curCount)]
        select (drive, field),
    ];

    /// <summary>Both sides count these up by their own clocks, so one may be a point ahead.</summary>
    private static readonly (Type, string)[] refilling =
    [
        (typeof(VelkPlayerInfo), nameof(VelkPlayerInfo.power)),
        (typeof(VelkPlayerInfo), nameof(VelkPlayerInfo.skillNum)),
        (typeof(VelkHuBaoResp), nameof(VelkHuBaoResp.robPower)),
    ];

    /// <summary>Times that are left run on both sides, and once they are over nobody asks how long ago.</summary>
    private const long Seconds = 8_000;

    public static List<string> Disagreements(PlayedGame game)
    {
        var told = game.OnServer(WholeState);
        var session = VelkHttpWrapper.instance;
        // As its page does.
        if (session.VelkShowSpendGoldGift)
            session.payCache.VelkUpdateSpendGoldCount(session.playerInfo.todaySpendGold);
        var generals = session.wuJCache;
        // The full record of a new general is fetched when it is first needed.
        var held = told.wuJiangDetails.FindAll(general => generals.VelkFindWuJiangDetail(general.name) != null);
        var details = held.Select(general => generals.VelkFindWuJiangDetail(general.name)!);
        return
        [
            .. Differences("team", generals.formation.wuJiangs, told.resp!.formation!.wuJiangs),
            .. Differences("bag", generals.packageItems, told.packageItems, stack => stack.itemId),
            .. Differences("generals", details, held, general => general.name),
            .. Differences("roll", generals.wuJiangs, told.wuJiangs, general => general.name),
            .. Differences("souls", session.fightSoulCache.soulItems, told.fightSouls, soul => $"{soul.id}"),
            .. Records(session.HeldRecords.ToDictionary(record => record.GetType()), told),
        ];
    }

    private static VelkMainPBRespExt WholeState(Call c)
    {
        var state = FullState.Closed();
        foreach (var feature in c.Realm.Features)
            feature.Load(c, state);
        return state;
    }

    private static IEnumerable<string> Records(Dictionary<Type, object> held, object told) =>
        MembersOf(told)
            .Select(field => field.GetValue(told))
            .Where(IsRecord)
            .SelectMany(record =>
                held.TryGetValue(record!.GetType(), out object? own)
                    ? Differences(own.GetType().Name, own, record)
                    : Records(held, record)
            );

    private static bool IsRecord(object? value) => value?.GetType().IsDefined(typeof(ProtoContractAttribute)) == true;

    private static IEnumerable<FieldInfo> MembersOf(object record) =>
        record.GetType().GetFields().Where(field => field.IsDefined(typeof(ProtoMemberAttribute)));

    private static IEnumerable<string> Differences<T>(string what, IEnumerable<T> held, List<T> told, Func<T, string> key)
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
            (not null, not null) when IsRecord(told) => MembersOf(told)
                .Where(field => !Agree(field, field.GetValue(held), field.GetValue(told)))
                .SelectMany(field => Differences($"{what}.{field.Name}", field.GetValue(held), field.GetValue(told))),
            _ => Equals(held, told) ? [] : [$"{what} is {Words(held)} in the client and {Words(told)} on the server."],
        };

    /// <summary>Windows bring what can be claimed to the top of the lists that the model holds.</summary>
    private static bool HasSameRecords(IList held, IList told) =>
        told.Cast<object?>()
            .All(record => IsRecord(record) && held.Cast<object?>().Any(own => !Differences("", own, record).Any()));

    private static bool Agree(FieldInfo field, object? held, object? told) =>
        keptUntilLoad.Contains((field.DeclaringType!, field.Name))
        || field.Name.EndsWith("Time", StringComparison.Ordinal)
            && held is int or long
            && IsSameTime(Convert.ToInt64(held), Convert.ToInt64(told))
        || refilling.Contains((field.DeclaringType!, field.Name)) && Math.Abs((int)held! - (int)told!) <= 1;

    private static bool IsSameTime(long held, long told) => held <= 0 && told <= 0 || Math.Abs(held - told) <= Seconds;

    private static string Words(object? value) =>
        value switch
        {
            null => "missing",
            IList list => $"{list.Count} long",
            _ => $"{value}",
        };
}
