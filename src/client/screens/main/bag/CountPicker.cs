/*
 * Keeps a picked number between zero and the size of a stack. Buttons and pad keys all end in
 * Pick, which clamps, writes the label and then calls Counted, the hook for subclasses.
 * VelkBindValue sets Max before its first Pick, since the clamp and the label both read it. The
 * use dialog adds a picture, and the sell dialog also a total price that follows each pick.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Asks how many of a stack: step by step, all at once, or typed on a pad.</summary>
public abstract class CountPicker : CachedBehaviour
{
    private Label countLabel = null!;
    private SceneObject pad = null!;

    protected Label ItemName { get; private set; } = null!;
    protected int Max { get; private set; }

    /// <summary>The number picked so far.</summary>
    public int Total { get; private set; }

    protected override void Wake()
    {
        (ItemName, countLabel, pad) = (Field<Label>("name"), Field<Label>("count"), Field<SceneObject>("pad"));
        // Adding 1L makes the sum a long, so a Total at the top of int can't wrap round before
        // Pick clamps it.
        Bind("add", () => Pick(Total + 1L));
        Bind("reduce", () => Pick(Total - 1L));
        Bind("most", () => Pick(Max));
        Bind("type", () => pad.ActiveSelf = true);
        foreach (var key in pad.GetBelow<OnClickWrapper>())
            key.onClick = OnKey;
    }

    private void Bind(string control, Action action) => Field<OnClickWrapper>(control).onClick = _ => action();

    protected override void OnDisable() => pad.ActiveSelf = false;

    /// <summary>Begins with the whole stack.</summary>
    public virtual void VelkBindValue(VelkPackageItemInfo stack)
    {
        ItemName.Text = VelkDropHelper.VelkDropTitle(stack.itemId);
        Max = stack.count;
        Pick(Max);
    }

    /// <summary>
    /// With Max 5, a step up from 5 asks for 6 and stays at 5; a step down from 0 asks for -1 and
    /// stays at 0. Max must not be negative, or Math.Clamp throws.
    /// </summary>
    private void Pick(long count)
    {
        Total = (int)Math.Clamp(count, 0, Max);
        countLabel.Text = $"{Total}/{Max}";
        Counted();
    }

    protected virtual void Counted() { }

    private void OnKey(SceneObject key)
    {
        // A key that yields a number is picked at once, clamped like the rest; null closes the
        // pad.
        if (Keypad.Type(key, Total) is { } typed)
            Pick(typed);
        else
            pad.ActiveSelf = false;
    }
}

/// <summary>How many to use at once.</summary>
public sealed class VelkPackageUseDetailProp : CountPicker
{
    private ItemFace face = null!;

    protected override void Wake()
    {
        base.Wake();
        face = new(Field<Sprite>("icon"), Field<Sprite>("frame"));
    }

    public override void VelkBindValue(VelkPackageItemInfo stack)
    {
        base.VelkBindValue(stack);
        face.Show(stack.itemId);
    }
}

/// <summary>How many to sell, and what they bring.</summary>
public sealed class VelkPackageSellDetailProp : CountPicker
{
    private ItemFace face = null!;
    private Label unitPrice = null!,
        totalPrice = null!;
    private int price;

    protected override void Wake()
    {
        base.Wake();
        face = new(Field<Sprite>("icon"), Field<Sprite>("frame"), Field<SceneObject>("soul"), Field<Sprite>("book"));
        (unitPrice, totalPrice) = (Field<Label>("price"), Field<Label>("total"));
    }

    public override void VelkBindValue(VelkPackageItemInfo stack)
    {
        // Set before the base call, whose Pick already runs Counted and would otherwise multiply
        // by the price of the stack before.
        price = stack.price;
        base.VelkBindValue(stack);
        face.Show(stack.itemId);
        unitPrice.Text = price.ToString();
    }

    /// <summary>
    /// Multiplied as long, since count times price can exceed int.
    /// </summary>
    protected override void Counted() => totalPrice.Text = ((long)Total * price).ToString();
}
