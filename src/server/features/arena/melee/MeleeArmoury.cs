using Banners.Messages;

namespace Banners.Server;

/// <summary>
/// One lord's generals as the melee has them: all of the same level, stars, gear and wise-skill levels, with souls and horses that are lent there.
/// Nothing of what he owns counts, and nothing of this touches it.
/// </summary>
/// <param name="owner">Whose they are.</param>
/// <param name="outfits">Who wears what.</param>
/// <param name="edge">Scales their life and attack.</param>
public sealed class MeleeArmoury(Call owner, Dictionary<string, MeleeOutfit> outfits, double edge = 1)
{
    private const int SoulKinds = 5,
        SoulSlots = 5,
        SoulStars = 5;

    /// <summary>What a real player has chosen.</summary>
    public static MeleeArmoury Of(Call c) => new(c, MeleeRecord.Of(c).Outfits);

    public int Level => owner.Rules.MaxLevel;

    // ---- souls ----

    /// <summary>There is one of each kind for every place of a team.</summary>
    public List<Soul> FreeSouls()
    {
        var worn = outfits.Values.SelectMany(outfit => outfit.Souls).Select(soul => soul.Id).ToHashSet();
        return
        [
            .. Enumerable
                .Range(0, SoulKinds * Team.Slots)
                .Select(index => new Soul
                {
                    Id = index + 1,
                    Type = 1 + index / Team.Slots,
                    Star = SoulStars,
                    Count = 1,
                })
                .Where(soul => !worn.Contains(soul.Id)),
        ];
    }

    public bool PutOn(string general, int slot, int soulId)
    {
        if (slot is < 0 or >= SoulSlots || FreeSouls().Find(free => free.Id == soulId) is not { } soul)
            return false;
        if (Worn(general).Souls.Exists(worn => worn.Type == soul.Type && worn.Slot != slot))
            return false;
        TakeOff(general, slot);
        soul.Slot = slot;
        Outfit(general).Souls.Add(soul);
        return true;
    }

    public bool TakeOff(string general, int slot) => Worn(general).Souls.RemoveAll(soul => soul.Slot == slot) > 0;

    public bool TakeOffAll(string general) => Worn(general).Souls.RemoveAll(_ => true) > 0;

    /// <summary>False when no slot is empty, or no soul left that he could wear.</summary>
    public bool FillSlots(string general)
    {
        var worn = Worn(general).Souls;
        var fitting = FreeSouls().Where(soul => !worn.Exists(other => other.Type == soul.Type)).DistinctBy(soul => soul.Type);
        var choice = Enumerable.Range(0, SoulSlots).Except(worn.Select(soul => soul.Slot)).Zip(fitting).ToList();
        foreach (var (slot, soul) in choice)
        {
            soul.Slot = slot;
            Outfit(general).Souls.Add(soul);
        }
        return choice.Count > 0;
    }

    // ---- horses ----

    /// <summary>One of each kind, fully grown.</summary>
    private IEnumerable<Horse> Stable =>
        owner
            .Rules.Data["srv_horse"]
            .Rows.Select(kind => new Horse(
                owner,
                new()
                {
                    Id = kind.Index + 1,
                    Name = kind.Key,
                    Level = owner.Rules.Whole("meleeHorseLevel"),
                    BreakLevel = (owner.Rules.Whole("meleeHorseLevel") - 1) / 10,
                    Aptitudes = [.. Enumerable.Repeat(kind.Int("aptitude"), Horse.AptitudeCount)],
                }
            ));

    public List<Horse> FreeHorses() =>
        [.. Stable.Where(horse => !outfits.Values.Any(outfit => outfit.Horse == horse.State.Name))];

    public bool Mount(string general, int horseId, bool ridesAlready)
    {
        if (
            (HorseOf(general) != null) != ridesAlready
            || FreeHorses().FindAll(free => free.State.Id == horseId) is not [var horse]
        )
            return false;
        Outfit(general).Horse = horse.State.Name;
        return true;
    }

    public bool Dismount(string general)
    {
        if (HorseOf(general) == null)
            return false;
        Outfit(general).Horse = "";
        return true;
    }

    private Horse? HorseOf(string general) =>
        Stable.Cast<Horse?>().FirstOrDefault(horse => horse?.State.Name == Worn(general).Horse);

    /// <summary>Takes everything back, and gives these the best, the first of them first.</summary>
    public void FitOut(List<string> team)
    {
        outfits.Clear();
        foreach (var (general, horse) in team.Zip(Stable.OrderByDescending(horse => horse.MostAptitude)))
            Outfit(general).Horse = horse.State.Name;
        team.ForEach(general => FillSlots(general));
    }

    private MeleeOutfit Worn(string general) => outfits.GetValueOrDefault(general) ?? new();

    private MeleeOutfit Outfit(string general) => outfits[general] = Worn(general);

    // ---- the generals ----

    private GeneralState General(string name)
    {
        var general = GeneralState.New(name, owner.Rules.Whole("meleeStars"));
        general.Level = Level;
        general.Souls = Worn(name).Souls;
        foreach (var piece in general.Equipment)
        {
            piece.Level = Level;
            piece.BreakLevel = owner.Rules.Whole("meleeBreak");
        }
        foreach (var skill in general.Skills)
            skill.Level = owner.Rules.Whole("meleeSkillLevel");
        return general;
    }

    private GeneralStats Stats(GeneralState general)
    {
        var bonus = new Bonus();
        foreach (var feature in owner.Realm.Features.Where(feature => feature is GearFeature or FightSoulFeature))
            feature.Bonus(owner, general, bonus);
        HorseOf(general.Name)?.AddTo(bonus.Added, isMage: PlayerRecords.HurtType(owner.Rules.Data.Unit(general.Name)) != 0);
        return new(owner.Rules, general, bonus, edge);
    }

    /// <summary>The full record of one whom the player owns.</summary>
    public VelkWuJiang Detail(GeneralState own)
    {
        var general = General(own.Name);
        general.Talent = own.Talent;
        var detail = owner.Detail(general);
        detail.horse = HorseOf(own.Name)?.Detail() ?? new();
        detail.detail = PlayerRecords.Attributes(general, Stats(general));
        // The client adds his destinies and techs to any power that it is sent. They don't fight here, so they are taken out first.
        detail.detail.fight = (int)Math.Round(detail.detail.fight / owner.Stats(own).PowerRate);
        return detail;
    }

    public VelkWiseSkillData WiseSkill(string id) => MeleeWiseSkills.AsLent(owner.WiseSkill(id));

    public Side Side(Team team) =>
        new()
        {
            Waves = [team.Generals.ConvertAll(name => Stats(General(name)).Fighter())],
            Level = Level,
            WiseSkills = owner.Rules.Fighters.Strategist(team.WiseSkills.Select(id => (id, MeleeWiseSkills.Level)), Level),
        };

    /// <summary>The owner with a team, as others see him.</summary>
    public VelkPlayerBaseInfo Card(Team team)
    {
        var card = owner.Card();
        card.wuJiangs = [.. team.Generals.Select(General).Select(general => owner.Figure(general, Stats(general)))];
        card.wuJiangs.ForEach(general => general.fightGrades = Grades.Perfect());
        card.fight = card.wuJiangs.Sum(general => general.fight);
        card.wiseskillDatas = team.WiseSkills.ConvertAll(WiseSkill);
        return card;
    }
}
