using System.Collections;

namespace Banners.Engine;

/// <summary>
/// Windows, cells, models and effects, described in XML files. Each becomes a tree outside the world that is
/// copied whenever one is needed.
/// </summary>
public static class Templates
{
    internal sealed record Kind(Type Entry, Func<SceneObject, object?> Take, Func<SceneObject, IList>? Container);

    internal static readonly Dictionary<string, Func<TemplateElement, SceneObject, SceneObject>> Makers = [];
    internal static readonly Dictionary<string, List<Action<TemplateElement, SceneObject>>> Extensions = [];

    // Positions of these are checked even while nobody has said yet what they hold.
    internal static readonly Dictionary<string, Kind?> Kinds = new()
    {
        ["click"] = null,
        ["tabs"] = null,
        ["bar"] = null,
        ["fx"] = null,
    };

    private static readonly Dictionary<string, SceneObject?> known = [];
    private static Styles? styles;

    private static readonly List<Func<string, SceneObject?>> sources = [];

    static Templates()
    {
        Elements.Register();
        SolidElements.Register();
    }

    /// <summary>Fills windows with the sample texts and cells of their files, for looking at them.</summary>
    public static bool Samples { get; set; }

    /// <summary>
    /// Adds an element. The maker creates its object below the parent (<see cref="TemplateElement.Make"/>) and
    /// furnishes it; place, name and whatever all elements have is done for it.
    /// </summary>
    public static void Register(string element, Func<TemplateElement, SceneObject, SceneObject> make)
    {
        Makers[element] = make;
        Forget();
    }

    /// <summary>Makes trees that no file describes alone. It is asked before the files.</summary>
    internal static void AddSource(Func<string, SceneObject?> make) => sources.Add(make);

    /// <summary>Runs after an element and all below it were made: adds components, reads more attributes.</summary>
    public static void Extend(string element, Action<TemplateElement, SceneObject> add)
    {
        if (!Extensions.TryGetValue(element, out var list))
            Extensions[element] = list = [];
        list.Add(add);
        Forget();
    }

    /// <summary>
    /// Adds a kind of list for bind="kind:3": which component holds it, and of what. With <paramref name="adds"/>
    /// an element without the entry's component gets one.
    /// </summary>
    public static void AddKind<TEntry, TContainer>(string kind, Func<TContainer, List<TEntry>> list, bool adds = false)
        where TEntry : class
        where TContainer : Component, new()
    {
        Func<SceneObject, object?> take =
            typeof(TEntry) == typeof(SceneObject)
                ? o => o
                : o => (object?)o.Get<TEntry>() ?? (adds ? o.Add(typeof(TEntry)) : null);
        Kinds[kind] = new(typeof(TEntry), take, o => list(o.Add<TContainer>()));
        Forget();
    }

    /// <summary>The tree of an asset; null with one clear line in the log when there is none or its file is broken.</summary>
    public static SceneObject? Find(string asset)
    {
        if (known.TryGetValue(asset, out var tree) || (tree = Made(asset)) != null)
            return tree;
        var faults = new List<string>();
        tree = Load(asset, faults);
        foreach (string fault in faults)
            Log.Error(fault);
        return known[asset] = tree;
    }

    public static bool Exists(string asset) => Assets.Find(asset, ".xml") != null || Made(asset) != null;

    /// <summary>A living copy; null like <see cref="Find"/>.</summary>
    public static SceneObject? Create(string asset, SceneObject? parent = null) => Find(asset)?.Clone(parent);

    /// <summary>All faults of an asset's file, each with file and line.</summary>
    public static List<string> Check(string asset)
    {
        var faults = new List<string>();
        Load(asset, faults);
        return faults;
    }

    /// <summary>The look of a text style; null when there is none of that name.</summary>
    public static TextStyle? Style(string name) => Styles([]).Texts.GetValueOrDefault(name);

    /// <summary>The file is read anew when the asset is next asked for.</summary>
    public static void Forget(string asset)
    {
        if (Engine.Styles.IsAsset(asset))
            Forget();
        else
            known.Remove(asset);
    }

    public static void Forget()
    {
        known.Clear();
        styles = null;
        // Scenes are made anew with their templates: the graphics card would keep the old ones for ever.
        Mesh.GiveBackAll();
        Painting.GiveBackAll();
    }

    /// <summary>A tree of an asset that nobody else has, to become part of another one.</summary>
    public static SceneObject? MakeAnew(string asset, Action<string> report)
    {
        var faults = new List<string>();
        var tree = sources.Select(make => make(asset)).FirstOrDefault(made => made != null) ?? Load(asset, faults);
        faults.ForEach(report);
        return tree;
    }

    internal static bool IsElement(string name) => Makers.ContainsKey(name) || name is "row" or "content";

    private static SceneObject? Made(string asset)
    {
        if (known.TryGetValue(asset, out var tree))
            return tree;
        foreach (var make in sources)
            if (make(asset) is { } made)
                return known[asset] = made;
        return null;
    }

    private static SceneObject? Load(string asset, List<string> faults)
    {
        if (Assets.Find(asset, ".xml") is not { } file)
        {
            faults.Add($"There is no asset \"{asset}\"");
            return null;
        }
        return TemplateXml.Load(file, faults) is { } root ? Build(asset, root, faults) : null;
    }

    internal static SceneObject? Build(string asset, System.Xml.Linq.XElement root, List<string> faults) =>
        new TemplateBuild(asset, Styles(faults), faults).Build(root);

    private static Styles Styles(List<string> faults) => styles ??= Engine.Styles.Read(faults);
}
