/*
 * Carries the protobuf messages of the melee arena. VelkInitMeleePvpInfo brings the season, its
 * rules for teams, both reward tables and the last season's result, and MeleeRewards works on that
 * same object to find a player's row. After that a player joins and gets an opponent, may refresh
 * him, starts the battle and later takes the daily reward; these answers bring a status or a
 * success flag and the parts that changed. Souls and horses lent for the arena travel in messages
 * of their own.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkInitMeleePvpInfo
{
    [ProtoMember(1, IsRequired = true)] public VelkMeleePvpInfo? meleePvpInfo;
    [ProtoMember(2, IsRequired = true)] public VelkMeleePvpMode? meleePvpMode;
    /// <summary>
    /// The order matters. MeleeRewards.GetReward takes the first row that fits, and where none fits
    /// it falls back to the first row of the list, so whatever stands there is also the default
    /// reward.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public List<VelkMeleePvpRewardItem> dailyRewardItems = [];
    /// <summary>
    /// Searched by the same rule as dailyRewardItems, so its first row is the fallback here too.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public List<VelkMeleePvpRewardItem> seasonRewardItems = [];
    /// <summary>
    /// Decides how reward rows are matched. With a maxGrade of 5, grade 4 takes the first row of
    /// grade 4 whatever the place, grade 5 must also fit by place and percent, and grade 6 fits no
    /// row and gets the first one.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public int maxGrade;
    [ProtoMember(6, IsRequired = true)] public VelkMeleeLastSeasonInfo? lastSeasonInfo;
    [ProtoMember(7, IsRequired = true)] public List<VelkMeleeRank> lastRankList = [];
}

/// <summary>The player's season; times are in milliseconds.</summary>
[ProtoContract]
public class VelkMeleePvpInfo
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public int leaveCount;
    [ProtoMember(3, IsRequired = true)] public int totalCount;
    [ProtoMember(4, IsRequired = true)] public int battleCount;
    /// <summary>
    /// In milliseconds, so 90000 is a minute and a half; the cross-server arena counts its waits in
    /// seconds.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public long leaveFightTime;
    [ProtoMember(6, IsRequired = true)] public long nextRecoverTime;
    [ProtoMember(7, IsRequired = true)] public long totalRecoverTime;
    [ProtoMember(8, IsRequired = true)] public int grade;
    [ProtoMember(9, IsRequired = true)] public int score;
    [ProtoMember(10, IsRequired = true)] public int nextGradeScore;
    /// <summary>
    /// Compared directly with start and end of a reward row, so it has to be on the same scale as
    /// they are.
    /// </summary>
    [ProtoMember(11, IsRequired = true)] public float percent;
    [ProtoMember(12, IsRequired = true)] public int rank;
    [ProtoMember(13, IsRequired = true)] public int todayBattleCount;
    [ProtoMember(14, IsRequired = true)] public int todayNeedCount;
    [ProtoMember(15, IsRequired = true)] public int totalWinCount;
    [ProtoMember(16, IsRequired = true)] public string declaration = "";
    /// <summary>
    /// May be null, so check it before drawing an opponent; a join or a refresh brings one in its
    /// answer.
    /// </summary>
    [ProtoMember(17, IsRequired = true)] public VelkMeleePVPPlayerInfo? oppPlayerInfo;
    [ProtoMember(18, IsRequired = true)] public List<VelkMeleePVPFightRecord> fightRecords = [];
    [ProtoMember(19, IsRequired = true)] public bool isGradeUp;
    [ProtoMember(20, IsRequired = true)] public long startTime;
    [ProtoMember(21, IsRequired = true)] public long endTime;
    /// <summary>
    /// Nullable here, whereas the formation in VelkPVPInfo starts as an object.
    /// </summary>
    [ProtoMember(22, IsRequired = true)] public VelkFormation? formation;
    [ProtoMember(23, IsRequired = true)] public int refreshMoney;
    /// <summary>
    /// VelkGetBattleRewardResp brings a member of the same name, so that a claim can update it
    /// without sending the whole season again.
    /// </summary>
    [ProtoMember(24, IsRequired = true)] public int rewardStatus;
    [ProtoMember(25, IsRequired = true)] public int refreshCount;
    [ProtoMember(26, IsRequired = true)] public int CanRefreshCount;
}

/// <summary>Which generals the season bars from a team; 0 bars nobody.</summary>
[ProtoContract]
public class VelkMeleePvpMode
{
    [ProtoMember(1, IsRequired = true)] public int wuJiangCount;
    /// <summary>
    /// A list, so it has no 0 to mean that nobody is barred, as gender can; an empty list arrives
    /// as an empty list.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public List<int> countries = [];
    [ProtoMember(3, IsRequired = true)] public int gender;
    [ProtoMember(4, IsRequired = true)] public int posType;
    [ProtoMember(5, IsRequired = true)] public int hurtType;
    [ProtoMember(6, IsRequired = true)] public List<string> wuJiangNames = [];
    [ProtoMember(7, IsRequired = true)] public List<int> buffs = [];
}

[ProtoContract]
public class VelkMeleePVPPlayerInfo
{
    [ProtoMember(1, IsRequired = true)] public VelkPlayerBaseInfo playerBaseInfo = new();
    [ProtoMember(2, IsRequired = true)] public int rank;
    [ProtoMember(3, IsRequired = true)] public int score;
    [ProtoMember(4, IsRequired = true)] public int grade;
    [ProtoMember(5, IsRequired = true)] public string declaration = "";
    [ProtoMember(6, IsRequired = true)] public int winCount;
    [ProtoMember(7, IsRequired = true)] public float percent;
    /// <summary>
    /// Tells players of different servers apart, since the base info is shared with other messages.
    /// </summary>
    [ProtoMember(8, IsRequired = true)] public string zone = "";
}

[ProtoContract]
public class VelkMeleePVPFightRecord
{
    [ProtoMember(1, IsRequired = true)] public bool isWin;
    [ProtoMember(2, IsRequired = true)] public int score;
    [ProtoMember(3, IsRequired = true)] public int power;
}

[ProtoContract]
public class VelkMeleeLastSeasonInfo
{
    [ProtoMember(1, IsRequired = true)] public int score;
    [ProtoMember(2, IsRequired = true)] public int rank;
    [ProtoMember(3, IsRequired = true)] public float percent;
    [ProtoMember(4, IsRequired = true)] public int grade;
    [ProtoMember(5, IsRequired = true)] public int totalWinCount;
}

[ProtoContract]
public class VelkMeleeRank
{
    /// <summary>
    /// The place is not a member of this row but lies in playerInfo.rank, so a row without
    /// playerInfo has no place to show.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkMeleePVPPlayerInfo? playerInfo;
}

[ProtoContract]
public class VelkMeleeRankResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkMeleeRank> rankList = [];
}

/// <summary>Below the top grade one row per grade; in it a place, or a band of places in percent.</summary>
[ProtoContract]
public class VelkMeleePvpRewardItem
{
    [ProtoMember(1, IsRequired = true)] public int grade;
    /// <summary>
    /// Below the top grade it is not looked at. In the top grade a rank below 1 makes the row a
    /// band, and otherwise the player's rank has to equal it.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int rank;
    /// <summary>
    /// In a band this bound is excluded and end is included: a start of 5 and an end of 10 cover
    /// percent 10 but not 5, so adjoining bands do not overlap.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public float start;
    /// <summary>
    /// In a row for one place an end above 0 adds a limit, so rank 1 with end 5 needs a percent of
    /// 5 or less. With end 0 the place alone decides, provided that start is not above 0; if it is,
    /// the row never fits in the top grade.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public float end;
    [ProtoMember(5, IsRequired = true)] public List<VelkRewardItem> rewardItems = [];
}

[ProtoContract]
public class VelkMeleePVPDeclarationReq
{
    [ProtoMember(1, IsRequired = true)] public string declaration = "";
}

/// <summary>
/// The answer has no success flag; the text it brings is all that the caller learns.
/// </summary>
[ProtoContract]
public class VelkMeleePVPDeclarationResp
{
    [ProtoMember(1, IsRequired = true)] public string declaration = "";
}

[ProtoContract]
public class VelkMeleePVPJoinResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    /// <summary>
    /// Stands beside status, which tells how the call went, so the two ints must not be mixed up.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int meleePVPStatus;
    [ProtoMember(3, IsRequired = true)] public VelkMeleePVPPlayerInfo? oppPlayerInfo;
    [ProtoMember(4, IsRequired = true)] public VelkFormation? formation;
    [ProtoMember(5, IsRequired = true)] public long leaveFightTime;
}

[ProtoContract]
public class VelkMeleePVPRefreshOPPResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkMeleePVPPlayerInfo? oppPlayerInfo;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    /// <summary>
    /// Has the name and type of a member of VelkMeleePvpInfo, so the held season can take it over
    /// without being reloaded.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public int refreshCount;
}

[ProtoContract]
public class VelkMeleeStartBattleReq
{
    [ProtoMember(1, IsRequired = true)] public List<string> wuJiangs = [];
    /// <summary>
    /// Sending ids is enough, because MeleeWiseSkills.AsLent keeps a skill's id and state and sets
    /// its levels to 30 and 2 whatever the owner has reached.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public List<string> wiseSkillIds = [];
}

[ProtoContract]
public class VelkMeleeStartBattleResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    /// <summary>
    /// Null is not written, so read status first and enter the level when info is there.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public LevelInfo? info;
}

/// <summary>Souls and horses that are lent for the arena, and the generals as they wear them there.</summary>
[ProtoContract]
public class VelkMeleePVPEquipInfo
{
    [ProtoMember(1, IsRequired = true)] public List<FightSoulItem> soulItems = [];
    [ProtoMember(2, IsRequired = true)] public List<VelkHorseBase> horses = [];
    [ProtoMember(3, IsRequired = true)] public List<VelkWuJiang> wuJiangs = [];
}

[ProtoContract]
public class VelkMeleePVPAutoEquipReq
{
    [ProtoMember(1, IsRequired = true)] public List<string> wuJiangs = [];
}

/// <summary>
/// Brings one general together with soul and horse lists, the same kinds of parts that
/// VelkMeleePVPEquipInfo holds for several generals.
/// </summary>
[ProtoContract]
public class VelkMeleePVPRefreshWuJiangResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? wuJiang;
    [ProtoMember(3, IsRequired = true)] public List<FightSoulItem> soulItems = [];
    [ProtoMember(4, IsRequired = true)] public List<VelkHorseBase> horses = [];
}

/// <summary>The daily reward of the melee.</summary>
[ProtoContract]
public class VelkGetBattleRewardResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    /// <summary>
    /// Lists that were not filled arrive empty and not null, so they can be walked without a check.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(5, IsRequired = true)] public int rewardStatus;
}
