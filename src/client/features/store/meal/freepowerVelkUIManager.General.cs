/*
 * Loads the chosen general's model, seats it before a camera of its own, and runs his clips and
 * his speech bubble. VelkLoad3DWuJiang asks for the model; Arrived takes it over when it comes,
 * binds its clips and starts DoAni, which invites the player and then idles. Model, bubble and
 * DoAni end together in RemoveModel, which must run before another general can sit down.
 * CreateCamera has to come before Invite, which hands main3DCamera to the bubble.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The general at the table: his model, what he does while he waits, and what he says.
public sealed partial class freepowerVelkUIManager
{
    /// <summary>
    /// Idle, Gesture and Pose equal a clip's index in the actions array, so they can't be
    /// renumbered alone; Visit lies outside that row. ShiningStar is no clip and goes to the effect
    /// loader.
    /// </summary>
    private const int Idle = 0,
        Gesture = 1,
        Pose = 2,
        Visit = 10,
        ShiningStar = 5;
    /// <summary>
    /// Both hours belong to the day: 18:59 is still day, while 19:00 and 05:59 are night.
    /// </summary>
    private const int ByDay = 0,
        AtNight = 1,
        FirstHourOfDay = 6,
        LastHourOfDay = 18;
    private const float Fade = 0.1f;

    private static readonly Vector3 place = new(-3, 0, 7.5f);

    private SceneObject? cfwCam,
        currentObj;
    private Camera main3DCamera = null!;

    /// <summary>
    /// Looked up on each use, so a routine gets null once the model is gone.
    /// </summary>
    private AnimationBehaviour? Actor => currentObj.IsAlive() ? currentObj.Get<AnimationBehaviour>() : null;

    private void CreateCamera()
    {
        if (cfwCam.IsAlive())
            return;
        main3DCamera = StageCamera.Make("cfwWuJiangDetailCam", new(2.6f, 1.2f, 3.6f), new(0, -49, 0), fieldOfView: 30);
        cfwCam = main3DCamera.Object;
    }

    private void VelkLoad3DWuJiang(WuJiangBase general)
    {
        string Cell(string column) => ResTableFullNameWrapper.GetItem("startAni", general.name, column);
        string[] own = [Cell("stand"), Cell("win1"), Cell("win2")];
        // Empty cells drop out and the visit clip comes last. With stand and win1 but no win2
        // there are three entries, bound to 0, 1 and Visit.
        string[] actions =
        [
            .. own.Where(action => action != ""),
            ResTableFullNameWrapper.GetItem("mainAni", general.name, "visit"),
        ];
        var stage = VelkUI3DHelper.instance;
        stage.DoLoad3DModel(
            general.name,
            ResTableFullNameWrapper.GetIntItem("startAni", general.name, "weaponHandType"),
            Cell("weapon"),
            Cell("assistWeapon"),
            new(-100, 0, 0),
            new(0, 120, 0),
            Vector3.One,
            false,
            actions,
            stage.ActionAniAsset,
            model => Arrived(general, model, actions),
            true
        );
    }

    private void Arrived(WuJiangBase general, SceneObject? model, string[] actions)
    {
        if (model == null)
            return;
        // The player has gone on while he was on his way.
        if (Closed || general != currentWuJiang || currentObj != null)
        {
            Utils.Free(model);
            return;
        }
        currentObj = model;
        for (int i = 0; i < actions.Length; i++)
            ModelWrapper.BindAni(model, i == actions.Length - 1 ? Visit : i, actions[i], Fade);
        Actor!.Play(Idle, randomStart: true, fade: false);
        VelkUI3DHelper.instance.LoadWuJiangFx(model, general.name, ShiningStar, "");
        VelkUI3DHelper.instance.SetPosition(model, place);
        Start(DoAni(actions.Length), nameof(DoAni));
    }

    private void RemoveModel()
    {
        // The bubble is found through the model, so it goes before the model is freed. The field
        // must end as null, or Arrived would turn the next general away.
        Stop(nameof(DoAni));
        RemoveBubble();
        if (currentObj.IsAlive())
            Utils.Free(currentObj);
        currentObj = null;
    }

    /// <summary>Now and then he makes a gesture, and holds its pose for a while if he has one.</summary>
    private IEnumerator DoAni(int actions)
    {
        yield return null;
        Invite();
        // The count includes the visit clip: 2 leaves only Idle and ends here, 3 adds the gesture,
        // 4 also the pose.
        while (actions > Pose)
        {
            yield return Wait.Seconds(3);
            if (World.Random.Next(2) != 0)
                continue;
            // Stepped by hand inside this routine, so that stopping DoAni stops the gesture too.
            for (var playing = PlayOnce(Gesture); playing.MoveNext(); )
                yield return null;
            if (actions > Pose + 1)
            {
                Actor?.Play(Pose, false, true);
                yield return Wait.Seconds(6);
            }
            Actor?.Play(Idle, false, true);
        }
    }

    private IEnumerator Bow()
    {
        // Otherwise a gesture of DoAni could cut into the bow.
        Stop(nameof(DoAni));
        for (var playing = PlayOnce(Visit); playing.MoveNext(); )
            yield return null;
        Actor?.Play(Idle, false, true);
    }

    /// <summary>Ends with the clip, or when he has left.</summary>
    private IEnumerator PlayOnce(int clip)
    {
        var actor = Actor;
        bool ended = false;
        actor?.PlayAnimationOnce(clip, null, null, () => ended = true, true, 1);
        // A general who was replaced leaves another Actor or none, and his clip is waited for no
        // longer.
        while (!ended && actor != null && actor == Actor && actor.IsPlaying(clip))
            yield return null;
    }

    private void Invite()
    {
        if (!showDialog || !Session.VelkShowFreePower || !currentObj.IsAlive())
            return;
        Action<SceneObject> claim = sender => Act(() => OnSleepBtnVelkClick(sender));
        // The meal waits at any hour, and nobody speaks of the night by day.
        int timeOfDay = RealmHours.Now.Hour is >= FirstHourOfDay and <= LastHourOfDay ? ByDay : AtNight;
        // VelkFreePowerDialog reads these by position, so the order must match there.
        object[] pars = [claim, myResp, currentWuJiang!.name, timeOfDay];
        HudTitleManager.instance.CreateHudTitle<VelkFreePowerDialog>(
            main3DCamera,
            currentObj,
            Bubble,
            pars,
            currentWuJiang.height
        );
        HudTitleManager.instance.UpdateValue(currentObj, pars);
    }

    private void RemoveBubble()
    {
        if (currentObj != null && HudTitleManager.instance.IsAlive())
            HudTitleManager.instance.DestroyHudTitle(currentObj);
    }
}
