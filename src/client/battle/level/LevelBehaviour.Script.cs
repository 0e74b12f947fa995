using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.Soldier;

namespace Banners.Client;

// What the scripts of all told battles share. Script and camera meet only in the phase.
public sealed partial class LevelBehaviour
{
    private const float StoppedTime = 0.0001f,
        ScriptFade = 0.15f;

    /// <summary>Units that a script has made and that are not yet in their camp.</summary>
    private readonly List<Soldier> inTheWings = [];
    private Routine? specDeamon;

    /// <summary>The place of the phase in <see cref="ProloguePhase.Order"/>.</summary>
    private int prologuePlace;

    /// <summary>The prologue never goes back: one of its two sides may be late with a cue that the other has passed.</summary>
    public int SpecPhase
    {
        get;
        set
        {
            if (specId == Story.Prologue)
            {
                int place = Array.IndexOf(ProloguePhase.Order, value, prologuePlace);
                if (place < 0)
                    return;
                prologuePlace = place;
            }
            field = value;
        }
    }

    public void updateSpecPhase(int phase) => SpecPhase = phase;

    /// <summary>The prologue is in that phase, or past it.</summary>
    public bool HasReached(int phase) => prologuePlace >= Array.IndexOf(ProloguePhase.Order, phase);

    /// <summary>The player has released a main skill by hand.</summary>
    public void releaseMainSkill()
    {
        if (specId == Story.Prologue && SpecPhase == ProloguePhase.Fight)
            SpecPhase = ProloguePhase.SkillReleased;
    }

    /// <summary>Plays a dialogue in the middle of a fight, and ends when it is closed.</summary>
    /// <param name="after">For so many seconds more the time stands still, or until the player lets a skill loose.</param>
    public static IEnumerator DebuteInBattle(string debuteKey, string playerName, bool stopTime, float after = 0)
    {
        // The window ignores a dialogue while it shows another.
        while (VelkUIDialog.instance is { Exists: true, isDialoging: true })
            yield return null;
        // The dialogue before this one may have closed in this frame, and its time still stand.
        float scale = Clock.Scale == StoppedTime ? 1 : Clock.Scale;
        bool closed = GlobalDelegate.debate == null;
        if (stopTime)
            Utils.SetTimeScale(StoppedTime);
        GlobalDelegate.debate?.Invoke(debuteKey, null, () => closed = true, playerName, true);
        while (!closed)
        {
            // A slow motion runs on the real clock: it may begin or end under the dialogue.
            if (stopTime)
                Utils.SetTimeScale(StoppedTime);
            yield return null;
        }
        if (!stopTime)
            yield break;
        for (float start = Clock.Real; Clock.Real - start < after && !instance.skillSlow.IsRunning; )
            yield return null;
        if (instance.skillSlow.IsRunning)
            scale = SLOW_SCALE;
        else if (scale == SLOW_SCALE && instance.LastSlow == null)
            scale = 1;
        Utils.SetTimeScale(scale);
    }

    internal static IEnumerable<string> StoryAssets(int specId) =>
        specId switch
        {
            Story.Prologue => PrologueScript.Assets,
            Story.Village => [BowClip],
            Story.LastStand => [BossArrivalFx, BossArrivalSound],
            _ => [],
        };

    private IEnumerator DoSpecDeamon() =>
        specId switch
        {
            Story.Prologue => new PrologueScript(this).Run(),
            Story.LastStand => FeedFirstWave(),
            Story.Rescue => RunRescue(),
            Story.RageLesson => RunRageLesson(),
            _ => FeedAllWaves(),
        };

    private IEnumerator FeedAllWaves()
    {
        while (true)
        {
            ProduceSoldier(enemyFlock, createStart: true);
            yield return null;
        }
    }

    // Whoever was just making an entrance doesn't stay half way.
    private void StopStory()
    {
        Stop(specDeamon);
        if (LastSlow != null && inTheWings.Contains(LastSlow))
            LastSlow = null;
        RecycleAll(inTheWings);
    }

    private void ResetPhase()
    {
        prologuePlace = 0;
        SpecPhase = 0;
    }

    private Routine Talk(string key, bool stopTime = true, float after = 0) =>
        StartInLevel(DebuteInBattle(key, "", stopTime, after));

    /// <summary>Makes one of the player's generals who stands in no group. He is as bright as usual while a skill dims the field.</summary>
    private Soldier? CallToStage(string name)
    {
        if (playerData.Find(warrior => warrior.warriorName.Contains(name)) is not { } warrior)
            return null;
        if (FlockBase.CreateSoldier(CampType.Red, warrior, FightMode.Positive) is not { } unit)
            return null;
        unit.SetLocalIntensity(Highlight.normalFactor);
        inTheWings.Add(unit);
        return unit;
    }

    private void JoinPlayer(Soldier unit)
    {
        if (inTheWings.Remove(unit))
            player.Add(unit);
    }

    private static bool IsNamed(Soldier unit, string name) => unit.Object.Name.Contains(name);

    /// <summary>Leaves a unit to the script: it does nothing by itself and stands in nobody's way.</summary>
    private static void Freeze(Soldier unit)
    {
        unit.StopAll();
        unit.rigidbody?.Enabled = false;
    }

    private static void Pose(Soldier unit, int clip) => unit.Play(clip, false, true);

    private static void Perform(Soldier unit, int clip, Action? then) => unit.PlayAnimationOnce(clip, null, null, then, true, 1);

    private static void Put(Soldier unit, Vector2 at, Vector2 facing) => unit.Place(at.X, at.Y, facing);

    /// <summary>On the real clock, and all the way even when a frame comes late.</summary>
    private Routine Slide(Soldier unit, Vector2 from, Vector2 to, Vector2 facing, float seconds)
    {
        return StartInLevel(Utils.TimeLerp01(seconds, true, Step, force01: true));

        void Step(float t)
        {
            if (unit.Exists)
                Put(unit, Vector2.Lerp(from, to, t), facing);
        }
    }
}
