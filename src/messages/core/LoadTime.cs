using ProtoBuf;

namespace Banners.Messages;

/// <summary>Remaining times in milliseconds; only serverTime is a moment.</summary>
[ProtoContract]
public class VelkLoadTimeResp
{
    [ProtoMember(1, IsRequired = true)] public long refreshTime;
    [ProtoMember(2, IsRequired = true)] public long nextFreeTime;
    [ProtoMember(3, IsRequired = true)] public long nextSilverFreeTime;
    [ProtoMember(4, IsRequired = true)] public long payGiftStartTime;
    [ProtoMember(5, IsRequired = true)] public long payGiftEndTime;
    [ProtoMember(6, IsRequired = true)] public int dayTime;
    [ProtoMember(7, IsRequired = true)] public List<VelkFreePowerTime> freePowerTimes = [];
    [ProtoMember(8, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(9, IsRequired = true)] public bool hasMail;
    [ProtoMember(10, IsRequired = true)] public VelkPlayerMailInfo? mails;
    [ProtoMember(11, IsRequired = true)] public long lookForGiftStartTime;
    [ProtoMember(12, IsRequired = true)] public long lookForGiftEndTime;
    [ProtoMember(13, IsRequired = true)] public long payDayGiftStartTime;
    [ProtoMember(14, IsRequired = true)] public long payDayGiftEndTime;
    [ProtoMember(15, IsRequired = true)] public long dailyPayGiftStartTime;
    [ProtoMember(16, IsRequired = true)] public long dailyPayGiftEndTime;
    [ProtoMember(17, IsRequired = true)] public long spendGoldGiftStartTime;
    [ProtoMember(18, IsRequired = true)] public long spendGoldGiftEndTime;
    [ProtoMember(19, IsRequired = true)] public long huntSoulGiftStartTime;
    [ProtoMember(20, IsRequired = true)] public long huntSoulGiftEndTime;
    [ProtoMember(21, IsRequired = true)] public long secretStoreStartTime;
    [ProtoMember(22, IsRequired = true)] public long secretStoreEndTime;
    [ProtoMember(23, IsRequired = true)] public long serverTime;
    [ProtoMember(24, IsRequired = true)] public int monthCardPersonCount;

    // They put out the red dots of the two entries.
    [ProtoMember(200)] public bool nothingAtCarnival;
    [ProtoMember(201)] public bool nothingAtGoals;

    /// <summary>Another number than before: others have done something that a window shows.</summary>
    [ProtoMember(202)] public int dealings;

    /// <summary>A friend has written, or somebody wants to be one: it lights the red dot of the entry.</summary>
    [ProtoMember(203)] public bool friendsCall;

    /// <summary>Something can be had that the whole state did not tell of yet.</summary>
    [ProtoMember(204)] public bool hasOffer;

    /// <summary>What the player's legion has researched; without a legion nothing. His comrades may have done it.</summary>
    [ProtoMember(205)] public List<LegionTechInfo> legionTechs = [];

    /// <summary>The drive of these days, whichever of the three it is. What others have given may have opened a chest.</summary>
    [ProtoMember(206)] public SnowmanInitResp? drive;

    /// <summary>Friends have sent stamina that can be collected today: it lights the entry's red dot too.</summary>
    [ProtoMember(207)] public bool friendGifts;
}
