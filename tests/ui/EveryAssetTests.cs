/*
 * Builds the scene, makes an object from each window or cell template that a class can be found
 * for, adds the class and gathers complaints instead of stopping at the first. They reach one list
 * in three ways: the template and picture checks return them, the log hands errors to Note, and
 * TryOut adds controls without a handler. The field now tells Add which asset and class a
 * complaint belongs to, so it is set before the class is added. At the end the list is compared
 * with the known faults in both directions.
 */
using System.Reflection;
using Banners.Client;
using Banners.Engine;

namespace Banners.Tests.UI;

/// <summary>
/// Creates every window and cell, gives it its class, shows and closes it. Whatever a class looks for and doesn't find comes out
/// in one failure, and so do controls that nobody answers to.
/// </summary>
public sealed class EveryAssetTests : IDisposable
{
    /// <summary>Faults that are known. The list may only grow shorter: what doesn't occur any more must go.</summary>
    private static readonly string[] known = [];

    /// <summary>Classes that no name leads to: pop-ups, and the windows that the start makes.</summary>
    private static readonly Dictionary<string, Type> others = new()
    {
        ["ui_win_rule"] = typeof(VelkRuleView),
        ["ui_win_ruledialog"] = typeof(VelkRuleDialogView),
        ["ui_win_receiveditemview"] = typeof(VelkReceivedItemView),
        ["alertview"] = typeof(VelkAlertView),
        ["Loading"] = typeof(VelkLoading),
        ["shadow"] = typeof(VelkShadow),
        ["couplebackfx"] = typeof(CoupleBackFxManager),
        ["Dialog"] = typeof(VelkUIDialog),
        ["BattleLoading"] = typeof(VelkBattleLoading),
        ["topwindow"] = typeof(VelkTopWindowContent),
        ["chatwindow"] = typeof(VelkChatWindow),
        ["descWindow"] = typeof(DescProp),
        ["talentDescWindow"] = typeof(TalentDescProp),
        ["WiseskillDesWindow"] = typeof(WiseskillDesView),
        ["guide"] = typeof(VelkNewGuideController),
        ["floatView"] = typeof(VelkFloatView),
        ["sysnoticeview"] = typeof(VelkSysNoticeView),
        ["huodongbottom"] = typeof(VelkHuoDongBottomView),
        ["pvpbottom"] = typeof(VelkPVPBottomView),
        ["centerview"] = typeof(VelkCenterView),
        ["packagebottom"] = typeof(VelkPackageBottomView),
        ["ui_win_daychongzhi"] = typeof(daychongzhiVelkUIManager),
        ["ui_win_dayxiaofei"] = typeof(dayxiaofeiVelkUIManager),
        ["ui_win_leijixiaofei"] = typeof(leijixiaofeiVelkUIManager),
        ["ui_win_leijichongzhi"] = typeof(leijichongzhiVelkUIManager),
        ["ui_win_leijidenglu"] = typeof(leijidengluVelkUIManager),
        ["ui_win_lianxuchongzhi"] = typeof(lianxuchongzhiVelkUIManager),
        ["ui_win_xianshi"] = typeof(xianshiVelkUIManager),
        ["ui_win_dayxianshi"] = typeof(dayxianshiVelkUIManager),
        ["ui_win_qianggou"] = typeof(qianggouVelkUIManager),
        ["ui_win_dayqianggou"] = typeof(dayqianggouVelkUIManager),
        ["ui_win_duihuan"] = typeof(duihuanVelkUIManager),
        ["ui_win_leijiduihuan"] = typeof(leijiduihuanVelkUIManager),
        ["ui_win_xiaofeirank"] = typeof(xiaofeirankVelkUIManager),
        ["ui_win_zhanlirank"] = typeof(zhanlirankVelkUIManager),
        ["ui_win_kuafuxiaofeirank"] = typeof(kuafuxiaofeirankVelkUIManager),
        ["ui_win_BulletinBoard"] = typeof(BulletinBoardUIManager),
        ["ui_win_vipgift"] = typeof(vipgiftVelkUIManager),
        ["ui_win_monthcard"] = typeof(monthcardVelkUIManager),
        ["ui_win_lifetimecard"] = typeof(LifeTimeCardVelkUIManager),
        ["ui_win_growthfund"] = typeof(growthfundVelkUIManager),
        ["ui_win_giftcode"] = typeof(giftcodeVelkUIManager),
        [VelkChatRowProp.Cell] = typeof(VelkChatRowProp),
        ["ui_win_chat_head"] = typeof(VelkChatHeadProp),
    };

    private readonly GameData data = new();
    private readonly List<string> faults = [];

    /// <summary>What is being tried.</summary>
    private (string Asset, Type? Class) now = ("", null);

    /// <summary>
    /// The subscription comes last, so errors logged while the scene starts don't count as faults
    /// of a window. The field data is made earlier still, since field initialisers run before this
    /// body.
    /// </summary>
    public EveryAssetTests()
    {
        World.Reset();
        GameScene.Load(static config => config.Set("LoginURL", "http://127.0.0.1:1/"));
        UIController.instance.MainWindow = "";
        InitManager.instance.afterUpdate(false, false);
        World.Frame();
        Log.Written += Note;
    }

    public void Dispose()
    {
        // Written is static: without this step it would keep the finished test object alive and go
        // on calling its Note.
        Log.Written -= Note;
        data.Dispose();
    }

    private void Note(Log.Level level, string text)
    {
        // One window of a kind lives already.
        if (level == Log.Level.Error && !text.StartsWith("Multi objects", StringComparison.Ordinal))
            Add(text);
    }

    /// <summary>With the line of the window, else of its class, that has the name in question.</summary>
    private void Add(string fault)
    {
        // Takes what stands between the first two quotation marks: a fault that ends in for "Go"
        // gives Go. Without quotation marks the split has a single part, name is null and the
        // asset's file alone serves as the place.
        string? name = fault.Split('"').ElementAtOrDefault(1);
        // The asset's own file is searched first, for the bare name. Only when that gives null are
        // the files of the class searched, there with quotation marks, as C# writes a string.
        string? place =
            name == null
                ? null
                : Repository.Place(name, "content", $"{now.Asset}.xml")
                    ?? Repository.Place($"\"{name}\"", "src/client", $"{now.Class?.Name}*.cs");
        faults.Add($"{place ?? $"{now.Asset}.xml"}: {fault}");
    }

    [Fact]
    public void Every_asset_has_what_its_class_looks_for()
    {
        var cells = Cells();
        int tried = 0;
        foreach (string asset in Assets.Names(".xml").Where(IsInterface))
        {
            // Stands before the search for a class, so templates that no class is found for are
            // checked too.
            faults.AddRange(Templates.Check(asset));
            // The first source that knows the asset wins: the cells of the lists, then the table
            // above, then the controller's own lookup. An asset unknown to all three is skipped
            // and not counted in tried.
            var type = cells.GetValueOrDefault(asset) ?? others.GetValueOrDefault(asset) ?? UIController.ScreenClass(asset);
            if (type == null || Templates.Create(asset, UIController.instance.Object) is not { } o)
                continue;
            now = (asset, type);
            tried++;
            // Also of what is hidden until a rare moment, which no sight shows.
            faults.AddRange(Legibility.MissingPictures(o.GetBelow<Painted>()));
            // For a class that is no UIManager, being added and living through the frame below is
            // the whole trial; its errors arrive through the log.
            if (o.Add(type) is UIManager screen)
                TryOut(screen);
            World.Frame();
            o.Destroy();
        }
        // Guards against a pass without work: if no assets or classes were found, there would be
        // hardly anything to complain about.
        Assert.True(tried > 20, "Hardly any asset has found its class");
        string[] found = [.. faults.Distinct()];
        // With A and B known, and B and C found, the failure names C as new and A as out of date,
        // while B is passed over. An empty known list lets no fault through.
        Assert.NoFaults(
            found.Except(known).Concat(known.Except(found).Select(k => $"No longer a fault, take it off the list: {k}"))
        );
    }

    /// <summary>
    /// Takes the screen through opening, showing and closing, during which logged errors come in
    /// through Note, and then asks it about the event of each control below it.
    /// </summary>
    private void TryOut(UIManager screen)
    {
        screen.Act(screen.doactive);
        screen.Act(screen.ShowUI);
        screen.Act(screen.deactive);
        // A class that only keeps the place of one that will come says nothing.
        if (
            screen
                .GetType()
                .GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                .Length == 0
        )
            return;
        // Reached only if the class itself declares an instance method. Inherited methods don't
        // count for that, but property accessors do.
        foreach (var control in screen.Object.GetBelow<UIEvent>())
            if (!screen.Handles(control.Object, control.EventName))
                Add($"{screen.GetType().Name} has no {control.EventName} for \"{control.Object.Name}\"");
    }

    /// <summary>
    /// The folder that holds the file decides, not the asset's name. If no file is found, both Path
    /// methods pass the null on and the answer is false.
    /// </summary>
    private static bool IsInterface(string asset) =>
        Path.GetFileName(Path.GetDirectoryName(Assets.Find(asset, ".xml"))) is "windows" or "cells";

    /// <summary>Every list says which cells it shows, and what they are.</summary>
    private static Dictionary<string, Type> Cells()
    {
        var cells = new Dictionary<string, Type>();
        foreach (var type in typeof(UIManager).Assembly.GetTypes())
        {
            // Read has to make an instance, which abstract classes and open generic ones don't
            // allow.
            if (type.IsAbstract || type.ContainsGenericParameters || !typeof(Component).IsAssignableFrom(type))
                continue;
            if (Read<string>(type, "PrefabName") is not { Length: > 0 } asset || Read<Type>(type, "ItemType") is not { } item)
                continue;
            // Several lists may show the same cell. The first one met gives the class, and TryAdd
            // ignores the others where Add would throw.
            cells.TryAdd(asset, item);
        }
        return cells;
    }

    /// <summary>
    /// Makes a fresh instance for each property, attached to no scene object, so a getter read here
    /// can rely only on what construction sets. Gives null if the property is missing or its value
    /// isn't a T.
    /// </summary>
    private static T? Read<T>(Type type, string property)
        where T : class =>
        type.GetProperty(property, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic) is { } found
            ? found.GetValue(Activator.CreateInstance(type)) as T
            : null;
}
