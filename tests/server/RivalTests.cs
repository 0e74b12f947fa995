/*
 * Checks the 200 rivals, the leaderboards and rankings that they share with players, the places
 * won in fights, and the fights that nobody watches. A test reads the realm through Ask, changes
 * it through Do and lets time go by with PassDays, so the order of these calls is part of what it
 * checks. The rules for unwatched fights are also tried alone, with a seeded Random that makes
 * each run the same.
 */
using Banners.Messages;
using Banners.Server;

namespace Banners.Tests.Server;

public sealed class RivalTests : RealRealm
{
    [Fact]
    public void Rivals_spread_from_the_weakest_to_the_mark_and_follow_the_player()
    {
        // The best stands out from the rest.
        const double Best = 1.25;
        var first = Ask(Rivals.All);
        Assert.Equal(Enumerable.Range(1, 200).Select(Rivals.Id), first.Select(rival => rival.Id));
        // The list runs from the strongest to the weakest. As 15.0 is a double, it is a tolerance;
        // an int there would mean decimal places.
        Assert.Equal(3000, first[^1].Power, 15.0);
        Assert.Equal(Best * 1.01 * Ask(c => c.Rules.Level(8).Par + c.BestPower()), first[0].Power, 15.0);
        string Who() =>
            Ask(c =>
                c.Other(Rivals.Id(7))!.Player is var p
                    ? $"{p.NickName} {p.Head} {string.Join(' ', p.Formation)} {p.LegionId}"
                    : ""
            );
        // A legion set by hand is part of what Who reads, so a rival dealt anew after the month or
        // the level-up would show.
        Do(c => c.Other(Rivals.Id(7))!.Player.LegionId = 3);
        string who = Who();

        // A month away changes nothing; a level-up does.
        PassDays(30);
        Assert.Equal(first, Ask(Rivals.All));
        Do(c => c.Give(Purse.PlayerExp, Cap.Most));
        var later = Ask(Rivals.All);
        Assert.Equal(Ask(c => (c.Rules.Level(60).Par + c.BestPower()) / 2 * 1.08 * 1.01 * Best), later[0].Power, 15.0);
        Assert.Equal((who, 8, true), (Who(), later[^1].Level, later[0].Level > 40));

        Do(c =>
        {
            foreach (var row in later)
            {
                var rival = c.Other(row.Id)!;
                var teams = Enumerable.Range(1, 3).Select(number => rival.SavedTeam(Rivals.TeamKey(number))).ToList();
                // A general who stood in two of the three teams would count once and bring the
                // number below 15.
                Assert.Equal(15, teams.SelectMany(team => team.Generals).Distinct().Count());
                Assert.Equal(row.Power, rival.Card(teams[0]).fight);
                Assert.Contains(rival.Player.Head, teams[0].Generals);
                Assert.DoesNotContain(rival.Player.NickName, char.IsDigit);
            }
            var top = c.Other(later[0].Id)!;
            // The listed power includes the fight rate, so it is divided out first: 10000 at a
            // rate of 0.25 leaves 8000, which the fighters' sum must meet within 600.
            Assert.Equal(
                later[0].Power / (1 + top.FightRate()),
                Side.Of(top, top.BattleFormation()).Fighters.Sum(fighter => Fighters.Power(fighter.data)),
                later[0].Power * 0.06
            );
        });
    }

    [Fact]
    public async Task Leaderboards_hold_everybody_as_he_is_now_and_are_read_by_an_index()
    {
        var twin = await Join("second");
        Assert.Equal(
            (201, 202),
            Ask(c => (Leaderboards.ByPower(c).Of(c.Player.Id)!.Rank, Leaderboards.ByPower(c).Of(twin.PlayerId)!.Rank))
        );
        var rows = Ask(c =>
        {
            // The level is raised and the board read in one action, so the board must already
            // count a change made in that same action.
            c.Other(twin.PlayerId)!.Player.Level = 59;
            return Leaderboards.ByLevel(c).Rows(int.MaxValue);
        });
        Assert.Equal(
            (50, "second", 59, Rivals.Id(1)),
            (rows.Count, rows[0].playerBaseInfo.playerName, rows[0].val, rows[1].playerBaseInfo.playerID)
        );
        const string plan =
            "EXPLAIN QUERY PLAN SELECT player FROM score WHERE zone = '1' AND board = 'power' AND period = 0 ORDER BY value DESC, player";
        // Column 3 of a plan row is its description. Single matters too: without a fitting index
        // SQLite would add a second row for sorting.
        Assert.Contains("scoreByValue", Assert.Single(Ask(c => c.Database.All(plan, row => row.GetString(3)))));
    }

    [Fact]
    public async Task A_ranking_pays_once_by_mail_to_those_who_fought_however_late_they_come()
    {
        var idler = await Join("second");
        var rival = await Join("third");
        // The client has 4000 and 1000 against 6000, so he is second whether scores are summed or
        // the best one counts.
        Do(c => Ranking.Of(c, "worldboss").Add(4000));
        Do(c => Ranking.Of(c, "worldboss").Add(1000));
        Do(c => Ranking.Of(c, "worldboss").Add(6000), rival);
        async Task<List<VelkPlayerMailDetail>> Mails(TestClient client) =>
            (await State(client)).mails!.mails.FindAll(mail => mail.isPersonal);
        Assert.Empty(await Mails(Client));

        PassDays(45);
        Assert.Empty(await Mails(idler));
        var mail = Assert.Single(await Mails(Client));
        // The mail bears the day after the fight, not the day 45 days on when he first looks.
        Assert.Equal(("Demon King: rank 2", "2026-03-02"), (mail.title, mail.sendTime));
        Assert.Equal([("money_gold", 80), ("money_silver", 100)], mail.attachements.Select(part => (part.ItemId, part.ItemNum)));
        Assert.Equal(0, Ask(c => Ranking.Of(c, "worldboss").Own));
        PassDays(1);
        Assert.Single(await Mails(Client));
    }

    [Fact]
    public async Task Rivals_work_their_way_through_an_event_and_its_result_stands()
    {
        List<Standing> Race() => Ask(c => Ranking.Of(c, "spending").Standings().Top(50));
        Do(c => c.Give(Purse.Gold, 9000));
        // This is spent before the race and the 700 below after it; the result of exactly 3000
        // shows that neither counts.
        Do(c => c.Take(Purse.Gold, 500));
        Assert.Empty(Race());
        PassDays(2);
        var early = Race();
        Assert.Equal(30, early.Count);
        Do(c => c.Take(Purse.Gold, 3000));
        PassDays(3);
        Do(c => c.Take(Purse.Gold, 700));
        var result = Race();
        Assert.Equal(new(1, Client.PlayerId, 3000), result[0]);
        // The best rival had a sixth of his final score at the early look. A rounding error of up
        // to 1 there grows to 6 here, hence the tolerance.
        Assert.Equal(early[0].Value * 6, result[1].Value, 6.0);
        Assert.Contains((await State()).mails!.mails, mail => mail.title == "Spending Race: rank 1");
    }

    [Fact]
    public void A_winner_from_below_takes_the_place_and_keeps_it_while_rivals_are_dealt_anew()
    {
        int Fight(int against, bool won) =>
            Ask(c =>
            {
                var places = Places.Of(c, "unattacked");
                places.Fought(c.Player.Id, places[against], won);
                return places.PlaceOf(c.Player.Id);
            });
        List<string> Order() => Ask(c => Enumerable.Range(1, 201).Select(place => Places.Of(c, "unattacked")[place]).ToList());
        // The three fights run from left to right: a defeat leaves him last of 201, a victory
        // gives him place 150, and beating somebody below him does not move him down to 170.
        Assert.Equal((201, 150, 150), (Fight(150, false), Fight(150, true), Fight(170, true)));
        var before = Order();
        PassDays(1);
        Assert.NotEqual(before, Order());
        Assert.Equal(before.Order(), Order().Order());
        Assert.Equal(Client.PlayerId, Order()[149]);
    }

    [Theory]
    [InlineData(100, 0.5)]
    [InlineData(105, 0.81)]
    [InlineData(90, 0.04)]
    public void Unwatched_fights_go_by_power(int attacker, double share)
    {
        var chance = new Random(1);
        // With 5000 fights the share strays by about 0.007 at even odds, so 0.02 leaves room for
        // chance and still tells the cases apart.
        Assert.Equal(
            share,
            Enumerable.Range(0, 5000).Count(_ => UnwatchedFights.AttackerWins(chance, attacker, 100)) / 5000.0,
            0.02
        );
    }

    [Fact]
    public void Series_and_chains_end_when_they_are_decided()
    {
        var chance = new Random(1);
        // Teams meet pair by pair until one side has two victories: here the third pair, 1 against
        // 9, is not fought.
        Assert.Equal([true, true], UnwatchedFights.Series(chance, [9, 9, 1], [1, 1, 9]));
        Assert.Equal([true, false, false], UnwatchedFights.Series(chance, [9, 1, 1], [1, 9, 9]));
        // The same 100 against 70 wins first and then loses, as the winner does not come fresh to
        // his second fight; the second attacker then wins.
        Assert.Equal([true, false, true], UnwatchedFights.Chain(chance, [100, 100], [70, 70]));
        Do(c =>
        {
            var rival = c.Other(Rivals.Id(1))!;
            var record = UnwatchedFights.Hurts(chance, c, c.BattleFormation(), rival, rival.BattleFormation(), won: false);
            // The attacker lost, so the hurts dealt by the enemy must add up to the whole life of
            // his one general, but for rounding.
            Assert.Equal(c.Summary(ZhaoYun).life, record.enemyHurts.Sum(row => row.hurt), 5.0);
        });
    }
}
