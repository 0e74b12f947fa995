using Banners.Messages;

namespace Banners.Client;

/// <summary>The requests of the Heroes' Melee. Nothing of it is cached: its screens keep what the replies bring.</summary>
public static class MeleeRequests
{
    /// <summary>The name does end in a blank.</summary>
    public const string AnotherOpponent = "RefreshMeleePVPOPP ";

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    public static void Send<TRequest, TReply>(string name, TRequest request, Action<TReply> onFinished)
        where TRequest : class =>
        Session.VelkHttpRequest(name, request, onFinished, null, er: true, dr: true, showLoading: true, retry: true);

    /// <summary>For those that carry nothing but who asks.</summary>
    public static void Send<TReply>(string name, Action<TReply> onFinished) =>
        Send(name, new ServerAccept { accStr = Session.VelkPlayerInfo.playerId }, onFinished);
}
