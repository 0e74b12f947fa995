/*
 * Draws the stage list of one chapter and leads from a picked stage to its detail and on to the
 * fight. A derived window supplies the list, the level, the detail and the fight request through
 * the abstract members, while the base remembers the picked stage. VelkDoInitShow stores the
 * chapter and loads the cell's asset, and only then does VelkLoadValue draw. While the window is
 * enabled it listens for Notify_StartFightClick, whose team is joined with the remembered stage in
 * FightWith. StageCard draws one entry and closes it by the same level rule that the window
 * applies to a click.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>The stages of a chapter. It opens their detail, and starts the fight when that has handed a team back.</summary>
public abstract class StageListWindow<TChapter, TStage> : UIManager
    where TChapter : class
    where TStage : class
{
    protected Label title = null!,
        count = null!;
    protected VelkListBase<TStage> xiaoguanList = null!;

    /// <summary>The session's own record.</summary>
    protected TChapter daGuanInfo = null!;
    /// <summary>
    /// Set by a click and read when a team comes back. The message carries the team but no stage,
    /// so this field joins the two; each new showing clears it.
    /// </summary>
    private TStage? currentXiaoGuan;

    protected abstract string Cell { get; }

    protected abstract VelkListBase<TStage> AddList(SceneObject holder);

    protected abstract int LevelOf(TStage stage);

    protected abstract WindowCall DetailOf(TStage stage);

    protected abstract BattleLaunch FightWith(TStage stage, List<string> generals, List<string> wiseSkills);

    public abstract void VelkLoadValue();

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        title = Labels[0];
        count = Labels[2];
        xiaoguanList = AddList(Objects[0]);
        xiaoguanList.OnBtnVelkClick = stage => Act(() => OnXiaoGuanVelkClick(stage));
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        currentXiaoGuan = null;
        daGuanInfo = (TChapter)pars[0]!;
        // Drawing and onFinished both wait until the cell's asset is there, because the list
        // builds its items from it.
        WithAssets(Ready, Cell);

        void Ready()
        {
            VelkLoadValue();
            onFinished();
        }
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        xiaoguanList.Reposition();
    }

    public override void VelkDoEnable()
    {
        // VelkDoDisable has to name the same message and handler, or a window that is no longer
        // enabled would go on answering the start of a fight.
        MsgCenter.instance.Subscribe(MsgDef.Notify_StartFightClick, VelkStartFightClick);
        AudioManager.instance.PlayMainMusic();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    public override void VelkDoDisable() => MsgCenter.instance.Unsubscribe(MsgDef.Notify_StartFightClick, VelkStartFightClick);

    // The new day may have closed the chapter.
    public override bool ClosesOnReload => true;

    protected void ShowChapter(string name, int left, int total, List<TStage> stages)
    {
        title.Text = name;
        // With 2 left of 3 this reads 2/3, the 2 in orange and the rest in a pale tint; each [-]
        // ends the colour opened before it.
        count.Text = $"[ff5a00]{left}[-][ffe5d2]/{total}[-]";
        xiaoguanList.UpdateList(stages, 0, false);
    }

    public void OnXiaoGuanVelkClick(TStage stage)
    {
        currentXiaoGuan = stage;
        if (Player.Level >= LevelOf(stage))
            VelkShowWindow(Object, DetailOf(stage), true, null);
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    public void VelkStartFightClick(object? obj) => VelkDoStartFightClick((object?[])obj!);

    /// <summary>
    /// The team is read by position: generals at 0, wise skills at 1. The fight is built before the
    /// window is left, while the move to the battle waits in the callback; ui.uiManager is read
    /// only there, so the battle opens from the window that is current by then.
    /// </summary>
    public void VelkDoStartFightClick(object?[] team)
    {
        var fight = FightWith(currentXiaoGuan!, (List<string>)team[0]!, (List<string>)team[1]!);
        battleVelkUIManager.star = 0;
        var ui = UIController.instance;
        VelkReturnBack(Object, () => ui.TransTo(ui.uiManager!.Object, BattleTempVelkUIManager.With(fight), true, null));
    }
}

/// <summary>A stage of a chapter as a small picture. Below its level it is grey and takes no click.</summary>
public abstract class StageCard<TStage> : VelkListItemBase<TStage>
{
    protected Sprite icon = null!;
    protected Label xiaoGuanTitle = null!,
        lockedTitle = null!;
    protected SceneObject lockedObj = null!;

    protected override void Wake()
    {
        icon = Sprites[0];
        xiaoGuanTitle = Labels[0];
        lockedTitle = Labels[1];
        lockedObj = Objects[0];
        onBtnVelkClick = Clicks[0];
    }

    /// <param name="cell">Reads a column of its row.</param>
    /// <returns>Whether it is open.</returns>
    protected bool ShowRow(Func<string, string> cell, int unlockLevel)
    {
        bool open = Player.Level >= unlockLevel;
        lockedObj.ActiveSelf = !open;
        xiaoGuanTitle.Text = cell("title");
        lockedTitle.Text = open ? "" : string.Format(cell("titlelock"), unlockLevel);
        // A locked card asks for a second sprite beside the icon of its row: an icon named a needs
        // one named a_grey.
        icon.Name = open ? cell("icon") : cell("icon") + "_grey";
        VelkButtonHelper.VelkSetButtonEnabled(Object, open);
        return open;
    }
}
