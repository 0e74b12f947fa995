/*
 * Holds the repository's content against what the tables name and what a battle relies on: mounts,
 * weapons that clear the body, hair, and coarser meshes. The constructor opens assets, art and
 * clips for each test and gathers errors from the log; Dispose lets go of them. Figures come from
 * Templates.Create, and those that move are driven by a ClipPlayer while World.Frame lets time
 * pass.
 */
using System.Numerics;
using Banners.Compiler;
using Banners.Compiler.Output;
using Banners.Engine;

namespace Banners.Tests.Engine;

/// <summary>The real content, as the battle and the screens ask for it.</summary>
public sealed class WorldContentTests : IDisposable
{
    /// <summary>
    /// Static, because xUnit makes a new instance for each test and each row of data; the tables
    /// are read once, when first asked for.
    /// </summary>
    private static readonly Lazy<Content> content = new(() => Content.Read(Repository.Content, new()));

    private readonly List<string> errors = [];

    public WorldContentTests()
    {
        // Listens before anything is loaded, so that errors from loading are gathered too.
        Log.Written += Listen;
        Banners.Client.WindowElements.Register();
        Assets.AddFolder(Repository.Content);
        Art.Open(Repository.Content);
        Clips.Load(Path.Combine(Repository.Content, "clips"));
    }

    public void Dispose()
    {
        World.Reset();
        Assets.Clear();
        Clips.Forget();
        Log.Written -= Listen;
    }

    private void Listen(Log.Level level, string text)
    {
        if (level == Log.Level.Error)
            errors.Add(text);
    }

    [Fact]
    public void Every_model_clip_effect_and_scene_that_the_tables_name_exists()
    {
        var missing = new List<string>();
        // The part before the first underscore decides whether an asset is looked for:
        // "mod_weapon_spear" must have a template, while a name with another beginning is passed
        // over, as is one that ends in "_wise".
        foreach (var (kind, name, place) in AssetNames.Collect(content.Value).All)
            if (kind == "clip" && Clips.Find(name) == null)
                missing.Add($"{place}: {name}");
            else if (
                kind == "asset"
                && name.Split('_')[0] is "mod" or "fx" or "scene" or "sh"
                && !name.EndsWith("_wise")
                && Templates.Find(name) == null
            )
                missing.Add($"{place}: {name}");
        // The results are dropped; what counts are the errors that finding a clip may write to the
        // log.
        foreach (string name in Clips.Names)
            Clips.Find(name);
        Assert.NoFaults(missing.Concat(errors));
    }

    // Code looks for these in this order and stops after the twelfth; markers and weapons rely on where they point.
    [Fact]
    public void A_figure_has_its_mounts()
    {
        var model = Templates.Create("mod_job80_zhaoyun")!;
        (string Name, bool Whole)[] mounts =
        [
            ("PropL", true),
            ("PropR", true),
            ("Spine1", false),
            ("_all", false),
            ("Head", false),
            ("Spine", false),
            ("L Forearm", false),
            ("R Forearm", false),
            ("ShoulderL", true),
            ("ShoulderR", true),
        ];
        var found = new List<string>();
        void Walk(SceneObject o)
        {
            // With no match FirstOrDefault gives a tuple whose Name is null, which the pattern
            // sorts out. Endings are enough for some mounts: "Bip Head" counts as "Head".
            if (mounts.FirstOrDefault(m => m.Whole ? o.Name == m.Name : o.Name.EndsWith(m.Name)) is { Name: not null } mount)
                found.Add(mount.Name);
            foreach (var child in o.Children)
                Walk(child);
        }
        Walk(model);
        // Both sides are sorted and keep doubles, so a mount that is missing or there twice fails.
        Assert.Equal(mounts.Select(m => m.Name).Order(), found.Order());
        foreach (string bone in (string[])["Bip Head", "Bip Spine1"])
        {
            var o = model.Find(bone)!;
            Assert.True(Vector3.Distance(-o.Right, Vector3.UnitY) < 1e-3f && Vector3.Distance(o.Up, Vector3.UnitZ) < 1e-3f, bone);
        }
        Assert.InRange(model.Find("Bip Head")!.Position.Y, 1.2f, 1.6f);
    }

    [Theory]
    [InlineData("zhaoyun", "spear", "pole")]
    [InlineData("zhangfei", "snakespear", "pole")]
    [InlineData("sunshangxiang", "bow", "bow")]
    [InlineData("sunjian", "sword", "sword")]
    [InlineData("dianwei", "twinhalberds", "heavy")]
    [InlineData("dianwei", "twinswords", "twin")]
    [InlineData("menghuo", "axe", "heavy")]
    [InlineData("yuji", "staff", "staff")]
    public void A_weapon_never_goes_through_the_head_or_the_cape_of_its_bearer(string who, string kind, string style)
    {
        var model = Templates.Create("mod_job_" + who)!;
        var weapon = Templates.Create("mod_weapon_" + kind, model.Find(kind == "bow" ? "PropL" : "PropR"))!;
        weapon.LocalAngles = new(0, -90, 90);
        var mesh = weapon.Get<Renderer>()!.Mesh!;
        var player = model.Get<ClipPlayer>()!;
        foreach (string action in (string[])["stand", "prepare", "run", "atk1", "atk2", "atk3", "skill", "win"])
        {
            var state = player.Add(Clips.Find($"@{style}_{action}")!, action);
            player.CrossFade(state, 0.1f);
            while (state.Time < state.Clip.Length)
            {
                World.Frame();
                var head = model.Find("Bip Head")!.Position;
                // What is in the fist itself may come as close as the fist does.
                float room = MathF.Min(0.33f, Vector3.Distance(head, weapon.Position) - 0.02f);
                // The point of the weapon's long axis that is nearest to the head, held between
                // the ends of the mesh. With a tip at 1.5, a head level with 1.8 is measured from
                // the tip and not from empty air beyond it.
                float along = Math.Clamp(Vector3.Dot(head - weapon.Position, weapon.Up), mesh.Low.Y, mesh.High.Y);
                Assert.True(Vector3.Distance(head, weapon.Position + weapon.Up * along) > room, $"{action} at {state.Time}");
                // Weapons without a "butt" and capes without a Drape are passed over. The end is
                // taken in the hem's own space, so the forbidden box moves with the cloth: (0, 0,
                // -0.2) lies in it, (0.3, 0, -0.2) beside it.
                if (weapon.Find("butt") is { } butt && model.Find("cape")!.Get<Drape>()?.Hem!.ToLocal(butt.Position) is { } end)
                    Assert.False(
                        MathF.Abs(end.X) < 0.2f && end.Y is > -0.3f and < 0.1f && end.Z < -0.14f,
                        $"{action} at {state.Time}: {end}"
                    );
            }
        }
    }

    [Fact]
    public void Long_hair_lies_along_the_back_of_who_bows()
    {
        var model = Templates.Create("mod_job_wangyi")!;
        var player = model.Get<ClipPlayer>()!;
        var bow = player.Add(Clips.Find("job10_bow1")!, "bow");
        player.CrossFade(bow, 0.1f);
        while (bow.Time < 0.6f)
            World.Frame();
        SceneObject hair = model.Find("tail")!,
            back = model.Find("chest")!;
        // Makes sure that the back leans by more than about 32 degrees; hair on an upright figure
        // would prove nothing.
        Assert.True(back.Up.Y < 0.85f, "She stands upright.");
        // 0.985 is the cosine of about 10 degrees; the bit above 1 is for rounding.
        Assert.InRange(Vector3.Dot(hair.Up, back.Up), 0.985f, 1.001f);
    }

    [Theory]
    [InlineData("zhaoyun")]
    [InlineData("diaochan")]
    [InlineData("qiang")]
    public void A_figure_in_a_fight_has_far_fewer_triangles_and_the_same_outline(string who)
    {
        const float Stray = 0.025f;
        var finest = Templates.Create("mod_job_" + who)!.GetBelow<Renderer>().Single().Mesh!;
        var coarse = finest.Levels!.Within(Stray, wait: true);
        // A mesh of 8000 triangles may keep 5000, one of 4000 only 3000.
        Assert.InRange(coarse.Triangles, 500, Math.Min(5000, finest.Triangles * 3 / 4));
        for (int turn = 0; turn < 360; turn += 15)
        for (int tilt = -75; tilt <= 75; tilt += 25)
        {
            var way = Vector3.Transform(Vector3.UnitZ, Angles.Turn(tilt, turn, 0));
            // Goes through the indices, so a vertex that no triangle uses does not count.
            float Furthest(Mesh mesh) => mesh.Indices.Max(i => Vector3.Dot(mesh.Vertices[i].Position, way));
            // The coarse outline may lie up to 0.05 inside the fine one but not outside it, in any
            // of the 168 directions.
            Assert.InRange(Furthest(finest) - Furthest(coarse), 0, Stray * 2);
        }
    }
}
