/*
 * Covers the two ways to search the conquered land, visits paid in gold and a timed patrol paid in
 * silver, and the random events met there. VelkInitConquerLookFor loads both ways, and later
 * answers refresh just the half they concern. The patrol is started, may be shortened, and then
 * yields its reward. An event is either a box to open or a question to answer, each with its own
 * request and answer.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>
/// The phase of the silver patrol, as held in lookForStatus.
/// </summary>
public static class VelkLookforStatus
{
    public const int NoStart = 0;
    public const int Lookfor = 1;
    public const int End = 2;
}

/// <summary>
/// The outcome of a gold visit. The outcome classes share numbers but not meanings: 1 is too few
/// visits here and a patrol not yet ended in VelkLingDiLookforStatus, so compare a status with the
/// class that fits its message.
/// </summary>
public static class VelkTianziLookforStatus
{
    public const int Success = 0;
    public const int NotEnoughCount = 1;
    public const int NoEnoughMoney = 2;
    public const int NoEnoughVip = 3;
}

/// <summary>
/// The outcome of collecting the patrol's reward. NoStart is 2 here but 0 in VelkLookforStatus,
/// where 0 is no success.
/// </summary>
public static class VelkLingDiLookforStatus
{
    public const int Success = 0;
    public const int NorEnd = 1;
    public const int NoStart = 2;
}

public static class VelkLookForEventType
{
    /// <summary>
    /// Decides which request settles the event: a Box goes through VelkReqRandomEventReward, a
    /// Question through VelkReqRandomEventQuestion.
    /// </summary>
    public const int Box = 1;
    public const int Question = 2;
}

/// <summary>Visits paid in gold.</summary>
[ProtoContract]
public class VelkGoldLookFor
{
    [ProtoMember(1, IsRequired = true)] public int leaveCount;
    [ProtoMember(2, IsRequired = true)] public int totalCount;
    [ProtoMember(3, IsRequired = true)] public int needGold;
}

/// <summary>The patrol paid in silver.</summary>
[ProtoContract]
public class VelkSilverLookFor
{
    [ProtoMember(1, IsRequired = true)] public int lookForStatus;
    [ProtoMember(2, IsRequired = true)] public int needSiliver;
    [ProtoMember(3, IsRequired = true)] public long nextRecoverTime;
    [ProtoMember(4, IsRequired = true)] public int visitStateID;
    /// <summary>
    /// Kept apart from visitStateID so that choosing the next state leaves the running patrol as it
    /// is.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public int nextVisitStateID;
    /// <summary>
    /// The price for cutting 5 hours, and the next one for 10; send the fitting one back as
    /// spendMat in VelkReqUpToSilverLookFor.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public VelkSpendMat? fiveHoresSpend;
    [ProtoMember(7, IsRequired = true)] public VelkSpendMat? tenHoresSpend;
    [ProtoMember(8, IsRequired = true)] public VelkPlayerInfo? playerInfo;

    // What it costs to end it at once: so much gold for a whole day, but never less than the other.
    [ProtoMember(200)] public int dayGold;
    /// <summary>
    /// The floor of that price: with 50 here, a share of dayGold that comes to 20 still costs 50.
    /// Neither of the two is IsRequired, so a 0 is left off the wire and reads back as 0.
    /// </summary>
    [ProtoMember(201)] public int leastGold;
}

[ProtoContract]
public class VelkInitConquerLookFor
{
    /// <summary>
    /// Either half may be null, so check each one on its own.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkGoldLookFor? goldLookFor;
    [ProtoMember(2, IsRequired = true)] public VelkSilverLookFor? silverLookFor;
}

[ProtoContract]
public class VelkrespTianziLookFor
{
    /// <summary>
    /// Takes the values of VelkTianziLookforStatus, where 0 is success. An unset status therefore
    /// reads as success too.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int status;
    /// <summary>
    /// Carries the visits left after this one, to replace the gold half of VelkInitConquerLookFor.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkGoldLookFor? goldLookFor;
    [ProtoMember(3, IsRequired = true)] public List<VelkRewardItem> rewards = [];
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(6, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}

[ProtoContract]
public class VelkRespLingDiLookForReward
{
    [ProtoMember(1, IsRequired = true)] public int status;
    /// <summary>
    /// The patrol after collecting, to replace the silver half; the gold half is not touched by
    /// this answer.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkSilverLookFor? silverLookFor;
    [ProtoMember(3, IsRequired = true)] public List<VelkRewardItem> rewards = [];
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(6, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}

/// <summary>Shortens the patrol by 5 or 10 hours for tokens; hour 0 ends it for gold.</summary>
[ProtoContract]
public class VelkReqUpToSilverLookFor
{
    /// <summary>
    /// A request that leaves this unset asks for the end paid in gold, because 0 has that meaning.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int hour;
    /// <summary>
    /// The tokens for 5 or 10 hours. It can stay null for hour 0, which takes gold instead.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkSpendMat? spendMat;
}

[ProtoContract]
public class VelkRespUpToSilverLookFor
{
    [ProtoMember(1, IsRequired = true)] public VelkSilverLookFor? silverLookFor;
    [ProtoMember(2, IsRequired = true)] public int gold;
    /// <summary>
    /// One entry, as a cut uses up a single kind of token; it may be null, so check it before
    /// updating the stock.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public VelkPackageItemInfo? item;
}

[ProtoContract]
public class VelkRandomEventItem
{
    [ProtoMember(1, IsRequired = true)] public int posID;
    [ProtoMember(2, IsRequired = true)] public int type;
    /// <summary>
    /// Has a meaning for events of type Question; check type before using it.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int questionID;
    [ProtoMember(4, IsRequired = true)] public List<VelkRewardItem> rewards = [];
}

[ProtoContract]
public class VelkRespRandomEventItem
{
    /// <summary>
    /// A long like the other times here. It is one value for the whole list, not one per event.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public long nextTime;
    [ProtoMember(2, IsRequired = true)] public List<VelkRandomEventItem> randomEventList = [];
}

[ProtoContract]
public class VelkReqRandomEventReward
{
    /// <summary>
    /// Picks the event out of the list by its place on the map; type is repeated from the event and
    /// must agree with it.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int posID;
    [ProtoMember(2, IsRequired = true)] public int type;
}

[ProtoContract]
public class VelkReqRandomEventQuestion
{
    [ProtoMember(1, IsRequired = true)] public int posID;
    [ProtoMember(2, IsRequired = true)] public int type;
    [ProtoMember(3, IsRequired = true)] public int questionID;
    /// <summary>
    /// Sent as an id, with the questionID it belongs to; whether it was right comes back in
    /// isCorrect.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public int answerID;
}

[ProtoContract]
public class VelkRespRandomEventReward
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// The event as it stands after the claim, to replace the listed one with the same posID. May
    /// be null.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkRandomEventItem? randomEventItem;
    [ProtoMember(3, IsRequired = true)] public List<VelkRewardItem> rewards = [];
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(6, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}

[ProtoContract]
public class VelkRespRandomEventQuestion
{
    /// <summary>
    /// Speaks of the answer given, where VelkRespRandomEventReward has success at this tag. The
    /// other tags and types agree as well, so the bytes do not show which of the two messages they
    /// are; the reader has to know it from the request.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public bool isCorrect;
    [ProtoMember(2, IsRequired = true)] public VelkRandomEventItem? randomEventItem;
    [ProtoMember(3, IsRequired = true)] public List<VelkRewardItem> rewards = [];
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(6, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}
