using System.Collections;
using System.Reflection;
using Banners.Messages;
using ProtoBuf;

namespace Banners.Client;

/// <summary>
/// Copies a reply's record into the one that screens already hold: every field, records in it likewise, lists by their entries.
/// Lists can be copied alone, too.
/// </summary>
public static class RecordCopies
{
    /// <summary>
    /// Entries that stand for a place: a slot, a stage, a step of rewards. While their list keeps its length they stay the same objects,
    /// and no list shares them with another.
    /// </summary>
    private static readonly HashSet<Type> places =
    [
        typeof(ActivityXiaoGuan),
        typeof(FightSoul),
        typeof(VelkAttachement),
        typeof(VelkBookTech),
        typeof(VelkBoxRewardItem),
        typeof(VelkFightRewardItem),
        typeof(VelkFormation),
        typeof(VelkFreePowerTime),
        typeof(VelkHuBaoItem),
        typeof(VelkHuoDongGift),
        typeof(VelkKillDetail),
        typeof(VelkLevelGiftItem),
        typeof(VelkLieZhuanXiaoGuan),
        typeof(VelkLoginGiftItem),
        typeof(VelkQunXiongDaGuanAll),
        typeof(VelkVIPLevelGiftItem),
        typeof(VelkXiaoGuan),
    ];

    /// <summary>What can be won is only sent along when it has changed.</summary>
    private static readonly HashSet<Type> keptWhenEmpty =
    [
        typeof(VelkFightRewardItem),
        typeof(VelkLevelGiftItem),
        typeof(VelkLoginGiftItem),
        typeof(VelkRewardItem),
    ];

    /// <summary>Fields that only the first record of a thing is sure to hold: they stay once they say something.</summary>
    private static readonly Dictionary<Type, string[]> sentOnce = new()
    {
        [typeof(VelkAddLegionInfo)] = [nameof(VelkAddLegionInfo.legionName), nameof(VelkAddLegionInfo.createMoney)],
        [typeof(VelkCallOutGiftResp)] =
        [
            nameof(VelkCallOutGiftResp.description),
            nameof(VelkCallOutGiftResp.ruleContent),
            nameof(VelkCallOutGiftResp.content),
        ],
        [typeof(VelkEquipment)] = [nameof(VelkEquipment.extra)],
        [typeof(VelkHuoDongGift)] = [nameof(VelkHuoDongGift.subTaskId)],
        [typeof(VelkWuJiang)] = [nameof(VelkWuJiang.fightGrades)],
        [typeof(VelkXiaoGuan)] = [nameof(VelkXiaoGuan.fight)],
    };

    private sealed record Member(FieldInfo Field, bool InPlace, bool Once);

    private static readonly Dictionary<Type, Member[]> members = [];

    /// <summary>Without a given record nothing changes.</summary>
    /// <returns>The held record.</returns>
    public static T CopyFrom<T>(this T held, T? given)
        where T : class
    {
        if (given != null)
            Copy(held, given);
        return held;
    }

    private static void Copy(object held, object given)
    {
        if (ReferenceEquals(held, given))
            return;
        if (held is IList entries)
        {
            Refill(entries, (IList)given);
            return;
        }
        foreach (var member in MembersOf(held.GetType()))
        {
            object? own = member.Field.GetValue(held),
                value = member.Field.GetValue(given);
            if (value == null || member.Once && own is not (0 or "" or IList { Count: 0 }))
                continue;
            if (member.InPlace && own != null)
                Copy(own, value);
            else
                member.Field.SetValue(held, value);
        }
    }

    private static void Refill(IList held, IList given)
    {
        var entry = held.GetType().GetGenericArguments()[0];
        if (given.Count == 0 && keptWhenEmpty.Contains(entry))
            return;
        bool own = places.Contains(entry);
        if (!own || held.Count != given.Count)
        {
            held.Clear();
            foreach (object? each in given)
                held.Add(own ? Activator.CreateInstance(entry) : each);
        }
        if (own)
            for (int i = 0; i < held.Count; i++)
                Copy(held[i]!, given[i]!);
    }

    private static Member[] MembersOf(Type type)
    {
        if (members.TryGetValue(type, out var known))
            return known;
        var once = sentOnce.GetValueOrDefault(type, []);
        return members[type] = [
            .. from field in type.GetFields(BindingFlags.Instance | BindingFlags.Public)
            where field.IsDefined(typeof(ProtoMemberAttribute), false)
            select new Member(field, IsOwn(field.FieldType), once.Contains(field.Name)),
        ];
    }

    /// <summary>Lists and records stay the same objects.</summary>
    private static bool IsOwn(Type type) => type.IsGenericType || type.IsDefined(typeof(ProtoContractAttribute), false);
}
