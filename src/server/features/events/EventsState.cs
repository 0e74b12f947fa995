using ProtoBuf;

namespace Banners.Server;

// The events area saves under the tags 1300 to 1399.
public sealed partial class PlayerState
{
    [ProtoMember(19, IsRequired = true)]
    public SignInState SignIn = new();
}

[ProtoContract]
public sealed class SignInState : Extensible
{
    /// <summary>Year and month that the rest belongs to.</summary>
    [ProtoMember(1)]
    public int Month;

    [ProtoMember(2)]
    public int Days;

    /// <summary>Number of the day that was signed last.</summary>
    [ProtoMember(3)]
    public int Last;

    [ProtoMember(4)]
    public int TotalsTaken;
}
