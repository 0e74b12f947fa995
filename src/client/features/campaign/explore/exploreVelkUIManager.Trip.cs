/*
 * Plays back a trip whose events are known in advance. VelkLoadValue looks at the state and draws
 * the idle, travelling or finished screen; on the road, events are split into those told and those
 * waiting in resultList. ShowEvent then looks once a second and hands each event that is due to
 * Reveal, which updates diary, finds, markers and map. When the trip ends, VelkShowExploreDone
 * counts everything anew from all events.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The whole trip is known from its start; each event is told when its time has come.
public sealed partial class exploreVelkUIManager
{
    public const string WuJiangExp_Key = "exp_wujiang",
        Silver_Key = "money_silver";

    private const float MarkerGap = 50,
        MapPace = 3;

    /// <summary>Still to be told, the next one first.</summary>
    private List<VelkEventResult> resultList = [];
    private List<VelkRewardItem> rewardItemList = [];
    private int expTotal,
        silverTotal;

    /// <summary>The city in which each traveller was last heard of.</summary>
    private readonly Dictionary<string, string> wuJiangDic = [];

    /// <summary>
    /// A general without news yet gives an empty text, which the city table turns into the city of
    /// departure.
    /// </summary>
    private string CityOf(string general) => wuJiangDic.GetValueOrDefault(general, "");

    public void VelkLoadValue()
    {
        VelkBindCurrenDaguan();
        if (State.status is not (Idle or Travelling))
            return;
        for (int i = 0; i < wuJiangProps.Length; i++)
        {
            // Slots are filled in the order of the journeys: with two travellers the first two
            // slots get names and the rest are bound as empty.
            string general = State.status == Travelling && i < State.items.Count ? State.items[i].wuJiang : "";
            wuJiangProps[i].VelkBindValue(general, i + 1, OnAddWuJiangVelkClick);
        }
        if (IsOnTheRoad)
            ShowOnTheRoad();
        else if (IsBack)
            VelkShowExploreDone();
        else
            ShowIdle();
    }

    private void ShowIdle()
    {
        time.Text = startedLabel.Text = "";
        ShowButton("explorestart");
        expTotal = silverTotal = 0;
        ShowDiary([], []);
        VelkUpdateMap("");
    }

    private void ShowOnTheRoad()
    {
        exploreBtn.Object.ActiveSelf = false;
        startedLabel.Text = Local("explorestarted");
        // This comes before the loop because VelkgetResults also fills wuJiangDic, from which
        // CityOf reads. VelkgetAllRewards likewise sets the totals before they are drawn.
        ShowDiary(VelkgetResults(all: false), VelkgetAllRewards(all: false));
        foreach (var slot in GetOtherWuJiangsTrans())
        {
            slot.VelkUpdateCity(CityOf(slot.wuJiangName));
            // Each call gives the map a new target, so the city of the last traveller is the one
            // that stays.
            VelkUpdateMap(CityOf(slot.wuJiangName));
        }
        VelkUpdateWuJiangPos();
    }

    public void VelkShowExploreDone()
    {
        time.Text = Local("exploredone");
        startedLabel.Text = "";
        ShowButton("explorereward");
        // Counts from nothing, so events already revealed one by one are not added twice, and
        // those not yet shown are included.
        ShowDiary(VelkgetResults(all: true), VelkgetAllRewards(all: true));
        foreach (var slot in GetOtherWuJiangsTrans())
            slot.VelkUpdateCity(VelkExploreAddWuJiangProp.Done);
    }

    private void ShowButton(string caption)
    {
        // While the chapter list is open the button stays hidden, even if the trip ends meanwhile.
        exploreBtn.Object.ActiveSelf = !guanqiaObj.ActiveSelf;
        exploreBtnLabel.Text = Local(caption);
    }

    private void ShowDiary(List<VelkEventResult> events, List<VelkRewardItem> finds)
    {
        Field<SceneObject>("blankDiary").ActiveSelf = State.status == Idle;
        eventList.ShowEnd(events);
        // Kept as a field because Reveal goes on adding to this same list.
        rewardItemList = finds;
        ShowFinds();
    }

    private void ShowFinds()
    {
        exp.Text = $"{expTotal}";
        silver.Text = $"{silverTotal}";
        Field<SceneObject>("noFinds").ActiveSelf = rewardItemList.Count == 0;
        rewardList.UpdateList(rewardItemList, 0, false);
    }

    // ---- as time goes by ----

    private IEnumerator ShowEvent()
    {
        while (IsOnTheRoad)
        {
            int elapsed = VelkgetSeconds();
            // 5025 seconds give 1 hour and 23 minutes: 5025 / 60 is 83, and 83 % 60 is 23.
            time.Text = Local("exploretime", elapsed / 3600, elapsed / 60 % 60);
            // Runs from no dot to three and starts over. Max keeps the count from going below 0,
            // which the string constructor would refuse.
            startedLabel.Text = Local("explorestarted") + new string('.', Math.Max(0, elapsed) % 4);
            // At most one event is told each round, so several that are due follow one another a
            // second apart. The comparison is strict and must match the ones in VelkgetResults and
            // VelkgetAllRewards, or an event could be lost or counted twice.
            if (resultList is [var next, ..] && next.seconds < elapsed)
                Reveal(next);
            yield return Wait.Seconds(1);
        }
        if (IsBack)
            VelkShowExploreDone();
    }

    private void Reveal(VelkEventResult happened)
    {
        // Taken out first, so that the next round finds the following event at the head.
        resultList.Remove(happened);
        eventList.ShowEnd([.. eventList.VelkData ?? [], happened]);
        VelkAddResult(happened, rewardItemList, ref expTotal, ref silverTotal);
        VelkSortRewardList(rewardItemList);
        ShowFinds();
        wuJiangDic[happened.wuJiang] = happened.city;
        // The slot must learn its new city before VelkUpdateWuJiangPos runs, since the markers are
        // grouped by the stored places.
        foreach (var slot in wuJiangProps.Where(slot => slot.wuJiangName == happened.wuJiang))
            slot.VelkUpdateCity(happened.city);
        VelkUpdateMap(happened.city);
        VelkUpdateWuJiangPos();
    }

    /// <summary>Since the departure.</summary>
    public int VelkgetSeconds() => VelkExploreGradeTbl.getHour(State.grade) * 3600 - (int)(State.leaveTime / 1000);

    /// <summary>What has happened so far, or all of it, in the order of time. The rest waits in <see cref="resultList"/>.</summary>
    public List<VelkEventResult> VelkgetResults(bool all)
    {
        // The server gives the time that is left, in milliseconds: a trip of 4 hours with
        // 5,400,000 left has lasted 14400 - 5400 = 9000 seconds.
        int elapsed = VelkgetSeconds();
        foreach (var journey in State.items)
        foreach (var happening in journey.results)
        {
            // The events get the name of their traveller here; the diary and Reveal both read it
            // from the event.
            happening.wuJiang = journey.wuJiang;
            if (happening.seconds < elapsed)
                wuJiangDic[journey.wuJiang] = happening.city;
        }
        // The lookup keeps the sorted order in both halves, and a half without events is simply
        // empty.
        var told = Events.OrderBy(happening => happening.seconds).ToLookup(happening => all || happening.seconds < elapsed);
        resultList = [.. told[false]];
        return [.. told[true]];
    }

    private IEnumerable<VelkEventResult> Events => State.items.SelectMany(journey => journey.results);

    /// <summary>Counts experience and silver anew, and answers the other finds.</summary>
    public List<VelkRewardItem> VelkgetAllRewards(bool all)
    {
        int elapsed = VelkgetSeconds();
        List<VelkRewardItem> finds = [];
        // VelkAddResult only adds, so the totals must start from 0 here.
        expTotal = silverTotal = 0;
        foreach (var happened in Events.Where(happening => all || happening.seconds < elapsed))
            VelkAddResult(happened, finds, ref expTotal, ref silverTotal);
        VelkSortRewardList(finds);
        return finds;
    }

    /// <summary>
    /// A departure brings nothing. Experience and silver go to the two totals, while other finds
    /// are gathered by name: 3 and then 2 of one item make a single entry of 5. A new entry is made
    /// for the first find, so the event keeps its own count. Sorting is left to the caller.
    /// </summary>
    public static void VelkAddResult(VelkEventResult happened, List<VelkRewardItem> finds, ref int exp, ref int silver)
    {
        if (happened.eventId == VelkExploreEventTbl.Departure)
            return;
        if (happened.rewardName == WuJiangExp_Key)
            exp += happened.rewardCount;
        else if (happened.rewardName == Silver_Key)
            silver += happened.rewardCount;
        else if (finds.Find(find => find.itemName == happened.rewardName) is { } known)
            known.count += happened.rewardCount;
        else
            finds.Add(new() { itemName = happened.rewardName, count = happened.rewardCount });
    }

    /// <summary>The finest first, then the most.</summary>
    public static void VelkSortRewardList(List<VelkRewardItem> finds)
    {
        // Tuples compare by colour first and by count only on a tie, and b stands before a to get
        // falling order: colour 4 with 1 piece comes before colour 3 with 99.
        finds.Sort((a, b) => Worth(b).CompareTo(Worth(a)));

        static (int, int) Worth(VelkRewardItem find) => (VelkDropHelper.VelkDropColor(find.itemName), find.count);
    }

    // ---- the map ----

    /// <summary>Glides while the player looks on, and is there at once while the window opens.</summary>
    public void VelkUpdateMap(string city)
    {
        if (IsNews)
            return;
        var place = VelkExploreCityTbl.getMapPos(VelkExploreCityTbl.OrStart(city));
        if (!map.Active)
            map.LocalPosition = place;
        Spring.Begin(map, place, MapPace);
    }

    /// <summary>Those who are in one city stand side by side, the first on the right.</summary>
    public void VelkUpdateWuJiangPos()
    {
        // With three in a city the middle is (3 - 1) / 2 = 1, so places 0, 1 and 2 stand at 50, 0
        // and -50. Two stand at 25 and -25, which needs the division by 2f, and one alone stays at
        // 0.
        foreach (var company in GetOtherWuJiangsTrans().GroupBy(slot => slot.CityPlace))
        foreach (var (place, slot) in company.Index())
            slot.Walk(((company.Count() - 1) / 2f - place) * MarkerGap);
    }

    /// <summary>The places of those who travel.</summary>
    private IEnumerable<VelkExploreAddWuJiangProp> GetOtherWuJiangsTrans() => wuJiangProps.Where(slot => slot.wuJiangName != "");
}
