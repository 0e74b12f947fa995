using Banners.Messages;

namespace Banners.Client;

/// <summary>What the records of the daily tasks and of the sign-in tell and take in.</summary>
public static class DailyRecords
{
    extension(SignInitResp signs)
    {
        /// <summary>The next day to be signed, or the one signed last.</summary>
        public SignReward? TodaySignReward
        {
            get
            {
                int day = signs.monthSignTotal + (signs.signRewards.Exists(static d => d.signStatus == 1) ? 1 : 0);
                return signs.signRewards.Find(d => d.day == day);
            }
        }
    }

    extension(VelkInitTaskVitalityBox vitality)
    {
        /// <summary>It is lost at the end of the day.</summary>
        public bool ChestWaits =>
            vitality.dailyTaskVitalityBoxes.Exists(static box => box.status == EDailyTaskBoxType.CAN_RECEIVE);

        public void UpdateVitality(VelkTaskContent? task) => vitality.curVitality += task?.activityPower ?? 0;

        public void UpdatedailyTaskVitalityBoxes(List<VelkDailyTaskVitalityBox> boxes)
        {
            foreach (var (held, given) in vitality.dailyTaskVitalityBoxes.Zip(boxes))
                (held.boxId, held.status) = (given.boxId, given.status);
        }
    }
}
