/*
 * Shows the title and rule text handed over by the caller in a small window of its own, which
 * either of its two click areas closes.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>The rules of the chosen event.</summary>
public sealed class jianianhuaruleVelkUIManager : UIManager
{
    private Label title = null!,
        content = null!;
    private OnClickWrapper onStretchClick = null!,
        onCloseBtnClick = null!;

    public override string VelkgroupName => "jianianhuarule";

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        title = Labels[0];
        content = Labels[1];
        onStretchClick = Clicks[0];
        onCloseBtnClick = Clicks[1];
    }

    /// <summary>
    /// The order of the two values is the contract with VelkDoInitShow, which reads the title from
    /// place 0 and the text from place 1.
    /// </summary>
    public static WindowCall With(string title, string text) => new("ui_win_jianianhuarule", [title, text]);

    /// <param name="onFinished">Called at once.</param>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        title.Text = (string)pars[0]!;
        content.Text = (string)pars[1]!;
        // Both areas share one handler, bound at each showing.
        onStretchClick.onClick = onCloseBtnClick.onClick = OnCloseBtnVelkClick;
        onFinished();
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);
}
