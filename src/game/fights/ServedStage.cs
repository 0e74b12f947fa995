using Banners.Client;
using Banners.Messages;
using Banners.Server;

namespace Banners.Game;

/// <summary>A stage of the campaign as the server lays it out, for a team of the stage's own level.</summary>
internal static class ServedStage
{
    /// <summary>The name is chapter and number, such as "1-3". Null if there is no such stage.</summary>
    public static LevelInfo? Level(string name, IEnumerable<string> team, int seed)
    {
        if (name.Split('-') is not [var first, var second])
            return null;
        if (!int.TryParse(first, out int chapter) || !int.TryParse(second, out int number))
            return null;
        return Task.Run(Ask).GetAwaiter().GetResult();

        async Task<LevelInfo?> Ask()
        {
            await using var server = await LocalServer.Start(new() { Content = GameFolders.Installed, Seed = seed });
            return server.Realm.Act(
                new Session([], TimeProvider.System.GetUtcNow()),
                c => c.Rules.Stages.Find(chapter, number) is { } stage ? Build(c, stage, team) : null
            );
        }
    }

    private static LevelInfo Build(Call c, StageRule stage, IEnumerable<string> team)
    {
        var own = Side.Army(c, stage.Level, team.Select(general => new Goods(general, 1)));
        var level = Levels.Build(c, stage.Mode, stage.Map, own, CampaignFeature.Enemy(c, stage));
        level.specId = stage.Story;
        return level;
    }
}
