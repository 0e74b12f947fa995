using System.Reflection;
using System.Runtime.CompilerServices;
using Banners.Messages;
using ProtoBuf;

namespace Banners.Client;

// The model holds one record of a kind. The whole state and every reply fill it by its type. A new one needs a field in VelkMainPBRespExt
// and no more: Kept finds it. Those that much of the client asks for have a field of the model or of a cache too.
public sealed partial class VelkHttpWrapper
{
    private static readonly FieldInfo[] recordsOfState = RecordsIn(typeof(VelkMainPBRespExt));

    /// <summary>Records whose parts have places of their own.</summary>
    private static readonly Type[] takenApart =
    [
        typeof(VelkMainPBResponse),
        typeof(VelkInitHuBaoResp),
        typeof(VelkTongTianInitResp),
    ];

    private Dictionary<Type, Place> places = [];

    /// <summary>All of them that are there.</summary>
    public IEnumerable<object> HeldRecords => places.Values.Select(static place => place.Held).OfType<object>();

    /// <summary>Takes in a record that a reply has brought. Without one nothing changes.</summary>
    /// <returns>The held record. It stays the same object, so that who holds it sees the change.</returns>
    public T? Keep<T>(T? given)
        where T : class => (T?)places[typeof(T)].Merge(given);

    /// <summary>What the server has last said of it, or null when it has said nothing to this player.</summary>
    public T? Kept<T>()
        where T : class => (T?)places[typeof(T)].Held;

    private void FindPlaces()
    {
        places = typeof(VelkHttpWrapper)
            .GetFields()
            .Where(static field => field.FieldType.DeclaringType == typeof(VelkHttpWrapper))
            .Select(field => field.GetValue(this)!)
            .Append(this)
            .SelectMany(cache => RecordsIn(cache.GetType()).Select(field => new Place(field.FieldType, cache, field)))
            .ToDictionary(static place => place.Kind);
        foreach (var kind in recordsOfState.Select(static field => field.FieldType).Except(takenApart))
            places.TryAdd(kind, new(kind, new StrongBox<object?>(), typeof(StrongBox<object?>).GetField("Value")!));
    }

    private static FieldInfo[] RecordsIn(Type type) =>
        Array.FindAll(type.GetFields(), static field => field.FieldType.IsDefined(typeof(ProtoContractAttribute), false));

    /// <param name="state">One that is empty forgets the last player's.</param>
    private void TakeRecords(VelkMainPBRespExt state)
    {
        foreach (var field in recordsOfState)
            if (places.TryGetValue(field.FieldType, out var place))
                place.Begin(field.GetValue(state));
    }

    private sealed class Place(Type kind, object cache, FieldInfo member)
    {
        /// <summary>It is null until the server has sent one to this player.</summary>
        private readonly bool mayBeMissing = member.GetValue(cache) == null;

        public Type Kind => kind;
        public object? Held => member.GetValue(cache);

        /// <summary>A new state. What is readonly is held by screens, and written over.</summary>
        public void Begin(object? given)
        {
            if (member.IsInitOnly)
                Held!.CopyFrom(given);
            else if (given != null || mayBeMissing)
                member.SetValue(cache, given);
        }

        public object? Merge(object? given)
        {
            if (Held is { } held)
                return held.CopyFrom(given);
            member.SetValue(cache, given);
            return given;
        }
    }
}
