/*
 * Carries the bond between the player and his generals: the oath, talks, drinking or sleeping,
 * gifts and the chapters of a biography. AfterSwornInfo holds the state of one bond, with its
 * level, daily count, gains, chapters and tastes. The init responses give what is needed before an
 * action, and the answers to actions have room for the changed general along with counters, goods
 * or player data. What a gift is worth follows from the tastes in PreferenceInfo and the rates in
 * InitGiftResp.
 */
using ProtoBuf;

namespace Banners.Messages;

public enum VelkSex
{
    Man = 0,
    Woman = 1,
}

/// <summary>The bond between the player and one general.</summary>
[ProtoContract]
public class AfterSwornInfo
{
    [ProtoMember(1, IsRequired = true)] public int curSwornLevel;
    [ProtoMember(2, IsRequired = true)] public int maxSwornLevel;
    [ProtoMember(3, IsRequired = true)] public int curSwornExp;
    [ProtoMember(4, IsRequired = true)] public int nextSwornExp;
    [ProtoMember(5, IsRequired = true)] public List<AddProperty> addProperties = [];
    /// <summary>
    /// Here the maximum comes before the current count, the reverse of the levels in 1 and 2. All
    /// are ints, so a swap compiles and shows only as wrong numbers. With a maximum of 10 and a
    /// count of 7, three are left.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public int maxDailyDrinkOrSleepCount;
    [ProtoMember(7, IsRequired = true)] public int curDailyDrinkOrSleepCount;
    [ProtoMember(8, IsRequired = true)] public List<BiographyInfo> biographies = [];
    /// <summary>
    /// Starts as an object with three empty lists, so it can be looped over even if no tastes were
    /// sent.
    /// </summary>
    [ProtoMember(9, IsRequired = true)] public PreferenceInfo prefer = new();
}

/// <summary>What an oath gives a general.</summary>
[ProtoContract]
public class AddProperty
{
    /// <summary>A <see cref="BondGain"/>.</summary>
    [ProtoMember(1, IsRequired = true)] public int type;
    /// <summary>
    /// Its unit depends on type: 50 with type 0 is 50 life, while 0.05 with type 9 is five percent.
    /// Format and add it only after looking at type.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public float addValue;
}

/// <summary>The last two are shares of one, all others whole amounts.</summary>
public static class BondGain
{
    /// <summary>
    /// These numbers travel in AddProperty.type. BlowCrit and SkillCrit, 8 and 9, are the shares; a
    /// gain added after them ends the rule that the last two are, so check the code that relies on
    /// it.
    /// </summary>
    public const int Life = 0,
        Attack = 1,
        MagicAttack = 2,
        PhyDefense = 3,
        MagDefense = 4,
        Hit = 5,
        Dodge = 6,
        Crit = 7,
        BlowCrit = 8,
        SkillCrit = 9;
}

/// <summary>One chapter: locked 0, to be claimed 1, claimed 2.</summary>
[ProtoContract]
public class BiographyInfo
{
    [ProtoMember(1, IsRequired = true)] public List<VelkRewardItem> rewards = [];
    [ProtoMember(2, IsRequired = true)] public int status;
    /// <summary>
    /// Sent back in BiographyReq with the name of the general, since the id comes without him
    /// there.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int id;
}

/// <summary>
/// Likes are given for single items and for whole types, dislikes only for types. An item can be in
/// likeItems while its type is in another list, so look up the item before the type.
/// </summary>
[ProtoContract]
public class PreferenceInfo
{
    [ProtoMember(1, IsRequired = true)] public List<Preference> likeItems = [];
    [ProtoMember(2, IsRequired = true)] public List<Preference> likeTypes = [];
    [ProtoMember(3, IsRequired = true)] public List<Preference> hateTypes = [];
}

/// <summary>The status tells whether the player knows of it.</summary>
[ProtoContract]
public class Preference
{
    /// <summary>
    /// Holds an item id or a type id, and only the list that it is in tells which.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string itemOrTypeID = "";
    /// <summary>
    /// With false the taste still exists, so show it as unknown and do not drop it.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public bool status;
}

[ProtoContract]
public class GiftItem
{
    [ProtoMember(1, IsRequired = true)] public string giftId = "";
    [ProtoMember(2, IsRequired = true)] public int count;
    /// <summary>
    /// Text here, where Preference has a bool and BiographyInfo an int under the same name.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public string status = "";
}

[ProtoContract]
public class InitSwornResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? detail;
    [ProtoMember(3, IsRequired = true)] public List<string> wujNames = [];
    [ProtoMember(4, IsRequired = true)] public List<float> buffs = [];
    [ProtoMember(5, IsRequired = true)] public int curDailyTalkCount;
    /// <summary>
    /// Talks left are this less curDailyTalkCount: 5 less 3 leaves 2. SwornTalkResp sends both
    /// again.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public int maxDailyTalkCount;
    [ProtoMember(7, IsRequired = true)] public int drinkOrSleepPrice;
}

[ProtoContract]
public class SwornResp
{
    [ProtoMember(1, IsRequired = true)] public VelkWuJiang? detail;
    [ProtoMember(2, IsRequired = true)] public float fightRate;
}

[ProtoContract]
public class SwornTalkResp
{
    [ProtoMember(1, IsRequired = true)] public VelkWuJiang? detail;
    [ProtoMember(2, IsRequired = true)] public int curDailyTalkCount;
    [ProtoMember(3, IsRequired = true)] public int maxDailyTalkCount;
    [ProtoMember(4, IsRequired = true)] public int val;
}

/// <summary>
/// One request serves both acts, and no member says which is meant, so the receiver decides.
/// </summary>
[ProtoContract]
public class SwornDrinkOrSleepReq
{
    [ProtoMember(1, IsRequired = true)] public string wujName = "";
    [ProtoMember(2, IsRequired = true)] public int count;
}

[ProtoContract]
public class SwornDrinkOrSleepResp
{
    [ProtoMember(1, IsRequired = true)] public VelkWuJiang? detail;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(3, IsRequired = true)] public int val;
}

[ProtoContract]
public class BiographyReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiangName = "";
    [ProtoMember(2, IsRequired = true)] public int id;
}

[ProtoContract]
public class BiographyResp
{
    /// <summary>
    /// The rewards of the chapter, while items and infos bring package and general entries to
    /// merge; adding both to the stock could count a reward twice.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public List<VelkRewardItem> rewards = [];
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? detail;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> items = [];
    [ProtoMember(5, IsRequired = true)] public List<WuJiangBase> infos = [];
}

/// <summary>The rates are the favour multipliers of hated, normal, liked and favourite gifts.</summary>
[ProtoContract]
public class InitGiftResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public List<GiftItem> gifts = [];
    /// <summary>
    /// The position is the meaning: 0 hated, 1 normal, 2 liked, 3 favourite. A gift worth 20 with
    /// rates[2] at 1.5 gives 30. The list may arrive empty, so check its length before indexing.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public List<float> rates = [];
}

[ProtoContract]
public class UseGiftReq
{
    [ProtoMember(1, IsRequired = true)] public string wujName = "";
    [ProtoMember(2, IsRequired = true)] public string itemId = "";
    [ProtoMember(3, IsRequired = true)] public int count;
}

[ProtoContract]
public class UseGiftResp
{
    [ProtoMember(1, IsRequired = true)] public VelkWuJiang? detail;
    [ProtoMember(2, IsRequired = true)] public GiftItem? giftItem;
    [ProtoMember(3, IsRequired = true)] public bool success;
    /// <summary>
    /// Use this and not the count of the request to tell how many gifts went.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public int useCount;

    /// <summary>The favour that they were worth to him: no more than he had room for.</summary>
    [ProtoMember(5)] public int gained;
}
