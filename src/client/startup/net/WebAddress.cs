namespace Banners.Client;

/// <summary>The game talks to https addresses and to this machine, and hands no other address to the system.</summary>
public static class WebAddress
{
    /// <summary>Null for every address that is refused, whoever named it.</summary>
    public static Uri? Accept(string? text) =>
        Uri.TryCreate(text, UriKind.Absolute, out var address)
        && address.UserInfo == ""
        && (address.Scheme == Uri.UriSchemeHttps || address.Scheme == Uri.UriSchemeHttp && address.IsLoopback)
            ? address
            : null;

    /// <summary>
    /// What a server answers is read as seen from its own address, since only its players know by which one they reach it.
    /// Null when the game refuses it; a server elsewhere has no business on this machine.
    /// </summary>
    public static Uri? From(string server, string? answer) =>
        Accept(server) is { } own
        && Uri.TryCreate(own, answer, out var address)
        && Accept(address.AbsoluteUri) is { } accepted
        && (own.IsLoopback || !accepted.IsLoopback)
            ? accepted
            : null;
}
