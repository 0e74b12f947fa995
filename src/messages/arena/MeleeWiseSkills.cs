namespace Banners.Messages;

/// <summary>In the melee everybody's wise skills are equally strong.</summary>
public static class MeleeWiseSkills
{
    public const int Level = 30;

    private const int Advance = 2;

    public static VelkWiseSkillData AsLent(VelkWiseSkillData own) =>
        new()
        {
            skillId = own.skillId,
            state = own.state,
            intensifyLevel = Level,
            advanceLevel = Advance,
        };
}
