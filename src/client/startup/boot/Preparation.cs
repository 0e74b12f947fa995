namespace Banners.Client;

/// <summary>What goes on beside the logo and must have ended before the game can begin.</summary>
public sealed class Preparation(params IReadOnlyList<Task> works)
{
    /// <summary>0 to 1.</summary>
    public float Progress => works.Count == 0 ? 1 : (float)works.Count(static w => w.IsCompleted) / works.Count;

    public bool IsDone => works.All(static w => w.IsCompleted);

    /// <summary>Why the game cannot begin; null when it can.</summary>
    public string? Failure => works.FirstOrDefault(static w => w.IsFaulted)?.Exception!.InnerException!.Message;
}
