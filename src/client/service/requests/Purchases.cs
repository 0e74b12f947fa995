/*
 * Buys silver, power and goods for gold, redeems gift codes and lists what is sold for money. The
 * current offers for silver and power are read from payCache; a purchase passes the offer in its
 * reply through Keep, so that the callback sees what Keep returned. The gift list comes from
 * payCache too, narrowed when useApplePay is set.
 */
using Banners.Messages;

namespace Banners.Client;

// What gold buys outside the stores, the list of what money buys, and gift codes.
public sealed partial class VelkHttpWrapper
{
    /// <summary>The publisher's own way of paying knows no higher price.</summary>
    private const float HighestPrice = 648;

    /// <summary>
    /// The offer may be null, and the callback has to cope with that.
    /// </summary>
    public void VelkInitBuySilver(Action<VelkBuySilver?>? onFinished) => Finish(onFinished, payCache.buySilver);

    public void VelkBuySilver(int count, Action<VelkBuySilverResp>? onFinished, Action? onError) =>
        Ask(
            "BuySilver",
            new BuyReq { count = count },
            (VelkBuySilverResp r) =>
            {
                // Done before Finish, so that the callback finds the kept offer inside the reply.
                r.resp = Keep(r.resp);
                Finish(onFinished, r, r.playerInfo);
            },
            onError
        );

    public void VelkInitBuyPower(Action<BuyResp?>? onFinished) => Finish(onFinished, payCache.buyPower);

    /// <summary>
    /// Keep runs while the arguments are worked out, hence before Finish. The callback gets the
    /// offer alone, which may be null, and not the whole reply.
    /// </summary>
    public void VelkBuyPower(Action<BuyResp?>? onFinished, Action? onError) =>
        Ask("BuyPower", new BuyReq(), (BuyPowerResp r) => Finish(onFinished, Keep(r.resp), r.playerInfo), onError);

    /// <summary>
    /// As in VelkBuyConsumeGood, a refusal comes as false through onFinished, not through onError.
    /// </summary>
    public void VelkBuySaodangling(int count, Action<bool>? onFinished, Action? onError) =>
        Ask(
            "BuySaodangling",
            new VelkBuySaodanglingReq { count = count },
            (VelkBuySaodanglingResp r) => Finish(onFinished, r.success, r.playerInfo, r.item),
            onError
        );

    public void VelkBuyConsumeGood(string itemName, int count, Action<bool>? onFinished, Action? onError) =>
        Ask(
            "BuyConsumeGood",
            new BuyConsumeGoodReq { itemName = itemName, count = count },
            (BuyConsumeGoodResp r) => Finish(onFinished, r.success, r.playerInfo, r.item),
            onError
        );

    public void VelkRewardGiftCode(string code, Action<VelkGiftCodeResp>? onFinished, Action? onError) =>
        Ask(
            "RewardGiftCode",
            new VelkGiftCodeReq { code = code },
            (VelkGiftCodeResp r) => Finish(onFinished, r, r.playerInfo, r.infos, r.packageItems),
            onError
        );

    /// <summary>
    /// With useApplePay, an item at exactly 648 stays, one at 649 goes, and a month card goes at
    /// whatever price. That branch builds a new list; the other hands out payCache's own, so a
    /// callback must not sort or change what it gets.
    /// </summary>
    public void VelkGetGiftList(Action<List<VelkGiftItem>>? onFinished) =>
        Finish(
            onFinished,
            useApplePay
                ? payCache.gifts.FindAll(static p =>
                    p is { price: <= HighestPrice, giftType: not (ProductKind.MonthCard or ProductKind.LifeTimeCard) }
                )
                : payCache.gifts
        );

    /// <summary>
    /// The first match in the full list, without the limits of VelkGetGiftList, or null if there is
    /// none.
    /// </summary>
    public VelkGiftItem? VelkGetGrowthFundGiftItem() => payCache.gifts.Find(static p => p.giftType == ProductKind.GrowthFund);
}
