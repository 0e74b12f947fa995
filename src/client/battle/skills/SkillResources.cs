/*
 * Turns one row of cells into typed, read-only fields, all of them filled while the object is
 * being created. Each initializer reads a fixed column through Name, Clip or Number, so a row that
 * is too short gives empty names and default numbers instead of an exception. The row itself is
 * not kept. The array properties group the names for their users; they build a new array at every
 * call and leave empty names in it.
 */
using Banners.Client.LocalUtils;

namespace Banners.Client;

/// <summary>How a skill looks and sounds: a row of table skill_res, read by position. An empty name means none.</summary>
public sealed class SkillResources(string[] cells)
{
    /// <summary>
    /// The column numbers are the contract with the table. Columns 1, 16, 17 and 27 are not read
    /// here, so the numbering has gaps that must stay.
    /// </summary>
    public readonly string prepareActionFullName = Clip(cells, 0);
    public readonly string prepareFxFullName = Name(cells, 2);
    public readonly string prepareLeftHandFxFullName = Name(cells, 3);
    public readonly string prepareRightHandFxFullName = Name(cells, 4);
    public readonly string prepareChestFxFullName = Name(cells, 5);
    public readonly string prepareSoundFullName = Name(cells, 6);
    public readonly float prepareSoundDelaySec = Number(cells, 7);
    public readonly string actionFullName = Clip(cells, 8);
    public readonly string shootFxFullName = Name(cells, 9);
    public readonly string shootLeftHandFxFullName = Name(cells, 10);
    public readonly string shootRightHandFxFullName = Name(cells, 11);
    public readonly string shootChestFxFullName = Name(cells, 12);
    public readonly string shootSoundFullName = Name(cells, 13);
    public readonly float shootSoundDelaySec = Number(cells, 14);
    /// <summary>
    /// Without this name a flying skill gets no object to move, and its flight ends at the first
    /// step.
    /// </summary>
    public readonly string flyFxFullName = Name(cells, 15);
    public readonly string targetFxFullName = Name(cells, 18);
    public readonly string targetSoundFullName = Name(cells, 19);
    public readonly float targetSoundDelaySec = Number(cells, 20);
    public readonly string hitFxFullName = Name(cells, 21);
    public readonly string hitChestFxFullName = Name(cells, 22);
    public readonly string hitHeadFxFullName = Name(cells, 23);
    public readonly string hitSoundFullName = Name(cells, 24);
    public readonly float hitSoundDelaySec = Number(cells, 25);
    /// <summary>
    /// The cast accepts any number, whether or not the enum has a member for it.
    /// </summary>
    public readonly Soldier.DieType dieType = (Soldier.DieType)Utils.TryParse(Name(cells, 26), 0);
    public readonly float hitShakeTime = Number(cells, 28);
    public readonly float hitShakeStrength = Number(cells, 29);
    public readonly string colliderFullName = Name(cells, 30);
    public readonly string buffHitFxFullName = Name(cells, 31);
    public readonly string buffHitChestFxFullName = Name(cells, 32);
    public readonly string buffHitHeadFxFullName = Name(cells, 33);
    /// <summary>
    /// A row without this cell still pushes: the fallback here and in the next field is not zero.
    /// </summary>
    public readonly float pushDieDist = Number(cells, 34, 3);
    public readonly float pushDieTime = Number(cells, 35, 0.3f);
    public readonly string shootHaloFxFullName = Name(cells, 36);

    /// <summary>For a skill that takes over the clip of an attack, by the attack.</summary>
    public readonly string[] shootAtkFxFullName = [Name(cells, 37), Name(cells, 38), Name(cells, 39), Name(cells, 40)];
    public readonly string hitFxWorldFullName = Name(cells, 41);
    /// <summary>
    /// Above zero it makes the shot fly in an arc, provided the definition of the skill has a
    /// flySpeed as well.
    /// </summary>
    public readonly float flySpeedY = Number(cells, 42);
    /// <summary>
    /// Limits the flight in seconds of game time, and also sets how long the ground marker of a fly
    /// box is: an average speed of 10 with the default gives 25.
    /// </summary>
    public readonly float flyLifeSec = Number(cells, 43, 2.5f);
    public readonly float cooldownRandSec = Number(cells, 44);

    /// <summary>Effects of which a cast shows one.</summary>
    public string[] CastEffects =>
        [
            prepareFxFullName,
            prepareLeftHandFxFullName,
            prepareRightHandFxFullName,
            prepareChestFxFullName,
            .. shootAtkFxFullName,
            shootFxFullName,
            shootHaloFxFullName,
            shootLeftHandFxFullName,
            shootRightHandFxFullName,
            shootChestFxFullName,
            flyFxFullName,
            targetFxFullName,
        ];

    /// <summary>Effects on every enemy that is hit.</summary>
    public string[] HitEffects => [hitFxFullName, hitFxWorldFullName, hitChestFxFullName, hitHeadFxFullName];

    /// <summary>Effects on every friend who is given something.</summary>
    public string[] BuffEffects => [buffHitFxFullName, buffHitHeadFxFullName, buffHitChestFxFullName];

    /// <summary>
    /// A row of 42 cells has its last one at 41, so column 42 already gives the empty name.
    /// </summary>
    private static string Name(string[] cells, int column) => column < cells.Length ? cells[column] : "";

    private static string Clip(string[] cells, int column) => ResTableFullNameWrapper.AjustActionFullName(Name(cells, column));

    /// <summary>
    /// A missing cell and an empty one take the same way: both reach the parser as an empty text,
    /// along with the default.
    /// </summary>
    private static float Number(string[] cells, int column, float byDefault = 0) =>
        Utils.TryParse(Name(cells, column), byDefault);
}
