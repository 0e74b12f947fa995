/*
 * Plays the tower for the steady player and stages its windows for the tourist. Fight resets the
 * tower if it may, picks a team, and then either sweeps or hands the team to Climb, which fights
 * one battle and reports the fallen. The sights go through Climbing, Sweep or Fought, which first
 * put the server's tower into a known state and then walk to the window by its controls.
 */
using Banners.Client;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.RunWays;

namespace Banners.Game.Players;

internal sealed class TowerHabits : Habits
{
    private const string Tab = "TongTian",
        End = "ui_win_tongtianbattleend";

    /// <summary>
    /// Asked of the session at each use and not kept, so that what follows a reset or a sweep
    /// doesn't go by older figures.
    /// </summary>
    private static VelkTongTianInfo Tower => Session.VelkGetTongTianInfo();

    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_tongtian", game => Climbing(game)),
            new("ui_win_tongtian.swept", Sweep),
            new("ui_win_tongtiandetail", game => Climbing(game, "Fight")),
            new("ui_win_tongtianformation", game => Climbing(game, "Fight", "Formation")),
            new(End, game => Fought(game, wins: true)) { Staged = true },
            new(End + ".defeat", game => Fought(game, wins: false)) { Staged = true },
        ];

    /// <summary>Its own tab does nothing on it; a fight has tests of its own.</summary>
    public override IEnumerable<string> Avoided =>
        ["ui_win_tongtian/TongTian", "ui_win_tongtiandetail/TiaoZhan", "ui_win_tongtianformation/FightBtn"];

    /// <summary>He sweeps when he may, and otherwise climbs from the first floor until most of his team has fallen.</summary>
    public override bool Fight(SteadyPlayer player)
    {
        if (!Features.Tower.IsOpen)
            return false;
        if (Tower is { isStarted: true, todayCount: 0 })
            player.Do(() => Session.VelkResetTongTian(null, null));
        // Chosen only after the reset, because the lowest level allowed and the generals counted
        // as dead are read from the tower as it then stands.
        var team = BestOf(Tower.minWuJiangLevel, Tower.isDead);
        if (Tower.CanSaoDang)
            player.Do(() => Session.VelkTongTianSaoDang(null, null));
        else if (Tower is { CanFight: true, isGameOver: false } && IsWorthSending(team))
            Climb(player, team);
        else
            return false;
        return true;
    }

    private static void Climb(SteadyPlayer player, List<string> team)
    {
        var start = new VelkTongTianBattleReq { wuJiangs = team, wiseSkillIds = Session.BattleFormation.wiseSkillIds };
        var outcome = player.Battle("TongTianBattle", start);
        // Names only the fallen, and takes them from the end of the team: of five generals with
        // three survivors, the fourth and fifth are reported dead. With no survivors the whole
        // team is listed.
        var end = new VelkTongTianBattleEndReq
        {
            isWin = outcome.Won,
            wuJiangs =
            [
                .. team.Skip(outcome.Survivors).Select(name => new VelkTongTianResultWuJiang { name = name, isDead = true }),
            ],
        };
        player.Do(() => Session.VelkTongTianBattleEnd(end, null, null));
    }

    // ---- the tourist's ways ----

    public static void Climbing(PlayedGame game, params string[] controls)
    {
        Afresh(
            game,
            "tower",
            (c, run) =>
            {
                Battered(c, run, position: 5);
                EmptySoulBag(c);
                // Marks the second general of the guard on the run's floor as dead, so that the
                // enemy looks battered too. Past the last floor there is no guard, and the enemy
                // stays as it is.
                if (c.Shared<TowerGuards>($"tower/{c.Player.Id}").Floors.ElementAtOrDefault(run.Position) is { } guard)
                    run.Enemy[guard.Generals[1].Name] = new() { Name = guard.Generals[1].Name, Dead = true };
            }
        );
        Visit(Tab, controls);
    }

    private static void Sweep(PlayedGame game)
    {
        Afresh(
            game,
            "tower",
            (c, _) =>
            {
                // Counts the tower as passed up to today, so that the button which otherwise leads
                // to the fight sweeps here.
                c.Player.TowerPassedUntil = c.Today;
                EmptySoulBag(c);
            }
        );
        Visit(Tab, "Fight");
        PlayedGame.Frames(45);
    }

    /// <summary>With a full one he would be asked first.</summary>
    private static void EmptySoulBag(Call c) => c.Player.SoulBag.Souls.RemoveAll(soul => !soul.IsEssence);

    private static void Fought(PlayedGame game, bool wins)
    {
        // Walks only as far as the floor's details, where the challenge button is, and lets Decide
        // settle the outcome.
        Climbing(game, "Fight");
        Decide("TiaoZhan", wins, End);
    }
}
