/*
 * Shows a month of sign-in gifts and a chest for many signed days, all drawn from signInitResp. A
 * load or reload fetches that state and InitValue draws the list and the rest. A click on a day
 * that is ready goes to the session, and Signed then redraws that one cell and opens the reward
 * panel; the chest has its own click and reply. Neither claim fetches the state again, so both
 * count on the session having updated the records held here before it calls back.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The month's almanac: a gift for each day that is signed, and a chest for many.</summary>
public sealed class signVelkUIManager : OfferScreen
{
    /// <summary>
    /// Ready is compared with a day's signStatus and with the chest's status alike, Taken only with
    /// the chest's.
    /// </summary>
    private const int Ready = 1,
        Taken = 2,
        RewardSize = 63;

    private VelkSignRewardScrollList signRewardScrollList = null!;
    private VelkRewardItemProp rewardItemProp = null!;
    private Label about = null!;
    private VelkPayGiftItemRewardProp[] totalRewardProps = [];
    /// <summary>
    /// Starts as an empty record, so that what reads it needs no null check before the first state
    /// arrives.
    /// </summary>
    private SignInitResp signInitResp = new();

    public override string VelkgroupName => "Sign";

    private Label month => Labels[1];
    private Label totalRewardCount => Labels[2];
    private Panel rewardPanel => Panels[0];
    private SceneObject totalRewardBtn => Objects[10];
    private UI3DFX denglong => Effects[0];

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        about = Field<Label>("about");
        signRewardScrollList = Objects[0].Add<VelkSignRewardScrollList>();
        signRewardScrollList.OnDetailVelkClick = day => Act(() => OnSignBtnVelkClick(day));
        rewardItemProp = Objects[1].Add<VelkRewardItemProp>();
        // Four slots counted from Objects[2]. The list and the reward panel's item sit at 0 and 1
        // and the chest's button at 10, so the order of objects in the prefab matters.
        totalRewardProps = VelkPayGiftItemRewardProp.Row(Objects, 4, from: 2);
    }

    /// <summary>
    /// The cell's asset has to be there before the list is filled, so drawing waits in the
    /// callback. The reward panel is hidden first, and onFinished comes last, when the screen is
    /// complete.
    /// </summary>
    public override void VelkDoInitShow(object?[] pars, Action onFinished) =>
        WithAssets(
            () =>
            {
                rewardPanel.Object.ActiveSelf = false;
                VelkAfterReloadValue();
                onFinished();
            },
            VelkSignRewardScrollList.Cell
        );

    public override void VelkAfterReloadValue()
    {
        // InitValue follows the call and is not part of the callback, so it draws the new state on
        // condition that the session answers before it returns.
        Session.VelkGetSignInitResp(state => signInitResp = state ?? new());
        InitValue();
    }

    public override void VelkDoEnable() => denglong.Play();

    public override void VelkDoShow3D() => SysDelegate.showMainScene?.Invoke(true);

    public void OncloseVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    /// <summary>For the guide: the day that can be signed, or else the one that was signed last.</summary>
    public SceneObject? TodaysGift() =>
        signInitResp.signRewards.Find(day => day.signStatus == Ready) is { } today ? signRewardScrollList.VelkFindObjOfVal(today)
        : signInitResp.signRewards.Find(day => day.day == signInitResp.monthSignTotal) is { } last
            ? signRewardScrollList.VelkFindObjOfVal(last)
        : null;

    /// <summary>
    /// The full drawing, list included. After a claim BindValue alone is enough for the texts and
    /// the chest, and the list is not filled again.
    /// </summary>
    private void InitValue()
    {
        signRewardScrollList.UpdateList(signInitResp.signRewards, 0, false);
        BindValue();
    }

    private void BindValue()
    {
        // With no chest in the state an empty record stands in, so that the lines below need no
        // checks.
        var total = signInitResp.totalSignReward ?? new();
        // One day with a VIP bonus is enough to bring the VIP wording.
        about.Text = Local(signInitResp.signRewards.Exists(static day => day.vipLevel > 0) ? "sign_aboutVip" : "sign_about");
        // Two lookups, one inside the other: month 3 gives the key "month_3", and its text is then
        // put into "signmonth".
        month.Text = Local("signmonth", Local($"month_{signInitResp.month}"));
        VelkPayGiftItemRewardProp.Fill(totalRewardProps, total.rewarItemList, RewardSize);
        VelkButtonHelper.VelkSetButtonEnabledOrange(totalRewardBtn, total.status == Ready, false);
        totalRewardCount.Text = $"{total.currentDay}/{total.needDay}";
        // Only a taken chest reads as received. One that is not earned yet has the same caption as
        // a ready one, and is told apart by its disabled button and the missing light.
        Field<Label>("totalCaption").Text = Local(total.status == Taken ? "gift_RECEIVED" : "gift_CAN_RECEIVE");
        Field<SceneObject>("chestLight").ActiveSelf = total.status == Ready;
    }

    // ---- a day ----

    public void OnSignBtnVelkClick(SignReward day)
    {
        // The list hands over whichever day was clicked; signed and future days end here, before
        // anything is expected or sent.
        if (day.signStatus != Ready)
            return;
        Takings.Expect();
        // The callback holds on to this day's record, so Signed redraws the right cell whatever is
        // clicked before the reply.
        Session.VelkSignToday(day.day, success => Signed(day, success), null);
    }

    private void Signed(SignReward day, bool success)
    {
        if (!success)
            return;
        Takings.ReportGold(GeneralSDKDef.Sign);
        Recruiting.PlaySound("sound_stamp");
        // Draws the cell from the same record, so its signStatus must have been changed by the
        // time this runs.
        signRewardScrollList.VelkUpdateValue(day);
        BindValue();
        TopBar.UpdateValue();
        // The amount is worked out here from the day and the VIP level, as the reply itself only
        // says yes or no.
        ShowReward(Takings.AsReceived(getRewardItem(day)));
    }

    /// <summary>
    /// Makes a new item and leaves the day's own count alone. The count doubles when the day has a
    /// VIP level and the player reaches it: 50 with vipLevel 2 gives 100 at VIP 2 and 50 at VIP 1.
    /// A vipLevel of 0 means no bonus for anyone.
    /// </summary>
    public static VelkRewardItem getRewardItem(SignReward day) =>
        new()
        {
            itemName = day.rewardItem.itemName,
            count = day.rewardItem.count * (day.vipLevel > 0 && Player.VipLevel >= day.vipLevel ? 2 : 1),
        };

    private void ShowReward(VelkRewardItem reward)
    {
        rewardPanel.Object.ActiveSelf = true;
        rewardItemProp.BindValue(reward, false);
        // Items with this prefix may complete destinies, so they are also passed on by name. The
        // ordinal comparison keeps the test independent of the device's language.
        if (reward.itemName.StartsWith("wujiang_", StringComparison.Ordinal))
            VelkDestinyHelper.VelkShowUnlockedDestines([reward.itemName]);
    }

    public void OnSureBtnVelkClick(SceneObject sender) => rewardPanel.Object.ActiveSelf = false;

    public void OnBesideVelkClick(SceneObject sender) => OnSureBtnVelkClick(sender);

    // ---- many days ----

    public void OnTotalSignBtnVelkClick(SceneObject sender)
    {
        // The pattern turns away a missing chest as well as one that is not ready, so total is not
        // null below.
        if (signInitResp.totalSignReward is not { status: Ready } total)
            return;
        // The reply writes the next chest into the same record.
        List<VelkRewardItem> rewards = [.. total.rewarItemList];
        Takings.Expect();
        Session.VelkGetTotalSignReward(
            success =>
            {
                if (!success)
                    return;
                // Draws the record as the reply has left it, perhaps already the next chest; the
                // rewards shown come from the copy made before the request.
                BindValue();
                TopBar.UpdateValue();
                Takings.Show(rewards);
            },
            null
        );
    }
}

public sealed class VelkSignRewardScrollList : VelkListBase<SignReward>
{
    public const string Cell = "ui_item_signReward";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkSignRewardProp);
}

/// <summary>One day of the almanac. Held, it tells what its gift is.</summary>
public sealed class VelkSignRewardProp : VelkListItemBase<SignReward>
{
    /// <summary>
    /// Compared with the day's signStatus. Any other value leaves both the signed and the notSign
    /// mark off.
    /// </summary>
    private const int Ready = 1,
        Signed = 2;

    public Label day = null!,
        VipLabel = null!,
        labelCount = null!,
        lbName = null!;
    public SceneObject signed = null!,
        notSign = null!,
        vipObj = null!,
        soul = null!,
        starRoot = null!;
    public Sprite logo = null!,
        spItemFrame = null!,
        background = null!;

    protected override void Wake()
    {
        // Nothing else here assigns the public fields, so this has to run before the first day is
        // bound.
        TakeFields();
        onDetailVelkClick = Clicks[0];
    }

    protected override void VelkDoBindValue(SignReward val)
    {
        string name = val.rewardItem.itemName;
        // A cell can be bound again to another day. It then keeps its one ItemDescription and only
        // the name changes.
        Object.GetOrAdd<ItemDescription>().itemName = name;
        var face = new ItemFace(logo, spItemFrame, soul);
        face.Show(name);
        // Has to follow face.Show, which is given the same object. The |= can switch the soul mark
        // on for chips, but does not switch off one that is already showing.
        soul.ActiveSelf |= name.StartsWith("chip_", StringComparison.Ordinal);
        // Items shown with stars get no count. For others it is the plain count, such as "x50";
        // the VIP doubling is applied only when the gift is received, in getRewardItem.
        labelCount.Text = face.ShowStars(name, starRoot) ? "" : $"x{val.rewardItem.count}";
        lbName.Text = VelkDropHelper.VelkDropTitle(name);
        day.Text = Local("signReward_title", val.day);
        vipObj.ActiveSelf = val.vipLevel >= 1;
        VipLabel.Text = $"VIP{val.vipLevel}";
        signed.ActiveSelf = val.signStatus == Signed;
        notSign.ActiveSelf = val.signStatus == Ready;
        background.Name = val.signStatus == Ready ? "paper_row_on" : "paper_row";
    }
}
