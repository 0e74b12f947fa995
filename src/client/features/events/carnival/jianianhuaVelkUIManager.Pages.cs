/*
 * Chooses the page for a carnival event and keeps its object for later visits. ShowPage looks the
 * event's data up by ID, picks a slot and a Show method by the event's type, and calls it. The
 * page reports back through Keep, which makes it the current one, hides its siblings and, if the
 * player has since chosen another event, starts over with that one.
 */
using Banners.Engine;
using Banners.Messages;
using static Banners.Messages.CarnivalType;

namespace Banners.Client;

// Which page an event has, and where the hall keeps it.
public sealed partial class jianianhuaVelkUIManager
{
    private delegate void PageShow<in TData>(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        TData data
    );

    /// <summary>
    /// Object stays null until the page first reports back; IsBeingMade is true from the request
    /// until then, which keeps a second copy from being made.
    /// </summary>
    private sealed class KeptPage
    {
        public SceneObject? Object;
        public bool IsBeingMade;
    }

    /// <summary>
    /// A slot may serve two event types, as xiaofeirankObj does for SpendingRace and
    /// SpendingResult. In contrast, kuafuxiaofei and kuafuxiaofeihistroy hold two objects of one
    /// page class.
    /// </summary>
    private readonly KeptPage dayChongZhiObj = new(),
        dayXiaoFeiObj = new(),
        leijichongzhiObj = new(),
        leijixiaofeiObj = new(),
        lianxuchongzhiObj = new(),
        leijidengluObj = new(),
        xiaofeirankObj = new(),
        zhanlirankObj = new(),
        duihuanObj = new(),
        leijiduihuanObj = new(),
        xianshiObj = new(),
        dayxianshiObj = new(),
        qianggouObj = new(),
        targetTaskObj = new(),
        dayqianggouObj = new(),
        gonggaoObj = new(),
        kuafuxiaofei = new(),
        kuafuxiaofeihistroy = new();
    private SceneObject? currentObj;

    private void ShowPage(LeftSingledata entry)
    {
        int id = entry.activityID;
        var targets = Pages.FindFirstActivity(id);
        var race = Pages.FindSecondActivity(id);
        var trades = Pages.FindThirdActivity(id);
        var offers = Pages.FindFourthActivity(id);
        // Only the matching arm runs, which matters because Page marks its slot as being made. An
        // unknown type gives null, and the page in view stays.
        Action? show = entry.activityType switch
        {
            DailyTopUp => Page(dayChongZhiObj, targets, daychongzhiVelkUIManager.Show),
            DailySpending => Page(dayXiaoFeiObj, targets, dayxiaofeiVelkUIManager.Show),
            TotalSpending => Page(leijixiaofeiObj, targets, leijixiaofeiVelkUIManager.Show),
            TotalTopUp => Page(leijichongzhiObj, targets, leijichongzhiVelkUIManager.Show),
            Login => Page(leijidengluObj, targets, leijidengluVelkUIManager.Show),
            TopUpRow => Page(lianxuchongzhiObj, targets, lianxuchongzhiVelkUIManager.Show),
            SpendingRace or SpendingResult => Page(xiaofeirankObj, race, xiaofeirankVelkUIManager.Show),
            PowerRace or PowerResult => Page(zhanlirankObj, race, zhanlirankVelkUIManager.Show),
            CrossSpendingRace => Page(kuafuxiaofei, race, kuafuxiaofeirankVelkUIManager.Show),
            CrossSpendingResult => Page(kuafuxiaofeihistroy, race, kuafuxiaofeirankVelkUIManager.Show),
            DailyExchange => Page(duihuanObj, trades, duihuanVelkUIManager.Show),
            Exchange => Page(leijiduihuanObj, trades, leijiduihuanVelkUIManager.Show),
            Offers => Page(xianshiObj, offers, xianshiVelkUIManager.Show),
            DailyOffers => Page(dayxianshiObj, offers, dayxianshiVelkUIManager.Show),
            DailyRush => Page(dayqianggouObj, offers, dayqianggouVelkUIManager.Show),
            Rush => Page(qianggouObj, offers, qianggouVelkUIManager.Show),
            DailyTasks or Tasks => Page(targetTaskObj, Pages.FindFifthActivity(id), ShowTasks),
            Bulletin => Page(gonggaoObj, Pages.sixthActivity.FirstOrDefault(), BulletinBoardUIManager.Show),
            _ => null,
        };
        show?.Invoke();

        // Brings the task page's Show, which also takes the event type, into the shape of
        // PageShow.
        void ShowTasks(SceneObject parent, SceneObject? obj, Action? update, Action<SceneObject> cacheObj, FifthActivity data) =>
            TaskActivityVelkUIManager.Show(parent, obj, update, cacheObj, data, entry.activityType);

        Action? Page<TData>(KeptPage kept, TData? data, PageShow<TData> showPage)
            where TData : class
        {
            // Without data there is nothing to bind; a page still being made will come through
            // Keep, which looks at the latest choice.
            if (data == null || kept.IsBeingMade)
                return null;
            // On the first visit Object is null and the flag goes up; later visits find the object
            // and leave the flag down.
            kept.IsBeingMade = kept.Object == null;
            return () => showPage(window, kept.Object, UpdateValue, page => Keep(kept, page, entry), data);
        }
    }

    private void Keep(KeptPage kept, SceneObject page, LeftSingledata entry)
    {
        // Set before ChangeWindow, which spares only currentObj. Say A is chosen, then B, and B
        // arrives first: A's arrival hides B, then the ShowPage below brings B back. The slot's
        // flag must be down by then, or a new call for the same slot would be turned away.
        kept.Object = currentObj = page;
        kept.IsBeingMade = false;
        ChangeWindow();
        // The player may have gone on to another event while this page was being made.
        if (entry != curLeftSingledata)
            ShowPage(curLeftSingledata!);
    }

    private void ChangeWindow()
    {
        foreach (var page in window.Children)
            HideObj(page);
    }

    /// <summary>
    /// Only hides; the current page is left as its own Show set it.
    /// </summary>
    private void HideObj(SceneObject page)
    {
        if (page != currentObj)
            page.ActiveSelf = false;
    }
}
