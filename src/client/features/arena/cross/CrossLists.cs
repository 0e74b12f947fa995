/*
 * Fills two popups of the cross-server season: the ranking of players and the pay of each title.
 * In both, With packs the rows, VelkDoInitShow unpacks them and hands them to a list once its cell
 * asset is there, and an item class draws each row. The reward popup also passes the player's own
 * title from window to list to cell, and each step must come before the row is bound, because the
 * cell compares the title while it draws.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The best of the present season.</summary>
public sealed class CrossPvpRankVelkUIManager : ArenaPopup
{
    private VelkCrossPvpRankList rankList = null!;
    private List<VelkCrossRank> players = [];

    public override string VelkgroupName => "CrossPvpRank";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        rankList = Objects[0].Add<VelkCrossPvpRankList>();
    }

    public static WindowCall With(List<VelkCrossRank> lords) => new("ui_win_CrossPvpRank", [lords]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // A missing list, or one of another type, becomes an empty ranking.
        players = pars.FirstOrDefault() as List<VelkCrossRank> ?? [];
        // Called before the assets are asked for, so the window need not wait for its rows. The
        // reward popup below does wait.
        onFinished();
        WithAssets(() => rankList.UpdateList(players, 0, false), VelkCrossPvpRankList.Cell);
    }

    /// <summary>
    /// Asks for the season again and runs the same filling with the fresh ranks. The callback is
    /// empty because nobody waits for an opening here.
    /// </summary>
    public override void AfterDealings() =>
        CrossRealm.Ask<VelkInitCrossPvpInfo>("initCrossPvp", season => VelkDoInitShow([season.ranks], static () => { }));
}

public sealed class VelkCrossPvpRankList : VelkListBase<VelkCrossRank>
{
    public const string Cell = "ui_item_crosspvprank";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkCrossPvpRankItem);
}

public sealed class VelkCrossPvpRankItem : VelkListItemBase<VelkCrossRank>
{
    private Sprite background = null!;
    private Label rank = null!,
        playerName = null!,
        valLabel = null!;
    private SceneObject fenge = null!;

    protected override void Wake()
    {
        background = Sprites[0];
        rank = Labels[0];
        playerName = Labels[1];
        valLabel = Labels[2];
        fenge = Objects[0];
    }

    protected override void VelkDoBindValue(VelkCrossRank val)
    {
        // The rank picks the mark, and the player's id decides about the frame for his own row.
        PlaceMark.Show(background, rank, val.rank);
        PlaceMark.Frame(Field<SceneObject>("own"), val.playerId);
        // The title goes before the name, as at court.
        playerName.Text = val.official;
        // The fields' names mislead: playerName has just taken the title, and this label takes the
        // player's name with his zone.
        valLabel.Text = CrossRealm.NameOf(val.zoneNum, val.nickName);
        // Shown on every second row: ranks 2, 4, 6 and so on.
        fenge.ActiveSelf = val.rank % 2 == 0;
    }
}

/// <summary>What each title is paid at the end of a season.</summary>
public sealed class CrossPvpRankRewardVelkUIManager : ArenaPopup
{
    private VelkCrossPvpRewardList rewardList = null!;
    private List<VelkCrossPvpRewardItem> ranks = [];
    private string myOfficial = "";

    public override string VelkgroupName => "CrossPvpRankReward";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        rewardList = Objects[0].Add<VelkCrossPvpRewardList>();
    }

    public static WindowCall With(List<VelkCrossPvpRewardItem> tiers, string official) =>
        new("ui_win_CrossPvpRankReward", [tiers, official]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        ranks = pars.FirstOrDefault() as List<VelkCrossPvpRewardItem> ?? [];
        myOfficial = pars.ElementAtOrDefault(1) as string ?? "";
        WithAssets(Fill, VelkCrossPvpRewardList.Cell);

        void Fill()
        {
            // Must come before UpdateList, since the cells take the title from the list while they
            // are bound.
            rewardList.MyOfficial = myOfficial;
            // Opens at the player's own tier: if his title is the fourth row, the list starts at
            // index 3. FindIndex gives -1 when no row matches, and Max turns that into the top of
            // the list.
            rewardList.UpdateList(ranks, Math.Max(0, ranks.FindIndex(row => row.official == myOfficial)), false);
            onFinished();
        }
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        rewardList.Reposition();
    }
}

public sealed class VelkCrossPvpRewardList : VelkListBase<VelkCrossPvpRewardItem>
{
    public const string Cell = "ui_item_crosspvprankreward";

    public string MyOfficial { get; set; } = "";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkCrossPvpRankRewardProp);

    protected override void VelkBindValue(VelkCrossPvpRewardItem val, SceneObject cell)
    {
        // Handed over before the base call binds the row, or the cell would compare with the title
        // from an earlier binding.
        cell.Get<VelkCrossPvpRankRewardProp>()?.MyOfficial = MyOfficial;
        base.VelkBindValue(val, cell);
    }
}

public sealed class VelkCrossPvpRankRewardProp : VelkListItemBase<VelkCrossPvpRewardItem>
{
    /// <summary>
    /// Also the index of the hint: Objects 0 to 3 are the reward cells and Objects[4] marks the
    /// player's own title.
    /// </summary>
    private const int Cells = 4;

    private Label official = null!,
        score = null!;
    private List<VelkRankRewardItemProp> items = [];
    private SceneObject myOfficialHint = null!;

    public string MyOfficial { get; set; } = "";

    protected override void Wake()
    {
        official = Labels[0];
        score = Labels[1];
        items = [.. Enumerable.Range(0, Cells).Select(cell => Objects[cell].GetOrAdd<VelkRankRewardItemProp>())];
        myOfficialHint = Objects[Cells];
    }

    protected override void VelkDoBindValue(VelkCrossPvpRewardItem reward)
    {
        official.Text = reward.official;
        score.Text = Condition(reward);
        myOfficialHint.ActiveSelf = reward.official == MyOfficial;
        // Every cell is bound, even without a drop. With two drops the third and fourth get null,
        // so they cannot keep an earlier row's items; drops beyond the fourth are not shown.
        foreach (var (index, cell) in items.Index())
            cell.VelkBindValue(
                reward.dropItems.ElementAtOrDefault(index) is { } drop ? new() { itemName = drop.name, count = drop.count } : null
            );
    }

    /// <summary>
    /// The order of the cases matters: a negative score gives no text, whatever the rank. With a
    /// score of 1200, rank 0 states the score and rank 3 states the rank.
    /// </summary>
    private static string Condition(VelkCrossPvpRewardItem reward) =>
        reward switch
        {
            { minScore: < 0 } => "",
            { rank: < 1 } => Local("crossPvpScore", reward.minScore),
            _ => Local("CrossPVP_rankReward", reward.rank),
        };
}
