/*
 * Runs the loaded game against a ScriptedServer and checks which windows open and which requests
 * go out. The constructor resets the world, puts a list in the browser's place and loads the scene
 * with the login address pointing at the server. Each test that needs answers sets server.Answer,
 * a function from request to reply. Begin and Click act on the static UIController, and
 * NetClient.Until steps frames until the awaited state is reached.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Tests.Startup;

/// <summary>The whole game up to its windows, against a server that says what a test wants.</summary>
public sealed class PageTests : IDisposable
{
    private readonly GameData data = new();
    private readonly ScriptedServer server = new();
    private readonly List<string> opened = [];

    public PageTests()
    {
        World.Reset();
        Browser.Launch = opened.Add;
        GameScene.Load(config => config.Set("LoginURL", server.Url));
        if (!VelkShadow.instance.IsAlive())
            new SceneObject("shadow").Add<VelkShadow>();
        InitManager.instance.afterUpdate(false, false);
        if (!VelkFloatView.instance.IsAlive())
            new SceneObject("floatView").Add<VelkFloatView>();
    }

    private static void Begin(string window)
    {
        UIController.instance.ResetMain(window, true, null);
        // The window must be current and also done with showing, or a click that follows could
        // come too early.
        NetClient.Until(() => Current == window && !UIController.instance.IsShowingWindow);
    }

    public void Dispose()
    {
        LocalVerison.Destroy();
        AuditMapHelper.Destroy();
        server.Dispose();
        data.Dispose();
    }

    private static string Current => UIController.instance.currentWindow;

    /// <summary>
    /// The handler's name is built from the object's: Click("Send") finds the object Send and
    /// passes OnSendVelkClick.
    /// </summary>
    private static void Click(string name) =>
        UIController.instance.OnClick(UIController.instance.uiManager!.Object.Find(name)!, $"On{name}VelkClick");

    [Fact]
    public void A_report_goes_out_once_it_has_title_and_text()
    {
        bool accepted = false;
        // This runs anew for every request and reads accepted at that moment, so setting it later
        // changes the next answer.
        server.Answer = r =>
            r.Name == "firstConnect"
                ? server.Handshake(r, "session")
                : ScriptedServer.Reply(new VelkObjPackage<UpdateBugRes> { obj = new() { result = accepted } }, server.Key);
        NetClient.Connect();
        Begin("ui_win_uniwebview");
        UIController.instance.ShowWindow(null, "ui_win_updatebug", true, null);
        NetClient.Until(() => Current == "ui_win_updatebug" && !UIController.instance.IsShowingWindow);
        var inputs = UIController.instance.uiManager!.Object.Get<UIInputContainer>()!.inputs;
        inputs[0].Text = "旗";
        // There is a title but no text yet, so this click must send nothing. The count of one
        // report, and the full text in it, show that further down.
        Click("Send");
        inputs[1].Text = "The banner hangs upside down";
        Click("Send");
        NetClient.Until(() => server.Named("playerFeedback").Length == 1 && !VelkHttpWrapper.instance.isRequiring);
        var sent = server.Named("playerFeedback")[0].Read<UpdateBugReq>(server.Key);
        Assert.Equal(("旗", "The banner hangs upside down"), (sent.title, sent.text));
        // After a refusal the window stays open and keeps what was typed, so the next click can
        // send it again.
        Assert.Equal(("ui_win_updatebug", "旗"), (Current, inputs[0].Text));
        accepted = true;
        Click("Send");
        NetClient.Until(() => Current != "ui_win_updatebug");
    }

    [Fact]
    public void Without_a_browser_the_player_is_handed_the_address()
    {
        // Replaces the list from the constructor: launching now throws, and the address has to end
        // up in the clipboard.
        Browser.Launch = _ => throw new FileNotFoundException();
        Begin("ui_win_updatebug");
        VelkWebViewer.init();
        VelkWebViewer.OpenURL("https://example.org/pay/7", null);
        NetClient.Until(() => Clipboard.Text == "https://example.org/pay/7");
    }

    private sealed class PayPages : DesktopActivity
    {
        public override string? selfWebOrderUrl(string order) => "https://pay.example.org/page";

        /// <summary>
        /// The &amp; and = must arrive in the address as 9%26x%3D1. Unescaped, they would add a
        /// parameter x of their own.
        /// </summary>
        public override string? selfAppId() => "9&x=1";
    }

    [Fact]
    public void A_payment_on_a_web_page_lasts_until_the_player_is_back()
    {
        GenSDKHelper.Use(new PayPages());
        Begin("ui_win_updatebug");
        var sdk = GenSDKHelper.instance;
        var paid = new List<string>();
        sdk.PayType = 2;
        sdk.submit("db 1", "zone", "7", "Xuande", 3, 1, "order", "21", "gold", "a heap", "6", "60", paid.Add);
        NetClient.Until(() => opened.Count == 1 && !UIController.instance.IsShowingWindow);
        Assert.Equal(
            "https://pay.example.org/page?cmd=createOrder&productId=21&serverId=db%201&playerId=7&appId=9%26x%3D1",
            opened[0]
        );
        // Looking at the game for a moment ends nothing.
        sdk.OnFocusChanged();
        Assert.True(sdk.IsInSubmit);
        // Closing the window is what ends the payment: the callback gets an empty text and
        // IsInSubmit goes back to false.
        Click("Close");
        NetClient.Until(() => paid.Count == 1);
        Assert.Equal(("", false, "ui_win_updatebug"), (paid[0], sdk.IsInSubmit, Current));
        // The activity is held statically, so a plain one is put back for the tests that follow.
        GenSDKHelper.Use(new());
    }

    private sealed class StartScreen : UIManager;

    [Fact]
    public void Who_loses_the_server_is_told_and_starts_anew()
    {
        string folder = Directory.CreateTempSubdirectory("banners").FullName;
        File.WriteAllText(Path.Combine(folder, "ui_win_start.xml"), "<window><panel/></window>");
        Assets.AddFolder(folder);
        Templates.Extend(
            "window",
            static (e, o) =>
            {
                // The extension acts just while an object named "test" is in the scene, which
                // keeps StartScreen out of other tests' start windows.
                if (e.Asset == "ui_win_start" && World.Find("test") != null)
                    o.Add<StartScreen>();
            }
        );
        _ = new SceneObject("test");
        (string Text, Action? Press)? told = null;
        SysDelegate.showWarning = (_, text, _, press, _) => told = (text, press);
        // The number of requests goes into the session's name, so a handshake after further
        // requests gives a different session from the one that was lost.
        server.Answer = r =>
            r.Name == "firstConnect"
                ? server.Handshake(r, "session " + server.Requests.Length)
                : ScriptedServer.Reply(new ServerAccept(), server.Key);
        NetClient.Connect();
        Begin("ui_win_updatebug");
        // Moved away from the login address, so that the check below can tell whether starting
        // anew returns to it.
        HttpBehaviour.instance.serverURL = server.Url + "zone";

        // The server was started anew and knows nobody.
        var answers = server.Answer;
        // To this single byte the client shows the warning with text 921 and leaves the request's
        // callback uncalled.
        server.Answer = static _ => [22];
        HttpBehaviour.instance.Request<ServerAccept, ServerAccept>(
            "buy",
            new(),
            (_, _) => Assert.Fail("nobody is called"),
            true,
            true,
            true,
            true,
            false
        );
        NetClient.Until(() => told != null);
        Assert.Equal(SysDelegate.getLocalStr!("921"), told!.Value.Text);
        // If the text were missing and the key came back instead, the line above would still pass.
        Assert.NotEqual("921", told.Value.Text);
        told.Value.Press!();
        NetClient.Until(() => Current == "ui_win_start" && !UIController.instance.IsShowingWindow);
        Assert.Equal(server.Url, HttpBehaviour.instance.serverURL);
        server.Answer = answers;
        Assert.Null(NetClient.Connect());
        Assert.Null(NetClient.Ask<ServerAccept>("buy", new ServerAccept()).Error);
        Directory.Delete(folder, true);
    }
}
