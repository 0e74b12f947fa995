using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// The pieces of music that may be heard where one name is asked for: that of the name, and all that continue it, as
/// music_boss_river does music_boss. They take turns, so that an evening doesn't live on one.
/// </summary>
internal sealed class Repertoire
{
    private readonly List<(Sound Piece, float From)> beginnings = [];
    private int next;
    private (Sound Piece, float From)? left;

    /// <param name="pieces">At least one.</param>
    public Repertoire(IReadOnlyList<Sound> pieces)
    {
        // The second entry of a piece comes after the first one of all others.
        int entries = pieces.Max(piece => piece.Entries.Count);
        HasEntries = entries > 0;
        for (int i = 0; i < Math.Max(1, entries); i++)
            foreach (var piece in pieces)
                if (i == 0 || i < piece.Entries.Count)
                    beginnings.Add((piece, piece.Entries.ElementAtOrDefault(i)));
    }

    /// <summary>Each follows the other. Music with entries is written for as long as a fight lasts, and stays.</summary>
    public bool TakeTurns => !HasEntries && beginnings.Count > 1;

    private bool HasEntries { get; }

    public (Sound Piece, float From) Take()
    {
        if (left is { } place)
        {
            left = null;
            return place;
        }
        return beginnings[next++ % beginnings.Count];
    }

    /// <param name="piece">What was heard.</param>
    /// <param name="seconds">How far.</param>
    public void Leave(Sound piece, float seconds)
    {
        if (!HasEntries && seconds < piece.Length)
            left = (piece, seconds);
    }
}
