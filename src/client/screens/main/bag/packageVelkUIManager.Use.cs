/*
 * Uses items from the bag, singly or in bulk, and handles chests that offer a choice and caskets
 * that hold a horse. The handlers branch on the item's kind and on the room for fight souls; apart
 * from the horse's own request, what they send goes through Use, which names currentItem and hands
 * a successful reply to a callback. That callback renews the bag before it shows rewards. The
 * choice panel keeps its state in currentChooseItem and isChooseRewardBatchUse, and the horse
 * window keeps its own in isInReceiveHorseTalent.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// Using what lies in the bag, one at a time or many, and choosing from what a chest offers.
public sealed partial class packageVelkUIManager
{
    /// <summary>
    /// An id that starts with this also starts with box_, so a fight soul box passes the checks for
    /// room and then shows its rewards like other boxes.
    /// </summary>
    private const string FightSoulBox = "box_fightsoul",
        Potion = "item_xiaohao_jingyan_";

    private SceneObject? choosePanel;
    private PackageChooseRewardList? chooseList;
    private HorseTalentCustomWindow? giftWindow;

    /// <summary>What the player would take from the chest.</summary>
    private VelkRewardItem? currentChooseItem;
    private bool isChooseRewardBatchUse,
        isInReceiveHorseTalent;

    private void TakeChoices()
    {
        (choosePanel, chooseList) = (Objects[25], Objects[26].Add<PackageChooseRewardList>());
        chooseList.OnDetailVelkClick = VelkOnChooseItemClick;
        giftWindow = Objects[27].Add<HorseTalentCustomWindow>();
    }

    private static bool Is(string id, string prefix) => id.StartsWith(prefix, StringComparison.Ordinal);

    // ---- one at a time ----

    public void OnUseBtnVelkClick(SceneObject sender)
    {
        var stack = currentItem!;
        // The order matters: type 3 goes to the generals even if it has rewards to choose from,
        // and a chest with a choice is offered before the room for souls is looked at.
        if (stack.itemType == 3)
            UseOnGeneral(stack.itemId);
        else if (stack.rewardItems.Count > 0)
            OfferChoice([.. stack.rewardItems], many: false);
        else if (IsFull(stack.itemId))
            Hint(Local("huntsoulfull"));
        else
            Use(1, many: false, null, reply => AfterUse(stack.itemId, reply));
    }

    /// <summary>Potions are drunk where the generals are.</summary>
    private void UseOnGeneral(string itemId) =>
        VelkChangeWindow(
            Object,
            "ui_win_wujiangdetail",
            true,
            () =>
            {
                if (Is(itemId, Potion) && UIController.instance.uiManager is wujiangdetailVelkUIManager generals)
                    generals.ClickLevelup();
            }
        );

    /// <summary>
    /// Sends the use of the chosen stack and calls onUsed only when the reply reports success; a
    /// refusal leaves the bag as it is shown.
    /// </summary>
    private void Use(int count, bool many, string? reward, Action<VelkPackageResp> onUsed)
    {
        // Read before the request, or generals gained by it could already count as owned.
        owned = Session.GetAllWuJiangNames();
        Session.VelkuseItem(
            currentItem!.itemId,
            many,
            reply =>
            {
                if (reply.success)
                    onUsed(reply);
            },
            null,
            count,
            reward
        );
    }

    private void AfterUse(string itemId, VelkPackageResp reply)
    {
        // The horse is only shown at this point; renewing the bag waits until
        // OnReceiveHorseTalentBtnVelkClick gets its reply.
        if (reply.horseTalentCustom is { } horse)
        {
            ShowGift(horse, received: false);
            return;
        }
        // Boxes alone are treated as a gain here; after a draw ShowResult lists the bag itself.
        Renew(gained: Is(itemId, "box_"));
        if (Is(itemId, "box_"))
            ShowRewards(reply.rewardItems);
        else if (itemId is Recruiting.OneDraw or Recruiting.TenDraws)
            Start(ShowResult(reply.rewardItems, itemId == Recruiting.TenDraws));
    }

    // ---- many at a time ----

    public void OnBatchUseBtnVelkClick(SceneObject sender)
    {
        var stack = currentItem!;
        if (IsFull(stack.itemId))
            Hint(Local("huntsoulfull"));
        else if (useDetail == null)
            WarnOfLoss(stack.itemId, stack.count, () => VelkSendBatchUseMsg(1));
        else
        {
            useDetail.VelkBindValue(stack);
            useDetail.Object.ActiveSelf = true;
        }
    }

    public void OnconfirmBatchUseVelkClick(SceneObject sender)
    {
        int total = useDetail!.Total;
        if (total == 0)
            return;
        var stack = currentItem!;
        WarnOfLoss(
            stack.itemId,
            total,
            () =>
            {
                // For three chests an offer of 5 is shown as 15; the product is formed in long and
                // capped at the largest int. The multiplied offers are new objects, so those of
                // the stack keep their counts.
                if (stack.rewardItems.Count == 0)
                    VelkSendBatchUseMsg(total);
                else
                    OfferChoice(VelkConvertRewardList(stack.rewardItems, total), many: true);
            }
        );
    }

    /// <summary>What so many chests offer together.</summary>
    private static List<VelkRewardItem> VelkConvertRewardList(List<VelkRewardItem> offers, int total) =>
        offers.ConvertAll(offer => new VelkRewardItem
        {
            itemName = offer.itemName,
            count = int.CreateSaturating((long)offer.count * total),
        });

    private void VelkSendBatchUseMsg(int count) => Use(count, many: true, null, AfterMany);

    private void AfterMany(VelkPackageResp reply)
    {
        // Kept before Renew, which moves currentItem to another stack when this one is used up.
        string itemId = currentItem!.itemId;
        Renew(gained: true);
        if (Is(itemId, "box_"))
            ShowRewards(reply.rewardItems);
    }

    public void OnuseDetailCloseVelkClick(SceneObject sender) => useDetail!.Object.ActiveSelf = false;

    public void OnuseStretchVelkClick(SceneObject sender) => useDetail!.Object.ActiveSelf = false;

    // ---- fight souls, of which there is only room for so many ----

    /// <summary>Up to the last one: who holds them all can hunt no more.</summary>
    private static int FreePlaces => Session.VelkSysInfo.maxFightSoulNum - 1 - Session.VelkVelkFightSoulCount();

    /// <summary>
    /// With a maximum of 100 and 99 souls held, FreePlaces is 100 - 1 - 99 = 0 and the box counts
    /// as full.
    /// </summary>
    private static bool IsFull(string itemId) => Is(itemId, FightSoulBox) && FreePlaces <= 0;

    private void WarnOfLoss(string itemId, int count, Action goOn)
    {
        // With two places free, two boxes go through without a question and three are asked about.
        if (!Is(itemId, FightSoulBox) || count <= FreePlaces)
            goOn();
        else
            Confirm(Local("tongtian_soulfull"), goOn);
    }

    // ---- chests that let the player choose ----

    private void OfferChoice(List<VelkRewardItem> offers, bool many)
    {
        // Remembered for OnSureChooseRewardVelkClick, which picks the count and the flag by it.
        isChooseRewardBatchUse = many;
        // Only hidden: its Total is read again when a choice for many chests is confirmed.
        useDetail?.Object.ActiveSelf = false;
        // An earlier choice must go, or it could be confirmed for a chest that does not offer it.
        ClearChoice();
        choosePanel!.ActiveSelf = true;
        chooseList!.ShowOneByOne(offers, perLine: 6);
    }

    private void VelkOnChooseItemClick(VelkRewardItem item) => currentChooseItem = item;

    private void ClearChoice()
    {
        currentChooseItem = null;
        chooseList!.VelkSetChecked(null!);
    }

    public void OnSureChooseRewardVelkClick(SceneObject sender)
    {
        // Refuses when nothing is chosen and also when the chosen item's name is null or empty,
        // since the name is what gets sent.
        if (currentChooseItem is not { itemName.Length: > 0 } choice)
            Hint(Local("package_chooseRewardTips1"));
        else
            Use(
                isChooseRewardBatchUse ? useDetail!.Total : 1,
                isChooseRewardBatchUse,
                choice.itemName,
                reply =>
                {
                    // The bag is renewed first because that can hide the reward pop-up, which
                    // ShowRewards then brings up.
                    Renew(gained: true);
                    CloseChoice();
                    ShowRewards(reply.rewardItems);
                }
            );
    }

    public void OnCloseChooseRewardVelkClick(SceneObject sender) => CloseChoice();

    private void CloseChoice()
    {
        ClearChoice();
        choosePanel!.ActiveSelf = false;
    }

    // ---- caskets that hold a gifted horse ----

    private void ShowGift(VelkHorseTalentCustom horse, bool received)
    {
        giftWindow!.VelkBindValue(horse, received);
        giftWindow.Object.ActiveSelf = true;
    }

    /// <summary>
    /// One button serves twice: the first press asks for the horse, and once it has been received
    /// the next press closes the window.
    /// </summary>
    public void OnReceiveHorseTalentBtnVelkClick(SceneObject sender)
    {
        int needed = Rules.unlockTalentPlayerLevel;
        if (isInReceiveHorseTalent)
            OnCloseHorseTalentBtnVelkClick(sender);
        else if (Player.Level < needed)
            Hint(Local("canNotCustomTalentTips", needed));
        else
            Session.VelkGetCustomHorseTalent(
                currentItem!.itemId,
                reply =>
                {
                    if (!reply.success)
                        return;
                    // Set only after success, so a refused request can be tried again with the
                    // same button.
                    isInReceiveHorseTalent = true;
                    ShowGift(reply.horse!, received: true);
                    Renew(gained: true);
                    // The stable's list is extended only when initedHorse is set; otherwise it is
                    // left alone.
                    if (initedHorse)
                        stable.horseList.Add(reply.horseBase!);
                },
                null
            );
    }

    public void OnCloseHorseTalentBtnVelkClick(SceneObject sender)
    {
        // Reset here so that the button asks for a horse again when the next casket is opened.
        isInReceiveHorseTalent = false;
        giftWindow!.Object.ActiveSelf = false;
    }
}
