/*
 * Raises the three pieces of a general's equipment, by levels paid in silver and by breakthroughs
 * paid in materials, and turns both numbers into fighting stats. The level routes lead to Raise
 * and the breakthrough routes to Break, which check the request, take the payment, change the
 * pieces and answer with the general's fresh detail. Values is the formula behind both Bonus and
 * the previews in Describe. A piece is known by its index in general.Equipment, and the same index
 * picks its name in pieces.
 */
using Banners.Messages;
using BreakStatus = Banners.Messages.VelkEquipBreakupStatus;
using LevelStatus = Banners.Messages.VelkEquipLevelupStatus;

namespace Banners.Server;

/// <summary>Weapon, armour and accessory: levels for silver, breakthroughs for materials.</summary>
public sealed class GearFeature : IFeature
{
    /// <summary>"AutoLevelupAllEquip" has these two codes of its own.</summary>
    private const int AllRaised = 0,
        AllClosed = 1;

    /// <summary>
    /// The order matters: the index is the type that requests send and the place in
    /// general.Equipment, while the name picks the row of srv_gear and the material columns, such
    /// as "armMat1". Another order would give pieces each other's stats and costs.
    /// </summary>
    private static readonly string[] pieces = ["weapon", "arm", "acc"];

    public void Map(Router router)
    {
        router.Map<VelkVelkEquipLevelupReq, VelkEquipLevelupResp>("LevelupEquip", RaiseOnce);
        // One piece can't gain more than MaxLevel levels, so this limit never cuts a purchase
        // short; the general's level and the silver do.
        router.Map<VelkVelkEquipLevelupReq, VelkEquipAutoLevelupRespExt>(
            "AutoLevelupEquip",
            (c, q) => RaiseOne(c, q, c.Rules.MaxLevel)
        );
        router.Map<VelkVelkEquipLevelupReq, VelkEquipAutoLevelupRespExt>("LevelUpAllEquip", RaiseAll);
        router.Map<VelkVelkEquipLevelupReq, VelkEquipAutoLevelupRespExt>("AutoLevelupAllEquip", RaiseAllWithOwnCodes);
        router.Map<VelkEquipBreakupReq, VelkEquipBreakupResp>("EquipBreakup", BreakOne);
        router.Map<VelkEquipBreakupReq, VelkEquipBreakupResp>("BreakUpAllEquip", BreakAll);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        var info = main.sysInfo!;
        info.maxEquipLevel = c.Rules.MaxLevel;
        info.maxEquipStar = LastBreak(c);
        info.gearPrice = c.Rules.Whole("gearPrice");
        c.Open("gear", (level, stage) => (info.equipupLevel, info.equipupLevelId) = (level, stage));
        c.Open("gearbreak", (level, stage) => (info.weaponupLevel, info.weaponupLevelId) = (level, stage));
    }

    public void Bonus(Call owner, GeneralState general, Bonus bonus)
    {
        foreach (var (type, piece) in general.Equipment.Index())
        {
            var values = Values(owner, type, piece.Level, piece.BreakLevel);
            bonus.Own.Life += values.life;
            bonus.Own.Attack += values.hurt;
            bonus.Own.PhyDefense += values.normalDefense;
            bonus.Own.MagDefense += values.magicDefense;
        }
    }

    public void Describe(Call c, GeneralState general, VelkWuJiang detail)
    {
        (detail.nextLevelWeapon, detail.nextBreakLevelWeapon, detail.nextBreakWeaponLevel) = Fill(detail.weapon);
        (detail.nextLevelCloth, detail.nextBreakupCloth, detail.nextBreakClothLevel) = Fill(detail.cloth);
        (detail.nextLevelAccessory, detail.nextBreakupAcc, detail.nextBreakAccLevel) = Fill(detail.accessory);
        (detail.weaponMat1, detail.weaponMat2) = Materials(c, general, detail.weapon.type);
        (detail.clothMat1, detail.clothMat2) = Materials(c, general, detail.cloth.type);
        (detail.accMat1, detail.accMat2) = Materials(c, general, detail.accessory.type);

        (VelkEquipAttrDetail NextLevel, VelkEquipAttrDetail NextBreak, int NeededLevel) Fill(VelkEquipment record)
        {
            var piece = general.Equipment[record.type];
            // Sets the current stats first, then returns the previews for one level more and for
            // one breakthrough more, each with the other number unchanged.
            record.detail = At(piece.Level, piece.BreakLevel);
            record.nextLevelMoney = Price(c, piece);
            return (At(piece.Level + 1, piece.BreakLevel), At(piece.Level, piece.BreakLevel + 1), NeededLevel(c, piece));

            VelkEquipAttrDetail At(int level, int breakLevel)
            {
                // Both numbers stop at their maximum, so at the top the preview repeats the
                // current stats instead of showing a step that can't be bought.
                var values = Values(c, record.type, Math.Min(level, c.Rules.MaxLevel), Math.Min(breakLevel, LastBreak(c)));
                // Values builds a new record without model names. They are carried over from the
                // old detail, which must therefore be filled before Describe runs.
                values.modelName = record.detail.modelName;
                values.assistModelName = record.detail.assistModelName;
                return values;
            }
        }
    }

    /// <summary>Silver for the next level.</summary>
    public static int Price(Call c, Grown piece) => PriceAt(c, piece.Level);

    /// <summary>
    /// Shown prices and purchases both come through here, so the client sees the price that Raise
    /// charges.
    /// </summary>
    private static int PriceAt(Call c, int level) => LevelPrices.Gear(c.Rules.Whole("gearPrice"), level);

    /// <summary>The level that the general needs for the next breakthrough of a piece.</summary>
    public static int NeededLevel(Call c, Grown piece) =>
        c.Rules.Data["breakupunlocklevel"].Find($"{piece.BreakLevel + 1}")?.Int("unlockLevel") ?? 0;

    /// <summary>
    /// The row count doubles as the highest break level, so the rows must be keyed 1, 2, 3 and so
    /// on without gaps. Past the last one NeededLevel finds no row and gives 0.
    /// </summary>
    public static int LastBreak(Call c) => c.Rules.Data["breakupunlocklevel"].Rows.Count();

    private static VelkEquipAttrDetail Values(Call c, int type, int level, int breakLevel)
    {
        var perLevel = c.Rules.Data["srv_gear"][pieces[type]];
        int percent = 100 + c.Rules.Whole("gearBreakPercent") * breakLevel;
        // Multiplies before the whole-number division, so that a fraction is lost only once, at
        // the end. With 10 per level, level 7, break level 2 and 20 percent per break: 10 * 7 *
        // 140 / 100 = 98.
        int Value(string column) => perLevel.Int(column) * level * percent / 100;
        return new()
        {
            level = level,
            breakLevel = breakLevel,
            life = Value("life"),
            hurt = Value("attack"),
            normalDefense = Value("phyDefense"),
            magicDefense = Value("magDefense"),
        };
    }

    /// <summary>
    /// A type outside the list, negative ones included, ends the request with CannotUse instead of
    /// an index error.
    /// </summary>
    private static Grown Piece(GeneralState general, int type) =>
        general.Equipment.ElementAtOrDefault(type) ?? throw new GameError(GameError.CannotUse);

    // Levels

    private static VelkEquipLevelupResp RaiseOnce(Call c, VelkVelkEquipLevelupReq request)
    {
        var reply = RaiseOne(c, request, 1);
        return new()
        {
            status = reply.resp!.status,
            wuJiang = reply.wuJiang,
            playerInfo = reply.playerInfo,
        };
    }

    private static VelkEquipAutoLevelupRespExt RaiseOne(Call c, VelkVelkEquipLevelupReq request, int most)
    {
        var general = c.Owned(request.owner);
        var piece = Piece(general, request.equipType);
        // The request carries the level that the client saw. If the piece has moved on, as after a
        // repeated click, nothing is bought, and the answer still brings the current state.
        return Answer(
            c,
            general,
            piece.Level == request.level ? Raise(c, general, [piece], most) : new() { status = LevelStatus.Fail }
        );
    }

    private static VelkEquipAutoLevelupRespExt RaiseAll(Call c, VelkVelkEquipLevelupReq request)
    {
        var general = c.Owned(request.owner);
        // No limit on the count here, because several pieces together can gain more levels than
        // MaxLevel.
        return Answer(c, general, Raise(c, general, general.Equipment, int.MaxValue));
    }

    private static VelkEquipAutoLevelupRespExt RaiseAllWithOwnCodes(Call c, VelkVelkEquipLevelupReq request)
    {
        var reply = RaiseAll(c, request);
        // Only success and failure are renumbered; the other refusals keep the codes of
        // LevelStatus.
        reply.resp!.status = reply.resp.status switch
        {
            LevelStatus.Success => AllRaised,
            LevelStatus.Fail => AllClosed,
            var refusal => refusal,
        };
        return reply;
    }

    private static VelkEquipAutoLevelupResp Raise(Call c, GeneralState general, List<Grown> chosen, int most)
    {
        // The lowest piece speaks for all: if even that one has reached the level cap, so have the
        // others. The list must hold at least one piece.
        if (LevelRefusal(c, general, chosen.MinBy(piece => piece.Level)!) is { } refusal)
            return new() { status = refusal };
        int cap = Math.Min(general.Level, c.Rules.MaxLevel);
        var levels = chosen.ConvertAll(piece => piece.Level);
        // Each entry names a piece by its index in chosen, with the price of one level. ToList
        // settles the whole purchase before levels or silver change, so the sum below matches what
        // was raised.
        var bought = LevelPrices.Bought(levels, cap, c.Count(Purse.Silver), level => PriceAt(c, level)).Take(most).ToList();
        foreach (var (piece, _) in bought)
            chosen[piece].Level++;
        int price = bought.Sum(static level => level.Price);
        c.Take(Purse.Silver, price);
        c.Did(Deed.GearLevel, bought.Count);
        return new() { status = LevelStatus.Success, costMoney = price };
    }

    /// <summary>
    /// The order decides which reason is told. With a maximum of 100, a piece at 100 gets MaxLevel
    /// even if the general is at 100 too; a piece at 40 on a general at 40 gets PlayerLevel.
    /// </summary>
    private static int? LevelRefusal(Call c, GeneralState general, Grown piece) =>
        !c.IsUnlocked("gear") ? LevelStatus.Fail
        : piece.Level >= c.Rules.MaxLevel ? LevelStatus.MaxLevel
        : piece.Level >= general.Level ? LevelStatus.PlayerLevel
        : !c.Has(Purse.Silver, Price(c, piece)) ? LevelStatus.NoMoney
        : null;

    private static VelkEquipAutoLevelupRespExt Answer(Call c, GeneralState general, VelkEquipAutoLevelupResp result) =>
        new()
        {
            resp = result,
            wuJiang = c.Detail(general),
            playerInfo = c.PlayerInfo(),
        };

    // Breakthroughs

    private static VelkEquipBreakupResp BreakOne(Call c, VelkEquipBreakupReq request)
    {
        var general = c.Owned(request.owner);
        int stands = Piece(general, request.equipType).BreakLevel;
        // The piece must stand where the client saw it and level with the general, so one that is
        // already ahead has to wait for the others.
        Call.Require(stands == request.breakLevel && stands == general.BreakLevel, GameError.Locked);
        return Break(c, general, [request.equipType]);
    }

    private static VelkEquipBreakupResp BreakAll(Call c, VelkEquipBreakupReq request)
    {
        var general = c.Owned(request.owner);
        // Picks just the pieces that stand level with the general; those ahead are left out, not
        // refused.
        return Break(
            c,
            general,
            [.. Enumerable.Range(0, pieces.Length).Where(type => general.Equipment[type].BreakLevel == general.BreakLevel)]
        );
    }

    /// <param name="types">Pieces that stand as high as the general does.</param>
    private static VelkEquipBreakupResp Break(Call c, GeneralState general, List<int> types)
    {
        Call.Require(c.IsUnlocked("gearbreak"), GameError.Locked);
        int before = general.BreakLevel;
        // The payment happens inside this chain, so the checks for the maximum and the level must
        // come first. The first type stands for the rest, as all have the same break level; the
        // list must not be empty. Count tries each type, where Any would stop at the first
        // success. Pieces pay one after another, so an early one may use up what a later one
        // needs, and a single success is enough for a good status.
        int status =
            before >= LastBreak(c) ? BreakStatus.MaxLevel
            : general.Level < NeededLevel(c, general.Equipment[types[0]]) ? BreakStatus.WuJiangLevel
            : types.Count(type => TryBreak(c, general, type)) == 0 ? BreakStatus.NoMaterial
            : general.BreakLevel > before ? BreakStatus.WuJiangBreakUp
            : BreakStatus.Success;
        return new()
        {
            status = status,
            wuJiang = c.Detail(general),
            mats = c.ChangedStacks(),
            weapon = c.WeaponOf(general),
        };
    }

    private static bool TryBreak(Call c, GeneralState general, int type)
    {
        // Read before BreakLevel goes up, because the row depends on it: at break level 2 the key
        // ends in "_2" and gives the cost of reaching 3.
        var (first, second) = Materials(c, general, type);
        Goods[] price = [new(first.name, first.needCount), new(second.name, second.needCount)];
        // Both materials are checked together before any is taken, so a lack of one doesn't cost
        // the other.
        if (!c.Has(price))
            return false;
        c.Take(price);
        general.Equipment[type].BreakLevel++;
        return true;
    }

    private static (VelkUseMaterial, VelkUseMaterial) Materials(Call c, GeneralState general, int type)
    {
        var row = c.Rules.Data["wujiangbreakupmat"].Find($"{general.Name}_{general.Equipment[type].BreakLevel}");
        return (PlayerRecords.Material(row, pieces[type] + "Mat1"), PlayerRecords.Material(row, pieces[type] + "Mat2"));
    }
}
