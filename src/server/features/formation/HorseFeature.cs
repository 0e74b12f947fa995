using Banners.Messages;

namespace Banners.Server;

/// <summary>Horses that stand in the stable: called with their spirits, released for fodder, or brought by a casket.</summary>
public sealed class HorseFeature : IFeature
{
    private const int Done = 0,
        Refused = 1,
        Positions = 4,
        MostHorses = 2000;

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkCheckHorseResp>(
            "checkHorse",
            (c, _) => new() { horses = [.. c.Player.Stable.Horses.Select(h => Summary(c, h))], horseSouls = [.. Spirits(c)] }
        );
        router.Map<VelkHorseCompoundReq, VelkHorseCompoundResp>("horseCompound", Compound);
        router.Map<VelkHorseDecomposeReq, VelkHorseDecomposeResp>(
            "horseDecomposeReward",
            (c, request) => Release(c, request.horseId, onlyTell: true)
        );
        router.Map<VelkHorseDecomposeReq, VelkHorseDecomposeResp>(
            "horseDecompose",
            (c, request) => Release(c, request.horseId, onlyTell: false)
        );
        router.Map<VelkBatchHorseDecomposeReq, VelkBatchHorseDecomposeResp>("horseDecomposeBatch", ReleaseMany);
        router.Map<VelkHorseTalentCustomGetReq, VelkHorseTalentCustomGetResp>("sureGiftHorse", OpenCasket);
    }

    public void Load(Call c, VelkMainPBRespExt main) =>
        c.Open("gifted", (level, _) => main.sysInfo!.unlockTalentPlayerLevel = level);

    public bool Receive(Call c, Goods goods)
    {
        if (c.Rules.Data["srv_horse"].Find(goods.Name) == null)
            return false;
        for (long i = 0; i < goods.Count && c.Player.Stable.Horses.Count < MostHorses; i++)
            Add(c, goods.Name);
        return true;
    }

    public void Shelve(Call c) => Shelf.Sort(c.Player.Stable.Horses, c.Player.Stable.Shelved, horse => c.Rules.Knows(horse.Name));

    /// <param name="c">The request that brings the horse.</param>
    /// <param name="name">A row of table horse.</param>
    /// <param name="talents">By position.</param>
    public static HorseState Add(Call c, string name, int[]? talents = null)
    {
        int best = Rule(c, name).Int("aptitude");
        var horse = new HorseState
        {
            Id = ++c.Player.Stable.LastId,
            Name = name,
            Talents = talents ?? [],
            Aptitudes = [.. Enumerable.Range(0, 4).Select(_ => c.Random.Next(best * 3 / 10, best * 6 / 10 + 1))],
        };
        c.Player.Stable.Horses.Add(horse);
        return horse;
    }

    private static Table.Row Rule(Call c, string horse) => c.Rules.Data["srv_horse"][horse];

    private static int Star(Call c, string horse) => c.Rules.Data["horse"][horse].Int("color");

    private static VelkHorseBase Summary(Call c, HorseState horse) =>
        new()
        {
            horseId = horse.Id,
            horseName = horse.Name,
            star = Star(c, horse.Name),
            level = horse.Level,
            curExp = horse.Exp,
            isAwake = horse.Awake,
            lifeAptitude = horse.Aptitudes[0],
            phyHurtAptitude = horse.Aptitudes[1],
            magHurtAptitude = horse.Aptitudes[2],
            critAptitude = horse.Aptitudes[3],
        };

    private static VelkHorseSoul Spirit(Call c, string horse) =>
        new()
        {
            horseName = horse,
            count = (int)c.Count(Purse.HorseSpirit + horse),
            needCount = Rule(c, horse).Int("souls"),
        };

    private static IEnumerable<VelkHorseSoul> Spirits(Call c) =>
        c.Rules.Data["srv_horse"].Rows.Select(r => Spirit(c, r.Key)).Where(s => s.count > 0);

    private static VelkHorseCompoundResp Compound(Call c, VelkHorseCompoundReq request)
    {
        if (
            c.Rules.Data["srv_horse"].Find(request.horseName) is not { } rule
            || !c.Take(Purse.HorseSpirit + request.horseName, rule.Int("souls"))
        )
            return new() { status = Refused };
        return new()
        {
            status = Done,
            horse = Summary(c, Add(c, request.horseName)),
            horseSoul = Spirit(c, request.horseName),
        };
    }

    private static VelkHorseDecomposeResp Release(Call c, int id, bool onlyTell)
    {
        if (c.Player.Stable.Horses.Find(h => h.Id == id) is not { } horse)
            return new() { status = Refused };
        var fodder = Rule(c, horse.Name).GoodsIn("fodder");
        if (!onlyTell)
            Release(c, [horse]);
        return new()
        {
            status = Done,
            addFodders = [.. fodder.Select(f => Fodder(c, f))],
            fodders = AllFodder(c),
        };
    }

    /// <summary>Only those that nobody has raised: one press must not cost the work of weeks.</summary>
    private static VelkBatchHorseDecomposeResp ReleaseMany(Call c, VelkBatchHorseDecomposeReq request)
    {
        var chosen = c.Player.Stable.Horses.FindAll(h =>
            h is { Awake: false, Level: 1, Exp: 0 } && request.horseType.Contains(Star(c, h.Name))
        );
        if (chosen.Count == 0)
            return new() { status = Refused };
        return new()
        {
            status = Done,
            addFodders = [.. Release(c, chosen).Select(f => Fodder(c, f))],
            fodders = AllFodder(c),
            horseId = chosen.ConvertAll(h => h.Id),
        };
    }

    private static List<Goods> Release(Call c, List<HorseState> horses)
    {
        var fodder = Goods.Sum(horses.SelectMany(h => Rule(c, h.Name).GoodsIn("fodder")));
        c.Give(fodder);
        c.Player.Stable.Horses.RemoveAll(horses.Contains);
        return fodder;
    }

    private static VelkFodder Fodder(Call c, Goods goods) =>
        new()
        {
            fodderName = goods.Name,
            count = Cap.Int(goods.Count),
            star = c.Rules.Data["item"][goods.Name].Int("color"),
        };

    private static List<VelkFodder> AllFodder(Call c) =>
        [
            .. c
                .Player.Goods.Where(g => Purse.IsFodder(g.Key))
                .OrderBy(g => g.Key, StringComparer.Ordinal)
                .Select(g => Fodder(c, new(g.Key, g.Value))),
        ];

    // ---- caskets with a gifted horse ----

    /// <summary>What is known of the horse before the casket is opened; null when the item holds none.</summary>
    public static VelkHorseTalentCustom? Preview(Call c, string casket)
    {
        if (c.Rules.Data["srv_gifted"].Find(casket) is not { } rule)
            return null;
        string horse = rule["horse"];
        return new()
        {
            horseName = horse,
            star = Star(c, horse),
            horseTalentInfos =
            [
                .. Enumerable
                    .Range(0, Positions)
                    .Select(pos =>
                        IsOpen(c, horse, pos)
                            ? new VelkHorseTalentInfo
                            {
                                pos = pos,
                                talentLevel = rule.Int("talents"),
                                isInit = true,
                            }
                            : new() { pos = pos, talentId = -1 }
                    ),
            ],
        };
    }

    private static VelkHorseTalentCustomGetResp OpenCasket(Call c, VelkHorseTalentCustomGetReq request)
    {
        if (
            c.Player.Level < c.Rules.Unlock("gifted").Level
            || Preview(c, request.horseCustomBoxId) is not { } gift
            || !c.Take(request.horseCustomBoxId, 1)
        )
            return new() { playerInfo = c.PlayerInfo() };
        int level = gift.horseTalentInfos.Max(t => t.talentLevel);
        // The last digit of a talent is its level; no horse has two of a kind.
        int[] known = [.. c.Rules.Data["horseTalent"].Rows.Select(r => int.Parse(r.Key)).Where(id => id % 10 == level)];
        c.Random.Shuffle(known);
        int[] talents = [.. gift.horseTalentInfos.Select((t, i) => t.talentId < 0 ? 0 : known[i])];
        gift.horseTalentInfos = [.. talents.Select((id, pos) => id == 0 ? gift.horseTalentInfos[pos] : Talent(c, id, pos))];
        return new()
        {
            success = true,
            horse = gift,
            horseBase = Summary(c, Add(c, gift.horseName, talents)),
            packageItems = c.ChangedStacks(),
            playerInfo = c.PlayerInfo(),
        };
    }

    /// <summary>Green horses have one talent, and each better colour one more.</summary>
    private static bool IsOpen(Call c, string horse, int position) => position < Star(c, horse) - 1;

    private static VelkHorseTalentInfo Talent(Call c, int id, int position) =>
        new()
        {
            talentId = id,
            talentName = c.Text(c.Rules.Data["horseTalent"][$"{id}"]["talentName"]),
            talentLevel = id % 10,
            attributeNum = $"{id % 10 * c.Rules.Whole("talentStep")}",
            isInit = true,
            isGet = true,
            pos = position,
        };
}
