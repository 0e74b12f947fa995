/*
 * Runs the visit to a scholar: shows whether the next one is free or what it costs, sends the
 * request and reveals the gifts. A click goes through the checks, then straight to Visit when it
 * is free or through a buying dialog when it is not. A successful reply opens the gift panel,
 * announces the generals and restarts the countdown. Prices and times come from myResp, so the
 * widgets must be taken and the record loaded before anything here is drawn.
 */
using System.Collections;
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// A visit to a scholar brings six gifts at once; now and then it is free.
public sealed partial class exploreVelkUIManager
{
    private const float GiftGrows = 0.3f,
        GiftArrives = 0.2f,
        BetweenGifts = 0.1f;

    private Label visitMoney = null!,
        nextFreeTime = null!,
        money = null!;
    private VelkRewardItemProp[] visitRewardItemProps = [];
    private SceneObject visitPanel = null!,
        visitCollider = null!,
        freeObj = null!,
        nextFreeTimeObj = null!,
        moneyObj = null!;

    /// <summary>
    /// Zero already counts as free, as does anything below it. Reads the loaded record, so it must
    /// not be asked before the session has answered.
    /// </summary>
    private bool IsVisitFree => State.nextFreeTime <= 0;

    private void TakeVisitWidgets()
    {
        visitMoney = Labels[5];
        nextFreeTime = Labels[7];
        money = Labels[8];
        visitPanel = Objects[10];
        visitRewardItemProps = CellsAt<VelkRewardItemProp>(11, 6);
        visitCollider = Objects[17];
        freeObj = Objects[22];
        nextFreeTimeObj = Objects[23];
        moneyObj = Objects[24];
    }

    public void BindFreeTime()
    {
        freeObj.ActiveSelf = IsVisitFree;
        nextFreeTimeObj.ActiveSelf = moneyObj.ActiveSelf = !IsVisitFree;
        money.Text = $"{myResp.exploreVisitMoney}";
    }

    /// <summary>
    /// Redraws once a second and binds again after the wait, so the switch to "free" shows before
    /// the loop ends. It then stops for good, which is why a new visit has to start it again.
    /// </summary>
    private IEnumerator ShowFreeTime()
    {
        BindFreeTime();
        while (!IsVisitFree)
        {
            nextFreeTime.Text = Durations.Hours(State.nextFreeTime);
            yield return Wait.Seconds(1);
            BindFreeTime();
        }
    }

    public void OnVisitBtnVelkClick(SceneObject sender)
    {
        if (!VelkCheckStatusHelper.VelkCheckExploreVisitVIP(myResp.exploreVisitVIP) || !CanPayVisit())
            return;
        if (IsVisitFree)
            Visit();
        else
            VelkShowBuyCountAlertView(
                Local("BuyTitle"),
                Local("explorevisithint"),
                myResp.exploreVisitMoney,
                Local("cancel"),
                null,
                Local("sure"),
                Visit,
                false,
                "ui_com_yuanbao"
            );
    }

    public void OnVisitAgainBtnVelkClick(SceneObject sender)
    {
        if (CanPayVisit())
            Visit();
    }

    public void OnVisitCloseVelkClick(SceneObject sender) => visitPanel.ActiveSelf = false;

    public void OnVisitStretchVelkClick(SceneObject sender) => visitPanel.ActiveSelf = false;

    /// <summary>
    /// A free visit short-circuits the gold check, so a player without gold can still make it.
    /// </summary>
    private bool CanPayVisit() => IsVisitFree || TopBar.CheckGold(myResp.exploreVisitMoney);

    public void Visit()
    {
        if (!IsVisitFree)
            PublisherReports.SpendsGold(myResp.exploreVisitMoney, "ExploreVisit");
        // Taken before the request, so that Welcome compares the gifts with the generals who
        // served before this visit.
        var owned = Session.GetAllWuJiangNames();
        Session.VelkExploreVisit(
            reply =>
            {
                if (!reply.success)
                    return;
                ShowGifts(reply.rewardItems);
                Welcome(reply.rewardItems, owned);
                StartAnew(ShowFreeTime(), nameof(ShowFreeTime));
            },
            null
        );
    }

    private void ShowGifts(List<VelkRewardItem> gifts)
    {
        visitPanel.ActiveSelf = visitCollider.ActiveSelf = true;
        visitMoney.Text = $"{myResp.exploreVisitMoney}";
        // Zip stops at the shorter side. With four gifts the last two cells keep their old
        // content, but they are hidden below and ShowReward does not bring them back.
        foreach (var (cell, gift) in visitRewardItemProps.Zip(gifts))
            cell.BindValue(gift, resize: false);
        foreach (var cell in visitRewardItemProps)
            cell.Object.ActiveSelf = false;
        StartAnew(ShowReward(gifts.Count), nameof(ShowReward));
    }

    /// <summary>
    /// Reveals the gifts one after another, about 0.3 seconds each, so six take roughly 1.8
    /// seconds. The collider stays active until the last has landed.
    /// </summary>
    private IEnumerator ShowReward(int gifts)
    {
        foreach (var cell in visitRewardItemProps.Take(gifts).Select(prop => prop.Object))
        {
            cell.ActiveSelf = true;
            for (float shown = 0; shown < GiftArrives; shown += Clock.Step)
            {
                // Growth is measured against 0.3 seconds but ends after 0.2, so a gift reaches
                // about two thirds of its size and then jumps to full. The floor keeps the scale
                // above zero in the first frame.
                cell.LocalScale = new(Math.Max(0.0001f, shown / GiftGrows));
                yield return null;
            }
            cell.LocalScale = Vector3.One;
            yield return Wait.Seconds(BetweenGifts);
        }
        visitCollider.ActiveSelf = false;
    }

    /// <summary>A general who has come himself may complete a bond, or serves already.</summary>
    private static void Welcome(List<VelkRewardItem> gifts, List<string> owned)
    {
        // Splits the generals among the gifts by whether they served before. A lookup yields an
        // empty sequence for a missing key, so either group may be absent.
        var serving = gifts
            .Select(gift => gift.itemName)
            .Where(name => name.StartsWith("wujiang_", StringComparison.Ordinal))
            .ToLookup(owned.Contains);
        if (serving[true].Any())
            Hint(Local("lookforexistwujiang", string.Join(',', serving[true].Select(VelkDropHelper.VelkDropTitle))));
        VelkDestinyHelper.VelkShowUnlockedDestines([.. serving[false]]);
    }
}
