/*
 * Lists the reward tiers of a ranking and marks the one that holds the player's rank. The window
 * reads the tiers and the text keys from its parameters, hands rank and keys to the list, and
 * fills it once the cell prefab is loaded. Each cell is given its list when it is bound, and asks
 * it whether the tier is the player's own and which keys to use. Rank and keys therefore have to
 * be set before UpdateList.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What the ranks of a ranking win, with the player's own in sight.</summary>
public sealed class rankrewardVelkUIManager : UIManager
{
    private VelkRankRewardList rewardList = null!;

    public override string VelkgroupName => "RankReward";

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        rewardList = Objects[0].Add<VelkRankRewardList>();
    }

    /// <param name="hint">Key of the line above the tiers.</param>
    /// <param name="label">Key of a tier's caption.</param>
    /// <param name="title">Key of the window's title.</param>
    public static WindowCall With(
        VelkCheckRewardResp tiers,
        string hint = "",
        string label = "",
        string title = "limited_rewards"
    ) => new("ui_win_rankreward", [tiers, hint, label, title]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        var rewardResp = pars.FirstOrDefault() as VelkCheckRewardResp ?? new();
        rewardList.VelkCurrentBank = rewardResp.myRank;
        // An empty key, which is the default in With, leaves the list's own key standing. The
        // title below has no such test, since its default is already a real key.
        if (pars.ElementAtOrDefault(1) is string { Length: > 0 } rankHint)
            rewardList.VelkRankHint = rankHint;
        if (pars.ElementAtOrDefault(2) is string { Length: > 0 } rankLabel)
            rewardList.VelkRankLabel = rankLabel;
        if (pars.ElementAtOrDefault(3) is string title)
            Field<Label>("title").Text = Local(title);
        WithAssets(VelkLoadValue, VelkRankRewardList.Cell);

        void VelkLoadValue()
        {
            // The prefab may arrive after the window was closed; then the list isn't touched and
            // onFinished isn't called.
            if (Closed)
                return;
            // FindIndex gives -1 when no tier holds the player's rank, and Max turns that into the
            // first row. With tiers 1-1, 2-3 and 4-10, rank 5 gives index 2 and rank 50 gives 0.
            rewardList.UpdateList(rewardResp.records, Math.Max(0, rewardResp.records.FindIndex(rewardList.IsOwn)), false);
            onFinished();
        }
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        rewardList.Reposition();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(_ => OnCloseBtnVelkClick(Object));

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);
}

public sealed class VelkRankRewardList : VelkListBase<VelkRewardRecord>
{
    public const string Cell = "ui_item_rankreward";

    private int currentRank;

    /// <summary>The player's rank.</summary>
    public int VelkCurrentBank
    {
        get => currentRank;
        set => currentRank = value;
    }

    /// <summary>
    /// Keys of the titles of several ranks, and of one. {0} and {1} are the first and the last rank; where a rank is a place on a
    /// road, {2} and {3} are the steps that lie behind them.
    /// </summary>
    public string VelkRankHint { get; set; } = "PVPRank";
    public string VelkRankLabel { get; set; } = "ranklabel";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkRankRewardItem);

    /// <summary>
    /// Both ends belong to the tier: 4-10 holds ranks 4 and 10 but not 11. If tiers overlapped,
    /// each cell that holds the rank would be marked, while the window looks up only the first.
    /// </summary>
    public bool IsOwn(VelkRewardRecord tier) => tier.minRank <= currentRank && currentRank <= tier.maxRank;

    protected override void VelkBindValue(VelkRewardRecord val, SceneObject cell)
    {
        // Set before the value is bound, because VelkDoBindValue reads the list for the own mark
        // and the text keys.
        cell.Get<VelkRankRewardItem>()?.list = this;
        base.VelkBindValue(val, cell);
    }
}

public sealed class VelkRankRewardItem : VelkListItemBase<VelkRewardRecord>
{
    /// <summary>
    /// The reward places are Objects 3 to 6; Objects 0 to 2 are the marks that Wake takes by
    /// themselves.
    /// </summary>
    private const int FirstCell = 3,
        Cells = 4;

    /// <summary>A tier that reaches so far is for all the others.</summary>
    private const int Everybody = 999;

    internal VelkRankRewardList list = null!;

    private SceneObject firstRankObj = null!,
        rankObj = null!,
        myRankObj = null!;
    private Label rankTitle = null!;
    private Sprite rankTitleSprite = null!;
    private VelkRankRewardItemProp[] items = [];

    protected override void Wake()
    {
        firstRankObj = Objects[0];
        rankObj = Objects[1];
        myRankObj = Objects[2];
        rankTitle = Labels[0];
        rankTitleSprite = Sprites[0];
        items = [.. Enumerable.Range(FirstCell, Cells).Select(place => Objects[place].GetOrAdd<VelkRankRewardItemProp>())];
    }

    protected override void VelkDoBindValue(VelkRewardRecord val)
    {
        bool isOneRank = val.minRank == val.maxRank;
        // A medal needs a tier of exactly one rank, from 1 to 3. The tier 2-2 gets the sprite
        // ending in 2, while 1-3 and 4-4 get a text.
        bool hasMedal = isOneRank && val.minRank is >= 1 and <= 3;
        firstRankObj.ActiveSelf = hasMedal;
        rankObj.ActiveSelf = !hasMedal;
        myRankObj.ActiveSelf = list.IsOwn(val);
        // The single rank is tested first, so 999-999 would still use VelkRankLabel. 11-999 takes
        // PVPRankBelow, and 4-10 takes VelkRankHint with the numbers 4, 10, 3 and 9. All four
        // numbers are passed in each case, and the text picks those it needs.
        if (hasMedal)
            rankTitleSprite.Name = $"ui_paihangbang_xiao{val.minRank}";
        else
            rankTitle.Text = Local(
                isOneRank ? list.VelkRankLabel
                    : val.maxRank >= Everybody ? "PVPRankBelow"
                    : list.VelkRankHint,
                val.minRank,
                val.maxRank,
                val.minRank - 1,
                val.maxRank - 1
            );

        VelkRewardItem[] money =
        [
            new() { itemName = "money_silver", count = val.silver },
            new() { itemName = "money_gold", count = val.gold },
        ];
        // Silver comes first, then gold, then the items, and a sum of zero takes no place. With
        // 100 silver, no gold and two items, three cells are filled and the fourth is given null,
        // which hides it. There are four cells, so a fifth reward isn't drawn.
        VelkRewardItem[] rewards = [.. money.Where(sum => sum.count > 0), .. val.items];
        for (int i = 0; i < Cells; i++)
            items[i].VelkBindValue(rewards.ElementAtOrDefault(i));
    }
}

/// <summary>One reward of a rank, or an empty place.</summary>
public sealed class VelkRankRewardItemProp : VelkItemBase
{
    /// <summary>
    /// A null item hides the place and also empties its name, count and picture, so that nothing of
    /// an earlier tier stays behind when the cell is bound again.
    /// </summary>
    public void VelkBindValue(VelkRewardItem? item)
    {
        var face = new ItemFace(Sprites[0], Sprites[1], Sprites[2].Object);
        isNull = item == null;
        Object.ActiveSelf = item != null;
        itemName = item?.itemName ?? "";
        Labels[2].Text = item == null ? "" : $"x{item.count}";
        if (item == null)
            face.Clear();
        else
            face.Show(itemName);
    }
}
