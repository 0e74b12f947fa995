/*
 * Looks up by name the arms a general holds and the clips he can play, both from the table
 * startAni. Nothing is kept between calls, so each one asks the table again.
 */
namespace Banners.Client;

/// <summary>What a general holds in his hands.</summary>
public readonly record struct Arms(int HandType, string Weapon, string Assist);

/// <summary>How a general is shown who need not be the player's.</summary>
public static class VelkStartAniTbl
{
    public const string tblName = "startAni",
        actorName = "actorName",
        job = "job",
        weaponHandType = "weaponHandType",
        weapon = "weapon",
        assistWeapon = "assistWeapon",
        stand = "stand",
        win1 = "win1",
        win2 = "win2",
        startShow = "startShow";

    public static Arms ArmsOf(string general) =>
        new(
            ResTableFullNameWrapper.GetIntItem(tblName, general, weaponHandType),
            Cell(general, weapon),
            Cell(general, assistWeapon)
        );

    /// <summary>
    /// Keeps the order stand, win1, win2 but drops empty cells, so an index doesn't tell the
    /// column: with win1 empty, win2 comes at index 1.
    /// </summary>
    public static string[] ClipsOf(string general) =>
        [.. new[] { stand, win1, win2 }.Select(column => Cell(general, column)).Where(clip => clip != "")];

    private static string Cell(string general, string column) => ResTableFullNameWrapper.GetItem(tblName, general, column);
}
