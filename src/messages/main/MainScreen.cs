/*
 * Loads the player's whole state in one go: VelkMainPBReq names the client's channel and device,
 * and VelkMainPBRespExt answers with nested messages for the features of the game. The player and
 * his formation sit one level deeper, in its resp. Fields up to number 102 are required and so
 * written even at 0 or false. Those from 200 on are optional and left out at their default, which
 * makes a missing one look like 0 or false; clockShift and isInLegion are nullable, so there a
 * missing answer stays null. VelkCenterNotice stands apart and carries notices to show.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>Asks for the player's whole state.</summary>
[ProtoContract]
public class VelkMainPBReq
{
    /// <summary>
    /// No field here names the player, so the server has to know him from the login that came
    /// before.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string channel = "";
    [ProtoMember(2, IsRequired = true)] public string sub_channel = "";
    [ProtoMember(3, IsRequired = true)] public string plat = "";
    [ProtoMember(4, IsRequired = true)] public string udid = "";
}

/// <summary>What the main screen itself needs.</summary>
[ProtoContract]
public class VelkMainPBResponse
{
    [ProtoMember(1, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(2, IsRequired = true)] public VelkFormation? formation;
}

/// <summary>The player's whole state.</summary>
[ProtoContract]
public class VelkMainPBRespExt
{
    [ProtoMember(1, IsRequired = true)] public VelkMainPBResponse? resp;
    /// <summary>
    /// Generals come in two lists of different types, this one and wuJiangDetails. Nothing here
    /// ties their order or length together, so don't pair them by index.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public List<WuJiangBase> wuJiangs = [];
    [ProtoMember(3, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(4, IsRequired = true)] public List<VelkWuJiang> wuJiangDetails = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkLieZhuanItem> lieZhuans = [];
    [ProtoMember(6, IsRequired = true)] public List<VelkDaGuanIndex> pveDaGuanIndex = [];
    [ProtoMember(7, IsRequired = true)] public List<VelkDaGuanDetail> pveDaGuanDetails = [];
    [ProtoMember(8, IsRequired = true)] public List<StoreRefreshItem> storeRefreshItems = [];
    [ProtoMember(9, IsRequired = true)] public List<VelkYaoShuiItem> yaoShuis = [];
    [ProtoMember(10, IsRequired = true)] public int currentDaGuanID;
    [ProtoMember(11, IsRequired = true)] public int currentXiaoGuanID;
    [ProtoMember(12, IsRequired = true)] public List<VelkGiftItem> gifts = [];
    /// <summary>
    /// Null, like the other nested replies, when the server leaves it out: protobuf-net writes
    /// nothing for a null member, required or not. Test each before use.
    /// </summary>
    [ProtoMember(13, IsRequired = true)] public VelkPayGiftResp? payGiftResp;
    [ProtoMember(14, IsRequired = true)] public VelkBuySilver? buySilver;
    [ProtoMember(15, IsRequired = true)] public BuyResp? buyPower;
    [ProtoMember(16, IsRequired = true)] public VelkMonthCardResp? monthCard;
    [ProtoMember(17, IsRequired = true)] public VelkFirstPayGiftResp? firstPayGift;
    [ProtoMember(18, IsRequired = true)] public VelkLookForInitResp? lookForInit;
    [ProtoMember(19, IsRequired = true)] public int refreshTime;
    [ProtoMember(20, IsRequired = true)] public VelkPlayerMailInfo? mails;
    [ProtoMember(21, IsRequired = true)] public VelkPVPInfo? pvpInfo;
    /// <summary>
    /// Shares its entry type with mowangRewards and xianrenRewards. The type doesn't say which list
    /// a record came from, so keep the three apart when storing them.
    /// </summary>
    [ProtoMember(22, IsRequired = true)] public List<VelkRewardRecord> rewards = [];
    [ProtoMember(23, IsRequired = true)] public VelkAlwaysAttackInfo? alwaysAttackInfo;
    [ProtoMember(24, IsRequired = true)] public List<VelkAlwaysAttackDaGuanItem> alwaysAttackDaGuans = [];
    [ProtoMember(25, IsRequired = true)] public List<VelkAlwaysAttackWuJiang> alwaysAttackWuJiangs = [];
    [ProtoMember(26, IsRequired = true)] public SignInitResp? signInitResp;
    [ProtoMember(27, IsRequired = true)] public VelkVIPGiftResp? vipGiftResp;
    [ProtoMember(28, IsRequired = true)] public VelkFreePowerResp? freePowerResp;
    /// <summary>
    /// Holds the levels and stages at which features open, so it has to be at hand before the
    /// client decides which of the other parts to show.
    /// </summary>
    [ProtoMember(29, IsRequired = true)] public VelkSysInfo? sysInfo;
    [ProtoMember(30, IsRequired = true)] public VelkHengSaoInitPB? hengSaoInitPb;
    [ProtoMember(31, IsRequired = true)] public VelkQunXiongInitPB? qunxiong;
    [ProtoMember(32, IsRequired = true)] public VelkMoWangResp? mowang;
    [ProtoMember(33, IsRequired = true)] public List<FightSoulItem> fightSouls = [];
    [ProtoMember(34, IsRequired = true)] public List<VelkRewardRecord> mowangRewards = [];
    [ProtoMember(35, IsRequired = true)] public VelkInitHuBaoResp? initHuBaoResp;
    [ProtoMember(36, IsRequired = true)] public VelkTongTianInitResp? tongTianInitResp;
    [ProtoMember(37, IsRequired = true)] public VelkWangZhePB? wangZheInfo;
    [ProtoMember(38, IsRequired = true)] public VelkVIPLevelGiftResp? vipLevelGiftResp;
    /// <summary>
    /// Number 39 has no field, nor have 69, 70, 72 and 81. protobuf-net skips data under a number
    /// it doesn't know, so a gap does no harm. A new field needs a number that neither end uses for
    /// something else.
    /// </summary>
    [ProtoMember(40, IsRequired = true)] public List<VelkGrowthFundResp> growthFundResps = [];
    [ProtoMember(41, IsRequired = true)] public XianRenResp? xianren;
    [ProtoMember(42, IsRequired = true)] public List<VelkRewardRecord> xianrenRewards = [];
    [ProtoMember(43, IsRequired = true)] public VelkLevelGiftResp? levelGiftResp;
    [ProtoMember(44, IsRequired = true)] public VelkLoginGiftResp? loginGiftResp;
    [ProtoMember(45, IsRequired = true)] public bool showGoalTask;
    [ProtoMember(46, IsRequired = true)] public bool showGiftCode;
    [ProtoMember(47, IsRequired = true)] public VelkInitExploreResp? initExploreResp;
    [ProtoMember(48, IsRequired = true)] public VelkLookForGiftResp? lookForGiftResp;
    [ProtoMember(49, IsRequired = true)] public VelkPayDayGiftResp? payDayGiftResp;
    [ProtoMember(50, IsRequired = true)] public VelkOnlineGiftResp? onlineGiftResp;
    [ProtoMember(51, IsRequired = true)] public VelkCaiShenResp? caiShenResp;
    [ProtoMember(52, IsRequired = true)] public VelkFightRewardResp? fightRewardResp;
    [ProtoMember(53, IsRequired = true)] public List<VelkYaoShuiItem> wuJiangKillItems = [];
    [ProtoMember(54, IsRequired = true)] public VelkDailyPayGiftResp? dailyPayGiftResp;
    /// <summary>
    /// Flags without a name or id: the position alone says which activity is meant, so both ends
    /// must keep the same order. With true, false, true the first and the third are set. Check the
    /// length before reading by index; newActivities works the same way.
    /// </summary>
    [ProtoMember(55, IsRequired = true)] public List<bool> weekActivities = [];
    [ProtoMember(56, IsRequired = true)] public bool showMainHuoDong;
    [ProtoMember(57, IsRequired = true)] public bool showMainWuJiang;
    [ProtoMember(58, IsRequired = true)] public int showMainWuJiangType;
    [ProtoMember(59, IsRequired = true)] public string showMainWuJiangName = "";
    [ProtoMember(60, IsRequired = true)] public VelkSpendGoldGiftResp? spendGoldGiftResp;
    /// <summary>
    /// protobuf-net adds what it reads to the list that is already there. Reading a message with 2
    /// entries into an object that holds 3 gives 5, so read into a fresh object.
    /// </summary>
    [ProtoMember(61, IsRequired = true)] public List<int> nextPassRewardLevelId = [];
    [ProtoMember(62, IsRequired = true)] public List<bool> newActivities = [];
    [ProtoMember(63, IsRequired = true)] public VelkHuntSoulGiftResp? huntSoulGiftResp;
    /// <summary>
    /// Start and end are points in time, unlike the waits near the end of this class, so they have
    /// to be compared with a clock on the same scale.
    /// </summary>
    [ProtoMember(64, IsRequired = true)] public long secretStoreStartTime;
    [ProtoMember(65, IsRequired = true)] public long secretStoreEndTime;
    [ProtoMember(66, IsRequired = true)] public string secretStoreMoneyId = "";
    [ProtoMember(67, IsRequired = true)] public string secretStoreMoneyIcon = "";
    [ProtoMember(68, IsRequired = true)] public VelkLimitBossResp? limitBossResp;
    /// <summary>
    /// Number 75 stands ahead of 71, 73 and 74. The order of declaration has no effect on what a
    /// field means, so the lines may be moved but not renumbered.
    /// </summary>
    [ProtoMember(75, IsRequired = true)] public bool isTest;
    [ProtoMember(71, IsRequired = true)] public bool isMSPay;
    [ProtoMember(73, IsRequired = true)] public bool showBuyGift;
    [ProtoMember(74, IsRequired = true)] public LifeTimeCardResp? lifeTimeCardResp;
    /// <summary>
    /// True for the moment of the reply. A client that needs the server's time later has to add
    /// what has passed since the reply came in.
    /// </summary>
    [ProtoMember(76, IsRequired = true)] public long serverTime;
    [ProtoMember(77, IsRequired = true)] public List<LegionTechInfo> legionInfos = [];
    [ProtoMember(78, IsRequired = true)] public VelkInitTaskVitalityBox? boxInfo;
    [ProtoMember(79, IsRequired = true)] public int payType;
    [ProtoMember(80, IsRequired = true)] public int chatType;
    [ProtoMember(82, IsRequired = true)] public VelkCallOutGiftResp? callOutGiftResp;
    [ProtoMember(83, IsRequired = true)] public float fightRate;
    [ProtoMember(84, IsRequired = true)] public CreateRoleRewardResp? createRoleGiftResp;
    [ProtoMember(85, IsRequired = true)] public SnowmanInitResp? snowmanInitResp;
    [ProtoMember(86, IsRequired = true)] public string activityPveTitle = "";
    [ProtoMember(87, IsRequired = true)] public List<string> fxsName = [];
    [ProtoMember(88, IsRequired = true)] public bool isBaZhenTuDailyFirst;
    [ProtoMember(89, IsRequired = true)] public List<VelkPveChapterRewardResp> pvePassRewardResps = [];
    [ProtoMember(90, IsRequired = true)] public List<VelkConditionGiftResp> conditionGiftResps = [];
    [ProtoMember(91, IsRequired = true)] public List<GradeFightDicInfo> gradeFightDicInfos = [];
    [ProtoMember(92, IsRequired = true)] public VelkDayPayLittleResp? dayPayLittleResp;
    [ProtoMember(93, IsRequired = true)] public bool isGongGaoDailyFirst;
    [ProtoMember(94, IsRequired = true)] public VelkHuntHorseInitResp? huntHorseInitResp;
    [ProtoMember(95, IsRequired = true)] public VelkHuntSoulInitResp? huntSoulInitResp;
    [ProtoMember(96, IsRequired = true)] public VelkLeiJiLoginGiftResp? leiJiLoginGiftResp;
    [ProtoMember(97, IsRequired = true)] public CaoChuanJieJianInitResp? caoChuanJieJianInitResp;
    [ProtoMember(98, IsRequired = true)] public DaYanSanJunInitResp? daYanSanJunInitResp;
    [ProtoMember(99, IsRequired = true)] public string regTime = "";
    [ProtoMember(100, IsRequired = true)] public bool isApplePayLimit;
    [ProtoMember(101, IsRequired = true)] public bool showLogo;
    [ProtoMember(102, IsRequired = true)] public VelkRewardWuJiangInitResp? rewardWuJiangInit;

    // They put out the red dots of the two entries.
    [ProtoMember(200)] public bool nothingAtCarnival;
    /// <summary>
    /// Missing reads as false, so a server that doesn't send the flag leaves the dot lit, and it
    /// takes an explicit true to put it out.
    /// </summary>
    [ProtoMember(201)] public bool nothingAtGoals;

    /// <summary>Milliseconds that the realm's clock is ahead of Greenwich; seven hours where a server doesn't say.</summary>
    [ProtoMember(202)] public long? clockShift;

    // Milliseconds until these arenas allow the player a fight.
    [ProtoMember(203)] public long crossFightWait;
    /// <summary>
    /// Runs from the moment of the reply, so the client has to keep the time of arrival with it:
    /// 90,000 is a minute and a half, and 30 seconds later 60,000 are left. 0 and a missing field
    /// both mean that there is nothing to wait for.
    /// </summary>
    [ProtoMember(204)] public long meleeFightWait;

    /// <summary>Only the chat says it where a server doesn't.</summary>
    [ProtoMember(205)] public bool? isInLegion;

    /// <summary>The player has reached a level of which nobody has told him.</summary>
    [ProtoMember(206)] public bool hasUntoldLevel;

    // Milliseconds until the wheel and the draw for the limited general are free.
    [ProtoMember(207)] public long freeSpinWait;
    /// <summary>
    /// A duration and not a point in time, so it doesn't depend on the device's clock being right:
    /// 3,600,000 received at 14:10 by that clock ends at 15:10 by the same clock.
    /// </summary>
    [ProtoMember(208)] public long limitedDrawWait;
}

[ProtoContract]
public class VelkCenterNotice
{
    /// <summary>
    /// An empty list writes nothing, so the reader can't tell it from a missing one and gets an
    /// empty list for both.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public List<VelkCenterNoticeItem> noticeList = [];
}

[ProtoContract]
public class VelkCenterNoticeItem
{
    [ProtoMember(1, IsRequired = true)] public string content = "";
    /// <summary>
    /// Whole seconds, where the waits above are milliseconds: 5 here is 5,000 there.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int seconds;
}
