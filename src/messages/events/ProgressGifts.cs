/*
 * Carries four families of gifts for progress: player level, login days, fight power and login
 * days in total. The first three work alike: a state message lists the steps, a request names one
 * step by its level, day or fight value, and the reply returns a single step with an allReceived
 * flag and the changed player data. The fourth groups its gifts into tabs, asks by type and id,
 * and its reply contains no gift.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract, MergeInPlace, MergeUnlessEmpty]
public class VelkLevelGiftItem
{
    /// <summary>
    /// The key of the step: VelkRewardLevelGiftReq asks by it, and the item in the reply can be
    /// found again in the list by it.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int level;
    [ProtoMember(2, IsRequired = true)] public bool received;
    [ProtoMember(3, IsRequired = true)] public List<VelkRewardItem> rewardItems = [];
}

[ProtoContract]
public class VelkLevelGiftResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkLevelGiftItem> items = [];
    /// <summary>
    /// Sent as a field of its own, not worked out from the items, so it has to be taken over from
    /// the reply after a claim.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public bool allReceived;
}

[ProtoContract]
public class VelkRewardLevelGiftReq
{
    [ProtoMember(1, IsRequired = true)] public int Level;
}

[ProtoContract]
public class VelkRewardLevelGiftResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// Just the one step; null when the reply has none, so check before putting it into the list.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkLevelGiftItem? item;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(5, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(6, IsRequired = true)] public bool allReceived;
}

/// <summary>Status 0 not reached, 1 can be taken, 2 taken.</summary>
[ProtoContract, MergeInPlace, MergeUnlessEmpty]
public class VelkLoginGiftItem
{
    [ProtoMember(1, IsRequired = true)] public int day;
    /// <summary>
    /// Three steps, unlike the bool of level and fight gifts, which cannot tell an unreached step
    /// from one that can be taken.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int status;
    [ProtoMember(3, IsRequired = true)] public List<VelkRewardItem> rewardItems = [];
}

[ProtoContract]
public class VelkLoginGiftResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkLoginGiftItem> items = [];
    [ProtoMember(2, IsRequired = true)] public bool allReceived;
}

[ProtoContract]
public class VelkRewardLoginGiftReq
{
    [ProtoMember(1, IsRequired = true)] public int day;
}

[ProtoContract]
public class VelkRewardLoginGiftResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkLoginGiftItem? item;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(5, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(6, IsRequired = true)] public bool allReceived;
}

/// <summary>A reward for fight power, for the first players that claim it.</summary>
[ProtoContract, MergeInPlace, MergeUnlessEmpty]
public class VelkFightRewardItem
{
    /// <summary>
    /// Shared between players, so it can change while this player does nothing, and a copy from an
    /// earlier message may be out of date.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int leaveCount;
    [ProtoMember(2, IsRequired = true)] public int totalCount;
    [ProtoMember(3, IsRequired = true)] public int needFight;
    [ProtoMember(4, IsRequired = true)] public bool received;
    [ProtoMember(5, IsRequired = true)] public List<VelkRewardItem> rewardItemList = [];
}

[ProtoContract]
public class VelkFightRewardResp
{
    /// <summary>
    /// On tag 1 here but on tag 2 in the level and login states, so these classes do not share a
    /// layout.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public bool allReceived;
    [ProtoMember(2, IsRequired = true)] public List<VelkFightRewardItem> items = [];
}

[ProtoContract]
public class VelkGetFightRewardReq
{
    [ProtoMember(1, IsRequired = true)] public int fight;
}

[ProtoContract]
public class VelkGetFightRewardResp
{
    /// <summary>
    /// A number where the level and login replies have a success flag. Both are varints on the
    /// wire, so reading one as the other raises no error.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkFightRewardItem? item;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(5, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(6, IsRequired = true)] public bool allReceived;
}

/// <summary>Gifts for all login days together.</summary>
[ProtoContract]
public class VelkLeiJiLoginGiftResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkLeiJiLoginTab> tabs = [];
}

[ProtoContract]
public class VelkLeiJiLoginTab
{
    [ProtoMember(1, IsRequired = true)] public int tabType;
    [ProtoMember(2, IsRequired = true)] public string title = "";
    [ProtoMember(3, IsRequired = true)] public string desc = "";
    [ProtoMember(4, IsRequired = true)] public string tabTitle = "";
    [ProtoMember(5, IsRequired = true)] public List<VelkLeiJiLoginGiftItem> leiJiItems = [];
    [ProtoMember(6, IsRequired = true)] public int vipLevel;
}

[ProtoContract]
public class VelkLeiJiLoginGiftItem
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public int id;
    [ProtoMember(3, IsRequired = true)] public int curDays;
    [ProtoMember(4, IsRequired = true)] public int totalDays;
    [ProtoMember(5, IsRequired = true)] public string loginDesc = "";
    [ProtoMember(6, IsRequired = true)] public List<VelkRewardItem> rewardItems = [];
    /// <summary>
    /// Set per gift as well as per tab, so the two can differ.
    /// </summary>
    [ProtoMember(7, IsRequired = true)] public int vipLevel;
}

[ProtoContract]
public class VelkLeiJiLoginGiftReq
{
    [ProtoMember(1, IsRequired = true)] public int type;
    [ProtoMember(2, IsRequired = true)] public int id;
}

[ProtoContract]
public class LeiJiLoginGiftRewardResp
{
    /// <summary>
    /// With no gift in the reply, this flag is all it says about the claimed row itself.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(3, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}
