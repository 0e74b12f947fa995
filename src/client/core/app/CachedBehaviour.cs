using Banners.Engine;

namespace Banners.Client;

/// <summary>Knows the components beside it: each is looked up once and again after it has gone.</summary>
public abstract class CachedBehaviour : Component
{
    private Camera? _camera;

    public Camera? camera => Cached(ref _camera);

    private T? Cached<T>(ref T? kept) where T : Component => kept.IsAlive() ? kept : kept = Get<T>();
}
