/*
 * Moves length-prefixed frames over one TCP socket with three background threads, so that the
 * owner never blocks on the network. The connect thread opens the socket, sleeps while the
 * connection lasts, then shuts it down and disposes of it; the other two wait for it before they
 * read or write. SendAsync fills inMsg, which the writer empties; the reader puts frames, and any
 * thread its failures, into outMsg, which the owner polls with TryGet. Each queue is its own lock,
 * and the state in connect tells the threads when to stop.
 */
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace Banners.Client;

/// <summary>
/// One connection that carries frames: their length in 4 bytes, most significant first, then the payload.
/// It is used once; after a failure its owner makes a new one.
/// </summary>
public sealed class RawTCP
{
    /// <summary>
    /// The state only moves forward. ToConnect comes first because a new ConnectObj starts at zero;
    /// SetClose may skip Connected, and a constructor that fails goes straight to Closed.
    /// </summary>
    public enum ConnectState
    {
        ToConnect,
        Connected,
        ToClose,
        Closed,
    }

    private enum ReadState
    {
        ReadHead,
        ReadBody,
    }

    /// <summary>A frame, or a failure that ended something.</summary>
    public readonly record struct Message(string? err, byte[]? bytes)
    {
        /// <summary>
        /// A message has either err or bytes set, so readers test err first. The default value,
        /// which TryGet gives for an empty queue, has neither.
        /// </summary>
        public Message(string err)
            : this(err, null) { }

        public Message(byte[] bytes)
            : this(null, bytes) { }
    }

    /// <summary>Every change of the state is made under the lock on this.</summary>
    private sealed class ConnectObj
    {
        /// <summary>
        /// Volatile because isConnected and closed read it without the lock.
        /// </summary>
        public volatile ConnectState state;
    }

    private const int FirstBuffer = 524_288,
        LargestFrame = 2 * FirstBuffer,
        HeadSize = 4;

    private readonly int TIMEOUT_MILLISEC,
        IDLE_MILLISEC;
    private readonly Socket? socket;
    private readonly IPEndPoint? remoteHost;
    private readonly ConnectObj connect = new();
    /// <summary>
    /// Named from the connection's side: inMsg holds what the owner wants sent, outMsg what the
    /// owner is to fetch.
    /// </summary>
    private readonly Queue<Message> inMsg = new(),
        outMsg = new();

    /// <param name="host">An address in numbers; no name is looked up.</param>
    public RawTCP(string host, int port, int buffSize, int timeoutMillisec, int idleMillisec)
    {
        TIMEOUT_MILLISEC = timeoutMillisec;
        IDLE_MILLISEC = idleMillisec;
        try
        {
            remoteHost = new(IPAddress.Parse(host), port);
            socket = new(remoteHost.AddressFamily, SocketType.Stream, ProtocolType.Tcp)
            {
                NoDelay = true,
                SendTimeout = timeoutMillisec,
                ReceiveTimeout = timeoutMillisec,
                SendBufferSize = buffSize,
                ReceiveBufferSize = buffSize,
            };
        }
        catch (Exception e)
        {
            // A host that is no numeric address, or a port out of range, ends here: no thread
            // starts, closed is true at once and the reason waits in outMsg.
            Report(e);
            connect.state = ConnectState.Closed;
            return;
        }
        // Started last, since the threads use the socket, the address and the wait times set
        // above.
        Run(Connect, "chat connect");
        Run(Read, "chat read");
        Run(Write, "chat write");
    }

    public bool isConnected => connect.state == ConnectState.Connected;
    public bool closed => connect.state == ConnectState.Closed;

    public bool hasNews
    {
        get
        {
            lock (outMsg)
                return outMsg.Count > 0;
        }
    }

    /// <summary>Leaves as soon as the connection is made, after what was given before.</summary>
    public void SendAsync(byte[] bytes) => SendAsync(new Message(bytes));

    public void SendAsync(Message msg)
    {
        // Empty payloads and failures are dropped here, which is why Write can rely on bytes being
        // set.
        if (msg.bytes is not { Length: > 0 })
            return;
        lock (inMsg)
        {
            inMsg.Enqueue(msg);
            // One pulse is enough: only the writer waits on inMsg.
            Monitor.Pulse(inMsg);
        }
    }

    public bool TryGet(out Message msg)
    {
        lock (outMsg)
            return outMsg.TryDequeue(out msg);
    }

    /// <summary>
    /// Only asks for the end and returns at once; the connect thread does the closing. Frames still
    /// queued may stay unsent. Further calls do nothing.
    /// </summary>
    public void SetClose()
    {
        lock (connect)
        {
            if (connect.state is ConnectState.Closed or ConnectState.ToClose)
                return;
            connect.state = ConnectState.ToClose;
            Monitor.PulseAll(connect);
        }
    }

    private static void Run(Action work, string name) => new Thread(() => work()) { IsBackground = true, Name = name }.Start();

    private void Connect()
    {
        try
        {
            // Blocks outside the lock, so that SetClose can be called meanwhile.
            socket!.Connect(remoteHost!);
            lock (connect)
            {
                // If SetClose came first, the state is ToClose and must not be overwritten; the
                // loop below is then skipped.
                if (connect.state == ConnectState.ToConnect)
                    connect.state = ConnectState.Connected;
                Monitor.PulseAll(connect);
                while (connect.state == ConnectState.Connected)
                    Monitor.Wait(connect, IDLE_MILLISEC);
                connect.state = ConnectState.Closed;
            }
            // Wakes a reader blocked in Receive, which then gets 0 bytes.
            if (socket.Connected)
                socket.Shutdown(SocketShutdown.Both);
        }
        catch (Exception e)
        {
            Report(e);
        }
        socket!.Dispose();
    }

    /// <summary>False when the connection is to end.</summary>
    private bool WaitUntilConnected()
    {
        lock (connect)
        {
            while (connect.state == ConnectState.ToConnect)
                Monitor.Wait(connect, IDLE_MILLISEC);
            return connect.state == ConnectState.Connected;
        }
    }

    private void Write()
    {
        byte[] buffer = new byte[FirstBuffer];
        try
        {
            while (WaitUntilConnected())
            {
                byte[] payload;
                lock (inMsg)
                {
                    // Waits once, then goes back to the outer loop to look at the state. SetClose
                    // does not pulse inMsg, so an idle writer notices the end only after up to
                    // IDLE_MILLISEC.
                    if (inMsg.Count == 0)
                        Monitor.Wait(inMsg, IDLE_MILLISEC);
                    if (inMsg.Count == 0)
                        continue;
                    payload = inMsg.Peek().bytes!;
                }
                int size = payload.Length + HeadSize;
                // The head counts too: a payload of 524,285 bytes needs 524,289 and doubles the
                // buffer to 1,048,576.
                if (size > buffer.Length)
                    buffer = new byte[buffer.Length * 2];
                BinaryPrimitives.WriteInt32BigEndian(buffer, payload.Length);
                payload.CopyTo(buffer, HeadSize);
                // Send may take only a part. The lock is not held here, so a slow line does not
                // hold up SendAsync.
                for (int sent = 0; sent < size; )
                    sent += socket!.Send(buffer, sent, size - sent, SocketFlags.None);
                // Still the frame that was peeked at, because only this thread removes any.
                lock (inMsg)
                    inMsg.Dequeue();
            }
        }
        catch (Exception e)
        {
            Fail(e);
        }
    }

    private void Read()
    {
        byte[] buffer = new byte[FirstBuffer];
        var phase = ReadState.ReadHead;
        int length = 0;
        try
        {
            while (WaitUntilConnected())
            {
                if (phase == ReadState.ReadHead)
                {
                    Receive(buffer, HeadSize);
                    length = BinaryPrimitives.ReadInt32BigEndian(buffer);
                    // Checked before any memory is taken. Four bytes of FF read as -1 and are
                    // refused; the exception ends the connection, as the start of the next frame
                    // would be unknown.
                    if (length is < 0 or > LargestFrame)
                        throw new InvalidDataException($"A frame of {length} bytes");
                    // One doubling always suffices, since LargestFrame is twice FirstBuffer:
                    // 600,000 bytes get a buffer of 1,048,576. The body then overwrites the head.
                    if (length > buffer.Length)
                        buffer = new byte[buffer.Length * 2];
                    phase = ReadState.ReadBody;
                }
                else
                {
                    Receive(buffer, length);
                    // The range makes a copy, so the buffer can take the next frame. A length of 0
                    // gives an empty array.
                    Tell(new(buffer[..length]));
                    phase = ReadState.ReadHead;
                }
            }
        }
        catch (Exception e)
        {
            Fail(e);
        }
    }

    private void Receive(byte[] buffer, int size)
    {
        // TCP keeps no frame borders, so one call may bring less than asked for. Silence longer
        // than the socket's ReceiveTimeout throws.
        for (int got = 0; got < size; )
        {
            int count = socket!.Receive(buffer, got, size - got, SocketFlags.None);
            if (count == 0)
                throw new EndOfStreamException("The server has closed the connection");
            got += count;
        }
    }

    /// <summary>Whoever asked for the end needs no failure from threads that were stopped by it.</summary>
    private void Fail(Exception e)
    {
        if (!isConnected)
            return;
        // Reported while still connected; SetClose then keeps the other thread's resulting failure
        // quiet.
        Report(e);
        SetClose();
    }

    private void Report(Exception e)
    {
        string time = DateTime.Now.ToString("s");
        Tell(
            new(
                e is SocketException socketFailure
                    ? $"msg :{e.Message}\nerrCode: {socketFailure.ErrorCode}\nstacktrace: {e.StackTrace}\ntime: {time}"
                    : $"msg: {e.Message}\nstacktrace: {e.StackTrace}\ntime: {time}"
            )
        );
    }

    private void Tell(Message message)
    {
        lock (outMsg)
            outMsg.Enqueue(message);
    }
}
