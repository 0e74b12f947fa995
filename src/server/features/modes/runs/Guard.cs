/*
 * Describes the defenders of a place and turns them into a side for battle. Draw borrows the teams
 * of rivals, while Keeper makes a team from the tables; both store the result as a Guard. Fighters
 * later builds the side and scales it to the stored Power, so a place stays as hard as it was set,
 * however its lender has changed since.
 */
using Banners.Messages;
using ProtoBuf;

namespace Banners.Server;

/// <summary>A team that holds a floor of the tower or a gate of the maze, made as strong as its place asks.</summary>
[ProtoContract]
public sealed class Guard : Extensible
{
    /// <summary>So many rivals of about the right power take turns.</summary>
    private const int Candidates = 12;

    /// <summary>Of the rival who lends it; empty for a place's own keeper.</summary>
    [ProtoMember(1)]
    public string Id = "";

    [ProtoMember(2)]
    public string NickName = "";

    [ProtoMember(3)]
    public string Head = "";

    /// <summary>
    /// The strength that the place asks for, not the lender's own.
    /// </summary>
    [ProtoMember(4)]
    public int Power;

    /// <summary>
    /// For a borrowed team this is its state when drawn. Fighters takes the rival's present
    /// formation and falls back on these names only if he cannot be found.
    /// </summary>
    [ProtoMember(5)]
    public List<GuardGeneral> Generals = [];

    [ProtoMember(6)]
    public List<VelkWiseSkillData> WiseSkills = [];

    /// <summary>A different rival for each of the powers.</summary>
    public static List<Guard> Draw(Call c, IEnumerable<int> powers)
    {
        // Shrinks with each draw, which keeps the rivals different.
        var free = Rivals.All(c);
        var guards = new List<Guard>();
        foreach (int power in powers)
        {
            // Picks one of the twelve nearest in power. Twelve must still be free at each draw, so
            // 15 powers need at least 26 rivals.
            var drawn = free.OrderBy(rival => Math.Abs(rival.Power - power)).ElementAt(c.Random.Next(Candidates));
            free.Remove(drawn);
            guards.Add(Of(c.Other(drawn.Id)!, power));
        }
        return guards;
    }

    private static Guard Of(Call rival, int power)
    {
        var team = rival.BattleFormation();
        return new()
        {
            Id = rival.Player.Id,
            NickName = rival.Player.NickName,
            Head = rival.Player.Head,
            Power = power,
            Generals = team.Generals.ConvertAll(name => GuardGeneral.Of(rival.Player.General(name)!)),
            WiseSkills = team.WiseSkills.ConvertAll(rival.WiseSkill),
        };
    }

    /// <summary>
    /// Leaves Id empty, by which Fighters knows a keeper. The list needs at least one general,
    /// whose name also serves as the head.
    /// </summary>
    public static Guard Keeper(Call c, string name, List<Goods> generals, int level) =>
        new()
        {
            NickName = name,
            Head = generals[0].Name,
            Power = c.Rules.Level(level).Par,
            Generals = generals.ConvertAll(general => new GuardGeneral
            {
                Name = general.Name,
                Level = level,
                Star = c.Rules.Data["actor"][general.Name].Int("initialstar"),
            }),
        };

    public Side Fighters(Call c)
    {
        if (Id != "" && c.Other(Id) is { } rival)
            return AtPower(Side.Of(rival, rival.BattleFormation()), rival.FightPower());
        int level = Generals[0].Level;
        // A keeper's Power is the par of this same level, so his factor is 1. A borrowed guard
        // whose rival is gone is scaled from that par to his stored Power.
        return AtPower(Side.Army(c, level, Generals.Select(general => new Goods(general.Name, 1))), c.Rules.Level(level).Par);
    }

    /// <summary>
    /// A Power of 12000 over an own power of 8000 gives 1.5 for life and attack alike. The double
    /// keeps the division from being cut to a whole number.
    /// </summary>
    private Side AtPower(Side side, double ownPower) => side.Scale(Power / ownPower, Power / ownPower);
}

[ProtoContract]
public sealed class GuardGeneral : Extensible
{
    [ProtoMember(1)]
    public string Name = "";

    [ProtoMember(2)]
    public int Star;

    [ProtoMember(3)]
    public int Level;

    /// <summary>
    /// Stays 0 for a keeper's generals.
    /// </summary>
    [ProtoMember(4)]
    public int BreakLevel;

    /// <summary>
    /// Copies the values, so later training of the general does not change the stored guard.
    /// </summary>
    public static GuardGeneral Of(GeneralState general) =>
        new()
        {
            Name = general.Name,
            Star = general.Star,
            Level = general.Level,
            BreakLevel = general.BreakLevel,
        };
}
