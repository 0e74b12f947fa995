/*
 * Carries the running of a legion's membership: its log, the applications and the decisions on
 * them, appointing, demoting, dismissing and quitting, and battles between members. A request
 * names the legion by armyId, except the battle request, which names only the opponent. Replies
 * bring back the changed member where there is one to show, and otherwise just a result code. Each
 * static status class numbers its codes for itself, so a code has a meaning only together with the
 * reply it came in.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkLegionLogReq
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public int armyId;
}

[ProtoContract]
public class VelkLegionLogResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkLegionLogVal> logs = [];
    /// <summary>
    /// Unset means false, hence failure, the reverse of the int status replies, where an unset 0
    /// reads as success. The sender must set it to true even when logs is empty.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public bool success;
}

[ProtoContract]
public class VelkLegionApplyReq
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public int armyId;
}

[ProtoContract]
public class VelkLegionApplyResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkApplyRecord> records = [];
    [ProtoMember(2, IsRequired = true)] public int status;
}

[ProtoContract]
public class VelkApprovalApplyReq
{
    /// <summary>
    /// Two people are named here: cheifId is the one who decides and playerId the applicant. The
    /// requests below put the person acted on in memberId instead, so the fields cannot be copied
    /// across by name.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string cheifId = "";
    [ProtoMember(2, IsRequired = true)] public string playerId = "";
    [ProtoMember(3, IsRequired = true)] public int armyId;
    /// <summary>
    /// IsRequired puts false on the wire as well, so a rejection is sent as a real value and not as
    /// a missing field.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public bool accept;
}

[ProtoContract]
public class VelkApprovalApplyResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkLegionMember? member;
}

/// <summary>
/// Pass is 0 and Deny is 6, so a test for "not 0" mixes a plain refusal with obstacles such as Full
/// (4) or JoinedOther (5).
/// </summary>
public static class VelkApplyStatus
{
    public const int Pass = 0;
    public const int NoAuthority = 1;
    public const int Joined = 2;
    public const int ApplyCanceled = 3;
    public const int Full = 4;
    public const int JoinedOther = 5;
    public const int Deny = 6;
    public const int NoSuchArmy = 7;
}

[ProtoContract]
public class VelkAppointReq
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public int armyId;
    [ProtoMember(3, IsRequired = true)] public string memberId = "";
    [ProtoMember(4, IsRequired = true)] public string duty = "";
}

[ProtoContract]
public class VelkAppointResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkLegionMember? member;
    [ProtoMember(3, IsRequired = true)] public string memberType = "";
}

public static class VelkAppointStatus
{
    public const int status_Success = 0;
    public const int status_NoAuthority = 1;
    public const int status_NoSuchMember = 2;
    public const int status_NoSuchArmy = 3;
    public const int status_MaxCount = 4;
}

[ProtoContract]
public class VelkDemoteReq
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public int armyId;
    [ProtoMember(3, IsRequired = true)] public string memberId = "";
}

[ProtoContract]
public class VelkDemoteResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkLegionMember? member;
}

/// <summary>
/// NoSuchArmy is 1 here, but 3 for appointing and dismissing, 2 for quitting and 7 for
/// applications. A handler shared by these replies must therefore translate each set separately.
/// </summary>
public static class VelkDemoteStatus
{
    public const int status_Success = 0;
    public const int status_NoSuchArmy = 1;
    public const int status_NoAutority = 2;
    public const int status_TargetIsNotSubChief = 3;
}

[ProtoContract]
public class VelkDimissReq
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public int armyId;
    [ProtoMember(3, IsRequired = true)] public string memberId = "";
}

[ProtoContract]
public class VelkDimissResp
{
    /// <summary>
    /// The reply does not name the dismissed member, so the caller has to remember the memberId it
    /// sent in order to update its own list.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int status;
}

public static class VelkDimissStatus
{
    public const int status_Success = 0;
    public const int status_NoAuthority = 1;
    public const int status_TargetNotInTheArmy = 2;
    public const int status_NoSuchArmy = 3;
    public const int status_CanNotDismissTarget = 4;
}

[ProtoContract]
public class VelkQuitReq
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public int armyId;
}

[ProtoContract]
public class VelkQuitResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
}

public static class VelkQuitStatus
{
    public const int status_Success = 0;
    public const int status_NotInTheArmy = 1;
    public const int status_NoSuchArmy = 2;
    public const int status_ChiefCanNotQuit = 3;
}

/// <summary>Challenges another member.</summary>
[ProtoContract]
public class VelkLegionBattleReq
{
    /// <summary>
    /// The challenger is not part of the message, so the receiver must know from elsewhere who sent
    /// it.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string oppId = "";
}

[ProtoContract]
public class VelkLegionBattleResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkSelfInfo? selfInfo;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    /// <summary>
    /// The reply can lack this, for example with NoCount (1) or NotInArmy (2), so check status and
    /// null before starting a battle from it.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public LevelInfo? levelInfo;
}

public static class VelkLegionBattleStatus
{
    public const int status_success = 0;
    public const int status_NoCount = 1;
    public const int status_NotInArmy = 2;
}
