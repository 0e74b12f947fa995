/*
 * Leads a tourist to the windows of the stage modes, from a mode's home to a stage's details and
 * on to the end of a fight. Most ways start with ToMode, which walks there from the main screen,
 * and then use PressCell to open a stage in a list. Ended and LoseSecret go on from a detail
 * window into the battle. Some ways first arrange the player on the server, which has to happen
 * before the window that shows it is opened.
 */
using Banners.Client;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

internal sealed partial class StageModeHabits
{
    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_hengsao", _ => ToMode("HengSao")),
            new("ui_win_hengsao.closed", game => ToClosedField(game)),
            new("ui_win_hengsaoxiaoguan", _ => ToField()),
            new("ui_win_hengsaoxiaoguandetail", _ => ToRampage()),
            new("ui_win_hengsaobattleend", game => Ended(game, _ => ToRampage(), "ui_win_hengsaobattleend")) { Staged = true },
            new("ui_win_qunxiong", _ => ToMode("QunXiong")),
            new("ui_win_qunxiongxiaoguan", _ => ToMode("QunXiong", "DaGuan0")),
            new("ui_win_qunxiongxiaoguandetail", _ => ToCamp()),
            new("ui_win_liezhuan", _ => ToMode("Liezhuan")),
            new("ui_win_liezhuanxiaoguandetail", game => ToEpisode(game)),
            new("ui_win_ActivityPve", game => ToEvent(game)),
            new("ui_win_activityxiaoguandetail", game => ToSecret(game)),
            new("ui_win_activityPvebattleend", game => Ended(game, ToSecret, "ui_win_activityPvebattleend")) { Staged = true },
            new("ui_win_activityPvebattleend.defeat", LoseSecret) { Staged = true },
            new("ui_win_xianren", _ => ToMode("XianRen")),
            new("ui_win_xianren.trials", _ => ToMode("XianRen", "Fight")),
            new("ui_win_xianrenxiaoguandetail", _ => ToTrial()),
            new("ui_win_xianrenxiaoguandetail.swept", game => SweepTrial(game)),
            new("ui_win_xianrenbattleend", game => Ended(game, _ => ToTrial(), "ui_win_xianrenbattleend")) { Staged = true },
        ];

    // A mode's own tab does nothing on it; a fight takes a minute, and has tests of its own.
    public override IEnumerable<string> Avoided =>
        [
            "ui_win_hengsao/HengSao",
            "ui_win_qunxiong/QunXiong",
            "ui_win_xianren/XianRen",
            "ui_win_hengsaoxiaoguandetail/TiaoZhan",
            "ui_win_qunxiongxiaoguandetail/TiaoZhan",
            "ui_win_liezhuanxiaoguandetail/TiaoZhan",
            "ui_win_activityxiaoguandetail/TiaoZhan",
            "ui_win_xianrenxiaoguandetail/TiaoZhan",
        ];

    /// <summary>From the main screen to a mode's home, past the greeting of a first visit.</summary>
    public static void ToMode(string tab, params string[] controls)
    {
        // The flags are cleared for every kind of greeting, since the tab's name does not tell
        // which one belongs to it.
        foreach (var greeting in Enum.GetValues<VelkERuleDialogType>())
            LocalPlayerData.SetBool($"RuleDialog_{(int)greeting}", false);
        // HengSao gets no click of its own after HuoDong, while the other modes need their tab:
        // "HengSao" with "QiXing" becomes HuoDong, QiXing, but "XianRen" with "Fight" becomes
        // HuoDong, XianRen, Fight.
        Sight.Follow(tab == "HengSao" ? ["HuoDong", .. controls] : ["HuoDong", tab, .. controls]);
    }

    public static void ToRampage(int number = 1)
    {
        ToField();
        PressCell("ui_item_hengsao", number);
    }

    public static void ToCamp()
    {
        ToMode("QunXiong", "DaGuan0");
        PressCell("ui_item_qunxiong");
    }

    public static void ToEpisode(PlayedGame game)
    {
        // The stamina is given on the server before the first click, so the windows on the way
        // open with it in hand.
        game.Arrange(c => c.Give(Purse.Stamina, 60));
        ToMode("Liezhuan");
        PressCell("ui_item_liezhuanxiaoguan");
    }

    public static void ToSecret(PlayedGame game)
    {
        ToEvent(game);
        PressCell("ui_item_Activtyxiaoguan");
    }

    public static void ToTrial()
    {
        ToMode("XianRen", "Fight");
        PressCell("ui_item_xianren");
    }

    /// <summary>
    /// Takes ChangBan unless it is locked, and QiXing then, so on a day when both are open it is
    /// ChangBan.
    /// </summary>
    private static void ToField() =>
        ToMode("HengSao", Session.hengsaoCache.initPb.changbanpo.info.islocked ? "QiXing" : "ChangBan");

    /// <summary>Every seventh day both are open.</summary>
    private static void ToClosedField(PlayedGame game)
    {
        // The reverse of ToField: it picks the field that is locked. If neither is, the game first
        // moves on by a day.
        var fields = Session.hengsaoCache.initPb;
        if (!fields.changbanpo.info.islocked && !fields.qixingguan.info.islocked)
            game.Skip(TimeSpan.FromDays(1));
        ToMode("HengSao", fields.changbanpo.info.islocked ? "ChangBan" : "QiXing");
    }

    /// <summary>
    /// The event is not entered through ToMode, so no greeting flags are cleared on this way.
    /// </summary>
    private static void ToEvent(PlayedGame game) => Sight.WaitFor(game, "Activitypve");

    private static void LoseSecret(PlayedGame game)
    {
        ToSecret(game);
        RunWays.Decide("TiaoZhan", wins: false, "ui_win_activityPvebattleend");
    }

    private static void SweepTrial(PlayedGame game)
    {
        // The first trial gets an entry among the player's stages, so that it can be swept. TryAdd
        // leaves an entry that is already there as it is.
        game.Arrange(c => c.Player.Campaign.Stages.TryAdd(ImmortalFeature.All(c)[0].Key, new()));
        ToTrial();
        Sight.Follow("SaoDang");
    }

    /// <summary>
    /// The way passed in must end on a window that shows TiaoZhan. The onlooker comes before the
    /// fight starts and is removed once the end window is up.
    /// </summary>
    private static void Ended(PlayedGame game, Action<PlayedGame> toDetail, string window)
    {
        toDetail(game);
        var onlooker = Onlooker.Come();
        Press("TiaoZhan");
        Until(() => Current == window, $"the fight comes to {window}");
        onlooker.Object.Destroy();
        // Numbers count up, and spoils come one after the other.
        Frames(120);
    }

    /// <summary>The first control of a list's cell, counted from 1.</summary>
    public static void PressCell(string cell, int number = 1)
    {
        // Finds one cell by name, then counts among all the children of its parent, whatever they
        // are called: number 1 is the child at index 0. A missing cell, a number past the end or a
        // cell without an active control all give null here.
        var control = Find(cell)
            ?.Parent!.Children.ElementAtOrDefault(number - 1)
            ?.GetBelow<OnClickWrapper>(inactive: false)
            .FirstOrDefault()
            ?.Object;
        // A control that exists but cannot be touched also counts as gone, so the way fails here
        // with a clear message and not later at a window that never opens.
        if (control == null || !CanTouch(control))
            throw new WayGone($"{Current} shows no {cell} to press.");
        Click(PlaceOf(control));
        Settle();
    }
}
