/*
 * Turns byte strings into XXTEA cipher text and back. Encrypt packs the plain bytes into words,
 * appends their length and lets Mix scramble the array in place; Decrypt undoes this through Unmix
 * and uses the recovered length to drop the padding. Read and Write fix the byte order for data
 * and key alike, and nothing is kept between calls.
 */
using System.Buffers.Binary;

namespace Banners.Messages;

/// <summary>
/// The cipher of table files and of the game protocol: XXTEA over little-endian words,
/// with the length of the plain bytes as one more word at the end.
/// </summary>
public static class Xxtea
{
    private const uint Delta = 0x9E3779B9;

    /// <summary>Empty input stays empty.</summary>
    public static byte[] Encrypt(ReadOnlySpan<byte> plain, ReadOnlySpan<byte> key)
    {
        if (plain.IsEmpty)
            return [];
        // Rounds up to whole words: 5 bytes take 2 data words plus the length word, so the result
        // has 12 bytes.
        int dataWords = (plain.Length + 3) / 4;
        var words = new uint[dataWords + 1];
        Read(plain, words);
        words[dataWords] = (uint)plain.Length;
        Mix(words, Key(key));
        var result = new byte[words.Length * 4];
        Write(words, result);
        return result;
    }

    /// <summary>Null when the bytes were not made by <see cref="Encrypt"/> under this key.</summary>
    public static byte[]? Decrypt(ReadOnlySpan<byte> cipher, ReadOnlySpan<byte> key)
    {
        if (cipher.IsEmpty)
            return [];
        if (cipher.Length % 4 != 0 || cipher.Length < 8)
            return null;
        var words = new uint[cipher.Length / 4];
        Read(cipher, words);
        Unmix(words, Key(key));
        uint length = words[^1];
        int room = (words.Length - 1) * 4;
        // The length must need exactly the data words present: with 12 cipher bytes room is 8, so
        // only 5 to 8 pass. Testing the upper bound first keeps length + 4 from wrapping round.
        if (length > room || length + 4 <= room)
            return null;
        var result = new byte[length];
        Write(words, result);
        return result;
    }

    private static uint[] Key(ReadOnlySpan<byte> key)
    {
        // Just the first 16 bytes of a key count; a shorter key fills only the front.
        Span<byte> sixteen = stackalloc byte[16];
        key[..Math.Min(16, key.Length)].CopyTo(sixteen);
        var words = new uint[4];
        Read(sixteen, words);
        return words;
    }

    private static void Read(ReadOnlySpan<byte> bytes, uint[] words)
    {
        int whole = bytes.Length / 4;
        for (int i = 0; i < whole; i++)
            words[i] = BinaryPrimitives.ReadUInt32LittleEndian(bytes[(i * 4)..]);
        // The leftover bytes are ORed in, so the target word must still be zero; callers pass new
        // arrays.
        for (int i = whole * 4; i < bytes.Length; i++)
            words[whole] |= (uint)bytes[i] << (i % 4 * 8);
    }

    private static void Write(uint[] words, Span<byte> bytes)
    {
        int whole = bytes.Length / 4;
        for (int i = 0; i < whole; i++)
            BinaryPrimitives.WriteUInt32LittleEndian(bytes[(i * 4)..], words[i]);
        for (int i = whole * 4; i < bytes.Length; i++)
            bytes[i] = (byte)(words[whole] >> (i % 4 * 8));
    }

    private static void Mix(uint[] v, uint[] k)
    {
        int last = v.Length - 1;
        uint sum = 0,
            z = v[last];
        // Fewer words get more rounds: 3 words give 6 + 17 = 23.
        for (int rounds = 6 + 52 / v.Length; rounds > 0; rounds--)
        {
            sum += Delta;
            uint e = sum >> 2 & 3;
            for (int p = 0; p <= last; p++)
                z = v[p] += Blend(sum, v[p == last ? 0 : p + 1], z, k[(p & 3) ^ e]);
        }
    }

    private static void Unmix(uint[] v, uint[] k)
    {
        int last = v.Length - 1;
        // Starts at the sum Mix ended with, wrapped to 32 bits, and steps down to zero, which
        // undoes the rounds last to first.
        uint sum = (uint)(6 + 52 / v.Length) * Delta,
            y = v[0];
        for (; sum != 0; sum -= Delta)
        {
            uint e = sum >> 2 & 3;
            // Runs from the last word to the first, so both neighbours hold the values that Mix
            // saw at this step.
            for (int p = last; p >= 0; p--)
                y = v[p] -= Blend(sum, y, v[p == 0 ? last : p - 1], k[(p & 3) ^ e]);
        }
    }

    private static uint Blend(uint sum, uint y, uint z, uint k) =>
        ((z >> 5 ^ y << 2) + (y >> 3 ^ z << 4)) ^ ((sum ^ y) + (k ^ z));
}
