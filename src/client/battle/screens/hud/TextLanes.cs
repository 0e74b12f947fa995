using System.Numerics;

namespace Banners.Client;

/// <summary>A text over a unit on its whole way.</summary>
/// <param name="Place">Where it starts.</param>
/// <param name="Left">From there to its left edge.</param>
public readonly record struct FlyingText(FlyType Fly, Vector3 Place, float Left, float Width, float Height, float Start)
{
    // Its last moments, in which it fades, don't count.
    private const float SeenSec = 0.5f;

    private const float Side = 530,
        BandFoot = 140,
        BandSide = 380;

    /// <summary>They would lie over each other at some time.</summary>
    public bool Meets(FlyingText later)
    {
        float end = Start + SeenSec,
            common = end - later.Start;
        if (common <= 0)
            return false;
        return Overlaps(later, later.Start) || Overlaps(later, later.Start + common / 2) || Overlaps(later, end);
    }

    /// <summary>How far it must move across to end between the portraits at the picture's sides.</summary>
    public float WayInwards()
    {
        float left = At(Start + VelkHUDText.TotalTime).X + Left;
        return Math.Max(0, -Side - left) - Math.Max(0, left + Width - Side);
    }

    /// <summary>It would fly across the band that calls to battle, or start on it.</summary>
    public bool MeetsBand() => IsOnBand(Start) || IsOnBand(Start + SeenSec / 2) || IsOnBand(Start + SeenSec);

    private bool IsOnBand(float time)
    {
        var place = At(time);
        return place.Y + Height / 2 > BandFoot && place.X + Left < BandSide && place.X + Left + Width > -BandSide;
    }

    private bool Overlaps(FlyingText other, float time)
    {
        var (mine, his) = (At(time), other.At(time));
        return mine.X + Left < his.X + other.Left + other.Width
            && his.X + other.Left < mine.X + Left + Width
            && Math.Abs(mine.Y - his.Y) < (Height + other.Height) / 2;
    }

    private Vector3 At(float time) => Place + VelkHudDecreaseBloodText.WayOf(Fly, (time - Start) / VelkHUDText.TotalTime);
}

/// <summary>In a throng many texts start at nearly one place and moment: each begins beside those that are still there.</summary>
public sealed class TextLanes
{
    private const float Step = 18,
        Aside = 100,
        Down = 60;
    private const int Lanes = 7;

    /// <summary>Above it are the bars of the foe, under which nothing could be read.</summary>
    private const float Highest = 205;

    // The nearest first, and rather upwards. Below and to the side there is room over a giant, whom many strike at once.
    private static readonly Vector3[] shifts =
    [
        .. new[] { 0, -Aside, Aside }
            .SelectMany(_ => Enumerable.Range(-Lanes, 2 * Lanes + 1), (x, lane) => new Vector3(x, lane * Step, 0))
            .OrderBy(shift => Math.Abs(shift.X) + Math.Abs(shift.Y) + (shift.Y < 0 ? Down : 0)),
    ];

    private readonly FlyingText[] taken = new FlyingText[24];
    private int next;

    /// <summary>The call to battle is to be seen, or about to be.</summary>
    public bool IsOpening { get; set; }

    /// <summary>How far beside its place a text starts. Where there is no room at all it only keeps inside the picture.</summary>
    public Vector3 Take(FlyingText text)
    {
        var inwards = new Vector3(text.WayInwards(), 0, 0);
        foreach (var free in shifts)
        {
            var shift = inwards + free;
            var moved = text with { Place = text.Place + shift };
            if (shift.Y > 0 && moved.Place.Y > Highest || !IsFree(moved))
                continue;
            taken[next] = moved;
            next = (next + 1) % taken.Length;
            return shift;
        }
        return inwards;
    }

    private bool IsFree(FlyingText text)
    {
        if (IsOpening && text.MeetsBand())
            return false;
        foreach (var other in taken)
            if (other.Meets(text))
                return false;
        return true;
    }
}
