using System.Text;

namespace Banners.Compiler.Sound;

/// <summary>The plainest sound file there is: 16 bits a sample, uncompressed.</summary>
public static class Wave
{
    /// <param name="samples">Of all channels in turns.</param>
    /// <param name="channels">1 or 2.</param>
    /// <param name="rate">Samples a second for each.</param>
    /// <param name="entries">Where it may begin, as numbers of samples.</param>
    /// <param name="hasNotes">At another pitch it would be out of tune.</param>
    public static byte[] Write(short[] samples, int channels, int rate, int[] entries, bool hasNotes)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream, Encoding.ASCII);
        int bytes = samples.Length * 2;
        writer.Write("RIFF"u8);
        // Its size, once all of it is there.
        writer.Write(0);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)channels);
        writer.Write(rate);
        writer.Write(rate * channels * 2);
        writer.Write((short)(channels * 2));
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(bytes);
        foreach (short sample in samples)
            writer.Write(sample);
        if (entries.Length > 0)
        {
            const int cueSize = 24;
            writer.Write("cue "u8);
            writer.Write(4 + cueSize * entries.Length);
            writer.Write(entries.Length);
            for (int i = 0; i < entries.Length; i++)
            {
                writer.Write(i + 1);
                writer.Write(entries[i]);
                writer.Write("data"u8);
                writer.Write(0L);
                writer.Write(entries[i]);
            }
        }
        // A mark of our own, which other players of such files pass over.
        if (hasNotes)
            writer.Write("note\0\0\0\0"u8);
        writer.Seek(4, SeekOrigin.Begin);
        writer.Write((int)stream.Length - 8);
        writer.Flush();
        return stream.ToArray();
    }
}
