using ProtoBuf;

namespace Banners.Server;

// The social area saves under the tags 1200 to 1299.
public sealed partial class PlayerState
{
    /// <summary>How far each mail has been dealt with, by its number.</summary>
    [ProtoMember(21)]
    public Dictionary<int, int> Mails = [];

    /// <summary>Number of the last news that ran through his marquee.</summary>
    [ProtoMember(1200)]
    public long NewsHeard;

    /// <summary>Mails to everybody whose goods he has taken without reading them.</summary>
    [ProtoMember(1201)]
    public HashSet<int> SealedMails = [];
}
