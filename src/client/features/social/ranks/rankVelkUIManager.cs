/*
 * Shows the zone's leaderboards under one row of tabs. Opening the window loads the two cell
 * prefabs, fills the tabs and checks one of them. VelkOnPageChanged stores the tab's type, picks
 * the value format and asks Session for the ladder, and the reply fills the list and the player's
 * own line. The field type is shared by the request, the reply and the row click, so it has to be
 * set before a ladder is requested. A click on a row opens a king's team or the common player
 * detail.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The leaderboards of the zone: the best fifty of each, and the player's own place.</summary>
public sealed class rankVelkUIManager : UIManager
{
    private const int count = 50;

    private VelkRankList rankList = null!;
    private VelkRankBtnList rankBtnList = null!;
    private SceneObject unRank = null!,
        nobody = null!;
    private Label myRank = null!,
        myVal = null!,
        myArmyRank = null!;

    /// <summary>A <see cref="VelkRankType"/>; 0 before the first.</summary>
    private int type;

    /// <summary>The kings whose teams have been asked for.</summary>
    private readonly Dictionary<string, VelkWangZheRankPlayerInfo> players = [];

    public override string VelkgroupName => "RankGroup";

    public override void VelkInitOther()
    {
        ShowWindowAni = ShowShadow = true;
        rankList = Objects[0].Add<VelkRankList>();
        unRank = Objects[1];
        rankBtnList = Objects[2].Add<VelkRankBtnList>();
        nobody = Field<SceneObject>("nobody");
        myRank = Labels[0];
        myVal = Labels[1];
        myArmyRank = Labels[2];
    }

    public static WindowCall With(int ranking) => new("ui_win_rank", [ranking]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // Both handlers are in place before Open fills the tabs and sets the checked one;
        // VelkOnPageChanged is reached only through the tab handler.
        rankList.OnDetailVelkClick = row => Act(() => VelkOnDetail(row));
        rankBtnList.OnDetailVelkClick = tab => Act(() => VelkOnPageChanged(tab));
        WithAssets(Open, VelkRankList.Cell, VelkRankBtnList.Cell);

        void Open()
        {
            // When the first parameter is missing, null or not an int, the cast gives null and the
            // window opens on Fight.
            VelkLoadValue(pars.FirstOrDefault() as int? ?? VelkRankType.Fight);
            onFinished();
        }
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        rankBtnList.Reposition();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);

    public void VelkLoadValue(int tab)
    {
        // The ids are stored as text, and int.Parse throws on one that is no number. The filter
        // runs at ToList, so the switches behind IsOffered are read anew at each call.
        var tabIds = ResTableContainer
            .GetTable(VelkRankBtnTbl.tblName)!
            .GetCol(VelkRankBtnTbl.id)!
            .Select(int.Parse)
            .Where(IsOffered);
        rankBtnList.UpdateList(tabIds.ToList(), 0, false);
        rankBtnList.VelkCheckedValue = tab;
    }

    /// <summary>
    /// An id without a case of its own is offered, so a new row in the table appears without a
    /// change here.
    /// </summary>
    private static bool IsOffered(int tab) =>
        tab switch
        {
            VelkRankType.WangZhe => Features.King.IsOpen,
            VelkRankType.Army => !GenSDKHelper.instance.HideSubmit,
            _ => true,
        };

    public void VelkOnPageChanged(int tab)
    {
        type = tab;
        // The four named ladders get an empty format. Any other tab n needs the text rankformat_n,
        // and Show needs rankmyval_n for all but WangZhe and Army.
        bool showsValues = type is not (VelkRankType.PVP or VelkRankType.WangZhe or VelkRankType.Level or VelkRankType.Army);
        rankList.ValStrFormat = showsValues ? Local($"rankformat_{type}") : "";
        VelkBindList();
    }

    public override void AfterDealings() => VelkBindList();

    public void VelkBindList() => Session.VelkLoadLadder(type, count, Show, ShowNothing);

    private void Show(VelkRankResp myResp)
    {
        // Rank 0 still counts as ranked; only a negative myRank means that the player has no
        // place.
        bool isOfLegions = type == VelkRankType.Army,
            isRanked = myResp.myRank >= 0;
        rankList.UpdateList(myResp.infos, 0, slideIn: true);
        nobody.ActiveSelf = myResp.infos.Count == 0;
        myVal.Text = isOfLegions || type == VelkRankType.WangZhe ? "" : Local($"rankmyval_{type}", myResp.myVal);
        myRank.Text = isRanked ? $"{myResp.myRank}" : "";
        // An army without a place is told so in words by myArmyRank, so the unranked sign stays
        // off there. With myRank -1, Army shows rank_unAddRank, while another tab shows the sign
        // beside pvp_myRank.
        unRank.ActiveSelf = !isRanked && !isOfLegions;
        if (isOfLegions)
            myArmyRank.Text = Local(isRanked ? "rank_myArmyRank" : "rank_unAddRank");
        else
            myArmyRank.Text = Local("pvp_myRank");
    }

    /// <summary>The rows of the last leaderboard must not stand under the new one's tab.</summary>
    private void ShowNothing()
    {
        rankList.UpdateList(new List<VelkRankPlayerInfo>(), 0, false);
        myVal.Text = myRank.Text = myArmyRank.Text = "";
        // Both signs go off as well, because without a reply it isn't known whether the ladder is
        // empty or the player unranked.
        unRank.ActiveSelf = nobody.ActiveSelf = false;
    }

    public void VelkOnDetail(VelkRankPlayerInfo row)
    {
        if (type == VelkRankType.Army || row.playerBaseInfo is not { playerID: not "" } player)
            return;
        if (type == VelkRankType.WangZhe)
            ShowKing(player.playerID);
        else
            playerdetailVelkUIManager.ShowRanked(this, type, player);
    }

    private void ShowKing(string id)
    {
        // An entry is written only when the reply arrives. A request that brings none leaves
        // nothing behind, and the next click asks again; after a reply, this window object uses
        // the stored team without asking.
        if (players.TryGetValue(id, out var known))
            Open(known);
        else
            Session.VelkWangZheRankPlayerDetail(id, king => Open(players[id] = king), null);

        void Open(VelkWangZheRankPlayerInfo king) =>
            VelkShowWindow(Object, wangzheoppformationVelkUIManager.With(king), true, null);
    }
}
