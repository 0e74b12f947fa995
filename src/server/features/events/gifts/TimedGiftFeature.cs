using Banners.Messages;

namespace Banners.Server;

/// <summary>The events of the reward hall that pay for top-ups, spending, draws and hunts.</summary>
public sealed class TimedGiftFeature : IFeature
{
    private static readonly (string Request, Occasion Occasion)[] claims =
    [
        ("GetPayGift", Occasion.TotalTopUp),
        ("GetPayDayGift", Occasion.TopUpDays),
        ("GetDailyPayGift", Occasion.DailyTopUp),
        ("GetSpendGoldGift", Occasion.DailySpending),
        ("GetLookForGift", Occasion.RecruitingGifts),
        ("GetHuntSoulGift", Occasion.HuntGifts),
    ];

    public void Map(Router router)
    {
        foreach (var (name, occasion) in claims)
            router.Map<VelkGetHuoDongGiftReq, VelkGetHuoDongGiftResp>(name, (c, request) => Take(c, occasion, request));
        router.Map<ServerAccept, VelkLookForGiftResp>("LoadLookForGift", (c, _) => Draws(c));
        router.Map<ServerAccept, VelkHuntSoulGiftResp>("LoadHuntSoulGift", (c, _) => Hunts(c));
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        main.payGiftResp = TopUps(c);
        main.payDayGiftResp = TopUpDays(c);
        main.dailyPayGiftResp = DailyTopUps(c);
        main.spendGoldGiftResp = new TimedGifts(c, Occasion.DailySpending).State<VelkSpendGoldGiftResp>();
        main.lookForGiftResp = Draws(c);
        main.huntSoulGiftResp = Hunts(c);
    }

    public void Times(Call c, VelkLoadTimeResp times)
    {
        times.payGiftEndTime = c.TimeLeft(Occasion.TotalTopUp);
        times.payDayGiftEndTime = c.TimeLeft(Occasion.TopUpDays);
        times.dailyPayGiftEndTime = c.TimeLeft(Occasion.DailyTopUp);
        times.spendGoldGiftEndTime = c.TimeLeft(Occasion.DailySpending);
        times.lookForGiftEndTime = c.TimeLeft(Occasion.RecruitingGifts);
        times.huntSoulGiftEndTime = c.TimeLeft(Occasion.HuntGifts);
    }

    public void Delivered(Call c, VelkCheckOrderResp reply)
    {
        reply.payGiftResp = TopUps(c);
        reply.payDayGiftResp = TopUpDays(c);
        reply.dailyPayGiftResp = DailyTopUps(c);
    }

    private static VelkPayGiftResp TopUps(Call c)
    {
        var state = new TimedGifts(c, Occasion.TotalTopUp).State<VelkPayGiftResp>();
        state.tatalPayCount = c.Player.Shop.Deliveries;
        return state;
    }

    /// <summary>Its last row is the grand gift, which stands apart.</summary>
    private static VelkPayDayGiftResp TopUpDays(Call c)
    {
        var gifts = new TimedGifts(c, Occasion.TopUpDays);
        var state = gifts.State<VelkPayDayGiftResp>();
        state.mostDays = gifts.Progress + gifts.DaysToCome(Deed.TopUp);
        state.totalGift = state.huoDongGifts.LastOrDefault() ?? FullState.Closed().payDayGiftResp!.totalGift;
        state.huoDongGifts = [.. state.huoDongGifts.SkipLast(1)];
        return state;
    }

    private static VelkDailyPayGiftResp DailyTopUps(Call c) =>
        new TimedGifts(c, Occasion.DailyTopUp).State<VelkDailyPayGiftResp>();

    private static VelkLookForGiftResp Draws(Call c) => new TimedGifts(c, Occasion.RecruitingGifts).State<VelkLookForGiftResp>();

    private static VelkHuntSoulGiftResp Hunts(Call c) => new TimedGifts(c, Occasion.HuntGifts).State<VelkHuntSoulGiftResp>();

    private static VelkGetHuoDongGiftResp Take(Call c, Occasion occasion, VelkGetHuoDongGiftReq request)
    {
        var gifts = new TimedGifts(c, occasion);
        return new()
        {
            success = gifts.Take(request.activityID, request.giftID),
            gift = gifts.Records().Find(gift => gift.id == request.giftID),
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }
}
