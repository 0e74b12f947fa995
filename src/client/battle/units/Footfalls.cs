using Banners.Engine;

namespace Banners.Client;

/// <summary>Small clouds of dust rise under whoever runs. The fight itself knows nothing of them.</summary>
internal static class Footfalls
{
    private const int FramesOfAStep = 4;

    // While the game nearly stands still, they would pile up.
    private const float Slow = 0.5f;

    /// <summary>Null where the graphics level spares such things.</summary>
    public static Particles? Under(SceneObject field)
    {
        if (!QualityManager.FogFx || Templates.Create("fx_scene_footfall", field) is not { } effect)
            return null;
        var dust = effect.GetBelow<Particles>()[0];
        dust.Stop();
        return dust;
    }

    public static void Raise(Particles dust, List<Soldier> units)
    {
        if (Clock.Scale < Slow)
            return;
        for (int i = 0; i < units.Count; i++)
        {
            var unit = units[i];
            // Not all in step.
            if ((Clock.Frame + i * 2) % FramesOfAStep != 0 || !unit.IsAlive || !unit.IsPlaying(Ani_Soldier.run))
                continue;
            dust.Object.Position = unit.Object.Position + unit.Object.Aside;
            dust.Bear();
        }
    }
}
