using Banners.Messages;

namespace Banners.Client;

/// <summary>Potions and merit tokens, as both windows of a general handle them.</summary>
public static class Training
{
    public const int NoLevel = 0,
        LevelGained = 1;
    private const int TopLevel = 2,
        AboveThePlayer = 3,
        NoPotion = 4,
        TooMuch = 5;

    /// <summary>Up to here a new player's generals may run ahead of him, one potion at a time.</summary>
    private const int HeadStart = 10;

    public static bool HasPotion => Session.VelkGetYaoShuis().Exists(static potion => potion.Held > 0);

    /// <summary>Whether potions can still raise his level; at the player's own they only fill the bar.</summary>
    public static bool CanRise(VelkWuJiang general) => general.detail.level < Player.Level;

    extension(VelkYaoShuiItem dose)
    {
        public int Held => Session.VelkGetPackageItemNum(dose.name);
    }

    /// <summary>Whether it is worth asking the server; if not, the player is told why.</summary>
    public static bool MayDrink(VelkWuJiang general, bool singly)
    {
        if (Refusal(general, singly) is not { } status)
            return true;
        Tell(status);
        return false;
    }

    /// <summary>Why another potion would be of no use to him; null when it would.</summary>
    public static int? Refusal(VelkWuJiang general, bool singly)
    {
        int level = general.detail.level,
            room = general.nextLevelExp - 1 - general.currentExp;
        bool isAhead = level > Player.Level || level == Player.Level && room <= 0;
        return level >= Session.VelkSysInfo.maxWuJiangLevel ? TopLevel
            : isAhead && !(singly && level < HeadStart) ? AboveThePlayer
            : !HasPotion ? NoPotion
            : !singly && level == Player.Level && IsWaste(room) ? TooMuch
            : null;
    }

    /// <summary>Most of even his smallest potion would be lost on somebody who has only so much room left.</summary>
    private static bool IsWaste(int room) =>
        Session.VelkGetYaoShuis().TrueForAll(potion => potion.Held == 0 || potion.exp > 2 * room);

    /// <summary>Gives him one potion. The callback comes only when he has drunk it, and learns whether he gained a level.</summary>
    public static void DrinkOne(VelkWuJiang general, int potionId, Action<bool> onDrunk)
    {
        if (!MayDrink(general, singly: true))
            return;
        Session.VelkWuJiangLevelup(general.name, general.detail.level, potionId, Hear, null);

        void Hear(int status)
        {
            if (status != LevelGained)
                Tell(status);
            if (status is not (NoLevel or LevelGained))
                return;
            PublisherReports.Used($"JingYanYaoShui_{potionId}", 1);
            onDrunk(status == LevelGained);
        }
    }

    public static void Tell(int status) =>
        Hint(
            status == AboveThePlayer && Player.Level < HeadStart
                ? Local("wuJiangLevelupStatus_3_headstart", HeadStart)
                : Local($"wuJiangLevelupStatus_{status}")
        );

    /// <summary>How high a general can rise under a player of that level.</summary>
    public static int Cap(int playerLevel) => Math.Max(playerLevel, HeadStart);
}
