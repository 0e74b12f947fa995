/*
 * Carries orders and their answers, as protobuf records, for several ways of paying; each request
 * class is followed by the class that answers it. The records hold data alone and check nothing.
 * On the wire a member is known by its number, not its name, so a field can be renamed, but a
 * changed or reused number makes the two ends misread each other. IsRequired has protobuf-net
 * write a number or bool even at its default, so false and 0 are sent too.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class ABOrderReq
{
    [ProtoMember(1, IsRequired = true)] public string pid = "";
    [ProtoMember(2, IsRequired = true)] public string order = "";
}

[ProtoContract]
public class ABOrderResp
{
    [ProtoMember(1, IsRequired = true)] public string url = "";
    [ProtoMember(2, IsRequired = true)] public bool success;
}

[ProtoContract]
public class checkUnionPayTNReq
{
    [ProtoMember(1, IsRequired = true)] public string productId = "";
    [ProtoMember(2, IsRequired = true)] public string orderId = "";
    [ProtoMember(3, IsRequired = true)] public string orderDesc = "";
}

[ProtoContract]
public class checkUnionPayTNResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public string tn = "";
}

/// <summary>
/// Here order is 1 and pid is 2, the reverse of ABOrderReq. Both are strings, so a mix-up of the
/// numbers would swap them without an error.
/// </summary>
[ProtoContract]
public class BFBOrderReq
{
    [ProtoMember(1, IsRequired = true)] public string order = "";
    [ProtoMember(2, IsRequired = true)] public string pid = "";
    [ProtoMember(3, IsRequired = true)] public string payType = "";
    [ProtoMember(4, IsRequired = true)] public string deviceID = "";
    [ProtoMember(5, IsRequired = true)] public string desp = "";
}

/// <summary>Success is the text "0".</summary>
[ProtoContract]
public class BFBOrderResp
{
    /// <summary>
    /// Text, where ABOrderResp has a bool. It starts empty, so a reply doesn't read as a success
    /// until "0" is set.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string success = "";
    [ProtoMember(2, IsRequired = true)] public string url = "";
    [ProtoMember(3, IsRequired = true)] public string pid = "";
}

[ProtoContract]
public class WCOrderReq
{
    [ProtoMember(1, IsRequired = true)] public string pid = "";
    [ProtoMember(2, IsRequired = true)] public string sid = "";
    [ProtoMember(3, IsRequired = true)] public string cid = "";
    [ProtoMember(4, IsRequired = true)] public string uid = "";
    [ProtoMember(5, IsRequired = true)] public string pn = "";
    /// <summary>
    /// Single precision holds a value such as 0.1 only approximately, so compare with a tolerance.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public float pr;
}

[ProtoContract]
public class WCOrderResp
{
    /// <summary>
    /// An untouched reply sends 0 here, so set it wherever another code is meant.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int retcode;
    [ProtoMember(2, IsRequired = true)] public string timestamp = "";
    [ProtoMember(3, IsRequired = true)] public string partnerid = "";
    [ProtoMember(4, IsRequired = true)] public string prepayid = "";
    [ProtoMember(5, IsRequired = true)] public string noncestr = "";
    [ProtoMember(6, IsRequired = true)] public string wpackage = "";
    [ProtoMember(7, IsRequired = true)] public string sign = "";
}

[ProtoContract]
public class APOrderReq
{
    [ProtoMember(1, IsRequired = true)] public string pid = "";
    [ProtoMember(2, IsRequired = true)] public string order = "";
    [ProtoMember(3, IsRequired = true)] public string pName = "";
    [ProtoMember(4, IsRequired = true)] public string desp = "";
}

[ProtoContract]
public class APOrderResp
{
    [ProtoMember(1, IsRequired = true)] public bool isSuccess;
    [ProtoMember(2, IsRequired = true)] public string order = "";
}
