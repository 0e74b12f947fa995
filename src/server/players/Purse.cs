using Banners.Messages;

namespace Banners.Server;

/// <summary>What a player owns and how it grows and shrinks. Everything is counted under the name that rewards and prices use.</summary>
public static class Purse
{
    public const string Gold = "money_gold",
        Silver = "money_silver",
        Stamina = "money_tili",
        PlayerExp = "exp_player";

    /// <summary>Before the name of a horse: its spirit, from which it is called.</summary>
    public const string HorseSpirit = "chip_";
    private const string Souls = "soul_",
        Tokens = "jiangling_",
        General = "wujiang_",
        Money = "money_",
        Horse = "horse_",
        Feed = "forage";

    /// <summary>Most counts travel as 32-bit numbers.</summary>
    private const long Most = 2_000_000_000,
        MostSilver = 9_000_000_000_000;

    public static long Count(this Call c, string name) => c.Player.Goods.GetValueOrDefault(name);

    public static int SoulsOf(this PlayerState player, string general) => (int)player.Goods.GetValueOrDefault(Souls + general);

    public static int TokensOf(this PlayerState player, string general) => (int)player.Goods.GetValueOrDefault(Tokens + general);

    public static void Give(this Call c, IEnumerable<Goods> goods)
    {
        foreach (var (name, count) in goods)
            c.Give(name, count);
    }

    public static void Give(this Call c, string name, long count)
    {
        if (count <= 0)
            return;
        switch (name)
        {
            case Stamina:
                c.Player.Stamina.Count = (int)Math.Min(Most, c.StaminaNow() + count);
                return;
            case PlayerExp:
                c.GainExp(count);
                return;
        }
        if (name.StartsWith(General, StringComparison.Ordinal))
        {
            for (long i = 0; i < count; i++)
                c.Recruit(name);
            return;
        }
        if (name.StartsWith(Horse, StringComparison.Ordinal))
        {
            for (long i = 0; i < count; i++)
                HorseFeature.Add(c, name);
            return;
        }
        c.Set(name, c.Count(name) + count);
    }

    /// <summary>False, and nothing taken, when there is less.</summary>
    public static bool Take(this Call c, string name, long count)
    {
        if (count < 0 || c.Count(name) < count)
            return false;
        c.Set(name, c.Count(name) - count);
        return true;
    }

    private static void Set(this Call c, string name, long count)
    {
        count = Math.Min(count, name == Silver ? MostSilver : Most);
        if (count == 0)
            c.Player.Goods.Remove(name);
        else
            c.Player.Goods[name] = count;
        if (name.StartsWith(Souls, StringComparison.Ordinal))
            c.ChangedGenerals.Add(name[Souls.Length..]);
        else if (name.StartsWith(Tokens, StringComparison.Ordinal))
            c.ChangedGenerals.Add(name[Tokens.Length..]);
        else if (IsStack(name))
            c.ChangedGoods.Add(name);
    }

    public static int StaminaNow(this Call c) =>
        c.Player.Stamina.At(c.Now, c.Rules.Level(c.Player.Level).MaxStamina, c.Rules.Whole("staminaStep") * 1000L);

    public static bool TakeStamina(this Call c, int count)
    {
        if (c.StaminaNow() < count)
            return false;
        c.Player.Stamina.Count -= count;
        return true;
    }

    /// <summary>A general who is owned already turns into souls.</summary>
    private static void Recruit(this Call c, string name)
    {
        var actor = c.Rules.Data["actor"][name];
        if (c.Player.General(name) != null)
            c.Give(Souls + name, Math.Max(1, actor.Int("tradecount")));
        else
            c.Player.Generals.Add(
                new()
                {
                    Name = name,
                    Star = Math.Max(1, actor.Int("initialstar")),
                    Equipment = [new(), new(), new()],
                    Skills = [new(), new(), new()],
                }
            );
        c.ChangedGenerals.Add(name);
    }

    // The bag as the client sees it

    public static bool IsStack(string name) =>
        !name.StartsWith(Money, StringComparison.Ordinal) && !IsOfGeneral(name) && !IsOfStable(name);

    /// <summary>Souls and tokens travel with their general.</summary>
    public static bool IsOfGeneral(string name) =>
        name.StartsWith(Souls, StringComparison.Ordinal) || name.StartsWith(Tokens, StringComparison.Ordinal);

    /// <summary>What horses eat and what calls them is counted in the stable.</summary>
    private static bool IsOfStable(string name) => IsFodder(name) || name.StartsWith(HorseSpirit, StringComparison.Ordinal);

    public static bool IsFodder(string name) => name.StartsWith(Feed, StringComparison.Ordinal);

    public static List<VelkPackageItemInfo> Bag(this Call c) =>
        [.. c.Player.Goods.Keys.Where(IsStack).Order(StringComparer.Ordinal).Select(c.Stack)];

    /// <summary>The stacks that this request changed, with what is left of them, 0 included.</summary>
    public static List<VelkPackageItemInfo> ChangedStacks(this Call c) => [.. c.ChangedGoods.Select(c.Stack)];

    public static VelkPackageItemInfo Stack(this Call c, string name)
    {
        var item = c.Rules.Item(name);
        return new()
        {
            itemId = name,
            itemType = item.Type,
            count = (int)c.Count(name),
            price = item.Price,
            rewardItems = item.Choose ? [.. item.Gives.Select(g => g.Reward)] : [],
        };
    }
}
