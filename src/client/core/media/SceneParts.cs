using Banners.Engine;

namespace Banners.Client;

/// <summary>A surface of water that may look better or cost less.</summary>
public class IWater : Component
{
    public enum WaterMode
    {
        Simple,
        Reflective,
        Refractive,
    }

    public virtual WaterMode mode
    {
        get => WaterMode.Simple;
        set { }
    }
}
