/*
 * Turns touches on a soldier's collider into hits. The two factories hang a child object with a
 * collider under the unit and bind a listener to it. OnTouch sorts what came in by layer and
 * component and passes it to the method for crowding, weapon, skill area or shot. Those that may
 * hurt look up the attacker's round in two tables, since one swing can touch a body several times.
 * What a hit does is left to the soldier's HitByAttack and HitBySkill.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The part of a unit that can be struck. It tells what has touched it, and lets each blow count once.</summary>
public sealed class HitListener : DecorateBehaviour, ITouched
{
    private Soldier soldier = null!;

    // For each attacker, the last of his rounds that has hit.
    private readonly Dictionary<int, int> lastHitRound = [];
    /// <summary>
    /// Apart from the plain hits, so that a blow and a skill of the same round both count.
    /// </summary>
    private readonly Dictionary<int, int> lastSkillHitRound = [];

    public static HitListener DecorateWithCapsuleCollider(Soldier unit, float height, float radius)
    {
        var listener = Create(unit, Shape.Capsule, new(0, height / 2, 0));
        // The centre stays at half the height, so the extra fifth goes beyond the body at both
        // ends: height 2 gives 2.4 around 1.
        listener.collider!.Height = height * 1.2f;
        listener.collider.Radius = radius;
        return listener;
    }

    public static HitListener DecorateWithBoxCollider(Soldier unit, Vector3 center, Vector3 size)
    {
        var listener = Create(unit, Shape.Box, center);
        listener.collider!.Size = size;
        return listener;
    }

    /// <summary>The mesh of the whole body, or else that of the trunk.</summary>
    public static (SceneObject? pivot, bool isAll) GetMeshPivot(Soldier unit) =>
        Utils.Find(unit.Object, name => name.Contains("all")) is { } all
            ? (all, true)
            : (Utils.Find(unit.Object, name => name.Contains("body")), false);

    public void OnTouch(Collider other)
    {
        if (!soldier.IsAlive)
            return;
        var o = other.Object;
        if (!LayerManager.WeaponHitBody(o.Layer, Object.Layer))
            Jostled(o);
        else if (o.Get<WeaponBinder>() is { } weapon)
            Struck(weapon);
        else if (o.Get<ISkillCollider>() is { } area)
            Caught(area);
        else if (o.Get<FlyBinder>() is { } shot)
            Shot(shot);
        else
            Log.Error($"{soldier} was touched by the unknown object {o.Name}");
    }

    protected override void OnDisable()
    {
        // Without this, rounds noted before would still bar their attackers when the unit is
        // enabled again.
        lastHitRound.Clear();
        lastSkillHitRound.Clear();
    }

    protected override void OnDestroy() => Utils.Free(Object);

    private static HitListener Create(Soldier unit, Shape shape, Vector3 center)
    {
        var o = new SceneObject("hitListener", unit.Object) { Layer = LayerManager.GetSBodyLayer((int)unit.camp) };
        var volume = o.Add<Collider>();
        volume.Shape = shape;
        volume.Center = center;
        var listener = Decorate<HitListener>(o);
        listener.soldier = unit;
        return listener;
    }

    /// <summary>True once for each round of an attacker.</summary>
    private static bool IsNew(Dictionary<int, int> lastRounds, Soldier enemy, int round)
    {
        // With 4 noted, rounds 4 and 3 are refused and 5 is taken. An older shot that lands late
        // is thus lost once a newer round has hit.
        if (lastRounds.TryGetValue(enemy.SoldierID, out int last) && last >= round)
            return false;
        lastRounds[enemy.SoldierID] = round;
        return true;
    }

    private void Jostled(SceneObject other)
    {
        var level = LevelBehaviour.instance;
        if (other == soldier.Object || !LayerManager.FriendCollideFriend(other.Layer, soldier.Object.Layer))
            return;
        if (soldier.camp != Soldier.CampType.Red && !level.IsPVPLikeBattleLevel)
            return;
        if (soldier.StateOfMove is not (Soldier.MoveState.Forward or Soldier.MoveState.DefenceAt))
            return;
        if (other.Get<Soldier>() is not { IsAlive: true, StateOfMove: not Soldier.MoveState.NotInMove } friend)
            return;
        if (Vector2.Distance(soldier.pos, friend.pos) < soldier.bodyRadius + friend.bodyRadius + Soldier.IN_RANGE_OFFSET)
            level.AddCrowdMove(soldier);
    }

    private void Struck(WeaponBinder weapon)
    {
        if (weapon.Owner is not { IsAlive: true } enemy)
            return;
        // A skill without a frame test skips the table and hits again at a further touch.
        if (weapon.skill is not { } skill)
        {
            if (IsNew(lastHitRound, enemy, enemy.Round))
                soldier.HitByAttack(enemy);
        }
        else if (!skill.HasWeaponFrameTest || IsNew(lastSkillHitRound, enemy, enemy.Round))
            soldier.HitBySkill(skill);
    }

    private void Caught(ISkillCollider area)
    {
        if (area.skill is Soldier.Skill { Owner: { IsAlive: true } enemy } skill && IsNew(lastSkillHitRound, enemy, enemy.Round))
            soldier.HitBySkill(skill);
    }

    private void Shot(FlyBinder shot)
    {
        // IsNew comes last because it writes: a shot whose owner is dead must leave no mark. The
        // round is the one the shot left with, as the owner may be further on.
        if (shot.Owner is not { IsAlive: true } enemy || !IsNew(lastHitRound, enemy, shot.round))
            return;
        if (shot.skill != null)
            soldier.HitBySkill(shot.skill);
        // A skill that does no damage itself comes on top of the plain hit; one with damage
        // replaces it.
        if (shot.skill is not { HasDamage: true })
            soldier.HitByAttack(enemy);
        shot.OnHit(soldier);
    }
}
