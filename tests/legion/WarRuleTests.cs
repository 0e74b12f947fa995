/*
 * Plays the legion war through requests that test clients send to a server whose clock the tests
 * move. A typical run arms a client with generals, brings it into a legion, moves to a preparing
 * day to post a team, then to a fighting day to start a challenge and report its end. Scores,
 * statuses, records and letters are then read back and compared. The helpers share the current
 * legion id and the list of general names, so a client must be armed before a team or a challenge
 * is built. Where requests alone cannot produce a situation, a test changes the server's state
 * directly.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.LegionLife;

/// <summary>Zone days 1, 4, 7 … are for registering, the days after them for preparing and for fighting.</summary>
public sealed class WarRuleTests : LegionRealm
{
    private const int Locked = GameError.Locked,
        Top = 1,
        Middle = 2;

    /// <summary>
    /// The legion that the request helpers name. Tests that found a legion overwrite it, and
    /// MeetAnotherPlayersLegion switches it for a moment so that Post speaks for the other side.
    /// </summary>
    private int legion = Open;
    /// <summary>
    /// Empty until Armed fills it; before that GetRange in Five and the index in Against throw. Its
    /// order matters, because teams are cut from it by position.
    /// </summary>
    private List<string> generals = [];

    protected override bool Restarts => true;

    /// <summary>
    /// Built anew at each use, so a change of the legion field reaches the next request.
    /// </summary>
    private VelkLegionWarReq Ours => new() { legionId = legion };

    /// <summary>
    /// Turns a zone day into a calendar day and then into an instant. If today is zone day 1, At(4)
    /// goes three days on. The target does not depend on the present hour: without a second
    /// argument it is one hour after the day's start, and 0.05 means three minutes after it.
    /// </summary>
    private void At(int zoneDay, double hour = 1) =>
        Clock.Now = DateTimeOffset
            .FromUnixTimeMilliseconds(Ask(c => c.Realm.StartOf(c.Today - c.ZoneDay() + zoneDay)))
            .AddHours(hour);

    /// <summary>With the fifteen generals of a rival, and nobody else.</summary>
    private TestClient Armed(TestClient client)
    {
        Do(
            c =>
            {
                Rivals.All(c);
                generals = c.Other(Rivals.Id(1))!.Player.Generals.ConvertAll(general => general.Name);
                // Adds the names the player lacks, so that arming the same client twice gives no
                // duplicates.
                c.Player.Generals.AddRange(
                    generals.Where(name => c.Player.General(name) == null).Select(name => GeneralState.New(name, 3))
                );
            },
            Ready(client)
        );
        return client;
    }

    /// <summary>
    /// Takes five neighbours from the list, so Five(0, …) and Five(5, …) have no general in common,
    /// while Five(0, …) and Five(4, …) share the one at index 4. A start above 10 runs past the
    /// fifteen names and throws.
    /// </summary>
    private VelkLegionWarFormation Five(int first, int road) =>
        new()
        {
            pos = road,
            formation = new() { wuJiangs = generals.GetRange(first, 5) },
        };

    /// <summary>
    /// Returns the bare status. The tests below meet 0 for accepted, 1 on a day that is not for
    /// preparing, 2 for a team that cannot be his and 4 for a player outside the legion. Because
    /// the parameter is a params list, a ready list can be handed over whole.
    /// </summary>
    private async Task<int> Post(TestClient client, params List<VelkLegionWarFormation> teams) =>
        (
            await Send<VelkLegionWarChangeFormationResp>(
                client,
                "LegionWarChangeFormation",
                new VelkLegionWarChangeFormationReq { legionId = legion, formations = teams }
            )
        ).status;

    private Task<VelkInitLegionWarResp> War(TestClient? client = null) =>
        Send<VelkInitLegionWarResp>(client ?? Client, "InitLegionWar", Ours);

    private Task<VelkLegionWarAllTeam> Map(TestClient? client = null) =>
        Send<VelkLegionWarAllTeam>(client ?? Client, "LegionWarGetBattleTeam", Ours);

    private async Task<int> Register(TestClient client) =>
        (await Send<VelkLegionWarRegisterResp>(client, "LegionWarRegister", Ours)).status;

    private Task<VelkLegionWarFightRecordResp> Records() =>
        Send<VelkLegionWarFightRecordResp>(Client, "LegionWarFightRecord", Ours);

    /// <summary>They join a legion of rivals, post a team on the top road, and come back on the day of fighting.</summary>
    private async Task March(double hour, params TestClient[] others)
    {
        TestClient[] clients = [Client, .. others];
        foreach (var client in clients)
            await Apply(Armed(client), Open);
        // Joining comes before this step because a member is still locked out of the war on the
        // day he joins. Teams are accepted on the preparing day, so they must be posted before the
        // clock goes on to day 3.
        At(2);
        foreach (var client in clients)
            Assert.Equal(0, await Post(client, Five(0, Top)));
        At(3, hour);
    }

    /// <summary>
    /// A team goes by the name of its first general, so this challenge fits a team posted with
    /// Five(0, …). The foe is identified by owner and team name together.
    /// </summary>
    private VelkStartLegionWarReq Against(VelkLegionWarTeam foe) =>
        new()
        {
            legionId = legion,
            myFormationName = generals[0],
            enemyPlayerId = foe.playerId,
            enemyFormationName = foe.formationName,
        };

    /// <summary>
    /// Asks for the map afresh, since earlier fights and the passing of time change which teams
    /// still stand. First throws when no living, selectable team is left on the road.
    /// </summary>
    private async Task<VelkLegionWarTeam> Foremost(int road = Top) =>
        (await Map()).enemyTeams.First(team => team.pos == road && !team.AllDead && team.CanSelect);

    private static Task<VelkStartLegionWarResp> Start(TestClient client, VelkStartLegionWarReq request) =>
        Send<VelkStartLegionWarResp>(client, "StartLegionWar", request);

    /// <summary>
    /// Claims a victory every time. The tests still expect isWin to be false when too few enemies
    /// are reported dead, which shows that the server decides from the two lists and not from the
    /// claim.
    /// </summary>
    private static Task<VelkLegionWarBattleEndResp> End(
        TestClient client,
        VelkStartLegionWarReq start,
        IEnumerable<VelkLegionWarBattleWuJiang> own,
        IEnumerable<VelkLegionWarBattleWuJiang> enemies
    ) =>
        Send<VelkLegionWarBattleEndResp>(
            client,
            "LegionWarBattleEnd",
            new VelkLegionWarBattleEndReq
            {
                startReq = start,
                isWin = true,
                wuJiangs = [.. own],
                enemies = [.. enemies],
            }
        );

    private static IEnumerable<VelkLegionWarBattleWuJiang> Dead(IEnumerable<WarriorData> side) =>
        side.Select(fighter => new VelkLegionWarBattleWuJiang { name = fighter.warriorName, isDead = true });

    /// <summary>
    /// Keeps the fighters whose names mark them as generals, so that counts and reported deaths
    /// leave out whoever else the level puts on the field.
    /// </summary>
    private static List<WarriorData> Generals(List<WarriorData> side) =>
        side.FindAll(fighter => fighter.warriorName.StartsWith("wujiang_"));

    /// <summary>
    /// Finds letters by their English title. After a restart in another language this would not do,
    /// so the restart test looks for the attached medals instead.
    /// </summary>
    private List<VelkPlayerMailDetail> WarLetters(TestClient? client = null) =>
        Letters(client).FindAll(letter => letter.title.StartsWith("War"));

    [Fact]
    public async Task A_founder_registers_is_matched_fights_and_is_paid_once_for_round_and_season()
    {
        legion = (await Create(Armed(Client))).legionId;
        At(4, 0.05);
        Assert.Equal(VelkLegionWarRegisterStatus.WrongDate, await Register(Client));
        // Three minutes of the day are gone and 120,000 ms remain, so registering opens five
        // minutes after the day's start.
        Assert.Equal(120_000, (await War()).schedule!.leaveRegisterTime);
        At(4);
        Assert.Equal(VelkLegionWarRegisterStatus.Success, await Register(Client));
        Assert.Equal(VelkLegionWarRegisterStatus.Registered, await Register(Client));
        // The same team that is accepted on the next day is turned away here, because this is
        // still the registering day.
        Assert.Equal(1, await Post(Client, Five(0, Top)));

        At(5);
        Assert.False((await War()).matched);
        // At one hour exactly the legion is still unmatched; a minute later the pairing is there.
        Clock.Now += TimeSpan.FromSeconds(60);
        // Of nine legions it is never his that is left over.
        Assert.NotNull((await War()).enemyLegionDetail);
        Assert.Equal(0, await Post(Client, Five(0, Top)));

        At(6, 0.05);
        Assert.Equal(VelkStartLegionWarStatus.WrongDate, (await Start(Client, Against(await Foremost()))).status);
        At(6);
        var start = Against(await Foremost());
        var level = (await Start(Client, start)).levelInfo!;
        var end = await End(Client, start, [], Dead(Generals(level.enemyWarrior)));
        // Ten points are one for each of the five dead generals and five more for the victory. The
        // next test shows the two parts separately.
        Assert.Equal((true, 10), (end.isWin, end.score));
        var war = await War();
        var his = (await Send<VelkLegionWarRewardResp>(Client, "LegionWarReward", Ours)).items[0];
        Assert.Equal(his.expectedRewards, end.medals);
        Assert.True(war.myLegionDetail.score >= 10 && his.killCount >= 5);
        // Five kills give 100 + 50 = 150. The sum is worked out from the reported kill count,
        // which may exceed the five of this fight.
        Assert.Equal(100 + 10 * his.killCount, his.expectedRewards);
        // Rivals go on fighting during the day, so score and reward are read again late in the
        // evening before they are compared with the settled round.
        At(6, 23);
        war = await War();
        his = (await Send<VelkLegionWarRewardResp>(Client, "LegionWarReward", Ours)).items[0];

        At(7);
        // Days 1 to 3 were the first round, so the round of days 4 to 6 stands at index 1.
        var round = (await War()).schedule!.schedules[1];
        Assert.Equal((4, war.enemyLegionDetail!.legionName), (round.step, round.legionName));
        Assert.Equal(war.myLegionDetail.score > war.enemyLegionDetail.score, round.win);
        // A winner gets half as much again: 150 becomes 225. The reward is a multiple of ten, so
        // multiplying before the integer division loses nothing.
        Assert.Equal(
            round.win ? his.expectedRewards * 3 / 2 : his.expectedRewards,
            Assert.Single(WarLetters()).attachements.Single().ItemNum
        );

        // Nobody registers his legion for the rounds that follow.
        At(13);
        // Day 13 follows four rounds of three days and belongs to a new season, so the count of
        // wins starts from zero. Beside the letter for his one round there is now the one for the
        // season.
        Assert.Equal(0, (await War()).winCount);
        Assert.Equal(2, WarLetters().Count);
        Assert.Equal("money_gold", WarLetters().Single(letter => letter.title.Contains("season")).attachements.Single().ItemId);
    }

    [Fact]
    public async Task Wounds_deaths_and_rage_last_for_the_round_and_a_win_needs_five_dead()
    {
        await March(1);
        var start = Against(await Foremost());
        var level = (await Start(Client, start)).levelInfo!;
        var own = Generals(level.playerWarrior);
        var foes = Generals(level.enemyWarrior);
        var hurt = new VelkLegionWarBattleWuJiang
        {
            name = own[1].warriorName,
            bloodLoss = 40,
            anger = 35,
        };
        // Comrades may have scored already by this hour, so the test measures differences from
        // here.
        int before = (await War()).myLegionDetail.score;

        // One of his generals falls and another is hurt, while four of five enemies die. The first
        // enemy survives, so this is no win, yet the four deaths count as four points.
        Assert.False((await End(Client, start, [.. Dead(own[..1]), hurt], Dead(foes[1..]))).isWin);
        Assert.Equal(before + foes.Count - 1, (await War()).myLegionDetail.score);
        // The first report used up the challenge. A second one without a new start is refused,
        // although it names all five as dead.
        Assert.Equal(VelkLegionWarBattleEndStatus.AttackInvalid, (await End(Client, start, [], Dead(foes))).status);

        // The second report tells the same wound again: it must not count twice.
        for (int fight = 0; fight < 2; fight++)
        {
            level = (await Start(Client, start)).levelInfo!;
            Assert.Equal((4, 1), (Generals(level.playerWarrior).Count, Generals(level.enemyWarrior).Count));
            var wounded = level.playerWarrior.Single(fighter => fighter.warriorName == hurt.name);
            Assert.Equal((40, 35f), (wounded.data.totalLife - wounded.data.life, wounded.lq));
            // The slice is empty in the first pass, so that fight is lost; in the second it holds
            // the one survivor, whose death completes the five.
            Assert.Equal(fight == 1, (await End(Client, start, [hurt], Dead(foes[..fight]))).isWin);
        }
        // Over all the fights the team yields five points for its dead and five for the single
        // win; no death is counted twice.
        Assert.Equal(before + foes.Count + 5, (await War()).myLegionDetail.score);
        Assert.Equal(VelkStartLegionWarStatus.AllDead, (await Start(Client, start)).status);
        // The newest record comes first: the win, then the two lost fights. The refused report
        // left no record, and Take cuts off what others fought earlier.
        Assert.Equal([true, false, false], (await Records()).records.Take(3).Select(record => record.isWin));

        // The team keeps its road, and comes to the next round unhurt.
        At(6);
        // He posted nothing for this round, so the single team found here is the one from the
        // round before.
        Assert.All((await Map()).myTeams.Single().wuJiangs, general => Assert.Equal(general.totalLife, general.life));
    }

    [Fact]
    public async Task A_challenge_keeps_others_out_for_two_minutes_and_an_overtaken_fight_counts_for_nothing()
    {
        var comrade = await Newcomer("second");
        await March(1, comrade);
        var start = Against(await Foremost());
        var foes = Generals((await Start(Client, start)).levelInfo!.enemyWarrior);

        var refused = await Start(comrade, start);
        Assert.Equal(VelkStartLegionWarStatus.Locked, refused.status);
        Assert.Contains(
            refused.allTeam!.enemyTeams,
            team => team.attackPlayerId == Client.PlayerId && team.leaveFightTime == 120_000
        );
        // The clock stood still since the challenge, so the full 120 seconds were left. Exactly at
        // their end the team is free again.
        Clock.Now += TimeSpan.FromSeconds(120);
        Assert.Equal(0, (await Start(comrade, start)).status);
        // The comrade's start has replaced the first challenge, so the late report is refused and
        // his own is the one that counts.
        Assert.Equal(VelkLegionWarBattleEndStatus.AttackInvalid, (await End(Client, start, [], Dead(foes))).status);
        Assert.True((await End(comrade, start, [], Dead(foes))).isWin);

        start = Against(await Foremost());
        foes = Generals((await Start(Client, start)).levelInfo!.enemyWarrior);
        // The fight was begun in time, but its report arrives on the next day and is refused for
        // the date.
        At(4, 0);
        Assert.Equal(VelkLegionWarBattleEndStatus.WrongDate, (await End(Client, start, [], Dead(foes))).status);
    }

    [Fact]
    public async Task Late_at_night_his_comrades_have_fought_and_left_him_two_teams_of_which_the_secret_one_tells_nothing()
    {
        await March(0.1);
        var early = (await Map()).enemyTeams;
        // Six minutes into the day one comrade is in the middle of a fight, with 30 seconds of it
        // left.
        Assert.Single(early, team => team.leaveFightTime == 30_000 && team.attackNickName != "");
        var secret = early.FindAll(team => !team.showWuJiang);
        Assert.NotEmpty(secret);
        // A team is otherwise called after its first general, so a hidden team needs another name
        // or it would give that general away.
        Assert.DoesNotContain(secret, team => team.formationName.StartsWith("wujiang_", StringComparison.Ordinal));
        Assert.All(
            secret,
            team => Assert.Equal(Enumerable.Repeat(("", 0, false), 5), team.wuJiangs.Select(g => (g.name, g.fight, g.isDead)))
        );
        Assert.Equal(6, (await Records()).records.Count);

        // His comrades are many and strong enough to clear every road.
        Do(c =>
        {
            var war = WarView.For(c, legion)!;
            // Overwhelming power lets the comrades win their fights, so what remains in the
            // evening is what they leave to him on purpose. The enemy is cut to three teams on the
            // top road and one on each other road: five in all, of which three fall and two on the
            // top road stay.
            war.Own.Teams.ForEach(team => team.Power = int.MaxValue);
            war.Enemy!.Teams =
            [
                .. Enumerable.Range(1, 3).SelectMany(road => war.Enemy.Defending(road).Take(road == Top ? 3 : 1)),
            ];
        });
        At(3, 23.9);
        var late = (await Map()).enemyTeams.FindAll(team => !team.AllDead);
        Assert.Equal([Top, Top], late.Select(team => team.pos));
    }

    [Fact]
    public async Task The_rivals_day_comes_to_the_same_whether_it_is_looked_at_every_hour_or_once()
    {
        await March(0);
        byte[] Played(params IEnumerable<int> hours) =>
            Ask(c =>
            {
                // Each run works on its own deep copy, so both start from the same field and the
                // server's match stays untouched.
                var match = ProtoBuf.Serializer.DeepClone(WarView.For(c, legion)!.Match!);
                foreach (int hour in hours)
                    WarField.LetRivalsMarch(c, match, c.Now + hour * 3_600_000L);
                // Guards against a hollow result: two runs in which hardly anybody fought would
                // also be equal.
                Assert.True(match.Fights.Count > 10);
                using var bytes = new MemoryStream();
                ProtoBuf.Serializer.Serialize(bytes, match);
                return bytes.ToArray();
            });

        Assert.Equal(Played(24), Played(Enumerable.Range(1, 24)));
    }

    [Fact]
    public async Task Beside_strong_players_no_rival_sends_a_team_that_would_only_be_trampled()
    {
        Armed(Client);
        Do(c =>
        {
            // Armed has already called for the rivals, so the ready flag is cleared together with
            // the change of the top strength; March then arms the client again and calls for them
            // anew.
            var zone = c.Shared<ZoneState>("zone");
            zone.TopRival = 150_000;
            zone.RivalsReady = false;
        });
        await March(0);
        foreach (var army in Ask(c => WarView.For(c, legion)!.Match!.Armies))
        {
            var powers = army.Teams.FindAll(team => Rivals.IsRival(team.Owner)).ConvertAll(team => team.Power);
            // The weakest rival team must have at least half the power of the strongest: beside
            // one of 150,000 none may be below 75,000. Teams of players are left out of the
            // comparison.
            Assert.InRange(powers.Min(), powers.Max() / 2, powers.Max());
        }
    }

    [Fact]
    public async Task Teams_and_targets_that_cannot_be_his_are_refused_with_nothing_changed()
    {
        await Apply(Armed(Client), Open);
        Do(c => c.Player.Level = 60);
        string skill = Ask(c => c.Rules.Data["WiseSkill"].Rows.First().Key);
        At(2);
        // The team on road 0 is accepted but not kept among his formations: further down a single
        // one is found, the team on the top road.
        Assert.Equal(0, await Post(Client, Five(0, Top), Five(5, 0)));
        // GetRange in Five copies the names, so a change made to this team does not alter the
        // shared list.
        VelkLegionWarFormation With(int first, Action<VelkFormation> change)
        {
            var team = Five(first, Middle);
            change(team.formation);
            return team;
        }
        Assert.Equal(2, await Post(Client, With(0, team => team.wiseSkillIds = [skill])));
        // He is refused the skill while he lacks it. From here on he has it, so the case below
        // with the skill in two teams fails for the double use alone.
        Do(c => c.Player.WiseSkills[skill] = new() { Level = 1 });
        // In order: a general in two teams, four generals, six, one twice in a team, a boss in the
        // first place, one skill in two teams, and roads above and below the valid range.
        List<VelkLegionWarFormation>[] hostile =
        [
            [Five(0, Top), Five(4, Middle)],
            [With(0, team => team.wuJiangs.RemoveAt(0))],
            [With(0, team => team.wuJiangs.Add(generals[9]))],
            [With(0, team => team.wuJiangs[0] = generals[1])],
            [With(0, team => team.wuJiangs[0] = "wujiang_bosscaocao")],
            [With(0, team => team.wiseSkillIds = [skill]), With(5, team => team.wiseSkillIds = [skill])],
            [Five(0, 4)],
            [Five(0, -1)],
        ];
        foreach (var teams in hostile)
            Assert.Equal(2, await Post(Client, teams));
        var kept = Assert.Single((await War()).allFormation!.myformations);
        Assert.Equal((Top, generals[0]), (kept.pos, kept.formation.name));

        At(3);
        Assert.Equal(1, await Post(Client, Five(0, Middle)));
        var ofOwnSide = Ask(c => WarView.For(c, legion)!.Own.Teams.First(team => team.Road == Top && Rivals.IsRival(team.Owner)));
        var withComradesTeam = Against(await Foremost());
        // This general leads no team that he has on the field.
        withComradesTeam.myFormationName = generals[5];
        // The cases are a foe on a road where he has no team, a foe from his own side, and a team
        // that is not his. All must get the same answer and leave no battle behind.
        foreach (
            var start in new[]
            {
                Against(await Foremost(Middle)),
                Against(new() { playerId = ofOwnSide.Owner, formationName = ofOwnSide.Name }),
                withComradesTeam,
            }
        )
            Assert.Equal(VelkStartLegionWarStatus.NoMatchLegion, (await Start(Client, start)).status);
        Assert.Null(Ask(c => c.Player.Battle));
    }

    [Fact]
    public async Task Each_request_grants_what_the_role_allows_and_nothing_to_strangers_newcomers_and_the_expelled()
    {
        legion = (await Create(Armed(Client))).legionId;
        async Task<TestClient> Member(string name)
        {
            var client = Armed(await Join(name));
            await Apply(client, legion);
            Assert.Equal(0, await Accept(Client, legion, client.PlayerId));
            return client;
        }
        var soldier = await Member("soldier");
        var deputy = await Member("deputy");
        var expelled = await Member("expelled");
        var foreigner = Armed(await Join("foreigner"));
        await Create(foreigner, "Others");
        await Appoint(Client, legion, deputy.PlayerId, VelkMemberType.DUTY_SUBCHIEF);

        // Sends one request as five players and compares the answers. The expelled and the
        // foreigner share the first expectation; the rest belong to soldier, deputy and founder,
        // in that order. Zip stops at the shorter list, so with fewer than three values the last
        // players would go unchecked without a word.
        async Task Check(string request, Func<TestClient, Task<int>> send, int outside, params int[] inside)
        {
            foreach (
                var (client, expected) in new[] { (expelled, outside), (foreigner, outside) }.Concat(
                    new[] { soldier, deputy, Client }.Zip(inside)
                )
            )
            {
                int answer;
                try
                {
                    answer = await send(client);
                }
                catch (Refused refused)
                {
                    // A refusal becomes its code, so errors and ordinary statuses can be compared
                    // in the same way.
                    answer = refused.Code;
                }
                // Request and player stand on both sides so that a failure names them.
                Assert.Equal((request, client.PlayerId, expected), (request, client.PlayerId, answer));
            }
        }
        Task Reads<T>(string request) =>
            Check(request, async client => await Send<T>(client, request, Ours) == null ? -1 : 0, Locked, 0, 0, 0);

        // Everybody here joined or founded his legion today, so even the founder is locked out.
        await Check("on the day of joining", async client => (await War(client)).step, Locked, Locked, Locked, Locked);
        At(4);
        await Dismiss(Client, legion, expelled.PlayerId);
        // The order of the players matters: the soldier may not register, the deputy does so for
        // the legion, and the founder then finds it done.
        await Check("register", Register, 1, 1, 0, VelkLegionWarRegisterStatus.Registered);
        At(5);
        await Check("post", client => Post(client, Five(0, Top)), 4, 0, 0, 0);
        At(6);
        await Reads<VelkInitLegionWarResp>("InitLegionWar");
        await Reads<VelkLegionWarAllTeam>("LegionWarGetBattleTeam");
        await Reads<VelkLegionWarFightRecordResp>("LegionWarFightRecord");
        await Reads<VelkLegionWarRewardResp>("LegionWarReward");
        Assert.Equal(
            Locked,
            (
                await Assert.ThrowsAsync<Refused>(() =>
                    Send<VelkLegionWarRankResp>(expelled, "LegionWarRank", new ServerAccept())
                )
            ).Code
        );
        await Check(
            "refresh",
            async client =>
                (await Send<VelkRefreshLegionDetailResp>(client, "RefreshLegionDetail", Ours)).allTeam?.myTeams.Count ?? 0,
            0,
            1,
            1,
            1
        );
        // All five attack the same team. Each report with empty lists ends its challenge without
        // harm, so the next player does not find the target locked.
        var start = Against(await Foremost());
        // Packs two statuses into one number, the start in the units and the report in the tens:
        // 44 means that both were answered with 4.
        await Check(
            "fight",
            async client => (await Start(client, start)).status + 10 * (await End(client, start, [], [])).status,
            44,
            0,
            0,
            0
        );

        // Who leaves before the round's end is not paid for it.
        await Quit(soldier, legion);
        At(7);
        await War();
        Assert.Single(WarLetters());
        Assert.DoesNotContain(Letters(soldier), letter => letter.title.StartsWith("War"));
    }

    [Fact]
    public async Task A_restart_keeps_field_fight_and_pay_and_the_enemy_follows_the_language()
    {
        await March(9);
        var start = Against(await Foremost());
        var level = (await Start(Client, start)).levelInfo!;
        var foes = Generals(level.enemyWarrior);
        await End(Client, start, Dead(Generals(level.playerWarrior)[..1]), Dead(foes[1..]));
        // Leaves a challenge open across the restart, on a team with one general alive, so that
        // the report afterwards proves that fight and wounds were both kept.
        await Start(Client, start);
        // Compares whole encoded answers, so a difference in any transmitted field shows. The
        // clock must not move between the two calls, because the answers contain remaining times.
        async Task<string> Seen() =>
            Convert.ToHexString([.. Wire.Encode(await War()), .. Wire.Encode(await Map()), .. Wire.Encode(await Records())]);
        string before = await Seen();
        string english = (await War()).enemyLegionDetail!.legionName;

        await Restart();
        Assert.Equal(before, await Seen());
        Assert.True((await End(Client, start, [], Dead(foes))).isWin);
        At(4);
        Assert.Equal(english, (await War()).schedule!.schedules[0].legionName);

        await Restart("zh-hans");
        await State();
        string chinese = (await War()).schedule!.schedules[0].legionName;
        Assert.NotEqual(english, chinese);
        var ranking = await Send<VelkLegionWarRankResp>(Client, "LegionWarRank", new ServerAccept());
        Assert.Contains(ranking.items, item => item.legionName == chinese);
        // Counts by the medals attached, since the title depends on the language, and shows that
        // the restarts did not pay the round twice.
        Assert.Single(Letters(), letter => letter.attachements.Exists(goods => goods.ItemId == LegionWar.Medals));
    }

    [Fact]
    public async Task Left_without_an_enemy_he_cannot_attack_and_is_paid_as_a_winner()
    {
        await Apply(Armed(Client), Open);
        At(2);
        await Post(Client, Five(0, Top));
        // Replaces the list of registered legions with his alone, so there is nobody to pair him
        // with.
        Do(c => LegionWar.Of(c).Registered = [legion]);

        At(3);
        Assert.True(await War() is { matched: true, enemyLegionDetail: null });
        Assert.Empty((await Map()).enemyTeams);
        Assert.Empty((await Records()).records);
        Assert.Equal(VelkStartLegionWarStatus.NoMatchLegion, (await Start(Client, Against(new()))).status);

        At(4);
        Assert.True((await War()).schedule!.schedules[0] is { win: true, zone: "", legionName: "" });
        // Without a kill the reward is the base of 100, raised by half for the winner to 150.
        Assert.Equal(150, Assert.Single(WarLetters()).attachements.Single().ItemNum);
    }

    /// <summary>
    /// Founds two legions of players and brings them to the fighting day as opponents. Writing
    /// exactly these two into the list makes them each other's only possible enemy. Both sides post
    /// the same five generals, so they meet with like teams.
    /// </summary>
    private async Task<(TestClient Other, int TheirLegion)> MeetAnotherPlayersLegion()
    {
        legion = (await Create(Armed(Client))).legionId;
        int ours = legion;
        var other = Armed(await Join("other"));
        int theirs = (await Create(other, "Others")).legionId;
        At(5);
        Do(c => LegionWar.Of(c).Registered = [ours, theirs]);
        await Post(Client, Five(0, Top));
        legion = theirs;
        await Post(other, Five(0, Top));
        // Must be set back before returning, or the caller's requests would name the other legion.
        legion = ours;
        At(6);
        return (other, theirs);
    }

    [Fact]
    public async Task The_letters_after_a_tie_say_what_decided_it()
    {
        var (other, _) = await MeetAnotherPlayersLegion();
        // Neither player attacks, so the scores stay level and strength decides. Each side's
        // letter tells the result from its own point of view.
        await War();
        At(7);
        await War();
        Assert.Contains("in a tie the stronger legion wins: ours", Assert.Single(WarLetters()).content);
        Assert.Contains("in a tie the stronger legion wins: theirs", Assert.Single(WarLetters(other)).content);
    }

    [Fact]
    public async Task An_enemy_that_dissolves_in_the_field_can_still_be_fought_and_loses()
    {
        var (other, theirs) = await MeetAnotherPlayersLegion();
        // The founder's leaving dissolves the legion, but the match keeps its name and teams, so
        // it can be shown, attacked and beaten.
        await Quit(other, theirs);
        Assert.Equal("Others", (await War()).enemyLegionDetail!.legionName);
        Assert.Equal(0, (await Start(Client, Against(await Foremost()))).status);
        At(7);
        Assert.True((await War()).schedule!.schedules[1] is { win: true, legionName: "Others" });
        Assert.DoesNotContain(Letters(other), letter => letter.title.StartsWith("War"));
    }

    [Fact]
    public async Task When_the_calendar_is_moved_the_round_of_that_day_begins_anew_with_each_team_once()
    {
        await March(1);
        await War();
        // Moving the first day back by two makes zone day 3 into day 5, a preparing day. The
        // registration holds, while the pairing must be made again.
        Do(c => c.Shared<ZoneState>("zone").FirstDay -= 2);
        Assert.True(await War() is { step: VelkLegionWarStep.Prepare, registered: true, matched: false });

        Clock.Now += TimeSpan.FromDays(1);
        Assert.True(await War() is { step: VelkLegionWarStep.Fight, canFight: true });
        // The round is set up a second time over teams that were already on the field; owner and
        // name together must still be unique in each army.
        Assert.All(
            Ask(c => WarView.For(c, legion)!.Match!.Armies),
            army => Assert.Distinct(army.Teams.Select(team => (team.Owner, team.Name)))
        );
    }

    [Fact]
    public async Task After_a_year_away_he_is_paid_for_the_season_that_he_left_and_finds_the_present_one_running()
    {
        await March(1);
        // Day 363 is 30 seasons of twelve days and three more, so it is the fighting day of a
        // first round.
        At(363);
        var war = await War();
        Assert.Equal((VelkLegionWarStep.Fight, true), (war.step, war.canFight));
        // Four letters for the rounds of the season he left and one for that season; the seasons
        // he missed entirely bring none.
        Assert.Equal(4 + 1, WarLetters().Count);
    }
}
