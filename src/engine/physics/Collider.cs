using System.Numerics;

namespace Banners.Engine;

public enum Shape
{
    Sphere,
    Capsule,
    Box,
}

/// <summary>Is told once when a collider begins to overlap a hit body on the same object.</summary>
public interface ITouched
{
    void OnTouch(Collider other);
}

/// <summary>
/// A simple volume around an object. Measures are local: they grow with the object's world scale.
/// A capsule stands upright in its object.
/// </summary>
public class Collider : Component
{
    public Shape Shape;
    public Vector3 Center;

    /// <summary>Whole lengths of a box.</summary>
    public Vector3 Size = Vector3.One;

    /// <summary>Of a sphere or capsule.</summary>
    public float Radius = 0.5f;

    /// <summary>Of a capsule, with both caps.</summary>
    public float Height = 1;

    /// <summary>Counts how often it was switched on: a contact from an earlier time is forgotten.</summary>
    internal int Times;

    /// <summary>What this hit body overlapped at the last pass.</summary>
    internal readonly List<Contact> Contacts = [];

    internal struct Contact
    {
        public Collider Other;
        public int Times;
        public int Pass;
    }

    protected override void Wake() => Physics.Add(this);

    protected override void OnEnable() => Times++;

    protected override void OnDisable() => Contacts.Clear();

    internal Volume Volume => Volume.Of(this);
}
