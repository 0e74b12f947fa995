using Banners.Engine;

namespace Banners.Client;

/// <summary>Gives an object its material.</summary>
public sealed class MatBinder : DecorateBehaviour
{
    /// <summary>The material of its own, when it has one.</summary>
    public Material? cloned { get; private set; }

    /// <param name="owner">Has the renderer.</param>
    /// <param name="matFullName">A loaded material.</param>
    /// <param name="isShared">Uses the loaded one, not a copy.</param>
    public static MatBinder Decorate(SceneObject owner, string matFullName, bool isShared)
    {
        if (owner.Get<MatBinder>() is { } known)
            return known;
        var binder = Decorate<MatBinder>(owner);
        if (isShared)
            binder.BindShared(matFullName);
        else
            binder.Bind(matFullName);
        return binder;
    }

    public void BindShared(string matFullName)
    {
        if (renderer != null && ObjectCache.instance.SharedMaterial(matFullName) is { } material)
            renderer.Shared = material;
    }

    public void Bind(string matFullName)
    {
        if (cloned != null)
            Log.Error("material has been binded.");
        else if (ObjectCache.instance.CreateMaterial(matFullName) is { } material && renderer != null)
            renderer.Own = cloned = material;
    }
}
