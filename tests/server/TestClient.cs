/*
 * Drives a server the way the game does: a request is encoded, sealed with XXTEA and posted over
 * HTTP, and the reply is checked, opened and decoded. Connect has to come first, because it picks
 * the key and receives the session that Send relies on; Play does this itself and goes on through
 * account, zone and nickname. Send numbers its requests with Time and leaves the outcome in Code,
 * while Post can be called directly to send a body, number or retry flag of the test's own
 * choosing.
 */
using System.Net.Http.Headers;
using System.Security.Cryptography;
using System.Text;
using Banners.Messages;
using Banners.Server;

namespace Banners.Tests.Server;

/// <summary>Speaks the game's protocol over a real socket, byte by byte as the rules of the wire have it.</summary>
public sealed class TestClient(string url, Deployment words) : IDisposable
{
    private readonly HttpClient _http = new();

    /// <summary>Of the last request, as it told it.</summary>
    public int Time { get; private set; }

    /// <summary>Its address.</summary>
    public string Server { get; set; } = url;
    /// <summary>
    /// Goes out as the text "null" until Connect has stored the id from the server.
    /// </summary>
    public string Session { get; set; } = "null";
    /// <summary>
    /// Sixteen bytes that the client picks anew in Connect; they seal what Send sends and open the
    /// replies.
    /// </summary>
    public byte[] Key { get; private set; } = [];
    public string PlayerId { get; private set; } = "";

    /// <summary>What its player reads; it need not say.</summary>
    public string Language { get; set; } = "";

    /// <summary>Code of the last refusal; 0 after a reply.</summary>
    public int Code { get; private set; }

    public void Dispose() => _http.Dispose();

    public async Task<LoginResponse> Connect(string device = "device")
    {
        // Must be set before the first reply arrives, since Open already uses it for that one.
        Key = RandomNumberGenerator.GetBytes(16);
        byte[] random = RandomNumberGenerator.GetBytes(16);
        // Device and random bytes also travel in plain fields of the request, so whoever knows the
        // salt can rebuild this key and open encodeBytes, which holds the session key.
        byte[] certificate = MD5.HashData([.. Encoding.UTF8.GetBytes(device + words.CertificateSalt), .. random]);
        var request = new LoginRequest
        {
            uniqueIdentifier = device,
            randomBytes = random,
            encodeBytes = Xxtea.Encrypt(
                Wire.Encode(new LoginRequestEncode { certificate = certificate, randomBytes = Key }),
                certificate
            ),
        };
        // No key is shared yet, so the outer seal comes from the default key word. The number is a
        // fixed "0" and Time stays as it is.
        byte[] reply = await Post(
            "firstConnect",
            Seal(request, MD5.HashData(Encoding.UTF8.GetBytes(words.DefaultKeyWord))),
            false,
            "0",
            false
        );
        var response = Open<LoginResponse>(reply)!;
        Assert.Equal(random, response.randomBytes);
        Session = response.sessionId;
        return response;
    }

    /// <summary>Connects and registers, or logs in, and plays in a zone, the first unless one is named, under that name.</summary>
    public async Task<TestClient> Play(string name, string? zoneName = null)
    {
        await Connect();
        // A name that is already registered is refused, which makes Send return null and leads on
        // to the login with the same password.
        var login =
            await Send<RegisterRequest, UserLoginResponse>(
                "newRegister",
                new() { account = name, pwd = Password("secret") },
                false
            )
            ?? await Send<UserLoginRequest, UserLoginResponse>(
                "newUserLogin",
                new() { usr = name, pwd = Password("secret") },
                false
            );
        PlayerId = login!.playerId;
        var zone = await Send<VelkLoginZoneRequest, VelkLoginZoneResponse>(
            "doChooseZone",
            new() { zone = zoneName ?? login.zones[0].name },
            false
        );
        if (zone!.needNickName)
            Assert.False(
                (
                    await Send<VelkSetNicknameRequest, VelkSetNicknameResponse>(
                        "confirmNickName",
                        new() { nickname = name },
                        false
                    )
                )!.nicknameUsed
            );
        return this;
    }

    /// <summary>
    /// MD5 of the salted text, as 32 lower-case hex digits, which Base64 then turns into 44
    /// characters.
    /// </summary>
    public byte[] Password(string typed)
    {
        string digest = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(typed + words.PasswordSalt)));
        return Encoding.UTF8.GetBytes(Convert.ToBase64String(Encoding.UTF8.GetBytes(digest)));
    }

    /// <summary>Nothing after a refusal, whose code is then in <see cref="Code"/>.</summary>
    public async Task<TReply?> Send<TRequest, TReply>(string name, TRequest request, bool enveloped = true, bool again = false)
        where TReply : class
    {
        // A repeat keeps its number: after request 4 a new one goes out as 5, and its repeat as 5
        // again.
        if (!again)
            Time++;
        byte[] reply = await Post(name, Seal(request, Key), enveloped, $"{Time}", again);
        if (!enveloped)
            return Open<TReply>(reply);
        return Open<VelkObjPackage<TReply>>(reply)?.obj;
    }

    public async Task<byte[]> Post(string name, byte[] body, bool enveloped, string time, bool again)
    {
        using var message = new HttpRequestMessage(HttpMethod.Post, Server) { Content = new ByteArrayContent(body) };
        message.Content.Headers.ContentType = new MediaTypeHeaderValue("application/x-protobuf");
        foreach (
            var (header, value) in new[]
            {
                ("Session", Session),
                ("URL", name),
                ("IncludeOther", $"{enveloped}"),
                ("Retry", $"{again}"),
                ("Timestamp", time),
                ("Accept-Language", Language),
            }
        )
            message.Headers.TryAddWithoutValidation(header, value);
        using var response = await _http.SendAsync(message);
        // Refusals come with status 200 too; their code is in the first byte of the body.
        Assert.Equal(200, (int)response.StatusCode);
        return await response.Content.ReadAsByteArrayAsync();
    }

    public static byte[] Seal<T>(T request, byte[] key) => Xxtea.Encrypt([0, .. Wire.Encode(request)], key);

    private T? Open<T>(byte[] reply)
        where T : class
    {
        Assert.NotEmpty(reply);
        // First byte 0 means that a sealed reply follows; any other is a refusal, so 1 becomes
        // code 900.
        Code = reply[0] == 0 ? 0 : reply[0] + 899;
        Assert.NotEqual(GameError.Fault, Code);
        return Code == 0 ? Wire.Decode<T>(Xxtea.Decrypt(reply.AsSpan(1), Key)!) : null;
    }
}
