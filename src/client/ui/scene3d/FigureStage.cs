using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Where a figure stands, how it is turned in degrees, and how large it is.</summary>
public readonly record struct Placement(Vector3 Place, Vector3 Angles, Vector3 Scale)
{
    public Placement(Vector3 place, float turn, float size = 1)
        : this(place, new Vector3(0, turn, 0), new Vector3(size)) { }
}

/// <summary>One figure in a scene, seen through a camera of its own. A screen holds it and closes it when it goes.</summary>
public sealed class FigureStage(UIManager screen)
{
    /// <summary>Whoever is presented shines like a general of so many stars.</summary>
    public const int ShiningStar = 5;

    public const float Fade = 0.1f;

    private static readonly Vector3 wings = new(-100, 0, 0);

    private SceneObject? eye,
        figure;

    // Counts the figures asked for: one who arrives after the next has been called stays away.
    private int calls;

    public SceneObject? Camera => eye;

    public SceneObject? Model => figure;

    private static VelkUI3DHelper Stage => VelkUI3DHelper.instance;

    /// <summary>Makes the camera unless it is there.</summary>
    public Camera Watch(string name, Vector3 place, Vector3 angles, float fieldOfView)
    {
        if (eye.IsAlive())
            return eye.Get<Camera>()!;
        var camera = StageCamera.Make(name, place, angles, fieldOfView);
        eye = camera.Object;
        return camera;
    }

    // ---- the scene ----

    /// <summary>Loads a scene, and whatever else the screen needs, into the screen's group.</summary>
    public void LoadScene(string scene, LightmapTime time, Action onLoaded, params IEnumerable<string> others)
    {
        List<string> assets = [.. others];
        VelkAssetHelper.VelkAddScene(assets, scene, time);
        ObjectCache.instance.CacheAssets(false, screen.VelkgroupName, null, Make, assets);

        void Make()
        {
            if (screen.Closed)
                return;
            Stage.Load3DSence(scene);
            onLoaded();
        }
    }

    /// <summary>In the place of the city.</summary>
    public void ShowScene(string scene, LightmapTime time)
    {
        VelkMainSceneLoader.instance.ShowScene(false);
        Stage.ShowScene(scene, Vector3.Zero, Vector3.Zero, time);
    }

    /// <summary>The same in a light that has names of its own.</summary>
    public void ShowScene(string scene, List<string> lightmaps)
    {
        VelkMainSceneLoader.instance.ShowScene(false);
        Stage.ShowScene(scene, Vector3.Zero, Vector3.Zero, lightmaps);
    }

    // ---- the figure ----

    /// <summary>Replaces whoever is shown. He waits out of sight, with his clips bound under their places in the list.</summary>
    /// <param name="weapons">Without them he carries those that he begins with.</param>
    public void LoadModel(string unit, string[] clips, Placement placement, Action<SceneObject> onLoaded, Arms? weapons = null)
    {
        FreeModel();
        int call = calls;
        var arms = weapons ?? VelkStartAniTbl.ArmsOf(unit);
        Stage.DoLoad3DModel(
            unit,
            arms.HandType,
            arms.Weapon,
            arms.Assist,
            wings,
            placement.Angles,
            placement.Scale,
            false,
            clips,
            AddAssets,
            Arrive,
            showShadow: true
        );

        void AddAssets(string name, string[] actions, List<string> assets)
        {
            Stage.ActionAniAsset(name, actions, assets);
            foreach (string weapon in new[] { arms.Weapon, arms.Assist }.Where(weapon => weapon != ""))
                ModelWrapper.PrepareResOfEquip(weapon, assets);
        }

        void Arrive(SceneObject? model)
        {
            if (model == null)
                return;
            if (screen.Closed || call != calls)
            {
                Utils.Free(model);
                return;
            }
            figure = model;
            for (int id = 0; id < clips.Length; id++)
                ModelWrapper.BindAni(model, id, clips[id], Fade);
            onLoaded(model);
        }
    }

    /// <summary>He only stands there.</summary>
    public void ShowStanding(string unit, Placement placement, Arms? weapons = null, Action<SceneObject>? onLoaded = null) =>
        Show(unit, VelkStartAniTbl.ClipsOf(unit)[..1], placement, weapons, onLoaded);

    /// <summary>He shines, stands about, and shows off now and then.</summary>
    public void ShowIdler(
        string general,
        Placement placement,
        Action<SceneObject>? onLoaded = null,
        int star = ShiningStar,
        Arms? weapons = null
    ) =>
        Show(
            general,
            VelkStartAniTbl.ClipsOf(general),
            placement,
            weapons,
            model =>
            {
                Shine(model, general, star);
                onLoaded?.Invoke(model);
            }
        );

    public static void Shine(SceneObject model, string general, int star = ShiningStar) =>
        Stage.LoadWuJiangFx(model, general, star, "");

    private void Show(string unit, string[] clips, Placement placement, Arms? weapons, Action<SceneObject>? onLoaded)
    {
        LoadModel(unit, clips, placement, StepOut, weapons);

        void StepOut(SceneObject model)
        {
            AnimationBehaviour.Decorate(model).Play(0, randomStart: true, fade: false);
            if (screen.Object.Active)
                screen.Start(DoAni(model, clips.Length), nameof(DoAni));
            Stage.SetPosition(model, placement.Place);
            onLoaded?.Invoke(model);
        }
    }

    /// <summary>Shows off now and then, with the clips that are bound under 1 and 2.</summary>
    public static IEnumerator DoAni(SceneObject model, int clips)
    {
        var motion = AnimationBehaviour.Decorate(model);
        bool IsThere() => model.Exists && model.Active;
        while (clips > 1 && IsThere())
        {
            yield return Wait.Seconds(3);
            if (World.Random.Next(2) != 0 || !IsThere())
                continue;
            bool done = false;
            motion.PlayAnimationOnce(1, null, null, () => done = true, fade: true, 1);
            while (!done && IsThere())
                yield return null;
            if (clips > 2 && IsThere())
            {
                motion.Play(2, randomStart: false, fade: true);
                yield return Wait.Seconds(6);
            }
            if (IsThere())
                motion.Play(0, randomStart: false, fade: true);
        }
    }

    // ---- taking it down ----

    public void FreeModel()
    {
        calls++;
        screen.Stop(nameof(DoAni));
        Utils.FreeAndNull(ref figure);
    }

    public void FreeCamera() => Utils.FreeAndNull(ref eye);

    /// <summary>Figure and scene go; the camera stays for the next.</summary>
    public void Clear()
    {
        FreeModel();
        if (Stage.IsAlive())
            Stage.RecycleAll();
    }

    public void Close()
    {
        FreeCamera();
        Clear();
    }
}
