using System.Security.Cryptography;
using System.Text;

namespace Banners.Messages;

/// <summary>
/// The header "sign" of a request. It is made from the session's own key, so that no secret has to be built into the game.
/// </summary>
public static class RequestSignature
{
    /// <param name="key">The session key read as text.</param>
    public static string Of(string session, string zoneTag, string key) =>
        Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(key), Encoding.UTF8.GetBytes($"{session}\n{zoneTag}")));
}
