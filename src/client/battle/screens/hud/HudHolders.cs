using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Keeps a holder from a pool for each thing in 3D that has something floating over it.</summary>
/// <param name="spare">Holders that are made before anybody needs one.</param>
public abstract class HudHolders<TSelf, THolder>(int spare) : SingletonBehaviour<TSelf>
    where TSelf : HudHolders<TSelf, THolder>
    where THolder : Component
{
    /// <summary>Asset of the holders.</summary>
    public string assetName = "";

    public readonly Dictionary<SceneObject, THolder> HudTextDict = [];

    public Camera? hudCamera;

    protected override void Wake()
    {
        base.Wake();
        hudCamera = Utils.FindCameraForLayer(Object.Layer);
    }

    protected override void FirstFrame() =>
        ObjectCache.instance.CacheAssets(
            true,
            assetName,
            null,
            () => ObjectCache.instance.WarmupPool(assetName, spare),
            assetName
        );

    protected override void OnDestroy()
    {
        if (ObjectCache.instance.IsAlive())
            ObjectCache.instance.ClearGroup(assetName, withPermanent: true);
    }

    /// <summary>Before a holder goes back into the pool.</summary>
    protected abstract void Empty(THolder holder);

    protected void Release(SceneObject target)
    {
        if (HudTextDict.Remove(target, out var holder))
            Recycle(holder);
    }

    protected void ReleaseAll()
    {
        foreach (var holder in HudTextDict.Values)
            Recycle(holder);
        HudTextDict.Clear();
    }

    private void Recycle(THolder holder)
    {
        Empty(holder);
        ObjectCache.instance.Recycle(holder.Object);
    }
}
