/*
 * Sells random horses one or ten at a time, with a single free hunt whenever a timer has run out.
 * Hunt checks the request, takes the payment and calls HuntOnce for each horse, while Offer builds
 * the prices and countdowns sent at load and with each reply. Both rest on Stable.Hunts: UntilFine
 * derives the countdown from it, and HuntOnce picks its odds by it before raising it.
 */
using Banners.Messages;
using static Banners.Server.Milliseconds;

namespace Banners.Server;

/// <summary>The hunt for horses: one for nothing now and then, and a fine horse with every tenth.</summary>
public sealed class HorseHuntFeature : IFeature
{
    private const int Many = 10;

    public void Map(Router router) => router.Map<VelkHuntHorseReq, VelkHuntHorseResp>("DoHuntHorse", Hunt);

    public void Load(Call c, VelkMainPBRespExt main) => main.huntHorseInitResp = Offer(c);

    /// <summary>A hunt also yields the fodder that its horses leave.</summary>
    public IEnumerable<DropSource> Sources(Call c, string item)
    {
        var kinds = c.Rules.Data["srv_horse"].Rows;
        // Matches the horse itself, its spirit or any fodder listed for its kind, so one matching
        // kind is enough to name the hunt as a source.
        bool IsOf(Table.Row kind) =>
            item == kind.Key
            || item == Purse.HorseSpirit + kind.Key
            || kind.GoodsIn("fodder").Exists(goods => goods.Name == item);
        if (kinds.Any(IsOf))
            yield return new(VelkDropSourceType.HuntHorse, DropSource.StatusOf(c.IsUnlocked(RidingFeature.Feature)), [item]);
    }

    /// <summary>
    /// Runs from the interval down to 1 and is never 0. With an interval of 10, no hunts give 10,
    /// nine give 1 and ten give 10 again.
    /// </summary>
    private static int UntilFine(Call c) =>
        c.Rules.Whole("horseHuntFineEvery") - c.Player.Stable.Hunts % c.Rules.Whole("horseHuntFineEvery");

    private static VelkHuntHorseInitResp Offer(Call c) =>
        new()
        {
            money = c.Rules.Whole("horseHuntPrice"),
            tenMoney = c.Rules.Whole("horseHuntTenPrice"),
            isFirstTen = !c.Player.Stable.HasHuntedTen,
            nextBest = UntilFine(c),
            nextFreeTime = c.Until(c.Player.Stable.FreeHuntAt),
        };

    private static VelkHuntHorseResp Hunt(Call c, VelkHuntHorseReq request)
    {
        var stable = c.Player.Stable;
        var offer = Offer(c);
        bool isFree = request.count == 1 && offer.nextFreeTime == 0;
        // Only free horses count here, since ridden ones are held in Stable.Ridden.
        if (stable.Horses.Count >= c.Rules.Whole("horseHuntFullStable"))
            return Reply(VelkHuntHorseResp.Result_full, []);
        if (!c.IsUnlocked(RidingFeature.Feature) || request.count is not (1 or Many))
            return Reply(VelkHuntHorseResp.Result_noMoney, []);
        // The wait for the next free hunt starts now. Payment is the last check, so a refused
        // request costs nothing.
        if (isFree)
            stable.FreeHuntAt = c.Now + c.Rules.Whole("horseHuntFreeHours") * Hour;
        else if (!c.Take(Purse.Gold, request.count == Many ? offer.tenMoney : offer.money))
            return Reply(VelkHuntHorseResp.Result_noMoney, []);
        stable.HasHuntedTen |= request.count == Many;
        c.Did(Deed.HorseHunt, request.count);
        // The hunts run before Reply does, as its argument, so the player info and the offer in
        // the answer already include them.
        return Reply(VelkHuntHorseResp.Result_success, [.. Enumerable.Range(0, request.count).Select(_ => HuntOnce(c))]);

        VelkHuntHorseResp Reply(int type, List<Goods> found) =>
            new()
            {
                type = type,
                items = found.ConvertAll(goods => new VelkHuntHorseRespItem { name = goods.Name, count = Cap.Int(goods.Count) }),
                playerInfo = c.PlayerInfo(),
                resp = Offer(c),
                todayHuntHorseCount = c.DoneToday(Deed.HorseHunt),
            };
    }

    private static Goods HuntOnce(Call c)
    {
        // Chosen anew for each hunt: with an interval of 10, the hunt that starts at a count of 9
        // uses "fine", even in the middle of a ten.
        string odds =
            c.Player.Stable.Hunts == 0 ? "first"
            : UntilFine(c) == 1 ? "fine"
            : "weight";
        var prize = c.Random.ByWeight(c.Rules.Data["srv_horsehunt"].Rows, odds);
        var found = (prize["list"] == "" ? new Goods(prize["item"], 1) : c.Roll(prize["list"]).First()) * prize.Int("times");
        c.Give([found]);
        Cap.Add(ref c.Player.Stable.Hunts, 1);
        return found;
    }
}
