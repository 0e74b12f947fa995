/*
 * Covers three ways to claim campaign rewards: for a finished chapter, for a star box and for a
 * level. Each has a small request that names its target by number and an answer with a success
 * flag, the player's new state and the items and generals gained. The answers resemble each other
 * but number their fields differently, so each must be read as its own type.
 * VelkPveChapterRewardResp describes a reward for display and also travels inside
 * VelkPVEBattleResp.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>The reward for finishing one chapter.</summary>
[ProtoContract]
public class VelkPveChapterRewardResp
{
    [ProtoMember(1, IsRequired = true)] public string desc1 = "";
    [ProtoMember(2, IsRequired = true)] public string desc2 = "";
    [ProtoMember(3, IsRequired = true)] public string desc3 = "";
    [ProtoMember(4, IsRequired = true)] public string bigIcon = "";
    [ProtoMember(5, IsRequired = true)] public string smallIcon = "";
    [ProtoMember(6, IsRequired = true)] public List<VelkRewardItem> rewardItems = [];
    [ProtoMember(7, IsRequired = true)] public int status;
    /// <summary>
    /// Identifies the chapter; the same number goes into daguanId of VelkPveChapterRewardReq to
    /// claim the reward.
    /// </summary>
    [ProtoMember(8, IsRequired = true)] public int daGuan;
    [ProtoMember(9, IsRequired = true)] public string specialEffect = "";
}

[ProtoContract]
public class VelkPveChapterRewardReq
{
    [ProtoMember(1, IsRequired = true)] public int daguanId;
}

[ProtoContract]
public class VelkGetPassChapterRewardResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// Tag 2 here, but tag 3 in the other two claim answers, where another field sits in between.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(3, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    /// <summary>
    /// Lists what was won, while packageItems and infos hold the entries for the player's stock; do
    /// not add the two together.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public List<VelkRewardItem> rewardItems = [];
}

/// <summary>Claims the star box with this threshold.</summary>
[ProtoContract]
public class VelkGetDaguanRewardReq
{
    [ProtoMember(1, IsRequired = true)] public int daguanID;
    [ProtoMember(2, IsRequired = true)] public int star;
}

[ProtoContract]
public class VelkGetDaguanRewardResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// Brings the chapter with its new box states, so the receiver need not work out which box was
    /// just opened.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkDaGuanInfo? daguan;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(5, IsRequired = true)] public List<WuJiangBase> infos = [];
}

[ProtoContract]
public class VelkGetPassRewardReq
{
    [ProtoMember(1, IsRequired = true)] public int levelId;
}

[ProtoContract]
public class VelkGetPassRewardResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// A list despite its singular name, so it can hold several level ids or none;
    /// VelkGetPassRewardReq takes one of them at a time.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public List<int> nextPassRewardLevelId = [];
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(5, IsRequired = true)] public List<WuJiangBase> infos = [];
}
