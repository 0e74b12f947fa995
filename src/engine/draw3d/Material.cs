using System.Numerics;

namespace Banners.Engine;

/// <summary>
/// How a model is shown. Several renderers may share one; whoever changes a single model takes
/// <see cref="Renderer.Own"/> first.
/// </summary>
public sealed class Material(string name = "")
{
    private string shader = "";

    public string Name { get; set; } = name;

    /// <summary>The ending tells the look: "Tinted", "Alpha", "Silhouette", anything else is plain.</summary>
    public string Shader
    {
        get => shader;
        set
        {
            shader = value;
            Tinted = value.EndsWith("Tinted", StringComparison.Ordinal);
            Alpha = value.EndsWith("Alpha", StringComparison.Ordinal);
            Silhouette = value.EndsWith("Silhouette", StringComparison.Ordinal);
        }
    }

    /// <summary>2000 solid, 3000 see-through, 4000 last.</summary>
    public int Queue { get; set; } = 2000;

    internal bool Tinted { get; private set; }
    internal bool Alpha { get; private set; }
    internal bool Silhouette { get; private set; }

    /// <summary>Takes the place of the colours that a mesh leaves open, as a weapon does with its blade.</summary>
    public Color? Dye { get; set; }

    /// <summary>A picture that takes the place of the one on a painted mesh: ground, sky, what is cut out.</summary>
    public string? MainTexture { get; set; }

    internal Vector4 Color = Vector4.One,
        Tint = Vector4.One,
        Emission;

    /// <summary>Light of its own, with every look but the see-through one.</summary>
    internal Vector4 Glow;
    internal float TintFactor,
        Intensity = 1;

    /// <summary>"_Color", "_COLOR", "_TintColor", "_Emission", "_TintFactor", "_LocalIntensity"; other names do nothing.</summary>
    public void Set(string value, Vector4 v)
    {
        switch (value)
        {
            case "_Color" or "_COLOR":
                Color = v;
                break;
            case "_TintColor":
                Tint = v;
                break;
            case "_Emission":
                Emission = v;
                break;
            case "_TintFactor":
                TintFactor = v.X;
                break;
            case "_LocalIntensity":
                Intensity = v.X;
                break;
        }
    }

    public void Set(string value, float v) => Set(value, new Vector4(v, 0, 0, 0));

    public Material Clone() => (Material)MemberwiseClone();
}
