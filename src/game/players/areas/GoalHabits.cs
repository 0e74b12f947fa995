/*
 * Shows the goal and donation windows in prepared states, and collects their rewards for the
 * steady player. Each sight first arranges the server's state and then follows controls to its
 * window. Claim works through requests instead: it handles the goals, then each donation drive
 * that the session shows. The three drives share one routine and differ only in the names of their
 * look, give and claim requests.
 */
using Banners.Engine;
using Banners.Messages;
using Banners.Server;

namespace Banners.Game.Players;

/// <summary>The seven days and the donation drives.</summary>
internal sealed class GoalHabits : Habits
{
    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_goaltask", game => OnDay(game, 3)),
            new("ui_win_goaltask.offers", game => OnDay(game, 7, "Offers")),
            new("ui_win_CaoChuanJieJian", game => AtDrive(game, Occasion.StrawBoats, "CaoChuanJieJian", 0)),
            new("ui_win_DaYanSanJun", game => AtDrive(game, Occasion.Feast, "DaYanSanJun", 800)),
            new("ui_win_DaYanSanJun.thanks", game => Hold(game, "ShowReward")) { Staged = true },
            new("ui_win_DaYanSanJun.chest", game => Hold(game, "Chest3")) { Staged = true },
            new("ui_win_Snowman", game => AtDrive(game, Occasion.Snowman, "Snowman", 1100)),
        ];

    /// <summary>They show something only while they are held.</summary>
    public override IEnumerable<string> Avoided =>
        ["ui_win_Snowman/ShowReward", "ui_win_DaYanSanJun/ShowReward", "ui_win_CaoChuanJieJian/ShowReward"];

    /// <summary>As if he had played so many days, and claimed the goals of the first.</summary>
    public static void OnDay(PlayedGame game, int day, params string[] controls)
    {
        game.Arrange(c =>
        {
            c.Player.Deeds[nameof(Deed.Login)].Total = day;
            // The goals are replaced as a whole, so just the keys of the first day's rows count as
            // claimed, whatever was there before.
            c.Player.Goals = new()
            {
                Claimed = [.. c.Rules.Data["srv_goal"].Rows.Where(row => row.Int("day") == 1).Select(row => row.Key)],
            };
        });
        // The controls are followed only after the state has been arranged, so that the window is
        // reached with the new day in place.
        Sight.Follow(["GoalTask", .. controls]);
    }

    /// <param name="given">By other players.</param>
    public static void AtDrive(PlayedGame game, Occasion kind, string entry, int given)
    {
        // The occasion has to be running first, since its id is read just below.
        CarnivalHabits.WaitFor(game, kind);
        game.Arrange(c =>
        {
            var zone = c.Shared<DonationTotal>("donations");
            // The total is tied to the run now going on; with none running the id falls back to 0.
            zone.Run = c.Running(kind)?.Id ?? 0;
            zone.Given = given;
            // Rows belong to a drive when their drive column spells the occasion's name, and
            // twelve of each wanted item go into the bag.
            foreach (var wanted in c.Rules.Data["srv_drivegift"].Rows.Where(row => row["drive"] == $"{kind}"))
                c.Give(wanted.Key, 12);
        });
        Sight.Follow(entry);
    }

    private static void Hold(PlayedGame game, string control)
    {
        // Reaches the feast with nothing given by others, then presses the control. No release
        // follows here, so the ten frames run with it still down.
        AtDrive(game, Occasion.Feast, "DaYanSanJun", 0);
        Input.Press(PlayedGame.PlaceOf(PlayedGame.Find(control)!));
        PlayedGame.Frames(10);
    }

    public override void Claim(SteadyPlayer player)
    {
        if (Session.VelkShowGoalTask)
            ClaimGoals(player);
        if (Session.VelkShowSnowman)
            Donate(player, "SnowManInit", "BuildSnowMan", "RewardSnowMan");
        if (Session.VelkShowCaoChuanJieJian)
            Donate(player, "arrowByGrasShipInit", "arrowByGrasShipDonate", "arrowByGrasShipActivityReward");
        if (Session.VelkShowDaYanSanJun)
            Donate(player, "allOfTheArmedForcesInit", "allOfTheArmedForcesDonate", "allOfTheArmedForcesActivityReward");
    }

    private static void ClaimGoals(SteadyPlayer player)
    {
        var state = player.Ask<VelkGoalTaskResp>(answer => Session.VelkInitGoalTask(answer, null));
        // From the closing day on only the total reward is asked for; single tasks and offers are
        // no longer looked at.
        if (state.currentDay >= GoalDays.Closed)
        {
            player.Do(() => Session.VelkRewardGoalTaskTotal(null, null));
            return;
        }
        // A claimable task of a later day is left alone: on day 3, one of day 4 waits.
        foreach (var task in state.tasks.Where(task => task.status == GoalStatus.Claimable && task.day <= state.currentDay))
            player.Do(() => Session.VelkRewardGoalTask(task.taskId, null, null));
        // An offer is open while its count is below its maximum, so one at 1 of 1 is passed over.
        // Of the open ones he buys only the carnival materials, once each in a visit, and gold is
        // compared anew before each purchase so that the reserve stays untouched.
        foreach (
            var offer in state.onSaleItems.Where(offer => offer.day <= state.currentDay && offer.canBuyTimes < offer.maxTimes)
        )
            if (offer.itemId == CarnivalHabits.Materials && Session.VelkPlayerInfo.gold >= CarnivalHabits.SpareGold + offer.price)
                player.Do(() => Session.VelkRewardGoalTaskLimitTimeBuy(offer.taskId, null, null));
    }

    private static void Donate(SteadyPlayer player, string look, string give, string claim)
    {
        // The look tells which items are wanted and how the chests stand. One donation is made at
        // most, and only if the bag holds at least one of the wanted items.
        var state = CarnivalHabits.Ask<SnowmanInitResp>(player, look, new ServerAccept());
        if (state.timesup && state.singleReward.Exists(wanted => Session.VelkGetPackageItemNum(wanted.donateItem) > 0))
        {
            var thanks = CarnivalHabits.Ask<BuildSnowManResp>(player, give, new ServerAccept());
            CarnivalHabits.Take(thanks.status == SnowmanStatus.Success, thanks.playerInfo, thanks.packageItems);
            // The donation can bring further chests within reach, so the loop below goes by the
            // reply's list and not by the one from the look.
            state.rewards = thanks.rewardsItem;
        }
        foreach (var chest in state.rewards.Where(chest => chest.status == ClaimStatus.Claimable))
        {
            var request = new SnowManTargertRewardReq { activityID = state.activityID, id = chest.id };
            var opened = CarnivalHabits.Ask<SnowManTarfgerRewardResp>(player, claim, request);
            // Passes on whether the request succeeded along with the new player info and bag, just
            // as after a donation.
            CarnivalHabits.Take(opened.status == SnowmanStatus.Success, opened.playerInfo, opened.packageItems);
        }
    }
}
