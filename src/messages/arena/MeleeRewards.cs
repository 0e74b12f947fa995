namespace Banners.Messages;

/// <summary>Which row of the melee's rewards is a player's. The screen shows and the server pays by this one rule.</summary>
public static class MeleeRewards
{
    extension(VelkInitMeleePvpInfo season)
    {
        public VelkMeleePvpRewardItem GetDailyReward(int grade, int rank, float percent) =>
            season.GetReward(season.dailyRewardItems, grade, rank, percent);

        public VelkMeleePvpRewardItem GetSeasonReward(int grade, int rank, float percent) =>
            season.GetReward(season.seasonRewardItems, grade, rank, percent);

        /// <summary>Where none fits it is the first, and without rows an empty one.</summary>
        public VelkMeleePvpRewardItem GetReward(List<VelkMeleePvpRewardItem> rows, int grade, int rank, float percent) =>
            rows.Find(row => row.grade == grade && (grade < season.maxGrade || grade == season.maxGrade && Covers(row, rank, percent)))
            ?? rows.FirstOrDefault()
            ?? new();
    }

    private static bool Covers(VelkMeleePvpRewardItem row, int rank, float percent)
    {
        if (row.rank < 1)
            return row.start < percent && percent <= row.end;
        return row.rank == rank && (row.end > 0 ? percent <= row.end : row.start <= 0);
    }
}
