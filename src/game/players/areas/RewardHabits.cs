/*
 * Collects the gifts of the reward hall, the main screen and the timed events, and shows the
 * windows they come from. Claim works through them for the steady player, handing over to
 * ClaimMilestones, ClaimEvents and MakeOfferings once the hall is open. The ways for the sights
 * run in a fixed order: On or Afresh first prepares the day or the account and rebuilds the main
 * screen through Reenter, and then From, Visit or InHall presses on from there. Other habits use
 * Visit and Reenter as well.
 */
using Banners.Client;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

/// <summary>The gifts of the reward hall and of the main screen.</summary>
internal sealed class RewardHabits : Habits
{
    private const string Hall = "ui_win_jiangli";
    private const int Claimable = 1,
        PackLevel = 30;

    private static VelkPlayerInfo Player => Session.VelkPlayerInfo;

    public override IEnumerable<Sight> Sights =>
        [
            new(Hall + ".login", game => InHall(Afresh(game), 2)),
            new(Hall + ".level", game => InHall(game, 3)),
            new(Hall + ".power", game => InHall(Afresh(game), 11)),
            new(Hall + ".topups", game => InHall(On(game, Occasion.TotalTopUp), 5)),
            new(Hall + ".draws", game => InHall(On(game, Occasion.RecruitingGifts), 8)),
            new(Hall + ".days", game => InHall(On(game, Occasion.TopUpDays), 9)),
            new(Hall + ".wealth", game => InHall(On(game, Occasion.GodOfWealth), 10)),
            new(Hall + ".hunts", game => InHall(On(game, Occasion.HuntGifts), 14)),
            new(Hall + ".callout", game => InHall(On(game, Occasion.CallOut), 17)),
            new("ui_win_dailypayjl", game => Visit(game, Occasion.DailyTopUp, "dailypayBtn")),
            new("ui_win_dailyconsumejl", game => Visit(game, Occasion.DailySpending, "dailyconsumeBtn")),
            new("ui_win_jubaopen", game => Visit(game, Occasion.TreasureBowl, "JuBaoPen")),
            new("ui_win_sign", "login"),
            new("ui_win_sign.signed", _ => SignToday()),
            new("ui_win_leijiLoginGift", game => From(Afresh(game), "LeiJiLoginGift")),
            new("ui_win_CreateRoleReward", game => From(Afresh(game), "CreateRoleReward")),
            new("ui_win_onlinegift", game => From(Afresh(game), "OnlineGift")),
            new("ui_win_conditiongift", game => From(Afresh(game), "BuyTenGift")),
        ];

    // ---- the steady player ----

    public override void Claim(SteadyPlayer player)
    {
        // A gift is taken only when its waiting time has run down to zero and the series isn't
        // finished; a missing answer fails the pattern and is passed over.
        if (Session.GetCreateRoleGift() is { allRecieved: false, nextTime: <= 0 })
            player.Do(() => Session.GetCreateRoleGift(null, null));
        if (Session.VelkGetOnlineGift() is { allRecieved: false, nextTime: <= 0 })
            player.Do(() => Session.VelkGetOnlineGift(null, null));
        // Without a cached answer the list is empty and nothing is claimed.
        foreach (var tab in Session.payCache.leiJiLoginGiftResp?.tabs ?? [])
        foreach (var gift in tab.leiJiItems.FindAll(gift => gift.status == Claimable))
            player.Do(() => Session.VelkGetLeiJiLoginReward(tab.tabType, gift.id, null, null));
        // As the window of a new level would.
        if (
            Player.Level >= PackLevel
            && Session.VelkInitConditionGift(VelkConditionGiftType.PlayerLevel) is { isTriiger: false } pack
        )
            player.Do(() => Session.VelkActiveConditionGift(pack.giftID, null));
        // What stands above doesn't depend on the hall being open; what follows does.
        if (!Features.Rewards.IsOpen)
            return;
        ClaimMilestones(player);
        ClaimEvents(player);
        MakeOfferings(player);
    }

    private static void ClaimMilestones(SteadyPlayer player)
    {
        foreach (var gift in Session.VelkGetLoginGiftItems().FindAll(gift => gift.status == Claimable))
            player.Do(() => Session.VelkGetLoginGift(gift.day, null, null));
        foreach (var gift in Session.VelkGetLevleGiftItems().FindAll(gift => !gift.received && gift.level <= Player.Level))
            player.Do(() => Session.VelkGetLevelGift(gift.level, null, null));
        // Three things must hold: he hasn't had the gift, some are left, and his best strength
        // reaches the mark, where equal is enough.
        foreach (var gift in Session.payCache.fightRewardResp!.items.FindAll(gift => !gift.received && gift.leaveCount > 0))
            if (Session.VelkTopFight >= gift.needFight)
                player.Do(() => Session.VelkGetFightReward(gift.needFight, null, null));
    }

    private static void ClaimEvents(SteadyPlayer player)
    {
        if (Session.VelkHasLookForGift)
            ClaimAll(Session.VelkGetLookForGiftItems(), Session.VelkGetLookForGift);
        if (Session.VelkHasHuntSoulGift)
            ClaimAll(Session.VelkGetHuntSoulGiftItems(), Session.VelkGetHuntSoulGift);
        // The gifts for spending are asked of the server here, whereas the two lists above are
        // read from the session.
        if (Session.VelkHasSpendGoldGift)
            ClaimAll(
                player.Ask<VelkSpendGoldGiftResp?>(answer => Session.VelkSpendGoldGift(answer))!.huoDongGifts,
                Session.VelkGetSpendGoldGift
            );

        // The three events share one kind of gift and differ only in the call that claims it,
        // which is handed in.
        void ClaimAll(List<VelkHuoDongGift> gifts, Action<int, Action<bool>?, Action?> claim)
        {
            foreach (var gift in gifts.FindAll(gift => gift.ReceivedStatus == Claimable))
                player.Do(() => claim(gift.id, null, null));
        }
    }

    private static void MakeOfferings(SteadyPlayer player)
    {
        // The offering itself is made in the condition, hence the empty body. It repeats until the
        // server refuses one or the session no longer offers it.
        while (
            Session.VelkHasCaiShen && player.Ask<VelkRewardCaiShenResp>(answer => Session.VelkRewardCaiShen(answer, null)).success
        ) { }
        // The bowl's state is fetched only if the session holds none, and before the loop below
        // starts making offerings to it.
        if (Session.VelkShowJuBaoPenActivity && Session.VelkGetJuBaoPenResp() == null)
            player.Do(() => Session.VelkRefreshJuBaoPen(null, null));
        while (
            Session.VelkHasJuBaoPen
            && player.Ask<VelkRewardJuBaoPenResp>(answer => Session.VelkRewardJuBaoPen(answer, null)).success
        ) { }
    }

    // ---- ways ----

    /// <summary>Goes to the next day on which the occasion is on, and to a main screen that shows it.</summary>
    public static PlayedGame On(PlayedGame game, Occasion occasion)
    {
        // The search covers one calendar round from today and takes the earliest run. A first day
        // of 12 on day 10 gives 2 days to skip; one that starts today gives 0, and then neither
        // the clock nor the screen is touched.
        int days = game.OnServer(c =>
            c.Runs(new(c.Today, c.Today + Calendar.Round), occasion).Min(run => run.Days.First) - c.Today
        );
        if (days > 0)
        {
            game.Skip(TimeSpan.FromDays(days));
            // The main screen was built for the earlier day and has to be built again to show the
            // occasion's button.
            Reenter();
        }
        return game;
    }

    public static void Visit(PlayedGame game, Occasion occasion, params string[] controls) => From(On(game, occasion), controls);

    /// <summary>
    /// The game isn't used, but taking it lets a sight write On or Afresh as the argument, which C#
    /// evaluates before the controls are pressed.
    /// </summary>
    private static void From(PlayedGame _, params string[] controls) => Sight.Follow(controls);

    /// <summary>The steady player has taken what comes only once; this gives it back.</summary>
    public static PlayedGame Afresh(PlayedGame game)
    {
        game.Arrange(c =>
        {
            // Only entries with a slash in their name are given back; the rest of what he took
            // from the shop stays taken.
            c.Player.Shop.Taken.RemoveWhere(gift => gift.Contains('/'));
            // The whole record is replaced, so progress in it that isn't set here starts from its
            // defaults. Both times are the server's now, not the start of the account.
            c.Player.Gifts = new()
            {
                Welcome = new() { Taken = 1, Since = c.Now },
                Online = new(),
                // Packs are offered one at a time.
                PacksOffered = { [VelkConditionGiftType.BuyTen] = c.Now },
            };
        });
        // The client must load the changed state before a button is looked for.
        Reenter();
        return game;
    }

    /// <summary>
    /// The way leads through the start window, so that the main window is opened anew, with a
    /// settling after each change. Windows that then open on top are closed one by one, and callers
    /// can count on the main screen being current.
    /// </summary>
    public static void Reenter()
    {
        Settle();
        UIController.instance.ResetMain(Restart.StartWindow, true, null);
        Settle();
        UIController.instance.ResetMain(MainWindow, false, null);
        Settle();
        while (Current != MainWindow)
            Sight.Follow("CloseBtn");
    }

    public static void InHall(PlayedGame game, int tab)
    {
        From(game, "Jiangli");
        // A tab that isn't found gives null, which also differs from true, so an unknown tab and
        // an unlisted one both end here and not in an empty hall.
        if (HallTab.Find(tab)?.IsListed() != true)
            throw new WayGone($"The reward hall doesn't list tab {tab}.");
        jiangliVelkUIManager.Select(tab);
        Settle();
    }

    private static void SignToday()
    {
        Sight.Follow("login");
        // The sign window must be open by now, as the cast and the search for today's gift both
        // depend on it.
        Click(PlaceOf(((signVelkUIManager)UIController.instance.uiManager!).TodaysGift()!));
        Settle();
    }
}
