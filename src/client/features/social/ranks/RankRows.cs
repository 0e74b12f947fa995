/*
 * Provides the simpler ranking rows, with a shared base that binds rank, name and value. A derived
 * row supplies two things: the object that serves as its stripe and the text of its value. The
 * base asks for both on each binding, after Wake has collected the labels and sprites.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A medal or a number, a name and a value.</summary>
public abstract class RankRow : VelkListItemBase<VelkRankPlayerInfo>
{
    /// <summary>Sets every second row off.</summary>
    protected abstract SceneObject Stripe { get; }

    /// <summary>
    /// The row may come without playerBaseInfo, so an implementation that reads the player has to
    /// allow for null.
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
        PlaceMark.Frame(Field<SceneObject>("own"), val.playerBaseInfo?.playerID ?? "");
        playerName.Text = val.playerBaseInfo?.playerName ?? "";
        valLabel.Text = ValueOf(val);
        // Even ranks get the stripe: 2 and 4 show it, 1 and 3 do not.
        Stripe.ActiveSelf = val.rank % 2 == 0;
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
    /// A value above 0 is shown as it is, so 350 gives "350". At 0 or below the player's level
    /// takes its place, or level 0 if there is no player data.
    /// </summary>
    protected override string ValueOf(VelkRankPlayerInfo row) =>
        row.val > 0 ? $"{row.val}" : VelkStarHelper.VelkLevelFormat(row.playerBaseInfo?.level ?? 0);
}

/// <summary>Who has the most points in an event.</summary>
public sealed class VelkPointRankList : VelkListBase<VelkRankPlayerInfo>
{
    public const string Cell = "ui_item_pointrank";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkPointRankItem);
}

public sealed class VelkPointRankItem : RankRow
{
    /// <summary>
    /// In this prefab the stripe is the second sprite, not the first object as in the single
    /// ranking.
    /// </summary>
    protected override SceneObject Stripe => Sprites[1].Object;

    protected override string ValueOf(VelkRankPlayerInfo row) => $"{row.val}";
}
