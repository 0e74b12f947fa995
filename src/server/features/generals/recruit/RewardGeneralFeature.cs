/*
 * Offers a player the souls of one general on a limited number of days in each period, counted
 * from the day his account was created. Fortnight finds the period, Offer derives the general and
 * the status from it and from the claimed days, and Claim acts only on an offer that is open
 * today. Offer changes nothing; days of earlier periods are ignored there and removed by the next
 * claim.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>In each fortnight of a player one general sends him souls on some days, enough to call him.</summary>
public sealed class RewardGeneralFeature : IFeature
{
    public void Map(Router router) => router.Map<ServerAccept, VelkRewardWuJiangResp>("RewardWuJiang", (c, _) => Claim(c));

    public void Load(Call c, VelkMainPBRespExt main) => main.rewardWuJiangInit = Offer(c);

    /// <summary>The present period, and how many came before it.</summary>
    private static (Period Days, int Number) Fortnight(Call c)
    {
        int length = c.Rules.Whole("rewardGeneralPeriod"),
            created = c.Realm.DayOf(c.Player.Created);
        // With a length of 14, created on day 100 and today 130, 30 / 14 gives number 2, and the
        // period runs from 128 to 141. Math.Max keeps the number from going below 0.
        int number = Math.Max(0, c.Today - created) / length;
        int first = created + number * length;
        return (new(first, first + length - 1), number);
    }

    private static VelkRewardWuJiangInitResp Offer(Call c)
    {
        var (period, number) = Fortnight(c);
        var claimed = c.Player.RewardGeneral.Days.FindAll(period.Contains);
        int portions = c.Rules.Whole("rewardGeneralDays");
        bool hasToday = claimed.Contains(c.Today);
        // On the day of the last portion the status is still TODAY_RECEIVED; FINISHED follows from
        // the next day on.
        if (claimed.Count >= portions && !hasToday || !c.IsUnlocked("comrade"))
            return new() { rewardWuJiangStatus = VelkERewardWuJiangStatus.FINISHED };
        // The generals take turns by period and start over after the last: with 5 rows, period
        // number 7 gives index 2. Today counts in validity, so day 130 of a period ending on 141
        // leaves 12.
        var generals = c.Rules.Data["srv_rewardgeneral"].Rows.ToList();
        return new()
        {
            rewardWuJiangStatus = hasToday ? VelkERewardWuJiangStatus.TODAY_RECEIVED : VelkERewardWuJiangStatus.TODAY_CANRECEIVE,
            soulName = Purse.Souls + generals[number % generals.Count].Key,
            totalDay = portions,
            dailyCount = c.Rules.Whole("rewardGeneralSouls"),
            validity = period.Last - c.Today + 1,
        };
    }

    private static VelkRewardWuJiangResp Claim(Call c)
    {
        var offer = Offer(c);
        // Claiming also needs summoning to be unlocked, though the offer is shown without it; the
        // reply then repeats the offer's status without success.
        if (offer.rewardWuJiangStatus != VelkERewardWuJiangStatus.TODAY_CANRECEIVE || !c.IsUnlocked("summoning"))
            return new() { rewardWuJiangStatus = offer.rewardWuJiangStatus };
        var days = c.Player.RewardGeneral.Days;
        days.RemoveAll(day => !Fortnight(c).Days.Contains(day));
        days.Add(c.Today);
        c.Give(offer.soulName, offer.dailyCount);
        return new()
        {
            success = true,
            rewardWuJiangStatus = VelkERewardWuJiangStatus.TODAY_RECEIVED,
            info = c.ChangedSummaries()[0],
        };
    }
}
