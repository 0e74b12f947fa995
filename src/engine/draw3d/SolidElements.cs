using System.Numerics;

namespace Banners.Engine;

/// <summary>The elements that models, scenes and effects are made of. Places are given as place="x y z" turn="x y z" grow="1".</summary>
internal static class SolidElements
{
    public static void Register()
    {
        Templates.AddSource(Models.Make);
        Register("model", (e, o) => { });
        Register("figure", (e, o) =>
        {
            if (Figures.Find(e.Text("of")) is { } d) Figures.Build(o, d);
            else e.Fault($"there is no figure \"{e.Text("of")}\"");
        });
        Register("camera", AddCamera);
        Register("light", AddLight);
        Register("sky", (e, o) => Show(o, Sky.Make(new(Paint(e, "top", "e8a860"), Paint(e, "low", "f6dcae"), Paint(e, "hills", "5f7068"), Paint(e, "mist", "e2cda2"),
            e["sun"] is { } sun ? Color.FromHex(sun) : null, e.Number("sunturn", 20), e.Number("sunhigh", 13), e.Number("height", 46), e.Number("sharp"), (int)e.Number("seed", 1), (int)e.Number("ranges", 4))), new(1, 0, 1)));
        Register("ground", (e, o) => Show(o, Ground.Make(Paint(e, "color", "b9a26e"), Paint(e, "road", "cbb888"), e.Number("wide", 6.5f)), new(0, 0, 1)));
        Register("props", AddProps);
        Templates.AddSource(Effects.Make);
        Register("effect", (e, o) => { });
        Register("particles", (e, o) => o.Add<Particles>().Set(Effects.Read(e)));
    }

    private static void Register(string name, Action<TemplateElement, SceneObject> furnish) => Templates.Register(name, (e, parent) =>
    {
        var o = e.Make(parent);
        if (e["layer"] is { } layer)
        {
            if (Layers.Number(layer) is >= 0 and var number) o.Layer = number;
            else e.Fault($"there is no layer \"{layer}\"");
        }
        furnish(e, o);
        if (e["touch"] is { } touch) AddTouch(e, o, touch);
        var (place, turn, grow) = (Vector(e, "place", default), Vector(e, "turn", default), e.Number("grow", 1));
        // After the common measures, which know only the plane of the screen.
        e.WhenDone(() => (o.LocalPosition, o.LocalAngles, o.LocalScale) = (place, turn, new(grow)));
        return o;
    });

    private static void Show(SceneObject o, Mesh mesh, Vector3 follow)
    {
        var renderer = o.Add<Renderer>();
        (renderer.Mesh, renderer.Follow) = (mesh, follow);
    }

    /// <summary>A collider on the element itself: "sphere 0.5", "capsule 0.5 2" or "box 1 2 1".</summary>
    private static void AddTouch(TemplateElement e, SceneObject o, string touch)
    {
        string[] words = touch.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        float[] numbers = [.. words.Skip(1).Select(w => TemplateXml.Number(w) ?? 0)];
        var c = o.Add<Collider>();
        c.Center = Vector(e, "center", default);
        if (words[0] == "sphere" && numbers.Length == 1) (c.Shape, c.Radius) = (Shape.Sphere, numbers[0]);
        else if (words[0] == "capsule" && numbers.Length == 2) (c.Shape, c.Radius, c.Height) = (Shape.Capsule, numbers[0], numbers[1]);
        else if (words[0] == "box" && numbers.Length == 3) (c.Shape, c.Size) = (Shape.Box, new(numbers[0], numbers[1], numbers[2]));
        else e.Fault($"touch=\"{touch}\" must be like sphere 0.5, capsule 0.5 2 or box 1 2 1");
    }

    private static void AddCamera(TemplateElement e, SceneObject o)
    {
        var c = o.Add<Camera>();
        (c.Depth, c.FieldOfView, c.Near, c.Far) = (e.Number("order"), e.Number("view", 40), e.Number("near", 0.1f), e.Number("far", 500));
    }

    private static void AddLight(TemplateElement e, SceneObject o)
    {
        var light = o.Add<SceneLight>();
        light.Towards = Vector(e, "towards", light.Towards);
        (light.Shade, light.Haze) = (Paint(e, "shade", "a894a8"), Paint(e, "haze", "e2cda2"));
        (light.HazeFrom, light.HazeTo) = (e.Number("from", 45), e.Number("to", 170));
    }

    /// <summary>
    /// Things that stand about: each part is a prop with its place, or a number of them strewn between two distances
    /// from the middle of the road. With a length, all of them come again after so many units along the road.
    /// </summary>
    private static void AddProps(TemplateElement e, SceneObject o)
    {
        float length = e.Number("length", 0), reach = length > 0 ? length / 2 : e.Number("reach", 40);
        var random = new Random((int)e.Number("seed", 1));
        var props = new List<(string, Props.Look, Vector3, float, float, int)>();
        foreach (var part in e.Parts)
        {
            string kind = part.Name;
            if (!Props.Kinds.Contains(kind))
            {
                part.Fault($"there is no prop <{kind}>");
                continue;
            }
            var look = new Props.Look(Paint(part, "main", "6f8a54"), Paint(part, "second", "d8b868"));
            if (part["at"] != null)
            {
                props.Add((kind, look, Vector(part, "at", default), part.Number("turn"), part.Number("grow", 1), random.Next()));
                continue;
            }
            var (from, to) = (part.Number("from", 8), part.Number("to", 30));
            int count = (int)part.Number("count", 1);
            string side = part.Text("side", "both");
            for (int i = 0; i < count; i++)
            {
                // Evenly strewn along the road, thinner with the distance.
                float far = from + (to - from) * MathF.Pow(random.NextSingle(), 1.3f);
                float x = side == "left" || side == "both" && random.Next(2) == 0 ? -far : far;
                float z = ((i + random.NextSingle()) / count * 2 - 1) * reach;
                float grow = part.Number("grow", 1) * (0.75f + 0.5f * random.NextSingle());
                props.Add((kind, look, new(x, 0, z), part["turn"] != null ? part.Number("turn") : random.NextSingle() * 360, grow, random.Next()));
            }
        }
        // In slices, so that only what is near the picture is drawn.
        foreach (var slice in props.GroupBy(p => MathF.Floor(p.Item3.Z / 16)))
            foreach (var mesh in Ground.Furnish(slice))
            {
                var stand = SceneObject.Template("props", o);
                Show(stand, mesh, default);
                stand.Get<Renderer>()!.Repeat = length;
            }
    }

    private static Color Paint(TemplateElement e, string attribute, string otherwise)
    {
        if (Color.TryFromHex(e.Text(attribute, otherwise), out var color)) return color;
        e.Fault($"{attribute}=\"{e[attribute]}\" must be a colour like a0b8c8");
        return Color.FromHex(otherwise);
    }

    internal static Vector3 Vector(TemplateElement e, string attribute, Vector3 otherwise)
    {
        if (e[attribute] is not { } text) return otherwise;
        string[] parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length == 3 && TemplateXml.Number(parts[0]) is { } x && TemplateXml.Number(parts[1]) is { } y && TemplateXml.Number(parts[2]) is { } z) return new(x, y, z);
        e.Fault($"{attribute}=\"{text}\" must be three numbers");
        return otherwise;
    }
}
