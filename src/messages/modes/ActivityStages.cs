/*
 * Carries the stage event over protobuf: its state, the reply after a fight, and the requests that
 * name one stage. ActivityPveInitResp holds the list of generals and the detail of one, whose
 * ActivityItem holds the stages; ActivityPveBattleResp wraps that state again beside the battle
 * result. Requests point back to a stage by general name and stage id. The member numbers are the
 * wire format, so a field can be renamed but not renumbered.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>One general of the stage event.</summary>
[ProtoContract]
public class ActivtySummon
{
    [ProtoMember(1, IsRequired = true)] public string wujiangName = "";
    [ProtoMember(2, IsRequired = true)] public string guanQiaName = "";
}

[ProtoContract, MergeInPlace]
public class ActivityXiaoGuan
{
    [ProtoMember(1, IsRequired = true)] public int guanqiaId;
    [ProtoMember(2, IsRequired = true)] public string wuJiang = "";
    [ProtoMember(3, IsRequired = true)] public int difficulty;
    /// <summary>
    /// Links to the next stage by id, so the chain is followed by looking the id up rather than by
    /// list position.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public int nextGuanQiaId;
    [ProtoMember(5, IsRequired = true)] public bool isPassed;
    [ProtoMember(6, IsRequired = true)] public int unlockLevel;
    [ProtoMember(7, IsRequired = true)] public List<string> dropItems = [];
    [ProtoMember(8, IsRequired = true)] public int xiaoguanLeaveCount;
    [ProtoMember(9, IsRequired = true)] public int xiaoguanCount;
    [ProtoMember(10, IsRequired = true)] public string guanQiaDescription = "";
}

/// <summary>The chain of stages of one general.</summary>
[ProtoContract]
public class ActivityItem
{
    [ProtoMember(1, IsRequired = true)] public string wuJiang = "";
    [ProtoMember(2, IsRequired = true)] public List<ActivityXiaoGuan> xiaoGuans = [];
    [ProtoMember(3, IsRequired = true)] public List<string> recommendWujiangs = [];
}

[ProtoContract]
public class ActivityPveInitResp
{
    [ProtoMember(1, IsRequired = true)] public List<ActivtySummon> wuJiangs = [];
    /// <summary>
    /// A single detail against many entries in wuJiangs; null is not written, so a reader must be
    /// ready for its absence.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public ActivityItem? detail;
    [ProtoMember(3, IsRequired = true)] public int leaveCount;
    [ProtoMember(4, IsRequired = true)] public int totalCount;
    [ProtoMember(5, IsRequired = true)] public string useMaterial = "";
    [ProtoMember(6, IsRequired = true)] public long leaveTime;
    [ProtoMember(7, IsRequired = true)] public string topContent = "";
}

[ProtoContract]
public class ActivityPveBattleResp
{
    [ProtoMember(1, IsRequired = true)] public VelkBattleEndRespExt? battleEndResp;
    /// <summary>
    /// The event state comes back with the result, so a receiver can replace its old copy instead
    /// of working out what the fight changed.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public ActivityPveInitResp? ActivityPve;
}

[ProtoContract]
public class ActivityPveSaoDangReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiangName = "";
    [ProtoMember(2, IsRequired = true)] public int xiaoguanId;
    [ProtoMember(3, IsRequired = true)] public int count;
}

[ProtoContract]
public class StartActivityPveReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiangName = "";
    [ProtoMember(2, IsRequired = true)] public int xiaoguanId;
    [ProtoMember(3, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(4, IsRequired = true)] public List<string> wiseskillIds = [];
}
