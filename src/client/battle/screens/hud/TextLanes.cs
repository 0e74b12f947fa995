using System.Numerics;

namespace Banners.Client;

/// <summary>In a throng many texts start at nearly one place and moment: each begins above those that are still there.</summary>
public sealed class TextLanes
{
    private const int Lanes = 5;
    private const float Height = 32,
        Width = 110,
        ClearAfterSeconds = 0.42f;

    private readonly (Vector3 Place, float Until)[] taken = new (Vector3, float)[24];
    private int next;

    /// <summary>How far above that place a text starts. With every lane taken it stays where it is.</summary>
    public float Take(Vector3 place, float time)
    {
        for (int lane = 0; lane < Lanes; lane++)
        {
            var lifted = place with { Y = place.Y + lane * Height };
            if (!IsFree(lifted, time))
                continue;
            taken[next] = (lifted, time + ClearAfterSeconds);
            next = (next + 1) % taken.Length;
            return lane * Height;
        }
        return 0;
    }

    private bool IsFree(Vector3 place, float time)
    {
        foreach (var (other, until) in taken)
            if (time < until && Math.Abs(other.X - place.X) < Width && Math.Abs(other.Y - place.Y) < Height)
                return false;
        return true;
    }
}
