/*
 * Copies a subtree of scene objects in passes whose order matters. Clone first has CopyTree build
 * all twins switched off, recording each original with its twin in one map. CopyFields then fills
 * the components, with Translate using that map to redirect references, and only afterwards do the
 * components begin and the root take its switch.
 */
using System.Reflection;

namespace Banners.Engine;

/// <summary>A private field that a clone takes over. Public fields are always taken over.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AuthoredAttribute : Attribute;

public sealed partial class SceneObject
{
    /// <summary>
    /// Reflection over a type's fields is done once; later clones reuse the array.
    /// </summary>
    private static readonly Dictionary<Type, FieldInfo[]> authored = [];

    /// <summary>
    /// A living copy of the subtree with its components and their authored fields. What pointed into
    /// the subtree points into the copy.
    /// </summary>
    /// <param name="parent">Where the copy goes.</param>
    /// <param name="keeps">Which components it gets; all without one.</param>
    public SceneObject Clone(SceneObject? parent = null, Predicate<Component>? keeps = null)
    {
        var copies = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        var born = new List<Component>();
        // Made switched off, so that nothing runs before every field is in place.
        var copy = CopyTree(null, copies, born, keeps);
        // Waits until the whole tree is copied, since a field may point to a sibling or child that
        // is visited later.
        foreach (var (from, to) in copies)
            if (from is Component source)
                CopyFields(source, (Component)to, copies);
        if (parent != null)
            copy.SetParent(parent, keepWorld: false);
        // Wake runs here with the fields filled but the root still off; OnEnable follows only when
        // the switch is set below.
        foreach (var c in born)
            c.Begin();
        copy.ActiveSelf = activeSelf;
        return copy;
    }

    private SceneObject CopyTree(
        SceneObject? parent,
        Dictionary<object, object> copies,
        List<Component> born,
        Predicate<Component>? keeps
    )
    {
        var copy = new SceneObject(Name, parent);
        // Only the root is forced off. Children keep their own switch, so turning on the root
        // restores the same pattern of active and inactive objects.
        copy.activeSelf = parent != null && activeSelf;
        copy.Active = false;
        copy.Layer = Layer;
        copy.Tag = Tag;
        copy.localPosition = localPosition;
        copy.localRotation = localRotation;
        copy.localScale = localScale;
        copies[this] = copy;
        foreach (var c in components)
        {
            // A component left out gets no entry in the map, so references to it still lead to the
            // original.
            if (keeps?.Invoke(c) == false)
                continue;
            var twin = (Component)Activator.CreateInstance(c.GetType())!;
            twin.Attach(copy);
            copy.components.Add(twin);
            copies[c] = twin;
            born.Add(twin);
        }
        foreach (var child in children)
            child.CopyTree(copy, copies, born, keeps);
        return copy;
    }

    private static void CopyFields(Component from, Component to, Dictionary<object, object> copies)
    {
        foreach (var field in Authored(from.GetType()))
            field.SetValue(to, Translate(field.GetValue(from), copies));
        // Raises no OnEnable or OnDisable, because the twin does not exist until Begin.
        to.Enabled = from.Enabled;
    }

    private static object? Translate(object? value, Dictionary<object, object> copies)
    {
        switch (value)
        {
            // What lies outside the subtree has no twin and is returned itself.
            case SceneObject or Component:
                return copies.GetValueOrDefault(value, value);
            // An int[] skips this case and is shared with the original, while a SceneObject[] gets
            // a new array with translated entries.
            case Array array when !array.GetType().GetElementType()!.IsPrimitive:
                var twin = (Array)array.Clone();
                for (int i = 0; i < twin.Length; i++)
                    twin.SetValue(Translate(twin.GetValue(i), copies), i);
                return twin;
            case System.Collections.IList list and not Array:
                var items = (System.Collections.IList)Activator.CreateInstance(list.GetType())!;
                foreach (var item in list)
                    items.Add(Translate(item, copies));
                return items;
            default:
                return value;
        }
    }

    private static FieldInfo[] Authored(Type type)
    {
        if (authored.TryGetValue(type, out var known))
            return known;
        var fields = new List<FieldInfo>();
        // Climbs the base types because reflection does not return inherited private fields.
        // Stopping before Component keeps its own state, such as routines, out of the copy.
        for (var t = type; t != null && t != typeof(Component); t = t.BaseType)
            fields.AddRange(
                t.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                    .Where(f =>
                        !f.IsInitOnly
                        && !typeof(Delegate).IsAssignableFrom(f.FieldType)
                        && (f.IsPublic || f.IsDefined(typeof(AuthoredAttribute)))
                    )
            );
        return authored[type] = [.. fields];
    }
}
