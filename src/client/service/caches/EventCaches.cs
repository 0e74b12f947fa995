/*
 * Holds the last known state of the sign-in, the roulette, the limited draw, the dice board, the
 * tasks and the mail, one cache class for each. A reply for a whole page goes into the public
 * fields, and the update methods then patch single rows inside it. Those patches find their row by
 * a key such as the day or needCount. Apart from the mail, a single row is dropped when the page
 * holds no match for it.
 */
using Banners.Messages;
using static Banners.Messages.VelkPlayerMailDetail;

namespace Banners.Client;

public sealed partial class VelkHttpWrapper
{
    /// <summary>The month's sign-in; nothing between two players.</summary>
    public sealed class VelkSignCache
    {
        public SignInitResp? signInitResp;

        /// <summary>
        /// A sign-in for one day touches three places: the month's count, the row of that day and
        /// the total reward. Without a loaded page there is nothing to patch, so the reply is
        /// dropped.
        /// </summary>
        public void VelkUpdateSignInitResp(int day, SignResp signResp)
        {
            if (signInitResp == null)
                return;
            signInitResp.monthSignTotal = signResp.monthSignTotal;
            VelkUpdateSignReward(day, signResp.signStatus);
            VelkUpdateTotalSignReward(signResp.totalSignReward);
        }

        /// <summary>
        /// Goes through all rows, so each row with this day gets the status. An unknown day or an
        /// unloaded page changes nothing.
        /// </summary>
        public void VelkUpdateSignReward(int day, int signStatus)
        {
            foreach (var reward in signInitResp?.signRewards ?? [])
                if (reward.day == day)
                    reward.signStatus = signStatus;
        }

        /// <summary>
        /// Copies into the total reward that the page already holds. If the page came without one,
        /// none is added.
        /// </summary>
        public void VelkUpdateTotalSignReward(TotalSignReward? total) => signInitResp?.totalSignReward?.CopyFrom(total);
    }

    public sealed class VelkRouletteCache
    {
        public readonly VelkRouletteResp resp = new();
        public List<VelkRewardRecord> rewards = [];

        /// <summary>
        /// The needCount of a box serves as its key: a val with needCount 10 is copied into the row
        /// for 10 and leaves the others alone. A null val matches no row.
        /// </summary>
        public void VelkUpdateRewardItem(VelkBoxRewardItem? val) =>
            resp.rewards.Find(b => b.needCount == val?.needCount)?.CopyFrom(val);
    }

    /// <summary>The general who can be drawn for a limited time.</summary>
    public sealed class VelkLimitWuJiangCache
    {
        public readonly VelkLimitWuJiangResp resp = new();
        public List<VelkRewardRecord> rewards = [];

        public void VelkUpdateRewardItem(VelkBoxRewardItem? val) =>
            resp.rewards.Find(b => b.needCount == val?.needCount)?.CopyFrom(val);
    }

    /// <summary>The dice board.</summary>
    public sealed class VelkBigMillionaireCache
    {
        public readonly VelkDiceResp resp = new();
        public List<VelkRewardRecord> rewards = [];

        /// <summary>
        /// There is one lap reward here and not a list of boxes, so no search by needCount is
        /// needed.
        /// </summary>
        public void VelkUpdateRewardItem(VelkBoxRewardItem? val) => resp.lapRewardItem?.CopyFrom(val);
    }

    public sealed class VelkTaskCache
    {
        public readonly List<VelkTaskContent> taskContents = [];

        /// <summary>The server always sends all tasks.</summary>
        public void VelkAddTaskContents(List<VelkTaskContent>? contents) => taskContents.CopyFrom(contents);
    }

    public sealed class VelkMailCache
    {
        public readonly VelkPlayerMailInfo mailInfo = new();

        /// <summary>
        /// The result is a new array, so a caller can loop over it while VelkUpdateMail removes
        /// mails from the list. The mails in it are the held objects themselves. A null predicate
        /// selects all of them.
        /// </summary>
        public VelkPlayerMailDetail[] VelkFindMails(Predicate<VelkPlayerMailDetail>? isMailInclude) =>
            [.. mailInfo.mails.FindAll(isMailInclude ?? (static _ => true))];

        /// <summary>One that has been deleted goes.</summary>
        public void VelkUpdateMail(VelkPlayerMailDetail? mail)
        {
            // An id alone doesn't identify a mail: (true, 7) and (false, 7) are two different
            // ones. The status is read from the entry that Merge returns, and that same entry is
            // then removed.
            if (mailInfo.mails.Merge(mail, static m => (m.isPersonal, m.id)) is { status: Status_DontShow } deleted)
                mailInfo.mails.Remove(deleted);
        }

        public void VelkUpdateMails(List<VelkPlayerMailDetail>? mails)
        {
            foreach (var mail in mails ?? [])
                VelkUpdateMail(mail);
        }

        public void Clear() => mailInfo.mails.Clear();
    }
}
