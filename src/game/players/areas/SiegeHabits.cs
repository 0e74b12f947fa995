/*
 * Plays the endless siege in two ways. Fight takes one turn for the steady player through session
 * calls: it restarts the day's run if it may, then charges, sweeps or storms a city. Sights lists
 * the siege's windows with the clicks that lead to them, and those ways build on one another:
 * Marching prepares a run and opens the tab, LinedUp fills the team, and Fought settles the
 * battle. Both halves read the session's siege state through Siege.
 */
using Banners.Client;
using Banners.Messages;
using static Banners.Game.Players.RunWays;

namespace Banners.Game.Players;

internal sealed class SiegeHabits : Habits
{
    private const string Tab = "LiLian",
        End = "ui_win_alwaysattackbattleend";

    /// <summary>A city costs those who survive it about a tenth of their life.</summary>
    private const int CitiesInALife = 10;

    /// <summary>
    /// Read from the session at each use, so the checks in Fight see what a restart has just
    /// changed.
    /// </summary>
    private static VelkAlwaysAttackInfo Siege => Session.VelkAlwaysAttackInfo;

    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_alwaysattack", game => Marching(game)),
            new("ui_win_alwaysattackdaguandetail", OpenCity),
            new("ui_win_alwaysAttackformation", game => Marching(game, "Fight")),
            new("ui_win_alwaysattacksaodang", Charge),
            new(End, game => Fought(game, wins: true)) { Staged = true },
            new(End + ".defeat", game => Fought(game, wins: false)) { Staged = true },
        ];

    /// <summary>Its own tab does nothing on it; a fight has tests of its own.</summary>
    public override IEnumerable<string> Avoided => ["ui_win_alwaysattack/LiLian", "ui_win_alwaysAttackformation/FightBtn"];

    /// <summary>He sweeps or charges when he may, and marches on until most of his team has fallen.</summary>
    public override bool Fight(SteadyPlayer player)
    {
        if (!Features.Endless.IsOpen)
            return false;
        // This must come before the team is picked, since the level limit and the Can flags below
        // are read after it.
        if (Siege is { CanRestart: true, todayCount: 0 })
            player.Do(() => Session.VelkAlwaysAttackRestart(null, null));
        // An empty answer means the general may go; a name that gets any text back is left out.
        var team = BestOf(Siege.minWuJiangLevel, name => Session.VelkalwaysAttackWuJiangName(name) == "");
        // At most one of these is done per call, the charge first and the fight last. False tells
        // the caller that nothing was left to do here.
        if (Siege.CanChongFeng)
            player.Do(() => Session.VelkAlwaysAttackChongFeng(null, null));
        else if (Siege.CanSaoDang)
            player.Do(() => Session.VelkAlwaysAttackSaoDang(null, null));
        else if (Siege.CanFight && IsWorthSending(team))
            Storm(player, team);
        else
            return false;
        return true;
    }

    private static void Storm(SteadyPlayer player, List<string> team)
    {
        var start = new VelkAlwaysAttackBattleReq { wuJiangs = team, wiseSkillIds = Session.BattleFormation.wiseSkillIds };
        var outcome = player.Battle("AlwaysAttackBattle", start);
        // The outcome gives only a number of survivors, so the deaths fall on the end of the team:
        // with five sent and three survivors, places 0 to 2 live and places 3 and 4 are reported
        // dead.
        var end = new VelkAlwaysAttackBattleEndReq
        {
            isWin = outcome.Won,
            killItems = outcome.KillsOf(team),
            wuJiangs = [.. team.Select((name, place) => Fate(name, isDead: place >= outcome.Survivors))],
        };
        player.Do(() => Session.VelkAlwaysAttackBattleEnd(end, null, null));
    }

    /// <summary>
    /// The loss is a running total: a tenth of the life still left is added to what was lost
    /// before. With 1000 life and 200 lost, it becomes 200 + 800 / 10 = 280, and 352 after the next
    /// city. The division drops fractions, so with fewer than ten points left nothing is added.
    /// </summary>
    private static VelkAlwaysAttackResultWuJiang Fate(string name, bool isDead)
    {
        int life = Session.VelkGetWuJiang(name)!.life;
        int lost = Session.alwaysAttackCache.bloodWuJiangs.GetValueOrDefault(name)?.bloodLoss ?? 0;
        return new()
        {
            name = name,
            isDead = isDead,
            bloodLoss = lost + (life - lost) / CitiesInALife,
        };
    }

    // ---- the tourist's ways ----

    private static void Marching(PlayedGame game, params string[] controls)
    {
        Afresh(game, "endless", (c, run) => Battered(c, run, position: 3));
        Visit(Tab, controls);
    }

    /// <summary>
    /// The current city's number serves as an index into the city items on screen, so the tab must
    /// be open first and the items must come in the order of the cities.
    /// </summary>
    private static void OpenCity(PlayedGame game)
    {
        Marching(game);
        var cities = UIController.instance.uiManager!.Object.GetBelow<VelkAlwaysAttackDaGuanPropItem>();
        PlayedGame.Click(PlayedGame.PlaceOf(cities[Siege.currentDaGuan].Object));
        PlayedGame.Settle();
    }

    private static void Charge(PlayedGame game)
    {
        Afresh(game, "endless", (c, _) => c.Player.MostCities = 7);
        Visit(Tab, "Fight");
    }

    public static void LinedUp(PlayedGame game)
    {
        Marching(game, "Fight");
        FillLineUp<AlwaysAttackWuJiangEx>();
    }

    /// <summary>
    /// Victory and defeat end in the same window; only the flag handed to Decide tells the two
    /// sights apart.
    /// </summary>
    private static void Fought(PlayedGame game, bool wins)
    {
        LinedUp(game);
        Decide("FightBtn", wins, End);
    }
}
