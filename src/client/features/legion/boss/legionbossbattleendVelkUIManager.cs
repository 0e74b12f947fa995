/*
 * Reports the damage of a finished fight to the server and shows what the reply grants. Report
 * sends it, and Show fills the window and keeps the reply, because OnSureVelkClick later needs its
 * status to choose the way out. That way leads back to the hunt, or home for a player who is no
 * longer in the legion.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>After a fight against the legion's foe: the damage, the silver, and who has dealt the last blow.</summary>
public sealed class legionbossbattleendVelkUIManager : GiantEndWindow
{
    private Label silver = null!,
        kill = null!,
        money = null!;
    private SceneObject moneyObj = null!,
        killObj = null!,
        weekActivity = null!;
    private VelkLegionBossBattleEndResp battleEndResp = new();

    public static WindowCall With(BattleEndInfo info, List<VelkHurtRecord> hurts) =>
        new("ui_win_legionbossbattleend", [info, hurts]);

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        silver = Labels[1];
        kill = Labels[2];
        money = Labels[3];
        moneyObj = Objects[1];
        killObj = Objects[2];
        weekActivity = Objects[3];
    }

    protected override void Report(Action onFinished)
    {
        // The request that started the fight comes back here and names the legion and the foe; the
        // damage is what the foe lost in this round.
        if (info.info is VelkStartLegionBossReq start)
            Session.VelkLegionBossBattleEnd(
                start.legionId,
                start.bossId,
                Boss.bloodLossThisRound,
                reply => Show(reply, onFinished),
                null
            );
    }

    private void Show(VelkLegionBossBattleEndResp reply, Action onFinished)
    {
        battleEndResp = reply;
        weekActivity.ActiveSelf = Session.VelkShowLegionBossActivity;
        if (weekActivity.ActiveSelf)
            weekActivity.GetBelow<UI3DFX>().FirstOrDefault()?.Play();
        kill.Text = reply.status switch
        {
            VelkAttackStatus.Kill => Local("legionboss_killed"),
            VelkAttackStatus.NotActive => Local("legionboss_killedbyother", reply.lastAttackNickName),
            _ => "",
        };
        // Statuses without a text hide the whole line.
        killObj.ActiveSelf = kill.Text != "";
        moneyObj.ActiveSelf = reply.status == VelkAttackStatus.Kill;
        Field<SceneObject>("lastBlow").ActiveSelf = !moneyObj.ActiveSelf;
        // Compares by the order of the enum: the statuses from Attack to NotInTheArmy count, and
        // the others show 0 silver and 0 damage. Moving a member of VelkAttackStatus would change
        // this.
        bool counts = reply.status is >= VelkAttackStatus.Attack and <= VelkAttackStatus.NotInTheArmy;
        CountUp(money, reply.jt);
        CountUp(silver, counts ? reply.silver : 0);
        // The result is shown as a win whatever the status.
        ShowHurt(new() { isWin = true }, counts ? reply.totalHurt : 0, onFinished);
    }

    public override void OnSureVelkClick(SceneObject sender)
    {
        // Without a legion there is no hunt to return to. Otherwise the windows of the battle are
        // closed, and the foe is reloaded only if the hunt is then the current window.
        if (battleEndResp.status == VelkAttackStatus.NotInTheArmy)
            VelkReturnHome(Object, SeekLegion);
        else
            VelkReturnBack(
                Object,
                WindowsOfBattle,
                () => (UIController.instance.uiManager as legionbossVelkUIManager)?.VelkReloadBoss()
            );
    }

    private static void SeekLegion()
    {
        // Broadcasts only if the main window is really the current one after the return.
        if (UIController.instance.uiManager is mainVelkUIManager)
            MsgCenter.instance.Broadcast(VelkWorkMsg.Notify_RestartLegion, null);
    }
}
