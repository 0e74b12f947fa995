/*
 * Carries the immortal mode's state and requests as protobuf-net contracts, plain fields without
 * logic. XianRenResp holds the state and comes back nested in XianRenBuffResp; the requests pick a
 * stage by levelId or a bonus by buffType. Tag numbers, not names, identify members on the wire,
 * so a member can be renamed, but a tag must not be changed or reused while a peer still relies on
 * it. IsRequired makes 0 and false travel explicitly instead of being dropped as defaults.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>State of the immortal mode; unlockLevels holds the player level that each stage needs.</summary>
[ProtoContract]
public class XianRenResp
{
    [ProtoMember(1, IsRequired = true)] public bool timesup;
    [ProtoMember(2, IsRequired = true)] public long startTime;
    [ProtoMember(3, IsRequired = true)] public long endTime;
    [ProtoMember(4, IsRequired = true)] public long checkOutTime;
    [ProtoMember(5, IsRequired = true)] public bool isunlocked;
    [ProtoMember(6, IsRequired = true)] public int myRank;
    [ProtoMember(7, IsRequired = true)] public int leaveCount;
    [ProtoMember(8, IsRequired = true)] public int totalCount;
    [ProtoMember(9, IsRequired = true)] public VelkFormation formation = new();
    [ProtoMember(10, IsRequired = true)] public int buffType;
    [ProtoMember(11, IsRequired = true)] public double buffValue;
    [ProtoMember(12, IsRequired = true)] public int attackLowerLimit;
    [ProtoMember(13, IsRequired = true)] public int attackHigherLimit;
    [ProtoMember(14, IsRequired = true)] public int attackMoney;
    [ProtoMember(15, IsRequired = true)] public int lifeLowerLimit;
    [ProtoMember(16, IsRequired = true)] public int lifeHigherLimit;
    [ProtoMember(17, IsRequired = true)] public int lifeMoney;
    [ProtoMember(18, IsRequired = true)] public string startTimeStr = "";
    [ProtoMember(19, IsRequired = true)] public string endTimeStr = "";
    [ProtoMember(20, IsRequired = true)] public int unlockLevelId;
    [ProtoMember(21, IsRequired = true)] public int currentLevelId;
    /// <summary>
    /// Holds bare levels without stage ids, so only the position ties an entry to its stage and the
    /// order must be kept. An empty list puts nothing on the wire; the initializer is what gives
    /// the reader an empty list then, not null.
    /// </summary>
    [ProtoMember(22, IsRequired = true)] public List<int> unlockLevels = [];

    /// <summary>What passing each trial pays now.</summary>
    [ProtoMember(200)] public List<int> silver = [];
}

[ProtoContract]
public class XianRenReq
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
}

[ProtoContract]
public class StartXianRenReq
{
    [ProtoMember(1, IsRequired = true)] public int levelId;
    [ProtoMember(2, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(3, IsRequired = true)] public List<string> wiseSkillIds = [];
}

[ProtoContract]
public class XianRenSaoDangReq
{
    [ProtoMember(1, IsRequired = true)] public int levelId;
}

[ProtoContract]
public class XianRenBuffReq
{
    [ProtoMember(1, IsRequired = true)] public int buffType;
}

[ProtoContract]
public class XianRenBuffResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// A null is left out of the stream even though the member is required, so the reader must test
    /// it before use.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public XianRenResp? xianRenResp;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}
