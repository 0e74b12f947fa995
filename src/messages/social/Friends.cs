/*
 * Carries the friend list, applications, searches, invitations and gifts of stamina.
 * VelkInitFriendResp brings the friends and only a flag for waiting applications;
 * VelkInitApplyResp brings those as VelkPlayerRecord objects. Agreeing returns VelkFriendRecord
 * objects, one or many, which the client can add to its list. VelkSingleReq serves the actions on
 * one player, while the bulk requests send lists of ids.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>Names another player; a search sends the text typed.</summary>
[ProtoContract]
public class VelkSingleReq
{
    /// <summary>
    /// Need not be an id: in a search it holds whatever was typed, so a handler has to look it up
    /// before treating it as a player.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
}

/// <summary>Stamina can be taken from a friend with hasPower and sent to one with canReward.</summary>
[ProtoContract]
public class VelkFriendRecord
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public string nickName = "";
    [ProtoMember(3, IsRequired = true)] public string headTexture = "";
    [ProtoMember(4, IsRequired = true)] public int level;
    [ProtoMember(5, IsRequired = true)] public int vipLevel;
    [ProtoMember(6, IsRequired = true)] public int fight;
    /// <summary>
    /// Separate from canReward, since each direction of the gift has its own state: true here with
    /// canReward false means that stamina can be taken but not sent.
    /// </summary>
    [ProtoMember(7, IsRequired = true)] public bool hasPower;
    [ProtoMember(8, IsRequired = true)] public bool canReward;
    [ProtoMember(9, IsRequired = true)] public string loginTime = "";
    [ProtoMember(10, IsRequired = true)] public bool hasChat;

    // Kept by the client, never sent.
    public bool selected;
    /// <summary>
    /// Has no ProtoMember, so it is false in each record freshly read; marks are lost when the list
    /// is replaced by a new answer.
    /// </summary>
    public bool deleted;

    /// <summary>
    /// Reads and writes the field selected, so both names show one value. Leave the properties
    /// without a tag too, or the mark would be sent.
    /// </summary>
    public bool isSelected { get => selected; set => selected = value; }
    public bool isDeleted { get => deleted; set => deleted = value; }
}

/// <summary>
/// Shares tags 1 to 6 with VelkFriendRecord, but tag 7 is the login time as text here and the bool
/// hasPower there. Turning one into the other takes a copy member by member.
/// </summary>
[ProtoContract]
public class VelkPlayerRecord
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public string nickName = "";
    [ProtoMember(3, IsRequired = true)] public string headTexture = "";
    [ProtoMember(4, IsRequired = true)] public int level;
    [ProtoMember(5, IsRequired = true)] public int vipLevel;
    [ProtoMember(6, IsRequired = true)] public int fight;
    [ProtoMember(7, IsRequired = true)] public string loginTime = "";
}

[ProtoContract]
public class VelkInitFriendResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkFriendRecord> friends = [];
    /// <summary>
    /// Says only that applications wait, so the client needs VelkInitApplyResp to show them.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public bool hasApply;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerBaseInfo? myInfo;
    [ProtoMember(4, IsRequired = true)] public int maxCount;
}

[ProtoContract]
public class VelkGainResp
{
    [ProtoMember(1, IsRequired = true)] public int count;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}

/// <summary>Stamina given to friends.</summary>
[ProtoContract]
public class VelkRewardResp
{
    [ProtoMember(1, IsRequired = true)] public int count;
}

[ProtoContract]
public class VelkDeleteFriendReq
{
    [ProtoMember(1, IsRequired = true)] public List<string> ids = [];
}

[ProtoContract]
public class VelkRefreshFriendResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkPlayerRecord> players = [];
}

/// <summary>Status 0 means found.</summary>
[ProtoContract]
public class VelkSearchResult
{
    /// <summary>
    /// Test this before touching record, which can be null and is then not sent.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerRecord? record;
}

[ProtoContract]
public class VelkSingleApplyResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
}

[ProtoContract]
public class VelkMultApply
{
    /// <summary>
    /// The answer gives a count, not ids: with three ids sent and a count of 2, the caller cannot
    /// tell which one was left out.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public List<string> targetIds = [];
}

[ProtoContract]
public class VelkMultApplyResp
{
    [ProtoMember(1, IsRequired = true)] public int count;
}

[ProtoContract]
public class VelkInviteFriendReq
{
    [ProtoMember(1, IsRequired = true)] public int count;
}

[ProtoContract]
public class VelkInviteFriendResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public int power;
    /// <summary>
    /// Repeated in VelkInitApplyResp, so the client learns it both with the applications and after
    /// an invitation.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public bool canInviteFriend;
    [ProtoMember(4, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}

[ProtoContract]
public class VelkInitApplyResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkPlayerRecord> applies = [];
    [ProtoMember(2, IsRequired = true)] public bool canInviteFriend;
}

[ProtoContract]
public class VelkSingleAgreeResp
{
    /// <summary>
    /// Can be null, so check it before adding it to the friend list; the bulk answer below gives an
    /// empty list instead.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkFriendRecord? friend;
}

[ProtoContract]
public class VelkAllAgreeResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkFriendRecord> friends = [];
}
