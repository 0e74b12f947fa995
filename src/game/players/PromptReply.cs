using System.Diagnostics;
using Banners.Client;
using Banners.Engine;
using Banners.Server;

namespace Banners.Game.Players;

/// <summary>A real transfer that ends in the next frame, however busy the machine is: the game stands still until it has.</summary>
internal sealed class PromptReply : AbstractWWWAdapter
{
    private readonly WWWAdapter transfer;
    private readonly int sent = Clock.Frame;

    public PromptReply(WWWAdapter transfer)
    {
        this.transfer = transfer;
        // The transfer itself gives up on a server that is silent.
        long start = Stopwatch.GetTimestamp();
        transfer.Wait();
        Waited += Stopwatch.GetElapsedTime(start);
    }

    /// <summary>How long frames have stood still for the server so far. In a game that a person plays they never do.</summary>
    public static TimeSpan Waited { get; private set; }

    /// <summary>Null when the server's rules have answered, be it with a refusal.</summary>
    public string? Failure =>
        error != null ? $"got no answer: {error}"
        : IsRefusal(GameError.UnknownRequest) ? "is not served"
        : IsRefusal(GameError.Fault) ? "failed on the server"
        : null;

    public override bool isDone => Clock.Frame > sent;
    public override float progress => isDone ? 1 : 0;
    public override byte[] bytes => transfer.bytes;
    public override string? error => transfer.error;

    public override void Dispose() => transfer.Dispose();

    private bool IsRefusal(int code) => bytes is [var status, ..] && status == new GameError(code).Status;
}
