/*
 * Shows one ranking whose rows the caller passes in, so it requests no ladder itself.
 * VelkDoInitShow reads the parameters in the order in which With lays them down, reports that it
 * is finished, and fills the list once the cell prefab is loaded. A click on a row goes to the
 * caller's handler or, without one, to the common player detail.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The ranking of one mode, as that mode's screen hands it over.</summary>
public sealed class singlerankVelkUIManager : UIManager
{
    /// <summary>Rankings whose players can't be looked at.</summary>
    private const int LimitedBoss = 11,
        DiceBoard = 12;

    private VelkSingleRankList rankList = null!;
    private int type;
    private Action<VelkRankPlayerInfo>? onDetailEvent;

    public override string VelkgroupName => "RankGroup";

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        rankList = Objects[0].Add<VelkSingleRankList>();
        rankList.OnDetailVelkClick = row => Act(() => OnDetailVelkClick(row));
    }

    /// <param name="format">Of a row's value; empty for the plain number.</param>
    public static WindowCall With(
        int ranking,
        List<VelkRankPlayerInfo> lords,
        string format,
        Action<VelkRankPlayerInfo>? onDetail = null
    ) => new("ui_win_singlerank", [ranking, lords, format, onDetail]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // Each parameter that is missing or of another type has a fallback: type 0, no rows, an
        // empty format, no handler.
        type = pars.FirstOrDefault() as int? ?? 0;
        var players = pars.ElementAtOrDefault(1) as List<VelkRankPlayerInfo> ?? [];
        string valFormat = pars.ElementAtOrDefault(2) as string ?? "";
        onDetailEvent = pars.ElementAtOrDefault(3) as Action<VelkRankPlayerInfo>;
        Objects[1].ActiveSelf = players.Count == 0;
        onFinished();
        WithAssets(Fill, VelkSingleRankList.Cell);

        void Fill()
        {
            if (Closed)
                return;
            rankList.ValStrFormat = valFormat;
            rankList.UpdateList(players, 0, false);
            rankList.Reposition();
        }
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(_ => OnCloseBtnVelkClick(Object));

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);

    private void OnDetailVelkClick(VelkRankPlayerInfo row)
    {
        // This test stands before the handler, so for the two named rankings even a handler passed
        // by the caller isn't called. Rows without player info, or with a null or empty id, end
        // here too.
        if (row.playerBaseInfo is not { playerID.Length: > 0 } player || type is LimitedBoss or DiceBoard)
            return;
        if (onDetailEvent != null)
            onDetailEvent(row);
        else
            playerdetailVelkUIManager.ShowRanked(this, type, player);
    }
}
