/*
 * Ties the element names of 3D scenes to the code that builds them. For most names the private
 * Register makes the scene object, lets a furnishing method add components read from the
 * attributes, and then handles layer, touch and place the same way; copy goes through AddCopy
 * instead and shares only the placing. What cannot be read is reported through the element's
 * Fault, and the code then carries on with a default or leaves that piece out. Register() has to
 * run before a template that uses these names is built.
 */
using System.Numerics;

namespace Banners.Engine;

/// <summary>The elements that models, scenes and effects are made of. Places are given as place="x y z" turn="x y z" grow="1".</summary>
internal static class SolidElements
{
    public static void Register()
    {
        Templates.AddSource(Models.Make);
        // Nothing to furnish: a model, like an effect below, is a bare object that gets only the
        // shared layer, touch and place.
        Register("model", (e, o) => { });
        Register(
            "figure",
            (e, o) =>
            {
                // An unknown figure leaves the object without a body, but it is still placed and
                // returned.
                if (Figures.Find(e.Text("of")) is { } d)
                    Figures.Build(o, d);
                else
                    e.Fault($"there is no figure \"{e.Text("of")}\"");
            }
        );
        Register("camera", AddCamera);
        Register("light", AddLight);
        Register("sky", AddSky);
        Register("ground", AddGround);
        Templates.Register("copy", AddCopy);
        Register("props", Field.Add);
        Templates.AddSource(Effects.Make);
        Register("effect", (e, o) => { });
        Register("particles", (e, o) => o.Add<Particles>().Set(Effects.Read(e)));
    }

    private static void Register(string name, Action<TemplateElement, SceneObject> furnish) =>
        Templates.Register(
            name,
            (e, parent) =>
            {
                var o = e.Make(parent);
                if (e["layer"] is { } layer)
                {
                    // A negative number means an unknown layer: it is reported and the object
                    // keeps the layer it has.
                    if (Layers.Number(layer) is >= 0 and var number)
                        o.Layer = number;
                    else
                        e.Fault($"there is no layer \"{layer}\"");
                }
                furnish(e, o);
                if (e["touch"] is { } touch)
                    AddTouch(e, o, touch);
                SetDown(e, o);
                return o;
            }
        );

    private static void SetDown(TemplateElement e, SceneObject o)
    {
        // Read at once but set only in WhenDone, or the common measures would overwrite them.
        // Without grow the scale is 1, as 0 would shrink the object to nothing.
        var (place, turn, grow) = (Vector(e, "place", default), Vector(e, "turn", default), e.Number("grow", 1));
        // After the common measures, which know only the plane of the screen.
        e.WhenDone(() => (o.LocalPosition, o.LocalAngles, o.LocalScale) = (place, turn, new(grow)));
    }

    /// <summary>Another scene or model, under its own name.</summary>
    private static SceneObject AddCopy(TemplateElement e, SceneObject parent)
    {
        // When nothing can be made under that name, an object made from the element stands in, so
        // there is still something to attach, place and return.
        var o = Templates.MakeAnew(e.Text("of"), e.Fault) ?? e.Make(parent);
        o.SetParent(parent, keepWorld: false);
        SetDown(e, o);
        return o;
    }

    private static void AddSky(TemplateElement e, SceneObject o)
    {
        // Following on all three axes keeps the sky around the camera, so that it can't be
        // reached.
        if (FindSkin(e, "of") is { } skin)
            Show(o, Sky.Make(skin), Vector3.One);
    }

    private static void AddGround(TemplateElement e, SceneObject o)
    {
        var color = Paint(e, "color", "b9a26e");
        var road = e["road"] == null ? null : FindSkin(e, "road");
        // Without a field nothing is made, while a missing road is no fault and is passed on as
        // null.
        if (FindSkin(e, "of") is not { } field)
            return;
        // A renderer holds one mesh, so each mesh gets an object of its own. They follow the
        // camera along z only; a step sideways still shifts the view over the ground.
        foreach (var mesh in Ground.Make(field, color, road))
            Show(SceneObject.Template("ground", o), mesh, Vector3.UnitZ);
    }

    private static Skin? FindSkin(TemplateElement e, string attribute)
    {
        var skin = Skins.Find(e.Text(attribute));
        if (skin == null)
            e.Fault($"nobody paints \"{e.Text(attribute)}\"");
        return skin;
    }

    /// <summary>A surface that goes with the camera on some axes.</summary>
    private static void Show(SceneObject o, Mesh mesh, Vector3 follow)
    {
        var renderer = o.Add<Renderer>();
        renderer.Mesh = mesh;
        renderer.Follow = follow;
    }

    /// <summary>A collider on the element itself: "sphere 0.5", "capsule 0.5 2" or "box 1 2 1".</summary>
    private static void AddTouch(TemplateElement e, SceneObject o, string touch)
    {
        string[] words = touch.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        float[] numbers = [.. words.Skip(1).Select(w => TemplateXml.Number(w) ?? 0)];
        // The count of numbers must fit the shape: "capsule 0.5 2" gives radius 0.5 and height 2,
        // while "box 1 2" matches no case, is reported and leaves the collider with the shape it
        // started with.
        var c = o.Add<Collider>();
        c.Center = Vector(e, "center", default);
        if (words[0] == "sphere" && numbers.Length == 1)
            (c.Shape, c.Radius) = (Shape.Sphere, numbers[0]);
        else if (words[0] == "capsule" && numbers.Length == 2)
            (c.Shape, c.Radius, c.Height) = (Shape.Capsule, numbers[0], numbers[1]);
        else if (words[0] == "box" && numbers.Length == 3)
            (c.Shape, c.Size) = (Shape.Box, new(numbers[0], numbers[1], numbers[2]));
        else
            e.Fault($"touch=\"{touch}\" must be like sphere 0.5, capsule 0.5 2 or box 1 2 1");
    }

    private static void AddCamera(TemplateElement e, SceneObject o)
    {
        var c = o.Add<Camera>();
        (c.Depth, c.FieldOfView, c.Near, c.Far) = (
            e.Number("order"),
            e.Number("view", 40),
            e.Number("near", 0.1f),
            e.Number("far", 500)
        );
    }

    private static void AddLight(TemplateElement e, SceneObject o)
    {
        var light = o.Add<SceneLight>();
        // The light's present direction is the fallback, so a missing attribute changes nothing.
        light.Towards = Vector(e, "towards", light.Towards);
        (light.Shade, light.Haze) = (Paint(e, "shade", "a894a8"), Paint(e, "haze", "e2cda2"));
        (light.HazeFrom, light.HazeTo) = (e.Number("from", 45), e.Number("to", 170));
    }

    internal static Color Paint(TemplateElement e, string attribute, string otherwise)
    {
        // A missing attribute is read as the fallback text, so that must itself be a valid colour;
        // it is parsed again below when the written one fails.
        if (Color.TryFromHex(e.Text(attribute, otherwise), out var color))
            return color;
        e.Fault($"{attribute}=\"{e[attribute]}\" must be a colour like a0b8c8");
        return Color.FromHex(otherwise);
    }

    internal static Vector3 Vector(TemplateElement e, string attribute, Vector3 otherwise)
    {
        // A missing attribute gives the fallback silently; a malformed one, such as "1 2", gives
        // it too but is reported. Extra spaces between the numbers do no harm.
        if (e[attribute] is not { } text)
            return otherwise;
        string[] parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (
            parts.Length == 3
            && TemplateXml.Number(parts[0]) is { } x
            && TemplateXml.Number(parts[1]) is { } y
            && TemplateXml.Number(parts[2]) is { } z
        )
            return new(x, y, z);
        e.Fault($"{attribute}=\"{text}\" must be three numbers");
        return otherwise;
    }
}
