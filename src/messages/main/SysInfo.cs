/*
 * Tells the client the rules of the game that it has to show: from which level and after which
 * stage features open, how far things can be raised, how often something can be bought, and some
 * prices. VelkMainPBRespExt carries it in sysInfo. An opening is often split over two fields, a
 * level and a stage of the same name with Id at the end, while openings lists features by name
 * with both values in one FeatureOpening. The smaller classes are the entries of its lists.
 * Nothing is computed here: the numbers are compared with the player's level and progress
 * elsewhere.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>What opens at which player level and after which stage (-1: no stage needed), caps, limits and prices.</summary>
[ProtoContract]
public class VelkSysInfo
{
    [ProtoMember(1, IsRequired = true)] public int maxVipLevel;
    /// <summary>
    /// Goes with pveLevelId further down, as do the other levels that have a partner ending in Id.
    /// Both conditions count: with 10 here and 25 there, a player of level 10 who hasn't passed
    /// stage 25 still waits, and so does one of level 9 who has. With -1 there, level 10 is enough.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int pveLevel;
    [ProtoMember(3, IsRequired = true)] public int equipupLevel;
    [ProtoMember(4, IsRequired = true)] public int weaponupLevel;
    [ProtoMember(5, IsRequired = true)] public int unlockLiezhuanLevel;
    [ProtoMember(6, IsRequired = true)] public int starupLevel;
    [ProtoMember(7, IsRequired = true)] public int unlockPvpLadderLevel;
    [ProtoMember(8, IsRequired = true)] public int unlockLilianLevel;
    [ProtoMember(9, IsRequired = true)] public int skillupLevel;
    [ProtoMember(10, IsRequired = true)] public int levelupLevel;
    [ProtoMember(11, IsRequired = true)] public int cashcowLevel;
    [ProtoMember(12, IsRequired = true)] public int lookForLevel;
    [ProtoMember(13, IsRequired = true)] public int wujiangDetailLevel;
    [ProtoMember(14, IsRequired = true)] public int huodongLevel;
    [ProtoMember(15, IsRequired = true)] public int zhaoxiangLevel;
    [ProtoMember(16, IsRequired = true)] public int dailyTaskLevel;
    /// <summary>
    /// A cap and not an opening: from here to maxSkillBreakLevel the numbers say how far something
    /// can be raised, and no stage goes with them.
    /// </summary>
    [ProtoMember(17, IsRequired = true)] public int maxWuJiangLevel;
    [ProtoMember(18, IsRequired = true)] public int maxWuJiangStar;
    [ProtoMember(19, IsRequired = true)] public int maxEquipStar;
    [ProtoMember(20, IsRequired = true)] public int maxEquipLevel;
    [ProtoMember(21, IsRequired = true)] public int maxSkillBreakLevel;
    [ProtoMember(22, IsRequired = true)] public int otherLevel;
    /// <summary>
    /// Each entry names its VIP level in vip. Look it up by that number and not by index: in a list
    /// that began with VIP 1, index 3 would be the row of VIP 4.
    /// </summary>
    [ProtoMember(23, IsRequired = true)] public List<VelkBuyCount> buyCountList = [];
    [ProtoMember(24, IsRequired = true)] public int unlockFightSoulLevel;
    /// <summary>
    /// The five fields from here count from 0, so the fifth is fightSoul4Level. They have no stage
    /// fields of their own, while unlockFightSoulLevel has one.
    /// </summary>
    [ProtoMember(25, IsRequired = true)] public int fightSoul0Level;
    [ProtoMember(26, IsRequired = true)] public int fightSoul1Level;
    [ProtoMember(27, IsRequired = true)] public int fightSoul2Level;
    [ProtoMember(28, IsRequired = true)] public int fightSoul3Level;
    [ProtoMember(29, IsRequired = true)] public int fightSoul4Level;
    [ProtoMember(30, IsRequired = true)] public int fightSoulMaxLevel;
    [ProtoMember(31, IsRequired = true)] public int maxFightSoulNum;
    [ProtoMember(32, IsRequired = true)] public int unLockQunXiongLevel;
    [ProtoMember(33, IsRequired = true)] public int unlockMoWangLevel;
    [ProtoMember(34, IsRequired = true)] public int unLockHuBaoLevel;
    [ProtoMember(35, IsRequired = true)] public int unlockTongTianLevel;
    [ProtoMember(36, IsRequired = true)] public int unlockWangZheLevel;
    /// <summary>
    /// The entries are rewards tied to an id and a number of stars, see VelkDaGuanReward;
    /// passRewards further down is a separate list with another key.
    /// </summary>
    [ProtoMember(37, IsRequired = true)] public List<VelkDaGuanReward> daGuanRewards = [];
    [ProtoMember(38, IsRequired = true)] public List<VelkVIPLevelInfo> vipLevelInfos = [];
    [ProtoMember(39, IsRequired = true)] public int saodanglingPrice;
    [ProtoMember(40, IsRequired = true)] public int saodanglingMaxBuyCount;
    [ProtoMember(41, IsRequired = true)] public int unlockJiangliLevel;
    [ProtoMember(42, IsRequired = true)] public int unlockSkill0;
    [ProtoMember(43, IsRequired = true)] public int unlockSkill1;
    [ProtoMember(44, IsRequired = true)] public int unlockSkill2;
    [ProtoMember(45, IsRequired = true)] public int maxKillLevel;
    [ProtoMember(46, IsRequired = true)] public int unlockXianRenLevel;
    [ProtoMember(47, IsRequired = true)] public int unlockRankLevel;
    [ProtoMember(48, IsRequired = true)] public int unlockKillLevel;
    /// <summary>
    /// Starts at -1, so a message without the field means that no stage is needed. IsRequired
    /// matters here: without it protobuf-net would leave out a 0, the default of int, and the
    /// reader, whose constructor has put -1 here, would take stage 0 for no stage. The same holds
    /// for the other fields that start at -1.
    /// </summary>
    [ProtoMember(49, IsRequired = true)] public int pveLevelId = -1;
    [ProtoMember(50, IsRequired = true)] public int equipupLevelId = -1;
    [ProtoMember(51, IsRequired = true)] public int weaponupLevelId = -1;
    [ProtoMember(52, IsRequired = true)] public int unlockLiezhuanLevelId = -1;
    [ProtoMember(53, IsRequired = true)] public int starupLevelId = -1;
    [ProtoMember(54, IsRequired = true)] public int unlockPvpLadderLevelId = -1;
    [ProtoMember(55, IsRequired = true)] public int unlockLilianLevelId = -1;
    [ProtoMember(56, IsRequired = true)] public int skillupLevelId = -1;
    [ProtoMember(57, IsRequired = true)] public int levelupLevelId = -1;
    [ProtoMember(58, IsRequired = true)] public int cashcowLevelId = -1;
    [ProtoMember(59, IsRequired = true)] public int lookForLevelId = -1;
    [ProtoMember(60, IsRequired = true)] public int wujiangDetailLevelId = -1;
    [ProtoMember(61, IsRequired = true)] public int huodongLevelId = -1;
    [ProtoMember(62, IsRequired = true)] public int zhaoxiangLevelId = -1;
    [ProtoMember(63, IsRequired = true)] public int dailyTaskLevelId = -1;
    [ProtoMember(64, IsRequired = true)] public int otherLevelId = -1;
    [ProtoMember(65, IsRequired = true)] public int unlockFightSoulLevelId = -1;
    [ProtoMember(66, IsRequired = true)] public int unLockQunXiongLevelId = -1;
    [ProtoMember(67, IsRequired = true)] public int unlockMoWangLevelId = -1;
    [ProtoMember(68, IsRequired = true)] public int unlockXianRenLevelId = -1;
    [ProtoMember(69, IsRequired = true)] public int unlockRankLevelId = -1;
    [ProtoMember(70, IsRequired = true)] public int unLockHuBaoLevelId = -1;
    [ProtoMember(71, IsRequired = true)] public int unlockTongTianLevelId = -1;
    [ProtoMember(72, IsRequired = true)] public int unlockWangZheLevelId = -1;
    [ProtoMember(73, IsRequired = true)] public int unlockJiangliLevelId = -1;
    [ProtoMember(74, IsRequired = true)] public int unlockKillLevelId = -1;
    /// <summary>
    /// Measured against VipLevel of VelkPlayerInfo and not against Level, unlike the openings
    /// around it.
    /// </summary>
    [ProtoMember(75, IsRequired = true)] public int saodangVIPLevel;
    [ProtoMember(76, IsRequired = true)] public int maxSkillLevel;
    [ProtoMember(77, IsRequired = true)] public int unlockExploreLevel;
    /// <summary>
    /// Partner of the level just above. From here on a level and its stage stand side by side,
    /// while the earlier pairs are split over two blocks.
    /// </summary>
    [ProtoMember(78, IsRequired = true)] public int unlockExploreLevelId = -1;
    [ProtoMember(79, IsRequired = true)] public int mainHuoDongLevel;
    [ProtoMember(80, IsRequired = true)] public int unlockJTLevel;
    [ProtoMember(81, IsRequired = true)] public int unlockJTLevelId = -1;
    /// <summary>
    /// Has no stage field, nor have unlockGuoGuan and unlockCrossPVP, so code that looks for a
    /// partner ending in Id finds none for these three.
    /// </summary>
    [ProtoMember(82, IsRequired = true)] public int unlockChat;
    [ProtoMember(83, IsRequired = true)] public List<VelkPassReward> passRewards = [];
    [ProtoMember(84, IsRequired = true)] public int unlockGuoGuan;
    [ProtoMember(85, IsRequired = true)] public int unlockCrossPVP;
    [ProtoMember(86, IsRequired = true)] public int unlockHorseLevel;
    /// <summary>
    /// Starts at 0 and not at -1, so code that builds this message has to set -1 itself where no
    /// stage is needed.
    /// </summary>
    [ProtoMember(87, IsRequired = true)] public int unlockHorseLevelId;
    /// <summary>
    /// This and the three levels after it come without a stage.
    /// </summary>
    [ProtoMember(88, IsRequired = true)] public int unlockLegionBossLevel;
    [ProtoMember(89, IsRequired = true)] public int unlockBookTechLevel;
    [ProtoMember(90, IsRequired = true)] public int unlockExclusiveForgeLevel;
    [ProtoMember(91, IsRequired = true)] public int unlockMeleeLevel;
    [ProtoMember(92, IsRequired = true)] public List<string> showWuJiangs = [];
    [ProtoMember(93, IsRequired = true)] public int unlockWiseskillLevel;
    [ProtoMember(94, IsRequired = true)] public int unlockWiseskillLevelId;
    [ProtoMember(95, IsRequired = true)] public List<VelkDestiny> destinyItems = [];
    [ProtoMember(96, IsRequired = true)] public int unlockconquerLevel;
    [ProtoMember(97, IsRequired = true)] public int unlockconquerLevelId;
    [ProtoMember(98, IsRequired = true)] public int zlzyWuJiangMaxTitle;
    [ProtoMember(99, IsRequired = true)] public int zlzyCityMaxLevel;
    [ProtoMember(100, IsRequired = true)] public int unlockFriendLevel;
    [ProtoMember(101, IsRequired = true)] public int unlockSwornLevel;
    [ProtoMember(102, IsRequired = true)] public int unlockSwornLevelId = -1;
    [ProtoMember(103, IsRequired = true)] public int unlockBaGuaLevel;
    [ProtoMember(104, IsRequired = true)] public int unlockBaGuaLevelId;
    [ProtoMember(105, IsRequired = true)] public string inheritItemId = "";
    /// <summary>
    /// Costs without a key: the position alone says what a cost belongs to. Keep the order, and
    /// check an index against Count before reading.
    /// </summary>
    [ProtoMember(106, IsRequired = true)] public List<int> wuJiangInheritCostArr = [];
    /// <summary>
    /// The three fields from here belong to one feature, which has a VIP level beside the usual
    /// player level and stage.
    /// </summary>
    [ProtoMember(107, IsRequired = true)] public int unlockWujiangInhertVIPLv;
    [ProtoMember(108, IsRequired = true)] public int unlockWujiangInhertLevel;
    [ProtoMember(109, IsRequired = true)] public int unlockWujiangInhertLevelId;
    [ProtoMember(110, IsRequired = true)] public List<BuyConsumeGoodInfo> consumeGoodInfos = [];
    [ProtoMember(111, IsRequired = true)] public int destinyMaxLevel;
    [ProtoMember(112, IsRequired = true)] public int unLockFactionSkill;
    [ProtoMember(113, IsRequired = true)] public int unlockHorseTalentLevel;
    [ProtoMember(114, IsRequired = true)] public int unlockTalentPlayerLevel;
    [ProtoMember(115, IsRequired = true)] public List<HorseTalentLockInfo> horseLockInfos = [];

    /// <summary>Per cent of life and attack that each star of a sworn general gives all generals.</summary>
    [ProtoMember(116, IsRequired = true)] public float swornStarPercent;

    /// <summary>Silver for the first level, see <see cref="LevelPrices"/>.</summary>
    [ProtoMember(117, IsRequired = true)] public int gearPrice;
    [ProtoMember(118, IsRequired = true)] public int skillPrice;
    [ProtoMember(119, IsRequired = true)] public int unlockGoldGuideLevel;

    /// <summary>All features that he has or can still get, also those for which there is no field above.</summary>
    [ProtoMember(120)] public List<FeatureOpening> openings = [];
}

/// <summary>From when on this player has a feature. Its name is that of its row in the server's table.</summary>
[ProtoContract]
public class FeatureOpening
{
    /// <summary>
    /// Matched as text, so the spelling must be exactly that of the server's table. Another feature
    /// needs just another entry and no new field number in VelkSysInfo, so a reader has to pass
    /// over names that it doesn't know.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public int level;
    /// <summary>
    /// Stands in the same entry as the level: 30 there and 12 here open the feature from level 30
    /// on, once stage 12 is passed.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int stage;
}

/// <summary>Purchase limits of one VIP level.</summary>
[ProtoContract]
public class VelkBuyCount
{
    /// <summary>
    /// Key of the row, to be compared with the player's VipLevel. The list may lack a row for it,
    /// so the lookup has to cope with finding none.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int vip;
    [ProtoMember(2, IsRequired = true)] public int silverCount;
    [ProtoMember(3, IsRequired = true)] public int pvpCount;
    [ProtoMember(4, IsRequired = true)] public int pveCount;
    [ProtoMember(5, IsRequired = true)] public int pveGuanQiaCount;
    [ProtoMember(6, IsRequired = true)] public int liezhuanGuanQiaCount;
    [ProtoMember(7, IsRequired = true)] public int alwaysAttackCount;
    [ProtoMember(8, IsRequired = true)] public int freeFillSignCount;
    [ProtoMember(9, IsRequired = true)] public int wangZheCount;
    [ProtoMember(10, IsRequired = true)] public int bookTechCount;
    [ProtoMember(11, IsRequired = true)] public int tavernTalkCount;
}

[ProtoContract]
public class VelkVIPLevelInfo
{
    /// <summary>
    /// Key of a row in vipLevelInfos, a list separate from buyCountList. pvpCount and
    /// alwaysAttackCount occur in both kinds of row and are sent separately, so find out which list
    /// a screen reads before changing one of them.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int vip;
    [ProtoMember(2, IsRequired = true)] public int payMoney;
    [ProtoMember(3, IsRequired = true)] public int pvpCount;
    [ProtoMember(4, IsRequired = true)] public int alwaysAttackCount;
    [ProtoMember(5, IsRequired = true)] public int tongTianCount;
}

[ProtoContract]
public class VelkDaGuanReward
{
    /// <summary>
    /// Nothing here makes the id unique: entries may share it and differ in star, so look a reward
    /// up by both.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public List<VelkRewardItem> rewardItems = [];
    [ProtoMember(3, IsRequired = true)] public int star;
}

[ProtoContract]
public class VelkPassReward
{
    /// <summary>
    /// Key of the entry, where VelkDaGuanReward goes by id and star; the two kinds of number are
    /// not interchangeable.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int levelId;
    [ProtoMember(2, IsRequired = true)] public bool isSpecial;
    [ProtoMember(3, IsRequired = true)] public List<VelkRewardItem> rewardItems = [];
}

[ProtoContract]
public class VelkDestiny
{
    [ProtoMember(1, IsRequired = true)] public int id;
    /// <summary>
    /// This and nextdestinyLv can each be null, as a null member isn't sent. Test both before
    /// showing the step from one level to the next.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkDestinyLvItem? currentdestinyLv;
    [ProtoMember(3, IsRequired = true)] public VelkDestinyLvItem? nextdestinyLv;
    /// <summary>
    /// Takes several names, while wuJiang below takes a single one; the two differ by one letter
    /// and are easily confused.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(5, IsRequired = true)] public string wuJiang = "";
}

[ProtoContract]
public class BuyConsumeGoodInfo
{
    /// <summary>
    /// Gives for any item what saodanglingPrice and saodanglingMaxBuyCount give for one in fixed
    /// fields, so a further item needs an entry and no new field.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string itemId = "";
    [ProtoMember(2, IsRequired = true)] public int itemPrice;
    [ProtoMember(3, IsRequired = true)] public int itemMaxBuyCount;
}

[ProtoContract]
public class HorseTalentLockInfo
{
    /// <summary>
    /// Key of the row: the two costs and the VIP level below hold for this number of locks, so take
    /// them from the same entry.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int lockNum;
    [ProtoMember(2, IsRequired = true)] public int refreshCost;
    [ProtoMember(3, IsRequired = true)] public int lockCost;
    [ProtoMember(4, IsRequired = true)] public int VIPLimit;
}
