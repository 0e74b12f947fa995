/*
 * Answers where an item can be obtained. The request names the item, and the answer lists its
 * sources, each pairing a VelkDropTableItem with the names of what drops there. The int constants
 * below give the kinds of source and the player's state of one; the messages carry bare ints, so
 * nothing rejects a number outside these sets.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>Where does this item drop?</summary>
[ProtoContract]
public class VelkDropGuideReq
{
    [ProtoMember(1, IsRequired = true)] public string itemName = "";
}

[ProtoContract]
public class VelkDropGuideResp
{
    [ProtoMember(1, IsRequired = true)] public string itemName = "";
    [ProtoMember(2, IsRequired = true)] public int count;
    [ProtoMember(3, IsRequired = true)] public List<VelkDropSourceItem> dropSourceItems = [];
}

[ProtoContract]
public class VelkDropSourceItem
{
    /// <summary>
    /// May be null, so check it before reading type or the ids.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkDropTableItem? dropSource;
    [ProtoMember(2, IsRequired = true)] public List<string> dropItems = [];
}

/// <summary>What the two ids mean depends on the kind of source.</summary>
[ProtoContract]
public class VelkDropTableItem
{
    [ProtoMember(1, IsRequired = true)] public string itemName = "";
    /// <summary>
    /// Read this before id1 and id2: with ConquestCity (12), for example, id1 holds the city.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int type;
    [ProtoMember(3, IsRequired = true)] public string id1 = "";
    [ProtoMember(4, IsRequired = true)] public string id2 = "";
    [ProtoMember(5, IsRequired = true)] public int status;
}

public static class VelkDropSourceType
{
    /// <summary>
    /// These numbers travel in messages, so add new kinds with fresh numbers and leave the present
    /// ones alone.
    /// </summary>
    public const int PVE = 1;
    public const int LIEZHUAN = 2;
    public const int PVP = 3;
    public const int AlwaysAttack = 4;
    public const int JJCExchange = 5;
    public const int GCBZExchange = 6;
    public const int HengSao = 7;
    public const int QunXiong = 8;
    public const int HuntHorse = 9;
    public const int YYBG = 10;
    public const int huntSoul = 11;

    /// <summary>The first id is the city's.</summary>
    public const int ConquestCity = 12;
    public const int ConquestPatrol = 13;
    public const int ConquestExchange = 14;

    /// <summary>
    /// True for 5, 6 and 14, and false for every other number, unknown ones included: 12 gives
    /// false though it too belongs to the conquest. A new exchange has to be added here by hand.
    /// </summary>
    public static bool IsStore(int type) => type is JJCExchange or GCBZExchange or ConquestExchange;
}

/// <summary>The player's state of a drop source.</summary>
public static class VelkGuanQiaStatus
{
    public const int NoWayToGet = -1;
    public const int None = 0;
    public const int Locked = 1;
    public const int Unlocked = 2;
    /// <summary>
    /// ThreeStar lies above this, so a test for a beaten stage has to accept both: &gt;= passed
    /// takes 3 and 4, while == passed would miss 4.
    /// </summary>
    public const int passed = 3;
    public const int ThreeStar = 4;
}
