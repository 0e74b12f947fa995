/*
 * Shows an opponent's generals on the stage and leads from there into a ladder fight. The base
 * class checks the attempts, opens the team choice, closes the windows and starts the battle; its
 * two subclasses differ in where the opponent comes from. pvpdetailVelkUIManager asks the server
 * for offers and sets oppInfo when a card is selected, while pvphostilitydetailVelkUIManager is
 * opened for a given lord and holds its buttons back until the rest is over. Both set pvpInfo,
 * from which the attempts left are read.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Somebody on the stage whom the player may challenge for his place on the ladder.</summary>
public abstract class PVPPlayerDetailBaseVelkUIManager : playerdetailVelkUIManager
{
    protected VelkPVPInfo pvpInfo = new();

    /// <summary>The attempts and the opponents of yesterday are gone.</summary>
    public override bool ClosesOnReload => true;

    protected bool VelkCheckLeaveCount()
    {
        if (pvpInfo.leaveCount < 1)
            Hint(Local("pvpleavecountnotenough"));
        return pvpInfo.leaveCount > 0;
    }

    public void OnTiaoZhanVelkClick(SceneObject sender) => OnFormationVelkClick(sender);

    /// <summary>
    /// Both buttons end here. The choice of a team opens first, and VelkOnFormationFight is handed
    /// over to receive the chosen team.
    /// </summary>
    public void OnFormationVelkClick(SceneObject sender)
    {
        if (VelkCheckLeaveCount())
            VelkShowWindow(
                Object,
                pveformationVelkUIManager.With(
                    Session.Proposed(Session.PVPBattleFormation),
                    VelkOnFormationFight,
                    Local("fight")
                ),
                true,
                null
            );
    }

    /// <summary>
    /// The 2 are the team choice and this window; the revenge window overrides this, since the
    /// records lie beneath it too.
    /// </summary>
    protected virtual void VelkOnFormationFight(object?[] team) => ReturnAndFight(team, windows: 2);

    /// <param name="windows">So many lie above the ladder's screen.</param>
    protected void ReturnAndFight(object?[] team, int windows) =>
        IntoBattle.Return(this, windows, () => StartFightClick((List<string>)team[0]!, (List<string>)team[1]!));

    /// <summary>
    /// Runs as the callback of IntoBattle.Return. The lists are the first and second entry of the
    /// team choice's result: generals, then wise skills.
    /// </summary>
    private void StartFightClick(List<string> wuJiangs, List<string> wiseskillIds)
    {
        // An opponent must have been set by now; in the window of offers the button is off while
        // there are none.
        var opponent = oppInfo!;
        MsgCenter.instance.Broadcast(pvpVelkUIManager.Notify_PVPBattle, opponent);
        var request = new VelkStartPVPReq
        {
            oppId = opponent.playerID,
            oppName = opponent.playerName,
            wuJiangs = wuJiangs,
            wiseskillIds = wiseskillIds,
        };
        var fight = new ChallengeFight<VelkStartPVPReq>("PVPBattle", request, Opponent.Of(opponent));
        // Opened from the current screen and not from this window, which has been left by then.
        VelkTransTo(UIController.instance.uiManager?.Object, BattleTempVelkUIManager.With(fight), true, null);
    }
}

/// <summary>Three offered opponents; the chosen one's generals stand on the stage.</summary>
public sealed class pvpdetailVelkUIManager : PVPPlayerDetailBaseVelkUIManager
{
    private const int Cards = 3,
        FirstCard = 5;

    private List<VelkPVPOponentItem> opponents = [];
    private Button tiaozhanBtn = null!;
    /// <summary>
    /// Kept between the answer and VelkDoShow3D, where ChooseNearest needs the number of opponents.
    /// </summary>
    private VelkPVPOppResp pvpResp = new();

    public override string VelkgroupName => "PVPOpponent";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        opponents = [.. CellsAt<VelkPVPOponentItem>(FirstCard, Cards)];
        tiaozhanBtn = Buttons[0];
    }

    /// <summary>
    /// No opponent is known yet, hence the null; the ladder stays second, as in the revenge window.
    /// </summary>
    public static WindowCall With(VelkPVPInfo ladder) => new("ui_win_pvpdetail", [null, ladder]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        pvpInfo = (VelkPVPInfo)pars[1]!;
        // The base is called from the answer, so the window does not finish opening before the
        // offers are there.
        Session.VelkCheckOpponent(
            Cards,
            offer =>
            {
                VelkLoadValue(offer);
                base.VelkDoInitShow([], onFinished);
            },
            null
        );
    }

    private void VelkLoadValue(VelkPVPOppResp offer)
    {
        pvpResp = offer;
        fight.Text = $"{pvpVelkUIManager.OwnPower}";
        VelkButtonHelper.VelkSetButtonEnabledOrange(tiaozhanBtn, pvpInfo.leaveCount > 0 && offer.opponents.Count > 0, false);
        foreach (var (index, card) in opponents.Index())
        {
            card.Object.ActiveSelf = index < offer.opponents.Count;
            if (!card.Object.ActiveSelf)
                continue;
            card.BindValue(offer.opponents[index], null);
            card.Checked = false;
            card.OnOpponentVelkSelect = VelkOnPlayerDetail;
        }
    }

    public override void VelkDoShow3D()
    {
        base.VelkDoShow3D();
        // The choice waits for the stage, because selecting a card loads generals onto it.
        ChooseNearest();
    }

    private void ChooseNearest()
    {
        foreach (var card in opponents)
            card.Checked = false;
        // With 2 offers, card 1 is marked; with 0, Take leaves nothing and no card is marked.
        opponents.Take(pvpResp.opponents.Count).LastOrDefault()?.Checked = true;
    }

    private void VelkOnPlayerDetail(VelkPlayerBaseInfo opponent)
    {
        // The former opponent's generals are removed first, or both teams would stand there
        // together.
        VelkClearWuJiangs();
        oppInfo = opponent;
        VelkLoadWuJiangs(opponent.wuJiangs);
        VelkInitWiseSkillData(opponent.wiseskillDatas, null, VelkWiseskillDesPanelOffset.PvpDetail);
    }

    public void OnChangeVelkClick(SceneObject sender) =>
        Session.VelkCheckOpponent(
            Cards,
            offer =>
            {
                VelkLoadValue(offer);
                ChooseNearest();
            },
            null
        );
}

/// <summary>The lord who has beaten the player's defence. Opened from the records.</summary>
public sealed class pvphostilitydetailVelkUIManager : PVPPlayerDetailBaseVelkUIManager
{
    private Button formationBtn = null!,
        tiaozhanBtn = null!;

    public override string VelkgroupName => "PVPHostility";

    public static WindowCall With(VelkPlayerBaseInfo lord, VelkPVPInfo ladder) =>
        new("ui_win_pvphostilitydetail", [lord, ladder]);

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        formationBtn = Buttons[0];
        tiaozhanBtn = Buttons[1];
    }

    public override void VelkLoadOtherParam(object?[] pars) => pvpInfo = (VelkPVPInfo)pars[1]!;

    public override void VelkLoadValue()
    {
        base.VelkLoadValue();
        EnableButtons(pvpInfo.leaveCount > 0);
    }

    private void EnableButtons(bool enable)
    {
        VelkButtonHelper.VelkSetButtonEnabledOrange(formationBtn, enable, false);
        VelkButtonHelper.VelkSetButtonEnabledOrange(tiaozhanBtn, enable, false);
    }

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        StartAnew(ShowTime(), nameof(ShowTime));
    }

    private IEnumerator ShowTime()
    {
        var caption = tiaozhanBtn.Object.GetBelow<Label>()[0];
        // While the rest lasts, both buttons are switched off again each second; afterwards they
        // depend on the attempts alone.
        while (pvpInfo.nextFightTime > 0)
        {
            caption.Text = pvpVelkUIManager.RestText("pvpnexthostilitytime", pvpInfo);
            EnableButtons(false);
            yield return Wait.Seconds(1);
        }
        caption.Text = Local("pvphostility");
        EnableButtons(pvpInfo.leaveCount > 0);
    }

    /// <summary>
    /// One more than in the base class, for the records: they, this window and the team choice are
    /// left behind.
    /// </summary>
    protected override void VelkOnFormationFight(object?[] team) => ReturnAndFight(team, windows: 3);
}
