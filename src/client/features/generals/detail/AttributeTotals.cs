/*
 * Adds up what a general gains from bonds, souls, legion technologies, books, horse, weapon,
 * awakening, conquest, trigrams and oaths. Plain makes the object and enters the first group of
 * sources; Of starts from Plain and enters the rest, so both share the same base. The Add methods
 * only add to the fields and leave the general as he is, so each source must be entered once. The
 * shares of life and attack stay apart from the flat amounts until TotalLife and TotalHurt join
 * them with his own values.
 */
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// What all sources add to a general's own values. The server reckons the same for his battles; percentages are written as such
/// and add up.
/// </summary>
public sealed class AttributeTotals
{
    /// <summary>
    /// The margin for rounding errors in floats. PercentText takes a percentage this close to a
    /// whole number as whole, so 12.0005 reads "+12%", and AddAwakening drops gains that are no
    /// greater than this.
    /// </summary>
    private const float Trace = 0.001f;

    /// <summary>
    /// Read again whenever a total is asked for: his own life and attack are those of that moment,
    /// while the sums stay as they were when they were added up.
    /// </summary>
    private readonly VelkWuJiang general;

    /// <summary>Percent of his own life and attack.</summary>
    public float lifeVal,
        hurtVal;
    /// <summary>
    /// These are whole numbers, so a source with a fraction is cut or rounded before it is added,
    /// not at the end: two souls of 1.6 crit each give 2 and not 3.
    /// </summary>
    public int FlatLife,
        FlatHurt,
        normalDefenseVal,
        magicDefenseVal,
        hitVal,
        dodgeVal,
        critVal,
        deCritVal;

    /// <summary>More damage, in percent.</summary>
    public float normalHurtAddVal,
        skillHurtAddVal,
        PhyCritDamAddVal,
        MagCritDamAddVal;

    /// <summary>Percent against Wei, Shu, Wu and Qun.</summary>
    public readonly double[] FactionAttack = new double[4],
        FactionDefense = new double[4];

    private AttributeTotals(VelkWuJiang general) => this.general = general;

    /// <summary>
    /// The percentage applies to his own life only, never to the flat amounts. With 1000 life, a
    /// lifeVal of 12.5 and a FlatLife of 30 it is 125 + 30 + 1000 = 1155. The cast drops the
    /// fraction of the percentage part.
    /// </summary>
    public int TotalLife => (int)(lifeVal / 100 * general.detail.life) + FlatLife + general.detail.life;
    public int TotalHurt => (int)(hurtVal / 100 * general.detail.hurt) + FlatHurt + general.detail.hurt;

    /// <summary>
    /// Decides which of two attack values a horse or a conquest record gives. Zero takes the
    /// physical one, any other value the magic one.
    /// </summary>
    private bool IsMage => general.hurtType != 0;

    /// <summary>Everything. A record that is missing adds nothing.</summary>
    public static AttributeTotals Of(
        VelkWuJiang general,
        VelkZlzyAttribute? conquest,
        YybgAddAtrributte? trigrams,
        List<ExclusiveWeapon>? weapons
    )
    {
        var sums = Plain(general, weapons);
        sums.AddAwakening();
        // An empty record takes the place of null, so that AddConquest and AddTrigrams need no
        // check of their own.
        sums.AddConquest(conquest ?? new());
        sums.AddTrigrams(trigrams ?? new());
        sums.AddHorseTalents(general.horse);
        sums.AddOath();
        sums.AddAllOaths();
        sums.AddFactionTalent(general.factionSkill.factionSkillTotalAdd);
        return sums;
    }

    /// <summary>The sources that the plain window knows.</summary>
    public static AttributeTotals Plain(VelkWuJiang general, List<ExclusiveWeapon>? weapons)
    {
        var sums = new AttributeTotals(general);
        sums.AddTraining();
        sums.AddHorse(general.horse);
        // The list is empty if he has no weapon, and then nothing is added.
        sums.WeaponAmong(weapons).ForEach(sums.AddWeapon);
        return sums;
    }

    /// <summary>"+12%" or "+12.5%"; null for nothing.</summary>
    public static string? PercentText(float percent) =>
        MathF.Abs(percent) <= Trace ? null
        : MathF.Abs(percent - (int)percent) < Trace ? $"+{(int)percent}%"
        : FormattableString.Invariant($"+{percent:F1}%");

    /// <summary>
    /// Zero and negative amounts give an empty text, whereas PercentText gives null for nothing.
    /// </summary>
    public static string FlatText(int amount) => amount > 0 ? $"+{amount}" : "";

    /// <summary>
    /// The first weapon that bears the general's name counts. No list, no such weapon or no
    /// attributes all end in an empty list, so the caller can loop without a check.
    /// </summary>
    private List<ExclusiveAttributeItem> WeaponAmong(List<ExclusiveWeapon>? weapons) =>
        weapons?.Find(weapon => weapon.wuJiangName == general.name)?.exclusiveAttributes ?? [];

    /// <summary>
    /// The legion's technologies come from the session and not from the general, so AddLegionTech
    /// has to pick out those that fit his row.
    /// </summary>
    private void AddTraining()
    {
        AddDestinies();
        general.fightSouls.ForEach(AddFightSoul);
        Session.VelkcheckLegionTechInfoList().ForEach(AddLegionTech);
        general.bookTechs.ForEach(AddBook);
    }

    private void AddDestinies()
    {
        foreach (var destiny in VelkDestinyHelper.VelkGetDestinies(general.name, allCollected: true))
        {
            // Negative values count as zero, so a bond can raise a sum but not lower it.
            hurtVal += Math.Max(0, destiny.Current.hurt);
            lifeVal += Math.Max(0, destiny.Current.life);
            critVal += Math.Max(0, destiny.Current.crit);
            deCritVal += Math.Max(0, destiny.Current.defCrit);
        }
    }

    private void AddFightSoul(FightSoul slot)
    {
        // The soul's type picks the one sum that it raises. Life and attack are percentages and
        // keep their fraction; crit, dodge and hit are cut to whole numbers.
        switch (slot.soulItem.type)
        {
            case FightSoulType.FightSoulType_Jin:
                critVal += (int)slot.addVal;
                break;
            case FightSoulType.FightSoulType_Mu:
                lifeVal += slot.addVal;
                break;
            case FightSoulType.FightSoulType_Shui:
                dodgeVal += (int)slot.addVal;
                break;
            case FightSoulType.FightSoulType_Huo:
                hurtVal += slot.addVal;
                break;
            case FightSoulType.FightSoulType_Tu:
                hitVal += (int)slot.addVal;
                break;
        }
    }

    private void AddLegionTech(LegionTechInfo tech)
    {
        // A technology's type is the row followed by the attribute. For a general in front,
        // "frontlife" passes the check below and leaves "life" for the switch, while "backlife" is
        // skipped. Every position other than Front counts as back.
        string row = general.posType == VelkPosType.Front ? "front" : "back";
        if (tech.level < 1 || !tech.type.StartsWith(row, StringComparison.Ordinal))
            return;
        switch (tech.type[row.Length..])
        {
            case "life":
                // The value is a share of one and becomes a percentage with one decimal: 0.125
                // gives 12.5. Crit, dodge and hit below are taken as they are, without the factor
                // of 100.
                lifeVal += (float)Math.Round(tech.addVal * 100, 1);
                break;
            case "hurt":
                hurtVal += (float)Math.Round(tech.addVal * 100, 1);
                break;
            case "crit":
                critVal += (int)tech.addVal;
                break;
            case "dodge":
                dodgeVal += (int)tech.addVal;
                break;
            case "hit":
                hitVal += (int)tech.addVal;
                break;
        }
    }

    private void AddHorse(VelkHorseDetailPB horse)
    {
        // An empty name means that he has no horse.
        if (horse.horseName == "")
            return;
        FlatHurt += IsMage ? horse.magHurt : horse.phyHurt;
        FlatLife += horse.life;
        critVal += horse.crit;
    }

    /// <summary>
    /// The horse's rates, dodge, hit and faction values are entered by Of alone; AddHorse has the
    /// part that Plain shows too.
    /// </summary>
    private void AddHorseTalents(VelkHorseDetailPB horse)
    {
        if (horse.horseName == "")
            return;
        lifeVal += horse.lifeRate;
        hurtVal += IsMage ? horse.magHurtRate : horse.phyHurtRate;
        dodgeVal += horse.dodge;
        hitVal += horse.hit;
        deCritVal += horse.defBao;
        AddFactions(
            [horse.atkWei, horse.atkShu, horse.atkWu, horse.atkQun],
            [horse.defWei, horse.defShu, horse.defWu, horse.defQun]
        );
    }

    private void AddBook(VelkBookTech book)
    {
        // A book must be opened and have at least one level before it counts.
        if (!book.isActive || book.level <= 0)
            return;
        // For most types addVal is a share, so 0.05 becomes 5 percent. The two defence types at
        // the end hold points instead and use addVal itself.
        float percent = (float)(book.addVal * 100);
        switch (book.techType)
        {
            case VelkBookTechType.SZBF:
                normalHurtAddVal += percent;
                break;
            case VelkBookTechType.BSESSJ:
                skillHurtAddVal += percent;
                break;
            case VelkBookTechType.TPYS:
                PhyCritDamAddVal += percent;
                break;
            case VelkBookTechType.SLLT:
                MagCritDamAddVal += percent;
                break;
            case VelkBookTechType.QNS:
                lifeVal += percent;
                break;
            case VelkBookTechType.MDXS:
                normalDefenseVal += (int)book.addVal;
                break;
            case VelkBookTechType.YJ:
                magicDefenseVal += (int)book.addVal;
                break;
        }
    }

    /// <summary>Every sworn general strengthens all, the more the more stars he has.</summary>
    private void AddAllOaths()
    {
        var session = Session;
        // Stars come from the list of owned generals, the oath from the detail; a general without
        // a detail does not match and is left out. Sworn generals of 3 and 5 stars at 0.5 percent
        // a star give 4 percent to both life and attack.
        int stars = session
            .VelkGetAllWuJiangs()
            .Where(owned => session.VelkGetWuJiangDetail(owned.name) is { favorInfo.isSworn: true })
            .Sum(sworn => sworn.star);
        float percent = stars * session.VelkSysInfo.swornStarPercent;
        lifeVal += percent;
        hurtVal += percent;
    }

    private void AddAwakening()
    {
        if (!general.wujiangAwakeInfo.VelkWuJiangIsAwake)
            return;
        var gains = general.wuJiangAwakeTotalAttribute;
        lifeVal += Gained(gains.life);
        hurtVal += Gained(gains.hurt);
        normalDefenseVal += (int)Gained(gains.normalDefense);
        magicDefenseVal += (int)Gained(gains.magicDefense);
        hitVal += (int)Gained(gains.hitRate);
        dodgeVal += (int)Gained(gains.dodge);
        critVal += (int)Gained(gains.crit);
        deCritVal += (int)Gained(gains.defCrit);

        // Turns negative values and mere traces into zero before they are added or cut to whole
        // numbers.
        static float Gained(float value) => value > Trace ? value : 0;
    }

    private void AddWeapon(ExclusiveAttributeItem attribute)
    {
        // Rounded to the nearest whole number, with halves going to the even one: 2.5 gives 2.
        int whole = (int)MathF.Round(attribute.formerAttribute);
        switch (attribute.attributeName)
        {
            case "life":
                FlatLife += whole;
                break;
            case "hurt" or "maghurt":
                FlatHurt += whole;
                break;
            case "crit":
                critVal += whole;
                break;
            case "dodge":
                dodgeVal += whole;
                break;
            case "hitRate":
                hitVal += whole;
                break;
            case "phyCritDam":
                // Critical damage is a share, so the unrounded value is used: 0.15 gives 15
                // percent, where the rounded one would give nothing.
                PhyCritDamAddVal += attribute.formerAttribute * 100;
                break;
            case "magCritDam":
                MagCritDamAddVal += attribute.formerAttribute * 100;
                break;
        }
    }

    private void AddConquest(VelkZlzyAttribute team)
    {
        lifeVal += team.teamHpPercent;
        // Only the attack that suits his kind counts, both here as a percentage and below as a
        // flat amount.
        hurtVal += IsMage ? team.teamMogAtkPercent : team.teamPhyAtkPercent;
        FlatLife += team.teamHp;
        FlatHurt += IsMage ? team.teamMogAtk : team.teamPhyAtk;
        hitVal += team.teamHit;
        dodgeVal += team.teamDodge;
        critVal += team.teamCrit;
        deCritVal += team.defBao;
        AddFactions([team.atkWei, team.atkShu, team.atkWu, team.atkQun], [team.defWei, team.defShu, team.defWu, team.defQun]);
    }

    private void AddTrigrams(YybgAddAtrributte signs)
    {
        deCritVal += (int)signs.defBao;
        AddFactions(
            [signs.atkWei, signs.atkShu, signs.atkWu, signs.atkQun],
            [signs.defWei, signs.defShu, signs.defWu, signs.defQun]
        );
    }

    private void AddOath()
    {
        foreach (var gift in general.favorInfo.swornInfo.addProperties)
        {
            // Cuts the fraction for the flat gains. The two kinds of critical damage are shares
            // and go back to the uncut value, so 0.05 gives 5 percent.
            int whole = (int)gift.addValue;
            switch (gift.type)
            {
                case BondGain.Life:
                    FlatLife += whole;
                    break;
                case BondGain.Attack or BondGain.MagicAttack:
                    FlatHurt += whole;
                    break;
                case BondGain.PhyDefense:
                    normalDefenseVal += whole;
                    break;
                case BondGain.MagDefense:
                    magicDefenseVal += whole;
                    break;
                case BondGain.Hit:
                    hitVal += whole;
                    break;
                case BondGain.Dodge:
                    dodgeVal += whole;
                    break;
                case BondGain.Crit:
                    critVal += whole;
                    break;
                case BondGain.BlowCrit:
                    PhyCritDamAddVal += gift.addValue * 100;
                    break;
                case BondGain.SkillCrit:
                    MagCritDamAddVal += gift.addValue * 100;
                    break;
            }
        }
    }

    private void AddFactionTalent(FactionSkillAttr talent)
    {
        hurtVal += talent.hurtPro;
        lifeVal += talent.lifePro;
        deCritVal += talent.defCrit;
    }

    /// <summary>
    /// Both lists must follow the order of the arrays: Wei, Shu, Wu, Qun. The loop runs by the
    /// length of the attack list, so the defence list must be at least as long, and neither array
    /// holds more than four.
    /// </summary>
    private void AddFactions(ReadOnlySpan<double> attack, ReadOnlySpan<double> defense)
    {
        for (int faction = 0; faction < attack.Length; faction++)
        {
            FactionAttack[faction] += attack[faction];
            FactionDefense[faction] += defense[faction];
        }
    }
}
