/*
 * Checks how window files become widgets, how their faults are told and how windows fit the
 * screen. Check writes the shared styles and a window "w" into a temporary folder, loads Assets
 * from there and returns the faults that Templates.Check finds. Most tests then build or look up
 * "w" through Templates and examine its lists, its places or the log. The last one checks the
 * game's own windows and cells instead.
 */
using Banners.Engine;

namespace Banners.Tests.Engine;

public sealed class TemplateTests : IDisposable
{
    private const string Styles = """
        <styles>
          <color name="red" value="ff0000"/>
          <text name="body" px="20" color="red"/>
          <template name="icon" size="80 80" mark="">
            <group owner="yes" size="{size}">
              <sprite bind="sprite:0" skin="white" size="100%-10 50%"/>
              <sprite bind="{mark}" skin="white"/>
              <content/>
            </group>
          </template>
          <template name="loop"><group><loop/></group></template>
        </styles>
        """;

    private readonly InterfaceStage stage = new();
    private readonly string folder = Directory.CreateTempSubdirectory("banners-").FullName;

    public void Dispose()
    {
        stage.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private void Write(string file, string xml) => File.WriteAllText(Path.Combine(folder, file), xml);

    private List<string> Check(string xml)
    {
        Write("styles.xml", Styles);
        Write("w.xml", xml);
        Assets.Clear();
        Assets.AddFolder(folder);
        return Templates.Check("w");
    }

    /// <summary>
    /// The number behind the colon decides the place in a list, not the order in the file: the icon
    /// with object:0 comes after the row and still stands first. A widget may be in several lists
    /// at once.
    /// </summary>
    [Fact]
    public void Widgets_are_found_by_position_in_the_lists_of_their_owner()
    {
        Assert.NoFaults(
            Check(
                """
                <window>
                  <row count="3" from="1" step="100 0"><icon name="i{n}" bind="object:{n}" mark="sprite:1"/></row>
                  <icon bind="object:0 object2:0 field:first"><label bind="label:0" name="inner"/></icon>
                  <group empty="label:1"/>
                  <label bind="label:0" name="outer"/>
                  <group owner="yes" bind="object:4" empty="label:0"><label bind="label:1"/></group>
                </window>
                """
            )
        );
        var window = Templates.Create("w")!;
        var lists = window.Components.OfType<SceneObjectContainer>().ToList();
        Assert.Equal(["group", "i1", "i2", "i3", "group"], lists[0].pars.Select(o => o.Name));
        Assert.Same(lists[0].pars[0], lists[1].pars.Single());
        Assert.Same(lists[0].pars[0], window.Get<FieldContainer>()!.Find<SceneObject>("first"));
        // The lists of a copy hold the copy's widgets.
        Assert.All(lists[0].pars, o => Assert.Same(window, o.Parent));
        // The icon's group is an owner, so "inner" goes into its list and not into the window's.
        // Position 1 was declared empty and is kept as null, where a mere gap would be a fault.
        Assert.Equal(["outer", null], window.Get<UILabelContainer>()!.labels.Select(l => l?.Object.Name));
        Assert.Equal(["inner"], lists[0].pars[0].Get<UILabelContainer>()!.labels.Select(l => l.Object.Name));
        Assert.Equal(2, lists[0].pars[1].Get<UISpriteContainer>()!.sprites.Count);
        Assert.Single(lists[0].pars[0].Get<UISpriteContainer>()!.sprites);
        Assert.Null(lists[0].pars[4].Get<UILabelContainer>()!.labels[0]);
        // A row is centred on its middle: three at steps of 100 begin at -100.
        Assert.Equal([-100f, 0, 100], lists[0].pars.Skip(1).Take(3).Select(o => o.LocalPosition.X));
        var sprite = lists[0].pars[0].Get<UISpriteContainer>()!.sprites[0];
        // Of 80 by 80, "100%-10" leaves 70 and "50%" leaves 40.
        Assert.Equal((70f, 40f), (sprite.Width, sprite.Height));
    }

    /// <summary>
    /// Each window has one fault, and the comparison with a list of one fails if a second is
    /// reported for it. A fault inside a template is told with the template's file and line. The
    /// last row holds the words of the .NET XML parser.
    /// </summary>
    [Theory]
    [InlineData(
        "<window>\n<label bind=\"label:0\"/>\n<label bind=\"label:2\"/></window>",
        "w.xml(3): label list of \"w\": position 1 is missing"
    )]
    [InlineData(
        "<window><label bind=\"label:0\"/>\n<label bind=\"label:0\"/></window>",
        "w.xml(2): label list of \"w\": position 0 is given twice, first in line 1"
    )]
    [InlineData("<window>\n<sprite skin=\"white\" bind=\"label:0\"/></window>", "w.xml(2): this is no label: it has no Label")]
    [InlineData("<window>\n\n<lable/></window>", "w.xml(3): unknown element <lable>")]
    [InlineData("<window>\n<label txet=\"a\"/></window>", "w.xml(2): <label> has no attribute \"txet\"")]
    [InlineData("<window>\n<label style=\"nice\"/></window>", "w.xml(2): there is no text style \"nice\"")]
    [InlineData(
        "<window>\n<sprite skin=\"white\" color=\"00ff00\"/></window>",
        "w.xml(2): color=\"00ff00\" is a raw colour: give it a name in styles.xml"
    )]
    [InlineData("<window>\n<label pos=\"12\"/></window>", "w.xml(2): pos=\"12\" must be two numbers")]
    [InlineData("<window>\n<label name=\"{n}\"/></window>", "w.xml(2): {n} has no value here")]
    [InlineData("<window>\n<loop/></window>", "styles.xml(11): template \"loop\" stands in itself")]
    [InlineData(
        "<window>\n<label hidden=\"yes\"/></window>",
        "w.xml(1): \"label\" is hidden directly below the root and will be switched on with it: put it one level deeper"
    )]
    [InlineData(
        "<window>\n<label>\n</window>",
        "w.xml(3): The 'label' start tag on line 2 position 2 does not match the end tag of 'window'."
    )]
    public void A_fault_names_file_line_and_cause(string xml, string fault) => Assert.Equal([fault], Check(xml));

    [Fact]
    public void A_broken_file_gives_no_window_and_one_line_however_often_it_is_asked_for()
    {
        Check("<window>\n<label>\n</window>");
        var lines = new List<string>();
        void Hear(Log.Level level, string text) => lines.Add(text);
        // Listens from here on, so that lines written during Check do not count.
        Log.Written += Hear;
        Assert.Null(Templates.Create("w"));
        Assert.Null(Templates.Create("w"));
        Log.Written -= Hear;
        Assert.Single(lines);
    }

    [Fact]
    public void A_changed_file_is_read_anew_in_developer_runs()
    {
        Assert.NoFaults(Check("<window><group name=\"old\"/></window>"));
        // Reads the old state first, so that "new" can come only from a second reading.
        Assert.NotNull(Templates.Find("w")!.Find("old"));
        var changed = new List<string>();
        Assets.Changed += changed.Add;
        Assets.Watch();
        Write("w.xml", "<window><group name=\"new\"/></window>");
        // The news of a changed file comes at no fixed time, so this runs frames until it is
        // there. A template that cannot be found meanwhile counts as not yet, not as a failure.
        Assert.True(
            SpinWait.SpinUntil(
                () =>
                {
                    World.Frame();
                    return changed.Contains("w") && Templates.Find("w")?.Find("new") != null;
                },
                TimeSpan.FromSeconds(20)
            )
        );
        // Two delegates made from the same method of the same list are equal, so this takes off
        // the one added above.
        Assets.Changed -= changed.Add;
    }

    [Fact]
    public void Edges_of_a_window_follow_the_screen()
    {
        Assert.NoFaults(
            Check(
                """
                <window>
                  <group name="corner" at="top right" pos="-50 -30"/>
                  <group name="holder"><sprite name="ground" skin="white" size="1280 720" stretch="both"/></group>
                  <group name="middle" pos="10 20"/>
                  <button name="anywhere" size="1280 720" stretch="both"/>
                  <list name="list" pos="0 14" size="600 500" cell="100 100" stretch="high"/>
                </window>
                """
            )
        );
        var window = Templates.Create("w", stage.Root)!;
        (float, float) Place(string name) => (window.Find(name)!.LocalPosition.X, window.Find(name)!.LocalPosition.Y);
        Assert.Equal((590f, 330f), Place("corner"));
        Screen.Resize(2560, 1080);
        // The screen is wider than 16 to 9, so the height stays 720 and the scale is 1080 / 720 =
        // 1.5. Half the width of 1706.67, less 50, is 803.33.
        Assert.Equal(2560 / 1.5f / 2 - 50, Place("corner").Item1, 0.01);
        Assert.Equal(330, Place("corner").Item2, 0.01);
        Assert.Equal((10f, 20f), Place("middle"));
        Assert.Equal(2560 / 1.5f, window.Find("ground")!.Get<Sprite>()!.Width, 0.01);
        Assert.Equal(2560 / 1.5f, window.Find("anywhere")!.Get<HitArea>()!.Area.Width, 0.01);

        var list = window.Find("list")!;
        var view = list.Get<Panel>()!;
        list.Get<ScrollView>()!.MoveRelative(new(0, 80, 0));
        Screen.Resize(960, 1080);
        // Now the width decides: 960 / 1280 = 0.75 makes the height 1440, and the list grows by
        // the 720 gained, from 500 to 1220. Scrolling moves the list and its view against each
        // other, so their sum is still 14.
        Assert.Equal((14f, 1220f), (list.LocalPosition.Y + view.ViewCenter.Y, view.ViewSize.Y));
        window.Destroy();
        Screen.Resize(1280, 720);
    }

    /// <summary>Every window and cell of the game.</summary>
    [Fact]
    public void The_game_s_own_files_have_no_faults()
    {
        // An unknown element is a fault, so the client's own must be registered before the check.
        Client.WindowElements.Register();
        Assets.Clear();
        Assets.AddFolder(Repository.Content);
        Assert.NoFaults(
            Assets
                .Names(".xml")
                .Where(n => Path.GetFileName(Path.GetDirectoryName(Assets.Find(n, ".xml"))) is "windows" or "cells")
                .SelectMany(Templates.Check)
        );
    }
}
