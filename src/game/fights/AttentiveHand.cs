using System.Numerics;
using Banners.Client;
using Banners.Engine;

namespace Banners.Game;

/// <summary>How a player lets the great skills of his generals loose.</summary>
internal enum Hand
{
    /// <summary>Never.</summary>
    None,

    /// <summary>As soon as each is ready, as the game does it when he leaves it to it.</summary>
    Auto,

    /// <summary>When it is worth it: see <see cref="AttentiveHand"/>.</summary>
    Attentive,
}

/// <summary>
/// A player who looks. He keeps a skill until several foes stand where it goes, their general is there or one of his own is in need.
/// As long as their general stands he saves two that can break his casts, and does so as fast as a person can.
/// </summary>
internal sealed class AttentiveHand
{
    private const int Several = 3,
        Saved = 2;
    private const float Around = 3.5f,
        InNeed = 0.4f,
        Hurt = 0.7f;

    /// <summary>What he has seen coming takes him less time than what lights up.</summary>
    private const float TapSec = 0.25f,
        ReactionSec = 0.6f;

    private Soldier? chosen;
    private bool toBreak;
    private float waited;

    private static LevelBehaviour Level => ProvingGround.Level;

    public void Watch()
    {
        var own = Level.GetUs(Soldier.CampType.Red);
        // Whoever breaks a cast slows the world: nobody else has to.
        var breaker = Level.LastSlow == null ? own.Find(unit => unit.CanInterruptEnemyMainSkillRightNow) : null;
        if (chosen == null || breaker != null && !toBreak)
        {
            chosen = breaker ?? own.Find(unit => IsWorthIt(unit, own));
            toBreak = breaker != null;
            waited = 0;
        }
        if (chosen == null || (waited += Clock.RealDelta) < (toBreak ? ReactionSec : TapSec))
            return;
        var tapped = toBreak ? breaker : chosen;
        if (Soldier.Alive(tapped) && tapped.IsMainSkillReady)
            tapped.TryReleaseMainSkill();
        chosen = null;
    }

    private static bool IsWorthIt(Soldier unit, List<Soldier> own)
    {
        if (!unit.IsMainSkillReady || unit.AutoReleaseMainSkill)
            return false;
        if (!unit.skills.MainSkill!.HasDamage)
            return own.Exists(friend => friend.IsWujiang && friend.leftHpRate < Hurt);
        var foes = Level.GetUs(Soldier.CampType.Black);
        if (foes.Exists(IsGeneral) && CanBreak(unit) && own.Count(other => other.IsMainSkillReady && CanBreak(other)) <= Saved)
            return false;
        if (own.Exists(friend => friend.IsWujiang && friend.leftHpRate < InNeed))
            return true;
        return unit.isLongRange ? foes.Exists(foe => IsWorthAPlace(foe.pos, foes)) : IsWorthAPlace(unit.pos, foes);
    }

    private static bool IsWorthAPlace(Vector2 place, List<Soldier> foes)
    {
        var near = foes.FindAll(foe => Vector2.Distance(foe.pos, place) < Around + foe.bodyRadius);
        return near.Count >= Several || near.Exists(IsGeneral);
    }

    private static bool IsGeneral(Soldier foe) => foe.IsWujiang && !foe.IsDoor && foe.Hp > 0;

    private static bool CanBreak(Soldier unit) => unit.skills.MainSkill!.CanInterruptEnemy;
}
