using System.Numerics;

namespace Banners.Engine;

/// <summary>
/// One playing of a sound, as samples for the sound card. Its volume never jumps: that would be heard as a click. The game sets
/// what it wants, the sound card's thread takes the samples.
/// </summary>
internal sealed class Track
{
    // Until a volume has gone two thirds of its way.
    private const float SecondsToChange = 0.008f;

    // A tone that has sunk so far is gone.
    private const float Silent = 0.0005f;

    private readonly Sound sound;
    private readonly bool loops;
    private readonly float step;
    private short[] page;
    private int at,
        pageEnd,
        frame;

    // Four samples of both sides; what is heard lies between the middle ones.
    private Vector2 before,
        here,
        next,
        after;
    private float part;
    private Vector2 volume,
        wanted;
    private float pull = 1 / (SecondsToChange * Speakers.Rate);
    private bool leaves;

    /// <param name="sound">What is played.</param>
    /// <param name="loops">Over and over.</param>
    /// <param name="pitch">Factor on its pitch and its speed.</param>
    /// <param name="from">Seconds that are left out.</param>
    /// <param name="volume">Of the left and of the right side.</param>
    public Track(Sound sound, bool loops, float pitch, float from, Vector2 volume)
    {
        (this.sound, this.loops) = (sound, loops);
        sound.Load();
        step = pitch * sound.Rate / Speakers.Rate;
        frame = (int)(from * sound.Rate) % sound.Frames;
        page = [];
        Turn(null);
        (next, after) = (Read(), Read());
        Move();
        wanted = volume;
        // In the middle of a sound nothing begins at once.
        this.volume = from > 0 ? Vector2.Zero : volume;
    }

    public Vector2 Volume
    {
        set => wanted = value;
    }

    /// <summary>Lets it fade and end.</summary>
    public void Leave(float seconds)
    {
        // It sinks by a like part in every moment: after seven of them nothing is left.
        pull = 1 / (MathF.Max(SecondsToChange, seconds / 7) * Speakers.Rate);
        leaves = true;
    }

    /// <summary>Adds what it has to say next; false after its last word.</summary>
    /// <param name="mix">Samples of the left and the right side in turns.</param>
    public bool Play(Span<float> mix)
    {
        var aim = leaves ? Vector2.Zero : wanted;
        for (int i = 0; i < mix.Length; i += 2)
        {
            volume += pull * (aim - volume);
            // A curve through all four, so that a low rate adds no harsh tones of its own.
            var curve = part * (3 * (here - next) + after - before);
            curve = part * (2 * before - 5 * here + 4 * next - after + curve);
            var value = volume * (here + 0.5f * part * (next - before + curve));
            mix[i] += value.X;
            mix[i + 1] += value.Y;
            for (part += step; part >= 1; part--)
                Move();
        }
        return !(leaves && volume.LengthSquared() < Silent * Silent) && (loops || frame < sound.Frames + 3);
    }

    private void Move() => (before, here, next, after) = (here, next, after, Read());

    private Vector2 Read()
    {
        if (frame >= sound.Frames)
        {
            if (!loops)
            {
                frame++;
                return Vector2.Zero;
            }
            frame = 0;
            Turn(page);
        }
        else if (at >= pageEnd)
            Turn(page);
        frame++;
        const float full = 32768;
        float left = page[at++] / full;
        return new(left, sound.Channels == 1 ? left : page[at++] / full);
    }

    private void Turn(short[]? last)
    {
        page = sound.Turn(frame, last, out at);
        pageEnd = page.Length;
    }
}
