using System.Collections.Concurrent;
using System.Numerics;

namespace Banners.Engine;

/// <summary>People by description: bones to move and to hang things on, and one mesh over them.</summary>
public static class Figures
{
    // Effects and markers are made for bones whose -x points up and whose y points forward.
    private static readonly Quaternion upright = Quaternion.CreateFromRotationMatrix(
        new(0, -1, 0, 0, 0, 0, 1, 0, -1, 0, 0, 0, 0, 0, 0, 1)
    );

    // A weapon is hung up turned by (0, -90, 90); in the fist its shaft then points forward while the arm hangs down.
    internal static readonly Quaternion Grip = Angles.Turn(90, 0, 0) * Quaternion.Inverse(Angles.Turn(0, -90, 90));

    // Room for a helmet's brim and for the weapon's own breadth.
    private const float AroundHead = 1.3f;

    private static readonly ConcurrentDictionary<FigureDescription, Lazy<Mesh>> meshes = [];
    private static readonly Dictionary<string, Mesh> weapons = [];

    public static FigureDescription? Find(string name) => Art.Person(name);

    /// <summary>Makes everybody's mesh beside the game: one takes longer than a frame.</summary>
    public static void MakeAhead()
    {
        // The generals are wanted first, and their files are read last.
        var all = Art.People.Reverse().ToArray();
        Task.Run(() => Array.ForEach(all, d => MeshOf(d)));
    }

    // Whoever wants one that is being made waits for it.
    private static Mesh MeshOf(FigureDescription d) => meshes.GetOrAdd(d, static d => new(() => FigureMaker.Make(d))).Value;

    /// <summary>Puts a figure below a template object.</summary>
    public static void Build(SceneObject model, FigureDescription d)
    {
        var skeleton = Skeleton.Of(d);
        var mesh = MeshOf(d);
        var skin = SceneObject.Template(model.Name + "_all", model);
        var bones = SceneObject.Template("bones", model);
        bones.LocalScale = new(skeleton.Size);
        var joints = new Dictionary<string, (SceneObject Object, Vector3 At)>();
        foreach (var (name, parent, at) in skeleton.Joints)
        {
            var (above, origin) = parent == "" ? (bones, Vector3.Zero) : joints[parent];
            var joint = SceneObject.Template(name, above);
            joint.LocalPosition = at - origin;
            joints[name] = (joint, at);
        }
        Mount("Bip Spine", joints["hips"].Object, default);
        Mount("Bip Spine1", joints["chest"].Object, new(0, 0.14f, 0));
        var cape = d.Cape == null ? null : Drape(joints["cape"], joints["hem"], skeleton);
        var head = Mount("Bip Head", joints["head"].Object, new(0, skeleton.Lift, 0));
        foreach (string side in (string[])["L", "R"])
        {
            Mount("Shoulder" + side, joints["arm" + side].Object, default);
            Mount($"Bip {side} Forearm", joints["elbow" + side].Object, default);
            var prop = Mount("Prop" + side, joints["hand" + side].Object, new(0, -0.025f, 0.01f));
            prop.LocalRotation = Grip;
            var fist = prop.Add<Fist>();
            fist.Head = head;
            fist.HeadRadius = skeleton.Head.X * AroundHead;
            fist.Cape = cape;
        }
        var renderer = skin.Add<Renderer>();
        renderer.Mesh = mesh;
        renderer.Joints = [.. mesh.Joints.Select(j => joints[j].Object)];
        model.Add<ClipPlayer>();
        void Loose(string joint, Vector3 hang, float stiff, float air, bool behind = false, string? along = null)
        {
            if (!mesh.Joints.Contains(joint))
                return;
            var sway = joints[joint].Object.Add<Sway>();
            (sway.Hang, sway.Stiff, sway.Air, sway.Behind) = (hang, stiff, air, behind);
            sway.Along = along == null ? null : joints[along].Object;
        }
        Loose("cape", new(0, -0.35f, -0.07f), 95, 6, true);
        Loose("hem", new(0, -0.35f, -0.05f), 80, 6, true);
        Loose("tail", new(0, -0.4f, -0.06f), 110, 8, true, along: "chest");
        Loose("plume", new(0, 0.4f, -0.15f), 190, 7);
    }

    private static Drape Drape((SceneObject Object, Vector3 At) cape, (SceneObject Object, Vector3 At) hem, Skeleton body)
    {
        var drape = cape.Object.Add<Drape>();
        (drape.Hem, drape.Place, drape.HemPlace, drape.Body) = (hem.Object, cape.At, hem.At, body);
        return drape;
    }

    /// <summary>A place to hang things on.</summary>
    internal static SceneObject Mount(string name, SceneObject joint, Vector3 at)
    {
        var mount = SceneObject.Template(name, joint);
        (mount.LocalRotation, mount.LocalPosition) = (upright, at);
        return mount;
    }

    /// <summary>Makes a template object a weapon: its mesh, and the box that strikes. Its colour comes with its material.</summary>
    public static void BuildWeapon(SceneObject model, string kind)
    {
        if (!weapons.TryGetValue(kind, out var mesh))
            weapons[kind] = mesh = WeaponMaker.Make(kind);
        var renderer = model.Add<Renderer>();
        renderer.Mesh = mesh;
        if (mesh.Joints.Length > 1)
        {
            var butt = SceneObject.Template(mesh.Joints[1], model);
            butt.LocalPosition = mesh.Rest[1];
            renderer.Joints = [model, butt];
        }
        var (low, high, front) = WeaponMaker.Reach(kind);
        var box = model.Add<Collider>();
        (box.Shape, box.Center, box.Size) = (Shape.Box, new(0, (low + high) / 2, 0), new(0.3f, high - low, front * 2));
    }
}
