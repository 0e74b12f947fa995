using Banners.Messages;

namespace Banners.Server;

/// <summary>The idle stage: three lent generals against one boss, who keeps his wounds until the day turns.</summary>
public sealed class IdleStageFeature : IFeature
{
    private const string Mode = "idlestage",
        Fight = "enterFight";

    private const int MainBoss = 0x2;

    // The generals and the boss that a request names are not asked: the tables say who they are.
    public void Map(Router router)
    {
        router.Map<GuajiPlayerInfo, GuajiResp>("enterGuanQia", Enter);
        router.Map<LevelData, PlayerData>("updateWuJiangLevel", Raise);
        router.Map<GuajiPlayerInfo, PlayerData>("guanQiaDebugData", (c, _) => State(new(c, Mode)));
        router.Map<TiaozhanGuajiData, LevelInfo>(Fight, Start);
        router.Map<GuajiBossBattleEndReq, GuajiBossBattleEndResp>("fightEnd", End);
    }

    private static GuajiResp Enter(Call c, GuajiPlayerInfo request)
    {
        var camp = new IdleCamp(c, Mode);
        return new() { ranks = camp.Best<GuajiPlayersInfo>(camp.Standings()), playerData = State(camp) };
    }

    private static PlayerData Raise(Call c, LevelData request)
    {
        var camp = new IdleCamp(c, Mode);
        camp.Raise(request.wujiangming, request.LevelUp);
        return State(camp);
    }

    private static PlayerData State(IdleCamp camp) =>
        new()
        {
            guanQiaWuJiangList = camp.Cards<GuajiwujiangInfo>(),
            sliver = camp.State.Silver,
            guaQia = camp.State.Stage,
            bossName = camp.Stage["boss"],
        };

    private static LevelInfo Start(Call c, TiaozhanGuajiData request)
    {
        var camp = new IdleCamp(c, Mode);
        // Only here, so that a fight over midnight ends with the wounds that it began with.
        if (camp.State.WoundDay != c.Today)
            camp.State.BossWound = 0;
        camp.State.WoundDay = c.Today;
        string boss = camp.Stage["boss"];
        var enemy = camp.Enemies([new Goods(boss, 1)])
            .Scale(camp.Stage.Int("bossLife") / 100.0, camp.Stage.Int("bossAttack") / 100.0)
            .Carry(new Dictionary<string, Wound> { [boss] = new() { LifeLost = camp.State.BossWound } });
        enemy.Fighters.Single().flag |= MainBoss;
        return c.StartBattle(new(Fight, boss, BattleMode.Campaign, c.Rules.Map(camp.Stage["map"]), camp.Own(), enemy));
    }

    private static GuajiBossBattleEndResp End(Call c, GuajiBossBattleEndReq request)
    {
        if (c.EndBattle(Fight, new(request.isKill) { Hurt = request.hurt }) is not { } outcome)
            return new();
        var camp = new IdleCamp(c, Mode);
        long life = outcome.Battle.EnemyLife[outcome.Battle.Target];
        long before = camp.State.BossWound;
        long after = Math.Min(before + outcome.Hurt, outcome.Won ? life : life - 1);
        // The shares of all fights against him add up to the prize.
        int silver = (int)(camp.Prize * after / life - camp.Prize * before / life);
        camp.Earn(silver);
        camp.State.BossWound = after;
        if (after == life)
            camp.Advance();
        return new() { hurt = Cap.Int(after - before), silver = silver };
    }
}
