/*
 * Handles what the player does with the general on show: a talk, wine, tea, a gift or the reward
 * of a chapter. A click passes its own checks before anything is sent to the session, and the
 * reply goes through DoUpdate, which stores the new detail and redraws with LoadValue. Only then
 * does the general speak or the tea panel open, so both work from the new level. LoadValue calls
 * ShowCelebration when the relation has risen, and that routine waits until the tea panel is
 * closed.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// Talk, wine, tea and gifts, and the feast when a friendship gets a new name.
public sealed partial class SwornVelkUIManager
{
    /// <summary>
    /// The numbers become part of the talk key, so they must match the type column of the talk
    /// table.
    /// </summary>
    public enum ETalkOrDrink
    {
        talk = 0,
        drink = 1,
    }

    private const int MostCups = 10;

    public SceneObject drinkPanel = null!,
        restPanel = null!,
        celebration = null!,
        swornSkeleton = null!,
        marrySkeleton = null!,
        celebrationWords = null!;
    public Label drinkTitle = null!,
        manyCups = null!,
        manyCupsPrice = null!,
        restWords = null!,
        celebrationTitle = null!,
        celebrationLine = null!;
    public Sprite restPicture = null!;
    public UI3DFX celebrationFx = null!,
        restFx = null!;

    private ILookup<string, string>? dic;

    /// <summary>
    /// With 15 a day and 8 used this is 7; with 2 used it is 10. It can fall to zero, which is
    /// tested before the wine panel opens.
    /// </summary>
    private int count => Math.Min(MostCups, Bond.maxDailyDrinkOrSleepCount - Bond.curDailyDrinkOrSleepCount);

    private bool CanGrow()
    {
        bool isFull = SwornHelper.IsFull(General.favorInfo);
        if (isFull)
            Hint(Local("SwornLevel_Max"));
        return !isFull;
    }

    /// <summary>
    /// Without a detail the present general stays. LoadValue runs as for growth, so the bar moves
    /// and a new relation is celebrated.
    /// </summary>
    private void DoUpdate(VelkWuJiang? detail)
    {
        initSwornResp.detail = detail ?? General;
        LoadValue();
    }

    // ---- talk ----

    public void OnDailyTalkVelkClick(SceneObject sender)
    {
        if (Session.isRequiring || !CanGrow())
            return;
        if (initSwornResp.curDailyTalkCount >= initSwornResp.maxDailyTalkCount)
            Hint(Local("DailyTalk_NoCount"));
        else
            Session.SwornDailyTalk(General.name, Hear, null);

        void Hear(SwornTalkResp reply)
        {
            // The counts are stored first because DoUpdate redraws them.
            initSwornResp.curDailyTalkCount = reply.curDailyTalkCount;
            initSwornResp.maxDailyTalkCount = reply.maxDailyTalkCount;
            DoUpdate(reply.detail);
            ShowContent(reply.val, ETalkOrDrink.talk);
        }
    }

    /// <summary>
    /// Several rows may share a key, and a lookup keeps them all. A missing key gives an empty
    /// group instead of failing, and so does a missing table.
    /// </summary>
    private static ILookup<string, string> InitTalkDic()
    {
        static string Cell(string row, string column) => ResTableFullNameWrapper.GetItem(SwornTalkTable.tblName, row, column);
        return (ResTableContainer.GetTable(SwornTalkTable.tblName)?.GetCol(SwornTalkTable.id) ?? []).ToLookup(
            row => $"{Cell(row, SwornTalkTable.wujId)}_{Cell(row, SwornTalkTable.type)}_{Cell(row, SwornTalkTable.levelId)}",
            row => Cell(row, SwornTalkTable.content)
        );
    }

    private void ShowContent(int gained, ETalkOrDrink kind)
    {
        Hint(Local("Sworn_AddFavor", wujiangname, gained));
        // Bond level 25 is relation 2, so a talk looks under the general's name followed by _0_2.
        // The lookup is built at first use and then kept.
        string[] lines =
        [
            .. (dic ??= InitTalkDic())[$"{General.name}_{(int)kind}_{SwornHelper.GetRelateLevel(Bond.curSwornLevel)}"],
        ];
        if (lines.Length == 0)
            Log.Warning("it not exist this type of the content in the table!");
        // The hint has been shown by now. Without a line to choose from or a living model there
        // can be no bubble.
        if (lines.Length == 0 || !obj.IsAlive())
            return;
        var texts = HUDTextManager.instance;
        texts.VelkCreateHudText(cfwCam!.Get<Camera>()!, obj, Bubble, General.height, 0);
        texts.VelkClearText(obj);
        texts.VelkAddText<VelkSayDialoghudText>(obj, wujiangname, lines[World.Random.Next(lines.Length)]);
    }

    // ---- wine and tea ----

    public void OnDrinkOrSleepVelkClick(SceneObject sender)
    {
        if (Session.isRequiring || !CanGrow())
            return;
        // Tea goes to the session one at a time. Wine opens the panel first, where one cup or the
        // whole count can be chosen.
        if (count <= 0)
            Hint(IsWoman ? Local("Sleep_NoCount", wujiangname) : Local("Drink_NoCount"));
        else if (IsWoman)
            Session.SwornDrinkOrSleep(General.name, 1, HaveTea, null);
        else
        {
            drinkPanel.ActiveSelf = true;
            drinkTitle.Text = Local("Drink_Title", initSwornResp.drinkOrSleepPrice);
            manyCups.Text = Local("TenthSureLab_Count", count);
            manyCupsPrice.Text = Local("DrinkPrice_Total", count * initSwornResp.drinkOrSleepPrice);
        }
    }

    public void OnDrinkOnceVelkClick(SceneObject sender) => DoDrink(1);

    /// <summary>
    /// The count can be below ten. With one cup left this is the same as drinking once, and no
    /// question is asked.
    /// </summary>
    public void OnDrinkTenthVelkClick(SceneObject sender) => DoDrink(count);

    public void OnShadowVelkClick(SceneObject sender) => drinkPanel.ActiveSelf = false;

    private void DoDrink(int cups)
    {
        drinkPanel.ActiveSelf = false;
        int price = cups * initSwornResp.drinkOrSleepPrice;
        // One cup is ordered at once. More are confirmed first with their total, so 3 cups at 20
        // ask for 60.
        if (cups < 2)
            comfirmDrink(1);
        else
            VelkShowBuyCountAlertView(
                "",
                Local("Drink_Title", price),
                price,
                Local("reg_cancel"),
                null,
                Local("reg_confirm"),
                () => comfirmDrink(cups),
                false,
                "ui_com_yuanbao"
            );
    }

    private void comfirmDrink(int cups)
    {
        if (Recruiting.CheckGold(this, cups * initSwornResp.drinkOrSleepPrice))
            Session.SwornDrinkOrSleep(General.name, cups, Hear, null);

        void Hear(SwornDrinkOrSleepResp reply)
        {
            DoUpdate(reply.detail);
            ShowContent(reply.val, ETalkOrDrink.drink);
        }
    }

    private void HaveTea(SwornDrinkOrSleepResp reply)
    {
        DoUpdate(reply.detail);
        // DoUpdate may already have started the celebration. Its first pause lets ShowAni open the
        // panel before the celebration looks whether it is open.
        Start(ShowAni(reply.val), nameof(ShowAni));
    }

    private IEnumerator ShowAni(int gained)
    {
        restPanel.ActiveSelf = true;
        restPicture.Name = $"tea_{ActorTable.PortraitOf(General.name)}";
        restFx.Play();
        var writing = Flourishes.ShowTitle(restWords, Local("Sleep_Success", wujiangname, gained));
        // The writing is stepped inside this routine, so stopping ShowAni by name stops it too.
        while (writing.MoveNext())
            yield return writing.Current;
        yield return Wait.Seconds(5);
        restPanel.ActiveSelf = false;
    }

    public void OnLeaveTeaVelkClick(SceneObject sender)
    {
        Stop(nameof(ShowAni));
        // Hiding the panel also lets a waiting celebration begin.
        restPanel.ActiveSelf = false;
    }

    // ---- gifts and chapters ----

    public void OnGiftVelkClick(SceneObject sender)
    {
        if (CanGrow())
            VelkShowWindow(sender, GiftGivingVelkUIManager.With(General.name, DoUpdate), true, null);
    }

    private void OnReceive(BiographyInfo chapter)
    {
        var owned = Session.GetAllWuJiangNames();
        // A chapter already claimed passes both tests by, and the click does nothing.
        if (chapter.status == BiographyItem.Locked)
            Hint(Local("Biography_NO"));
        else if (chapter.status == BiographyItem.Claimable)
            Session.GetBiographyReward(General.name, chapter.id, Show, null);

        void Show(BiographyResp reply)
        {
            VelkReceivedItemView.ShowReceivedItemView(Object, viewObj, reply.rewards, owned, view => viewObj = view);
            DoUpdate(reply.detail);
        }
    }

    // ---- a new name for the friendship ----

    private void ShowCelebration()
    {
        // A celebration still running is stopped first, or its end would hide the new one too
        // early.
        SetResultHide();
        Start(showFX(), nameof(showFX));
    }

    private IEnumerator showFX()
    {
        // The tea is drunk first.
        yield return null;
        while (restPanel.ActiveSelf)
            yield return null;
        string colorFont = IsWoman ? "552b0b" : "e2c9b7";
        celebration.ActiveSelf = true;
        marrySkeleton.ActiveSelf = IsWoman;
        swornSkeleton.ActiveSelf = !IsWoman;
        // LoadValue wrote the new relation into this label before it started the celebration.
        celebrationTitle.Text = $"[{colorFont}]{relation.Text}[-]";
        celebrationLine.Text = Local(IsWoman ? "Sleep_Femaleps" : "Sleep_Maleps", colorFont, wujiangname);
        Recruiting.PlaySound("sound_gongxi_shengjie");
        yield return Wait.Seconds(IsWoman ? 1.5f : 1);
        celebrationFx.Play();
        celebrationWords.ActiveSelf = true;
        yield return Wait.Seconds(3);
        celebration.ActiveSelf = celebrationWords.ActiveSelf = false;
    }

    private void SetResultHide()
    {
        Stop(nameof(showFX));
        celebration.ActiveSelf = celebrationWords.ActiveSelf = false;
    }

    public void OnLeaveFeastVelkClick(SceneObject sender) => SetResultHide();
}
