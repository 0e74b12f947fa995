using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A page of the plain window that a store's review sees. Its asset has the panel "window_panel".</summary>
public abstract class VelkWuJiangDetailAuditUIBase<T> : GeneralPopUp
    where T : VelkWuJiangDetailAuditUIBase<T>, new()
{
    /// <summary>Of the panel that it stands in.</summary>
    protected int depth;

    protected override string AssetGroup => WuJiangDetailAuditVelkUIManager.Group;

    protected override void Wake() => panel = Child<Panel>("window_panel");

    protected static void VelkShow(SceneObject parent, SceneObject? cached, string asset, Action<T> onFinished) =>
        SubView.Reopen(parent, cached, WuJiangDetailAuditVelkUIManager.Group, asset, onFinished);

    /// <param name="keep">Gets the page, to hand it in again the next time.</param>
    /// <param name="prepare">For what only this page knows.</param>
    protected static void VelkShow(
        SceneObject parent,
        SceneObject? kept,
        string asset,
        VelkWuJiang general,
        Action onUpdate,
        Action<SceneObject> keep,
        Action<T> prepare
    ) =>
        VelkShow(
            parent,
            kept,
            asset,
            opened =>
            {
                prepare(opened);
                opened.VelkShow(general, onUpdate, -1);
                keep(opened.Object);
            }
        );

    protected virtual void VelkShow(VelkWuJiang wuJiang, Action? onPropUpdate, int subType)
    {
        Object.ActiveSelf = true;
        depth = Object.Parent?.GetAbove<Panel>()?.Depth ?? 0;
        // Its lists keep their places above it.
        MarkChangedHelper.ResetPanelDepth(panel.Object, depth + 1 - panel.Depth);
        TopBar?.Show(false, depth);
        this.wuJiang = wuJiang;
        this.onPropUpdate = onPropUpdate;
        VelkLoadValue();
    }

    protected TPart Part<TPart>(string path)
        where TPart : class => Child<TPart>("window_panel/" + path);

    protected OnClickWrapper Bind(string path, Action onClick)
    {
        var button = Part<OnClickWrapper>(path);
        button.onClick = _ => onClick();
        return button;
    }

    /// <summary>The general has changed.</summary>
    protected void VelkDoUpdateValue()
    {
        VelkLoadValue();
        onPropUpdate?.Invoke();
        TopBar.UpdateValue();
    }
}
