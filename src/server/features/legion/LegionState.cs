using ProtoBuf;

namespace Banners.Server;

// The legion area saves under the tags 900 to 999.
public sealed partial class PlayerState
{
    /// <summary>0 for a player without a legion.</summary>
    [ProtoMember(900)]
    public int LegionId;
}
