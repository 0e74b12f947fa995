/*
 * Draws one row of an exchange: the price in up to four slots, the ware behind them, and the
 * button. VelkDoBindValue splits the row's reward list, the last entry as ware and the rest as
 * price, and binds each slot; the slot then compares the price with the player's stock. The button
 * comes after the slots, as it needs their answers.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class thirdActivityList : VelkListBase<ThirdSingleActivity>
{
    public const string Cell = "ui_item_duihuan";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(thirdActivityItemProp);
}

/// <summary>Up to four things that the player gives, and the one that he gets.</summary>
public sealed class thirdActivityItemProp : CarnivalRow<ThirdSingleActivity>
{
    private Button btnGet = null!;
    private Label word = null!,
        name = null!;
    private DuiHuanItemRewardProp[] items = [];
    private VelkPayGiftItemRewardProp last = null!;

    protected override void Wake()
    {
        onBtnVelkClick = Clicks[0];
        btnGet = Buttons[0];
        word = Labels[0];
        name = Labels[1];
        items = CellsAt<DuiHuanItemRewardProp>(0, 4);
        last = Objects[4].Add<VelkPayGiftItemRewardProp>();
    }

    protected override void VelkDoBindValue(ThirdSingleActivity row)
    {
        var price = row.rewardItemList[..^1];
        var ware = row.rewardItemList[^1];
        // Slots past the price get a blank item, which hides what an earlier binding left in them.
        for (int i = 0; i < items.Length; i++)
            items[i].BindValue(i < price.Count ? price[i] : new());
        last.VelkBindValue(ware, VelkPayGiftItemRewardProp.NormalSize);
        // Its arrow and its name go with it, to just behind the last thing given.
        var result = last.Object.Parent!;
        // Reads isNull, so it must follow the loop that binds the slots. Four things given put the
        // ware at X = 100 * (4 - 2) = 200, one puts it at -100.
        result.LocalPosition = result.LocalPosition with { X = 100 * (items.Count(item => !item.isNull) - 2) };
        name.Text = VelkDropHelper.VelkDropTitle(ware.itemName);
        word.Text = row.itemWord;
        // A hidden slot has isGet false, so only the first price.Count slots are asked; with no
        // price at all, isCan alone decides.
        VelkButtonHelper.VelkSetButtonEnabledOrange(btnGet, row.isCan && items.Take(price.Count).All(item => item.isGet), false);
        LetDrag([.. items, last], row.isSlider);
    }
}

/// <summary>Something that an exchange asks for, with how much of it the player has.</summary>
public sealed class DuiHuanItemRewardProp : VelkItemBase
{
    private Label labelCount = null!;
    private Sprite logo = null!,
        spItemFrame = null!;
    private SceneObject soul = null!,
        starRoot = null!;

    /// <summary>He has enough.</summary>
    public bool isGet { get; private set; }

    protected override void Wake()
    {
        labelCount = Labels[2];
        // Twice a price of five digits is as wide as its plate.
        labelCount.Exact = true;
        logo = Sprites[0];
        spItemFrame = Sprites[1];
        soul = Objects[0];
        starRoot = Objects[1];
    }

    public void BindValue(VelkRewardItem item)
    {
        isNull = item.itemName == "" || item.count < 1;
        // Cleared before the early return, so that a hidden slot does not keep the answer of an
        // earlier item.
        isGet = false;
        Object.ActiveSelf = !isNull;
        if (isNull)
            return;
        itemName = item.itemName;
        var face = new ItemFace(logo, spItemFrame, soul);
        face.Show(itemName);
        BlackHorse(Held(itemName), item);
        // Must follow BlackHorse, which writes the label; isGet stays as it was worked out there.
        if (face.ShowStars(itemName, starRoot))
            labelCount.Text = "";
    }

    public void BlackHorse(long held, VelkRewardItem item)
    {
        isGet = held >= item.count;
        // Holding 7 where 5 are asked gives 5/5 in plain text; holding 3 gives 3/5 inside a colour
        // tag.
        string count = $"{Math.Min(held, item.count)}/{item.count}";
        labelCount.Text = isGet ? count : $"[ff5a3c]{count}[-]";
    }

    /// <summary>
    /// Horses and forage are counted from the carnival's own data, where a missing entry counts as
    /// 0; other names go to VelkDropHelper.
    /// </summary>
    private static long Held(string name)
    {
        bool Is(string prefix) => name.StartsWith(prefix, StringComparison.Ordinal);
        if (Is("horse_"))
            return jianianhuaVelkUIManager.Pages.FindHorse(name)?.count ?? 0;
        if (Is("forage"))
            return jianianhuaVelkUIManager.Pages.FindFood(name)?.count ?? 0;
        return VelkDropHelper.Owned(name);
    }
}
