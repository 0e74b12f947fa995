/*
 * Checks the physics: touches between colliders, bodies that push past one another, sweeps, rays
 * and the exact overlap of volumes. Touches are tested by running World.Frame, or TouchPass
 * directly, and reading what a Listener has noted; movement and searches answer at once without a
 * frame. Layers decide who meets whom, so the layer names in the tests are part of what is tested.
 * The random tests use fixed seeds and therefore repeat exactly. World.Reset clears the scene
 * after each test.
 */
using System.Diagnostics;
using System.Numerics;
using Banners.Engine;

namespace Banners.Tests.Engine;

public sealed class PhysicsTests : IDisposable
{
    /// <summary>
    /// Notes the names of what touches its object, in order, and then runs Then, with which a test
    /// can change the world in the middle of a pass.
    /// </summary>
    private sealed class Listener : Component, ITouched
    {
        public readonly List<string> Touched = [];
        public Action<Collider>? Then;

        public void OnTouch(Collider other)
        {
            Touched.Add(other.Object.Name);
            Then?.Invoke(other);
        }
    }

    public void Dispose() => World.Reset();

    private static T Make<T>(string name, string layer, Vector3 at, Shape shape = Shape.Sphere, float radius = 0.5f)
        where T : Collider, new()
    {
        var c = new SceneObject(name) { Layer = Layers.Number(layer), LocalPosition = at }.Add<T>();
        (c.Shape, c.Radius) = (shape, radius);
        return c;
    }

    /// <summary>
    /// Gives back the listener; its collider sits on the same object and is reached through Get.
    /// </summary>
    private static Listener HitBody(string name, string layer, Vector3 at) =>
        Make<Collider>(name, layer, at).Object.Add<Listener>();

    [Fact]
    public void A_touch_is_reported_once_until_the_two_part_or_one_was_off()
    {
        var hit = HitBody("hit", "SBody1", default);
        var weapon = Make<Collider>("sword", "Weapon", new(0.5f, 0, 0));
        weapon.Enabled = false;
        // The second frame shows that a touch which lasts isn't reported again. The expected
        // counts add up over the whole test.
        void Frames(int expected)
        {
            World.Frame();
            World.Frame();
            Assert.Equal(expected, hit.Touched.Count);
        }
        Frames(0);
        weapon.Enabled = true;
        Frames(1);
        // At 5 the two are apart, and the frame in between is needed for the pass to notice that.
        // Without it the touch would seem to have lasted.
        weapon.Object.LocalPosition = new(5, 0, 0);
        World.Frame();
        weapon.Object.LocalPosition = default;
        Frames(2);
        // Off and on between two passes is a new blow, on either side.
        weapon.Object.ActiveSelf = false;
        weapon.Object.ActiveSelf = true;
        Frames(3);
        hit.Get<Collider>()!.Enabled = false;
        hit.Get<Collider>()!.Enabled = true;
        Frames(4);
        // The object's scale makes its collider grow.
        weapon.Object.LocalPosition = new(1.4f, 0, 0);
        World.Frame();
        weapon.Object.LocalScale = new(2);
        Frames(5);
    }

    [Fact]
    public void Touches_come_in_the_order_of_making_and_spare_what_was_switched_off()
    {
        var log = new List<string>();
        var (a, b) = (HitBody("a", "SBody1", default), HitBody("b", "SBody1", default));
        // Neither "own" nor "stranger" is on a layer that touches SBody1, so neither may appear in
        // the log; the layers of "friend" and the two weapons do.
        Make<Collider>("own", "Weapon1", default);
        Make<Collider>("friend", "Body1", default);
        Make<Collider>("stranger", "Body", default);
        var first = Make<Collider>("first", "Weapon", default);
        var second = Make<Collider>("second", "Weapon", default);
        a.Then = c =>
        {
            log.Add("a " + c.Object.Name);
            // The change comes while the pass is running, and "second" must drop out of it for
            // both listeners although it overlapped when the pass began.
            if (c == first)
                second.Enabled = false;
        };
        b.Then = c =>
        {
            log.Add("b " + c.Object.Name);
            if (c == first)
                first.Object.Destroy();
        };
        World.Frame();
        Assert.Equal(["a friend", "a first", "b friend", "b first"], log);
        second.Enabled = true;
        World.Frame();
        // "friend" has stayed in touch and isn't reported again, and "first" is destroyed. Just
        // the collider that was switched on again counts as new.
        Assert.Equal(["a second", "b second"], log[4..]);
    }

    [Fact]
    public void Bodies_slide_around_one_another_and_can_always_part()
    {
        // The two radii add up to 2, the least distance allowed. The post stands 0.5 to the side
        // of the path, which gives the walker a way to slide around it.
        var walker = Make<Body>("walker", "Body", default, radius: 1);
        var post = Make<Body>("post", "Body1", new(0.5f, 0, 4), radius: 1);
        for (int i = 0; i < 100; i++)
        {
            walker.Move(new(0, 0.1f));
            var apart = walker.Object.Position - post.Object.Position;
            Assert.True(apart.Length() > 1.999f, $"{apart} at step {i}");
        }
        // The 100 steps are 10 long in all. Getting beyond 6 means that the walker has passed the
        // post at 4 and not just come to rest against it.
        Assert.True(walker.Object.Position.Z > 6, walker.Object.Position.ToString());
        Assert.Equal(new Vector3(0.5f, 0, 4), post.Object.Position);

        // Set inside the post on purpose, at x = 0.5 + 0.3 = 0.8. A step deeper in is refused, a
        // step outward is made in full, and once the post is off nothing holds the walker.
        walker.Object.Position = post.Object.Position + new Vector3(0.3f, 0, 0);
        walker.Move(new(-0.2f, 0));
        Assert.Equal(0.8f, walker.Object.Position.X, 4);
        walker.Move(new(0.2f, 0));
        Assert.Equal(1, walker.Object.Position.X, 4);
        post.Enabled = false;
        walker.Move(new(-1, 0));
        Assert.Equal(0, walker.Object.Position.X, 4);
    }

    // However a crowd pushes, nobody who stood free ends up inside another, and every step is as long as asked at most.
    [Fact]
    public void A_crowd_never_overlaps()
    {
        // The grid has steps of 2.1 and the largest radius is 1, so two neighbours need 2 at most
        // and all start out free.
        var random = new Random(7);
        var crowd = Enumerable
            .Range(0, 60)
            .Select(i =>
                Make<Body>("b", i % 2 == 0 ? "Body" : "Body1", new(i % 8 * 2.1f, 0, i / 8 * 2.1f), radius: 0.6f + i % 3 * 0.2f)
            )
            .ToArray();
        for (int frame = 0; frame < 200; frame++)
        {
            foreach (var b in crowd)
            {
                var before = b.Object.Position;
                // A pull of a fiftieth of the way to the middle at (8, 8), plus a random push of
                // up to 0.1 along each axis, keeps the crowd pressing together.
                var wish =
                    new Vector2(8 - before.X, 8 - before.Z) * 0.02f
                    + new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * 0.2f;
                b.Move(wish);
                Assert.True(Vector3.Distance(before, b.Object.Position) <= wish.Length() + 1e-4f);
            }
            foreach (var a in crowd)
            foreach (var b in crowd)
                if (a != b)
                    Assert.True(Vector3.Distance(a.Object.Position, b.Object.Position) > a.Radius + b.Radius - 1e-3f);
        }
    }

    [Theory]
    [InlineData(0, 1, 3, true)]
    [InlineData(0, 1, 1, false)]
    [InlineData(0, -1, 9, false)]
    [InlineData(1, 0, 9, false)]
    [InlineData(0, 0, 9, false)]
    public void A_sweep_finds_friends_ahead(float x, float z, float length, bool expected)
    {
        var self = Make<Body>("self", "Body", default, radius: 1);
        Make<Body>("enemy", "Body1", new(3, 0, 0), radius: 1);
        Make<Body>("friend", "Body", new(0.5f, 0, 4), radius: 1);
        // The swept circle meets the friend when their centres are 1.1 + 1 = 2.1 apart. Going
        // along z that is after 4 - √(2.1² - 0.5²), about 1.96, so a length of 3 finds it and 1
        // doesn't. The enemy on the other layer is passed over, and no direction finds nothing.
        Assert.Equal(expected, Physics.Sweep(self, 1.1f, new(x, z), length));
    }

    [Fact]
    public void A_sweep_counts_a_touched_friend_only_ahead()
    {
        var self = Make<Body>("self", "Body", default, radius: 1);
        Make<Body>("friend", "Body", new(0, 0, 2), radius: 1);
        // At a distance of 2 the friend is already within the 2.1 of the sweep. What decides is
        // then the direction alone: slightly toward it counts even over 0.01, slightly away
        // doesn't even over 5.
        Assert.True(Physics.Sweep(self, 1.1f, new(0.9f, 0.1f), 0.01f));
        Assert.False(Physics.Sweep(self, 1.1f, new(0.9f, -0.1f), 5));
    }

    [Fact]
    public void A_ray_finds_the_nearest_of_its_layers()
    {
        Make<Collider>("masked", "Weapon", new(0, 0, 2));
        Make<Collider>("far", "Body", new(0, 0, 9));
        var near = Make<Collider>("near", "Body", new(0, 0, 5), Shape.Box);
        near.Object.LocalAngles = new(0, 45, 0);
        Assert.Same(near, Physics.Ray(new(default, Vector3.UnitZ), Layers.Mask("Body"), out float distance));
        // Turned by 45 degrees, the box has an edge toward the ray, half a diagonal before its
        // centre: √0.5 for a side of 1. The collider on the other layer is nearer still, but the
        // mask leaves it out.
        Assert.Equal(5 - MathF.Sqrt(0.5f), distance, 4);
        // A mask of -1 has all bits set and so takes in all layers; there is simply nothing behind
        // the start.
        Assert.Null(Physics.Ray(new(default, -Vector3.UnitZ), -1));
        Assert.Equal(2, new Ray(new(0, 2, 0), -Vector3.UnitY).ToPlane(Vector3.UnitY));
        Assert.Null(new Ray(new(0, 2, 0), Vector3.UnitY).ToPlane(Vector3.UnitY));
    }

    // Compared with a slow search for the two nearest points, going from one volume to the other and back.
    [Fact]
    public void Overlaps_and_rays_agree_with_a_slow_search()
    {
        var random = new Random(3);
        float Next(float from, float to) => from + (to - from) * random.NextSingle();
        Collider Any(Shape shape)
        {
            var c = new SceneObject
            {
                LocalPosition = new(Next(-1, 1), Next(-1, 1), Next(-1, 1)),
                LocalAngles = new(Next(0, 360), Next(0, 360), Next(0, 360)),
                LocalScale = new(Next(0.5f, 2)),
            }.Add<Collider>();
            (c.Shape, c.Radius, c.Height, c.Size) = (
                shape,
                Next(0.1f, 0.5f),
                Next(0.2f, 2),
                new(Next(0.1f, 1.5f), Next(0.1f, 1.5f), Next(0.1f, 1.5f))
            );
            return c;
        }
        int overlapping = 0,
            compared = 0;
        for (int i = 0; i < 3000; i++)
        {
            // The remainders of i and i / 3 go through all nine pairings of the three shapes.
            var (a, b) = (Any((Shape)(i % 3)), Any((Shape)(i / 3 % 3)));
            var point = b.Object.Position;
            float gap = 0;
            // Going to the nearest point of one volume and back to the other closes in on the
            // smallest gap, because both are convex. If they overlap, the gap goes to zero.
            for (int turn = 0; turn < 300; turn++)
            {
                var other = Nearest(a, point);
                point = Nearest(b, other);
                gap = Vector3.Distance(point, other);
            }
            bool overlap = Volume.Overlap(a.Volume, b.Volume);
            // Volumes that barely touch take the search too long to tell.
            if (gap is > 1e-5f and < 0.01f)
                continue;
            compared++;
            if (overlap)
                overlapping++;
            Assert.True(overlap == gap <= 1e-5f, $"{a.Shape} and {b.Shape}, pair {i}: gap {gap}");

            var ray = new Ray(new(0, 0, -9), Vector3.Normalize(new(Next(-0.2f, 0.2f), Next(-0.2f, 0.2f), 1)));
            float walked = 0;
            // Each step is as long as the distance to the volume, so the walk can't jump over it.
            // It ends within 0.001 of the surface, or beyond 20, which is well past volumes around
            // the origin when starting from -9.
            while (walked < 20 && Vector3.Distance(Nearest(a, ray.At(walked)), ray.At(walked)) is > 1e-3f and var step)
                walked += step;
            if (a.Volume.Meet(ray) is { } met)
                Assert.Equal(met, walked, 0.1f);
            else
                Assert.True(walked >= 20);
            a.Object.Destroy();
            b.Object.Destroy();
        }
        // At least a fifth and at most four fifths must overlap, or the comparison would say
        // little about one of the two answers.
        Assert.InRange(overlapping, compared / 5, compared * 4 / 5);
    }

    /// <summary>
    /// The nearest point of the collider's volume, or the point itself if it lies inside. A box
    /// clamps it in its own space. The other shapes are a ball or a ball drawn along the y axis:
    /// the nearest point on that inner line comes first, then a way of at most one radius toward
    /// the target. Height includes the round ends, so the line reaches Height / 2 - Radius each
    /// way. Taking one scale for the radius needs the same scale on all axes.
    /// </summary>
    private static Vector3 Nearest(Collider c, Vector3 to)
    {
        float scale = c.Object.Scale.X;
        var local = c.Object.ToLocal(to);
        if (c.Shape == Shape.Box)
            return c.Object.ToWorld(Vector3.Clamp(local, -c.Size / 2, c.Size / 2));
        float half = c.Shape == Shape.Sphere ? 0 : MathF.Max(0, c.Height / 2 - c.Radius);
        var core = c.Object.ToWorld(new(0, Math.Clamp(local.Y, -half, half), 0));
        float distance = Vector3.Distance(core, to),
            radius = c.Radius * scale;
        return distance <= radius ? to : core + (to - core) * (radius / distance);
    }

    /// <summary>As many as in a whole battle. The pass may cost so many times what a bare look at every pair does.</summary>
    [Fact]
    public void A_crowded_pass_is_cheap()
    {
        const int Bodies = 70,
            Others = 200,
            Most = 25;
        var random = new Random(1);
        Vector3 Somewhere() => new(random.NextSingle() * 24, 0, random.NextSingle() * 24);
        for (int i = 0; i < Bodies; i++)
            HitBody("hit", i % 2 == 0 ? "SBody" : "SBody1", Somewhere());
        var moving = Enumerable
            .Range(0, Others)
            .Select(i => Make<Collider>("c", i % 2 == 0 ? "Weapon" : "Weapon1", Somewhere(), (Shape)(i % 3)))
            .ToArray();
        Vector3[] places = [.. Enumerable.Range(0, Bodies + Others).Select(_ => Somewhere())];
        // The shortest of 400 runs is kept for each, which leaves out runs that something else on
        // the machine has slowed. Comparing two times taken side by side makes the limit
        // independent of its speed.
        long pass = long.MaxValue,
            look = long.MaxValue;
        int near = 0;
        for (int i = 0; i < 400; i++)
        {
            // Something has to move before each pass, or it could get by with what it knew from
            // the last one.
            foreach (var c in moving)
                c.Object.LocalPosition += new Vector3(0.01f, 0, 0);
            long start = Stopwatch.GetTimestamp();
            Physics.TouchPass();
            long passed = Stopwatch.GetTimestamp();
            for (int body = 0; body < Bodies; body++)
                foreach (var place in places)
                    if (Vector3.DistanceSquared(places[body], place) < 1)
                        near++;
            pass = Math.Min(pass, passed - start);
            look = Math.Min(look, Stopwatch.GetTimestamp() - passed);
        }
        // Using the count also keeps the compared loop from being dropped as work without a
        // result.
        Assert.True(near > 0 && pass < Most * look, $"{(double)pass / look:0.0} times a bare look");
    }
}
