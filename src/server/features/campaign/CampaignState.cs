using ProtoBuf;

namespace Banners.Server;

// The campaign area saves under the tags 500 to 599.
public sealed partial class PlayerState
{
    [ProtoMember(16, IsRequired = true)]
    public CampaignState Campaign = new();
}

[ProtoContract]
public sealed class CampaignState : Extensible
{
    /// <summary>By stage key, for every stage of any mode that has been won.</summary>
    [ProtoMember(1)]
    public Dictionary<string, StageState> Stages = [];

    /// <summary>Star boxes taken, as chapter and number of stars.</summary>
    [ProtoMember(2)]
    public HashSet<string> Boxes = [];

    /// <summary>Chapters whose reward has been taken.</summary>
    [ProtoMember(3)]
    public HashSet<int> Rewards = [];

    /// <summary>Rewards for coming so far in a difficulty that have been taken, by their stage.</summary>
    [ProtoMember(4)]
    public HashSet<int> PassRewards = [];
}

[ProtoContract, ProtoReserved(2, 3, "fights of a day")]
public sealed class StageState : Extensible
{
    [ProtoMember(1)]
    public int Stars;
}
