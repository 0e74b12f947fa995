using System.Security.Cryptography;
using System.Text;
using ProtoBuf;

namespace Banners.Messages;

/// <summary>All tables of the game, as they lie in one file.</summary>
[ProtoContract]
public sealed class ResRoot
{
    [ProtoMember(1)] public List<string> fileNames = [];
    /// <summary>The tables, in the order of their names.</summary>
    [ProtoMember(2)] public List<ResFile> files = [];
}

/// <summary>One table: its columns, the key column first.</summary>
[ProtoContract]
public sealed class ResFile
{
    [ProtoMember(1)] public List<ResItem> items = [];
}

/// <summary>One column: its name and a cell for every row.</summary>
[ProtoContract]
public sealed class ResItem
{
    [ProtoMember(1, IsRequired = true)] public string key = "";
    [ProtoMember(2)] public List<string> value = [];
}

/// <summary>
/// The form of every data file that client, server and content compiler share:
/// one record, encrypted unless the key is missing.
/// </summary>
public static class TableFile
{
    public static byte[] Key(string passPhrase) => MD5.HashData(Encoding.UTF8.GetBytes(passPhrase));

    /// <exception cref="InvalidDataException">The bytes were not written under this key, or hold another record.</exception>
    public static T Read<T>(byte[] bytes, byte[]? key)
    {
        try
        {
            using var stream = new MemoryStream(Decrypt(bytes, key));
            return Serializer.Deserialize<T>(stream);
        }
        catch (Exception e) when (e is ProtoException or EndOfStreamException or OverflowException)
        {
            throw new InvalidDataException($"The file holds no {typeof(T).Name}.", e);
        }
    }

    /// <exception cref="InvalidDataException">The bytes were not written under this key.</exception>
    public static byte[] Decrypt(byte[] bytes, byte[]? key) => key == null ? bytes
        : Xxtea.Decrypt(bytes, key) ?? throw new InvalidDataException($"These {bytes.Length} bytes were not encrypted with the key of the table files.");

    public static byte[] Write<T>(T record, byte[]? key)
    {
        using var stream = new MemoryStream();
        Serializer.Serialize(stream, record);
        return key == null ? stream.ToArray() : Xxtea.Encrypt(stream.ToArray(), key);
    }
}
