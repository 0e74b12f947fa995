/*
 * Carries the idle stage over protobuf: generals sent in, the ranking, the player's state and
 * levelling. GuajiReq wraps a GuajiPlayerInfo, and GuajiResp returns ranking rows with a
 * PlayerData, whose generals show the prices that LevelData then picks from. Several types mirror
 * those of the city defence mode in member numbers and types but are separate classes, so a change
 * to one does not reach the other.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>
/// One letter apart from GuajiPlayersInfo but a different shape: this is the content of GuajiReq,
/// that is a row of the ranking.
/// </summary>
[ProtoContract]
public class GuajiPlayerInfo
{
    [ProtoMember(1, IsRequired = true)] public List<string> wujiang = [];
    [ProtoMember(2, IsRequired = true)] public string BossName = "";
}

[ProtoContract]
public class GuajiResp
{
    [ProtoMember(1, IsRequired = true)] public List<GuajiPlayersInfo> ranks = [];
    [ProtoMember(2, IsRequired = true)] public PlayerData? playerData;
}

/// <summary>A row of the ranking.</summary>
[ProtoContract]
public class GuajiPlayersInfo
{
    [ProtoMember(1, IsRequired = true)] public int rank;
    [ProtoMember(2, IsRequired = true)] public string nickName = "";
    [ProtoMember(3, IsRequired = true)] public int Guanqia;
    [ProtoMember(4, IsRequired = true)] public string PlayerID = "";
}

/// <summary>The player's state in the idle stage.</summary>
[ProtoContract]
public class PlayerData
{
    [ProtoMember(1, IsRequired = true)] public List<GuajiwujiangInfo> guanQiaWuJiangList = [];
    [ProtoMember(2, IsRequired = true)] public int sliver;
    [ProtoMember(3, IsRequired = true)] public int guaQia;
    [ProtoMember(4, IsRequired = true)] public string bossName = "";
}

/// <summary>A general; the last three are the silver for one, ten and a hundred levels.</summary>
[ProtoContract]
public class GuajiwujiangInfo
{
    [ProtoMember(1, IsRequired = true)] public string nickName = "";
    [ProtoMember(2, IsRequired = true)] public int Lv;
    [ProtoMember(3, IsRequired = true)] public int ATK;
    [ProtoMember(4, IsRequired = true)] public int HP;
    /// <summary>
    /// Prices in the order of LevelUp: 1 picks level1, 2 picks level10, 3 picks level100.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public int level1;
    [ProtoMember(6, IsRequired = true)] public int level10;
    [ProtoMember(7, IsRequired = true)] public int level100;
}

/// <summary>LevelUp 1 asks for one level, 2 for ten, 3 for a hundred.</summary>
[ProtoContract]
public class LevelData
{
    [ProtoMember(1, IsRequired = true)] public int LevelUp;
    [ProtoMember(2, IsRequired = true)] public string wujiangming = "";
}

[ProtoContract]
public class TiaozhanGuajiData
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
}

[ProtoContract]
public class GuajiReq
{
    /// <summary>
    /// Starts null, so a sender must assign a GuajiPlayerInfo before adding names to its list.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public GuajiPlayerInfo? wujiangs;
}

[ProtoContract]
public class Updata
{
    [ProtoMember(1, IsRequired = true)] public int yinbi;
    [ProtoMember(2, IsRequired = true)] public int guanqia;
    [ProtoMember(3, IsRequired = true)] public string bossname = "";
}
