using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// One general in person beside the chain of his stages, and a row of others to choose from. The screen waits hidden while one
/// of the stages is fought.
/// </summary>
public abstract class GeneralStoryScreen : UIManager
{
    private const float Turn = -15;

    protected Panel bgPanel = null!;
    protected UI3DFX backFx = null!,
        leftFX = null!,
        rightFX = null!;

    /// <summary>The stage whose detail was opened last.</summary>
    protected int currentXiaoGuan;

    private FigureStage figure = null!;

    // Who stands there, or is on his way.
    private string? shown;

    public abstract void VelkChangeValue();

    /// <summary>Asks for everything again, for the general who is shown.</summary>
    protected abstract void Reload();

    protected abstract BattleLaunch FightWith(List<string> generals, List<string> wiseSkills);

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        figure = new(this);
        bgPanel = Panels[0];
        backFx = Effects[0];
        leftFX = Effects[2];
        rightFX = Effects[3];
    }

    public override void VelkDoActive() => BattleCamera.instance.Close();

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        StageCamera.SendBehind(bgPanel);
    }

    public override void VelkDoEnable()
    {
        figure.Watch("cfwWuJiangDetailCam", new(-0.5f, 1.312f, 8.992f), new(2.142f, 180, 0), 25);
        MsgCenter.instance.Subscribe(MsgDef.Notify_StartFightClick, VelkStartFightClick);
        TopBar.BindUpdateOther(VelkChangeValue);
        AudioManager.instance.PlayMainMusic();
    }

    public override void VelkDoDisable() => MsgCenter.instance.Unsubscribe(MsgDef.Notify_StartFightClick, VelkStartFightClick);

    // The city would stand between the general and the screen's own painting.
    public override void VelkDoShow3D() => VelkMainSceneLoader.instance.ShowScene(false);

    public override void VelkdoHide() => TakeDown();

    public override void VelkdoUnhide()
    {
        VelkDoShow3D();
        Reload();
    }

    public override void VelkDeActive()
    {
        TakeDown();
        TopBar.UnbindUpdateOther(VelkChangeValue);
    }

    // A hidden screen would put its general into the fight; it reloads when it comes back.
    public override void VelkAfterReloadValue()
    {
        if (Object.Active)
            Reload();
    }

    private void TakeDown()
    {
        shown = null;
        figure.Close();
    }

    /// <param name="star">Decides how he shines.</param>
    /// <param name="arms">Without them he carries those that he begins with.</param>
    protected void ShowGeneral(string general, int star, Arms? arms)
    {
        if (general == shown)
            return;
        VelkRecycle3DModel();
        shown = general;
        figure.ShowIdler(general, new(default, Turn), star: star, weapons: arms);
    }

    public void VelkRecycle3DModel()
    {
        shown = null;
        figure.FreeModel();
        VelkUI3DHelper.instance.RecycleAll3DModel();
    }

    /// <param name="more">Not all generals fit into their row.</param>
    protected void PlayEffects(bool more)
    {
        foreach (var (effect, plays) in ((UI3DFX, bool)[])[(backFx, true), (leftFX, more), (rightFX, more)])
            if (!plays)
                effect.Stop();
            else if (!effect.IsPlaying)
                effect.Play();
    }

    protected void OpenDetail(WindowCall detail, int id)
    {
        currentXiaoGuan = id;
        VelkShowWindow(Object, detail, true, null);
    }

    protected static bool HasLevel(int level)
    {
        bool reached = Player.Level >= level;
        if (!reached)
            Hint(Local("UnLockLevel", level));
        return reached;
    }

    public void VelkStartFightClick(object? obj)
    {
        var team = (object?[])obj!;
        VelkMainSceneLoader.instance.ShowScene(false);
        VelkStartFight((List<string>)team[0]!, (List<string>)team[1]!);
    }

    public void VelkStartFight(List<string> wuJiangs, List<string>? wiseskillIds = null)
    {
        battleVelkUIManager.star = 0;
        var fight = FightWith(wuJiangs, wiseskillIds ?? []);
        VelkShowWindowWithOthersHide(Object, BattleTempVelkUIManager.With(fight), true, null);
    }
}
