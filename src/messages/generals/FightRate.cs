/*
 * Carries one general float, the fight rate, as its only field.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class FightRateResp
{
    [ProtoMember(1, IsRequired = true)] public float fightRate;
}
