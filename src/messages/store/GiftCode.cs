/*
 * Redeems a gift code: the request sends its text, and the answer gives a status, the items won
 * and the player, general and package data.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkGiftCodeReq
{
    [ProtoMember(1, IsRequired = true)] public string code = "";
}

[ProtoContract]
public class VelkGiftCodeResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public List<VelkRewardItem> items = [];
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}

/// <summary>
/// Success is 0, which a fresh VelkGiftCodeResp already holds, so an answer that refuses a code has
/// to set its status.
/// </summary>
public static class VelkEGiftCodeStatus
{
    public const int Success = 0;
    public const int NotExist = 1;
    public const int ReceivedSameType = 2;
    public const int NoCount = 3;
    public const int WrongChannel = 4;
    public const int InvalidDate = 5;
    public const int NotOpen = 6;
}
