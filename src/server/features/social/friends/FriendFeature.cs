/*
 * Answers the requests about friends, gifts of stamina and applications. Single and bulk requests
 * share one method that works on a list, so both pass the same checks. Send puts the sender into
 * the friend's Gifts, and Collect turns waiting gifts into stamina; a rival is put into Obliged
 * instead, and NewDay makes that a waiting gift. The lists live in the Circle of each lord, the
 * day's counts in Attempts, and the rules for applying and joining come from Friendships.
 */
using Banners.Messages;
using static Banners.Server.Friendships;

namespace Banners.Server;

/// <summary>Friends, the stamina that they send each other, and the way to new ones.</summary>
public sealed class FriendFeature : IFeature
{
    /// <summary>
    /// How many strangers one offer shows, how many characters a trimmed search may have, and how
    /// many ids one bulk request may carry.
    /// </summary>
    private const int Offered = 8,
        LongestSearch = 24,
        MostIds = 50;

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkInitFriendResp>("CheckFriends", (c, _) => List(c));
        router.Map<VelkSingleReq, VelkPlayerBaseInfo>("FriendDetail", Detail);
        router.Map<VelkDeleteFriendReq, ServerAccept>("DeleteFriend", Delete);

        // An id without a waiting gift is filtered out by Collect, and the answer is then a count
        // of 0.
        router.Map<VelkSingleReq, VelkGainResp>("SingleGain", (c, request) => Collect(c, [request.playerId]));
        router.Map<ServerAccept, VelkGainResp>("GainAll", (c, _) => Collect(c, Waiting(c)));
        router.Map<VelkSingleReq, VelkRewardResp>("SingleReward", (c, request) => Send(c, [request.playerId]));
        router.Map<ServerAccept, VelkRewardResp>("RewardAll", (c, _) => Send(c, Circle.Of(c).Friends));

        router.Map<ServerAccept, VelkRefreshFriendResp>("RefreshFriend", (c, _) => Offer(c));
        router.Map<VelkSingleReq, VelkSearchResult>("SearchFriend", Search);
        router.Map<VelkSingleReq, VelkSingleApplyResp>(
            "SingleApply",
            (c, request) => new() { status = Apply(c, request.playerId) }
        );
        router.Map<VelkMultApply, VelkMultApplyResp>("MultApply", ApplyToMany);

        router.Map<ServerAccept, VelkInitApplyResp>(
            "CheckApplies",
            (c, _) => new() { applies = Applicants(c).ConvertAll(Record) }
        );
        router.Map<VelkSingleReq, VelkSingleAgreeResp>("SingleAgree", AgreeToOne);
        router.Map<ServerAccept, VelkAllAgreeResp>("AgreeAll", (c, _) => new() { friends = Agree(c, Applicants(c)) });
        router.Map<VelkSingleReq, ServerAccept>("RefuseOnce", Refuse);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        // The main reply must already have its sysInfo when this callback runs.
        c.Open(Unlock, (level, _) => main.sysInfo!.unlockFriendLevel = level);
        Presence.Note(c);
    }

    public void Times(Call c, VelkLoadTimeResp times)
    {
        var circle = Circle.Of(c);
        var unread = Talk.Unread(c);
        // The chat window tells by itself who has written. Rivals call every day, and can wait.
        bool hearsAll = c.Realm.Chat.Listening(c.Zone).Contains(c.Player.Id);
        // The && binds before the ||: a waiting person is enough by himself, while an unread line
        // counts only if the player is not listening to the chat and the line comes from a friend
        // who is no rival.
        times.friendsCall = People(c).Count > 0 || !hearsAll && unread.Exists(line => IsRealFriend(line.Content.playerId));
        times.friendGifts = Waiting(c).Count > 0;

        bool IsRealFriend(string id) => !Rivals.IsRival(id) && circle.Friends.Contains(id);
    }

    public void NewDay(Call c)
    {
        // Receive skips a rival who is no longer a friend or whose last gift still waits, so gifts
        // do not pile up. The list is cleared only after it has been walked through; otherwise the
        // gifts owed would be lost.
        var circle = Circle.Of(c);
        circle.Obliged.ForEach(circle.Receive);
        circle.Obliged.Clear();
    }

    /// <summary>
    /// Ids for which no lord is found drop out here, though they still fill a place in Room. Asking
    /// for hasApply has an effect: Applicants first lets the day's rivals apply.
    /// </summary>
    private static VelkInitFriendResp List(Call c) =>
        new()
        {
            friends = [.. RealFirst(Circle.Of(c).Friends).Select(c.Other).OfType<Call>().Select(friend => AsFriend(c, friend))],
            hasApply = Applicants(c).Count > 0,
            myInfo = c.Card(c.BattleFormation()),
            maxCount = c.Rules.Whole("friendCap"),
        };

    private static VelkFriendRecord AsFriend(Call c, Call friend)
    {
        // hasPower comes from Waiting, so it is false for a gift that lies beyond today's limit,
        // even though it is still kept in Gifts.
        var record = Record(friend);
        return new()
        {
            playerId = record.playerId,
            nickName = record.nickName,
            headTexture = record.headTexture,
            level = record.level,
            vipLevel = record.vipLevel,
            fight = record.fight,
            loginTime = record.loginTime,
            hasPower = Waiting(c).Contains(record.playerId),
            canReward = Sending(c, record.playerId).Left > 0,
            hasChat = Talk.Unread(c).Exists(line => line.IsWith(record.playerId)),
        };
    }

    private static VelkPlayerBaseInfo Detail(Call c, VelkSingleReq request) =>
        c.Other(request.playerId) is { } lord ? lord.Card(lord.BattleFormation()) : throw new GameError(GameError.Unreadable);

    private static ServerAccept Delete(Call c, VelkDeleteFriendReq request)
    {
        var circle = Circle.Of(c);
        // Intersect leaves only ids that are friends, each once. It reads Friends lazily, so
        // ToList must finish before Remove changes that list, or the loop would throw.
        foreach (string id in circle.Friends.Intersect(Bounded(request.ids)).ToList())
        {
            circle.Remove(id);
            if (c.Other(id) is { } former)
                Circle.Of(former).Remove(c.Player.Id);
        }
        return new();
    }

    // Stamina. The day's counts go by the friend's id, so that parting and meeting again brings nothing.

    private static Attempts Collecting(Call c) => new(c, "friendGifts", c.Rules.Whole("friendGiftsPerDay"));

    private static Attempts Sending(Call c, string friend) => new(c, $"friendGift/{friend}", 1);

    /// <summary>Those beyond the day's limit keep until tomorrow.</summary>
    private static List<string> Waiting(Call c) =>
        c.IsUnlocked(Unlock) ? [.. RealFirst(Circle.Of(c).Gifts).Take(Collecting(c).Left)] : [];

    private static VelkGainResp Collect(Call c, List<string> givers)
    {
        // Waiting stops at the collections left today, so no more than that can be taken. With 5
        // gifts and 3 collections left it holds 3 ids: GainAll takes those and 2 stay in Gifts,
        // and a single request for one of the 2 brings nothing.
        var taken = givers.FindAll(Waiting(c).Contains);
        Collecting(c).Use(taken.Count);
        Circle.Of(c).Gifts.RemoveAll(taken.Contains);
        int stamina = taken.Count * c.Rules.Whole("friendGift");
        c.Give(Purse.Stamina, stamina);
        return new() { count = stamina, playerInfo = c.PlayerInfo() };
    }

    private static VelkRewardResp Send(Call c, List<string> friends)
    {
        var circle = Circle.Of(c);
        // The receivers are settled before any attempt is used. FindAll makes a new list, which
        // matters because RewardAll passes the Friends list itself.
        var sentTo = friends.FindAll(id => c.IsUnlocked(Unlock) && circle.Friends.Contains(id) && Sending(c, id).Left > 0);
        foreach (string id in sentTo)
        {
            // The attempt is used up even if Receive then ignores the gift because an earlier one
            // from this player still waits.
            Sending(c, id).Use();
            c.Did(Deed.StaminaSent);
            if (Rivals.IsRival(id))
                circle.Obliged.Add(id);
            else if (c.Other(id) is { } friend)
                Circle.Of(friend).Receive(c.Player.Id);
        }
        return new() { count = sentTo.Count * c.Rules.Whole("friendGift") };
    }

    // New friends

    private static VelkRefreshFriendResp Offer(Call c) =>
        new() { players = c.IsUnlocked(Unlock) ? [.. Strangers(c, c.Random).Take(Offered).Select(Record)] : [] };

    private static VelkSearchResult Search(Call c, VelkSingleReq request)
    {
        // The text is first tried as a player's id and only then as a name in the caller's zone.
        string text = request.playerId.Trim();
        bool maySearch = c.IsUnlocked(Unlock) && text.Length <= LongestSearch;
        // A zone's rivals have their names once they have been made.
        Rivals.CatchUp(c);
        // Somebody may have taken another's number for his name.
        var found = maySearch ? c.Other(text) ?? c.Other(c.Database.PlayerNamed(c.Zone, text) ?? "") : null;
        // A search that is not allowed leaves found null, which Obstacle reports as Unknown, the
        // same as for a player who does not exist. Only Fine carries a record, and then found
        // cannot be null.
        int status = Obstacle(c, found);
        return new() { status = status, record = status == Fine ? Record(found!) : new() };
    }

    /// <summary>
    /// More than 50 ids throw before the first application is made. An id given twice counts once,
    /// and an application that a block holds back still counts as Fine.
    /// </summary>
    private static VelkMultApplyResp ApplyToMany(Call c, VelkMultApply request) =>
        new() { count = Bounded(request.targetIds).Distinct().Count(id => Apply(c, id) == Fine) };

    /// <summary>
    /// The id is looked up among the applicants, so nobody can be made a friend who has not
    /// applied. If he is not there, the answer holds an empty record.
    /// </summary>
    private static VelkSingleAgreeResp AgreeToOne(Call c, VelkSingleReq request) =>
        new() { friend = Agree(c, Applicants(c).FindAll(lord => lord.Player.Id == request.playerId)).FirstOrDefault() ?? new() };

    /// <summary>With a full list nobody joins; who is asked first has the last place.</summary>
    private static List<VelkFriendRecord> Agree(Call c, List<Call> applicants)
    {
        // Room is read once, before anybody joins. With 3 places and 5 applicants the first 3 join
        // and the other 2 applications stay; people come before rivals, as Applicants orders them.
        var joined = applicants.Take(Room(c)).ToList();
        joined.ForEach(applicant => Join(c, applicant));
        return joined.ConvertAll(friend => AsFriend(c, friend));
    }

    /// <summary>Without a name, everybody.</summary>
    private static ServerAccept Refuse(Call c, VelkSingleReq request)
    {
        // Nothing is remembered about a refusal, so the same lord can apply again.
        Circle.Of(c).Applications.RemoveAll(application => request.playerId == "" || application.Id == request.playerId);
        return new();
    }

    /// <summary>
    /// A list that is too long fails as a whole instead of being cut; exactly 50 ids still pass.
    /// </summary>
    private static List<string> Bounded(List<string> ids) =>
        ids.Count <= MostIds ? ids : throw new GameError(GameError.Unreadable);
}
