using System.Net;
using System.Net.Sockets;

namespace Banners.Game.Players;

/// <summary>
/// A port that stays with a server while it is being restarted. The system gives free ones to every connection that any program
/// opens, but none that is bound; and beside a socket that is bound without listening, another may listen.
/// </summary>
internal sealed class HeldPort : IDisposable
{
    private readonly Socket holder = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);

    public HeldPort() => holder.Bind(new IPEndPoint(IPAddress.Loopback, 0));

    public int Number => ((IPEndPoint)holder.LocalEndPoint!).Port;

    public void Dispose() => holder.Dispose();
}
