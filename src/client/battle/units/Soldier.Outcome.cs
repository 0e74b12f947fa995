/*
 * Serves callers that deal with a unit as a whole: its rage skill, its grade and its behaviour
 * when the battle ends. Queries and changes of rage go through skills.MainSkill, and without one
 * they give null, false or 0, or do nothing. A new grade reaches the skills before it is
 * broadcast. Win starts the DoWin routine, which may wait for a running skill before it cheers and
 * ends in PlayWin2, while Lose acts at once.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What the battle and its screens ask of a unit as a whole: its end, its grade, its rage skill.</summary>
public sealed partial class Soldier
{
    public string? MainSkillName => skills.MainSkill?.Name;
    public bool IsMainSkillReady => skills.MainSkill?.IsReady ?? false;
    public float MainSkillReadyRate => skills.MainSkill?.ReadyRate() ?? 0;
    public bool IsMainSkillRunning => skills.MainSkill?.IsRunning ?? false;
    public bool CanInterruptEnemyMainSkillRightNow => skills.MainSkill is { IsReady: true, MayInterruptEnemyMainSkill: true };

    /// <summary>His rage skill would break one that this enemy casts.</summary>
    public bool CanStop(Soldier caster) => skills.MainSkill?.CanStop(caster) ?? false;

    public bool AutoReleaseMainSkill
    {
        get => autoReleaseMainSkill;
        set => autoReleaseMainSkill = value;
    }
    public float RageVal => skills.MainSkill?.RageVal ?? 0;

    /// <summary>Adds rage.</summary>
    public void SetMainQ(float rage) => skills.MainSkill?.AddQi(rage);

    /// <summary>Takes all rage away.</summary>
    public void LoseHeart() => skills.MainSkill?.LoseHeart();

    public void TryReleaseMainSkill() => skills.MainSkill?.ToRelease();

    /// <summary>Shows on the unit that its rage is full, or ends that.</summary>
    public void HintUseMainSkill(bool canUse)
    {
        if (!canUse)
            hintUseMainSkill = false;
        else if (!hintUseMainSkill && QualityManager.FullQiFx)
        {
            // Set before PlayFullRage, whose lambda reads this flag to tell that the effect is
            // over. Where the quality setting forbids the effect the flag stays false, so a later
            // call can still start it.
            hintUseMainSkill = true;
            PlayFullRage();
        }
    }

    /// <summary>
    /// Rises by at least one and stops at maxGrade: from 3 with a maximum of 5, up 0 gives 4 and up
    /// 4 gives 5. At the maximum nothing is broadcast.
    /// </summary>
    public void GradeUp(int up)
    {
        if (grade >= maxGrade)
            return;
        grade = Math.Min(maxGrade, grade + Math.Max(1, up));
        skills.SetGrade(grade);
        MsgCenter.instance.Broadcast(MsgDef.Notify_GradeUp, grade);
    }

    public void GradeClear()
    {
        grade = 0;
        skills.SetGrade(0);
        MsgCenter.instance.Broadcast(MsgDef.Notify_GradeClear);
    }

    public void Win(bool withDub, bool waitForSkill) => StartRoutine(DoWin(withDub, waitForSkill));

    public void Lose()
    {
        if (!IsAlive)
            return;
        RecycleState(stopAll: true);
        Play(Ani_Soldier.prepare, randomStart: true, fade: true);
    }

    /// <summary>Cheers for good.</summary>
    public void PlayWin2()
    {
        Play(Ani_Soldier.win2, randomStart: false, fade: true);
        if (camp == CampType.Red || IsBoss)
            PlayOnSelf(GetFxName(Ani_Soldier.win2));
    }

    private void PlayFullRage()
    {
        if (SpecialFX.sf_name[SpecialFX.sf_fullQi] is not "" and var fx)
            FXManager.instance.PlayLocal(fx, Object, () => !hintUseMainSkill, null);
    }

    /// <summary>Nobody wants to see his winners from behind.</summary>
    private IEnumerator TurnToOnlooker()
    {
        // There is no yield here, so the rotation and the camera's place are read once, at the
        // call. Dropping Y keeps the unit upright, and when no facing results it turns to where it
        // already looks.
        var from = Object.Rotation;
        var way = BattleCamera.instance.camera!.Object.Position - Object.Position;
        var to = Angles.Facing(way with { Y = 0 }) ?? from;
        return Utils.TimeLerp01(0.35f, userRealTime: true, t => Object.Rotation = Quaternion.Slerp(from, to, t), force01: true);
    }

    private IEnumerator DoWin(bool withDub, bool waitForSkill)
    {
        // Death ends the wait too, so the check below must follow it: a unit that fell meanwhile
        // doesn't cheer.
        while (waitForSkill && isSkilling && IsAlive)
            yield return null;
        if (!IsAlive)
            yield break;
        RecycleState(stopAll: false);
        // Not waited for, so the turn runs alongside the voice and the first cheer.
        if (waitForSkill && camp == CampType.Red)
            StartRoutine(TurnToOnlooker());
        if (withDub)
            dubManager.DubWin();
        if (HasClip(Ani_Soldier.win1))
            yield return StartRoutine(PlayOnceWithFx(Ani_Soldier.win1, controlFx: true, null, null, null, fade: true, 1));
        PlayWin2();
    }
}
