/*
 * Carries the hunt for horses: VelkHuntHorseInitResp gives the prices and the next free time,
 * VelkHuntHorseReq asks for a number of hunts, and VelkHuntHorseResp returns the finds. That
 * answer has room for a new init state, so prices and time can be renewed without a further
 * request.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkHuntHorseInitResp
{
    [ProtoMember(1, IsRequired = true)] public int money;
    [ProtoMember(2, IsRequired = true)] public int tenMoney;
    [ProtoMember(3, IsRequired = true)] public bool isFirstTen;
    [ProtoMember(4, IsRequired = true)] public int nextBest;
    [ProtoMember(5, IsRequired = true)] public long nextFreeTime;
}

[ProtoContract]
public class VelkHuntHorseReq
{
    [ProtoMember(1, IsRequired = true)] public int count;
}

[ProtoContract]
public class VelkHuntHorseResp
{
    /// <summary>
    /// Constants are not written themselves; their value travels in type, so both ends must agree
    /// on the numbers.
    /// </summary>
    public const int Result_success = 1;
    public const int Result_noMoney = 2;
    public const int Result_full = 3;

    /// <summary>
    /// One of the Result_ constants above; test it for 1 before using items.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int type;
    [ProtoMember(2, IsRequired = true)] public List<VelkHuntHorseRespItem> items = [];
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public VelkHuntHorseInitResp? resp;
    [ProtoMember(5, IsRequired = true)] public int todayHuntHorseCount;
}

[ProtoContract]
public class VelkHuntHorseRespItem
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public int count;
}

/// <summary>How many of one horse or fodder the player holds for an exchange.</summary>
[ProtoContract]
public class DuiHuanHorse
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public int count;
}
