/*
 * Carries packs that the server offers on certain events. VelkConditionGiftResp describes a pack,
 * and both replies below return a list of such packs behind a success flag; ConditionalRewardResp
 * adds the player data that goes with a reward. A request names a pack by its giftID.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>A pack offered when something happens; status 0 not bought, 1 bought, 2 taken.</summary>
[ProtoContract]
public class VelkConditionGiftResp
{
    [ProtoMember(1, IsRequired = true)] public string giftName = "";
    /// <summary>
    /// A string, in contrast to tradeId below; this is the value that goes into
    /// VelkConditionGiftReq.type.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public string giftID = "";
    /// <summary>
    /// Takes the values of VelkConditionGiftType, for example 4 for a horse level.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int conditionalType;
    [ProtoMember(4, IsRequired = true)] public string giftDes = "";
    [ProtoMember(5, IsRequired = true)] public string condition = "";
    [ProtoMember(6, IsRequired = true)] public long leaveTime;
    [ProtoMember(7, IsRequired = true)] public int price;
    [ProtoMember(8, IsRequired = true)] public List<VelkRewardItem> rewardItems = [];
    [ProtoMember(9, IsRequired = true)] public bool isTriiger;
    [ProtoMember(10, IsRequired = true)] public string textureName = "";
    [ProtoMember(11, IsRequired = true)] public string fxName = "";
    /// <summary>
    /// Here 1 means bought but not yet taken, whereas ClaimStatus uses 1 for Claimable and has no
    /// step for buying, so its names do not fit.
    /// </summary>
    [ProtoMember(12, IsRequired = true)] public int status;
    [ProtoMember(13, IsRequired = true)] public int tradeId;
}

/// <summary>What makes the server offer a pack.</summary>
public static class VelkConditionGiftType
{
    public const int PlayerLevel = 1, Advance = 2, BuyTen = 3, HorseLevel = 4, HuntSoulLevel = 5, Sworn = 6, EquipBook = 7;
}

/// <summary>The type is the id of the gift.</summary>
[ProtoContract]
public class VelkConditionGiftReq
{
    [ProtoMember(1, IsRequired = true)] public string type = "";
}

[ProtoContract]
public class VelkActiveConditionGiftResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public List<VelkConditionGiftResp> conditionGiftResps = [];
}

[ProtoContract]
public class ConditionalRewardResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public List<VelkConditionGiftResp> conditionGiftResps = [];
    /// <summary>
    /// Tags 1 and 2 are the same as in VelkActiveConditionGiftResp; from here on this reply adds
    /// its own.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}
