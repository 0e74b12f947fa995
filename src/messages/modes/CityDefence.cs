/*
 * Carries the city defence mode over protobuf: entering with chosen generals, the ranking,
 * levelling and the player's progress. ShouChengEnterSceneRes gives the opening state, and
 * ShouchengPlayerData gives a smaller state with the same ShouChengwujiangInfo rows.
 * ShouchengLevelData names a general and a step whose silver price stands in that general's row.
 * Members are matched by number, so the differing spellings of silver in these types have no
 * effect on the wire.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class ShouChengEnterSceneReq
{
    [ProtoMember(1, IsRequired = true)] public List<string> wujiang = [];
}

[ProtoContract]
public class ShouChengEnterSceneRes
{
    [ProtoMember(1, IsRequired = true)] public int sliver;
    [ProtoMember(2, IsRequired = true)] public List<ShouChengPlayersInfo> playerRankInfo = [];
    /// <summary>
    /// Held apart from playerRankInfo, so the player's own rank is known even if the list has no
    /// row for that player.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int playerCurrentRank;
    [ProtoMember(4, IsRequired = true)] public int currentGuanQia;
    [ProtoMember(5, IsRequired = true)] public int sliverReward;
    [ProtoMember(6, IsRequired = true)] public List<ShouChengwujiangInfo> guanQiaWuJiangList = [];
}

/// <summary>A row of the ranking.</summary>
[ProtoContract]
public class ShouChengPlayersInfo
{
    [ProtoMember(1, IsRequired = true)] public int rank;
    [ProtoMember(2, IsRequired = true)] public string nickName = "";
    [ProtoMember(3, IsRequired = true)] public int Guanqia;
    [ProtoMember(4, IsRequired = true)] public string PlayerID = "";
}

/// <summary>A general; the last three are the silver for one, ten and a hundred levels.</summary>
[ProtoContract]
public class ShouChengwujiangInfo
{
    [ProtoMember(1, IsRequired = true)] public string nickName = "";
    [ProtoMember(2, IsRequired = true)] public int Lv;
    [ProtoMember(3, IsRequired = true)] public int ATK;
    [ProtoMember(4, IsRequired = true)] public int HP;
    /// <summary>
    /// Prices for LevelUp 1, 2 and 3 start here in that order: a request with LevelUp 2 is priced
    /// by level10.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public int level1;
    [ProtoMember(6, IsRequired = true)] public int level10;
    [ProtoMember(7, IsRequired = true)] public int level100;
}

/// <summary>LevelUp 1 asks for one level, 2 for ten, 3 for a hundred.</summary>
[ProtoContract]
public class ShouchengLevelData
{
    /// <summary>
    /// The default 0 matches none of the three steps, so it must be set before sending.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int LevelUp;
    [ProtoMember(2, IsRequired = true)] public string wujiangming = "";
}

[ProtoContract]
public class ShouchengPlayerData
{
    [ProtoMember(1, IsRequired = true)] public List<ShouChengwujiangInfo> guanQiaWuJiangList = [];
    [ProtoMember(2, IsRequired = true)] public int sliver;
    [ProtoMember(3, IsRequired = true)] public int guaQia;
    [ProtoMember(4, IsRequired = true)] public string bossName = "";
}

[ProtoContract]
public class XiehcengReq
{
    [ProtoMember(1, IsRequired = true)] public bool isTrue;
}

[ProtoContract]
public class XiehcengResp
{
    [ProtoMember(1, IsRequired = true)] public int silver;
}

[ProtoContract]
public class TiaozhanShouchengData
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
}
