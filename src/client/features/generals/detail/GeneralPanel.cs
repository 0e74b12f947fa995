using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A part of a general's window that shows one side of him.</summary>
public abstract class GeneralPanel : CachedBehaviour
{
    /// <summary>The record that the cache holds: every reply shows in it.</summary>
    protected VelkWuJiang wuJiang = null!;

    /// <summary>From now on it is about this general, or about a new record of the same.</summary>
    public virtual void Show(VelkWuJiang general)
    {
        wuJiang = general;
        Refresh();
    }

    /// <summary>Something has changed him. A panel that isn't seen is drawn when it opens.</summary>
    public void Refresh()
    {
        if (Object.Active && wuJiang != null)
            VelkLoadValue();
    }

    public virtual void Hide() => Object.ActiveSelf = false;

    /// <summary>Draws <see cref="wuJiang"/>.</summary>
    protected virtual void VelkLoadValue() { }
}

/// <summary>One with an asset of its own. It is made when it is first needed, and then kept for whoever is shown.</summary>
public abstract class GeneralPopUp : GeneralPanel
{
    public Panel panel = null!;

    /// <summary>Tells the window that the general has changed.</summary>
    protected Action? onPropUpdate;

    protected abstract string AssetGroup { get; }

    protected virtual void OnCloseBtnVelkClick(SceneObject sender) => Hide();

    protected override void OnDestroy()
    {
        if (ObjectCache.instance.IsAlive())
            ObjectCache.instance.ClearGroup(AssetGroup);
    }

    protected static void SetPositionX(SceneObject o, float x) => o.LocalPosition = o.LocalPosition with { X = x };
}

/// <summary>A pop-up of the full window. Its asset has panels 0, its own, and 1, that of a success; click 0 closes it.</summary>
public abstract class WuJiangDetailUIBase<T> : GeneralPopUp
    where T : WuJiangDetailUIBase<T>, new()
{
    /// <summary>Above everything that the window itself has.</summary>
    protected const int Lift = 19;
    private const string Group = "wujiangdetail";

    public Panel successPanel = null!;
    public OnClickWrapper closeBtnVelkClick = null!;

    protected override string AssetGroup => Group;

    /// <summary>Null only where the asset is tried out alone.</summary>
    protected wujiangdetailVelkUIManager? DetailWindow => Object.GetAbove<wujiangdetailVelkUIManager>();

    protected override void Wake()
    {
        panel = Panels[0];
        successPanel = Panels[1];
        closeBtnVelkClick = Clicks[0];
        MarkChangedHelper.ResetPanelDepth(Object, (DetailWindow?.depth ?? 0) + Lift);
        DetailWindow?.panels.Add(this);
    }

    /// <param name="prepare">For what only this kind of panel knows.</param>
    protected static void Show(
        SceneObject parent,
        string asset,
        VelkWuJiang general,
        Action onUpdate,
        int subType,
        Action<T>? prepare = null
    )
    {
        var kept = parent.GetAbove<wujiangdetailVelkUIManager>()?.panels.OfType<T>().FirstOrDefault();
        SubView.Reopen<T>(
            parent,
            kept?.Object,
            Group,
            asset,
            opened =>
            {
                prepare?.Invoke(opened);
                opened.Show(general, onUpdate, subType);
            }
        );
    }

    protected virtual void Show(VelkWuJiang wuJiang, Action? onPropUpdate, int subType)
    {
        Object.ActiveSelf = true;
        MarkChangedHelper.ResetAnchor(Object);
        panel.Object.ActiveSelf = true;
        this.wuJiang = wuJiang;
        this.onPropUpdate = onPropUpdate;
        VelkLoadValue();
        closeBtnVelkClick.onClick = OnCloseBtnVelkClick;
    }
}
