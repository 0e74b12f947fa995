/*
 * Makes scene models alternate endlessly between an idle clip and a cheer. VelkPlay puts the
 * component on the scene and DoPlay starts Load, which requests the clips under this component's
 * tag and hands over VelkPlaySceneAni as the callback. That matches models to records by name and
 * starts a DoSoldierAni routine for each match. OnDestroy clears the cached group.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Lets the onlookers of a scene stand at ease and cheer now and then.</summary>
public sealed class VelkPlaySceneSoldierAni : Component
{
    private const int Idle = 0;
    private const int Cheer = 1;
    private const float Fade = 0.15f;

    private static readonly string[] groups = ["xiaobing", "jiangling"];
    /// <summary>
    /// Goes up with each component, so that each has its own tag and clearing one group leaves the
    /// others cached.
    /// </summary>
    private static int scenes;

    /// <summary>Keeps the clips in the cache as long as the scene exists.</summary>
    private readonly string groupTag = $"psa{++scenes}";

    public static void VelkPlay(SceneObject scene, List<SceneSoldierAniRec> soldiers) =>
        scene.GetOrAdd<VelkPlaySceneSoldierAni>().DoPlay(soldiers);

    public static IEnumerator DoSoldierAni(AnimationBehaviour model, int idleId, int winId, float minWait, float maxWait)
    {
        for (bool fade = false; ; fade = true)
        {
            // Only the first idle starts without a fade, since no cheer comes before it.
            model.Play(idleId, randomStart: true, fade);
            // With a wait of 4 to 10 seconds, a random 0.5 gives 7.
            yield return Wait.Seconds(float.Lerp(minWait, maxWait, World.Random.NextSingle()));
            yield return model.PlayAnimationOnce(winId, null, null, null, fade: true, 1);
        }
    }

    public void DoPlay(List<SceneSoldierAniRec> soldiers) => Start(Load(soldiers));

    public void VelkPlaySceneAni(List<SceneSoldierAniRec> soldiers)
    {
        // A group that isn't found counts as empty, and a model without a record is left alone.
        foreach (var model in groups.SelectMany(group => Object.Find(group)?.Children ?? []))
        foreach (var rec in soldiers.Where(rec => rec.modName == model.Name))
        {
            var player = AnimationBehaviour.Decorate(model);
            player.BindAni(Idle, rec.idleAniName, Fade);
            player.BindAni(Cheer, rec.winAniName, Fade);
            player.StartRoutine(DoSoldierAni(player, Idle, Cheer, rec.minIdleSec, rec.maxIdleSec));
        }
    }

    protected override void OnDestroy() => ObjectCache.instance?.ClearGroup(groupTag);

    private IEnumerator Load(List<SceneSoldierAniRec> soldiers)
    {
        // A scene asks as it is switched on, before its models are.
        yield return null;
        string[] clips = [.. soldiers.SelectMany(rec => new[] { rec.idleAniName, rec.winAniName })];
        ObjectCache.instance.CacheAssets(false, groupTag, null, () => VelkPlaySceneAni(soldiers), clips);
    }
}
