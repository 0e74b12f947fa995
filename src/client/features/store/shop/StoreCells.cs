using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class StoreTabList : VelkCheckedListBase<string>
{
    protected override string PrefabName => "ui_item_storeTab";
    protected override Type ItemType => typeof(StoreTabItem);
}

/// <summary>The signboard of a stall.</summary>
public sealed class StoreTabItem : VelkCheckedItemBase<string>
{
    protected override void Wake()
    {
        checkObj = Objects[0];
        onDetailVelkClick = Clicks[0];
    }

    protected override void VelkDoBindValue(string type)
    {
        Labels[0].Text = storeVelkUIManager.Cell(type, "tabName");
        Sprites[0].Name = storeVelkUIManager.VelkGetPriceSpirteName(type);
    }
}

public class VelkStoreItemList : VelkListBase<StoreItem>
{
    protected override string PrefabName => "ui_item_store";
    protected override Type ItemType => typeof(VelkStoreItemProp);
    protected override bool AddEmptyIfNotFull => true;

    protected override StoreItem CreateEmptyItem() => new();

    public void VelkplayFx()
    {
        foreach (var cell in items)
            cell.Get<VelkStoreItemProp>()?.VelkplayFx();
    }
}

/// <summary>The picture of a good: the square frame of an item, or the ring of a fight soul.</summary>
/// <param name="itemFrame">Begins with picture, frame and the mark of souls, and ends with the mark of tokens.</param>
/// <param name="soulFrame">Holds the ring and its effect.</param>
internal sealed class GoodFace(SceneObject itemFrame, SceneObject soulFrame)
{
    private readonly ItemFace item = new(
        itemFrame.Children[0].Get<Sprite>()!,
        itemFrame.Children[1].Get<Sprite>()!,
        itemFrame.Children[2],
        Token: itemFrame.Children[^1]
    );

    private UI3DFX Shine => soulFrame.Children[1].Get<UI3DFX>()!;

    /// <summary>Also writes its name. An empty id leaves the place empty.</summary>
    public void Show(string itemId, Label name)
    {
        bool isSoul = VelkFightSoulHelper.TryRead(itemId, out int type, out int star);
        soulFrame.ActiveSelf = isSoul;
        itemFrame.ActiveSelf = !isSoul && itemId != "";
        if (isSoul)
        {
            soulFrame.Children[0].Get<Sprite>()!.Name = VelkFightSoulHelper.VelkfightSoulFrameSpriteName(star);
            name.Text = Local($"fightsoul_{type}");
            name.Color = VelkFightSoulHelper.VelkStarColor;
            return;
        }
        name.Text = VelkDropHelper.VelkDropTitle(itemId);
        name.Color = Color.FromBytes(226, 201, 183);
        if (itemId != "")
            item.Show(itemId);
    }

    /// <summary>A fight soul shines until it is sold.</summary>
    public void PlayFx(StoreItem good)
    {
        if (!good.isBought && VelkFightSoulHelper.TryRead(good.itemId, out int type, out int star))
            VelkFightSoulHelper.PlayFightSoulFX(Shine, type, star);
        else
            Shine.Stop();
    }
}

/// <summary>A place on the shelf.</summary>
public sealed class VelkStoreItemProp : VelkListItemBase<StoreItem>
{
    private const string Soul = "soul_";

    private GoodFace face = null!;
    private Sprite row = null!;
    private SceneObject wares = null!;

    protected override void Wake()
    {
        face = new(Objects[0], Objects[1]);
        row = Objects[0].Children[3].Get<Sprite>()!;
        wares = Field<SceneObject>("wares");
        onDetailVelkClick = Clicks[0];
    }

    public void VelkplayFx() => face.PlayFx(val);

    protected override void VelkDoBindValue(StoreItem good)
    {
        wares.ActiveSelf = good.itemId != "";
        face.Show(good.itemId, Labels[0]);
        face.PlayFx(good);
        if (good.itemId == "")
            return;
        ShowRow(good.itemId);
        Labels[1].Text = (good.price * good.count).ToString();
        Labels[2].Text = Objects[1].ActiveSelf ? "" : $"x{good.count}";
        StoreScreen.ShowMoney(Sprites[0], storeVelkUIManager.VelkGetPriceSpirteName(good.typeId));
        Sprites[1].Object.ActiveSelf = good.disCount > 0;
        Sprites[2].Object.ActiveSelf = !good.isBought && StoreScreen.IsLocked(good);
        Objects[2].ActiveSelf = good.isBought;
    }

    /// <summary>Whether the general of these souls stands in front or behind.</summary>
    private void ShowRow(string itemId)
    {
        row.Object.ActiveSelf = itemId.StartsWith(Soul, StringComparison.Ordinal);
        if (!row.Object.ActiveSelf)
            return;
        row.Name = VelkPosType.BadgeOf(ActorTable.Number(itemId[Soul.Length..], "posType"));
    }
}
