/*
 * Fills the cells of the wise skill screens: a skill in the list, an item to feed it with, and one
 * item of an advance's price. The two item cells share WiseSkillGoods, which draws an item and
 * returns how many the bag holds; the cells derive their count text and shade from that number.
 * ShowSources opens the window that tells where to get more. Cells that cache widgets do so in
 * Wake, so Wake has to run before a value is bound.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class WiseSkillList : VelkCheckedListBase<VelkWiseSkillData>
{
    public const string Cell = "ui_item_WiseSkill";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkWiseSkillItem);
}

public class VelkWiseSkillItem : VelkCheckedItemBase<VelkWiseSkillData>
{
    private SceneObject shade = null!,
        levelObj = null!,
        hint = null!;
    private WiseSkillFace face = null!;

    protected override void Wake()
    {
        checkObj = Objects.Find(0);
        shade = Objects[1];
        levelObj = Objects[2];
        hint = Objects[3];
        // The frame is sprite 0 and the icon sprite 1 in this prefab, the reverse of the feeding
        // cell below, hence the named arguments.
        face = new(Icon: Sprites[1], Frame: Sprites[0], Name: Labels[0], Level: Labels[1]);
        onDetailVelkClick = Clicks[0];
    }

    protected override void VelkDoBindValue(VelkWiseSkillData val)
    {
        face.Show(val);
        // Shade and level are opposites, so an inactive skill is darkened and shows no level; the
        // hint depends on CanActivate alone.
        shade.ActiveSelf = !val.IsActive;
        levelObj.ActiveSelf = val.IsActive;
        hint.ActiveSelf = val.CanActivate;
    }
}

/// <summary>Something of the bag that raises wise skills: its picture, and the way to more of it.</summary>
internal sealed record WiseSkillGoods(Sprite Icon, Sprite Frame, SceneObject ShardMark)
{
    /// <returns>How many the bag holds.</returns>
    public int Show(string item)
    {
        VelkAtlasHelper.VelkBindDropSprite(Icon, item);
        VelkStarHelper.VelkBindItemFrame(Frame, VelkDropHelper.VelkDropColor(item), false);
        ShardMark.ActiveSelf = WiseSkillVelkUIManager.CheckIsWiseSkillFragment(item);
        return Session.VelkGetPackageItemNum(item);
    }

    public static void ShowSources(string item, int needed, Action? onUpdate) =>
        UIController.instance.ShowWindow(
            UIController.instance.uiManager?.Object,
            dropguideVelkUIManager.With(item, needed, onUpdate),
            true,
            null
        );
}

/// <summary>One half of the price of an advance.</summary>
public sealed class VelkWiseSkillAdvanceItem : CachedBehaviour
{
    /// <summary>
    /// Handed to the source window as its update callback; it is read at the click, so it may be
    /// set after binding.
    /// </summary>
    public Action? UpdateValue;

    public void VelkDoBindValue(string itemId, int required)
    {
        int held = new WiseSkillGoods(
            Child<Sprite>("Sprite_icon"),
            Child<Sprite>("Sprite_frame"),
            Child<SceneObject>("Sprite_hint")
        ).Show(itemId);
        Child<Label>("Label_name").Text = VelkDropHelper.VelkDropTitle(itemId);
        Child<Label>("Label_own").Text = $"{held}/{required}";
        // The shade marks an item that is missing altogether, not one that falls short: 2 held of
        // 5 reads "2/5" without shade, 0 of 5 is shaded.
        Child<SceneObject>("Sprite_shade").ActiveSelf = held < 1;
        // Assigned, not added, so binding the cell again replaces the handler and its captured
        // item and amount.
        Child<OnClickWrapper>("AddBtn").onClick = _ => WiseSkillGoods.ShowSources(itemId, required, UpdateValue);
    }
}

/// <summary>Something to feed a skill with.</summary>
public sealed class VelkWiseSkillIntesifyItem : CachedBehaviour
{
    public const string Cell = "ui_item_wiseSkillIntesify";

    public Action<VelkIntensifyItem>? DoOnIntensifyItemVelkClick;

    /// <summary>
    /// Kept for the two click handlers, which need the item bound last; it starts as a blank item
    /// so that it is never null before the first binding.
    /// </summary>
    private VelkIntensifyItem _intensifyItem = new();
    private WiseSkillGoods goods = null!;
    private SceneObject shade = null!,
        addBtn = null!;
    private Label exp = null!,
        own = null!;

    protected override void Wake()
    {
        goods = new(Sprites[0], Sprites[1], Objects[0]);
        shade = Objects[1];
        addBtn = Objects[2];
        exp = Labels[0];
        own = Labels[1];
        Clicks[0].onClick = IntensifyItemClick;
        Clicks[1].onClick = AddBtnClick;
    }

    public void VelkDoBindValue(VelkIntensifyItem item)
    {
        _intensifyItem = item;
        int held = goods.Show(item.itemId);
        exp.Text = Local("bracketed", $"Exp+{item.exp}");
        own.Text = held > 0 ? $"x{held}" : "";
        // With none in the bag the cell is shaded and offers the add button; one piece is enough
        // to remove both.
        shade.ActiveSelf = addBtn.ActiveSelf = held < 1;
    }

    private void IntensifyItemClick(SceneObject sender) => DoOnIntensifyItemVelkClick?.Invoke(_intensifyItem);

    /// <summary>
    /// Feeding has no fixed price, so the amount needed is 0, and no update callback is passed.
    /// </summary>
    private void AddBtnClick(SceneObject sender) => WiseSkillGoods.ShowSources(_intensifyItem.itemId, 0, null);
}
