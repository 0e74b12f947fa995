/*
 * Carries the awards for passing states and cities at each difficulty. A request by state id
 * brings a VelkDifficultyStateAward per difficulty, which joins the award contents with the
 * player's status for each. Claiming one returns the same list with new statuses, together with
 * what the player gained, so a view can be redrawn from that answer.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkStateAward
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public string name = "";
    [ProtoMember(3, IsRequired = true)] public int stateSid;
    /// <summary>
    /// Matches the difficulty of the VelkDifficultyStateAward around it. The spelling is local to
    /// the code, as the wire uses the tag.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public int difficlty;
    /// <summary>
    /// Pairs with num by position: ids A and B with num 1 and 5 mean one A and five B. Keep both
    /// lists the same length and order.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public List<string> awardId = [];
    [ProtoMember(6, IsRequired = true)] public List<int> num = [];
}

[ProtoContract]
public class VelkCityAward
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public string name = "";
    [ProtoMember(3, IsRequired = true)] public int citySid;
    [ProtoMember(4, IsRequired = true)] public int difficlty;
    [ProtoMember(5, IsRequired = true)] public List<string> awardId = [];
    /// <summary>
    /// Entry i is the count for entry i of awardId, as in VelkStateAward.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public List<int> num = [];
}

/// <summary>Awards of a state at one difficulty; status 0 locked, 1 not earned, 2 can be taken, 3 taken.</summary>
[ProtoContract]
public class VelkDifficultyStateAward
{
    [ProtoMember(1, IsRequired = true)] public int difficulty;
    [ProtoMember(2, IsRequired = true)] public int stateAwardCanGet;
    [ProtoMember(3, IsRequired = true)] public VelkStateAward? stateAward;
    [ProtoMember(4, IsRequired = true)] public List<VelkCityAward> cityAwards = [];
    /// <summary>
    /// Entry i is the status of entry i of cityAwards: 3, 2 means the first city's award is taken
    /// and the second can be. Sorting or filtering one list alone would break the match.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public List<int> cityAwardsCanGet = [];
}

[ProtoContract]
public class VelkReqStatePassAwardInfo
{
    [ProtoMember(1, IsRequired = true)] public int stateSid;
}

[ProtoContract]
public class VelkRespStatePassAwardInfo
{
    [ProtoMember(1, IsRequired = true)] public List<VelkDifficultyStateAward> difficultyStateAwards = [];
}

/// <summary>City 0 takes the award of the state itself.</summary>
[ProtoContract]
public class VelkReqGetStatePassAward
{
    [ProtoMember(1, IsRequired = true)] public int stateSid;
    [ProtoMember(2, IsRequired = true)] public int difficulty;
    /// <summary>
    /// Since 0 stands for the state, no city can have the id 0, and a request that leaves this
    /// field unset asks for the state's award.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int citySid;
}

[ProtoContract]
public class VelkRespGetStatePassAward
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// Replaces the earlier list as a whole, so no status has to be worked out locally.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public List<VelkDifficultyStateAward> difficultyStateAwards = [];
    [ProtoMember(3, IsRequired = true)] public List<VelkPackageItemInfo> itemsInfo = [];
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> wujiangs = [];
    [ProtoMember(5, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}
