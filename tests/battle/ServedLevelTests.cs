/*
 * The server side builds a battle for five generals in each mode, the client plays it to its end,
 * and the result goes back to the server as a report. The two Ask calls share the battle id
 * "fight": the first starts it and returns the level, the second closes it with the report.
 * Between them the summary of the client's fight is copied row by row into the messages that the
 * server reads.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Battle;

/// <summary>What the server builds, the client fights to its end, and the server believes what comes of it.</summary>
public sealed class ServedLevelTests : RealRealm
{
    private static readonly List<string> Five =
    [
        ZhaoYun,
        ZhangFei,
        "wujiang_xiahoudun",
        "wujiang_zhugeliang",
        "wujiang_huangyueying",
    ];

    [Theory]
    [InlineData(BattleMode.Campaign, "xiaobing_dao*4/xiaobing_gong*2,wujiang_zhangjiao", true)]
    [InlineData(BattleMode.Siege, "xiaobing_dao*4/xiaobing_gong*3/xiaobing_dun", true)]
    [InlineData(BattleMode.Defence, "xiaobing_dao*4/xiaobing_gong*3", true)]
    [InlineData(BattleMode.Arena, "wujiang_zuoci,wujiang_guojia", true)]
    [InlineData(BattleMode.Biography, "xiaobing_dao*6,wujiang_lvbu", true)]
    [InlineData(BattleMode.Gates, "wujiang_lvbu,wujiang_guojia", true)]
    [InlineData(BattleMode.EndlessRoad, "xiaobing_dao*4/xiaobing_gong*4/wujiang_bosszhangliang", true)]
    [InlineData(BattleMode.EndlessRoad, "xiaobing_dao*200,xiaobing_gong*100", false)]
    [InlineData(BattleMode.WorldBoss, "wujiang_bosszhangjiao", false)]
    [InlineData(BattleMode.LimitedBoss, "wujiang_bosslvbu", false)]
    public void A_fight_of_each_mode(BattleMode mode, string army, bool won)
    {
        // The two giant modes are judged by the damage done, so no win is expected there.
        bool giant = mode is BattleMode.WorldBoss or BattleMode.LimitedBoss;
        var level = Ask(c =>
        {
            c.Give(Five.Select(name => new Goods(name, 1)));
            c.Player.Generals.ForEach(general => general.Level = 15);
            // Huang Yueying has all her skills; the others fight without their locked ones.
            c.Player.General(Five[^1])!.Equipment.ForEach(piece => piece.BreakLevel = 3);
            c.Player.WiseSkills["junshi_leigu"] = new();
            var map = c.Rules.Map(
                mode switch
                {
                    BattleMode.Siege => "scene_hulao_siege",
                    BattleMode.Defence => "scene_julu_defence",
                    _ => "scene_julu",
                }
            );
            // A slash parts the army into groups that are parsed one by one:
            // "xiaobing_dao*4/xiaobing_gong*3" makes two.
            var enemy = Side.Army(c, 8, army.Split('/').Select(Goods.Parse)).Scale(giant ? 100 : 1, 1);
            return c.StartBattle(new("fight", "", mode, map, Side.Of(c, c.RequireTeam(Five, ["junshi_leigu"])), enemy));
        });

        using var stage = new FightStage();
        var summary = stage.Ground.Fight(level)!;
        // Hurt is taken from the first enemy general's lost life and stays 0 outside the giant
        // modes.
        var report = new BattleReport(summary.isWin)
        {
            Survivors = summary.alivePlayerCnt,
            Kills = [.. summary.playerInfo.Select(row => new KillWuJiangItem { wuJiang = row.name, killCount = row.killCnt })],
            Own =
            [
                .. summary.playerInfo.Select(row => new Wound
                {
                    Name = row.name,
                    LifeLost = row.bloodLoss,
                    Rage = row.lq,
                    Dead = !row.alive,
                }),
            ],
            Hurt = giant ? summary.enemyInfo.First(row => row.isWujiang).bloodLoss : 0,
        };
        var outcome = Ask(c => c.EndBattle("fight", report))!;
        Assert.Equal((won, Five.Count), (outcome.Won, outcome.Own.Count()));
        // A won fight needs one kill by the five. The lost one, against 300 soldiers, needs more
        // than 20, which shows that they fought before they fell.
        Assert.True(giant ? outcome.Hurt > 0 : Five.Sum(outcome.KillsOf) > (won ? 0 : 20));
    }
}
