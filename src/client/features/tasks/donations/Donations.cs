/*
 * Fits the shared donation screen to three events and supplies the chests and rows that it fills.
 * Each manager passes its two request names and its rules to the base, opens through With, turns a
 * stage into a clip or picture, and ties Known to its own place in the session. The base calls
 * BindValue on the chests at each redraw, and a click on a ready chest goes back to it with the
 * chest's id. Rows are bound when the player presses to see what a gift earns.
 */
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// The one event whose own record is already the type the base works with. Its stages are animation
/// clips instead of pictures.
/// </summary>
public sealed class SnowmanVelkUIManager()
    : DonationScreen<SnowmanInitResp, SnowmanRewardProp, SnowmanDonateRewardProp>(
        "BuildSnowMan",
        "RewardSnowMan",
        VelkERuleType.Sonwman
    )
{
    /// <summary>A clip for each stage.</summary>
    private static readonly string[] data = ["ball", "snowman", "soldier", "general"];

    public override string VelkgroupName => " Snowman";
    /// <summary>
    /// Object 6 is the animated figure here, so the rows start one place later than in the base.
    /// </summary>
    protected override int FirstRow => 7;
    protected override string TimeOutKey => "Snowman_TimeOut";

    private SkeletalAnimation fx => Objects[6].Get<SkeletalAnimation>()!;

    /// <summary>
    /// The state travels as the first parameter, which VelkDoInitShow casts back to the event's
    /// record; the type here must match TState.
    /// </summary>
    public static WindowCall With(SnowmanInitResp state) => new("ui_win_Snowman", [state]);

    /// <summary>
    /// Stages run from 0 to 3, one for each entry of data. The clip is stored as firstClip in the
    /// same step as it is played.
    /// </summary>
    protected override void ShowStage(int stage) => fx.Play(fx.firstClip = data[stage], loop: true);

    /// <summary>
    /// Read by the base in AfterDealings and written at the end of each LoadValue.
    /// </summary>
    protected override SnowmanInitResp? Known
    {
        get => Session.SnowmanHint;
        set => Session.SnowmanHint = value;
    }
}

public sealed class DaYanSanJunVelkUIManager()
    : DonationScreen<DaYanSanJunInitResp, DaYanSanJunRewardProp, DaYanSanJunDonateRewardProp>(
        "allOfTheArmedForcesDonate",
        "allOfTheArmedForcesActivityReward",
        VelkERuleType.DaYanSanJun
    )
{
    /// <summary>
    /// Shares its index with FxPositions: a picture added, removed or moved here needs the same
    /// change there.
    /// </summary>
    private static readonly string[] foodTextureNames =
    [
        "ui_dysj_yanxi01",
        "ui_dysj_yanxi02",
        "ui_dysj_yanxi03",
        "ui_dysj_yanxi04",
    ];

    /// <summary>Where the steam rises.</summary>
    private static readonly Vector3[] FxPositions = [new(-19, 12, 0), new(-57, 2, 0), new(40, 2, 0), new(56, 48, 0)];

    public override string VelkgroupName => " DaYanSanJun";

    private Picture shipTexture => Textures[0];
    private UI3DFX snowFx => Effects[0];

    public static WindowCall With(DaYanSanJunInitResp state) => new("ui_win_DaYanSanJun", [state]);

    /// <summary>
    /// Picture and effect change together, because the steam has a different place in each of the
    /// four pictures.
    /// </summary>
    protected override void ShowStage(int stage)
    {
        shipTexture.Name = foodTextureNames[stage];
        snowFx.Object.LocalPosition = FxPositions[stage];
    }

    protected override DaYanSanJunInitResp? Known
    {
        get => Session.DaYanSanJunHint;
        set => Session.DaYanSanJunHint = value;
    }
}

public sealed class CaoChuanJieJianVelkUIManager()
    : DonationScreen<CaoChuanJieJianInitResp, CaoChuanJieJianRewardProp, CaoChuanJieJianDonateRewardProp>(
        "arrowByGrasShipDonate",
        "arrowByGrasShipActivityReward",
        VelkERuleType.CaoChuanJieJian
    )
{
    private static readonly string[] shipTextureNames =
    [
        "ui_ccjj_caochuan01",
        "ui_ccjj_caochuan02",
        "ui_ccjj_caochuan03",
        "ui_ccjj_caochuan04",
    ];

    public override string VelkgroupName => " CaoChuanJieJian";

    private Picture shipTexture => Textures[0];

    public static WindowCall With(CaoChuanJieJianInitResp state) => new("ui_win_CaoChuanJieJian", [state]);

    /// <summary>
    /// Only the picture depends on the stage; the other objects keep the places the base expects.
    /// </summary>
    protected override void ShowStage(int stage) => shipTexture.Name = shipTextureNames[stage];

    protected override CaoChuanJieJianInitResp? Known
    {
        get => Session.CaoChuanJieJianHint;
        set => Session.CaoChuanJieJianHint = value;
    }
}

/// <summary>A chest on the bar. Held, it shows what is in it; one that is ready opens at a click.</summary>
public abstract class DonationChest : HeldDetail
{
    private OnClickWrapper onBtnVelkClick = null!;
    private UI3DFX fx = null!;
    private VelkRewardItemProp[] rewardProps = [];
    private Label starHint = null!,
        starCount = null!;
    private Sprite icon = null!;
    private int id;
    /// <summary>
    /// Null until the first BindValue, which DoClick allows for.
    /// </summary>
    private Action<int>? clickAction;

    /// <summary>
    /// The panel that the base class knows as detailPanel, under the name that fits its use here.
    /// </summary>
    private Panel rewardPanel => detailPanel;

    protected override void Wake()
    {
        starCount = Labels[0];
        starHint = Labels[1];
        detailPanel = Panels[0];
        fx = Effects[0];
        onBtnVelkClick = Clicks[0];
        icon = Sprites[0];
        rewardProps = CellsAt<VelkRewardItemProp>(0, 4);
        rewardPanel.Object.ActiveSelf = false;
    }

    /// <param name="lacksOwnGift">The others have given enough, but who takes must give too.</param>
    public void BindValue(SnowManRewardItem chest, bool lacksOwnGift, Action<int> onClaim)
    {
        bool isReady = chest.status == ClaimStatus.Claimable;
        id = chest.id;
        clickAction = onClaim;
        // Without a handler a chest that is not ready ignores clicks, so the screen gets claims
        // only for claimable ones. DoClick passes on the id stored above.
        onBtnVelkClick.onClick = isReady ? DoClick : null;
        starCount.Text = TransToNum(chest.needCount);
        // The order matters: a claimed chest says so even if lacksOwnGift is set, and the plain
        // need is shown only when neither applies.
        starHint.Text =
            chest.status == ClaimStatus.Claimed ? Local("gift_RECEIVED")
            : lacksOwnGift ? Local("Snowman_giveFirst")
            : Local("Snowman_Rewardhint", chest.needCount);
        icon.Name =
            isReady ? "ui_com_baoxiang3_2"
            : chest.status == ClaimStatus.Claimed ? "ui_com_baoxiang3_3"
            : "ui_com_baoxiang3";
        // Stopped at each bind, since a chest that was ready before may have been claimed by now.
        fx.Stop();
        if (isReady)
            fx.Play();
        ShowContents(chest.rewardItems);
    }

    private void ShowContents(List<VelkRewardItem> items)
    {
        // Cells take their widgets when they are first switched on.
        bool isHeld = rewardPanel.Object.ActiveSelf;
        rewardPanel.Object.ActiveSelf = true;
        foreach (var (i, cell) in rewardProps.Index())
        {
            // Cells past the end of the list are switched off, so nothing remains from an earlier
            // bind. Items beyond the four cells are not shown.
            cell.Object.ActiveSelf = i < items.Count && items[i].itemName != "";
            if (cell.Object.ActiveSelf)
                cell.BindValue(items[i], false);
        }
        // Put back as it was, so a redraw neither opens the panel nor closes it under the player's
        // finger.
        rewardPanel.Object.ActiveSelf = isHeld;
    }

    /// <summary>
    /// For 25000, TransToNum below divides by a float and gives "2.5W", while 9999 stays "9999".
    /// The invariant format keeps the decimal point whatever the language of the device.
    /// </summary>
    public void DoClick(SceneObject sender) => clickAction?.Invoke(id);

    /// <summary>From ten thousand on in tens of thousands, "2.5W".</summary>
    public static string TransToNum(int number) =>
        number < 10000 ? $"{number}" : FormattableString.Invariant($"{number / 10000f:G7}W");
}

/// <summary>One piece of what is wanted, and what it earns.</summary>
public abstract class DonationRow : CachedBehaviour
{
    private VelkRewardItemProp donateObj = null!,
        rewardObj = null!;

    protected override void Wake()
    {
        donateObj = Objects[0].Add<VelkRewardItemProp>();
        rewardObj = Objects[1].Add<VelkRewardItemProp>();
    }

    public void VelkBindValue(SnowManDonateReward row)
    {
        // The count is fixed at 1 because the reward beside it is what a single piece earns.
        donateObj.BindValue(new() { itemName = row.donateItem, count = 1 }, false);
        rewardObj.BindValue(row.rewardItem, false);
    }
}

/// <summary>
/// The chest classes add nothing to their base. They exist because the screen creates its chests
/// through new(), which an abstract class does not satisfy.
/// </summary>
public sealed class SnowmanRewardProp : DonationChest;

public sealed class DaYanSanJunRewardProp : DonationChest;

public sealed class CaoChuanJieJianRewardProp : DonationChest;

/// <summary>
/// The same holds for the rows: a concrete type for each event, with all behaviour in DonationRow.
/// </summary>
public sealed class SnowmanDonateRewardProp : DonationRow;

public sealed class DaYanSanJunDonateRewardProp : DonationRow;

public sealed class CaoChuanJieJianDonateRewardProp : DonationRow;
