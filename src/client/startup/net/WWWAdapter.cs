using System.Globalization;
using System.Net;
using System.Security.Authentication;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// Transfers on worker threads. What has ended shows in the next frame, and never within the call that asks, however quick
/// the answer is: a window that is still opening would be given up.
/// </summary>
public sealed class WWWAdapter : AbstractWWWAdapter
{
    private const int LargestReply = 16 << 20;
    private const int LargestFile = 1 << 30;

    // There is no limit on the whole time: a slow line may need an hour for a pack.
    private static readonly TimeSpan usualPatience = TimeSpan.FromSeconds(30);

    private static readonly Lazy<HttpClient> client = new(() =>
        new(
            new SocketsHttpHandler
            {
                // A redirect could lead away from the addresses that the game accepts.
                AllowAutoRedirect = false,
                UseCookies = false,
                Proxy = new ProxyBeyondThisMachine(),
            }
        )
        {
            Timeout = Timeout.InfiniteTimeSpan,
        }
    );

    private readonly CancellationTokenSource stop = new();
    private readonly int sent = Clock.Frame;
    private readonly TimeSpan longestSilence;
    private readonly Task transfer;
    private byte[] received = [];
    private string? failure;
    private volatile float arrived;

    private WWWAdapter(HttpRequestMessage request, int largest, TimeSpan longestSilence)
    {
        this.longestSilence = longestSilence;
        transfer = Task.Run(() => Transfer(request, largest));
    }

    public static WWWAdapter? WWWPost(string url, byte[] bytes, Dictionary<string, string> headers) =>
        Post(url, bytes, headers, usualPatience);

    /// <param name="longestSilence">After that the server is given up.</param>
    public static WWWAdapter? Post(string url, byte[] bytes, Dictionary<string, string> headers, TimeSpan longestSilence)
    {
        if (Accept(url) is not { } address)
            return null;
        var request = new HttpRequestMessage(HttpMethod.Post, address) { Content = new ByteArrayContent(bytes) };
        foreach (var (name, value) in headers)
            if (!request.Headers.TryAddWithoutValidation(name, value))
                request.Content.Headers.TryAddWithoutValidation(name, value);
        // The server words its replies in it: on a friend's server not everybody reads the same.
        request.Headers.TryAddWithoutValidation("Accept-Language", LocalizationHelper.getLanguage());
        return new WWWAdapter(request, LargestReply, longestSilence);
    }

    public static WWWAdapter? WWWGet(string url) =>
        Accept(url) is { } address ? new WWWAdapter(new(HttpMethod.Get, address), LargestFile, usualPatience) : null;

    public override bool isDone => HasEnded && Clock.Frame > sent;
    public override float progress => arrived;
    public override byte[] bytes => HasEnded ? received : throw NotDone();
    public override string? error => HasEnded ? failure : throw NotDone();

    private bool HasEnded => transfer.IsCompleted;

    public override void Dispose() => stop.Cancel();

    /// <summary>For games that nobody watches: stands still until the transfer has ended.</summary>
    /// <param name="longest">Goes on after that time.</param>
    public void Wait(TimeSpan? longest = null) => transfer.Wait(longest ?? Timeout.InfiniteTimeSpan);

    /// <summary>Sends a request to nobody, which makes everything that the first real one needs.</summary>
    public static void WarmUp()
    {
        using var nobody = new HttpRequestMessage(HttpMethod.Post, "http://127.0.0.1:9/") { Content = new ByteArrayContent([0]) };
        try
        {
            client.Value.Send(nobody);
        }
        catch (HttpRequestException) { }
    }

    private static InvalidOperationException NotDone() => new("httpReq isn't done.");

    private static Uri? Accept(string url)
    {
        var address = WebAddress.Accept(url);
        if (address == null)
            Log.Error($"Refused to talk to \"{url}\": neither https nor this machine");
        return address;
    }

    private async Task Transfer(HttpRequestMessage request, int largest)
    {
        try
        {
            stop.CancelAfter(longestSilence);
            using (request)
            using (var response = await client.Value.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, stop.Token))
            {
                if (response.IsSuccessStatusCode)
                    received = await Read(response.Content, largest);
                else
                    failure = ((int)response.StatusCode).ToString(CultureInfo.InvariantCulture);
            }
            if (failure == null)
                arrived = 1;
        }
        catch (Exception e)
        {
            // The framework's own texts hold addresses and ports, which would be taken for the number of an error.
            failure = e.GetBaseException() is AuthenticationException ? $"{HttpBehaviour.Untrusted}" : "no connection";
            Log.Info($"Transfer ended: {e.GetBaseException().Message}");
        }
    }

    private async Task<byte[]> Read(HttpContent content, int largest)
    {
        long expected = content.Headers.ContentLength ?? 0;
        if (expected > largest)
            throw new InvalidDataException($"{expected} bytes are more than anything the game asks for");
        using var stream = await content.ReadAsStreamAsync(stop.Token);
        using var all = new MemoryStream((int)Math.Min(expected, 1 << 24));
        byte[] buffer = new byte[1 << 16];
        while (await stream.ReadAsync(buffer, stop.Token) is > 0 and int count)
        {
            if (all.Length + count > largest)
                throw new InvalidDataException("The reply has no end");
            all.Write(buffer, 0, count);
            stop.CancelAfter(longestSilence);
            if (expected > 0)
                arrived = Math.Min((float)all.Length / expected, 0.999f);
        }
        return all.Length == all.Capacity ? all.GetBuffer() : all.ToArray();
    }

    /// <summary>The system's proxy, which knows nothing of a server on this machine.</summary>
    private sealed class ProxyBeyondThisMachine : IWebProxy
    {
        public ICredentials? Credentials { get; set; }

        public Uri? GetProxy(Uri destination) => destination.IsLoopback ? null : HttpClient.DefaultProxy.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }
}
