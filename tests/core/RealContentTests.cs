/*
 * Runs the installed game content through the table and template classes: one test measures
 * English names in the label of an item cell, the other reads a known general in two languages
 * along with names and texts kept outside the tables. Both rely on the GameData created with each
 * test instance and disposed after it. The language is static state, so it is set before the
 * lookups that depend on it.
 */
using Banners.Client;
using Banners.Engine;

namespace Banners.Tests.Core;

public sealed class RealContentTests : IDisposable
{
    private readonly GameData data = new();

    public void Dispose() => data.Dispose();

    [Theory]
    [InlineData("ui_item_drop", 0, "soul_")]
    [InlineData("ui_item_packageChooseItem", 1, "jiangling_")]
    public void The_English_names_of_items_fit_under_their_cells(string cell, int position, string ofGenerals)
    {
        LocalizationHelper.resetLanguage(Languages.English);
        Assets.AddFolder(Repository.Content);
        WindowElements.Register();
        var caption = Templates.Create(cell, new SceneObject("root"))!.Get<UILabelContainer>()!.labels[position]!;
        // Taken from the id column, while the actors below are identified by their name column and
        // kept if their initialstar is above 0.
        var items = ResTableContainer.GetTable("item")!.GetCol("id")!;
        var generals = ResTableContainer
            .GetTable("actor")!
            .GetCol("name")!
            .Where(id => ResTableFullNameWrapper.GetIntItem("actor", id, "initialstar") > 0);
        string[] ids = [.. items, .. generals.Select(id => ofGenerals + id)];
        // Without this check an empty table would pass, since no name could then be cut.
        Assert.NotEmpty(ids);
        string[] cut = [.. ids.Select(VelkDropHelper.VelkDropTitle).Where(IsCut)];
        Assert.True(cut.Length == 0, string.Join(", ", cut));

        bool IsCut(string name)
        {
            // One label serves for measuring each name: the text has to be set before Laid is
            // read, so that the layout is that of this name.
            caption.Text = name;
            return caption.Laid.IsCut;
        }
    }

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
        // Draws 200 names, so that a bad part in the word lists has a fair chance to turn up.
        Assert.All(Enumerable.Range(0, 200).Select(_ => names.Next()), name => Assert.Matches("^[A-Za-z]{4,12}$", name));
        Assert.True(System.Text.Ascii.IsValid(ResourceManager.instance.LoadNotice()));
        // Read by the order of its columns.
        Assert.All(ResTableContainer.GetTable("graphicMatrix")!.GetRowAll("3")!.Take(10), flag => Assert.Equal("1", flag));
    }
}
