namespace Banners.Server;

/// <summary>Moments and spans of time are counted in milliseconds.</summary>
public static class Milliseconds
{
    public const long Minute = 60 * 1000,
        Hour = 60 * Minute;
}
