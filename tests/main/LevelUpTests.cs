using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Main;

public sealed class LevelUpTests : RealRealm
{
    /// <summary>Level reached, stages won, whether he is an older role, and what is announced.</summary>
    [Theory]
    [InlineData(10, 15, false, "")]
    [InlineData(10, 16, false, "moneytree")]
    [InlineData(15, 24, false, "rewards kills")]
    [InlineData(15, 24, true, "kills")]
    [InlineData(17, 24, true, "")]
    [InlineData(20, 24, false, "tower")]
    public async Task A_new_level_announces_what_it_has_opened(int level, int won, bool isOlder, string announced)
    {
        Do(c =>
        {
            (c.Player.Level, c.Player.CityGrows) = (level - 1, !isOlder);
            foreach (var stage in c.Rules.Stages.Normal.Take(won))
                c.Player.Campaign.Stages[stage.Key] = new() { Stars = 3 };
            c.GainExp(c.Rules.Level(level - 1).PlayerExp);
        });
        var answer = await Send<ServerAccept, VelkPlayerLevelupInfoExt>("getPlayerLevelUp", new());
        Assert.Equal(announced, string.Join(' ', answer.levelupInfo!.unlocks.Select(feature => feature.unlockId)));
    }
}
