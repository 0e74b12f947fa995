using Banners.Messages;

namespace Banners.Server;

/// <summary>What the gifts around top-ups share.</summary>
internal static class Presents
{
    public const int NotEarned = 0,
        Waiting = 1,
        Taken = 2;

    public static int Status(bool isEarned, bool isTaken) =>
        isTaken ? Taken
        : isEarned ? Waiting
        : NotEarned;

    /// <summary>The goods of a row of table srv_present; none without the row.</summary>
    public static List<Goods> Named(Call c, string name) => c.Rules.Data["srv_present"].Find(name)?.GoodsIn("goods") ?? [];

    public static List<VelkRewardItem> Rewards(this List<Goods> goods) => goods.ConvertAll(one => one.Reward);

    public static bool HasTaken(this Call c, string present) => c.Player.Shop.Taken.Contains(present);

    /// <summary>Gives what comes once in a role's life; false when it has come already.</summary>
    public static bool GiveOnce(this Call c, string present, List<Goods> goods)
    {
        if (!c.Player.Shop.Taken.Add(present))
            return false;
        c.Give(goods);
        return true;
    }

    /// <summary>The same for what comes once a day.</summary>
    public static bool GiveDaily(this Call c, string present, List<Goods> goods)
    {
        if (!new Attempts(c, present, 1).Use())
            return false;
        c.Give(goods);
        return true;
    }

    public static bool HasTakenToday(this Call c, string present) => new Attempts(c, present, 1).Left == 0;
}
