using Banners.Engine;

namespace Banners.Client;

/// <summary>The people who stand about in a scene, as its file describes them.</summary>
internal static class Onlookers
{
    /// <summary>A copy with cheers="pole" holds its weapon and cheers in that style, after rests="3 7" seconds.</summary>
    public static void Furnish(TemplateElement e, SceneObject model)
    {
        if (e["cheers"] is not { } style)
            return;
        if (Templates.MakeAnew(e.Text("holds"), e.Fault) is { } weapon)
        {
            weapon.SetParent(model.Find("PropR"), keepWorld: false);
            weapon.LocalAngles = new(0, -90, 90);
        }
        if (Templates.MakeAnew("ShadowPlane", e.Fault) is { } shadow)
        {
            shadow.SetParent(model, keepWorld: false);
            shadow.LocalPosition = new(0, PlaneShadow.DEF_HEIGHT, 0);
        }
        var rests = e.Point("rests", new(3, 7));
        var scene = model.Parent!.Parent!;
        var records = scene.GetOrAdd<SceneSoldierAni>().ssList;
        if (records.Exists(known => known.modName == model.Name))
            return;
        records.Add(
            new()
            {
                modName = model.Name,
                idleAniName = $"@{style}_stand",
                winAniName = $"@{style}_win",
                minIdleSec = rests.X,
                maxIdleSec = rests.Y,
            }
        );
    }
}
