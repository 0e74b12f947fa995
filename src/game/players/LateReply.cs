using Banners.Client;
using Banners.Engine;

namespace Banners.Game.Players;

/// <summary>The server has answered at once; the client learns of it so many frames later.</summary>
internal sealed class LateReply(AbstractWWWAdapter reply, int frames) : AbstractWWWAdapter
{
    private readonly int due = Clock.Frame + frames;

    public override bool isDone => Clock.Frame >= due && reply.isDone;
    public override float progress => reply.progress;
    public override byte[] bytes => reply.bytes;
    public override string? error => reply.error;

    public override void Dispose() => reply.Dispose();
}
