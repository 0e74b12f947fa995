using Banners.Messages;

namespace Banners.Server;

/// <summary>Favour before the oath, levels after it, and what they bring.</summary>
public static class Bonds
{
    public const string Feature = "bonding";

    public static bool IsWoman(this Call c, GeneralState general) => c.Rules.Data["actor"][general.Name].Int("isgirl") == 1;

    public static int ExpToLeave(this Call c, int level) => c.Rules.Whole("bondFirstExp") + c.Rules.Whole("bondMoreExp") * level;

    /// <summary>What it takes to fill his favour, or after the oath to reach the last level.</summary>
    public static int Lack(this Call c, BondState bond) =>
        bond.IsSworn
            ? Enumerable.Range(bond.Level, Math.Max(0, c.Rules.Whole("bondLevels") - bond.Level)).Sum(c.ExpToLeave) - bond.Exp
            : c.Rules.Whole("fullFavour") - bond.Favour;

    /// <summary>Answers how much of it he had room for.</summary>
    public static int Warm(this Call c, GeneralState general, int points)
    {
        var bond = general.Bond;
        points = Math.Clamp(c.Lack(bond), 0, points);
        c.ChangedGenerals.Add(general.Name);
        if (!bond.IsSworn)
        {
            bond.Favour += points;
            return points;
        }
        bond.Exp += points;
        while (bond.Exp >= c.ExpToLeave(bond.Level))
            bond.Exp -= c.ExpToLeave(bond.Level++);
        return points;
    }

    public static IEnumerable<AddProperty> Gains(this Call c, GeneralState general)
    {
        if (!general.Bond.IsSworn)
            yield break;
        bool isMage = c.IsMage(general.Name);
        foreach (var row in c.Rules.Data["srv_bondgain"].Rows)
        {
            int type = int.Parse(row.Key),
                levels = general.Bond.Level - row.Int("above");
            if (levels > 0)
                yield return new()
                {
                    type = type switch
                    {
                        BondGain.Attack when isMage => BondGain.MagicAttack,
                        BondGain.BlowCrit when isMage => BondGain.SkillCrit,
                        _ => type,
                    },
                    addValue = (float)(levels * row.Number("step")),
                };
        }
    }

    public static float StarPercent(this Call c) => (float)c.Rules.Number("bondStarPercent");

    /// <summary>What all oaths together add to the life and attack of every general.</summary>
    public static float ArmyPercent(this Call c) =>
        c.Player.Generals.Sum(general => general.Bond.IsSworn ? general.Star : 0) * c.StarPercent();
}
