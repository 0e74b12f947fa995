using System.Numerics;

namespace Banners.Engine;

/// <summary>Light and air of the whole picture.</summary>
public static class Shading
{
    private static readonly HashSet<string> on = ["FOG"];

    /// <summary>Towards the light of the scene. Without one, figures are lit from where they are looked at.</summary>
    public static Vector3? Light { get; set; }

    /// <summary>Colour that takes the place of white where no light falls.</summary>
    public static Color Shade { get; set; } = Color.FromHex("a894a8");

    /// <summary>What far things fade into.</summary>
    public static Color Haze { get; set; } = Color.FromHex("d8c49a");

    /// <summary>Where things begin to fade and where they are gone.</summary>
    public static (float From, float To) HazeRange { get; set; } = (60, 200);

    public static Color PlayerSide { get; set; } = Color.FromHex("3f7fd0");
    public static Color EnemySide { get; set; } = Color.FromHex("cf4030");

    internal static float Intensity { get; private set; } = 1;
    internal static float Expose { get; private set; } = 1;

    /// <summary>"_Intensity" counts while HIGHLIGHT is on, "_Expose" while OVEREXPOSE is.</summary>
    public static void Set(string value, float v)
    {
        if (value == "_Intensity")
            Intensity = v;
        else if (value == "_Expose")
            Expose = v;
    }

    /// <summary>HIGHLIGHT, OVEREXPOSE, LM, SHOWMODE or FOG.</summary>
    public static void Switch(string stem, bool isOn)
    {
        if (isOn)
            on.Add(stem);
        else
            on.Remove(stem);
    }

    public static bool IsOn(string stem) => on.Contains(stem);
}
