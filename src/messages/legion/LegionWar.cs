/*
 * Carries the legion war from registration through matching to the fights. VelkInitLegionWarResp
 * gives the whole picture when the war is opened, and VelkRefreshLegionDetailResp later brings
 * newer numbers, which UpdateLegionDetail copies into a side already held. A side keeps its counts
 * per position, and its totals are added up from them on each read. Teams on the map work out
 * their strength, lock and defeat from their own fields in the same way. These computed members
 * have no field number, so they are never sent and cannot disagree with the data they come from.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>
/// The values rise in the order of the stages, so they can be compared as well as matched: step
/// &gt;= Fight covers 3 and 4. A new stage in between would shift the numbers that both sides rely
/// on.
/// </summary>
public static class VelkLegionWarStep
{
    public const int NotStart = 0;
    public const int Register = 1;
    public const int Prepare = 2;
    public const int Fight = 3;
    public const int End = 4;
}

public static class VelkLegionWarRegisterStatus
{
    public const int Success = 0;
    public const int NoAuthority = 1;
    public const int WrongDate = 2;
    public const int Registered = 3;
}

/// <summary>
/// Locked (2) and AllDead (3) correspond to what VelkLegionWarTeam works out as CanSelect and
/// AllDead. The client's copy of a team can be out of date, so these codes still have to be handled
/// after a local check.
/// </summary>
public static class VelkStartLegionWarStatus
{
    public const int Success = 0;
    public const int NoMatchLegion = 1;
    public const int Locked = 2;
    public const int AllDead = 3;
    public const int WrongDate = 4;
}

[ProtoContract]
public class VelkLegionWarReq
{
    [ProtoMember(1, IsRequired = true)] public int legionId;
}

/// <summary>
/// The fields up to 9 are always written, but matchTime lacks IsRequired, so protobuf-net leaves
/// out a 0 and the reader gets the same 0 by default.
/// </summary>
[ProtoContract]
public class VelkInitLegionWarResp
{
    [ProtoMember(1, IsRequired = true)] public VelkLegionWarAllFormation? allFormation;
    [ProtoMember(2, IsRequired = true)] public VelkLegionWarScheduleResp? schedule;
    /// <summary>
    /// Starts as an empty side, so it can be used without a null check. The enemy's side has no
    /// such start and is null when the message brings none.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public VelkLegionWarLegionDetail myLegionDetail = new();
    [ProtoMember(4, IsRequired = true)] public VelkLegionWarLegionDetail? enemyLegionDetail;
    [ProtoMember(5, IsRequired = true)] public int step;
    [ProtoMember(6, IsRequired = true)] public bool registered;
    [ProtoMember(7, IsRequired = true)] public int winCount;
    [ProtoMember(8, IsRequired = true)] public bool matched;
    [ProtoMember(9, IsRequired = true)] public bool canFight;

    /// <summary>Milliseconds until an opponent is found.</summary>
    [ProtoMember(200)] public long matchTime;
}

/// <summary>Without allTeam the battle map has closed.</summary>
[ProtoContract]
public class VelkRefreshLegionDetailResp
{
    [ProtoMember(1, IsRequired = true)] public VelkLegionWarLegionDetail myLegionDetail = new();
    [ProtoMember(2, IsRequired = true)] public VelkLegionWarLegionDetail? enemyLegionDetail;
    [ProtoMember(3, IsRequired = true)] public VelkLegionWarAllTeam? allTeam;
}

/// <summary>One side of the war.</summary>
[ProtoContract]
public class VelkLegionWarLegionDetail
{
    [ProtoMember(1, IsRequired = true)] public string zone = "";
    [ProtoMember(2, IsRequired = true)] public string legionName = "";
    [ProtoMember(3, IsRequired = true)] public int level;
    [ProtoMember(4, IsRequired = true)] public string icon = "";
    [ProtoMember(5, IsRequired = true)] public int score;
    [ProtoMember(6, IsRequired = true)] public List<VelkLegionWarPosDetail> posDetails = [];

    /// <summary>
    /// Added up from posDetails on every read, so it follows a replaced list at once. No positions
    /// give 0, and attack counts of 3, 2 and 4 give 9.
    /// </summary>
    public int allAttackTeamCount => posDetails.Sum(detail => detail.totalAttackCount);
    public int allDefenseTeamCount => posDetails.Sum(detail => detail.totalDefenseCount);

    /// <summary>
    /// Returns the first entry for the position, or a new blank one so that callers need no null
    /// check. The blank is not added to posDetails, and its pos is 0 rather than the one asked for:
    /// with entries only for 1 and 3, At(2) gives pos 0 and zero counts, and changes made to it are
    /// lost.
    /// </summary>
    public VelkLegionWarPosDetail At(int pos) => posDetails.Find(detail => detail.pos == pos) ?? new();

    /// <summary>Takes what the fighting changes, and keeps who it is.</summary>
    public void UpdateLegionDetail(VelkLegionWarLegionDetail? fresher)
    {
        // A refresh may come without this side, as enemyLegionDetail is nullable. The values
        // already held then stay as they are.
        if (fresher == null)
            return;
        score = fresher.score;
        // Replaces the list instead of adding to it. With two entries for one position, At would
        // keep finding the old one while the totals counted both, so 3 old and 2 new attack teams
        // would show as 5. The list is shared with fresher afterwards, not copied.
        posDetails = fresher.posDetails;
    }
}

/// <summary>What a legion has at a position: 1 top, 2 middle, 3 bottom.</summary>
[ProtoContract]
public class VelkLegionWarPosDetail
{
    [ProtoMember(1, IsRequired = true)] public int pos;
    [ProtoMember(2, IsRequired = true)] public int totalAttackCount;
    [ProtoMember(3, IsRequired = true)] public int totalDefenseCount;
    [ProtoMember(4, IsRequired = true)] public int leaveAttackCount;
    [ProtoMember(5, IsRequired = true)] public int leaveDefenseCount;
    [ProtoMember(6, IsRequired = true)] public int aliveAttackWuJiangCount;
    [ProtoMember(7, IsRequired = true)] public int aliveDefenseWuJiangCount;
}

/// <summary>A team on the battle map; it is locked while leaveFightTime is above 0.</summary>
[ProtoContract]
public class VelkLegionWarTeam
{
    [ProtoMember(1, IsRequired = true)] public int pos;
    [ProtoMember(2, IsRequired = true)] public string formationName = "";
    [ProtoMember(3, IsRequired = true)] public string playerId = "";
    [ProtoMember(4, IsRequired = true)] public string nickName = "";
    [ProtoMember(5, IsRequired = true)] public string headTexture = "";
    [ProtoMember(6, IsRequired = true)] public long leaveFightTime;
    [ProtoMember(7, IsRequired = true)] public string attackPlayerId = "";
    [ProtoMember(8, IsRequired = true)] public string attackNickName = "";
    [ProtoMember(9, IsRequired = true)] public bool showWuJiang;
    [ProtoMember(10, IsRequired = true)] public List<VelkLegionWarTeamWuJiang> wuJiangs = [];
    [ProtoMember(11, IsRequired = true)] public List<VelkWiseSkillData> wiseskillDatas = [];

    /// <summary>
    /// Counts all generals, dead ones included. Sum throws an OverflowException if the total does
    /// not fit an int.
    /// </summary>
    public int Fight => wuJiangs.Sum(general => general.fight);
    /// <summary>
    /// TrueForAll is true for an empty list, so a team sent without generals counts as all dead.
    /// </summary>
    public bool AllDead => wuJiangs.TrueForAll(general => general.isDead);
    /// <summary>
    /// Looks at the lock alone, so a team whose generals are all dead can still give true. Nothing
    /// here counts leaveFightTime down: the answer changes only when the field is written again.
    /// </summary>
    public bool CanSelect => leaveFightTime <= 0;
    /// <summary>
    /// Needs at least one general, since indexing an empty list throws. Check wuJiangs.Count first
    /// where a team may come without any.
    /// </summary>
    public VelkLegionWarTeamWuJiang FirstWuJiang => wuJiangs[0];
}

[ProtoContract]
public class VelkLegionWarTeamWuJiang
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public int fight;
    [ProtoMember(3, IsRequired = true)] public int star;
    [ProtoMember(4, IsRequired = true)] public int breakLevel;
    [ProtoMember(5, IsRequired = true)] public int level;
    [ProtoMember(6, IsRequired = true)] public bool isDead;
    [ProtoMember(7, IsRequired = true)] public long life;
    [ProtoMember(8, IsRequired = true)] public long totalLife;

    public override string ToString() => $"{name}--{isDead}--{life}--{totalLife}";
}

/// <summary>A general after a fight.</summary>
[ProtoContract]
public class VelkLegionWarBattleWuJiang
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
    /// <summary>
    /// Gives the life lost, unlike VelkLegionWarTeamWuJiang, which gives the life that is left. A
    /// general with 500 life and a bloodLoss of 120 is at 380.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int bloodLoss;
    [ProtoMember(3, IsRequired = true)] public bool isDead;
    [ProtoMember(4, IsRequired = true)] public float anger;

    public override string ToString() => $"{name}--{isDead}--{bloodLoss}";
}

/// <summary>
/// A team is identified by its player and formation name together, so the enemy needs both fields.
/// Your own side needs only the formation, next to legionId.
/// </summary>
[ProtoContract]
public class VelkStartLegionWarReq
{
    [ProtoMember(1, IsRequired = true)] public int legionId;
    [ProtoMember(2, IsRequired = true)] public string myFormationName = "";
    [ProtoMember(3, IsRequired = true)] public string enemyPlayerId = "";
    [ProtoMember(4, IsRequired = true)] public string enemyFormationName = "";
}

[ProtoContract]
public class VelkStartLegionWarResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public LevelInfo? levelInfo;
    [ProtoMember(3, IsRequired = true)] public VelkLegionWarAllTeam? allTeam;
}

[ProtoContract]
public class VelkLegionWarRegisterResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
}

[ProtoContract]
public class VelkLegionWarScheduleResp
{
    /// <summary>
    /// Rounds and stage times are separate lists, and both entry types have a step, so an entry
    /// must be read with the list it came from.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public List<VelkLegionWarSchedule> schedules = [];
    [ProtoMember(2, IsRequired = true)] public List<VelkLegionWarStepTime> stepTimes = [];
    [ProtoMember(3, IsRequired = true)] public long leaveTime;
    [ProtoMember(4, IsRequired = true)] public long leaveFightTime;
    [ProtoMember(5, IsRequired = true)] public long leaveRegisterTime;
}

/// <summary>One round; the enemy is known once it is over.</summary>
[ProtoContract]
public class VelkLegionWarSchedule
{
    [ProtoMember(1, IsRequired = true)] public int round;
    [ProtoMember(2, IsRequired = true)] public int step;
    [ProtoMember(3, IsRequired = true)] public string startTimeStr = "";
    [ProtoMember(4, IsRequired = true)] public bool win;
    [ProtoMember(5, IsRequired = true)] public string zone = "";
    [ProtoMember(6, IsRequired = true)] public string legionName = "";
}

[ProtoContract]
public class VelkLegionWarStepTime
{
    [ProtoMember(1, IsRequired = true)] public int step;
    [ProtoMember(2, IsRequired = true)] public string startTimeStr = "";
}
