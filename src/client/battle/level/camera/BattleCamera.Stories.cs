/*
 * Runs the told battles as coroutines in which a step mostly waits for the one before it to end. A
 * story calls UseSequences first, because Play reads the table it loads, then alternates camera
 * topics, dialogues and phase changes. The phase links it to the level: Cue passes one on, while
 * Await and HoldUntil watch for one. Each story ends in a wait that is never met, which keeps the
 * last shot following until the routine is stopped.
 */
using System.Collections;
using Banners.Engine;
using static Banners.Client.LevelBehaviour;

namespace Banners.Client;

// The camera directs the told battles: it plays their shots and dialogues, and gives the script its cues.
public sealed partial class BattleCamera
{
    private IEnumerator DoPVESpecCam1(bool openWait)
    {
        // With openWait set, the first topic holds its opening shot until CamSeqWait is cleared.
        UseSequences("camseq_pve_s1", openWait);
        yield return Start(FollowUntilBoss());
    }

    private IEnumerator DoPVESpecCam4()
    {
        UseSequences("camseq_pve_s4");
        yield return Play("begin_daqiao");
        yield return Talk("PVE_01_01_DAQIAO", stopTime: true);
        yield return Play("begin_sunjian");
        yield return Talk("PVE_01_01_SUNJIAN", stopTime: true);
        // The battle starts only here, after both dialogues.
        Level.DoStartBattle();
        yield return Start(FollowUntilBoss());
    }

    private IEnumerator FollowUntilBoss()
    {
        yield return Play("begin");
        yield return Start(HoldUntil(static () => Level.SpecPhase == BossPhase));
        yield return Play("boss");
        yield return Start(HoldUntil(static () => false));
    }

    private IEnumerator DoPVESpecCam5(bool openWait)
    {
        UseSequences("camseq_xz_s1", openWait);
        yield return Play("begin_zhaoyun1");
        yield return Talk("PVE_DIALOG1");
        Cue(ProloguePhase.Run);
        yield return Play("begin_zhaoyun2");

        yield return Await(ProloguePhase.Running);
        yield return Talk("PVE_DIALOG2", stopTime: true);
        yield return Play("begin_weiyan0");
        Cue(ProloguePhase.BattlePose);
        yield return Play("begin_weiyan1");
        Cue(ProloguePhase.WeiYanHolds);
        yield return Play("begin_weiyan1P");
        yield return Talk("PVE_DIALOG3");
        Cue(ProloguePhase.Dash);
        yield return Play("begin_weiyan2");

        yield return Await(ProloguePhase.Dashed);
        yield return Play("begin_weiyan3");
        Cue(ProloguePhase.Fight);
        yield return Play("begin");

        yield return Await(ProloguePhase.FieldCleared);
        Cue(ProloguePhase.TwoStand);
        yield return Play("begin_weiyan4");
        yield return Talk("PVE_DIALOG4");
        yield return Play("begin_simayi0");
        Cue(ProloguePhase.Lords);
        yield return Play("begin_simayi1");
        Cue(ProloguePhase.Reaction);
        yield return Play("begin_simayi1P1");
        yield return Play("begin_simayi1P2");

        // Waits for the phase to leave Reaction. If it did so during the two topics above, no
        // frame is held.
        yield return Start(HoldUntil(static () => Level.SpecPhase != ProloguePhase.Reaction));
        yield return Talk("PVE_DIALOG6");
        Cue(ProloguePhase.Gesture);
        // Not awaited, so the shot moves while the dialogue runs. If the dialogue ends first, the
        // next Play stops this topic.
        Play("begin_simayi2");
        yield return Talk("PVE_DIALOG6_1");
        Cue(ProloguePhase.Turn);
        yield return Play("begin_zhugeliang0");
        Cue(ProloguePhase.Heroes);
        yield return Play("begin_zhugeliang1");
        yield return Talk("PVE_DIALOG7");
        Cue(ProloguePhase.Rage);
        Play("begin_simayi4");
        yield return Talk("PVE_DIALOG8");
        Cue(ProloguePhase.Charge);
        yield return Play("begin_zhugeliang2");
        Cue(ProloguePhase.End);
        yield return Start(HoldUntil(static () => false));
    }

    private Routine Talk(string key, bool stopTime = false) => Start(DebuteInBattle(key, "", stopTime));

    private static void Cue(int phase) => Level.updateSpecPhase(phase);

    private Routine Await(int phase) => Start(HoldUntil(() => Level.HasReached(phase)));

    private IEnumerator HoldUntil(Func<bool> done)
    {
        // The condition is tested before the first frame, so one already met costs no frame. Until
        // it is met, HoldShot keeps a following shot up to date, but leaves the camera to a topic
        // that still plays.
        while (!done())
        {
            HoldShot();
            yield return null;
        }
    }
}
