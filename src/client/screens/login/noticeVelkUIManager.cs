/*
 * Shows a notice in a scrolling label until the player clicks the close button or the background.
 * The text and an optional action for afterwards come from the opening parameters, and a routine
 * then fills the label and adjusts what depends on its size.
 */
using System.Collections;
using Banners.Engine;

namespace Banners.Client;

/// <summary>What the server has to say, over the start screen.</summary>
public sealed class noticeVelkUIManager : UIManager
{
    private Label content = null!;
    private ScrollView scrollView = null!;
    private UI3DFX fx = null!;
    private Action? onCloseAction;
    private string notice = "";

    public override string VelkgroupName => "notice";

    public override void VelkInitOther()
    {
        hideTopWindow = ShowWindowAni = BackWindowAni = ShowShadow = true;
        (content, fx) = (Labels[0], Effects[0]);
        scrollView = Objects[0].GetBelow<ScrollView>()[0];
    }

    public static WindowCall With(string notice, string activity) => new("ui_win_notice", [notice, activity]);

    /// <param name="onFinished">The text needs no loading.</param>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        if (pars is [string text, _, ..])
            notice = text;
        // With passes two values only; a caller who wants something done after closing has to add
        // it as the third.
        if (pars is [_, _, Action then, ..])
            onCloseAction = then;
        Start(BindValue());
        onFinished();
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        fx.Play();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    public void OnCloseBtnVelkClick(object sender) => VelkReturnBack(Object, onCloseAction);

    private IEnumerator BindValue()
    {
        // An empty notice is replaced by the one that ResourceManager loads.
        content.Text = notice == "" ? ResourceManager.instance.LoadNotice() : notice;
        // The touch area and the scroll position are set after the frame in which the text
        // changed, not along with it.
        yield return Wait.EndOfFrame;
        // The text can be dragged wherever it is touched.
        content.Object.GetBelow<HitArea>().FirstOrDefault()?.Fit(content);
        scrollView.ResetPosition();
    }
}
