using System.Text.RegularExpressions;

namespace Banners.Game.Players;

/// <summary>Things that serve one purpose, counted together: potions by their experience, the souls of all generals by the piece.</summary>
/// <param name="Needed">What his team takes in a day, once all is open.</param>
/// <param name="Sizes">What the grades 1, 2 … count, where the name ends with one.</param>
internal sealed record Good(string Name, string Pattern, int Needed = 0, params int[] Sizes)
{
    public static readonly Good Silver = new("silver", "money_silver", 380_000),
        Gold = new("gold", "money_gold", 600),
        Medals = new("war medals", "money_jg", 50);

    private static readonly Good[] named =
    [
        new("stamina", "money_tili", 300),
        Gold,
        Silver,
        Medals,
        new("sweep orders", "item_xiaohao_saodangling", 42),
        new("souls", "soul_.*", 40),
        new("potions", @"item_xiaohao_jingyan_\d", 35_000, 60, 300, 1200, 5000, 20_000),
        .. Enumerable.Range(1, 5).Select(grade => new Good($"materials {grade}", $"item_cailiao_(tie|jia|yu){grade}")),
        new("skill books", "skill_.*", 7),
        new("kills", @"item_xiaohao_zhanqian_\d", 1000, 50, 200, 1000),
        new("fodder", @"forage\d", 5000, 20, 100, 500, 2500),
        new("horse spirits", "chip_.*", 15),
        new("refining stones", "item_horse_xilianshi", 5),
        new("talent scrolls", "item_horse_juanzhou", 2),
        new("slips", "item_yanxi", 40),
        new("books of war", "book_.*", 2),
        new("stratagem shards", "wiseskillChip_.*"),
        new("stratagem pages", @"item_moulue_\d", 500, 10, 50, 250),
        new("pills", @"item_danyao_\d", 3000, 50, 200, 100),
        new("quenching", @"item_cuilian_\d", 1500, 100, 300, 1000),
        new("generals' tokens", "jiangling_.*", 50),
        new("gifts", "gift_.*"),
    ];

    private readonly Regex names = new($"^({Pattern})$");

    /// <summary>All that he has ever had; what has no purpose in common with others stands alone.</summary>
    public static List<Good> In(IEnumerable<DiaryPage> month)
    {
        var items = month.SelectMany(day => day.Flows).Select(flow => flow.Good).Distinct().Order(StringComparer.Ordinal);
        return
        [
            .. named,
            .. items.Where(item => !named.Any(good => good.names.IsMatch(item))).Select(item => new Good(item, item)),
        ];
    }

    public long Gained(DiaryPage day) => day.Flows.Where(flow => flow.Count > 0).Sum(Worth);

    public long Spent(DiaryPage day) => -day.Flows.Where(flow => flow.Count < 0).Sum(Worth);

    public long Held(DiaryPage day) => day.Stock.Sum(stack => Worth(stack.Key, stack.Value));

    public long Pieces(DiaryPage day) => day.Stock.Where(stack => names.IsMatch(stack.Key)).Sum(stack => stack.Value);

    private long Worth(Flow flow) => Worth(flow.Good, flow.Count);

    private long Worth(string item, long count) =>
        !names.IsMatch(item) ? 0
        : Sizes.Length == 0 ? count
        : count * Sizes[item[^1] - '1'];
}
