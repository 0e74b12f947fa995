/*
 * Pays for and draws new aptitudes for a ridden horse, holding them apart until they are accepted.
 * Refine writes the draw to State.Candidate and leaves Aptitudes alone; Keep moves it over and
 * empties the candidate. RefineOnce leaves that choice to a later Save, while RefineOften repeats
 * Refine and calls Keep itself as soon as the wanted result falls. Each new draw replaces a
 * candidate that was not kept.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>Draws a horse's aptitudes anew. The player keeps the result or leaves it; each try raises the worst that can fall.</summary>
public sealed class HorseRefiningFeature : IFeature
{
    public const string Stone = "item_horse_xilianshi";

    private const int Done = 0,
        NoHorse = 1,
        CannotPay = 3,
        StonesUsedUp = 4,
        CountUsedUp = 5,
        MostAtOnce = 1000;

    public void Map(Router router)
    {
        router.Map<VelkHorseConciseReq, VelkHorseConciseResp>("horseConcise", RefineOnce);
        router.Map<VelkQuickHorseConciseReq, VelkHorseConciseResp>("quickHorseConcise", RefineOften);
        router.Map<SaveConciseReq, SaveConciseResp>("saveConcise", Save);
    }

    private static VelkHorseConciseResp RefineOnce(Call c, VelkHorseConciseReq request)
    {
        if (Horse.RiddenBy(c, request.wuJiang) is not { } horse)
            return new() { status = NoHorse };
        return Reply(horse, request.wuJiang, Refine(horse) ? Done : CannotPay);
    }

    /// <summary>A run that began with stones doesn't go on with gold. Only a result that was asked for is kept at once.</summary>
    private static VelkHorseConciseResp RefineOften(Call c, VelkQuickHorseConciseReq request)
    {
        if (Horse.RiddenBy(c, request.wuJiangName) is not { } horse)
            return new() { status = NoHorse };
        int[] targets = [request.expectLife, request.expectPhyhurt, request.expectMaghurt, request.expectCrit];
        // Both are settled before the loop. A horse that is already awake is measured by the
        // targets instead, even if awakening was asked for.
        bool untilAwake = request.isAutoAwake && !horse.State.Awake,
            withStones = c.Has(Stone, 1);
        return Reply(horse, request.wuJiangName, Run());

        int Run()
        {
            // A count of zero or less pays nothing and ends as CountUsedUp.
            for (int done = 0; done < Math.Min(request.count, MostAtOnce); done++)
            {
                // Refine would turn to gold once the stones are gone, so the run has to stop here
                // first.
                if (withStones && !c.Has(Stone, 1))
                    return StonesUsedUp;
                if (!Refine(horse))
                    return CannotPay;
                // Zip pairs by position, so the targets must stand in the same order as the
                // aptitudes, and all of them must be reached in the same draw.
                if (untilAwake ? horse.State.Awake : horse.State.Candidate.Zip(targets).All(pair => pair.First >= pair.Second))
                {
                    Keep(horse.State);
                    return Done;
                }
            }
            return CountUsedUp;
        }
    }

    private static SaveConciseResp Save(Call c, SaveConciseReq request)
    {
        if (Horse.RiddenBy(c, request.wuJiang) is not { } horse)
            return new() { status = NoHorse };
        Keep(horse.State);
        return new() { wuJiang = RidingFeature.Rider(c, request.wuJiang) };
    }

    private static void Keep(HorseState horse)
    {
        // Without a candidate the aptitudes stay as they are, so saving twice changes nothing.
        if (horse.Candidate.Length > 0)
            horse.Aptitudes = horse.Candidate;
        horse.Candidate = [];
    }

    /// <summary>False when it cannot be paid.</summary>
    private static bool Refine(Horse horse)
    {
        var (c, state) = horse;
        // A stone is used whenever there is one, and gold only without. A try that can't be paid
        // leaves the earlier candidate in place.
        var price = c.Has(Stone, 1) ? new Goods(Stone, 1) : new Goods(Purse.Gold, c.Rules.Whole("horseRefinePrice"));
        if (!c.Has(price))
            return false;
        c.Take(price);
        int most = horse.MostAptitude,
            floor = Math.Min(c.Rules.Whole("horseRefineFloor") + state.Refinings, c.Rules.Whole("horseRefineTopFloor"));
        // The floor is a percentage that grows by one with each refining up to its top. With a
        // most of 250 and a floor of 33, the draw starts at 250 * 33 / 100 = 82, rounded down.
        state.Candidate = Horse.DrawAptitudes(c, most * floor / 100, most);
        Cap.Add(ref state.Refinings, 1);
        // The weakest aptitude decides: with a most of 250 and a mark of 80, it must be at least
        // 200. The horse stays awake from then on, even if this candidate is not kept.
        state.Awake |= state.Candidate.Min() * 100 >= most * c.Rules.Whole("horseAwakeAt");
        return true;
    }

    private static VelkHorseConciseResp Reply(Horse horse, string rider, int status) =>
        new()
        {
            status = status,
            item = horse.Owner.Stack(Stone),
            playerInfo = horse.Owner.PlayerInfo(),
            wuJiang = RidingFeature.Rider(horse.Owner, rider),
            horse = horse.Detail(horse.State.Candidate.Length > 0 ? horse.State.Candidate : null),
        };
}
