using System.Numerics;
using SkiaSharp;

namespace Banners.Engine;

/// <summary>Skins that stand on the ground like cut out of paper: trees, tents, gates, all on one painting.</summary>
internal sealed class Cutouts
{
    private const int Across = 2048,
        Room = 6,
        Seam = 3,
        Lap = 1;

    // Small things may stand near: fewer pixels than these would be seen one by one.
    private const int Least = 110;

    // Grass and bushes hide the ground that they stand on.
    private const float LowestPlantWithShadow = 1.7f,
        LowestWithShadow = 0.2f,
        PavingTop = 0.02f;

    private readonly Dictionary<string, (Skin Skin, SKRect Area)> places = [];
    private readonly Painting painting;
    private readonly int height;

    /// <param name="pixels">How many a unit gets; fewer when there isn't room for all.</param>
    public Cutouts(IEnumerable<Prop> all, float pixels)
    {
        var kinds = all.GroupBy(p => p.Kind)
            .Select(g => (Name: g.Key, Size: g.Max(p => p.Size)))
            .OrderByDescending(k => k.Size)
            .ToArray();
        while (!Pack(kinds, pixels))
            pixels *= 0.85f;
        height = (int)places.Values.Max(p => p.Area.Bottom) + Room;
        painting = new(
            Across,
            height,
            Painting.Edges.End,
            canvas =>
            {
                foreach (var (skin, area) in places.Values)
                {
                    canvas.Save();
                    // Its sides go on a little, or walls that stand in a row would show a gap between them; whatever is
                    // painted further out would show at the edge of a neighbour.
                    var whole = SKRect.Inflate(area, Seam, 0);
                    canvas.ClipRect(whole);
                    canvas.Translate(whole.Left, whole.Top);
                    canvas.Scale(whole.Width / skin.Size.Width, whole.Height / skin.Size.Height);
                    skin.Paint(canvas, skin.Size);
                    canvas.Restore();
                }
            }
        );
    }

    private bool Pack((string Name, float Size)[] kinds, float pixels)
    {
        var packer = new Packer(Across, Across);
        places.Clear();
        foreach (var (name, size) in kinds)
        {
            var skin = Skins.Find(name)!;
            int high = Math.Max((int)(size * pixels), Least),
                wide = (int)(high * skin.Size.Width / skin.Size.Height);
            if (packer.Place(wide + 2 * Room, high + 2 * Room) is not var (x, y))
                return false;
            places[name] = (skin, SKRect.Create(x + Room, y + Room, wide, high));
        }
        return true;
    }

    /// <summary>The paper, and the shadows under what stands free.</summary>
    public IEnumerable<Mesh> Stand(IEnumerable<Prop> props)
    {
        yield return Paper(props);
        var free = props.Where(p => p.Turn == null && p.At.Y is >= 0 and < PavingTop && p.Size >= Lowest(p)).ToArray();
        if (free.Length > 0)
            yield return Marks.Shadows(free.Select(p => (p.At, HalfWidth(p) * 0.85f)));
    }

    private static float Lowest(Prop p) =>
        p.Kind.StartsWith("plant_", StringComparison.Ordinal) ? LowestPlantWithShadow : LowestWithShadow;

    // As wide as it was drawn, not as the painting has room for it: the next in a row begins where this one ends.
    private float HalfWidth(Prop p) => p.Size * places[p.Kind].Skin.Size.Width / places[p.Kind].Skin.Size.Height / 2;

    private Mesh Paper(IEnumerable<Prop> props)
    {
        var vertices = new List<Mesh.Vertex>();
        var indices = new List<ushort>();
        // Soft rims need what is behind them to be there already.
        foreach (var p in props.OrderByDescending(p => MathF.Abs(p.At.X)))
        {
            var (skin, place) = places[p.Kind];
            // Neighbours share a line of pixels, or the sky would shine through where they meet.
            var area = SKRect.Inflate(place, Lap, 0);
            float half = HalfWidth(p) * area.Width / place.Width;
            bool flip = p.Turn == null && p.Seed % 2 == 0 && !skin.IsWritten;
            var across = p.Turn is { } turn ? Vector3.Transform(Vector3.UnitX, Angles.Turn(0, turn, 0)) : Vector3.Zero;
            int first = vertices.Count;
            for (int corner = 0; corner < 4; corner++)
            {
                float side = corner % 2 * 2 - 1,
                    up = corner / 2;
                vertices.Add(
                    new()
                    {
                        Position = p.At + across * (side * half) + Vector3.UnitY * (up * p.Size),
                        Normal = new(
                            p.Turn == null ? side * half : 0,
                            (side > 0 != flip ? area.Right : area.Left) / Across,
                            (up > 0 ? area.Top : area.Bottom) / height
                        ),
                        R = Byte(p.Colors.Main.R),
                        G = Byte(p.Colors.Main.G),
                        B = Byte(p.Colors.Main.B),
                        Kind = (byte)Surface.Cut,
                    }
                );
            }
            foreach (int corner in (ReadOnlySpan<int>)[0, 1, 3, 0, 3, 2])
                indices.Add((ushort)(first + corner));
        }
        return new("cutouts", [.. vertices], [.. indices], ["root"], [default]) { Painting = painting };
    }

    private static byte Byte(float v) => (byte)Math.Clamp(v * 255 + 0.5f, 0, 255);
}
