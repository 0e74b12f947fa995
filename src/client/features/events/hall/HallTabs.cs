/*
 * Lists the tabs of the reward hall and draws their rows. A HallTab joins an id with the page's
 * Show and with functions that tell whether it is listed, has a red dot and can be claimed from;
 * CanClaim is the same as HasDot unless an entry sets its own. As they are functions, the array is
 * built once and the answers still follow the session. A row knows only its id: title and picture
 * come from the table jiangli, the dot from HallTab.Find.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>The static Show of a page's class.</summary>
public delegate void ShowHallPage(SceneObject parent, SceneObject? cached, Action? update, Action<SceneObject> keep);

/// <summary>A tab of the reward hall; its title and place stand in table jiangli.</summary>
public sealed record HallTab(int Id, Func<bool> IsListed, Func<bool> HasDot, ShowHallPage Show)
{
    /// <summary>
    /// The ids are keys, not positions: they name the rows of table jiangli and are repeated in the
    /// Tab constants of the errand pages. There is no 15, so Find(15) gives null. Tabs 12 and 13
    /// are never listed, so their dots do not count in IsAnyWaiting, yet Find still returns them
    /// with their dot and page.
    /// </summary>
    private static readonly HallTab[] all =
    [
        new(1, IsNotReviewed, () => Session.VelkHasMonthCard, monthcardVelkUIManager.Show)
        {
            CanClaim = () => Session.CanClaimMonthCard,
        },
        new(2, Always, () => Session.VelkHasLoginGift, logingiftVelkUIManager.Show),
        new(3, Always, () => Session.VelkHasLevelGift, levelgiftVelkUIManager.Show),
        new(4, () => Session.VelkShowVIP, () => Session.VelkHasVIPGift, vipgiftVelkUIManager.Show),
        new(5, () => Session.VelkShowPayGift, () => Session.VelkHasPayGift, paygiftVelkUIManager.Show),
        new(6, IsNotReviewed, () => Session.VelkHasGrowthFund, growthfundVelkUIManager.Show)
        {
            CanClaim = () => Session.CanClaimGrowthFund,
        },
        new(7, () => Session.VelkShowGiftCode, Never, giftcodeVelkUIManager.Show),
        new(8, () => Session.VelkShowLookForGift, () => Session.VelkHasLookForGift, lookforgiftVelkUIManager.Show),
        new(9, () => Session.VelkShowPayDayGift, () => Session.VelkHasPayDayGift, paydaygiftVelkUIManager.Show),
        new(10, () => Session.VelkShowCaiShen, () => Session.VelkHasCaiShen, caishenVelkUIManager.Show) { CanClaim = Never },
        new(11, () => Session.VelkShowFightReward, () => Session.VelkHasFightReward, fightrewardVelkUIManager.Show),
        new(12, Never, () => Session.VelkHasDailyPayGift, dailypayVelkUIManager.Show),
        new(13, Never, () => Session.VelkHasSpendGoldGift, spendgoldVelkUIManager.Show),
        new(14, () => Session.VelkShowHuntSoulGift, () => Session.VelkHasHuntSoulGift, huntsoulgiftVelkUIManager.Show),
        new(16, IsNotReviewed, () => Session.HasLifeTimeCard, LifeTimeCardVelkUIManager.VelkShow)
        {
            CanClaim = () => Session.CanClaimLifeTimeCard,
        },
        new(17, () => Session.VelkShowCallOutGift, () => Session.VelkHasCallOutGift, CallOutGiftVelkUIManager.Show)
        {
            CanClaim = Never,
        },
    ];

    /// <summary>The red dots of some tabs also invite: to a purchase, a stake or an errand.</summary>
    public Func<bool> CanClaim { get; private init; } = HasDot;

    /// <summary>Whether the hall itself has a red dot.</summary>
    public static bool IsAnyWaiting => Array.Exists(all, tab => tab.IsListed() && tab.HasDot());

    /// <summary>
    /// Finds unlisted tabs too, and gives null for an unknown id, so callers have to be ready for
    /// both.
    /// </summary>
    public static HallTab? Find(int id) => Array.Find(all, tab => tab.Id == id);

    private static bool Always() => true;

    private static bool Never() => false;

    /// <summary>
    /// Used for the tabs of the cards and the growth fund, which stay out of the list while
    /// IsPlatformSubmit is true. It is asked each time and not stored.
    /// </summary>
    private static bool IsNotReviewed() => !GenSDKHelper.instance.IsPlatformSubmit;
}

/// <summary>
/// Table and column names for the lookups of title and picture; they must be spelt as in the table.
/// </summary>
public static class VelkJiangLiTbl
{
    public const string tblName = "jiangli",
        id = "id",
        title = "title",
        picture = "picture";
}

/// <summary>
/// Its data are bare tab ids. An id that is not in the list needs no scrolling, and testing this
/// first keeps VelkFindIndex from being asked for it. VelkData must be set before NeedsNoScrolling
/// is called.
/// </summary>
public sealed class VelkJiangLiList : VelkCheckedListBase<int>
{
    protected override string PrefabName => "ui_item_jiangli";
    protected override Type ItemType => typeof(VelkJiangLiItemProp);

    /// <summary>The last tab in view is cut in half, to show that there are more. The chosen one is not left there.</summary>
    protected override bool NeedsNoScrolling(int id) => !VelkData!.Contains(id) || IsWhollyInView(VelkFindIndex(id));
}

public sealed class VelkJiangLiItemProp : VelkCheckedItemBase<int>
{
    protected override void Wake()
    {
        checkObj = Objects[0];
        onDetailVelkClick = Clicks[0];
    }

    protected override void VelkDoBindValue(int id)
    {
        // The table's key is the id as text: tab 8 reads its title from row "8".
        Labels[0].Text = ResTableFullNameWrapper.GetItem(VelkJiangLiTbl.tblName, $"{id}", VelkJiangLiTbl.title);
        Sprites[1].Name = ResTableFullNameWrapper.GetItem(VelkJiangLiTbl.tblName, $"{id}", VelkJiangLiTbl.picture);
        // Find may give null, and the comparison with true turns that into no dot. The dot is read
        // only when the row is bound, so a change after a claim shows at the next binding.
        Objects[1].ActiveSelf = HallTab.Find(id)?.HasDot() == true;
    }

    protected override void VelkafterCheck(bool isChecked)
    {
        // Both states are written out in full, so a row that loses the choice gets its plain
        // colour and its Sprites[0] back.
        Labels[0].Color = isChecked ? Color.FromBytes(255, 228, 208) : Color.FromBytes(223, 215, 214);
        Sprites[0].Object.ActiveSelf = !isChecked;
    }
}
