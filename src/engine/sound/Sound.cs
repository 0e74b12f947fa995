using System.Buffers.Binary;
using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Banners.Engine;

/// <summary>A sound or piece of music from a WAV file. It knows its length even where nothing can be heard.</summary>
public sealed class Sound
{
    /// <summary>What lasts longer comes from the file while it plays.</summary>
    private const int MostSecondsKept = 10;
    private const int PageFrames = 16384;

    private static readonly Dictionary<string, Sound?> known = [];

    private readonly string path;
    private long start;
    private short[]? kept;
    private SafeFileHandle? file;

    private Sound(string name, string path) => (Name, this.path) = (name, path);

    public string Name { get; }

    /// <summary>In seconds.</summary>
    public float Length => (float)Frames / Rate;

    /// <summary>It has a melody or a chord: at another pitch it would be out of tune.</summary>
    public bool HasNotes { get; private set; }

    /// <summary>Seconds at which a piece of music may begin; none when only its beginning is one.</summary>
    public IReadOnlyList<float> Entries { get; private set; } = [];

    internal int Rate { get; private set; }
    internal int Channels { get; private set; }

    /// <summary>A frame holds a sample for each side, or one for both.</summary>
    internal int Frames { get; private set; }

    /// <summary>The asset of that name; null with one line in the log when its file can't be read.</summary>
    public static Sound? Find(string name)
    {
        if (known.TryGetValue(name, out var sound))
            return sound;
        if (Assets.Find(name, ".wav") is not { } path)
            return null;
        sound = new(name, path);
        if (!sound.ReadHead())
        {
            Log.Error($"{path}: this is no sound that can be played");
            sound = null;
        }
        return known[name] = sound;
    }

    /// <summary>Gets it from the disk, as far as that must not wait until the sound card asks.</summary>
    internal void Load()
    {
        if (kept != null || file != null)
            return;
        file = File.OpenHandle(path);
        if (Length > MostSecondsKept)
            return;
        kept = new short[Frames * Channels];
        Read(0, kept);
        file.Dispose();
        file = null;
    }

    /// <summary>Samples from a frame on: the whole sound, or the next page of a long one.</summary>
    /// <param name="frame">The first that is wanted.</param>
    /// <param name="page">What was returned last; a long sound writes over it.</param>
    /// <param name="at">Where that frame begins in the page.</param>
    internal short[] Turn(int frame, short[]? page, out int at)
    {
        at = kept == null ? 0 : frame * Channels;
        if (kept != null)
            return kept;
        page ??= new short[PageFrames * Channels];
        Read(frame, page);
        return page;
    }

    // A disk that fails is heard as silence: on the sound card's thread an exception would end the game.
    private void Read(int frame, short[] into)
    {
        var bytes = MemoryMarshal.AsBytes(into.AsSpan());
        int read = 0;
        try
        {
            read = RandomAccess.Read(file!, bytes, start + (long)frame * Channels * sizeof(short));
        }
        catch (IOException) { }
        bytes[read..].Clear();
    }

    // "RIFF", then parts with a name and a size.
    private bool ReadHead()
    {
        using var stream = File.OpenRead(path);
        Span<byte> head = stackalloc byte[12],
            part = stackalloc byte[8];
        if (stream.ReadAtLeast(head, 12, false) < 12 || !head[..4].SequenceEqual("RIFF"u8) || !head[8..].SequenceEqual("WAVE"u8))
            return false;
        int[] entries = [];
        while (stream.ReadAtLeast(part, 8, false) == 8)
        {
            int size = BinaryPrimitives.ReadInt32LittleEndian(part[4..]);
            long next = stream.Position + size + size % 2;
            if (part[..4].SequenceEqual("data"u8))
                (start, Frames) = (stream.Position, Channels > 0 ? size / sizeof(short) / Channels : 0);
            else if (part[..4].SequenceEqual("fmt "u8))
                ReadFormat(Content(stream, size));
            else if (part[..4].SequenceEqual("cue "u8))
                entries = ReadEntries(Content(stream, size));
            else if (part[..4].SequenceEqual("note"u8))
                HasNotes = true;
            stream.Position = next;
        }
        if (Frames == 0 || Rate <= 0)
            return false;
        Entries = [.. entries.Select(frame => (float)frame / Rate)];
        return true;
    }

    private static byte[] Content(FileStream stream, int size)
    {
        byte[] content = new byte[size];
        stream.ReadExactly(content);
        return content;
    }

    private void ReadFormat(byte[] format)
    {
        if (BinaryPrimitives.ReadInt16LittleEndian(format.AsSpan(14)) != 16)
            return;
        Channels = BinaryPrimitives.ReadInt16LittleEndian(format.AsSpan(2));
        Rate = BinaryPrimitives.ReadInt32LittleEndian(format.AsSpan(4));
    }

    private static int[] ReadEntries(byte[] cues)
    {
        const int headSize = 4,
            cueSize = 24,
            framePlace = 20;
        return
        [
            .. Enumerable
                .Range(0, BinaryPrimitives.ReadInt32LittleEndian(cues))
                .Select(n => BinaryPrimitives.ReadInt32LittleEndian(cues.AsSpan(headSize + n * cueSize + framePlace))),
        ];
    }
}
