/*
 * Starts the game without a window and looks at what stands in the world afterwards: cameras, root
 * objects, the session's hooks and the logo shown while files are prepared. The engine, the
 * resource manager and several helpers live in static state, so Load resets the world before it
 * builds the scene, and Dispose takes down what one test would otherwise hand to the next. Time
 * passes only by World.Frame, and the number of frames between steps is part of what is checked.
 */
using Banners.Client;
using Banners.Engine;

namespace Banners.Tests.Startup;

public sealed class BootTests : IDisposable
{
    private readonly GameData data = new();
    private readonly List<string> errors = [];

    /// <summary>
    /// The log is static, so this handler has to be removed again in Dispose; otherwise it would go
    /// on collecting for a test that has ended.
    /// </summary>
    public BootTests() => Log.Written += Note;

    /// <summary>
    /// Warnings and errors alike are kept, and only plain information is left out.
    /// </summary>
    private void Note(Log.Level level, string text)
    {
        if (level != Log.Level.Info)
            errors.Add(text);
    }

    public void Dispose()
    {
        // The helpers are taken down before the data is disposed of, since they may have read
        // their contents from its files.
        Log.Written -= Note;
        AuditMapHelper.Destroy();
        LocalVerison.Destroy();
        data.Dispose();
    }

    private static void Load()
    {
        // Start-up makes the files' manager itself.
        World.Reset();
        // The settings are given while the scene loads, so that start-up already finds them. The
        // login address points to a port of this machine where nobody answers, which lets a test
        // see a failed connection quickly.
        GameScene.Load(static config =>
        {
            config.Set("LoginURL", "http://127.0.0.1:1/");
            config.Set("zoneTag", "s1");
            config.Set("platform", "Desk");
        });
        World.Frame();
    }

    /// <summary>
    /// Counts root objects only; an object of the same name below another is not seen.
    /// </summary>
    private static int Count(string name) => World.Roots.Count(o => o.Name == name);

    [Fact]
    public void The_game_stands_after_the_first_step()
    {
        Load();
        // The tag is put together from two settings, s1 and Desk, with the platform in small
        // letters.
        Assert.Equal(("http://127.0.0.1:1/", "s1,desk"), (HttpBehaviour.instance.serverURL, HttpBehaviour.instance.zoneTag));
        Assert.Equal("ui_win_start", UIController.instance.MainWindow);
        var front = World.Find("Before3DUICamera")!.Get<Camera>()!;
        var back = World.Find("After3DUICamera")!.Get<Camera>()!;
        Assert.Equal(
            (5f, 1f, Layers.Mask("BeforeUILayer"), Layers.Mask("UILayer")),
            (front.Depth, back.Depth, front.Mask, back.Mask)
        );
        Assert.Equal(Screen.Height / 2, front.OrthoSize);
        Assert.DoesNotContain(errors, static e => e.Contains("Exception"));
        // A request has everything that it needs.
        string? error = null;
        HttpBehaviour.instance.ConnectServer((e, _) => error = e);
        // The answer comes through a callback, so frames must run until it has been called;
        // nothing would arrive by merely reading the variable.
        NetClient.Until(() => error != null);
        Assert.Equal("800", error);
    }

    [Fact]
    public void A_session_is_made_and_taken_down_any_number_of_times()
    {
        string[] ofTheSession =
        [
            "BattleCam",
            "HudTextCamera",
            "SysNoticeCam",
            "MainSceneLoader",
            "levelup",
            "HudTextRoot",
            "FightHUDInfo",
        ];
        Load();
        // Noted before a session exists, as the measure of what must remain when it has been
        // cleared.
        var lasting = World.Roots.Select(o => o.Name).ToArray();
        // The second time without a logout before it.
        InitManager.instance.afterUpdate(false, false);
        InitManager.instance.afterUpdate(true, false);
        World.Frame();
        // Two set-ups in a row must leave one of each and not two, or cameras and texts would be
        // drawn double.
        Assert.All(ofTheSession, name => Assert.Equal(1, Count(name)));
        Assert.False(World.Find("BattleCam")!.Get<Camera>()!.Enabled);
        Assert.True(GameScene.Root!.Get<LevelBehaviour>().IsAlive());
        SysDelegate.hideFloatHint!();

        // Values left over by a played session; clearing the status has to put them back, as
        // checked below.
        LocalPlayerData.CurrentZoneName = "zone";
        pveVelkUIManager.currentDaGuan = 7;
        SysDelegate.clearStatus!();
        // Names are sorted because only the same set of objects matters, not the order in which
        // they stand.
        Assert.Equal(lasting.Order(), World.Roots.Select(o => o.Name).Order());
        Assert.Null(GameScene.Root!.Get<LevelBehaviour>());
        Assert.Null(SysDelegate.hideFloatHint);
        Assert.Equal(("", 0), (LocalPlayerData.CurrentZoneName, pveVelkUIManager.currentDaGuan));
        // Whoever still calls a window of the old session calls nobody.
        SysDelegate.HideTopWindow!();
        SysDelegate.showMainScene!(true);
        Assert.False(SysDelegate.hasNewGuide!());
    }

    /// <summary>
    /// Read digit by digit, 21211 gives scene 2 from its first digit and general 2 from its third.
    /// Standing is the reverse of the other flags: with zeros, as in 10000, the general stands,
    /// while there are no effects or birds.
    /// </summary>
    [Theory]
    [InlineData(21211, 2, true, 2, false, true)]
    [InlineData(10000, 1, false, 0, true, false)]
    [InlineData(0, 0, false, 0, true, false)]
    public void The_start_screens_scene_is_packed_into_digits(
        int digits,
        int scene,
        bool fx,
        int general,
        bool stands,
        bool birds
    )
    {
        ResourceManager.instance.LoadConfig().Set("SceneType", digits);
        ResourceManager.instance.LoadConfig().Set("position", "1,2.5");
        var type = new VelkSceneType();
        Assert.Equal(
            (scene, fx, general, stands, birds),
            (type.sceneType, type.VelkhasFx, type.VelkwuJiangType, type.VelkisStand, type.VelkhasBird)
        );
        // The position set above has two parts only, and such a value is passed over in favour of
        // the default.
        Assert.Equal(default, type.Velkposition);
    }

    [Fact]
    public void Reviewed_games_show_other_windows()
    {
        Directory.CreateDirectory(Path.Combine(data.Player, "art", "config"));
        // Two keys differ only in their letters' case, and one entry is null. The first of the
        // pair must win, and the null must not spoil the rest of the map.
        File.WriteAllText(
            Path.Combine(data.Player, "art", "config", "auditMap.json"),
            """{ "ui_item_pay": "ui_item_payaudit", "UI_ITEM_PAY": "other", "nothing": null }"""
        );
        // The manager was made before the file was written, so it has to look through the folders
        // again to find it.
        ResourceManager.instance.Refresh();
        bool reviewed = true;
        // The function reads the variable at each call, so setting it to false later switches the
        // mapping off without loading anything again.
        SysDelegate.showAuditWindow = () => reviewed;
        Assert.Equal("ui_item_payaudit", AuditMapHelper.instance.LoadValue("UI_item_Pay"));
        // A window that the map does not mention keeps its own name.
        Assert.Equal("ui_win_other", AuditMapHelper.instance.LoadValue("ui_win_other"));
        reviewed = false;
        Assert.Equal("ui_item_pay", AuditMapHelper.instance.LoadValue("ui_item_pay"));
    }

    [Fact]
    public void A_class_is_found_by_its_name_in_any_letters()
    {
        var code = new SceneObject("code").Add<CodeHelper>();
        Assert.Equal(typeof(DownloadManager), code.GetType("downloadMANAGER"));
        Assert.Null(code.GetType("nobody"));
    }

    [Fact]
    public void The_logo_stays_until_all_is_prepared_and_says_what_went_wrong()
    {
        var work = new TaskCompletionSource();
        int begun = 0;
        LogoScript.Open(new([work.Task]), () => begun++);
        // Several frames pass with the work unfinished: the slider stays visible and the start
        // must not be called.
        for (int i = 0; i < 5; i++)
            World.Frame();
        Assert.True(World.Find("slider")!.Active);
        Assert.Equal(0, begun);
        work.SetResult();
        World.Frame();
        Assert.Equal(1, begun);
        World.Reset();

        // The counter is not reset, so 1 at the end proves that failed work has not begun the
        // game.
        LogoScript.Open(new([Task.FromException(new InvalidDataException("no room on the disk"))]), () => begun++);
        World.Frame();
        Assert.Null(World.Find("alert")!.Get<Label>()!.Text is "" ? null : "shown too early");
        // The message is expected on the second frame and not on the first, where the label must
        // still be blank.
        World.Frame();
        Assert.Equal((1, "no room on the disk"), (begun, World.Find("alert")!.Get<Label>()!.Text));
    }
}
