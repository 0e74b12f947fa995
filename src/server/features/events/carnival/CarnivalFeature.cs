/*
 * Connects the carnival to the router, to the main load and to the change of day. Map binds the
 * requests to the classes that handle each kind of event, and List answers the opening of the
 * carnival with one entry on the left and one page on the right for each running event. Load and
 * Times tell the client whether a gift waits to be claimed. NewDay clears what the player has
 * stored for events that are over or that start afresh daily.
 */
using Banners.Messages;
using static Banners.Messages.CarnivalType;

namespace Banners.Server;

/// <summary>The carnival: targets, tasks, exchanges, offers, races and a bulletin, each on its days of the calendar.</summary>
public sealed class CarnivalFeature : IFeature
{
    public void Map(Router router)
    {
        router.Map<firstJiaNianHuaReq, TotalDataResp>("getActivityList", (c, _) => List(c));
        router.Map<GetHuoDongTaskGiftReq, VelkGetHuoDongGiftResp>("GetDailyTaskGift", CarnivalTargets.ClaimTask);
        // Each type of event has a request name of its own. The lambda keeps the type of its own
        // turn of the loop, so the handler looks for the event by that type as well as by the id
        // in the request.
        foreach (var (type, name) in TargetRequests)
            router.Map<rightActivityClickReq, VelkGetHuoDongGiftResp>(name, (c, ask) => CarnivalTargets.Claim(c, type, ask));
        foreach (var (type, name) in ExchangeRequests)
            router.Map<rightActivityClickReq, DuiHuanGiftResp>(name, (c, ask) => CarnivalExchange.Trade(c, type, ask));
        foreach (var (type, name) in OfferRequests)
            router.Map<rightActivityClickReq, QiangGouGiftResp>(name, (c, ask) => CarnivalOffers.Buy(c, type, ask));
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        var running = CarnivalEvent.AllRunning(c);
        // A race pays only if it is known to have begun, and the player need not look at it to take part.
        foreach (var race in running.Where(e => e.Rule["ranking"] != ""))
            Ranking.Of(c, race.Rule["ranking"]);
        main.isGongGaoDailyFirst = main.showMainHuoDong = c.Realm.Options.AnnouncesEvents;
        // The flag is negative: true means that no running event has a gift to claim. HasClaim
        // reads only the table of targets, so trades or offers that are still open don't count.
        main.nothingAtCarnival = !running.Exists(CarnivalTargets.HasClaim);
    }

    public void Times(Call c, VelkLoadTimeResp times) =>
        times.nothingAtCarnival = !CarnivalEvent.AllRunning(c).Exists(CarnivalTargets.HasClaim);

    public void NewDay(Call c)
    {
        // Daily events are left out on purpose, so their entries go each new day along with those
        // of ended runs. With entries for runs 3, 4 and 5, where 3 is lasting, 4 is daily and 5 is
        // over, only 3 stays.
        var lasting = CarnivalEvent.AllRunning(c).Where(e => !e.IsDaily).Select(e => e.Run.Id);
        // The ids are copied to a list first, because the loop removes entries from the dictionary
        // they are read from.
        foreach (int over in c.Player.Carnival.Keys.Except(lasting).ToList())
            c.Player.Carnival.Remove(over);
    }

    private static TotalDataResp List(Call c)
    {
        var running = CarnivalEvent.AllRunning(c);
        var pages = new RightData { horses = CarnivalExchange.Horses(c), horsesFood = CarnivalExchange.Fodder(c) };
        foreach (var e in running)
            AddPage(pages, e);
        return new()
        {
            leftdata = new() { leftsingledata = running.ConvertAll(Entry) },
            rightdata = pages,
        };
    }

    /// <summary>
    /// Each event goes to the one list that fits its type. The last branch takes whatever is left
    /// as a race, so a new type that isn't a race needs its own branch before it, or its rule will
    /// be read for a ranking.
    /// </summary>
    private static void AddPage(RightData pages, CarnivalEvent e)
    {
        if (TargetRequests.ContainsKey(e.Type))
            pages.firstactivitylist.Add(CarnivalTargets.Page(e));
        else if (ExchangeRequests.ContainsKey(e.Type))
            pages.thirdactivitylist.Add(CarnivalExchange.Page(e));
        else if (OfferRequests.ContainsKey(e.Type))
            pages.fourthactivitylist.Add(CarnivalOffers.Page(e));
        else if (e.Type is DailyTasks or Tasks)
            pages.fifthSingleActivity.Add(CarnivalTargets.TaskPage(e));
        else if (e.Type == Bulletin)
            pages.sixthActivity.Add(CarnivalBulletin.Page(e));
        else
            pages.secondactivitylist.Add(CarnivalRaces.Page(e));
    }

    /// <summary>
    /// The texts come from columns of the event's rule. In spite of its name, endTime carries the
    /// time left and not a moment: an end at 5000 seen at 2000 gives 3000. A CrossSpendingResult
    /// gets 0.
    /// </summary>
    private static LeftSingledata Entry(CarnivalEvent e)
    {
        string Text(string column) => e.Call.Text(e.Rule[column]);
        return new()
        {
            activityID = e.Run.Id,
            activityType = e.Type,
            paixu = e.Rule.Index,
            iconName = Text("title"),
            activityTitle = Text("title"),
            activityIntro = Text("intro"),
            activityContent = Text("content"),
            activityRule = Text("rule"),
            isShowRule = Text("rule") != "",
            iconBackground = e.Rule["flag"],
            topBackground = e.Rule["header"],
            endTime = e.Type == CrossSpendingResult ? 0 : e.Run.Days.End(e.Call) - e.Call.Now,
        };
    }
}
