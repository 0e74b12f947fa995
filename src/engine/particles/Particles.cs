using System.Numerics;

namespace Banners.Engine;

/// <summary>A particle system. It starts when its object is switched on and runs on game time, in a window on real time.</summary>
public sealed class Particles : Component
{
    internal struct Particle
    {
        public Vector3 Position,
            Motion;
        public float Age,
            Life,
            Size,
            Turn,
            Spin;
    }

    private static readonly List<Particles> all = [];

    /// <summary>Factor on its own time.</summary>
    public float Speed = 1;

    /// <summary>Factor on the size of particles that are yet to be born.</summary>
    public float StartSize = 1;

    /// <summary>Later ones are drawn over earlier ones.</summary>
    public int Queue = 3000;

    /// <summary>In a window: its depth among the widgets of its panel.</summary>
    public int Depth
    {
        get => depth;
        set
        {
            depth = value;
            if (widget.IsAlive())
                widget.Depth = value;
        }
    }

    [Authored]
    private Emission? emission;

    [Authored]
    private int depth = 100;

    private Particle[] particles = [];
    private float time,
        owed;
    private bool stopped;
    private ParticleWidget? widget;

    static Particles()
    {
        World.Animate += MoveAll;
        Drawing.AddPass(Drawing.ParticleOrder, ParticlePass.Draw);
    }

    internal static List<Particles> All => all;
    internal Emission Emission => emission!;
    internal ReadOnlySpan<Particle> Living => particles.AsSpan(0, Count);

    /// <summary>How many live now.</summary>
    public int Count { get; private set; }

    /// <summary>Shown among the widgets of a window, and not in the world.</summary>
    internal bool InWindow => widget.IsAlive();

    /// <summary>Its own seconds in this frame. A fight that stands still doesn't freeze the window above it.</summary>
    internal float Delta => (InWindow ? Clock.Step : Clock.Delta) * Speed;

    public bool Loops => emission?.Loops ?? false;

    /// <summary>It still sends out particles, or some of them are to be seen.</summary>
    public bool Alive =>
        Running && emission != null && (Count > 0 || !stopped && (emission.Loops || time <= emission.Delay + emission.Lasts));

    /// <summary>Sends out no more; those that fly live out their time.</summary>
    public void Stop() => stopped = true;

    /// <summary>Sends out a single one, also when it has been stopped.</summary>
    public void Bear() => Bear(Emission);

    internal void Set(Emission made) => emission = made;

    protected override void Wake() => all.Add(this);

    protected override void OnDestroy() => all.Remove(this);

    protected override void OnEnable()
    {
        Restart();
        if (Object.GetAbove<Panel>() == null)
            return;
        widget = Object.GetOrAdd<ParticleWidget>();
        widget.Depth = depth;
    }

    protected override void OnDisable()
    {
        Count = 0;
        if (widget.IsAlive())
            widget.Destroy();
        widget = null;
    }

    private void Restart()
    {
        (time, owed, stopped, Count) = (0, 0, false, 0);
        if (emission != null && particles.Length < emission.Most)
            particles = new Particle[emission.Most];
    }

    private static void MoveAll()
    {
        foreach (var p in all)
            if (p.Running && p.emission != null && p.Delta > 0)
                p.Move(p.Delta);
    }

    private void Move(float delta)
    {
        var e = emission!;
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, e.Orbit * delta * MathF.PI / 180);
        for (int i = 0; i < Count; i++)
        {
            ref var p = ref particles[i];
            p.Age += delta;
            if (p.Age >= p.Life)
            {
                p = particles[--Count];
                i--;
                continue;
            }
            p.Motion.Y -= e.Fall * delta;
            if (e.Drag > 0)
                p.Motion *= MathF.Max(0, 1 - e.Drag * delta);
            p.Position += p.Motion * delta;
            if (e.Orbit != 0)
            {
                var middle = e.Bound ? Vector3.Zero : Object.Position;
                p.Position = middle + Vector3.Transform(p.Position - middle, turn);
            }
            p.Turn += p.Spin * delta;
        }
        Emit(e, delta);
    }

    private void Emit(Emission e, float delta)
    {
        float before = time - e.Delay;
        time += delta;
        float now = time - e.Delay;
        if (stopped || now < 0)
            return;
        // A loop with a burst repeats it each time it comes round.
        bool begins =
            before <= 0 && (before < 0 || time <= delta)
            || e.Loops && e.Lasts > 0 && MathF.Floor(before / e.Lasts) < MathF.Floor(now / e.Lasts);
        if (begins)
            for (int i = 0; i < e.Burst; i++)
                Bear(e);
        if (!e.Loops && before > e.Lasts)
            return;
        owed += e.Rate * delta;
        for (; owed >= 1; owed--)
            Bear(e);
    }

    private void Bear(Emission e)
    {
        if (Count >= particles.Length)
            return;
        var random = World.Random;
        Vector3 Ball()
        {
            var v = new Vector3(random.NextSingle() * 2 - 1, random.NextSingle() * 2 - 1, random.NextSingle() * 2 - 1);
            return v.LengthSquared() > 1e-4f ? Vector3.Normalize(v) : Vector3.UnitY;
        }
        // Flattened before it is measured, so that a ring is evenly full.
        var flat = new Vector3(e.Place.X > 0 ? 1 : 0, e.Place.Y > 0 ? 1 : 0, e.Place.Z > 0 ? 1 : 0);
        var away = Ball() * flat;
        if (away.LengthSquared() > 1e-6f)
            away = Vector3.Normalize(away);
        var place = away * e.Place * (e.Hollow ? 1 : MathF.Sqrt(random.NextSingle()));
        var way =
            e.Spread < 0 ? (away == Vector3.Zero ? Ball() : away)
            : e.Spread >= 180 ? Ball()
            : Vector3.Normalize(
                Vector3.Normalize(e.Way) + Ball() * MathF.Tan(MathF.Min(85, e.Spread / 2) * MathF.PI / 180) * random.NextSingle()
            );
        var particle = new Particle
        {
            Position = e.At + place,
            Motion = way * e.Speed.Any(random),
            Life = MathF.Max(0.01f, e.Life.Any(random)),
            Size = e.Size.Any(random) * StartSize,
            Turn = e.Turn.Any(random),
            Spin = e.Spin.Any(random),
        };
        if (!e.Bound)
        {
            var matrix = Object.Matrix;
            particle.Position = Vector3.Transform(particle.Position, matrix);
            particle.Motion = Vector3.TransformNormal(particle.Motion, matrix);
            particle.Size *= new Vector3(matrix.M21, matrix.M22, matrix.M23).Length();
        }
        particles[Count++] = particle;
    }
}
