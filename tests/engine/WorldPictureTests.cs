/*
 * Draws scenes, figures and simple shapes in a hidden window and judges them by the colours that
 * come back. A test places a camera with Look, builds its things, runs World.Frame and then reads
 * single points with Window.ColorAt or a whole screenshot. One test counts draws and allocated
 * bytes instead, and one asks whether painting is still unfinished. Content and window are opened
 * anew for each test and closed by Dispose.
 */
using Banners.Engine;

namespace Banners.Tests.Engine;

/// <summary>With a real window: run them through ./test, which has a virtual screen.</summary>
public sealed class WorldPictureTests : IDisposable
{
    public WorldPictureTests()
    {
        Assets.AddFolder(Repository.Content);
        Art.Open(Repository.Content);
        Clips.Load(Path.Combine(Repository.Content, "clips"));
        Window.Open("test", 640, 360, hidden: true);
    }

    public void Dispose()
    {
        World.Reset();
        Window.Close();
        Assets.Clear();
        Clips.Forget();
    }

    /// <summary>
    /// Tests that turn or move the camera later get it back as Drawing.Cameras[0]. The last test
    /// reckons with the 40 degrees, so a change here moves its columns.
    /// </summary>
    private static void Look(float x, float y, float z, float turnX, float turnY)
    {
        var camera = new SceneObject("camera") { LocalPosition = new(x, y, z), LocalAngles = new(turnX, turnY, 0) }.Add<Camera>();
        (camera.FieldOfView, camera.Clear) = (40, Camera.Clearing.Sky);
    }

    [Fact]
    public void A_hundred_runners_go_out_in_few_draws_and_a_quiet_frame_allocates_nothing()
    {
        Look(0, 14, -24, 30, 0);
        Templates.Create("scene_taoyuan");
        string[] kinds = ["zhaoyun", "zhangfei", "zhugeliang", "diaochan", "lvbu", "dao", "qiang", "gong"];
        for (int i = 0; i < 100; i++)
        {
            var model = Templates.Create("mod_job80_" + kinds[i % kinds.Length])!;
            // Ten to a row, 1.5 apart: runner 37 stands at x = 7 * 1.5 - 7 = 3.5 and z = 3 * 1.5 -
            // 7 = -2.5.
            model.LocalPosition = new(i % 10 * 1.5f - 7, 0, i / 10 * 1.5f - 7);
            Templates.Create("ShadowPlane", model);
            Templates.Create("mod_weapon_spear", model.Find("PropR"));
            var player = model.Get<ClipPlayer>()!;
            player.Play(player.Add(Clips.Find("@pole_run")!, "run"));
        }
        void Frame()
        {
            World.Frame();
            Window.Picture();
            World.EndFrame();
        }
        // A whole picture waits for everything that is being painted.
        Window.ColorAt(0, 0);
        // The first frames may still compile code and grow buffers, so they run before the count
        // begins.
        for (int i = 0; i < 5; i++)
            Frame();
        // Counts this thread alone; what others allocate does not show here.
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 3; i++)
            Frame();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        // A hundred figures with shadow and spear are 300 things, so at most 60 draws means that
        // equal ones go out together.
        Assert.InRange(Drawing.Draws, kinds.Length, 60);
    }

    // A star on the rim of the painting would be drawn out to the zenith as a long line.
    [Fact]
    public void Above_its_painting_a_sky_looks_the_same_all_around()
    {
        Look(0, 2, 0, -55, 0);
        var eye = Drawing.Cameras[0].Object;
        var sky = new SceneObject("sky").Add<Renderer>();
        sky.Follow = System.Numerics.Vector3.One;
        string file = Path.GetTempFileName();
        byte[] Seen(float turn)
        {
            eye.LocalAngles = new(-55, turn, 0);
            eye.Jump();
            World.Frame();
            Window.Screenshot(file);
            return File.ReadAllBytes(file);
        }
        // Scenes without a sky give null, which OfType drops.
        var skies = Directory
            .GetFiles(Path.Combine(Repository.Content, "scenes"), "*.xml")
            .Select(scene => System.Xml.Linq.XElement.Load(scene).Element("sky")?.Attribute("of")?.Value)
            .OfType<string>()
            .Distinct();
        var lined = new List<string>();
        foreach (string name in skies)
        {
            sky.Mesh = Sky.Make(Skins.Find(name)!);
            // Compares the files byte for byte: a single point that differs between the two
            // directions is enough. Names are gathered first, so a failure tells every sky
            // concerned.
            if (!Seen(0).AsSpan().SequenceEqual(Seen(50)))
                lined.Add(name);
        }
        File.Delete(file);
        Assert.Equal([], lined);
    }

    [Fact]
    public void A_material_brings_its_own_picture_and_leaves_the_mesh_as_it_is()
    {
        Look(0, 4, 0, -30, 0);
        var sky = Templates
            .Create("scene_hulao")!
            .GetBelow<Renderer>()
            .Single(part => part.Follow == System.Numerics.Vector3.One);
        World.Frame();
        string painted = Window.ColorAt(320, 20);
        // The change shows in ColorAt without another World.Frame.
        sky.Own.MainTexture = "white";
        Assert.StartsWith("ffffff", Window.ColorAt(320, 20));
        sky.Own.MainTexture = null;
        Assert.Equal(painted, Window.ColorAt(320, 20));
        // Had this spot been white from the start, the white picture would have proved nothing.
        Assert.DoesNotContain("ffffff", painted);
    }

    // The long road of the endless battles is made of two copies of a scene that leap over each other.
    [Fact]
    public void Copies_of_a_battlefield_show_the_same_picture_as_one_wherever_they_stand()
    {
        Look(17, 4.6f, 430, 10, 270);
        var scene = Templates.Create("scene_hulao")!;
        World.Frame();
        string[] Spots() => [.. Enumerable.Range(0, 8).Select(i => Window.ColorAt(50 + i * 70, 30 + i * 42))];
        var alone = Spots();
        // The camera stays at z = 430, so one copy now stands before it and the other beyond it.
        scene.Position = new(0, 0, 400);
        scene.Jump();
        Templates.Create("scene_hulao")!.Position = new(0, 0, 440);
        World.Frame();
        Assert.Equal(alone, Spots());
    }

    /// <summary>
    /// A turn of 270 looks straight at the wall, so these look 12 and 30 degrees aside. The pattern
    /// wants nearly full red and limits the first digit of green, which haze would raise: "ff1000"
    /// passes in the second row but not in the first.
    /// </summary>
    [Theory]
    [InlineData(282, "^f.0")]
    [InlineData(300, "^f.[0-2]")]
    public void A_wall_along_the_road_does_not_end_for_who_looks_at_it_aslant(float turn, string redInHaze)
    {
        Look(17, 0, 0, 0, turn);
        var eye = Drawing.Cameras[0].Object;
        // Four pieces of 24 reach from -48 to 48. Together they are as long as the 96 at which
        // each repeats, so the wall should go on without a gap.
        for (int piece = 0; piece < 4; piece++)
        {
            int from = piece * 24 - 48;
            var m = new Modeller("wall", ("root", default));
            m.Add(
                Shapes.Sheet(1, 1, 0.1f, (u, v) => new(-25, v * 20 - 10, from + u * 24)),
                new(Color.FromHex("ff0000"), Surface.Plain, Line: 0),
                0
            );
            var wall = new SceneObject("wall").Add<Renderer>();
            (wall.Mesh, wall.Repeat) = (m.Finish(), 96);
        }
        // Sixteen places along one whole repeat, each judged at the left and right edge of the
        // picture.
        for (int z = 0; z < 96; z += 6)
        {
            eye.Position = new(17, 0, z);
            eye.Jump();
            World.Frame();
            Assert.All([4, 635], x => Assert.Matches(redInHaze, Window.ColorAt(x, 180)));
        }
    }

    [Fact]
    public void A_kept_scene_is_whole_as_soon_as_it_is_seen_again()
    {
        Look(0, 4, 0, 10, 0);
        var scene = Templates.Create("scene_hulao")!;
        foreach (var part in scene.GetBelow<Renderer>())
            part.KeepPainting();
        World.Frame();
        // Waits until the painting is finished, so that there is something to keep.
        Window.ColorAt(0, 0);
        scene.ActiveSelf = false;
        Templates.Create("mod_job80_zhaoyun");
        // Moves the count of pictures far on while the scene is hidden, with another figure to
        // paint meanwhile. The scene must then be whole at once, before a further frame.
        Pages.Picture += 10_000;
        World.Frame();
        Window.Picture();
        scene.ActiveSelf = true;
        Assert.False(Renderer.AreUnfinished);
    }

    // What only a picture can show: the world is not mirrored, near hides far, and one figure's look is its own.
    [Fact]
    public void Things_are_drawn_where_they_are_in_their_own_colours()
    {
        Look(0, 1, -10, 0, 0);
        SceneObject Ball(string color, float x, float z)
        {
            var o = new SceneObject("ball") { LocalPosition = new(x, 1, z) };
            var m = new Modeller("ball", ("root", default));
            m.Add(Shapes.Ball(1), new(Color.FromHex(color), Surface.Plain, Line: 0), 0);
            o.Add<Renderer>().Mesh = m.Finish();
            return o;
        }
        var red = Ball("ff0000", 2.5f, 0);
        var hit = Ball("00ff00", -2.5f, 0).Get<Renderer>()!.Own;
        // This tint does not show as long as _TintFactor is unset: the ball is still green below
        // and turns yellow once the factor is 1.
        hit.Set("_TintColor", new System.Numerics.Vector4(1, 0, 0, 1));
        Ball("0000ff", 2.5f, 4).LocalScale = new(0.9f);
        var twin = red.Clone();
        twin.LocalPosition = new(0, 1, 0);
        // The twin was cloned from the red ball; turning it black must leave the red one as it is.
        twin.Get<Renderer>()!.Own.Shader = "My/Mobile/PersonTinted";
        twin.Get<Renderer>()!.Own.Set("_TintColor", new System.Numerics.Vector4(0, 0, 0, 1));
        World.Frame();
        Window.Picture();
        // Turns an x at distance 10 into a column: half the height, 180 points, spans the tangent
        // of 20 degrees. 2.5 gives 320 + 123 = 443, and -2.5 gives 196, so a mirrored world would
        // swap red and green.
        int Column(float x) => (int)(320 + x / 10 / MathF.Tan(MathF.PI / 9) * 180);
        Assert.Equal("ff0000", Window.ColorAt(Column(2.5f), 180));
        Assert.Equal("00ff00", Window.ColorAt(Column(-2.5f), 180));
        Assert.Equal("000000", Window.ColorAt(Column(0), 180));
        hit.Set("_TintFactor", 1);
        Assert.Equal("ffff00", Window.ColorAt(Column(-2.5f), 180));
    }
}
