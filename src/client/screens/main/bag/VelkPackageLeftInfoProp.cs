/*
 * Fills the sheet beside the grid for one chosen stack or horse row. Both bind methods first call
 * Fill, which wipes texts, face and buttons and swaps the content for the empty notice when there
 * is no id. They then write what their kind of row has and end in VelkShowBtns, which picks and
 * places the buttons by type. Labels that a kind does not write thus stay blank instead of showing
 * the last choice.
 */
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Tells about the chosen stack or horse, with what can be done with it.</summary>
public sealed class VelkPackageLeftInfoProp : CachedBehaviour
{
    /// <summary>
    /// These share one range of numbers with the item types of stacks in VelkShowBtns, so a new
    /// item type must not take 8 or 9. The caller of BindHorseValue has to pass the same values.
    /// </summary>
    private const int Horse = 8,
        HorseSouls = 9;
    /// <summary>
    /// X positions: a pair of buttons stands at Left and Right, a single one at Alone.
    /// </summary>
    private const float Left = -360,
        Right = -160,
        Alone = -270;

    private ItemFace face = null!;
    private Label itemName = null!,
        description = null!,
        price = null!,
        level = null!,
        count = null!;
    private SceneObject priceLine = null!,
        content = null!,
        nothing = null!;
    private SceneObject sell = null!,
        use = null!,
        batchUse = null!,
        compound = null!,
        decompose = null!,
        batchDecompose = null!;

    protected override void Wake()
    {
        face = new(
            Field<Sprite>("icon"),
            Field<Sprite>("frame"),
            Field<SceneObject>("soul"),
            Field<Sprite>("book"),
            Field<SceneObject>("token")
        );
        (itemName, description, price) = (Field<Label>("name"), Field<Label>("description"), Field<Label>("price"));
        (level, count) = (Field<Label>("level"), Field<Label>("count"));
        (priceLine, content, nothing) = (
            Field<SceneObject>("priceLine"),
            Field<SceneObject>("content"),
            Field<SceneObject>("nothing")
        );
        (sell, use, batchUse) = (Field<SceneObject>("sell"), Field<SceneObject>("use"), Field<SceneObject>("batchUse"));
        (compound, decompose, batchDecompose) = (
            Field<SceneObject>("compound"),
            Field<SceneObject>("decompose"),
            Field<SceneObject>("batchDecompose")
        );
    }

    public void VelkBindValue(VelkPackageItemInfo stack)
    {
        if (!Fill(stack.itemId))
            return;
        face.Show(stack.itemId);
        price.Text = stack.price.ToString();
        itemName.Text = VelkDropHelper.VelkDropTitle(stack.itemId);
        description.Text = VelkDropHelper.VelkDropDescription(stack.itemId);
        // A price of 0 means that nobody buys the stack, which takes away its sell button.
        VelkShowBtns(stack.itemType, isSold: stack.price > 0);
    }

    /// <summary>
    /// Fill gets the bare horse name, while face and title go by ItemId, which for spirits has
    /// chip_ in front. Level is written for horses, count and the state of the compound button for
    /// spirits.
    /// </summary>
    public void BindHorseValue(VelkHorsePackageItem row, int type)
    {
        if (!Fill(row.horseName))
            return;
        string Cell(string column) => ResTableFullNameWrapper.GetItem("horse", row.horseName, column);
        face.Show(row.ItemId);
        // Comes after Show, so that the frame follows the star of this row.
        VelkStarHelper.VelkBindItemFrame(face.Frame, row.star, false);
        (itemName.Text, description.Text) = (VelkDropHelper.VelkDropTitle(row.ItemId), Cell("desc1"));
        if (row.isHorse)
            level.Text = VelkStarHelper.VelkLevelFormat(row.level);
        else
        {
            count.Text = row.CountText;
            VelkButtonHelper.VelkSetButtonEnabledOrange(compound, row.CanCompound, false);
        }
        VelkShowBtns(type);
    }

    /// <summary>Begins with an empty sheet; false when it stays one.</summary>
    private bool Fill(string? id)
    {
        foreach (var label in (Label[])[itemName, description, price, level, count])
            label.Text = "";
        face.Clear();
        // Null hides all buttons and the price line, so an empty sheet offers nothing to press.
        VelkShowBtns(null);
        bool any = !string.IsNullOrEmpty(id);
        content.ActiveSelf = any;
        nothing.ActiveSelf = !any;
        return any;
    }

    /// <param name="type">Of the stack; null for nothing at all.</param>
    /// <param name="isSold">Somebody buys it.</param>
    public void VelkShowBtns(int? type, bool isSold = true)
    {
        // Everything goes off first; each case below then needs to name just the buttons it wants.
        foreach (var button in (SceneObject[])[sell, use, batchUse, compound, decompose, batchDecompose])
            button.ActiveSelf = false;
        switch (type)
        {
            case null:
                break;
            case 0 or 2:
                Show((use, Left), (batchUse, Right));
                break;
            // Type 3 with a price gets use and sell. Without a price the guard fails, no other
            // case names 3, and it drops to the default with use alone.
            case 3 when isSold:
                Show((use, Left), (sell, Right));
                break;
            // Can be sold but not used, so without a price no button is left at all.
            case 1 or 4 or 5 or 7:
                if (isSold)
                    Show((sell, Alone));
                break;
            case Horse:
                Show((decompose, Left), (batchDecompose, Right));
                break;
            case HorseSouls:
                Show((compound, Alone));
                break;
            // Types without a case of their own, such as 6, can be used one at a time.
            default:
                Show((use, Alone));
                break;
        }
        // Read after the switch: the price is shown exactly when the sell button is, so horses and
        // spirits have no price line.
        priceLine.ActiveSelf = sell.ActiveSelf;
    }

    private void Show(params ReadOnlySpan<(SceneObject Button, float X)> buttons)
    {
        foreach (var (button, x) in buttons)
        {
            // Those of horses stand where the others do.
            var line = button == use || button == batchUse ? button : sell;
            // X comes from the case, height and depth from a button already in place. Use and
            // batchUse keep their own; the others, such as decompose, take those of sell.
            button.LocalPosition = new Vector3(x, line.LocalPosition.Y, line.LocalPosition.Z);
            button.Jump();
            button.ActiveSelf = true;
        }
    }
}
