/*
 * Patches single rows into the pages that VelkPayCache holds, so that a claim or a purchase
 * doesn't need the whole page again. Gifts, growth funds and condition gifts have lists that exist
 * from the start, while most other rows belong to a page that may still be null, and then the row
 * is dropped. The event pages share one row type and go through the private helpers Find, Update
 * and Count.
 */
using Banners.Messages;

namespace Banners.Client;

public sealed partial class VelkHttpWrapper
{
    // Single rows, as a claim or a purchase brings them.
    public sealed partial class VelkPayCache
    {
        public VelkGiftItem? VelkFindGiftItem(int id) => gifts.Find(g => g.id == id);

        public void VelkUpdateGift(VelkGiftItem? gift) => gifts.Merge(gift, static g => g.id);

        /// <summary>
        /// Returns the held list itself and not only the given gifts, so changes made to it by a
        /// caller reach the cache.
        /// </summary>
        public List<VelkGiftItem> VelkUpdateGifts(List<VelkGiftItem> given)
        {
            gifts.MergeAll(given, static g => g.id);
            return gifts;
        }

        public void UpdateGrowthFund(VelkGrowthFundResp? fund) => growthFundResps.Merge(fund, static f => f.id);

        public void VelkUpdateGrowthFunds(List<VelkGrowthFundResp> funds) => growthFundResps.MergeAll(funds, static f => f.id);

        public VelkConditionGiftResp? VelkFindConditionGiftResp(int type) =>
            conditionGiftResps.Find(g => g.conditionalType == type);

        /// <summary>
        /// The key is conditionalType, so there is one entry for each type of condition.
        /// </summary>
        public void VelkUpdateConditonGift(VelkConditionGiftResp? gift) =>
            conditionGiftResps.Merge(gift, static g => g.conditionalType);

        public void VelkUpdateConditonGifts(List<VelkConditionGiftResp> given) =>
            conditionGiftResps.MergeAll(given, static g => g.conditionalType);

        /// <summary>
        /// Needs no null check, since vipLevelGiftResp is created with the cache and is readonly.
        /// </summary>
        public void VelkUpdateVIPLevelGiftItem(VelkVIPLevelGiftItem? item) =>
            vipLevelGiftResp.items.Merge(item, static g => g.vipLevel);

        /// <summary>
        /// The level that a gift belongs to serves as its key. While the page is null, the row is
        /// dropped.
        /// </summary>
        public void VelkUpdateLevelGiftItem(VelkLevelGiftItem? item) => levelGiftResp?.items.Merge(item, static g => g.level);

        public void VelkUpdateLoginGiftItem(VelkLoginGiftItem? item) => loginGiftResp?.items.Merge(item, static g => g.day);

        /// <summary>
        /// The fight value that a reward asks for is its key, so two rewards in the page can't
        /// share the same needFight.
        /// </summary>
        public void VelkUpdateFightRewardItem(VelkFightRewardItem? item) =>
            fightRewardResp?.items.Merge(item, static g => g.needFight);

        /// <summary>
        /// Null can mean two things: the page isn't loaded, or it has no gift with this id.
        /// </summary>
        public VelkHuoDongGift? VelkFindPayGift(int id) => Find(payGiftResp?.huoDongGifts, id);

        public VelkHuoDongGift? VelkUpdatePayGift(VelkHuoDongGift? row) => Update(payGiftResp?.huoDongGifts, row);

        public VelkHuoDongGift? VelkUpdateLookForGift(VelkHuoDongGift? row) => Update(lookForGiftResp?.huoDongGifts, row);

        public VelkHuoDongGift? VelkUpdateHuntSoulGift(VelkHuoDongGift? row) => Update(huntSoulGiftResp?.huoDongGifts, row);

        public VelkHuoDongGift? VelkUpdatePayDayGift(VelkHuoDongGift? row) => Update(payDayGiftResp?.huoDongGifts, row);

        public VelkHuoDongGift? VelkUpdateDailyPayGift(VelkHuoDongGift? row) => Update(dailyPayGiftResp?.huoDongGifts, row);

        public VelkHuoDongGift? VelkUpdateSpendGoldGift(VelkHuoDongGift? row) => Update(spendgoldGiftResp?.huoDongGifts, row);

        /// <summary>
        /// The total gift is a single object beside the list of daily ones, so it is copied into
        /// directly and not searched by id.
        /// </summary>
        public VelkHuoDongGift? VelkUpdatePayDayTotalGift(VelkHuoDongGift? row) => payDayGiftResp?.totalGift?.CopyFrom(row);

        /// <summary>What the player has drawn so far counts for every step of the event.</summary>
        public void VelkUpdateLookForCount(int goldLookForCount) => Count(lookForGiftResp?.huoDongGifts, goldLookForCount);

        public void VelkUpdateHuntSoulCount(int goldHuntSoulCount) => Count(huntSoulGiftResp?.huoDongGifts, goldHuntSoulCount);

        public void VelkUpdateSpendGoldCount(int todaySpendGold) => Count(spendgoldGiftResp?.huoDongGifts, todaySpendGold);

        private static VelkHuoDongGift? Find(List<VelkHuoDongGift>? rows, int id) => rows?.Find(r => r.id == id);

        /// <summary>
        /// Gives back the result of the merge, or null when the page isn't loaded.
        /// </summary>
        private static VelkHuoDongGift? Update(List<VelkHuoDongGift>? rows, VelkHuoDongGift? row) =>
            rows?.Merge(row, static r => r.id);

        /// <summary>
        /// The rows of such an event are steps of one running total, so the same count is written
        /// to each of them.
        /// </summary>
        private static void Count(List<VelkHuoDongGift>? rows, int count)
        {
            foreach (var row in rows ?? [])
            {
                row.count = count;
                // With a count of 5, an unearned row that needs 3 or 5 becomes claimable, and one
                // that needs 10 stays unearned. Only Unearned is ever changed: a row already
                // claimed isn't offered again, and a lower count later takes nothing back.
                if (row.ReceivedStatus == Unearned && row.needCount <= count)
                    row.ReceivedStatus = Claimable;
            }
        }
    }
}
