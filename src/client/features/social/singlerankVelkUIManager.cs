/*
 * Draws one ranking that is handed over in the window's parameters, and holds the list and row
 * classes for it. The window keeps the type and the click handler, and fills the list when the
 * cell prefab is loaded. RankRow takes its widgets in Wake and draws rank, name, value and stripe
 * at each binding; a subclass supplies only the stripe object and the value's text. A separate
 * helper completes a player card from a detail reply.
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

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // The parameters are read by position: type, rows, value format, click handler. A wrong
        // type counts as missing, so a changed order would give the fallbacks instead of an error.
        type = pars.FirstOrDefault() as int? ?? 0;
        var players = pars.ElementAtOrDefault(1) as List<VelkRankPlayerInfo> ?? [];
        string valFormat = pars.ElementAtOrDefault(2) as string ?? "";
        onDetailEvent = pars.ElementAtOrDefault(3) as Action<VelkRankPlayerInfo>;
        // Depends on the rows alone, so it can be set before the cell prefab is there.
        Objects[1].ActiveSelf = players.Count == 0;
        // Called without waiting for the prefab, so the window may already be closed when Fill
        // runs; hence the test in there.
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
        // Nothing opens for a null or empty player id, nor for the two named rankings, whether or
        // not a handler was passed.
        if (row.playerBaseInfo is not { playerID.Length: > 0 } player || type is LimitedBoss or DiceBoard)
            return;
        if (onDetailEvent != null)
            onDetailEvent(row);
        else
            playerdetailVelkUIManager.ShowRanked(this, type, player);
    }
}

public sealed class VelkSingleRankList : VelkListBase<VelkRankPlayerInfo>
{
    public const string Cell = "ui_item_singlerank";

    public string ValStrFormat = "";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkSingleRankItem);
}

public sealed class VelkSingleRankItem : RankRow
{
    protected override SceneObject Stripe => Objects[0];

    /// <summary>
    /// Only a value above zero is shown as a number. With val 0 and level 35 the row shows the
    /// formatted level 35, and without player info it formats level 0.
    /// </summary>
    protected override string ValueOf(VelkRankPlayerInfo row) =>
        row.val > 0 ? $"{row.val}" : VelkStarHelper.VelkLevelFormat(row.playerBaseInfo?.level ?? 0);
}

/// <summary>A medal or a number, a name and a value.</summary>
public abstract class RankRow : VelkListItemBase<VelkRankPlayerInfo>
{
    /// <summary>Sets every second row off.</summary>
    protected abstract SceneObject Stripe { get; }

    /// <summary>
    /// Called at each binding; playerBaseInfo may be null there, so an implementation has to allow
    /// for it.
    /// </summary>
    protected abstract string ValueOf(VelkRankPlayerInfo row);

    private Sprite background = null!;
    private Label rank = null!,
        playerName = null!,
        valLabel = null!;

    protected override void Wake()
    {
        onDetailVelkClick = Clicks.Find(0);
        background = Sprites[0];
        rank = Labels[0];
        playerName = Labels[1];
        valLabel = Labels[2];
    }

    protected override void VelkDoBindValue(VelkRankPlayerInfo val)
    {
        PlaceMark.Show(background, rank, val.rank);
        playerName.Text = val.playerBaseInfo?.playerName ?? "";
        valLabel.Text = ValueOf(val);
        // Goes by the rank and not by the position in the list: ranks 2 and 4 show the stripe, 1
        // and 3 hide it. It is set both ways, so a cell bound again keeps no old stripe.
        Stripe.ActiveSelf = val.rank % 2 == 0;
    }
}

public static class PlayerCards
{
    /// <summary>Adds what a ranking leaves out.</summary>
    public static void UpdatePlayerInfo(this VelkPlayerBaseInfo card, VelkRankPlayerDetailResp detail)
    {
        // The card itself is changed: these three fields are overwritten, even by null, and its
        // other fields stay.
        card.wuJiangs = detail.wuJiangs;
        card.armyName = detail.armyName;
        card.wiseskillDatas = detail.wiseskillDatas;
    }
}
