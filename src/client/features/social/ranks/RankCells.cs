/*
 * Draws the leaderboard window's tabs and its lines. A tab is bound to the number of a board and
 * reads its caption and icon from the rank table by that number. A line is bound to one ranked
 * player and gets its value format from the list, which must hand it over before the line is
 * bound.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public static class VelkRankBtnTbl
{
    public const string tblName = "rank",
        id = "id",
        title = "title",
        atlas = "atlas",
        icon = "icon";
}

public sealed class VelkRankBtnList : VelkCheckedListBase<int>
{
    public const string Cell = "ui_item_rankBtn";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkRankBtnItemProp);
}

/// <summary>The tab of one leaderboard.</summary>
public sealed class VelkRankBtnItemProp : VelkCheckedItemBase<int>
{
    private static readonly Color chosen = Color.FromBytes(226, 201, 183),
        notChosen = Color.FromBytes(177, 169, 168);

    private Sprite icon = null!;
    private Label title = null!;

    protected override void Wake()
    {
        icon = Sprites[0];
        title = Labels[0];
        checkObj = Sprites[1].Object;
        onDetailVelkClick = Clicks[0];
    }

    protected override void VelkDoBindValue(int val)
    {
        // The board's number is the row key, and caption, atlas and sprite name are looked up
        // under it.
        string Cell(string column) => ResTableFullNameWrapper.GetItem(VelkRankBtnTbl.tblName, $"{val}", column);
        Object.Name = $"RankTab{val}";
        title.Text = Cell(VelkRankBtnTbl.title);
        VelkAtlasHelper.VelkBindSprite(icon, Cell(VelkRankBtnTbl.atlas), Cell(VelkRankBtnTbl.icon), normalSize: true);
        icon.Object.LocalPosition = new(val == VelkRankType.Kill ? -103 : -100, 6, 0);
    }

    /// <summary>
    /// The check changes the caption's colour; the mark itself is the object given to checkObj in
    /// Wake.
    /// </summary>
    protected override void VelkafterCheck(bool isChecked) => title.Color = isChecked ? chosen : notChosen;
}

public sealed class VelkRankList : VelkListBase<VelkRankPlayerInfo>
{
    public const string Cell = "ui_item_rankItem";

    /// <summary>Empty for a leaderboard whose order says it all.</summary>
    public string ValStrFormat = "";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkRankItem);

    protected override void VelkBindValue(VelkRankPlayerInfo val, SceneObject cell)
    {
        // The format has to reach the row before the base call binds it, or the value would be
        // written with the format left from earlier.
        cell.Get<VelkRankItem>()?.VelkValStrFormat = ValStrFormat;
        base.VelkBindValue(val, cell);
    }
}

/// <summary>One line of the roll of honour; the first three are gold, silver and bronze.</summary>
public sealed class VelkRankItem : VelkListItemBase<VelkRankPlayerInfo>
{
    private const string Flag = "ui_skill_";
    private const float HonouredHead = 1.18f;

    public string VelkValStrFormat = "";

    private Sprite background = null!,
        head = null!;
    private Sprite[] ranks = [];
    private Label playerName = null!,
        level = null!,
        valLb = null!,
        rankLab = null!;

    protected override void Wake()
    {
        background = Sprites[0];
        head = Sprites[1];
        ranks = [Sprites[2], Sprites[3], Sprites[4]];
        playerName = Labels[0];
        level = Labels[1];
        valLb = Labels[2];
        rankLab = Labels[3];
        onDetailVelkClick = Clicks[0];
    }

    protected override void VelkDoBindValue(VelkRankPlayerInfo val)
    {
        // A line without player data reads from a fresh record instead of null.
        var player = val.playerBaseInfo ?? new();
        bool hasMedal = val.rank is >= 1 and <= 3;
        // Places count from 0 and ranks from 1: rank 2 lights the medal at place 1 and puts out
        // the other two. Rank 4, or 0, lights none.
        foreach (var (place, medal) in ranks.Index())
            medal.Object.ActiveSelf = val.rank == place + 1;
        // Both outcomes are set each time, so a row bound to another player keeps nothing of the
        // last one. Rank 2 hides the number, takes honour_row_2 and enlarges the head to 1.18;
        // rank 4 shows "4" on paper_row at normal size.
        rankLab.Object.ActiveSelf = !hasMedal;
        rankLab.Text = $"{val.rank}";
        background.Name = hasMedal ? $"honour_row_{val.rank}" : "paper_row";
        PlaceMark.Frame(Field<SceneObject>("own"), player.playerID);
        head.Object.Parent!.LocalScale = new(hasMedal ? HonouredHead : 1);
        ShowHead(player.headTexture);
        playerName.Text = player.playerName;
        level.Text = VelkStarHelper.VelkLevelFormat(player.level);
        // An empty format gives an empty text, whatever the value. With a format such as "{0}
        // pts", a value of 120 becomes "120 pts".
        valLb.Text = string.Format(VelkValStrFormat, val.val);
    }

    /// <summary>A legion has its flag for a head.</summary>
    private void ShowHead(string headTexture)
    {
        // What follows the prefix is the key into the skill table, which gives the atlas, while
        // the whole name is the sprite. For "ui_skill_12" the key is "12".
        if (headTexture.StartsWith(Flag, StringComparison.Ordinal))
            VelkAtlasHelper.VelkBindSprite(
                head,
                ResTableFullNameWrapper.GetItem("skill", headTexture[Flag.Length..], "atlasName"),
                headTexture
            );
        else
            VelkAtlasHelper.VelkBindPlayerHead(head, headTexture);
    }
}
