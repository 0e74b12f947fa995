using ProtoBuf;

namespace Banners.Server;

// The tasks area saves under the tags 1400 to 1499.
public sealed partial class PlayerState
{
    [ProtoMember(1400, IsRequired = true)]
    public TaskDay TaskDay = new();

    /// <summary>For each main task, how many of its goals have been claimed.</summary>
    [ProtoMember(1401)]
    public Dictionary<string, int> MainTasks = [];
}

/// <summary>What has been claimed today.</summary>
[ProtoContract]
public sealed class TaskDay : Extensible
{
    [ProtoMember(1)]
    public HashSet<string> Tasks = [];

    [ProtoMember(2)]
    public HashSet<string> Boxes = [];
}
