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

    public static AnimationBehaviour Decorate(SceneObject o) => LocalUtils.Utils.GetOrAddComponent<AnimationBehaviour>(o);

    /// <summary>Binds a clip and an effect to a number; what is bound there already stays when it is the same.</summary>
    public void BindAniAndFx(int id, string aniFullName, float fadeLength, string fxFullName, string subFxName)
    {
        if (aniDict.TryGetValue(id, out var old) && old.aniName == aniFullName && old.fxName == fxFullName) return;
        ClipState? state = null;
        if (aniFullName != "" && animation != null)
        {
            state = animation[aniFullName];
            if (state == null && ObjectCache.instance.SharedObject(aniFullName) is Clip clip) state = animation.Add(clip, aniFullName);
        }
        aniDict[id] = new(id, aniFullName, state, fadeLength, fxFullName, subFxName);
    }

    /// <summary>A loop that plays already goes on undisturbed, any other clip starts anew.</summary>
    public void Play(int id, bool randomStart, bool fade)
    {
        if (!aniDict.TryGetValue(id, out var info) || info.state is not { } state) return;
        if (playing == info && state.Wrap == Wrap.Loop) return;
        playing = info;
        state.Speed = DEF_ANI_SPEED;
        state.Time = randomStart ? World.Random.NextSingle() * state.Length : 0;
        animation!.CrossFade(state, fade ? Fade : 0);
    }

    protected override void OnDisable() => playing = null;
}
