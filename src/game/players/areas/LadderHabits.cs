/*
 * Plays the ranked ladder in two ways. For the tour of windows, each entry of Sights sets up what
 * its window needs, through Arrange on the server or by playing a staged battle, and then presses
 * its way there. For the steady player, Fight asks for opponents, picks one, plays the battle and
 * reports the result, all through Session and without touching a window.
 */
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

internal sealed class LadderHabits : Habits
{
    /// <summary>He takes the highest opponent who shows no more than this share of his own power.</summary>
    private const double Daring = 1;

    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_pvp", "pvpLadder"),
            new("ui_win_pvp.spent", game => Enter(game, Spend)),
            new("ui_win_pvp.resting", game => Enter(game, c => Fight(c, won: false))),
            new("ui_win_pvpdetail", "pvpLadder", "Opponent"),
            new("ui_win_rankreward.ladder", "pvpLadder", "Reward"),
            new("ui_win_fightrecord", game => Enter(game, Suffer, "FightRecord")),
            new("ui_win_hurtinfo", game => Enter(game, Suffer, "FightRecord", "Report")),
            new("ui_win_pvphostilitydetail", game => Enter(game, Suffer, "FightRecord", "Revenge")),
            new("ui_win_pvpbattle", _ => Challenge(toItsEnd: false)) { Staged = true },
            new("ui_win_pvpbattleend", _ => Challenge(toItsEnd: true)) { Staged = true },
        ];

    // The arena's own tab does nothing in it.
    public override IEnumerable<string> Avoided => ["ui_win_pvp/PVP"];

    /// <summary>
    /// The server state is arranged before the ladder opens, so the window is reached with the new
    /// state already in place.
    /// </summary>
    private static void Enter(PlayedGame game, Action<Call> arrange, params string[] controls)
    {
        game.Arrange(arrange);
        Sight.Follow(["pvpLadder", .. controls]);
    }

    private static void Spend(Call c)
    {
        var attempts = new RankedArena(c, LadderFeature.Key).Attempts;
        attempts.Use(attempts.Left);
    }

    /// <summary>
    /// The opponent is the one on offer with the lowest PlaceOf value; an empty offer would give
    /// null here despite the exclamation mark.
    /// </summary>
    private static void Fight(Call c, bool won)
    {
        var arena = new RankedArena(c, LadderFeature.Key);
        arena.Finish(arena.Offer().MinBy(arena.PlaceOf)!, won, []);
    }

    /// <summary>A rival has just beaten his defence.</summary>
    private static void Suffer(Call c)
    {
        var rival = c.Other(Rivals.Id(60))!;
        var hurts = UnwatchedFights.Hurts(c.Random, rival, rival.BattleFormation(), c, c.BattleFormation(), won: true);
        FightLog.Write(rival, c, LadderFeature.Key, new(true, [hurts]), (4, 4), c.Now);
    }

    /// <summary>
    /// Without toItsEnd it stops 170 frames into the battle window; with it, it waits until the end
    /// window has come and settled.
    /// </summary>
    private static void Challenge(bool toItsEnd)
    {
        Sight.Follow("pvpLadder", "Opponent", "Card1", "TiaoZhan");
        Press("FightBtn");
        Until(() => Current == "ui_win_pvpbattle");
        Frames(170);
        if (!toItsEnd)
            return;
        Until(() => Current == "ui_win_pvpbattleend");
        Settle();
    }

    public override bool Fight(SteadyPlayer player)
    {
        if (!Session.VelkHasPVP)
            return false;
        var team = Session.BattleFormation;
        var offered = player
            .Ask<VelkPVPOppResp>(answer => Session.VelkCheckOpponent(3, answer, null))
            .opponents.OrderBy(row => row.rank)
            .Select(row => row.playerBaseInfo!)
            .ToList();
        // The list is in rank order, so Find returns the best-ranked opponent within his power.
        // With a power of 1000 and offers of 1500, 1200, 900 and 700 he takes the 900; if all
        // exceed 1000, he takes the weakest.
        var opponent = offered.Find(lord => lord.fight <= Daring * Session.FormationFight) ?? offered.MinBy(lord => lord.fight)!;
        var start = new VelkStartPVPReq
        {
            oppId = opponent.playerID,
            wuJiangs = [.. team.wuJiangs],
            wiseskillIds = [.. team.wiseSkillIds],
        };
        bool won = player.Battle("PVPBattle", start).Won;
        player.Do(() => Session.VelkPVPBattleEnd(opponent.playerID, opponent.playerName, won, new(), null, null));
        return true;
    }
}
