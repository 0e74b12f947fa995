using Banners.Messages;
using ProtoBuf;

namespace Banners.Server;

/// <summary>How records travel: encoded, then under the session's key.</summary>
public static class Wire
{
    public static byte[] Encode<T>(T record)
    {
        using var stream = new MemoryStream();
        Serializer.Serialize(stream, record);
        return stream.ToArray();
    }

    public static T Decode<T>(ReadOnlySpan<byte> bytes)
    {
        try
        {
            return Serializer.Deserialize<T>(bytes);
        }
        // Bytes that only look like a record end in all kinds of errors.
        catch (Exception e)
            when (e
                    is ProtoException
                        or EndOfStreamException
                        or OverflowException
                        or ArgumentException
                        or InvalidOperationException
                        or FormatException
            )
        {
            throw new GameError(GameError.Unreadable);
        }
    }

    /// <summary>A request carries one zero byte before the record.</summary>
    public static byte[] OpenRequest(ReadOnlySpan<byte> body, ReadOnlySpan<byte> key)
    {
        byte[]? plain = body.IsEmpty ? null : Xxtea.Decrypt(body, key);
        return plain is [0, ..] ? plain[1..] : throw new GameError(GameError.Unreadable);
    }

    public static byte[] Reply(ReadOnlySpan<byte> record, ReadOnlySpan<byte> key) => [0, .. Xxtea.Encrypt(record, key)];

    public static byte[] Refusal(GameError error) => [error.Status];
}
