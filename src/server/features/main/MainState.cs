using ProtoBuf;

namespace Banners.Server;

// The main area saves under the tags 300 to 399.
public sealed partial class PlayerState
{
    /// <summary>The day on which each window last opened by itself.</summary>
    [ProtoMember(300)]
    public Dictionary<string, int> WindowsShown = [];

    /// <summary>
    /// The city's entries come to him one after another. Roles that are older than this rule keep the levels of the columns "before",
    /// and so every entry that they had.
    /// </summary>
    [ProtoMember(301)]
    public bool CityGrows;
}
