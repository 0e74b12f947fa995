using Banners.Client;
using Banners.Engine;

namespace Banners.Game.Players;

/// <summary>The game did something that no player should meet.</summary>
internal class PlayFault(string message) : Exception(message);

/// <summary>A control on the way to a sight is not there.</summary>
internal sealed class WayGone(string message) : PlayFault(message);

/// <summary>The game survives what its parts throw and only logs it. This makes a failure of every such line, and of a missing text.</summary>
internal sealed class FaultWatch : IDisposable
{
    private readonly List<string> faults = [];

    public FaultWatch()
    {
        Log.Written += Note;
        VelkLocalizationWrapper.Missed += NoteText;
    }

    public void Dispose()
    {
        Log.Written -= Note;
        VelkLocalizationWrapper.Missed -= NoteText;
    }

    /// <summary>From any thread.</summary>
    public void Add(string fault)
    {
        lock (faults)
            faults.Add(fault);
    }

    /// <summary>Hands over what has happened since it was last asked; that is then no failure any more.</summary>
    public List<string> Take()
    {
        lock (faults)
        {
            List<string> taken = [.. faults.Distinct()];
            faults.Clear();
            return taken;
        }
    }

    /// <exception cref="PlayFault">Something has happened.</exception>
    public void Check()
    {
        if (Take() is { Count: > 0 } taken)
            throw new PlayFault(string.Join('\n', taken));
    }

    private void Note(Log.Level level, string text)
    {
        if (level == Log.Level.Error)
            Add(text);
    }

    private void NoteText(string key) => Add($"There is no text for the key \"{key}\".");
}
