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
}
