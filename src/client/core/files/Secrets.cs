/*
 * Turns a text into Base64 that holds nonce, tag and AES-GCM ciphertext, and back again. Both
 * directions get the key from Key, which reads it from disk on each call and makes one when no
 * usable key is there. A text from under another key fails the tag check and comes back empty, not
 * as an error.
 */
using System.Security.Cryptography;
using System.Text;

namespace Banners.Client;

/// <summary>Encrypts texts under a random key that lies beside the settings and that only this user may read.</summary>
internal static class Secrets
{
    /// <summary>Ends the names of encrypted settings.</summary>
    public const string Suffix = "_secret";

    private const int KeySize = 32,
        NonceSize = 12,
        TagSize = 16;

    private static string KeyPath => Path.Combine(GameFolders.Player, "device.key");

    public static string Encrypt(string text)
    {
        if (text == "")
            return "";
        // The layout is 12 bytes of nonce, 16 of tag, then ciphertext as long as the plain bytes:
        // 5 bytes make 33. Decrypt cuts at the same places.
        byte[] plain = Encoding.UTF8.GetBytes(text),
            result = new byte[NonceSize + TagSize + plain.Length];
        RandomNumberGenerator.Fill(result.AsSpan(0, NonceSize));
        using var cipher = new AesGcm(Key(), TagSize);
        cipher.Encrypt(result.AsSpan(0, NonceSize), plain, result.AsSpan(NonceSize + TagSize), result.AsSpan(NonceSize, TagSize));
        return Convert.ToBase64String(result);
    }

    /// <summary>Empty when the text was not encrypted under this key.</summary>
    public static string Decrypt(string text)
    {
        // Base64 decodes to fewer bytes than it has characters, so this is large enough.
        var bytes = new byte[text.Length];
        if (!Convert.TryFromBase64String(text, bytes, out int length) || length <= NonceSize + TagSize)
            return "";
        var plain = new byte[length - NonceSize - TagSize];
        using var cipher = new AesGcm(Key(), TagSize);
        try
        {
            cipher.Decrypt(
                bytes.AsSpan(0, NonceSize),
                bytes.AsSpan(NonceSize + TagSize, plain.Length),
                bytes.AsSpan(NonceSize, TagSize),
                plain
            );
        }
        catch (CryptographicException)
        {
            return "";
        }
        return Encoding.UTF8.GetString(plain);
    }

    private static byte[] Key()
    {
        // A file of any length but 32 bytes counts as no key and is overwritten below; what was
        // encrypted before can then no longer be read.
        if (File.Exists(KeyPath) && File.ReadAllBytes(KeyPath) is { Length: KeySize } known)
            return known;
        byte[] made = RandomNumberGenerator.GetBytes(KeySize);
        Directory.CreateDirectory(GameFolders.Player);
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        // The user's own folder is closed to others on Windows.
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using var file = new FileStream(KeyPath, options);
        file.Write(made);
        return made;
    }
}
