/*
 * Drives the melee arena in two ways: the sights reach its windows by pressing controls, some
 * after server state has been staged, while Fight plays one bout for the steady player by
 * requests. The ways build on each other: Enter opens the arena, Match goes on to the opponent,
 * and FightOut and Armoury start from there. Fight reads the season, lets Choose pick a team,
 * joins, equips it and repeats FightOnce until the server no longer answers Next. Between calls
 * only isDone is kept; Claim clears it, so a new visit has to begin with Claim.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

internal sealed class MeleeHabits : Habits
{
    private const int FightsADay = 6,
        Matched = 2;

    /// <summary>He has seen during this visit that there is nothing more to do.</summary>
    private bool isDone;

    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_meleepvp", _ => Enter()),
            new("ui_win_meleepvp.rules", _ => Enter("Rule")),
            new("ui_win_meleepvp.bout", _ => Match()),
            new("ui_win_meleepvp.crowded", Crowded) { Staged = true },
            new("ui_win_meleepvp.risen", game => AfterBout(game)) { Staged = true },
            new("ui_win_meleepvp.result", game => AfterBout(game, "upgradeStretch")),
            new("ui_win_meleepvp.box", HoldBox) { Staged = true },
            new("ui_win_meleepvp.closed", OnDayOfRest) { Staged = true },
            new("ui_win_meleepvpbattleend", _ => FightOut(won: true)) { Staged = true },
            new("ui_win_meleepvpbattleend.lost", _ => FightOut(won: false)) { Staged = true },
            new("ui_win_meleedec", _ => Enter("FightDec")),
            new("ui_win_MeleePvpRank", _ => Enter("Rankbtn")),
            new("ui_win_MeleePvpRankReward", _ => Enter("Reward")),
            new("ui_win_MeleePvpFormation", _ => Match("fight")),
            new("ui_win_MeleePvpFormation.limits", _ => Match("fight", "limitBtn")),
            new("ui_win_MeleePvpFormation.outfit", _ => Match("fight", "changeEquipBtn")),
            new("ui_win_MeleePvpDetail", _ => Armoury()),
            new("ui_win_MeleePvpDetail.soul", _ => Armoury("Slot1")),
            new("ui_win_MeleePvpDetail.horse", _ => Armoury("HorseTab")),
        ];

    /// <summary>It begins a fight.</summary>
    public override IEnumerable<string> Avoided => ["ui_win_MeleePvpFormation/FightBtn", "ui_win_meleepvp/Melee"];

    private static void Enter(params string[] controls)
    {
        // The arena must be open before the next call, whose list is built in full first: both
        // result controls are tested for being active before either of them is pressed.
        Sight.Follow("pvpLadder", "Melee");
        // The end of yesterday's last bout may still be waiting to be told.
        Sight.Follow([.. ((string[])["upgradeStretch", "ResultSure"]).Where(control => Find(control)!.Active), .. controls]);
    }

    private static void Match(params string[] controls)
    {
        Enter("Matchbtn");
        // One active text of any general ends the wait; the further frames let it be seen before
        // the next control is pressed.
        Until(() => HUDTextManager.instance.HudTextDict.Values.Any(texts => texts.VelkactiveCnt > 0), "a general speaks");
        Frames(15);
        Sight.Follow(controls);
    }

    private static void ComeBack(PlayedGame game, int days)
    {
        // The client settles after the jump in time and then walks home, so callers can go on with
        // Enter from the main screen.
        game.Skip(TimeSpan.FromDays(days));
        Settle();
        new Walker(game).GoHome();
    }

    private static void OnDayOfRest(PlayedGame game)
    {
        // The server counts the days: with the closing day three days ahead he skips three, and on
        // the closing day itself none.
        ComeBack(game, game.OnServer(c => MeleeSeason.Current(c).ClosingDay - c.Today));
        Enter();
    }

    /// <summary>A full team, and the widest motto that a player can write.</summary>
    private static void Crowded(PlayedGame game)
    {
        // The limits are read again after each week, because a skip can bring another season. If
        // the present one already admits Team.Slots generals, no week passes.
        while (game.OnServer(c => MeleeSeason.Current(c).Limits.wuJiangCount) < Team.Slots)
            ComeBack(game, days: 7);
        Enter("Matchbtn");
        var hall = (MeleePvpVelkUIManager)UIController.instance.uiManager!;
        // Only the client's copy of the opponent is changed. The wait below looks for a label of
        // exactly 60 characters, so the two numbers must change together.
        hall.currentMeleePvpInfo.oppPlayerInfo!.declaration = new('战', 60);
        Until(
            () =>
                World
                    .All<VelkSayDialoghudText>()
                    .Any(bubble => bubble.Object.GetBelow<Label>(inactive: false).Exists(label => label.Text.Length == 60)),
            "he speaks"
        );
        Frames(20);
    }

    private static void FightOut(bool won)
    {
        Match("fight");
        RunWays.Decide("FightBtn", won, "ui_win_meleepvpbattleend");
    }

    /// <summary>
    /// The outfit button is pressed twice, before and after "yijian", and the caller's controls
    /// come last: Armoury("Slot1") ends with "detail", "Slot1".
    /// </summary>
    private static void Armoury(params string[] controls) =>
        Match(["fight", "changeEquipBtn", "yijian", "changeEquipBtn", "detail", .. controls]);

    private static void AfterBout(PlayedGame game, params string[] controls)
    {
        // The wins are put on the server before the arena is opened, so that it has results to
        // tell on entry. One object stands in the list three times; a change to it changes all
        // three fights.
        game.OnServer(c =>
        {
            VelkMeleePVPFightRecord win = new()
            {
                isWin = true,
                score = 20,
                power = 3,
            };
            var record = MeleeRecord.Of(c);
            record.Untold = [win, win, win];
            record.Untold.ForEach(fight => MeleeSeason.Current(c).Add(c.Player.Id, fight));
            // The deed is counted three times here, once for each win in the list, in step with
            // the three entries added to the season.
            c.Did(Deed.Melee, record.Untold.Count);
            return record.HasRisen = true;
        });
        // Enter is not used here, because it would press away the very results that these sights
        // are to show. Without further controls the way stops at the first of them.
        Sight.Follow(["pvpLadder", "Melee", .. controls]);
        Frames(40);
    }

    private static void HoldBox(PlayedGame game)
    {
        AfterBout(game, "upgradeStretch", "ResultSure");
        Input.Press(PlaceOf(Find("DailyBox")!));
    }

    public override void Claim(SteadyPlayer player) => isDone = false;

    /// <summary>One whole bout, with the strongest whom the season allows, from the front and the back row in turn.</summary>
    public override bool Fight(SteadyPlayer player)
    {
        // Once isDone is set, later calls in the same visit return before any request is sent.
        if (isDone || !Features.Melee.IsOpen)
            return false;
        var season = Ask<VelkInitMeleePvpInfo>(player, "InitMeleePvp");
        var record = season.meleePvpInfo!;
        // The sixth fight of the day is the last that starts a bout: at a count of 5 the limits
        // are passed on, at 6 Choose gets null and returns an empty team, and the join below is
        // then not even asked for.
        var team = Choose(player, record.todayBattleCount < FightsADay ? season.meleePvpMode : null);
        isDone = team.Count == 0 || Ask<VelkMeleePVPJoinResp>(player, "MeleePVPJoin").status != Matched;
        if (isDone)
            return false;

        // Equipping follows the successful join and uses the same list of names that every fight
        // of the bout sends.
        Ask<VelkMeleePVPAutoEquipReq, VelkMeleePVPEquipInfo>(player, "MeleePVPAutoEquip", new() { wuJiangs = team });
        // The body is empty because FightOnce does the work; any status but Next ends the bout.
        while (FightOnce(player, team) == VelkEMeleePVPBattleendStatus.Next) { }
        // The record is asked for again, since the one above was fetched before the fights and the
        // daily reward may have become ready through them.
        if (Ask<VelkMeleePvpInfo>(player, "RefreshMeleePVP").rewardStatus == VelkMeleeDailyRewardProp.Ready)
            Session.VelkPlayerInfo.CopyFrom(Ask<VelkGetBattleRewardResp>(player, "GetBattleReward").playerInfo);
        return true;
    }

    /// <summary>
    /// Generals are sorted by strength and grouped by row, and each gets his rank within his row.
    /// Sorting by that rank is stable, so the rows alternate, beginning with the strongest man's.
    /// With A 90, B 80, C 70 in front, D 60, E 50 behind and four places, the team is A, D, B, E. A
    /// row that runs out leaves its places to the other.
    /// </summary>
    private static List<string> Choose(SteadyPlayer player, VelkMeleePvpMode? limits) =>
        limits == null
            ? []
            :
            [
                .. Ask<VelkMeleePVPEquipInfo>(player, "InitMeleePVPEquip")
                    .wuJiangs.Where(general =>
                        MeleePvpformationVelkUIManager.checkModeWujiang(Session.VelkGetWuJiang(general.name)!, limits)
                    )
                    .OrderByDescending(general => general.Fight)
                    .GroupBy(general => ActorTable.Number(general.name, "posType"), general => general.name)
                    .SelectMany(row => row.Index())
                    .OrderBy(entry => entry.Index)
                    .Take(limits.wuJiangCount)
                    .Select(entry => entry.Item),
            ];

    /// <summary>
    /// The fight is opened on the server, played out by player.Watch, and its result reported back.
    /// The reply carries the new player data, which is copied into the session before the next
    /// fight, and the status that steers the loop in Fight.
    /// </summary>
    private static int FightOnce(SteadyPlayer player, List<string> team)
    {
        var start = new VelkMeleeStartBattleReq { wuJiangs = team, wiseSkillIds = [.. Session.BattleFormation.wiseSkillIds] };
        var outcome = player.Watch(
            Ask<VelkMeleeStartBattleReq, VelkMeleeStartBattleResp>(player, "MeleeStartBattle", start).info!
        );
        var end = Ask<VelkMeleePvpBattleEndReq, VelkMeleePvpBattleEndResp>(
            player,
            "MeleePvpBattleEnd",
            new() { isWin = outcome.Won }
        );
        Session.VelkPlayerInfo.CopyFrom(end.playerInfo);
        return end.status;
    }

    /// <summary>
    /// For requests without a body, which go through MeleeRequests; the other overload sends its
    /// request object through the session.
    /// </summary>
    private static TReply Ask<TReply>(SteadyPlayer player, string name) =>
        player.Ask<TReply>(answer => MeleeRequests.Send(name, answer));

    private static TReply Ask<TRequest, TReply>(SteadyPlayer player, string name, TRequest request)
        where TRequest : class => player.Ask<TReply>(answer => Session.Send(name, request, answer));
}
