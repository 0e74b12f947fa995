/*
 * Lets generals open books of war, study them for experience and unlock further levels through
 * insight, and turns book levels into combat bonuses. Each general keeps his opened books in
 * GeneralState.Books, and a book missing there counts as unopened. Requests pass RequireBook
 * first; Study then checks, charges and rolls, and Learn raises the level until an insight falls
 * due. DueInsight alone decides whether a book is blocked, and SeekInsight pays to lift that
 * block. Describe and the replies show a book through Record.
 */
using Banners.Messages;
using ProtoBuf;
using Research = Banners.Messages.VelkBookTechResearchStatus;

namespace Banners.Server;

public sealed partial class GeneralState
{
    /// <summary>The books of war that he has opened.</summary>
    [ProtoMember(20)]
    public List<BookState> Books = [];
}

/// <summary>
/// The member numbers identify the fields in serialized data, so they must stay as they are once
/// states have been stored.
/// </summary>
[ProtoContract]
public sealed class BookState : Extensible
{
    /// <summary>
    /// Key of the book's row in srv_book. It also completes the item name of the copy that opens
    /// the book.
    /// </summary>
    [ProtoMember(1)]
    public string Kind = "";

    /// <summary>
    /// Starts at 0, where the book is open but gives no bonus yet.
    /// </summary>
    [ProtoMember(2)]
    public int Level;

    /// <summary>
    /// Progress within the current level, not a total. Learn keeps it below the cost of leaving
    /// that level and sets it to 0 at the highest level.
    /// </summary>
    [ProtoMember(3)]
    public int Exp;

    /// <summary>How many moments of insight he has had.</summary>
    [ProtoMember(4)]
    public int Insights;
}

/// <summary>Seven books of war. A general opens each with a copy, studies it with slips and money, and now and then needs insight.</summary>
public sealed class BookFeature : IFeature
{
    private const string Unlock = "books",
        Copy = "book_",
        Slips = "item_yanxi";

    public void Map(Router router)
    {
        router.Map<VelkBookTechActiveReq, VelkBookTechActivrResp>("BookTechActive", Open);
        router.Map<VelkBookTechResearchReq, VelkBookTechResearchResp>("BookTechResearch", StudyOnce);
        router.Map<VelkBookTechResearchTenReq, VelkBookTechResearchTenResp>("BookTechResearchTen", StudyOften);
        router.Map<VelkBookTechIntensifyRes, VelkBookTechIntensifyResp>("BookTechIntensify", SeekInsight);
    }

    public void Load(Call c, VelkMainPBRespExt main) => c.Open(Unlock, (level, _) => main.sysInfo!.unlockBookTechLevel = level);

    /// <summary>
    /// Adds to what bonus.Added already holds. The first five kinds have fractional steps and count
    /// as percentages: a step of 0.01 at level 7 gives 0.07, hence 7.
    /// </summary>
    public void Bonus(Call owner, GeneralState general, Bonus bonus)
    {
        var gains = bonus.Added;
        foreach (var book in general.Books)
        {
            double value = ValueOf(owner, book.Kind, book.Level);
            float percent = (float)(value * 100);
            switch (book.Kind)
            {
                case VelkBookTechType.SZBF:
                    gains.BlowPercent += percent;
                    break;
                case VelkBookTechType.BSESSJ:
                    gains.SkillPercent += percent;
                    break;
                case VelkBookTechType.TPYS:
                    gains.BlowCritPercent += percent;
                    break;
                case VelkBookTechType.SLLT:
                    gains.SkillCritPercent += percent;
                    break;
                case VelkBookTechType.QNS:
                    gains.LifePercent += percent;
                    break;
                // The two defense books add flat points instead, cut down to whole numbers: 37.5
                // adds 37.
                case VelkBookTechType.MDXS:
                    gains.PhyDefense += (int)value;
                    break;
                case VelkBookTechType.YJ:
                    gains.MagDefense += (int)value;
                    break;
            }
        }
    }

    /// <summary>
    /// Lists each book in the rules, opened or not, so the client can also show those still to be
    /// opened.
    /// </summary>
    public void Describe(Call owner, GeneralState general, VelkWuJiang detail) =>
        detail.bookTechs = [.. owner.Rules.Data["srv_book"].Rows.Select(row => Record(owner, row.Key, BookOf(general, row.Key)))];

    private static VelkBookTechActivrResp Open(Call c, VelkBookTechActiveReq request)
    {
        string kind = RequireBook(c, request.techType);
        var general = c.Player.General(request.wuJiangName);
        // The copy is taken within the last test, so it is spent only when the general exists and
        // has not opened this book yet.
        int status =
            general == null ? VelkBookTechActiveStatus.NotWuJiang
            : BookOf(general, kind) != null ? VelkBookTechActiveStatus.IsActive
            : !c.Take(Copy + kind, 1) ? VelkBookTechActiveStatus.HaveNoBook
            : VelkBookTechActiveStatus.Success;
        if (status == VelkBookTechActiveStatus.Success)
            general!.Books.Add(new() { Kind = kind });
        // The book is looked up again so that one added just now appears as active. For an unknown
        // general the lookup gives null and the record shows an unopened book.
        return new()
        {
            status = status,
            bookTech = Record(c, kind, BookOf(general, kind)),
            bookItem = c.Stack(Copy + kind),
        };
    }

    private static VelkBookTechResearchResp StudyOnce(Call c, VelkBookTechResearchReq request)
    {
        var result = Study(c, request);
        return new()
        {
            status = result.status,
            multiple = result.multiple,
            addExp = result.addExp,
            cost = result.cost,
            wuJiang = DetailOf(c, request.wuJiangName),
            playerInfo = c.PlayerInfo(),
        };
    }

    /// <summary>The first refusal is the last result.</summary>
    private static VelkBookTechResearchTenResp StudyOften(Call c, VelkBookTechResearchTenReq request)
    {
        var each = request.req ?? throw new GameError(GameError.Unreadable);
        List<VelkBookTechResearchResult> results = [];
        // Each round pays and rolls for itself. With count 10, enough money and four slips, the
        // reply holds four paid results and a fifth with NoCount.
        do results.Add(Study(c, each));
        while (results.Count < request.count && results[^1].status is Research.AddExp or Research.LevelUp);
        return new()
        {
            results = results,
            wuJiang = DetailOf(c, each.wuJiangName),
            playerInfo = c.PlayerInfo(),
            packageItems = c.ChangedStacks(),
        };
    }

    /// <summary>
    /// One attempt at studying, shared by the single and the repeated request. Rule refusals come
    /// back as a status and cost nothing, while an unknown book or an unknown way to pay throws.
    /// </summary>
    private static VelkBookTechResearchResult Study(Call c, VelkBookTechResearchReq request)
    {
        string kind = RequireBook(c, request.techType);
        var (price, exp) = request.reserarchType switch
        {
            VelkBookTechResearchType.Silver => (
                new Goods(Purse.Silver, c.Rules.Whole("bookSilver")),
                c.Rules.Whole("bookSilverExp")
            ),
            VelkBookTechResearchType.Glod => (new Goods(Purse.Gold, c.Rules.Whole("bookGold")), c.Rules.Whole("bookGoldExp")),
            _ => throw new GameError(GameError.CannotUse),
        };
        var general = c.Player.General(request.wuJiangName);
        var book = BookOf(general, kind);
        // The order decides which reason the player sees and also guards the code: general and
        // book are known to exist before the book's level is read. Slips and money are both
        // checked before either is taken.
        int? refusal =
            general == null ? Research.NotWuJiang
            : book == null ? Research.NotActive
            : book.Level >= MaxLevel(c) ? Research.MaxTechLevel
            : DueInsight(c, book) != null ? Research.NeedBreakUp
            : !c.Has(Slips, 1) ? Research.NoCount
            : !c.Has(price) ? Research.MoneyNotEnough
            : null;
        if (refusal is { } status)
            return new() { status = status };

        c.Take(price, new Goods(Slips, 1));
        // The level is remembered before Learn changes it, since the status below compares the
        // two.
        int multiple = Luck(c),
            before = book!.Level;
        Learn(c, book, exp * multiple);
        c.Achieved(Deed.BookLevel, book.Level);
        // addExp reports the full rolled amount, even where Learn cuts some of it off. The
        // multiple raises the experience but not the cost.
        return new()
        {
            status = book.Level > before ? Research.LevelUp : Research.AddExp,
            multiple = multiple,
            addExp = exp * multiple,
            cost = (int)price.Count,
        };
    }

    /// <summary>
    /// The two chances are stacked on one roll. With 0.1 for fivefold and 0.2 for twice, a roll of
    /// 0.05 gives 5, 0.25 gives 2 and 0.6 gives 1.
    /// </summary>
    private static int Luck(Call c)
    {
        double roll = c.Random.NextDouble(),
            fivefold = c.Rules.Number("bookFivefoldChance");
        return roll < fivefold ? 5
            : roll < fivefold + c.Rules.Number("bookTwiceChance") ? 2
            : 1;
    }

    /// <summary>Where insight is due the bar fills no further than its end.</summary>
    private static void Learn(Call c, BookState book, int exp)
    {
        book.Exp += exp;
        // Insight is tested again at each level, so a large gain cannot jump past a level that
        // needs it.
        while (book.Level < MaxLevel(c) && DueInsight(c, book) == null && book.Exp >= ExpToLeave(c, book.Level))
            book.Exp -= ExpToLeave(c, book.Level++);
        // With a step of 100 and insight due at level 3, a level 2 book with 750 experience pays
        // 300, reaches level 3 and stops. The remaining 450 is cut to 399, one short of the 400
        // needed to leave.
        book.Exp = book.Level >= MaxLevel(c) ? 0 : Math.Min(book.Exp, ExpToLeave(c, book.Level) - 1);
    }

    private static VelkBookTechIntensifyResp SeekInsight(Call c, VelkBookTechIntensifyRes request)
    {
        string kind = RequireBook(c, request.bookType);
        var general = c.Owned(request.wujiangName);
        var book = BookOf(general, kind);
        // The level in the request must match the book's current one, and payment comes last, so a
        // mismatch or an insight that isn't due costs nothing.
        bool found = book?.Level == request.level && DueInsight(c, book) is { } price && c.Take(price);
        // Only the block is lifted: level and experience stay, and the next study carries the book
        // onward.
        if (found)
            book!.Insights++;
        return new()
        {
            status = found,
            wuJiang = c.Detail(general),
            playerInfo = c.PlayerInfo(),
            packageItems = c.ChangedStacks(),
        };
    }

    /// <summary>
    /// Throws when the feature is locked or srv_book has no such row, so callers can use the
    /// returned key without further checks.
    /// </summary>
    private static string RequireBook(Call c, string kind)
    {
        Call.Require(c.IsUnlocked(Unlock), GameError.Locked);
        return c.Rules.Data["srv_book"].Find(kind)?.Key ?? throw new GameError(GameError.NoItem);
    }

    private static BookState? BookOf(GeneralState? general, string kind) => general?.Books.Find(book => book.Kind == kind);

    /// <summary>
    /// Null for a general the player doesn't own, because a study request reports that case as a
    /// status and still needs a reply.
    /// </summary>
    private static VelkWuJiang? DetailOf(Call c, string name) => c.Player.General(name) is { } general ? c.Detail(general) : null;

    private static int MaxLevel(Call c) => c.Rules.Whole("bookLevels");

    /// <summary>
    /// Grows by one step per level: with a step of 100, leaving levels 0, 1 and 2 costs 100, 200
    /// and 300.
    /// </summary>
    private static int ExpToLeave(Call c, int level) => c.Rules.Whole("bookExpStep") * (level + 1);

    // Rounded, so that seven hundredths are 7 % and not a trace more.
    private static double ValueOf(Call c, string kind, int level) =>
        Math.Round(level * (c.Rules.Data["srv_book"].Find(kind)?.Number("step") ?? 0), 6);

    /// <summary>Its price, while the book waits for it.</summary>
    private static List<Goods>? DueInsight(Call c, BookState book) =>
        c.Rules.Data["srv_insight"].Find($"{book.Insights + 1}") is { } next && book.Level >= next.Int("level")
            ? next.GoodsIn("price")
            : null;

    /// <summary>
    /// An unopened book is shown as a blank one at level 0, with isActive telling the two apart.
    /// </summary>
    private static VelkBookTech Record(Call c, string kind, BookState? opened)
    {
        var book = opened ?? new();
        var insight = DueInsight(c, book);
        return new()
        {
            techType = kind,
            isActive = opened != null,
            level = book.Level,
            maxLevel = MaxLevel(c),
            exp = book.Exp,
            needExp = ExpToLeave(c, book.Level),
            addVal = ValueOf(c, kind, book.Level),
            nextAddVal = ValueOf(c, kind, book.Level + 1),
            researchSilver = c.Rules.Whole("bookSilver"),
            researchGold = c.Rules.Whole("bookGold"),
            researchMat = Slips,
            breaklevel = book.Insights,
            isBreakUp = insight != null,
            breakUpMats =
                insight?.ConvertAll(part => new VelkUseMaterial { name = part.Name, needCount = (int)part.Count }) ?? [],
        };
    }
}
