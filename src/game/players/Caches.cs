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
    /// <summary>A general's grades are meant to stay as they were at the last full load, and no window reads a summary's life.</summary>
    private static readonly (Type, string)[] keptUntilLoad =
    [
        (typeof(VelkWuJiang), nameof(VelkWuJiang.fightGrades)),
        (typeof(WuJiangBase), nameof(WuJiangBase.life)),
    ];

    /// <summary>Both sides count these up by their own clocks, so one may be a point ahead.</summary>
    private static readonly string[] refilling = [nameof(VelkPlayerInfo.power), nameof(VelkPlayerInfo.skillNum)];

    public static List<string> Disagreements(PlayedGame game)
    {
        var told = game.OnServer(WholeState);
        var session = VelkHttpWrapper.instance;
        var generals = session.wuJCache;
        // The full record of a new general is fetched when it is first needed.
        var held = told.wuJiangDetails.FindAll(general => generals.VelkFindWuJiangDetail(general.name) != null);
        var details = held.Select(general => generals.VelkFindWuJiangDetail(general.name)!);
        return
        [
            .. Differences("player", session.playerInfo, told.resp!.playerInfo),
            .. Differences("team", generals.formation.wuJiangs, told.resp.formation!.wuJiangs),
            .. Differences("bag", generals.packageItems, told.packageItems, stack => stack.itemId),
            .. Differences("generals", details, held, general => general.name),
            .. Differences("roll", generals.wuJiangs, told.wuJiangs, general => general.name),
            .. Differences("souls", session.fightSoulCache.soulItems, told.fightSouls, soul => $"{soul.id}"),
        ];
    }

    private static VelkMainPBRespExt WholeState(Call c)
    {
        var state = FullState.Closed();
        foreach (var feature in c.Realm.Features)
            feature.Load(c, state);
        return state;
    }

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
            (IList own, IList others) when own.Count == others.Count => Enumerable
                .Range(0, own.Count)
                .SelectMany(i => Differences($"{what}.{i}", own[i], others[i])),
            (not null, not null) when told.GetType().IsDefined(typeof(ProtoContractAttribute)) => told.GetType()
                .GetFields()
                .Where(field =>
                    field.IsDefined(typeof(ProtoMemberAttribute)) && !keptUntilLoad.Contains((field.DeclaringType!, field.Name))
                )
                .SelectMany(field => Differences($"{what}.{field.Name}", field.GetValue(held), field.GetValue(told))),
            (int own, int other) when Math.Abs(own - other) == 1 && refilling.Any(name => what == $"player.{name}") => [],
            _ => Equals(held, told) ? [] : [$"{what} is {Words(held)} in the client and {Words(told)} on the server."],
        };

    private static string Words(object? value) =>
        value switch
        {
            null => "missing",
            IList list => $"{list.Count} long",
            _ => $"{value}",
        };
}
