/*
 * Carries the growth fund, which pays gold at certain levels once it is bought; a step is claimed
 * by fund id and level, and the answer nests the fund again.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkGrowthFundResp
{
    [ProtoMember(1, IsRequired = true)] public string id = "";
    [ProtoMember(2, IsRequired = true)] public bool isBought;
    [ProtoMember(3, IsRequired = true)] public List<VelkGrowthFundLevelItem> levelItems = [];
}

/// <summary>
/// Waiting alone does not allow a step to be taken. With the fund bought, a step for level 20 has
/// status 1 at level 19 too, so the player's level has to be compared as well.
/// </summary>
public static class FundStepStatus
{
    public const int NeedsFund = 0;

    /// <summary>Can be taken from its level on.</summary>
    public const int Waiting = 1;
    public const int Taken = 2;
}

[ProtoContract]
public class VelkGrowthFundLevelItem
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public int level;
    [ProtoMember(3, IsRequired = true)] public int gold;
}

[ProtoContract]
public class VelkRewardGrowthFundReq
{
    [ProtoMember(1, IsRequired = true)] public string id = "";
    /// <summary>
    /// Picks the step by its level and not by its place in levelItems, so two steps of a fund must
    /// not share a level.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int level;
}

[ProtoContract]
public class VelkRewardGrowthFundResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkGrowthFundResp? resp;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}
