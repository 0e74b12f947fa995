using System.Numerics;

namespace Banners.Engine;

/// <summary>Who touches whom, who stands in the way, what a ray meets. Nothing falls and nothing is pushed.</summary>
public static class Physics
{
    private struct Entry
    {
        public Collider Collider;
        public Volume Volume;
        public int Layer;
        public int Feels;
    }

    private static readonly List<Collider> colliders = [];
    private static readonly List<Body> bodies = [];
    private static readonly List<(Collider Hit, Collider Other)> found = [];
    private static Entry[] entries = new Entry[64];
    private static int pass;

    static Physics() => World.TouchPass = TouchPass;

    /// <summary>Once a frame, before contacts are looked for.</summary>
    public static event Action? Stepped;

    /// <summary>In the order of their making; some may be off.</summary>
    internal static List<Body> Bodies => bodies;

    internal static void Add(Collider c) => colliders.Add(c);

    internal static void Add(Body b) => bodies.Add(b);

    /// <summary>
    /// Reports every collider that overlaps a hit body now and did not at the last pass. All contacts are
    /// found first: what one report changes is not felt before the next pass, except that nobody hears of
    /// anything that is off by then.
    /// </summary>
    internal static void TouchPass()
    {
        Stepped?.Invoke();
        pass++;
        int count = Snapshot();
        found.Clear();
        for (int i = 0; i < count; i++)
            if (entries[i].Feels != 0)
                Feel(i, count);
        foreach (var (hit, other) in found)
        {
            if (!hit.Running || !other.Running)
                continue;
            hit.Contacts.Add(
                new()
                {
                    Other = other,
                    Times = other.Times,
                    Pass = pass,
                }
            );
            try
            {
                hit.Object.Get<ITouched>()?.OnTouch(other);
            }
            catch (Exception e)
            {
                Log.Error($"Touch of \"{other.Object.Name}\" on \"{hit.Object.Name}\"", e);
            }
        }
    }

    private static int Snapshot()
    {
        colliders.RemoveAll(static c => !c.Exists);
        bodies.RemoveAll(static b => !b.Exists);
        if (entries.Length < colliders.Count)
            entries = new Entry[colliders.Count * 2];
        int count = 0;
        foreach (var c in colliders)
        {
            if (!c.Running)
                continue;
            ref var e = ref entries[count++];
            e.Collider = c;
            e.Volume = c.Volume;
            e.Layer = 1 << c.Object.Layer;
            e.Feels = Layers.FeltBy(c.Object.Layer);
            if (e.Feels != 0 && c.Object.Get<ITouched>() == null)
                e.Feels = 0;
        }
        return count;
    }

    private static void Feel(int hit, int count)
    {
        ref var self = ref entries[hit];
        var contacts = self.Collider.Contacts;
        for (int i = 0; i < count; i++)
        {
            ref var other = ref entries[i];
            if ((self.Feels & other.Layer) == 0 || !Volume.Overlap(self.Volume, other.Volume))
                continue;
            if (!Known(contacts, other.Collider))
                found.Add((self.Collider, other.Collider));
        }
        for (int i = contacts.Count - 1; i >= 0; i--)
            if (contacts[i].Pass != pass)
                contacts.RemoveAt(i);
    }

    private static bool Known(List<Collider.Contact> contacts, Collider other)
    {
        for (int i = 0; i < contacts.Count; i++)
        {
            var c = contacts[i];
            if (c.Other != other || c.Times != other.Times)
                continue;
            c.Pass = pass;
            contacts[i] = c;
            return true;
        }
        return false;
    }

    /// <summary>
    /// Whether a disc that starts at the body and goes that way would meet another body of its own layer.
    /// One that it touches from the start counts only when it lies ahead.
    /// </summary>
    public static bool Sweep(Body self, float radius, Vector2 direction, float length)
    {
        if (direction == Vector2.Zero)
            return false;
        direction = Vector2.Normalize(direction);
        var from = self.Ground;
        foreach (var other in bodies)
        {
            if (other == self || !other.Running || other.Object.Layer != self.Object.Layer)
                continue;
            var to = other.Ground - from;
            float ahead = Vector2.Dot(to, direction);
            if (ahead <= 0)
                continue;
            float reach = radius + other.GroundRadius;
            if (to.LengthSquared() <= reach * reach)
                return true;
            float nearest = MathF.Min(ahead, length);
            if ((to - direction * nearest).LengthSquared() <= reach * reach)
                return true;
        }
        return false;
    }

    /// <summary>The nearest collider on the layers of the mask that the ray meets.</summary>
    public static Collider? Ray(Ray ray, int mask, out float distance)
    {
        Collider? nearest = null;
        distance = float.PositiveInfinity;
        foreach (var c in colliders)
        {
            if (!c.Running || (mask & 1 << c.Object.Layer) == 0 || c.Volume.Meet(ray) is not { } at || at >= distance)
                continue;
            nearest = c;
            distance = at;
        }
        return nearest;
    }

    public static Collider? Ray(Ray ray, int mask) => Ray(ray, mask, out _);
}
