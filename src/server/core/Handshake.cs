using System.Security.Cryptography;
using System.Text;
using Banners.Messages;

namespace Banners.Server;

/// <summary>
/// The first request of every client brings the key of its session. Nothing here keeps a secret: the words it rests on are known to everybody,
/// which is why the server listens on this machine only.
/// </summary>
/// <param name="preparing">Begins with the first client, who will ask for more once he has logged in.</param>
public sealed class Handshake(Sessions sessions, GameContent data, ChatServer chat, ServerOptions options, Lazy<Task> preparing)
{
    public const string Name = "firstConnect";
    private readonly byte[] _requestKey = MD5.HashData(Encoding.UTF8.GetBytes(data.Deployment.DefaultKeyWord));

    public byte[] Answer(byte[] body)
    {
        var request = Wire.Decode<LoginRequest>(Wire.OpenRequest(body, _requestKey));
        byte[] certificate = MD5.HashData([
            .. Encoding.UTF8.GetBytes(request.uniqueIdentifier + data.Deployment.CertificateSalt),
            .. request.randomBytes,
        ]);
        if (Xxtea.Decrypt(request.encodeBytes, certificate) is not { Length: > 0 } sealedBytes)
            throw new GameError(GameError.Unreadable);
        var inner = Wire.Decode<LoginRequestEncode>(sealedBytes);
        if (!inner.certificate.AsSpan().SequenceEqual(certificate) || inner.randomBytes.Length != 16)
            throw new GameError(GameError.Unreadable);

        _ = preparing.Value;
        var session = sessions.Open(inner.randomBytes);
        return Wire.Reply(
            Wire.Encode(
                new LoginResponse
                {
                    sessionId = session.Id,
                    randomBytes = request.randomBytes,
                    config = new()
                    {
                        notice = options.Notice,
                        activity = options.Events,
                        isTest = options.IsTest,
                        hideChannel = options.HidesChannel,
                        hasPrologue = data.HasPrologue,
                        chatPort = chat.Port,
                    },
                }
            ),
            session.Key
        );
    }
}
