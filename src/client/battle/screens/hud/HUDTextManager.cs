using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Texts that float over things in 3D: a holder for each thing that has had one.</summary>
public sealed class HUDTextManager() : HudHolders<HUDTextManager, VelkHUDText>(spare: 20)
{
    public readonly TextLanes Lanes = new();

    /// <summary>The holder of a target's texts; those that it has shown so far are gone.</summary>
    /// <param name="gameCamera">Sees the target.</param>
    /// <param name="target">What the texts float over.</param>
    /// <param name="textItemName">Asset of each text.</param>
    /// <param name="height">Above the ground of the world.</param>
    /// <param name="textOffset">Above that, in units of the interface.</param>
    public VelkHUDText? VelkCreateHudText(
        Camera gameCamera,
        SceneObject target,
        string textItemName,
        float height,
        float textOffset
    )
    {
        if (!HudTextDict.TryGetValue(target, out var texts))
        {
            if (hudCamera == null || ObjectCache.instance.CreateObject(assetName, createActive: false) is not { } holder)
                return null;
            Utils.MakeDirectRelation(holder, Object);
            Utils.SetLayer(holder, Object.Layer);
            HudTextDict[target] = texts = holder.GetOrAdd<VelkHUDText>();
        }
        texts.VelkTarget = target;
        texts.VelkBindTarget(gameCamera, hudCamera!, textItemName, height, textOffset);
        return texts;
    }

    public void VelkAddText<T>(SceneObject target, params object[] pars)
        where T : VelkHudTextItemBase, new()
    {
        if (HudTextDict.TryGetValue(target, out var texts))
            texts.VelkAddText<T>(pars);
    }

    public void VelkDestroyHudText(SceneObject target) => Release(target);

    public void VelkClearText(SceneObject target)
    {
        if (HudTextDict.TryGetValue(target, out var texts))
            texts.VelkClearText();
    }

    /// <summary>Only those that wait for their turn.</summary>
    public void VelkClearTextQueue(SceneObject target)
    {
        if (HudTextDict.TryGetValue(target, out var texts))
            texts.VelkClearQueue();
    }

    public void VelkClearText()
    {
        foreach (var texts in HudTextDict.Values)
            texts.VelkClearText();
    }

    /// <summary>Forgets all targets.</summary>
    public void VelkClear() => ReleaseAll();

    protected override void Empty(VelkHUDText holder) => holder.VelkClearText();
}
