/*
 * Carries the ways to improve the horse of a general: feeding, breaking through and rolling new
 * aptitudes. Requests name the general and not his horse, and each response has room for the
 * changed general. Feeding and breaking are done in one exchange. A roll takes two, since its
 * result is only an offer until SaveConciseReq keeps it.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkFodder
{
    [ProtoMember(1, IsRequired = true)] public string fodderName = "";
    [ProtoMember(2, IsRequired = true)] public int star;
    [ProtoMember(3, IsRequired = true)] public int count;
}

/// <summary>
/// Has no amount, so feeding in bulk is left to VelkAutoEatFodderReq.
/// </summary>
[ProtoContract]
public class VelkEatFodderReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiang = "";
    [ProtoMember(2, IsRequired = true)] public string fodderName = "";
}

[ProtoContract]
public class VelkEatFodderResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public bool isLevelup;
    [ProtoMember(3, IsRequired = true)] public VelkWuJiang? wuJiang;
    /// <summary>
    /// One entry is enough for the one kind named in the request, while VelkAutoEatFodderResp needs
    /// a list.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public VelkFodder? fodder;
}

/// <summary>
/// Names no fodder, so the receiver chooses what to feed.
/// </summary>
[ProtoContract]
public class VelkAutoEatFodderReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiang = "";
    [ProtoMember(2, IsRequired = true)] public bool isLevelUpMax;
}

[ProtoContract]
public class VelkAutoEatFodderResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public bool isLevelup;
    [ProtoMember(3, IsRequired = true)] public VelkWuJiang? wuJiang;
    [ProtoMember(4, IsRequired = true)] public List<VelkFodder> fodders = [];
}

[ProtoContract]
public class VelkHorseBreakupReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiang = "";
    /// <summary>
    /// Ids and not names, because two horses of one name can differ in star, level and aptitudes.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public List<int> horseIds = [];
}

[ProtoContract]
public class VelkHorseBreakupResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? wuJiang;
    [ProtoMember(3, IsRequired = true)] public List<VelkHorseBase> horses = [];
}

/// <summary>Rolls new aptitudes, which the player then keeps or drops.</summary>
[ProtoContract]
public class VelkHorseConciseReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiang = "";
}

/// <summary>
/// Sends a count and four wanted aptitudes at once, so a series of rolls does not need a request
/// for each.
/// </summary>
[ProtoContract]
public class VelkQuickHorseConciseReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiangName = "";
    [ProtoMember(2, IsRequired = true)] public int expectLife;
    [ProtoMember(3, IsRequired = true)] public int expectPhyhurt;
    [ProtoMember(4, IsRequired = true)] public int expectMaghurt;
    [ProtoMember(5, IsRequired = true)] public int expectCrit;
    [ProtoMember(6, IsRequired = true)] public bool isAutoAwake;
    [ProtoMember(7, IsRequired = true)] public int count;
}

[ProtoContract]
public class VelkHorseConciseResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkPackageItemInfo? item;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public VelkWuJiang? wuJiang;
    /// <summary>
    /// The horse comes beside the general, as a roll is not yet kept at this point.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public VelkHorseDetailPB? horse;
}

/// <summary>
/// Holds no aptitudes, so the server has to remember the roll for this general. Without a roll
/// before it there is nothing to keep.
/// </summary>
[ProtoContract]
public class SaveConciseReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiang = "";
}

[ProtoContract]
public class SaveConciseResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? wuJiang;
}
