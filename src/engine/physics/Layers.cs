namespace Banners.Engine;

/// <summary>Names of the 32 layers, and which of them have to do with one another.</summary>
public static class Layers
{
    private static readonly string[] names =
    [
        "Default",
        "TransparentFX",
        "Ignore Raycast",
        "NoShow",
        "Water",
        "Ground",
        "Occlusion",
        "Video",
        "Body",
        "Body1",
        "Weapon",
        "Weapon1",
        "SBody",
        "SBody1",
        "SWeapon",
        "SDefault",
        "MainScene",
        "mainBackground",
        "WuJiang",
        "Dialog3D",
        "UI3DFX",
        "UILayer",
        "BeforeUILayer",
        "HudText",
        "SysNotice",
    ];

    // Units keep one another apart, friends and enemies alike.
    private static readonly int bodies = Mask("Body", "Body1");

    // What a hit body feels: the other side's weapons, and its own side's bodies pressing against it.
    private static readonly int[] felt = new int[32];

    static Layers()
    {
        felt[Number("SBody")] = Mask("Weapon1", "Body");
        felt[Number("SBody1")] = Mask("Weapon", "Body1");
    }

    /// <summary>-1 for an unknown name.</summary>
    public static int Number(string name) => Array.IndexOf(names, name);

    public static string Name(int layer) => (uint)layer < (uint)names.Length ? names[layer] : $"Layer {layer}";

    /// <summary>The bits of several layers, for cameras and rays.</summary>
    public static int Mask(params ReadOnlySpan<string> layers)
    {
        int mask = 0;
        foreach (string name in layers)
            mask |= Number(name) is >= 0 and var n ? 1 << n : throw new ArgumentException($"There is no layer \"{name}\"");
        return mask;
    }

    /// <summary>Layers whose colliders are reported to a hit body on this one.</summary>
    internal static int FeltBy(int layer) => felt[layer & 31];

    internal static bool Block(int a, int b) => (bodies & 1 << a) != 0 && (bodies & 1 << b) != 0;
}
