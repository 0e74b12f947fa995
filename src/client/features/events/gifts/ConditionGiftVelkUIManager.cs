/*
 * Offers one pack for payment and then lets its goods be claimed, with a countdown beside it. A
 * press on the button runs through Order, Paid and VelkCheckConditionGift to
 * VelkOnPaySuccessFinished, which shows the goods and at last leads back through VelkReceivedBack
 * or VelkdoBack. The record in myResp moves from NotBought over Bought to Taken and is fetched
 * again from Session after a claim or reload. A static table, shared by all openings of the
 * window, blocks a second order while a paid one is unclaimed.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A pack that the player has earned the right to order, for a day.</summary>
public sealed class ConditionGiftVelkUIManager : OfferScreen
{
    private const int NotBought = 0,
        Bought = 1,
        Taken = 2;

    /// <summary>For each kind, whether it may be ordered: not between a payment and its claim.</summary>
    private static readonly Dictionary<int, bool> allTypeDic = [];

    private ConditionGiftRewardList receiveList = null!;
    private VelkConditionGiftResp myResp = new();
    /// <summary>
    /// The last claim's reply, kept because VelkReceivedBack reads the new VIP level from it only
    /// after the goods have been shown.
    /// </summary>
    private ConditionalRewardResp? rewardResp;
    private int oldVip;

    public override string VelkgroupName => "ConditionGift";

    public static bool VelkIsNoPay => IsNoPay;

    private UI3DFX starFx => Effects[0];
    private Label lbTitle => Labels[0];
    private Label lbDesp => Labels[1];
    private Label timeLabel => Labels[2];
    private Label payPrice => Labels[3];
    private Picture giftTexture => Textures[0];
    private SceneObject payBtn => Objects[1];

    public override void VelkInitOther()
    {
        BePopup();
        receiveList = Objects[0].Add<ConditionGiftRewardList>();
    }

    public static WindowCall With(VelkConditionGiftResp? gift, Action onUpdate) => new("ui_win_conditiongift", [gift, onUpdate]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        myResp = (VelkConditionGiftResp)pars[0]!;
        onUpdate = pars.ElementAtOrDefault(1) as Action;
        WithAssets(
            () =>
            {
                // TryAdd leaves an existing entry alone, so a block set by an earlier payment
                // outlives closing and reopening the window.
                allTypeDic.TryAdd(myResp.conditionalType, true);
                VelkBindValue();
                onFinished();
            },
            ConditionGiftRewardList.Cell
        );
    }

    public override void VelkDoEnable()
    {
        starFx.Play(myResp.fxName, null);
        // Stopped first, so that enabling the window again does not leave two countdowns running.
        // A taken pack gets none.
        Stop(nameof(ShowTime));
        if (myResp.status != Taken)
            Start(ShowTime(), nameof(ShowTime));
    }

    /// <summary>The reload has made new records, and only those are aged.</summary>
    public override void VelkAfterReloadValue()
    {
        // Without a new record the old one stays. ShowTime reads the field in each round, so it
        // follows the swap without a restart.
        myResp = Session.VelkInitConditionGift(myResp.conditionalType) ?? myResp;
        VelkBindBtnInfo();
    }

    public override void OnCloseBtnVelkClick(SceneObject sender) =>
        VelkReturnBack(Object, static () => WithCurrent<mainVelkUIManager>(static main => main.VelkdoInit()));

    private void VelkBindValue()
    {
        lbTitle.Text = myResp.giftName;
        lbDesp.Text = myResp.giftDes;
        giftTexture.Name = myResp.textureName;
        receiveList.UpdateList(myResp.rewardItems, 0, false);
        VelkBindBtnInfo();
    }

    private void VelkBindBtnInfo()
    {
        // The label tells what a press would do: order at the price, or claim. In any other status
        // the pack counts as received and the button goes off.
        payPrice.Text = myResp.status switch
        {
            NotBought => Local("condition_payPrice", myResp.price),
            Bought => Local("conditionGift_receive"),
            _ => Local("gift_RECEIVED"),
        };
        VelkButtonHelper.VelkSetButtonEnabledOrange(payBtn, myResp.status != Taken, false);
    }

    private IEnumerator ShowTime()
    {
        // Only reads leaveTime and lowers nothing itself, so myResp must be the record that is
        // aged elsewhere.
        while (myResp.leaveTime > 0)
        {
            timeLabel.Text = Durations.HoursOfDay(myResp.leaveTime);
            yield return Wait.Seconds(1);
        }
        EndOffer();
    }

    private void EndOffer()
    {
        timeLabel.Object.ActiveSelf = false;
        VelkButtonHelper.VelkSetButtonEnabledOrange(payBtn, false, false);
    }

    // ---- order and claim ----

    public void OnPayBtnVelkClick(SceneObject sender)
    {
        // The order of the cases matters. A bought pack goes straight to its claim and is never
        // paid twice; only status 0 reaches the table. There true leads to an order, and false, a
        // payment whose claim has not succeeded, only to a notice. The key exists because
        // VelkDoInitShow added it.
        if (VelkIsNoPay)
            Hint(Local("payfunctionnotopen"));
        else if (myResp.status == Bought)
            VelkCheckConditionGift(null);
        else if (myResp.status != NotBought)
            Hint(Local("conditionGift_hasReceivedTips"));
        else if (allTypeDic[myResp.conditionalType])
            Order();
        else
            Confirm(Local("condtionGift_hasPayTips"), static () => { });
    }

    private void Order()
    {
        // Noted before paying, since the purchase itself may raise the level.
        oldVip = Player.VipLevel;
        var product = new VelkGiftItem
        {
            id = myResp.tradeId,
            itemId = myResp.giftID,
            price = myResp.price,
        };
        Session.Buy(product, Paid, null);
    }

    private void Paid(VelkCheckOrderResp check)
    {
        // A failed check changes neither the table nor the status, so the order can be tried
        // again.
        if (!check.success)
            return;
        // Blocked before the claim is sent, so that a claim that fails cannot open the way to a
        // second payment.
        allTypeDic[myResp.conditionalType] = false;
        // A pack whose window has gone waits on the server until the player comes again.
        myResp.status = Bought;
        if (!Closed)
            Act(() => VelkCheckConditionGift(VelkReceivedBack));
    }

    /// <summary>
    /// After a payment onFinished is VelkReceivedBack; a press on an already bought pack passes
    /// null, and VelkOnPaySuccessFinished then uses VelkdoBack, without a look at the VIP level.
    /// </summary>
    private void VelkCheckConditionGift(Action? onFinished)
    {
        Takings.Expect();
        Session.VelkBuyConditionGift(
            myResp.giftID,
            reply =>
            {
                rewardResp = reply;
                myResp = Session.VelkInitConditionGift(myResp.conditionalType) ?? myResp;
                // A successful claim allows orders again; a failed one keeps what stood: false |
                // false stays false, true | false stays true.
                allTypeDic[myResp.conditionalType] |= reply.success;
                VelkBindBtnInfo();
                if (reply.success)
                    VelkOnPaySuccessFinished(onFinished);
            },
            null
        );
    }

    private void VelkOnPaySuccessFinished(Action? onFinished)
    {
        // The countdown must not go on behind a label that EndOffer hides.
        Stop(nameof(ShowTime));
        EndOffer();
        TopBar.UpdateValue();
        onUpdate?.Invoke();
        Takings.Show(myResp.rewardItems, onFinished ?? VelkdoBack);
    }

    private void VelkReceivedBack()
    {
        // With a reply or player record missing, the comparison with null is false and the way
        // leads straight back. From level 3 to 4 the level window comes first, and it calls
        // VelkdoBack itself.
        if (oldVip < rewardResp?.playerInfo?.VipLevel)
            VelkShowWindow(Object, viplevelupVelkUIManager.With(oldVip, VelkdoBack), true, null);
        else
            VelkdoBack();
    }

    private void VelkdoBack()
    {
        // Leaves only when the record says so; otherwise the window stays open for another press.
        if (myResp.status == Taken)
            OnCloseBtnVelkClick(Object);
    }
}

public sealed class ConditionGiftRewardList : VelkListBase<VelkRewardItem>
{
    public const string Cell = "ui_item_conditionGiftReward";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(ConditionGiftRewardItem);
}

/// <summary>One of a pack's goods. Held, it tells what it is.</summary>
public sealed class ConditionGiftRewardItem : VelkListItemBase<VelkRewardItem>
{
    public Label count = null!,
        name = null!;
    public Sprite logo = null!,
        spItemFrame = null!,
        jinengshu = null!,
        jiangling = null!;
    public SceneObject soul = null!;
    public UI3DFX fx = null!;

    protected override void Wake() => TakeFields();

    protected override void VelkDoBindValue(VelkRewardItem reward)
    {
        // A cell may be bound more than once, so the description is added the first time and found
        // again later.
        var description = Object.GetOrAdd<ItemDescription>();
        description.itemName = reward.itemName;
        description.isNull = reward.itemName == "";
        var face = new ItemFace(logo, spItemFrame, soul, jinengshu, jiangling.Object);
        // An entry without goods has to wipe everything, or the cell would go on showing what it
        // held before.
        if (description.isNull)
        {
            face.Clear();
            fx.Stop();
            name.Text = count.Text = "";
            return;
        }
        face.Show(reward.itemName);
        fx.Play();
        name.Text = VelkDropHelper.VelkDropTitle(reward.itemName);
        count.Text = $"{reward.count}";
    }
}
