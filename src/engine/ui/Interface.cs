namespace Banners.Engine;

/// <summary>
/// The order of everything flat. Widgets are drawn in it and touched in it from the end, so that what one
/// sees on top is what one hits.
/// </summary>
internal static class Interface
{
    private static readonly HashSet<Component> running = [];
    private static readonly HashSet<SceneObject> roots = [];
    private static readonly List<Panel> panels = [];
    private static readonly List<Widget> widgets = [];
    private static readonly List<HitArea> areas = [];

    private static readonly List<Widget> foundWidgets = [];
    private static readonly List<HitArea> foundAreas = [];
    private static ulong[] widgetKeys = [],
        areaKeys = [];
    private static int arrangement = -1,
        order;
    private static bool stale = true;

    /// <summary>All that is switched on, back to front, ready for the picture that is being drawn.</summary>
    public static IReadOnlyList<Widget> Widgets => widgets;

    /// <summary>What can be touched, back to front.</summary>
    public static IReadOnlyList<HitArea> Areas
    {
        get
        {
            Arrange();
            return areas;
        }
    }

    public static void Add(Component c)
    {
        running.Add(c);
        stale = true;
    }

    public static void Remove(Component c)
    {
        running.Remove(c);
        stale = true;
    }

    /// <summary>A depth or a panel has changed.</summary>
    public static void Rearrange() => stale = true;

    /// <summary>Before the first camera of a picture.</summary>
    public static void Prepare()
    {
        Arrange();
        for (int i = 0; i < panels.Count; i++)
            panels[i].Prepare();
    }

    private static void Arrange()
    {
        if (!stale && arrangement == SceneObject.Arrangement)
            return;
        stale = false;
        arrangement = SceneObject.Arrangement;
        panels.Clear();
        foundWidgets.Clear();
        foundAreas.Clear();
        roots.Clear();
        foreach (var c in running)
        {
            var top = c.Object;
            while (top.Parent != null)
                top = top.Parent;
            roots.Add(top);
        }
        order = 0;
        foreach (var root in World.Roots)
            if (roots.Contains(root))
                Walk(root, null);
        Sort(foundWidgets, widgets, ref widgetKeys);
        Sort(foundAreas, areas, ref areaKeys);
    }

    private static void Walk(SceneObject o, Panel? panel)
    {
        if (!o.Active)
            return;
        int at = order++;
        var components = o.Components;
        Widget? own = null;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is Panel { Running: true } p)
            {
                p.Above = panel;
                panels.Add(panel = p);
            }
        for (int i = 0; i < components.Count; i++)
            if (components[i] is Widget { Running: true } w)
            {
                own ??= w;
                w.ShownBy = w.StandsAlone ? null : panel;
                Push(ref widgetKeys, foundWidgets, w, panel, w.StandsAlone && panel != null ? 0 : w.Depth, at);
            }
        for (int i = 0; i < components.Count; i++)
            if (components[i] is HitArea { Running: true } a)
            {
                a.ShownBy = panel;
                Push(ref areaKeys, foundAreas, a, panel, own?.Depth ?? a.Depth, at);
            }
        var children = o.Children;
        for (int i = 0; i < children.Count; i++)
            Walk(children[i], panel);
    }

    // Panel depth, own depth, then the order of the objects; the order also keeps the sort stable.
    private static void Push<T>(ref ulong[] keys, List<T> found, T item, Panel? panel, int depth, int at)
    {
        if (found.Count == keys.Length)
            Array.Resize(ref keys, Math.Max(64, keys.Length * 2));
        keys[found.Count] = (ulong)Part(panel?.Depth ?? 0) << 48 | (ulong)Part(depth) << 32 | (uint)at;
        found.Add(item);
    }

    private static ushort Part(int depth) => (ushort)(Math.Clamp(depth, short.MinValue, short.MaxValue) - short.MinValue);

    private static void Sort<T>(List<T> found, List<T> sorted, ref ulong[] keys)
    {
        sorted.Clear();
        sorted.AddRange(found);
        keys.AsSpan(0, found.Count).Sort(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(sorted));
    }
}
