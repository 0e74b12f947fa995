using Banners.Engine;

namespace Banners.Client;

/// <summary>The ribbon that tells of a bonus day.</summary>
public static class BonusBadge
{
    public static void Show(SceneObject badge, bool runs)
    {
        badge.ActiveSelf = runs;
        if (runs)
            badge.GetBelow<UI3DFX>().FirstOrDefault()?.Play();
    }
}
