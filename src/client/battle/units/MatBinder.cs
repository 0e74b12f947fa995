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

    /// <summary>A material of its own, with that loaded picture on it.</summary>
    public static MatBinder Decorate(SceneObject owner, string matFullName, string texFullName)
    {
        if (owner.Get<MatBinder>() is { } known)
        {
            Log.Warning($"{owner.Name} already has a material binder");
            return known;
        }
        var binder = Decorate<MatBinder>(owner);
        binder.BindWithTex(matFullName, texFullName);
        return binder;
    }

    public void BindWithTex(string matFullName, string texFullName)
    {
        bool wasBound = cloned != null;
        Bind(matFullName);
        if (!wasBound)
            cloned?.MainTexture = (ObjectCache.instance.SharedObject(texFullName) as PictureAsset)?.Name;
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
