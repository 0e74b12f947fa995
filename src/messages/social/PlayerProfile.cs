/*
 * Holds what is shown of other players, and the messages for a level-up, a change of name and the
 * choice of a head. VelkPlayerBaseInfo nests one VelkPlayerWuJiangInfo for each general, and the
 * ranking messages embed it in turn. VelkPlayerLevelupInfoExt wraps a level-up together with the
 * player, general and package data that go with it.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>Another player as profiles and rankings show them.</summary>
[ProtoContract]
public class VelkPlayerBaseInfo
{
    [ProtoMember(1, IsRequired = true)] public string playerID = "";
    [ProtoMember(2, IsRequired = true)] public string playerName = "";
    [ProtoMember(3, IsRequired = true)] public string headTexture = "";
    [ProtoMember(4, IsRequired = true)] public int level;
    [ProtoMember(5, IsRequired = true)] public int fight;
    /// <summary>
    /// Protobuf writes nothing for a list without elements. The initializer makes such a list
    /// arrive empty instead of null.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public List<VelkPlayerWuJiangInfo> wuJiangs = [];
    [ProtoMember(7, IsRequired = true)] public int vipLevel;
    [ProtoMember(8, IsRequired = true)] public string armyName = "";
    [ProtoMember(9, IsRequired = true)] public List<VelkWiseSkillData> wiseskillDatas = [];
}

/// <summary>A general of another player.</summary>
[ProtoContract]
public class VelkPlayerWuJiangInfo
{
    [ProtoMember(1, IsRequired = true)] public string wuJiangName = "";
    [ProtoMember(2, IsRequired = true)] public int weaponHandType;
    [ProtoMember(3, IsRequired = true)] public string weaponModelName = "";
    [ProtoMember(4, IsRequired = true)] public string weaponAssistName = "";
    [ProtoMember(5, IsRequired = true)] public int star;
    [ProtoMember(6, IsRequired = true)] public int level;
    [ProtoMember(7, IsRequired = true)] public int breakLevel;
    /// <summary>
    /// This fight and the level above are those of one general; the fields of the same names in
    /// VelkPlayerBaseInfo are those of the player.
    /// </summary>
    [ProtoMember(8, IsRequired = true)] public int fight;
    [ProtoMember(9, IsRequired = true)] public float height;
    [ProtoMember(10, IsRequired = true)] public bool isAwake;
    [ProtoMember(11, IsRequired = true)] public List<GradeInfo> fightGrades = [];
}

/// <summary>
/// The member levels is not marked as required, so its 0 is left out of the bytes. A reader
/// therefore gets 0 both from a sender that did not count and from one that does not know the
/// field.
/// </summary>
[ProtoContract]
public class VelkPlayerLevelUpInfo
{
    [ProtoMember(1, IsRequired = true)] public int level;
    [ProtoMember(2, IsRequired = true)] public int yuanbaoReward;
    [ProtoMember(3, IsRequired = true)] public int powerReward;
    [ProtoMember(4, IsRequired = true)] public int yinbiReward;
    [ProtoMember(5, IsRequired = true)] public List<VelkLevelUpUnlock> unlocks = [];

    /// <summary>How many were gained at once; 0 when nobody has counted them.</summary>
    [ProtoMember(6)] public int levels;
}

/// <summary>
/// Wraps a single id in a message, which leaves room to add members under new numbers without
/// breaking readers of the old form; a plain list of strings could not grow that way.
/// </summary>
[ProtoContract]
public class VelkLevelUpUnlock
{
    [ProtoMember(1, IsRequired = true)] public string unlockId = "";
}

[ProtoContract]
public class VelkPlayerLevelupInfoExt
{
    [ProtoMember(1, IsRequired = true)] public VelkPlayerLevelUpInfo? levelupInfo;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(3, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}

[ProtoContract]
public class VelkChangeNickNameReq
{
    [ProtoMember(1, IsRequired = true)] public string modifiedname = "";
}

[ProtoContract]
public class VelkChangeNicknameResp
{
    /// <summary>
    /// Spelled with a small i, unlike playerInfo in the other answers. Protobuf goes by the number,
    /// but code that looks members up by name has to use this spelling.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkPlayerInfo? playerinfo;
    [ProtoMember(2, IsRequired = true)] public int changenameStatus;
}

/// <summary>
/// The head is picked by the id of a general, whereas VelkPlayerBaseInfo shows it as the name of a
/// texture.
/// </summary>
[ProtoContract]
public class VelkChooseHeadReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiangId = "";
    [ProtoMember(2, IsRequired = true)] public string time = "";
    [ProtoMember(3, IsRequired = true)] public int chatType;
}

[ProtoContract]
public class VelkChatHeadsInfo
{
    [ProtoMember(1, IsRequired = true)] public List<string> wujiangIds = [];
}
