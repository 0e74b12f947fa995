/*
 * Swaps the trained progress of two generals for a fee in stones. Preview and Inherit share
 * Exchange: Preview runs it on copies, so the player sees the outcome without changing anything,
 * while Inherit runs it on the owned generals after the checks and the payment.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>Two generals exchange what they were taught. What belongs to the person stays: stars, bonds, souls, horse, own weapon.</summary>
public sealed class InheritanceFeature : IFeature
{
    private const string Stone = "inherite_stone";

    public void Map(Router router)
    {
        router.Map<WuJiangInheritReq, WuJiangInheritResp>("WuJiangInheritInfo", Preview);
        router.Map<WuJiangInheritReq, WuJiangInheritResp>("WuJiangInherit", Inherit);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        var info = main.sysInfo!;
        info.inheritItemId = Stone;
        // One price for each break level, with 0 included, hence the + 1: a last break level of 6
        // gives 7 entries.
        info.wuJiangInheritCostArr = [.. Enumerable.Range(0, GearFeature.LastBreak(c) + 1).Select(level => Stones(c, level))];
        info.unlockWujiangInhertVIPLv = 0;
        c.Open(
            "inheritance",
            (level, stage) => (info.unlockWujiangInhertLevel, info.unlockWujiangInhertLevelId) = (level, stage)
        );
    }

    /// <summary>
    /// Whole-number division: with 2 breaks per stone, levels 0 and 1 cost 1 stone, levels 2 and 3
    /// cost 2.
    /// </summary>
    private static int Stones(Call c, int breakLevel) => 1 + breakLevel / c.Rules.Whole("breaksPerStone");

    private static WuJiangInheritResp Preview(Call c, WuJiangInheritReq request)
    {
        var left = c.Owned(request.leftWuJiangName).Copy();
        var right = c.Owned(request.rightWuJiangName).Copy();
        // Compares names because two copies are separate objects even when they come from the same
        // general.
        return left.Name == right.Name ? new() : Exchange(c, left, right);
    }

    private static WuJiangInheritResp Inherit(Call c, WuJiangInheritReq request)
    {
        var left = c.Owned(request.leftWuJiangName);
        var right = c.Owned(request.rightWuJiangName);
        bool isForging =
            c.WeaponState(left) == ExclusiveWeaponState.InForging || c.WeaponState(right) == ExclusiveWeaponState.InForging;
        if (!c.IsUnlocked("inheritance") || left == right || isForging)
            return new();
        // The higher break level sets the price. Payment is the last condition, so a refused
        // request costs nothing, and an empty answer leaves success unset.
        return c.Take(Stone, Stones(c, Math.Max(left.BreakLevel, right.BreakLevel))) ? Exchange(c, left, right) : new();
    }

    private static WuJiangInheritResp Exchange(Call c, GeneralState left, GeneralState right)
    {
        // Swap works on references to the fields, so whole lists change owner. Whatever isn't
        // named here stays with its general.
        Swap(ref left.Level, ref right.Level);
        Swap(ref left.Exp, ref right.Exp);
        Swap(ref left.Equipment, ref right.Equipment);
        Swap(ref left.Skills, ref right.Skills);
        Swap(ref left.KillRank, ref right.KillRank);
        Swap(ref left.Kills, ref right.Kills);
        Swap(ref left.Books, ref right.Books);
        Swap(ref left.Talent, ref right.Talent);
        // Built after the swaps, so both details show the new state. A general without a weapon of
        // his own adds no entry.
        return new()
        {
            success = true,
            leftWuJiang = c.Detail(left),
            rightWuJiang = c.Detail(right),
            itemInfo = c.Stack(Stone),
            exclusiveWeaponsInfo = [.. new[] { c.WeaponOf(left), c.WeaponOf(right) }.OfType<ExclusiveWeapon>()],
        };
    }

    private static void Swap<T>(ref T one, ref T other) => (one, other) = (other, one);
}
