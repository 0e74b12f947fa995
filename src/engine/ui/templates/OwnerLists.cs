using System.Collections;

namespace Banners.Engine;

/// <summary>
/// The lists of one owner while its file is read. Screens take widgets by position, so every position must
/// stand exactly once.
/// </summary>
internal sealed class OwnerLists(SceneObject owner, string title)
{
    private readonly SortedDictionary<(string Kind, int List), SortedDictionary<int, (object? Entry, int Line)>> lists = [];
    private readonly List<(string Name, SceneObject Object)> fields = [];

    public readonly SceneObject Object = owner;

    /// <summary>A fault, or null. The object is null for a position that stays empty.</summary>
    public string? Add(string bind, SceneObject? o, int line)
    {
        int colon = bind.IndexOf(':');
        if (colon <= 0)
            return $"bind \"{bind}\" must look like label:3";
        string kind = bind[..colon],
            at = bind[(colon + 1)..];
        if (kind == "field")
        {
            if (fields.Exists(f => f.Name == at))
                return $"field \"{at}\" of \"{title}\" is given twice";
            if (o != null)
                fields.Add((at, o));
            return null;
        }
        int list = char.IsDigit(kind[^1]) ? kind[^1] - '0' : 1;
        if (list != 1)
            kind = kind[..^1];
        if (!Templates.Kinds.TryGetValue(kind, out var known))
            return $"there is no list of kind \"{kind}\": {string.Join(", ", Templates.Kinds.Keys)} are known";
        if (!int.TryParse(at, out int position) || position < 0)
            return $"bind \"{bind}\" has no position";
        object? entry = o == null || known == null ? null : known.Take(o);
        if (o != null && known != null && entry == null)
            return $"this is no {kind}: it has no {known.Entry.Name}";
        if (!lists.TryGetValue((kind, list), out var entries))
            lists[(kind, list)] = entries = [];
        return entries.TryAdd(position, (entry, line))
            ? null
            : $"{Name(kind, list)}: position {position} is given twice, first in line {entries[position].Line}";
    }

    /// <summary>Hands the lists to the owner's components and names the gaps.</summary>
    public void Finish(Action<int, string> fault)
    {
        foreach (var ((kind, list), entries) in lists)
        {
            int next = 0;
            foreach (var (position, (_, line)) in entries)
            {
                for (; next < position; next++)
                    fault(line, $"{Name(kind, list)}: position {next} is missing");
                next = position + 1;
            }
            if (Templates.Kinds[kind]?.Container is not { } make)
                continue;
            // A second list is found by its order among the components: the first must be there, if only empty.
            for (int earlier = 1; earlier < list; earlier++)
                if (!lists.ContainsKey((kind, earlier)))
                    make(Object);
            IList target = make(Object);
            for (int i = 0; i < next; i++)
                target.Add(entries.TryGetValue(i, out var found) ? found.Entry : null);
        }
        if (fields.Count == 0)
            return;
        var holder = Object.Add<FieldContainer>();
        foreach (var (name, o) in fields)
        {
            holder.Names.Add(name);
            holder.Objects.Add(o);
        }
    }

    private string Name(string kind, int list) => $"{kind}{(list > 1 ? list : "")} list of \"{title}\"";
}

/// <summary>Widgets that a screen takes by the name of its field.</summary>
public sealed class FieldContainer : Component
{
    public List<string> Names = [];
    public List<SceneObject> Objects = [];

    /// <summary>The object of a field, or a component of it; null when the window has none.</summary>
    public T? Find<T>(string field)
        where T : class
    {
        int at = Names.IndexOf(field);
        return at < 0 ? null : Objects[at] as T ?? Objects[at].Get<T>();
    }
}
