/*
 * Sells a fund that pays gold for each level step the player reaches. Each load asks Session for
 * the fund, and VelkBindGrowthFund puts the gold paid at once in front of the level steps and
 * fills the list. The rows are drawn by VelkGrowthFundProp from the step and a resource table.
 * Pressing a row leads to a hint or a claim, depending on the step's status, and a successful
 * claim ends in Taken. Buying the fund itself goes through TopBar.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Gold at once, and more with each step of the player's level.</summary>
public sealed class growthfundVelkUIManager : VelkJiangLiUIBase<growthfundVelkUIManager>
{
    private VelkGrowthFundList growthFundList = null!;
    /// <summary>
    /// Set when the fund is bound and sent along with each claim, so the rows must come from that
    /// same fund.
    /// </summary>
    private string fundId = "";

    private Label fundDesp => Labels[1];
    private Label buyBtnLb => Labels[2];
    private OnClickWrapper buyBtn => Clicks[0];

    public static void Show(SceneObject parent, SceneObject? cached, Action? update, Action<SceneObject> keep) =>
        Show(parent, cached, update, keep, "ui_win_growthfund", "ui_item_growthfund");

    protected override void Wake()
    {
        base.Wake();
        growthFundList = Objects[0].Add<VelkGrowthFundList>();
        growthFundList.OnDetailVelkClick = OnGrowthFundItemVelkClick;
        buyBtn.onClick = static _ => TopBar.Order(ProductKind.GrowthFund);
    }

    public override void VelkLoadValue()
    {
        base.VelkLoadValue();
        Session.VelkInitGrowthFund(VelkBindGrowthFund);
    }

    private void VelkBindGrowthFund(VelkGrowthFundResp? fund)
    {
        // Both the fund and its product are needed for the texts. If either is missing, the page
        // stays as it was.
        if (fund == null || Session.VelkGetGrowthFundGiftItem() is not { } product)
            return;
        fundId = fund.id;
        // What comes with the fund itself is shown as the first step.
        var atOnce = new VelkGrowthFundLevelItem
        {
            gold = product.count,
            status = fund.isBought ? FundStepStatus.Taken : FundStepStatus.NeedsFund,
        };
        // Builds a new response around the longer list, so the extra step isn't added to the fund
        // that Session handed over.
        BindGrowthFundList(new() { levelItems = [atOnce, .. fund.levelItems] });
        VelkButtonHelper.VelkSetButtonEnabledOrange(buyBtn.Object, !fund.isBought, false);
        fundDesp.Text = Local("growthfunddesp", product.price, product.count);
        buyBtnLb.Text = Local(fund.isBought ? "VIPGift_IsBuy" : "growthfund_pay");
    }

    private void BindGrowthFundList(VelkGrowthFundResp fund) =>
        growthFundList.UpdateList(Session.VelkGetGrowthFundItems(fund), 0, false);

    public void OnGrowthFundItemVelkClick(VelkGrowthFundLevelItem step)
    {
        switch (step.status)
        {
            case FundStepStatus.NeedsFund:
                Hint(Local("growthfundnotbought"));
                break;
            case FundStepStatus.Taken:
                Hint(Local("growthfundreceived"));
                break;
            // The guarded case has to stand before the plain Waiting. For a step of level 30, a
            // player of level 25 gets this hint, while one of level 30 falls through to the claim.
            case FundStepStatus.Waiting when Player.Level < step.level:
                Hint(Local("growthfundlevelnotenough"));
                break;
            case FundStepStatus.Waiting:
                Takings.Expect();
                // The callback holds on to the pressed step, because Taken needs its level and
                // gold.
                Session.VelkRewardGrowthFund(fundId, step.level, reply => Taken(step, reply.success), null);
                break;
        }
    }

    private void Taken(VelkGrowthFundLevelItem step, bool success)
    {
        if (!success)
            return;
        Takings.ReportGold(string.Format(GeneralSDKDef.GrowthFund, step.level));
        // The reply brings just a success flag, so the reward to show is put together from the
        // step.
        Claimed([new() { itemName = "money_gold", count = step.gold }]);
    }
}

public sealed class VelkGrowthFundList : VelkListBase<VelkGrowthFundLevelItem>
{
    protected override string PrefabName => "ui_item_growthfund";
    protected override Type ItemType => typeof(VelkGrowthFundProp);
}

public sealed class VelkGrowthFundProp : HallRow<VelkGrowthFundLevelItem>
{
    private const string Table = "growthfund";

    private Label count => Labels[0];
    private Label desp => Labels[1];
    private Label btnDesp => Labels[2];
    private Sprite icon => Sprites[0];
    private Sprite frame => Sprites[1];
    private Sprite btnBg => Sprites[2];

    protected override void Wake() => onDetailVelkClick = Clicks[0];

    protected override void VelkDoBindValue(VelkGrowthFundLevelItem step)
    {
        // The step's level is also its row key in the table, so a level without an entry there has
        // no texts of its own.
        string key = $"{step.level}";
        bool isReached = Player.Level >= step.level;
        count.Text = $"x{step.gold}";
        desp.Text = ResTableFullNameWrapper.GetItem(Table, key, "desp");
        icon.Name = ResTableFullNameWrapper.GetItem(Table, key, "icon");
        VelkStarHelper.VelkBindItemFrame(frame, ResTableFullNameWrapper.GetIntItem(Table, key, "frame"), true);
        // A step above the player's level passes false twice and gets the gift_CANNOT_RECEIVE
        // caption. A reached step of an unbought fund gets it too, so the change of caption below
        // has to follow this call.
        DrawClaim(
            btnBg,
            btnDesp,
            canTake: isReached && step.status == FundStepStatus.Waiting,
            isTaken: isReached && step.status == FundStepStatus.Taken
        );
        // His level is not what he lacks.
        if (isReached && step.status == FundStepStatus.NeedsFund)
            btnDesp.Text = Local("growthfund_closed");
    }
}
