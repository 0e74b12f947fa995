/*
 * Defines the protobuf messages for fight souls: items with a type, a star and a level that sit in
 * a general's slots or in the bag. Requests name the general and, unless they act on all slots,
 * the slot position; feeding uses either chosen soul ids or experience souls picked by star.
 * Responses return the general with a success flag and report the souls either as a list of items
 * or as ids removed and items added. A client has to apply each form differently to keep its bag
 * correct.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>The five elements; experience souls are only food for the others.</summary>
public static class FightSoulType
{
    public const int FightSoulType_None = 0;
    public const int FightSoulType_Jin = 1;
    public const int FightSoulType_Mu = 2;
    public const int FightSoulType_Shui = 3;
    public const int FightSoulType_Huo = 4;
    public const int FightSoulType_Tu = 5;
    public const int FightSoulType_Exp = 6;
}

/// <summary>
/// Stars start at 1, so a star of 0 is an unset value and matches no colour.
/// </summary>
public static class FightSoulStar
{
    public const int FightSoulStar_White = 1;
    public const int FightSoulStar_Green = 2;
    public const int FightSoulStar_Blue = 3;
    public const int FightSoulStar_Purple = 4;
    public const int FightSoulStar_Orange = 5;
}

/// <summary>A soul in the bag or in a slot.</summary>
[ProtoContract]
public class FightSoulItem
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public int type;
    [ProtoMember(3, IsRequired = true)] public int star;
    [ProtoMember(4, IsRequired = true)] public int level;
    /// <summary>
    /// Experience of the soul as a whole; the progress towards the next level is held by the slot,
    /// in curExp and needExp of FightSoul.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public int totalExp;
    [ProtoMember(6, IsRequired = true)] public float addVal;
    [ProtoMember(7, IsRequired = true)] public int count;
}

/// <summary>A slot of a general with its soul.</summary>
[ProtoContract, MergeInPlace]
public class FightSoul
{
    [ProtoMember(1, IsRequired = true)] public int pos;
    /// <summary>
    /// Created with the slot, so it is not null when no soul was sent. Such a soul has type 0,
    /// which is FightSoulType_None; test that rather than null to find an empty slot.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public FightSoulItem soulItem = new();
    [ProtoMember(3, IsRequired = true)] public int needExp;
    [ProtoMember(4, IsRequired = true)] public int curExp;
    [ProtoMember(5, IsRequired = true)] public float addVal;
}

[ProtoContract]
public class VelkEquipFightSoulReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiang = "";
    [ProtoMember(2, IsRequired = true)] public int pos;
    /// <summary>
    /// The id of a soul, as in FightSoulItem.id, not its type.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int soulId;
}

[ProtoContract]
public class VelkUnloadFightSoulReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiang = "";
    [ProtoMember(2, IsRequired = true)] public int pos;
}

/// <summary>Answers putting on and taking off with the whole bag of souls.</summary>
[ProtoContract]
public class VelkEquipFightSoulResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? wuJiang;
    [ProtoMember(3, IsRequired = true)] public List<FightSoulItem> soulItems = [];
}

/// <summary>Fills every open slot with the best souls.</summary>
[ProtoContract]
public class VelkEquipFightSoulOneReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiang = "";
}

/// <summary>
/// Reports a change rather than the whole bag, so it must be merged into the client's list. With
/// souls 1, 2 and 3 in the bag, removed id 2 and added item 9 leave 1, 3 and 9; replacing the bag
/// with addedSoulItems would lose 1 and 3.
/// </summary>
[ProtoContract]
public class VelkEquipFightSoulOneResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? wuJiang;
    [ProtoMember(3, IsRequired = true)] public List<int> removedSoulIds = [];
    [ProtoMember(4, IsRequired = true)] public List<FightSoulItem> addedSoulItems = [];
}

/// <summary>Takes every soul off.</summary>
[ProtoContract]
public class VelkUnloadFightSoulOneReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiang = "";
}

/// <summary>
/// Has the same fields and numbers as VelkEquipFightSoulResp, so a change to one layout should be
/// weighed for the other.
/// </summary>
[ProtoContract]
public class VelkUnloadFightSoulOneResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? wuJiang;
    [ProtoMember(3, IsRequired = true)] public List<FightSoulItem> soulItems = [];
}

[ProtoContract]
public class VelkEatFightSoulReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiang = "";
    [ProtoMember(2, IsRequired = true)] public int pos;
    /// <summary>
    /// Ids of the souls to be consumed. An empty list sends nothing and arrives as an empty list,
    /// not null.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public List<int> eatSoulIds = [];
}

/// <summary>
/// Here wuJiang is field 1 and success field 2, the reverse of the responses for putting souls on
/// and off. The feeding responses below keep this order, so do not copy field numbers between the
/// two groups.
/// </summary>
[ProtoContract]
public class VelkEatFightSoulResp
{
    [ProtoMember(1, IsRequired = true)] public VelkWuJiang? wuJiang;
    [ProtoMember(2, IsRequired = true)] public bool success;
    [ProtoMember(3, IsRequired = true)] public bool isLevelup;
    [ProtoMember(4, IsRequired = true)] public List<int> removedSoulIds = [];
}

[ProtoContract]
public class VelkEatFightSoulExpReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiang = "";
    [ProtoMember(2, IsRequired = true)] public int pos;
    /// <summary>
    /// Experience souls are chosen by star, not by id, so the values of FightSoulStar apply: 3 asks
    /// for blue ones.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int star;
}

[ProtoContract]
public class VelkEatFightSoulExpResp
{
    [ProtoMember(1, IsRequired = true)] public VelkWuJiang? wuJiang;
    [ProtoMember(2, IsRequired = true)] public bool success;
    [ProtoMember(3, IsRequired = true)] public bool isLevelup;
    /// <summary>
    /// One item is enough because the request names one star; the automatic variant names none and
    /// so answers with a list.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public FightSoulItem? item;
}

/// <summary>
/// Sends no star and no ids, which leaves the choice of experience souls to the receiver.
/// </summary>
[ProtoContract]
public class VelkAutoEatFightSoulExpReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiang = "";
    [ProtoMember(2, IsRequired = true)] public int pos;
}

[ProtoContract]
public class VelkAutoEatFightSoulExpResp
{
    [ProtoMember(1, IsRequired = true)] public VelkWuJiang? wuJiang;
    [ProtoMember(2, IsRequired = true)] public bool success;
    [ProtoMember(3, IsRequired = true)] public bool isLevelup;
    [ProtoMember(4, IsRequired = true)] public List<FightSoulItem> items = [];
}

[ProtoContract]
public class TestFightSoulResp
{
    [ProtoMember(1, IsRequired = true)] public List<FightSoulItem> items = [];
}
