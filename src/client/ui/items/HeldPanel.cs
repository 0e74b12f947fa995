using Banners.Engine;

namespace Banners.Client;

/// <summary>Details that are seen above their whole window while a finger rests on their cell.</summary>
internal sealed class HeldPanel
{
    private readonly Panel panel;
    private readonly int lift;

    // Known from the first press on.
    private int? depth;

    public HeldPanel(Panel panel, int lift = 1)
    {
        this.panel = panel;
        this.lift = lift;
        panel.Object.ActiveSelf = false;
    }

    public void Show(bool isHeld)
    {
        depth ??= UIController.instance.CalcDepthOffset() + lift;
        panel.Depth = depth.Value;
        Peek.Show(panel.Object, isHeld);
    }
}

/// <summary>A cell that has such details.</summary>
public abstract class HeldDetail : CachedBehaviour, IPressed
{
    public Panel detailPanel = null!;

    private HeldPanel Details => field ??= new(detailPanel);

    public virtual void OnPress(bool isDown) => Details.Show(isDown);
}
