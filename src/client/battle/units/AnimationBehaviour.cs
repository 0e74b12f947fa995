using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Plays the clips of a model by number, each with the effect that is bound to it.</summary>
public class AnimationBehaviour : CoroutineBehaviour
{
    public const int FRAME_RATE = 30;
    public const float DEF_ANI_SPEED = 0.5f;
    private const float Fade = 0.2f;

    public sealed record AniInfo(int id, string aniName, ClipState? state, float fadeLength, string fxName, string subFxName);

    private readonly Dictionary<int, AniInfo> aniDict = [];
    private AniInfo? playing;
    private bool paused;

    /// <summary>Grows with every clip that is played, so that whoever waits for the end of one notices another.</summary>
    private int playingId;

    /// <summary>False once the clip has been shown through.</summary>
    public bool bPlaying => playing?.state is not { NormalizedTime: >= 1 };

    public static AnimationBehaviour Decorate(SceneObject o) => Utils.GetOrAddComponent<AnimationBehaviour>(o);

    /// <summary>Binds a clip and an effect to a number; what is bound there already stays when it is the same.</summary>
    public void BindAniAndFx(int id, string aniFullName, float fadeLength, string fxFullName, string subFxName)
    {
        if (aniDict.TryGetValue(id, out var old) && old.aniName == aniFullName && old.fxName == fxFullName)
            return;
        ClipState? state = null;
        if (aniFullName != "" && animation != null)
        {
            state = animation[aniFullName];
            if (state == null && ObjectCache.instance.SharedObject(aniFullName) is Clip clip)
                state = animation.Add(clip, aniFullName);
        }
        aniDict[id] = new(id, aniFullName, state, fadeLength, fxFullName, subFxName);
    }

    public void BindAni(int id, string aniFullName, float fadeLength) => BindAniAndFx(id, aniFullName, fadeLength, "", "");

    public bool Has(int id) => aniDict.ContainsKey(id);

    public bool HasAni(int id) => GetAniInfo(id) is { aniName: not "" };

    /// <summary>There is something to play. Whoever waits for a clip's end asks this first: a missing one never ends.</summary>
    public bool HasClip(int id) => GetAniInfo(id)?.state != null;

    public AniInfo? GetAniInfo(int id) => aniDict.TryGetValue(id, out var info) ? info : null;

    public ClipState? GetAniState(int id)
    {
        if (!Has(id))
            Log.Warning($"no fx of id {id}");
        return GetAniInfo(id)?.state;
    }

    public string? GetFxName(int id) => GetAniInfo(id)?.fxName;

    public bool IsPlaying(int aniId) => playing?.id == aniId;

    public string GetPlayingState() =>
        playing?.state is { } s
            ? $"aniName {playing.aniName}, wrapMode {s.Wrap}, nowTime {s.Time}, nowNormalizedTime {s.NormalizedTime}, length {s.Length}, speed {s.Speed}"
            : "Nothing Playing";

    public void PrintAniDict()
    {
        Log.Info("----------PrintAniDict----------");
        foreach (var (id, info) in aniDict)
            Log.Info($"({id}, {info.aniName}, {info.state?.Name})");
        Log.Info("----------EndAniDict----------");
    }

    /// <summary>A loop that plays already goes on undisturbed, any other clip starts anew.</summary>
    public void Play(int id, bool randomStart, bool fade)
    {
        if (playing?.id == id && playing.state?.Wrap == Wrap.Loop)
            return;
        if (GetAniInfo(id) is { state: not null } info)
            Play(info, randomStart, fade, 1);
    }

    /// <summary>The same with the effect that is bound to the number; it ends with the clip.</summary>
    public void PlayWithFx(int id, bool randomStart, bool fade, float speedFactor)
    {
        if (Playable(id) is not { } info)
            return;
        Play(info, randomStart, fade, speedFactor);
        PlayFx(info, () => !IsPlaying(id), null);
    }

    /// <summary>The effect alone, on the model.</summary>
    public void PlayFx(AniInfo info, Func<bool>? userHalt, Action? onFinish)
    {
        if (info.fxName != "")
            FXManager.instance.PlayLocal(info.fxName, Object, userHalt, onFinish);
    }

    /// <summary>The effect alone, somewhere in the world.</summary>
    public SceneObject? PlayFxWorld(
        int id,
        Vector3 worldPos,
        Action<SceneObject, List<Particles>>? onStart,
        Func<bool>? userHalt,
        Action? onFinish
    )
    {
        if (!Has(id))
            Log.Error($"no fx of id {id}");
        return GetFxName(id) is { Length: > 0 } fx
            ? FXManager.instance.PlayWorld(fx, worldPos, onStart, userHalt, onFinish)
            : null;
    }

    /// <summary>Plays a clip through once.</summary>
    /// <param name="aniId">Its number.</param>
    /// <param name="afterStart">Gets the clip as it begins.</param>
    /// <param name="onUpdate">False ends it early.</param>
    /// <param name="onFinish">Called at its end, and when another clip takes its place.</param>
    /// <param name="fade">Goes over to it softly.</param>
    /// <param name="speedFactor">On the usual speed.</param>
    public Routine PlayAnimationOnce(
        int aniId,
        Action<ClipState>? afterStart,
        Predicate<ClipState>? onUpdate,
        Action? onFinish,
        bool fade,
        float speedFactor
    ) => StartRoutine(PlayAniOnce(aniId, afterStart, onUpdate, onFinish, fade, speedFactor));

    public IEnumerator PlayAniOnce(
        int aniId,
        Action<ClipState>? afterStart,
        Predicate<ClipState>? onUpdate,
        Action? onFinish,
        bool fade,
        float speedFactor
    )
    {
        if (Playable(aniId) is not { state: { } state } info)
            yield break;
        Play(info, randomStart: false, fade, speedFactor);
        afterStart?.Invoke(state);
        for (int current = playingId; GoesOn(current, state, onUpdate); )
            yield return null;
        onFinish?.Invoke();
    }

    /// <summary>The same with its effect, which ends with the clip if <paramref name="controlFx"/> is set.</summary>
    public IEnumerator PlayOnceWithFx(
        int aniId,
        bool controlFx,
        Action<SceneObject, List<Particles>>? onFxStart,
        Predicate<ClipState>? everyUpdate,
        Action? onAniFinish,
        bool fade,
        float speedFactor
    )
    {
        if (Playable(aniId) is not { state: { } state } info)
            yield break;
        bool updating = true;
        if (info.fxName != "")
            FXManager.instance.PlayLocal(info.fxName, Object, onFxStart, controlFx ? () => !updating : null, null);
        Play(info, randomStart: false, fade, speedFactor);
        for (int current = playingId; GoesOn(current, state, everyUpdate); )
            yield return null;
        updating = false;
        onAniFinish?.Invoke();
    }

    /// <summary>Clips that are started meanwhile stand still too.</summary>
    public void PauseAni()
    {
        paused = true;
        playing?.state?.Speed = 0;
    }

    public void ResumeAni()
    {
        if (!paused)
            return;
        paused = false;
        playing?.state?.Speed = DEF_ANI_SPEED;
    }

    /// <summary>The model's own light, with all that it carries.</summary>
    public void SetIntensity(float localIntensity)
    {
        foreach (var part in Object.GetBelow<Renderer>())
            part.Own.Set("_LocalIntensity", localIntensity);
    }

    /// <summary>From 0 to 1.</summary>
    protected virtual float Chance() => World.Random.NextSingle();

    protected override void OnDisable()
    {
        playing = null;
        base.OnDisable();
    }

    private AniInfo? Playable(int id)
    {
        if (HasClip(id))
            return aniDict[id];
        Log.Error($"no animation of id {id},{Object.Name}");
        return null;
    }

    private bool GoesOn(int current, ClipState state, Predicate<ClipState>? test) =>
        playingId == current && playing != null && state.Time < state.Length && test?.Invoke(state) != false;

    private void Play(AniInfo info, bool randomStart, bool fade, float speedFactor)
    {
        playingId++;
        var state = info.state!;
        if (playing?.id == info.id && state.Wrap == Wrap.Loop)
            return;
        playing = info;
        state.Speed = paused ? 0 : speedFactor * DEF_ANI_SPEED;
        state.Time = randomStart ? Chance() * state.Length : 0;
        animation!.CrossFade(state, fade ? Fade : 0);
    }
}

/// <summary>Gives the clips of a model that nobody directs their usual speed.</summary>
public sealed class AniSpeed : Component
{
    protected override void FirstFrame()
    {
        foreach (var state in Get<ClipPlayer>()?.States ?? [])
            state.Speed = AnimationBehaviour.DEF_ANI_SPEED;
    }
}
