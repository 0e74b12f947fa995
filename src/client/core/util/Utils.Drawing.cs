using Banners.Engine;

namespace Banners.Client.LocalUtils;

/// <summary>Scenes that are about to be drawn, and pictures of the screen.</summary>
public static partial class Utils
{
    /// <summary>Parts that never move need no joining: the engine draws equal parts together.</summary>
    public static void Combine(SceneObject scene) { }

    /// <summary>Makes a loaded scene ready to be seen.</summary>
    public static void CombineWithAni(SceneObject scene)
    {
        if (InitBehaviour.LightmapOn)
        {
            LightmapWrapper.SetupLightmap(scene);
            return;
        }
        Combine(Find(scene, "combine") ?? scene);
        LightmapWrapper.Clear();
    }

    /// <summary>A copy of an asset that isn't in the cache.</summary>
    public static SceneObject? DirectLoad(string name) => Templates.Create(name);
}
