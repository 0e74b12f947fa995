using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Destroys its object when it is switched off.</summary>
public sealed class DestroyOnDisable : Component
{
    private Action? onFinish;

    public static DestroyOnDisable Decorate(SceneObject o, Action? onFinish)
    {
        var found = Utils.GetOrAddComponent<DestroyOnDisable>(o);
        found.onFinish = onFinish;
        return found;
    }

    protected override void OnDisable()
    {
        onFinish?.Invoke();
        Utils.Free(Object);
    }
}

public static class ExtendTransform
{
    /// <summary>Keeps y and z.</summary>
    public static SceneObject ChangeLocalPosX(this SceneObject o, float x)
    {
        o.LocalPosition = o.LocalPosition with { X = x };
        return o;
    }
}

/// <summary>A surface of water that may look better or cost less.</summary>
public class IWater : Component
{
    public enum WaterMode
    {
        Simple,
        Reflective,
        Refractive,
    }

    public virtual WaterMode mode
    {
        get => WaterMode.Simple;
        set { }
    }
}
