using System.Buffers.Binary;
using Raylib_cs;

namespace Banners.Engine;

/// <summary>A sound or piece of music from a WAV file. It knows its length even where nothing can be heard.</summary>
public sealed class Sound
{
    private static readonly Dictionary<string, Sound?> known = [];

    private readonly string path;
    private Raylib_cs.Sound data;
    private int device;

    private Sound(string name, string path, float length) => (Name, this.path, Length) = (name, path, length);

    public string Name { get; }

    /// <summary>In seconds.</summary>
    public float Length { get; }

    /// <summary>The asset of that name; null with one line in the log when its file can't be read.</summary>
    public static Sound? Find(string name)
    {
        if (known.TryGetValue(name, out var sound))
            return sound;
        if (Assets.Find(name, ".wav") is not { } file)
            return null;
        if (Measure(file) is { } length)
            sound = new(name, file, length);
        else
            Log.Error($"{file}: this is no sound that can be played");
        return known[name] = sound;
    }

    /// <summary>A voice of its own for a short sound; it is to be given back.</summary>
    internal Raylib_cs.Sound Borrow()
    {
        if (device != Speakers.Device)
            (data, device) = (Raylib.LoadSound(path), Speakers.Device);
        return Raylib.LoadSoundAlias(data);
    }

    /// <summary>Music comes from the file while it plays, and begins anew without a gap.</summary>
    internal Music Open() => Raylib.LoadMusicStream(path);

    // "RIFF", then parts with a name and a size: the format tells bytes a second, the data how many there are.
    private static float? Measure(string file)
    {
        using var stream = File.OpenRead(file);
        Span<byte> head = stackalloc byte[12],
            part = stackalloc byte[8],
            format = stackalloc byte[12];
        if (stream.ReadAtLeast(head, 12, false) < 12 || !head[..4].SequenceEqual("RIFF"u8) || !head[8..].SequenceEqual("WAVE"u8))
            return null;
        int perSecond = 0;
        while (stream.ReadAtLeast(part, 8, false) == 8)
        {
            uint size = BinaryPrimitives.ReadUInt32LittleEndian(part[4..]);
            if (part[..4].SequenceEqual("data"u8))
                return perSecond > 0 ? (float)size / perSecond : null;
            long next = stream.Position + size + size % 2;
            if (part[..4].SequenceEqual("fmt "u8) && stream.ReadAtLeast(format, 12, false) == 12)
                perSecond = BinaryPrimitives.ReadInt32LittleEndian(format[8..]);
            stream.Position = next;
        }
        return null;
    }
}
