using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// A fight against the computer. It begins at a word of the level, and has a switch that leaves the skills to the generals.
/// Behind units and record it is told whether that switch may be used.
/// </summary>
public abstract class PveBattleWindow : BattleBaseVelkUIManager
{
    public const string autoReleaseKey = "autoRelease";

    protected SceneObject autoReleaseBtn = null!;
    protected UI3DFX canRealeaseFx = null!;
    protected bool canAutoRelease;

    protected abstract void ShowSwitch(bool on);

    protected static void ShowSwitch(Sprite face, Sprite ground, bool on)
    {
        face.Name = on ? "ui_zd_guaji" : "ui_zd_zidong";
        ground.Name = on ? "ui_zd_btn01" : "ui_zd_btn02";
        face.UseNormalSize();
    }

    public override void VelkDoActive()
    {
        base.VelkDoActive();
        MsgCenter.instance.Subscribe(MsgDef.Notify_PVEStart, VelkDoPVEStart);
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        canAutoRelease = pars[2] is true;
        base.VelkDoInitShow(
            pars,
            () =>
            {
                Velkinit();
                onFinished();
            }
        );
    }

    /// <summary>Sets the switch as the player has left it.</summary>
    protected virtual void Velkinit()
    {
        // A told battle is there to be played by hand.
        bool scripted = LevelBehaviour.instance.IsSpecLevel;
        autoReleaseBtn.ActiveSelf = !scripted;
        if (canAutoRelease && !scripted)
            ApplyAutoRelease(LocalPlayerData.GetBool(autoReleaseKey));
        else
            SetAutoRelease(false);
    }

    protected virtual void VelkDoPVEStart(object? request) => DoPVEStart();

    /// <summary>Without a word said before.</summary>
    protected static void DoPVEStart()
    {
        BattleCamera.instance.Open(false);
        LevelBehaviour.instance.DoStartBattle();
    }

    public override void SetAutoRelease(bool autoRelease)
    {
        base.SetAutoRelease(autoRelease);
        ShowSwitch(autoRelease);
    }

    public void OnautoReleaseVelkClick(SceneObject sender)
    {
        if (!canAutoRelease)
        {
            Hint(Local("autoreleasethreestar"));
            return;
        }
        bool on = !LocalPlayerData.GetBool(autoReleaseKey);
        LocalPlayerData.SetBool(autoReleaseKey, on);
        ApplyAutoRelease(on);
    }

    private void ApplyAutoRelease(bool on)
    {
        SetAutoRelease(on);
        VelkPlayReleaseFx(on);
    }

    private void VelkPlayReleaseFx(bool on)
    {
        if (on)
            canRealeaseFx.Stop();
        else
            PlayReleaseFx();
    }

    private void PlayReleaseFx()
    {
        if (!canRealeaseFx.IsPlaying)
            canRealeaseFx.Play();
    }
}
