using Banners.Client;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Tests.Startup;

public sealed class PublisherTests : IDisposable
{
    /// <summary>Answers as a test wants it and notes what it is asked.</summary>
    private sealed class Publisher : DesktopActivity
    {
        public readonly List<string> Asked = [];
        public int Receipts;
        /// <summary>
        /// Null means that the publisher has no answer, which differs from an empty name.
        /// </summary>
        public string? Name;

        public override string? channel() => Name;

        public override int isStandardClientPay() => Receipts;

        /// <summary>
        /// Takes the purchase at once, so no test has to press a button at the till.
        /// </summary>
        protected override void ShowTill(string name, string contents, Action onTake, Action onCancel) => onTake();

        public override void finish() => Asked.Add("finish");

        public override void doLogin(string? address) => Asked.Add($"doLogin {address ?? "null"}");
    }

    /// <summary>
    /// Nothing is expected to listen on port 1, so a request from these tests ends as a failed
    /// connection and a warning.
    /// </summary>
    private readonly NetClient client = new("http://127.0.0.1:1/");
    private readonly Publisher publisher = new();
    private readonly GenSDKHelper sdk;
    private readonly List<string> opened = [],
        paid = [];
    /// <summary>
    /// The last alert that was shown, with what its yes button does; null as long as none has come
    /// up.
    /// </summary>
    private (string Title, Action? Yes)? question;

    public PublisherTests()
    {
        GenSDKHelper.Use(publisher);
        Browser.Launch = opened.Add;
        SysDelegate.showLoading = SysDelegate.hideLoading = static () => { };
        // Only the title and the sixth argument, the action behind yes, are kept; a later alert
        // replaces an earlier one.
        SysDelegate.showAlertView = (title, _, _, _, _, yes, _, _) => question = (title, yes);
        new SceneObject("service").Add<VelkHttpWrapper>();
        new SceneObject("windows").Add<UIController>();
        sdk = new SceneObject("sdk").Add<GenSDKHelper>();
    }

    public void Dispose()
    {
        // The publisher is held statically, so without a fresh one this test's recorder would go
        // on answering after its end.
        GenSDKHelper.Use(new());
        client.Dispose();
    }

    /// <summary>
    /// The text "order 5" is what the tests later hand to doSubmitSuccess, and paid grows by one
    /// entry for each call of the last argument.
    /// </summary>
    private void Pay() => sdk.submit("db", "zone", "7", "Xuande", 3, 1, "order 5", "21", "gold", "a heap", "6", "60", paid.Add);

    /// <summary>
    /// Only null falls back to the configured "os": the empty name set next is taken as an answer
    /// and returned as it is. Setting the mode to true at the end takes back a prologue that was
    /// switched on before.
    /// </summary>
    [Fact]
    public void The_configuration_speaks_where_the_publisher_is_silent()
    {
        Assert.Equal("os", sdk.Channel);
        publisher.Name = "";
        Assert.Equal("", sdk.Channel);
        Assert.Equal(32, sdk.Udid.Length);
        Assert.Equal(Device.Identifier, sdk.Udid);
        sdk.HasPrologue = true;
        Assert.True(sdk.HasPrologue);
        sdk.setMode(true);
        Assert.False(sdk.HasPrologue);
    }

    /// <summary>
    /// The request to the server fails, which shows as one warning, and the submit stays open with
    /// nothing paid. The three calls of doSubmitSuccess that follow may pay once between them;
    /// Receipts is raised only before the last.
    /// </summary>
    [Fact]
    public void A_purchase_is_not_paid_before_the_server_has_heard_of_it()
    {
        Pay();
        Assert.True(sdk.IsInSubmit);
        NetClient.Until(() => client.Warnings.Count == 1);
        Assert.Empty(paid);
        sdk.doSubmitSuccess("order 5");
        Assert.False(sdk.IsInSubmit);
        sdk.doSubmitSuccess("-1");
        publisher.Receipts = 1;
        sdk.doSubmitSuccess("");
        Assert.Single(paid);
    }

    /// <summary>
    /// PayType 1 chooses checkAibeiOrder, but IsPlatformSubmit outranks it: the address turns to
    /// checkOrder although PayType is still 1.
    /// </summary>
    [Fact]
    public void Orders_that_cannot_be_made_are_told()
    {
        sdk.PayType = 1;
        Assert.Equal("checkAibeiOrder", sdk.checkOrderUrl);
        Pay();
        // The connection fails; asking again would be another order, so the player decides.
        NetClient.Until(() => client.Warnings.Count == 1);
        Assert.Equal("networking_retry", client.Warnings[0].Button);
        sdk.IsPlatformSubmit = true;
        Assert.Equal("checkOrder", sdk.checkOrderUrl);
    }

    /// <summary>
    /// The question comes when the key is let go, not while it is held. Each half runs two frames,
    /// so that a question which needs a frame to get through would show as well. One "finish" comes
    /// from the yes button, the other from DoGameQuit with null.
    /// </summary>
    [Fact]
    public void The_back_key_asks_before_the_game_ends()
    {
        Input.Hold(Key.Escape);
        World.Frame();
        World.Frame();
        Assert.Null(question);
        Input.Let(Key.Escape);
        World.Frame();
        World.Frame();
        Assert.Equal("quit", question?.Title);
        Assert.Empty(publisher.Asked);
        question!.Value.Yes!();
        sdk.DoGameQuit(null);
        Assert.Equal(["finish", "finish"], publisher.Asked);
    }

    /// <summary>
    /// A message without a taker still uses up its frame, so the login sent second arrives in the
    /// second frame. The joined text stands for seven entries, of which the third and the last two
    /// are empty or null, since Join writes both as nothing.
    /// </summary>
    [Fact]
    public void Messages_come_one_a_frame()
    {
        string?[]? login = null;
        sdk.login(texts => login = texts);
        Assert.Equal(["doLogin null"], publisher.Asked);
        GenSDKHelper.SendMsg("nobody takes this", "");
        GenSDKHelper.SendMsg("doLoginSuccess", "token");
        World.Frame();
        Assert.Null(login);
        World.Frame();
        Assert.Equal($"token,os,,os,{Device.Identifier},,", string.Join(",", login!));
    }

    /// <summary>
    /// The refused addresses must not reach Browser.Launch either, hence the check that opened
    /// holds the one page, with its blank written as %20.
    /// </summary>
    [Fact]
    public void Pages_open_in_the_browser_if_they_are_pages()
    {
        Assert.True(Browser.Open("https://example.org/a b"));
        Assert.False(Browser.Open("file:///bin/sh"));
        Assert.False(Browser.Open("calc.exe"));
        Assert.Equal(["https://example.org/a%20b"], opened);
    }

    [Fact]
    public void Private_messages_are_filed_under_the_partner()
    {
        var chat = new SceneObject("im").Add<GenIMSDKHelper>();
        VelkHttpWrapper.instance.VelkPlayerInfo.playerId = "me";
        VelkHttpWrapper.instance.VelkPlayerInfo.nickName = "Xuande";
        chat.FriendsList.Add(new());
        chat.OnLogin("db", "u", "me", "Xuande", "head", 2, "legion", null);
        int sent = 0;
        // Counted without running a frame, so the answer to each message has to come within
        // SendPrivateChatMsg itself.
        chat.OnSendMsgRespAction = _ => sent++;
        for (int i = 0; i < 31; i++)
            chat.SendPrivateChatMsg("friend", IMMessageType.type_text, $"line {i}", "Yunchang", "1");
        chat.AddFriendMsg(
            new()
            {
                info = new() { playerId = "stranger" },
                msg = "hello",
            }
        );
        var history = chat.GetFriendHistoryMsgList("friend");
        Assert.Equal((31, 30, "line 1", "Xuande"), (sent, history.Count, history[0].msg, history[0].info.nickname));
        Assert.Equal("hello", chat.GetFriendHistoryMsgList("stranger").Single().msg);
        Assert.Equal(32, chat.GetChatHistoryMsgList().Count);
        Assert.Equal(
            (VelkNewChatType.World, "army_", ""),
            (
                chat.GetChatTypeByWildcard("0x001"),
                chat.GetWildcardByChatType(VelkNewChatType.Legion),
                chat.GetWildcardByChatType(VelkNewChatType.System)
            )
        );
    }

    [Fact]
    public void Another_host_hands_over_one_thing_a_frame_and_the_newest_of_its_kind()
    {
        var host = new SceneObject("host").Add<VelkWPAdaBehaviour>();
        // The names are methods on the sdk's object, to be called when the host reports something;
        // a quit thus ends in DoGameQuit and its question.
        host.InitWP(sdk.Object, "doLoginSuccess", "doSubmitSuccess", "doLogout", "DoGameQuit");
        VelkWPAdaBehaviour.SendMsgToGame((VelkWPAdaBehaviour.CallbackId)7, "dropped");
        VelkWPAdaBehaviour.SendMsgToGame(VelkWPAdaBehaviour.CallbackId.onQuit, "now");
        World.Frame();
        Assert.Null(question);
        World.Frame();
        Assert.Equal("quit", question?.Title);
        Assert.Equal(("WP", "checkWPOrder"), (host.Channel, host.CheckOrderURL));

        var accounts = new SceneObject("accounts").Add<VelkWPWrapper>();
        string? bought = null;
        accounts.Pay("zone", "user", "goods", result => bought = result.goodId);
        // Both arrive before a frame has run, and after one frame the buyer holds the newer.
        VelkWPWrapper.DoOzzPay(new() { goodId = "old" });
        VelkWPWrapper.DoOzzPay(new() { goodId = "new" });
        World.Frame();
        Assert.Equal("new", bought);
    }
}
