using ProtoBuf;

namespace Banners.Server;

/// <summary>
/// What is kept of a player: causes, never results. Fight power, prices and remaining times are worked out when they are asked for.
/// Tags stay for good, so that older saves load; each feature takes a record of its own.
/// </summary>
[ProtoContract]
public sealed class PlayerState
{
    [ProtoMember(1)] public string Id = "";
    [ProtoMember(2)] public string NickName = "";
    /// <summary>Milliseconds since 1970, like every moment below.</summary>
    [ProtoMember(3)] public long Created;
    /// <summary>Number of the last day on which the player was seen.</summary>
    [ProtoMember(4)] public int Day;

    [ProtoMember(5, IsRequired = true)] public int Level = 1;
    [ProtoMember(6)] public int Exp;
    /// <summary>Name of the general whose head stands for the player.</summary>
    [ProtoMember(7)] public string Head = "";
    [ProtoMember(8)] public int Renames;

    [ProtoMember(9, IsRequired = true)] public Refilling Stamina = new();
    [ProtoMember(10, IsRequired = true)] public Refilling SkillPoints = new();
    /// <summary>Everything that is counted: currencies and bag, souls and tokens of generals.</summary>
    [ProtoMember(11)] public Dictionary<string, long> Goods = [];
    [ProtoMember(12)] public List<GeneralState> Generals = [];
    [ProtoMember(13)] public List<string> Formation = [];
    [ProtoMember(14)] public List<string> FormationWiseSkills = [];
    /// <summary>Levels reached that the client has not announced yet.</summary>
    [ProtoMember(15)] public LevelUps? LevelUps;
    [ProtoMember(16, IsRequired = true)] public CampaignState Campaign = new();
    [ProtoMember(17)] public PendingBattle? Battle;
    /// <summary>The activated skills of the strategist.</summary>
    [ProtoMember(18)] public Dictionary<string, Grown> WiseSkills = [];
    [ProtoMember(19, IsRequired = true)] public SignInState SignIn = new();
    [ProtoMember(20, IsRequired = true)] public ShopState Shop = new();
    /// <summary>How far each mail has been dealt with, by its number.</summary>
    [ProtoMember(21)] public Dictionary<int, int> Mails = [];
    [ProtoMember(22)] public Dictionary<string, StorePage> Stores = [];

    [ProtoMember(23, IsRequired = true)] public StableState Stable = new();

    public GeneralState? General(string name) => Generals.Find(g => g.Name == name);
}

/// <summary>A number that grows by itself up to a limit.</summary>
[ProtoContract]
public sealed class Refilling
{
    [ProtoMember(1)] public int Count;
    /// <summary>When the present step began.</summary>
    [ProtoMember(2)] public long Since;

    public int At(long now, int limit, long step)
    {
        if (Count >= limit)
        {
            Since = now;
            return Count;
        }
        long steps = Math.Min(Math.Max(0, now - Since) / step, limit - Count);
        Count += (int)steps;
        Since = Count >= limit ? now : Since + steps * step;
        return Count;
    }
}

[ProtoContract]
public sealed class GeneralState
{
    [ProtoMember(1)] public string Name = "";
    [ProtoMember(2, IsRequired = true)] public int Star = 1;
    [ProtoMember(3, IsRequired = true)] public int Level = 1;
    [ProtoMember(4)] public int Exp;
    /// <summary>Weapon, armour and accessory.</summary>
    [ProtoMember(5)] public List<Grown> Equipment = [];
    /// <summary>The active skill and the two passive ones.</summary>
    [ProtoMember(6)] public List<Grown> Skills = [];
    [ProtoMember(7)] public int KillRank;
    [ProtoMember(8)] public int Kills;

    /// <summary>A general stands as high as the lowest of the three pieces.</summary>
    public int BreakLevel => Equipment.Count == 0 ? 0 : Equipment.Min(e => e.BreakLevel);
}

/// <summary>A piece of equipment or a skill.</summary>
[ProtoContract]
public sealed class Grown
{
    [ProtoMember(1, IsRequired = true)] public int Level = 1;
    [ProtoMember(2)] public int BreakLevel;
}

[ProtoContract]
public sealed class LevelUps
{
    [ProtoMember(1)] public int Gold;
    [ProtoMember(2)] public int Silver;
    [ProtoMember(3)] public int Stamina;
    [ProtoMember(4)] public List<string> Unlocks = [];
}

[ProtoContract]
public sealed class CampaignState
{
    /// <summary>By stage key, for every stage that has been won.</summary>
    [ProtoMember(1)] public Dictionary<string, StageState> Stages = [];
    /// <summary>Star boxes taken, as chapter and number of stars.</summary>
    [ProtoMember(2)] public HashSet<string> Boxes = [];
    /// <summary>Chapters whose reward has been taken.</summary>
    [ProtoMember(3)] public HashSet<int> Rewards = [];
}

[ProtoContract]
public sealed class StageState
{
    [ProtoMember(1)] public int Stars;
    [ProtoMember(2)] public int FoughtToday;
    [ProtoMember(3)] public int BoughtToday;
}

/// <summary>The fight that a player is in. It costs nothing until its end is reported.</summary>
[ProtoContract]
public sealed class PendingBattle
{
    /// <summary>Name of the request that started it, and what it fights for.</summary>
    [ProtoMember(1)] public string Kind = "";
    [ProtoMember(2)] public string Target = "";
    [ProtoMember(3)] public long Started;
    [ProtoMember(4)] public List<string> Team = [];
    [ProtoMember(5)] public int Enemies;
    /// <summary>A told battle brings fighters of its own on both sides.</summary>
    [ProtoMember(6)] public int Story;
}
