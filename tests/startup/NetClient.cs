/*
 * Sets up the client's HTTP transport for tests and drives it from the test's own thread. The
 * constructor fills static places, such as GameScene.Root and the SysDelegate callbacks, so Ask
 * and Connect need a NetClient or a loaded game to be there first. Both start a request and then
 * step frames through Until until its callback has run.
 */
using System.Diagnostics;
using Banners.Client;
using Banners.Engine;

namespace Banners.Tests.Startup;

/// <summary>The client's transport with everything it stands on, as it is while the game runs.</summary>
internal sealed class NetClient : IDisposable
{
    private readonly GameData data = new();

    /// <summary>Title, text, button and action of every warning shown.</summary>
    public readonly List<(string Title, string Text, string Button, Action? Press)> Warnings = [];

    public NetClient(string url, int timeout = 15)
    {
        ResourceManager.instance.LoadConfig().Set("timeout", timeout);
        var root = new SceneObject("game");
        root.Add<MsgCenter>();
        GameScene.Root = root;
        SysDelegate.wwwPost = WWWAdapter.WWWPost;
        SysDelegate.wwwGet = WWWAdapter.WWWGet;
        // A text comes back as its key, so a test can compare a warning with the key instead of a
        // translation.
        SysDelegate.getLocalStr = static key => key;
        SysDelegate.showWarning = (title, text, button, press, _) => Warnings.Add((title, text, button, press));
        root.Add<HttpBehaviour>().serverURL = url;
    }

    public static HttpBehaviour Http => HttpBehaviour.instance;
    public string Player => data.Player;

    /// <summary>Runs the game in real time until something has happened.</summary>
    public static void Until(Func<bool> happened, int seconds = 20)
    {
        long start = Stopwatch.GetTimestamp();
        // The condition is checked before each frame, so one that already holds runs none.
        while (!happened())
        {
            Assert.True(Stopwatch.GetElapsedTime(start).TotalSeconds < seconds, "It never happened");
            World.Frame();
            World.EndFrame();
            Thread.Sleep(1);
        }
    }

    /// <summary>Sends a request and waits for its outcome.</summary>
    public static (string? Error, T? Reply) Ask<T>(string name, object request, bool retry = false)
        where T : class
    {
        (string? Error, T? Reply)? outcome = null;
        // The pair is nullable as a whole: null means that no answer has come, whereas (null,
        // reply) is an answer without an error.
        Http.Request<object, T>(
            name,
            request,
            (e, r) => outcome = (e, r),
            er: true,
            dr: true,
            showLoading: false,
            retry,
            includeOther: false
        );
        Until(() => outcome != null);
        return outcome!.Value;
    }

    public static string? Connect()
    {
        // Success is reported as null, so waiting needs a start value other than null.
        string? error = "none yet";
        Http.ConnectServer((e, _) => error = e);
        Until(() => error != "none yet");
        return error;
    }

    public void Dispose()
    {
        LocalVerison.Destroy();
        // The delegates are static and would otherwise stay in force for the next test.
        SysDelegate.calcSign = null;
        SysDelegate.showLoading = SysDelegate.hideLoading = null;
        data.Dispose();
    }
}
