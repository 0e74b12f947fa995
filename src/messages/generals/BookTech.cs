/*
 * Defines the protobuf messages for a general's books of war: activating a book, researching it
 * once or in a batch, and intensifying it. Each exchange sends the book's type and the general's
 * name, directly or through a nested request, and gets back a result with the changed state. The
 * int statuses and the research type are read against the constant classes at the end, while
 * intensifying answers with a plain bool. The classes hold data only, so checking values is left
 * to the code that uses them.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>One book of war that a general studies.</summary>
[ProtoContract, MergeInPlace]
public class VelkBookTech
{
    /// <summary>
    /// The keys in VelkBookTechType fit here; a request sends such a key beside a general's name to
    /// pick out one book.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string techType = "";
    /// <summary>
    /// IsRequired makes protobuf-net write a number even when it is 0, which it would otherwise
    /// omit. The ProtoMember number, not the name, identifies a field on the wire, so renaming is
    /// harmless but renumbering breaks peers.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int level;
    [ProtoMember(3, IsRequired = true)] public int maxLevel;
    [ProtoMember(4, IsRequired = true)] public int exp;
    [ProtoMember(5, IsRequired = true)] public int needExp;
    [ProtoMember(6, IsRequired = true)] public double addVal;
    [ProtoMember(7, IsRequired = true)] public double nextAddVal;
    [ProtoMember(8, IsRequired = true)] public int researchSilver;
    [ProtoMember(9, IsRequired = true)] public int researchGold;
    [ProtoMember(10, IsRequired = true)] public bool isActive;
    [ProtoMember(11, IsRequired = true)] public bool isBreakUp;
    [ProtoMember(12, IsRequired = true)] public string researchMat = "";
    [ProtoMember(13, IsRequired = true)] public int breaklevel;
    /// <summary>
    /// An empty list puts nothing on the wire; the initializer then leaves the reader with an empty
    /// list instead of null.
    /// </summary>
    [ProtoMember(14, IsRequired = true)] public List<VelkUseMaterial> breakUpMats = [];
}

[ProtoContract]
public class VelkBookTechActiveReq
{
    [ProtoMember(1, IsRequired = true)] public string techType = "";
    [ProtoMember(2, IsRequired = true)] public string wuJiangName = "";
}

[ProtoContract]
public class VelkBookTechActivrResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    /// <summary>
    /// A null object is left out of the message even with IsRequired, so check for null before use.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkBookTech? bookTech;
    [ProtoMember(3, IsRequired = true)] public VelkPackageItemInfo? bookItem;
}

[ProtoContract]
public class VelkBookTechResearchReq
{
    [ProtoMember(1, IsRequired = true)] public int reserarchType;
    [ProtoMember(2, IsRequired = true)] public string techType = "";
    [ProtoMember(3, IsRequired = true)] public string wuJiangName = "";
}

[ProtoContract]
public class VelkBookTechResearchResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? wuJiang;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public int multiple;
    [ProtoMember(5, IsRequired = true)] public int addExp;
    [ProtoMember(6, IsRequired = true)] public int cost;
}

[ProtoContract]
public class VelkBookTechResearchTenReq
{
    [ProtoMember(1, IsRequired = true)] public VelkBookTechResearchReq? req;
    /// <summary>
    /// The batch size is data, not fixed at ten by the message: one nested request is paired with
    /// the number of times to run it.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int count;
}

[ProtoContract]
public class VelkBookTechResearchTenResp
{
    /// <summary>
    /// Outcomes are kept apart per study, while the general, the player and the bag items come once
    /// for the whole batch.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public List<VelkBookTechResearchResult> results = [];
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? wuJiang;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}

/// <summary>
/// Repeats the four numbers of VelkBookTechResearchResp without its objects, under other field
/// numbers: multiple is 2 here and 4 there, so the two cannot be read as each other.
/// </summary>
[ProtoContract]
public class VelkBookTechResearchResult
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public int multiple;
    [ProtoMember(3, IsRequired = true)] public int addExp;
    [ProtoMember(4, IsRequired = true)] public int cost;
}

[ProtoContract]
public class VelkBookTechIntensifyRes
{
    [ProtoMember(1, IsRequired = true)] public int level;
    [ProtoMember(2, IsRequired = true)] public string bookType = "";
    [ProtoMember(3, IsRequired = true)] public string wujiangName = "";
}

[ProtoContract]
public class VelkBookTechIntensifyResp
{
    /// <summary>
    /// A bool, unlike the int statuses above: here the default false means failure, whereas an int
    /// status left at 0 reads as Success or AddExp.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public bool status;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? wuJiang;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}

public static class VelkBookTechType
{
    public const string SZBF = "szbf";
    public const string BSESSJ = "bsessj";
    public const string TPYS = "tpys";
    public const string SLLT = "sllt";
    public const string QNS = "qns";
    public const string MDXS = "mdxs";
    public const string YJ = "yj";
}

/// <summary>
/// Chooses which price applies: 0 goes with researchSilver, 1 with researchGold. A request whose
/// type is never set therefore asks for silver.
/// </summary>
public static class VelkBookTechResearchType
{
    public const int Silver = 0;
    public const int Glod = 1;
}

public static class VelkBookTechActiveStatus
{
    public const int Success = 0;
    public const int NotWuJiang = 1;
    public const int HaveNoBook = 2;
    public const int IsActive = 3;
}

/// <summary>
/// Two codes mean the study went through, 0 for experience only and 1 for a level gained; 2 to 7
/// are refusals. Testing only for 0 would treat a level-up as a failure.
/// </summary>
public static class VelkBookTechResearchStatus
{
    public const int AddExp = 0;
    public const int LevelUp = 1;
    public const int NotWuJiang = 2;
    public const int NotActive = 3;
    public const int MaxTechLevel = 4;
    public const int NoCount = 5;
    public const int MoneyNotEnough = 6;
    public const int NeedBreakUp = 7;
}
