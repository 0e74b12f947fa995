/*
 * Shows the season's ranking of legions and marks the player's own. The window takes the ranking,
 * the legion and the war's data from With, loads the cell, and gives the list the key of the
 * player's legion along with the rows. The list passes that key on to each cell, and the cell
 * compares it with the key of the legion it shows.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The legions by the rounds that they have won in this season.</summary>
public sealed class LegionWarRankVelkUIManager : WarReport
{
    private VelkLegionWarRankResp myResp = new();
    private VelkLegionInfo myLegionInfo = new();
    private VelkInitLegionWarResp myLegionInitData = new();
    private VelkLegionWarRankList rankList = null!;
    private Label myRankLbl = null!;

    public override string VelkgroupName => "LegionWarRank";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        rankList = Objects[0].Add<VelkLegionWarRankList>();
        myRankLbl = Labels[0];
    }

    public static WindowCall With(VelkLegionWarRankResp ranking, VelkLegionInfo legion, VelkInitLegionWarResp war) =>
        new("ui_win_LegionWarRank", [ranking, legion, war]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // A missing argument becomes an empty object, so the window still opens, with nothing to
        // list if the ranking is the one missing.
        myResp = pars[0] as VelkLegionWarRankResp ?? new();
        myLegionInfo = pars[1] as VelkLegionInfo ?? new();
        myLegionInitData = pars[2] as VelkInitLegionWarResp ?? new();
        WithAssets(Open, VelkLegionWarRankList.Cell);

        void Open()
        {
            VelkLoadValue(myResp);
            onFinished();
        }
    }

    public void VelkLoadValue(VelkLegionWarRankResp ranking)
    {
        // The number shown is the legion's count of wins, taken from the war's data and not from
        // the ranking.
        myRankLbl.Text = $"{myLegionInitData.winCount}";
        // Has to be set before UpdateList, since the cells get their copy of it while they are
        // bound.
        rankList.myLegionID = VelkLegionWarRankList.Key(Session.VelkserverDbName, myLegionInfo.id);
        rankList.UpdateList(ranking.items, 0, false);
    }
}

public sealed class VelkLegionWarRankList : VelkListBase<LegionWarRankItem>
{
    public const string Cell = "ui_item_legionWarRank";

    public string myLegionID { get; set; } = "";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelklegionWarRankItem);

    /// <summary>A legion's number is only its own within its zone.</summary>
    public static string Key(string zone, int legionId) => $"{zone}#{legionId}";

    protected override void VelkBindValue(LegionWarRankItem val, SceneObject cell)
    {
        // Given before the base binds the value, because the item needs the key to decide whether
        // to mark itself.
        cell.Get<VelklegionWarRankItem>()!.myLegionID = myLegionID;
        base.VelkBindValue(val, cell);
    }
}

public sealed class VelklegionWarRankItem : VelkListItemBase<LegionWarRankItem>
{
    private SceneObject firstRankObj = null!,
        rankObj = null!,
        selectObj = null!;
    private Sprite rankPic = null!,
        legionPic = null!;
    private Label rankLbl = null!,
        legionName = null!,
        legionWinCount = null!;

    public string myLegionID { get; set; } = "";

    protected override void Wake()
    {
        firstRankObj = Objects[0];
        rankObj = Objects[1];
        selectObj = Objects[2];
        rankPic = Sprites[0];
        legionPic = Sprites[1];
        rankLbl = Labels[0];
        legionName = Labels[1];
        legionWinCount = Labels[2];
    }

    protected override void VelkDoBindValue(LegionWarRankItem val)
    {
        // PlaceMark answers whether the place has a mark of its own; exactly one of the two
        // objects is shown accordingly.
        firstRankObj.ActiveSelf = PlaceMark.Show(rankPic, rankLbl, val.rank);
        rankObj.ActiveSelf = !firstRankObj.ActiveSelf;
        legionName.Text = WarWords.Legion(val.zone, val.legionName);
        legionWinCount.Text = $"{val.winCount}";
        VelkLegionFlag.Bind(legionPic, val.icon);
        // Zone and number are compared together: legion 12 of another zone has a different key and
        // stays unmarked.
        selectObj.ActiveSelf = VelkLegionWarRankList.Key(val.zone, val.legionId) == myLegionID;
    }
}
