/*
 * Carries three text fields that place a battle, and a block of raw bytes that this contract
 * passes on uninterpreted.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkValidationPB
{
    [ProtoMember(1, IsRequired = true)] public string battledID = "";
    [ProtoMember(2, IsRequired = true)] public string passID = "";
    [ProtoMember(3, IsRequired = true)] public string difficulty = "";
    [ProtoMember(4, IsRequired = true)] public byte[] bytes = [];
}
