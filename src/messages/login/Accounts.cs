/*
 * Holds the messages for logging in as a guest, through the publisher or with a token, and for
 * binding a guest to an account or changing a password. The guest's reply wraps the
 * UserLoginResponse of an ordinary login, whose zones are the ZoneStatus entries defined here.
 * IsRequired makes protobuf-net write a field even at its default value; it doesn't make the
 * reader reject a message that lacks it, and then the initial value stays.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>Login as a guest, bound to the device.</summary>
[ProtoContract]
public class VelkAnonLoginReq
{
    /// <summary>
    /// The message has no account or password, so the guest has to be found by these device ids.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string udid = "";
    [ProtoMember(2, IsRequired = true)] public string channel = "";
    [ProtoMember(3, IsRequired = true)] public string imei = "";
    [ProtoMember(4, IsRequired = true)] public string androidid = "";
}

/// <summary>Names the account when the device's guest has been bound to one.</summary>
[ProtoContract]
public class VelkAnonLoginResp
{
    /// <summary>
    /// Null when the server sends no login result, so test it before reading the zones.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public UserLoginResponse? resp;
    [ProtoMember(2, IsRequired = true)] public string userId = "";
    [ProtoMember(3, IsRequired = true)] public byte[] pwd = [];
    [ProtoMember(4, IsRequired = true)] public bool isAnnoLogin;
}

/// <summary>Login through the publisher.</summary>
[ProtoContract]
public class VelkGenLoginReq
{
    /// <summary>
    /// The publisher's login travels as one string; there is no field here for a user id or a
    /// token.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string msg = "";
    [ProtoMember(2, IsRequired = true)] public string udid = "";
    [ProtoMember(3, IsRequired = true)] public string channel = "";
    [ProtoMember(4, IsRequired = true)] public string subChannel = "";
    [ProtoMember(5, IsRequired = true)] public string platform = "";
    [ProtoMember(6, IsRequired = true)] public string imei = "";
    [ProtoMember(7, IsRequired = true)] public string androidid = "";
}

[ProtoContract]
public class VelkQ8LoginRequest
{
    [ProtoMember(1, IsRequired = true)] public string token = "";
    [ProtoMember(2, IsRequired = true)] public string udid = "";
    [ProtoMember(3, IsRequired = true)] public string channel = "";
    [ProtoMember(4, IsRequired = true)] public string subChannel = "";
    [ProtoMember(5, IsRequired = true)] public string platform = "";
}

[ProtoContract]
public class VelkGamePellocLoginRequest
{
    [ProtoMember(1, IsRequired = true)] public string uid = "";
    [ProtoMember(2, IsRequired = true)] public string token = "";
    [ProtoMember(3, IsRequired = true)] public string platform = "";
    [ProtoMember(4, IsRequired = true)] public string udid = "";
}

/// <summary>
/// Has the same four field numbers and types as VelkGamePellocLoginRequest. The bytes carry no type
/// name, so the reader has to know beforehand which of the two classes it gets.
/// </summary>
[ProtoContract]
public class VelkGameWvLoginReq
{
    [ProtoMember(1, IsRequired = true)] public string uid = "";
    [ProtoMember(2, IsRequired = true)] public string token = "";
    [ProtoMember(3, IsRequired = true)] public string platform = "";
    [ProtoMember(4, IsRequired = true)] public string udid = "";
}

[ProtoContract]
public class VelkOZZLoginReq
{
    [ProtoMember(1, IsRequired = true)] public string userId = "";
    [ProtoMember(2, IsRequired = true)] public string token = "";
    /// <summary>
    /// Sent as text, so both ends must agree on its format.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public string loginTime = "";
}

/// <summary>A zone of the login reply; the name is its id on the server, nickName the player's role there.</summary>
[ProtoContract]
public class ZoneStatus
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public string chName = "";
    [ProtoMember(3, IsRequired = true)] public int status;
    [ProtoMember(4, IsRequired = true)] public int zoneId;
    [ProtoMember(5, IsRequired = true)] public string nickName = "";
}

/// <summary>Turns the guest into a named account.</summary>
[ProtoContract]
public class VelkBindUserReq
{
    /// <summary>
    /// Names the account to be; no field says which guest is meant, so the server has to know him
    /// from the login before.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string user = "";
    [ProtoMember(2, IsRequired = true)] public byte[] pwd = [];
}

[ProtoContract]
public class VelkBindUserResp
{
    /// <summary>
    /// A number, where VelkChangePasswordResp has a bool, so it can tell more than two outcomes
    /// apart.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int status;
}

[ProtoContract]
public class VelkChangePasswordReq
{
    [ProtoMember(1, IsRequired = true)] public string userName = "";
    [ProtoMember(2, IsRequired = true)] public byte[] oldPassword = [];
    [ProtoMember(3, IsRequired = true)] public byte[] changePassword = [];
}

[ProtoContract]
public class VelkChangePasswordResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
}
