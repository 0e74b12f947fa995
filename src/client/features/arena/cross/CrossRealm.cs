using Banners.Messages;

namespace Banners.Client;

/// <summary>What the windows of the cross-server arena say and send alike.</summary>
internal static class CrossRealm
{
    public static string NameOf(string zoneNum, string nickName) => zoneNum == "" ? nickName : $"{zoneNum}.{nickName}";

    public static void Send<TReq, TResp>(string url, TReq request, Action<TResp> onReply)
        where TReq : class => Session.VelkHttpRequest(url, request, onReply, null, er: true, dr: true, showLoading: true);

    /// <summary>A request that carries only the player's id.</summary>
    public static void Ask<TResp>(string url, Action<TResp> onReply) =>
        Send(url, new ServerAccept { accStr = Player.playerId }, onReply);

    public static void Draw(UIManager screen, Action<VelkSelectCrossPvpOppResp> onDrawn) =>
        Ask("selectCrossPvpOpp", IfFound(screen, onDrawn));

    public static Action<VelkSelectCrossPvpOppResp> IfFound(UIManager screen, Action<VelkSelectCrossPvpOppResp> onFound) =>
        reply =>
        {
            if (reply.status == 0)
                onFound(reply);
            else
                Refuse(screen, $"selectcrossopp_{reply.status}", reply.msg);
        };

    /// <param name="msg">The server's own words, which go before the text of the key.</param>
    public static void Refuse(UIManager screen, string key, string msg = "") =>
        screen.VelkShowWarning(Local("warning"), msg == "" ? Local(key) : msg, Local("sure"), null, false);
}
