/*
 * Handles the free horses in Stable.Horses: how they come in, how they are sorted and how they are
 * turned back into fodder. Receive makes horses from goods and Compound makes one from spirits.
 * Leavings works out the fodder for a release, which the list form of Release pays out as it
 * removes the horses; single and batch requests both end there. Shelve brings back horses that
 * can't stay with their riders and sorts the list by whether the rules know their kinds.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>Horses that stand in the stable: called with their spirits, or released for fodder.</summary>
public sealed class StableFeature : IFeature
{
    /// <summary>
    /// Orange bounds what Spare offers: horses of 5 stars or more are left out. A single release by
    /// id doesn't look at the stars.
    /// </summary>
    private const int Refused = 1,
        Orange = 5,
        MostHorses = 2000;

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkCheckHorseResp>(
            "checkHorse",
            (c, _) => new() { horses = Horse.AllFree(c), horseSouls = Spirits(c) }
        );
        router.Map<ServerAccept, VelkCheckHorseSoulResp>("checkHorseSoul", (c, _) => new() { horseSouls = Spirits(c) });
        router.Map<VelkHorseSoulCountReq, VelkHorseSoulCountResp>("checkHorseSoulCount", CountSpirits);
        router.Map<VelkHorseCompoundReq, VelkHorseCompoundResp>("horseCompound", Compound);
        router.Map<VelkHorseDecomposeReq, VelkHorseDecomposeResp>(
            "horseDecomposeReward",
            (c, request) => Release(c, request.horseId, onlyTell: true)
        );
        router.Map<VelkHorseDecomposeReq, VelkHorseDecomposeResp>(
            "horseDecompose",
            (c, request) => Release(c, request.horseId, onlyTell: false)
        );
        router.Map<VelkBatchHorseDecomposeReq, VelkBatchHorseDecomposeResp>("horseDecomposeBatch", ReleaseMany);
    }

    /// <summary>
    /// False means that the goods are no horse and were not handled here.
    /// </summary>
    public bool Receive(Call c, Goods goods)
    {
        if (c.Rules.Data["srv_horse"].Find(goods.Name) == null)
            return false;
        // Stops at the cap, and the goods still count as received. With 1999 free horses, a gift
        // of 3 adds one.
        for (long i = 0; i < goods.Count && c.Player.Stable.Horses.Count < MostHorses; i++)
            Horse.Add(c, goods.Name);
        return true;
    }

    public void Shelve(Call c)
    {
        var stable = c.Player.Stable;
        // A rider who is gone or a kind the rules don't know sends the horse back. This runs
        // before the sorting, so unknown kinds that were ridden are sorted as well. Remove is the
        // last test, so a horse joins the list only once it has left its rider.
        foreach (var (rider, horse) in stable.Ridden)
            if ((c.Player.General(rider) == null || !c.Rules.Knows(horse.Name)) && stable.Ridden.Remove(rider))
                stable.Horses.Add(horse);
        Shelf.Sort(stable.Horses, stable.Shelved, horse => c.Rules.Knows(horse.Name));
    }

    private static VelkHorseSoul Spirit(Call c, Table.Row kind) =>
        new()
        {
            horseName = kind.Key,
            count = Cap.Int(c.Count(Purse.HorseSpirit + kind.Key)),
            needCount = kind.Int("souls"),
        };

    /// <summary>
    /// Kinds without a single spirit are left out, but a kind with too few to call a horse is
    /// shown.
    /// </summary>
    private static List<VelkHorseSoul> Spirits(Call c) =>
        [.. c.Rules.Data["srv_horse"].Rows.Select(kind => Spirit(c, kind)).Where(spirit => spirit.count > 0)];

    private static VelkHorseSoulCountResp CountSpirits(Call c, VelkHorseSoulCountReq request)
    {
        // A store knows them by the name of its goods.
        bool namesSpirit = request.horseName.StartsWith(Purse.HorseSpirit, StringComparison.Ordinal);
        // A full spirit name is looked up as it is, and a bare kind gets the prefix first.
        return new() { count = Cap.Int(c.Count(namesSpirit ? request.horseName : Purse.HorseSpirit + request.horseName)) };
    }

    private static VelkHorseCompoundResp Compound(Call c, VelkHorseCompoundReq request)
    {
        // The spirits are taken as the last test, so an unknown kind costs nothing. Too few
        // spirits give the same refusal.
        if (
            c.Rules.Data["srv_horse"].Find(request.horseName) is not { } kind
            || !c.Take(Purse.HorseSpirit + kind.Key, kind.Int("souls"))
        )
            return new() { status = Refused };
        return new() { horse = Horse.Add(c, kind.Key).Summary(), horseSoul = Spirit(c, kind) };
    }

    private static VelkHorseDecomposeResp Release(Call c, int id, bool onlyTell)
    {
        if (Horse.Free(c, id) is not { } horse)
            return new() { status = Refused };
        // The preview and the real release both rest on Leavings, so they name the same fodder.
        // The stocks are read afterwards and include what was just given.
        var left = onlyTell ? Leavings(horse) : Release(c, [horse]);
        return new() { addFodders = left.ConvertAll(goods => Fodder.Record(c, goods)), fodders = Fodder.Stocks(c) };
    }

    /// <summary>Free horses that nobody has raised, and no orange ones: one press must not cost the work of weeks.</summary>
    public static IEnumerable<Horse> Spare(Call c) =>
        c
            .Player.Stable.Horses.Where(state => state is { Awake: false, Level: 1, Exp: 0 })
            .Select(state => new Horse(c, state))
            .Where(horse => horse.Star < Orange);

    private static VelkBatchHorseDecomposeResp ReleaseMany(Call c, VelkBatchHorseDecomposeReq request)
    {
        // The list must be made here: Spare reads Stable.Horses lazily, and Release removes from
        // it. The ids are also needed after the horses are gone.
        var chosen = Spare(c).Where(horse => request.horseType.Contains(horse.Star)).ToList();
        if (chosen.Count == 0)
            return new() { status = Refused };
        // The fields are filled in order, so the release is done before the stocks are read.
        return new()
        {
            addFodders = Release(c, chosen).ConvertAll(goods => Fodder.Record(c, goods)),
            fodders = Fodder.Stocks(c),
            horseId = chosen.ConvertAll(horse => horse.State.Id),
        };
    }

    /// <summary>
    /// Adds up the leavings of all the horses into one gift, then takes the horses out of the
    /// stable. Callers pass only free horses.
    /// </summary>
    private static List<Goods> Release(Call c, List<Horse> horses)
    {
        var fodder = Goods.Sum(horses.SelectMany(Leavings));
        c.Give(fodder);
        horses.ForEach(horse => c.Player.Stable.Horses.Remove(horse.State));
        return fodder;
    }

    /// <summary>The fodder of its kind, and all that it has eaten.</summary>
    private static List<Goods> Leavings(Horse horse) =>
        Goods.Sum([.. horse.Rule.GoodsIn("fodder"), .. Fodder.Worth(horse.Owner, horse.TotalExp)]);
}
