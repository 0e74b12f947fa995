using Banners.Messages;

namespace Banners.Client;

public sealed partial class VelkHttpWrapper
{
    /// <summary>
    /// Everything that is bought or given. The first record of a kind is kept; later ones are copied into it. What the server has not
    /// sent since the player came is null.
    /// </summary>
    public sealed partial class VelkPayCache
    {
        public readonly List<VelkGiftItem> gifts = [];
        public List<VelkGrowthFundResp> growthFundResps = [];
        public List<VelkConditionGiftResp> conditionGiftResps = [];

        public VelkBuySilver? buySilver;
        public BuyResp? buyPower;
        public VelkMonthCardResp? monthCard;
        public LifeTimeCardResp? lifeTimeCard;
        public VelkFirstPayGiftResp? firstPayGift;
        public VelkVIPGiftResp? vipGiftResp;
        public VelkVIPLevelGiftResp? vipLevelGiftResp;
        public VelkDayPayLittleResp? dayPayLittleResp;
        public VelkHuntHorseInitResp? huntHorseInitResp;
        public VelkHuntSoulInitResp? huntSoulInitResp;

        // Gifts for what the player has done.
        public VelkLevelGiftResp? levelGiftResp;
        public VelkLoginGiftResp? loginGiftResp;
        public VelkOnlineGiftResp? onlineGiftResp;
        public VelkFightRewardResp? fightRewardResp;
        public CreateRoleRewardResp? createRoleRewardResp;
        public VelkLeiJiLoginGiftResp? leiJiLoginGiftResp;

        // Events.
        public VelkPayGiftResp? payGiftResp;
        public VelkPayDayGiftResp? payDayGiftResp;
        public VelkDailyPayGiftResp? dailyPayGiftResp;
        public VelkSpendGoldGiftResp? spendgoldGiftResp;
        public VelkLookForGiftResp? lookForGiftResp;
        public VelkHuntSoulGiftResp? huntSoulGiftResp;
        public VelkCallOutGiftResp? callOutGiftResp;
        public VelkCaiShenResp? caiShenResp;
        public VelkJuBaoPenResp? juBaoPenResp;

        public VelkBuySilver? VelkUpdateBuySilver(VelkBuySilver? val) => Keep(ref buySilver, val);

        public BuyResp? VelkUpdateBuyPower(BuyResp? val) => Keep(ref buyPower, val);

        public VelkMonthCardResp? VelkUpdateMonthCard(VelkMonthCardResp? val) => Keep(ref monthCard, val);

        public LifeTimeCardResp? UpdateLifeTimeCard(LifeTimeCardResp? val) => Keep(ref lifeTimeCard, val);

        public VelkFirstPayGiftResp? VelkUpdateFirstPayGift(VelkFirstPayGiftResp? val) => Keep(ref firstPayGift, val);

        public VelkVIPGiftResp? VelkUpdateVIPGiftResp(VelkVIPGiftResp? val) => Keep(ref vipGiftResp, val);

        public VelkVIPLevelGiftResp? VelkUpdateVIPLevelGiftResp(VelkVIPLevelGiftResp? val) => Keep(ref vipLevelGiftResp, val);

        public void VelkUpdateDayPayLittleResp(VelkDayPayLittleResp? val) => Keep(ref dayPayLittleResp, val);

        public void VelkUpdateHuntHorseResp(VelkHuntHorseInitResp? val) => Keep(ref huntHorseInitResp, val);

        public void VelkUpdateHuntSoulResp(VelkHuntSoulInitResp? val) => Keep(ref huntSoulInitResp, val);

        public VelkLevelGiftResp? VelkUpdateLevelGiftResp(VelkLevelGiftResp? val) => Keep(ref levelGiftResp, val);

        public VelkLoginGiftResp? VelkUpdateLoginGiftResp(VelkLoginGiftResp? val) => Keep(ref loginGiftResp, val);

        public VelkOnlineGiftResp? VelkUpdateOnlineGiftResp(VelkOnlineGiftResp? val) => Keep(ref onlineGiftResp, val);

        public VelkFightRewardResp? VelkUpdateFightRewardResp(VelkFightRewardResp? val) => Keep(ref fightRewardResp, val);

        public CreateRoleRewardResp? UpdateCreateRoleGift(CreateRoleRewardResp? val) => Keep(ref createRoleRewardResp, val);

        public void VelkUpdateLeiJiLoginGiftResp(VelkLeiJiLoginGiftResp? val) => Keep(ref leiJiLoginGiftResp, val);

        public VelkPayGiftResp? VelkUpdatePayGiftResp(VelkPayGiftResp? val) => Keep(ref payGiftResp, val);

        public VelkPayDayGiftResp? VelkUpdatePayDayGiftResp(VelkPayDayGiftResp? val) => Keep(ref payDayGiftResp, val);

        public VelkDailyPayGiftResp? VelkUpdateDailyPayGiftResp(VelkDailyPayGiftResp? val) => Keep(ref dailyPayGiftResp, val);

        public VelkSpendGoldGiftResp? VelkUpdateSpendGoldGiftResp(VelkSpendGoldGiftResp? val) => Keep(ref spendgoldGiftResp, val);

        public VelkLookForGiftResp? VelkUpdateLookForGiftResp(VelkLookForGiftResp? val) => Keep(ref lookForGiftResp, val);

        public VelkHuntSoulGiftResp? VelkUpdateHuntSoulGiftResp(VelkHuntSoulGiftResp? val) => Keep(ref huntSoulGiftResp, val);

        public VelkCallOutGiftResp? VelkUpdateCallOutGift(VelkCallOutGiftResp? val) => Keep(ref callOutGiftResp, val);

        public VelkCaiShenResp? VelkUpdateCaiShenResp(VelkCaiShenResp? val) => Keep(ref caiShenResp, val);

        public VelkJuBaoPenResp? VelkUpdateJuBaoPenResp(VelkJuBaoPenResp? val) => Keep(ref juBaoPenResp, val);

        public VelkBuySilver? VelkGetBuySilver() => buySilver;

        public BuyResp? VelkGetBuyPower() => buyPower;

        public VelkMonthCardResp? VelkGetMonthCard() => monthCard;

        public LifeTimeCardResp? getLifeTimeCard() => lifeTimeCard;

        public VelkCallOutGiftResp? GetCallOutGift() => callOutGiftResp;

        public VelkFirstPayGiftResp? VelkGetFirstPayGift() => firstPayGift;

        public VelkVIPGiftResp? VelkGetVIPGiftResp() => vipGiftResp;

        /// <summary>The gifts of the VIP levels stay: a page holds them over a change of the day.</summary>
        public void VelkClear()
        {
            gifts.Clear();
            growthFundResps = [];
            conditionGiftResps = [];
            (buySilver, buyPower, monthCard, lifeTimeCard, firstPayGift, vipGiftResp) = (null, null, null, null, null, null);
            (dayPayLittleResp, huntHorseInitResp, huntSoulInitResp) = (null, null, null);
            (levelGiftResp, loginGiftResp, onlineGiftResp, fightRewardResp, createRoleRewardResp, leiJiLoginGiftResp) = (
                null,
                null,
                null,
                null,
                null,
                null
            );
            (payGiftResp, payDayGiftResp, dailyPayGiftResp, spendgoldGiftResp, lookForGiftResp, huntSoulGiftResp) = (
                null,
                null,
                null,
                null,
                null,
                null
            );
            (callOutGiftResp, caiShenResp, juBaoPenResp) = (null, null, null);
        }

        private static T? Keep<T>(ref T? held, T? given)
            where T : class => held = held?.CopyFrom(given) ?? given;
    }
}
