/*
 * Runs the trips on which generals gather finds, and the visits that give gifts at once. Start has
 * Region draw every encounter in advance and saves them with the time of return in the player's
 * ExploreState. State then retells the saved trip as a diary, and Collect pays it out once the
 * time has come, drawing nothing anew. Visit works beside a trip and keeps its own waiting time,
 * while ChangeChapter picks the land for both and is refused as long as a trip is saved.
 */
using Banners.Messages;
using static Banners.Server.Milliseconds;

namespace Banners.Server;

/// <summary>Generals travel through a chapter's land for some hours and bring home what they find; a visit brings gifts at once.</summary>
public sealed class ExploreFeature : IFeature
{
    private const string Unlock = "explore";
    /// <summary>
    /// Travelling is reported as long as a trip is saved, even when its time is up. Departure is
    /// the event id of the diary entry that State adds itself; no saved encounter stands behind it.
    /// </summary>
    private const int Travelling = 1,
        Departure = -1;

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkExploreResp>("LoadExploreResp", (c, _) => State(c));
        router.Map<VelkStartExploreReq, VelkStartExploreResp>("StartExplore", Start);
        router.Map<ServerAccept, VelkExploreRewardResp>("GetExploreReward", Collect);
        router.Map<ServerAccept, VelkExploreVisitResp>("ExploreVisit", Visit);
        router.Map<VelkChangeExploreLevelIdReq, VelkChangeExploreLevelIdResp>("ChangeExploreLevelId", ChangeChapter);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        // Only a game without travels leaves this out: a player may reach their level before his next whole state.
        if (c.Rules.Unlock(Unlock).Level == Rules.Never)
            return;
        c.Open(Unlock, (level, stage) => (main.sysInfo!.unlockExploreLevel, main.sysInfo.unlockExploreLevelId) = (level, stage));
        var region = ChosenRegion(c);
        main.initExploreResp = new()
        {
            resp = State(c),
            weeklyWuJiang = region.OfTheWeek,
            dailyWuJiangs = region.OfTheDay,
            exploreVisitMoney = c.Rules.Whole("exploreVisitPrice"),
            exploreVisitVIP = c.Rules.Whole("exploreVisitVip"),
            levelId = c.Player.Explore.ChapterIndex,
        };
    }

    /// <summary>
    /// The saved index counts from 0 and the regions from 1, so index 0 is row "1" of srv_region. A
    /// new Region is built each time, but its generals are seeded by date and chapter, so calls on
    /// the same day agree.
    /// </summary>
    private static Region ChosenRegion(Call c) => new(c, c.Player.Explore.ChapterIndex + 1);

    private static VelkStartExploreResp Start(Call c, VelkStartExploreReq request)
    {
        // A trip that is over but not collected still blocks a new one, because only Collect
        // clears it. The team is tested last, against the number of places from Slots, and any
        // refusal returns the present state without success.
        if (
            !c.IsUnlocked(Unlock)
            || c.Player.Explore.Trip != null
            || c.Rules.Data["exploregrade"].Find($"{request.grade}") is not { } grade
            || c.Player.Level < grade.Int("unlockLevel")
            || c.TeamOf(request.wuJiangs, [], Slots(c)) is not { } party
        )
            return new() { resp = State(c) };
        var region = ChosenRegion(c);
        int hours = grade.Int("hour");
        // End is in milliseconds, by the Hour of Milliseconds, whereas the encounters drawn by
        // Travel hold seconds after the departure. With two events an hour, a trip of 4 hours
        // gives each general 8 encounters.
        c.Player.Explore.Trip = new()
        {
            Grade = request.grade,
            End = c.Now + hours * Hour,
            Party = party.Generals.ConvertAll(general => region.Travel(general, hours)),
        };
        return new() { success = true, resp = State(c) };
    }

    /// <summary>
    /// Each row is one place in the party with the VIP level that opens it. Rows of 0, 0 and 3 give
    /// a player of VIP level 2 two places.
    /// </summary>
    private static int Slots(Call c) =>
        c.Rules.Data["explorewujiangcount"].Rows.Count(row => row.Int("unlockVipLevel") <= Vip.Level(c));

    private static VelkExploreRewardResp Collect(Call c, ServerAccept request)
    {
        var reply = new VelkExploreRewardResp();
        if (c.Player.Explore.Trip is { } trip && c.Until(trip.End) == 0)
        {
            // Cleared before the payout, so that a trip is paid only once and State below reports
            // none.
            c.Player.Explore.Trip = null;
            // ToList is needed: Unpack pays while the sequence is being read, so a lazy one would
            // pay again at every further reading.
            var finds = trip.Party.SelectMany(traveller => Unpack(c, traveller)).ToList();
            reply.success = true;
            // Unpack has summed the finds of one traveller; this sums them over the party, so the
            // client sees one entry for each kind.
            reply.rewardItems = Goods.Sum(finds).ConvertAll(goods => goods.Reward);
        }
        reply.resp = State(c);
        reply.playerInfo = c.PlayerInfo();
        reply.infos = c.ChangedSummaries();
        reply.packageItems = c.ChangedStacks();
        reply.wuJiangDetails = c.ChangedDetails();
        return reply;
    }

    /// <summary>The experience is the traveller's own; everything else is his lord's.</summary>
    private static List<Goods> Unpack(Call c, Traveller traveller)
    {
        var finds = Goods.Sum(Encounters(c, traveller).Select(encounter => new Goods(encounter.Find, encounter.Count)));
        // The general may have left the player since the departure. His experience is then given
        // to nobody, and the rest is still paid.
        foreach (var (name, count) in finds)
            if (name != Region.GeneralExp)
                c.Give(name, count);
            else if (c.Player.General(traveller.General) is { } general)
                c.GainExp(general, count);
        return finds;
    }

    private static VelkExploreVisitResp Visit(Call c, ServerAccept request)
    {
        var state = c.Player.Explore;
        var reply = new VelkExploreVisitResp();
        // Read before the visit moves FreeVisitAt, since the same answer decides below whether the
        // wait starts again. A new player's 0 lies in the past, so his first visit is free.
        bool isFree = c.Until(state.FreeVisitAt) == 0;
        // Taking the gold stands last, so nothing is charged when the feature is locked or the VIP
        // level too low, nor when the visit is free.
        if (
            c.IsUnlocked(Unlock)
            && Vip.Level(c) >= c.Rules.Whole("exploreVisitVip")
            && (isFree || c.Take(Purse.Gold, c.Rules.Whole("exploreVisitPrice")))
        )
        {
            // A player's first visit is always lucky, so HasVisited may only be set after this.
            var gifts = ChosenRegion(c)
                .Visit(isLucky: !state.HasVisited || c.Random.NextDouble() < c.Rules.Number("exploreVisitLuck"));
            c.Give(gifts);
            state.HasVisited = true;
            // Only a free visit starts the wait again; a paid one leaves the time of the next free
            // visit as it was.
            if (isFree)
                state.FreeVisitAt = c.Now + c.Rules.Whole("exploreVisitHours") * Hour;
            reply.success = true;
            reply.rewardItems = gifts.ConvertAll(goods => goods.Reward);
        }
        reply.resp = State(c);
        reply.playerInfo = c.PlayerInfo();
        reply.infos = c.ChangedSummaries();
        reply.packageItems = c.ChangedStacks();
        return reply;
    }

    private static VelkChangeExploreLevelIdResp ChangeChapter(Call c, VelkChangeExploreLevelIdReq request)
    {
        var state = c.Player.Explore;
        // The client sends the index from 0, so levelId 2 means chapter 3. Chapters of higher
        // difficulties are never matched.
        var chapter = c.Rules.Stages.Chapters.Find(chapter => chapter.Difficulty == 0 && chapter.Id - 1 == request.levelId);
        if (c.IsUnlocked(Unlock) && state.Trip == null && chapter != null && c.IsOpen(chapter))
            state.ChapterIndex = request.levelId;
        var region = ChosenRegion(c);
        // There is no flag for success: after a refusal the client gets the old index back, with
        // the generals of that land.
        return new()
        {
            levelId = state.ChapterIndex,
            weeklyWuJiang = region.OfTheWeek,
            dailyWuJiangs = region.OfTheDay,
        };
    }

    // ---- what the client is told ----

    private static VelkExploreResp State(Call c)
    {
        var state = new VelkExploreResp { nextFreeTime = c.Until(c.Player.Explore.FreeVisitAt) };
        if (c.Player.Explore.Trip is not { } trip)
            return state;
        // Generals no longer in the tables are left out of the diary only; the saved trip keeps
        // them.
        var party = trip.Party.FindAll(traveller => c.Rules.Knows(traveller.General));
        var cities = Region.Cities(c);
        state.status = Travelling;
        state.grade = trip.Grade;
        // Reaches 0 when the trip can be collected.
        state.leaveTime = c.Until(trip.End);
        state.items = party.ConvertAll(traveller => Diary(c, traveller, cities));
        // They all leave together, so the diary says it once.
        state
            .items.FirstOrDefault()
            ?.results.Insert(
                0,
                new()
                {
                    eventId = Departure,
                    city = cities[Region.StartCity],
                    comboWuJiang = string.Join(',', party.Select(traveller => traveller.General)),
                }
            );
        return state;
    }

    /// <summary>
    /// The remainder keeps a saved city within the list if the table has shrunk since: place 12
    /// among 10 cities shows the city at place 2.
    /// </summary>
    private static VelkExploreItem Diary(Call c, Traveller traveller, List<string> cities) =>
        new()
        {
            wuJiang = traveller.General,
            results =
            [
                .. Encounters(c, traveller)
                    .Select(encounter => new VelkEventResult
                    {
                        eventId = encounter.Tale,
                        index = encounter.Ending,
                        city = cities[encounter.City % cities.Count],
                        rewardName = encounter.Find,
                        rewardCount = encounter.Count,
                        seconds = encounter.Seconds,
                        comboWuJiang = traveller.General,
                    }),
            ],
        };

    /// <summary>A trip may outlast the tables from which it was drawn.</summary>
    private static IEnumerable<Encounter> Encounters(Call c, Traveller traveller) =>
        traveller.Encounters.Where(encounter =>
            c.Rules.Knows(encounter.Find) && c.Rules.Data["exploreevent"].Find($"{encounter.Tale}") != null
        );
}
