/*
 * Sends records through protobuf-net and back and demands that nothing changes on the way.
 * Reflection finds the ProtoContract types in the message assembly, and each becomes a theory case
 * that is sent as its constructor leaves it, filled by Filler, and zeroed. AssertArrives makes the
 * round trip, and AssertSame walks both copies side by side through the fields that Fields picks.
 * A new record type is therefore covered without a change here, unless Filler has no sample for
 * one of its field types.
 */
using System.Collections;
using System.Reflection;
using Banners.Messages;
using ProtoBuf;
using ProtoBuf.Meta;

namespace Banners.Tests.Messages;

/// <summary>Every record must arrive as it was sent, whatever its fields hold.</summary>
public class RecordsTests
{
    /// <summary>
    /// An open generic record cannot be created, so it is closed over VelkRewardItem, which works
    /// for a single type parameter only.
    /// </summary>
    private static readonly Type[] All =
    [
        .. typeof(VelkRewardItem)
            .Assembly.GetTypes()
            .Where(type => type.IsDefined(typeof(ProtoContractAttribute)))
            .Select(type => type.IsGenericType ? type.MakeGenericType(typeof(VelkRewardItem)) : type),
    ];

    public static TheoryData<Type> Records => [.. All];

    [Theory, MemberData(nameof(Records))]
    public void A_record_arrives_as_it_was_sent(Type type)
    {
        AssertArrives(Activator.CreateInstance(type)!);
        AssertArrives(new Filler().Record(type, depth: 2));
        AssertArrives(Zeroed(type));
    }

    [Fact]
    public void No_record_uses_a_tag_twice() =>
        Assert.All(
            All,
            type =>
            {
                int[] tags = [.. Fields(type).Select(field => field.GetCustomAttribute<ProtoMemberAttribute>()!.Tag)];
                // Distinct keeps the first of each tag in order, so tags 1, 2, 2 become 1, 2 and
                // no longer match.
                Assert.Equal(tags.Distinct(), tags);
            }
        );

    private static void AssertArrives(object sent)
    {
        using var wire = new MemoryStream();
        RuntimeTypeModel.Default.Serialize(wire, sent);
        // Writing leaves the position at the end, where reading would find no data.
        wire.Position = 0;
        AssertSame(sent, RuntimeTypeModel.Default.Deserialize(wire, null, sent.GetType()), sent.GetType().Name);
    }

    private static void AssertSame(object? sent, object? arrived, string path)
    {
        // A null on either side ends the walk here, so an empty list that arrives as null fails
        // instead of passing as the same.
        if (sent is null || arrived is null || !sent.GetType().IsDefined(typeof(ProtoContractAttribute)))
        {
            // A byte array is an IList too; it is kept out here to be compared whole below.
            if (sent is IList many and not byte[] && arrived is IList others)
            {
                Assert.True(many.Count == others.Count, $"{path}: {many.Count} sent, {others.Count} arrived");
                for (int i = 0; i < many.Count; i++)
                    AssertSame(many[i], others[i], $"{path}[{i}]");
            }
            else if (sent is byte[] bytes)
                Assert.Equal(bytes, arrived);
            else
                Assert.True(Equals(sent, arrived), $"{path}: {sent ?? "nothing"} sent, {arrived ?? "nothing"} arrived");
            return;
        }
        foreach (var field in Fields(sent.GetType()))
            AssertSame(field.GetValue(sent), field.GetValue(arrived), $"{path}.{field.Name}");
    }

    /// <summary>Zero must travel too: a constructor may have put something else into the field.</summary>
    private static object Zeroed(Type type)
    {
        object record = Activator.CreateInstance(type)!;
        // Creating an int? gives null, so Plain is needed to store a real 0.
        foreach (var field in Fields(type).Where(field => field.FieldType.IsValueType))
            field.SetValue(record, Activator.CreateInstance(Plain(field.FieldType)));
        return record;
    }

    /// <summary>What a field holds that may also hold nothing.</summary>
    private static Type Plain(Type type) => Nullable.GetUnderlyingType(type) ?? type;

    private static IEnumerable<FieldInfo> Fields(Type type) =>
        type.GetFields().Where(field => field.IsDefined(typeof(ProtoMemberAttribute)));

    /// <summary>Gives every field a value of its own, so that fields cannot be mistaken for each other.</summary>
    private sealed class Filler
    {
        /// <summary>
        /// Counts on through nested records and list items, one step for each call of Value.
        /// </summary>
        private int last;

        public object Record(Type type, int depth)
        {
            object record = Activator.CreateInstance(type)!;
            foreach (var field in Fields(type))
                if (Value(Plain(field.FieldType), depth) is { } value)
                    field.SetValue(record, value);
            return record;
        }

        private object? Value(Type type, int depth)
        {
            last++;
            if (type == typeof(int))
                return last;
            // Lies beyond 32 bits, so a long cut down to an int on the way would show.
            if (type == typeof(long))
                return last + (1L << 40);
            if (type == typeof(float))
                return last + 0.5f;
            if (type == typeof(double))
                return last + 0.1;
            if (type == typeof(bool))
                return true;
            if (type == typeof(string))
                return $"字 {last}";
            if (type == typeof(byte[]))
                return new[] { (byte)last, (byte)0 };
            if (type.IsEnum)
                return Enum.GetValues(type).Cast<object>().Last();
            // At depth 0 the items of a list of records come back null and are skipped, so that
            // list stays empty.
            if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
            {
                var list = (IList)Activator.CreateInstance(type)!;
                for (int i = 0; i < 2; i++)
                    if (Value(type.GenericTypeArguments[0], depth) is { } item)
                        list.Add(item);
                return list;
            }
            Assert.True(type.IsDefined(typeof(ProtoContractAttribute)), $"no sample for {type}");
            // From depth 2, nested records are filled two levels down. Below that a field keeps
            // what its constructor gave it, which also puts an end to records that contain
            // themselves.
            return depth > 0 ? Record(type, depth - 1) : null;
        }
    }
}
