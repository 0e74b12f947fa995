using ProtoBuf;

namespace Banners.Messages;

/// <summary>Wraps the replies of the game's features and carries along the task progress that changed.</summary>
[ProtoContract]
public class VelkObjPackage<T>
{
    [ProtoMember(1, IsRequired = true)] public T? obj;
    [ProtoMember(2, IsRequired = true)] public List<VelkTaskContent> taskContents = [];
    [ProtoMember(3, IsRequired = true)] public bool finishTask;
}
