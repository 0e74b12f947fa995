using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Falling, and the one companion who gets up again as long as her mistress lives.</summary>
public sealed partial class Soldier
{
    private const string Mistress = "wujiang_huangyueying";
    private const string Companion = "zhaohuan_huangyueying2_huli";
    private const int SinkFrames = 8;
    private const float SinkStep = 0.1f;
    private const float ApproachSec = 0.6f;

    private bool IsCompanion => Object.Name == Companion;

    /// <summary>No arguments, or a <see cref="DieType"/> with a direction and, for a push, its length and seconds.</summary>
    public IEnumerator DoDead(int routineId, object?[] param)
    {
        if (Object.Name == Mistress)
            LivingFriend(Companion)?.fightData.life = 0;
        if (IsCompanion && LivingFriend(Mistress) is { } mistress)
        {
            Run(RoutineId_Soldier.AutoRevive, mistress);
            yield break;
        }
        ClearState();
        dubChannel.Stop();
        MsgCenter.instance.Broadcast(MsgDef.Notify_SoldierDead, this);
        // Whoever heard of the death may have cleared the field.
        if (!Running)
            yield break;
        if (IsDoor)
        {
            // The blow that wins a siege slows time down, and the gate must fall while it is looked at.
            PlayWithFx(Ani_Door.die, randomStart: false, fade: false, speedFactor: camp == CampType.Black ? 4 : 1.5f);
            PlayOnSelf(DoorHitFx);
            HaltAndClearAllRoutines();
            yield break;
        }
        dubManager.DubDie();
        int clip = Fall(IsCastleAttacker ? [] : param);
        if (HasClip(clip))
            yield return PlayAnimationOnce(clip, null, null, null, fade: true, 1);
        planeShadow?.Hide();
        for (int frame = 0; frame < SinkFrames; frame++)
        {
            Object.Position -= Object.Up * SinkStep;
            yield return null;
        }
        animation?.Stop();
        MsgCenter.instance.Broadcast(MsgDef.Notify_SoldierVanish, this);
    }

    /// <summary>Its argument is whom it follows while it heals.</summary>
    public IEnumerator DoAutoRevive(int routineId, object?[] param)
    {
        autoReviveSec = 5;
        if (!IsCompanion || param is not [Soldier followed])
            yield break;
        fightData.life = 1;
        buff.Enable(SkillData.BuffIds.invincible, this, null, 0, -1);
        cc.Enabled = false;
        Play(Ani_Soldier.parry, randomStart: false, fade: true);
        var start = pos;
        for (float t = 0; t < ApproachSec && followed.IsAlive && pos != Beside(followed); t += Clock.Delta)
        {
            StandAt(Vector2.Lerp(start, Beside(followed), t / ApproachSec));
            yield return null;
        }
        var healing = StartRoutine(OnReviveHp(followed));
        for (float t = 0; t < autoReviveSec && !healing.Ended && followed.IsAlive; t += Clock.Delta)
        {
            bool runs = followed.moveState is MoveState.Forward or MoveState.Seek;
            Play(runs ? Ani_Soldier.run : Ani_Soldier.prepare, randomStart: true, fade: true);
            Face(followed.pos - pos);
            StandAt(Beside(followed));
            yield return null;
        }
        if (!followed.IsAlive)
        {
            healing.Stop();
            fightData.life = 0;
            Run(RoutineId_Soldier.Dead);
            yield break;
        }
        buff.Terminate(SkillData.BuffIds.invincible);
        cc.Enabled = true;
        if (Level.NoEnemy(camp))
            Run(RoutineId_Soldier.Idle);
        else
            Run(RoutineId_Soldier.Move, MoveState.Forward);
    }

    /// <summary>From one point of life to all of it, in equal parts, one a second.</summary>
    public IEnumerator OnReviveHp(Soldier followed)
    {
        int ticks = (int)autoReviveSec;
        long share = StartLife / ticks;
        buff.BufFx.Play(SkillData.BuffIds.heal);
        try
        {
            for (int tick = 1; tick <= ticks && followed.IsAlive; tick++)
            {
                long gain = tick < ticks ? share : StartLife - share * (ticks - 1) - 1;
                if (fightData.life + gain > StartLife)
                {
                    fightData.life = StartLife;
                    break;
                }
                fightData.life += gain;
                ShowGain(FightHUDInfoType.HealHp, (int)gain);
                yield return Engine.Wait.Seconds(1);
            }
        }
        finally
        {
            buff.BufFx.Stop(SkillData.BuffIds.heal);
        }
    }

    private Soldier? LivingFriend(string name) =>
        Level.GetUs(camp).FindLast(friend => friend.IsAlive && friend.Object.Name == name);

    // Behind her, to the right, and on the road.
    private Vector2 Beside(Soldier followed)
    {
        var spot = followed.pos - ForwardDir * 1.5f + Level.GetRight(camp);
        Level.TestIfOutOfWall(ref spot);
        return spot;
    }

    /// <summary>Starts the body on its way; returns the clip of that fall.</summary>
    private int Fall(object?[] how)
    {
        int clip = Ani_Soldier.die;
        switch (how)
        {
            case [DieType.Push or DieType.CirclePush, Vector2 direction, float dist, float sec]:
                StartRoutine(DoPushback(direction, dist, sec, useCC: false));
                break;
            case [DieType.BlowAway or DieType.CircleBlowAway, Vector2 direction, ..]:
                clip = Ani_Soldier.dieBack;
                Face(-direction);
                break;
        }
        PlaySound(clip);
        return clip;
    }
}
