/*
 * Lifts a player by one level on the server and checks which unlocks the answer to
 * getPlayerLevelUp lists. Level, stages, days and the kind of role are set first, because together
 * they decide what is announced.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Main;

public sealed class LevelUpTests : RealRealm
{
    /// <summary>Level reached, stages won, days played, whether he is an older role, and what is announced.</summary>
    [Theory]
    [InlineData(10, 15, 1, false, "")]
    [InlineData(10, 16, 1, false, "moneytree")]
    [InlineData(11, 17, 9, false, "goals")]
    [InlineData(11, 17, 10, false, "")]
    [InlineData(15, 24, 1, false, "rewards kills")]
    [InlineData(15, 24, 1, true, "kills")]
    [InlineData(17, 24, 1, true, "")]
    [InlineData(20, 24, 1, false, "tower")]
    public async Task A_new_level_announces_what_it_has_opened(int level, int won, int days, bool isOlder, string announced)
    {
        Do(c =>
        {
            (c.Player.Level, c.Player.CityGrows) = (level - 1, !isOlder);
            c.Player.Deeds[nameof(Deed.Login)].Total = days;
            foreach (var stage in c.Rules.Stages.Normal.Take(won))
                c.Player.Campaign.Stages[stage.Key] = new() { Stars = 3 };
            // He starts one level lower and gains what that level asks for: to reach 10 he stands
            // at 9 and receives Level(9).PlayerExp.
            c.GainExp(c.Rules.Level(level - 1).PlayerExp);
        });
        var answer = await Send<ServerAccept, VelkPlayerLevelupInfoExt>("getPlayerLevelUp", new());
        // Joined with blanks, so the order counts too, and an empty text means that nothing is
        // announced.
        Assert.Equal(announced, string.Join(' ', answer.levelupInfo!.unlocks.Select(feature => feature.unlockId)));
    }
}
