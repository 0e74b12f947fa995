using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>A screen that presents one general in person, through a camera of its own.</summary>
public abstract class GeneralStage : UIManager
{
    /// <summary>Whoever is offered shines like a general of so many stars.</summary>
    protected const int ShiningStar = 5;
    protected const float Fade = 0.1f;

    public SceneObject? cfwCam,
        obj;

    // Counts the generals asked for: one who arrives after the next has been called stays away.
    private int calls;

    protected static VelkHttpWrapper Session => VelkHttpWrapper.instance;
    protected static VelkUI3DHelper Stage => VelkUI3DHelper.instance;

    protected override void Wake()
    {
        TakeFields();
        base.Wake();
    }

    public override void VelkDeActive()
    {
        Utils.FreeAndNull(ref cfwCam);
        if (Stage.IsAlive())
            Stage.RecycleAll();
    }

    /// <summary>Makes the camera unless it is there.</summary>
    protected Camera Watch(string name, Vector3 place, Vector3 angles, float fieldOfView)
    {
        if (cfwCam.IsAlive())
            return cfwCam.Get<Camera>()!;
        cfwCam = new(name) { LocalPosition = place, LocalRotation = Angles.Turn(angles) };
        var camera = cfwCam.Add<Camera>();
        camera.Depth = 2;
        camera.Mask = LayerManager.GetAllLayerMask(LayerManager.Body, LayerManager.Default, LayerManager.Weapon);
        camera.FieldOfView = fieldOfView;
        camera.Near = 0.01f;
        camera.Far = 300;
        return camera;
    }

    protected void FreeModel()
    {
        calls++;
        Stop(nameof(DoAni));
        Utils.FreeAndNull(ref obj);
    }

    /// <summary>Replaces the general who is shown. His clips are bound under their places in the list.</summary>
    /// <param name="weapons">Without them he carries those that he begins with.</param>
    protected void LoadModel(string general, string[] clips, float turn, Action<SceneObject> onLoaded, Arms? weapons = null)
    {
        FreeModel();
        int call = calls;
        var arms = weapons ?? VelkStartAniTbl.ArmsOf(general);
        Stage.DoLoad3DModel(
            Stage.UI3DGroup,
            general,
            arms.HandType,
            arms.Weapon,
            arms.Assist,
            new(-100, 0, 0),
            new(0, turn, 0),
            Vector3.One,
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
            if (Closed || call != calls)
            {
                Utils.Free(model);
                return;
            }
            obj = model;
            for (int id = 0; id < clips.Length; id++)
                ModelWrapper.BindAni(model, id, clips[id], Fade);
            onLoaded(model);
        }
    }

    /// <summary>He stands about, and shows off now and then.</summary>
    protected void LoadIdler(string general, Vector3 place, float turn, Action<SceneObject>? onLoaded = null)
    {
        string[] clips = VelkStartAniTbl.ClipsOf(general);
        LoadModel(
            general,
            clips,
            turn,
            model =>
            {
                AnimationBehaviour.Decorate(model).Play(0, randomStart: true, fade: false);
                Start(DoAni(model, clips.Length), nameof(DoAni));
                Stage.LoadWuJiangFx(model, general, ShiningStar, "");
                Stage.SetPosition(model, place);
                onLoaded?.Invoke(model);
            }
        );
    }

    private IEnumerator DoAni(SceneObject model, int clips)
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

    /// <summary>Lets the player turn him round.</summary>
    protected void LetSpin(SceneObject model)
    {
        cfwCam?.GetOrAdd<EventCamera>().Mask = cfwCam.Get<Camera>()!.Mask;
        model.GetOrAdd<VelkSpinWithMouse>();
        var body = model.GetOrAdd<Collider>();
        body.Shape = Shape.Capsule;
        body.Radius = 0.5f;
        body.Height = 2;
        body.Center = new(0, 0.9f, 0);
    }
}
