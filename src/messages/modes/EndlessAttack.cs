/*
 * Carries the endless-attack mode over protobuf: the chain of stages, the state of the run, the
 * generals' condition and the replies that change the run. VelkAlwaysAttackInitResp pairs the
 * state with the stage list, while VelkAlwaysAttackSaoDangResp and VelkAlwaysAttackRestartResp
 * send the state again as info, so a receiver can replace its copy. VelkAlwaysAttackWuJiang keeps
 * lasting wounds, while the two result types describe one general or one enemy. Two members,
 * choseNoWiseSkills and fullLife, are not required, so they are left out at false or 0 and read
 * back as such.
 */
using ProtoBuf;

namespace Banners.Messages;

public static class EAlwaysAttackStatus
{
    public const int NotStart = 0;
    public const int Started = 1;
    public const int Passed = 2;
}

/// <summary>State of the endless-attack run.</summary>
[ProtoContract]
public class VelkAlwaysAttackInfo
{
    [ProtoMember(1, IsRequired = true)] public int currentDaGuan;
    [ProtoMember(2, IsRequired = true)] public int status;
    [ProtoMember(3, IsRequired = true)] public bool passed;
    [ProtoMember(4, IsRequired = true)] public int todayCount;
    [ProtoMember(5, IsRequired = true)] public int totalCount;
    [ProtoMember(6, IsRequired = true)] public int minWuJiangLevel;
    [ProtoMember(7, IsRequired = true)] public List<string> wuJiangs = [];
    /// <summary>
    /// An empty list puts nothing on the wire, so it cannot by itself tell a deliberate choice of
    /// none from no choice at all; choseNoWiseSkills carries that difference.
    /// </summary>
    [ProtoMember(8, IsRequired = true)] public List<VelkWiseSkillData> wiseskillDatas = [];
    [ProtoMember(9, IsRequired = true)] public int chongFengCount;

    /// <summary>As in <see cref="VelkFormation"/>.</summary>
    [ProtoMember(10)] public bool choseNoWiseSkills;
}

/// <summary>One stage of the chain; ids count from 0.</summary>
[ProtoContract]
public class VelkAlwaysAttackDaGuanItem
{
    /// <summary>
    /// A valid id can be 0, so 0 must not be taken for a missing stage; a chain of three has the
    /// ids 0, 1 and 2.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public int silver;
    [ProtoMember(3, IsRequired = true)] public List<BattleDropItem> rewards = [];
}

[ProtoContract]
public class VelkAlwaysAttackInitResp
{
    [ProtoMember(1, IsRequired = true)] public VelkAlwaysAttackInfo? alwaysAttackInfo;
    [ProtoMember(2, IsRequired = true)] public List<VelkAlwaysAttackDaGuanItem> daguans = [];
}

/// <summary>What a general carries over from fight to fight.</summary>
[ProtoContract]
public class VelkAlwaysAttackWuJiang
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public bool isDead;
    /// <summary>
    /// An absolute amount whose scale is fullLife: 300 lost of 1200 is a quarter, which 300 alone
    /// would not tell once the maximum changes. Check fullLife for 0 before dividing by it.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int bloodLoss;
    [ProtoMember(4, IsRequired = true)] public int killNum;
    [ProtoMember(5, IsRequired = true)] public int addNum;
    [ProtoMember(6, IsRequired = true)] public int killLevel;
    [ProtoMember(7, IsRequired = true)] public bool isAwake;

    /// <summary>His full life in the fight that wounded him.</summary>
    [ProtoMember(200)] public int fullLife;
}

[ProtoContract]
public class VelkAlwaysAttackBattleReq
{
    [ProtoMember(1, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(2, IsRequired = true)] public List<string> wiseSkillIds = [];
}

[ProtoContract]
public class VelkAlwaysAttackSaoDangReq
{
    [ProtoMember(1, IsRequired = true)] public int val;
}

[ProtoContract]
public class VelkAlwaysAttackSaoDangResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkAlwaysAttackInfo? info;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(6, IsRequired = true)] public List<BattleDropItem> rewardItems = [];
    [ProtoMember(7, IsRequired = true)] public List<VelkBattleEndWuJiang> wuJiangs = [];
    [ProtoMember(8, IsRequired = true)] public int silver;
}

[ProtoContract]
public class VelkAlwaysAttackRestartResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkAlwaysAttackInfo? info;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}

[ProtoContract]
public class VelkAlwaysAttackResultWuJiang
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public bool isDead;
    [ProtoMember(3, IsRequired = true)] public int bloodLoss;
    [ProtoMember(4, IsRequired = true)] public float anger;
}

[ProtoContract]
public class VelkAlwaysAttackResultEnemy
{
    [ProtoMember(1, IsRequired = true)] public int armyFormatID;
    [ProtoMember(2, IsRequired = true)] public int rowID;
    [ProtoMember(3, IsRequired = true)] public int posID;
    /// <summary>
    /// The message has no full life, so death is stated here and cannot be worked out from
    /// bloodLoss.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public bool isDead;
    [ProtoMember(5, IsRequired = true)] public int bloodLoss;
}
