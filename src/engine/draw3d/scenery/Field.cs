namespace Banners.Engine;

/// <summary>
/// Reads what stands about in a scene: each part is a thing with its place, or a number of them strewn between two
/// distances from the middle of the road. With a length, all of them come again after so many units along the road.
/// </summary>
internal static class Field
{
    // Few enough for few draws, short enough that only what is near the picture is drawn.
    private const float Slice = 24;

    public static void Add(TemplateElement e, SceneObject o)
    {
        float length = e.Number("length", 0),
            reach = length > 0 ? length / 2 : e.Number("reach", 40);
        var random = new Random((int)e.Number("seed", 1));
        List<Prop> models = [],
            cutouts = [];
        foreach (var part in e.Parts)
        {
            bool cut = part.Name == "cutout";
            string kind = cut ? part.Text("of") : part.Name;
            if (cut ? Skins.Find(kind) == null : !PropMaker.Kinds.Contains(kind))
                part.Fault(cut ? $"nobody paints \"{kind}\"" : $"there is no prop <{kind}>");
            else
                (cut ? cutouts : models).AddRange(Place(part, kind, cut, reach, random));
        }
        var paper = cutouts.Count > 0 ? new Cutouts(cutouts, e.Number("sharp", 42)) : null;
        bool besideRoad = e.Flag("beside", length > 0);
        int Side(Prop p) => besideRoad ? Math.Sign(p.At.X) : 0;
        IEnumerable<IGrouping<(float Along, int Side), Prop>> Slices(List<Prop> props) =>
            props.GroupBy(p => (MathF.Floor(p.At.Z / Slice), Side(p)));
        void Show(IEnumerable<Mesh> meshes, int side)
        {
            foreach (var mesh in meshes)
            {
                var renderer = SceneObject.Template("props", o).Add<Renderer>();
                (renderer.Mesh, renderer.Repeat, renderer.Beside) = (mesh, length, side);
            }
        }
        // Modelling is the longest part of loading a field, and no slice needs another.
        var slices = Slices(models).ToList();
        var furnished = new List<Mesh>[slices.Count];
        Parallel.For(0, slices.Count, i => furnished[i] = [.. Ground.Furnish(slices[i])]);
        foreach (var (i, slice) in slices.Index())
            Show(furnished[i], slice.Key.Side);
        foreach (var slice in Slices(cutouts))
            Show(paper!.Stand(slice), slice.Key.Side);
    }

    private static IEnumerable<Prop> Place(TemplateElement part, string kind, bool cut, float reach, Random random)
    {
        var look = new PropMaker.Colors(
            SolidElements.Paint(part, "main", cut ? "ffffff" : "6f8a54"),
            SolidElements.Paint(part, "second", "d8b868")
        );
        float size = part.Number(cut ? "high" : "grow", cut ? 3 : 1);
        float? turn = part["turn"] != null ? part.Number("turn") : null;
        if (part["at"] != null)
        {
            var one = new Prop(kind, look, SolidElements.Vector(part, "at", default), turn, size, random.Next());
            yield return one;
            if (part["side"] == "both")
                yield return one with
                {
                    At = one.At with { X = -one.At.X },
                    Turn = turn + 180,
                };
            yield break;
        }
        var (from, to) = (part.Number("from", 8), part.Number("to", 30));
        int count = (int)part.Number("count", 1);
        string side = part.Text("side", "both");
        // Rows stand in line, one beside the other; everything else is strewn, thinner with the distance.
        bool row = part.Flag("row");
        for (int i = 0; i < count; i++)
        {
            float far = from + (to - from) * MathF.Pow(random.NextSingle(), 1.3f),
                along = row ? 0.5f : random.NextSingle();
            float z = ((i + along) / count * 2 - 1) * reach,
                grown = size * (row ? 1 : 0.75f + 0.5f * random.NextSingle());
            float? turned = turn ?? (cut ? null : random.NextSingle() * 360);
            bool left = side == "left" || side == "both" && random.Next(2) == 0;
            if (!row)
                yield return new(kind, look, new(left ? -far : far, 0, z), turned, grown, random.Next());
            if (row && side != "right")
                yield return new(kind, look, new(-far, 0, z), turned, grown, 1);
            // The other way round, so that both face the road.
            if (row && side != "left")
                yield return new(kind, look, new(far, 0, z), turned + 180, grown, 1);
        }
    }
}
