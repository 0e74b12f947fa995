/*
 * Holds the messages of the stage campaign: loading chapters, starting a fight, sweeping, and
 * buying tries or sweep tokens. VelkInitPVEResp gives a short entry per chapter but the stages of
 * just one, and VelkDaGuanDetailReq names a chapter by its id. After a fight or a sweep,
 * VelkPVEBattleResp carries the changed pieces instead of the whole campaign, so the receiver has
 * to merge them into what it already holds.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>One stage.</summary>
[ProtoContract, MergeInPlace]
public class VelkXiaoGuan
{
    [ProtoMember(1, IsRequired = true)] public int daguanID;
    [ProtoMember(2, IsRequired = true)] public int id;
    [ProtoMember(3, IsRequired = true)] public bool locked;
    [ProtoMember(4, IsRequired = true)] public bool pass;
    [ProtoMember(5, IsRequired = true)] public int leaveCount;
    [ProtoMember(6, IsRequired = true)] public int totalCount;
    [ProtoMember(7, IsRequired = true)] public int power;
    [ProtoMember(8, IsRequired = true)] public int silver;
    [ProtoMember(9, IsRequired = true)] public int exp;
    [ProtoMember(10, IsRequired = true)] public int level;
    [ProtoMember(11, IsRequired = true)] public int gold;
    [ProtoMember(12, IsRequired = true)] public int buyCount;
    [ProtoMember(13, IsRequired = true)] public List<string> dropItems = [];
    [ProtoMember(14, IsRequired = true)] public int star;
    [ProtoMember(15, IsRequired = true), MergeOnce] public int fight;
}

/// <summary>The state of one chapter.</summary>
[ProtoContract]
public class VelkDaGuanInfo
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public bool locked;
    [ProtoMember(3, IsRequired = true)] public bool pass;
    /// <summary>
    /// Takes tag 4, which moves the box fields one tag up from where VelkDaGuanIndex has them. The
    /// two classes look alike but cannot be read as each other: a boxStatus of 2 written by
    /// VelkDaGuanIndex would arrive here as star 2.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public int star;
    [ProtoMember(5, IsRequired = true)] public int boxStatus;
    [ProtoMember(6, IsRequired = true)] public List<int> boxStatusList = [];
    [ProtoMember(7, IsRequired = true)] public int difficulty;
}

/// <summary>One entry of the chapter list.</summary>
[ProtoContract]
public class VelkDaGuanIndex
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public bool locked;
    [ProtoMember(3, IsRequired = true)] public bool pass;
    [ProtoMember(4, IsRequired = true)] public int boxStatus;
    [ProtoMember(5, IsRequired = true)] public List<int> boxStatusList = [];
    [ProtoMember(6, IsRequired = true)] public int difficulty;
}

/// <summary>One chapter with its stages in id order.</summary>
[ProtoContract]
public class VelkDaGuanDetail
{
    [ProtoMember(1, IsRequired = true)] public VelkDaGuanInfo info = new();
    /// <summary>
    /// Keep the id order when putting in a stage that came alone, since code that looks up
    /// neighbours by position depends on it.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public List<VelkXiaoGuan> xiaoGuans = [];
}

/// <summary>
/// Asks by chapter id, not by a position in the chapter list.
/// </summary>
[ProtoContract]
public class VelkDaGuanDetailReq
{
    [ProtoMember(1, IsRequired = true)] public int daguanID;
}

[ProtoContract]
public class VelkInitPVEResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkDaGuanIndex> daguans = [];
    /// <summary>
    /// The one chapter sent with its stages; the entries in daguans have no stage list. Null if the
    /// sender set none, because protobuf-net skips a null message even when it is marked
    /// IsRequired.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkDaGuanDetail? currentDaGuan;
    [ProtoMember(3, IsRequired = true)] public int currentDaGuanIndex;
    [ProtoMember(4, IsRequired = true)] public int currentXiaoGuanIndex;
}

/// <summary>
/// Names the stage by chapter id and stage id together, then the line-up: generals and skills go as
/// text ids, not as WarriorData, so the receiver has to look up their values itself.
/// </summary>
[ProtoContract]
public class VelkStartPVEPB
{
    [ProtoMember(1, IsRequired = true)] public int daguanID;
    [ProtoMember(2, IsRequired = true)] public int xiaoguanID;
    [ProtoMember(3, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(4, IsRequired = true)] public List<string> wiseSkillIds = [];
}

/// <summary>Answers the end of a fight and a sweep; new chapters are only sent when they open.</summary>
[ProtoContract]
public class VelkPVEBattleResp
{
    [ProtoMember(1, IsRequired = true)] public VelkBattleEndRespExt? battleEndResp;
    /// <summary>
    /// Has the chapter's own state but no stages. A change to a stage arrives in currentXiaoGuan or
    /// nextXiaoGuan, and the receiver has to place it in its list by id.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkDaGuanInfo? currentDaGuan;
    [ProtoMember(3, IsRequired = true)] public VelkXiaoGuan? currentXiaoGuan;
    /// <summary>
    /// Can be null, so check it before use, for example when the stage fought has none after it.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public VelkXiaoGuan? nextXiaoGuan;
    [ProtoMember(5, IsRequired = true)] public int currentDaGuanIndex;
    [ProtoMember(6, IsRequired = true)] public int currentXiaoGuanIndex;
    /// <summary>
    /// This and the next two are separate fields, so one answer can open up to three chapters. Each
    /// is a full VelkDaGuanDetail because the receiver has no stages for a new chapter yet.
    /// </summary>
    [ProtoMember(7, IsRequired = true)] public VelkDaGuanDetail? newDaGuan;
    [ProtoMember(8, IsRequired = true)] public VelkDaGuanDetail? newHardDaGuan;
    [ProtoMember(9, IsRequired = true)] public VelkDaGuanDetail? newHellDaGuan;
    [ProtoMember(10, IsRequired = true)] public List<VelkPveChapterRewardResp> pvePassRewardResps = [];
}

/// <summary>
/// Has no line-up, unlike VelkStartPVEPB: it gives the stage and how many runs to make.
/// </summary>
[ProtoContract]
public class VelkPVESaoDangReq
{
    [ProtoMember(1, IsRequired = true)] public int daguanID;
    [ProtoMember(2, IsRequired = true)] public int xiaoguanID;
    [ProtoMember(3, IsRequired = true)] public int count;
}

[ProtoContract]
public class VelkBuyPVECountReq
{
    [ProtoMember(1, IsRequired = true)] public int daguanID;
    [ProtoMember(2, IsRequired = true)] public int xiaoguanID;
}

[ProtoContract]
public class VelkBuyPVECountResp
{
    [ProtoMember(1, IsRequired = true)] public int daguanID;
    [ProtoMember(2, IsRequired = true)] public int xiaoguanID;
    [ProtoMember(3, IsRequired = true)] public bool success;
    /// <summary>
    /// The stage after the purchase, to replace the held one with the same ids. Like playerInfo it
    /// may be null, so look at success first.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public VelkXiaoGuan? xiaoGuan;
    [ProtoMember(5, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}

[ProtoContract]
public class VelkBuySaodanglingReq
{
    [ProtoMember(1, IsRequired = true)] public int count;
}

[ProtoContract]
public class VelkBuySaodanglingResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    /// <summary>
    /// A single entry and not a list, since the purchase concerns one kind of item.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public VelkPackageItemInfo? item;
}
