using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// A list that a window or cell brings along. Code takes its widgets by position; one that isn't there is reported and
/// stands in for itself unseen, so that everything else of the window works.
/// </summary>
public readonly struct Widgets<T>(Component taker, string kind, IReadOnlyList<T?>? entries)
    where T : class
{
    public int Count => entries?.Count ?? 0;

    public T this[int position]
    {
        get
        {
            if (Find(position) is { } found)
                return found;
            string length =
                entries == null ? "there is no such list"
                : position < Count ? "nothing stands there"
                : $"the list has {Count}";
            return StandIn(taker, $"takes {kind} {position}, {length}");
        }
    }

    /// <summary>Null where the window has none, without a report.</summary>
    public T? Find(int position) => position < Count ? entries![position] : null;

    internal static T StandIn(Component taker, string complaint)
    {
        Log.Error($"{Where(taker.Object)}: {taker.GetType().Name} {complaint}");
        var o = new SceneObject("missing", taker.Object) { ActiveSelf = false };
        return o as T ?? (T)(object)o.Add(typeof(T));
    }

    // "ui_win_pve/detail/button": from the asset down.
    private static string Where(SceneObject o)
    {
        string path = o.Name;
        for (var above = o.Parent; above != null && !path.StartsWith("ui_", StringComparison.Ordinal); above = above.Parent)
            path = $"{above.Name}/{path}";
        return path;
    }
}

// Every behaviour takes the widgets of its own object this way.
public abstract partial class CachedBehaviour
{
    protected Widgets<Label> Labels => new(this, "label", Get<UILabelContainer>()?.labels);
    protected Widgets<Sprite> Sprites => new(this, "sprite", Get<UISpriteContainer>()?.sprites);
    protected Widgets<SceneObject> Objects => new(this, "object", Get<SceneObjectContainer>()?.pars);
    protected Widgets<Button> Buttons => new(this, "button", Get<UIButtonContainer>()?.buttons);
    protected Widgets<OnClickWrapper> Clicks => new(this, "click", Get<OnClickContainer>()?.onClickWrappers);
    protected Widgets<Panel> Panels => new(this, "panel", Get<UIPanelContainer>()?.panels);
    protected Widgets<Slider> Sliders => new(this, "slider", Get<UISliderContainer>()?.sliders);
    protected Widgets<Picture> Textures => new(this, "texture", Get<UITextureContainer>()?.textures);
    protected Widgets<TextInput> Inputs => new(this, "input", Get<UIInputContainer>()?.inputs);
    protected Widgets<Grid> Grids => new(this, "grid", Get<UIGridContainer>()?.grids);
    protected Widgets<UIPageTable> Tabs => new(this, "tabs", Get<UIPageTableContainer>()?.pageTables);
    protected Widgets<ButtonList> Bars => new(this, "bar", Get<ButtonListContainer>()?.buttonLists);
    protected Widgets<UI3DFX> Effects => new(this, "fx", Get<UI3DFxContainer>()?.ui3dFx);

    /// <summary>Gives each of some objects in a row its component.</summary>
    protected T[] CellsAt<T>(int first, int count)
        where T : Component, new() => [.. Enumerable.Range(first, count).Select(position => Objects[position].Add<T>())];

    /// <summary>Some windows have two or three lists of objects; the first one is <see cref="Objects"/>.</summary>
    protected Widgets<SceneObject> ObjectList(int number)
    {
        foreach (var component in Object.Components)
            if (component is SceneObjectContainer container && --number == 0)
                return new(this, "object", container.pars);
        return new(this, "object", null);
    }

    /// <summary>A widget that the window binds to a field by its name.</summary>
    protected T Field<T>(string name)
        where T : class =>
        Get<FieldContainer>()?.Find<T>(name) ?? Widgets<T>.StandIn(this, $"takes field \"{name}\", there is no {typeof(T).Name}");

    /// <summary>
    /// Fills the public fields of this class that the window binds by their names. What it lacks stays null. An element that is
    /// bound to a field of a behaviour gets that behaviour.
    /// </summary>
    protected void TakeFields()
    {
        if (Get<FieldContainer>() is not { } bound)
            return;
        foreach (var (name, o) in bound.Names.Zip(bound.Objects))
        {
            if (GetType().GetField(name) is not { } field)
                Log.Error($"{Object.Name}: {GetType().Name} has no field \"{name}\"");
            else if (field.FieldType == typeof(SceneObject))
                field.SetValue(this, o);
            else if (o.Components.FirstOrDefault(field.FieldType.IsInstanceOfType) is { } widget)
                field.SetValue(this, widget);
            else if (typeof(CachedBehaviour).IsAssignableFrom(field.FieldType))
                field.SetValue(this, o.Add(field.FieldType));
            else
                Log.Error($"{Object.Name}: field \"{name}\" takes a {field.FieldType.Name}");
        }
    }

    /// <summary>A widget by the names on the way to it, "top/value/gold".</summary>
    protected T Child<T>(string path)
        where T : class
    {
        var found = Object.Path(path);
        return found as T ?? found?.Get<T>() ?? Widgets<T>.StandIn(this, $"takes child \"{path}\", there is no {typeof(T).Name}");
    }
}
