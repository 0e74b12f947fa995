using Banners.Client;
using Banners.Messages;

namespace Banners.Game.Players;

/// <summary>
/// The generals outside his team, who make up the further teams of the arenas and the war, and guard his carts. Once a day they get
/// what the team can spare, those with most stars first.
/// </summary>
internal sealed class ReserveHabits : Habits
{
    /// <summary>Two further teams.</summary>
    private const int Favoured = 10;

    /// <summary>Until then all that he has goes to the team.</summary>
    private const int FromLevel = 28;

    /// <summary>He keeps the silver for so many levels of the team's gear.</summary>
    private const int LevelsAhead = 2;

    private static readonly string[][] pieces = [VelkBreakUpMatTbl.weapon, VelkBreakUpMatTbl.arm, VelkBreakUpMatTbl.acc];

    private DateOnly servedOn;

    private static VelkPlayerInfo Player => Session.VelkPlayerInfo;

    /// <summary>The team, and behind it those of the two further teams.</summary>
    public static List<WuJiangBase> Fighters => [.. GrowthHabits.Team, .. Reserves.Take(Favoured)];

    public static List<WuJiangBase> Reserves =>
        [
            .. Session
                .VelkGetAllWuJiangs()
                .Where(general => !Session.BattleFormation.wuJiangs.Contains(general.name))
                .OrderByDescending(general => general.star)
                .ThenByDescending(general => general.fight),
        ];

    /// <summary>The material for want of which most of his generals wait for a break-up; null if none waits.</summary>
    public static string? MostWanted() =>
        Session
            .VelkGetAllWuJiangs()
            .Where(general => general.level >= general.nextBreakWeaponLevel)
            .SelectMany(general => MissingFor(general).Distinct())
            .CountBy(item => item)
            .OrderByDescending(item => item.Value)
            .FirstOrDefault()
            .Key;

    public override void Claim(SteadyPlayer player)
    {
        if (servedOn == player.Today || Player.Level < FromLevel || GrowthHabits.Team.Exists(IsBehind))
            return;
        servedOn = player.Today;
        foreach (var general in Reserves)
        {
            if (general.CanLevelUpWuJiang)
                player.Do(() => Session.VelkWuJiangAutoLevelup(general.name, null, null));
            while (general.CanBreakUp && !MissingFor(general).Any())
                player.Do(() => Session.VelkAllEquipBreakup(general.name, null, null));
            if (general.CanLevelUp && CanSpareSilver(general))
                player.Do(() => Session.VelkAllLevelupEquip(general.name, null, null));
        }
    }

    private static bool IsBehind(WuJiangBase general) => general.weaponLevel < Player.Level - 1;

    private static bool CanSpareSilver(WuJiangBase general)
    {
        int kept = LevelsAhead * pieces.Length * GrowthHabits.Team.Sum(fighter => fighter.weaponNextMoney);
        // The price of a level grows with its square.
        double unit = general.weaponNextMoney / Math.Pow(general.weaponLevel, 2);
        double price = Enumerable
            .Range(general.weaponLevel, general.level - general.weaponLevel)
            .Sum(level => unit * level * level);
        return Player.silver >= kept + pieces.Length * price;
    }

    /// <summary>What the team's next break-up takes stays in the bag.</summary>
    private static IEnumerable<string> MissingFor(WuJiangBase general)
    {
        var all = GrowthHabits.Team.Union([general]).SelectMany(MaterialsOf).ToLookup(part => part.Item, part => part.Count);
        return MaterialsOf(general)
            .Select(part => part.Item)
            .Where(item => Session.VelkGetPackageItemNum(item) < all[item].Sum());
    }

    private static IEnumerable<(string Item, int Count)> MaterialsOf(WuJiangBase general)
    {
        if (general.breakLevel >= Session.VelkSysInfo.maxEquipStar)
            return [];
        return pieces
            .SelectMany(columns => columns.Chunk(2))
            .Where(pair => Cell(pair[0]) != "")
            .Select(pair => (Cell(pair[0]), int.Parse(Cell(pair[1]))));

        string Cell(string column) =>
            ResTableFullNameWrapper.GetItem(
                VelkBreakUpMatTbl.tblName,
                VelkBreakUpMatTbl.GetKey(general.name, general.breakLevel),
                column
            );
    }
}
