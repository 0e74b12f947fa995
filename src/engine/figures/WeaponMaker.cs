using System.Numerics;

namespace Banners.Engine;

/// <summary>
/// Makes weapons and what else a hand may hold. The fist is at the origin, the shaft runs up, the edge looks forward.
/// </summary>
internal sealed partial class WeaponMaker
{
    private static readonly Dictionary<string, Action<WeaponMaker>> kinds = new()
    {
        ["sword"] = static maker => maker.Sword(),
        ["twinswords"] = static maker => maker.Sword(),
        ["twinhalberds"] = static maker => maker.HandHalberd(),
        ["spear"] = static maker => maker.Spear(),
        ["snakespear"] = static maker => maker.SnakeSpear(),
        ["halberd"] = static maker => maker.Halberd(),
        ["glaive"] = static maker => maker.Glaive(),
        ["axe"] = static maker => maker.Axe(),
        ["mace"] = static maker => maker.Mace(),
        ["bow"] = static maker => maker.Bow(),
        ["crossbow"] = static maker => maker.Crossbow(),
        ["fan"] = static maker => maker.Fan(),
        ["staff"] = static maker => maker.Staff(),
        ["pipa"] = static maker => maker.Pipa(),
        ["gourd"] = static maker => maker.Gourd(),
        ["claws"] = static maker => maker.Claws(),
    };

    // Blade and tassel take the colour of the material.
    private static readonly Paint metal = new(Color.FromHex("b4becd"), Surface.Metal, Side: 1),
        trim = new(Color.FromHex("e8c170"), Surface.Metal),
        accent = new(Color.FromHex("a8322a"), Side: 0.75f),
        wood = new(Color.FromHex("6f4328"));

    // What lies so far behind the hand has a joint of its own, so that a long shaft can be drawn in.
    private const float Butt = -0.8f;

    private readonly Modeller m;

    private WeaponMaker(string kind) => m = new(kind, ("root", Vector3.Zero), ("butt", new(0, -0.85f, 0)));

    public static IReadOnlyCollection<string> Kinds => kinds.Keys;

    /// <summary>
    /// Lowest and highest point that strikes, and how far it reaches to the front. The box is longer than the blade:
    /// fighters stop as soon as an enemy is in reach, and every blow has to arrive.
    /// </summary>
    public static (float Low, float High, float Front) Reach(string kind) =>
        kind switch
        {
            "spear" or "snakespear" or "halberd" or "glaive" => (-0.2f, 1.66f, 0.3f),
            "sword" or "twinswords" or "twinhalberds" or "axe" or "mace" or "claws" => (0, 1.5f, 0.36f),
            "staff" or "gourd" => (-0.2f, 1.5f, 0.3f),
            _ => (-0.1f, 0.6f, 0.2f),
        };

    public static Mesh Make(string kind)
    {
        var maker = new WeaponMaker(kind);
        kinds[kind](maker);
        return maker.m.Finish();
    }

    private void Shaft(float low, float high, float thick, Paint? paint = null) =>
        m.Add(Shapes.Turned(7, (0, low), (thick, low), (thick, high), (0, high)), paint ?? wood, static p => p.Y <= Butt ? 1 : 0);

    private void Knob(float y, float size) =>
        m.Add(Shapes.Ball(size, size * 0.85f, size, 7, 4).Move(0, y, 0), trim, y <= Butt ? 1 : 0);

    /// <summary>Outlines are drawn in the plane of up and forward.</summary>
    private static Solid Blade(float thick, float bevel, params Vector2[] outline) =>
        Shapes.Plate(thick, bevel, outline).Turn(0, -90, 0);

    private void Tassel(float y)
    {
        for (int i = 0; i < 3; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 3 + 0.4f);
            m.Add(
                Shapes
                    .Turned(5, (0, -0.2f), (0.036f, -0.08f), (0.02f, 0))
                    .Turn(sin * 18, 0, cos * -18)
                    .Move(sin * 0.03f, y, cos * 0.03f),
                accent,
                0
            );
        }
    }
}
