/*
 * Moves horses between the stable and their riders, raises ridden ones and passes their worth on
 * to the general. A horse's state lies either in Stable.Horses, where it is free, or in
 * Stable.Ridden under the general's name; Mount and Dismount carry it from one to the other.
 * Feeding and breaking through find the horse by its rider and change its state in place. The
 * requests test their conditions before they change anything, and those that need a reason for
 * refusal answer with a status number.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>A general's horse: mounted, fed and broken through, and what it adds to him.</summary>
public sealed class RidingFeature : IFeature
{
    public const string Feature = "horses";

    // The numbers of the texts that tell why not.
    private const int NotInStable = 1,
        WrongRider = 2,
        TooEarly = 3,
        NothingToUnload = 1;
    /// <summary>
    /// Lacking and NoHorse serve both feeding and breaking through. The same number means different
    /// things in the groups here, so a status can be read only together with the request it
    /// answers.
    /// </summary>
    private const int Lacking = 1,
        AtHighest = 2,
        NeedsBreak = 3,
        NoHorse = 4;
    private const int NeedsFodder = 2,
        NoMoreBreaks = 3;

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkInitHorseResp>("initHorse", (c, _) => Everything(c));
        // A horse that is ridden or unknown is not found among the free ones and gives a blank
        // detail.
        router.Map<VelkHorseDetailReq, VelkHorseDetailPB>(
            "horseDetail",
            (c, request) => Horse.Free(c, request.horseId)?.Detail() ?? new()
        );
        router.Map<VelkEquipHorseReq, VelkEquipHorseResp>("equipHorse", Equip);
        router.Map<VelkEquipHorseReq, VelkChangeHorseResp>("changeHorse", Change);
        router.Map<VelkUnloadHorseReq, VelkUnloadHorseResp>("unloadHorse", Unload);
        router.Map<VelkEatFodderReq, VelkEatFodderResp>("eatFodder", Feed);
        router.Map<VelkAutoEatFodderReq, VelkAutoEatFodderResp>("autoEatFodder", FeedMuch);
        router.Map<VelkHorseBreakupReq, VelkHorseBreakupResp>("horseBreakup", BreakThrough);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        var unlock = c.Rules.Unlock(Feature);
        main.sysInfo!.unlockHorseLevel = unlock.Level;
        main.sysInfo.unlockHorseLevelId = unlock.Stage;
    }

    /// <summary>
    /// A general without a horse adds nothing. A hurt type other than 0 makes him count as a mage
    /// for what the horse gives.
    /// </summary>
    public void Bonus(Call owner, GeneralState general, Bonus bonus) =>
        Horse
            .RiddenBy(owner, general.Name)
            ?.AddTo(bonus.Added, isMage: PlayerRecords.HurtType(owner.Rules.Data.Unit(general.Name)) != 0);

    public void Describe(Call c, GeneralState general, VelkWuJiang detail) =>
        detail.horse = Horse.RiddenBy(c, general.Name)?.Detail() ?? new();

    /// <summary>The record of a general who has been found to ride.</summary>
    public static VelkWuJiang Rider(Call c, string name) => c.Detail(c.Player.General(name)!);

    private static VelkInitHorseResp Everything(Call c) =>
        new()
        {
            fodders = Fodder.Stocks(c),
            horses = Horse.AllFree(c),
            horseConcise = HorseRefiningFeature.Stone,
            conciseMoney = c.Rules.Whole("horseRefinePrice"),
            maxLevel = Horse.MaxLevel(c),
            talentRefreshUseMat = HorseTalentFeature.Scroll,
        };

    // ---- mounting ----

    private static VelkEquipHorseResp Equip(Call c, VelkEquipHorseReq request)
    {
        // A status of 0 means nothing stands in the way, so only numbers above 0 end the request.
        if (WhyNotMount(c, request, ridesAlready: false) is > 0 and var status)
            return new() { status = status };
        Mount(c, request);
        return new() { wuJiang = Rider(c, request.wuJiang) };
    }

    private static VelkChangeHorseResp Change(Call c, VelkEquipHorseReq request)
    {
        if (WhyNotMount(c, request, ridesAlready: true) is > 0 and var status)
            return new() { status = status };
        // The old horse must come down first: Mount overwrites the rider's entry, and the old
        // horse would be lost.
        var old = Dismount(c, request.wuJiang);
        Mount(c, request);
        return new() { wuJiang = Rider(c, request.wuJiang), horse = old };
    }

    private static VelkUnloadHorseResp Unload(Call c, VelkUnloadHorseReq request)
    {
        if (Horse.RiddenBy(c, request.wuJiang) == null)
            return new() { status = NothingToUnload };
        var old = Dismount(c, request.wuJiang);
        return new() { wuJiang = Rider(c, request.wuJiang), horse = old };
    }

    /// <summary>
    /// The first reason that applies wins. Equip asks for a general without a horse and Change for
    /// one who has one; the opposite case is WrongRider.
    /// </summary>
    private static int WhyNotMount(Call c, VelkEquipHorseReq request, bool ridesAlready) =>
        !c.IsUnlocked(Feature) || c.Player.General(request.wuJiang) == null ? TooEarly
        : Horse.Free(c, request.horseId) == null ? NotInStable
        : c.Player.Stable.Ridden.ContainsKey(request.wuJiang) != ridesAlready ? WrongRider
        : 0;

    /// <summary>
    /// Call only after WhyNotMount has returned 0, since a horse that is not free would throw here.
    /// Its state leaves the free list as it gains a rider, so it is never in both places.
    /// </summary>
    private static void Mount(Call c, VelkEquipHorseReq request)
    {
        var horse = Horse.Free(c, request.horseId)!.Value.State;
        c.Player.Stable.Horses.Remove(horse);
        c.Player.Stable.Ridden[request.wuJiang] = horse;
    }

    /// <summary>
    /// The general must be riding, which the callers check beforehand; otherwise there would be no
    /// horse to put back.
    /// </summary>
    private static VelkHorseBase Dismount(Call c, string general)
    {
        c.Player.Stable.Ridden.Remove(general, out var horse);
        c.Player.Stable.Horses.Add(horse!);
        return new Horse(c, horse!).Summary();
    }

    // ---- feeding ----

    private static int WhyNotFeed(Horse horse) =>
        horse.State.Level < horse.LevelCap ? 0
        : horse.CanBreak ? NeedsBreak
        : AtHighest;

    private static VelkEatFodderResp Feed(Call c, VelkEatFodderReq request)
    {
        if (Horse.RiddenBy(c, request.wuJiang) is not { } horse)
            return new() { status = NoHorse };
        // Feeding is open only below the level cap. At the cap the answer depends on whether a
        // break is possible: NeedsBreak if so, AtHighest if not.
        if (WhyNotFeed(horse) is > 0 and var status)
            return new() { status = status };
        // An unknown fodder and one the player doesn't have get the same answer. Take runs only
        // for a known kind, so nothing is spent on a bad name.
        if (c.Rules.Data["srv_fodder"].Find(request.fodderName) is not { } fodder || !c.Take(fodder.Key, 1))
            return new() { status = Lacking };
        // Gain changes the level in place, so the old one has to be noted first to tell whether it
        // rose.
        int before = horse.State.Level;
        horse.Gain(fodder.Int("exp"));
        return new()
        {
            isLevelup = horse.State.Level > before,
            wuJiang = Rider(c, request.wuJiang),
            fodder = Fodder.Stock(c, fodder.Key),
        };
    }

    /// <summary>The plainest fodder goes first, until the next level or the cap is reached.</summary>
    private static VelkAutoEatFodderResp FeedMuch(Call c, VelkAutoEatFodderReq request)
    {
        if (Horse.RiddenBy(c, request.wuJiang) is not { } horse)
            return new() { status = NoHorse };
        if (WhyNotFeed(horse) is > 0 and var status)
            return new() { status = status };
        var kinds = Fodder.Kinds(c);
        if (!kinds.Exists(kind => c.Has(kind.Name, 1)))
            return new() { status = Lacking };
        // At level 7 with a cap of 20, the goal is 20 when the most is asked for and 8 otherwise.
        // WhyNotFeed has made sure that the level is below the cap, so the goal never lies beyond
        // it.
        int before = horse.State.Level,
            goal = request.isLevelUpMax ? horse.LevelCap : before + 1;
        foreach (var (name, exp) in kinds)
        {
            // The level is looked at again before each piece, so no fodder is eaten once the goal
            // is reached. Running out of fodder also ends the feeding, and what was eaten still
            // counts.
            while (horse.State.Level < goal && c.Has(name, 1))
            {
                c.Take(name, 1);
                horse.Gain(exp);
            }
        }
        return new()
        {
            isLevelup = horse.State.Level > before,
            wuJiang = Rider(c, request.wuJiang),
            fodders = Fodder.Stocks(c),
        };
    }

    /// <summary>It takes the weakest of the horses that may serve.</summary>
    private static VelkHorseBreakupResp BreakThrough(Call c, VelkHorseBreakupReq request)
    {
        if (Horse.RiddenBy(c, request.wuJiang) is not { } horse)
            return new() { status = NoHorse };
        // Tested before CanBreak, so a horse with no further step is told that and not sent off to
        // eat.
        if (horse.NextBreak is not { } price)
            return new() { status = NoMoreBreaks };
        if (!horse.CanBreak)
            return new() { status = NeedsFodder };
        // Only free horses of the kind the price names may serve, still at level 1 and not awake.
        // The lowest sums of aptitudes go first: if two are needed from sums of 90, 70 and 120,
        // those with 70 and 90 are spent.
        var spent = c
            .Player.Stable.Horses.Where(other => other is { Level: 1, Awake: false } && other.Name == price["horse"])
            .OrderBy(other => other.Aptitudes.Sum())
            .Take(price.Int("count"))
            .ToList();
        // Take hands over fewer horses without complaint when there are not enough, so the number
        // is checked before any is removed.
        if (spent.Count < price.Int("count"))
            return new() { status = Lacking };
        c.Player.Stable.Horses.RemoveAll(spent.Contains);
        horse.State.BreakLevel++;
        // Gain runs with nothing added, and only after BreakLevel has risen, so it works with the
        // new break level.
        horse.Gain(0);
        return new() { wuJiang = Rider(c, request.wuJiang), horses = Horse.AllFree(c) };
    }
}
