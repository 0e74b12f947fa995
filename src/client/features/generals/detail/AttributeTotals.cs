using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// What all sources add to a general's own values. The server reckons the same for his battles; percentages are written as such
/// and add up.
/// </summary>
public sealed class AttributeTotals
{
    private const float Trace = 0.001f;

    private readonly VelkWuJiang general;

    public float LifePercent,
        HurtPercent;
    public int FlatLife,
        FlatHurt,
        NormalDefense,
        MagicDefense,
        Hit,
        Dodge,
        Crit,
        CritDefense;

    /// <summary>More damage, in percent.</summary>
    public float BlowDamage,
        SkillDamage,
        PhyCritDamage,
        MagCritDamage;

    /// <summary>Percent against Wei, Shu, Wu and Qun.</summary>
    public readonly double[] FactionAttack = new double[4],
        FactionDefense = new double[4];

    private AttributeTotals(VelkWuJiang general) => this.general = general;

    public int TotalLife => (int)(LifePercent / 100 * general.detail.life) + FlatLife + general.detail.life;
    public int TotalHurt => (int)(HurtPercent / 100 * general.detail.hurt) + FlatHurt + general.detail.hurt;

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
        sums.AddConquest(conquest ?? new());
        sums.AddTrigrams(trigrams ?? new());
        sums.AddHorseTalents(general.horse);
        sums.AddOath();
        sums.AddFactionTalent(general.factionSkill.factionSkillTotalAdd);
        return sums;
    }

    /// <summary>The sources that the plain window knows.</summary>
    public static AttributeTotals Plain(VelkWuJiang general, List<ExclusiveWeapon>? weapons)
    {
        var sums = new AttributeTotals(general);
        sums.AddDestinies();
        general.fightSouls.ForEach(sums.AddFightSoul);
        VelkHttpWrapper.instance.VelkcheckLegionTechInfoList().ForEach(sums.AddLegionTech);
        sums.AddHorse(general.horse);
        general.bookTechs.ForEach(sums.AddBook);
        weapons?.Find(weapon => weapon.wuJiangName == general.name)?.exclusiveAttributes.ForEach(sums.AddWeapon);
        return sums;
    }

    /// <summary>"+12%" or "+12.5%"; null for nothing.</summary>
    public static string? PercentText(float percent) =>
        MathF.Abs(percent) <= Trace ? null
        : MathF.Abs(percent - (int)percent) < Trace ? $"+{(int)percent}%"
        : FormattableString.Invariant($"+{percent:F1}%");

    public static string FlatText(int amount) => amount > 0 ? $"+{amount}" : "";

    private void AddDestinies()
    {
        foreach (var destiny in VelkDestinyHelper.VelkGetDestinies(general.name, allCollected: true))
        {
            HurtPercent += Math.Max(0, destiny.Current.hurt);
            LifePercent += Math.Max(0, destiny.Current.life);
            Crit += Math.Max(0, destiny.Current.crit);
            CritDefense += Math.Max(0, destiny.Current.defCrit);
        }
    }

    private void AddFightSoul(FightSoul slot)
    {
        switch (slot.soulItem.type)
        {
            case 1:
                Crit += (int)slot.addVal;
                break;
            case 2:
                LifePercent += slot.addVal;
                break;
            case 3:
                Dodge += (int)slot.addVal;
                break;
            case 4:
                HurtPercent += slot.addVal;
                break;
            case 5:
                Hit += (int)slot.addVal;
                break;
        }
    }

    private void AddLegionTech(LegionTechInfo tech)
    {
        string row = general.posType == 0 ? "front" : "back";
        if (tech.level < 1 || !tech.type.StartsWith(row, StringComparison.Ordinal))
            return;
        switch (tech.type[row.Length..])
        {
            case "life":
                LifePercent += (float)Math.Round(tech.addVal * 100, 1);
                break;
            case "hurt":
                HurtPercent += (float)Math.Round(tech.addVal * 100, 1);
                break;
            case "crit":
                Crit += (int)tech.addVal;
                break;
            case "dodge":
                Dodge += (int)tech.addVal;
                break;
            case "hit":
                Hit += (int)tech.addVal;
                break;
        }
    }

    private void AddHorse(VelkHorseDetailPB horse)
    {
        if (horse.horseName == "")
            return;
        FlatHurt += IsMage ? horse.magHurt : horse.phyHurt;
        FlatLife += horse.life;
        Crit += horse.crit;
    }

    private void AddHorseTalents(VelkHorseDetailPB horse)
    {
        if (horse.horseName == "")
            return;
        LifePercent += horse.lifeRate;
        HurtPercent += IsMage ? horse.magHurtRate : horse.phyHurtRate;
        Dodge += horse.dodge;
        Hit += horse.hit;
        CritDefense += horse.defBao;
        AddFactions(
            [horse.atkWei, horse.atkShu, horse.atkWu, horse.atkQun],
            [horse.defWei, horse.defShu, horse.defWu, horse.defQun]
        );
    }

    private void AddBook(VelkBookTech book)
    {
        if (!book.isActive || book.level <= 0)
            return;
        float percent = (float)(book.addVal * 100);
        switch (book.techType)
        {
            case VelkBookTechType.SZBF:
                BlowDamage += percent;
                break;
            case VelkBookTechType.BSESSJ:
                SkillDamage += percent;
                break;
            case VelkBookTechType.TPYS:
                PhyCritDamage += percent;
                break;
            case VelkBookTechType.SLLT:
                MagCritDamage += percent;
                break;
            case VelkBookTechType.QNS:
                LifePercent += percent;
                break;
            case VelkBookTechType.MDXS:
                NormalDefense += (int)book.addVal;
                break;
            case VelkBookTechType.YJ:
                MagicDefense += (int)book.addVal;
                break;
        }
    }

    private void AddAwakening()
    {
        if (!general.wujiangAwakeInfo.VelkWuJiangIsAwake)
            return;
        var gains = general.wuJiangAwakeTotalAttribute;
        LifePercent += Gained(gains.life);
        HurtPercent += Gained(gains.hurt);
        NormalDefense += (int)Gained(gains.normalDefense);
        MagicDefense += (int)Gained(gains.magicDefense);
        Hit += (int)Gained(gains.hitRate);
        Dodge += (int)Gained(gains.dodge);
        Crit += (int)Gained(gains.crit);
        CritDefense += (int)Gained(gains.defCrit);

        static float Gained(float value) => value > Trace ? value : 0;
    }

    private void AddWeapon(ExclusiveAttributeItem attribute)
    {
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
                Crit += whole;
                break;
            case "dodge":
                Dodge += whole;
                break;
            case "hitRate":
                Hit += whole;
                break;
            case "phyCritDam":
                PhyCritDamage += attribute.formerAttribute * 100;
                break;
            case "magCritDam":
                MagCritDamage += attribute.formerAttribute * 100;
                break;
        }
    }

    private void AddConquest(VelkZlzyAttribute team)
    {
        LifePercent += team.teamHpPercent;
        HurtPercent += IsMage ? team.teamMogAtkPercent : team.teamPhyAtkPercent;
        FlatLife += team.teamHp;
        FlatHurt += IsMage ? team.teamMogAtk : team.teamPhyAtk;
        Hit += team.teamHit;
        Dodge += team.teamDodge;
        Crit += team.teamCrit;
        CritDefense += team.defBao;
        AddFactions([team.atkWei, team.atkShu, team.atkWu, team.atkQun], [team.defWei, team.defShu, team.defWu, team.defQun]);
    }

    private void AddTrigrams(YybgAddAtrributte signs)
    {
        CritDefense += (int)signs.defBao;
        AddFactions(
            [signs.atkWei, signs.atkShu, signs.atkWu, signs.atkQun],
            [signs.defWei, signs.defShu, signs.defWu, signs.defQun]
        );
    }

    private void AddOath()
    {
        foreach (var gift in general.favorInfo.swornInfo.addProperties)
        {
            int whole = (int)gift.addValue;
            switch (gift.type)
            {
                case 0:
                    FlatLife += whole;
                    break;
                case 1 or 2:
                    FlatHurt += whole;
                    break;
                case 3:
                    NormalDefense += whole;
                    break;
                case 4:
                    MagicDefense += whole;
                    break;
                case 5:
                    Hit += whole;
                    break;
                case 6:
                    Dodge += whole;
                    break;
                case 7:
                    Crit += whole;
                    break;
                case 8:
                    PhyCritDamage += gift.addValue * 100;
                    break;
                case 9:
                    MagCritDamage += gift.addValue * 100;
                    break;
            }
        }
    }

    private void AddFactionTalent(FactionSkillAttr talent)
    {
        HurtPercent += talent.hurtPro;
        LifePercent += talent.lifePro;
        CritDefense += talent.defCrit;
    }

    private void AddFactions(ReadOnlySpan<double> attack, ReadOnlySpan<double> defense)
    {
        for (int faction = 0; faction < attack.Length; faction++)
        {
            FactionAttack[faction] += attack[faction];
            FactionDefense[faction] += defense[faction];
        }
    }
}
