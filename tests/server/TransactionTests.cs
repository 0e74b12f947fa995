/*
 * Checks that what one call changes is kept as a whole or dropped as a whole, and that odd
 * amounts, unknown names and passing time leave a player's state sound. The tests reach the
 * server's inside through Do and Ask, which run a function on a Call, and its outside through
 * State, Send and Client. Both ways lead to the same player, so a test can set something up inside
 * and read the effect in a reply. Time moves only when a test moves Clock or calls PassDays.
 */
using Banners.Messages;
using Banners.Server;

namespace Banners.Tests.Server;

public sealed class TransactionTests : RealRealm
{
    /// <summary>
    /// The tests count on a new player having ten of these and 200 gold.
    /// </summary>
    private const string Potion = "item_xiaohao_jingyan_1";

    /// <summary>
    /// The same presents are made in a call that throws and then in one that ends well. Only the
    /// second may count: 200 and 200 gold become 150 and 250, and the action after the commit runs
    /// once.
    /// </summary>
    [Fact]
    public async Task Other_players_and_shared_records_exist_once_and_are_kept_together_or_not_at_all()
    {
        var friend = await Join("second");
        int sent = 0;
        void Present(Call c)
        {
            // Going to the friend and back must end at the very same Call. With two copies of a
            // player in one transaction, the later save would wipe out the earlier.
            Assert.Same(c, c.Other(friend.PlayerId)!.Other(Client.PlayerId));
            Assert.Null(c.Other("nobody"));
            c.Take(Purse.Gold, 50);
            // Two lookups on purpose: had each its own copy of the friend, only one gift would
            // last and he would have 220 or 230.
            c.Other(friend.PlayerId)!.Give(Purse.Gold, 20);
            c.Other(friend.PlayerId)!.Give(Purse.Gold, 30);
            c.Shared<DayCount>("presents").Used++;
            c.AfterCommit(() => sent++);
        }
        (long, long, int, int) Kept() =>
            Ask(c =>
                (c.Count(Purse.Gold), c.Other(friend.PlayerId)!.Count(Purse.Gold), c.Shared<DayCount>("presents").Used, sent)
            );

        Assert.Throws<GameError>(() =>
            Do(c =>
            {
                Present(c);
                Rivals.All(c);
                c.Session.Zone = "2";
                throw new GameError(GameError.Locked);
            })
        );
        Assert.Equal((200, 200, 0, 0), Kept());
        // The failed call had already made the rivals, so their rows must be gone, and nothing may
        // remember them as made: the last line here needs them made again.
        Assert.Empty(Ask(c => c.Database.Players(c.Zone, rivals: true)));
        Do(Present);
        Assert.Equal((150, 250, 1, 1), Kept());
        Assert.Equal(Rivals.Count, Ask(Rivals.All).Count);
    }

    /// <summary>
    /// Parts of one name are judged together. 150 and 150 is more than the 200 there are, though
    /// each alone could be paid; 300 and -200 is refused although it comes to 100; and twice the
    /// largest long would wrap round to -2 if simply added.
    /// </summary>
    [Theory]
    [InlineData("money_gold*200, money_tili*60, item_xiaohao_jingyan_1*10", true)]
    [InlineData("money_gold*200, item_xiaohao_jingyan_1*11", false)]
    [InlineData("money_gold*1, money_tili*9999", false)]
    [InlineData("money_gold*150, money_gold*150", false)]
    [InlineData("money_gold*300, money_gold*-200", false)]
    [InlineData("money_gold*9223372036854775807, money_gold*9223372036854775807", false)]
    public void A_price_is_paid_whole_or_not_at_all(string price, bool paid)
    {
        Assert.Equal(paid, Ask(c => c.Take(Goods.Parse(price))));
        // Gold spent today grows with a paid price only, here by the whole 200.
        Assert.Equal(
            paid ? (0, 0, 200) : (200, 10, 0),
            Ask(c => (c.Count(Purse.Gold), c.Count(Potion), c.PlayerInfo().todaySpendGold))
        );
    }

    /// <summary>
    /// The gold could be paid, but 11 potions are one too many. The call then ends with an
    /// exception instead of returning false, and the gold already taken comes back.
    /// </summary>
    [Fact]
    public void A_price_that_is_taken_in_parts_costs_nothing_when_one_is_missing()
    {
        Assert.Throws<InvalidOperationException>(() => Ask(c => c.Take(Purse.Gold, 100) && c.Take(Potion, 11)));
        Assert.Equal(200, Ask(c => c.Count(Purse.Gold)));
    }

    [Fact]
    public async Task Amounts_stop_at_their_cap()
    {
        string[] names =
        [
            Purse.Gold,
            Purse.Silver,
            Purse.Stamina,
            Purse.VipPoints,
            Purse.PlayerExp,
            Potion,
            ZhaoYun,
            "horse_dawan",
        ];
        // The second round adds the largest long to amounts that are already full, where a plain
        // sum would turn negative.
        for (int twice = 0; twice < 2; twice++)
            Do(c => c.Give(names.Select(name => new Goods(name, long.MaxValue))));
        var state = await State();
        var player = state.resp!.playerInfo!;
        Assert.Equal(
            (Cap.Most, Cap.Most, Cap.Most, 12, 60),
            (player.gold, player.power, player.currentMoney, player.VipLevel, player.Level)
        );
        // Silver has a higher limit than the others.
        Assert.True(player.silver > Cap.Most);
        Assert.Equal(Cap.Most, state.wuJiangs.Single().soulCount);

        // An older version could save this.
        Do(c => c.Player.Shop.VipPoints = int.MinValue + 5);
        // Points far below zero still read as the top level, the same as at the cap.
        Assert.Equal(12, (await State()).resp!.playerInfo!.VipLevel);
    }

    /// <summary>
    /// The shelf starts with things the tables know, and the player with things they don't. The
    /// next load has to swap the two.
    /// </summary>
    [Fact]
    public async Task What_the_tables_no_longer_have_is_put_aside_until_they_have_it_again()
    {
        Do(c =>
        {
            var player = c.Player;
            player.Shelf.Goods["item_yanxi"] = 7;
            player.Shelf.Generals.Add(GeneralState.New(ZhangFei, 5));
            player.Goods["item_gone"] = player.Goods["soul_wujiang_gone"] = 3;
            player.Stable.Horses.Add(new() { Id = 1, Name = "horse_gone" });
            player.Generals[0].Name = player.Head = player.Formation[0] = "wujiang_gone";
            // Written past the server, which could not work out his power.
            c.Database.Do("UPDATE player SET state = $state", ("state", Wire.Encode(player)));
            // The row with the unknown names is written by now; the emptied formation only lets
            // this call come to its end.
            player.Formation = [];
            // When the call ends it saves the player again, which would overwrite the row written
            // above. RAISE(IGNORE) skips that update without an error, and the next call drops the
            // trigger.
            c.Database.Do("CREATE TRIGGER frozen BEFORE UPDATE ON player BEGIN SELECT RAISE(IGNORE); END");
        });
        Do(c => c.Database.Do("DROP TRIGGER frozen"));

        var state = await State();
        Assert.Equal([(ZhangFei, 5)], state.wuJiangs.Select(general => (general.name, general.star)));
        // His only general left takes the place of the unknown one, both in the formation and as
        // the head.
        Assert.Equal((ZhangFei, ZhangFei), (state.resp!.formation!.wuJiangs.Single(), state.resp.playerInfo!.headTexture));
        Assert.DoesNotContain(state.packageItems, stack => stack.itemId == "item_gone");
        Assert.Contains(state.packageItems, stack => stack is { itemId: "item_yanxi", count: 7 });
        Assert.Empty((await Client.Send<ServerAccept, VelkCheckHorseResp>("checkHorse", new()))!.horses);
        // Two goods are shelved, the item and the souls; item_yanxi has left the shelf.
        Assert.Equal(
            ("wujiang_gone", 2, 1),
            Ask(c => (c.Player.Shelf.Generals.Single().Name, c.Player.Shelf.Goods.Count, c.Player.Stable.Shelved.Count))
        );
    }

    [Fact]
    public async Task What_the_tables_no_longer_have_waits_in_its_mail()
    {
        static VelkAttachement Part(string name, int count) => new() { ItemId = name, ItemNum = count };
        async Task<string[]> Take()
        {
            var mail = (await State()).mails!.mails.Last(mail => mail.isPersonal);
            var goods = mail.attachements.Select(part => part.ItemId).ToArray();
            var one = new VelkMailReq { mailId = mail.id, isPersonal = true };
            Assert.Equal(0, (await Send<VelkMailReq, VelkClickMailAttachementResp>("clickMailAttachement", one)).status);
            await Send<VelkMailReq, VelkPlayerMailDetail>("deleteMail", one);
            return goods;
        }
        Do(c => c.Post(new("", "", ""), new Goods(Potion, 1)));
        KeptMail Kept(Call c) => c.Shared<Mailbox>($"mail/{c.Player.Id}").Mails.Single();
        Do(c => Kept(c).Mail.attachements.Add(Part("item_gone", 7)));
        Assert.Equal([Potion], await Take());
        // The mail is hidden from the player once deleted, yet its record stays because of the
        // shelved part, even through the 40 days that follow.
        Assert.DoesNotContain((await State()).mails!.mails, mail => mail.isPersonal);
        PassDays(40);
        // An older game had put it aside, and this one has it again.
        Do(c => Kept(c).Shelved[0].ItemId = "item_yanxi");
        Assert.Equal(["item_yanxi"], await Take());
        // Ten potions and the one from the mail make 11.
        Assert.Equal((11, 7), Ask(c => (c.Count(Potion), c.Count("item_yanxi"))));
    }

    /// <summary>
    /// Added as a feature, it makes any request fail that builds the whole state.
    /// </summary>
    private sealed class NeverLoaded : QuietFeature, IFeature
    {
        public void Load(Call call, VelkMainPBRespExt main) => throw new InvalidOperationException("The whole state was built.");
    }

    [Fact]
    public async Task The_poll_builds_no_whole_state_and_writes_nothing()
    {
        Add(new NeverLoaded());
        Task<VelkSysNoticeEx?> Poll() => Client.Send<ServerAccept, VelkSysNoticeEx>("syncSysInfo", new());
        // SQLite counts the rows changed over its connection, so an equal number means that
        // nothing was written in between.
        long Writes() => Ask(c => c.Database.One("SELECT total_changes()", row => row.GetInt64(0)));
        Do(c => c.Take(Purse.Stamina, 10));
        var first = (await Poll())!;
        // The rivals are stored by now, so making them can't fall between the two counts.
        Assert.Equal(Rivals.Count, Ask(c => c.Database.Players(c.Zone, rivals: true)).Count);
        long before = Writes();
        Clock.Now += TimeSpan.FromMinutes(13);
        var later = (await Poll())!;
        // One point takes six minutes, so 13 minutes give 2 and the refresh is 13 minutes nearer.
        Assert.Equal(
            (first.playerInfo!.power + 2, first.time!.refreshTime - 13 * 60_000, before),
            (later.playerInfo!.power, later.time!.refreshTime, Writes())
        );
    }

    /// <summary>
    /// The hours at full must not count towards the first point after it. The second Take comes
    /// five minutes into the wait and must not start it afresh, so one more minute brings the
    /// point.
    /// </summary>
    [Fact]
    public void Stamina_does_not_gather_while_it_is_full()
    {
        int full = Ask(c => c.StaminaNow());
        PassDays(0.2);
        Do(c => c.Take(Purse.Stamina, 10));
        Clock.Now += TimeSpan.FromMinutes(5);
        Do(c => c.Take(Purse.Stamina, 10));
        Assert.Equal(full - 20, Ask(c => c.StaminaNow()));
        Clock.Now += TimeSpan.FromMinutes(1);
        Assert.Equal(full - 19, Ask(c => c.StaminaNow()));
    }
}
