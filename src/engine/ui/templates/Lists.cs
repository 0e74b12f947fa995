using System.Numerics;

namespace Banners.Engine;

/// <summary>The elements that hold many cells.</summary>
internal static class Lists
{
    /// <summary>Holder with panel and scroll view, and the grid below it; "lines" cells lie across the way it scrolls.</summary>
    public static SceneObject Make(TemplateElement e, SceneObject parent)
    {
        var (view, _, size) = View(e, parent);
        var cell = e.Point("cell");
        if (cell.X <= 0 || cell.Y <= 0)
        {
            e.Fault("a list needs the size of its cells: cell=\"98 122\"");
            cell = new(100, 100);
        }
        bool across = view.Direction == ScrollView.Movement.Horizontal;
        int lines = (int)e.Number("lines", 1);
        var grid = SceneObject.Template("grid", view.Object).Add<Grid>();
        (grid.CellWidth, grid.CellHeight) = (cell.X, cell.Y);
        grid.MaxPerLine = lines > 1 ? lines : 0;
        grid.Flow = across == lines > 1 ? Grid.Arrangement.Vertical : Grid.Arrangement.Horizontal;
        // The first cell's middle, so that it begins at the view's edge.
        grid.Object.LocalPosition = across ? new(-size.X / 2 + cell.X / 2, 0, 0) : new(0, size.Y / 2 - cell.Y / 2, 0);
        if (e["grid"] is { } bind)
            e.Bind(bind, grid.Object);
        AddSample(e, grid.Object);
        AddThumb(view.Object);
        return view.Object;
    }

    /// <summary>Scrolls whatever stands in it; its content begins at the top, or at the left.</summary>
    public static SceneObject MakeScroll(TemplateElement e, SceneObject parent)
    {
        var o = View(e, parent).View.Object;
        AddThumb(o);
        return o;
    }

    private static void AddThumb(SceneObject view)
    {
        var thumb = SceneObject.Template("thumb", view);
        var sprite = thumb.Add<Sprite>();
        // Above all that scrolls.
        (sprite.Name, sprite.Depth) = ("scroll_thumb", 40);
        thumb.Add<ScrollThumb>();
    }

    /// <summary>Cells in lines that don't scroll, from the first cell on or around the middle.</summary>
    public static SceneObject MakeGrid(TemplateElement e, SceneObject parent)
    {
        var o = e.Make(parent);
        var grid = o.Add<Grid>();
        var cell = e.Point("cell", new(100, 100));
        (grid.CellWidth, grid.CellHeight, grid.MaxPerLine) = (cell.X, cell.Y, (int)e.Number("lines"));
        grid.Flow = e.Choice("flow", Grid.Arrangement.Horizontal);
        grid.Centered = e.Flag("centered");
        AddSample(e, o);
        return o;
    }

    private static (ScrollView View, Panel Panel, Vector2 Size) View(TemplateElement e, SceneObject parent)
    {
        var o = e.Make(parent);
        var size = e.Size ?? default;
        if (size == default)
            e.Fault($"<{e.Name}> needs a size");
        var panel = o.Add<Panel>();
        (panel.Clips, panel.ClipSize) = (true, size);
        var view = o.Add<ScrollView>();
        view.Direction = e.Choice("flow", ScrollView.Movement.Vertical);
        // The ground between the cells takes drags too, and moves with the view.
        o.Add<ViewArea>();
        return (view, panel, size);
    }

    private static void AddSample(TemplateElement e, SceneObject grid)
    {
        if (e["sample"] is not { } text || !Templates.Samples)
            return;
        string[] parts = text.Split(' ');
        var sample = grid.Add<SampleCells>();
        (sample.Asset, sample.Count) = (parts[0], parts.Length > 1 && int.TryParse(parts[1], out int count) ? count : 4);
        if (!Templates.Exists(sample.Asset))
            e.Fault($"there is no cell \"{sample.Asset}\" for the sample");
    }
}

/// <summary>Keeps a hit area over the view of a scrolling panel.</summary>
public sealed class ViewArea : Component
{
    protected override void Wake() => Follow();

    protected override void LateUpdate() => Follow();

    private void Follow()
    {
        if (Get<Panel>() is not { } panel)
            return;
        var area = Object.GetOrAdd<HitArea>();
        (area.Center, area.Size) = (panel.ViewCenter, panel.ViewSize);
    }
}

/// <summary>Fills a grid with copies of a cell, to look at a window without its game.</summary>
public sealed class SampleCells : Component
{
    public string Asset = "";
    public int Count;

    protected override void FirstFrame()
    {
        for (int i = 0; i < Count && Templates.Create(Asset, Object) is { } cell; i++)
        {
            cell.Layer = Object.Layer;
            foreach (var text in cell.GetBelow<SampleText>())
                text.Show(i);
            foreach (var widget in cell.GetBelow<Component>())
                widget.Object.Layer = Object.Layer;
        }
        Get<Grid>()?.Reposition();
        Object.GetAbove<ScrollView>()?.ResetPosition();
    }
}

/// <summary>Samples of a label or sprite, one for each cell of a list: "a|b|c".</summary>
public sealed class SampleText : Component
{
    public string Texts = "";

    public void Show(int index)
    {
        string[] texts = Texts.Split('|');
        string text = texts[index % texts.Length].Trim();
        if (Get<Label>() is { } label)
            label.Text = text;
        else if (Get<Sprite>() is { } sprite)
            sprite.Name = text;
    }
}
