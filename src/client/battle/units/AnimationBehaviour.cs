using System.Collections;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Plays the clips of a model by number.</summary>
public class AnimationBehaviour : DecorateBehaviour
{
    public const float DEF_ANI_SPEED = 0.5f;
    private const float Fade = 0.2f;

    public sealed record AniInfo(int id, string aniName, ClipState? state, float fadeLength, string fxName, string subFxName);

    private readonly Dictionary<int, AniInfo> aniDict = [];
    private AniInfo? playing;

    /// <summary>Grows with every clip that is played, so that whoever waits for the end of one notices another.</summary>
    private int playingId;

    public static AnimationBehaviour Decorate(SceneObject o) => LocalUtils.Utils.GetOrAddComponent<AnimationBehaviour>(o);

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

    /// <summary>A loop that plays already goes on undisturbed, any other clip starts anew.</summary>
    public void Play(int id, bool randomStart, bool fade)
    {
        if (playing?.id == id && playing.state?.Wrap == Wrap.Loop)
            return;
        if (aniDict.TryGetValue(id, out var info) && info.state != null)
            Play(info, randomStart, fade, 1);
    }

    /// <summary>The same with the effect that is bound to the number; it ends with the clip.</summary>
    public void PlayWithFx(int id, bool randomStart, bool fade, float speedFactor)
    {
        if (!aniDict.TryGetValue(id, out var info) || info.state == null)
        {
            Log.Error($"no animation of id {id}");
            return;
        }
        Play(info, randomStart, fade, speedFactor);
        if (info.fxName != "")
            FXManager.instance.PlayLocal(info.fxName, Object, () => playing?.id != id, null);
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
    ) => Start(PlayAniOnce(aniId, afterStart, onUpdate, onFinish, fade, speedFactor));

    public IEnumerator PlayAniOnce(
        int aniId,
        Action<ClipState>? afterStart,
        Predicate<ClipState>? onUpdate,
        Action? onFinish,
        bool fade,
        float speedFactor
    )
    {
        if (!aniDict.TryGetValue(aniId, out var info) || info.state is not { } state)
        {
            Log.Error($"no animation of id {aniId},{Object.Name}");
            yield break;
        }
        Play(info, randomStart: false, fade, speedFactor);
        afterStart?.Invoke(state);
        int current = playingId;
        while (playingId == current && playing != null && state.Time < state.Length && onUpdate?.Invoke(state) != false)
            yield return null;
        onFinish?.Invoke();
    }

    private void Play(AniInfo info, bool randomStart, bool fade, float speedFactor)
    {
        playingId++;
        var state = info.state!;
        if (playing?.id == info.id && state.Wrap == Wrap.Loop)
            return;
        playing = info;
        state.Speed = speedFactor * DEF_ANI_SPEED;
        state.Time = randomStart ? World.Random.NextSingle() * state.Length : 0;
        animation!.CrossFade(state, fade ? Fade : 0);
    }

    protected override void OnDisable() => playing = null;
}
