/*
 * Fights the Demon King and the limited boss for a steady player, and leads the tourist to their
 * windows. Fight takes on one boss at a time and reports the damage done to the session. The
 * sights are built in layers: AtTheAltar and AtTheLair make the boss available and open his
 * window, Charge starts the fight from there, and FightOut lets its time run out to reach the
 * closing window.
 */
using Banners.Client;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

/// <summary>The Demon King and the boss of the hour.</summary>
internal sealed class BossHabits : Habits
{
    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_mowang", game => AtTheAltar(game)),
            new("ui_win_mowang.blessed", Blessed),
            new("ui_win_battle.demon", game => Charge(game, AtTheAltar, "ui_win_battle")) { Staged = true },
            new("ui_win_mowangbattleend", game => FightOut(game, AtTheAltar, "ui_win_mowangbattleend")) { Staged = true },
            new("ui_win_limitboss", game => AtTheLair(game)),
            new("ui_win_limitbossformation", game => AtTheLair(game, "Fight")),
            new("ui_win_limitbossbattle", game => Charge(game, AtTheLair, "ui_win_limitbossbattle")) { Staged = true },
            new("ui_win_limitbossbattleend", game => FightOut(game, AtTheLair, "ui_win_limitbossbattleend")) { Staged = true },
        ];

    public override IEnumerable<string> Avoided => ["ui_win_limitbossformation/FightBtn", "ui_win_mowang/MoWang"];

    /// <summary>
    /// The limited boss gets his turn only when there was no fight with the Demon King, so one call
    /// is one fight at most. False means that neither could be fought.
    /// </summary>
    public override bool Fight(SteadyPlayer player) => FightDemon(player) || FightLimited(player);

    private static bool FightDemon(SteadyPlayer player)
    {
        if (!Session.VelkHasMoWang)
            return false;
        var team = Session.BattleFormation;
        int hurt = player
            .Battle(
                "startMoWang",
                new VelkStartMoWangReq { wuJiangs = [.. team.wuJiangs], wiseSkillIds = [.. team.wiseSkillIds] }
            )
            .Hurt;
        player.Do(() => Session.VelkMoWangBattleEnd(hurt, null, null));
        return true;
    }

    private static bool FightLimited(SteadyPlayer player)
    {
        var boss = Session.VelkGetLimitBossResp();
        if (!boss.VelkTimesUp() || boss.leaveCount == 0)
            return false;
        // The boss sets how many generals may come; the strongest are taken, or all of them if
        // there are fewer.
        int hurt = player.Battle("startLimitBoss", new VelkStartLimitBossReq { wuJiangs = Strongest(boss.maxWuJiangCount) }).Hurt;
        player.Do(() => Session.VelkLimitBossBattleEnd(hurt, null, null));
        return true;
    }

    private static List<string> Strongest(int count) =>
        [.. Session.VelkGetAllWuJiangs().OrderByDescending(general => general.Fight).Take(count).Select(general => general.name)];

    // ---- the tourist's ways ----

    public static void AtTheAltar(PlayedGame game, params string[] controls)
    {
        // Forgets the attempts already made, so that the altar can be visited again with the same
        // account.
        game.Arrange(c => c.Player.Attempts.Counts.Remove("worldboss"));
        StageModeHabits.ToMode("MoWang", controls);
    }

    private static void Blessed(PlayedGame game)
    {
        game.Arrange(c => c.Player.Blessings = new() { Attack = 18, Life = 25 });
        AtTheAltar(game);
    }

    /// <summary>Waits for a day on which the boss for ten generals is there.</summary>
    public static void AtTheLair(PlayedGame game, params string[] controls)
    {
        // Looks through one whole round of the calendar from today. A run that begins in three
        // days gives 3, and so many days are skipped; one that has already begun gives 0 or less,
        // and nothing is skipped.
        int days = game.OnServer(c =>
            c.Runs(new(c.Today, c.Today + Calendar.Round), Occasion.LimitedBoss)
                .First(run => run.Variant == "wujiang_bosslvbu")
                .Days.First - c.Today
        );
        if (days > 0)
            game.Skip(TimeSpan.FromDays(days));
        // Only after the days have been skipped, so that the attempts are clear on the day of the
        // fight itself. The team is saved under the boss's own variant, ready for his formation
        // window.
        game.Arrange(c =>
        {
            c.Player.Attempts.Counts.Remove("limitboss");
            c.SaveTeam("startLimitBoss/wujiang_bosslvbu", new() { Generals = Strongest(10) });
        });
        // The main screen looks for him once a second, and a new day brings news of its own.
        Frames(35);
        new Walker(game).GoHome();
        Sight.Follow(["LimitBoss", .. controls]);
    }

    /// <summary>
    /// Fits both AtTheAltar and AtTheLair, so that Charge and FightOut can serve either boss and
    /// add the button to press.
    /// </summary>
    public delegate void Way(PlayedGame game, params string[] controls);

    private static void Charge(PlayedGame game, Way way, string window)
    {
        way(game, "Fight");
        Press("FightBtn");
        Watch(window);
    }

    /// <summary>Until the fight in that window is well under way.</summary>
    public static void Watch(string window)
    {
        Until(() => Current == window && LevelBehaviour.instance.IsGaming, $"the fight comes to {window}");
        Frames(210);
    }

    private static void FightOut(PlayedGame game, Way way, string end)
    {
        // The Demon King is fought in the common battle window and the limited boss in one of his
        // own, so the window to wait for follows from the one at the end. Charge returns when the
        // fight is well under way; only then is there something to time out.
        Charge(game, way, end == "ui_win_mowangbattleend" ? "ui_win_battle" : "ui_win_limitbossbattle");
        LevelBehaviour.instance.TimeOut();
        Until(() => Current == end);
        // The numbers count up.
        Frames(70);
    }
}
