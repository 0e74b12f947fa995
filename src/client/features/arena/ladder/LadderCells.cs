/*
 * Holds the cells of the ladder: the ranking's list with its boards, and the heads of the player's
 * team. VelkPVPLadderRankList names the prefab and the item type, and VelkPVPLadderRankItem fills
 * such a board from a ranking row. VelkPVPWuJiangItem stands apart from the list and is bound
 * directly with a general's values.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class VelkPVPLadderRankList : VelkListBase<VelkRankPlayerInfo>
{
    public const string Cell = "ui_item_pvpladderrank";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkPVPLadderRankItem);
}

/// <summary>A name board on the wall of the best.</summary>
public sealed class VelkPVPLadderRankItem : VelkListItemBase<VelkRankPlayerInfo>
{
    private Sprite icon = null!;
    private Label rank = null!,
        playerName = null!,
        level = null!;

    protected override void Wake()
    {
        icon = Sprites[0];
        rank = Labels[0];
        playerName = Labels[1];
        level = Labels[2];
        onDetailVelkClick = Clicks[0];
    }

    protected override void VelkDoBindValue(VelkRankPlayerInfo val)
    {
        // A row without base info gets a blank lord, so the board is still filled instead of
        // failing on null.
        var lord = val.playerBaseInfo ?? new();
        // Draws the rank and also reports whether it has a medal, which picks the board further
        // down.
        bool hasMedal = PlaceMark.Show(icon, rank, val.rank);
        PlaceMark.Frame(Field<SceneObject>("own"), lord.playerID);
        Object.Name = $"Board{val.rank}";
        Field<Sprite>("board").Name = hasMedal ? "name_board_honoured" : "name_board";
        VelkAtlasHelper.VelkBindPlayerHead(Field<Sprite>("head"), lord.headTexture);
        playerName.Text = lord.playerName;
        level.Text = VelkStarHelper.VelkLevelFormat(lord.level);
    }
}

/// <summary>A general of the player's ladder team, or an empty place.</summary>
public sealed class VelkPVPWuJiangItem : CachedBehaviour
{
    private Sprite headFrame = null!,
        logo = null!,
        talent = null!;
    private Label? wujiangName;
    private Label wujiangLevel = null!;
    private SceneObject starRoot = null!;

    protected override void Wake()
    {
        headFrame = Sprites[0];
        logo = Sprites[1];
        talent = Sprites[2];
        // Two labels are the name and the level; a single one is the level, and then there is no
        // name to show.
        wujiangName = Labels.Count > 1 ? Labels[0] : null;
        wujiangLevel = Labels[Labels.Count > 1 ? 1 : 0];
        starRoot = Objects[0];
    }

    /// <summary>
    /// An empty name stands for an empty place: both texts are blanked and the head is cleared,
    /// whatever the numbers say.
    /// </summary>
    public void VelkBindValue(string name, int star, int level, int breakLevel)
    {
        var head = new SmallHead(logo, headFrame, talent, starRoot);
        wujiangName?.Text = name == "" ? "" : VelkDropHelper.VelkDropTitle(name);
        wujiangLevel.Text = name == "" ? "" : $"{level}";
        if (name == "")
            head.Clear();
        else
            head.Show(name, star, breakLevel);
    }
}
