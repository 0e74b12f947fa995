/*
 * Sums a general up as one value that cannot be changed afterwards. Of builds it from the
 * general's detail and the bonus totals, and Lines hands nine of its figures on as an array that
 * runs parallel to LineNames.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A general as the window of inheritance sums him up.</summary>
public readonly record struct WuJiangAttribute(
    int level,
    int exp,
    int fight,
    int life,
    int hurt,
    int normalDefense,
    int magicDefense,
    int hit,
    int dodge,
    int crit,
    int defcrite,
    int intimacy
)
{
    /// <summary>The keys of the texts that name <see cref="Lines"/>.</summary>
    public static readonly string[] LineNames =
    [
        "life",
        "hurt",
        "normalDefense",
        "magicDefense",
        "hitRate",
        "dodge",
        "crit",
        "defcrit",
        "bond_level",
    ];

    /// <summary>
    /// Index i belongs to LineNames[i], so change both together. Level, exp and fight are left out.
    /// Each read builds a new array.
    /// </summary>
    public int[] Lines => [life, hurt, normalDefense, magicDefense, hit, dodge, crit, defcrite, intimacy];

    /// <summary>
    /// Life and hurt come from the totals alone; normalDefense to crit are own value plus bonus, so
    /// a hitRate of 10 with a hitVal of 5 gives 15.
    /// </summary>
    public static WuJiangAttribute Of(VelkWuJiang general, AttributeTotals added)
    {
        var own = general.detail;
        return new(
            own.level,
            general.currentExp,
            own.fight,
            added.TotalLife,
            added.TotalHurt,
            own.normalDefense + added.normalDefenseVal,
            own.magicDefense + added.magicDefenseVal,
            own.hitRate + added.hitVal,
            own.dodge + added.dodgeVal,
            own.crit + added.critVal,
            added.deCritVal,
            general.favorInfo.swornInfo.curSwornLevel
        );
    }
}
