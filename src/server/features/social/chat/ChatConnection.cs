/*
 * Carries chat frames over one TCP connection, each frame a four-byte big-endian length followed
 * by that many bytes of JSON. Run drives a reader and a writer side by side: Read parses each
 * frame and passes it to the callback, while Write drains the queue that Send fills. Both share
 * one cancellation source, so the end of either stops the other. Run may be called only once,
 * since it completes Ended.
 */
using System.Buffers.Binary;
using System.Net.Sockets;
using System.Text.Json;
using System.Threading.Channels;

namespace Banners.Server;

/// <summary>One frame of the chat line.</summary>
public sealed record ChatFrame(string Type, string Address, string ReplyAddress, string Message, string Uid)
{
    /// <exception cref="JsonException">The text is no frame.</exception>
    public static ChatFrame Parse(ReadOnlyMemory<byte> json)
    {
        using var frame = JsonDocument.Parse(json);
        var root = frame.RootElement;
        if (root.ValueKind != JsonValueKind.Object)
            throw new JsonException("A frame is an object.");
        return new(
            Text(root, "type"),
            Text(root, "address"),
            Text(root, "replyAddress"),
            Text(Member(root, "body"), "msg"),
            Text(Member(root, "headers"), "uid")
        );
    }

    /// <summary>
    /// A missing member, or an owner that is no object, gives a default element of kind Undefined.
    /// Text turns that into "", so a frame without "body" or "headers" still parses.
    /// </summary>
    private static JsonElement Member(JsonElement owner, string name) =>
        owner.ValueKind == JsonValueKind.Object && owner.TryGetProperty(name, out var member) ? member : default;

    private static string Text(JsonElement owner, string name)
    {
        try
        {
            return Member(owner, name) is { ValueKind: JsonValueKind.String } text ? text.GetString()! : "";
        }
        // Half a character passes for JSON until it is read.
        catch (InvalidOperationException e)
        {
            throw new JsonException($"\"{name}\" is no text.", e);
        }
    }
}

/// <summary>One client on the chat line: frames of JSON, each behind its length.</summary>
public sealed class ChatConnection(TcpClient client) : IDisposable
{
    private const int LongestFrame = 64 * 1024,
        LongestQueue = 1000;
    private readonly Channel<byte[]> _outgoing = Channel.CreateBounded<byte[]>(LongestQueue);
    /// <summary>
    /// Continuations run asynchronously so that whoever awaits Ended does not run inside SetResult,
    /// ahead of the cancelling that follows it in Run.
    /// </summary>
    private readonly TaskCompletionSource _ended = new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>Addresses whose messages this client wants.</summary>
    public HashSet<string> Addresses { get; } = [];

    /// <summary>The last login that this client has named.</summary>
    public string Uid { get; set; } = "";

    /// <summary>Once nothing more is read or answered.</summary>
    public Task Ended => _ended.Task;

    public async Task Run(Action<ChatFrame> receive, CancellationToken stop)
    {
        using var ended = CancellationTokenSource.CreateLinkedTokenSource(stop);
        var writing = Write(ended);
        try
        {
            await Read(receive, ended.Token);
        }
        // However a line ends, it is only one client's.
        catch (Exception e) when (e is IOException or OperationCanceledException or ObjectDisposedException) { }
        finally
        {
            _ended.SetResult();
            ended.Cancel();
            // Cancelled first, then awaited: an idle writer waits on the queue and would otherwise
            // never finish.
            await writing;
        }
    }

    private async Task Read(Action<ChatFrame> receive, CancellationToken stop)
    {
        var stream = client.GetStream();
        byte[] head = new byte[4];
        while (true)
        {
            // A closed connection throws EndOfStreamException here, which is an IOException and
            // ends Run quietly.
            await stream.ReadExactlyAsync(head, stop);
            int length = BinaryPrimitives.ReadInt32BigEndian(head);
            // Checked before the array is allocated, as the client chooses the number. 65536
            // passes and 65537 ends the connection; 0 passes too, but empty JSON fails to parse
            // and is answered with "err".
            if (length is < 0 or > LongestFrame)
                return;
            byte[] frame = new byte[length];
            await stream.ReadExactlyAsync(frame, stop);
            try
            {
                // A frame that fails to parse has already been read whole, so the stream stands at
                // the next length and the loop can go on.
                receive(ChatFrame.Parse(frame));
            }
            catch (JsonException e)
            {
                Send("err", "", e.Message);
            }
        }
    }

    private async Task Write(CancellationTokenSource ended)
    {
        try
        {
            var stream = client.GetStream();
            await foreach (byte[] frame in _outgoing.Reader.ReadAllAsync(ended.Token))
                await stream.WriteAsync(frame, ended.Token);
        }
        catch (Exception e) when (e is IOException or OperationCanceledException or ObjectDisposedException)
        {
            // A failed write must also stop the reader, which may be waiting for a client that
            // sends nothing.
            ended.Cancel();
        }
    }

    public void Send(string type, string address, string message, string? url = null)
    {
        var headers = new Dictionary<string, string>();
        if (url != null)
            headers["url"] = url;
        byte[] json = JsonSerializer.SerializeToUtf8Bytes(
            new
            {
                type,
                address,
                headers,
                body = new { msg = message },
            }
        );
        // The length counts the JSON alone, not its own four bytes: 300 bytes of JSON make a frame
        // of 304.
        byte[] frame = new byte[4 + json.Length];
        BinaryPrimitives.WriteInt32BigEndian(frame, json.Length);
        json.CopyTo(frame, 4);
        // Who does not read for so long is gone.
        if (!_outgoing.Writer.TryWrite(frame))
            Dispose();
    }

    /// <summary>
    /// Closing the client makes a pending read or write fail, and Run takes that as the end of the
    /// line.
    /// </summary>
    public void Dispose() => client.Dispose();
}
