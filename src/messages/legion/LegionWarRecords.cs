/*
 * Carries what is looked up around the war: past fights, the ranking of legions and the rewards of
 * players. Each of the three has an entry type and a reply that wraps a list of them, with no
 * status code, so an empty list is the only sign that there is nothing to show. The fight records
 * reuse VelkLegionWarTeamWuJiang for the generals, so a change to that type affects them as well
 * as the battle map.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkLegionWarFightRecord
{
    [ProtoMember(1, IsRequired = true)] public bool isAttack;
    [ProtoMember(2, IsRequired = true)] public int pos;
    [ProtoMember(3, IsRequired = true)] public bool isWin;
    [ProtoMember(4, IsRequired = true)] public long time;
    /// <summary>
    /// Both players start as empty objects, so a record can be shown without null checks even if
    /// one of them was not sent.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public VelkLegionWarFightRecordPlayer player = new();
    [ProtoMember(6, IsRequired = true)] public VelkLegionWarFightRecordPlayer enemy = new();
}

[ProtoContract]
public class VelkLegionWarFightRecordPlayer
{
    [ProtoMember(1, IsRequired = true)] public string nickName = "";
    [ProtoMember(2, IsRequired = true)] public string headTexture = "";
    [ProtoMember(3, IsRequired = true)] public int level;
    [ProtoMember(4, IsRequired = true)] public int vipLevel;
    [ProtoMember(5, IsRequired = true)] public List<VelkLegionWarTeamWuJiang> wuJiangs = [];
}

[ProtoContract]
public class VelkLegionWarFightRecordResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkLegionWarFightRecord> records = [];
}

[ProtoContract]
public class LegionWarRankItem
{
    [ProtoMember(1, IsRequired = true)] public string zone = "";
    [ProtoMember(2, IsRequired = true)] public int legionId;
    [ProtoMember(3, IsRequired = true)] public string legionName = "";
    [ProtoMember(4, IsRequired = true)] public string icon = "";
    [ProtoMember(5, IsRequired = true)] public int winCount;
    /// <summary>
    /// Sent as a number of its own, so the place does not depend on the order of items or have to
    /// be worked out from winCount.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public int rank;
}

[ProtoContract]
public class VelkLegionWarRankResp
{
    [ProtoMember(1, IsRequired = true)] public List<LegionWarRankItem> items = [];
}

[ProtoContract]
public class VelkLegionWarRewardItem
{
    /// <summary>
    /// Both sides can share one list, and this flag is what separates them. Unset means false, so
    /// entries for our own side must set it.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public bool isOurTeam;
    [ProtoMember(2, IsRequired = true)] public string playerId = "";
    [ProtoMember(3, IsRequired = true)] public string nickName = "";
    [ProtoMember(4, IsRequired = true)] public string headTexture = "";
    [ProtoMember(5, IsRequired = true)] public int killCount;
    [ProtoMember(6, IsRequired = true)] public int aliveCount;
    [ProtoMember(7, IsRequired = true)] public int expectedRewards;
}

[ProtoContract]
public class VelkLegionWarRewardResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkLegionWarRewardItem> items = [];
}
