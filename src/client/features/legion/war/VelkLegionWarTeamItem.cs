/*
 * Fills a team's cell from its first general, or with placeholders while showWuJiang is false, and
 * supplies the list that names this cell's prefab and item type. Wake takes the widgets by
 * position, so the prefab's order has to match the indices.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class VelkLegionWarTeamList : VelkCheckedListBase<VelkLegionWarTeam>
{
    public const string Cell = "ui_item_legionwarteam";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkLegionWarTeamItem);
}

/// <summary>A team in the field, shown by its first general: an enemy on the map, or one of the player's in his list.</summary>
public sealed class VelkLegionWarTeamItem : VelkCheckedItemBase<VelkLegionWarTeam>
{
    /// <summary>Stands for whatever the enemy keeps secret.</summary>
    public const string Unknown = "???";

    private Sprite icon = null!,
        frame = null!;
    private Label title = null!;
    private SceneObject allDeadObj = null!;
    private Action<VelkLegionWarTeam>? clickEvent;

    protected override void Wake()
    {
        onDetailVelkClick = Clicks[0];
        checkObj = Objects[0];
        allDeadObj = Objects[1];
        icon = Sprites[0];
        frame = Sprites[1];
        title = Labels[0];
    }

    /// <summary>For a cell outside a list.</summary>
    public void VelkBindValue(VelkLegionWarTeam team, Action<VelkLegionWarTeam> onClick)
    {
        // DoOnClick hands over the val bound at the moment of the click, so one handler serves
        // whichever team the cell holds.
        onDetailVelkClick!.onClick = DoOnClick;
        clickEvent = onClick;
        VelkValue = team;
    }

    public void DoOnClick(SceneObject sender) => clickEvent?.Invoke(val);

    public override bool VelkCanClickDetail() => !val.AllDead;

    protected override void VelkDoBindValue(VelkLegionWarTeam val)
    {
        // A hidden team that is all dead shows no mark, since both flags must be true; the mark
        // would tell what the question marks conceal.
        allDeadObj.ActiveSelf = val is { showWuJiang: true, AllDead: true };
        if (!val.showWuJiang)
        {
            icon.Name = "";
            frame.Name = VelkStarHelper.EMPTY_HEAD_WENHAO;
            title.Text = Unknown;
            return;
        }
        var leader = val.FirstWuJiang;
        VelkAtlasHelper.VelkBindDropSprite(icon, leader.name);
        VelkStarHelper.VelkBindHeadFrame(frame, leader.breakLevel, false);
        // An empty playerId builds the title from the leader's name; any other id shows the
        // nickName.
        title.Text = val.playerId == "" ? Local("legionwar_teamName", VelkDropHelper.VelkDropTitle(leader.name)) : val.nickName;
    }
}
