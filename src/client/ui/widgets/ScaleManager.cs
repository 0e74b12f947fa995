using Banners.Engine;

namespace Banners.Client;

/// <summary>How the screen compares with the one that the interface was designed for.  A window on a desktop may be higher than wide, and nothing turns it.</summary>
public sealed class ScaleManager : SingletonBehaviour<ScaleManager>
{
    public float scale = 1;
    public float DesignWidth,
        DesignHeight;

    public int width => Screen.Width;
    public int height => Screen.Height;
    public float XRate => width / DesignWidth;
    public float YRate => height / DesignHeight;

    /// <summary>Pixels of a design unit.</summary>
    public float Scale => scale;

    public void Init() => scale = Math.Min(XRate, YRate);

    protected override void Wake()
    {
        base.Wake();
        // Before any root follows it.
        Screen.Resized += Init;
    }

    protected override void OnDestroy() => Screen.Resized -= Init;
}

/// <summary>Scales what stands on it to the screen.</summary>
public sealed class MyUIRoot : Component
{
    public static readonly List<MyUIRoot> list = [];

    protected override void Wake()
    {
        Screen.Resized += Fit;
        Fit();
    }

    protected override void OnEnable() => list.Add(this);

    protected override void OnDisable() => list.Remove(this);

    protected override void OnDestroy() => Screen.Resized -= Fit;

    private void Fit() => Object.LocalScale = new(ScaleManager.instance.Scale);
}

/// <summary>A camera that windows switch on and off.</summary>
public abstract class VelkCameraBase<T> : SingletonBehaviour<T>
    where T : VelkCameraBase<T>
{
    public virtual void Close() => camera!.Enabled = Enabled = false;

    public virtual void Open() => camera!.Enabled = Enabled = true;
}
