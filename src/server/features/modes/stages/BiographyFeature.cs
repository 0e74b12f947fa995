/*
 * Handles the duels of a general's biography, from the row in srv_biography to the answer for the
 * client. Find turns a row into a StageRule with the mode's common rules, StageOf rejects a
 * missing one, and Play wraps it in a StagePlay that Start, End and Sweep drive. After a fight or
 * a sweep the general's whole Story is built again, so it must come after the play has been
 * settled. Progress and attempts live with the player behind Call; the class keeps no state of its
 * own.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>Five duels from the life of every general, which give his souls. They are open to whoever has him.</summary>
public sealed class BiographyFeature : IFeature
{
    /// <summary>
    /// Besides naming the route that starts a fight, this is the kind given to StagePlay and the
    /// key for the battle formation, so changing it touches all three.
    /// </summary>
    private const string Kind = "LieZhuanBattle",
        Feature = "biography";

    public void Map(Router router)
    {
        router.Map<VelkLieZhuanReq, VelkLieZhuanItem>("LieZhuanDetail", Detail);
        router.Map<VelkStartLieZhuanReq, LevelInfo>(Kind, Start);
        router.Map<VelkLieZhuanEndReq, VelkLieZhuanBattleResp>("LieZhuanBattleEnd", End);
        router.Map<VelkLieZhuanSaoDangReq, VelkLieZhuanBattleResp>("LieZhuanSaoDang", Sweep);
        router.Map<VelkBuyLieZhuanCountReq, VelkBuyLieZhuanCountResp>("BuyLieZhuanCount", BuyAttempts);
    }

    /// <summary>The story that the screen opens with comes along; the others are asked for.</summary>
    public void Load(Call c, VelkMainPBRespExt main)
    {
        c.Open(
            Feature,
            (level, stage) => (main.sysInfo!.unlockLiezhuanLevel, main.sysInfo.unlockLiezhuanLevelId) = (level, stage)
        );
        // Only the first general of the battle formation gets a story here; an empty formation
        // gives an empty list.
        main.lieZhuans = [.. c.BattleFormation().Generals.Take(1).Select(general => Story(c, general))];
    }

    /// <summary>
    /// The general's name is what follows the souls prefix. Any other item is looked up under an
    /// empty name, for which a row would have to be called L__01. The player's level is tested here
    /// as well because IsOpen leaves it out.
    /// </summary>
    public IEnumerable<DropSource> Sources(Call c, string item) =>
        EpisodesOf(c, item.StartsWith(Purse.Souls, StringComparison.Ordinal) ? item[Purse.Souls.Length..] : "")
            .Select(stage => new DropSource(
                VelkDropSourceType.LIEZHUAN,
                DropSource.StatusOf(IsOpen(c, stage) && c.Player.Level >= stage.Needs, c.Progress(stage)),
                c.DropsOf(stage),
                stage.Soul,
                $"{stage.Number}"
            ));

    /// <summary>None for a name that is no general's.</summary>
    public static IEnumerable<StageRule> EpisodesOf(Call c, string general)
    {
        // Numbers are tried from 1 until a row is missing, so they must have no gap: without
        // number 3, a number 4 would not be listed.
        for (int number = 1; Find(c, general, number) is { } stage; number++)
            yield return stage;
    }

    public static Side Enemy(Call c, StageRule stage) =>
        Foes.Evened(c, stage, c.Rules.Number("biographyFoeLife")).Threaten(c.Rules, c.Rules.Number("modeThreatDamage"));

    /// <summary>
    /// Asking for duel 1 makes an unknown name fail with NoSuchLevel instead of giving an empty
    /// story.
    /// </summary>
    private static VelkLieZhuanItem Detail(Call c, VelkLieZhuanReq request) => Story(c, StageOf(c, request.wuJiangName, 1).Soul);

    /// <summary>
    /// Start, End and Sweep all build their play here, so opening, deeds and the chance of souls
    /// stay the same for the three.
    /// </summary>
    private static StagePlay Play(Call c, StageRule stage) =>
        new(c, Kind, stage)
        {
            IsOpen = IsOpen(c, stage),
            Deeds = [Deed.Biography],
            SoulChance = c.Rules.Number("biographySoulChance"),
        };

    private static LevelInfo Start(Call c, VelkStartLieZhuanReq request)
    {
        var stage = StageOf(c, request.wuJiangName, request.xiaoguanId);
        var level = Play(c, stage).Start(request.wuJiangs, request.wiseskillIds, Enemy(c, stage));
        // Comes after Start, so a start that throws leaves the formation as it was.
        c.MakeBattleFormation(Kind);
        return level;
    }

    private static VelkLieZhuanBattleResp End(Call c, VelkLieZhuanEndReq request)
    {
        var stage = StageOf(c, request.wuJiangName, request.xiaoguanId);
        var result = Play(c, stage).End(ReportOf(request));
        // Reported for a win in a fought battle; Sweep has no such step.
        if (result.isWin)
            c.Achieved(Deed.Chronicle, stage.Number, stage.Soul);
        return new() { battleEndResp = c.BattleEnd(result), lieZhuan = Story(c, stage.Soul) };
    }

    /// <summary>
    /// Also used by EventStagesFeature, whose battles end with the same request, so a change here
    /// affects both modes.
    /// </summary>
    public static BattleReport ReportOf(VelkLieZhuanEndReq request) =>
        new(request.isWin)
        {
            Seconds = request.duration,
            Survivors = request.activeCount,
            Kills = request.killItems,
        };

    private static VelkLieZhuanBattleResp Sweep(Call c, VelkLieZhuanSaoDangReq request)
    {
        var stage = StageOf(c, request.wuJiangName, request.xiaoguanId);
        // The request brings a count but its team is not asked for: the current battle formation
        // is used.
        var result = Play(c, stage).Sweep(request.count, c.BattleFormation());
        return new() { battleEndResp = c.BattleEnd(result), lieZhuan = Story(c, stage.Soul) };
    }

    private static VelkBuyLieZhuanCountResp BuyAttempts(Call c, VelkBuyLieZhuanCountReq request)
    {
        var stage = StageOf(c, request.wuJiangName, request.xiaoguanId);
        // The price has to be worked out before Buy, since it depends on how many were bought
        // already. The Record in the answer is made afterwards and so shows the next price.
        var price = new Goods(Purse.Gold, PriceOf(c, stage));
        bool sold = c.AttemptsAt(stage).Buy(stage.Attempts, price, Vip.Row(c).Int("biography"));
        return new()
        {
            xiaoguanId = stage.Number,
            success = sold,
            xiaoGuan = Record(c, stage),
            playerInfo = c.PlayerInfo(),
        };
    }

    private static VelkLieZhuanItem Story(Call c, string general) =>
        new() { wuJiang = general, xiaoGuans = [.. EpisodesOf(c, general).Select(stage => Record(c, stage))] };

    /// <summary>
    /// Silver is always listed among the drops, but player experience only when ExpFor gives more
    /// than zero. A duel without progress counts as not passed and has 0 stars.
    /// </summary>
    private static VelkLieZhuanXiaoGuan Record(Call c, StageRule stage) =>
        new()
        {
            wuJiang = stage.Soul,
            xiaoguanId = stage.Number,
            isPassed = c.Progress(stage) != null,
            leaveCount = c.AttemptsAt(stage).Left,
            totalCount = stage.Attempts,
            unlockLevel = stage.Needs,
            power = stage.Stamina,
            silver = stage.Silver,
            exp = c.ExpFor(stage.PlayerExp),
            dropItems =
            [
                .. c.DropsOf(stage),
                Purse.Silver,
                .. c.ExpFor(stage.PlayerExp) > 0 ? [Purse.PlayerExp] : Array.Empty<string>(),
            ],
            buyMoney = PriceOf(c, stage),
            buyCount = c.AttemptsAt(stage).Bought,
            star = c.Progress(stage)?.Stars ?? 0,
            fight = Foes.Power(c, stage),
        };

    /// <summary>
    /// Rises by the base price with every purchase: with a base of 20, the first costs 20, the
    /// second 40 and the third 60.
    /// </summary>
    private static int PriceOf(Call c, StageRule stage) => stage.AttemptPrice * (c.AttemptsAt(stage).Bought + 1);

    /// <summary>
    /// The player must own the general and have passed the duel before. The first duel looks for
    /// number 0, and a predecessor without a row doesn't block.
    /// </summary>
    private static bool IsOpen(Call c, StageRule stage) =>
        c.IsUnlocked(Feature)
        && c.Player.General(stage.Soul) != null
        && (Find(c, stage.Soul, stage.Number - 1) is not { } before || c.Progress(before) != null);

    /// <summary>
    /// The number is padded to two digits, so duel 3 of a general X is the row L_X_03. Stamina,
    /// attempts, price and first souls come from common rules and replace whatever the row gave.
    /// </summary>
    private static StageRule? Find(Call c, string general, int number) =>
        c.Rules.Data["srv_biography"].Find($"L_{general}_{number:00}") is not { } row
            ? null
            : StageRule.Read(c.Rules.Data, row) with
            {
                Mode = BattleMode.Biography,
                Soul = general,
                FirstWin = [new(Purse.Souls + general, c.Rules.Whole("biographyFirstSouls"))],
                Stamina = c.Rules.Whole("biographyStamina"),
                Attempts = c.Rules.Whole("biographyAttempts"),
                AttemptPrice = c.Rules.Whole("biographyPrice"),
            };

    private static StageRule StageOf(Call c, string general, int number) =>
        Find(c, general, number) ?? throw new GameError(GameError.NoSuchLevel);
}
