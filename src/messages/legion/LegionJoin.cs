/*
 * Carries what a player needs to find, inspect, join or found a legion. VelkAddLegionResp brings
 * the list together with the player's own applications, a detail request fetches one legion, and
 * the add and create requests end in a status named by the static classes. VelkAddLegionInfo comes
 * back in the list, detail and add replies, so the client can refresh its picture of the
 * applications after each of these steps.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>A legion in the list of those to join.</summary>
[ProtoContract]
public class VelkLegion
{
    /// <summary>
    /// The initial -1 marks an id that was not set. IsRequired matters here: without it
    /// protobuf-net would leave out an id of 0, and the reader would see -1 instead.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int id = -1;
    [ProtoMember(2, IsRequired = true)] public string name = "";
    [ProtoMember(3, IsRequired = true)] public int level;
    [ProtoMember(4, IsRequired = true)] public int member;
    [ProtoMember(5, IsRequired = true)] public int maxMember;
    [ProtoMember(6, IsRequired = true)] public string cheifId = "";
    [ProtoMember(7, IsRequired = true)] public string cheifName = "";

    // Kept by the client, never sent.
    public bool isApplied;
}

[ProtoContract]
public class VelkLegionDetail
{
    [ProtoMember(1, IsRequired = true)] public VelkLegion? legion;
    [ProtoMember(2, IsRequired = true)] public int needLevel;
    [ProtoMember(3, IsRequired = true)] public int cond;
    [ProtoMember(4, IsRequired = true)] public string flag = "";
    [ProtoMember(5, IsRequired = true)] public string declaration = "";
}

/// <summary>The player's applications; legionId is above 0 for a member.</summary>
[ProtoContract]
public class VelkAddLegionInfo
{
    [ProtoMember(1, IsRequired = true)] public int maxApplyCount;
    [ProtoMember(2, IsRequired = true)] public List<int> appliedIds = [];
    [ProtoMember(3, IsRequired = true)] public int legionId;
    [ProtoMember(4, IsRequired = true), MergeOnce] public string legionName = "";
    [ProtoMember(5, IsRequired = true), MergeOnce] public int createMoney;
}

[ProtoContract]
public class VelkAddLegionResp
{
    /// <summary>
    /// Each legion read from the wire starts with isApplied false, since that field has no number.
    /// The ids in legionInfo.appliedIds are what tells which of these legions the player has
    /// applied to.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public List<VelkLegion> legions = [];
    [ProtoMember(2, IsRequired = true)] public VelkAddLegionInfo? legionInfo;
    [ProtoMember(3, IsRequired = true)] public VelkLegionDetail? detail;
}

[ProtoContract]
public class VelkLegionDetailReq
{
    [ProtoMember(1, IsRequired = true)] public int legionId;
}

[ProtoContract]
public class VelkLegionDetailResp
{
    [ProtoMember(1, IsRequired = true)] public VelkLegionDetail? detail;
    [ProtoMember(2, IsRequired = true)] public VelkAddLegionInfo? info;
}

[ProtoContract]
public class LegionAddReq
{
    [ProtoMember(1, IsRequired = true)] public int legionId;
}

[ProtoContract]
public class VelkLegionAddResp
{
    /// <summary>
    /// Nullable, so a reply can bring a status without fresh applications; keep the known ones when
    /// it is null.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkAddLegionInfo? info;
    [ProtoMember(2, IsRequired = true)] public int status;
    [ProtoMember(3, IsRequired = true)] public int level;
}

/// <summary>
/// Code 1, WaitApproval, stands for a pending application, so a test for "not 0" would lump it with
/// refusals such as isFull (2) or maxApplied (6).
/// </summary>
public static class VelkAddLegionStatus
{
    public const int status_success = 0;
    public const int status_WaitApproval = 1;
    public const int status_isFull = 2;
    public const int status_needLevel = 3;
    public const int status_Nobody = 4;
    public const int status_isMember = 5;
    public const int status_maxApplied = 6;
    public const int status_noLegion = 7;
}

[ProtoContract]
public class VelkCreateLegionReq
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public string flag = "";
    [ProtoMember(3, IsRequired = true)] public string decalaration = "";
}

[ProtoContract]
public class VelkCreateLegionResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    /// <summary>
    /// Stays 0 when the sender sets no id. That fits VelkAddLegionInfo, where only a legionId above
    /// 0 means membership, so look at status first.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int legionId;
}

public static class VelkCreateLegionStatus
{
    public const int status_success = 0;
    public const int status_IsMember = 1;
    public const int status_sameName = 2;
}
