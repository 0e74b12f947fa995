/*
 * Shows the end of several kinds of arena fight in one window. Each With overload packs its own
 * set of parameters, and VelkDoInitShow tells the kinds apart by their number and types, then
 * hands over to one End method. Series and ladder fights are reported first and drawn from the
 * answer; the others are drawn at once. The place held before a report is read before sending, so
 * that the climb can be worked out afterwards. newBest links the delayed show of a new best place
 * with the hint given on leaving.
 */
using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Ends the fights of the ladder, the king's series, the cross-server matches and duels among friends.</summary>
public sealed class pvpbattleendVelkUIManager : ArenaEndWindow
{
    private const string Gong = "sound_gongxi_jjc",
        Fame = "money_jjc";
    /// <summary>
    /// The first two are times; the last two are distances in the layout, used when the climb is
    /// hidden and when a lost duel among friends shows its merit.
    /// </summary>
    private const float VictorySeconds = 1.2f,
        RollSeconds = 0.9f,
        RoomOfClimb = 42,
        AboveAdvice = 311;

    private SceneObject highestObj = null!,
        winHurtInfoObj = null!,
        loseHurtInfoObj = null!,
        scoreObj = null!;
    private Label highest = null!,
        current = null!,
        gold = null!,
        upval = null!,
        scoreChange = null!;
    private Sprite arrow = null!;
    private string oppId = "";
    private int winCount,
        loseCount;

    /// <summary>
    /// False for a match that brings points. A series returns from VelkDoInitShow before this is
    /// set.
    /// </summary>
    private bool oneTeam;

    /// <summary>A new best place, until the player has seen it.</summary>
    private int? newBest;

    /// <summary>Matches and series are fought by several teams.</summary>
    protected override bool AnyoneMayMarch => oneTeam;

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        highestObj = Objects[2];
        winHurtInfoObj = Objects[3];
        // The base call above must come first, as loseWindow is used here.
        loseHurtInfoObj = loseWindow!.ReportButton;
        scoreObj = Objects[5];
        arrow = Objects[6].Get<Sprite>()!;
        highest = Labels[0];
        current = Labels[1];
        gold = Labels[2];
        upval = Labels[3];
        scoreChange = Labels[4];
    }

    public static WindowCall With(BattleEndInfo info, List<VelkHurtRecord> hurts) => new("ui_win_pvpbattleend", [info, hurts]);

    /// <summary>After a match that has changed the player's points.</summary>
    public static WindowCall With(BattleEndInfo info, List<VelkHurtRecord> hurts, int points) =>
        new("ui_win_pvpbattleend", [info, hurts, points]);

    public static WindowCall With(BattleEndInfo info, List<VelkHurtRecord> hurts, SparringFight spar) =>
        new("ui_win_pvpbattleend", [info, hurts, spar]);

    /// <summary>After a series.</summary>
    public static WindowCall With(string opponentId, int wins, int losses, List<VelkHurtRecord> hurts) =>
        new("ui_win_pvpbattleend", [opponentId, wins, losses, hurts]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // Hidden at the start, because each kind of end turns on only the parts it needs.
        highestObj.ActiveSelf = scoreObj.ActiveSelf = false;
        Field<SceneObject>("standing").ActiveSelf = Field<SceneObject>("series").ActiveSelf = false;
        // The list stands at a different position in the overloads, so it is found by type. Each
        // of them packs exactly one; Single throws on none or several.
        hurtRecords = pars.OfType<List<VelkHurtRecord>>().Single();
        // Only a series has four parameters. It carries no BattleEndInfo, so it must be handled
        // before the cast below.
        if (pars is [string opponent, int wins, int losses, _])
        {
            oppId = opponent;
            winCount = wins;
            loseCount = losses;
            EndSeries(onFinished);
            return;
        }
        info = (BattleEndInfo)pars[0]!;
        oneTeam = pars is not [_, _, int];
        // The third parameter decides first, then the request inside the fight. A fight that fits
        // none of these shows its bare result.
        if (pars is [_, _, int points])
            EndMatch(points, onFinished);
        else if (pars is [_, _, SparringFight spar])
            EndSparring(spar.Merit, onFinished);
        else if (info.info is VelkStartPVPReq challenge)
            EndLadder(challenge, onFinished);
        else
            VelkLoadBattleEndValue(info.isWin, [], onFinished);
    }

    private void EndSeries(Action onFinished)
    {
        // Read before the report; ShowSeries reads the place again after the answer and compares
        // the two.
        int placeBefore = Session.VelkGetWangZheInfo().info.rank;
        Session.VelkWangZheBattleEnd(oppId, winCount, loseCount, hurtRecords, Show, null);

        // The server's verdict counts here, and the generals of all the teams are listed, not just
        // those of the last round.
        void Show(VelkWangZheBattleEndResp resp) =>
            VelkLoadBattleEndValue(
                resp.isWin,
                Session.VelkGetWangZheInfo().formations.SelectMany(team => team.wuJiangs),
                () =>
                {
                    onFinished();
                    if (resp.isWin)
                        ShowSeries(placeBefore);
                }
            );
    }

    private void ShowSeries(int placeBefore)
    {
        int place = Session.VelkGetWangZheInfo().info.rank;
        Field<SceneObject>("series").ActiveSelf = true;
        Field<Label>("bouts").Text = $"{winCount} : {loseCount}";
        Field<Label>("kingPlace").Text = $"{place}";
        // A smaller number is a better place: from 8 to 5 is a climb of 3. Without a climb its
        // mark is hidden and the tally moves by RoomOfClimb.
        bool climbs = place < placeBefore;
        Field<SceneObject>("kingClimb").ActiveSelf = climbs;
        Field<SceneObject>("tally").LocalPosition = new(climbs ? 0 : RoomOfClimb, 0, 0);
        Field<Label>("kingClimbed").Text = $"{placeBefore - place}";
    }

    private void EndMatch(int points, Action onFinished)
    {
        (info.isWin ? winHurtInfoObj : loseHurtInfoObj).ActiveSelf = false;
        // No change hides the whole part. Otherwise the arrow carries the sign and the label the
        // amount: -12 shows the falling arrow and 12.
        scoreObj.ActiveSelf = points != 0;
        scoreObj.LocalPosition = new(0, info.isWin ? 0 : 268, 0);
        arrow.Name = points > 0 ? "ui_zlzy_shangsheng" : "ui_zlzy_xiajiang";
        scoreChange.Text = $"{Math.Abs(points)}";
        VelkLoadBattleEndValue(info.isWin, [], onFinished);
    }

    private void EndSparring(int merit, Action onFinished)
    {
        var earned = Field<SceneObject>("merit");
        earned.ActiveSelf = true;
        // A defeat moves the merit by AboveAdvice; a victory leaves it at the zero position.
        earned.LocalPosition = new(0, info.isWin ? 0 : AboveAdvice, 0);
        Field<Label>("meritEarned").Text = Local("LegionDonate", merit);
        VelkLoadBattleEndValue(info.isWin, [], onFinished);
    }

    private void EndLadder(VelkStartPVPReq challenge, Action onFinished)
    {
        // A ladder challenge is a single fight, so its one record is the first. The list must not
        // be empty here.
        var record = hurtRecords[0];
        int placeBefore = Session.VelkGetPVPReward().myRank;
        Session.VelkPVPBattleEnd(challenge.oppId, challenge.oppName, info.isWin, record, Show, null);

        // Victory is taken from the answer, not from the local fight; an answer without a result
        // counts as a defeat.
        void Show(VelkPVPBattleEndResp resp) =>
            VelkLoadBattleEndValue(
                resp.battleEnd?.resp?.isWin == true,
                record.myHurts.Select(general => general.wuJiangName),
                () =>
                {
                    onFinished();
                    if (resp.battleEnd?.resp?.isWin == true)
                        ShowStanding(placeBefore);
                    // The new best place needs both its mail and an open bag; otherwise the plain
                    // result is all that appears.
                    if (resp.rankMail == null || !Features.Bag.IsOpen)
                        return;
                    // Set before the delayed show begins, so that a player who leaves during the
                    // wait still gets the hint.
                    newBest = resp.newRank;
                    Start(ShowNewBest(resp));
                }
            );
    }

    /// <summary>The evening pays by place, so that is what a victory has won.</summary>
    private void ShowStanding(int placeBefore)
    {
        var prizes = Session.VelkGetPVPReward();
        int place = prizes.myRank;
        // A place of 0 or less hides the standing.
        Field<SceneObject>("standing").ActiveSelf = place > 0;
        Field<Label>("place").Text = $"{place}";
        Field<SceneObject>("climb").ActiveSelf = place < placeBefore;
        Field<Label>("climbed").Text = $"{placeBefore - place}";
        // Both ends of a tier belong to it: place 10 falls into a tier from 6 to 10. If no tier
        // holds the place, an empty one stands in.
        var pay = prizes.records.Find(tier => tier.minRank <= place && place <= tier.maxRank) ?? new();
        Field<Label>("silver").Text = $"{pay.silver}";
        Field<Label>("ingots").Text = $"{pay.gold}";
        // A tier that pays no fame shows 0.
        Field<Label>("fame").Text = $"{pay.items.Find(static item => item.itemName == Fame)?.count ?? 0}";
    }

    /// <summary>The victory itself has the first word.</summary>
    private IEnumerator ShowNewBest(VelkPVPBattleEndResp resp)
    {
        yield return Wait.Seconds(VictorySeconds);
        WithAssets(() => SysDelegate.playUISound?.Invoke(Gong), Gong);
        highestObj.ActiveSelf = true;
        highest.Text = $"{resp.oldRank}";
        current.Text = $"{resp.newRank}";
        gold.Text = $"x{resp.rewardGold}";
        upval.Text = $"{resp.oldRank - resp.newRank}";
        // Begins again at the old place, so the new one just written gives way to the rolling
        // number until the roll arrives there.
        Start(Roll(resp.oldRank, resp.newRank));
    }

    /// <summary>
    /// Runs from one place to the other in whole numbers: from 50 to 38, the halfway point reads
    /// 44.
    /// </summary>
    private IEnumerator Roll(int from, int to) =>
        Utils.TimeLerp01(RollSeconds, true, part => current.Text = $"{MathF.Round(float.Lerp(from, to, part))}", true);

    /// <summary>Whoever is gone before his new best place is shown reads of it where he arrives.</summary>
    public override void OnSureVelkClick(SceneObject sender) =>
        VelkReturnBack(
            Object,
            WindowsOfBattle,
            () =>
            {
                if (newBest is { } place)
                    Hint(Local("arena_newBestHint", place));
            }
        );

    public void OnSureBtnVelkClick(SceneObject sender)
    {
        // Once the player has closed the notice, leaving gives no hint about the same place.
        newBest = null;
        highestObj.ActiveSelf = false;
    }

    public void OnhighestStretchVelkClick(SceneObject sender) => OnSureBtnVelkClick(sender);
}
