/*
 * Two reward hall pages for gifts that are earned elsewhere, by recruiting and by hunting fight
 * souls. Each gives ErrandGiftPage its title, period, gifts and session calls, and adds a button
 * to the screen where the errand is done. That screen receives a callback which selects the page's
 * tab again, so the player can come back to where he left. The gifts are read from the session,
 * the period and the activity's id from myResp.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Gifts for recruiting.</summary>
public sealed class lookforgiftVelkUIManager : ErrandGiftPage<lookforgiftVelkUIManager, VelkLookForGiftResp>
{
    /// <summary>
    /// Has to equal the Id of this page in HallTab, since the way back selects the tab by this
    /// number.
    /// </summary>
    public const int Tab = 8;

    private OnClickWrapper lookForBtn => Clicks[0];

    protected override string RowTitle => "lookForGiftDesp";
    protected override EventTime Time => new(myResp.timesup, myResp.startTime, myResp.endTime);
    /// <summary>
    /// Read from the session at each access and not from myResp, so a redraw shows the list as the
    /// session has it at that moment.
    /// </summary>
    protected override List<VelkHuoDongGift> Gifts => Session.VelkGetLookForGiftItems();

    public static void Show(SceneObject parent, SceneObject? cached, Action? update, Action<SceneObject> cacheObj) =>
        Show(parent, cached, update, cacheObj, "ui_win_lookforgift", VelkHuoDongGiftList.Cell);

    /// <summary>
    /// The activity's id goes in beside the gift's, so the same gift id in two activities gives two
    /// different reasons.
    /// </summary>
    protected override string Reason(int giftId) => string.Format(GeneralSDKDef.LookForGift, myResp.activityID, giftId);

    protected override void Fetch(Action<VelkLookForGiftResp?> onFinished) => Session.VelkInitLookForGift(onFinished);

    protected override void Claim(int giftId, Action<bool> onFinished) => Session.VelkGetLookForGift(giftId, onFinished, null);

    protected override void Refresh(Action<VelkLookForGiftResp?> onFinished) => Session.VelkRefreshLookForGift(onFinished, null);

    protected override void Wake()
    {
        base.Wake();
        lookForBtn.onClick = OnLookForBtnVelkClick;
    }

    /// <summary>
    /// A claim changes the rows only, so they are drawn again without loading the page anew.
    /// </summary>
    protected override void DrawAfterClaim() => BindLookforGiftList();

    private void BindLookforGiftList() => BindRows();

    public void OnLookForBtnVelkClick(SceneObject sender)
    {
        // The page is left only if the feature admits the player. The method is handed over here,
        // not called: it is for the way back.
        if (Features.Recruiting.Admits())
            GoTo(lookforVelkUIManager.With(ChangeToLookForGift));
    }

    /// <summary>
    /// Static, so the callback does not hold on to this page, which may be gone when it is called.
    /// </summary>
    private static void ChangeToLookForGift() => jiangliVelkUIManager.Select(Tab);
}

/// <summary>Gifts for hunting fight souls.</summary>
public sealed class huntsoulgiftVelkUIManager : ErrandGiftPage<huntsoulgiftVelkUIManager, VelkHuntSoulGiftResp>
{
    /// <summary>
    /// Has to equal the Id of the hunting page in HallTab, like the recruiting page's number above.
    /// </summary>
    public const int Tab = 14;

    private OnClickWrapper HuntSoulBtn => Clicks[0];

    protected override string RowTitle => "huntSoulGiftDesp";
    protected override EventTime Time => new(myResp.timesup, myResp.startTime, myResp.endTime);
    /// <summary>
    /// Taken from the session each time, as on the recruiting page, while Time depends on the last
    /// reply.
    /// </summary>
    protected override List<VelkHuoDongGift> Gifts => Session.VelkGetHuntSoulGiftItems();

    public static void Show(SceneObject parent, SceneObject? cached, Action? update, Action<SceneObject> cacheObj) =>
        Show(parent, cached, update, cacheObj, "ui_win_huntsoulgift", VelkHuoDongGiftList.Cell);

    protected override string Reason(int giftId) => string.Format(GeneralSDKDef.HuntSoulGift, myResp.activityID, giftId);

    protected override void Fetch(Action<VelkHuntSoulGiftResp?> onFinished) => Session.VelkInitHuntSoulGift(onFinished);

    protected override void Claim(int giftId, Action<bool> onFinished) => Session.VelkGetHuntSoulGift(giftId, onFinished, null);

    protected override void Refresh(Action<VelkHuntSoulGiftResp?> onFinished) =>
        Session.VelkRefreshHuntSoulGift(onFinished, null);

    protected override void Wake()
    {
        base.Wake();
        HuntSoulBtn.onClick = OnHuntSoulBtnVelkClick;
    }

    public void OnHuntSoulBtnVelkClick(SceneObject sender)
    {
        // The same way out and back as for recruiting, under the condition of the fight soul
        // feature.
        if (Features.FightSouls.Admits())
            GoTo(huntsoulVelkUIManager.With(VelkChangeToHuntSoulGift));
    }

    private static void VelkChangeToHuntSoulGift() => jiangliVelkUIManager.Select(Tab);
}
