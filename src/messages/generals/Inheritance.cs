/*
 * Carries an inheritance between two generals: the request names the left and the right one, and
 * the reply can return both in full.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class WuJiangInheritReq
{
    [ProtoMember(1, IsRequired = true)] public string leftWuJiangName = "";
    [ProtoMember(2, IsRequired = true)] public string rightWuJiangName = "";
}

[ProtoContract]
public class WuJiangInheritResp
{
    /// <summary>
    /// Null if not filled, as are rightWuJiang and itemInfo, so check success and then the objects
    /// themselves before using them.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkWuJiang? leftWuJiang;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? rightWuJiang;
    [ProtoMember(3, IsRequired = true)] public bool success;
    [ProtoMember(4, IsRequired = true)] public VelkPackageItemInfo? itemInfo;
    [ProtoMember(5, IsRequired = true)] public List<ExclusiveWeapon> exclusiveWeaponsInfo = [];
}
