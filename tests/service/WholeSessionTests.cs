/*
 * Plays one long session of the client against a local server that runs on a clock the test sets.
 * InitializeAsync starts the server and points the client's static hooks at it, noting the name of
 * each request in asked and log lines other than Info in faults; DisposeAsync takes the log hook
 * off again. Wait and Settle run frames of no length until a reply is there. Pass moves the
 * server's clock and the game's time together, second by second, so that both reach midnight at
 * once.
 */
using System.Diagnostics;
using Banners.Client;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;
using Banners.Tests.Startup;
using World = Banners.Engine.World;

namespace Banners.Tests.Service;

/// <summary>A player in the real game: its content, its server and every byte between them.</summary>
public sealed class WholeSessionTests : IAsyncLifetime
{
    private const int Minute = 60;

    private readonly NetClient net = new("");

    /// <summary>Half past ten in the evening, where the server's day ends at midnight.</summary>
    private readonly ServerFixture.TestClock clock = new() { Now = new(2026, 3, 1, 15, 30, 0, TimeSpan.Zero) };
    private readonly List<string> asked = [],
        faults = [];
    private LocalServer server = null!;

    private static VelkHttpWrapper Service => VelkHttpWrapper.instance;

    private sealed class Window : UIManager
    {
        public int Reloaded;

        public override void VelkAfterReloadValue() => Reloaded++;
    }

    public async Task InitializeAsync()
    {
        server = await LocalServer.Start(
            new()
            {
                Content = GameData.Installed,
                Clock = clock,
                Seed = 1,
                PasswordRounds = 1,
            }
        );
        NetClient.Http.serverURL = server.Url;
        SysDelegate.calcSign = static (session, tag, key) => RequestSignature.Of(session, tag, key);
        SysDelegate.wwwPost = (url, body, headers) =>
        {
            asked.Add(headers["URL"]);
            return WWWAdapter.WWWPost(url, body, headers);
        };
        ServiceStage.Populate();
        Log.Written += Note;
    }

    public async Task DisposeAsync()
    {
        Log.Written -= Note;
        net.Dispose();
        await server.DisposeAsync();
    }

    private void Note(Log.Level level, string text)
    {
        if (level != Log.Level.Info)
            faults.Add(text);
    }

    /// <summary>Waits for a reply while the game's clock stands still.</summary>
    internal static T Wait<T>(Action<Action<T>> start)
        where T : class
    {
        // The callback has to bring something: a null reply looks the same as none, and the wait
        // goes on until Settle fails.
        T? reply = null;
        start(r => reply = r);
        Settle(() => reply != null);
        return reply!;
    }

    /// <summary>Runs the game until something has happened, but none of its time.</summary>
    internal static void Settle(Func<bool> done)
    {
        // The limit of 20 seconds is real time, since the game's own clock stands still here.
        long start = Stopwatch.GetTimestamp();
        Clock.Scale = 0;
        while (!done())
        {
            Assert.True(Stopwatch.GetElapsedTime(start).TotalSeconds < 20, "No reply");
            World.Frame(0);
            Thread.Yield();
        }
        Clock.Scale = 1;
    }

    /// <summary>
    /// A new name is registered, chooses its zone and then gets its nickname; with returns set, the
    /// name only logs in and chooses the zone. The password is made from the name, so the name is
    /// enough to come back.
    /// </summary>
    internal static void Enter(string name, bool returns = false)
    {
        Assert.Null(NetClient.Connect());
        var login = Wait<UserLoginResponse>(then =>
        {
            if (returns)
                VelkLoginWrapper.VelkLogin(name, Utils.Md5(name), (_, r) => then(r!));
            else
                VelkLoginWrapper.VelkRegister(name, Utils.Md5(name), (_, r) => then(r!));
        });
        Wait<VelkLoginZoneResponse>(then => VelkLoginWrapper.VelkChooseGenZone(login.zones[0].name, (_, r) => then(r!)));
        if (!returns)
            Wait<VelkSetNicknameResponse>(then => VelkLoginWrapper.VelkSetNickName(name, (_, r) => then(r!)));
    }

    /// <summary>Time passes for the server and the player alike, who hears the news every minute.</summary>
    private void Pass(int seconds)
    {
        // Counting from 1 puts the first news after a full minute: 3600 seconds ask for it 60
        // times. A second ends only when no request is running, so none is still open when the
        // clocks move on.
        for (int second = 1; second <= seconds; second++)
        {
            clock.Now += TimeSpan.FromSeconds(1);
            World.Frame(1);
            if (second % Minute == 0)
                Wait<VelkSysNotice>(then => Service.VelksyncSysInfo(new(), then, null));
            Settle(static () => !Service.isRequiring);
        }
    }

    [Fact]
    public void A_new_player_has_everything_and_loads_it_again_only_when_the_day_turns()
    {
        Enter("Xuande");
        var main = Wait<VelkMainPBResponse>(then => Service.VelkLoadMain(then, null));
        Assert.Equal("Xuande", main.playerInfo!.nickName);
        var general = Service.VelkGetWuJiang(main.formation!.wuJiangs[0])!;
        Assert.True(general.isWuJiang && general.Fight > 0);
        Assert.Equal(general.level, Service.VelkGetWuJiangDetail(general.name)!.detail.level);
        Assert.Equal(general.Fight, Service.VelkTopFight);
        Assert.NotEmpty(Service.GetPackageItems(null));
        Assert.Equal(0, Service.CurrentLevelId);
        Assert.True(Service.pveCache.DaGuans.Length > 3);
        Assert.NotNull(Service.sysInfo.CurrentVIPLevelInfo);

        // Put in after the first load, so Reloaded counts only later ones.
        var window = UIController.instance.Object.Add<Window>();
        UIController.instance.uiManager = window;
        // From 22:30 to 23:30 of the server's day: an hour of news must not lead to a second load.
        Pass(60 * Minute);
        Assert.Single(asked, "syncMainInfo");
        Assert.Equal(0, window.Reloaded);
        Assert.InRange(Service.VelkServerTime - clock.Now.ToUnixTimeMilliseconds(), -2000, 2000);

        // Another 31 minutes lead to 00:01, so the day has turned once and brings exactly one
        // reload.
        Pass(31 * Minute);
        Assert.Equal(1, window.Reloaded);
        Assert.Equal(2, asked.Count(a => a == "syncMainInfo"));
        Assert.True(Service.isEnteredGame);
        // The second load has to keep the first playerInfo object, or whoever holds it would go on
        // reading old values.
        Assert.Same(main.playerInfo, Service.playerInfo);
        Assert.NoFaults(faults);
        Assert.NoFaults(net.Warnings);
    }
}
