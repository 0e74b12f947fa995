/*
 * Carries a player's mail as protobuf messages that hold data only. VelkPlayerMailInfo and
 * VelkListPlayerMail hold lists of VelkPlayerMailDetail, a mail with its attachements; VelkMailReq
 * names one mail and VelkAllMailReq a batch. The two answers about attachements pair a status and
 * the mail with the player, general and package data. Protobuf knows a field by its ProtoMember
 * number, so a field can be renamed freely but not renumbered.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>A mail, known by isPersonal and id together; mailType 1 is a notice, 2 a reward.</summary>
[ProtoContract]
public class VelkPlayerMailDetail
{
    /// <summary>
    /// Status_ values belong to status and MailCond_ values to condType. The Status_ constants of
    /// the answers below are another scale: 1 is read here, but failed there.
    /// </summary>
    public const int Status_New = 0;
    public const int Status_Read = 1;
    public const int Status_Rewarded = 2;
    public const int Status_DontShow = 3;
    public const int MailCond_None = 0;
    public const int MailCond_PlayerLevel = 1;
    public const int MailCond_VipLevel = 2;

    [ProtoMember(1, IsRequired = true)] public long id;
    [ProtoMember(2, IsRequired = true)] public int mailType;
    [ProtoMember(3, IsRequired = true)] public int subType;
    [ProtoMember(4, IsRequired = true)] public bool isPersonal;
    [ProtoMember(5, IsRequired = true)] public int status;
    [ProtoMember(6, IsRequired = true)] public int condType;
    /// <summary>
    /// Has a meaning only through condType: 30 is a player level with condType 1 and a VIP level
    /// with condType 2.
    /// </summary>
    [ProtoMember(7, IsRequired = true)] public int condValue;
    [ProtoMember(8, IsRequired = true)] public string title = "";
    [ProtoMember(9, IsRequired = true)] public string abs = "";
    [ProtoMember(10, IsRequired = true)] public string content = "";
    [ProtoMember(11, IsRequired = true)] public string sender = "";
    [ProtoMember(12, IsRequired = true)] public List<VelkAttachement> attachements = [];
    [ProtoMember(13, IsRequired = true)] public string sendTime = "";

    /// <summary>One to everybody whose goods were taken without a look at its words.</summary>
    [ProtoMember(14)] public bool isSealed;
}

[ProtoContract, MergeInPlace]
public class VelkAttachement
{
    [ProtoMember(1, IsRequired = true)] public string ItemId = "";
    [ProtoMember(2, IsRequired = true)] public int ItemNum;
}

[ProtoContract]
public class VelkPlayerMailInfo
{
    [ProtoMember(1, IsRequired = true)] public int dayTime;
    [ProtoMember(2, IsRequired = true)] public List<VelkPlayerMailDetail> mails = [];
}

[ProtoContract]
public class VelkMailReq
{
    [ProtoMember(1, IsRequired = true)] public bool isPersonal;
    /// <summary>
    /// Needs isPersonal beside it, because the same number can occur on both sides: personal mail 7
    /// is not mail 7 to everybody.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public long mailId;
}

[ProtoContract]
public class VelkAllMailReq
{
    [ProtoMember(1, IsRequired = true)] public List<VelkMailReq> listReq = [];
}

[ProtoContract]
public class VelkMailResult
{
    [ProtoMember(1, IsRequired = true)] public int status;
    /// <summary>
    /// Null is not written even though the member is required, so a reader has to expect it.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkPlayerMailDetail? mail;
}

[ProtoContract]
public class VelkGetAllMailItemResp
{
    /// <summary>
    /// The class has no status of its own. The outcome lies in the status of each entry of result,
    /// so one mail of a batch can succeed while another has expired.
    /// </summary>
    public const int Status_Success = 0;
    public const int Status_Fail = 1;
    public const int Status_expired = 2;

    [ProtoMember(1, IsRequired = true)] public List<VelkMailResult> result = [];
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(3, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}

[ProtoContract]
public class VelkClickMailAttachementResp
{
    public const int Status_Success = 0;
    public const int Status_Fail = 1;
    public const int Status_expired = 2;

    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerMailDetail? mail;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}

[ProtoContract]
public class VelkListPlayerMail
{
    [ProtoMember(1, IsRequired = true)] public List<VelkPlayerMailDetail> listMail = [];
}
