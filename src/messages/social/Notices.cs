/*
 * Joins a system notice, which is a list of texts with a time, to the load time, the player data
 * and a success flag; the three nested messages can be null.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkSysNoticeEx
{
    [ProtoMember(1, IsRequired = true)] public VelkSysNotice? notice;
    [ProtoMember(2, IsRequired = true)] public VelkLoadTimeResp? time;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public bool success;
}

[ProtoContract]
public class VelkSysNotice
{
    [ProtoMember(1, IsRequired = true)] public List<string> noticeList = [];
    [ProtoMember(2, IsRequired = true)] public string time = "";
}
