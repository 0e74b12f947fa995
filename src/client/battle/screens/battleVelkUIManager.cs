using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// The window of the campaign, the scripted levels and most other fights against the computer. Behind units and record it is
/// told whether skills may be released by themselves, and perhaps whether the timer shows hundredths.
/// </summary>
public sealed partial class battleVelkUIManager : BossBattleWindow
{
    private const int SiegeStage = 4,
        DefenceStage = 9;

    /// <summary>Stars of the stage that was last won; a stage's window sets it to 0 before a fight.</summary>
    public static int star;

    private Sprite autoReleaseTex = null!,
        autoReleasebg = null!;

    // Who has just won a stage may leave it to his generals when he fights it again.
    public override object?[] VelkLevelLoadedObj => [LevelBehaviour.instance.SpecId < 1 && (canAutoRelease || star > 0)];

    public override void VelkInitOther()
    {
        currentBattleType = VelkBattleType.Pve;
        base.VelkInitOther();
        autoReleaseTex = Sprites[2];
        autoReleasebg = Sprites[8];
        autoReleaseBtn = Objects[3];
        canRealeaseFx = Effects[2];
        TakeBossPanel();
        TakeCombo();
    }

    public override void VelkDoActive()
    {
        base.VelkDoActive();
        MsgCenter.instance.Subscribe(MsgDef.Notify_Boss, VelkOnBossCome);
        MsgCenter.instance.Subscribe(MsgDef.Notify_EndCombo, VelkComboEnd);
    }

    /// <param name="mayRelease">The generals may release their skills by themselves.</param>
    public static WindowCall With(LoadedLevel loaded, bool mayRelease) =>
        new("ui_win_battle", [loaded.Units, loaded.Level, mayRelease]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        showms = pars.Length > 3 ? pars[3] is true : LevelBehaviour.instance.GameMode == LevelBehaviour.Mode.PVE_DEF;
        base.VelkDoInitShow(pars, onFinished);
    }

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        ForgetBoss();
        VelkResetWiseskillInfo();
    }

    protected override void Velkinit()
    {
        base.Velkinit();
        ResetCombo();
        if (LevelBehaviour.instance.SpecId is Story.Village or Story.LastStand)
            Start(AwaitStory());
    }

    // These open with shots and words of their own, and begin their fight themselves.
    private IEnumerator AwaitStory()
    {
        StopTimer();
        while (!LevelBehaviour.instance.IsGaming)
            yield return null;
        VelkStartShowSec();
        NameTheCast();
    }

    /// <summary>In a told stage the heroes of the tale fight in place of the team that he has sent.</summary>
    private static void NameTheCast()
    {
        if (LevelBehaviour.instance.SpecId is Story.Village or Story.Rescue)
            Hint(Local("battle_told"));
    }

    protected override void ShowSwitch(bool on) => ShowSwitch(autoReleaseTex, autoReleasebg, on);

    // ---- from the word to the first blow ----

    protected override void VelkDoPVEStart(object? request)
    {
        if (request is not VelkStartPVEPB stage)
        {
            DoPVEStart();
            return;
        }
        StopTimer();
        BattleCamera.instance.Open(true);
        string story = VelkPVEHelper.GetXiaoGuanKey(stage.daguanID, stage.xiaoguanID) + "_START";
        if (RulesOf(stage) is { } rules)
            VelkRuleDialogView.ShowRuleDialogView(Object, rules, () => VelkShowStartDialog(story));
        else
            VelkShowStartDialog(story);
    }

    /// <summary>The first siege and the first defence explain themselves.</summary>
    private static VelkERuleDialogType? RulesOf(VelkStartPVEPB stage) =>
        stage switch
        {
            { daguanID: 1, xiaoguanID: SiegeStage } => VelkERuleDialogType.PVE_GongCheng,
            { daguanID: 1, xiaoguanID: DefenceStage } => VelkERuleDialogType.PVE_ShouCheng,
            _ => null,
        };

    private void VelkShowStartDialog(string key) =>
        Tell(
            key,
            () =>
            {
                VelkStartShowSec();
                NameTheCast();
                LevelBehaviour.instance.DoStartBattle();
                BattleCamera.instance.CamSeqWait = false;
            }
        );

    private void Tell(string story, Action then)
    {
        // One that is asked for during another is never played, and nobody would be told.
        if (VelkUIDialog.instance.isDialoging)
            then();
        else
            VelkUIDialog.instance.Debate(story, null, GoOn, "", redialog: false);

        void GoOn()
        {
            if (!Closed)
                then();
        }
    }
}
