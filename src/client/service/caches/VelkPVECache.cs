using Banners.Messages;

namespace Banners.Client;

public sealed partial class VelkHttpWrapper
{
    /// <summary>The campaign: every chapter in short, and those in full that have been opened.</summary>
    public sealed class VelkPVECache
    {
        /// <summary>The chapter that the player has reached, and the stage in it; both count from 1.</summary>
        public int currentDaGuanIndex,
            currentXiaoGuanIndex;
        public List<VelkDaGuanIndex> daGuans = [];
        public readonly List<VelkDaGuanDetail> daGuanDetails = [];
        public readonly List<VelkPveChapterRewardResp> pveChapterRewardResps = [];

        public VelkDaGuanIndex[] DaGuans => [.. daGuans];

        public VelkDaGuanDetail? VelkFindDaGuanDetail(int daGuanID) => daGuanDetails.Find(d => d.info.id == daGuanID);

        public VelkDaGuanDetail? VelkGetDaGuanDetail(int daGuanID) => VelkFindDaGuanDetail(daGuanID);

        public VelkPveChapterRewardResp? VelkFindPveChapterReward(int daGuanID) =>
            pveChapterRewardResps.Find(r => r.daGuan == daGuanID);

        public void VelkUpdateDaGuanIndex(VelkDaGuanInfo info)
        {
            if (daGuans.Find(d => d.id == info.id) is not { } entry)
                return;
            (entry.locked, entry.pass, entry.boxStatus) = (info.locked, info.pass, info.boxStatus);
            entry.boxStatusList = [.. info.boxStatusList];
        }

        /// <returns>The state that is now held; null when the chapter has not been opened.</returns>
        public VelkDaGuanInfo? VelkUpdateDaGuanDetailInfo(VelkDaGuanInfo info)
        {
            VelkUpdateDaGuanIndex(info);
            return VelkFindDaGuanDetail(info.id)?.info.CopyFrom(info);
        }

        public VelkDaGuanDetail VelkUpdateDaGuanDetail(VelkDaGuanDetail detail)
        {
            VelkUpdateDaGuanIndex(detail.info);
            return daGuanDetails.Merge(detail, static d => d.info.id)!;
        }

        public void UpdateDaGuanDetails(List<VelkDaGuanDetail> details)
        {
            if (daGuanDetails.Count == 0)
                daGuanDetails.AddRange(details);
            else
                foreach (var detail in details)
                    VelkUpdateDaGuanDetail(detail);
        }

        public void UpdatePveChapterRewards(List<VelkPveChapterRewardResp>? rows) =>
            pveChapterRewardResps.MergeAll(rows, static r => r.daGuan);

        public VelkXiaoGuan? VelkGetXiaoGuan(int daGuanID, int xiaoGuanID) =>
            VelkFindDaGuanDetail(daGuanID)?.xiaoGuans.ElementAtOrDefault(xiaoGuanID - 1);

        /// <summary>A stage of a chapter that has not been opened comes with the chapter.</summary>
        public VelkXiaoGuan? VelkUpdateXiaoGuan(VelkXiaoGuan? stage) =>
            stage == null ? null : VelkGetXiaoGuan(stage.daguanID, stage.id)?.CopyFrom(stage);

        public void VelkClear()
        {
            currentDaGuanIndex = currentXiaoGuanIndex = 0;
            daGuans = [];
            daGuanDetails.Clear();
            pveChapterRewardResps.Clear();
        }
    }
}
