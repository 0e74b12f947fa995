using System.Numerics;

namespace Banners.Engine;

/// <summary>Sky and far hills as a painter would wash them in: each range paler than the one before it, standing in mist.</summary>
internal static class Sky
{
    internal readonly record struct Look(Color Top, Color Low, Color Hills, Color Mist, Color? Sun, float SunTurn, float SunHigh, float Height, float Sharp, int Seed, int Ranges);

    public static Mesh Make(Look look)
    {
        var m = new Modeller("sky", ("root", Vector3.Zero));
        var random = new Random(look.Seed);
        m.Add(Dome(), new(Color.White, Surface.Far, Line: 0), _ => 0, p => Color.Lerp(look.Low, look.Top, MathF.Pow(Math.Clamp(p.Y / 170, 0, 1), 0.8f)));
        if (look.Sun is { } sun)
        {
            var way = Angles.Turn(-look.SunHigh, look.SunTurn, 0);
            for (int ring = 3; ring >= 0; ring--)
            {
                var disc = Shapes.Net(28, 1, true, (u, v) =>
                {
                    var (sin, cos) = MathF.SinCos(u * MathF.Tau);
                    return Vector3.Transform(new(sin * v * (13 + ring * ring * 2.2f), cos * v * (13 + ring * ring * 2.2f), 180), way);
                });
                disc.Seen = -Vector3.Transform(Vector3.UnitZ, way);
                m.Add(disc, new(Color.Lerp(sun, look.Low, ring == 0 ? 0 : 0.72f + 0.08f * ring), Surface.Far, Line: 0), 0);
            }
        }
        for (int range = 0; range < look.Ranges; range++) Hills(m, look, range, random);
        return m.Finish();
    }

    private static Solid Dome()
    {
        var dome = Shapes.Net(24, 8, true, (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            var (up, away) = MathF.SinCos((v * 1.1f - 0.1f) * MathF.PI / 2);
            return new(sin * away * 190, up * 190, cos * away * 190);
        });
        return Inside(dome);
    }

    // Seen from the middle.
    private static Solid Inside(Solid s)
    {
        s.FaceOutwards();
        s.Flip();
        s.IsReady = true;
        return s;
    }

    private static void Hills(Modeller m, Look look, int range, Random random)
    {
        float near = (range + 1f) / look.Ranges, high = look.Height * (1.15f - 0.62f * near), radius = 178 - range * 14;
        Span<float> phase = stackalloc float[6];
        for (int i = 0; i < phase.Length; i++) phase[i] = random.NextSingle() * MathF.Tau;
        float[] waves = [.. phase];
        float Ridge(float turn)
        {
            float y = 0;
            for (int i = 0; i < waves.Length; i++)
            {
                float wave = MathF.Sin(turn * (2 + i * 3 + range) + waves[i]);
                // Sharp ranges have crests like folded paper, soft ones like dunes.
                y += (look.Sharp * (1 - 2 * MathF.Abs(wave)) + (1 - look.Sharp) * wave) / (1.2f + i * 1.15f);
            }
            return high * MathF.Max(0.06f, 0.52f + 0.3f * y);
        }
        var color = Color.Lerp(look.Mist, look.Hills, 0.28f + 0.72f * near * near);
        var ring = Shapes.Net(180, 5, true, (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(u * MathF.Tau);
            float top = Ridge(u * MathF.Tau);
            ReadOnlySpan<float> down = [1, 0.93f, 0.72f, 0.42f, 0.16f, -0.1f];
            return new(sin * radius, top * down[(int)MathF.Round(v * 5)], cos * radius);
        });
        m.Add(Inside(ring), new(Color.White, Surface.Far, Line: 0), _ => 0, p =>
        {
            // The horizon lies as high as the eye: from there on it is all mist, like the end of the ground.
            const float Eye = 6;
            float share = Math.Clamp((p.Y - Eye) / MathF.Max(1, Ridge(MathF.Atan2(p.X, p.Z)) - Eye), 0, 1);
            // The brush was wettest at the ridge.
            return share > 0.97f ? Color.Lerp(color, Color.Black, 0.16f) : Color.Lerp(look.Mist, color, MathF.Pow(share, 1.3f));
        });
    }
}
