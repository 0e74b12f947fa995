using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>An effect between the widgets of a window.</summary>
public sealed class UI3DFX : Component
{
    public const string groupNamePre = "UI3DFX_";

    private sealed class Run(Action? onFinished)
    {
        public readonly Action? OnFinished = onFinished;
        public readonly int Frame = Clock.Frame;
        public bool IsStop;
        public SceneObject? Effect;
    }

    private static int index;

    /// <summary>Asset of the effect.</summary>
    public string fxName = "";

    /// <summary>Its depth among the widgets of its panel.</summary>
    public int depth;

    private int number;
    private Run? asked,
        running;

    /// <summary>An effect was started and has not ended.</summary>
    public bool IsPlaying => running != null;

    private bool isPlayed => asked is { IsStop: false } || running is { IsStop: false };

    private bool IsAttached => Object.Children.Any(c => c.Name == fxName);

    /// <summary>Plays from the next frame on. Ignored while it plays or has nothing to play.</summary>
    public void Play(Action? onFinished = null)
    {
        if (fxName != "" && !isPlayed)
            asked = new(onFinished);
    }

    public void Play(string fxName, Action? onFinished)
    {
        if (fxName == "")
            return;
        setFxName(fxName);
        Play(onFinished);
    }

    public void setFxName(string fxName)
    {
        this.fxName = fxName;
        init();
    }

    /// <summary>Ends the effect with the next frame; whoever asked for it is told.</summary>
    public void Stop()
    {
        if (asked != null)
            asked.IsStop = true;
        if (running != null)
            running.IsStop = true;
    }

    protected override void Wake()
    {
        number = ++index;
        init();
    }

    protected override void OnDisable()
    {
        if (running != null)
            running.IsStop = true;
    }

    protected override void OnDestroy()
    {
        if (ObjectCache.instance.IsAlive())
            ObjectCache.instance.ClearGroup(groupNamePre + number);
    }

    protected override void Update()
    {
        // When a fight halts all effects it tells nobody.
        if (running is { Effect.Exists: false } halted)
            Finish(halted);
        if (asked == null || asked.Frame == Clock.Frame)
            return;
        // The old one goes first.
        if (running is { IsStop: true } && IsAttached)
            return;
        running = asked;
        asked = null;
        Begin(running);
    }

    private void Begin(Run run)
    {
        if (!run.IsStop)
            run.Effect = SysDelegate.playLocalFx?.Invoke(fxName, Object, Place, () => run.IsStop || !Enabled, () => Finish(run));
        if (run.Effect == null)
            Finish(run);
    }

    private void init()
    {
        if (fxName != "" && ObjectCache.instance.IsAlive())
            ObjectCache.instance.CacheAssets(false, groupNamePre + number, null, null, fxName);
    }

    // Also when there is nothing to show: somebody may be waiting for the end.
    private void Finish(Run run)
    {
        if (running == run)
            running = null;
        run.OnFinished?.Invoke();
    }

    private void Place(SceneObject fx, List<Particles> systems)
    {
        Utils.SetLayer(fx, Object.Layer);
        foreach (var p in systems)
            p.Depth = depth;
    }
}

/// <summary>The effects of a window; screens take them by position.</summary>
public sealed class UI3DFxContainer : Component
{
    public List<UI3DFX> ui3dFx = [];
}
