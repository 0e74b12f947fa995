/*
 * Carries the fight history that arenas show, as a list of records in one shared shape. A record
 * holds the opponent in two forms, as plain player info and as a row of the Kings' Arena, so the
 * reader has to know which arena it asked.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkPVPFightRecordResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkFightRecord> records = [];
}

/// <summary>One fight of an arena; rankChange is a change of score in the cross-server arena.</summary>
[ProtoContract]
public class VelkFightRecord
{
    [ProtoMember(1, IsRequired = true)] public long id;
    [ProtoMember(2, IsRequired = true)] public string time = "";
    [ProtoMember(3, IsRequired = true)] public int rankChange;
    [ProtoMember(4, IsRequired = true)] public bool win;
    [ProtoMember(5, IsRequired = true)] public bool myChanllenge;
    [ProtoMember(6, IsRequired = true)] public bool revenged;
    [ProtoMember(7, IsRequired = true)] public VelkPlayerBaseInfo oppInfo = new();
    /// <summary>
    /// Starts as an object and not as null, as does oppInfo, so a null check does not tell which of
    /// the two was filled.
    /// </summary>
    [ProtoMember(8, IsRequired = true)] public VelkWangZheRankPlayerInfo wangzheInfo = new();
    [ProtoMember(9, IsRequired = true)] public List<VelkHurtRecord> hurtRecords = [];
    [ProtoMember(10, IsRequired = true)] public long timestamp;
}
