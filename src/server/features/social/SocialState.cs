using ProtoBuf;

namespace Banners.Server;

// The social area saves under the tags 1200 to 1299.
public sealed partial class PlayerState
{
    /// <summary>How far each mail has been dealt with, by its number.</summary>
    [ProtoMember(21)]
    public Dictionary<int, int> Mails = [];
}
