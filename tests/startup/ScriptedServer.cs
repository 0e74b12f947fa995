/*
 * Plays the game server over plain HTTP on the loopback address, one request to a connection.
 * Serve accepts clients and gives each a thread, where Talk reads the request with Receive,
 * records it and then lets Raw or else Answer decide the reply. Tests set those two and look at
 * Requests or Named afterwards. Handshake stores the session key in Key, and Reply and Asked.Read
 * need that key for whatever follows.
 */
using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Banners.Client;
using Banners.Messages;
using ProtoBuf;

namespace Banners.Tests.Startup;

/// <summary>A server on this machine that answers exactly what a test tells it to, also what no sound server would.</summary>
internal sealed class ScriptedServer : IDisposable
{
    internal sealed record Asked(string Method, string Path, Dictionary<string, string> Headers, byte[] Body)
    {
        /// <summary>
        /// The call is named by a header and not by the path; without that header the name is
        /// empty.
        /// </summary>
        public string Name => Headers.GetValueOrDefault("URL", "");

        public T Read<T>(byte[] key)
        {
            // Under the encryption a request is a zero byte followed by the serialized message, so
            // the first byte is checked and cut off.
            byte[] plain = Xxtea.Decrypt(Body, key)!;
            Assert.Equal(0, plain[0]);
            return Serializer.Deserialize<T>(new MemoryStream(plain[1..]));
        }
    }

    /// <summary>
    /// Port 0 lets the system pick a free one; Url can name it only after Start.
    /// </summary>
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly List<Asked> asked = [];

    /// <summary>Body of the reply; null closes the connection without one.</summary>
    public Func<Asked, byte[]?> Answer { get; set; } = static _ => [0];

    /// <summary>Writes the whole reply itself and says so.</summary>
    public Func<Asked, Stream, bool> Raw { get; set; } = static (_, _) => false;

    public ScriptedServer()
    {
        listener.Start();
        // Runs in the constructor up to the first wait for a client and goes on in the background
        // until the listener is disposed.
        _ = Serve();
    }

    public string Url => $"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}/";

    /// <summary>The key of the last session that was begun.</summary>
    public byte[] Key { get; private set; } = [];

    public Asked[] Requests
    {
        get
        {
            // The threads of Talk add to the list, so callers get a copy made under the same lock.
            lock (asked)
                return [.. asked];
        }
    }

    public Asked[] Named(string name) => [.. Requests.Where(r => r.Name == name)];

    /// <summary>A good reply under a key.</summary>
    public static byte[] Reply<T>(T message, byte[] key)
    {
        using var encoded = new MemoryStream();
        Serializer.Serialize(encoded, message);
        // In a reply the leading zero, which says that all is well, stays outside the encryption;
        // in a request it lies inside.
        return [0, .. Xxtea.Encrypt(encoded.ToArray(), key)];
    }

    /// <summary>Agrees on a session the way the game's own server does.</summary>
    public byte[] Handshake(Asked request, string session, bool echo = true)
    {
        var words = GameFolders.Deployment;
        // The first request cannot be under a session key yet, so it is read with the hash of the
        // default key word.
        var asks = request.Read<LoginRequest>(MD5.HashData(Encoding.UTF8.GetBytes(words.DefaultKeyWord)));
        // Identifier, salt and random bytes must be joined in this order, as the client did, or
        // the inner record does not open.
        byte[] certificate = MD5.HashData([
            .. Encoding.UTF8.GetBytes(asks.uniqueIdentifier + words.CertificateSalt),
            .. asks.randomBytes,
        ]);
        var inner = Serializer.Deserialize<LoginRequestEncode>(new MemoryStream(Xxtea.Decrypt(asks.encodeBytes, certificate)!));
        Assert.Equal(certificate, inner.certificate);
        // The client chose the session key itself and sent it in the inner record; the reply below
        // is already encrypted with it.
        Key = inner.randomBytes;
        return Reply(
            new LoginResponse
            {
                sessionId = session,
                randomBytes = echo ? asks.randomBytes : [1, 2, 3],
                config = new() { notice = "welcome" },
            },
            Key
        );
    }

    public void Dispose() => listener.Dispose();

    private async Task Serve()
    {
        try
        {
            while (true)
            {
                var client = await listener.AcceptTcpClientAsync();
                // It waits for the client, which needs the pool's threads.
                new Thread(() => Talk(client)) { IsBackground = true }.Start();
            }
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException) { }
    }

    private void Talk(TcpClient client)
    {
        using (client)
        {
            try
            {
                using var stream = client.GetStream();
                // The head is read byte by byte, which the buffer makes cheap; replies go straight
                // to the stream beneath.
                if (Receive(new BufferedStream(stream)) is not { } request)
                    return;
                // Recorded before the answer goes out, so a test that has its reply also finds the
                // request.
                lock (asked)
                    asked.Add(request);
                if (Raw(request, stream))
                    return;
                if (Answer(request) is not { } body)
                    return;
                stream.Write(
                    Encoding.ASCII.GetBytes($"HTTP/1.1 200 OK\r\nContent-Length: {body.Length}\r\nConnection: close\r\n\r\n")
                );
                stream.Write(body);
            }
            catch (IOException) { }
        }
    }

    /// <summary>
    /// Gives null when the client hangs up before the blank line that ends the head. A body shorter
    /// than announced makes ReadExactly throw an EndOfStreamException, an IOException that Talk
    /// swallows.
    /// </summary>
    private static Asked? Receive(Stream stream)
    {
        var head = new List<byte>();
        while (!CollectionsMarshal.AsSpan(head).EndsWith("\r\n\r\n"u8))
        {
            int next = stream.ReadByte();
            if (next < 0)
                return null;
            head.Add((byte)next);
        }
        string[] lines = Encoding.Latin1.GetString([.. head]).Split("\r\n", StringSplitOptions.RemoveEmptyEntries);
        string[] first = lines[0].Split(' ');
        // Split at the first ": " only, so a value that contains the same characters stays whole.
        // Names are compared without regard to case, as HTTP asks.
        var headers = lines
            .Skip(1)
            .Select(l => l.Split(": ", 2))
            .ToDictionary(p => p[0], p => p.Length > 1 ? p[1] : "", StringComparer.OrdinalIgnoreCase);
        byte[] body = new byte[int.Parse(headers.GetValueOrDefault("Content-Length", "0"))];
        stream.ReadExactly(body);
        return new(first[0], first[1], headers, body);
    }
}
