using System.Collections;
using System.Reflection;
using Banners.Messages;
using ProtoBuf;

namespace Banners.Client;

/// <summary>
/// Copies a reply's record into the one that screens already hold: every field, records in it likewise, lists by their entries.
/// Lists can be copied alone, too. Where it is done otherwise, the record says so by a rule of Merging.cs.
/// </summary>
public static class RecordCopies
{
    private sealed record Member(FieldInfo Field, bool InPlace, bool Once);

    private sealed record Rules(Member[] Members, bool InPlace, bool UnlessEmpty);

    private static readonly Dictionary<Type, Rules> known = [];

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
        foreach (var member in RulesOf(held.GetType()).Members)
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
        var rules = RulesOf(entry);
        if (given.Count == 0 && rules.UnlessEmpty)
            return;
        if (!rules.InPlace || held.Count != given.Count)
        {
            held.Clear();
            foreach (object? each in given)
                held.Add(rules.InPlace ? Activator.CreateInstance(entry) : each);
        }
        if (rules.InPlace)
            for (int i = 0; i < held.Count; i++)
                Copy(held[i]!, given[i]!);
    }

    private static Rules RulesOf(Type type)
    {
        if (known.TryGetValue(type, out var rules))
            return rules;
        return known[type] = new(
            [
                .. from field in type.GetFields(BindingFlags.Instance | BindingFlags.Public)
                where field.IsDefined(typeof(ProtoMemberAttribute), false)
                select new Member(field, IsOwn(field.FieldType), field.IsDefined(typeof(MergeOnceAttribute), false)),
            ],
            type.IsDefined(typeof(MergeInPlaceAttribute), false),
            type.IsDefined(typeof(MergeUnlessEmptyAttribute), false)
        );
    }

    /// <summary>Lists and records stay the same objects.</summary>
    private static bool IsOwn(Type type) => type.IsGenericType || type.IsDefined(typeof(ProtoContractAttribute), false);
}
