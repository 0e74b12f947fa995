using System.Numerics;

namespace Banners.Engine;

/// <summary>A named node of the world with a place, children and components.</summary>
public sealed partial class SceneObject
{
    private readonly List<SceneObject> children = [];
    private readonly List<Component> components = [];
    private readonly bool isTemplate;
    private bool activeSelf = true;
    private bool dying;

    public SceneObject(string name = "", SceneObject? parent = null)
        : this(name, parent, template: false) { }

    private SceneObject(string name, SceneObject? parent, bool template)
    {
        Name = name;
        isTemplate = template;
        Exists = true;
        Active = !template;
        if (parent != null)
            SetParent(parent, keepWorld: false);
        else if (!template)
            World.AddRoot(this);
    }

    /// <summary>An object outside the world: nothing on it wakes or runs. It is there to be cloned.</summary>
    public static SceneObject Template(string name, SceneObject? parent = null) => new(name, parent, template: true);

    public string Name { get; set; }

    /// <summary>What kind of thing it is, where a scene marks some of its objects.</summary>
    public string Tag { get; set; } = "";

    /// <summary>0 to 31: which cameras see it and what it touches.</summary>
    public int Layer { get; set; }

    public bool Exists { get; private set; }
    public SceneObject? Parent { get; private set; }
    public IReadOnlyList<SceneObject> Children => children;
    public IReadOnlyList<Component> Components => components;

    /// <summary>Changes when an object with anything on or below it gets another place in the tree.</summary>
    internal static int Arrangement { get; private set; }

    /// <summary>Active with all its ancestors.</summary>
    public bool Active { get; private set; }

    /// <summary>Its own switch; switching off hides the subtree and keeps the children's own switches.</summary>
    public bool ActiveSelf
    {
        get => activeSelf;
        set
        {
            if (!Exists || activeSelf == value)
                return;
            activeSelf = value;
            RefreshActive();
        }
    }

    public void SetParent(SceneObject? parent, bool keepWorld = true)
    {
        if (!Exists || parent == Parent && parent != null)
            return;
        for (var p = parent; p != null; p = p.Parent)
            if (p == this)
                throw new InvalidOperationException($"\"{Name}\" cannot become a child of its own descendant");
        var (position, rotation, scale) = keepWorld ? (Position, Rotation, Scale) : default;
        if (Parent != null)
            Parent.children.Remove(this);
        else if (!isTemplate)
            World.RemoveRoot(this);
        Parent = parent;
        if (parent != null)
            parent.children.Add(this);
        else if (!isTemplate)
            World.AddRoot(this);
        Aside = parent?.aside ?? default;
        Moved();
        if (components.Count > 0 || children.Count > 0)
            Arrangement++;
        if (keepWorld)
        {
            Position = position;
            Rotation = rotation;
            var around = parent?.Scale ?? Vector3.One;
            LocalScale = new(Ratio(scale.X, around.X), Ratio(scale.Y, around.Y), Ratio(scale.Z, around.Z));
        }
        RefreshActive();
    }

    /// <summary>Place among its siblings; first child is drawn first.</summary>
    public int Index
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent == null)
                return;
            Parent.children.Remove(this);
            Parent.children.Insert(Math.Clamp(value, 0, Parent.children.Count), this);
            Arrangement++;
        }
    }

    public T Add<T>()
        where T : Component, new()
    {
        var c = new T();
        Attach(c);
        return c;
    }

    public Component Add(Type type)
    {
        var c = (Component)Activator.CreateInstance(type)!;
        Attach(c);
        return c;
    }

    public T? Get<T>()
        where T : class
    {
        foreach (var c in components)
            if (c is T found)
                return found;
        return null;
    }

    public T GetOrAdd<T>()
        where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>On this object or the nearest ancestor that has one.</summary>
    public T? GetAbove<T>()
        where T : class
    {
        for (var o = this; o != null; o = o.Parent)
            if (o.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>On this object and all below it, depth first.</summary>
    public List<T> GetBelow<T>(bool inactive = true)
        where T : class
    {
        var found = new List<T>();
        Collect(found, inactive);
        return found;
    }

    private void Collect<T>(List<T> found, bool inactive)
        where T : class
    {
        if (!inactive && !Active)
            return;
        foreach (var c in components)
            if (c is T t && (inactive || c.Enabled))
                found.Add(t);
        foreach (var child in children)
            child.Collect(found, inactive);
    }

    /// <summary>Itself or the first descendant of that name: depth first, children in order.</summary>
    public SceneObject? Find(string name)
    {
        if (Name == name)
            return this;
        foreach (var child in children)
            if (child.Find(name) is { } found)
                return found;
        return null;
    }

    /// <summary>A descendant by the names on the way to it, "top/value/gold".</summary>
    public SceneObject? Path(string path)
    {
        SceneObject? at = this;
        foreach (var range in path.Split('/'))
            if ((at = at.children.Find(c => c.Name == range)) == null)
                return null;
        return at;
    }

    /// <summary>Runs disable and destroy steps, then everything of it is gone.</summary>
    public void Destroy()
    {
        if (!Exists || dying)
            return;
        dying = true;
        if (!isTemplate)
        {
            Active = false;
            RefreshComponents();
        }
        foreach (var child in children.ToArray())
            child.Destroy();
        foreach (var c in components.ToArray())
            c.End();
        Exists = false;
        components.Clear();
        if (Parent != null)
            Parent.children.Remove(this);
        else if (!isTemplate)
            World.RemoveRoot(this);
        Parent = null;
    }

    private void Attach(Component c)
    {
        c.Attach(this);
        components.Add(c);
        if (!isTemplate && Exists)
            c.Begin();
    }

    internal void Detach(Component c) => components.Remove(c);

    private void RefreshActive()
    {
        bool active = !isTemplate && Exists && activeSelf && (Parent?.Active ?? true);
        if (active == Active)
            return;
        Active = active;
        // What was hidden until now doesn't glide in from its old place.
        if (active)
            shownFrame = Clock.Frame;
        RefreshComponents();
        // A step above may have switched this object again: the children then follow that newer state.
        foreach (var child in children.ToArray())
            child.RefreshActive();
    }

    private void RefreshComponents()
    {
        for (int i = 0; i < components.Count; i++)
            components[i].Refresh();
    }

    private static float Ratio(float a, float b) => b == 0 ? a : a / b;

    public override string ToString() => Name;
}
