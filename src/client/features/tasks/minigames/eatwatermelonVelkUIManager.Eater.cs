/*
 * Builds the 3D scene of the melon game and moves the general through his clips. VelkDoShow3D sets
 * up the desk and loads the figure, and the melon is laid down once he has arrived. The game's
 * timer starts EatWaterMelon, calls Pause when the taps stop, and ends with ThrowRind. The flags
 * canStopEating, wipeMouth and holdsMelon are shared with the code that handles taps and decide
 * when eating may be interrupted.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

// The general, his table and his melon.
public sealed partial class eatwatermelonVelkUIManager
{
    /// <summary>His clips.</summary>
    public enum EatWaterMelonStatus
    {
        /// <summary>
        /// The numbers run from 1 to 8 and are the ids under which the clips are bound. Each clip's
        /// asset stands in actions at its number minus one, so the order here must match the
        /// assets.
        /// </summary>
        Stand = 1,
        Bow,
        PickUp,
        Eat,
        WipeMouth,
        Throw,
        End,
        StopEat,
    }

    private const string Desk = "scene_dljm_zhuozi",
        Melon = "mod_dljm_xigua",
        Juice = "fx_sence_dljm_xigua1";

    private static readonly string[] assets = [Desk, Melon, Juice, "sound_bite"];
    private static readonly string[] actions = [.. Enumerable.Range(1, 8).Select(id => $"@job82_stand1_{id}")];
    private static readonly Vector3 onDesk = new(0, 0.785f, 0.7f);

    /// <summary>Those that wait for tomorrow.</summary>
    private static readonly Vector3[] heap =
    [
        new(-0.95f, 0.785f, 0.8f),
        new(-0.62f, 0.785f, 0.66f),
        new(0.6f, 0.785f, 0.68f),
        new(0.97f, 0.785f, 0.78f),
        new(0.79f, 1.045f, 0.72f),
    ];

    private SceneObject? desk,
        wuJiangRightHandTrans,
        xiguaObj,
        xiguanFx;
    private AnimationBehaviour? ab;
    /// <summary>
    /// True while he eats and may be paused; Pause clears it and the next tap sets it again.
    /// </summary>
    private bool canStopEating = true,
        wipeMouth,
        holdsMelon;

    private FigureStage Stage => field ??= new(this);

    public override void VelkDoEnable()
    {
        StageCamera.SendBehind(Field<Panel>("scenery"));
        Stage.Watch("cfwMainCam", new(0, 2.1f, 5), new(7.5f, 180, 0), 32).Far = 500;
        AudioManager.instance.PlayMainMusic();
    }

    public override void VelkDoShow3D()
    {
        VelkMainSceneLoader.instance.ShowScene(true);
        // A living desk means that the scene already stands, so showing it again must not build a
        // second one.
        if (desk.IsAlive())
            return;
        VelkloadDesk();
        VelkLoad3D();
    }

    public override void VelkDeActive()
    {
        Utils.FreeAndNull(ref xiguanFx);
        Utils.FreeAndNull(ref xiguaObj);
        Utils.FreeAndNull(ref desk);
        Stage.Close();
    }

    private static SceneObject? SetUp(string asset, Vector3 place)
    {
        var thing = ObjectCache.instance.CreateObject(asset, true);
        VelkUI3DHelper.instance.InitObj(thing, place, Vector3.Zero, Vector3.One);
        return thing;
    }

    private void VelkloadDesk()
    {
        desk = SetUp(Desk, Vector3.Zero);
        // The waiting melons become children of the desk, so no field has to keep them.
        foreach (var place in heap)
            SetUp(Melon, place)?.SetParent(desk);
    }

    private void VelkLoad3D() => Stage.LoadModel(Eater, [], new(Vector3.Zero, 0), Arrived, new Arms(0, "", ""));

    private void Arrived(SceneObject wuJiangObj)
    {
        foreach (var clip in Enum.GetValues<EatWaterMelonStatus>())
        {
            bool isSoft = clip is EatWaterMelonStatus.Eat or EatWaterMelonStatus.WipeMouth or EatWaterMelonStatus.StopEat;
            // Stand, number 1, takes actions[0]. The asset is loaded with its leading @, but bound
            // without it.
            ModelWrapper.BindAni(wuJiangObj, (int)clip, actions[(int)clip - 1].TrimStart('@'), isSoft ? 0.2f : 0.1f);
        }
        ab = AnimationBehaviour.Decorate(wuJiangObj);
        ab.Play((int)EatWaterMelonStatus.Stand, randomStart: false, fade: false);
        VelkUI3DHelper.instance.SetPosition(wuJiangObj, Vector3.Zero);
        // The hand may be missing. Then the melon stays on the desk and no juice appears, but the
        // clips still play.
        wuJiangRightHandTrans = wuJiangObj.Find("PropR");
        LoadWaterMelon();
    }

    private void LoadWaterMelon() => xiguaObj = SetUp(Melon, onDesk);

    private void Play(EatWaterMelonStatus clip) => ab?.Play((int)clip, randomStart: false, fade: true);

    /// <summary>Ends with the clip; at once when he is not there.</summary>
    private IEnumerator PlayOnce(EatWaterMelonStatus clip)
    {
        bool ended = false;
        ab?.PlayAnimationOnce((int)clip, null, null, () => ended = true, true, 1);
        // The callback normally ends the wait. The test of IsPlaying also ends it if another clip
        // has taken over, and a missing figure fails that test at once.
        while (!ended && ab?.IsPlaying((int)clip) == true)
            yield return null;
    }

    private IEnumerator EatWaterMelon()
    {
        yield return Start(PlayOnce(EatWaterMelonStatus.Bow));
        if (xiguaObj != null && wuJiangRightHandTrans != null)
        {
            // The melon is parented first and then set to zero, which places it in the hand and no
            // longer on the desk.
            xiguaObj.SetParent(wuJiangRightHandTrans);
            xiguaObj.LocalPosition = Vector3.Zero;
        }
        yield return Start(PlayOnce(EatWaterMelonStatus.PickUp));
        // Until now Pause did nothing, so that bowing and picking up are not cut short.
        holdsMelon = true;
        VelkEating();
        // This loop has no end of its own: ThrowRind stops the coroutine by name.
        while (true)
        {
            // Between 3 and 6 seconds pass before he wipes his mouth. If he is paused by then, the
            // wipe is skipped and a new wait begins.
            yield return Wait.Seconds(3 + 3 * World.Random.NextSingle());
            if (!canStopEating)
                continue;
            Utils.FreeAndNull(ref xiguanFx);
            wipeMouth = true;
            yield return Start(PlayOnce(EatWaterMelonStatus.WipeMouth));
            wipeMouth = false;
            VelkEating();
        }
    }

    private void VelkEating()
    {
        Play(EatWaterMelonStatus.Eat);
        screenFx.Play();
        // The former juice is freed before another is made, as xiguanFx can hold only one. The
        // hand is tested before the object is created, so none is left without a place.
        Utils.FreeAndNull(ref xiguanFx);
        if (wuJiangRightHandTrans == null || ObjectCache.instance.CreateObject(Juice, false) is not { } juice)
            return;
        Utils.MakeDirectRelation(juice, wuJiangRightHandTrans);
        juice.ActiveSelf = true;
        xiguanFx = juice;
    }

    /// <summary>Without taps he waits, melon in hand.</summary>
    private void Pause()
    {
        // The timer calls this on every frame without taps, and the first test lets it act only
        // once. Wiping is left to finish, and before the melon is in hand there is nothing to
        // pause.
        if (!canStopEating || wipeMouth || !holdsMelon)
            return;
        canStopEating = false;
        VelkStopScreenFx();
        Play(EatWaterMelonStatus.StopEat);
    }

    private void VelkStopScreenFx()
    {
        screenFx.Stop();
        Utils.FreeAndNull(ref xiguanFx);
    }

    private void ThrowRind(Action then)
    {
        Stop(nameof(EatWaterMelon));
        VelkStopScreenFx();
        // The clip and the flight of the rind run side by side. The callback waits for the clip
        // alone.
        Start(Finish());
        if (xiguaObj != null)
            Start(Sail(xiguaObj));

        IEnumerator Finish()
        {
            yield return Start(PlayOnce(EatWaterMelonStatus.Throw));
            Play(EatWaterMelonStatus.End);
            then();
        }
    }

    /// <summary>Over his shoulder and away.</summary>
    private static IEnumerator Sail(SceneObject rind)
    {
        yield return Wait.Seconds(0.2f);
        rind.SetParent(VelkUI3DHelper.instance.Root);
        // Read after the change of parent, since the local position now counts from the new root.
        var from = rind.LocalPosition;
        for (float t = 0; t < 1.2f; t += Clock.Step)
        {
            // The height 5t - 5t² peaks at 1.25 after half a second and is 1.2 below the start at
            // the end. Meanwhile the rind spins 864 degrees.
            rind.LocalPosition = from + new Vector3(-2 * t, 5 * t - 5 * t * t, -4 * t);
            rind.LocalAngles = new(0, 0, 720 * t);
            yield return null;
        }
        rind.ActiveSelf = false;
    }
}
