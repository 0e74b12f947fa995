/*
 * Checks the mailbox and the store against the data of the real game. Letters are posted inside
 * the realm through Do, and then read, claimed and deleted by requests of the client, so both
 * sides of the mailbox are covered. The store tests give the player currency, turn pages and buy,
 * and compare what is left with the prices shown. PassDays moves the time for what expires or
 * renews itself.
 */
using Banners.Messages;
using Banners.Server;

namespace Banners.Tests.Server;

public sealed class MailAndStoreTests : RealRealm
{
    /// <summary>
    /// Holds no goods; those are added when it is posted.
    /// </summary>
    private static readonly Letter Greeting = new("Hello", "Well met.", "A friend");

    /// <summary>
    /// Gives status 0 when the goods are paid, 1 when they were paid before, and 2 when there is
    /// nothing to claim under that number.
    /// </summary>
    private async Task<int> Claim(long id) =>
        (
            await Client.Send<VelkMailReq, VelkClickMailAttachementResp>(
                "clickMailAttachement",
                new() { isPersonal = true, mailId = id }
            )
        )!.status;

    /// <summary>
    /// Gives the numbers in the order in which the client gets them, newest first.
    /// </summary>
    private async Task<IEnumerable<long>> Personal() =>
        (await State()).mails!.mails.Where(mail => mail.isPersonal).Select(mail => mail.id);

    [Fact]
    public async Task A_personal_mail_arrives_with_the_poll_pays_once_and_expires()
    {
        var sender = await Join("second");
        Do(
            c =>
            {
                // The mails are numbered from 1 in the order of posting. Numbers 1 and 3 hold
                // gold, number 2 holds nothing.
                var to = c.Other(Client.PlayerId)!;
                to.Post(Greeting, new Goods(Purse.Gold, 7));
                to.Post(Greeting);
                to.Post(Greeting, new Goods(Purse.Gold, 9));
            },
            sender
        );
        var times = (await Client.Send<ServerAccept, VelkLoadTimeResp>("loadTime", new()))!;
        Assert.True(times.hasMail);
        // A mail with goods is of type 2, one without of type 1.
        Assert.Equal([2, 1, 2], times.mails!.mails.Select(mail => mail.mailType));
        Assert.Equal((0, 1, 2), (await Claim(1), await Claim(1), await Claim(4)));
        Assert.Equal(
            2,
            (await Client.Send<VelkMailReq, VelkPlayerMailDetail>("readMail", new() { isPersonal = true, mailId = 2 }))!.status
        );
        // Mail 1 is paid and goes. Mail 3 still holds 9 gold, so it survives its own deletion.
        await Client.Send<VelkAllMailReq, VelkListPlayerMail>(
            "deleteAllMail",
            new() { listReq = [new() { isPersonal = true, mailId = 1 }, new() { isPersonal = true, mailId = 3 }] }
        );
        Assert.Equal([3, 2], await Personal());
        // The mail to everybody with the same number is another.
        Assert.Equal(0, (await State()).mails!.mails.Single(mail => mail is { id: 1, isPersonal: false }).status);
        PassDays(30);
        // After 30 days mail 3 has expired. The 207 are the 200 at the start and the 7 of mail 1;
        // the 9 are lost.
        Assert.Equal((2, 207), (await Claim(3), Ask(c => c.Count(Purse.Gold))));
    }

    [Fact]
    public async Task Claims_that_come_at_once_pay_once_and_nobody_takes_anothers_mail()
    {
        var thief = await Join("thief");
        Do(c => c.Post(Greeting, new Goods(Purse.Gold, 7)));
        long gold = Ask(c => c.Count(Purse.Gold));
        var request = new VelkMailReq { isPersonal = true, mailId = 1 };
        // A number is looked up in the asker's own mailbox. The thief has no mail 1, so he gets
        // empty words and status 2.
        Assert.Equal("", (await thief.Send<VelkMailReq, VelkPlayerMailDetail>("readMail", request))!.content);
        Assert.Equal(2, (await thief.Send<VelkMailReq, VelkClickMailAttachementResp>("clickMailAttachement", request))!.status);
        int[] results = await Task.WhenAll(Enumerable.Range(0, 8).Select(_ => Claim(1)));
        // Of eight requests at once one is paid, and the gold rises by 7 a single time.
        Assert.Equal((1, gold + 7), (results.Count(status => status == 0), Ask(c => c.Count(Purse.Gold))));
    }

    [Fact]
    public async Task A_full_mailbox_drops_the_claimed_first_and_then_the_oldest_but_none_whose_goods_are_put_aside()
    {
        void Post(int count) =>
            Do(c => Enumerable.Range(0, count).ToList().ForEach(_ => c.Post(Greeting, new Goods(Purse.Gold, 1))));
        Post(1);
        // Goods with an unknown item cannot be handed over. The claim below still answers 0, but
        // the mail must be kept for them.
        Do(c => c.Shared<Mailbox>($"mail/{c.Player.Id}").Mails[0].Mail.attachements[0].ItemId = "item_gone");
        Assert.Equal(0, await Claim(1));
        Post(100);
        await Claim(50);
        Post(2);
        // A hundred mails fit, and mail 1 with its goods put aside is not counted. Numbers 2 to
        // 101 thus fill the box. Number 102 pushes out 50, the claimed one, and 103 pushes out 2,
        // the oldest left. That leaves 101 mails, mail 1 among them.
        int[] gone = [2, 50];
        Assert.Equal(Enumerable.Range(1, 103).Except(gone).Reverse().Select(id => (long)id), await Personal());
    }

    [Fact]
    public async Task A_full_mailbox_gives_up_letters_that_hold_nothing_before_any_goods()
    {
        void Post(params IEnumerable<Goods> goods) => Do(c => c.Post(Greeting, goods));
        for (int i = 1; i <= 100; i++)
            Post(i is 40 or 60 ? [] : [new Goods(Purse.Gold, 1)]);
        await Client.Send<VelkMailReq, VelkPlayerMailDetail>("readMail", new() { isPersonal = true, mailId = 60 });
        // The box is full, so each new mail costs one old one: first 60, empty and read, then 40,
        // empty but unread, and then 1, the oldest that holds goods.
        foreach (int gone in (int[])[60, 40, 1])
        {
            Assert.Contains(gone, await Personal());
            Post(new Goods(Purse.Gold, 1));
            Assert.DoesNotContain(gone, await Personal());
        }
    }

    [Fact]
    public async Task Words_to_everybody_stay_sealed_until_he_has_read_them_though_their_goods_are_taken()
    {
        var welcome = new VelkMailReq { mailId = 1 };
        async Task<bool> IsSealed() => (await State()).mails!.mails.Single(mail => mail is { id: 1, isPersonal: false }).isSealed;
        // Taking the goods does not count as reading, so the seal stays until readMail.
        await Client.Send<VelkAllMailReq, VelkGetAllMailItemResp>("getAllMailAttachement", new() { listReq = [welcome] });
        Assert.True(await IsSealed());
        await Client.Send<VelkMailReq, VelkPlayerMailDetail>("readMail", welcome);
        Assert.False(await IsSealed());
    }

    private async Task<StoreResp> Page(string type) =>
        (await Client.Send<StoreReq, StoreResp>("InitStore", new() { typeId = type }))!;

    private async Task<StoreRefreshResp> Refresh(string type) =>
        (await Client.Send<StoreReq, StoreRefreshResp>("RefreshStore", new() { typeId = type }))!;

    [Fact]
    public async Task A_page_sells_nothing_while_its_mode_is_closed()
    {
        // With plenty of the page's own currency, a refusal can only come from the closed mode.
        // The last check shows that none of it was spent.
        Do(c => c.Give("money_jt", 5000));
        int good = Ask(c => int.Parse(c.Rules.Data["srv_good"].Rows.First(row => row["store"] == "jt").Key));
        Assert.Empty((await Page("jt")).items);
        Assert.False((await Refresh("jt")).success);
        Assert.False((await Client.Send<StoreBuyItemReq, StoreBuyItemResp>("buyStoreItem", new() { id = good }))!.success);
        Assert.Equal(5000, Ask(c => c.Count("money_jt")));
    }

    [Fact]
    public async Task The_mystery_page_turns_at_noon_and_refreshes_for_ever_more_of_its_tokens()
    {
        const string token = "item_xiaohao_shenmiling";
        Assert.NotEqual(0, (await State()).secretStoreStartTime);
        Do(c => c.Give(token, 5));
        // The start time is 0 while the player holds tokens, and set while he has none.
        Assert.Equal(0, (await State()).secretStoreStartTime);
        // The price rises with each refresh: 1 and 2 of the 5 tokens are paid, and the remaining 2
        // do not cover the third, which costs 3. Gold is not taken instead.
        Assert.Equal(
            (true, true, false),
            ((await Refresh("shenmi")).success, (await Refresh("shenmi")).success, (await Refresh("shenmi")).success)
        );
        Assert.Equal((2, 200), Ask(c => (c.Count(token), c.Count(Purse.Gold))));
        await Refresh("yuanbao");

        // The clock stood at noon.
        PassDays(0.9);
        // From noon, 0.9 days lead to 9:36 the next morning. The new day has already reset the
        // price of the gold page to 20, but the mystery page still asks 3 until noon.
        Assert.Equal((3, 20), ((await Page("shenmi")).refreshMoney, (await Page("yuanbao")).refreshMoney));
        PassDays(0.1);
        Assert.Equal((1, 8), ((await Page("shenmi")).refreshMoney, (await Page("shenmi")).items.Count));
    }

    [Fact]
    public async Task A_cheaper_good_costs_what_it_shows()
    {
        Do(c => c.Give(Purse.Gold, 100_000));
        StoreItem? cheaper = null;
        // Discounts are drawn, so the page is turned up to twenty times until one appears.
        for (int i = 0; i < 20 && cheaper == null; i++)
            cheaper = (await Refresh("yuanbao")).storeResp!.items.Find(good => good is { disCount: 1, levelId: -1 });
        // The price shown is four fifths of the listed one, give or take the rounding to whole
        // gold.
        Assert.Equal(Ask(c => c.Rules.Data["srv_good"][$"{cheaper!.id}"].Int("price")) * 0.8, cheaper!.price, 0.5);
        long gold = Ask(c => c.Count(Purse.Gold));
        var bought = (await Client.Send<StoreBuyItemReq, StoreBuyItemResp>("buyStoreItem", new() { id = cheaper.id }))!;
        // The price is for one piece, so the purchase takes it times the count.
        Assert.Equal(gold - cheaper.price * cheaper.count, bought.playerInfo!.gold);
    }
}
