/*
 * Checks that Legibility.Faults names what a player couldn't read on a page. Each row is written
 * as a template into a temporary folder, built on the stage and searched; an empty expectation
 * means that no fault may be found.
 */
using Banners.Engine;

namespace Banners.Tests.Engine;

public sealed class LegibilityTests : IDisposable
{
    /// <summary>
    /// Left open at the end, so that a row can add attributes before it closes the tag.
    /// </summary>
    private const string Word = "<label style='body' text='Banners of Han'";

    private readonly InterfaceStage stage = new();
    private readonly string folder = Directory.CreateTempSubdirectory("banners").FullName;

    public void Dispose()
    {
        stage.Dispose();
        Directory.Delete(folder, true);
    }

    [Theory]
    [InlineData("", $"{Word}/>{Word} pos='0 24'/>")]
    [InlineData("overlap", $"{Word}/>{Word} pos='60 8'/>")]
    [InlineData("", $"{Word}/>{Word} alpha='0'/>")]
    [InlineData("", $"{Word}/><sprite size='400 300' hit='yes'/>{Word}/>")]
    [InlineData("overlap", $"{Word}/><sprite size='190 60' hit='yes'/>{Word}/>")]
    [InlineData("", $"{Word} fit='shrink' size='125 24'/>")]
    [InlineData("cut", $"{Word} fit='shrink' size='60 24'/>")]
    [InlineData("too small", $"<group scale='0.7'>{Word}/></group>")]
    [InlineData("off the screen", $"{Word} pos='600 0'/>")]
    [InlineData("", $"<scroll size='300 100'>{Word} pos='0 -50'/>{Word} pos='0 -900'/></scroll>")]
    [InlineData("cut", $"<scroll size='300 100'>{Word} pos='120 0'/></scroll>")]
    [InlineData("no picture", "<sprite skin='never_painted'/>")]
    public void What_cannot_be_read_is_named(string fault, string content)
    {
        // At 20 pixels a group scaled by 0.7 shows letters of 14, which is too small.
        File.WriteAllText(Path.Combine(folder, "styles.xml"), "<styles><text name='body' px='20'/></styles>");
        File.WriteAllText(Path.Combine(folder, "page.xml"), $"<window>{content}</window>");
        Templates.Samples = true;
        Assets.AddFolder(folder);
        // No art is loaded here.
        foreach (var thumb in Templates.Create("page", stage.Root)!.GetBelow<ScrollThumb>())
            thumb.Object.Destroy();
        // Keeps the kind of each fault and drops the details after the first colon or comma.
        // Joining them makes a second, unexpected fault fail the row too.
        Assert.Equal(fault, string.Join(' ', Legibility.Faults().Select(found => found.Split(':', ',')[0])));
    }
}
