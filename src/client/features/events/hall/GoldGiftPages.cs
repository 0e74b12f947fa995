/*
 * Four reward hall pages for gifts earned by topping up or spending gold. Each gives GoldGiftPage
 * its row title, period, gifts, the session calls to fetch and to claim, and the reason reported
 * for gold. Three pages do no more than that. The one for days with a top-up also leaves out gifts
 * that are out of reach, and has a grand gift with its own drawing and its own claim. Period and
 * gifts are computed from myResp at each access, so they follow the latest reply.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Gifts for all top-ups of a few days together.</summary>
public sealed class paygiftVelkUIManager : GoldGiftPage<paygiftVelkUIManager, VelkPayGiftResp>
{
    protected override string RowTitle => "payGiftDesp";
    /// <summary>
    /// Built from the plain times alone; the other pages here also pass the reply's own start and
    /// end strings.
    /// </summary>
    protected override EventTime Time => new(myResp.timesup, myResp.startTime, myResp.endTime);
    protected override List<VelkHuoDongGift> Gifts => myResp.huoDongGifts;

    public static void Show(SceneObject parent, SceneObject? cached, Action? update, Action<SceneObject> cacheObj) =>
        Show(parent, cached, update, cacheObj, "ui_win_paygift", VelkHuoDongGiftList.Cell);

    /// <summary>
    /// Made of the activity's id and the gift's, so a report tells which round of the event the
    /// gold came from.
    /// </summary>
    protected override string Reason(int giftId) => string.Format(GeneralSDKDef.PayGift, myResp.activityID, giftId);

    protected override void Fetch(Action<VelkPayGiftResp?> onFinished) => Session.VelkPayGift(onFinished);

    protected override void Claim(int giftId, Action<bool> onFinished) => Session.VelkGetPayGift(giftId, onFinished, null);
}

/// <summary>Gifts for today's top-ups.</summary>
public sealed class dailypayVelkUIManager : GoldGiftPage<dailypayVelkUIManager, VelkDailyPayGiftResp>
{
    protected override string RowTitle => "dailyPayGiftDesp";
    protected override string PeriodFormat => "{0}--{1}";
    protected override EventTime Time =>
        new(myResp.timesup, myResp.startTime, myResp.endTime, myResp.startTimeString, myResp.endTimeString);
    /// <summary>
    /// The reply's own list, unfiltered: later changes to its gifts show at the next drawing.
    /// </summary>
    protected override List<VelkHuoDongGift> Gifts => myResp.huoDongGifts;

    public static void Show(SceneObject parent, SceneObject? cached, Action? update, Action<SceneObject> cacheObj) =>
        Show(parent, cached, update, cacheObj, "ui_win_dailypay", VelkHuoDongGiftList.Cell);

    protected override string Reason(int giftId) => string.Format(GeneralSDKDef.DailyPayGift, myResp.activityID, giftId);

    protected override void Fetch(Action<VelkDailyPayGiftResp?> onFinished) => Session.VelkDailyPayGift(onFinished);

    protected override void Claim(int giftId, Action<bool> onFinished) => Session.VelkGetDailyPayGift(giftId, onFinished, null);
}

/// <summary>Gifts for the gold spent today.</summary>
public sealed class spendgoldVelkUIManager : GoldGiftPage<spendgoldVelkUIManager, VelkSpendGoldGiftResp>
{
    protected override string RowTitle => "spendGoidGiftDesp";
    protected override string PeriodFormat => "{0}~{1}";
    protected override EventTime Time =>
        new(myResp.timesup, myResp.startTime, myResp.endTime, myResp.startTimeString, myResp.endTimeString);
    protected override List<VelkHuoDongGift> Gifts => myResp.huoDongGifts;

    public static void Show(SceneObject parent, SceneObject? cached, Action? update, Action<SceneObject> cacheObj) =>
        Show(parent, cached, update, cacheObj, "ui_win_spendgold", VelkHuoDongGiftList.Cell);

    /// <summary>
    /// Reads the activity's id from myResp when called, so the state must be bound before a claim
    /// for the id to be right.
    /// </summary>
    protected override string Reason(int giftId) => string.Format(GeneralSDKDef.SpendGoldGift, myResp.activityID, giftId);

    protected override void Fetch(Action<VelkSpendGoldGiftResp?> onFinished) => Session.VelkSpendGoldGift(onFinished);

    protected override void Claim(int giftId, Action<bool> onFinished) => Session.VelkGetSpendGoldGift(giftId, onFinished, null);
}

/// <summary>Gifts for days with a top-up, and a grand one for many.</summary>
public sealed class paydaygiftVelkUIManager : GoldGiftPage<paydaygiftVelkUIManager, VelkPayDayGiftResp>
{
    /// <summary>
    /// The three statuses belong to the grand gift, whose button is drawn here and not by a row.
    /// RewardSize is used for its reward slots only.
    /// </summary>
    private const int Unearned = 0,
        Claimable = 1,
        Taken = 2,
        RewardSize = 73;

    /// <summary>
    /// Empty until Wake has taken the slots from the prefab.
    /// </summary>
    private VelkPayGiftItemRewardProp[] vipRewards = [];

    private Label totalDesp => Labels[3];
    private SceneObject totalRewardBtn => Objects[3];

    protected override string RowTitle => "payDayGiftDesp";
    protected override string PeriodFormat => "{0}--{1}";
    protected override EventTime Time =>
        new(myResp.timesup, myResp.startTime, myResp.endTime, myResp.startTimeString, myResp.endTimeString);
    /// <summary>
    /// Filtered anew at each access into a new list, so the reply's own stays whole. With a
    /// mostDays of 5, a gift for 5 days stays and one for 6 is left out. When mostDays is null each
    /// gift is measured against its own needCount, and all of them stay.
    /// </summary>
    protected override List<VelkHuoDongGift> Gifts => myResp.huoDongGifts.FindAll(IsInReach);

    public static void Show(SceneObject parent, SceneObject? cached, Action? update, Action<SceneObject> cacheObj) =>
        Show(parent, cached, update, cacheObj, "ui_win_paydaygift", VelkHuoDongGiftList.Cell);

    protected override string Reason(int giftId) => string.Format(GeneralSDKDef.PayDayGift, myResp.activityID, giftId);

    protected override void Fetch(Action<VelkPayDayGiftResp?> onFinished) => Session.VelkPayDayGift(onFinished);

    /// <summary>
    /// Rows and the grand gift share one session call, and isTotal tells them apart, so false is
    /// needed here even though the id is given.
    /// </summary>
    protected override void Claim(int giftId, Action<bool> onFinished) =>
        Session.VelkGetPayDayGift(giftId, isTotal: false, onFinished, null);

    protected override void Wake()
    {
        base.Wake();
        // Two slots from Objects[4] on; Objects[3], just before them, is the grand gift's button.
        vipRewards = VelkPayGiftItemRewardProp.Row(Objects, 2, from: 4);
        // The prefab must have an OnClickWrapper on this object, or the page fails here on waking.
        totalRewardBtn.Get<OnClickWrapper>()!.onClick = OnRewardTotalVelkClick;
    }

    /// <summary>
    /// Hooked into the page's own drawing, so the grand gift is redrawn together with the rows and
    /// from the same reply.
    /// </summary>
    protected override void VelkBindPayGift()
    {
        base.VelkBindPayGift();
        VelkBindTotalGift();
    }

    /// <summary>Too few days may be left for it.</summary>
    private bool IsInReach(VelkHuoDongGift gift) => gift.needCount <= (myResp.mostDays ?? gift.needCount);

    private void VelkBindTotalGift()
    {
        var gift = myResp.totalGift;
        // Three cases: no grand gift leaves the text empty, one within reach shows its progress,
        // such as 3 of 10 days, and one that needs more days than mostDays is declared lost.
        totalDesp.Text =
            gift == null ? ""
            : IsInReach(gift) ? Local("payDayGiftTotalDesp", gift.count, gift.needCount)
            : Local("payDayGiftTotalLost");
        // Without a grand gift an empty list is filled in, so that no rewards of an earlier state
        // stay in the slots.
        VelkPayGiftItemRewardProp.Fill(vipRewards, gift?.rewarItemList ?? [], RewardSize);
        int status = gift?.ReceivedStatus ?? Unearned;
        // An unknown status leaves picture and button as they were; text and rewards are already
        // up to date.
        if (status is not (Unearned or Claimable or Taken))
            return;
        var sign = totalRewardBtn.Get<Sprite>()!;
        sign.Name = status switch
        {
            Claimable => "ui_com_lingjiang1",
            Taken => "ui_com_lingjiang2",
            _ => "",
        };
        // The size is that of the named picture, so this comes after the name is set, and is
        // skipped when there is no picture.
        if (status != Unearned)
            sign.UseNormalSize();
        VelkButtonHelper.VelkSetButtonEnabled(totalRewardBtn, status == Claimable);
    }

    public void OnRewardTotalVelkClick(SceneObject sender)
    {
        // The period is checked again at the click, as it may have ended since the drawing. Expect
        // runs while the arguments are worked out, so the rewards are copied before the request
        // goes out. A null reason means that no gold is reported for the grand gift, unlike for
        // the rows.
        if (Time.AllowsClaim() && myResp.totalGift is { } gift)
            Session.VelkGetPayDayGift(gift.id, isTotal: true, Expect(gift.rewarItemList, reason: null), null);
    }
}
