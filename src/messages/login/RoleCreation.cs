/*
 * Carries what is needed to create a role in a zone: entering the creation, the generals on offer
 * with their weapons and height, and the nickname. The nickname request repeats channel and
 * device, and its reply says whether the name was already in use.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkEnterCreateRoleReq
{
    [ProtoMember(1, IsRequired = true)] public string channel = "";
    [ProtoMember(2, IsRequired = true)] public string zone = "";
}

[ProtoContract]
public class VelkSetNicknameRequest
{
    [ProtoMember(1, IsRequired = true)] public string nickname = "";
    [ProtoMember(2, IsRequired = true)] public string channel = "";
    /// <summary>
    /// The C# name isn't sent, just the number 3, so the underscore here and subChannel in the
    /// login messages make no difference to the data.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public string sub_channel = "";
    [ProtoMember(4, IsRequired = true)] public string plat = "";
    [ProtoMember(5, IsRequired = true)] public string udid = "";
    [ProtoMember(6, IsRequired = true)] public string imei = "";
    [ProtoMember(7, IsRequired = true)] public string androidid = "";
}

[ProtoContract]
public class VelkSetNicknameResponse
{
    /// <summary>
    /// Starts as false, so a reply that lacks the field reads as a name that is still free.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public bool nicknameUsed;
    [ProtoMember(2, IsRequired = true)] public string regTime = "";
}

/// <summary>The generals that a new player may choose from.</summary>
[ProtoContract]
public class FirstWuJiangList
{
    [ProtoMember(1, IsRequired = true)] public List<WujiangInfo> wujiangs = [];
    [ProtoMember(2, IsRequired = true)] public string nickName = "";
}

[ProtoContract]
public class WujiangInfo
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public int weaponHandType;
    [ProtoMember(3, IsRequired = true)] public string weaponName = "";
    [ProtoMember(4, IsRequired = true)] public string assistWeaponName = "";
    [ProtoMember(5, IsRequired = true)] public float height;
}
