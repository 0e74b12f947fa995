namespace Banners.Client.LocalUtils.AdditionalMath;

/// <summary>The dice of a battle: the same seed gives the same numbers everywhere (xorshift128+).</summary>
public sealed class XSRandom
{
    private const double NORM_24 = 1.0 / (1 << 24);
    private const double NORM_53 = 1.0 / (1L << 53);

    private readonly ulong[] s = new ulong[2];

    public XSRandom(long seed)
    {
        s[0] = MurmurHash3((ulong)(seed == 0 ? long.MaxValue : seed));
        s[1] = MurmurHash3(s[0]);
    }

    public static ulong MurmurHash3(ulong k)
    {
        k ^= k >> 33;
        k *= 0xFF51AFD7ED558CCD;
        k ^= k >> 33;
        k *= 0xC4CEB9FE1A85EC53;
        return k ^ k >> 33;
    }

    public long Randl()
    {
        ulong a = s[0],
            b = s[1];
        s[0] = b;
        a ^= a << 23;
        s[1] = a ^ b ^ a >> 17 ^ b >> 26;
        return (long)(s[1] + b);
    }

    /// <summary>From 0 up to, but not including, 1.</summary>
    public float Randf() => (float)(((ulong)Randl() >> 40) * NORM_24);

    /// <summary>From 0 up to, but not including, 1.</summary>
    public double Randd() => ((ulong)Randl() >> 11) * NORM_53;
}
