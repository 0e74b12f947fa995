/*
 * Loads a bird's model, skin and clips, then plays them in an endless round. Visit is a coroutine
 * that the screen runs: it waits for the assets, has Make build the model, hands it to the caller
 * and repeats the clips until the model is gone.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>The bird of the lonely height.</summary>
public static class Crane
{
    private const string Model = "mod_job102_npc300",
        Skin = "mat_job102_npc300_all";
    /// <summary>
    /// The position is the number under which Make binds a clip and Visit plays it, so both depend
    /// on this order.
    /// </summary>
    private static readonly string[] clips = ["job102_fly1", "job102_stand1", "job102_fly2"];

    /// <summary>It lands, rests and flies on, again and again while its model is there.</summary>
    /// <param name="screen">Runs this routine.</param>
    public static IEnumerator Visit(UIManager screen, Action<SceneObject>? onMade = null)
    {
        bool isLoaded = false;
        List<string> assets = [Model, Skin];
        VelkUI3DHelper.instance.ActionAniAsset(Model, clips, assets);
        // Loaded into the screen's group; the callback ends the wait below.
        ObjectCache.instance.CacheAssets(false, screen.VelkgroupName, null, () => isLoaded = true, assets);
        while (!isLoaded)
            yield return null;
        if (Make() is not { } crane)
            yield break;
        // Gives the caller the object before the first clip, to place it or to free it later,
        // which ends the loop.
        onMade?.Invoke(crane.Object);
        while (crane.Exists)
        {
            // Yielding the clip holds the routine until it is over; the resting clip below is
            // instead cut off by the next after 5 seconds.
            yield return crane.PlayAnimationOnce(0, null, null, null, fade: true, speedFactor: 1);
            crane.Play(1, randomStart: true, fade: true);
            yield return Wait.Seconds(5);
            yield return crane.PlayAnimationOnce(2, null, null, null, fade: true, speedFactor: 1);
            yield return Wait.Seconds(10);
        }
    }

    private static AnimationBehaviour? Make()
    {
        // Null when no model could be created, or when it has no animation component; Visit then
        // ends without calling onMade.
        if (ObjectCache.instance.CreateObject(Model, true) is not { } model)
            return null;
        if (Utils.Find(model, static name => name.Contains("_all")) is { } body)
        {
            body.Layer = LayerManager.Body;
            MatBinder.Decorate(body, Skin, true);
        }
        VelkUI3DHelper.instance.InitObj(model, Vector3.Zero, Vector3.Zero, Vector3.One);
        for (int i = 0; i < clips.Length; i++)
            ModelWrapper.BindAni(model, i, clips[i], 0.1f);
        return model.Get<AnimationBehaviour>();
    }
}
