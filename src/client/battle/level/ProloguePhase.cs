/*
 * Names the steps of the prologue as plain integers and, in a separate table, gives the sequence
 * in which they come. The numbers are only identities: 18 comes between 4 and 5.
 */
namespace Banners.Client;

/// <summary>The values of <see cref="LevelBehaviour.SpecPhase"/> in the prologue.</summary>
public static class ProloguePhase
{
    /// <summary>
    /// Compare two phases by their places in Order, not by value. Lords stands there twice, around
    /// Reaction, so its value alone doesn't tell which of the two is meant.
    /// </summary>
    public const int Prepare = 0,
        Run = 1,
        Running = 2,
        WeiYanSeen = 3,
        BattlePose = 4,
        WeiYanHolds = 18,
        Dash = 5,
        Dashed = 6,
        Fight = 7,
        SkillReleased = 8,
        FieldCleared = 9,
        TwoStand = 19,
        Lords = 10,
        Reaction = 17,
        Gesture = 11,
        Turn = 12,
        Heroes = 13,
        Rage = 14,
        Charge = 15,
        End = 16;

    /// <summary>As they follow each other.</summary>
    internal static readonly int[] Order =
    [
        Prepare,
        Run,
        Running,
        WeiYanSeen,
        BattlePose,
        WeiYanHolds,
        Dash,
        Dashed,
        Fight,
        SkillReleased,
        FieldCleared,
        TwoStand,
        Lords,
        Reaction,
        Lords,
        Gesture,
        Turn,
        Heroes,
        Rage,
        Charge,
        End,
    ];
}
