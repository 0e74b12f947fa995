/*
 * Draws the dice board from curResp and plays out throws whose result the server has already
 * decided. A single throw runs as a chain: the die tumbles, a six may pay extra, PlayerMoving hops
 * the rider cell by cell, and the rewards are shown last. Ten throws skip the journey and draw the
 * final state at once, with the steps floating above the rewards. The stretch object marks a show
 * in progress: only VelkLoadValue lowers it here, and a reload in the base class waits for that.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The dice board: a rider travels round fifteen stations and takes the prize of the one on which he lands.</summary>
public sealed class bigMillionaireVelkUIManager : LuckScreen
{
    /// <summary>
    /// Cells count from 0, so the gate, where a lap ends, is cell 14.
    /// </summary>
    private const int Stations = 15,
        Gate = Stations - 1,
        Six = 6,
        Ten = 10,
        RankRewardType = 3,
        RankingType = 12;
    private const float StepSeconds = 0.5f,
        HopHeight = 34;

    /// <summary>He stands on top of his station.</summary>
    private static readonly Vector3 saddle = new(0, 62, 0);

    /// <summary>
    /// Indexed by cell, 0 to 14, not by the id of a prize; CellOf converts.
    /// </summary>
    private VelkBigMillionaireItemProp[] items = [];
    private VelkBoxRewardProp boxReward = null!;
    private ThrowResultProp[] throwList = [];
    private VelkDiceResp curResp = new();
    private SceneObject? ruleObj;

    public override string VelkgroupName => "BigMillionaire";

    private Label myRank => Labels[0];
    private Label curMySteps => Labels[1];
    private Label activitTime => Labels[2];
    private Label curCanThrowTimes => Labels[3];
    private Label tips => Labels[4];
    private Label progressLabel => Labels[5];
    private Sprite playerPic => Sprites[0];
    protected override SceneObject stretch => Objects[17];
    private SceneObject throwBtnGo => Objects[18];
    private SceneObject throwTenBtnGo => Objects[19];
    private UI3DFX shaizi => Effects[0];
    private UI3DFX sixBox => Effects[1];

    /// <summary>
    /// Gold spent earns throws, in whole ones only: 250 spent at 100 a throw gives 2, and with 1
    /// already made 1 is left. The lower bound of 1 guards the division while the price is 0.
    /// </summary>
    private int ThrowsLeft => curResp.useGold / Math.Max(1, curResp.diceNeedGold) - curResp.diceCount;

    /// <summary>The cell of a position or of a prize's id: a lap ends at the gate.</summary>
    public static int CellOf(int position) => (position + Gate) % Stations;

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        // The order of the template's objects matters: 1 to 15 are the stations, 16 the chest, 17
        // to 19 the cover and the two buttons, 20 to 23 the floating results.
        items = CellsAt<VelkBigMillionaireItemProp>(1, Stations);
        boxReward = Objects[16].Add<VelkBoxRewardProp>();
        throwList = CellsAt<ThrowResultProp>(20, 4);
    }

    protected override void VelkInitValue(Action? onFinished) =>
        Session.VelkInitBigMillionaire(state =>
        {
            curResp = state;
            VelkLoadValue();
            onFinished?.Invoke();
        });

    // ---- drawing ----

    private void VelkLoadValue()
    {
        TopBar.UpdateValue();
        // A full drawing ends the show. Callers that still have rewards to present must raise the
        // cover again after it.
        stretch.ActiveSelf = false;
        activitTime.Text = $"{curResp.startTimeString}-{curResp.endTimeString}";
        myRank.Text = RankText(curResp.myRank);
        // All steps since the start: position 4 after 2 laps is 34.
        curMySteps.Text = $"{curResp.pos + Stations * curResp.laps}";
        curCanThrowTimes.Text = $"{ThrowsLeft}";
        progressLabel.Text = Local("bigMillionaire_progress", curResp.progressCur, curResp.progressNeed);
        Field<Slider>("nextDie").Value = (float)curResp.progressCur / Math.Max(1, curResp.progressNeed);
        tips.Text = Local("bigmillionare_getThrowCountTips", curResp.diceNeedGold);
        // Position 0 and position 15 both give cell 14, the gate, and position 1 gives cell 0.
        playerPic.Object.LocalPosition = PlaceOn(CellOf(curResp.pos));
        // A cell for which no prize is found is bound to null and drawn empty.
        for (int i = 0; i < Stations; i++)
            items[i].VelkBindValue(curResp.items.Find(prize => CellOf(prize.id) == i));
        BindLapBox(curResp);
        // Despite its name, timesup is true while throwing is allowed: AllowsThrows refuses when
        // it is false.
        bool isOpen = curResp.timesup && Player.Level >= curResp.unlockLevel;
        VelkButtonHelper.VelkSetButtonEnabledOrange(throwBtnGo, isOpen && ThrowsLeft >= 1, true);
        VelkButtonHelper.VelkSetButtonEnabledOrange(throwTenBtnGo, isOpen && ThrowsLeft >= Ten, true);
    }

    private void BindLapBox(VelkDiceResp state) =>
        boxReward.VelkBindValue(0, state.lapRewardItem ?? new(), OnBigMillionaireBoxRewardVelkClick);

    private Vector3 PlaceOn(int cell) => items[cell].Object.LocalPosition + saddle;

    // ---- one throw ----

    private bool AllowsThrows(int count)
    {
        // The first obstacle found is the only one told: the event, then the level, then the
        // number of throws. The buttons are drawn by the same three conditions.
        if (!curResp.timesup)
            Hint(Local("huodongjieshu"));
        else if (Player.Level < curResp.unlockLevel)
            Hint(Local("bigmillionaire_levelNotEnounghTips", curResp.unlockLevel));
        else if (ThrowsLeft < count)
            Hint(Local("bigmillionaire_NoThrowCount"));
        else
            return true;
        return false;
    }

    public void OnthrowBtnVelkClick(SceneObject sender)
    {
        if (!AllowsThrows(1))
            return;
        Takings.Expect();
        Session.VelkstartThrowBigMillionaire(reply =>
        {
            // The reply is handed on without touching curResp, since PlayerMoving still needs the
            // old position to start from. Steps outside 1 to 6 give an empty face, and then no die
            // effect is played.
            if (reply.success)
                Start(OnThrowedAction(reply.steps is >= 1 and <= Six ? $"fx_shaizi{reply.steps}" : "", reply));
        });
    }

    private IEnumerator OnThrowedAction(string face, VelkStartDiceResp reply)
    {
        BeginShow();
        var tumbling = Field<SceneObject>("tumbling");
        tumbling.ActiveSelf = true;
        Recruiting.PlaySound("sound_dice");
        yield return Wait.Seconds(0.8f);
        tumbling.ActiveSelf = false;
        if (face != "")
            shaizi.Play(face, null);
        yield return Wait.Seconds(1.2f);
        shaizi.Stop();
        // A six pays extra while its count is within the limit: with a limit of 3 a count of 3
        // still pays, and 4 goes straight to the move.
        if (reply.steps != Six || reply.resp!.sixCount > reply.resp.sixRewardMaxCount)
        {
            Start(PlayerMoving(reply));
            yield break;
        }
        Hint(Local("bigmillionaire_getSixRewardTips"));
        sixBox.Play();
        yield return Wait.Seconds(1);
        sixBox.Stop();
        // The input block ends before the rewards open, and the rider sets off only from their
        // callback. The cover stays up meanwhile, so a waiting reload cannot redraw the board in
        // between.
        EndShow();
        Takings.Show(reply.sixRewardItems, () => Start(PlayerMoving(reply)));
    }

    private IEnumerator PlayerMoving(VelkStartDiceResp reply)
    {
        BeginShow();
        var after = reply.resp!;
        // curResp is still the state before the throw, and after is the one that follows it.
        int from = curResp.pos;
        for (int i = 0; i < reply.steps; i++)
        {
            // From position 13 with 3 steps the rider stands on cell 12 and hops to 13, 14 and 0.
            // The second of these hops reaches the gate.
            int cell = CellOf(from + i),
                next = CellOf(from + i + 1);
            yield return Start(Hop(next));
            // Passing the gate counts as much as landing on it, and the chest then takes its state
            // from the new reply.
            if (next == Gate)
            {
                Hint(Local("bigmillionaire_finishOneLapTip"));
                BindLapBox(after);
            }
            // A station that was crossed gets its new prize once the rider has left it. The
            // starting cell is left to the full drawing below.
            if (i > 0)
                items[cell].VelkBindValue(after.items.Find(prize => CellOf(prize.id) == cell));
        }
        // The prize that he has won stays in sight until it is handed over.
        var won = items[CellOf(after.pos)].item;
        // The prize won has to be read before this, because the full drawing puts the new prize in
        // its cell. The line after the drawing puts the old one back.
        curResp = after;
        VelkLoadValue();
        items[CellOf(after.pos)].VelkBindValue(won);
        // The drawing has just lowered the cover. It goes up again so that no reload replaces the
        // prize before the rewards' callback draws the board anew.
        stretch.ActiveSelf = true;
        Recruiting.PlaySound("sound_star");
        yield return Wait.Seconds(1);
        EndShow();
        Takings.Show(getRewardItems(reply.resultItems), VelkLoadValue);
    }

    private IEnumerator Hop(int cell)
    {
        var piece = playerPic.Object;
        Vector3 from = piece.LocalPosition,
            to = PlaceOn(cell);
        for (float begin = Clock.Real; Clock.Real - begin < StepSeconds; )
        {
            float part = (Clock.Real - begin) / StepSeconds;
            // A sine arc is added to the straight way: it is 0 at both ends and 34 in the middle,
            // a quarter of a second after the start.
            piece.LocalPosition = Vector3.Lerp(from, to, part) + new Vector3(0, HopHeight * MathF.Sin(part * MathF.PI), 0);
            yield return null;
        }
        // The last frame of the loop falls short of the end, so the exact place is set here; the
        // next hop starts from it.
        piece.LocalPosition = to;
        Recruiting.PlaySound("sound_tick");
    }

    /// <summary>
    /// Builds new reward objects, so that adding to a count later leaves the prizes themselves
    /// alone.
    /// </summary>
    private static List<VelkRewardItem> getRewardItems(List<VelkVelkDiceItem> prizes) =>
        prizes.ConvertAll(static prize => new VelkRewardItem { itemName = prize.itemName, count = prize.count });

    // ---- ten throws ----

    public void OnthrowTenBtnVelkClick(SceneObject sender)
    {
        if (!AllowsThrows(Ten))
            return;
        Takings.Expect();
        Session.VelkStartThrowTenBigMillionaire(reply =>
        {
            if (!reply.success)
                return;
            // The new state is taken at once, so the rider appears at his final station without
            // hopping.
            curResp = reply.resp!;
            VelkLoadValue();
            stretch.ActiveSelf = true;
            Recruiting.PlaySound("sound_dice");
            Takings.Show(getTenRewardItems(reply.resultItems, reply.sixRewardItems), VelkLoadValue);
            Start(FloatTimes(reply.stepsList));
        });
    }

    /// <summary>What the sixes brought joins the first prize of its name.</summary>
    public static List<VelkRewardItem> getTenRewardItems(List<VelkVelkDiceItem> prizes, List<VelkRewardItem> forSixes)
    {
        // Prizes of one name are not merged with each other: gold 100 and gold 50 with 30 gold for
        // sixes become 130 and 50. An extra of a new name goes to the end.
        var all = getRewardItems(prizes);
        foreach (var extra in forSixes)
        {
            if (all.Find(reward => reward.itemName == extra.itemName) is { } same)
                same.count += extra.count;
            else
                all.Add(extra);
        }
        return all;
    }

    private IEnumerator FloatTimes(List<int> steps)
    {
        for (int i = 0; i < steps.Count; i++)
        {
            // The labels take turns. With four of them and 0.3 seconds between throws, each is
            // needed again after 1.2 seconds, when its flight of 0.6 is over.
            throwList[i % throwList.Length].BindValue(steps[i]);
            yield return Wait.Seconds(0.3f);
        }
    }

    // ---- the lap's chest, ranks and rules ----

    public void OnBigMillionaireBoxRewardVelkClick(VelkBoxRewardItem box)
    {
        if (box.status != Claimable)
            return;
        // The rewards are copied before the request, so what is shown later does not hang on the
        // chest's own list.
        List<VelkRewardItem> rewards = [.. box.rewardItems];
        Takings.Expect();
        Session.VelkBoxRewardBigMillionaire(reply =>
        {
            if (!reply.success)
                return;
            // The cover holds until the callback has fetched a fresh state and drawn it, which
            // also renews the chest.
            stretch.ActiveSelf = true;
            TopBar.UpdateValue();
            Takings.Show(rewards, () => VelkInitValue(null));
        });
    }

    public void OnRankBtnVelkClick(SceneObject sender) =>
        VelkShowWindow(
            Object,
            singlerankVelkUIManager.With(RankingType, curResp.singleRankResp.players, Local("bigMillionaireRankFormat")),
            true,
            null
        );

    public void OnRewardBtnVelkClick(SceneObject sender) => ShowRankRewards(RankRewardType, curResp.myRank);

    public void OnruleBtnVelkClick(SceneObject sender) =>
        VelkRuleView.ShowRuleView(Object, ruleObj, VelkERuleType.BigMillionaire, view => ruleObj = view);
}

/// <summary>The steps of one of ten throws, which rise above the rewards and are gone.</summary>
public sealed class ThrowResultProp : CachedBehaviour
{
    private const float Seconds = 0.6f,
        Height = 350;
    private const int Lift = 20;

    private Label despLab => Labels[0];

    public void BindValue(int steps)
    {
        Object.ActiveSelf = true;
        // The depth is worked out at each use, to lie 20 above the controller's current offset.
        // The object needs a Panel of its own.
        Get<Panel>()!.Depth = UIController.instance.CalcDepthOffset() + Lift;
        despLab.Text = Local("bigmillionaire_TenThrowCount") + steps;
        Object.LocalPosition = Vector3.Zero;
        Object.Jump();
        Start(ObjFloat());
    }

    private IEnumerator ObjFloat()
    {
        for (float begin = Clock.Real; Clock.Real - begin < Seconds; )
        {
            // Only the height changes, from 0 to 350, quickly at first and slower towards the top.
            Object.LocalPosition = new(0, MyTween.EaseOutCirc(0, Height, (Clock.Real - begin) / Seconds), 0);
            yield return null;
        }
        // The label hides itself at the end, ready for BindValue to place it at zero and use it
        // again.
        Object.ActiveSelf = false;
    }
}
