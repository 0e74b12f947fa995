/*
 * Runs the map of the passes, from a click on a pass to the start of its fight, and the daily
 * chest. Show stores the state from the session in info, and the drawing and click handlers read
 * it from there. A click on the current pass opens the detail window, whose chosen team comes back
 * through VelkDoFormationFight, and VelkDoFight launches the battle. Most click handlers first
 * close the reward panel, so that it does not stay open over the map.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The Fifteen Passes: a road between cliffs, and the chest that grows with every pass that has fallen.</summary>
public sealed class GuoGuanVelkUIManager : RunScreen
{
    private const int Given = 0,
        GivenBefore = 1;

    private SceneObject rewardPanel = null!;
    private Sprite gift = null!,
        reward = null!;
    private VelkGuoGuanGuanQia[] guanQias = [];
    private VelkGuoGuanRewardItem[] rewards = [];
    private VelkGuoGuanInfo info = new();
    private SceneObject? rewardObj;

    protected override VelkEHuoDongType? Tab => VelkEHuoDongType.GuoGuan;
    protected override VelkERuleType Rules => VelkERuleType.GGZJ;

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        reward = Sprites[0];
        gift = Sprites[1];
        guanQias = CellsAt<VelkGuoGuanGuanQia>(0, 5);
        rewardPanel = Objects[5];
        // The passes hold objects 0 to 4 and the panel 5, so the rewards start at 6 and end at 9.
        rewards = VelkGuoGuanRewardItem.Take(Objects, first: 6);
    }

    /// <summary>
    /// The map is drawn and the panel hidden before onFinished reports the window ready; the help
    /// comes last, over a finished screen.
    /// </summary>
    public override void VelkDoInitShow(object?[] pars, Action onFinished) =>
        Session.VelkCheckGuoGuanInfo(gates =>
        {
            Show(gates);
            rewardPanel.ActiveSelf = false;
            onFinished();
            ShowHelp(VelkERuleDialogType.GGZJ);
        });

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        StageCamera.SendBehind(Field<Panel>("scenery"));
    }

    public override void VelkDoShow3D() => VelkMainSceneLoader.instance.ShowScene(true);

    public override void VelkdoUnhide()
    {
        base.VelkdoUnhide();
        // Redraws the passes from the info already held, without asking the session, which also
        // starts the fire of the current pass again.
        VelkLoadGuanQias();
    }

    /// <summary>
    /// Unlike unhiding, a reload fetches the state anew.
    /// </summary>
    public override void VelkAfterReloadValue() => Session.VelkCheckGuoGuanInfo(Show);

    // ---- drawing ----

    private void Show(VelkGuoGuanInfo gates)
    {
        info = gates;
        VelkLoadValue();
    }

    public void VelkLoadValue()
    {
        // Only todayRewarded decides how the buttons look. A player who has passed nothing still
        // sees them enabled and is turned down in OnRewardVelkClick.
        bool waits = !info.todayRewarded;
        VelkButtonHelper.VelkSetButtonEnabled(gift.Object, waits, "ui_com_baoxiang1_2", "ui_com_baoxiang1_3", true);
        VelkButtonHelper.VelkSetButtonEnabled(reward.Object, waits, RowButton.Claim, RowButton.Claimed, false);
        // The picture of the map is taken from the row of the first pass in the list; with no
        // passes, row 0 is looked up.
        Field<Sprite>("map").Name = VelkGuoGuanTbl.Cell(info.guanQias.FirstOrDefault()?.GuanQia ?? 0, "map");
        VelkGuoGuanRewardItem.Show(rewards, info.rewards);
        VelkLoadGuanQias();
    }

    public void VelkLoadGuanQias()
    {
        // Zip stops at the shorter side, so cells without a pass are left as they were and passes
        // without a cell are not drawn.
        foreach (var (cell, gate) in guanQias.Zip(info.guanQias))
            cell.VelkBindValue(gate, info.current, OnGuoQuanVelkClick);
    }

    // ---- into a fight ----

    public void OnGuoQuanVelkClick(VelkGuoGuanGuanQiaInfo gate)
    {
        rewardPanel.ActiveSelf = false;
        // Only the current pass can be fought. With current at 3, a click on pass 2 warns that it
        // lies behind and one on pass 4 that it lies ahead.
        if (gate.GuanQia == info.current)
            DoClickGuanQia();
        else
            Warn(gate.GuanQia < info.current ? "GuoGuan_before" : "GuoGuan_after", "warning");
    }

    public void OnTiaoZhanVelkClick(SceneObject sender)
    {
        rewardPanel.ActiveSelf = false;
        DoClickGuanQia();
    }

    public void DoClickGuanQia()
    {
        // When no pass has the current number there is nothing left to fight, so a hint appears
        // instead of the window.
        if (info.guanQias.Exists(gate => gate.GuanQia == info.current))
            VelkShowWindow(Object, GuoGuanDetailVelkUIManager.With(FightCallback, info), false, null);
        else
            Hint(Local("passed"));
    }

    public override void VelkDoFormationFight(object?[] pars)
    {
        var choice = ChosenTeam.Of(pars);
        // The chosen team is given to the session before the base method carries on towards the
        // fight.
        Session.VelkresetGuoGuanWuJiang(choice.Generals, choice.WiseSkills);
        base.VelkDoFormationFight(pars);
    }

    public override void VelkDoFight(List<string> wuJiangs, List<string> wiseSkillIds) =>
        Launch(new StageFight<VelkGuoGuanBattleReq>("GuoGuanBattle", new() { wuJiangs = wuJiangs, wiseSkillIds = wiseSkillIds }));

    public void OnResetVelkClick(SceneObject sender)
    {
        rewardPanel.ActiveSelf = false;
        ConfirmLoss(Local("GuoGuan_resetHint"), () => Session.VelkResetGuoGuan(Show));
    }

    // ---- the chest ----

    public void OnGiftVelkClick(SceneObject sender) => Unfolding.Toggle(rewardPanel, sender);

    public void OnDituVelkClick(SceneObject sender) => rewardPanel.ActiveSelf = false;

    /// <summary>
    /// The order of the checks decides the message: a chest already taken today comes first, then a
    /// run in which current is still 0. Only a claim that passes both is put to the player for
    /// confirmation.
    /// </summary>
    public void OnRewardVelkClick(SceneObject sender)
    {
        if (info.todayRewarded)
            Warn("GuoGuan_rewarded", "warning");
        else if (info.current == 0)
            Warn("GuoGuan_cantreward", "warning");
        else
            Confirm(Local("GuoGuan_giftHint"), Claim, "Hint");
    }

    private void Claim()
    {
        // Read before the claim is sent, so that the list does not yet hold generals who come out
        // of this chest.
        var owned = Session.GetAllWuJiangNames();
        Session.VelkGuoGuanReward(resp =>
        {
            if (resp.status == Given)
            {
                // The view handed back is kept in rewardObj and passed in again at the next claim.
                VelkReceivedItemView.ShowReceivedItemView(Object, rewardObj, resp.drops, owned, view => rewardObj = view);
                TopBar.UpdateValue();
                ShowBar();
            }
            else if (resp.status == GivenBefore)
                Warn("GuoGuan_rewarded", "warning");
            VelkLoadValue();
        });
    }

    public void OnGiftRewardVelkClick(SceneObject sender)
    {
        rewardPanel.ActiveSelf = false;
        // The chests are fetched first, because the window takes them as a parameter.
        Session.VelkCheckGuoGuanRewards(chests =>
            VelkShowWindow(
                Object,
                rankrewardVelkUIManager.With(chests, "GuoGuanRank", "GuoGuanRankLabel", "passes_chests"),
                true,
                null
            )
        );
    }

    public override void OnRuleVelkClick(SceneObject sender)
    {
        rewardPanel.ActiveSelf = false;
        base.OnRuleVelkClick(sender);
    }
}
