/*
 * Shows the conquest ranking, with the player's own place, level and power beside it.
 * VelkDoInitShow stores the ranking and has the cell prefab loaded before VelkLoadValue fills the
 * labels and passes the players to VelkConquerRankList. The list creates its rows from that
 * prefab, and each VelkConquerRankItem binds one player. AfterDealings fetches a new ranking and
 * sends it through the same entry.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Who has the most conquest power.</summary>
public sealed class ConquerRankVelkUIManager : ConquestScreen
{
    /// <summary>
    /// The last rank that is shown as a number: 100 still appears, while 101 shows the unranked
    /// mark and an empty label.
    /// </summary>
    private const int Ranked = 100;

    private VelkRespZlzyRankInfo conquerRank = new();
    private VelkConquerRankList rankList = null!;
    private SceneObject unRank = null!;
    private Label myRank = null!,
        myLevel = null!,
        myPower = null!;

    public override string VelkgroupName => "conquerRank";

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        rankList = Objects[0].Add<VelkConquerRankList>();
        unRank = Objects[1];
        myRank = Labels[0];
        myLevel = Labels[1];
        myPower = Labels[2];
    }

    public static WindowCall With(VelkRespZlzyRankInfo ranking) => new("ui_win_ConquerRank", [ranking]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        conquerRank = (VelkRespZlzyRankInfo)pars[0]!;
        // The joined delegate runs in order, so the window is filled before onFinished reports it.
        // The cell is named here because the list needs its prefab as soon as UpdateList runs.
        WithAssets(VelkLoadValue + onFinished, VelkConquerRankList.Cell);
    }

    /// <summary>
    /// The callback is empty because the window is already open and nobody waits for it.
    /// </summary>
    public override void AfterDealings() => Session.GetConquestRanking(ranking => VelkDoInitShow([ranking], static () => { }));

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    public void VelkLoadValue()
    {
        unRank.ActiveSelf = conquerRank.rank > Ranked;
        // Reads back the flag set just above, so the mark and the number can't both appear.
        myRank.Text = unRank.ActiveSelf ? "" : $"{conquerRank.rank}";
        myLevel.Text = Local("conquerRank_level", Player.Level);
        myPower.Text = Local("conquerRank_power", conquerRank.capacity);
        Field<SceneObject>("nobody").ActiveSelf = conquerRank.playerRankInfos.Count == 0;
        rankList.UpdateList(conquerRank.playerRankInfos, 0, false);
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => ReturnToMap();
}

public sealed class VelkConquerRankList : VelkListBase<VelkConquerRank>
{
    /// <summary>
    /// Public so that the window can ask for the same prefab that the list uses; a new name has to
    /// be changed only here.
    /// </summary>
    public const string Cell = "ui_item_ConquerRank";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkConquerRankItem);
}

public sealed class VelkConquerRankItem : VelkListItemBase<VelkConquerRank>
{
    private const int Medals = 3;

    private Sprite background = null!,
        head = null!,
        rankBack = null!,
        frame = null!;
    private Label rank = null!,
        playerName = null!,
        level = null!,
        valLb = null!;

    /// <summary>
    /// Widgets are taken by their position in the prefab, so reordering them there changes what
    /// each field means.
    /// </summary>
    protected override void Wake()
    {
        onDetailVelkClick = Clicks[0];
        background = Sprites[0];
        head = Sprites[1];
        rankBack = Sprites[2];
        frame = Sprites[3];
        rank = Labels[0];
        playerName = Labels[1];
        playerName.Plain = true;
        level = Labels[2];
        valLb = Labels[3];
    }

    protected override void VelkDoBindValue(VelkConquerRank val)
    {
        // Ranks 1 to 3 get a picture in place of the number. Rank 2 uses ui_paihangbang_xiao2 and
        // honour_row_2; rank 4 shows its number on paper_row.
        bool hasMedal = val.rank <= Medals;
        rank.Object.ActiveSelf = !hasMedal;
        rankBack.Object.ActiveSelf = hasMedal;
        // There is no medal picture for other ranks, so the old name is left on the sprite, which
        // is hidden then.
        if (hasMedal)
            rankBack.Name = $"ui_paihangbang_xiao{val.rank}";
        background.Name = hasMedal ? $"honour_row_{val.rank}" : "paper_row";
        PlaceMark.Frame(Field<SceneObject>("own"), val.playerId);
        ShowHead(val.headTexture);
        VelkStarHelper.VelkBindHeadFrame(frame, val.breakLevel, false);
        rank.Text = $"{val.rank}";
        playerName.Text = Local("conquerRank_playerFormat", val.zoneId, val.playerName);
        level.Text = VelkStarHelper.VelkLevelFormat(val.level);
        valLb.Text = Local("conquerRank_power", val.capacity);
    }

    /// <summary>
    /// The prefix alone decides which helper binds the picture: a name that begins with ui_skill_
    /// is looked up in atlas_skill, any other is bound as a player head. The ordinal comparison is
    /// case-sensitive and doesn't depend on the language of the system.
    /// </summary>
    private void ShowHead(string headTexture)
    {
        if (headTexture.StartsWith("ui_skill_", StringComparison.Ordinal))
            VelkAtlasHelper.VelkBindSprite(head, "atlas_skill", headTexture);
        else
            VelkAtlasHelper.VelkBindPlayerHead(head, headTexture);
    }
}
