/*
 * Presents one newly opened feature with its name and icon, and a button that leads to it. With
 * packs the feature, VelkDoInitShow unpacks and keeps it, and the button reads from it where to
 * go.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Presents one feature that is open now, and leads there.</summary>
public sealed class playerlevelupunlockVelkUIManager : UIManager
{
    private PlayerUnlock feature;

    public override string VelkgroupName => "playerLevelup";

    public override void VelkInitOther() => ShowWindowAni = BackWindowAni = ShowShadow = true;

    public static WindowCall With(VelkLevelUpUnlock feature) => new("ui_win_playerlevelupunlock", [feature]);

    /// <param name="onFinished">Nothing has to be loaded.</param>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        LevelReport.Send();
        // An empty list or a value of another type throws here, so the window should be opened
        // through With.
        feature = new((VelkLevelUpUnlock)pars[0]!);
        Labels[0].Text = Local("me_unlocked", feature.Name);
        feature.ShowIcon(Sprites[0]);
        onFinished();
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        Effects[0].Play();
    }

    public override void VelkDoAfterEnable()
    {
        if (VelkShadow.instance.IsAlive())
            VelkShadow.instance.BindBackgroundClickAction(OnStretchVelkClick);
    }

    public void OnStretchVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    public void OnGotoVelkClick(SceneObject sender)
    {
        // A feature without a window only closes this one. Otherwise ShowsAbove chooses between
        // showing the other window above this one and changing over to it.
        if (feature.Window == "")
            VelkReturnBack(Object, null);
        else if (feature.ShowsAbove)
            VelkShowWindow(Object, feature.Window, feature.Before3D, null);
        else
            VelkChangeWindow(Object, feature.Window, feature.Before3D, null);
    }
}
