/*
 * Describes how far a new player has come in the guides: a list of guides with their steps, and a
 * finished flag at both levels. SkipGuideReq takes the same list back, next to the step to skip
 * and a level. VelkGuideStepFinishResp brings the items, generals and player state that go with a
 * finished step.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>Progress through the new player's guides.</summary>
[ProtoContract]
public class VelkGuideListPB
{
    [ProtoMember(1, IsRequired = true)] public List<GuidePB> guides = [];
}

[ProtoContract]
public class GuidePB
{
    [ProtoMember(1, IsRequired = true)] public int index;
    [ProtoMember(2, IsRequired = true)] public int unlockLevel;
    [ProtoMember(3, IsRequired = true)] public int unlockLevelId;
    /// <summary>
    /// Kept apart from the flags of the steps: nothing here derives one from the other.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public bool finished;
    [ProtoMember(5, IsRequired = true)] public List<GuideItemPB> steps = [];
}

[ProtoContract]
public class GuideItemPB
{
    [ProtoMember(1, IsRequired = true)] public int step;
    [ProtoMember(2, IsRequired = true)] public bool finished;
}

[ProtoContract]
public class VelkGuideStepFinishResp
{
    /// <summary>
    /// Counts are the numbers held, so replace the stored stack instead of adding to it.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(2, IsRequired = true)] public List<WuJiangBase> wuJiangs = [];
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;

    /// <summary>What the player is given to try the lesson with.</summary>
    [ProtoMember(4)] public List<VelkRewardItem> gifts = [];
}

[ProtoContract]
public class SkipGuideReq
{
    [ProtoMember(1, IsRequired = true)] public VelkGuideListPB? guide;
    [ProtoMember(2, IsRequired = true)] public int skipStep;
    [ProtoMember(3, IsRequired = true)] public int level;
    [ProtoMember(4, IsRequired = true)] public int levelId;
}
