/*
 * Checks that a new ScratchFolder removes an abandoned neighbour, spares one in use and takes its
 * own folder away when disposed.
 */
using Banners.Game;

namespace Banners.Tests.Startup;

public class ScratchFolderTests
{
    [Fact]
    public void What_a_killed_game_has_left_goes_with_the_next_one_and_what_is_in_use_stays()
    {
        using var used = new ScratchFolder();
        // It shares the start of its name with a folder in use, but nobody holds its claim file
        // open.
        string left = Directory.CreateDirectory(used.Path + "-left").FullName;
        File.WriteAllText(Path.Combine(left, "claim"), "");
        string next;
        using (var folder = new ScratchFolder())
        {
            next = folder.Path;
            Assert.False(Directory.Exists(left));
            Assert.True(Directory.Exists(used.Path));
        }
        Assert.False(Directory.Exists(next));
    }
}
