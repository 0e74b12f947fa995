/*
 * Closes boss fights by reporting the damage to the server and showing what it replies.
 * VelkDoInitShow takes the summary and calls Report, which each window fills with its own request;
 * the reply goes to ShowHurt, which loads the window, counts the damage up and at last calls
 * onFinished. GiantTeamEndWindow slips the list of generals in before that last step. The limit
 * boss window does the same with its rewards.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// The end of a fight in which only the damage counts, so nobody loses. Its file is made of the template "giantVictory".
/// </summary>
public abstract class GiantEndWindow : BattleEndManager
{
    protected Label hurt = null!;

    protected EnemyInfoOnBattleEnd Boss => info.Leader;

    /// <summary>
    /// The cast is unchecked, so a loss beyond the range of int does not throw but comes out as a
    /// different number.
    /// </summary>
    protected int BloodLoss => unchecked((int)Boss.bloodLoss);

    /// <summary>Sends the end request, and hands its reply to <see cref="ShowHurt"/>.</summary>
    protected abstract void Report(Action onFinished);

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        hurt = Labels[0];
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // Must come before Report, whose requests are built from Boss and BloodLoss, and both of
        // these read the battle's summary.
        TakeSummary(pars);
        Report(onFinished);
    }

    /// <param name="onFinished">Runs once the window's cells are there, and lets it be seen.</param>
    protected void ShowHurt(VelkBattleEndResp outcome, int totalHurt, Action onFinished) =>
        LoadBattleEndValue(
            outcome,
            () =>
            {
                CountUp(hurt, totalHurt);
                // The large number is that of all his fights.
                if (Field<Label>("fight") is { Text: "" } own)
                    own.Text = Local("giant_thisFight", Boss.bloodLossThisRound);
                onFinished();
            }
        );

    protected void CountUp(Label label, int number)
    {
        // Set at once, so that the label does not show its old text before the routine's first
        // step.
        label.Text = "0";
        Start(AddCount(label, number));
    }
}

/// <summary>The same with the generals who have fought.</summary>
public abstract class GiantTeamEndWindow : GiantEndWindow
{
    private VelkBattleEndWuJiangList wujiangList = null!;

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        wujiangList = Objects[1].Add<VelkBattleEndWuJiangList>();
    }

    /// <summary>
    /// Builds the outcome from the formation and passes it to the base overload, which is picked by
    /// the type of the first argument. The same outcome feeds the list, so the list and the window
    /// agree on who fought.
    /// </summary>
    protected void ShowHurt(VelkFormation team, int totalHurt, Action onFinished)
    {
        var outcome = GetBattleEndResp(true, team.wuJiangs);
        ShowHurt(
            outcome,
            totalHurt,
            () =>
            {
                // Filled before onFinished, which lets the window be seen, so the generals are in
                // place when it appears.
                wujiangList.ShowCentred(outcome.wuJiangs);
                onFinished();
            }
        );
    }
}

public sealed class mowangbattleendVelkUIManager : GiantTeamEndWindow
{
    private VelkMoWangBattleEndResp battleResp = new();

    public static WindowCall With(BattleEndInfo info, List<VelkHurtRecord> hurts) => new("ui_win_mowangbattleend", [info, hurts]);

    protected override void Report(Action onFinished) =>
        Session.VelkMoWangBattleEnd(
            BloodLoss,
            reply =>
            {
                battleResp = reply;
                // The generals come from the formation in the reply, not from the battle's
                // summary, so the reply must carry moWangResp.
                ShowHurt(battleResp.moWangResp!.formation, battleResp.totalHurt, onFinished);
            },
            null
        );
}

public sealed class xianrenbattleendVelkUIManager : GiantTeamEndWindow
{
    private Label silver = null!;
    private SceneObject activityObj = null!;
    private XianRenBattleEndResp battleResp = new();

    public static WindowCall With(BattleEndInfo info, List<VelkHurtRecord> hurts) =>
        new("ui_win_xianrenbattleend", [info, hurts]);

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        // Label 0 and object 1 are already taken by the base classes, so this window's own parts
        // start at label 1 and object 2.
        silver = Labels[1];
        activityObj = Objects[2];
    }

    /// <summary>
    /// The damage is sent only if the boss survived. A boss left alive after losing 5000 is
    /// reported as (false, 5000), a beaten one as (true, 0).
    /// </summary>
    protected override void Report(Action onFinished) =>
        Session.VelkXianRenBattleEnd(!Boss.alive, Boss.alive ? BloodLoss : 0, reply => Show(reply, onFinished), null);

    private void Show(XianRenBattleEndResp reply, Action onFinished)
    {
        battleResp = reply;
        Field<Label>("verdict").Text = Local(Boss.alive ? "giant_trialEnded" : "giant_trialPassed");
        activityObj.ActiveSelf = Session.VelkShowXianRenActivity;
        if (activityObj.ActiveSelf)
            activityObj.GetBelow<UI3DFX>().FirstOrDefault()?.Play();
        // Starts straight away, while the damage waits for LoadBattleEndValue to call back.
        CountUp(silver, battleResp.addSilver);
        ShowHurt(battleResp.xianRenResp!.formation, battleResp.totalHurt, onFinished);
    }
}

public sealed class limitbossbattleendVelkUIManager : GiantEndWindow
{
    private VelkExploreRewardItemList itemList = null!;
    private VelkLimitBossBattleEndResp battleResp = new();

    protected override IEnumerable<string> OwnCells => [VelkExploreRewardItemList.Cell];

    public static WindowCall With(BattleEndInfo info, List<VelkHurtRecord> hurts) =>
        new("ui_win_limitbossbattleend", [info, hurts]);

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        itemList = Objects[1].Add<VelkExploreRewardItemList>();
    }

    protected override void Report(Action onFinished) =>
        Session.VelkLimitBossBattleEnd(BloodLoss, reply => Show(reply, onFinished), null);

    private void Show(VelkLimitBossBattleEndResp reply, Action onFinished)
    {
        battleResp = reply;
        // This reply is used without a formation, so a bare won outcome stands in for the one that
        // the team windows build.
        ShowHurt(new() { isWin = true }, battleResp.totalHurt, ShowSpoils);

        void ShowSpoils()
        {
            // The list is updated first because the loop below walks the cells it holds. The
            // number given to PopIn grows with the position: 0.6 for the first cell, 0.8 for the
            // second, 1.0 for the third.
            itemList.UpdateList(battleResp.rewardItems, 0, false);
            foreach (var (index, cell) in itemList.VelkItems.Index())
                PopIn.Begin(cell, 0.6f + 0.2f * index);
            onFinished();
        }
    }
}
