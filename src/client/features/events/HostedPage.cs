using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>A page of the reward hall or of the carnival. It is made when it is first chosen, and kept by its host.</summary>
public abstract class HostedPage : CachedBehaviour
{
    // Above the host's own panels.
    private const int Lift = 3;

    protected List<Panel> panels = [];
    protected List<UI3DFX> fxs = [];

    /// <summary>Lets the host draw its tabs anew.</summary>
    protected Action? onUpdate;

    protected override void Wake()
    {
        panels = [.. Object.GetBelow<Panel>()];
        fxs = Get<UI3DFxContainer>()?.ui3dFx ?? [];
    }

    /// <summary>Brings the page before its host.</summary>
    /// <param name="follow">Runs whenever the bar of currencies is drawn anew.</param>
    protected void Appear(int hostDepth, Action? update, Action follow)
    {
        Object.ActiveSelf = true;
        MarkChangedHelper.ResetAnchor(Object);
        for (int i = 0; i < panels.Count; i++)
            panels[i].Depth = hostDepth + Lift + i;
        onUpdate = update;
        TopBar.BindUpdateOther(follow);
    }

    /// <summary>For a page that is destroyed.</summary>
    protected static void Release(string group, Action follow)
    {
        if (TopBar.IsAlive())
            TopBar.UnbindUpdateOther(follow);
        if (ObjectCache.instance.IsAlive())
            ObjectCache.instance.ClearGroup(group);
    }

    /// <summary>Switches a page that was kept on again. False without one.</summary>
    protected static bool Reopen<T>(SceneObject? kept, Action<T> onFinished)
        where T : HostedPage, new()
    {
        if (!kept.IsAlive())
            return false;
        kept.ActiveSelf = true;
        onFinished(kept.GetOrAdd<T>());
        return true;
    }

    protected static void Make<T>(SceneObject parent, string group, string window, Action<T>? onFinished, string[] assets)
        where T : HostedPage, new()
    {
        ObjectCache.instance.CacheAssets(false, group, null, Create, [window, .. assets]);

        void Create()
        {
            if (!parent.Exists || ObjectCache.instance.CreateObject(window, createActive: true) is not { } page)
                return;
            Utils.MakeRelation(page, parent, useTrans: false);
            onFinished?.Invoke(page.GetOrAdd<T>());
        }
    }
}
