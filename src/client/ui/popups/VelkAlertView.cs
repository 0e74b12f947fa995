using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>The one dialog of the game: a question, a warning, or a purchase with its price. A new one takes the place of the last.</summary>
public sealed class VelkAlertView : SingletonBehaviour<VelkAlertView>
{
    private const string GoldIcon = "ui_com_yuanbao";
    private const int Depth = 80;
    private const float WidestLine = 400,
        ButtonX = 100,
        Dimmed = 160 / 255f;

    private Label title = null!,
        normalHint = null!,
        buyCountHint = null!,
        costLabel = null!;
    private OnClickWrapper sureBtn = null!,
        cancelBtn = null!;
    private SceneObject normalContent = null!,
        buyCountContent = null!;
    private Sprite shadow = null!,
        typeIcon = null!;

    private Action? OnSureVelkClickMethod,
        OnCancelVelkClickMethod,
        OnCloseVelkClickMethod;

    /// <summary>Opens it as it was opened last.</summary>
    private Action openAgain = static () => { };

    public bool VelkOpened => normalContent.Active || buyCountContent.Active;

    protected override void Wake()
    {
        base.Wake();
        (title, normalHint, buyCountHint, costLabel) = (Labels[0], Labels[1], Labels[2], Labels[3]);
        (sureBtn, cancelBtn) = (Clicks[0], Clicks[1]);
        (normalContent, buyCountContent) = (Objects[0], Objects[1]);
        (shadow, typeIcon) = (Objects[2].Get<Sprite>()!, Objects[3].Get<Sprite>()!);
        sureBtn.onClick = _ => Answer(OnSureVelkClickMethod);
        cancelBtn.onClick = _ => Answer(OnCancelVelkClickMethod);
        Clicks[2].onClick = Clicks[3].onClick = _ => Answer(OnCloseVelkClickMethod);
        DoHide();
    }

    /// <param name="is3DFX">Shown among 3D effects, without dimming the screen.</param>
    /// <param name="forced">The cancel button looks as inviting as the other one.</param>
    public void VelkShowAlertView(
        string title,
        string content,
        string canceltitle,
        Action? OnCancelVelkClickMethod,
        string suretitle,
        Action? OnSureVelkClickMethod,
        bool is3DFX,
        bool forced
    )
    {
        openAgain = () =>
            VelkShowAlertView(
                title,
                content,
                canceltitle,
                OnCancelVelkClickMethod,
                suretitle,
                OnSureVelkClickMethod,
                is3DFX,
                forced
            );
        DoShow(is3DFX, title, normalContent, buyCountContent);
        normalHint.Text = $"[E2C9B7]{content}[-]";
        normalHint.Fit = Fit.Free;
        if (normalHint.Width >= WidestLine)
        {
            (normalHint.Fit, normalHint.Width, normalHint.Pivot) = (Fit.Wrap, WidestLine, Pivot.Left);
            normalHint.Object.LocalPosition = normalHint.Object.LocalPosition with { X = -WidestLine / 2 };
        }
        else
        {
            normalHint.Pivot = Pivot.Center;
            normalHint.Object.LocalPosition = normalHint.Object.LocalPosition with { X = 0, Z = 0 };
        }
        VelkBindBtn(canceltitle, OnCancelVelkClickMethod, suretitle, OnSureVelkClickMethod, forced);
    }

    /// <summary>A question that somebody waits for: closing it counts as no.</summary>
    public void Ask(string title, string content, string noTitle, Action onNo, string yesTitle, Action onYes)
    {
        VelkShowAlertView(title, content, noTitle, onNo, yesTitle, onYes, false, false);
        OnCloseVelkClickMethod = onNo;
    }

    /// <summary>The open question is about something that is spent or cannot be undone, so a stray Enter doesn't answer it.</summary>
    public void IgnoreEnter() => sureBtn.Object.Get<Button>()!.Spends = true;

    /// <summary>Whichever way it is closed, the action runs.</summary>
    public void VelkShowWarning(string title, string content, string suretitle, Action? OnSureVelkClickMethod, bool is3DFX)
    {
        VelkShowAlertView(title, content, "", null, suretitle, OnSureVelkClickMethod, is3DFX, false);
        OnCloseVelkClickMethod = OnSureVelkClickMethod;
    }

    public void VelkShowBuyCountAlertView(
        string title,
        string content,
        int cost,
        string canceltitle,
        Action? OnCancelVelkClickMethod,
        string suretitle,
        Action? OnSureVelkClickMethod,
        bool is3DFX,
        string iconSpriteName
    )
    {
        openAgain = () =>
            VelkShowBuyCountAlertView(
                title,
                content,
                cost,
                canceltitle,
                OnCancelVelkClickMethod,
                suretitle,
                OnSureVelkClickMethod,
                is3DFX,
                iconSpriteName
            );
        DoShow(is3DFX, title, buyCountContent, normalContent);
        buyCountHint.Text = content;
        costLabel.Text = cost.ToString();
        typeIcon.Name = iconSpriteName;
        typeIcon.UseNormalSize();
        if (iconSpriteName == GoldIcon)
            IgnoreEnter();
        VelkBindBtn(canceltitle, OnCancelVelkClickMethod, suretitle, OnSureVelkClickMethod, false);
    }

    /// <summary>For something more urgent. The result brings back what is open now, if anything is.</summary>
    public Action? SetAside()
    {
        if (!VelkOpened)
            return null;
        var (open, onClose, spends) = (openAgain, OnCloseVelkClickMethod, sureBtn.Object.Get<Button>()!.Spends);
        return () =>
        {
            open();
            (OnCloseVelkClickMethod, sureBtn.Object.Get<Button>()!.Spends) = (onClose, spends);
        };
    }

    private void DoShow(bool is3DFX, string titleText, SceneObject page, SceneObject other)
    {
        // Nobody types into a field that he doesn't see, or answers a question with the second half of a double click.
        Pointer.Select(null);
        Pointer.TookEffect();
        OnCloseVelkClickMethod = null;
        sureBtn.Object.Get<Button>()!.Spends = false;
        // Off first, so that it opens before the player's eyes again.
        Object.ActiveSelf = false;
        int depth = UIController.instance.CalcDepthOffset() + Depth;
        foreach (var panel in Object.GetBelow<Panel>())
            panel.Depth = depth;
        Utils.SetLayer(Object, is3DFX ? LayerManager.UI3DFxLayer : LayerManager.Before3DUILayer);
        shadow.Alpha = is3DFX ? 0 : Dimmed;
        Utils.SetActive(Object, true);
        MarkChangedHelper.ResetAnchor(Object);
        // An empty ribbon would look broken.
        title.Text = titleText == "" ? Local("tip") : titleText;
        (page.ActiveSelf, other.ActiveSelf) = (true, false);
    }

    private void DoHide()
    {
        foreach (var child in Object.Children)
            child.ActiveSelf = false;
    }

    private void VelkBindBtn(string cancelTitle, Action? onCancel, string sureTitle, Action? onSure, bool forced)
    {
        (OnSureVelkClickMethod, OnCancelVelkClickMethod) = (onSure, onCancel);
        Write(cancelBtn, cancelTitle);
        Write(sureBtn, sureTitle);
        bool hasSure = sureTitle != "" || onSure != null,
            hasCancel = cancelTitle != "" || onCancel != null;
        (sureBtn.Object.ActiveSelf, cancelBtn.Object.ActiveSelf) = (hasSure, hasCancel || !hasSure);
        float aside = hasSure && hasCancel ? ButtonX : 0;
        var place = cancelBtn.Object.LocalPosition;
        cancelBtn.Object.LocalPosition = place with { X = -aside };
        sureBtn.Object.LocalPosition = place with { X = aside };
        bool inviting = forced || cancelTitle == Local("sure");
        VelkButtonHelper.VelkSetButtonEnabledOrange(cancelBtn.Object, inviting, true);
        // Plain, but nobody shall think that it can't be pressed.
        if (!inviting && cancelBtn.Object.GetBelow<Label>() is [var caption, ..])
            caption.Color = Color.White;
    }

    private static void Write(OnClickWrapper button, string caption)
    {
        if (button.Object.GetBelow<Label>() is [var label, ..])
            label.Text = caption;
    }

    // Closed before the action runs, which may open it again.
    private void Answer(Action? method)
    {
        DoHide();
        method?.Invoke();
    }
}
