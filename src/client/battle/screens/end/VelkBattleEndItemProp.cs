/*
 * Fills the cell of one dropped item from the sprites, label and objects that Wake collects, and
 * hides the cell when it is bound to null.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>One drop. While the player holds a finger on it, it tells what it is.</summary>
public sealed class VelkBattleEndItemProp : VelkListItemBase<BattleDropItem>
{
    public const string Asset = "ui_win_battleend_itemContent";

    private ItemFace face = null!;
    private Label count = null!;
    private SceneObject starRoot = null!;
    private ItemDescription description = null!;

    protected override void Wake()
    {
        face = new(Sprites[0], Sprites[1], Soul: Objects[0], Book: Sprites[2], Token: Objects[2]);
        count = Labels[0];
        starRoot = Objects[1];
        description = Object.GetOrAdd<ItemDescription>();
    }

    protected override void VelkDoBindValue(BattleDropItem? val)
    {
        // Set before the early return, so that the description also learns when its cell has been
        // emptied.
        description.isNull = val == null;
        Object.ActiveSelf = val != null;
        if (val == null)
            return;
        description.itemName = val.name;
        face.Show(val.name);
        // The answer of ShowStars picks the text: true leaves the count blank, false with a count
        // of 3 gives "x3".
        count.Text = face.ShowStars(val.name, starRoot) ? "" : $"x{val.count}";
    }
}
