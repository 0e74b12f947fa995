/*
 * Lists experience potions, with one shared cell that draws them and two concrete cells that
 * differ in where they find their widgets. The count held decides everything visible: tint, count
 * label, button and which tap is allowed. Wake must set the widgets before a potion is bound; only
 * the button may be missing. Tints also serves other cells that grey out what is lacking.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A kind of potion: a tap drinks one while the bag holds any; the button is for one that is missing.</summary>
public abstract class PotionCell : VelkListItemBase<VelkYaoShuiItem>
{
    public Label num = null!,
        exp = null!;
    public Sprite icon = null!,
        frame = null!;

    public override bool VelkCanClickDetail() => val.Held > 0;

    /// <summary>
    /// The counterpart of VelkCanClickDetail: with 2 held only the detail tap passes, with 0 only
    /// the button.
    /// </summary>
    public override bool VelkCanClickBtn() => val.Held == 0;

    protected override void VelkDoBindValue(VelkYaoShuiItem val)
    {
        // The item's name is built from the id, so id 3 gives item_xiaohao_jingyan_3; picture and
        // frame are both looked up by it.
        string item = $"item_xiaohao_jingyan_{val.id}";
        VelkAtlasHelper.VelkBindDropSprite(icon, item);
        VelkStarHelper.VelkBindItemFrame(frame, VelkDropHelper.VelkDropColor(item), false);
        icon.Color = Tints.Of(val.Held > 0);
        num.Object.ActiveSelf = val.Held > 0;
        num.Text = $"x{val.Held}";
        exp.Text = $"+{val.exp}";
        // The plain cell's Wake sets no button, hence the null check.
        onBtnVelkClick?.Object.ActiveSelf = val.Held == 0;
    }
}

public sealed class YaoShuiPropList : VelkListBase<VelkYaoShuiItem>
{
    protected override string PrefabName => "ui_item_exp";
    protected override Type ItemType => typeof(VelkYaoShuiPropItem);
}

public sealed class VelkYaoShuiPropItem : PotionCell
{
    protected override void Wake()
    {
        onDetailVelkClick = Clicks[0];
        onBtnVelkClick = Clicks[1];
        num = Labels[0];
        exp = Labels[1];
        icon = Sprites[0];
        frame = Sprites[1];
    }

    protected override void VelkDoBindValue(VelkYaoShuiItem val)
    {
        base.VelkDoBindValue(val);
        Labels[2].Text = VelkDropHelper.VelkDropTitle(val.name);
    }
}

public sealed class VelkYaoShuiPropAuditList : VelkListBase<VelkYaoShuiItem>
{
    protected override string PrefabName => "ui_item_expAudit";
    protected override Type ItemType => typeof(VelkYaoShuiPropAuditItem);
}

public sealed class VelkYaoShuiPropAuditItem : PotionCell
{
    protected override void Wake()
    {
        onDetailVelkClick = Object.GetOrAdd<OnClickWrapper>();
        num = Child<Label>("count_lbl");
        exp = Child<Label>("desp_lbl");
        icon = Child<Sprite>("head_sp");
        frame = Child<Sprite>("touxiang_sp");
    }
}

/// <summary>What the player lacks is drawn grey.</summary>
public static class Tints
{
    private static readonly Color missing = new(0.5f, 0.5f, 0.5f, 1);

    public static Color Of(bool isThere) => isThere ? Color.White : missing;
}
