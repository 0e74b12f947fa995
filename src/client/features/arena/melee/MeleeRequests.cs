using Banners.Messages;

namespace Banners.Client;

/// <summary>The requests of the Heroes' Melee. Nothing of it is cached: its screens keep what the replies bring.</summary>
public static class MeleeRequests
{
    /// <summary>The name does end in a blank.</summary>
    public const string AnotherOpponent = "RefreshMeleePVPOPP ";

    /// <summary>For those that carry nothing but who asks.</summary>
    public static void Send<TReply>(string name, Action<TReply> onFinished) =>
        Session.Send(name, new ServerAccept { accStr = Player.playerId }, onFinished);
}
