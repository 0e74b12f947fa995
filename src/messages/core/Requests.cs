using ProtoBuf;

namespace Banners.Messages;

/// <summary>The request of everything that needs at most one text, and the plain acknowledgement.</summary>
[ProtoContract]
public class ServerAccept
{
    [ProtoMember(1, IsRequired = true)] public string accStr = "";
}

[ProtoContract]
public class ServerAccept2
{
    [ProtoMember(1, IsRequired = true)] public string accStr1 = "";
    [ProtoMember(2, IsRequired = true)] public string accStr2 = "";
}

[ProtoContract]
public class ServerAccept3
{
    [ProtoMember(1, IsRequired = true)] public string accStr1 = "";
    [ProtoMember(2, IsRequired = true)] public string accStr2 = "";
    [ProtoMember(3, IsRequired = true)] public string accStr3 = "";
}

[ProtoContract]
public class ByteRequest
{
    [ProtoMember(1, IsRequired = true)] public byte[] bytes = [];
}

/// <summary>Stands for a request whose body is four zero bytes and no message.</summary>
[ProtoContract]
public class NoPBRequest
{
}
