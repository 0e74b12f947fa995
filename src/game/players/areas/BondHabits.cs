/*
 * Tends the bonds with generals, for a steady player and for the tourist. Claim is the steady
 * player's round: tavern, gifts, oaths, then a meeting with one sworn friend of each sex, in this
 * order because one step may make a friend ready for the next. The sights mostly go through Visit,
 * which shapes a bond on the server, has the client ask for it and opens the friend's window. Both
 * sides choose from Friends, which is built anew from the session at every use.
 */
using Banners.Client;
using Banners.Messages;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

internal sealed class BondHabits : Habits
{
    /// <summary>Silver that he leaves for his gear when he buys gifts.</summary>
    private const int SilverKept = 30_000;

    /// <summary>
    /// Without a shape of its own a visit gets WellAlong. The feast brings NextToFeast instead and
    /// is staged: the tourist presses nothing in it and comes again from the start afterwards.
    /// </summary>
    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_tavernInvite", "Tavern"),
            new("ui_win_tavernInvite.chat", _ => Chat()),
            new("ui_win_Sworn", game => Visit(game, VelkSex.Man)),
            new("ui_win_Sworn.talk", game => Visit(game, VelkSex.Man, "DailyTalk")),
            new("ui_win_Sworn.wine", game => Visit(game, VelkSex.Man, "DrinkOrSleep")),
            new("ui_win_Sworn.bonus", game => Visit(game, VelkSex.Man, "Detail")),
            new("ui_win_Sworn.feast", game => Visit(game, VelkSex.Man, NextToFeast, "DailyTalk")) { Staged = true },
            new("ui_win_Sworn.lady", game => Visit(game, VelkSex.Woman)),
            new("ui_win_Sworn.tea", game => Visit(game, VelkSex.Woman, "DrinkOrSleep")),
            new("ui_win_GiftGiving", game => Visit(game, VelkSex.Man, "Gift")),
        ];

    /// <summary>The number begins at one, which may be all there is.</summary>
    public override IEnumerable<string> Avoided => ["ui_win_GiftGiving/UseAdd", "ui_win_GiftGiving/MaxCount"];

    /// <summary>The team first, and in it whoever is furthest on the way to the oath.</summary>
    private static List<VelkWuJiang> Friends =>
        [
            .. Session
                .GetAllWuJiangNames()
                .Select(Session.VelkGetWuJiangDetail)
                .OfType<VelkWuJiang>()
                .OrderByDescending(general => Session.BattleFormation.wuJiangs.Contains(general.name))
                .ThenByDescending(general => general.favorInfo.curDegree),
        ];

    public override void Claim(SteadyPlayer player)
    {
        if (!Features.Bonding.IsOpen)
            return;
        VisitTavern(player);
        GiveGifts(player);
        // A full bond takes no more gifts, so the oath is what is left to do. It comes before the
        // meetings, whose fresh look at Friends can then find whoever has been sworn here.
        foreach (var general in Friends.Where(general => !general.favorInfo.isSworn && SwornHelper.IsFull(general.favorInfo)))
            player.Do(() => Session.GoToSworn(general.name, null, null));
        // One friend of each sex at most, and the first in the order of Friends, so that a member
        // of the team goes before the others. A sex without a sworn friend who can still grow is
        // passed over.
        foreach (var sex in Enum.GetValues<VelkSex>())
            if (Friends.Find(general => Grows(general, sex)) is { } friend)
                Meet(player, friend);
    }

    private static bool Grows(VelkWuJiang general, VelkSex sex) =>
        general.favorInfo is { isSworn: true } favour && favour.sex == (int)sex && !SwornHelper.IsFull(favour);

    private static void VisitTavern(SteadyPlayer player)
    {
        var room = player.Ask<VelkTavernInviteResp>(answer => Session.VelkInitTavernInvite(answer, null));
        // A visiting guest is worth a talk if he has a detail and a reward of at least one item.
        // Any other must not cost gold and must leave the reserve untouched: at a price of 5,000
        // he needs 35,000 silver. The silver is read again for each guest, since the talk before
        // may have spent some.
        foreach (var guest in room.items.Where(guest => !guest.status).Take(room.talkLeaveCount))
            if (
                guest.IsVisit()
                    ? guest is { detail: not null, rewardItem.count: > 0 }
                    : !guest.CostsGold() && Session.VelkPlayerInfo.silver >= guest.price + SilverKept
            )
                player.Do(() => Session.VelkTavernTalk(guest, null, null));
    }

    /// <summary>A brother and a lady first. He keeps the last of each kind, as he does in his bag.</summary>
    private static void GiveGifts(SteadyPlayer player)
    {
        var friends = Friends;
        bool HasSworn(int sex) => friends.Exists(general => general.favorInfo.isSworn && general.favorInfo.sex == sex);
        foreach (
            var stack in Session.GetPackageItems(item =>
                item.itemId.StartsWith("gift_", StringComparison.Ordinal) && item.count > 1
            )
        )
        {
            // Not run until it is sorted below, once for each stack, so that it goes by what the
            // friends have received by then.
            var open = friends.Where(general =>
                general.favorInfo is { isSworn: false } favour
                && !SwornHelper.IsFull(favour)
                && favour.curGiftCount < favour.maxGiftCount
            );
            // False sorts before true: friends of a sex in which nobody is sworn yet come first,
            // and among equals the order of Friends stays. If no friend is open the other stacks
            // can't be given either, so the whole round ends.
            if (open.OrderBy(general => HasSworn(general.favorInfo.sex)).FirstOrDefault() is not { favorInfo: var wooed } friend)
                return;
            // The smaller of what may be spared and what the friend may still take. From a stack
            // of 5, for a friend with 3 gifts out of 6, it is the smaller of 4 and 3, so 3.
            int count = Math.Min(stack.count - 1, wooed.maxGiftCount - wooed.curGiftCount);
            player.Do(() =>
                Session.UseSwornGift(
                    new()
                    {
                        wujName = friend.name,
                        itemId = stack.itemId,
                        count = count,
                    },
                    null,
                    null
                )
            );
        }
    }

    private static void Meet(SteadyPlayer player, VelkWuJiang friend)
    {
        var day = player.Ask<InitSwornResp>(answer => Session.VelkInitSworn(friend.name, answer, null));
        var favour = day.detail!.favorInfo;
        // The count starts from the day's reply and is kept here: with 1 talk of 3 done, two more
        // follow, unless the bond fills up before.
        for (int talk = day.curDailyTalkCount; talk < day.maxDailyTalkCount && !SwornHelper.IsFull(favour); talk++)
            player.Do(() => Session.SwornDailyTalk(friend.name, null, null));
        // This loop keeps no count of its own. It goes on until the price, the bond or the daily
        // count changes in these very objects, so they must not be replaced by copies. Only free
        // rounds are taken.
        while (
            day.drinkOrSleepPrice == 0
            && !SwornHelper.IsFull(favour)
            && favour.swornInfo.curDailyDrinkOrSleepCount < favour.swornInfo.maxDailyDrinkOrSleepCount
        )
            player.Do(() => Session.SwornDrinkOrSleep(friend.name, 1, null, null));
        foreach (var chapter in favour.swornInfo.biographies.FindAll(chapter => chapter.status == BiographyItem.Claimable))
            player.Do(() => Session.GetBiographyReward(friend.name, chapter.id, null, null));
    }

    /// <summary>
    /// Prefers a guest whose ware is showing, else takes the first who can be talked to. With none
    /// left the way is gone, and a walker who starts over tries once more with a new account.
    /// </summary>
    private static void Chat()
    {
        Sight.Follow("Tavern");
        var talks = Controls.InReach().Where(control => control.Object.Name == "Talk");
        var merchant = talks.FirstOrDefault(talk => talk.Object.GetAbove<TavernInviteEventProp>()!.ware.Object.Active);
        Click(PlaceOf((merchant ?? talks.FirstOrDefault() ?? throw new WayGone("Every guest has been talked to.")).Object));
    }

    private static void Visit(PlayedGame game, VelkSex sex, params string[] controls) => Visit(game, sex, WellAlong, controls);

    /// <summary>Whether an account has such a friend is a matter of luck, so one is made.</summary>
    private static void Visit(PlayedGame game, VelkSex sex, Action<Server.BondState> shape, params string[] controls)
    {
        // Throws if the account has no general of that sex, for only the bond is made here, not
        // the general.
        string friend = Friends.First(general => general.favorInfo.sex == (int)sex).name;
        game.OnServer(c =>
        {
            shape(c.Player.General(friend)!.Bond);
            return true;
        });
        // The bond was changed on the server behind the client's back. The client has to ask for
        // it before the window opens, or it would show the old one.
        Session.VelkInitSworn(friend, null, null);
        Settle();
        var main = UIController.instance.uiManager!;
        main.VelkChangeWindow(main.Object, wujiangdetailVelkUIManager.With(friend), true, null);
        Sight.Follow(["Sworn_Btn", .. controls]);
    }

    private static void WellAlong(Server.BondState bond)
    {
        bond.Level = 32;
        bond.Exp = 60;
        bond.Chapters = [1, 2];
    }

    /// <summary>
    /// Just short of the feast, so that the single DailyTalk pressed after it brings the feast on.
    /// </summary>
    private static void NextToFeast(Server.BondState bond)
    {
        bond.Level = 9;
        bond.Exp = 50;
    }
}
