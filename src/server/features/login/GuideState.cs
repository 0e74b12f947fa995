using ProtoBuf;

namespace Banners.Server;

/// <summary>How far an account has come with the guides of a zone.</summary>
[ProtoContract]
public sealed class GuideState : Extensible
{
    [ProtoMember(1)]
    public HashSet<int> Finished = [];

    /// <summary>As guide and step.</summary>
    [ProtoMember(2)]
    public HashSet<string> Steps = [];

    [ProtoMember(3)]
    public HashSet<string> Rewarded = [];

    public static string Step(int guide, int step) => $"{guide}_{step}";
}
