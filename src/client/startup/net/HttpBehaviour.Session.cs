using System.Collections;
using System.Security.Cryptography;
using System.Text;
using Banners.Client.LocalUtils;
using Banners.Messages;
using ProtoBuf;

namespace Banners.Client;

// The first request, which agrees on a session and its key, and the login.
public sealed partial class HttpBehaviour
{
    private const string Nobody = "nullDeviceUniqueIdentifier";

    /// <summary>Starts a session. Everything after it travels under the session's own key.</summary>
    public void ConnectServer(OnServerResponse<ConnectServer>? onResponse)
    {
        if (!CanAnswer(onResponse))
            return;
        lastRec = new(
            connectServer,
            null,
            typeof(LoginRequest),
            typeof(LoginResponse),
            onResponse!,
            true,
            true,
            true,
            true,
            false
        )
        {
            Again = () => ConnectServer(onResponse),
        };
        Start(DoConnectServer(lastRec, onResponse!), connectServer);
    }

    /// <param name="pwd">The password's digest.</param>
    public void Login(string usr, string pwd, OnServerResponse<UserLoginResponse>? onResponse)
    {
        if (!CanAnswer(onResponse))
            return;
        var request = new UserLoginRequest
        {
            usr = usr,
            pwd = ToBase64Bytes(Encoding.UTF8.GetBytes(pwd)),
            udid = Device.Identifier,
            channel = SysDelegate.channel?.Invoke() ?? "",
            imei = SysDelegate.idfa?.Invoke() ?? "",
            androidid = SysDelegate.androidid?.Invoke() ?? "",
        };
        lastRec = new(
            userLogin,
            request,
            typeof(UserLoginRequest),
            typeof(UserLoginResponse),
            onResponse!,
            true,
            true,
            true,
            false,
            false
        )
        {
            Again = () => Login(usr, pwd, onResponse),
        };
        Start(DoLogin(lastRec, request, onResponse!), userLogin);
    }

    /// <summary>Tells the server that the player closes the game or logs out, so that his friends see it at once.</summary>
    /// <param name="patience">Nobody waits longer for a server that does not answer.</param>
    public void Leave(TimeSpan patience)
    {
        if (!isServerConnect)
            return;
        var farewell = new ServerAccept();
        var rec = new LastRec(
            "leaveGame",
            farewell,
            typeof(ServerAccept),
            typeof(ServerAccept),
            static () => { },
            er: true,
            dr: true,
            showloading: false,
            needRetry: false,
            includeOther: false
        )
        {
            timeStamp = Now(),
        };
        var headers = Headers(rec, cookie, symKey, isRetrying: false);
        (SysDelegate.wwwPost!(serverURL, Body(farewell, encrypt: true, symKey), headers) as WWWAdapter)?.Wait(patience);
    }

    /// <summary>Key of the part of the handshake that holds the session key.</summary>
    public static byte[] GenCertif(string identifier, byte[] iv) =>
        MD5.HashData([.. Encoding.UTF8.GetBytes(identifier + GameFolders.Deployment.CertificateSalt), .. iv]);

    /// <summary>On a worker thread: what the first request of all needs is ready before the player waits for it.</summary>
    public static void WarmUp()
    {
        byte[] key = MD5.HashData(Encode(new LoginRequest()));
        Xxtea.Decrypt(Xxtea.Encrypt(Encode(new LoginResponse { config = new() }), key), key);
        Serializer.Deserialize<LoginResponse>(new MemoryStream(Encode(new LoginResponse { config = new() })));
        WWWAdapter.WarmUp();
    }

    private IEnumerator DoLogin(LastRec rec, UserLoginRequest request, OnServerResponse<UserLoginResponse> onResponse)
    {
        int id = GenRequestID();
        yield return Start(DoRequest<UserLoginRequest, UserLoginResponse>(rec, request, symKey, symKey, null, isRetrying: false));
        GetResponse<UserLoginResponse>(id, out string? error, out var reply);
        onResponse(error, reply);
    }

    private IEnumerator DoConnectServer(LastRec rec, OnServerResponse<ConnectServer> onResponse)
    {
        isServerConnect = false;
        var words = GameFolders.Deployment;
        string identifier = Device.Identifier is { Length: > 0 } known ? known : Nobody;
        // They become the session's own only when the reply has proved itself; until then the old ones are in use.
        byte[] key = Draw(words.SessionKeyPrefix, identifier),
            iv = Draw(words.SessionIvPrefix, identifier);
        byte[] certificate = GenCertif(identifier, iv);
        var request = new LoginRequest
        {
            uniqueIdentifier = identifier,
            randomBytes = iv,
            encodeBytes = Xxtea.Encrypt(
                Encode(new LoginRequestEncode { certificate = certificate, randomBytes = key }),
                certificate
            ),
            channel = SysDelegate.channel?.Invoke() ?? "",
            subChannel = SysDelegate.subChannel?.Invoke() ?? "",
            platform = SysDelegate.platform?.Invoke() ?? "",
            idfa = SysDelegate.idfa?.Invoke() ?? "",
            androidid = SysDelegate.androidid?.Invoke() ?? "",
        };
        int id = GenRequestID();
        yield return Start(
            DoRequest<LoginRequest, LoginResponse>(
                rec,
                request,
                MD5.HashData(Encoding.UTF8.GetBytes(words.DefaultKeyWord)),
                key,
                null,
                isRetrying: false
            )
        );
        GetResponse<LoginResponse>(id, out string? error, out var reply);
        if (reply != null)
        {
            isServerConnect = Utils.Equals(reply.randomBytes, iv);
            (cookie, symKey) = isServerConnect ? (reply.sessionId, key) : (noCookie, symKey);
        }
        onResponse(error, reply?.config);
    }

    /// <summary>16 characters out of 64 that nobody can guess. They are letters because the key is also signed with as a text.</summary>
    private static byte[] Draw(string prefix, string identifier)
    {
        byte[] material =
        [
            .. Encoding.UTF8.GetBytes(prefix),
            .. RandomNumberGenerator.GetBytes(16),
            .. Encoding.UTF8.GetBytes(identifier),
        ];
        return Encoding.ASCII.GetBytes(Convert.ToBase64String(MD5.HashData(material), 0, 12));
    }

    private static byte[] Encode<T>(T message)
    {
        using var encoded = new MemoryStream();
        Serializer.Serialize(encoded, message);
        return encoded.ToArray();
    }
}
