/*
 * Pins down the numeric helpers: the repeatable dice, hit areas on the plane, mean and low-pass
 * filters, angles and the weighted draw. Most tests feed fixed input and compare with values
 * worked out by hand. The low-pass test depends on the game clock, which World.Frame advances, and
 * the draw depends on the static World.Random. Dispose resets both for the next test.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;

namespace Banners.Tests.Core;

public sealed class MathTests : IDisposable
{
    public void Dispose()
    {
        World.Random = new();
        World.Reset();
    }

    /// <summary>
    /// The floats are compared without tolerance on purpose: a change in the last bit already
    /// breaks the repetition of a battle.
    /// </summary>
    [Theory]
    [InlineData(1, 0x34913D26A7E2CD2F, 0.2053411602973938f)]
    [InlineData(0, unchecked((long)0x9BF1905658CA74A4), 0.6091547012329102f)]
    [InlineData(-1, unchecked((long)0x95D13C1B62C7EC73), 0.58522391319274902f)]
    public void The_dice_of_a_battle_repeat_bit_for_bit(long seed, long first, float asFloat)
    {
        Assert.Equal(first, new XSRandom(seed).Randl());
        Assert.Equal(asFloat, new XSRandom(seed).Randf());
    }

    [Fact]
    public void Every_kind_of_draw_is_one_step()
    {
        // The double uses up one step of the generator, so the float that follows is the second
        // value of seed 1 and not 0.2053, the first.
        var dice = new XSRandom(1);
        dice.Randd();
        Assert.Equal(0.3854382634162903f, dice.Randf());
    }

    private static readonly Vector2 Ahead = new(0, 1);

    /// <summary>
    /// Each row gives the offset of a circle from the pivot, its radius and the answer, with the
    /// area facing along +Y. Touching is not overlapping: a circle of radius 1 at distance 3 misses
    /// Circle2D(2), as 2 + 1 = 3, but at 2.9 it hits. Rectangle2D takes length, then width, and
    /// starts at the pivot; AABB2D takes height, then width, and is centred on it.
    /// </summary>
    public static TheoryData<string, RangeBox2D, float, float, float, bool> Touches =>
        new()
        {
            { "circle, apart by a touch", new Circle2D(2), 3, 0, 1, false },
            { "circle", new Circle2D(2), 2.9f, 0, 1, true },
            { "rectangle, touching its side", new Rectangle2D(4, 2), 2, 1, 1, false },
            { "rectangle, from behind", new Rectangle2D(4, 2), 0, -0.5f, 1, true },
            { "rectangle, past its end", new Rectangle2D(4, 2), 0, 5, 1, false },
            { "box, wider than high", new AABB2D(2, 6), 3.5f, 0, 1, true },
            { "box, above it", new AABB2D(2, 6), 0, 2, 1, false },
            { "half circle, in front", new Sector2D(180, 0, 3), 2, 2, 1, true },
            { "half circle, wholly behind", new Sector2D(180, 0, 3), 0, -2, 1, false },
            { "half circle, touching its arc", new Sector2D(180, 0, 3), 0, 4, 1, false },
            { "quarter ring, inside the hole", new Sector2D(90, 3, 5), 0, 1.5f, 0.5f, false },
            { "quarter ring, across the inner arc", new Sector2D(90, 3, 5), 0, 2.8f, 0.5f, true },
            { "quarter ring, left of it", new Sector2D(90, 3, 5), -4, 1, 1, false },
            { "quarter ring, over its left edge", new Sector2D(90, 3, 5), -3, 3, 1, true },
            // Only the line of an edge counts, not the side of the apex.
            { "quarter ring, over the line of its right edge behind it", new Sector2D(90, 1, 5), -2, -2, 1, true },
        };

    [Theory]
    [MemberData(nameof(Touches))]
    public void Areas_reach_whom_they_overlap(string what, RangeBox2D area, float x, float y, float radius, bool expected)
    {
        // The pivot lies away from the origin so that an area which forgot to subtract it would
        // fail.
        area.SetPivot(new(10, 20), Ahead);
        Assert.True(area.IsCircleInterBox(new(10 + x, 20 + y), radius) == expected, what);
    }

    [Fact]
    public void A_half_circle_holds_points_in_front_of_it_up_to_its_edges()
    {
        var area = new Sector2D(180, 0, 3);
        area.SetPivot(Vector2.Zero, Ahead);
        Assert.True(area.IsPointInBox(new(2, 0.1f)));
        // The point (0, 3) lies exactly on the arc and is outside; the rectangle below leaves out
        // its borders in the same way.
        Assert.False(area.IsPointInBox(new(2, -0.1f)) || area.IsPointInBox(new(0, 3)));
        var road = new Rectangle2D(4, 2);
        road.SetPivot(Vector2.Zero, new(1, 0));
        Assert.True(road.IsPointInBox(new(3.9f, -0.9f)));
        Assert.False(road.IsPointInBox(new(0, 0)) || road.IsPointInBox(new(2, 1)));
    }

    [Fact]
    public void Means_run_over_the_last_values()
    {
        var mean = new FloatMeanFilter(3);
        // Until three values have come, the mean runs over those present: 1, then 3 / 2, then 6 /
        // 3. The fourth pushes out the first: (2 + 3 + 4) / 3 = 3.
        Assert.Equal([1, 1.5f, 2, 3], new float[] { 1, 2, 3, 4 }.Select(mean.Filter));
        mean.Prewarm(5);
        // Prewarm replaced the old values with fives, so this is (5 + 5 + 8) / 3.
        Assert.Equal(6, mean.Filter(8));
        var wide = new Vec3MeanFilter(2);
        // The count widens the window from 2 to 6, giving (5 * 0 + 6) / 6 = 1. A count of 0,
        // below, keeps the six places and only refills them.
        wide.Prewarm(Vector3.Zero, 6);
        Assert.Equal(1, wide.Filter(new(6)).X);
        wide.Prewarm(Vector3.Zero, 0);
        Assert.Equal(1, wide.Filter(new(6)).X);
    }

    [Fact]
    public void A_low_pass_starts_at_its_target_follows_in_game_time_and_jumps_when_far()
    {
        var point = new Vec3Filter();
        Assert.Equal(1, point.TimeLowPass(Vector3.One, 15).X);
        World.Frame();
        // At rate 15 one frame covers half the way: 1 + 0.5 * (2 - 1).
        Assert.Equal(1.5f, point.TimeLowPass(new(2), 15).X, 1e-4);
        var turn = new QuaternionFilter();
        turn.TimeLowPass(Quaternion.Identity, 0, 15);
        var far = Angles.Turn(0, 90, 0);
        Assert.Equal(45, Angles.Of(turn.TimeLowPass(far, 0, 15)).Y, 0.01);
        // The turn has 45 degrees left, more than the limit of 30, so it jumps to the target. A
        // limit of 0, as above, switches the jump off.
        Assert.Equal(90, Angles.Of(turn.TimeLowPass(far, 30, 15)).Y, 0.01);
    }

    private sealed class Fixed(float value) : Random
    {
        public override float NextSingle() => value;
    }

    /// <summary>
    /// The weights 1, 0, 3 add up to 4. A chance of 0.24 gives 0.96, inside the first weight; 0.25
    /// gives exactly 1, which passes over the zero weight to index 2. A chance of 1 reaches the
    /// total and finds nothing, hence -1, as with an empty pond.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.24f, 0)]
    [InlineData(0.25f, 2)]
    [InlineData(0.99f, 2)]
    [InlineData(1, -1)]
    public void A_pond_gives_by_weight(float chance, int expected)
    {
        World.Random = new Fixed(chance);
        Assert.Equal(expected, new Pond([1, 0, 3]).Draw());
        Assert.Equal(-1, new Pond([]).Draw());
    }
}
