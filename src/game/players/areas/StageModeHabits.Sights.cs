using Banners.Client;
using Banners.Engine;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

internal sealed partial class StageModeHabits
{
    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_hengsao", _ => ToMode("HengSao")),
            new("ui_win_hengsao.closed", game => ToClosedField(game)),
            new("ui_win_hengsaoxiaoguan", game => ToField(game)),
            new("ui_win_hengsaoxiaoguandetail", game => ToRampage(game)),
            new("ui_win_hengsaobattleend", game => Ended(game, ToRampage, "ui_win_hengsaobattleend")) { Staged = true },
            new("ui_win_qunxiong", _ => ToMode("QunXiong")),
            new("ui_win_qunxiongxiaoguan", _ => ToMode("QunXiong", "DaGuan0")),
            new("ui_win_qunxiongxiaoguandetail", game => ToCamp(game)),
            new("ui_win_liezhuan", _ => ToMode("Liezhuan")),
            new("ui_win_liezhuanxiaoguandetail", game => ToEpisode(game)),
            new("ui_win_ActivityPve", game => ToEvent(game)),
            new("ui_win_activityxiaoguandetail", game => ToSecret(game)),
            new("ui_win_activityPvebattleend", game => Ended(game, ToSecret, "ui_win_activityPvebattleend")) { Staged = true },
            new("ui_win_xianren", _ => ToMode("XianRen")),
            new("ui_win_xianren.trials", _ => ToMode("XianRen", "Fight")),
            new("ui_win_xianrenxiaoguandetail", game => ToTrial(game)),
            new("ui_win_xianrenxiaoguandetail.swept", game => SweepTrial(game)),
        ];

    // A fight takes a minute, and has tests of its own.
    public override IEnumerable<string> Avoided =>
        ((string[])["hengsao", "qunxiong", "liezhuan", "activity", "xianren"]).Select(mode =>
            $"ui_win_{mode}xiaoguandetail/TiaoZhan"
        );

    /// <summary>From the main screen to a mode's home, past the greeting of a first visit.</summary>
    public static void ToMode(string tab, params string[] controls)
    {
        foreach (var greeting in Enum.GetValues<VelkERuleDialogType>())
            LocalPlayerData.SetBool($"RuleDialog_{(int)greeting}", false);
        Sight.Follow(tab == "HengSao" ? ["HuoDong", .. controls] : ["HuoDong", tab, .. controls]);
    }

    public static void ToRampage(PlayedGame game)
    {
        ToField(game);
        PressFirst("ui_item_hengsao");
    }

    public static void ToCamp(PlayedGame game)
    {
        ToMode("QunXiong", "DaGuan0");
        PressFirst("ui_item_qunxiong");
    }

    public static void ToEpisode(PlayedGame game)
    {
        game.Arrange(c => c.Give(Purse.Stamina, 60));
        ToMode("Liezhuan");
        PressFirst("ui_item_liezhuanxiaoguan");
    }

    public static void ToSecret(PlayedGame game)
    {
        ToEvent(game);
        PressFirst("ui_item_Activtyxiaoguan");
    }

    public static void ToTrial(PlayedGame game)
    {
        ToMode("XianRen", "Fight");
        PressFirst("ui_item_xianren");
    }

    private static void ToField(PlayedGame game) =>
        ToMode("HengSao", Session.hengsaoCache.initPb.changbanpo.info.islocked ? "QiXing" : "ChangBan");

    private static void ToClosedField(PlayedGame game)
    {
        WaitFor(game, day: 1);
        ToMode("HengSao", "QiXing");
    }

    private static void ToEvent(PlayedGame game)
    {
        WaitFor(game, day: 7);
        Sight.Follow("Activitypve");
    }

    /// <summary>He stays away until that day of the calendar comes round.</summary>
    private static void WaitFor(PlayedGame game, int day)
    {
        int today = game.OnServer(c => c.ZoneDay()) % Calendar.Round;
        game.Skip(TimeSpan.FromDays((Calendar.Round + day - today) % Calendar.Round));
        Settle();
    }

    private static void SweepTrial(PlayedGame game)
    {
        game.Arrange(c => c.Player.Campaign.Stages.TryAdd(ImmortalFeature.All(c)[0].Key, new()));
        ToTrial(game);
        Sight.Follow("SaoDang");
    }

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

    /// <summary>The first control of a list's first cell.</summary>
    private static void PressFirst(string cell)
    {
        var control = Find(cell)?.GetBelow<OnClickWrapper>(inactive: false).FirstOrDefault()?.Object;
        if (control == null || !CanTouch(control))
            throw new WayGone($"{Current} shows no {cell} to press.");
        Click(PlaceOf(control));
        Settle();
    }
}
