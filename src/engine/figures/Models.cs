using System.Numerics;

namespace Banners.Engine;

/// <summary>Models that are made from their names alone: people, weapons, gates, marks on the ground.</summary>
public static class Models
{
    private static readonly Dictionary<string, Mesh?> things = [];

    /// <summary>
    /// "mod_job80_zhaoyun" is the figure zhaoyun, "mod_weapon_spear" a spear. The result is to be cloned;
    /// null when the name means nothing here.
    /// </summary>
    public static SceneObject? Make(string name)
    {
        string kind = name[(name.LastIndexOf('_') + 1)..];
        if (name.StartsWith("mod_weapon_", StringComparison.Ordinal))
        {
            if (!WeaponMaker.Kinds.Contains(kind))
                return null;
            var weapon = SceneObject.Template(name);
            Figures.BuildWeapon(weapon, kind);
            return weapon;
        }
        if (name.StartsWith("mod_", StringComparison.Ordinal) && Figures.Find(kind) is { } person)
        {
            var figure = SceneObject.Template(name);
            Figures.Build(figure, person);
            return figure;
        }
        if (!things.TryGetValue(name, out var mesh))
            things[name] = mesh =
                name.StartsWith("mod_", StringComparison.Ordinal) ? Things.Make(kind)
                : name.StartsWith("horse_", StringComparison.Ordinal) ? Things.Horse(name)
                : Marks.Make(name);
        return mesh == null ? null : Build(name, mesh);
    }

    /// <summary>A plain soldier in the place of a model that is missing.</summary>
    public static SceneObject StandIn()
    {
        var figure = SceneObject.Template("stand-in");
        Figures.Build(figure, new() { Soldier = true });
        return figure.Clone();
    }

    private static SceneObject Build(string name, Mesh mesh)
    {
        var model = SceneObject.Template(name);
        if (mesh.Joints.Length == 1 && !name.StartsWith("mod_", StringComparison.Ordinal))
        {
            model.Add<Renderer>().Mesh = mesh;
            return model;
        }
        // Looked up by these names: the surface for its material, a chest to aim at, a head to write over.
        var skin = SceneObject.Template(name + "_all", model);
        var renderer = skin.Add<Renderer>();
        renderer.Mesh = mesh;
        renderer.Joints =
        [
            .. mesh.Joints.Select(
                (joint, i) =>
                {
                    var o = SceneObject.Template(joint, i == 0 ? model : model.Find(mesh.Joints[0])!);
                    o.LocalPosition = mesh.Rest[i] - (i == 0 ? Vector3.Zero : mesh.Rest[0]);
                    return o;
                }
            ),
        ];
        Figures.Mount("Bip Spine1", renderer.Joints[0], new(0, mesh.Center.Y, 0));
        Figures.Mount("Bip Head", renderer.Joints[0], new(0, mesh.Center.Y * 2, 0));
        // A beast that fights has claws.
        foreach (string side in (string[])["L", "R"])
            if (model.Find("arm" + side) is { } paw)
                Figures.Mount("Prop" + side, paw, new(0, -0.2f, 0.1f)).LocalRotation = Angles.Turn(84, 0, 0) * Figures.Grip;
        model.Add<ClipPlayer>();
        return model;
    }
}
