/*
 * Carries the player's level, money, stamina and skill points as one snapshot. It comes with the
 * whole state and has a place in other replies too, such as those for the bag and the guide, where
 * it may be null. When it is there, the client can replace what it holds instead of working out
 * the change.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>The player's own state.</summary>
[ProtoContract]
public class VelkPlayerInfo
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public string nickName = "";
    [ProtoMember(3, IsRequired = true)] public int VipLevel;
    [ProtoMember(4, IsRequired = true)] public int currentMoney;
    [ProtoMember(5, IsRequired = true)] public int nextVipNeedMoney;
    [ProtoMember(6, IsRequired = true)] public int Exp;
    [ProtoMember(7, IsRequired = true)] public int NextExp;
    [ProtoMember(8, IsRequired = true)] public int Level;
    [ProtoMember(9, IsRequired = true)] public int gold;
    /// <summary>
    /// 64 bits wide where gold is an int, so sums with silver must be done in long: an int ends at
    /// 2,147,483,647.
    /// </summary>
    [ProtoMember(10, IsRequired = true)] public long silver;
    [ProtoMember(11, IsRequired = true)] public int power;
    [ProtoMember(12, IsRequired = true)] public int Status;
    [ProtoMember(13, IsRequired = true)] public int maxPower;
    [ProtoMember(14, IsRequired = true)] public int popularity;
    [ProtoMember(15, IsRequired = true)] public int honor;
    [ProtoMember(16, IsRequired = true)] public int moneyWZ;
    [ProtoMember(17, IsRequired = true)] public string headTexture = "";
    [ProtoMember(18, IsRequired = true)] public int skillNum;
    [ProtoMember(19, IsRequired = true)] public int maxSkillNum;
    [ProtoMember(20, IsRequired = true)] public int skillNumRecoverTime;
    [ProtoMember(21, IsRequired = true)] public int resetSkillNumMoney;
    [ProtoMember(22, IsRequired = true)] public int jt;
    [ProtoMember(23, IsRequired = true)] public int todaySpendGold;
    [ProtoMember(24, IsRequired = true)] public bool guoGuanRewarded;
    [ProtoMember(25, IsRequired = true)] public int hb;
    [ProtoMember(26, IsRequired = true)] public int jg;
    [ProtoMember(27, IsRequired = true)] public int zl;
    [ProtoMember(28, IsRequired = true)] public int zj;
    [ProtoMember(29, IsRequired = true)] public int jf;
    [ProtoMember(30, IsRequired = true)] public int hc;
    [ProtoMember(31, IsRequired = true)] public int changenamePrice;

    // Milliseconds for each point of stamina, and until the next one and the next skill point; 0 at the limit.
    [ProtoMember(200)] public long powerStep;
    /// <summary>
    /// The first point comes after this time, the others a powerStep apart. With power 40, maxPower
    /// 100, a step of 300,000 and 120,000 here, 60 points are missing: 120,000 + 59 × 300,000 =
    /// 17,820,000, or 297 minutes until full.
    /// </summary>
    [ProtoMember(201)] public long nextPowerTime;
    [ProtoMember(202)] public long nextSkillNumTime;
}
