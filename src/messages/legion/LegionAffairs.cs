/*
 * Carries the requests and replies for a legion's settings, declaration, mail, donations and
 * packets, as protobuf-net contracts with no logic of their own. A request is answered by a reply
 * with an int status, and a static class after the pair names the codes for it. On the wire a
 * field is known by its number alone, so numbers must stay fixed while names may change.
 * IsRequired makes protobuf-net write zeros and empty strings too, but a null reference is still
 * left out, so a reader must expect null in the object fields.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class LegionSetReq
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public int armyId;
    [ProtoMember(3, IsRequired = true)] public string flag = "";
    [ProtoMember(4, IsRequired = true)] public int addCond;
    [ProtoMember(5, IsRequired = true)] public int needLevel;
    [ProtoMember(6, IsRequired = true)] public string declaration = "";
}

[ProtoContract]
public class LegionSetResp
{
    /// <summary>
    /// Starts at 0, which is also the success code, so a handler that fails must set it before it
    /// replies.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkLegionInfo? legion;
}

public static class LegionSetStatus
{
    public const int status_success = 0;
    public const int status_NoArmy = 1;
    public const int status_NoAuth = 2;
}

[ProtoContract]
public class VelkChangeDecReq
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public int armyId;
    /// <summary>
    /// Number 3 identifies this text to the other side, so the spelling of decalaration matters
    /// only to C# callers.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public string decalaration = "";
}

[ProtoContract]
public class VelkChangeDecResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkLegionInfo? legionInfo;
}

/// <summary>
/// The values match LegionSetStatus, but the two sets are separate constants, so a code added to
/// one does not appear in the other.
/// </summary>
public static class VelkLegionDecStatus
{
    public const int status_success = 0;
    public const int status_NoArmy = 1;
    public const int status_NoAuth = 2;
}

[ProtoContract]
public class VelkSendMailReq
{
    [ProtoMember(1, IsRequired = true)] public string sender = "";
    [ProtoMember(2, IsRequired = true)] public string title = "";
    [ProtoMember(3, IsRequired = true)] public string abs = "";
    [ProtoMember(4, IsRequired = true)] public string content = "";
    [ProtoMember(5, IsRequired = true)] public int armyId;
}

[ProtoContract]
public class VelkSendMailResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public bool hasSendMail;
}

/// <summary>
/// Codes 1 and 2 are the other way round from the two sets above: here 1 is NoAuth and 2 is NoArmy.
/// Read a status only with the class that belongs to its reply.
/// </summary>
public static class VelkSendMailStatus
{
    public const int status_success = 0;
    public const int status_NoAuth = 1;
    public const int status_NoArmy = 2;
    public const int status_hasSend = 3;
}

[ProtoContract]
public class VelkDonateReq
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    /// <summary>
    /// Takes a VelkDonateType value. Leaving it unset sends 0, which is type_junior and not "no
    /// choice".
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int donateType;
    [ProtoMember(3, IsRequired = true)] public int armyId;
}

[ProtoContract]
public class VelkDonateResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkLegionInfo? legionInfo;
    [ProtoMember(3, IsRequired = true)] public VelkSelfInfo? selfInfo;
    [ProtoMember(4, IsRequired = true)] public VelkLegionMember? member;
    [ProtoMember(5, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}

public static class VelkDonateType
{
    public const int type_junior = 0;
    public const int type_middle = 1;
    public const int type_senior = 2;
}

public static class VelkDonateStatus
{
    public const int status_Success = 0;
    public const int status_Donated = 1;
    public const int status_NotInArmy = 2;
}

[ProtoContract]
public class VelkLegionPacketReq
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public int armyId;
    [ProtoMember(3, IsRequired = true)] public string memberId = "";
    [ProtoMember(4, IsRequired = true)] public int packetId;
}

[ProtoContract]
public class VelkLegionPacketResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkLegionMember? member;
    [ProtoMember(3, IsRequired = true)] public int gold;
    [ProtoMember(4, IsRequired = true)] public int pickedCount;
    [ProtoMember(5, IsRequired = true)] public int allCount;
    /// <summary>
    /// An empty list puts nothing on the wire, so after reading, "no logs" and "logs not sent" look
    /// the same: both leave this initial empty list.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public List<VelkLegionPacketLog> logs = [];
    [ProtoMember(7, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(8, IsRequired = true)] public int totalGold;
}

public static class VelkLegionPacketStatus
{
    public const int Status_Success = 0;
    public const int Status_PacketIsEmpty = 1;
    public const int Status_NotInArmy = 2;
    public const int Status_GotBefore = 3;
}
