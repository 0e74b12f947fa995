/*
 * Carries the results of finished battles for several game modes. Requests report whether the
 * fight was won and, depending on the mode, the kills or lists for the two sides; answers bring
 * rewards and data on the player or stage. Nothing is calculated here. Nested messages marked
 * nullable may be missing and need a check, while the lists are created with their owner and start
 * out empty. Fields are matched by number, so a name can change, but numbers and types must stay
 * the same at both ends.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>
/// Reports nearly the same things as VelkReqConquerBattleEnd but under other numbers: isWin is 3
/// here and 4 there, so one cannot be read as the other.
/// </summary>
[ProtoContract]
public class VelkPVEBattleEndReq
{
    [ProtoMember(1, IsRequired = true)] public int daguanID;
    [ProtoMember(2, IsRequired = true)] public int xiaoguanID;
    [ProtoMember(3, IsRequired = true)] public bool isWin;
    [ProtoMember(4, IsRequired = true)] public int activePlayerCount;
    /// <summary>
    /// An empty list writes nothing, so the receiver cannot tell a fight without kills from a list
    /// that was never filled.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public List<KillWuJiangItem> killItems = [];
    [ProtoMember(6, IsRequired = true)] public int duration;
}

[ProtoContract]
public class VelkQunXiongBattleEndResp
{
    /// <summary>
    /// VelkRespConquerBattleEnd uses this type too, so a change to it reaches both modes.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkBattleEndRespExt? battleEndResp;
    [ProtoMember(2, IsRequired = true)] public VelkQunXiongDaGuanInfo? daGuanInfo;
    [ProtoMember(3, IsRequired = true)] public VelkQunXiongXiaoGuanInfo? xiaoGuanInfo;
}

[ProtoContract]
public class VelkHengSaoBattleEndResp
{
    [ProtoMember(1, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(2, IsRequired = true)] public VelkHengSaoDaGuanInfo? daGuanInfo;
    [ProtoMember(3, IsRequired = true)] public VelkHengSaoXiaoGuanInfo? xiaoGuanInfo;
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkWuJiang> wuJiangDetails = [];
    /// <summary>
    /// Created at once, so its counts and lists can be filled directly, while the three nullable
    /// messages above stay null until set.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public VelkHengSaoBattleEnd battleEnd = new();
}

[ProtoContract]
public class VelkHengSaoBattleEnd
{
    [ProtoMember(1, IsRequired = true)] public int killCount;
    [ProtoMember(2, IsRequired = true)] public List<VelkBattleEndWuJiang> wuJiangs = [];
    [ProtoMember(3, IsRequired = true)] public List<BattleDropItem> items = [];
    [ProtoMember(4, IsRequired = true)] public int rank;
}

[ProtoContract]
public class VelkReqConquerBattleEnd
{
    [ProtoMember(1, IsRequired = true)] public int stateId;
    [ProtoMember(2, IsRequired = true)] public int citySid;
    [ProtoMember(3, IsRequired = true)] public int barrierSid;
    [ProtoMember(4, IsRequired = true)] public bool isWin;
    [ProtoMember(5, IsRequired = true)] public int actionPlayerCount;
    [ProtoMember(6, IsRequired = true)] public List<KillWuJiangItem> killWuJiangs = [];
    [ProtoMember(7, IsRequired = true)] public int duration;
}

[ProtoContract]
public class VelkRespConquerBattleEnd
{
    /// <summary>
    /// Both flags start as false, so the sender must set them even when nothing went wrong. The two
    /// messages below can stay null.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public bool validation;
    [ProtoMember(2, IsRequired = true)] public bool powEnough;
    [ProtoMember(3, IsRequired = true)] public VelkStateDso? stateStatus;
    [ProtoMember(4, IsRequired = true)] public VelkBattleEndRespExt? battleEndResp;
}

[ProtoContract]
public class VelkAlwaysAttackBattleEndReq
{
    [ProtoMember(1, IsRequired = true)] public bool isWin;
    /// <summary>
    /// The two sides have lists of different types here, unlike VelkTongTianBattleEndReq.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public List<VelkAlwaysAttackResultWuJiang> wuJiangs = [];
    [ProtoMember(3, IsRequired = true)] public List<VelkAlwaysAttackResultEnemy> enemies = [];
    [ProtoMember(4, IsRequired = true)] public List<KillWuJiangItem> killItems = [];
}

[ProtoContract]
public class VelkAlwaysAttackBattleEndRespEx
{
    /// <summary>
    /// The outcome and the rewards sit inside this nested message, so test it for null before
    /// reading isWin.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkAlwaysAttackBattleEndResp? resp;
    [ProtoMember(2, IsRequired = true)] public VelkAlwaysAttackInfo? alwaysAttackInfo;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}

[ProtoContract]
public class VelkAlwaysAttackBattleEndResp
{
    [ProtoMember(1, IsRequired = true)] public bool isWin;
    [ProtoMember(2, IsRequired = true)] public int silver;
    /// <summary>
    /// Separate from isWin, so a defeat can be reported without the end of the game. Read both.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public bool isGameOver;
    [ProtoMember(4, IsRequired = true)] public List<BattleDropItem> rewardItems = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkAlwaysAttackWuJiang> wuJiangs = [];
}

[ProtoContract]
public class VelkTongTianBattleEndReq
{
    [ProtoMember(1, IsRequired = true)] public bool isWin;
    [ProtoMember(2, IsRequired = true)] public List<VelkTongTianResultWuJiang> wuJiangs = [];
    /// <summary>
    /// Has the same type as the list above, so the field number alone tells the sides apart:
    /// swapping 2 and 3 at one end would compile and exchange them silently.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public List<VelkTongTianResultWuJiang> enemies = [];
}

[ProtoContract]
public class TongTianBattleEndRespEx
{
    /// <summary>
    /// As in VelkAlwaysAttackBattleEndRespEx, the outcome is one level down. The lists beside it
    /// can be walked even when this is null.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkTongTianBattleEndResp? resp;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(3, IsRequired = true)] public VelkTongTianInfo? info;
    [ProtoMember(4, IsRequired = true)] public List<VelkTongTianFloorItem> floors = [];
    [ProtoMember(5, IsRequired = true)] public List<FightSoulItem> fightSoulItems = [];
}

[ProtoContract]
public class VelkTongTianBattleEndResp
{
    [ProtoMember(1, IsRequired = true)] public bool isWin;
    [ProtoMember(2, IsRequired = true)] public bool isGameOver;
    [ProtoMember(3, IsRequired = true)] public List<BattleDropItem> rewardItems = [];
}

[ProtoContract]
public class VelkGuoGuanBattleEndReq
{
    [ProtoMember(1, IsRequired = true)] public bool isWin;
    /// <summary>
    /// The fallen are given as strings, while the enemies come as whole messages.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public List<string> deadWuJs = [];
    [ProtoMember(3, IsRequired = true)] public List<VelkGuoGuanEnemy> enemies = [];
}

[ProtoContract]
public class VelkGuoGuanBattleEndResp
{
    /// <summary>
    /// Part of the answer itself and not of a nested message, so it can be read without a null
    /// check.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public bool isWin;
    [ProtoMember(2, IsRequired = true)] public VelkGuoGuanInfo? info;
    /// <summary>
    /// Rewards and package entries are two lists of different types, and filling one does not fill
    /// the other.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public List<VelkRewardItem> drops = [];
    [ProtoMember(4, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> items = [];
}

[ProtoContract]
public class VelkBaZhenTuBattleEndReq
{
    [ProtoMember(1, IsRequired = true)] public int curLayer;
    [ProtoMember(2, IsRequired = true)] public int guanQia;
    [ProtoMember(3, IsRequired = true)] public bool isWin;
    /// <summary>
    /// Has the same element type as the kill lists of the PVE, conquer and always-attack requests,
    /// so one routine can read them all.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public List<KillWuJiangItem> killItems = [];
}

[ProtoContract]
public class ShouchengBattleEndReq
{
    [ProtoMember(1, IsRequired = true)] public bool isWin;
    /// <summary>
    /// Three fixed counters in place of a kill list. One that was never set is sent as 0 and looks
    /// like a real zero.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int kill1;
    [ProtoMember(3, IsRequired = true)] public int kill2;
    [ProtoMember(4, IsRequired = true)] public int kill3;
}

[ProtoContract]
public class ShouchengBattleEndResp
{
    [ProtoMember(1, IsRequired = true)] public List<ShouChengwujiangInfo> guanQiaWuJiangList = [];
    [ProtoMember(2, IsRequired = true)] public int silver;
    [ProtoMember(3, IsRequired = true)] public int zhanshaOne;
    [ProtoMember(4, IsRequired = true)] public int zhanshaTwo;
    [ProtoMember(5, IsRequired = true)] public int zhanshaThree;
    /// <summary>
    /// Number 6 here and 1 in the request, so the two messages are not laid out alike.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public bool isWin;
}
