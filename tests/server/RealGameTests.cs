/*
 * Plays the whole campaign over the server's own requests, as one client with one general, against
 * a local server on the installed tables. Chapters are taken in order of difficulty, and the local
 * function Win fights one stage and records the player's new level. That level, shared with the
 * main loop, decides when earlier stages must be replayed before the next one is tried. The
 * chapter reward is claimed only after all chapters are shown as passed.
 */
using Banners.Messages;
using Banners.Server;

namespace Banners.Tests.Server;

public sealed class RealGameTests
{
    /// <summary>Meets every army, drop, reward and level-up of the campaign with the real tables.</summary>
    [Fact]
    public async Task The_campaign_can_be_played_to_its_end()
    {
        var clock = new ServerFixture.TestClock();
        await using var server = await LocalServer.Start(
            new()
            {
                Content = GameData.Installed,
                Clock = clock,
                Seed = 1,
                PasswordRounds = 1,
                Language = "en",
            }
        );
        using var client = new TestClient(server.Url, GameContent.Open(GameData.Installed).Deployment);
        await client.Play("conqueror");
        async Task<VelkMainPBRespExt> State() => (await client.Send<VelkMainPBReq, VelkMainPBRespExt>("syncMainInfo", new()))!;
        var state = await State();
        Assert.Single(state.wuJiangDetails);

        // Win overwrites this from each battle's reply, so the replay loop below ends once enough
        // experience has raised it. A refused or lost replay fails its assertion instead of
        // repeating.
        int level = 1;
        (int Chapter, int Stage) furthest = default;
        foreach (int chapter in state.pveDaGuanIndex.OrderBy(c => c.difficulty).Select(c => c.id).ToList())
        {
            var stages = (
                await client.Send<VelkDaGuanDetailReq, VelkDaGuanDetail>("LoadPVEDaGuanDetail", new() { daguanID = chapter })
            )!;
            Assert.Equal(chapter < 100 ? 10 : 4, stages.xiaoGuans.Count);
            foreach (var stage in stages.xiaoGuans)
            {
                // Whoever is not strong enough yet fights on where he has already won.
                while (level < stage.level)
                    Assert.True(await Win(furthest.Chapter, furthest.Stage));
                Assert.True(await Win(chapter, stage.id), $"{chapter}-{stage.id} ended with code {client.Code}");
                // Chapters numbered 100 and up are fought but never become the place for replays.
                // After stage 10 of chapter 3, replays stay at (3, 10) until another chapter below
                // 100 is won.
                if (chapter < 100)
                    furthest = (chapter, stage.id);
            }
        }
        // The earlier state was fetched before any battle, so the pass marks must be asked for
        // again.
        state = await State();
        Assert.All(state.pveDaGuanIndex, c => Assert.True(c.pass));
        async Task<bool> HasZhugeLiang() =>
            (await State()).wuJiangs.Exists(g => g is { name: "wujiang_zhugeliang", isWuJiang: true });
        // Checked before the claim too, so that the general's later presence can only come from
        // the reward.
        Assert.False(await HasZhugeLiang());
        Assert.True(
            (
                await client.Send<VelkPveChapterRewardReq, VelkGetPassChapterRewardResp>(
                    "GetPassChapterReward",
                    new() { daguanId = 6 }
                )
            )!.success
        );
        Assert.True(await HasZhugeLiang());

        async Task<bool> Win(int chapter, int stage)
        {
            // The server runs on this clock, so a fought battle takes 181 minutes of its time, and
            // eight span just over a day.
            clock.Now += TimeSpan.FromHours(3);
            if (
                await client.Send<VelkStartPVEPB, LevelInfo>(
                    "PVEBattle",
                    new()
                    {
                        daguanID = chapter,
                        xiaoguanID = stage,
                        wuJiangs = ["wujiang_zhaoyun"],
                    },
                    false
                ) == null
            )
                return false;
            // Moves the clock by the same minute that is reported as a duration of 60.
            clock.Now += TimeSpan.FromMinutes(1);
            var end = new VelkPVEBattleEndReq
            {
                daguanID = chapter,
                xiaoguanID = stage,
                isWin = true,
                activePlayerCount = 1,
                duration = 60,
            };
            var reply = (await client.Send<VelkPVEBattleEndReq, VelkPVEBattleResp>("PVEBattleEnd", end))!.battleEndResp!;
            level = reply.playerInfo!.Level;
            return reply.resp!.isWin;
        }
    }
}
