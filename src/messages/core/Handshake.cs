/*
 * Opens a session. LoginRequest names the device and its channel and brings random bytes and an
 * encoded block; LoginResponse answers with the session id, random bytes of its own and the
 * settings of the start screen. LoginRequestEncode is a message by itself, serialized apart from
 * the request. These classes only fix the form: encrypting and checking is up to their callers.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class LoginRequest
{
    [ProtoMember(1, IsRequired = true)] public string uniqueIdentifier = "";
    [ProtoMember(2, IsRequired = true)] public byte[] randomBytes = [];
    /// <summary>
    /// To the serializer this is a plain run of bytes whose length and content it does not check;
    /// decoding it is a separate step.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public byte[] encodeBytes = [];
    [ProtoMember(4, IsRequired = true)] public string channel = "";
    [ProtoMember(5, IsRequired = true)] public string subChannel = "";
    [ProtoMember(6, IsRequired = true)] public string platform = "";
    [ProtoMember(7, IsRequired = true)] public string idfa = "";
    [ProtoMember(8, IsRequired = true)] public string androidid = "";
}

/// <summary>The part of the handshake that travels under the certificate: the new session key.</summary>
[ProtoContract]
public class LoginRequestEncode
{
    [ProtoMember(1, IsRequired = true)] public byte[] certificate = [];
    [ProtoMember(2, IsRequired = true)] public byte[] randomBytes = [];
}

[ProtoContract]
public class LoginResponse
{
    [ProtoMember(1, IsRequired = true)] public string sessionId = "";
    [ProtoMember(2, IsRequired = true)] public byte[] randomBytes = [];
    /// <summary>
    /// Stays null when the reply leaves it out, unlike the text and the bytes above.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public ConnectServer? config;
}

/// <summary>What the server tells the start screen.</summary>
[ProtoContract]
public class ConnectServer
{
    [ProtoMember(1, IsRequired = true)] public string notice = "";
    [ProtoMember(2, IsRequired = true)] public string activity = "";
    [ProtoMember(3, IsRequired = true)] public bool isTest;
    [ProtoMember(4, IsRequired = true)] public bool hideChannel;
    [ProtoMember(5, IsRequired = true)] public bool hasPrologue;

    /// <summary>0 leaves the configured one.</summary>
    [ProtoMember(6)] public int chatPort;
}
