using Banners.Engine;

namespace Banners.Client;

/// <summary>The way to the two hunts: for souls, and for horses.</summary>
public sealed class huntVelkUIManager : UIManager
{
    public SceneObject freeSoul = null!,
        freeHorse = null!,
        horsesShut = null!;
    public Label aboutHorses = null!;
    public UI3DFX fx = null!;

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        TakeFields();
    }

    public override void VelkDoEnable()
    {
        fx.Play();
        var hunts = Session.payCache;
        freeSoul.ActiveSelf = hunts.huntSoulInitResp is { nextFreeTime: <= 0 } && Features.FightSouls.IsOpen;
        freeHorse.ActiveSelf = hunts.huntHorseInitResp is { nextFreeTime: <= 0 } && Features.Horses.IsOpen;
        // Souls are hunted before horses, so this way is open when the other may not be.
        horsesShut.ActiveSelf = !Features.Horses.IsOpen;
        aboutHorses.Text = Features.Horses.IsOpen ? Local("hunt_horses_about") : Features.Horses.Demand;
    }

    /// <summary>The pasture has put the city away.</summary>
    public override void VelkdoUnhide()
    {
        base.VelkdoUnhide();
        SysDelegate.showMainScene?.Invoke(true);
    }

    public void OnSoulBtnVelkClick(SceneObject sender) => Enter("ui_win_huntsoul", Features.FightSouls);

    public void OnHorseBtnVelkClick(SceneObject sender) => Enter("ui_win_hunthorse", Features.Horses);

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);

    private void Enter(string window, FeatureGate feature)
    {
        if (feature.Admits())
            VelkShowWindowWithOthersHide(Object, window, true, null);
    }
}
