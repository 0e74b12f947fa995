/*
 * Runs two ways to earn goods in the conquest: a patrol that takes a day, and audiences limited by
 * the day. The patrol lives in Player.Patrol and passes through three states: at home while To is
 * 0, away until Arrives, then back and waiting. SetOut begins it, Hurry shortens it, and only
 * Return pays out and sets To to 0 again, so one journey pays once. An audience is settled within
 * a single request by Attend.
 */
using Banners.Messages;
using static Banners.Server.Milliseconds;

namespace Banners.Server;

/// <summary>The patrol that travels from state to state for a day, and audiences that are paid in gold.</summary>
public sealed class PatrolFeature : IFeature
{
    /// <summary>
    /// Only the first part of the name; the hours, 5 or 10, are put after it to name the item.
    /// </summary>
    private const string SpeedOrder = "item_xiaohao_jiasu";
    private const long Journey = 24 * Hour;

    public void Map(Router router)
    {
        router.MapConquest<ServerAccept, VelkInitConquerLookFor>(
            "ZlzyPatrolAreaConfig",
            (c, _) => new() { goldLookFor = AudienceRecord(c), silverLookFor = Record(c) }
        );
        router.MapConquest<ServerAccept, VelkrespTianziLookFor>("ZlzyTianZiLookFor", (c, _) => Attend(c));
        router.MapConquest<ServerAccept, VelkSilverLookFor>("ZlzyLingDiLookForBegin", (c, _) => SetOut(c));
        router.MapConquest<VelkReqUpToSilverLookFor, VelkRespUpToSilverLookFor>("ZlzyLingDiSpeed", Hurry);
        router.MapConquest<ServerAccept, VelkRespLingDiLookForReward>("ZlzyLingDiLookForEnd", (c, _) => Return(c));
    }

    /// <summary>Patrols, audiences and questions bring the tokens of generals who serve him.</summary>
    public IEnumerable<DropSource> Sources(Call c, string item)
    {
        // Tokens draws only from the player's own generals, so for a general he lacks this yields
        // nothing.
        if (c.Player.Generals.Exists(general => Purse.Tokens + general.Name == item))
            yield return new(
                VelkDropSourceType.ConquestPatrol,
                DropSource.StatusOf(c.IsUnlocked(ConquestFeature.Unlock)),
                [item, Province.Tribute]
            );
    }

    /// <summary>Tokens of so many different generals of the player, or of all that he has.</summary>
    public static IEnumerable<Goods> Tokens(Call c, int generals, int each) =>
        c
            .Player.Generals.OrderBy(_ => c.Random.Next())
            .Take(generals)
            .Select(general => new Goods(Purse.Tokens + general.Name, each));

    // ---- the patrol ----

    private static int Status(Call c) =>
        c.Player.Patrol.To == 0 ? VelkLookforStatus.NoStart
        : c.Until(c.Player.Patrol.Arrives) > 0 ? VelkLookforStatus.Lookfor
        : VelkLookforStatus.End;

    /// <summary>Round the open states; while there is only one, to its neighbour and back.</summary>
    private static int Destination(Call c) =>
        c.Player.Patrol.To > 0
            ? c.Player.Patrol.To
            : c.Player.Patrol.From % Math.Max(2, Province.All(c).Count(province => province.IsOpen)) + 1;

    /// <summary>
    /// Built after a change, never before, as it reads the patrol as it stands. While the patrol is
    /// at home the next state is a forecast, which can still change when another state opens.
    /// </summary>
    private static VelkSilverLookFor Record(Call c) =>
        new()
        {
            lookForStatus = Status(c),
            needSiliver = c.Rules.Whole("patrolSilver"),
            nextRecoverTime = Status(c) == VelkLookforStatus.Lookfor ? c.Until(c.Player.Patrol.Arrives) : 0,
            visitStateID = c.Player.Patrol.From,
            nextVisitStateID = Destination(c),
            fiveHoresSpend = new() { name = SpeedOrder + 5, needCount = 1 },
            tenHoresSpend = new() { name = SpeedOrder + 10, needCount = 1 },
            playerInfo = c.PlayerInfo(),
            dayGold = c.Rules.Whole("patrolDayGold"),
            leastGold = c.Rules.Whole("patrolLeastGold"),
        };

    private static VelkSilverLookFor SetOut(Call c)
    {
        // Silver is taken only if the patrol is at home. If either check fails, the reply simply
        // shows the unchanged patrol.
        if (Status(c) == VelkLookforStatus.NoStart && c.Take(Purse.Silver, c.Rules.Whole("patrolSilver")))
        {
            // Fixes the goal for the whole journey. With three open states the patrol goes from 1
            // to 2 to 3, and 3 % 3 + 1 leads back to 1; with one open state it goes between 1 and
            // 2.
            c.Player.Patrol.To = Destination(c);
            c.Player.Patrol.Arrives = c.Now + Journey;
        }
        return Record(c);
    }

    /// <summary>The request names a price of its own, which counts for nothing.</summary>
    private static VelkRespUpToSilverLookFor Hurry(Call c, VelkReqUpToSilverLookFor request)
    {
        var reply = new VelkRespUpToSilverLookFor();
        var patrol = c.Player.Patrol;
        bool isAway = Status(c) == VelkLookforStatus.Lookfor;
        // Take stands last, so an order is used up only for a patrol that is away and for an hour
        // that has an item.
        if (isAway && request.hour is 5 or 10 && c.Take(SpeedOrder + request.hour, 1))
        {
            // This may put the arrival in the past: with 3 hours left, a 5 hour order ends the
            // journey at once and the rest is lost.
            patrol.Arrives -= request.hour * Hour;
            reply.item = c.Stack(SpeedOrder + request.hour);
        }
        else if (isAway && request.hour == 0 && FinishPrice(c) is var gold && c.Take(Purse.Gold, gold))
        {
            patrol.Arrives = c.Now;
            reply.gold = gold;
        }
        reply.silverLookFor = Record(c);
        return reply;
    }

    /// <summary>
    /// The price falls with the time left, but not below the least. At 200 gold for a day, 720
    /// minutes left cost 720 * 200 / 1440 = 100. Begun minutes are not counted, and the
    /// multiplication is done in long.
    /// </summary>
    private static int FinishPrice(Call c)
    {
        long minutes = c.Until(c.Player.Patrol.Arrives) / Minute;
        return Math.Max(c.Rules.Whole("patrolLeastGold"), Cap.Int(minutes * c.Rules.Whole("patrolDayGold") / (Journey / Minute)));
    }

    private static VelkRespLingDiLookForReward Return(Call c)
    {
        // The client has separate codes for this reply, so the patrol's status is translated. Only
        // Success pays.
        int status = Status(c) switch
        {
            VelkLookforStatus.NoStart => VelkLingDiLookforStatus.NoStart,
            VelkLookforStatus.Lookfor => VelkLingDiLookforStatus.NorEnd,
            _ => VelkLingDiLookforStatus.Success,
        };
        List<Goods> brought = [];
        if (status == VelkLingDiLookforStatus.Success)
        {
            // The draw of generals is random and runs anew each time it is walked through. Putting
            // it in a list makes the goods given and the goods reported the same.
            brought = [new(Province.Tribute, c.Rules.Whole("patrolTribute")), .. Tokens(c, 2, c.Rules.Whole("patrolTokens"))];
            c.Give(brought);
            // From must take over the goal before To is cleared. The record in the reply then
            // already shows the new place and the next goal.
            c.Player.Patrol.From = c.Player.Patrol.To;
            c.Player.Patrol.To = 0;
        }
        return new()
        {
            status = status,
            silverLookFor = Record(c),
            rewards = brought.ConvertAll(goods => goods.Reward),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
            playerInfo = c.PlayerInfo(),
        };
    }

    // ---- audiences ----

    private static Attempts Audiences(Call c) => new(c, "audience", c.Rules.Whole("audiences"));

    private static VelkGoldLookFor AudienceRecord(Call c) =>
        new()
        {
            leaveCount = Audiences(c).Left,
            totalCount = Audiences(c).PerDay,
            needGold = c.Rules.Whole("audienceGold"),
        };

    private static VelkrespTianziLookFor Attend(Call c)
    {
        // Attempts are checked first, so when Use fails after that it is reported as a lack of
        // gold. Gifts are given only after the payment.
        int status =
            Audiences(c).Left == 0 ? VelkTianziLookforStatus.NotEnoughCount
            : !Audiences(c).Use(1, new Goods(Purse.Gold, c.Rules.Whole("audienceGold"))) ? VelkTianziLookforStatus.NoEnoughMoney
            : VelkTianziLookforStatus.Success;
        // Marks where this audience's goods begin, so that the reply lists what was really given
        // and not what was drawn.
        int before = c.Given.Count;
        if (status == VelkTianziLookforStatus.Success)
            c.Give(Gifts(c));
        return new()
        {
            status = status,
            goldLookFor = AudienceRecord(c),
            // A general who serves him already has come as souls.
            rewards = [.. c.Given.Skip(before).Select(goods => goods.Reward)],
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
            playerInfo = c.PlayerInfo(),
        };
    }

    /// <summary>
    /// One row, drawn by weight, decides all but the silver, which is the same for each audience. A
    /// row with 0 tokens asks for 0 generals, so no goods with a count of 0 arise. Each of its
    /// rolls draws from the drops separately.
    /// </summary>
    private static List<Goods> Gifts(Call c)
    {
        var favour = c.Random.ByWeight(c.Rules.Data["srv_audience"].Rows);
        return
        [
            new(Purse.Silver, c.Rules.Whole("audienceSilver")),
            .. Tokens(c, favour.Int("tokens") > 0 ? 1 : 0, favour.Int("tokens")),
            .. favour.GoodsIn("gift"),
            .. Enumerable.Range(0, favour.Int("rolls")).SelectMany(_ => c.Roll(favour["drops"])),
        ];
    }
}
