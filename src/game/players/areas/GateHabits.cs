/*
 * Fights through a row of gates with the player's best team and stages those screens for a tour.
 * Fight asks for the current state, battles at the current gate and reports the result; after a
 * loss it resets the run and waits until the player has grown. Claim collects the reward for the
 * gates passed. The tour prepares a run of its own through Afresh, and AtThePass, LinedUp and Won
 * build on one another, each going a step further.
 */
using Banners.Client;
using Banners.Messages;
using static Banners.Game.Players.RunWays;

namespace Banners.Game.Players;

internal sealed class GateHabits : Habits
{
    private const string Tab = "GuoGuan",
        End = "ui_win_GuoGuanBattleEnd";

    /// <summary>After a loss he comes back when he is so much stronger.</summary>
    private const double Growth = 1.03;

    /// <summary>
    /// The top fight at the last loss. It starts at 0, so nothing holds back the first attempt, and
    /// a victory leaves it as it is.
    /// </summary>
    private int lostWith;

    private static bool IsOpen => Features.Gates.IsOpen;

    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_GuoGuan", game => AtThePass(game)),
            new("ui_win_GuoGuan.chest", game => AtThePass(game, "Gift")),
            new("ui_win_rankreward.passes", game => AtThePass(game, "GiftReward")),
            new("ui_win_GuoGuanDetail", game => AtThePass(game, "TiaoZhan")),
            new("ui_win_GuoGuanFormation", game => AtThePass(game, "TiaoZhan", "TiaoZhan")),
            new(End, Won) { Staged = true },
        ];

    /// <summary>The map itself only shuts the chest's panel, its own tab does nothing, and a fight has tests of its own.</summary>
    public override IEnumerable<string> Avoided =>
        ["ui_win_GuoGuan/Ditu", "ui_win_GuoGuan/GuoGuan", "ui_win_GuoGuanFormation/FightBtn"];

    public override void Claim(SteadyPlayer player)
    {
        // The conditions run from left to right, so the server is asked only when the mode is open
        // and the reward still waits. A run that has passed no gate, with current at 0, claims
        // nothing.
        if (
            IsOpen
            && !Session.VelkPlayerInfo.guoGuanRewarded
            && player.Ask<VelkGuoGuanInfo>(Session.VelkCheckGuoGuanInfo).current > 0
        )
            player.Ask<VelkRewardGuoGuanResp>(Session.VelkGuoGuanReward);
    }

    /// <summary>He sends his best five only, and regroups when they have failed.</summary>
    public override bool Fight(SteadyPlayer player)
    {
        // After a loss at 10000 he stays away until his top fight reaches 10300.
        if (!IsOpen || Session.VelkTopFight < lostWith * Growth)
            return false;
        var gates = player.Ask<VelkGuoGuanInfo>(Session.VelkCheckGuoGuanInfo);
        var team = BestOf(gates.minWuJiangLevel, gates.isDead);
        // There is no fight without a team, nor when no gate bears the current number.
        if (team.Count == 0 || !gates.guanQias.Exists(gate => gate.GuanQia == gates.current))
            return false;
        var start = new VelkGuoGuanBattleReq { wuJiangs = team, wiseSkillIds = Session.BattleFormation.wiseSkillIds };
        bool won = player.Battle("GuoGuanBattle", start).Won;
        // The result is reported before the reset below, so the server closes this battle before
        // it begins the run anew.
        player.Ask<VelkGuoGuanBattleEndResp>(then => Session.VelkGuoGuanBattleEnd(new() { isWin = won }, then));
        if (!won)
        {
            // Noted only after a loss; the next call compares the top fight with it.
            lostWith = Session.VelkTopFight;
            player.Ask<VelkGuoGuanInfo>(Session.VelkResetGuoGuan);
        }
        return true;
    }

    // ---- the tourist's ways ----

    private static void AtThePass(PlayedGame game, params string[] controls)
    {
        Afresh(
            game,
            "gates",
            (c, run) =>
            {
                // Battered goes first, and the state of two wardens is then set on top: one dead,
                // one wounded. The row "2" of the rules must match the position, or the names
                // would belong to another gate.
                Battered(c, run, position: 2);
                var wardens = c.Rules.Data["srv_gate"]["2"].GoodsIn("wardens");
                run.Enemy[wardens[0].Name] = new() { Dead = true };
                run.Enemy[wardens[1].Name] = new() { LifeLost = 6000, Rage = 60 };
            }
        );
        Visit(Tab, controls);
    }

    /// <summary>
    /// The first press opens the gate's details and the second the formation, where the line-up can
    /// be filled.
    /// </summary>
    public static void LinedUp(PlayedGame game)
    {
        AtThePass(game, "TiaoZhan", "TiaoZhan");
        FillLineUp<TongTianWuJiangEx>();
    }

    /// <summary>
    /// The line-up must be filled before the fight button is pressed.
    /// </summary>
    private static void Won(PlayedGame game)
    {
        LinedUp(game);
        Decide("FightBtn", wins: true, End);
    }
}
