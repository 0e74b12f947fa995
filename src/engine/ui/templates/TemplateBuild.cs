/*
 * Turns the XML of one asset into a tree of scene objects. Make decides for each element whether
 * it is content, a row, a use of a template or an element with a maker; Furnish then runs the
 * maker, places the object and goes down into its children. A Frame carries parent, owner, centre,
 * size and depth downwards, and a Scope the values for {name}. Faults are collected and the work
 * goes on. Once the tree stands, Build runs the Later actions, then finishes the owners' lists,
 * then takes the root off its temporary holder.
 */
using System.Numerics;
using System.Xml.Linq;

namespace Banners.Engine;

/// <summary>Makes the tree of one asset out of its file.</summary>
internal sealed class TemplateBuild(string asset, Styles styles, List<string> faults)
{
    private static readonly Vector2 Design = new(1280, 720);

    private readonly List<OwnerLists> owners = [];
    /// <summary>
    /// How many uses of templates are open inside one another.
    /// </summary>
    private int nested;

    public readonly Dictionary<string, SceneObject> Ids = [];
    /// <summary>
    /// Run once the whole tree stands. An action must not add another, since the list is being
    /// walked then.
    /// </summary>
    public readonly List<Action> Later = [];

    public string Asset => asset;
    public Styles Styles => styles;

    public SceneObject? Build(XElement root)
    {
        var holder = SceneObject.Template(asset);
        var lists = new OwnerLists(holder, asset);
        bool window = root.Name.LocalName == "window";
        // The holder gives the root a parent like any other element. Its lists are not among the
        // owners, so they are never finished.
        var made = Make(root, new(), null, new(holder, lists, default, Design, 0, window));
        if (made == null)
            return null;
        foreach (var action in Later)
            action();
        // Gaps can only be told once every bind has been added, so this waits for the whole tree.
        foreach (var owner in owners)
            owner.Finish((line, text) => faults.Add($"{asset}.xml({line}): {text}"));
        made.SetParent(null, keepWorld: false);
        made.Name = asset;
        if (window || root.Name.LocalName == "cell")
            foreach (var child in made.Children)
                if (!child.ActiveSelf)
                    faults.Add(
                        $"{asset}.xml({TemplateXml.Line(root)}): \"{child.Name}\" is hidden directly below the root and will be switched on with it: put it one level deeper"
                    );
        return made;
    }

    /// <summary>
    /// A piece that came from a template is reported with the style file it stands in, not with the
    /// asset that uses it.
    /// </summary>
    public void Fault(XObject at, string text) =>
        faults.Add($"{styles.FileOf(at) ?? asset + ".xml"}({TemplateXml.Line(at)}): {text}");

    public bool InStyles(XObject x) => x.Document?.Root?.Name.LocalName == "styles";

    /// <summary>
    /// One attribute may name several places, as in "label:3 field:title", and each is checked by
    /// itself. A null object marks the position as empty on purpose.
    /// </summary>
    public void Bind(TemplateElement e, OwnerLists owner, string binds, SceneObject? o)
    {
        foreach (string bind in binds.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (owner.Add(bind, o, e.Line) is { } fault)
                e.Fault(fault);
    }

    private void MakeAll(IEnumerable<XElement> elements, Scope scope, Frame frame)
    {
        foreach (var e in elements)
            Make(e, scope, null, frame);
    }

    /// <summary>
    /// "given" holds the attributes that the use of a template passes on to the template's own
    /// element; it is null elsewhere. The result is null where no single object comes out: content,
    /// rows, parts left out and faults.
    /// </summary>
    private SceneObject? Make(XElement xml, Scope scope, IReadOnlyDictionary<string, string>? given, Frame frame)
    {
        string name = xml.Name.LocalName;
        if (name == "content")
        {
            // The elements keep the scope of the place where they were written, so {name} means
            // there what it meant to the user of the template; only the frame is the template's.
            if (scope.FindContent() is var (elements, their))
                MakeAll(elements, their, frame);
            return null;
        }
        var e = new TemplateElement(this, xml, scope, given, frame);
        // What has nowhere to go is left out: templates name parts that not every use has. "-" keeps it unbound.
        if (e["if"] == "" || e["bind"] == "")
            return null;
        if (name == "row")
            return Row(e, xml, scope, frame);
        if (styles.Templates.TryGetValue(name, out var template))
            return Use(e, template, xml, scope, frame);
        if (!Templates.Makers.TryGetValue(name, out var maker))
        {
            e.Fault($"unknown element <{name}>");
            return null;
        }
        // A failure becomes a fault at this element, and MakeAll goes on with its siblings.
        try
        {
            return Furnish(e, maker, xml, scope, frame);
        }
        catch (Exception failure) when (failure is not OutOfMemoryException)
        {
            e.Fault($"<{name}> failed: {failure.Message}");
            return null;
        }
    }

    private SceneObject Furnish(
        TemplateElement e,
        Func<TemplateElement, SceneObject, SceneObject> maker,
        XElement xml,
        Scope scope,
        Frame frame
    )
    {
        var o = maker(e, frame.Parent);
        var size = Common(e, o, frame);
        // Only the holder has no parent, so the first test finds the root; others own lists by
        // their flag. "self" and "empty" go to the element's own lists, but "bind" goes to the
        // surrounding owner: a cell can be an entry outside and hold lists inside.
        bool owns = frame.Parent.Parent == null && owners.Count == 0 || e.Flag("owner");
        var inner = frame.Owner;
        if (owns)
            owners.Add(inner = new(o, owners.Count == 0 ? asset : $"{asset}/{o.Name}"));
        if (e["self"] is { } self)
            Bind(e, inner, self, o);
        if (e["empty"] is { } empty)
            Bind(e, inner, empty, null);
        var panel = o.Get<Panel>();
        // A window's own children stand at the sides of the screen, whatever its shape; so do those of a group
        // that only holds them together.
        bool screen =
            e.Name == "window"
            || frame.OnScreen && e.Name is "group" or "panel" && e["size"] == null && e["at"] == null && e["pos"] == null;
        if (screen)
            size = Design;
        // Children count from this object, so the centre is that of its own widget, or zero. Depth
        // starts again at 0 below a panel; otherwise it adds up: a group of depth 5 in a frame of
        // 10 gives its children 15.
        if (!e.ReadsParts)
            MakeAll(
                xml.Elements(),
                scope,
                new(
                    o,
                    inner,
                    o.Get<Widget>()?.Area.Center ?? default,
                    size,
                    panel != null ? 0 : frame.Depth + (int)e.Number("depth"),
                    screen
                )
            );
        if (Templates.Extensions.TryGetValue(e.Name, out var more))
            foreach (var add in more)
                add(e, o);
        // After the extensions: they bring the components that some lists hold.
        if (e["bind"] is { } bind && bind != "-")
            Bind(e, frame.Owner, bind, o);
        e.ReportUnknown();
        return o;
    }

    // What every element has. The result is the size of its area.
    private Vector2 Common(TemplateElement e, SceneObject o, Frame frame)
    {
        if (e["name"] is { } name)
            o.Name = name;
        var widget = o.Get<Widget>();
        // Without a size the area is zero, and "at" then leaves the children at its centre.
        var size =
            e.Name == "window"
                ? Design
                : e.Size ?? (widget != null && widget is not Label ? new(widget.Width, widget.Height) : default);
        var side = Side(e);
        var offset = e.Point("pos");
        // In a frame of 1280 by 720 around zero, at="right top" with pos="-20 -10" gives (640 -
        // 20, 360 - 10) = (620, 350).
        o.LocalPosition = new(frame.Center + side * frame.Size / 2 + offset, 0);
        if (e["scale"] != null)
            o.LocalScale = new(e.Number("scale", 1), e.Number("scale", 1), 1);
        var stretch = e.Choice("stretch", Stretch.None);
        if (frame.OnScreen && (side != default || stretch != Stretch.None))
        {
            var edge = o.Add<Edge>();
            (edge.Side, edge.Offset, edge.Stretch, edge.Size) = (side, frame.Center + offset, stretch, size);
        }
        else if (stretch != Stretch.None)
            e.Fault("only what stands directly in a window can stretch with the screen");
        // This must run before the children are made: only the maker's own widgets are below now.
        // Children get this depth through their frame and would otherwise count it twice.
        int depth = (int)e.Number("depth");
        if (o.Get<Panel>() is { } panel)
            panel.Depth = depth;
        else
            foreach (var w in o.GetBelow<Widget>())
                w.Depth += frame.Depth + depth;
        if (widget != null)
        {
            widget.Color = e.Color("color", widget.Color);
            widget.Alpha *= e.Number("alpha", 1);
        }
        if (e.Flag("hit"))
            Elements.AddHit(e, o, size);
        if (o.Get<HitArea>() is { } area)
            area.Depth = frame.Depth + depth;
        if (e.Flag("head"))
            o.Add<FrameHead>();
        if (e.Flag("hidden"))
            o.ActiveSelf = false;
        // The first object keeps the id. In a row an id needs something like {n}, or the second
        // turn repeats it.
        if (e["id"] is { } id && !Ids.TryAdd(id, o))
            e.Fault($"id \"{id}\" is given twice");
        return size;
    }

    /// <summary>
    /// Up is positive, so "left top" is (-1, 1). Of two words for the same axis the later wins.
    /// </summary>
    private static Vector2 Side(TemplateElement e)
    {
        var side = Vector2.Zero;
        foreach (string word in e.Text("at").Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (word == "left")
                side.X = -1;
            else if (word == "right")
                side.X = 1;
            else if (word == "top")
                side.Y = 1;
            else if (word == "bottom")
                side.Y = -1;
            else if (word != "center")
                e.Fault($"at=\"{word}\" must be made of left, right, top, bottom or center");
        return side;
    }

    /// <summary>
    /// Makes no object of its own: the cells hang directly on the frame's parent.
    /// </summary>
    private SceneObject? Row(TemplateElement e, XElement xml, Scope scope, Frame frame)
    {
        string[] each = e.Text("each").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        int count = (int)e.Number("count", each.Length),
            from = (int)e.Number("from");
        // At least 1, because the loop divides by it. Without "columns" all cells lie in one line.
        int columns = e["columns"] == null ? Math.Max(1, count) : Math.Max(1, (int)e.Number("columns"));
        var side = Side(e);
        // Three cells with step="100 0" begin at -100 and so stand at -100, 0 and 100. Only the
        // columns are centred; further lines go on from the first by "down".
        var (step, down) = (e.Point("step"), e.Point("down"));
        // A row lies around its place, or begins there.
        var first =
            frame.Center + side * frame.Size / 2 + e.Point("pos") - (e.Flag("begins") ? default : step * (columns - 1) / 2);
        e.ReportUnknown();
        if (frame.OnScreen && side != default)
            e.Fault("a row at the edge of the screen must stand in a group that is there");
        for (int i = 0; i < count; i++)
        {
            // With from="1" {n} runs 1, 2, 3 while {#} runs 0, 1, 2. Past the last word of "each",
            // {each} is looked up in the outer scope.
            var turn = new Scope(scope) { ["n"] = $"{from + i}", ["#"] = $"{i}" };
            if (i < each.Length)
                turn["each"] = each[i];
            MakeAll(
                xml.Elements(),
                turn,
                frame with
                {
                    Center = first + step * (i % columns) + down * (i / columns),
                    Size = default,
                    OnScreen = false,
                }
            );
        }
        return null;
    }

    private SceneObject? Use(TemplateElement use, XElement template, XElement xml, Scope scope, Frame frame)
    {
        // Stops a template that uses itself before the stack runs out.
        if (++nested > 40)
        {
            use.Fault($"template \"{use.Name}\" stands in itself");
            return null;
        }
        // No outer scope: a template sees its parameters, not the names around its use. Only {#}
        // is handed in, so that it can still tell the turns of a row.
        var inner = new Scope { Content = (xml.Elements(), scope) };
        if (scope.Find("#") is { } turn)
            inner["#"] = turn;
        var declared = new HashSet<string>();
        foreach (var parameter in template.Attributes())
        {
            string name = parameter.Name.LocalName;
            // The template's own name must be its first attribute; after another one it would
            // count as a parameter.
            if (name == "name" && declared.Count == 0)
                continue;
            declared.Add(name);
            // Defaults are filled in the order of the attributes and may use earlier ones: with
            // w="50", a default of "{w*2}" gives 100. One that can't be filled becomes empty.
            inner[name] = use[name] ?? inner.Fill(parameter.Value, out _) ?? "";
        }
        // What is no parameter goes to the template's own element: place, name, binding.
        var given = use.Others(declared);
        var made = Make(template.Elements().First(), inner, given, frame);
        nested--;
        return made;
    }
}
