using Banners.Client;
using Banners.Engine;

namespace Banners.Tests.Core;

public sealed class RealContentTests : IDisposable
{
    private readonly GameData data = new();

    public void Dispose() => data.Dispose();

    [Fact]
    public void The_game_reads_what_the_compiler_wrote()
    {
        InstalledData.Check();
        LocalizationHelper.resetLanguage("zh-hans");
        Assert.Equal("job80", ResTableFullNameWrapper.GetItem("actor", "wujiang_zhaoyun", "job"));
        Assert.Equal("赵云", ResTableFullNameWrapper.GetItem("actor", "wujiang_zhaoyun", "title"));
        LocalizationHelper.resetLanguage("en");
        Assert.Equal("Zhao Yun", ResTableFullNameWrapper.GetItem("actor", "wujiang_zhaoyun", "title"));
        // What a player reads outside of the tables has its English twin too.
        Assets.AddFolder(Path.Combine(Repository.Content, "names"));
        var names = new RoleNames();
        Assert.All(Enumerable.Range(0, 200).Select(_ => names.Next()), name => Assert.Matches("^[A-Za-z]{4,12}$", name));
        Assert.True(System.Text.Ascii.IsValid(ResourceManager.instance.LoadNotice()));
        // Read by the order of its columns.
        Assert.All(ResTableContainer.GetTable("graphicMatrix")!.GetRowAll("3")!.Take(10), flag => Assert.Equal("1", flag));
    }
}
