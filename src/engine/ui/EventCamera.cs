namespace Banners.Engine;

/// <summary>
/// On a camera: what it shows can be touched. Widgets are hit first; where there are none, 3D colliders of
/// the mask's layers are.
/// </summary>
public sealed class EventCamera : Component
{
    /// <summary>Layers that take touches, out of those the camera sees.</summary>
    public int Mask = -1;
}
