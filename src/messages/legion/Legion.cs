/*
 * Carries what a player sees of legions: the legion, his own standing, the members, applications,
 * the log and red envelopes. VelkInitLegionResp is the entry: its flag tells which of two branches
 * is filled, and for a member VelkInitLegionInfo gathers legion, standing and member list. Ranks
 * travel as text and join conditions as int, with their values in the constant classes at the top.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>
/// These texts are themselves the wire values of the memberType fields, and C# compares strings by
/// case. Changing one breaks peers that still use the old spelling.
/// </summary>
public static class VelkMemberType
{
    public const string DUTY_CHIEF = "Chief";
    public const string DUTY_SUBCHIEF = "SubChief";
    public const string DUTY_SOLDIER = "Soldier";
}

public static class VelkAddLegionCond
{
    /// <summary>
    /// Being 0, this is what an unset addLegionCond means, so an unfilled legion reads as one that
    /// checks its applicants.
    /// </summary>
    public const int cond_verification = 0;
    public const int cond_any = 1;
    public const int cond_nobody = 2;
}

[ProtoContract]
public class VelkLegionInfo
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public string name = "";
    [ProtoMember(3, IsRequired = true)] public string flag = "";
    [ProtoMember(4, IsRequired = true)] public int member;
    [ProtoMember(5, IsRequired = true)] public int maxMember;
    /// <summary>
    /// A requirement, not the legion's own level, which is the next field.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public int needLevel;
    [ProtoMember(7, IsRequired = true)] public int level;
    [ProtoMember(8, IsRequired = true)] public int maxLevel;
    [ProtoMember(9, IsRequired = true)] public int currentExp;
    [ProtoMember(10, IsRequired = true)] public int nextExp;
    [ProtoMember(11, IsRequired = true)] public string declaration = "";
    [ProtoMember(12, IsRequired = true)] public bool hasApply;
    /// <summary>
    /// Three ways to donate, the first two paid in silver and the third in gold. Each has a price,
    /// a value and an experience gain, but the gains stand at the end under numbers 21 to 23, so a
    /// change to one way touches two places.
    /// </summary>
    [ProtoMember(13, IsRequired = true)] public int donate1SilverCount;
    [ProtoMember(14, IsRequired = true)] public int donate1Val;
    [ProtoMember(15, IsRequired = true)] public int donate2SilverCount;
    [ProtoMember(16, IsRequired = true)] public int donate2Val;
    [ProtoMember(17, IsRequired = true)] public int donate3GoldCount;
    [ProtoMember(18, IsRequired = true)] public int donate3Val;
    [ProtoMember(19, IsRequired = true)] public bool hasSendMail;
    /// <summary>
    /// Takes a value of VelkAddLegionCond.
    /// </summary>
    [ProtoMember(20, IsRequired = true)] public int addLegionCond;
    [ProtoMember(21, IsRequired = true)] public int donate1Exp;
    [ProtoMember(22, IsRequired = true)] public int donate2Exp;
    [ProtoMember(23, IsRequired = true)] public int donate3Exp;
}

/// <summary>The player's own standing in the legion.</summary>
[ProtoContract]
public class VelkSelfInfo
{
    /// <summary>
    /// The five enable flags are separate from memberType, so a view can follow them without
    /// deriving rights from the rank.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public bool enableBattle;
    [ProtoMember(2, IsRequired = true)] public bool enableBoss;
    [ProtoMember(3, IsRequired = true)] public bool enableStore;
    [ProtoMember(4, IsRequired = true)] public bool enableDonate;
    [ProtoMember(5, IsRequired = true)] public bool enableTech;
    [ProtoMember(6, IsRequired = true)] public string memberType = "";
    [ProtoMember(7, IsRequired = true)] public bool hasDonate;
    [ProtoMember(8, IsRequired = true)] public int todayDonate;
    /// <summary>
    /// Battles of today, to be read against maxBattleCount: 2 of 3 leaves one.
    /// </summary>
    [ProtoMember(9, IsRequired = true)] public int todayBattleCount;
    [ProtoMember(10, IsRequired = true)] public int maxBattleCount;
}

[ProtoContract]
public class VelkLegionMember
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public string nickName = "";
    [ProtoMember(3, IsRequired = true)] public int level;
    /// <summary>
    /// One of the VelkMemberType texts, the same as VelkSelfInfo.memberType uses for the player
    /// himself.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public string memberType = "";
    /// <summary>
    /// Already text, so it suits showing; sorting by it follows the characters, which is the order
    /// in time only if the format allows it.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public string loginTime = "";
    [ProtoMember(6, IsRequired = true)] public string headTexture = "";
    [ProtoMember(7, IsRequired = true)] public List<VelkPacket> packets = [];
    /// <summary>
    /// Kept beside weekDonate as a separate number, so a new donation has to be added to both.
    /// </summary>
    [ProtoMember(8, IsRequired = true)] public int todayDonate;
    [ProtoMember(9, IsRequired = true)] public int weekDonate;

    // Kept by the client, never sent.
    public bool hasBattleCount;
}

/// <summary>A red envelope.</summary>
[ProtoContract]
public class VelkPacket
{
    /// <summary>
    /// Only the id is sent with a member. Who got how much comes in VelkLegionPacketLog rows
    /// instead.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int id;
}

[ProtoContract]
public class VelkInitLegionInfo
{
    /// <summary>
    /// The three single objects may be null while members starts as an empty list, so only the
    /// former need a null check.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkLegionInfo? legionInfo;
    [ProtoMember(2, IsRequired = true)] public VelkSelfInfo? selfInfo;
    [ProtoMember(3, IsRequired = true)] public List<VelkLegionMember> members = [];
    [ProtoMember(4, IsRequired = true)] public VelkPlayerBaseInfo? myInfo;
}

/// <summary>Holds legionInfo for a member, addLegion for anybody else.</summary>
[ProtoContract]
public class VelkInitLegionResp
{
    /// <summary>
    /// Decides which branch to read. Test it first, as the other branch may be null.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public bool isLegion;
    [ProtoMember(2, IsRequired = true)] public VelkAddLegionResp? addLegion;
    [ProtoMember(3, IsRequired = true)] public VelkInitLegionInfo? legionInfo;
    [ProtoMember(4, IsRequired = true)] public long remainingTime;
}

/// <summary>
/// Enough to show one applicant in a list; playerId identifies him, since nothing here makes
/// nicknames unique.
/// </summary>
[ProtoContract]
public class VelkApplyRecord
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public string nickName = "";
    [ProtoMember(3, IsRequired = true)] public int level;
    [ProtoMember(4, IsRequired = true)] public string headTexture = "";
}

/// <summary>A row of the log; without content it is the heading of a day.</summary>
[ProtoContract]
public class VelkLegionLogVal
{
    [ProtoMember(1, IsRequired = true)] public string date = "";
    [ProtoMember(2, IsRequired = true)] public string content = "";
}

/// <summary>Who got how much from a red envelope.</summary>
[ProtoContract]
public class VelkLegionPacketLog
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public string nickName = "";
    /// <summary>
    /// The share of this one player, so the envelope's paid total is the sum of its rows: 10, 25
    /// and 15 make 50.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int gold;
}

[ProtoContract]
public class IsInLegionResp
{
    [ProtoMember(1, IsRequired = true)] public bool isInLegion;
    /// <summary>
    /// Meaningful only when isInLegion is true. IsRequired sends it in either case, so a 0 here can
    /// simply be the default.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int legionId;
}
