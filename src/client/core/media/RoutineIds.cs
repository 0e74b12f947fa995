namespace Banners.Client;

/// <summary>Numbers under which a fighter runs what it does. Each layer of its class goes on where the one below ends.</summary>
public class RoutineId_CB
{
    public const int WaitFor = 1;
    public const int End_CB = 2;
}

public class RoutineId_AB : RoutineId_CB
{
    public const int End_AB = 3;
}

public sealed class RoutineId_Soldier : RoutineId_AB
{
    public const int StartNormal = 4;
    public const int Idle = 4;
    public const int Attack = 5;
    public const int Dead = 6;
    public const int Crowd = 7;
    public const int Move = 8;
    public const int AutoRevive = 9;
    public const int EndNormal = 9;

    /// <summary>A unit's first skill; the others follow.</summary>
    public const int Skill = 10;
    public const int PassiveSkill = 30;
}

public sealed class RoutineId_Door : RoutineId_AB
{
    public const int Idle = 4;
}
