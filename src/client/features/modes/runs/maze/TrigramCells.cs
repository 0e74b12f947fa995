/*
 * Draws the signs on the trigram wheel and the list of pills to feed. Each sign is bound to an
 * index, an item and a click handler, and is later told which index is selected, so binding has to
 * come before checking. A pill shows how many of it the player owns, and that same count decides
 * which of its two clicks is open.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A trigram on the wheel, or the yin-yang in its middle.</summary>
public sealed class VelkBaGuaYinYangProp : CachedBehaviour
{
    private UI3DFX firstFx = null!,
        secondFx = null!;
    private OnClickWrapper onClickWrapper = null!;
    private VelkBaGuaItem opp = new();
    private int index;
    private Action<int, VelkBaGuaItem>? onClickEvent;

    protected override void Wake()
    {
        firstFx = Effects[0];
        secondFx = Effects[1];
        onClickWrapper = Clicks[0];
        // The handler is set once and reads index, opp and onClickEvent at the moment of the tap,
        // so a cell that is bound again needs no new wiring.
        onClickWrapper.onClick = _ => onClickEvent?.Invoke(index, opp);
    }

    public void VelkBindValue(int type, VelkBaGuaItem item, Action<int, VelkBaGuaItem> onClick)
    {
        index = type;
        opp = item;
        onClickEvent = onClick;
        Field<Label>("level").Text = Local("level", item.level);
    }

    /// <summary>
    /// With index 3, a selected value of 3 plays both effects, lights the halo and disables the
    /// button; another value undoes all of that.
    /// </summary>
    public void VelkCheckValue(int selected)
    {
        bool isChosen = selected == index;
        foreach (var fx in (UI3DFX[])[firstFx, secondFx])
        {
            if (isChosen)
                fx.Play();
            else
                fx.Stop();
        }
        Field<SceneObject>("halo").ActiveSelf = isChosen;
        VelkButtonHelper.VelkSetButtonEnabled(Object, !isChosen);
    }
}

public sealed class VelkBaGuaYaoShuiList : VelkListBase<VelkBaGuaYaoShui>
{
    public const string Cell = "ui_item_exp";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkBaGuaYaoShuiPropItem);
}

/// <summary>A kind of pill: a tap feeds one, and without any its button tells where they are found.</summary>
public sealed class VelkBaGuaYaoShuiPropItem : VelkListItemBase<VelkBaGuaYaoShui>
{
    private static readonly Color lacking = Color.FromBytes(128, 128, 128);

    private Label num = null!,
        exp = null!,
        title = null!;
    private Sprite icon = null!,
        frame = null!;

    /// <summary>
    /// Asked of the session at each use, so the click rules below follow the bag even when the
    /// texts were drawn earlier.
    /// </summary>
    private int Count => Session.VelkGetPackageItemNum(val.name);

    protected override void Wake()
    {
        num = Labels[0];
        exp = Labels[1];
        title = Labels[2];
        icon = Sprites[0];
        frame = Sprites[1];
        onDetailVelkClick = Clicks[0];
        onBtnVelkClick = Clicks[1];
    }

    public override bool VelkCanClickDetail() => Count > 0;

    public override bool VelkCanClickBtn() => Count <= 0;

    protected override void VelkDoBindValue(VelkBaGuaYaoShui val)
    {
        VelkAtlasHelper.VelkBindDropSprite(icon, val.name);
        VelkStarHelper.VelkBindItemFrame(frame, VelkDropHelper.VelkDropColor(val.name), false);
        icon.Color = Count > 0 ? Color.White : lacking;
        title.Text = VelkDropHelper.VelkDropTitle(val.name);
        exp.Text = $"+{val.exp}";
        num.Text = $"x{Count}";
        num.Object.ActiveSelf = Count > 0;
        onBtnVelkClick!.Object.ActiveSelf = Count <= 0;
    }
}
