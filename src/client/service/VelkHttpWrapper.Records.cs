using System.Reflection;
using Banners.Messages;
using ProtoBuf;

namespace Banners.Client;

// The model holds one record of a kind, in a field of its own or of a cache. The whole state and every reply fill it by its type: a new
// one needs its field here and one in VelkMainPBRespExt.
public sealed partial class VelkHttpWrapper
{
    private static readonly FieldInfo[] recordsOfState = RecordsIn(typeof(VelkMainPBRespExt));

    private Dictionary<Type, Place> places = [];

    /// <summary>All of them that are there.</summary>
    public IEnumerable<object> HeldRecords => places.Values.Select(static place => place.Held).OfType<object>();

    /// <summary>Takes in a record that a reply has brought. Without one nothing changes.</summary>
    /// <returns>The held record. It stays the same object, so that who holds it sees the change.</returns>
    public T? Keep<T>(T? given)
        where T : class => (T?)places[typeof(T)].Merge(given);

    private void FindPlaces() =>
        places = typeof(VelkHttpWrapper)
            .GetFields()
            .Where(static field => field.FieldType.DeclaringType == typeof(VelkHttpWrapper))
            .Select(field => field.GetValue(this)!)
            .Append(this)
            .SelectMany(cache => RecordsIn(cache.GetType()).Select(field => new Place(cache, field)))
            .ToDictionary(static place => place.Kind);

    private static FieldInfo[] RecordsIn(Type type) =>
        Array.FindAll(type.GetFields(), static field => field.FieldType.IsDefined(typeof(ProtoContractAttribute), false));

    /// <param name="state">One that is empty forgets the last player's.</param>
    private void TakeRecords(VelkMainPBRespExt state)
    {
        foreach (var field in recordsOfState)
            if (places.TryGetValue(field.FieldType, out var place))
                place.Begin(field.GetValue(state));
    }

    private sealed class Place(object cache, FieldInfo member)
    {
        /// <summary>It is null until the server has sent one to this player.</summary>
        private readonly bool mayBeMissing = member.GetValue(cache) == null;

        public Type Kind => member.FieldType;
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
