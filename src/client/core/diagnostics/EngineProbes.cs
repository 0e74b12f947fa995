using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

// For scenes that somebody sets up to watch the engine at work. The game itself never makes these; they only write to the log.

/// <summary>Takes the interface's scale, and lets a carousel settle.</summary>
public sealed class @test : Component
{
    public bool isFirst;
    public MyUICenterOnChild? onChild;

    protected override void FirstFrame()
    {
        ScaleManager.instance.Init();
        Object.LocalScale = new(ScaleManager.instance.Scale);
    }

    protected override void Update()
    {
        if (isFirst || onChild == null)
            return;
        onChild.InitPosition();
        isFirst = true;
    }
}

/// <summary>Tells what touches its object.</summary>
public sealed class TestCollider : Component, ITouched
{
    public void OnTouch(Collider other) => Log.Info($"collide with {other.Object.Name}");
}

/// <summary>Lets the game run at half speed, in sixty pictures a second.</summary>
public sealed class TestCorePlay : Component
{
    protected override void FirstFrame()
    {
        Window.MostPictures = 60;
        Utils.SetTimeScale(0.5f);
    }
}

/// <summary>Routines to start by hand: each tells its name and step, to see who runs when.</summary>
public sealed class testRoutines : Component
{
    public sealed class Info
    {
        public bool running;
    }

    public readonly Info info = new();

    public IEnumerator A()
    {
        Log.Info("A1");
        yield return null;
        Log.Info("A2");
        yield return Start(B());
    }

    public IEnumerator B() => Steps("B", 1);

    public IEnumerator C() => Steps("C", 3);

    public IEnumerator D()
    {
        yield return Start(Steps("E", 1));
        Log.Info("D1");
    }

    public IEnumerator X()
    {
        while (info.running)
        {
            Log.Info("runningX");
            yield return null;
        }
    }

    public IEnumerator Forever()
    {
        while (true)
        {
            Log.Info("Forever");
            yield return null;
        }
    }

    protected override void Update() => Log.Info("---- update");

    protected override void LateUpdate() => Log.Info("---- late update");

    private static IEnumerator Steps(string name, int count)
    {
        for (int i = 1; i <= count; i++)
        {
            Log.Info(name + i);
            yield return null;
        }
    }
}

/// <summary>Tells whether the other one on its object is still there.</summary>
public sealed class TestDestroy1 : Component
{
    private TestDestroy2? destroy2;

    protected override void FirstFrame() => destroy2 = Get<TestDestroy2>();

    protected override void Update() => Log.Info(destroy2.IsAlive() ? nameof(TestDestroy2) : "null");
}

/// <summary>Destroys an effect at once and tells what is left of it.</summary>
public sealed class TestDestroy2 : Component
{
    private SceneObject? fx,
        fx1;

    protected override void FirstFrame()
    {
        fx = fx1 = Utils.DirectLoad("fx_person_buff_baoji");
        Utils.SetActive(fx, true);
        fx?.Destroy();
    }

    protected override void Update() => Log.Info($"{Name(fx1)},{Name(fx)}");

    private static string Name(SceneObject? o) => o.IsAlive() ? o.Name : "null";
}

/// <summary>Shows a scene under painted light.</summary>
public sealed class TestLM : Component
{
    protected override void FirstFrame()
    {
        Shading.Switch("LM", true);
        foreach (string stem in (string[])["OVEREXPOSE", "HIGHLIGHT", "SHOWMODE"])
            Shading.Switch(stem, false);
        if (Utils.DirectLoad("scene_zc_def") is not { } scene)
            return;
        LightmapWrapper.Bind(["lm_day_scene_zc_atk_lm2_3", "lm_day_scene_zc_atk_lm2_4"]);
        Utils.SetActive(scene, true);
        Utils.Combine(Utils.Find(scene, "combine") ?? scene);
    }
}

/// <summary>Tells which of two rotations comes first.</summary>
public sealed class TestQuaternion : Component
{
    protected override void FirstFrame() =>
        Log.Info(Vector3.Transform(Vector3.UnitX, Angles.Turn(90, 0, 0) * Angles.Turn(0, 90, 0)).ToString());
}

/// <summary>Compares the dice of battles with the ordinary ones.</summary>
public sealed class TestRand : Component
{
    private const int Count = 400;

    protected override void FirstFrame()
    {
        int seed = 0;
        while (seed == 0)
            seed = World.Random.Next(int.MinValue, int.MaxValue);
        Log.Info($"seed {seed}");
        var dice = new LocalUtils.AdditionalMath.XSRandom(seed);
        float[] drawn = new float[Count],
            others = new float[Count];
        for (int i = 0; i < Count; i++)
            (drawn[i], others[i]) = (dice.Randf(), World.Random.NextSingle());
        Log.Info($"mean = {drawn.Average()},mean1 = {others.Average()}");
        Log.Info(string.Concat(drawn.Select(d => $"{d}\n")));
    }
}

/// <summary>Tells how much game time lies between two calls of a kind while time stands still.</summary>
public sealed class testTimeScale : Component
{
    private float updateTime,
        routineTime,
        fixedUpdateTime,
        lateUpdateTime;

    protected override void FirstFrame()
    {
        Utils.SetTimeScale(0);
        Start(Run());
    }

    protected override void OnEnable() => Physics.Stepped += FixedUpdate;

    protected override void OnDisable() => Physics.Stepped -= FixedUpdate;

    private void FixedUpdate() => Tell("fixedUpdate", ref fixedUpdateTime);

    protected override void Update() => Tell("update", ref updateTime);

    protected override void LateUpdate() => Tell("lateUpdate", ref lateUpdateTime);

    private IEnumerator Run()
    {
        for (; ; Tell("routine", ref routineTime))
            yield return null;
    }

    private static void Tell(string kind, ref float last)
    {
        Log.Info($"{kind} {Clock.Game - last} sec");
        last = Clock.Game;
    }
}

/// <summary>Slides the buttons of a bar out and in, one click after the other.</summary>
public sealed class TestSlide : Component, IClicked
{
    public ButtonList? buttonList;
    private bool slideOut = true;

    public void OnClick()
    {
        if (slideOut)
            buttonList?.SlideOut(null);
        else
            buttonList?.SlideIn(null);
        slideOut = !slideOut;
    }
}
