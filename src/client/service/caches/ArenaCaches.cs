using Banners.Messages;

namespace Banners.Client;

public sealed partial class VelkHttpWrapper
{
    /// <summary>The ladder arena.</summary>
    public sealed class VelkPVPCache
    {
        public readonly VelkPVPInfo pvpInfo = new();
        public readonly List<VelkRewardRecord> rewards = [];

        /// <summary>The seconds, of all that have passed, from which the cross-server arena and the melee allow a fight.</summary>
        public double crossFightFrom,
            meleeFightFrom;

        public void VelkUpdateFormation(VelkFormation? formation) => pvpInfo.formation.CopyFrom(formation);

        public void VelkAddRewardRecords(List<VelkRewardRecord> records) => rewards.CopyFrom(records);

        public void Clear() => rewards.Clear();
    }

    /// <summary>The king arena, fought by several teams in a row.</summary>
    public sealed class VelkWangZheCache
    {
        public readonly VelkWangZhePB wangZheInfo = new();

        public void VelkUpdateInfo(VelkWangZheInfo? info) => wangZheInfo.info.CopyFrom(info);

        public void VelkUpdateFormation(List<VelkFormation> formations) => wangZheInfo.formations.CopyFrom(formations);

        public void VelkUpdateRank(int rank) => wangZheInfo.info.rank = rank;
    }

    /// <summary>The world boss.</summary>
    public sealed class VelkMoWangCache
    {
        public readonly VelkMoWangResp resp = new();
        public readonly List<VelkRewardRecord> rewards = [];

        public void AddRewardRecords(List<VelkRewardRecord> records) => rewards.CopyFrom(records);

        public void VelkClear() => rewards.Clear();
    }

    /// <summary>The immortal mode.</summary>
    public sealed class VelkXianRenCache
    {
        public readonly XianRenResp resp = new();
        public readonly List<VelkRewardRecord> rewards = [];

        public void VelkAddRewardRecords(List<VelkRewardRecord> records) => rewards.CopyFrom(records);

        public void VelkClear() => rewards.Clear();
    }

    /// <summary>The treasure escorts: one entry for each slot, and the escorts that can be chosen.</summary>
    public sealed class VelkHuBaoCache
    {
        public readonly VelkHuBaoResp resp = new();
        public List<VelkHuSongItem> huSongItems = [];

        public void VelkUpdateInitHuBaoResp(VelkInitHuBaoResp? val)
        {
            VelkUpdateHuBaoResp(val?.resp);
            huSongItems = val?.items ?? [];
        }

        public void VelkUpdateHuBaoResp(VelkHuBaoResp? val) => resp.CopyFrom(val);

        public void VelkUpdateHuBaoItem(VelkHuBaoItem? val) => resp.items.Merge(val, static e => e.pos);

        public void VelkClear() => huSongItems = [];
    }

    /// <summary>The map of the conquest, the same for every player.</summary>
    public sealed class VelkConquerCache
    {
        public VelkConquerConfigInfo? conquerConfigInfo;
    }
}
