/*
 * Carries a player through a bout of the melee. Join spends an entry, opens the bout and draws the
 * first opponent, whom ChangeOpponent can replace for silver. Start opens the fight, and End
 * counts it and either draws the next opponent or closes the bout. The running bout is kept in
 * _record.Bout, where null means none. Closing it moves its fights to _record.Untold, from which
 * Info reports them.
 */
using Banners.Messages;

namespace Banners.Server;

// An entry opens a bout: a few fights, each against another opponent, within a time.
internal sealed partial class Melee
{
    public const string StartRequest = "MeleeStartBattle";

    private const string Field = "scene_fair";

    /// <summary>Among so many who are nearest in score an opponent is drawn.</summary>
    private const int Neighbours = 20;

    // The numbers of the texts that tell why not.
    private const int NoEntry = 3,
        Closed = 4,
        StillInBout = 5;
    /// <summary>
    /// Each group belongs to one reply, so the same number means different things: 3 is NoEntry
    /// from Join, NobodyElse from ChangeOpponent and Barred from Start.
    /// </summary>
    private const int NoChangeLeft = 1,
        NoSilver = 2,
        NobodyElse = 3;
    private const int WrongSize = 2,
        Barred = 3,
        Twice = 4,
        NoBout = 7;

    /// <summary>
    /// Zero stands both for no bout and for one whose time is up. EndOverdueBout can treat them
    /// alike because EndBout does nothing without a bout.
    /// </summary>
    private long TimeLeft => _record.Bout is { } bout ? c.Until(bout.Ends) : 0;
    private VelkMeleePVPPlayerInfo? OpponentRecord =>
        _record.Bout is { } bout ? new MeleeEntrant(c, _season, bout.Opponent).Record() : null;

    /// <summary>One that has run out of time ends with the fights made.</summary>
    public void EndOverdueBout()
    {
        if (TimeLeft == 0)
            EndBout();
    }

    private void EndBout()
    {
        if (_record.Bout is not { } bout)
            return;
        // The fights have to be handed over before the bout is dropped, or its result could no
        // longer be told.
        _record.Untold = bout.Fights;
        _record.Bout = null;
    }

    public VelkMeleePVPJoinResp Join()
    {
        // A bout never outlasts its season: if ten minutes remain and a bout would take longer, it
        // gets the ten. Once the season has closed the end is already past, which the next step
        // reports as Closed.
        long ends = Math.Min(c.Now + c.Rules.Whole("meleeBoutMinutes") * 60_000L, _season.Closes);
        // The first reason that applies is the one told, so a running bout outranks a closed
        // season and a lack of entries.
        int status =
            _record.Bout != null ? StillInBout
            : c.Until(ends) == 0 ? Closed
            : _record.Entries.At(c.Now, EntryRule) < 1 ? NoEntry
            : InBout;
        if (status == InBout)
        {
            // Reached only when nothing stands against it, so a refusal costs no entry. Fights of
            // an earlier bout not yet told are dropped here.
            _record.Entries.Add(c.Now, EntryRule, -1);
            _record.Untold = [];
            _record.Bout = new() { Ends = ends };
            DrawOpponent(_record.Bout);
        }
        // The state goes by the bout and not by the answer: a player refused because he is still
        // in a bout gets its opponent and remaining time.
        return new()
        {
            status = status,
            meleePVPStatus = _record.Bout != null ? InBout : Idle,
            oppPlayerInfo = OpponentRecord,
            leaveFightTime = TimeLeft,
        };
    }

    private void DrawOpponent(MeleeBout bout)
    {
        // With a score of 100, others at 105, 90 and 130 are ranked in that order, by distance in
        // either direction. The player himself and those already met in this bout are left out.
        int score = Own.Score;
        var near = _season
            .Standings.Where(other => other.Id != c.Player.Id && !bout.Met.Contains(other.Id))
            .OrderBy(other => Math.Abs(other.Score - score))
            .Take(Neighbours);
        // Adding him to Met is all that is done to make him the opponent; it also keeps him from
        // being drawn again.
        bout.Met.Add(c.Random.AnyOf(near).Id);
    }

    public VelkMeleePVPRefreshOPPResp ChangeOpponent()
    {
        if (_record.Bout is not { } bout)
            return new() { status = NobodyElse };
        if (bout.Changes >= c.Rules.Whole("meleeChanges"))
            return new() { status = NoChangeLeft };
        // Payment is the last condition, so no silver is lost on a change refused for another
        // reason.
        if (!c.Take(Purse.Silver, c.Rules.Whole("meleeChangePrice")))
            return new() { status = NoSilver };
        bout.Changes++;
        DrawOpponent(bout);
        return new()
        {
            oppPlayerInfo = OpponentRecord,
            playerInfo = c.PlayerInfo(),
            refreshCount = bout.Changes,
        };
    }

    public VelkMeleeStartBattleResp Start(VelkMeleeStartBattleReq request)
    {
        if (_record.Bout is not { } bout)
            return new() { status = NoBout };
        // Empty names are vacant places, and must go before the size and the duplicates are
        // checked.
        var names = request.wuJiangs.FindAll(name => name != "");
        if (names.Count == 0 || names.Count > _season.Limits.wuJiangCount)
            return new() { status = WrongSize };
        if (names.Distinct().Count() < names.Count)
            return new() { status = Twice };
        // Barred covers both a team that he cannot field and a general whom this season does not
        // admit.
        if (c.TeamOf(names, request.wiseSkillIds) is not { } team || !names.TrueForAll(_season.Allows))
            return new() { status = Barred };

        // Saved only after all checks have passed.
        c.SaveTeam(MeleeFeature.Key, team);
        var enemy = new MeleeEntrant(c, _season, bout.Opponent).Side;
        return new()
        {
            info = c.StartBattle(
                new(StartRequest, bout.Opponent, BattleMode.Tower, c.Rules.Map(Field), MeleeArmoury.Of(c).Side(team), enemy)
            ),
        };
    }

    /// <summary>A fight that began in time counts after the end of its bout, but not after that of its season.</summary>
    public VelkMeleePvpBattleEndResp End(bool won)
    {
        var bout = _record.Bout;
        var outcome = c.EndBattle(StartRequest, new(won) { Target = bout?.Opponent ?? "" });
        // The battle has been ended by now, so one refused here cannot be handed in again. A
        // missing outcome passes this test, since comparing with null gives false.
        if (!_season.IsOpen || outcome?.Battle.Started < c.Realm.StartOf(_season.FirstDay))
            return Ended(new(), VelkEMeleePVPBattleendStatus.TimeInvalid);

        // Without an outcome an empty record is sent and the bout goes on with the same opponent.
        var fight = outcome == null ? new() : Count(bout!, outcome.Won);
        // Count may have closed the bout after its last fight; this closes one whose time ran out
        // during the fight.
        EndOverdueBout();
        return Ended(fight, _record.Bout == null ? VelkEMeleePVPBattleendStatus.GameOver : VelkEMeleePVPBattleendStatus.Next);
    }

    private VelkMeleePvpBattleEndResp Ended(VelkMeleePVPFightRecord fight, int status) =>
        new()
        {
            record = fight,
            status = status,
            playerInfo = c.PlayerInfo(),
        };

    private VelkMeleePVPFightRecord Count(MeleeBout bout, bool won)
    {
        var fight = new VelkMeleePVPFightRecord
        {
            isWin = won,
            score = c.Rules.Whole(won ? "meleeWinScore" : "meleeLossScore"),
            power = won ? c.Rules.Whole("meleeWinStamina") : 0,
        };
        // Has to be read before the fight is added, because Own looks the standing up again each
        // time.
        int grade = Own.Grade;
        _season.Add(c.Player.Id, fight);
        _record.UnpaidSeason = _season.FirstDay;
        // An earlier rise that has not been told yet is kept, even if this fight brings none.
        _record.HasRisen |= Own.Grade > grade;
        if (Own.Grade > grade && Own.Grade == _season.TopGrade)
            c.Proclaim("melee", c.Player.NickName);
        c.Give(Purse.Stamina, fight.power);
        c.Did(Deed.Melee);

        // With five fights to a bout, the fourth still draws an opponent and the fifth ends it.
        bout.Fights.Add(fight);
        if (bout.Fights.Count < c.Rules.Whole("meleeBoutFights"))
            DrawOpponent(bout);
        else
            EndBout();
        return fight;
    }
}
