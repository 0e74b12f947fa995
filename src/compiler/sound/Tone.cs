namespace Banners.Compiler.Sound;

/// <summary>One played note or stroke.</summary>
/// <param name="Hertz">Pitch; for drums and noises the pitch of their body.</param>
/// <param name="Seconds">How long it is held. Strings and metal ring on in their own time.</param>
/// <param name="Force">0 soft to 1 hard: louder and brighter.</param>
/// <param name="Slide">Semitones below the pitch where the finger starts.</param>
public readonly record struct Tone(
    string Instrument,
    double Start,
    double Hertz,
    double Seconds,
    double Force,
    double Slide,
    double Pan,
    double Gain
);

/// <summary>A sound as its description gives it.</summary>
public sealed class Score
{
    public required string Name { get; init; }
    public List<Tone> Tones { get; } = [];

    /// <summary>Seconds of one round; 0 for a sound that simply ends.</summary>
    public double Loop { get; set; }

    /// <summary>0 dry to 1 a great hall.</summary>
    public double Room { get; set; } = 0.15;

    /// <summary>Mean loudness in decibels below full scale.</summary>
    public double Loudness { get; set; } = -20;

    /// <summary>Without bright tones, it gets along with half the rate.</summary>
    public bool Soft { get; set; }

    /// <summary>Seconds at which music may begin.</summary>
    public List<double> Entries { get; } = [];

    /// <summary>It has a melody or a chord, and not only strokes and noise.</summary>
    public bool HasNotes => Tones.Exists(tone => Instruments.IsTuned(tone.Instrument));
    public bool Music => Name.StartsWith("music_", StringComparison.Ordinal);
}
