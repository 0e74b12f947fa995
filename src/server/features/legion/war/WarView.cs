/*
 * Turns the zone's WarBook into the messages that one member's client shows about the legion war.
 * For is the way in: it checks the membership, and the constructor then settles the book, the day
 * and the legion's match, by which all later answers go. State builds the main window out of the
 * schedule, the two armies and the formations; Map, Records, Situation and Ranking fill the other
 * windows. Names, levels and strength are looked up with their owners at the time of asking, while
 * wounds and kills come from the match. Generals joins the two, and shares the memo of unhurt
 * generals among the answers of one view.
 */
using System.Globalization;
using Banners.Messages;

namespace Banners.Server;

/// <summary>The war as one member sees it, and as his client is told about it.</summary>
public sealed class WarView
{
    private readonly Call c;
    /// <summary>
    /// Working out a general's stats is done once per view. The owner belongs to the key because
    /// two players may have a general of the same name. The entries are whole and shared, so they
    /// must be cloned before a wound is written into them.
    /// </summary>
    private readonly Dictionary<(string Owner, string General), VelkLegionWarTeamWuJiang> unhurt = [];

    private WarView(Call call, Membership membership)
    {
        c = call;
        Membership = membership;
        Book = LegionWar.Of(c);
        Today = WarDay.Today(c);
        // Has to come last: MatchOf needs Book, and LegionId reads Membership. It stays null while
        // the legion is in no match of this round.
        Match = Book.MatchOf(LegionId);
    }

    /// <summary>Null for who is not in that legion, or joined it today.</summary>
    public static WarView? For(Call c, int legionId) =>
        Legions.Of(c, legionId) is { } own && c.MayGoToWar(own.Self) ? new(c, own) : null;

    public Membership Membership { get; }
    public WarBook Book { get; }
    /// <summary>
    /// Taken once, so that all parts of an answer go by the same round and step.
    /// </summary>
    public WarDay Today { get; }
    public WarMatch? Match { get; }

    public int LegionId => Membership.Legion.Id;
    public bool IsRegistered => Book.Registered.Contains(LegionId);
    /// <summary>
    /// Of would throw for a legion that is missing from the match, but Match was found by this very
    /// legion. Without a match the army is made anew from the legion at each reading, so a change
    /// made to it would be lost.
    /// </summary>
    public WarArmy Own => Match?.Of(LegionId) ?? LegionWar.Army(Membership.Legion);
    /// <summary>
    /// Null without a match, and also for the legion that was left over, whose match has a single
    /// army.
    /// </summary>
    public WarArmy? Enemy => Match?.Against(LegionId);
    public bool IsAtWar => Today.Step == VelkLegionWarStep.Fight && Enemy != null;

    /// <summary>
    /// His teams as the army holds them, not his postings: a player with postings but no team in
    /// the army gets none here, and State then tells him that he can't fight.
    /// </summary>
    private IEnumerable<WarTeam> HisTeams => Own.Teams.Where(team => team.Owner == c.Player.Id);

    /// <summary>Until the fighting begins, those that it would send.</summary>
    private List<WarTeam> TeamsOf(WarArmy army) =>
        Today.Step == VelkLegionWarStep.Prepare ? WarMuster.Teams(c, Legions.Find(c, army.Legion)?.Members ?? []) : army.Teams;

    // ---- the main window ----

    public VelkInitLegionWarResp State() =>
        new()
        {
            allFormation = Formations(),
            schedule = Schedule(),
            myLegionDetail = Detail(Own),
            enemyLegionDetail = Enemy == null ? null : Detail(Enemy),
            step = Today.Step,
            registered = IsRegistered,
            winCount = Book.Wins(LegionId),
            matched = Book.IsMatched,
            canFight = HisTeams.Any(),
            matchTime = c.Until(Book.MatchDue),
        };

    /// <summary>
    /// Both leaveRegisterTime and leaveFightTime count to Today.Opens, but each only in its own
    /// step, so at least one of them is 0. While the legions prepare, both are.
    /// </summary>
    private VelkLegionWarScheduleResp Schedule() =>
        new()
        {
            schedules = [.. Enumerable.Range(1, Today.Rounds).Select(Round)],
            stepTimes =
            [
                .. Enumerable
                    .Range(1, WarDay.Steps)
                    .Select(step => new VelkLegionWarStepTime { step = step, startTimeStr = Date(Today.Round, step) }),
            ],
            leaveTime = c.UntilMidnight,
            leaveRegisterTime = Today.Step == VelkLegionWarStep.Register ? c.Until(Today.Opens) : 0,
            leaveFightTime = Today.Step == VelkLegionWarStep.Fight ? c.Until(Today.Opens) : 0,
        };

    private VelkLegionWarSchedule Round(int round)
    {
        // Null for a round without a result for this legion, such as one still to come; the win,
        // zone and name below then stay false or empty.
        var result = Book.Results.Find(result => result.Legion == LegionId && result.Round == round);
        // With round 3 today, rounds 1 and 2 are at End, round 3 is at today's step, and round 4
        // has not started. A finished round without an enemy has Enemy 0, and so no zone.
        return new()
        {
            round = round,
            step =
                round < Today.Round ? VelkLegionWarStep.End
                : round > Today.Round ? VelkLegionWarStep.NotStart
                : Today.Step,
            startTimeStr = Date(round, VelkLegionWarStep.Register),
            win = result is { Won: true },
            zone = result is { Enemy: not 0 } ? c.Zone : "",
            legionName = result == null ? "" : LegionWar.NameOf(c, result.Enemy, result.EnemyName),
        };
    }

    /// <summary>
    /// The default time is midnight, so the text ends in 00:00:00. The invariant culture keeps the
    /// server's own calendar and separators out of what the client has to parse.
    /// </summary>
    private string Date(int round, int step) =>
        c
            .Realm.DateOf(Today.DayOf(round, step))
            .ToDateTime(default)
            .ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    public VelkLegionWarLegionDetail Detail(WarArmy army)
    {
        // A lookup gives an empty group for a road that has no team, so below each road from 1 to
        // 3 gets its row, if need be with zeros.
        var roads = TeamsOf(army).ToLookup(team => team.Road);
        return new()
        {
            zone = c.Zone,
            legionName = LegionWar.NameOf(c, army.Legion, army.Name),
            level = army.Level,
            icon = army.Flag,
            score = army.Score,
            posDetails = [.. Enumerable.Range(1, WarPosting.Roads).Select(road => Road(road, [.. roads[road]]))],
        };

        // Attack and defence are counted apart, as each team has a troop for either. Of two teams,
        // one with five living attackers and one with none, totalAttackCount is 2,
        // leaveAttackCount 1 and aliveAttackWuJiangCount 5, whatever their defenders have
        // suffered.
        static VelkLegionWarPosDetail Road(int road, List<WarTeam> teams) =>
            new()
            {
                pos = road,
                totalAttackCount = teams.Count,
                totalDefenseCount = teams.Count,
                leaveAttackCount = teams.Count(team => team.Attackers.Stand),
                leaveDefenseCount = teams.Count(team => team.Defenders.Stand),
                aliveAttackWuJiangCount = teams.Sum(team => team.Attackers.Living),
                aliveDefenseWuJiangCount = teams.Sum(team => team.Defenders.Living),
            };
    }

    /// <summary>The client adds his own teams to those of the members.</summary>
    public VelkLegionWarAllFormation Formations() =>
        new()
        {
            myformations = WarMuster.PostingsOf(c).ConvertAll(Formation),
            allMemberFormations = [.. TeamsOf(Own).Where(team => team.Owner != c.Player.Id).Select(Comrade)],
        };

    private VelkLegionWarFormation Formation(WarPosting posting)
    {
        var formation = c.Formation(posting.Team);
        // Called after its first general, as WarTeam.Name does with a team in the field. A posting
        // whose team had no generals would throw here.
        formation.name = posting.Team.Generals[0];
        return new() { pos = posting.Road, formation = formation };
    }

    private VelkLegionWarMemberFormation Comrade(WarTeam team)
    {
        var skills = WiseSkills(team);
        // The levels of all the team's skills are added up before they raise the power, and
        // without skills the factor is 1. If PowerPerLevel were 0.25, skills of levels 1 and 2
        // would give 1.75, and a general of 1000 would show 1750. The cast below cuts off any
        // fraction.
        float factor = 1 + VelkWiseSkillData.PowerPerLevel * skills.Sum(skill => skill.intensifyLevel);
        return new()
        {
            nickName = c.Other(team.Owner)!.Player.NickName,
            pos = team.Road,
            wiseskillDatas = skills,
            wuJiangs = Generals(team.Owner, team.Attackers)
                .ConvertAll(general => new VelkLegionWarWuJiangBase
                {
                    name = general.name,
                    star = general.star,
                    breakLevel = general.breakLevel,
                    level = general.level,
                    fight = (int)(general.fight * factor),
                }),
        };
    }

    private List<VelkWiseSkillData> WiseSkills(WarTeam team)
    {
        var owner = c.Other(team.Owner)!;
        // The team holds only the names of its skills. Those that the owner doesn't have now are
        // dropped before WiseSkill is asked for them.
        return [.. team.WiseSkills.Where(owner.Player.WiseSkills.ContainsKey).Select(owner.WiseSkill)];
    }

    // ---- the map ----

    public VelkLegionWarAllTeam Map() =>
        new()
        {
            myTeams = [.. HisTeams.Select(team => Shown(team, team.Attackers))],
            enemyTeams = Enemy?.Teams.ConvertAll(Foe) ?? [],
        };

    /// <summary>
    /// The caller picks which of the team's two lives is shown: Map passes the attackers of his own
    /// teams, Foe the defenders of the enemy's. The message is a new one, so Foe may change it.
    /// </summary>
    private VelkLegionWarTeam Shown(WarTeam team, WarTroop troop)
    {
        var owner = c.Other(team.Owner)!.Player;
        return new()
        {
            pos = team.Road,
            formationName = team.Name,
            playerId = owner.Id,
            nickName = owner.NickName,
            headTexture = owner.Head,
            showWuJiang = true,
            wuJiangs = Generals(team.Owner, troop),
            wiseskillDatas = WiseSkills(team),
        };
    }

    private VelkLegionWarTeam Foe(WarTeam team)
    {
        // Begins with the full picture and then takes away what the enemy may not know, so a field
        // added to Shown reaches the enemy too unless it is covered here.
        var foe = Shown(team, team.Defenders);
        // An owner's second team in the army is called "2". WarArmy.TeamCalled finds the team
        // again by that number and its owner.
        foe.formationName = Enemy!.AliasOf(team);
        foe.leaveFightTime = WarField.HeldFor(c, team);
        // HeldBy is looked up only while the hold lasts. It starts out empty, and the name of a
        // holder can't be had from that.
        if (foe.leaveFightTime > 0)
        {
            foe.attackPlayerId = team.HeldBy;
            foe.attackNickName = c.Other(team.HeldBy)!.Player.NickName;
        }
        if (team.IsHidden)
        {
            foe.showWuJiang = false;
            // One blank entry for each general: the enemy learns how many there are, but not who
            // they are, how strong, or whether they live.
            foe.wuJiangs = foe.wuJiangs.ConvertAll(_ => new VelkLegionWarTeamWuJiang());
            foe.wiseskillDatas = [];
        }
        return foe;
    }

    /// <summary>As strong as they are now, and as hurt as the war has left them.</summary>
    public List<VelkLegionWarTeamWuJiang> Generals(string owner, WarTroop troop) =>
        troop.Generals.ConvertAll(general =>
        {
            if (!unhurt.TryGetValue((owner, general.Name), out var whole))
                whole = unhurt[(owner, general.Name)] = Unhurt(c.Other(owner)!, general.Name);
            // The same general may stand among attackers, defenders and in several fights, each
            // time with other wounds. Without the clone, those of one would show in all.
            var shown = ProtoBuf.Serializer.DeepClone(whole);
            // Adds to what Unhurt has said: a general whom the owner no longer has is dead
            // already, even if the war never hurt him.
            shown.isDead |= general.IsDead;
            // Lost is a share: 0.25 of a totalLife of 1000 leaves 750, and if he has grown to
            // 2000, it leaves 1500.
            shown.life = shown.totalLife - (long)Math.Round(general.Lost * shown.totalLife);
            return shown;
        });

    private static VelkLegionWarTeamWuJiang Unhurt(Call owner, string name)
    {
        // The team outlasts changes in its owner's collection. A general who is gone keeps his
        // place and name, but is dead and has a totalLife of 0, from which Generals works out a
        // life of 0.
        if (owner.Player.General(name) is not { } general)
            return new() { name = name, isDead = true };
        var stats = owner.Stats(general);
        return new()
        {
            name = name,
            fight = stats.Power,
            star = general.Star,
            breakLevel = general.BreakLevel,
            level = general.Level,
            totalLife = stats.Total.totalLife,
        };
    }

    // ---- the lists ----

    /// <summary>The latest first.</summary>
    public VelkLegionWarFightRecordResp Records() => new() { records = [.. (Match?.Fights ?? []).Select(Record).Reverse()] };

    private VelkLegionWarFightRecord Record(WarFight fight)
    {
        bool isAttack = fight.Legion == LegionId;
        var attacker = Fighter(fight.Attacker, fight.Attackers);
        var defender = Fighter(fight.Defender, fight.Defenders);
        // A fight is won when the attacker's victory and our attacking agree: we attacked and he
        // won, or we defended and he lost. So a defence with AttackerWon false shows as a win. The
        // player is likewise the one of our side, whichever role he had.
        return new()
        {
            isAttack = isAttack,
            pos = fight.Road,
            isWin = fight.AttackerWon == isAttack,
            time = fight.Moment,
            player = isAttack ? attacker : defender,
            enemy = isAttack ? defender : attacker,
        };
    }

    /// <summary>
    /// The wounds are those that the fight left, but the level, the head and the generals' strength
    /// are today's, so an old record changes as its fighters grow.
    /// </summary>
    private VelkLegionWarFightRecordPlayer Fighter(string id, WarTroop troop)
    {
        var owner = c.Other(id)!;
        return new()
        {
            nickName = owner.Player.NickName,
            headTexture = owner.Player.Head,
            level = owner.Player.Level,
            vipLevel = Vip.Level(owner),
            wuJiangs = Generals(id, troop),
        };
    }

    /// <summary>Everybody with a team in the field: he himself, then by their kills. The winners' extra is not promised.</summary>
    public VelkLegionWarRewardResp Situation() =>
        new()
        {
            items =
            [
                .. (Match?.Armies ?? [])
                    .SelectMany(army => army.Teams.GroupBy(team => team.Owner).Select(teams => Share(army, teams)))
                    .OrderByDescending(row => row.playerId == c.Player.Id)
                    .ThenByDescending(row => row.killCount),
            ],
        };

    /// <summary>
    /// One row for an owner's teams in one army, however many they are. His kills are summed over
    /// all of them, attacking and defending, and the pay is reckoned from that sum, not team by
    /// team.
    /// </summary>
    private VelkLegionWarRewardItem Share(WarArmy army, IGrouping<string, WarTeam> teams)
    {
        var owner = c.Other(teams.Key)!.Player;
        bool isOurs = army.Legion == LegionId;
        return new()
        {
            isOurTeam = isOurs,
            playerId = owner.Id,
            nickName = owner.NickName,
            headTexture = owner.Head,
            killCount = army.KillsOf(owner.Id),
            // As on the map: ours attack, theirs defend.
            aliveCount = teams.Sum(team => (isOurs ? team.Attackers : team.Defenders).Living),
            expectedRewards = LegionWar.Pay(c, army.KillsOf(owner.Id), won: false),
        };
    }

    /// <summary>
    /// LegionWar.Ranked settles the order, and the rank is just the place in it, counted from 1.
    /// Two legions with equal wins therefore still get different ranks.
    /// </summary>
    public VelkLegionWarRankResp Ranking() =>
        new()
        {
            items =
            [
                .. LegionWar
                    .Ranked(c, Book)
                    .Select(
                        (legion, place) =>
                            new LegionWarRankItem
                            {
                                zone = c.Zone,
                                legionId = legion.Id,
                                legionName = legion.Name,
                                icon = legion.Flag,
                                winCount = Book.Wins(legion.Id),
                                rank = place + 1,
                            }
                    ),
            ],
        };
}
