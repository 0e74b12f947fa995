namespace Banners.Compiler.Sound;

/// <summary>Everything that can be played, by name.</summary>
public static class Instruments
{
    public const int Rate = 44100;

    private delegate float[] Player(Tone tone, Random random);

    private static readonly SortedDictionary<string, Player> Players = new(StringComparer.Ordinal)
    {
        ["zheng"] = (t, r) => Strings.Pluck(t, r, ring: 2.6, softness: 0.22, place: 0.13),
        ["pipa"] = (t, r) => Strings.Pluck(t, r, ring: 1.1, softness: 0.12, place: 0.09),
        ["qin"] = (t, r) => Strings.Pluck(t, r, ring: 4.5, softness: 0.42, place: 0.22),
        ["flute"] = Pipes.Flute,
        ["drum"] = (t, r) => Percussion.Drum(t, r, ring: 0.55, skin: 0.35),
        ["tap"] = (t, r) => Percussion.Drum(t, r, ring: 0.12, skin: 0.7),
        ["gong"] = Percussion.Gong,
        ["cymbal"] = Percussion.Cymbal,
        ["bell"] = Percussion.Bell,
        ["wood"] = Percussion.Wood,
        ["blade"] = Percussion.Blade,
        ["coin"] = Percussion.Coin,
        ["cry"] = Voices.Cry,
        ["paper"] = (t, r) => Noises.Band(t, r, width: 0.9, rise: 0.25, grains: 0.5),
        ["wind"] = (t, r) => Noises.Band(t, r, width: 0.35, rise: 0.4, grains: 0),
        ["fire"] = (t, r) => Noises.Band(t, r, width: 0.8, rise: 0.1, grains: 0.8),
        ["blast"] = Noises.Blast,
    };

    public static IEnumerable<string> Names => Players.Keys;

    /// <summary>What it plays is heard as a note of a scale.</summary>
    public static bool IsTuned(string name) => name is "zheng" or "pipa" or "qin" or "flute" or "bell";

    public static bool Exists(string name) => Players.ContainsKey(name);

    /// <summary>Tones that sound the same are the same here: when, where and how loud they are heard is no matter of the instrument.</summary>
    public static Tone Alike(Tone tone)
    {
        const double finestForce = 0.05;
        var alike = tone with { Start = 0, Pan = 0, Gain = 1, Force = Math.Round(tone.Force / finestForce) * finestForce };
        return tone.Instrument switch
        {
            "zheng" or "pipa" or "qin" => alike with { Seconds = Strings.Trembles(tone.Seconds) ? 1 : 0 },
            "drum" or "tap" or "gong" or "bell" or "wood" or "coin" => alike with { Seconds = 0 },
            _ => alike,
        };
    }

    /// <summary>The same tone with the same seed always sounds the same.</summary>
    public static float[] Play(Tone tone, int seed) => Players[tone.Instrument](tone, new Random(seed));
}
