/*
 * Runs the hunt for souls, one or ten at a time. Hunt checks room and payment, then asks NextList
 * which drop list each soul comes from, gives out the catch and answers with the new state. The
 * player's SoulBag keeps both the time of the next free hunt and the counter towards a sure soul,
 * so Pay and NextList change saved data each time they run.
 */
using Banners.Messages;
using static Banners.Server.Milliseconds;

namespace Banners.Server;

/// <summary>The hunt for fight souls: one at a time or ten, for gold, and now and then one for nothing.</summary>
public sealed class SoulHuntFeature : IFeature
{
    private const string AnySoul = "soulhunt",
        SureSoul = "suresoul",
        FirstSoul = "firstsoul";
    private const int Ten = 10;

    public void Map(Router router) => router.Map<VelkHuntSoulReq, VelkHuntSoulResp>("DoHuntSoul", Hunt);

    public void Load(Call c, VelkMainPBRespExt main) => main.huntSoulInitResp = State(c);

    public IEnumerable<DropSource> Sources(Call c, string item) =>
        [
            new(
                VelkDropSourceType.huntSoul,
                DropSource.StatusOf(c.IsUnlocked("fightsouls")),
                [.. c.Rules.Drops(AnySoul).Select(drop => drop.Item).Where(name => name == item)]
            ),
        ];

    private static VelkHuntSoulInitResp State(Call c)
    {
        // The hunts left are counted down for the client: with a sure soul every 10 and 3 hunts
        // done, nextBest is 7.
        long wait = c.Until(c.Player.SoulBag.NextFreeHunt);
        return new()
        {
            money = c.Rules.Whole("soulHuntPrice"),
            tenMoney = c.Rules.Whole("soulHuntTenPrice"),
            nextBest = c.Rules.Whole("huntsToSureSoul") - c.Player.SoulBag.HuntsSinceSure,
            // The red dot waits for a time below zero.
            nextFreeTime = wait > 0 ? wait : -1,
        };
    }

    private static VelkHuntSoulResp Hunt(Call c, VelkHuntSoulReq request)
    {
        Call.Require(request.count is 1 or Ten, GameError.CannotUse);
        // His guide has him hunt one soul and put it on, so that one is never an essence.
        bool isFirst = request.count == 1 && c.Player.SoulBag.NextFreeHunt == 0;
        // isFirst is read above because Pay overwrites NextFreeHunt. Room is checked before
        // payment, so a full bag costs nothing, and the total must stay below the limit: with 100,
        // 90 loose souls and ten more are refused, 89 pass.
        int result =
            !c.IsUnlocked("fightsouls") ? VelkHuntSoulResp.Result_noMoney
            : c.LooseSouls() + request.count >= c.Rules.Whole("mostSouls") ? VelkHuntSoulResp.Result_full
            : !Pay(c, request.count) ? VelkHuntSoulResp.Result_noMoney
            : VelkHuntSoulResp.Result_success;
        List<Goods> caught = [];
        if (result == VelkHuntSoulResp.Result_success)
        {
            // The list is chosen anew for each soul, so a sure one can fall in the middle of ten:
            // with 7 of 10 counted, it is the third.
            for (int i = 0; i < request.count; i++)
                caught.AddRange(c.Roll(NextList(c, isFirst)));
            c.Give(caught);
            c.Did(Deed.SoulHunt, request.count);
        }
        return new()
        {
            type = result,
            items = caught.ConvertAll(soul => new VelkHuntSoulRespItem { name = soul.Name, count = (int)soul.Count }),
            addFightSouls = c.ChangedSoulItems(),
            playerInfo = c.PlayerInfo(),
            resp = State(c),
            todayHuntSoulCount = new TimedGifts(c, Occasion.HuntGifts).Progress,
        };
    }

    private static bool Pay(Call c, int count)
    {
        var bag = c.Player.SoulBag;
        // Ten at once always cost gold and leave the free hunt untouched. A single one costs gold
        // only while the wait lasts.
        if (count == Ten || c.Until(bag.NextFreeHunt) > 0)
            return c.Take(Purse.Gold, c.Rules.Whole(count == Ten ? "soulHuntTenPrice" : "soulHuntPrice"));
        // Counted from now, so free hunts that were missed don't pile up. The cast comes after the
        // multiplication, which keeps parts of an hour.
        bag.NextFreeHunt = c.Now + (long)(c.Rules.Number("freeSoulHuntHours") * Hour);
        return true;
    }

    private static string NextList(Call c, bool isFirst)
    {
        var bag = c.Player.SoulBag;
        // Must run exactly once for each soul. With 10 the counter goes 1 to 9 and then back to 0,
        // which is the sure soul; that takes precedence over the first-hunt list.
        bag.HuntsSinceSure = (bag.HuntsSinceSure + 1) % c.Rules.Whole("huntsToSureSoul");
        return bag.HuntsSinceSure == 0 ? SureSoul
            : isFirst ? FirstSoul
            : AnySoul;
    }
}
