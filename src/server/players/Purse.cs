using Banners.Messages;

namespace Banners.Server;

/// <summary>What a player owns and how it grows and shrinks. Everything is counted under the name that rewards and prices use.</summary>
public static class Purse
{
    public const string Gold = "money_gold",
        Silver = "money_silver",
        Stamina = "money_tili",
        PlayerExp = "exp_player",
        VipPoints = "exp_vip";

    /// <summary>Before the name of a horse: its spirit, from which it is called.</summary>
    public const string HorseSpirit = "chip_";

    /// <summary>Before the name of a general.</summary>
    public const string Souls = "soul_",
        Tokens = "jiangling_";
    private const string General = "wujiang_",
        Money = "money_",
        Feed = "forage";
    private const long MostSilver = 9_000_000_000_000;

    public static long Count(this Call c, string name) =>
        name == Stamina ? c.StaminaNow() : c.Player.Goods.GetValueOrDefault(name);

    public static int SoulsOf(this PlayerState player, string general) => (int)player.Goods.GetValueOrDefault(Souls + general);

    public static int TokensOf(this PlayerState player, string general) => (int)player.Goods.GetValueOrDefault(Tokens + general);

    // Rewards

    public static void Give(this Call c, IEnumerable<Goods> goods)
    {
        foreach (var (name, count) in goods)
            c.Give(name, count);
    }

    /// <exception cref="InvalidDataException">No table knows the name.</exception>
    public static void Give(this Call c, string name, long count)
    {
        if (count <= 0)
            return;
        bool isSouls = name.StartsWith(General, StringComparison.Ordinal) && c.Player.General(name) != null;
        c.Given.Add(isSouls ? c.SoulsFor(name) * count : new(name, count));
        c.Add(name, count);
    }

    /// <summary>For what comes with a reward and is told apart from it: that of a new level, or the souls of a general who is there already.</summary>
    internal static void Add(this Call c, string name, long count)
    {
        if (name == PlayerExp)
            c.GainExp(count);
        else if (name == VipPoints)
            Cap.Add(ref c.Player.Shop.VipPoints, count);
        else if (!c.Rules.Knows(name))
            throw new InvalidDataException($"Nothing is called \"{name}\".");
        else if (name.StartsWith(General, StringComparison.Ordinal))
            c.Recruit(name, count);
        else if (!c.Realm.Features.Any(feature => feature.Receive(c, new(name, count))))
            c.Change(name, count);
    }

    /// <summary>A general who is owned already turns into souls.</summary>
    private static void Recruit(this Call c, string name, long count)
    {
        if (c.Player.General(name) == null)
        {
            c.Player.Generals.Add(GeneralState.New(name, Math.Max(1, c.Rules.Data["actor"][name].Int("initialstar"))));
            count--;
        }
        var souls = c.SoulsFor(name) * count;
        if (count > 0)
            c.Add(souls.Name, souls.Count);
        c.ChangedGenerals.Add(name);
    }

    private static Goods SoulsFor(this Call c, string general) =>
        new(Souls + general, Math.Max(1, c.Rules.Data["actor"][general].Int("tradecount")));

    // Prices

    /// <summary>Whether the player could pay all of it.</summary>
    public static bool Has(this Call c, params IReadOnlyList<Goods> price) =>
        price.All(part => part.Count >= 0) && Goods.Sum(price).TrueForAll(part => c.Count(part.Name) >= part.Count);

    public static bool Has(this Call c, string name, long count) => c.Has(new Goods(name, count));

    /// <summary>Takes the whole price, or nothing and answers false. It is the last condition of a purchase.</summary>
    /// <exception cref="InvalidOperationException">
    /// The price can't be paid although the request has taken another: the player would lose the first for nothing.
    /// Name all parts in one price; in a loop ask <see cref="Has(Call, IReadOnlyList{Goods})"/> first.
    /// </exception>
    public static bool Take(this Call c, params IReadOnlyList<Goods> price)
    {
        if (!c.Stake(price))
            return false;
        c.Did(Deed.GoldSpent, price.Where(part => part.Name == Gold).Sum(part => part.Count));
        return true;
    }

    public static bool Take(this Call c, string name, long count) => c.Take(new Goods(name, count));

    /// <summary>Takes a price whose gold does not count as spent, since the player gets it back.</summary>
    public static bool Stake(this Call c, params IReadOnlyList<Goods> price)
    {
        if (!c.Has(price))
            return c.Taken.Count > 0
                ? throw new InvalidOperationException($"A price was taken in parts: {string.Join(", ", price)} is missing.")
                : false;
        foreach (var (name, count) in price.Where(part => part.Count > 0))
        {
            c.Change(name, -count);
            c.Taken.Add(new(name, count));
        }
        return true;
    }

    private static void Change(this Call c, string name, long by)
    {
        if (name == Stamina)
        {
            c.Player.Stamina.Add(c.Now, c.StaminaRule(), by);
            return;
        }
        long count = Math.Min(Cap.Sum(c.Count(name), by), name == Silver ? MostSilver : Cap.Most);
        if (count == 0)
            c.Player.Goods.Remove(name);
        else
            c.Player.Goods[name] = count;
        if (IsOfGeneral(name))
            c.ChangedGenerals.Add(name[(name.IndexOf('_') + 1)..]);
        else if (IsStack(name))
            c.ChangedGoods.Add(name);
    }

    public static int StaminaNow(this Call c) => c.Player.Stamina.At(c.Now, c.StaminaRule());

    public static Refill StaminaRule(this Call c) =>
        new(c.Rules.Level(c.Player.Level).MaxStamina, c.Rules.Whole("staminaStep") * 1000L);

    public static Refill SkillPointRule(this Call c) =>
        new(c.Rules.Whole("maxSkillPoints"), c.Rules.Whole("skillPointStep") * 1000L);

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
