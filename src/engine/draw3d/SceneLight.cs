/*
 * Copies a light's direction, shade and haze into the static Shading when it is enabled; later
 * changes to its fields wait for the next enabling.
 */
using System.Numerics;

namespace Banners.Engine;

/// <summary>Light and air of a scene; they hold while it is on.</summary>
public sealed class SceneLight : Component
{
    private static SceneLight? shown;

    public Vector3 Towards = new(-0.5f, 0.9f, -0.55f);
    public Color Shade = Color.FromHex("a894a8");
    public Color Haze = Color.FromHex("d8c49a");
    public float HazeFrom = 60,
        HazeTo = 200;

    protected override void OnEnable()
    {
        shown = this;
        Apply();
    }

    protected override void OnDisable()
    {
        // Another light enabled since then has taken over, and its values must stay.
        if (shown != this)
            return;
        shown = null;
        // Brings back the default colours and haze; Light is cleared afterwards because Apply sets
        // it too.
        new SceneLight().Apply();
        Shading.Light = null;
    }

    private void Apply() =>
        (Shading.Light, Shading.Shade, Shading.Haze, Shading.HazeRange) = (
            Vector3.Normalize(Towards),
            Shade,
            Haze,
            (HazeFrom, HazeTo)
        );
}
