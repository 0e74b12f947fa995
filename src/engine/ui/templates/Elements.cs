/*
 * Connects element names such as "button" or "slider" with the methods that build their scene
 * objects. Register hands these methods to Templates; those defined here make an object under the
 * given parent and set up its components from the element's attributes. They build on one another:
 * Button and Toggle start from Click, Click from Plain, and skins go through Sprite and Measure.
 * Order matters within them, since later steps look for the widget or size that earlier ones left
 * on the object. Mistakes are reported through the element's Fault, and sample content shows only
 * while Templates.Samples is set.
 */
using System.Numerics;

namespace Banners.Engine;

/// <summary>The elements that windows and cells are made of.</summary>
internal static class Elements
{
    public static void Register()
    {
        Templates.AddKind<SceneObject, SceneObjectContainer>("object", c => c.pars);
        Templates.AddKind<Label, UILabelContainer>("label", c => c.labels);
        Templates.AddKind<Sprite, UISpriteContainer>("sprite", c => c.sprites);
        Templates.AddKind<Button, UIButtonContainer>("button", c => c.buttons);
        Templates.AddKind<Panel, UIPanelContainer>("panel", c => c.panels);
        Templates.AddKind<Slider, UISliderContainer>("slider", c => c.sliders);
        Templates.AddKind<Picture, UITextureContainer>("texture", c => c.textures);
        Templates.AddKind<TextInput, UIInputContainer>("input", c => c.inputs);
        Templates.AddKind<Grid, UIGridContainer>("grid", c => c.grids);

        Templates.Register("window", Panel);
        Templates.Register("cell", Cell);
        Templates.Register("group", (e, parent) => Plain(e, parent));
        // The game adds what these do; here they are objects in their places.
        Templates.Register("tabs", (e, parent) => Plain(e, parent));
        // The names after the parent are attributes that Plain reads without using their values.
        Templates.Register("tab", (e, parent) => Plain(e, parent, "index", "page"));
        Templates.Extend("tab", SampleTab);
        Templates.Register("bar", (e, parent) => Plain(e, parent, "style", "gap"));
        Templates.Register("fx", (e, parent) => Plain(e, parent, "play"));
        Templates.Register("skel", (e, parent) => Plain(e, parent, "play"));
        Templates.Register("panel", Panel);
        Templates.Register("label", Label);
        // Unlike in Plain, the sprite is made even when the element has no skin.
        Templates.Register("sprite", (e, parent) => Sprite(e, e.Make(parent), e.Text("skin")).Object);
        Templates.Register("texture", Texture);
        Templates.Register("button", Button);
        Templates.Register("click", Click);
        Templates.Register("input", Input);
        Templates.Register("slider", Slider);
        Templates.Register("toggle", Toggle);
        Templates.Register("list", Lists.Make);
        Templates.Register("scroll", Lists.MakeScroll);
        Templates.Register("grid", Lists.MakeGrid);
    }

    /// <summary>
    /// Makes an object touchable, once: one that already has a HitArea stays as it is. A widget
    /// must be on the object before this call, because only then does the area follow it.
    /// </summary>
    public static void AddHit(TemplateElement e, SceneObject o, Vector2 size)
    {
        if (o.Get<HitArea>() != null)
            return;
        var area = o.Add<HitArea>();
        area.Size = size;
        area.Follows = o.Get<Widget>() != null;
        area.IsQuick = e.Flag("quick");
        // The numbers are taken in pairs, so "0 0 10 0 10 20" gives the corners (0, 0), (10, 0)
        // and (10, 20). An odd count leaves a last piece of one number, from which no Vector2 can
        // be made.
        if (e["outline"] is { } outline)
            area.Outline =
            [
                .. outline.Split(' ').Select(number => Spec.Value(number)).Chunk(2).Select(corner => new Vector2(corner)),
            ];
        // With a skin the area follows the sprite and the element may go without a size; without
        // one the size is all there is.
        if (size == default && !area.Follows)
            e.Fault("what can be touched needs a size");
        // Lists are dragged by what lies in them.
        if (e.Flag("drag", true))
            o.Add<DragForward>();
    }

    private static SceneObject Plain(TemplateElement e, SceneObject parent, params ReadOnlySpan<string> others)
    {
        var o = e.Make(parent);
        // The value is thrown away; only the read itself counts, for attributes that are put to
        // use elsewhere.
        foreach (string attribute in others)
            _ = e[attribute];
        if (e["skin"] is { } skin)
            Sprite(e, o, skin);
        return o;
    }

    private static SceneObject Panel(TemplateElement e, SceneObject parent)
    {
        var o = e.Make(parent);
        var panel = o.Add<Panel>();
        panel.Alpha = e.Number("alpha", 1);
        panel.IsRoamed = e.Flag("roamed");
        // Only a panel that clips has to have a size.
        if (!e.Flag("clip"))
            return o;
        panel.Clips = true;
        panel.ClipSize = e.Size ?? default;
        // A missing size and a size of zero both end up as default here, and both are faults.
        if (panel.ClipSize == default)
            e.Fault("a panel that clips needs a size");
        return o;
    }

    private static SceneObject Cell(TemplateElement e, SceneObject parent)
    {
        var o = Plain(e, parent);
        if (e.Size == null)
            e.Fault("a cell needs a size");
        return o;
    }

    /// <summary>
    /// Adds the sprite to an object that exists already, so that Plain, Input and Slider can put a
    /// ground under their other components.
    /// </summary>
    internal static Sprite Sprite(TemplateElement e, SceneObject o, string skin)
    {
        var sprite = o.Add<Sprite>();
        (sprite.Atlas, sprite.Name) = (e.Text("atlas"), skin);
        Measure(e, sprite);
        // The sample changes the name after measuring, so a sprite without a size has asked for
        // its normal size under its skin's name. Texture does it the other way round and measures
        // with the sample in place.
        if (e["sample"] is { } sample)
            Sample(e, o, sample, name => sprite.Name = name);
        return sprite;
    }

    private static SceneObject Texture(TemplateElement e, SceneObject parent)
    {
        var picture = e.Make(parent).Add<Picture>();
        picture.Name = e.Text("skin");
        if (e["sample"] is { } sample)
            Sample(e, picture.Object, sample, name => picture.Name = name);
        Measure(e, picture);
        return picture.Object;
    }

    private static void Measure(TemplateElement e, Painted painted)
    {
        if (e.Size is { } size)
            (painted.Width, painted.Height) = (size.X, size.Y);
        else
            painted.UseNormalSize();
        painted.Fill = e.Choice("fill", Fill.Right);
        painted.FillAmount = e.Number("amount", 1);
    }

    private static SceneObject Label(TemplateElement e, SceneObject parent)
    {
        var label = e.Make(parent).Add<Label>();
        // The style comes first, so that the attributes read below have the last word.
        Write(e, label, "style");
        label.Fit = e.Choice("fit", Fit.Free);
        label.LineGap = e.Number("linegap");
        label.Lead = e.Text("lead");
        if (e.Size is { } size)
            (label.Width, label.Height) = (size.X, size.Y);
        else if (label.Fit != Fit.Free)
            e.Fault($"fit=\"{e["fit"]}\" needs a size");
        // The pivot must come after the size, for its setter moves the object by the difference
        // between the old and the new Area. A label 200 wide that goes from center to left moves
        // 100 to the left, at scale 1, and is still seen in the same place.
        label.Pivot = e.Text("align", "center") switch
        {
            "center" => Pivot.Center,
            "left" => Pivot.Left,
            "right" => Pivot.Right,
            "top" => Pivot.Top,
            "bottom" => Pivot.Bottom,
            "top left" => Pivot.TopLeft,
            "top right" => Pivot.TopRight,
            "bottom left" => Pivot.BottomLeft,
            "bottom right" => Pivot.BottomRight,
            var other => Wrong(e, other),
        };
        return label.Object;
    }

    /// <summary>
    /// Lets the switch in Label report an unknown word and still get a pivot from the same
    /// expression.
    /// </summary>
    private static Pivot Wrong(TemplateElement e, string align)
    {
        e.Fault($"align=\"{align}\" must be center, left, right, top, bottom or a corner like \"top left\"");
        return Pivot.Center;
    }

    // Style, and the text of a key or a sample of what code will write.
    private static void Write(TemplateElement e, Label label, string styleAttribute)
    {
        if (e.Style(e.Text(styleAttribute, "body")) is { } style)
            label.Use(style);
        // An empty key adds no Caption.
        if (e["key"] is { Length: > 0 } key)
        {
            label.Object.Add<Caption>().Key = key;
            // Stands in until the Caption wakes and writes what Texts.Find gives, which is the key
            // again if it has no text.
            label.Text = key;
        }
        // Comes after the key, so with samples on, the sample replaces it here. A backslash and
        // "n" in the attribute become a line break, as in language files.
        if (e["text"] is { } text)
            Sample(e, label.Object, text, t => label.Text = t.Replace("\\n", "\n"));
    }

    // The first tab as if it were chosen.
    private static void SampleTab(TemplateElement e, SceneObject o)
    {
        if (!Templates.Samples)
            return;
        // An element without a turn counts as the first; on later turns "front" is hidden.
        if (o.Find("front") is { } front)
            front.ActiveSelf = e.Turn is null or 0;
        if (e.Turn is null or 0 && o.GetBelow<Label>() is [var caption, ..] && Templates.Style("tabOn") is { } on)
            caption.Color = on.Color;
    }

    // "a|b|c": one for each turn of a row or each cell of a list.
    private static void Sample(TemplateElement e, SceneObject o, string samples, Action<string> show)
    {
        if (!Templates.Samples || samples == "")
            return;
        string[] many = samples.Split('|');
        // Turns beyond the last sample begin again: with three samples, turn 4 shows the second,
        // as 4 % 3 is 1. Split gives at least one piece, so the remainder is never taken by zero.
        show(many[(e.Turn ?? 0) % many.Length].Trim());
        // Without a turn only the first sample is shown, so the whole string is kept on the
        // object.
        if (e.Turn == null && many.Length > 1)
            o.Add<SampleText>().Texts = samples;
    }

    private static SceneObject Button(TemplateElement e, SceneObject parent)
    {
        var o = Click(e, parent);
        var button = o.Add<Button>();
        (button.DisabledSkin, button.TakesEnter, button.TakesEscape) = (e.Text("off"), e.Flag("enter"), e.Flag("escape"));
        button.Spends = e.Flag("spends");
        if (e.Flag("shrinks", true))
            o.Add<PressScale>();
        return o;
    }

    private static SceneObject Click(TemplateElement e, SceneObject parent)
    {
        var o = Plain(e, parent, "sound", "event");
        // Plain has to run first, since AddHit looks for the sprite of the skin. A missing size is
        // passed as zero, which AddHit accepts only if there is such a sprite.
        AddHit(e, o, e.Size ?? default);
        return o;
    }

    private static SceneObject Input(TemplateElement e, SceneObject parent)
    {
        var o = e.Make(parent);
        var ground = Sprite(e, o, e.Text("skin", "input"));
        // Added directly and not through AddHit, so "quick", "outline" and "drag" are not read and
        // no DragForward is added.
        o.Add<HitArea>().Follows = true;
        var input = o.Add<TextInput>();
        (input.MaxLength, input.Hidden) = ((int)e.Number("max"), e.Flag("hide"));
        const float Margin = 14;
        bool lines = e.Flag("lines");
        Label Line(string name, string style)
        {
            var label = SceneObject.Template(name, o).Add<Label>();
            if (e.Style(style) is { } look)
                label.Use(look);
            label.Pivot = lines ? Pivot.TopLeft : Pivot.Left;
            label.Fit = lines ? Fit.Wrap : Fit.Free;
            label.Width = ground.Width - 2 * Margin;
            // Set last, because the change of pivot has moved the object already and this
            // overwrites that. On a ground 300 wide with its pivot in the center, Left is -150:
            // the line starts at -136, is 272 wide and ends at 136, a margin of 14 on both sides.
            label.Object.LocalPosition = new(ground.Area.Left + Margin, lines ? ground.Area.Top - Margin : 0, 0);
            return label;
        }
        input.Label = Line("text", e.Text("style", "input"));
        input.Placeholder = Line("placeholder", e.Text("hint", "placeholder"));
        input.CaretColor = e.Color("caret", input.CaretColor);
        // The key belongs to the placeholder; the typed text has no Caption.
        if (e["key"] is { } key)
            input.Placeholder.Object.Add<Caption>().Key = key;
        // Taken whole, without the "|" and line breaks that a label's sample knows.
        if (e["text"] is { } text && Templates.Samples)
            input.Text = text;
        return o;
    }

    private static SceneObject Slider(TemplateElement e, SceneObject parent)
    {
        var o = e.Make(parent);
        var ground = Sprite(e, o, e.Text("skin", "bar"));
        var slider = o.Add<Slider>();
        slider.Steps = (int)e.Number("steps");
        float rim = e.Number("rim", 3);
        var bar = SceneObject.Template("fill", o).Add<Sprite>();
        (bar.Name, bar.Width, bar.Height) = (e.Text("front", "bar_fill"), ground.Width - 2 * rim, ground.Height - 2 * rim);
        bar.Color = e.Color("tint", Engine.Color.White);
        // The "fill" attribute was read by Measure for the ground, and the bar has to fill in the
        // same direction.
        bar.Fill = ground.Fill;
        slider.Bar = bar;
        if (e["handle"] is { } handle)
        {
            var grip = SceneObject.Template("handle", o).Add<Sprite>();
            grip.Name = handle;
            grip.UseNormalSize();
            slider.Handle = grip.Object;
            // Only a slider with a handle gets a touch area here. It is as high as the taller of
            // ground and handle, so a handle that sticks out can be touched over its full height.
            var area = o.Add<HitArea>();
            area.Size = new(ground.Width, Math.Max(ground.Height, grip.Height));
        }
        // Comes after the steps, bar and handle, so that they are in place when the value arrives.
        slider.Value = e.Number("value", Templates.Samples ? 0.6f : 0);
        return o;
    }

    private static SceneObject Toggle(TemplateElement e, SceneObject parent)
    {
        var o = Click(e, parent);
        var toggle = o.Add<Toggle>();
        var mark = SceneObject.Template("mark", o).Add<Sprite>();
        mark.Name = e.Text("mark", "check");
        // Click leaves a widget on the object only if there is a skin; the mark then covers it,
        // and otherwise keeps its own size.
        if (o.Get<Widget>() is { } ground)
            (mark.Width, mark.Height) = (ground.Width, ground.Height);
        else
            mark.UseNormalSize();
        toggle.Mark = mark.Object;
        toggle.Value = e.Flag("value");
        return o;
    }
}
