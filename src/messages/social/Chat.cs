/*
 * Carries the player's chat, the short main chat and the list of blocked players. VelkDoChatReq
 * and VelkSingleChatReq bring a text to a channel or a friend; VelkSysChatReq and
 * VelkSysSingleChatReq have the same members without the text. VelkChatInfo answers them with the
 * messages as VelkChatDetail plus the player's silence state, items and rewards. VelkChatInitInfo
 * gathers what the chat needs at the start, including the blocked players that VelkBlockPlayerResp
 * later sends again.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>
/// Starts at 1, so the enum's default value 0 is no named channel. The messages here hold the
/// channel as a plain int, which makes the numbers part of the protocol: append new ones, don't
/// renumber.
/// </summary>
public enum VelkNewChatType
{
    NativeServer = 1,
    Legion = 2,
    Vip = 3,
    World = 4,
    PrivateChat = 5,
    System = 6,
}

/// <summary>
/// Agrees with VelkNewChatType on 2 for the legion but not with ChatGroup, where the legion is 3,
/// so a value needs translating between them.
/// </summary>
public static class VelkChatType
{
    public const int chat_general = 1;
    public const int chat_legion = 2;
}

[ProtoContract]
public class VelkDoChatReq
{
    [ProtoMember(1, IsRequired = true)] public string time = "";
    [ProtoMember(2, IsRequired = true)] public string content = "";
    /// <summary>
    /// Protobuf accepts any int here, so the receiver has to deal with numbers that name no
    /// channel.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int chatType;
}

[ProtoContract]
public class VelkSysChatReq
{
    [ProtoMember(1, IsRequired = true)] public string time = "";
    [ProtoMember(2, IsRequired = true)] public int chatType;
}

[ProtoContract]
public class VelkSingleChatReq
{
    /// <summary>
    /// An int, while the channel requests and VelkChatInfo use text for time; passing one on as the
    /// other needs a conversion.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int time;
    [ProtoMember(2, IsRequired = true)] public string friendId = "";
    [ProtoMember(3, IsRequired = true)] public string content = "";
}

[ProtoContract]
public class VelkSysSingleChatReq
{
    [ProtoMember(1, IsRequired = true)] public int time;
    [ProtoMember(2, IsRequired = true)] public string friendId = "";
}

/// <summary>Answer of every chat request; status 2 means that the message won the reward of the call-out event.</summary>
[ProtoContract]
public class VelkChatInfo
{
    [ProtoMember(1, IsRequired = true)] public List<VelkChatDetail> detailList = [];
    [ProtoMember(2, IsRequired = true)] public string time = "";
    [ProtoMember(3, IsRequired = true)] public int num_xiaolaba;
    [ProtoMember(4, IsRequired = true)] public string headTex = "";
    [ProtoMember(5, IsRequired = true)] public bool silenced;
    /// <summary>
    /// Arrives as 0 when unset, so read silenced first and take the hours only if it is true.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public int silenceHour;
    [ProtoMember(7, IsRequired = true)] public int num_dalaba;
    [ProtoMember(8, IsRequired = true)] public int num_jinlaba;
    [ProtoMember(9, IsRequired = true)] public bool success;
    [ProtoMember(10, IsRequired = true)] public long serverTime;
    [ProtoMember(11, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(12, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(13, IsRequired = true)] public List<WuJiangBase> wujiangsList = [];
    /// <summary>
    /// A value other than 0 is not a failure by itself, since 2 reports a win; success is a
    /// separate flag.
    /// </summary>
    [ProtoMember(14, IsRequired = true)] public int status;
    [ProtoMember(15, IsRequired = true)] public List<VelkRewardItem> rewardItems = [];
}

[ProtoContract]
public class VelkChatDetail
{
    [ProtoMember(1, IsRequired = true)] public string sender = "";
    [ProtoMember(2, IsRequired = true)] public string context = "";
    [ProtoMember(3, IsRequired = true)] public int vip;
    [ProtoMember(4, IsRequired = true)] public string time = "";
    /// <summary>
    /// Depends on who reads the message, as isFriend does, so a detail built for one player cannot
    /// be reused in an answer to another.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public bool isMy;
    [ProtoMember(6, IsRequired = true)] public string textureName = "";
    [ProtoMember(7, IsRequired = true)] public string senderId = "";
    [ProtoMember(8, IsRequired = true)] public bool isFriend;
}

[ProtoContract]
public class VelkChatInitInfo
{
    [ProtoMember(1, IsRequired = true)] public bool isInLegion;
    [ProtoMember(2, IsRequired = true)] public int legionId;
    /// <summary>
    /// Can be null, as can callOutGiftResp; the list of blocked players is at worst empty.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public VelkPlayerBaseInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<VelkNewBlockPlayer> blockPlayers = [];
    [ProtoMember(5, IsRequired = true)] public VelkCallOutGiftResp? callOutGiftResp;
}

[ProtoContract]
public class VelkMainChatReq
{
    [ProtoMember(1, IsRequired = true)] public bool requireOne;
}

[ProtoContract]
public class VelkMainChatInfo
{
    [ProtoMember(1, IsRequired = true)] public List<VelkMainChatDetail> detailList = [];
}

/// <summary>
/// Not a cut-down VelkChatDetail on the wire: tag 3 is the time as text here but the vip number
/// there.
/// </summary>
[ProtoContract]
public class VelkMainChatDetail
{
    [ProtoMember(1, IsRequired = true)] public string sender = "";
    [ProtoMember(2, IsRequired = true)] public string context = "";
    [ProtoMember(3, IsRequired = true)] public string time = "";
}

/// <summary>An empty player id reads the list unchanged.</summary>
[ProtoContract]
public class VelkBlockPlayerReq
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    /// <summary>
    /// Goes with playerId to name a player, the same pair that VelkNewBlockPlayer returns.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public string serverId = "";
}

[ProtoContract]
public class VelkBlockPlayerResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkNewBlockPlayer> blockPlayers = [];
}

[ProtoContract]
public class VelkNewBlockPlayer
{
    [ProtoMember(1, IsRequired = true)] public string playerID = "";
    [ProtoMember(2, IsRequired = true)] public string serverId = "";
    [ProtoMember(3, IsRequired = true)] public string nickName = "";
    [ProtoMember(4, IsRequired = true)] public string head = "";
}
