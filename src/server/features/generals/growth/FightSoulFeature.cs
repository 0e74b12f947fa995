/*
 * Moves fight souls between the player's bag and the generals' slots, feeds the worn ones, and
 * adds their gains to a general's values. PutOn and TakeOff carry a soul from one list to the
 * other. The three ways of feeding go through Feed, which checks the soul and measures the
 * outcome, while each caller passes in what is eaten. TakeOff and EatOne note souls in
 * c.ChangedSouls, from which several replies are built, so the changes have to be made before the
 * reply.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>Fight souls are worn in five slots and fed with each other. Each lies either in the bag or with one general.</summary>
public sealed class FightSoulFeature : IFeature
{
    public void Map(Router router)
    {
        router.Map<VelkEquipFightSoulReq, VelkEquipFightSoulResp>("EquipFightSoul", Equip);
        router.Map<VelkUnloadFightSoulReq, VelkEquipFightSoulResp>("UnloadFightSoul", Unload);
        router.Map<VelkEquipFightSoulOneReq, VelkEquipFightSoulOneResp>("EquipFightSoulOne", EquipBest);
        router.Map<VelkUnloadFightSoulOneReq, VelkUnloadFightSoulOneResp>("UnloadFightSoulOne", UnloadAll);
        router.Map<VelkEatFightSoulReq, VelkEatFightSoulResp>("EatFightSoul", FeedSouls);
        router.Map<VelkEatFightSoulExpReq, VelkEatFightSoulExpResp>("EatFightSoulExp", FeedEssence);
        router.Map<VelkAutoEatFightSoulExpReq, VelkAutoEatFightSoulExpResp>("autoEatFightSoulExp", FeedToNextLevel);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        main.fightSouls = Bag(c).ConvertAll(c.SoulItem);
        var info = main.sysInfo!;
        info.fightSoulMaxLevel = c.LastSoulLevel();
        info.maxFightSoulNum = c.Rules.Whole("mostSouls");
        // The message has five fixed fields, so srv_soulslot needs at least five rows, and their
        // order gives the slot numbers.
        var slots = SlotLevels(c);
        info.fightSoul0Level = slots[0];
        info.fightSoul1Level = slots[1];
        info.fightSoul2Level = slots[2];
        info.fightSoul3Level = slots[3];
        info.fightSoul4Level = slots[4];
        c.Open("fightsouls", (level, stage) => (info.unlockFightSoulLevel, info.unlockFightSoulLevelId) = (level, stage));
    }

    public void Bonus(Call owner, GeneralState general, Bonus bonus)
    {
        var added = bonus.Added;
        foreach (var soul in general.Souls)
        {
            // Crit, dodge and hit are whole numbers, so the casts below cut off the fraction of
            // each soul: 12.7 adds 12. The two percentages keep theirs.
            float gain = owner.Gain(soul);
            switch (soul.Type)
            {
                case FightSoulType.FightSoulType_Jin:
                    added.Crit += (int)gain;
                    break;
                case FightSoulType.FightSoulType_Mu:
                    added.LifePercent += gain;
                    break;
                case FightSoulType.FightSoulType_Shui:
                    added.Dodge += (int)gain;
                    break;
                case FightSoulType.FightSoulType_Huo:
                    added.AttackPercent += gain;
                    break;
                case FightSoulType.FightSoulType_Tu:
                    added.Hit += (int)gain;
                    break;
            }
        }
    }

    public void Describe(Call c, GeneralState general, VelkWuJiang detail) =>
        detail.fightSouls = general.Souls.ConvertAll(c.SoulSlot);

    public bool Receive(Call c, Goods goods)
    {
        // False leaves goods of any other name untouched, for the caller to deal with.
        if (!goods.Name.StartsWith(FightSouls.Prefix, StringComparison.Ordinal))
            return false;
        c.AddSouls(goods.Name, goods.Count);
        return true;
    }

    private static List<Soul> Bag(Call c) => c.Player.SoulBag.Souls;

    private static List<int> SlotLevels(Call c) => [.. c.Rules.Data["srv_soulslot"].Rows.Select(slot => slot.Int("level"))];

    /// <summary>
    /// A row's index is the slot's number. With row levels 10, 20 and 30, a player of level 25 has
    /// slots 0 and 1. While the feature is locked the list is empty, which makes Equip refuse and
    /// leaves EquipBest nothing to choose.
    /// </summary>
    private static List<int> OpenSlots(Call c) =>
        c.IsUnlocked("fightsouls")
            ? [.. SlotLevels(c).Index().Where(slot => slot.Item <= c.Player.Level).Select(slot => slot.Index)]
            : [];

    private static Soul? Worn(GeneralState general, int slot) => general.Souls.Find(soul => soul.Slot == slot);

    /// <summary>
    /// Looks only in the bag, so a soul that some general wears is not found, and essence is passed
    /// over because it cannot be worn.
    /// </summary>
    private static Soul? Loose(Call c, int id) => Bag(c).Find(soul => soul.Id == id && !soul.IsEssence);

    // Wearing

    private static void PutOn(Call c, GeneralState general, Soul soul, int slot)
    {
        // The replaced soul enters the bag as the new one leaves it, so the number of loose souls
        // does not grow and the bag's limit needs no test here.
        if (Worn(general, slot) is { } old)
            TakeOff(c, general, old);
        Bag(c).Remove(soul);
        soul.Slot = slot;
        general.Souls.Add(soul);
    }

    /// <summary>
    /// Slot keeps its old number in the bag. It counts only while a general wears the soul, and
    /// PutOn sets it anew.
    /// </summary>
    private static void TakeOff(Call c, GeneralState general, Soul soul)
    {
        general.Souls.Remove(soul);
        Bag(c).Add(soul);
        c.ChangedSouls.Add(soul);
    }

    private static VelkEquipFightSoulResp Equip(Call c, VelkEquipFightSoulReq request)
    {
        var general = c.Owned(request.wuJiang);
        // Refuses a closed slot, a soul that is not loose, and a second soul of a type already
        // worn. The requested slot is left out of the last test, so a soul may replace one of its
        // own type.
        if (
            !OpenSlots(c).Contains(request.pos)
            || Loose(c, request.soulId) is not { } soul
            || general.Souls.Exists(worn => worn.Type == soul.Type && worn.Slot != request.pos)
        )
            return WholeBag(c, general, false);
        PutOn(c, general, soul, request.pos);
        return WholeBag(c, general, true);
    }

    private static VelkEquipFightSoulResp Unload(Call c, VelkUnloadFightSoulReq request)
    {
        var general = c.Owned(request.wuJiang);
        // The soul needs a free place: with a limit of 100, it can be taken off at 99 loose souls
        // but not at 100.
        if (Worn(general, request.pos) is not { } soul || c.LooseSouls() >= c.Rules.Whole("mostSouls"))
            return WholeBag(c, general, false);
        TakeOff(c, general, soul);
        return WholeBag(c, general, true);
    }

    private static VelkEquipFightSoulResp WholeBag(Call c, GeneralState general, bool success) =>
        new()
        {
            success = success,
            wuJiang = c.Detail(general),
            soulItems = Bag(c).ConvertAll(c.SoulItem),
        };

    /// <summary>Better souls take the place of those of their kind, and the empty slots are filled with the best of the others.</summary>
    private static VelkEquipFightSoulOneResp EquipBest(Call c, VelkEquipFightSoulOneReq request)
    {
        var general = c.Owned(request.wuJiang);
        var open = OpenSlots(c);
        // One candidate for each type, the one with the highest gain, and more stars decide
        // between equals. So no type can be chosen twice.
        var best = Bag(c)
            .Where(soul => !soul.IsEssence)
            .GroupBy(soul => soul.Type)
            .Select(kind => kind.MaxBy(soul => (c.Gain(soul), soul.Star))!)
            .ToList();
        // Only a strictly higher gain replaces a worn soul; at equal gain the worn one stays.
        var better = general
            .Souls.Where(worn => open.Contains(worn.Slot))
            .SelectMany(worn =>
                best.Where(soul => soul.Type == worn.Type && c.Gain(soul) > c.Gain(worn)).Select(soul => (worn.Slot, Soul: soul))
            );
        // Types already worn are left out, even those in slots that are not open. Gains of
        // different types are points or percentages, so stars and then points eaten decide the
        // order here.
        var others = best.Where(soul => !general.Souls.Exists(worn => worn.Type == soul.Type))
            .OrderByDescending(soul => (soul.Star, soul.Eaten));
        // Zip stops at the shorter side: three empty slots and two remaining types fill two slots.
        // The list has to be complete before the loop, because the queries are lazy and read the
        // souls that PutOn changes.
        List<(int Slot, Soul Soul)> choice = [.. better, .. open.Where(slot => Worn(general, slot) == null).Zip(others)];
        foreach (var (slot, soul) in choice)
            PutOn(c, general, soul, slot);
        // The removed ids are the souls that left the bag to be worn; the added items include the
        // replaced ones, which TakeOff noted.
        return new()
        {
            success = choice.Count > 0,
            wuJiang = c.Detail(general),
            removedSoulIds = choice.ConvertAll(pair => pair.Soul.Id),
            addedSoulItems = c.ChangedSoulItems(),
        };
    }

    private static VelkUnloadFightSoulOneResp UnloadAll(Call c, VelkUnloadFightSoulOneReq request)
    {
        var general = c.Owned(request.wuJiang);
        // Walks a copy, since TakeOff removes from the general's own list and a foreach over that
        // list would throw.
        foreach (var soul in general.Souls.ToList())
            TakeOff(c, general, soul);
        return new()
        {
            success = c.ChangedSouls.Count > 0,
            wuJiang = c.Detail(general),
            soulItems = c.ChangedSoulItems(),
        };
    }

    // Feeding

    /// <summary>Lets the soul in a slot eat, unless there is none that can still grow.</summary>
    private static (bool Fed, bool Rose) Feed(Call c, GeneralState general, int slot, Action<Soul> eat)
    {
        // An empty slot or a soul at the last level ends it before eat is called, so no food is
        // used up.
        if (Worn(general, slot) is not { } soul || c.Progress(soul).Level >= c.LastSoulLevel())
            return (false, false);
        int eaten = soul.Eaten;
        int level = c.Progress(soul).Level;
        eat(soul);
        // What eat did is read from the soul itself: if Eaten has not grown, as with an empty
        // meal, the reply reports no success.
        return (soul.Eaten > eaten, c.Progress(soul).Level > level);
    }

    private static void EatOne(Call c, Soul soul, Soul? stack)
    {
        // With no stack to eat from, Eaten stays as it was, and Feed reports that nothing was fed.
        if (stack == null)
            return;
        stack.Count--;
        Cap.Add(ref soul.Eaten, c.FoodValue(stack));
        c.ChangedSouls.Add(stack);
    }

    /// <summary>
    /// EatOne leaves an emptied stack in the bag with a count of 0, so such stacks have to be
    /// passed over here.
    /// </summary>
    private static IEnumerable<Soul> Essences(Call c) => Bag(c).Where(soul => soul is { IsEssence: true, Count: > 0 });

    private static VelkEatFightSoulResp FeedSouls(Call c, VelkEatFightSoulReq request)
    {
        var general = c.Owned(request.wuJiang);
        // The set drops repeats: for the ids 7 and 7 at most one soul is found, which does not
        // match the request's count of 2.
        var ids = request.eatSoulIds.ToHashSet();
        var food = Bag(c).FindAll(soul => !soul.IsEssence && ids.Contains(soul.Id));
        // An id that is foreign or named twice spoils the whole meal.
        if (food.Count != request.eatSoulIds.Count)
            food.Clear();
        var (fed, rose) = Feed(
            c,
            general,
            request.pos,
            soul =>
            {
                // The values are summed as long, since a large meal could exceed an int. The food
                // leaves the bag only here, after Feed has accepted the eater.
                Cap.Add(ref soul.Eaten, food.Sum(eaten => (long)c.FoodValue(eaten)));
                Bag(c).RemoveAll(food.Contains);
            }
        );
        return new()
        {
            success = fed,
            isLevelup = rose,
            wuJiang = c.Detail(general),
            removedSoulIds = fed ? request.eatSoulIds : [],
        };
    }

    private static VelkEatFightSoulExpResp FeedEssence(Call c, VelkEatFightSoulExpReq request)
    {
        var general = c.Owned(request.wuJiang);
        // Eats a single piece from the stack with the requested stars. If there is none, nothing
        // is noted as changed by this meal.
        var (fed, rose) = Feed(
            c,
            general,
            request.pos,
            soul => EatOne(c, soul, Essences(c).FirstOrDefault(stack => stack.Star == request.star))
        );
        return new()
        {
            success = fed,
            isLevelup = rose,
            wuJiang = c.Detail(general),
            item = c.ChangedSoulItems().FirstOrDefault(),
        };
    }

    private static VelkAutoEatFightSoulExpResp FeedToNextLevel(Call c, VelkAutoEatFightSoulExpReq request)
    {
        var general = c.Owned(request.wuJiang);
        var (fed, rose) = Feed(
            c,
            general,
            request.pos,
            soul =>
            {
                int level = c.Progress(soul).Level;
                // Eats one piece at a time, fewest stars first, until the level changes or the
                // essence runs out. The stacks are looked up anew each turn, so an emptied one
                // gives way to the next. The last piece may overshoot the level; its surplus stays
                // in Eaten.
                while (c.Progress(soul).Level == level && Essences(c).MinBy(stack => stack.Star) is { } smallest)
                    EatOne(c, soul, smallest);
            }
        );
        return new()
        {
            success = fed,
            isLevelup = rose,
            wuJiang = c.Detail(general),
            items = c.ChangedSoulItems(),
        };
    }
}
