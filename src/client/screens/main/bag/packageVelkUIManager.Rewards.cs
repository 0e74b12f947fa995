/*
 * Handles selling a stack from the bag and showing what the player receives for what he gives up.
 * A sale runs from the button through the detail panel to OnconfirmSellVelkClick, which asks first
 * when the goods are rare, and then to Sell, which sends the request. Sell notes the generals in
 * owned before the request goes out, and both the pop-up and the one-by-one reveal compare the
 * rewards with that list. TakeResults has to run before ShowResult, which relies on the panels it
 * takes.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// Selling, and what the player gets for anything that he gives up.
public sealed partial class packageVelkUIManager
{
    private const float NextResult = 0.2f;

    /// <summary>From these qualities on a sale is asked about. Souls count by their general's stars.</summary>
    private const int RareGood = 4,
        RareSouls = 3;

    /// <summary>Type of what is there to be sold.</summary>
    private const int Trinket = 1;

    private SceneObject? resultPanel,
        resultBackdrop,
        continueBtn;
    private VelkRewardItemProp[] tenResults = [];
    private VelkRewardItemProp? singleResult;

    /// <summary>The pop-up of rewards, once it has been shown.</summary>
    private SceneObject? viewObj;

    /// <summary>Generals before the last request: others among its rewards are new.</summary>
    private List<string> owned = [];

    /// <summary>
    /// Reads the window's parts up to index 16, so a window that has a fourth part needs all
    /// seventeen.
    /// </summary>
    private void TakeResults()
    {
        resultPanel = Objects[3];
        tenResults = CellsAt<VelkRewardItemProp>(4, 10);
        singleResult = Objects[14].Add<VelkRewardItemProp>();
        (continueBtn, resultBackdrop) = (Objects[15], Objects[16]);
    }

    private void ShowRewards(List<VelkRewardItem> rewards) =>
        VelkReceivedItemView.ShowReceivedItemView(Object, viewObj, rewards, owned, view => viewObj = view);

    // ---- recruiting orders: each draw is turned over by itself ----

    private IEnumerator ShowResult(List<VelkRewardItem> rewards, bool ten)
    {
        resultPanel!.ActiveSelf = resultBackdrop!.ActiveSelf = true;
        continueBtn!.ActiveSelf = singleResult!.Object.ActiveSelf = false;
        VelkReceivedItemView.Reveal(rewards, owned);
        foreach (var cell in tenResults)
            cell.Object.ActiveSelf = false;
        VelkRewardItemProp[] cells = ten ? tenResults : [singleResult];
        // Zip ends with the shorter side: eight rewards on ten cells leave two hidden. A full ten
        // take about 2 seconds at 0.2 each.
        foreach (var (cell, reward) in cells.Zip(Recruiting.AsReceived(rewards, owned)))
        {
            cell.Object.ActiveSelf = true;
            cell.BindValue(reward, false);
            PopIn.Begin(cell.Object, 0);
            yield return Wait.Seconds(NextResult);
        }
        continueBtn.ActiveSelf = true;
        VelkUpdateAllList(forceFirst: false);
    }

    public void OnContinueVelkClick(SceneObject sender) => resultPanel!.ActiveSelf = false;

    // ---- sale ----

    public void OnSellBtnVelkClick(SceneObject sender)
    {
        sellDetail.VelkBindValue(currentItem!);
        sellDetail.Object.ActiveSelf = true;
    }

    public void OnconfirmSellVelkClick(SceneObject sender)
    {
        // Stack and total are fixed here, so the sale matches what the question named, however
        // late it is answered.
        var stack = currentItem!;
        int total = sellDetail.Total;
        if (total == 0)
            return;
        // The product is taken as long, since 50,000 pieces at 50,000 make 2,500,000,000, more
        // than an int can hold.
        long silver = (long)stack.price * total;
        if (IsRare(stack))
            ConfirmLoss(
                Local("package_sellRare", VelkDropHelper.VelkDropTitle(stack.itemId), total, silver),
                () => Sell(stack, total, silver)
            );
        else
            Sell(stack, total, silver);
    }

    /// <summary>
    /// A soul is asked about from 3 on while other goods need 4, and trinkets are sold without a
    /// question whatever their quality.
    /// </summary>
    private static bool IsRare(VelkPackageItemInfo stack) =>
        stack.itemType != Trinket
        && VelkDropHelper.VelkDropColor(stack.itemId) >= (Recruiting.IsSouls(stack.itemId) ? RareSouls : RareGood);

    private void Sell(VelkPackageItemInfo stack, int total, long silver)
    {
        owned = Session.GetAllWuJiangNames();
        Session.VelksellItem(
            stack.itemId,
            total,
            success =>
            {
                if (!success)
                    return;
                // Renew may choose a stack anew, which hides the pop-up, so the rewards are shown
                // only afterwards.
                Renew(gained: false);
                ShowRewards([new() { itemName = "money_silver", count = (int)Math.Min(silver, int.MaxValue) }]);
                sellDetail.Object.ActiveSelf = false;
            },
            null
        );
    }

    public void OnsellDetailCloseVelkClick(SceneObject sender) => sellDetail.Object.ActiveSelf = false;

    public void OnStretchVelkClick(SceneObject sender) => sellDetail.Object.ActiveSelf = false;
}
