using Banners.Messages;

namespace Banners.Client;

/// <summary>What the server's settings mean for the present player.</summary>
public static class SysInfo
{
    extension(VelkSysInfo info)
    {
        /// <summary>The next reward for a passed chapter; null when all have been taken.</summary>
        public VelkPassReward? NextPassReward => info.PassReward(Session.VelkNextPassRewardLevelId);
        public VelkPassReward? NextHardPassReward => info.PassReward(Session.VelkNextHardPassRewardLevelId);
        public VelkPassReward? NextHellPassReward => info.PassReward(Session.VelkNextHellPassRewardLevelId);

        public bool PassRewardAllReceived => info.NextPassReward == null;
        public bool PassHardRewardAllReceived => info.NextHardPassReward == null;
        public bool PassHellRewardAllReceived => info.NextHellPassReward == null;

        /// <summary>What the player may buy a day.</summary>
        public VelkBuyCount? CurrentVIPBuyCount => info.buyCountList.Find(c => c.vip == Session.VelkPlayerInfo.VipLevel);
        public VelkVIPLevelInfo? CurrentVIPLevelInfo => info.vipLevelInfos.Find(v => v.vip == Session.VelkPlayerInfo.VipLevel);

        private VelkPassReward? PassReward(int levelId) => info.passRewards.Find(r => r.levelId == levelId);
    }
}
