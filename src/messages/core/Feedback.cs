/*
 * Sends a player's report as four texts and returns one flag; the texts start empty, so an
 * unfilled one is not null.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class UpdateBugReq
{
    [ProtoMember(1, IsRequired = true)] public string title = "";
    [ProtoMember(2, IsRequired = true)] public string text = "";
    [ProtoMember(3, IsRequired = true)] public string playerId = "";
    [ProtoMember(4, IsRequired = true)] public string nickName = "";
}

[ProtoContract]
public class UpdateBugRes
{
    [ProtoMember(1, IsRequired = true)] public bool result;
}
