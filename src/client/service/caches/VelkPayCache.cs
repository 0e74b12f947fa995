using Banners.Messages;

namespace Banners.Client;

public sealed partial class VelkHttpWrapper
{
    /// <summary>
    /// Everything that is bought or given. What the server has not sent since the player came is null.
    /// </summary>
    public sealed partial class VelkPayCache
    {
        public readonly List<VelkGiftItem> gifts = [];

        /// <summary>Its page holds them over a change of the day.</summary>
        public readonly VelkVIPLevelGiftResp vipLevelGiftResp = new();
        public List<VelkGrowthFundResp> growthFundResps = [];
        public List<VelkConditionGiftResp> conditionGiftResps = [];

        public VelkBuySilver? buySilver;
        public BuyResp? buyPower;
        public VelkMonthCardResp? monthCard;
        public LifeTimeCardResp? lifeTimeCard;
        public VelkFirstPayGiftResp? firstPayGift;
        public VelkVIPGiftResp? vipGiftResp;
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

        public void VelkClear()
        {
            gifts.Clear();
            growthFundResps = [];
            conditionGiftResps = [];
            juBaoPenResp = null;
        }
    }
}
