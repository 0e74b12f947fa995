/*
 * Shows the details of a barrier and decides whether the player may go on to the fight. With packs
 * the arguments, TakeStage unpacks them into fields, and VelkLoadValue fills the labels and lists
 * from those fields. MayEnter allows the fight or opens a prompt, and a confirmed purchase runs
 * through VelkRestTimes to OnBought. That step replaces the fight limit that MayEnter and
 * VelkRestTimes read.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A barrier before it is fought. Without a fight left for today it offers one for gold.</summary>
public sealed class ConquerBarrierdetailVelkUIManager : StageDetail
{
    public VelkBarrierDso barrierDso = new();

    private VelkBarrier barrier = new();
    private VelkBarrierItem? barrierItem;
    private VelkZlzyFightLimit fightlimit = new();
    private Action<int>? resetTimes;
    private Label leaveCount = null!;

    public override string VelkgroupName => "ConquerBarrierdetail";

    /// <summary>
    /// TakeStage casts these by index, so both must change together: a swapped pair still compiles
    /// and fails only when the window opens.
    /// </summary>
    public static WindowCall With(
        VelkBarrierDso state,
        VelkBarrier barrier,
        VelkBarrierItem? spoils,
        VelkFormation team,
        VelkZlzyFightLimit limit,
        Action<int> onBought
    ) => new("ui_win_ConquerBarrierdetail", [state, barrier, spoils, team, limit, onBought]);

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        leaveCount = Labels[3];
    }

    protected override void TakeStage(object?[] pars)
    {
        barrierDso = (VelkBarrierDso)pars[0]!;
        barrier = (VelkBarrier)pars[1]!;
        barrierItem = pars[2] as VelkBarrierItem;
        formation = (VelkFormation)pars[3]!;
        fightlimit = (VelkZlzyFightLimit)pars[4]!;
        resetTimes = pars[5] as Action<int>;
    }

    public override void VelkLoadValue()
    {
        daguanName.Text = Local("pve_heading", ConquestTables.DifficultyName(barrier.difficulty), barrier.name);
        leaveCount.Text = AttemptsText(fightlimit.leaveFightCount, fightlimit.totalFightCount);
        ShowPower(formation);
        itemList.Show(barrierItem?.dropItems ?? []);
        wuJiangs.Show(formation.wuJiangs);
        VelkInitWiseSkillData(formation.wiseSkillDatas, null, VelkWiseskillDesPanelOffset.PveXiaoguan);
    }

    /// <summary>
    /// Buying doesn't start the fight. The answer is already false when the prompt is confirmed, so
    /// the player has to enter again, and then the new limit is tested.
    /// </summary>
    protected override bool MayEnter()
    {
        if (fightlimit.leaveFightCount > 0)
            return true;
        // With 0 fights left there are three answers: an offer if one can be bought, otherwise an
        // alert below the highest VIP level, and at that level only a hint.
        if (fightlimit.isCanBuy)
            VelkShowBuyCountAlertView(
                Local("tip"),
                Local("conquerBarrier_leavecountnotenough"),
                fightlimit.costGold,
                Local("cancel"),
                null,
                Local("sure"),
                VelkRestTimes,
                false,
                "ui_com_yuanbao"
            );
        else if (Player.VipLevel < Session.VelkSysInfo.maxVipLevel)
            VelkShowAlertView(Local("BuyTitle"), Local("countnotenough"), "", null, Local("sure"), () => { }, false);
        else
            Hint(Local("conquerBarrier_TodayNoTimes"));
        return false;
    }

    public void VelkRestTimes()
    {
        if (TopBar.CheckGold(fightlimit.costGold))
            Session.BuyConquestFight(fightlimit.costGold, OnBought);
    }

    /// <summary>
    /// The new limit is stored first so that the next MayEnter counts with it. Only the count label
    /// is rewritten, and resetTimes passes the fights left to whoever opened the window.
    /// </summary>
    private void OnBought(VelkZlzyFightLimit limit)
    {
        fightlimit = limit;
        Hint(Local("conquerBarrier_buycount"));
        leaveCount.Text = $"{limit.leaveFightCount}/{limit.totalFightCount}";
        resetTimes?.Invoke(limit.leaveFightCount);
    }
}
