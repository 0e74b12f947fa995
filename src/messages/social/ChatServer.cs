/*
 * Defines the messages of a chat service: login, one send request per audience, and polling. A
 * client logs in with LoginChatReq, sends with the request class of the audience it wants, and
 * gets messages back as ChatRecord objects in CheckChatContentResp. The send requests hold a
 * nickName but no player id of the sender, so the service has to get that id elsewhere, for
 * instance from the login.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>
/// Audience of a message, held in ChatRecord.chatType. The numbers differ from VelkNewChatType:
/// private chat is 4 here and 5 there, vip is 5 here and 3 there.
/// </summary>
public static class ChatGroup
{
    public const int ChatGroup_None = 0;
    public const int ChatGroup_Zone = 1;
    public const int ChatGroup_AllZone = 2;
    public const int ChatGroup_Legion = 3;
    public const int ChatGroup_Private = 4;
    public const int ChatGroup_Vip = 5;
    public const int ChatGroup_SystemZone = 6;
    public const int ChatGroup_SystemAll = 7;
}

/// <summary>
/// Kind of content, held in the contentType members and not in ChatRecord.chatType despite the
/// name. So 2 means chatType_hero in contentType but ChatGroup_AllZone in chatType.
/// </summary>
public static class ChatType
{
    public const int chatType_msg = 1;
    public const int chatType_hero = 2;
    public const int chatType_Equip = 3;
}

/// <summary>A message; the friend fields name the receiver of a private one.</summary>
[ProtoContract]
public class ChatContent
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public string nickName = "";
    [ProtoMember(3, IsRequired = true)] public int contentType;
    [ProtoMember(4, IsRequired = true)] public string content = "";
    [ProtoMember(5, IsRequired = true)] public long time;
    [ProtoMember(6, IsRequired = true)] public string friendNickName = "";
    [ProtoMember(7, IsRequired = true)] public string friendPlayerId = "";
    /// <summary>
    /// The receiver is named by zone and player id together; the zone at tag 9 belongs to the
    /// sender.
    /// </summary>
    [ProtoMember(8, IsRequired = true)] public string friendZone = "";
    [ProtoMember(9, IsRequired = true)] public string zone = "";
}

/// <summary>A message and the ChatGroup it came in.</summary>
[ProtoContract]
public class ChatRecord
{
    [ProtoMember(1, IsRequired = true)] public int chatType;
    [ProtoMember(2, IsRequired = true)] public ChatContent content = new();
}

[ProtoContract]
public class LoginChatReq
{
    [ProtoMember(1, IsRequired = true)] public string channel = "";
    [ProtoMember(2, IsRequired = true)] public string zone = "";
    [ProtoMember(3, IsRequired = true)] public string playerId = "";
    /// <summary>Id of the game session in which that player plays. Without it the login gets no rights.</summary>
    [ProtoMember(4)] public string? session;
}

[ProtoContract]
public class LoginChatResp
{
    [ProtoMember(1, IsRequired = true)] public string uid = "";
}

[ProtoContract]
public class CheckChatContentReq
{
    /// <summary>
    /// The answer has a time of the same type, so a client can hand that value back in its next
    /// request.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public long time;
    /// <summary>
    /// Text in this protocol, while VelkChatInitInfo.legionId is an int, so the client has to
    /// convert it.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public string legionId = "";
}

[ProtoContract]
public class CheckChatContentResp
{
    [ProtoMember(1, IsRequired = true)] public long time;
    [ProtoMember(2, IsRequired = true)] public List<ChatRecord> contents = [];
}

[ProtoContract]
public class ChatZoneReq
{
    /// <summary>
    /// Comes before nickName, the reverse of ChatAllReq and ChatVipReq. Tags 1 and 2 therefore
    /// differ in type, and bytes of one cannot be read as the other.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int contentType;
    [ProtoMember(2, IsRequired = true)] public string nickName = "";
    [ProtoMember(3, IsRequired = true)] public string content = "";
}

[ProtoContract]
public class ChatAllReq
{
    [ProtoMember(1, IsRequired = true)] public string nickName = "";
    [ProtoMember(2, IsRequired = true)] public int contentType;
    [ProtoMember(3, IsRequired = true)] public string content = "";
}

/// <summary>
/// Has the same members and tags as ChatAllReq, so the bytes don't tell the two apart; the receiver
/// must know the message type from outside the body.
/// </summary>
[ProtoContract]
public class ChatVipReq
{
    [ProtoMember(1, IsRequired = true)] public string nickName = "";
    [ProtoMember(2, IsRequired = true)] public int contentType;
    [ProtoMember(3, IsRequired = true)] public string content = "";
}

[ProtoContract]
public class ChatLegionReq
{
    [ProtoMember(1, IsRequired = true)] public int contentType;
    [ProtoMember(2, IsRequired = true)] public string nickName = "";
    [ProtoMember(3, IsRequired = true)] public string legionId = "";
    [ProtoMember(4, IsRequired = true)] public string content = "";
}

[ProtoContract]
public class ChatPrivateReq
{
    [ProtoMember(1, IsRequired = true)] public string nickName = "";
    [ProtoMember(2, IsRequired = true)] public string friendZone = "";
    /// <summary>
    /// Names the receiver with friendZone; friendNickName travels along but need not be unique, so
    /// it is no key.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public string friendPlayerId = "";
    [ProtoMember(4, IsRequired = true)] public int contentType;
    [ProtoMember(5, IsRequired = true)] public string content = "";
    [ProtoMember(6, IsRequired = true)] public string friendNickName = "";
}

/// <summary>
/// Asks the same as CheckChatContentReq but gets only a flag back. A client can poll with this and
/// fetch the messages once hasNewChat is true.
/// </summary>
[ProtoContract]
public class CheckChatReq
{
    [ProtoMember(1, IsRequired = true)] public long time;
    [ProtoMember(2, IsRequired = true)] public string legionId = "";
}

[ProtoContract]
public class CheckChatResp
{
    [ProtoMember(1, IsRequired = true)] public long time;
    [ProtoMember(2, IsRequired = true)] public bool hasNewChat;
}
