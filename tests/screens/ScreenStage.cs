using Banners.Client;
using Banners.Engine;
using Banners.Server;
using Banners.Tests.Service;

namespace Banners.Tests.Screens;

/// <summary>Real windows over the real content, and a server that answers what a test says.</summary>
internal sealed class ScreenStage : IDisposable
{
    private readonly GameData data = new();
    private readonly Dictionary<string, Action<ServiceStage.Exchange>> replies = [];

    public readonly List<ServiceStage.Exchange> Sent = [];
    public readonly List<string> Warnings = [];
    public readonly FaultWatch Faults = new();

    /// <summary>What the last question would do if the player agreed.</summary>
    public Action? Agree;

    public ScreenStage()
    {
        World.Reset();
        RealmHours.Here = ServerOptions.Fixed(7);
        Screen.Resize(1280, 720);
        GameScene.Load(static config => config.Set("LoginURL", ""));
        UIController.instance.MainWindow = "ui_win_uniwebview";
        InitManager.instance.afterUpdate(false, false);
        SysDelegate.wwwPost = (_, body, headers) =>
        {
            var asked = new ServiceStage.Exchange(headers["URL"], body);
            Sent.Add(asked);
            replies.GetValueOrDefault(asked.Name)?.Invoke(asked);
            return asked;
        };
        // Sounds are loaded with the start screen.
        SysDelegate.playUISound = null;
        SysDelegate.showWarning = (_, text, _, _, _) => Warnings.Add(text);
        SysDelegate.showAlertView = (_, text, _, _, _, onSure, _, _) =>
        {
            Warnings.Add(text);
            Agree = onSure;
        };
        Until(() => UIController.instance.uiManager != null);
    }

    public static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    /// <summary>Fails the test for every logged error, and for every request that it has left without an answer.</summary>
    public void Dispose()
    {
        foreach (var asked in Sent.Where(asked => !asked.isDone))
            Faults.Add($"The request \"{asked.Name}\" got no answer.");
        Faults.Dispose();
        data.Dispose();
        Faults.Check();
    }

    public void Reply<T>(string name, T reply) => replies[name] = asked => asked.Answer(reply);

    public void ReplyBare<T>(string name, T reply) => replies[name] = asked => asked.AnswerBare(reply);

    /// <summary>The requests of a name so far, decoded.</summary>
    public T[] Requests<T>(string name) => [.. Sent.Where(s => s.Name == name).Select(s => s.Read<T>())];

    public static void Until(Func<bool> happened) => PlayedGame.Until(happened, "what the test waits for");

    public static void Frames(int count) => PlayedGame.Frames(count);

    public static T Open<T>(WindowCall window)
        where T : UIManager
    {
        bool open = false;
        UIController.instance.ShowWindow(UIController.instance.uiManager!.Object, window, true, () => open = true);
        Until(() => open);
        return (T)UIController.instance.uiManager!;
    }

    /// <summary>Presses a control and lets the reply come in.</summary>
    public static void Press(string control)
    {
        PlayedGame.Press(control);
        Until(() => !Session.isRequiring);
        Frames(2);
    }

    /// <summary>The hint that rises now; empty without one.</summary>
    public static string Hint =>
        VelkFloatView.instance.Object.GetBelow<Label>() is [{ Object.Active: true } label, ..] ? label.Text : "";

    public static string Text(string key) => VelkLocalizationWrapper.getLocalStr(key);
}
