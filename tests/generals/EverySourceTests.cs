/*
 * Raises one general through every listed source of strength and checks that window, battle and
 * ranking show the same figures. The steps are taken on the server, where TakeAllSteps demands
 * that each one raises his power. After each source his window is opened, ShownTotals is compared
 * with TotalsOf for a fighter built from the same state, and his power with the ranking. Gains are
 * never taken back, so later sources are tested on top of all earlier ones. The window is closed
 * after each round, because it reads the new state only when it opens.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Generals;

/// <summary>One general is given every source of strength, a step at a time, with his window open.</summary>
public sealed class EverySourceTests
{
    /// <param name="Step">Takes the step of this number, from 0 on.</param>
    private sealed record Source(string Name, int Steps, Action<Call, GeneralState, int> Step);

    /// <summary>
    /// The order fixes the place of each book in the general's list, which Study relies on.
    /// </summary>
    private static readonly string[] books = ["szbf", "bsessj", "tpys", "sllt", "qns", "mdxs", "yj"];

    /// <summary>Whoever builds another source adds it here.</summary>
    private static readonly Source[] sources =
    [
        new("level", 59, (_, general, _) => general.Level++),
        new("stars", 4, (_, general, _) => general.Star++),
        new("gear levels", 3 * 59, (_, general, step) => general.Equipment[step % 3].Level++),
        new("gear breaks", 3 * 10, (_, general, step) => general.Equipment[step % 3].BreakLevel++),
        new("skills", 3 * 49, (_, general, step) => general.Skills[step % 3].Level++),
        new("kill rank", 10, (_, general, _) => general.KillRank++),
        new("destinies", 3 * 7, Deepen),
        new("books", 7 * 20, Study),
        new("faction talent", 10, (_, general, _) => general.Talent++),
        new(
            "fight souls",
            5,
            (_, general, step) =>
                general.Souls.Add(
                    new()
                    {
                        Id = 1000 + step,
                        Type = step + 1,
                        Star = 4,
                        Slot = step,
                        Eaten = 900,
                    }
                )
        ),
        new("horse", 60, Ride),
        new("sworn bond", 50, (_, general, _) => general.Bond.Level++),
        new("awakening", 8, Kindle),
        new("exclusive weapon", 3, (_, general, _) => (general.Weapon ??= new()).Level++),
    ];

    /// <summary>
    /// Looked up anew at each use, since every round opens the window again. The cast fails while
    /// another window is the current one.
    /// </summary>
    private static wujiangdetailVelkUIManager Hall => (wujiangdetailVelkUIManager)UIController.instance.uiManager!;

    /// <summary>
    /// Goes round the destinies and raises each by one level a round. With three of them, step 4
    /// sets the second to 1 + 4 / 3 = 2, and step 20 sets the third to 7.
    /// </summary>
    private static void Deepen(Call c, GeneralState general, int step)
    {
        var destinies = c.Rules.Destinies[general.Name].ToList();
        var destiny = destinies[step % destinies.Count];
        // A destiny joins several generals, so those the player does not own yet are given to him
        // first.
        c.Give(destiny.Members.Where(member => c.Player.General(member) == null).Select(member => new Goods(member, 1)));
        c.Player.DestinyLevels[destiny.Id] = 1 + step / destinies.Count;
    }

    /// <summary>
    /// The first seven steps each add a book and raise it at once; later steps go round the same
    /// seven until each has had 20 levels. The general must start without books, or the positions
    /// would not match.
    /// </summary>
    private static void Study(Call c, GeneralState general, int step)
    {
        if (step < books.Length)
            general.Books.Add(new() { Kind = books[step] });
        general.Books[step % books.Length].Level++;
    }

    private static void Ride(Call c, GeneralState general, int step)
    {
        if (step == 0)
        {
            // Creating the horse puts it in the stable, so the next line empties that, and the
            // horse exists only under its rider.
            c.Player.Stable.Ridden[general.Name] = Horse.Add(c, "horse_dawan").State;
            c.Player.Stable.Horses.Clear();
        }
        // Set from the step and not counted up: step 0 gives level 1 and step 59 gives level 60.
        c.Player.Stable.Ridden[general.Name].Level = step + 1;
    }

    /// <summary>
    /// The awakening is the same at every step, so from the second on the gain comes from the lamp
    /// alone.
    /// </summary>
    private static void Kindle(Call c, GeneralState general, int step)
    {
        general.Awakening = 1;
        general.Lamps++;
    }

    [Theory]
    [InlineData("wujiang_zhaoyun")]
    [InlineData("wujiang_zhouyu")]
    public void Every_step_shows_a_gain_and_window_battle_and_ranking_agree(string name)
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day1 });
        Enter();
        // Leaves him as the only general, alone in the formation and without destinies, so that no
        // strength from the save mixes in.
        game.Arrange(c =>
        {
            c.Player.Level = c.Rules.MaxLevel;
            c.Player.Generals = [GeneralState.New(name, 3)];
            c.Player.Formation = [name];
            c.Player.DestinyLevels.Clear();
        });
        new Walker(game).GoHome();
        foreach (var source in sources)
        {
            game.Arrange(c => TakeAllSteps(c, c.Owned(name), source));
            // The window asks for what the forge has made when it opens.
            Sight.Follow("WuJiang", "wujiangdetailBtn");
            // Builds the fighter as a battle would, from the general's name alone.
            var fighter = game.OnServer(c => Side.Of(c, new() { Generals = [name] }).Fighters.Single().data);
            // The source's name stands on both sides so that a failure tells which source was the
            // last one added.
            Assert.Equal((source.Name, TotalsOf(fighter)), (source.Name, ShownTotals()));
            long ranked = game.OnServer(c => Leaderboards.ByPower(c).Of(c.Player.Id)!.Value);
            Assert.Equal((source.Name, $"{ranked}"), (source.Name, Hall.values.detail_fight.Text));
            Sight.Follow("CloseBtn");
        }
    }

    private static void TakeAllSteps(Call c, GeneralState general, Source source)
    {
        for (int step = 0; step < source.Steps; step++)
        {
            // Read before the step, because the step changes this same general.
            int before = c.Stats(general).Power;
            source.Step(c, general, step);
            Assert.True(c.Stats(general).Power > before, $"Step {step} of {source.Name} shows no gain.");
        }
    }

    /// <summary>
    /// The order must match that of ShownTotals, since the two texts are compared as a whole. Both
    /// kinds of damage are added up because the window has a single figure for attack.
    /// </summary>
    private static string TotalsOf(FightData fighter) =>
        string.Join(
            ' ',
            fighter.totalLife,
            fighter.normalDamage + fighter.magicDamage,
            fighter.normalDefense,
            fighter.magicDefense,
            fighter.hitRate,
            fighter.dodgeRate,
            fighter.critRate,
            fighter.antiCritRate
        );

    /// <summary>
    /// Reads the labels as the player sees them, so rounding and formatting are tested too.
    /// </summary>
    private static string ShownTotals()
    {
        Label[] ratings =
        [
            Hall.values.totalNormalDefenseL,
            Hall.values.totalMagicDefenseL,
            Hall.values.totalHitL,
            Hall.values.totalDodgeL,
            Hall.values.totalCritL,
            Hall.values.totalDeCritL,
        ];
        // A battle knows no bonus on plain blows: there it is part of the attack.
        float blows =
            1
            + float.Parse(Hall.breakdown.book_normalhurt.Text.TrimEnd('%'), System.Globalization.CultureInfo.InvariantCulture)
                / 100;
        // The attack is raised by the bonus and rounded to a whole number, as the battle has it:
        // 1000 with a bonus of 10% becomes 1100.
        return string.Join(
            ' ',
            [
                Hall.values.totalLifeL.Text,
                $"{Math.Round(int.Parse(Hall.values.totalHurtL.Text) * (double)blows)}",
                .. ratings.Select(label => label.Text),
            ]
        );
    }
}
