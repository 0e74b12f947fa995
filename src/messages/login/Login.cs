/*
 * Takes an account from sign-in or registration to a zone. Both requests carry account, password
 * and device, and UserLoginResponse brings the zones to choose from. VelkLoginZoneRequest then
 * names one, and its reply gives a URL and says whether a nickname is still needed.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class UserLoginRequest
{
    [ProtoMember(1, IsRequired = true)] public string usr = "";
    [ProtoMember(2, IsRequired = true)] public byte[] pwd = [];
    [ProtoMember(3, IsRequired = true)] public string channel = "";
    [ProtoMember(4, IsRequired = true)] public string udid = "";
    [ProtoMember(5, IsRequired = true)] public string imei = "";
    [ProtoMember(6, IsRequired = true)] public string androidid = "";
}

[ProtoContract]
public class RegisterRequest
{
    /// <summary>
    /// Has the number and type of usr in UserLoginRequest, and the five fields after it match too,
    /// so the two requests can't be told apart by their bytes.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string account = "";
    [ProtoMember(2, IsRequired = true)] public byte[] pwd = [];
    [ProtoMember(3, IsRequired = true)] public string channel = "";
    [ProtoMember(4, IsRequired = true)] public string udid = "";
    [ProtoMember(5, IsRequired = true)] public string imei = "";
    [ProtoMember(6, IsRequired = true)] public string androidid = "";
}

[ProtoContract]
public class UserLoginResponse
{
    [ProtoMember(1, IsRequired = true)] public List<ZoneStatus> zones = [];
    [ProtoMember(2, IsRequired = true)] public string playerId = "";
    [ProtoMember(3, IsRequired = true)] public string ip = "";
    [ProtoMember(4, IsRequired = true)] public string lastZone = "";
}

[ProtoContract]
public class VelkLoginZoneRequest
{
    [ProtoMember(1, IsRequired = true)] public string zone = "";
}

[ProtoContract]
public class VelkLoginZoneResponse
{
    /// <summary>
    /// True leads on to VelkSetNicknameRequest before the player can go further.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public bool needNickName;
    [ProtoMember(2, IsRequired = true)] public string url = "";
}
