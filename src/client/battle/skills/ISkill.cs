using Banners.Engine;

namespace Banners.Client;

/// <summary>What the area of a skill needs of the skill.</summary>
public abstract class ISkill
{
    public abstract Component GetOwner();

    /// <summary>The owner fights for the player.</summary>
    public abstract bool IsRed();

    public abstract bool IsOwnerAlive();

    /// <summary>Begins a new round of the owner, in which he may hit everybody once more.</summary>
    public abstract void IncRound(bool accQi);

    public abstract void IncMultiSkillRound();

    public abstract void PlaySkillBoxEnableSound();
}

/// <summary>An area that hits for a skill over some time.</summary>
public abstract class ISkillCollider : CachedBehaviour
{
    public abstract void StartTest();

    public abstract void Halt();

    public abstract ISkill? skill { get; set; }

    /// <summary>It goes on when the cast is over.</summary>
    public abstract bool IsIndependent { get; }
}
