/*
 * Checks how AttributeTotals adds up a general's strength, and how it writes a percentage. One
 * general is given a small bonus from many sources, each with a size of its own, so that a source
 * that is missed or counted twice shifts a total. Some of them must not count at all. The legion's
 * bonuses come through the shared cache of VelkHttpWrapper, the others as arguments to Of;
 * WuJiangAttribute must then show the same sums.
 */
using Banners.Client;
using Banners.Messages;

namespace Banners.Tests.Generals;

/// <summary>The sums of the breakdown, against figures worked out by hand.</summary>
public sealed class AttributeTotalsTests
{
    /// <summary>
    /// A whole number drops its decimal, and a value too small to show gives null instead of a text
    /// with zero in it.
    /// </summary>
    [Theory]
    [InlineData(12f, "+12%")]
    [InlineData(12.5f, "+12.5%")]
    [InlineData(0.0005f, null)]
    public void A_percentage_has_a_decimal_only_when_it_needs_one(float percent, string? text) =>
        Assert.Equal(text, AttributeTotals.PercentText(percent));

    /// <summary>
    /// Life is 10,000 + 300 + 2% from the horse + 3.5% from the soul + 500 from the conquest =
    /// 11,350, and the front row adds 5%. Attack is 1000 + 10 + 10% = 1110, or for the mage 1000 +
    /// 40 + 2% + 100 = 1160, and 7 more from weapon and bond.
    /// </summary>
    [Theory]
    [InlineData(0, 11_850, 1_117)]
    [InlineData(1, 11_350, 1_167)]
    public void Row_and_kind_of_damage_decide_what_counts(int backRowMage, int life, int attack)
    {
        using var game = new PlayedGame(GameData.Setup);
        VelkHttpWrapper.instance.wuJCache.legionInfos.AddRange([
            new()
            {
                // Counts only in the front row: 0.05 of 10,000 is the 500 life between the two
                // rows of data. The second bonus has level 0 and must add nothing, even to the
                // back row.
                type = "frontlife",
                level = 1,
                addVal = 0.05,
            },
            new()
            {
                type = "backhurt",
                level = 0,
                addVal = 0.5,
            },
        ]);
        var general = new VelkWuJiang
        {
            name = "nobody",
            posType = backRowMage,
            hurtType = backRowMage,
            detail = new() { life = 10_000, hurt = 1_000 },
            horse = new()
            {
                horseName = "horse",
                life = 300,
                phyHurt = 10,
                magHurt = 40,
                lifeRate = 2,
                magHurtRate = 2,
                atkWu = 1.5f,
            },
            // Not yet awake, and one book not yet open.
            wuJiangAwakeTotalAttribute = new() { life = 50 },
            bookTechs =
            [
                new()
                {
                    // With the 20 from the sworn bond this makes 57.9 normal defence, which is
                    // shown as 57.
                    techType = "mdxs",
                    isActive = true,
                    level = 1,
                    addVal = 37.9,
                },
                new()
                {
                    techType = "qns",
                    level = 1,
                    addVal = 0.5,
                },
            ],
            fightSouls =
            [
                new()
                {
                    // Type 2 raises life by a percentage, 3.5% of 10,000 = 350. The 99 of the
                    // other soul must stay out of the sums checked below.
                    soulItem = new() { type = 2 },
                    addVal = 3.5f,
                },
                new()
                {
                    soulItem = new() { type = 6 },
                    addVal = 99,
                },
            ],
        };
        // Type 2 adds to attack and type 3 to normal defence. Type 10 belongs to neither, and its
        // 99 would stand out at once.
        general.favorInfo.swornInfo.addProperties =
        [
            new() { type = 2, addValue = 1.9f },
            new() { type = 3, addValue = 20 },
            new() { type = 10, addValue = 99 },
        ];
        // Belongs to the general by his name. Both lines count for either kind of damage: 2.5 +
        // 3.5, with the bond's 1.9, add 7 whole points.
        ExclusiveWeapon weapon = new()
        {
            wuJiangName = "nobody",
            exclusiveAttributes =
            [
                new() { attributeName = "hurt", formerAttribute = 2.5f },
                new() { attributeName = "maghurt", formerAttribute = 3.5f },
            ],
        };
        var conquest = new VelkZlzyAttribute
        {
            teamHp = 500,
            teamPhyAtkPercent = 10,
            teamMogAtk = 100,
            atkWu = 2,
            defBao = 5,
        };

        var sums = AttributeTotals.Of(general, conquest, new() { atkWu = 0.25, defBao = 3.9 }, [weapon]);

        Assert.Equal((life, attack, 57), (sums.TotalLife, sums.TotalHurt, sums.normalDefenseVal));
        // 5 from the conquest and 3.9 from the third argument; the fraction is dropped.
        Assert.Equal(8, sums.deCritVal);
        // Horse, conquest and third argument add up to 1.5 + 2 + 0.25. Here the fraction is kept.
        Assert.Equal([0, 0, 3.75, 0], sums.FactionAttack);

        // An inheritance compares what the general's own page shows.
        var heir = WuJiangAttribute.Of(general, sums);
        Assert.Equal((life, attack, 57, 8), (heir.life, heir.hurt, heir.normalDefense, heir.defcrite));
    }
}
