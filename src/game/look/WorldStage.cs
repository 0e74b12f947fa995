using System.Numerics;
using Banners.Engine;

namespace Banners.Game;

/// <summary>Scenes, models and effects, as the battle or a window would show them.</summary>
internal static class WorldStage
{
    private static readonly string[] kinds = ["battle", "scene_", "mod_", "horse_", "fx_", "sh_"];

    public static bool Shows(string name) =>
        !name.StartsWith("fx_ui_", StringComparison.Ordinal) && kinds.Any(k => name.StartsWith(k, StringComparison.Ordinal));

    /// <summary>"battle" and "battle_chibi" show a fight, "scene_chibi" the field without it.</summary>
    public static string AssetOf(string name) =>
        name == "battle" ? "scene_hulao"
        : name.StartsWith("battle_", StringComparison.Ordinal) ? "scene_" + name["battle_".Length..]
        : name;

    public static SceneObject Show(string name)
    {
        var stage = new SceneObject("stage");
        var camera = new SceneObject("camera", stage)
        {
            LocalPosition = new(0, 2.2f, 6.9f),
            LocalAngles = new(9, 180, 0),
        }.Add<Camera>();
        (camera.Clear, camera.Depth, camera.FieldOfView) = (Camera.Clearing.Sky, -1, 34);
        bool battle = name.StartsWith("battle", StringComparison.Ordinal);
        if (battle || name.StartsWith("scene_", StringComparison.Ordinal))
        {
            var scene = Templates.Create(AssetOf(name), stage);
            // Only battlefields go on along a road, and they are seen from its side.
            if (scene?.GetBelow<Renderer>().Any(r => r.Repeat > 0) == true)
                (camera.Object.LocalPosition, camera.Object.LocalAngles) = (new(17, 4.6f, 0), new(10, 270, 0));
            if (battle)
                BattleStage.People(stage);
            return stage;
        }
        bool effect = name.StartsWith("fx_", StringComparison.Ordinal);
        // Light shows only where it is dark.
        Templates.Create(effect ? "scene_worldboss" : "scene_dljm", stage);
        var shown = Templates.Create(name, effect ? Fighter(stage) : stage);
        if (shown != null && !effect)
            shown.LocalAngles = new(0, 35, 0);
        if (shown != null && name.Contains("_buff_"))
            shown.LocalPosition = new(0, 1.7f, 0);
        if (!effect)
            camera.Object.LocalPosition = Near(name);
        if (shown != null && Figures.Find(name[(name.LastIndexOf('_') + 1)..]) is { } person)
            BattleStage.Equip(shown, person, "stand");
        return stage;
    }

    // Weapons are small, gates and towers large.
    private static Vector3 Near(string name) =>
        name.StartsWith("mod_weapon_", StringComparison.Ordinal) ? new(0, 1.1f, 3.6f)
        : name.StartsWith("mod_job6", StringComparison.Ordinal) ? new(0, 4.2f, 16)
        : new(0, 1.7f, 4.8f);

    // An effect needs somebody to happen to.
    private static SceneObject? Fighter(SceneObject stage)
    {
        var fighter = Templates.Create("mod_job80_zhaoyun", stage);
        if (fighter?.Get<ClipPlayer>() is { } player && Clips.Find("@pole_prepare") is { } clip)
            player.Play(player.Add(clip, clip.Name));
        return fighter;
    }
}
