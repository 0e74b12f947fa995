/*
 * Turns the name of a kind into a series of solids with paint. Make looks the name up in a table
 * and runs the builder it finds on a new PropMaker, which holds the colours, the random source and
 * the receiver for that one call. Builders put pieces together with Box, Post, Block and the
 * functions of Shapes, and pass them on through set as they go; nothing is collected or returned.
 */
namespace Banners.Engine;

/// <summary>Makes things that stand about on a field or in a town. Each is put together at the origin and then set down.</summary>
internal sealed partial class PropMaker
{
    /// <param name="Main">Leaves, cloth or walls.</param>
    internal readonly record struct Colors(Color Main, Color Second);

    /// <summary>
    /// The one list of kinds: a builder without an entry cannot be reached, and an unknown name
    /// throws KeyNotFoundException. The lambdas are static and take the maker, so one table serves
    /// all calls.
    /// </summary>
    private static readonly Dictionary<string, Action<PropMaker>> kinds = new()
    {
        ["rock"] = static maker => maker.Rock(),
        ["flower"] = static maker => maker.Flower(),
        ["tent"] = static maker => maker.Tent(),
        ["flag"] = static maker => maker.Flag(),
        ["fence"] = static maker => maker.Fence(),
        ["cart"] = static maker => maker.Cart(),
        ["barrel"] = static maker => maker.Barrel(),
        ["table"] = static maker => maker.Table(),
        ["fire"] = static maker => maker.Fire(),
        ["lantern"] = static maker => maker.Lantern(),
        ["tower"] = static maker => maker.Tower(),
        ["palace"] = static maker => maker.Palace(),
        ["pavilion"] = static maker => maker.Pavilion(),
        ["storey"] = static maker => maker.Storey(),
        ["gate"] = static maker => maker.Gate(),
        ["wall"] = static maker => maker.Wall(),
        ["stockade"] = static maker => maker.Stockade(),
        ["arch"] = static maker => maker.Arch(),
        ["paving"] = static maker => maker.Paving(),
        ["terrace"] = static maker => maker.Terrace(),
        ["plinth"] = static maker => maker.Plinth(),
        ["water"] = static maker => maker.Water(),
        ["stone"] = static maker => maker.Stone(),
    };

    private static readonly Paint wood = new(Color.FromHex("6a4a34")),
        stone = new(Color.FromHex("8d8a82"));

    /// <summary>
    /// Kept beside the two paints made from it, for builders that mix the bare colours or give them
    /// another surface.
    /// </summary>
    private readonly Colors look;
    private readonly Paint main,
        second;
    /// <summary>
    /// Comes from the caller, and each Any moves it on by one draw.
    /// </summary>
    private readonly Random random;
    private readonly Action<Solid, Paint> set;

    private PropMaker(Colors look, Random random, Action<Solid, Paint> set)
    {
        (this.look, this.random, this.set) = (look, random, set);
        (main, second) = (new(look.Main), new(look.Second));
    }

    public static IReadOnlyCollection<string> Kinds => kinds.Keys;

    /// <param name="set">Puts a piece, made at the origin, into its place.</param>
    public static void Make(string kind, Colors look, Random random, Action<Solid, Paint> set) =>
        kinds[kind](new(look, random, set));

    /// <summary>
    /// NextSingle is below 1, so the result starts at from and stays under to, apart from rounding.
    /// </summary>
    private float Any(float from, float to) => from + (to - from) * random.NextSingle();

    /// <summary>
    /// y is the underside, while Block is centred, hence the added half: y = 2.6 and high = 0.14
    /// fill 2.6 to 2.74.
    /// </summary>
    private void Box(float x, float y, float z, float wide, float high, float deep, Paint paint) =>
        set(Block(wide, high, deep).Move(x, y + high / 2, z), paint);

    /// <summary>
    /// Mind the order: x, z, then two heights. high is where the post ends, not its length, so 2.7
    /// and 4 make it 1.3 long. The radius of 0 at both ends closes it.
    /// </summary>
    private void Post(float x, float z, float low, float high, float thick, Paint paint) =>
        set(Shapes.Turned(6, (0, low), (thick, low), (thick * 0.85f, high), (0, high)).Move(x, 0, z), paint);

    private static Solid Block(float wide, float high, float deep)
    {
        var s = new Solid();
        // The bits of i choose the corner: 1 for x, 2 for y, 4 for z. Corner 5 is right, bottom,
        // far in +z.
        for (int i = 0; i < 8; i++)
            s.Points.Add(new((i & 1) * wide - wide / 2, (i >> 1 & 1) * high - high / 2, (i >> 2) * deep - deep / 2));
        // Sides in order: -z, +z, -x, +x, top, bottom. All six run around in the same sense as
        // seen from outside; a new one must too.
        s.Quad(0, 1, 3, 2);
        s.Quad(5, 4, 6, 7);
        s.Quad(4, 0, 2, 6);
        s.Quad(1, 5, 7, 3);
        s.Quad(2, 3, 7, 6);
        s.Quad(4, 5, 1, 0);
        return s;
    }
}
