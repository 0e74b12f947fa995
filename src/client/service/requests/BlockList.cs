using Banners.Messages;

namespace Banners.Client;

// Players who are not heard in chat. Both requests answer with the whole list; blocking nobody reads it.
public sealed partial class VelkHttpWrapper
{
    public void VelkBlockPlayer(string playerId, string serverId, Action<VelkBlockPlayerResp>? onFinished, Action? onError) =>
        Fetch("BlockPlayer", new VelkBlockPlayerReq { playerId = playerId, serverId = serverId }, onFinished, onError);

    public void VelkUnBlockPlayer(string playerId, string serverId, Action<VelkBlockPlayerResp>? onFinished, Action? onError) =>
        Fetch("UnBlockPlayer", new VelkBlockPlayerReq { playerId = playerId, serverId = serverId }, onFinished, onError);
}
