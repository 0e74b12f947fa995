using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Base of item cells: while the player holds a finger on one, it tells what it is.</summary>
public abstract class VelkItemBase : CachedBehaviour, IPressed
{
    public string itemName = "";

    /// <summary>The cell is empty.</summary>
    public bool isNull;

    protected DescProp descProp => DescProp.instance;

    /// <summary>Fills the description.</summary>
    protected virtual void BindDesc() => descProp.Show(itemName, false, "", -1);

    public void OnPress(bool isDown)
    {
        if (isNull || !descProp.IsAlive())
            return;
        var panel = descProp.detailPanel;
        if (isDown)
        {
            BindDesc();
            // Asked for each time: a list may lend the cell to a deeper window.
            panel.Depth = UIController.instance.CalcDepthOffset() + 1;
            Utils.SetLayer(descProp.Object, Object.Layer);
            descProp.PlaceBeside(Object);
        }
        Peek.Show(panel.Object, isDown);
    }
}

/// <summary>Lends that to a cell which has another base.</summary>
public sealed class ItemDescription : VelkItemBase;
