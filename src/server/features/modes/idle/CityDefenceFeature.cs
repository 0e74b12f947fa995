/*
 * Serves the requests of the city defence, from opening the screen to ending a fight. A handler
 * builds a new IdleCamp for its call; the constructor refuses a locked mode and adds the silver
 * earned since the last visit, so all state read from the camp is up to date. Start and End are
 * tied together by the Fight key, and only a won End pays the prize and moves the stage on.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>City defence: three lent generals hold a gate against waves of raiders.</summary>
public sealed class CityDefenceFeature : IFeature
{
    private const string Mode = "citydefence",
        Fight = "enterDefenceCityFight";

    private static readonly string[] waves = ["wave1", "wave2", "wave3"];

    public void Map(Router router)
    {
        router.Map<ShouChengEnterSceneReq, ShouChengEnterSceneRes>("enterDefenceCityUi", Enter);
        router.Map<ShouchengLevelData, ShouchengPlayerData>("updateDefenceCityWuJiangLevel", Raise);
        router.Map<XiehcengReq, XiehcengResp>(
            "guajiSliverRewards",
            (c, _) => new() { silver = new IdleCamp(c, Mode).State.Silver }
        );
        router.Map<TiaozhanShouchengData, LevelInfo>(Fight, Start);
        router.Map<ShouchengBattleEndReq, ShouchengBattleEndResp>("defenceCityFightEnd", End);
    }

    private static ShouChengEnterSceneRes Enter(Call c, ShouChengEnterSceneReq request)
    {
        var camp = new IdleCamp(c, Mode);
        var standings = camp.Standings();
        return new()
        {
            sliver = camp.State.Silver,
            playerRankInfo = camp.Best<ShouChengPlayersInfo>(standings),
            playerCurrentRank = standings.Of(c.Player.Id)?.Rank ?? 0,
            currentGuanQia = camp.State.Stage,
            sliverReward = camp.Prize,
            guanQiaWuJiangList = camp.Cards<ShouChengwujiangInfo>(),
        };
    }

    /// <summary>
    /// A refused step, such as an unknown general or too little silver, changes nothing and raises
    /// no error. The client learns it from the unchanged levels and silver in the reply.
    /// </summary>
    private static ShouchengPlayerData Raise(Call c, ShouchengLevelData request)
    {
        var camp = new IdleCamp(c, Mode);
        camp.Raise(request.wujiangming, request.LevelUp);
        return new()
        {
            guanQiaWuJiangList = camp.Cards<ShouChengwujiangInfo>(),
            sliver = camp.State.Silver,
            guaQia = camp.State.Stage,
        };
    }

    private static LevelInfo Start(Call c, TiaozhanShouchengData request)
    {
        var camp = new IdleCamp(c, Mode);
        var army = c.Rules.Data["srv_army"][camp.Stage["raiders"]];
        // Waves that the army row leaves empty are dropped, so the battle gets one to three of
        // them. The stage holds percentages: raiderLife 150 multiplies life by 1.5.
        var raiders = camp.Enemies([.. waves.Select(army.GoodsIn).Where(wave => wave.Count > 0)])
            .Scale(camp.Stage.Int("raiderLife") / 100.0, camp.Stage.Int("raiderAttack") / 100.0);
        return c.StartBattle(
            new(Fight, camp.Stage.Key, BattleMode.Defence, c.Rules.Map(camp.Stage["city"]), camp.Own(), raiders)
        );
    }

    private static ShouchengBattleEndResp End(Call c, ShouchengBattleEndReq request)
    {
        // Asked before the camp is built, because its constructor throws for a locked mode and the
        // client would get an error instead of an empty reply.
        if (!c.IsUnlocked(Mode))
            return new();
        var camp = new IdleCamp(c, Mode);
        var generals = camp.Generals;
        // The counts carry no names. They are matched by position to the order of the general
        // table, the same order in which Cards lists them.
        int[] counts = [request.kill1, request.kill2, request.kill3];
        List<KillWuJiangItem> kills =
        [
            .. generals.Zip(counts, (name, count) => new KillWuJiangItem { wuJiang = name, killCount = count }),
        ];
        var reply = new ShouchengBattleEndResp { guanQiaWuJiangList = camp.Cards<ShouChengwujiangInfo>() };
        if (c.EndBattle(Fight, new(request.isWin) { Kills = kills }) is not { Won: true } outcome)
            return reply;
        reply.isWin = true;
        // Prize depends on the current stage, so it is read and earned before Advance. With an
        // idlePrize of 50, winning stage 4 pays 200; read afterwards it would be 250.
        reply.silver = camp.Prize;
        reply.zhanshaOne = outcome.KillsOf(generals[0]);
        reply.zhanshaTwo = outcome.KillsOf(generals[1]);
        reply.zhanshaThree = outcome.KillsOf(generals[2]);
        camp.Earn(camp.Prize);
        camp.Advance();
        return reply;
    }
}
