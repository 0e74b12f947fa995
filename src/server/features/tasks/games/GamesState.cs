using ProtoBuf;

namespace Banners.Server;

public sealed partial class PlayerState
{
    [ProtoMember(1351, IsRequired = true)]
    public RouletteState Roulette = new();

    [ProtoMember(1352, IsRequired = true)]
    public DiceState Dice = new();
}

[ProtoContract]
public sealed class RouletteState : Extensible
{
    /// <summary>The run that the rest belongs to.</summary>
    [ProtoMember(1)]
    public int Run;

    [ProtoMember(2)]
    public long FreeAt;

    /// <summary>How many wheels he has had. The prizes on the present one follow from it.</summary>
    [ProtoMember(3)]
    public int Wheels;

    [ProtoMember(4)]
    public long NextWheelAt;
}

[ProtoContract]
public sealed class DiceState : Extensible
{
    /// <summary>The run that the rest belongs to.</summary>
    [ProtoMember(1)]
    public int Run;

    [ProtoMember(2)]
    public int Steps;

    [ProtoMember(3)]
    public int Sixes;

    [ProtoMember(4)]
    public int LapsTaken;
}
