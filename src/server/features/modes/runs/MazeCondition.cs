/*
 * Draws the conditions of a maze gate, describes them for the client and applies them to fighters.
 * Draw picks distinct kinds at random and hands each to OnAttribute, which rolls a signed
 * percentage, or to OnGeneral, which names one of the player's highest generals. Record turns a
 * stored condition into its message form, while Apply changes a fighter's stats in place and so
 * belongs once to each fighter of a battle.
 */
using System.Globalization;
using Banners.Messages;
using ProtoBuf;
using static Banners.Messages.VelkBaZhenTuBuffType;

namespace Banners.Server;

/// <summary>What a gate of the maze does to the generals who enter it.</summary>
[ProtoContract]
public sealed class MazeCondition : Extensible
{
    /// <summary>A condition names one of so many of the player's best, or it would rarely matter.</summary>
    private const int Favourites = 8;
    private const int PercentStep = 5;

    /// <summary>A <see cref="VelkBaZhenTuBuffType"/>.</summary>
    [ProtoMember(1)]
    public int Kind;

    /// <summary>Below 0 for a handicap.</summary>
    [ProtoMember(2)]
    public int Percent;

    /// <summary>Empty unless it is about one general.</summary>
    [ProtoMember(3)]
    public string General = "";

    /// <summary>
    /// The client gets either a name or a fraction in one text field: -20 percent becomes "-0.2",
    /// with a point in any locale.
    /// </summary>
    public BuffOrDebuffEffect Record =>
        new() { type = Kind, attributes = General != "" ? General : (Percent / 100.0).ToString(CultureInfo.InvariantCulture) };

    /// <summary>Those of one gate: no kind and no general twice.</summary>
    public static List<MazeCondition> Draw(Call c)
    {
        // Range takes a start and a count, so the last kind is WUJIANG_WEAK just when ATTACK is 0.
        int[] kinds = [.. Enumerable.Range(ATTACK, WUJIANG_WEAK + 1)];
        c.Random.Shuffle(kinds);
        var favourites = c.Player.Generals.OrderByDescending(general => general.Level).Take(Favourites).ToList();
        var conditions = new List<MazeCondition>();
        // At least one kind is taken, but a general's kind is dropped when the player has no
        // generals, so the list can end up shorter or empty.
        foreach (int kind in kinds.Take(c.Random.Next(1, c.Rules.Whole("mazeMostConditions") + 1)).Order())
        {
            if (kind < WUJIANG_INTENSIFY)
                conditions.Add(OnAttribute(c, kind));
            else if (favourites.Count > 0)
                conditions.Add(OnGeneral(c, kind, favourites));
        }
        return conditions;
    }

    private static MazeCondition OnAttribute(Call c, int kind)
    {
        // Rolled in whole steps, as the upper bound of Next is exclusive: limits of 10 and 30 give
        // 2 to 6 steps, thus 10 to 30 percent.
        int steps = c.Random.Next(
            c.Rules.Whole("mazeLeastPercent") / PercentStep,
            c.Rules.Whole("mazeMostPercent") / PercentStep + 1
        );
        return new() { Kind = kind, Percent = steps * PercentStep * (c.Random.Next(2) == 0 ? 1 : -1) };
    }

    private static MazeCondition OnGeneral(Call c, int kind, List<GeneralState> left)
    {
        var general = c.Random.AnyOf(left);
        // Draw passes the same list for the whole gate, so removing the general keeps a second
        // condition from naming him again.
        left.Remove(general);
        return new()
        {
            Kind = kind,
            General = general.Name,
            Percent = c.Rules.Whole("mazeGeneralPercent") * (kind == WUJIANG_INTENSIFY ? 1 : -1),
        };
    }

    /// <summary>
    /// A kind whose guard does not fit the fighter leaves him unchanged. Conditions multiply: +20
    /// and -10 percent on attack give 1.2 * 0.9 = 1.08.
    /// </summary>
    public void Apply(WarriorData fighter)
    {
        var stats = fighter.data;
        float factor = 1 + Percent / 100f;
        switch (Kind)
        {
            case ATTACK:
            case REMOTE_ATTACK when fighter.rangeSpeed1 > 0:
            case CLOSE_ATTACK when fighter.rangeSpeed1 <= 0:
            case MAGIC_ATTACK when stats.normalDamage == 0:
            case PHICAL_ATTACK when stats.normalDamage > 0:
                stats.Scale(life: 1, attack: factor);
                break;
            case PHISICAL_DEFENCE:
                // The cast drops the fraction: a defence of 105 at a factor of 0.5 becomes 52.
                stats.normalDefense = (int)(stats.normalDefense * factor);
                break;
            case MAGIC_DEFENCE:
                stats.magicDefense = (int)(stats.magicDefense * factor);
                break;
            case LIFE:
                stats.Scale(life: factor, attack: 1);
                break;
            case AGERYSPEED:
                stats.qiDamFactor *= factor;
                stats.qiRoundFactor *= factor;
                stats.qiKillFactor *= factor;
                break;
            case WUJIANG_INTENSIFY or WUJIANG_WEAK when fighter.warriorName == General:
                stats.Scale(factor, factor);
                break;
        }
    }
}
