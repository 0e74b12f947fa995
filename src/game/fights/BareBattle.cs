using Banners.Client;
using Banners.Messages;

namespace Banners.Game;

/// <summary>The game with all that a fight needs to be seen, but without server, login or any window below.</summary>
internal static class BareBattle
{
    /// <summary>The scripted levels that need no window of their own.</summary>
    public static readonly string[] Levels = ["spec1", "spec2", "spec3", "spec4"];

    public static void Open(string language)
    {
        GameScene.Load(config => config.Set(Languages.Setting, language));
        UIController.instance.MainWindow = "";
        InitManager.instance.afterUpdate(updated: false, updateCode: false);
        ResTableContainer.LoadTables();
        AudioManager.instance.InitAudios(null);
        DialogManager.instance.InitDialog();
        SysDelegate.HideTopWindow!();
    }

    /// <summary>One of <see cref="Levels"/>, in the player's hands.</summary>
    public static void Play(string level, string language)
    {
        Open(language);
        TestBattleVelkUIManager.Open();
        LevelBehaviour.instance.StartLocalLevel(LevelBehaviour.LoadLevelFromPB(level));
    }

    /// <summary>A level in the window that the game would give it, as far as that has been built.</summary>
    public static void Show(LevelInfo level)
    {
        if (level.specId == Story.Prologue)
        {
            UIController.instance.ShowWindow(null, "ui_win_prologue", true, null);
            return;
        }
        MsgCenter.instance.Subscribe(MsgDef.Notify_LevelLoaded, OpenWindow);
        LevelBehaviour.instance.StartLocalLevel(level);
    }

    private static void OpenWindow(object? message)
    {
        MsgCenter.instance.Unsubscribe(MsgDef.Notify_LevelLoaded, OpenWindow);
        var loaded = LoadedLevel.Of(message);
        UIController.instance.ShowWindow(null, battleVelkUIManager.With(loaded, mayRelease: true), true, loaded.Begin);
        // In the arenas it is the window that opens the camera.
        BattleCamera.instance.Open(false);
    }
}
