/*
 * Lists of the carnival's pages and the rows they are made of. Each list names a prefab and the
 * row type that fills it; a row finds its widgets in Wake and writes one record into them when it
 * is bound. Rows with a target share TargetRow.Draw, where the name of the button's picture also
 * decides whether the button can be pressed and whether it glows. Rows are bound again with other
 * records, so a binding has to set both sides of each choice.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class firstActivityList : VelkListBase<FirstSingleActivity>
{
    public const string Cell = "ui_item_daychongzhi";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(firstActivityItemProp);
}

/// <summary>
/// Uses the same prefab as firstActivityList but another row type, so a change to that prefab's
/// widgets concerns both.
/// </summary>
public sealed class TaskActivityList : VelkListBase<FifthSingleActivity>
{
    protected override string PrefabName => firstActivityList.Cell;
    protected override Type ItemType => typeof(FifthActivityItemProp);
}

public sealed class secondActivityList : VelkListBase<SecondSingleActivity>
{
    public const string Cell = "ui_item_xiaofeirank";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(secondActivityItemProp);
}

public sealed class fourthActivityList : VelkListBase<FourthSingleActivity>
{
    public const string Cell = "ui_item_allshop";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(fourthActivityItemProp);
}

/// <summary>What the button of a target, task or goal shows.</summary>
internal static class RowButton
{
    /// <summary>
    /// These names serve as sprite names and as the state of the button: TargetRow.Draw compares
    /// against them.
    /// </summary>
    public const string Claim = "press_@art_claim_orange",
        Go = "ui_com_qianwang",
        GoLater = "press_@art_go_grey",
        Claimed = "ui_jl_yilingqu",
        Expired = "ui_qrmb_yiguoqi",
        Nothing = "";

    /// <summary>The way to where a task is done. A place that is still closed looks so, and a press tells from when on it is open.</summary>
    public static string To(string place) =>
        new TaskLink("target_task", place).Window == "" ? Nothing
        : TaskGoToHelper.VelkCheckLevelGuanQiaId(place) ? Go
        : GoLater;
}

public abstract class CarnivalRow<TRow> : VelkListItemBase<TRow>
{
    /// <summary>A list that is too short to scroll is not dragged by its pictures.</summary>
    protected static void LetDrag(IEnumerable<VelkItemBase> icons, bool isSlider)
    {
        // Pictures without a DragForward are passed over.
        foreach (var icon in icons)
            icon.Get<DragForward>()?.Enabled = isSlider;
    }
}

/// <summary>What is to be done, how far it has come, its gifts and one button.</summary>
public abstract class TargetRow<TRow> : CarnivalRow<TRow>
{
    protected VelkPayGiftItemRewardProp[] items = [];
    private Button btnGet = null!;
    private Label lbTitle = null!;
    private Sprite spGetBtn = null!;
    private Slider gauge = null!;
    private SceneObject glow = null!;

    protected override void Wake()
    {
        // The handler's field is inherited, and the widgets are taken by position, so the prefab's
        // order must fit these indices.
        onBtnVelkClick = Clicks[0];
        btnGet = Buttons[0];
        lbTitle = Labels[0];
        spGetBtn = Sprites[0];
        items = VelkPayGiftItemRewardProp.Row(Objects, 4);
        gauge = Sliders[0];
        glow = Field<SceneObject>("glow");
    }

    /// <summary>
    /// Any status but these two leaves the button without a picture, and Draw then disables it.
    /// </summary>
    protected static string PictureOf(int status) =>
        status switch
        {
            ClaimStatus.Claimable => RowButton.Claim,
            ClaimStatus.Claimed => RowButton.Claimed,
            _ => RowButton.Nothing,
        };

    protected void Draw(string target, int done, int goal, List<VelkRewardItem> rewards, string button)
    {
        VelkPayGiftItemRewardProp.Fill(items, rewards);
        lbTitle.Text = Local("jianianhuaGiftDesp", target, done, goal);
        // Made a float before dividing, as 3 of 4 would otherwise give 0 and not 0.75. A goal of 0
        // is divided by 1, while the title still shows the real goal.
        gauge.Value = (float)done / Math.Max(1, goal);
        glow.ActiveSelf = button == RowButton.Claim;
        // GoLater stays enabled, because the press is what tells the player when the place opens.
        VelkButtonHelper.VelkSetButtonEnabled(btnGet, button is RowButton.Claim or RowButton.Go or RowButton.GoLater);
        spGetBtn.Name = button;
    }
}

public sealed class firstActivityItemProp : TargetRow<FirstSingleActivity>
{
    protected override void VelkDoBindValue(FirstSingleActivity row)
    {
        // There is no way to a place here: until its status is Claimable or Claimed, the row has
        // an empty button.
        Draw(row.activityTarget, row.havaCount, row.needCount, row.rewardItemList, PictureOf(row.ReceivedStatus));
        LetDrag(items, row.isSlider);
    }
}

public sealed class FifthActivityItemProp : TargetRow<FifthSingleActivity>
{
    protected override void VelkDoBindValue(FifthSingleActivity row)
    {
        // The count decides first. At 2 of 5 the button leads to the task, whatever the status
        // says; at 5 of 5 the status chooses between claiming, claimed and nothing.
        string button = row.havaCount >= row.needCount ? PictureOf(row.ReceivedStatus) : RowButton.To(row.Way());
        Draw(row.activityTarget, row.havaCount, row.needCount, row.rewarItemList, button);
    }
}

/// <summary>A place on the roll of honour.</summary>
public sealed class secondActivityItemProp : CarnivalRow<SecondSingleActivity>
{
    private Sprite background = null!,
        head = null!;
    private Label rank = null!,
        name = null!;
    private VelkPayGiftItemRewardProp[] items = [];
    private SceneObject headObj = null!,
        glow = null!;

    protected override void Wake()
    {
        onDetailVelkClick = Clicks[0];
        background = Sprites[0];
        head = Sprites[1];
        rank = Labels[0];
        name = Labels[1];
        items = VelkPayGiftItemRewardProp.Row(Objects, 4);
        headObj = Objects[4];
        glow = Field<SceneObject>("glow");
    }

    protected override void VelkDoBindValue(SecondSingleActivity row)
    {
        // The first three have a medal in place of a number; from rank 4 on the number shows and
        // the medal is hidden.
        bool hasMedal = row.rank <= 3;
        VelkPayGiftItemRewardProp.Fill(items, row.rewardItemList);
        background.Object.ActiveSelf = glow.ActiveSelf = hasMedal;
        // The last case is meant for rank 3. Later ranks get that name too, but their background
        // is switched off above.
        background.Name = row.rank switch
        {
            1 => "ui_paihangbang_one",
            2 => "ui_paihangbang_two",
            _ => "ui_paihangbang_three",
        };
        // A row without player data passes an empty ID.
        PlaceMark.Frame(Field<SceneObject>("own"), row.playerBaseInfo?.playerID ?? "");
        rank.Object.ActiveSelf = !hasMedal;
        rank.Text = $"{row.rank}";
        name.Text = row.nickName;
        headObj.ActiveSelf = row.head != "";
        VelkAtlasHelper.VelkBindDropSprite(head, row.head);
        LetDrag(items, row.isSlider);
    }
}

/// <summary>One ware on offer.</summary>
public sealed class fourthActivityItemProp : CarnivalRow<FourthSingleActivity>
{
    /// <summary>
    /// Places of the buy button along X: with the stock text beside it, and without.
    /// </summary>
    private const int BesideStock = 45,
        Alone = -10;

    private VelkPayGiftItemRewardProp[] items = [];
    private Button btnGet = null!;
    private Label yuanjia = null!,
        xianjia = null!,
        cishu = null!,
        quanfu = null!,
        wareName = null!;
    private SceneObject bottomleft = null!,
        buyButtom = null!;

    protected override void Wake()
    {
        onBtnVelkClick = Clicks[0];
        btnGet = Buttons[0];
        yuanjia = Labels[0];
        xianjia = Labels[1];
        cishu = Labels[2];
        quanfu = Labels[3];
        wareName = Labels[4];
        items = VelkPayGiftItemRewardProp.Row(Objects, 1);
        bottomleft = Objects[1];
        buyButtom = Objects[2];
    }

    protected override void VelkDoBindValue(FourthSingleActivity row)
    {
        VelkPayGiftItemRewardProp.Fill(items, row.rewardItemList);
        VelkButtonHelper.VelkSetButtonEnabledOrange(btnGet, row.isBuy, false);
        // Named after its first reward; a missing or empty list gives no name.
        wareName.Text = row.rewardItemList is [var ware, ..] ? VelkDropHelper.VelkDropTitle(ware.itemName) : "";
        yuanjia.Text = row.yuanjia;
        xianjia.Text = row.xianjia;
        cishu.Text = row.cishu;
        quanfu.Text = row.quanfu;
        bottomleft.ActiveSelf = row.quanfu != "";
        // Reads the switch set just above, so the order of the two matters. Only X changes; Y and
        // Z stay as the prefab has them.
        buyButtom.LocalPosition = buyButtom.LocalPosition with { X = bottomleft.ActiveSelf ? BesideStock : Alone };
        LetDrag(items, row.isSlider);
    }
}
