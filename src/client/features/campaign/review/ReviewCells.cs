/*
 * Draws the parts of the plain campaign lists: rows for chapters, rows for stages, and star boxes.
 * A list class names its prefab and the item type for its rows; the item looks up its controls in
 * Wake and fills them from an entry in VelkDoBindValue. The star box is no list item: its window
 * calls BindValue and hands in the action for a click.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class VelkPVEDaGuanListAudit : VelkListBase<VelkDaGuanIndex>
{
    public const string Cell = "ui_item_daguanAudit";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(PVEDaGuanItemAudit);
}

public sealed class PVEDaGuanItemAudit : VelkListItemBase<VelkDaGuanIndex>
{
    private Label daguanName = null!,
        daguanIndexL = null!,
        currentStatus = null!;
    private Picture texture = null!;

    protected override void Wake()
    {
        // Three labels share the name text_lbl, so the path before it is what tells them apart.
        daguanName = Child<Label>("text_lbl");
        daguanIndexL = Child<Label>("text/text_lbl");
        currentStatus = Child<Label>("star/text_lbl");
        texture = Child<Picture>("pic_sp");
        onDetailVelkClick = Clicks[0];
    }

    protected override void VelkDoBindValue(VelkDaGuanIndex val)
    {
        daguanName.Text = CampaignTables.Chapter(val.id, "name");
        daguanIndexL.Text = CampaignTables.Caption(val.id);
        texture.Name = CampaignTables.Chapter(val.id, "texture");
        // The lock is tested first: a locked chapter reads as locked even if one of its boxes is
        // ready.
        currentStatus.Text = Local(
            val.locked ? "pveAudit_locked"
            : val.boxStatusList.Contains(RewardState.Ready) ? "pveAudit_boxReady"
            : "pveAudit_open"
        );
    }
}

public sealed class VelkPveXiaoGuanListAudit : VelkListBase<VelkXiaoGuan>
{
    public const string Cell = "ui_item_xiaoguanAudit";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(PVEXiaoGuanItemAudit);
}

public sealed class PVEXiaoGuanItemAudit : VelkListItemBase<VelkXiaoGuan>
{
    private static readonly Color unearned = Color.FromBytes(96, 96, 96);

    private Label xiaoguanName = null!;
    private Sprite[] stars = [];

    protected override void Wake()
    {
        xiaoguanName = Child<Label>("text_lbl");
        // The controls are numbered from 1 and the array from 0, so star1_sp is at index 0.
        stars = [.. Enumerable.Range(1, 3).Select(n => Child<Sprite>($"star{n}_sp"))];
        onDetailVelkClick = Clicks[0];
    }

    protected override void VelkDoBindValue(VelkXiaoGuan val)
    {
        xiaoguanName.Text = Local("pveAudit_stage", CampaignTables.Stage(val, "title"), val.leaveCount, val.totalCount);
        // With two stars won, indexes 0 and 1 turn white and index 2 grey. Both colours are set,
        // so a row bound to another stage keeps none of its former stars.
        foreach (var (index, star) in stars.Index())
            star.Color = index < val.star ? Color.White : unearned;
    }
}

/// <summary>A star box that doesn't show what is in it, and answers a click until it is empty.</summary>
public sealed class VelkPVEStarRewardAuditProp : CachedBehaviour
{
    private Label starCount = null!;
    private Sprite icon = null!;

    protected override void Wake()
    {
        starCount = Child<Label>("text_lbl");
        icon = Child<Sprite>("baoxiang_sp");
    }

    public void BindValue(int star, int status, Action<int, int> clickAction, int index)
    {
        starCount.Text = $"{star}";
        VelkPVEStarRewardProp.Paint(icon, index, status);
        // Binding again replaces the handler on the same wrapper, so clicks don't add up. The
        // handler passes on the star and status of this binding, and a claimed box gets none.
        Object.GetOrAdd<OnClickWrapper>().onClick = status == RewardState.Claimed ? null : _ => clickAction(star, status);
    }
}
