/*
 * Checks the helpers in Utils that search, switch, reparent and free scene objects and look for
 * cameras. Tree builds small hierarchies from path strings, and the tests compare what the helpers
 * leave behind. Scene objects and cameras live in the static World, so it is reset after each
 * test.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Tests.Core;

public sealed class SceneUtilsTests : IDisposable
{
    public void Dispose() => World.Reset();

    /// <summary>Objects by their paths, "a/b/c"; "-" before a name: switched off.</summary>
    private static SceneObject Tree(params string[] paths)
    {
        var root = new SceneObject("root");
        foreach (string path in paths)
        {
            var at = root;
            foreach (string part in path.Split('/'))
            {
                string name = part.TrimStart('-');
                // A name that already exists under the parent is reused, so "a/b" and "a/c" share
                // one a. The "-" therefore counts at the first mention: in "-a/-b/-e", "a/c/-d"
                // the object a stays off.
                at = at.Children.FirstOrDefault(c => c.Name == name) ?? new SceneObject(name, at) { ActiveSelf = part == name };
            }
        }
        return root;
    }

    [Fact]
    public void A_search_goes_into_the_first_child_before_the_next()
    {
        var root = Tree("a/b/x", "x", "c/xy");
        // Depth first: the x below a/b comes before the x directly under the root, although that
        // one is nearer.
        Assert.Equal("b", Utils.Find(root, "x")!.Parent!.Name);
        Assert.Same(root, Utils.Find(root, "root"));
        Assert.Equal("xy", Utils.Find(root, name => name.EndsWith('y'))!.Name);
        Assert.Null(Utils.Find(null, "x"));
        int visited = 0;
        // The walk ends as soon as the callback returns true, here at the third object, and the
        // result tells whether it was ended that way.
        Assert.True(Utils.Traverse(root, o => ++visited == 3));
        Assert.Equal(3, visited);
        Assert.False(Utils.Traverse(root, o => false));
    }

    [Fact]
    public void Switching_on_reaches_children_that_were_off_and_stops_at_those_that_were_on()
    {
        // Here a, b and e are off, c is on, and d is off below c. Switching a on goes on through b
        // to e but halts at c, so d stays off.
        var a = Tree("-a/-b/-e", "a/c/-d").Children[0];
        Utils.SetActive(a, true);
        Assert.True(a.ActiveSelf && a.Find("b")!.Active && a.Find("e")!.Active);
        Assert.False(a.Find("d")!.ActiveSelf);
        // Switching off touches a alone, so b keeps its own flag and comes back together with a.
        Utils.SetActive(a, false);
        Assert.True(a.Find("b")!.ActiveSelf);
        // Works upwards from e: its ancestor a, just switched off, has to come on again.
        Utils.SetActiveHierarchy(a.Find("e"), true);
        Assert.True(a.Active);
    }

    [Fact]
    public void A_child_takes_its_old_place_in_the_world_along_as_its_place_under_the_new_parent()
    {
        var root = new SceneObject("parent")
        {
            Layer = 9,
            LocalPosition = new(10, 0, 0),
            LocalScale = new(2),
        };
        var child = new SceneObject("child") { LocalPosition = new(1, 2, 3), LocalScale = new(3) };
        var below = new SceneObject("below", child);
        // The old world position (1, 2, 3) becomes the local one. Under a parent at x = 10 with
        // scale 2 that gives 10 + 2·1 = 12, 2·2 = 4 and 2·3 = 6.
        Utils.MakeRelation(child, root, useTrans: true);
        Assert.Equal(new Vector3(1, 2, 3), child.LocalPosition);
        Assert.Equal(new Vector3(3), child.LocalScale);
        Assert.Equal(new Vector3(12, 4, 6), child.Position);
        Assert.Equal(9, below.Layer);
        // Without useTrans the child is put at its parent's origin with scale 1.
        Utils.MakeRelation(child, root, useTrans: false);
        Assert.Equal(new Vector3(10, 0, 0), child.Position);
        Assert.Equal(Vector3.One, child.LocalScale);
        // Reaches the descendants but leaves the object itself on layer 9.
        Utils.SetChildLayer(child, 4);
        Assert.Equal((9, 4), (child.Layer, below.Layer));
    }

    [Fact]
    public void Freeing_clears_a_reference_to_what_lives_only()
    {
        SceneObject? living = new("a"),
            gone = new("b");
        gone.Destroy();
        Utils.FreeAndNull(ref living);
        // A destroyed object counts as gone already, so its reference stays as it was.
        Utils.FreeAndNull(ref gone);
        Assert.Null(living);
        Assert.NotNull(gone);
    }

    [Fact]
    public void Layers_count_round_to_32_when_a_camera_is_looked_for()
    {
        new SceneObject("off").Add<Camera>().Enabled = false;
        new SceneObject("other").Add<Camera>().Mask = 1 << 4;
        var camera = new SceneObject("camera").Add<Camera>();
        camera.Mask = 1 << 3;
        // 35 modulo 32 is 3, the layer in this camera's mask. The disabled camera and the one for
        // layer 4 must be passed over.
        Assert.Same(camera, Utils.FindCameraForLayer(35));
        Assert.Null(Utils.FindCameraForLayer(5));
    }
}
