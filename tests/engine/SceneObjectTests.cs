/*
 * Checks the life of scene objects and their components, the cloning of templates, and how places
 * and angles carry over between parent and child. Probe logs the calls its component receives, so
 * a test can compare their order as a list. Geometry is compared within small tolerances, because
 * turning and scaling leave rounding errors. Dispose resets the static World that holds the
 * objects.
 */
using System.Numerics;
using Banners.Engine;

namespace Banners.Tests.Engine;

public sealed class SceneObjectTests : IDisposable
{
    private sealed class Probe : Component
    {
        public List<string> Log = [];
        public SceneObject? Target;
        public List<SceneObject> Targets = [];

        protected override void Wake() => Log.Add("wake");

        protected override void OnEnable() => Log.Add("on");

        protected override void OnDisable() => Log.Add("off");

        protected override void FirstFrame() => Log.Add("first");

        protected override void Update() => Log.Add("update");

        protected override void OnDestroy()
        {
            Log.Add("gone");
            // Destroys an object that is already going. This must neither loop nor log "gone" a
            // second time.
            Object.Destroy();
        }
    }

    public void Dispose() => World.Reset();

    [Fact]
    public void Steps_follow_the_life_of_the_object()
    {
        var parent = new SceneObject("parent") { ActiveSelf = false };
        var probe = new SceneObject("child", parent).Add<Probe>();
        // Under a parent that is off the component wakes as soon as it is added, but is not
        // enabled.
        Assert.Equal(["wake"], probe.Log);
        parent.ActiveSelf = true;
        World.Frame();
        World.Frame();
        parent.ActiveSelf = false;
        parent.Destroy();
        // "first" comes once, ahead of the first update and in the same frame. Destroying the
        // parent takes the child along, and as it was already off there is no second "off".
        Assert.Equal(["wake", "on", "first", "update", "update", "off", "gone"], probe.Log);
        Assert.False(probe.IsAlive());
        Assert.Null(World.Find("child"));
    }

    [Fact]
    public void A_clone_points_into_itself_and_wakes_with_its_fields()
    {
        var template = SceneObject.Template("cell");
        var icon = SceneObject.Template("icon", template);
        var outside = new SceneObject("outside");
        var probe = template.Add<Probe>();
        probe.Target = icon;
        probe.Targets = [icon, outside];
        // Components on a template stay asleep; only the copy wakes.
        Assert.Empty(probe.Log);
        var copy = template.Clone();
        var twin = copy.Get<Probe>()!;
        Assert.Equal(["wake", "on"], twin.Log);
        // References to objects within the template are turned to their counterparts in the copy,
        // in lists too. Those to outside objects stay as they are.
        Assert.Same(copy.Children[0], twin.Target);
        Assert.Equal([copy.Children[0], outside], twin.Targets);
        Assert.Same(icon, probe.Target);
    }

    [Fact]
    public void Places_survive_a_new_parent_and_angles_turn_forward_to_the_right()
    {
        var parent = new SceneObject("p")
        {
            LocalPosition = new(10, 0, 0),
            LocalAngles = new(0, 90, 0),
            LocalScale = new(2),
        };
        var o = new SceneObject("o") { LocalPosition = new(1, 2, 3), LocalAngles = new(35, 315, 0) };
        // Keeps the world place by default, so the local values must change: (1, 2, 3) becomes
        // (-1.5, 1, -4.5) under this parent, and the scale becomes one half.
        o.SetParent(parent);
        Assert.True(Vector3.Distance(new(1, 2, 3), o.Position) < 1e-4f);
        Assert.True(Vector3.Distance(new(1, 1, 1), o.Scale) < 1e-4f);
        Assert.True(Vector3.Distance(new(35, 315, 0), Angles.Of(o.Rotation)) < 1e-2f);
        Assert.True(Vector3.Distance(Vector3.UnitX, parent.Forward) < 1e-5f);
    }

    // A camera at (10, 10, -9.5) turned by (35, 315, 0) looks at the middle of the road.
    [Fact]
    public void Angles_turn_about_y_after_x()
    {
        var forward = Vector3.Transform(Vector3.UnitZ, Angles.Turn(35, 315, 0));
        // Follows the view down to height 0. Forward is about (-0.58, -0.57, 0.58), so the way is
        // about 17.4 and ends near (-0.1, 0, 0.6). With the turns in the other order it would miss
        // that point.
        var ground = new Vector3(10, 10, -9.5f) + forward * (10 / -forward.Y);
        Assert.True(Vector3.Distance(new(-0.1f, 0, 0.6f), ground) < 0.1f, ground.ToString());
    }

    [Fact]
    public void Drawing_a_man_aside_takes_along_what_he_carries_and_moves_nothing()
    {
        SceneObject man = new("man"),
            hand = new("hand", man),
            sword = new("sword");
        hand.LocalPosition = Vector3.UnitX;
        man.Aside = new(0, 0, 2);
        // Without keepWorld the sword keeps its local place of zero and so jumps into the hand, at
        // x = 1.
        sword.SetParent(hand, keepWorld: false);
        man.Jump();
        // The hand's 1 in x and the man's 2 in z add up, but only in what is drawn; Position below
        // knows nothing of Aside.
        Assert.Equal(new(1, 0, 2), sword.Drawn.Translation);
        Assert.Equal(Vector3.UnitX, sword.Position);
        sword.SetParent(null);
        // Let go, the sword keeps its real place and loses the man's shift at once, without a
        // Jump.
        Assert.Equal(Vector3.UnitX, sword.Drawn.Translation);
    }
}
