using System.Collections;
using System.Reflection;
using Banners.Messages;
using Banners.Server;
using ProtoBuf;

namespace Banners.Game.Players;

/// <summary>A reply that names rewards has to name all of them: a window that shows it has nothing else to go by.</summary>
internal static class NamedRewards
{
    /// <summary>What the player has after a request, and not what that has brought.</summary>
    private static readonly Type[] belongings =
    [
        typeof(VelkPlayerInfo),
        typeof(VelkPackageItemInfo),
        typeof(WuJiangBase),
        typeof(VelkWuJiang),
    ];

    /// <summary>They name what comes next. What was taken stands in the window where it was offered.</summary>
    private static readonly string[] aboutNext = ["GetOnlineGift", "SignToday", "clickReward"];

    /// <summary>What a request has given and its reply leaves out; nothing for one that names no rewards at all.</summary>
    public static List<Goods> Missing(string request, Call c)
    {
        if (aboutNext.Contains(request))
            return [];
        var named = new List<Goods>();
        var numbers = new HashSet<long>();
        Read(c.Reply, named, numbers);
        return named.Count == 0 ? [] : Goods.Sum(c.Given).FindAll(goods => !named.Contains(goods) && !IsSaid(goods));

        // Silver and experience often have a field of their own.
        bool IsSaid(Goods goods) => goods.IsNumber && numbers.Contains(goods.Count);
    }

    private static void Read(object? value, List<Goods> named, HashSet<long> numbers)
    {
        switch (value)
        {
            case null or string:
                break;
            case int or long:
                numbers.Add(Convert.ToInt64(value));
                break;
            case BattleDropItem drop:
                named.Add(new(drop.name, drop.count));
                break;
            case VelkRewardItem reward:
                named.Add(new(reward.itemName, reward.count));
                break;
            case IEnumerable list:
                // Ten draws are told one by one.
                var here = new List<Goods>();
                foreach (object? entry in list)
                    Read(entry, here, numbers);
                named.AddRange(here.Concat(Goods.Sum(here)));
                break;
            default:
                if (value.GetType().IsDefined(typeof(ProtoContractAttribute)) && !belongings.Contains(value.GetType()))
                    foreach (var field in value.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance))
                        Read(field.GetValue(value), named, numbers);
                break;
        }
    }
}
