using Banners.Messages;
using Attribute = Banners.Messages.ExclusiveAttributeItemType;
using State = Banners.Messages.ExclusiveWeaponState;

namespace Banners.Server;

/// <summary>Where the weapon stands that only one general can carry, and what it gives him.</summary>
public static class ExclusiveWeapons
{
    public static int LastForging(this Call c) => c.Rules.Data["srv_forging"].Rows.Count();

    /// <summary>Pieces of material that one weapon takes in a day.</summary>
    public static Attempts Quenchings(this Call c, string general) =>
        new(c, "quench/" + general, c.Rules.Whole("quenchingsADay"));

    /// <summary>Work that has begun goes on, even if an inheritance has since lowered his break level.</summary>
    public static int WeaponState(this Call c, GeneralState? general) =>
        general switch
        {
            null => State.NotObtained,
            { Weapon: null } => general.BreakLevel < c.Rules.Whole("forgeBreak") ? State.NotOpen : State.InQuenching,
            { Weapon: var weapon } when weapon.Level >= c.LastForging() => State.Finished,
            { Weapon.ReadyAt: > 0 and var moment } => c.Until(moment) > 0 ? State.InForging : State.ForgeDone,
            { Weapon: var weapon } => c.IsQuenched(weapon) ? State.ReadyToForge : State.InQuenching,
        };

    /// <summary>Half of a forging's gain comes with the full bar, so that both steps are felt.</summary>
    public static float Forgings(this Call c, ForgedWeapon? weapon) =>
        weapon == null ? 0 : weapon.Level + (c.IsQuenched(weapon) ? 0.5f : 0);

    /// <summary>Null for one who has no weapon of his own.</summary>
    public static ExclusiveWeapon? WeaponOf(this Call c, GeneralState general) =>
        c.Rules.Data["srv_weapon"].Find(general.Name) is { } row ? Record(c, row, general) : null;

    public static List<ExclusiveWeapon> AllWeapons(this Call c) =>
        [.. c.Rules.Data["srv_weapon"].Rows.Select(row => Record(c, row, c.Player.General(row.Key)))];

    private static bool IsQuenched(this Call c, ForgedWeapon weapon) => weapon.Quenched >= c.Rules.Whole("quenchingPoints");

    private static ExclusiveWeapon Record(Call c, Table.Row row, GeneralState? general)
    {
        var weapon = general?.Weapon ?? new();
        bool isMage = c.IsMage(row.Key);
        return new()
        {
            weaponName = row["weapon"],
            wuJiangName = row.Key,
            weaponState = c.WeaponState(general),
            currentQuenchingExp = weapon.Quenched,
            alreadyInputNum = c.Quenchings(row.Key).Used,
            forgeRestTime = c.Until(weapon.ReadyAt),
            forgeLevel = weapon.Level,
            breakLevel = general?.BreakLevel ?? 0,
            exclusiveAttributes =
            [
                Line(Attribute.Life, c.Rules.Whole("forgedLife")),
                Line(isMage ? Attribute.MagDam : Attribute.Hurt, c.Rules.Whole("forgedAttack")),
                Line(Attribute.Crit, c.Rules.Whole("forgedCrit")),
                Line(isMage ? Attribute.MagCritDam : Attribute.PhyCritDam, c.Rules.Number("forgedCritPercent") / 100),
            ],
        };

        ExclusiveAttributeItem Line(string name, double gain) =>
            new()
            {
                attributeName = name,
                formerAttribute = (float)(gain * c.Forgings(weapon)),
                laterAttribute = (float)(gain * Math.Min(weapon.Level + 1, c.LastForging())),
            };
    }
}
