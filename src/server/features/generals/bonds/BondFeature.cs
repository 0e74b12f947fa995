/*
 * Leads a general from gifts to the oath and on through the levels after it. Gifts fill his
 * favour, Swear sets the level to 1 once it is full, and from then on gifts, talks, wine and tea
 * all bring experience through Warm. Requests find their general with Owned or Sworn, which throw
 * when the feature is locked or he doesn't qualify. Daily limits are kept by Attempts, told apart
 * by their keys. Bonus, FightRate and Describe only read the state that results.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>Gifts, the oath, and the days that a player spends with those who have sworn it.</summary>
public sealed class BondFeature : IFeature
{
    private const int Stars = 7,
        Claimable = 1,
        Claimed = 2;

    public void Map(Router router)
    {
        router.Map<VelkWuJiangReq, InitGiftResp>("initPackageInfo", Gifts);
        router.Map<UseGiftReq, UseGiftResp>("useJieYiGift", Give);
        router.Map<VelkWuJiangReq, SwornResp>("jieYi", Swear);
        router.Map<VelkWuJiangReq, InitSwornResp>("enterHongYanJieYi", Enter);
        router.Map<VelkWuJiangReq, SwornTalkResp>("jieYiTalk", Talk);
        router.Map<SwornDrinkOrSleepReq, SwornDrinkOrSleepResp>("jieYiDrinkOrSleep", Drink);
        router.Map<BiographyReq, BiographyResp>("biographyRewards", Claim);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        var info = main.sysInfo!;
        c.Open(Bonds.Feature, (level, stage) => (info.unlockSwornLevel, info.unlockSwornLevelId) = (level, stage));
        info.swornStarPercent = c.StarPercent();
    }

    /// <summary>
    /// Percent to fraction: sworn generals of 5 and 3 stars at 2 percent a star make 16 percent,
    /// answered as 0.16.
    /// </summary>
    public float FightRate(Call owner) => owner.ArmyPercent() / 100;

    public void Bonus(Call owner, GeneralState general, Bonus bonus)
    {
        // The share from all oaths goes to this general even if he has sworn none himself. The
        // gains below are his own, and there are none before his oath.
        float army = owner.ArmyPercent();
        bonus.Rated.LifePercent += army;
        bonus.Rated.AttackPercent += army;
        foreach (var gain in owner.Gains(general))
        {
            // Cuts the fraction off, 12.8 to 12, which suits the flat values. The two crit
            // percentages below use addValue itself, since it is a fraction there: 0.015 becomes
            // 1.5 percent.
            int whole = (int)gain.addValue;
            switch (gain.type)
            {
                case BondGain.Life:
                    bonus.Added.Life += whole;
                    break;
                // Gains has already changed the type for a mage; both kinds end in the same attack
                // value.
                case BondGain.Attack or BondGain.MagicAttack:
                    bonus.Added.Attack += whole;
                    break;
                case BondGain.PhyDefense:
                    bonus.Added.PhyDefense += whole;
                    break;
                case BondGain.MagDefense:
                    bonus.Added.MagDefense += whole;
                    break;
                case BondGain.Crit:
                    bonus.Added.Crit += whole;
                    break;
                case BondGain.BlowCrit:
                    bonus.Added.BlowCritPercent += gain.addValue * 100;
                    break;
                case BondGain.SkillCrit:
                    bonus.Added.SkillCritPercent += gain.addValue * 100;
                    break;
                // A new type in srv_bondgain needs a case above, or the bonus of a general whose
                // level has passed that row's "above" can't be worked out.
                default:
                    throw new InvalidDataException($"No bond raises a value of type {gain.type}.");
            }
        }
    }

    public void Describe(Call owner, GeneralState general, VelkWuJiang detail)
    {
        var bond = general.Bond;
        var gifts = GiftsToday(owner, general);
        detail.favorInfo = new()
        {
            sex = (int)(owner.IsWoman(general) ? VelkSex.Woman : VelkSex.Man),
            curDegree = bond.Favour,
            maxDegree = owner.Rules.Whole("fullFavour"),
            isSworn = bond.IsSworn,
            curGiftCount = gifts.Used,
            maxGiftCount = gifts.PerDay,
        };
        // Before the oath swornInfo stays unset, and neither cups nor chapters are looked up.
        if (!bond.IsSworn)
            return;
        var cups = Cups(owner, general);
        detail.favorInfo.swornInfo = new()
        {
            curSwornLevel = bond.Level,
            maxSwornLevel = owner.Rules.Whole("bondLevels"),
            curSwornExp = bond.Exp,
            nextSwornExp = owner.ExpToLeave(bond.Level),
            addProperties = [.. owner.Gains(general)],
            curDailyDrinkOrSleepCount = cups.Used,
            maxDailyDrinkOrSleepCount = cups.PerDay,
            biographies = [.. Chapters(owner, general)],
            prefer = new Tastes(owner, general).Known(),
        };
    }

    /// <summary>
    /// The name in the key gives each general his own count for the day.
    /// </summary>
    private static Attempts GiftsToday(Call c, GeneralState general) =>
        new(c, $"gifts/{general.Name}", c.Rules.Whole("giftsBeforeOath"));

    /// <summary>
    /// No name in the key, so all generals draw on the same talks. The object is built anew at each
    /// call, and the callers rely on a later one seeing what an earlier one used.
    /// </summary>
    private static Attempts Talks(Call c) => new(c, "bondtalks", c.Rules.Whole("bondTalks"));

    /// <summary>Wine with each brother; the hours for tea are shared by all the ladies.</summary>
    private static Attempts Cups(Call c, GeneralState general) =>
        c.IsWoman(general)
            ? new(c, "teas", c.Rules.Whole("bondTeas"))
            : new(c, $"drinks/{general.Name}", c.Rules.Whole("bondDrinks"));

    /// <summary>
    /// A chapter's id is its row's position counted from 1, and that id is what Bond.Chapters
    /// saves. Moving rows or inserting one before others would therefore shift which chapters count
    /// as claimed. Claimed is tested before the level, so a chapter can't become claimable again.
    /// </summary>
    private static IEnumerable<BiographyInfo> Chapters(Call c, GeneralState general) =>
        c
            .Rules.Data["srv_bondchapter"]
            .Rows.Select(
                (row, index) =>
                    new BiographyInfo
                    {
                        id = index + 1,
                        status =
                            general.Bond.Chapters.Contains(index + 1) ? Claimed
                            : general.Bond.Level >= row.Int("level") ? Claimable
                            : 0,
                        rewards =
                        [
                            new Goods(Purse.Gold, row.Int("gold")).Reward,
                            new Goods(Purse.Souls + general.Name, row.Int("souls")).Reward,
                        ],
                    }
            );

    private static GeneralState Owned(Call c, string name)
    {
        Call.Require(c.IsUnlocked(Bonds.Feature), GameError.Locked);
        return c.Player.General(name) ?? throw new GameError(GameError.CannotUse);
    }

    /// <summary>
    /// Answers a general who hasn't sworn with the same error as one whom the player doesn't own.
    /// </summary>
    private static GeneralState Sworn(Call c, string name) =>
        Owned(c, name) is { Bond.IsSworn: true } general ? general : throw new GameError(GameError.CannotUse);

    // Gifts

    private static InitGiftResp Gifts(Call c, VelkWuJiangReq request)
    {
        var tastes = new Tastes(c, Owned(c, request.wuJiangName));
        var held = c.Rules.Data["giftItem"].Rows.Where(row => c.Count(row.Key) > 0);
        return new()
        {
            success = true,
            gifts = [.. held.Select(row => tastes.Stack(row.Key))],
            rates = Tastes.Rates(c),
        };
    }

    private static UseGiftResp Give(Call c, UseGiftReq request)
    {
        var general = Owned(c, request.wujName);
        var (bond, gift) = (general.Bond, request.itemId);
        var today = GiftsToday(c, general);
        // Before the oath the day's gifts limit him as well as the stock; after it only the stock
        // does.
        long most = bond.IsSworn ? c.Count(gift) : Math.Min(c.Count(gift), today.Left);
        int lack = c.Lack(bond);
        // A request that can't be met gets an empty answer instead of an error. The test of lack
        // stands before anything is taken, so a general who is full uses up no gift.
        if (c.Rules.Data["giftItem"].Find(gift) == null || request.count < 1 || request.count > most || lack <= 0)
            return new();

        // He takes no more than he has room for.
        var tastes = new Tastes(c, general);
        // Looks for the smallest count that fills the lack. With gifts worth 30 and a lack of 70,
        // a request for 5 stops at 3, as 60 is too little and 90 is enough. The worth is asked for
        // the whole count because it is rounded once, after multiplying. If it never reaches the
        // lack, the requested count ends the loop.
        int count = 1;
        while (count < request.count && tastes.Worth(gift, count) < lack)
            count++;
        // Before the oath the gifts are the price of the attempts, so both go through one call. On
        // a refusal the bond is left as it was.
        if (!(bond.IsSworn ? c.Take(gift, count) : today.Use(count, new Goods(gift, count))))
            return new();
        // May be less than the worth: in the example of 3 gifts Warm grants 70 of the 90 points.
        int gained = c.Warm(general, tastes.Worth(gift, count));
        // Noted before the answer is built, so that Stack and Detail already show how he took this
        // gift.
        if (!bond.Tried.Contains(gift))
            bond.Tried.Add(gift);
        return new()
        {
            success = true,
            useCount = count,
            gained = gained,
            giftItem = tastes.Stack(gift),
            detail = c.Detail(general),
        };
    }

    // The oath, and after it

    private static SwornResp Swear(Call c, VelkWuJiangReq request)
    {
        var general = Owned(c, request.wuJiangName);
        // Before the oath Lack measures favour, so 0 or less means that it is full.
        Call.Require(!general.Bond.IsSworn && c.Lack(general.Bond) <= 0, GameError.CannotUse);
        // A level above 0 is what makes him sworn. From here on Lack and Warm deal in experience,
        // and Favour stays as it is.
        general.Bond.Level = 1;
        c.Did(Deed.Oath);
        // Both values are read after the level is set and so include this oath.
        return new() { detail = c.Detail(general), fightRate = c.FightRate() };
    }

    private static InitSwornResp Enter(Call c, VelkWuJiangReq request)
    {
        var general = Sworn(c, request.wuJiangName);
        // The sworn generals of the same sex, the one entered among them.
        var others = c.Player.Generals.Where(other => other.Bond.IsSworn && c.IsWoman(other) == c.IsWoman(general));
        // The buffs are fractions for 1 to 7 stars: at 2 percent a star they run from 0.02 to
        // 0.14.
        return new()
        {
            success = true,
            detail = c.Detail(general),
            wujNames = [.. others.Select(other => other.Name)],
            buffs = [.. Enumerable.Range(1, Stars).Select(star => star * c.StarPercent() / 100)],
            curDailyTalkCount = Talks(c).Used,
            maxDailyTalkCount = Talks(c).PerDay,
            drinkOrSleepPrice = c.IsWoman(general) ? 0 : c.Rules.Whole("bondDrinkPrice"),
        };
    }

    private static SwornTalkResp Talk(Call c, VelkWuJiangReq request)
    {
        var general = Sworn(c, request.wuJiangName);
        // Comes before the talk is used, so a general at the last level costs none.
        Call.Require(c.Lack(general.Bond) > 0, GameError.CannotUse);
        Call.Require(Talks(c).Use(), GameError.NoAttempts);
        int gained = c.Warm(general, c.Rules.Whole("bondTalkExp"));
        return new()
        {
            val = gained,
            detail = c.Detail(general),
            curDailyTalkCount = Talks(c).Used,
            maxDailyTalkCount = Talks(c).PerDay,
        };
    }

    private static SwornDrinkOrSleepResp Drink(Call c, SwornDrinkOrSleepReq request)
    {
        var general = Sworn(c, request.wujName);
        bool isTea = c.IsWoman(general);
        int lack = c.Lack(general.Bond),
            each = c.Rules.Whole(isTea ? "bondTeaExp" : "bondDrinkExp");
        Call.Require(lack > 0 && request.count > 0, GameError.CannotUse);
        // Tests the number asked for, not the smaller one that may be poured: a request for 10
        // with 5 left fails even if 3 would fill him.
        Call.Require(request.count <= Cups(c, general).Left, GameError.NoAttempts);

        // Cups beyond the last level are not poured.
        int count = Math.Min(request.count, (lack + each - 1) / each);
        // The count above is rounded up: a lack of 250 at 100 a cup makes 3 cups. Only those are
        // paid for and counted, and tea costs nothing.
        var price = new Goods(Purse.Gold, isTea ? 0 : c.Rules.Whole("bondDrinkPrice")) * count;
        Call.Require(Cups(c, general).Use(count, price), GameError.CannotUse);
        // Warm cuts off what the last cup brings too much, here 300 points to 250.
        int gained = c.Warm(general, each * count);
        return new()
        {
            val = gained,
            detail = c.Detail(general),
            playerInfo = c.PlayerInfo(),
        };
    }

    private static BiographyResp Claim(Call c, BiographyReq request)
    {
        var general = Sworn(c, request.wuJiangName);
        var chapter =
            Chapters(c, general).FirstOrDefault(chapter => chapter.id == request.id && chapter.status == Claimable)
            ?? throw new GameError(GameError.CannotUse);
        // Saved so that a second request finds the chapter claimed and no longer matches the
        // search above.
        general.Bond.Chapters.Add(chapter.id);
        c.Give(chapter.rewards.Select(reward => new Goods(reward.itemName, reward.count)));
        return new()
        {
            rewards = chapter.rewards,
            detail = c.Detail(general),
            playerInfo = c.PlayerInfo(),
            items = c.ChangedStacks(),
            infos = c.ChangedSummaries(),
        };
    }
}
