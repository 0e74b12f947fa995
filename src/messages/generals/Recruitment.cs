/*
 * Carries the ways to get generals: drawing for gold or silver, summoning from souls, and a reward
 * paid out by the day. A draw starts from the prices in VelkLookForInitResp, is asked for with
 * VelkLookForReq, and comes back in VelkLookForRespExt, which wraps the result with fresh prices
 * and player data. The status classes hold plain int constants, as the messages send their codes
 * as int.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>Prices and free draws; times are in milliseconds.</summary>
[ProtoContract]
public class VelkLookForInitResp
{
    /// <summary>
    /// The gold and the silver draw have matching sets of fields, with Silver in the names of the
    /// second. Only silver has a count of free draws, silverFreeCount out of silverFreeTotalCount;
    /// gold has just this flag and a time.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public bool isFree;
    [ProtoMember(2, IsRequired = true)] public long nextFreeTime;
    [ProtoMember(3, IsRequired = true)] public int money;
    [ProtoMember(4, IsRequired = true)] public int tenMoney;
    [ProtoMember(5, IsRequired = true)] public bool isFirstMoneyOne;
    [ProtoMember(6, IsRequired = true)] public bool isFirstTen;
    [ProtoMember(7, IsRequired = true)] public bool isSilverFree;
    [ProtoMember(8, IsRequired = true)] public long nextSilverFreeTime;
    [ProtoMember(9, IsRequired = true)] public int silverMoney;
    [ProtoMember(10, IsRequired = true)] public int silverTenMoney;
    [ProtoMember(11, IsRequired = true)] public bool isFirstSilverMoneyOne;
    [ProtoMember(12, IsRequired = true)] public bool isFirstSilverTen;
    [ProtoMember(13, IsRequired = true)] public int silverFreeCount;
    [ProtoMember(14, IsRequired = true)] public int silverFreeTotalCount;
}

[ProtoContract]
public class VelkLookForReq
{
    [ProtoMember(1, IsRequired = true)] public int count;
    /// <summary>
    /// Chooses which set of prices applies: the silver fields of VelkLookForInitResp when true, the
    /// others when false.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public bool isSilverLookFor;
}

[ProtoContract]
public class VelkLookForRespExt
{
    /// <summary>
    /// The outcome sits one level down. Read resp.type first, since the lists beside it start empty
    /// and look the same after a failed draw as after one that brought nothing of that kind.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkLookForResp? resp;
    /// <summary>
    /// Prices and free draws as they stand after the draw, in the same type as the first reply, so
    /// one routine can show both.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkLookForInitResp? initResp;
    [ProtoMember(3, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(5, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(6, IsRequired = true)] public int totalGoldLookForCount;
}

[ProtoContract]
public class VelkLookForResp
{
    /// <summary>
    /// Success is 1, so a type left at its default 0 matches none of the three results and is not
    /// taken for a success.
    /// </summary>
    public const int Result_success = 1;
    public const int Result_noMoney = 2;
    public const int Result_fail = 3;

    [ProtoMember(1, IsRequired = true)] public int type;
    [ProtoMember(2, IsRequired = true)] public List<VelkLookForRespItem> wuJiangs = [];
}

/// <summary>A general, souls of a general, or any other item.</summary>
[ProtoContract]
public class VelkLookForRespItem
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public int weaponHandType;
    [ProtoMember(3, IsRequired = true)] public string weaponModelName = "";
    [ProtoMember(4, IsRequired = true)] public string assistWeapon = "";
    /// <summary>
    /// Needed because one entry can stand for several souls or items: a single row with count 10 is
    /// ten of them.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public int count;
    [ProtoMember(6, IsRequired = true)] public int star;
}

/// <summary>Recruits a general from souls.</summary>
[ProtoContract]
public class VelkSummonReq
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
}

[ProtoContract]
public class VelkSummonResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// Null when the sender sets no general, so test success before reading it.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public WuJiangBase? wuJiangBase;
}

/// <summary>
/// Here success is 0, unlike VelkLookForResp, where it is 1, so the two sets of codes must not be
/// mixed. VelkSummonResp carries only a bool and none of these values.
/// </summary>
public static class VelkSummonStatus
{
    public const int Success = 0;
    public const int IsActive = 1;
    public const int NotEnoughCooldownTime = 2;
    public const int NoSuchArmy = 3;
    public const int NotEnoughArmyLevel = 4;
    public const int NoAuthority = 5;
}

[ProtoContract]
public class VelkWuJiangTradeCount
{
    [ProtoMember(1, IsRequired = true)] public string wuJiangName = "";
    [ProtoMember(2, IsRequired = true)] public int star;
    [ProtoMember(3, IsRequired = true)] public int tradeCount;
}

/// <summary>A general given in daily portions of souls.</summary>
[ProtoContract]
public class VelkRewardWuJiangInitResp
{
    /// <summary>
    /// Takes a value of VelkERewardWuJiangStatus, as does the field of the same name in
    /// VelkRewardWuJiangResp.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int rewardWuJiangStatus;
    [ProtoMember(2, IsRequired = true)] public string soulName = "";
    [ProtoMember(3, IsRequired = true)] public int totalDay;
    /// <summary>
    /// Souls per day. Times totalDay it gives the whole reward: 5 a day for 10 days makes 50.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public int dailyCount;
    [ProtoMember(5, IsRequired = true)] public int validity;
}

[ProtoContract]
public class VelkRewardWuJiangResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public int rewardWuJiangStatus;
    [ProtoMember(3, IsRequired = true)] public WuJiangBase? info;
}

public static class VelkERewardWuJiangStatus
{
    /// <summary>
    /// Being 0, this is also what an unset status reads as, so a sender has to set the status
    /// explicitly for a reward already taken or finished.
    /// </summary>
    public const int TODAY_CANRECEIVE = 0;
    public const int TODAY_RECEIVED = 1;
    public const int FINISHED = 2;
}
