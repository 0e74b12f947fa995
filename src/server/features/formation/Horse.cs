using Banners.Messages;

namespace Banners.Server;

/// <summary>One horse with the rules of its kind: what it is worth, and how the client is told.</summary>
public readonly record struct Horse(Call Owner, HorseState State)
{
    public const int AptitudeCount = 4,
        TalentPositions = 4;

    private const int Purple = 4;
    private const int Life = 0,
        PhyHurt = 1,
        MagHurt = 2,
        Crit = 3;

    private Rules Rules => Owner.Rules;

    public Table.Row Rule => Rules.Data["srv_horse"][State.Name];
    public int Star => StarOf(Owner, State.Name);
    public int LevelCap => VelkHorseDetailPB.LevelsPerBreak * (State.BreakLevel + 1);
    public int NextExp => ExpToLeave(State.Level);

    /// <summary>What its next breakthrough takes; nothing after the last.</summary>
    public Table.Row? NextBreak => Rules.Data["srv_horsebreak"].Find($"{State.BreakLevel}");
    public bool CanBreak => State.Level >= LevelCap && NextBreak != null;

    /// <summary>All that it has ever eaten.</summary>
    public int TotalExp => Enumerable.Range(1, State.Level - 1).Sum(ExpToLeave) + State.Exp;

    public int MostAptitude => Rule.Int("aptitude") * (100 + (State.Awake ? Rules.Whole("horseAwakeGain") : 0)) / 100;

    public static int StarOf(Call c, string kind) => c.Rules.Data["horse"][kind].Int("color");

    public static int MaxLevel(Call c) => VelkHorseDetailPB.LevelsPerBreak * (c.Rules.Data["srv_horsebreak"].Rows.Count() + 1);

    /// <summary>Green horses have one talent, and each better colour one more.</summary>
    public static int OpenPositions(Call c, string kind) => StarOf(c, kind) - 1;

    /// <summary>The horse of one of the player's generals.</summary>
    public static Horse? RiddenBy(Call c, string general) =>
        c.Player.Stable.Ridden.TryGetValue(general, out var state) ? new(c, state) : null;

    /// <summary>One that nobody rides.</summary>
    public static Horse? Free(Call c, int id) =>
        c.Player.Stable.Horses.Find(horse => horse.Id == id) is { } state ? new(c, state) : null;

    public static List<VelkHorseBase> AllFree(Call c) =>
        c.Player.Stable.Horses.ConvertAll(state => new Horse(c, state).Summary());

    /// <summary>A new one joins the stable.</summary>
    public static Horse Add(Call c, string kind)
    {
        var stable = c.Player.Stable;
        var horse = new Horse(c, new() { Id = ++stable.LastId, Name = kind });
        int most = horse.MostAptitude;
        horse.State.Aptitudes = DrawAptitudes(c, most * 3 / 10, most * 6 / 10);
        stable.Horses.Add(horse.State);
        if (horse.Star >= Purple)
            c.Achieved(Deed.PurpleHorses, stable.Horses.Concat(stable.Ridden.Values).Count(own => StarOf(c, own.Name) >= Purple));
        return horse;
    }

    public static int[] DrawAptitudes(Call c, int least, int most) =>
        [.. Enumerable.Range(0, AptitudeCount).Select(_ => c.Random.Next(least, most + 1))];

    /// <summary>What is left over at the cap waits for the breakthrough.</summary>
    public void Gain(int exp)
    {
        State.Exp += exp;
        while (State.Level < LevelCap && State.Exp >= NextExp)
            State.Exp -= ExpToLeave(State.Level++);
        Owner.Achieved(Deed.HorseLevel, State.Level);
    }

    public int TalentAt(int position) => State.Talents.ElementAtOrDefault(position);

    public VelkHorseBase Summary() =>
        new()
        {
            horseId = State.Id,
            horseName = State.Name,
            star = Star,
            level = State.Level,
            curExp = State.Exp,
            isAwake = State.Awake,
            lifeAptitude = State.Aptitudes[Life],
            phyHurtAptitude = State.Aptitudes[PhyHurt],
            magHurtAptitude = State.Aptitudes[MagHurt],
            critAptitude = State.Aptitudes[Crit],
        };

    /// <param name="aptitudes">In place of its own.</param>
    public VelkHorseDetailPB Detail(int[]? aptitudes = null)
    {
        var detail = Worth(aptitudes ?? State.Aptitudes);
        detail.id = State.Id;
        detail.horseName = State.Name;
        detail.star = Star;
        detail.level = State.Level;
        detail.curExp = State.Exp;
        detail.nextExp = NextExp;
        detail.isAwake = State.Awake;
        detail.breakLevel = State.BreakLevel;
        detail.canBreakup = CanBreak;
        detail.breakMaterialItem = NextBreak?["horse"] ?? "";
        detail.breakMaterialCount = NextBreak?.Int("count") ?? 0;
        detail.lifeMaxAptitude = detail.phyHurtMaxAptitude = detail.magHurtMaxAptitude = detail.critMaxAptitude = MostAptitude;
        detail.horseTalent = [.. Enumerable.Range(0, TalentPositions).Select(TalentInfo)];
        return detail;
    }

    /// <summary>The very numbers that the client is sent.</summary>
    public void AddTo(Gains gains, bool isMage)
    {
        var worth = Worth(State.Aptitudes);
        gains.Life += worth.life;
        gains.Attack += isMage ? worth.magHurt : worth.phyHurt;
        gains.Crit += worth.crit;
        gains.LifePercent += worth.lifeRate;
        gains.AttackPercent += isMage ? worth.magHurtRate : worth.phyHurtRate;
        gains.Hit += worth.hit;
        gains.Dodge += worth.dodge;
        gains.CritDefense += worth.defBao;
        // A talent counts against all factions alike.
        for (int faction = 0; faction < gains.FactionAttackPercent.Length; faction++)
        {
            gains.FactionAttackPercent[faction] += worth.atkWei;
            gains.FactionDefensePercent[faction] += worth.defWei;
        }
    }

    private int ExpToLeave(int level) => level * Rules.Whole("horseExpStep");

    private VelkHorseTalentInfo TalentInfo(int position) =>
        position >= OpenPositions(Owner, State.Name) ? HorseTalent.Closed(position)
        : TalentAt(position) == 0 ? new() { pos = position, isInit = true }
        : new HorseTalent(TalentAt(position)).Info(Owner, position);

    private VelkHorseDetailPB Worth(int[] aptitudes)
    {
        var worth = new VelkHorseDetailPB
        {
            lifeAptitude = aptitudes[Life],
            phyHurtAptitude = aptitudes[PhyHurt],
            magHurtAptitude = aptitudes[MagHurt],
            critAptitude = aptitudes[Crit],
        };
        foreach (int talent in State.Talents.Where(id => id != 0))
            new HorseTalent(talent).AddTo(Owner, worth);
        worth.life = Yield(worth.lifeAptitude + worth.talentAddLifeAptitude, "horseLifePer");
        worth.phyHurt = Yield(worth.phyHurtAptitude + worth.talentAddPhyHurtAptitude, "horseAttackPer");
        worth.magHurt = Yield(worth.magHurtAptitude + worth.talentAddMagHurtAptitude, "horseAttackPer");
        worth.crit = Yield(worth.critAptitude + worth.talentAddCritAptitude, "horseCritPer");
        return worth;
    }

    private int Yield(int aptitude, string rule) => aptitude * State.Level / Rules.Whole(rule);
}

/// <summary>A row of table horseTalent: its last digit is its level, and what stands before that its kind.</summary>
public readonly record struct HorseTalent(int Id)
{
    public int Kind => Id / 10;
    public int Level => Id % 10;

    public static VelkHorseTalentInfo Closed(int position) => new() { pos = position, talentId = -1 };

    /// <summary>One of a kind that is not among those which the horse has.</summary>
    public static int Draw(Call c, int level, IEnumerable<int> others)
    {
        var kinds = c
            .Rules.Data["srv_horsetalent"]
            .Rows.Select(row => row.Int("kind"))
            .Except(others.Select(id => new HorseTalent(id).Kind));
        return c.Random.AnyOf(kinds) * 10 + level;
    }

    public VelkHorseTalentInfo Info(Call c, int position) =>
        new()
        {
            talentId = Id,
            talentName = c.Text(c.Rules.Data["horseTalent"][$"{Id}"]["talentName"]),
            talentLevel = Level,
            attributeNum = $"{Value(c)}",
            isInit = true,
            isGet = true,
            isRecommend = Rule(c).Int("recommended") == 1,
            pos = position,
        };

    public void AddTo(Call c, VelkHorseDetailPB horse)
    {
        int value = Value(c);
        switch (Rule(c)["raises"])
        {
            case "life":
                horse.lifeRate = value;
                break;
            case "attack":
                horse.phyHurtRate = horse.magHurtRate = value;
                break;
            case "hit":
                horse.hit = value;
                break;
            case "dodge":
                horse.dodge = value;
                break;
            case "critDefense":
                horse.defBao = value;
                break;
            case "aptitudes":
                horse.talentAddLifeAptitude = horse.talentAddCritAptitude = value;
                horse.talentAddPhyHurtAptitude = horse.talentAddMagHurtAptitude = value;
                break;
            case "factions":
                horse.atkWei = horse.atkShu = horse.atkWu = horse.atkQun = value;
                horse.defWei = horse.defShu = horse.defWu = horse.defQun = value;
                break;
        }
    }

    private Table.Row Rule(Call c) => c.Rules.Data["srv_horsetalent"][$"{Kind}"];

    private int Value(Call c) => Level * Rule(c).Int("step");
}

/// <summary>What horses eat.</summary>
public static class Fodder
{
    /// <summary>From the plainest to the richest.</summary>
    public static List<(string Name, int Exp)> Kinds(Call c) =>
        [.. c.Rules.Data["srv_fodder"].Rows.Select(row => (row.Key, Exp: row.Int("exp"))).OrderBy(kind => kind.Exp)];

    public static VelkFodder Record(Call c, Goods goods) =>
        new()
        {
            fodderName = goods.Name,
            count = Cap.Int(goods.Count),
            star = c.Rules.Data["item"][goods.Name].Int("color"),
        };

    public static VelkFodder Stock(Call c, string name) => Record(c, new(name, c.Count(name)));

    /// <summary>Also what has run out: its cell leads to where more is found.</summary>
    public static List<VelkFodder> Stocks(Call c) => Kinds(c).ConvertAll(kind => Stock(c, kind.Name));

    /// <summary>So much experience in as few pieces as possible.</summary>
    public static IEnumerable<Goods> Worth(Call c, int exp)
    {
        foreach (var kind in Enumerable.Reverse(Kinds(c)))
        {
            if (exp >= kind.Exp)
                yield return new(kind.Name, exp / kind.Exp);
            exp %= kind.Exp;
        }
    }
}
