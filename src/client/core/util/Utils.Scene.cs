using System.Numerics;
using Banners.Engine;

namespace Banners.Client.LocalUtils;

/// <summary>Finding, switching, placing and freeing scene objects.</summary>
public static partial class Utils
{
    /// <summary>Itself or the first descendant of that name, depth first.</summary>
    public static SceneObject? Find(SceneObject? root, string name) => root?.Find(name);

    public static SceneObject? Find(SceneObject? root, Predicate<string> name)
    {
        SceneObject? found = null;
        Traverse(
            root,
            o =>
            {
                if (!name(o.Name))
                    return false;
                found = o;
                return true;
            }
        );
        return found;
    }

    /// <summary>Visits the root and all below it, depth first, until the visitor says true.</summary>
    public static bool Traverse(SceneObject? root, Func<SceneObject, bool> visit)
    {
        if (root == null)
            return false;
        if (visit(root))
            return true;
        for (int i = 0; i < root.Children.Count; i++)
            if (Traverse(root.Children[i], visit))
                return true;
        return false;
    }

    public static void Traverse(SceneObject? root, Action<SceneObject> visit) =>
        Traverse(
            root,
            o =>
            {
                visit(o);
                return false;
            }
        );

    /// <summary>The topmost ancestor, or the object itself.</summary>
    public static SceneObject? FindRoot(SceneObject? o)
    {
        while (o?.Parent != null)
            o = o.Parent;
        return o;
    }

    /// <summary>On the object or the nearest ancestor that has one.</summary>
    public static T? FindInParents<T>(SceneObject? o)
        where T : class => o?.GetAbove<T>();

    public static T GetOrAddComponent<T>(SceneObject o)
        where T : Component, new() => o.GetOrAdd<T>();

    /// <summary>The first camera that is on and draws the layer.</summary>
    public static Camera? FindCameraForLayer(int layer) => World.All<Camera>().FirstOrDefault(c => c.Sees(layer));

    public static void SetActive(SceneObject? o, bool active)
    {
        if (o.IsAlive())
            DoSetActive(o, active);
    }

    /// <summary>
    /// Switching on also switches on the children that were off themselves, and theirs in turn;
    /// switching off leaves their switches alone.
    /// </summary>
    public static void DoSetActive(SceneObject o, bool active)
    {
        o.ActiveSelf = active;
        if (!active)
            return;
        foreach (var child in o.Children.ToArray())
            if (!child.ActiveSelf)
                DoSetActive(child, true);
    }

    public static void SetActiveSelf(SceneObject? o, bool active)
    {
        if (o.IsAlive())
            o.ActiveSelf = active;
    }

    /// <summary>Switches the whole tree that the object belongs to.</summary>
    public static void SetActiveHierarchy(SceneObject? o, bool active)
    {
        if (o.IsAlive())
            DoSetActive(FindRoot(o)!, active);
    }

    public static void SetChildrenActive(SceneObject o, bool active)
    {
        foreach (var child in o.Children.ToArray())
            SetActive(child, active);
    }

    /// <summary>For the object and all below it.</summary>
    public static void SetLayer(SceneObject o, int layer) =>
        Traverse(
            o,
            (SceneObject each) =>
            {
                each.Layer = layer;
            }
        );

    /// <summary>For all below the object, not for itself.</summary>
    public static void SetChildLayer(SceneObject o, int layer)
    {
        foreach (var child in o.Children)
            SetLayer(child, layer);
    }

    /// <summary>
    /// The child takes its parent's layer. Its place in the world becomes its place under the parent
    /// (<see cref="MakeParent"/>), or it sits at the parent's origin.
    /// </summary>
    public static void MakeRelation(SceneObject child, SceneObject parent, bool useTrans)
    {
        SetLayer(child, parent.Layer);
        if (useTrans)
            MakeParent(child, parent, withScale: true);
        else
            MakeUnitRelation(child, parent);
    }

    /// <summary>What was the child's place in the world becomes its place relative to the new parent.</summary>
    public static void MakeParent(SceneObject child, SceneObject parent, bool withScale)
    {
        var (position, rotation, scale) = (child.Position, child.Rotation, child.Scale);
        child.SetParent(parent);
        child.LocalPosition = position;
        child.LocalRotation = rotation;
        if (withScale)
            child.LocalScale = scale;
    }

    /// <summary>At the parent's origin, unturned and unscaled.</summary>
    public static void MakeDirectRelation(SceneObject child, SceneObject parent)
    {
        child.SetParent(parent, keepWorld: false);
        child.LocalPosition = Vector3.Zero;
        child.LocalRotation = Quaternion.Identity;
        child.LocalScale = Vector3.One;
    }

    public static void MakeUnitRelation(SceneObject child, SceneObject parent) => MakeDirectRelation(child, parent);

    /// <summary>Disable steps run first, then the object is gone.</summary>
    public static void Free(SceneObject? o)
    {
        if (!o.IsAlive())
            return;
        SetActive(o, false);
        o.Destroy();
    }

    public static void Free(Component? c)
    {
        if (c.IsAlive())
            c.Destroy();
    }

    public static void FreeAndNull(ref SceneObject? o)
    {
        if (!o.IsAlive())
            return;
        Free(o);
        o = null;
    }

    public static void FreeAndNull<T>(ref T? c)
        where T : Component
    {
        if (!c.IsAlive())
            return;
        Free(c);
        c = null;
    }

    public static void RequireGC() => GC.Collect();
}
