using Banners.Messages;
using ProtoBuf;

namespace Banners.Server;

/// <summary>A chain of duels: the loser of one brings on his next team, and the winner's survivors fight on as they are.</summary>
[ProtoContract]
public sealed class CrossMatch : Extensible
{
    public const string Kind = "startCrossPvpBattle";
    private const string Field = "scene_palace";

    [ProtoMember(1)]
    public string Opponent = "";

    [ProtoMember(2)]
    public bool IsRevenge;

    [ProtoMember(3, IsRequired = true)]
    public MatchSide Own = new();

    [ProtoMember(4, IsRequired = true)]
    public MatchSide Enemy = new();

    public bool IsDecidedBy(BattleOutcome duel) => (duel.Won ? Enemy : Own).IsAtItsLast;

    public VelkBattleResp StartDuel(Call c) =>
        new()
        {
            myFormationId = Own.Current,
            oppFormationId = Enemy.Current,
            levelInfo = c.StartBattle(
                new(Kind, Opponent, BattleMode.Arena, c.Rules.Map(Field), Own.Muster(c), Enemy.Muster(c.Other(Opponent)!))
            ),
        };

    public void Record(BattleOutcome duel)
    {
        var (winner, loser) = duel.Won ? (Own, Enemy) : (Enemy, Own);
        winner.Keep([.. duel.Won ? duel.Own : duel.Enemy]);
        loser.Current++;
        loser.Wounds.Clear();
    }
}

[ProtoContract]
public sealed class MatchSide : Extensible
{
    /// <summary>As they were when the match began.</summary>
    [ProtoMember(1)]
    public List<Team> Teams = [];

    [ProtoMember(2)]
    public int Current;

    /// <summary>Of the team in the field.</summary>
    [ProtoMember(3)]
    public Dictionary<string, Wound> Wounds = [];

    public bool IsAtItsLast => Current == Teams.Count - 1;

    public Side Muster(Call owner) =>
        Side.Of(owner, owner.RequireTeam(Teams[Current].Generals, Teams[Current].WiseSkills)).Carry(Wounds);

    /// <summary>Whoever is not among them has fallen. A winner without any survivor goes on as he began the duel.</summary>
    public void Keep(List<Wound> survivors)
    {
        if (survivors.Count == 0)
            return;
        foreach (string name in Teams[Current].Generals)
            Wounds[name] = survivors.Find(survivor => survivor.Name == name) ?? new() { Name = name, Dead = true };
    }
}
