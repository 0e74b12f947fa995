using ProtoBuf;

namespace Banners.Server;

public sealed partial class PlayerState
{
    [ProtoMember(670, IsRequired = true)]
    public DrawState Draws = new();

    [ProtoMember(671, IsRequired = true)]
    public LimitedGeneralState LimitedGeneral = new();

    [ProtoMember(672, IsRequired = true)]
    public RewardGeneralState RewardGeneral = new();
}

[ProtoContract]
public sealed class DrawState : Extensible
{
    /// <summary>From when on the next single draw is free.</summary>
    [ProtoMember(1)]
    public long GoldFreeAt;

    [ProtoMember(2)]
    public long SilverFreeAt;

    /// <summary>How often he has drawn once, and ten times.</summary>
    [ProtoMember(3)]
    public int GoldSingles;

    [ProtoMember(4)]
    public int GoldTens;

    [ProtoMember(5)]
    public int SilverSingles;

    [ProtoMember(6)]
    public int SilverTens;
}

[ProtoContract]
public sealed class LimitedGeneralState : Extensible
{
    /// <summary>The rest means nothing in any other run.</summary>
    [ProtoMember(1)]
    public int Run;

    [ProtoMember(2)]
    public long FreeAt;

    /// <summary>Chests, by the draws that open them.</summary>
    [ProtoMember(3)]
    public List<int> Claimed = [];
}

[ProtoContract]
public sealed class RewardGeneralState : Extensible
{
    /// <summary>The days of the present period on which he has claimed souls; of an earlier one until he claims again.</summary>
    [ProtoMember(1)]
    public List<int> Days = [];
}
