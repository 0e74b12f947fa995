/*
 * Plays whole friend dealings between lords over the server's requests and checks what each side
 * then sees. Each test gets its lords from Lord, which levels the inherited Client or a newly
 * joined one; the small helpers below send one request each and unwrap the part of the answer that
 * the tests compare. State is read in two ways, by asking again as a client, or through Ask, which
 * looks at the server directly. The server's clock moves only where a test moves it, by Clock.Now
 * or PassDays, so daily limits, online marks and expiry depend on the order of the steps.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Social;

public sealed class FriendTests : RealRealm
{
    /// <summary>
    /// Without a name this is the realm's own Client, so a test can have just one nameless lord; a
    /// name makes another player join. The level is written straight into the server's player, and
    /// the default of 20 is high enough for the friend requests here, while the level 1 child
    /// further down is refused.
    /// </summary>
    private async Task<TestClient> Lord(string? name = null, int level = 20)
    {
        var client = name == null ? Client : await Join(name);
        Do(c => c.Player.Level = level, client);
        return client;
    }

    /// <summary>
    /// Sends the request with an empty body. The exclamation mark only quiets the compiler: a null
    /// answer shows itself when the caller reads a member of it.
    /// </summary>
    private static async Task<T> Plain<T>(TestClient who, string request)
        where T : class => (await who.Send<ServerAccept, T>(request, new()))!;

    private static async Task<T> About<T>(TestClient who, string request, string id)
        where T : class => (await who.Send<VelkSingleReq, T>(request, new() { playerId = id }))!;

    private static async Task<List<VelkFriendRecord>> Friends(TestClient who) =>
        (await Plain<VelkInitFriendResp>(who, "CheckFriends")).friends;

    private static async Task<List<string>> Applicants(TestClient who) =>
        (await Plain<VelkInitApplyResp>(who, "CheckApplies")).applies.ConvertAll(lord => lord.playerId);

    private static Task Apply(TestClient who, string id) => About<VelkSingleApplyResp>(who, "SingleApply", id);

    private static Task Delete(TestClient who, string id) =>
        who.Send<VelkDeleteFriendReq, ServerAccept>("DeleteFriend", new() { ids = [id] });

    private static async Task<int> GainAll(TestClient who) => (await Plain<VelkGainResp>(who, "GainAll")).count;

    /// <summary>
    /// The ids are those of rivals 1 to count, so a test may later name one of them by Rivals.Id,
    /// as long as its number lies in that range. Rivals agree without any further request.
    /// </summary>
    private static Task BefriendRivals(TestClient who, int count) =>
        who.Send<VelkMultApply, VelkMultApplyResp>(
            "MultApply",
            new() { targetIds = [.. Enumerable.Range(1, count).Select(Rivals.Id)] }
        );

    [Fact]
    public async Task Two_lords_become_friends_and_give_once_a_day_however_often_they_part()
    {
        var (liu, guan) = (await Lord(), await Lord("guan"));
        Assert.Equal(guan.PlayerId, (await Plain<VelkRefreshFriendResp>(liu, "RefreshFriend")).players[0].playerId);
        Assert.Equal(guan.PlayerId, (await About<VelkSearchResult>(liu, "SearchFriend", "guan")).record!.playerId);
        int stamina = Ask(c => c.StaminaNow(), guan);
        // The same two befriend, give and part twice within one day. The first round pays 3; in
        // the second the gift is 0, because parting must not wipe out the memory of what was given
        // today.
        foreach (int gift in (int[])[3, 0])
        {
            await Apply(liu, guan.PlayerId);
            // Applying alone makes no friendship; it takes guan's agreement in the next step.
            Assert.Empty(await Friends(liu));
            await About<VelkSingleAgreeResp>(guan, "SingleAgree", liu.PlayerId);
            Assert.Equal(gift, (await About<VelkRewardResp>(liu, "SingleReward", guan.PlayerId)).count);
            // In both rounds the giver may not give again, even in the second, where his gift was
            // worth nothing, while the receiver has something to fetch only in the first.
            Assert.False(Assert.Single(await Friends(liu)).canReward);
            Assert.Equal(gift > 0, Assert.Single(await Friends(guan)).hasPower);
            // The tuple is worked out from left to right, so the second call comes after the first
            // has emptied the store and must bring 0.
            Assert.Equal((gift, 0), (await GainAll(guan), await GainAll(guan)));
            await Delete(guan, liu.PlayerId);
            Assert.Empty(await Friends(liu));
        }
        // Two rounds together bring 3 stamina and not 6, and the second gift does not count as a
        // deed either.
        Assert.Equal((stamina + 3, 1), (Ask(c => c.StaminaNow(), guan), Ask(c => c.Total(Deed.StaminaSent))));
    }

    [Fact]
    public async Task Rivals_return_gifts_and_ten_a_day_are_offered()
    {
        await Lord();
        await BefriendRivals(Client, 12);
        // Twelve rivals have befriended him, but the day's limit lets ten gifts be offered. At 3
        // stamina each, that makes the 30 gained below.
        Assert.Equal(10, (await Friends(Client)).Count(friend => friend.hasPower));
        Assert.True(await GiftsWait());
        Assert.Equal((30, 0), (await GainAll(Client), await GainAll(Client)));
        Assert.False(await GiftsWait());
        await About<VelkRewardResp>(Client, "SingleReward", Rivals.Id(1));
        // Parting from rival 2 and applying again must not earn a fresh gift, or the sum on the
        // next day would be more than 9.
        await Delete(Client, Rivals.Id(2));
        await Apply(Client, Rivals.Id(2));
        PassDays(1);
        // The two that were over the limit, and the one that was earned.
        Assert.Equal(9, await GainAll(Client));

        async Task<bool> GiftsWait() => (await Plain<VelkLoadTimeResp>(Client, "loadTime")).friendGifts;
    }

    [Fact]
    public async Task Whoever_calls_or_writes_is_told_of_with_the_poll_and_stands_before_the_rivals()
    {
        var (liu, guan) = (await Lord(), await Lord("guan"));
        async Task<bool> IsCalled() => (await Plain<VelkLoadTimeResp>(guan, "loadTime")).friendsCall;
        // Twelve rivals are more than the ten gifts of a day, so the real friend has to compete
        // with them for a place. Their own gifts do not raise the friends' call, as the next check
        // shows.
        await BefriendRivals(guan, 12);
        Assert.False(await IsCalled());
        await Apply(liu, guan.PlayerId);
        Assert.True(await IsCalled());
        Assert.Equal(liu.PlayerId, (await Applicants(guan))[0]);
        await About<VelkSingleAgreeResp>(guan, "SingleAgree", liu.PlayerId);
        // Agreeing settles the application, which was the only thing calling; the chat line and
        // the gift that follow raise the call again.
        Assert.False(await IsCalled());
        await liu.Send<VelkSingleChatReq, VelkChatInfo>("DoSingleChat", new() { friendId = guan.PlayerId, content = "Psst" });
        await About<VelkRewardResp>(liu, "SingleReward", guan.PlayerId);
        Assert.True(await IsCalled());
        // Of more gifts than a day has room for, that of a real friend is not the one left over.
        Assert.True((await Friends(guan))[0] is { hasChat: true, hasPower: true } first && first.playerId == liu.PlayerId);
        // On the older screen he reads one friend's lines; in the chat window, everybody's.
        foreach (string read in (string[])[liu.PlayerId, ""])
        {
            // Each pass needs an unread line to begin with. The first has the whisper sent above,
            // the second has the one sent at the end of the first pass.
            Assert.True((await Friends(guan))[0].hasChat);
            await guan.Send<VelkSysSingleChatReq, VelkChatInfo>("SysSingleChat", new() { friendId = read });
            // Both marks must be gone, the one in the poll and the one on the friend's row;
            // reading the lines has to clear them together.
            Assert.False(await IsCalled() || (await Friends(guan))[0].hasChat);
            // The clock is moved on so that the next line comes at a later moment than the one
            // just read.
            Clock.Now += TimeSpan.FromSeconds(2);
            await liu.Send<VelkSingleChatReq, VelkChatInfo>(
                "DoSingleChat",
                new() { friendId = guan.PlayerId, content = "Well?" }
            );
        }
    }

    [Fact]
    public async Task A_rival_who_speaks_is_there_and_the_poll_tells_when_somebody_has_done_something_or_gone()
    {
        var (liu, guan) = (await Lord(), await Lord("guan"));
        await BefriendRivals(liu, 5);
        // The number is only compared for being the same or different; its size has no meaning
        // here. The system news is fetched before each poll, so that both requests are shown to
        // leave the number alone.
        async Task<int> Dealings()
        {
            await Plain<VelkSysNoticeEx>(liu, "syncSysInfo");
            return (await Plain<VelkLoadTimeResp>(liu, "loadTime")).dealings;
        }

        // They have just agreed, and greeted him.
        Assert.All(await Friends(liu), friend => Assert.Equal("online", friend.loginTime));
        // After four minutes at least one rival must have gone offline, since Find would otherwise
        // give null and the next step would fail.
        Clock.Now += TimeSpan.FromMinutes(4);
        var absent = (await Friends(liu)).Find(friend => friend.loginTime != "online")!;
        // The rival speaks on the server itself, in the zone's chat and not to liu, and that alone
        // must make him appear online again.
        Do(c => Talk.Say(c.Other(absent.playerId)!, ChatGroup.ChatGroup_Zone, "Who goes there?"));
        Assert.Equal("online", (await Friends(liu)).Find(friend => friend.playerId == absent.playerId)!.loginTime);

        // Two polls in a row with nothing between them must agree, otherwise a client that watches
        // for a change would reload at each poll.
        int quiet = await Dealings();
        Assert.Equal(quiet, await Dealings());
        await Apply(guan, liu.PlayerId);
        int called = await Dealings();
        Assert.NotEqual(quiet, called);
        // Nobody sends anything in these four minutes; the number must change merely because time
        // has passed and somebody has gone.
        Clock.Now += TimeSpan.FromMinutes(4);
        Assert.NotEqual(called, await Dealings());
    }

    [Fact]
    public async Task No_list_grows_beyond_its_cap_from_either_side()
    {
        var (full, late) = (await Lord(), await Lord("late"));
        // This application is made while there is still room, so that it is pending when the
        // rivals fill the list.
        await Apply(full, late.PlayerId);
        // Forty are asked for and thirty are taken: a request that is too long for the cap fills
        // the list up to it.
        await BefriendRivals(full, 40);
        Assert.Equal(30, (await Friends(full)).Count);
        Assert.Equal(4, (await About<VelkSearchResult>(full, "SearchFriend", "late")).status);
        Assert.DoesNotContain(full.PlayerId, await Applicants(late));
        // The application has already vanished from late's list, and agreeing to it all the same
        // must not slip a friend past the cap.
        await About<VelkSingleAgreeResp>(late, "SingleAgree", full.PlayerId);
        // A full lord can still be applied to, and the application waits. Agreeing to all then
        // adds nobody, so the counts end at 30 and 0.
        await Apply(late, full.PlayerId);
        Assert.Equal([late.PlayerId], await Applicants(full));
        await Plain<VelkAllAgreeResp>(full, "AgreeAll");
        Assert.Equal((30, 0), ((await Friends(full)).Count, (await Friends(late)).Count));
    }

    [Fact]
    public async Task A_number_finds_its_player_and_not_whoever_calls_himself_so()
    {
        var guan = await Lord("guan");
        // The second lord takes guan's number as his name, which is why guan has to join first. A
        // search for that number must prefer the id over the equal nickname.
        await Lord(guan.PlayerId);
        await Lord();
        Assert.Equal("guan", (await About<VelkSearchResult>(Client, "SearchFriend", guan.PlayerId)).record!.nickName);
    }

    [Fact]
    public async Task A_crowd_of_new_lords_keeps_no_friend_away_and_is_told_when_no_place_is_left()
    {
        var (wooed, friend) = (await Lord(), await Lord("friend", level: 21));
        var crowd = new List<TestClient>();
        // The bound is inclusive, so 51 lords are made: numbers 0 to 49 fill the places and number
        // 50 is the one too many.
        for (int i = 0; i <= 50; i++)
            crowd.Add(await Lord($"crowd{i}", level: 10));
        // Within this test the name hides the inherited Ask; it applies to the wooed lord and
        // gives back the status, 0 for accepted.
        async Task<int> Ask(TestClient who) => (await About<VelkSingleApplyResp>(who, "SingleApply", wooed.PlayerId)).status;
        foreach (var lord in crowd[..50])
            Assert.Equal(0, await Ask(lord));
        // When the list is full for one more lord of level 10, the friend of level 21, close to
        // the wooed lord's 20, still finds a place.
        Assert.Equal((5, 0), (await Ask(crowd[50]), await Ask(friend)));
        var applicants = await Applicants(wooed);
        Assert.Contains(friend.PlayerId, applicants);
        Assert.DoesNotContain(crowd[50].PlayerId, applicants);
    }

    [Fact]
    public async Task Applications_end_by_refusal_by_blocking_and_after_a_week()
    {
        var (wooed, suitor) = (await Lord(), await Lord("suitor"));
        // A new lord has three rivals waiting already. They are remembered in order, so that the
        // later check can tell exactly who is left.
        var rivals = await Applicants(wooed);
        Assert.Equal(3, rivals.Count);
        await About<ServerAccept>(wooed, "RefuseOnce", rivals[0]);
        await Apply(suitor, wooed.PlayerId);
        // The block must do two things: remove the application that is waiting and keep out the
        // one sent afterwards. Only rivals 1 and 2 of the remembered list remain.
        await wooed.Send<VelkBlockPlayerReq, VelkBlockPlayerResp>("BlockPlayer", new() { playerId = suitor.PlayerId });
        await Apply(suitor, wooed.PlayerId);
        Assert.Equal(rivals[1..], await Applicants(wooed));
        PassDays(7);
        Assert.Single(await Applicants(wooed));
        // Sent without an id, the same request that refused one rival above clears what is still
        // waiting.
        await Plain<ServerAccept>(wooed, "RefuseOnce");
        Assert.Empty(await Applicants(wooed));
    }

    [Fact]
    public async Task Hostile_requests_change_nothing()
    {
        var (liu, stranger, child) = (await Lord(), await Lord("stranger"), await Lord("child", level: 1));
        // The list is read once before the first snapshot, so that anything set up by a first
        // reading is not mistaken for the work of a hostile request.
        await Applicants(liu);
        // Joins the encoded circle and player of all three lords into one string, so a change to
        // any encoded field of any of them, and not just of the sender, makes the last comparison
        // fail.
        string Everything() =>
            string.Concat(
                ((TestClient[])[liu, stranger, child]).Select(who =>
                    Ask(c => Convert.ToHexString([.. Wire.Encode(Circle.Of(c)), .. Wire.Encode(c.Player)]), who)
                )
            );
        string before = Everything();
        // These name nobody he may deal with: himself, a zero, pieces of a query, a wildcard and a
        // number of 5000 digits. The stranger is left out of the first loop because applying to
        // him or finding him would be quite proper.
        string[] nobodies = [liu.PlayerId, "0", "x' OR 1=1 --", "%", new('9', 5000)];
        foreach (string id in nobodies)
        {
            await Apply(liu, id);
            await liu.Send<VelkBlockPlayerReq, VelkBlockPlayerResp>("BlockPlayer", new() { playerId = id });
            Assert.NotEqual(0, (await About<VelkSearchResult>(liu, "SearchFriend", id)).status);
        }
        foreach (string id in (string[])[.. nobodies, stranger.PlayerId])
        {
            await About<VelkGainResp>(liu, "SingleGain", id);
            await About<VelkRewardResp>(liu, "SingleReward", id);
            await About<VelkSingleAgreeResp>(liu, "SingleAgree", id);
            // The stranger does exist, and blocking him in the usual way would be a real change;
            // here the request names server 77 and must therefore do nothing.
            await liu.Send<VelkBlockPlayerReq, VelkBlockPlayerResp>("BlockPlayer", new() { playerId = id, serverId = "77" });
            await Delete(liu, id);
        }
        // Unlike the 40 that are cut down to the cap elsewhere, a list of 200 is refused as a
        // whole, and liu gains no friend.
        await BefriendRivals(liu, 200);
        await Apply(child, liu.PlayerId);
        Assert.Empty((await Plain<VelkRefreshFriendResp>(child, "RefreshFriend")).players);
        Assert.Equal(before, Everything());
    }
}
