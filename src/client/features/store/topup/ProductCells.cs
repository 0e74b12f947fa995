/*
 * Draws the products of the top-up window in two looks, each with its own list, prefab and cell
 * type. ProductCell fills the picture, the name and the contents; the two cell types call it first
 * and then add price, badge or frame. Widgets are mostly found by index, so the order of sprites
 * and labels in the prefabs matters.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A product of the top-up window: its picture, its name and what it brings.</summary>
public abstract class ProductCell : VelkListItemBase<VelkGiftItem>
{
    protected override void Wake() => onDetailVelkClick = Clicks[0];

    /// <summary>
    /// Reads val and not a parameter, so it works only once the cell has its product.
    /// </summary>
    protected string Cell(string column) => ResTableFullNameWrapper.GetItem("item", val.itemId, column);

    protected override void VelkDoBindValue(VelkGiftItem product)
    {
        VelkAtlasHelper.VelkBindDropSprite(Sprites[0], product.itemId);
        Labels[0].Text = Cell("name");
        // Labels[1] is left out here because each cell type writes the price in its own way.
        Labels[2].Text = VelkHttpWrapper.Contents(product) + ForLegion(product);
    }

    private string ForLegion(VelkGiftItem product)
    {
        // Who has no legion sends no envelope.
        bool isTold = product.giftType == ProductKind.Always || Session.VelkHasLegion;
        // The line break belongs to the extra line, so a product without one gets no blank line at
        // its end.
        return isTold && Cell("desc3") is { Length: > 0 } line ? $"\n{line}" : "";
    }
}

public sealed class VelkPayItemList : VelkListBase<VelkGiftItem>
{
    /// <summary>
    /// TopUpScreen loads this asset by the same name before it fills the list.
    /// </summary>
    protected override string PrefabName => "ui_item_pay";
    protected override Type ItemType => typeof(VelkPayItemProp);
}

public sealed class VelkPayItemProp : ProductCell
{
    protected override void VelkDoBindValue(VelkGiftItem product)
    {
        base.VelkDoBindValue(product);
        Labels.Find(1)?.Text = Local("payCurrency", product.price);
        Field<Sprite>("price").Name = product.isCanBuy ? "btn_orange" : "btn_grey";
        Field<SceneObject>("owned").ActiveSelf = !product.isCanBuy;
        // Shown first and hidden again in the last branch, so a cell that had no badge before can
        // get one when it is bound again.
        Sprites[1].Object.ActiveSelf = true;
        // The first match wins. A month card with isFirstPay set still gets payRecommend1, and a
        // gold product with both isFirstPay and a bonus gets payRecommend2.
        if (product.giftType is ProductKind.MonthCard or ProductKind.GrowthFund or ProductKind.LifeTimeCard)
            ShowBadge("ui_chongzhi_tujian2", "payRecommend1");
        else if (product.isFirstPay)
            ShowBadge("ui_chongzhi_shuangbei1", "payRecommend2");
        else if (product.addCount > 0)
            ShowBadge("ui_chongzhi_shuangbei1", "payRecommend3");
        else
            Sprites[1].Object.ActiveSelf = false;
    }

    private void ShowBadge(string ground, string text)
    {
        Sprites[1].Name = ground;
        Labels[3].Text = Local(text);
    }
}

public sealed class VelkPayItemAuditList : VelkListBase<VelkGiftItem>
{
    protected override string PrefabName => "ui_item_payaudit";
    protected override Type ItemType => typeof(VelkPayItemAuditProp);
}

public sealed class VelkPayItemAuditProp : ProductCell
{
    protected override void VelkDoBindValue(VelkGiftItem product)
    {
        base.VelkDoBindValue(product);
        VelkStarHelper.VelkBindItemFrame(Sprites[2], ResTableFullNameWrapper.GetIntItem("item", product.itemId, "color"), true);
        Labels[1].Text = $"{product.price}";
        // This look has no badge, whatever the product offers.
        Sprites[1].Object.ActiveSelf = false;
        Sprites[3].UseNormalSize();
    }
}
