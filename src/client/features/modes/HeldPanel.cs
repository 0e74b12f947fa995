using Banners.Engine;

namespace Banners.Client;

/// <summary>Details that are seen above everything else while a finger rests on their cell.</summary>
internal static class HeldPanel
{
    /// <summary>A cell's depth before its first press.</summary>
    public const int Unknown = -1;

    /// <param name="depth">Worked out at the first press, and kept.</param>
    public static void Show(Panel details, bool pressed, ref int depth, int lift = 1)
    {
        if (depth == Unknown)
            depth = UIController.instance.CalcDepthOffset() + lift;
        details.Depth = depth;
        details.Object.ActiveSelf = pressed;
    }
}
