/*
 * Serves the research of a legion's techs to its members and turns the levels reached into bonuses
 * for their generals. Requests to look or to research go through Legions.Of, which may first let a
 * due applicant in and brings the legion up to date, while the timed update and the bonus only
 * peek and change nothing. Single and repeated research share one loop that checks for an obstacle
 * before every attempt, then pays, draws the luck and adds the experience. Levels and experience
 * lie in the legion's shared record, so one member's research counts for all of them.
 */
using Banners.Messages;
using Status = Banners.Messages.VelkLegionResearchStatus;

namespace Banners.Server;

/// <summary>Research for the legion, and what its techs give every member's generals.</summary>
public sealed class LegionTechFeature : IFeature
{
    /// <summary>
    /// Sent as the total for a way of research without a daily limit; its attempts left are then
    /// sent as int.MaxValue.
    /// </summary>
    private const int WithoutLimit = -1;

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkLegionTechResp>("InitLegionTech", (c, _) => List(c));
        router.Map<VelkLegionResearchReq, VelkLegionResearchResp>("LegionResearch", ResearchOnce);
        router.Map<VelkLegionResearchtenReq, VelkListLegionResearchResp>(
            "LegionResearchten",
            (c, request) => Research(c, request.req ?? new(), request.techcount)
        );
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        if (Legions.Of(c) is { } own)
            main.legionInfos = Read(c, own.Legion).ConvertAll(Info);
    }

    /// <summary>A comrade's research strengthens the player's generals at once, so he is told their new power soon.</summary>
    public void Times(Call c, VelkLoadTimeResp times)
    {
        // Peek neither admits nor settles, and unlike Read this reports no deed.
        if (Legions.Peek(c) is { } legion)
            times.legionTechs = [.. LegionTechs.Of(c, legion).Select(Info)];
    }

    private static LegionTechInfo Info(LegionTech tech) =>
        new()
        {
            type = tech.Key,
            level = tech.Level,
            addVal = tech.Value,
        };

    /// <summary>A rival's edge stands for his techs, as for all else that he doesn't have.</summary>
    public void Bonus(Call owner, GeneralState general, Bonus bonus)
    {
        // Besides sparing rivals, this guards the null-forgiving Peek below, which gives null for
        // a player without a legion.
        if (owner.Player.LegionId == 0 || owner.Player.IsRival)
            return;
        // Tech keys begin with the line they serve: what is left of "frontlife" for a general of
        // the front is "life", the stat that Add looks for.
        string line = owner.Rules.Data["actor"][general.Name].Int("posType") == 0 ? "front" : "back";
        foreach (var tech in LegionTechs.Of(owner, Legions.Peek(owner)!).Where(tech => tech.Level > 0))
        {
            // Power grows with techs of both lines, whereas the stats below come only from those
            // of the general's own.
            bonus.PowerPercent += tech.Level * (float)owner.Rules.Data["legiontech"][tech.Key].Number("fightPerLevel");
            if (tech.Key.StartsWith(line, StringComparison.Ordinal))
                Add(bonus.Rated, tech.Key[line.Length..], tech.Value);
        }
    }

    /// <summary>Rounds as the detail window does.</summary>
    private static void Add(Gains gains, string stat, double value)
    {
        // Shares become percents with one decimal, so 0.1234 adds 12.3, while the flat stats lose
        // their fraction. A stat not listed here adds nothing.
        switch (stat)
        {
            case "life":
                gains.LifePercent += (float)Math.Round(value * 100, 1);
                break;
            case "hurt":
                gains.AttackPercent += (float)Math.Round(value * 100, 1);
                break;
            case "hit":
                gains.Hit += (int)value;
                break;
            case "dodge":
                gains.Dodge += (int)value;
                break;
            case "crit":
                gains.Crit += (int)value;
                break;
        }
    }

    /// <summary>What his comrades have reached counts for a player once he has seen it.</summary>
    private static List<LegionTech> Read(Call c, Legion legion)
    {
        var techs = LegionTechs.Of(c, legion).ToList();
        // Max throws on an empty list, so srv_legiontech needs at least one row.
        c.Achieved(Deed.TechLevel, techs.Max(tech => tech.Level));
        return techs;
    }

    private static VelkLegionTechResp List(Call c)
    {
        // Without a legion the list is refused with an error, whereas research answers with a
        // status.
        var own = Legions.Of(c) ?? throw new GameError(GameError.Locked);
        return new() { techs = Read(c, own.Legion).ConvertAll(tech => Record(c, tech)) };
    }

    private static VelkLegionResearchResp ResearchOnce(Call c, VelkLegionResearchReq request)
    {
        var reply = Research(c, request, 1);
        // The first round of the loop adds either a success or its obstacle, so a first result
        // exists as long as researchesAtOnce is at least 1.
        var result = reply.results[0];
        return new()
        {
            status = result.status,
            multiple = result.multiple,
            addExp = result.addExp,
            tech = reply.tech,
            playerInfo = reply.playerInfo,
            packageItem = reply.packageItem,
        };
    }

    private static VelkListLegionResearchResp Research(Call c, VelkLegionResearchReq request, int count)
    {
        if (Legions.Of(c) is not { } own)
            return new() { results = [new() { status = Status.NotInLegion }] };
        var tech = LegionTechs.Of(c, own.Legion).FirstOrDefault(tech => tech.Key == request.techType);
        // An unknown tech or way and a count below 1 are errors; obstacles met in play come back
        // as a status instead.
        if (tech == null || count < 1 || c.Rules.Data["srv_research"].Find($"{request.researchType}") is not { } way)
            throw new GameError(GameError.NotOffered);

        var results = new List<VelkLegionResearchResult>();
        // Each attempt may use up money, attempts or room below the cap, so the obstacle is looked
        // for anew every time. Asked for ten with money for three, the reply holds three successes
        // and MoneyNotEnough; with three attempts left, just the three successes. A count above
        // researchesAtOnce is cut down without notice.
        while (results.Count < Math.Min(count, c.Rules.Whole("researchesAtOnce")))
        {
            if (Obstacle(c, tech, way) is not { } obstacle)
            {
                results.Add(Study(c, tech, way));
                continue;
            }
            // A row that has reached the cap ends with its last success, which the player is shown.
            if (results.Count == 0 || obstacle == Status.MoneyNotEnough)
                results.Add(new() { status = obstacle });
            break;
        }
        c.Achieved(Deed.TechLevel, tech.Level);
        return new()
        {
            results = results,
            tech = Record(c, tech),
            playerInfo = c.PlayerInfo(),
            packageItem = c.ChangedStacks().FirstOrDefault(),
        };
    }

    /// <summary>
    /// Null means that research may go ahead. The order decides which reason is shown: a tech at
    /// its top level has also reached the legion's cap, so the top is tested first, and lack of
    /// money is named only if nothing else stands in the way.
    /// </summary>
    private static int? Obstacle(Call c, LegionTech tech, Table.Row way) =>
        !tech.IsOpen ? Status.LegionLevelTooLow
        : tech.Level >= tech.TopLevel ? Status.MaxTechLevel
        : !tech.CanRise ? Status.CurrentLegionMaxTechLevel
        : Allowance(c, tech, way).Left == 0 ? Status.NoCount
        : !c.Has(way.GoodsIn("price")) ? Status.MoneyNotEnough
        : null;

    /// <summary>
    /// Only to be called once Obstacle has returned null, as nothing is checked again here.
    /// </summary>
    private static VelkLegionResearchResult Study(Call c, LegionTech tech, Table.Row way)
    {
        Allowance(c, tech, way).Use(1, way.GoodsIn("price"));
        double luck = c.Random.NextDouble();
        // One draw is held against chances laid end to end. With 0.1 for fivefold and 0.2 for
        // double, 0.05 gives 5, 0.25 gives 2, and from 0.3 on it is 1.
        int multiple =
            luck < c.Rules.Number("researchFivefold") ? 5
            : luck < c.Rules.Number("researchFivefold") + c.Rules.Number("researchDouble") ? 2
            : 1;
        // The level is kept from before Gain, which may raise it by several at once. The reply
        // names the full experience drawn, even where Gain cuts off what exceeds the cap.
        int before = tech.Level,
            exp = multiple * c.Rules.Whole("researchExp");
        tech.Gain(exp);
        return new()
        {
            status = tech.Level > before ? Status.LevelUp : Status.AddExp,
            multiple = multiple,
            addExp = exp,
        };
    }

    /// <summary>
    /// The name holds both tech and way, so attempts at one tech leave those at another untouched.
    /// </summary>
    private static Attempts Allowance(Call c, LegionTech tech, Table.Row way) =>
        new(c, $"research/{tech.Key}/{way.Key}", IsLimited(way) ? way.Int("perDay") : int.MaxValue);

    /// <summary>
    /// Only a blank cell means no limit; 0 is a limit that leaves no attempts.
    /// </summary>
    private static bool IsLimited(Table.Row way) => way["perDay"] != "";

    /// <summary>
    /// Row keys of srv_research must be whole numbers, or int.Parse throws. Of a price only the
    /// first kind of goods is shown, though Obstacle asks for all of it.
    /// </summary>
    private static VelkLegionTech Record(Call c, LegionTech tech) =>
        new()
        {
            techType = tech.Key,
            level = tech.Level,
            maxLevel = tech.TopLevel,
            needLegionLevel = tech.NeededLegionLevel,
            currentLegionMaxTechLevel = tech.Cap,
            exp = tech.Exp,
            needExp = tech.NeededExp,
            addVal = tech.Value,
            nextAddVal = tech.ValueAt(tech.Level + 1),
            researchs =
            [
                .. c
                    .Rules.Data["srv_research"]
                    .Rows.Select(way => new VelkLegionResearch
                    {
                        researchType = int.Parse(way.Key),
                        leaveCount = IsLimited(way) ? Allowance(c, tech, way).Left : int.MaxValue,
                        totalCount = IsLimited(way) ? way.Int("perDay") : WithoutLimit,
                        needVal = (int)way.GoodsIn("price")[0].Count,
                    }),
            ],
        };
}
