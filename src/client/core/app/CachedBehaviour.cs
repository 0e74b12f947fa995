using Banners.Engine;

namespace Banners.Client;

/// <summary>Knows the components beside it: each is looked up once and again after it has gone.</summary>
public abstract partial class CachedBehaviour : Component
{
    private Collider? _collider;
    private Body? _rigidbody;
    private ClipPlayer? _animation;
    private Camera? _camera;
    private Renderer? _renderer;

    public Collider? collider => Cached(ref _collider);
    public Body? rigidbody => Cached(ref _rigidbody);
    public ClipPlayer? animation => Cached(ref _animation);
    public Camera? camera => Cached(ref _camera);
    public Renderer? renderer => Cached(ref _renderer);

    private T? Cached<T>(ref T? kept)
        where T : Component => kept.IsAlive() ? kept : kept = Get<T>();
}
