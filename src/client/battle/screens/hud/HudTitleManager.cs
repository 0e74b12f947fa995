using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Bars and names that hang over things in 3D: a holder for each thing that has one.</summary>
public sealed class HudTitleManager() : HudHolders<HudTitleManager, HudTitle>(spare: 10)
{
    /// <summary>Gives a target a title, in place of the one it has. It is first seen when its value changes.</summary>
    /// <param name="gameCamera">Sees the target.</param>
    /// <param name="target">What it hangs over.</param>
    /// <param name="titleName">Its asset.</param>
    /// <param name="pars">What its class binds.</param>
    /// <param name="height">Above the ground of the world.</param>
    public HudTitle? CreateHudTitle<T>(Camera gameCamera, SceneObject target, string titleName, object[] pars, float height)
        where T : VelkHudTitleBase, new()
    {
        if (!HudTextDict.TryGetValue(target, out var holder))
        {
            if (hudCamera == null || ObjectCache.instance.CreateObject(assetName, createActive: false) is not { } cell)
                return null;
            Utils.MakeRelation(cell, Object, useTrans: false);
            HudTextDict[target] = holder = cell.GetOrAdd<HudTitle>();
        }
        holder.Target = target;
        holder.BindTarget<T>(gameCamera, hudCamera!, titleName, pars, height);
        return holder;
    }

    public void UpdateValue(SceneObject target, object[] pars) => HudTextDict.GetValueOrDefault(target)?.UpdateValue(pars);

    public void DestroyHudTitle(SceneObject target) => Release(target);

    public void Clear() => ReleaseAll();

    protected override void Empty(HudTitle holder)
    {
        holder.ClearTitle();
        holder.Target = null;
    }
}

/// <summary>Carries one title over its target. It goes by real time: slow motion doesn't keep a bar in the picture.</summary>
public sealed class HudTitle : CachedBehaviour
{
    private static readonly Vector3 nowhere = new(-10000, 0, 0);

    private Camera gameCamera = null!,
        uiCamera = null!;
    private VelkHudTitleBase? title;
    private float height;

    public SceneObject? Target { get; set; }

    public void BindTarget<T>(Camera gameCamera, Camera uiCamera, string titleName, object[] pars, float height)
        where T : VelkHudTitleBase, new()
    {
        this.gameCamera = gameCamera;
        this.uiCamera = uiCamera;
        this.height = height;
        ClearTitle();
        Object.ActiveSelf = false;
        if (ObjectCache.instance.CreateObject(titleName, createActive: true) is not { } cell)
            return;
        Utils.MakeRelation(cell, Object, useTrans: false);
        title = cell.GetOrAdd<T>();
        title.VelkBindValue(pars);
    }

    public void UpdateValue(object[] pars)
    {
        Object.ActiveSelf = true;
        title?.VelkUpdateValue(pars);
        LateUpdate();
    }

    public void ClearTitle()
    {
        ObjectCache.instance.Recycle(title?.Object);
        title = null;
    }

    protected override void LateUpdate()
    {
        if (title is not { Running: true })
            return;
        var pos = CalcPos();
        if (title.VelkShouldHide(pos, Clock.Real))
            Object.ActiveSelf = false;
        else if (title.VelkShouldUpdatePos())
        {
            Object.LocalPosition = pos;
            title.VelkAfterUpdatePos(pos);
        }
    }

    private Vector3 CalcPos() => Target.IsAlive() ? HudAnchor.Above(Target, height, gameCamera, uiCamera).Place : nowhere;
}
