/*
 * Carries the hunt for fight souls: prices and next free time, the request with its count, and the
 * reply with what was found. The reply nests a new VelkHuntSoulInitResp, so prices are refreshed
 * along with the result.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkHuntSoulInitResp
{
    [ProtoMember(1, IsRequired = true)] public int money;
    [ProtoMember(2, IsRequired = true)] public int tenMoney;
    [ProtoMember(3, IsRequired = true)] public bool isFirstTen;
    [ProtoMember(4, IsRequired = true)] public int nextBest;
    [ProtoMember(5, IsRequired = true)] public long nextFreeTime;
}

[ProtoContract]
public class VelkHuntSoulReq
{
    [ProtoMember(1, IsRequired = true)] public int count;
}

[ProtoContract]
public class VelkHuntSoulResp
{
    /// <summary>
    /// The first two codes match those of VelkLookForResp, but 3 means full here and fail there, so
    /// the results need separate handling.
    /// </summary>
    public const int Result_success = 1;
    public const int Result_noMoney = 2;
    public const int Result_full = 3;

    [ProtoMember(1, IsRequired = true)] public int type;
    /// <summary>
    /// Names and counts for showing the finds, while addFightSouls holds the souls as objects.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public List<VelkHuntSoulRespItem> items = [];
    [ProtoMember(3, IsRequired = true)] public List<FightSoulItem> addFightSouls = [];
    [ProtoMember(4, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(5, IsRequired = true)] public VelkHuntSoulInitResp? resp;
    [ProtoMember(6, IsRequired = true)] public int todayHuntSoulCount;
}

[ProtoContract]
public class VelkHuntSoulRespItem
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public int count;
}
