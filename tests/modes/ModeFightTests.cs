/*
 * Drives the game client through each side mode and checks that a fight can be started, ended and
 * left, and that it pays whom it should. The modes table holds what differs: the way in, the
 * request names, the end window and how to read the prize. Pays plays one full round from such an
 * entry, Fell decides which side loses, and Refuse answers one chosen request with an error.
 * Session, fight and post delegate are static, so a round has to be finished before the next
 * begins.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Modes;

/// <summary>Every side mode from its screen into a real fight and back, with real clicks against the real server.</summary>
public sealed class ModeFightTests : IDisposable
{
    /// <param name="Home">Where the end window leads.</param>
    /// <param name="Way">From the main screen, up to the click that starts the fight.</param>
    /// <param name="Start">Name of the request.</param>
    /// <param name="End">Name of the request.</param>
    /// <param name="Prize">What the player is paid in, as the client knows it; null where the pay comes by mail.</param>
    private sealed record Mode(string Home, Action<PlayedGame> Way, string Start, string EndWindow, string End, Func<long>? Prize)
    {
        /// <summary>Something is paid even if the team falls at once.</summary>
        public bool PaysLosers { get; init; }
    }

    /// <summary>
    /// The table is built once, before a test has its game. Way and Prize are therefore delegates,
    /// which look at the session and the windows only when a round calls them.
    /// </summary>
    private static readonly Dictionary<string, Mode> modes = new()
    {
        ["tower"] = new(
            "ui_win_tongtian",
            Then(game => TowerHabits.Climbing(game), "Fight", "TiaoZhan"),
            "TongTianBattle",
            "ui_win_tongtianbattleend",
            "TongTianBattleEnd",
            () => Session.VelkVelkFightSoulCount()
        ),
        ["siege"] = new(
            "ui_win_alwaysattack",
            Then(SiegeHabits.LinedUp, "FightBtn"),
            "AlwaysAttackBattle",
            "ui_win_alwaysattackbattleend",
            "AlwaysAttackBattleEnd",
            () => Session.VelkPlayerInfo.popularity
        ),
        ["passes"] = new(
            "ui_win_GuoGuan",
            Then(GateHabits.LinedUp, "FightBtn"),
            "GuoGuanBattle",
            "ui_win_GuoGuanBattleEnd",
            "GuoGuanBattleEnd",
            () => InBag("box_cailiao2")
        ),
        ["maze"] = new(
            "ui_win_bazhentu",
            Then(game => MazeHabits.Inside(game), "FightBtn", "FightBtn"),
            "BaZhenTuFightStart",
            "ui_win_bazhentubattleend",
            "BaZhenTuFightEnd",
            () => InBag("item_danyao_2")
        ),
        ["demon king"] = new(
            "ui_win_mowang",
            Then(game => BossHabits.AtTheAltar(game), "Fight", "FightBtn"),
            "startMoWang",
            "ui_win_mowangbattleend",
            "MoWangBattleEnd",
            null
        ),
        ["boss of the hour"] = new(
            "ui_win_limitboss",
            Then(game => BossHabits.AtTheLair(game), "Fight", "FightBtn"),
            "startLimitBoss",
            "ui_win_limitbossbattleend",
            "LimitBossBattleEnd",
            () => InBag("item_duanzao_1")
        )
        {
            PaysLosers = true,
        },
        ["robbery"] = new(
            "ui_win_hubao",
            Then(game => EscortHabits.OnTheRoad(game), "Search", "Rob", "FightBtn"),
            "HuBaoBattle",
            "ui_win_hubaobattleend",
            "HuBaoBattleEnd",
            () => Session.VelkPlayerInfo.gold
        ),
        ["patrol"] = new(
            "ui_win_guaji",
            Then(_ => StageModeHabits.ToMode("GuaJi"), "Challenge"),
            "enterFight",
            "ui_win_guajibossbattleend",
            "fightEnd",
            () => CampSilverWon(label: 1)
        ),
        ["defence"] = new(
            "ui_win_shoucheng",
            Then(_ => StageModeHabits.ToMode("ShouCheng"), "Challenge"),
            "enterDefenceCityFight",
            "ui_win_shouchengbattleend",
            "defenceCityFightEnd",
            () => CampSilverWon(label: 0)
        ),
        ["rampage"] = new(
            "ui_win_hengsao",
            Then(_ => StageModeHabits.ToRampage(), "TiaoZhan"),
            "startHengSao",
            "ui_win_hengsaobattleend",
            "HengSaoBattleEnd",
            () => InBag(StagePlay.SweepTicket)
        )
        {
            PaysLosers = true,
        },
        ["chronicles"] = new(
            "ui_win_liezhuan",
            Then(StageModeHabits.ToEpisode, "TiaoZhan"),
            "LieZhuanBattle",
            "ui_win_battleend",
            "LieZhuanBattleEnd",
            () => InBag("soul_wujiang_zhaoyun")
        ),
        ["warlords"] = new(
            "ui_win_qunxiong",
            Then(_ => StageModeHabits.ToCamp(), "ZhenRong", "FightBtn"),
            "startQunXiong",
            "ui_win_battleend",
            "QunXiongBattleEnd",
            () => InBag("box_skill1")
        ),
        ["secret histories"] = new(
            "ui_win_ActivityPve",
            Then(StageModeHabits.ToSecret, "TiaoZhan"),
            "ActivityPveBattle",
            "ui_win_activityPvebattleend",
            "ActivityPveBattleEnd",
            () => InBag(EventStagesFeature.Order)
        ),
        ["immortal"] = new(
            "ui_win_xianren",
            Then(_ => StageModeHabits.ToTrial(), "ZhenRong", "FightBtn"),
            "startXianRen",
            "ui_win_xianrenbattleend",
            "XianRenBattleEnd",
            () => Session.VelkPlayerInfo.silver
        ),
    };

    /// <summary>
    /// xUnit builds the class anew for each case, so each has its own game. English is fixed
    /// because a test below compares the text on screen.
    /// </summary>
    private readonly PlayedGame game = new(GameData.Setup with { Language = "en" });

    /// <summary>
    /// Mode is private and can't be a parameter of a public test, so the names are passed and
    /// looked up again.
    /// </summary>
    public static TheoryData<string> Modes => [.. modes.Keys];

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;
    private static LevelBehaviour Fight => LevelBehaviour.instance;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// One player walks the way in four times: with the start refused, with the end refused, for a
    /// loss and for a win. A round must therefore leave nothing behind that blocks the next. Red is
    /// the player's side, so its fall is the loss.
    /// </summary>
    [Theory]
    [MemberData(nameof(Modes))]
    public void A_win_pays_a_loss_does_not_and_neither_a_refused_start_nor_a_refused_end_is_a_trap(string name)
    {
        var mode = modes[name];
        Veteran.Enter(game);

        Refuse(mode.Start);
        mode.Way(game);
        game.Answer();
        GoHome();

        Refuse(mode.End);
        mode.Way(game);
        Fell(Soldier.CampType.Red);
        game.Answer();
        GoHome();

        Assert.Equal(mode.PaysLosers, Pays(mode, losers: Soldier.CampType.Red));
        // Without a Prize, as for the demon king, Pays gives false for both sides, and only the
        // way out is tested.
        Assert.Equal(mode.Prize != null, Pays(mode, losers: Soldier.CampType.Black));
    }

    [Theory]
    [InlineData("tower")]
    [InlineData("maze")]
    public void Who_loses_to_the_clock_is_told_so(string name)
    {
        var mode = modes[name];
        Veteran.Enter(game);
        mode.Way(game);
        Until(() => Fight.IsGaming);
        Fight.TimeOut();
        Until(() => Current == mode.EndWindow);
        Assert.Contains(FrontTexts, static text => text.StartsWith("Time ran out", StringComparison.Ordinal));
    }

    private bool Pays(Mode mode, Soldier.CampType losers)
    {
        mode.Way(game);
        Until(() => Fight.IsGaming);
        // Read once the fight runs, so that the cost of getting in can't hide the prize. Without a
        // Prize both readings are null, and null > null is false.
        long? before = mode.Prize?.Invoke();
        Fell(losers);
        Until(() => Current == mode.EndWindow && WayOn() != null, $"{mode.EndWindow} can be left");
        Settle();
        // Must come before the click: CampSilverWon reads the end window itself and gives 0 as
        // soon as another window is current.
        bool paid = mode.Prize?.Invoke() > before;
        Click(PlaceOf(WayOn()!));
        Until(() => Current == mode.Home);
        GoHome();
        return paid;
    }

    /// <summary>Everybody of that side falls as he comes; a crowd without end outlasts the clock.</summary>
    private static void Fell(Soldier.CampType camp)
    {
        const int LongestFrames = 30 * 40;
        Until(() => Fight.IsGaming);
        // The other side must have somebody on the field by now, as its first unit is named as the
        // killer.
        var winner = Fight.GetUs(camp == Soldier.CampType.Red ? Soldier.CampType.Black : Soldier.CampType.Red)[0];
        for (int frame = 0; frame < LongestFrames && Fight.IsGaming; frame++)
        {
            // Asked anew each frame to catch those who arrive later; the copy lets units leave the
            // side while the loop runs.
            foreach (var unit in Fight.GetUs(camp).ToList())
                unit.DecHp(unit.TotalLife * 2, default, winner);
            Frames(1);
        }
        Fight.TimeOut();
    }

    /// <summary>
    /// Null until the button can be touched, so Pays can wait for it.
    /// </summary>
    private static SceneObject? WayOn() =>
        UIController
            .instance.uiManager!.Object.GetBelow<HitArea>(inactive: false)
            .Select(control => control.Object)
            .FirstOrDefault(control => control.Name == "Sure" && CanTouch(control));

    private void GoHome()
    {
        new Walker(game).GoHome();
        // A loading screen left standing after a refused start would be the trap the test looks
        // for.
        Assert.False(VelkBattleLoading.instance.VelkisShowing);
    }

    /// <summary>The next request of that name never reaches the server's rules.</summary>
    private static void Refuse(string request)
    {
        // Wraps the current delegate for a single use: a match puts the old one back, then
        // answers. Use up one refusal before setting the next, since an inner wrapper that fires
        // first would also remove the outer one.
        var post = SysDelegate.wwwPost!;
        SysDelegate.wwwPost = (url, body, headers) =>
        {
            if (headers["URL"] != request)
                return post(url, body, headers);
            SysDelegate.wwwPost = post;
            return new Refusal();
        };
    }

    /// <summary>
    /// Poses as a finished transfer with no transport error and a body of one status byte, so the
    /// client has to handle an answer from the server and not a broken connection.
    /// </summary>
    private sealed class Refusal : AbstractWWWAdapter
    {
        public override bool isDone => true;
        public override float progress => 1;
        public override byte[] bytes => [new GameError(GameError.Locked).Status];
        public override string? error => null;

        public override void Dispose() { }
    }

    /// <summary>
    /// Needs at least one control. The last is pressed and those before it are followed: for the
    /// robbery Search and Rob, then FightBtn, which starts the fight.
    /// </summary>
    private static Action<PlayedGame> Then(Action<PlayedGame> way, params string[] controls) =>
        game =>
        {
            way(game);
            Sight.Follow(controls[..^1]);
            Press(controls[^1]);
        };

    /// <summary>The idle modes have a purse of their own, of which the client keeps nothing: their end windows tell.</summary>
    private static long CampSilverWon(int label) =>
        UIController.instance.uiManager is IdleEndWindow end
            ? RisingNumbers.Shown(end.Get<UILabelContainer>()!.labels[label]) ?? 0
            : 0;

    /// <summary>
    /// An item the player doesn't hold counts as 0, so a first piece already shows as a gain.
    /// </summary>
    private static long InBag(string item) => Session.VelkGetPackageItemIncludeSoul(item)?.count ?? 0;
}
