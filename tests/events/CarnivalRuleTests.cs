/*
 * Checks the carnival's rules through the requests a client sends. The tests set up the player
 * inside the realm with Do, read him back with Ask and move the calendar with PassDays; List
 * fetches the pages, and Send claims or buys one row of a run. A request needs the id of a run, so
 * RunOf looks it up while the event is on. A refusal comes back as a false success, and Belongings
 * shows whether anything changed hands all the same.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;
using static Banners.Messages.CarnivalType;

namespace Banners.Tests.Events;

public sealed class CarnivalRuleTests : RealRealm
{
    private const string Ticket = "item_huodong_jianianhua";

    private async Task<TotalDataResp> List() => (await Client.Send<firstJiaNianHuaReq, TotalDataResp>("getActivityList", new()))!;

    private async Task<T> Send<T>(string name, int run, int row, TestClient? client = null)
        where T : class =>
        (await (client ?? Client).Send<rightActivityClickReq, T>(name, new() { activityID = run, giftID = row }))!;

    /// <summary>
    /// Single throws unless exactly one event of the type is running, so call this on a day when
    /// the event is on and keep the id for later days.
    /// </summary>
    private int RunOf(int type) => Ask(c => CarnivalEvent.AllRunning(c).Single(e => e.Type == type).Run.Id);

    /// <summary>
    /// Horses enter only as a count, so a change of a horse's level does not show here.
    /// </summary>
    private string Belongings() => Ask(c => $"{string.Join(',', c.Player.Goods)} {c.Player.Stable.Horses.Count}");

    /// <summary>Level, stages won, and what the crier has to say of the first days.</summary>
    [Theory]
    [InlineData(4, 3, "")]
    [InlineData(8, 12, "Double Rampage Rewards")]
    [InlineData(14, 24, "Double Rampage Rewards, Double Drops in Hard Stages")]
    [InlineData(15, 24, "God of Wealth, Recruiting Gifts, Double Rampage Rewards, Double Drops in Hard Stages")]
    public async Task The_crier_names_only_what_the_player_can_find(int level, int won, string cried)
    {
        Do(c =>
        {
            c.Player.Level = level;
            foreach (var stage in c.Rules.Stages.Normal.Take(won))
                c.Player.Campaign.Stages[stage.Key] = new() { Stars = 3 };
        });
        string news = (await List()).rightdata!.sixthActivity.Single().activityDescption;
        // The phrases found are joined in this order and compared as one string. The fourth stands
        // in no expected value, so it must be missing at all four levels.
        string[] gated =
        [
            "God of Wealth",
            "Recruiting Gifts",
            "Double Rampage Rewards",
            "Double Silver from the Immortal",
            "Double Drops in Hard Stages",
        ];
        Assert.Equal(cried, string.Join(", ", gated.Where(news.Contains)));
    }

    [Fact]
    public async Task In_a_round_every_page_comes_and_every_row_pays_as_often_as_it_says()
    {
        Do(c => c.Player.Level = 45);
        var types = new HashSet<int>();
        // Holds the rows that were claimable when listed, over the whole round: 14 + 9 + 12 makes
        // the 35 expected at the end.
        var gifts = new List<(int Run, int Row)>();
        for (int day = 1; day <= Calendar.Round; day++, PassDays(1))
        {
            // The deeds come before the list is fetched, so that its statuses already count them.
            Do(DoEverything);
            var list = await List();
            var events = list.leftdata!.leftsingledata;
            var pages = list.rightdata!;
            Assert.InRange(events.Count, 5, 8);
            types.UnionWith(events.Select(e => e.activityType));
            int TypeOf(int run) => events.Single(e => e.activityID == run).activityType;

            foreach (var page in pages.firstactivitylist)
            foreach (var row in page.firstsinglelist)
            {
                Task<VelkGetHuoDongGiftResp> Claim() =>
                    Send<VelkGetHuoDongGiftResp>(TargetRequests[TypeOf(page.activityID)], page.activityID, row.giftID);
                // The status listed beforehand decides the first claim. The second must fail
                // either way, because the row is then paid or was not open.
                Assert.Equal(row.ReceivedStatus == ClaimStatus.Claimable, (await Claim()).success);
                Assert.False((await Claim()).success);
                if (row.ReceivedStatus == ClaimStatus.Claimable)
                    gifts.Add((page.activityID, row.giftID));
            }
            foreach (var page in pages.fifthSingleActivity)
            foreach (var row in page.fifthSinglelist)
            {
                var request = new GetHuoDongTaskGiftReq
                {
                    activityID = page.activityID,
                    giftID = row.taskType,
                    subTaskId = row.subTaskType,
                    receivedType = TypeOf(page.activityID) == CarnivalType.Tasks ? 2 : 1,
                };
                var reply = await Client.Send<GetHuoDongTaskGiftReq, VelkGetHuoDongGiftResp>("GetDailyTaskGift", request);
                // On days 2 to 7 the claim is refused, yet the reply still carries the row as
                // Claimed; from day 8 on it is paid each day.
                Assert.Equal((day is 1 or >= 8, ClaimStatus.Claimed), (reply!.success, reply.gift!.ReceivedStatus));
            }
            Assert.True((await State()).nothingAtCarnival);
            Assert.All(pages.secondactivitylist, race => Assert.Equal(20, race.secondsinglelist.Count));
            Assert.Equal(day <= 4 || day >= 13, pages.sixthActivity.Single().activityDescption.Contains("Borrowed Arrows"));
        }
        Assert.Equal(21, types.Count);
        // Two weeks of roll call, three events of three steps, and two that pay theirs on two days.
        Assert.Equal(14 + 3 * 3 + 2 * 2 * 3, gifts.Count);

        static void DoEverything(Call c)
        {
            foreach (var deed in Enum.GetValues<Deed>().Where(deed => deed is > Deed.Login and < Deed.TowerTop))
                c.Did(deed, 3000);
        }
    }

    [Fact]
    public async Task What_is_refused_changes_nothing()
    {
        // The amounts just miss the cases below: 29 gold against a price of 30, and a single horse
        // that has already been raised.
        Do(c =>
        {
            c.Player.Level = 40;
            c.Give(Goods.Parse($"{Ticket}*5, forage1*10"));
            c.Player.Goods[Purse.Gold] = 29;
            Horse.Add(c, "horse_huangbiao").State.Level = 2;
        });
        int login = RunOf(CarnivalType.Login),
            market = RunOf(Exchange),
            offers = RunOf(Offers);
        string before = Belongings();
        (string Name, int Run, int Row)[] refused =
        [
            (TargetRequests[CarnivalType.Login], login, 2), // tomorrow's
            (TargetRequests[CarnivalType.Login], login, -1),
            (TargetRequests[CarnivalType.Login], login + 700, 1), // the next run
            (TargetRequests[TotalSpending], login, 1), // another kind's request
            (ExchangeRequests[Exchange], market, 6), // too few tickets
            (ExchangeRequests[Exchange], market, 8), // his only horse has been raised
            (ExchangeRequests[Exchange], market, 2), // a row of another market
            (OfferRequests[Offers], offers, 1), // one gold short
            (OfferRequests[Rush], offers, 4),
        ];
        // All three replies begin with their success.
        foreach (var (name, run, row) in refused)
            Assert.False((await Send<Verdict>(name, run, row)).Success, $"{name} {row}");
        Assert.Equal(before, Belongings());

        // A second, unraised horse makes row 8 possible. The level 2 that is left afterwards shows
        // that the trade took this one and spared the raised one.
        Do(c => Horse.Add(c, "horse_huangbiao"));
        var traded = await Send<DuiHuanGiftResp>(ExchangeRequests[Exchange], market, 8);
        Assert.Equal(
            (true, "Left: 1/2", 0),
            (traded.success, traded.gift!.itemWord, traded.horses.Count + traded.horsesFood.Count)
        );
        Assert.Equal(2, Ask(c => c.Player.Stable.Horses.Single().Level));

        // The 100 gold alone would cover the price of 30, so the purse is not what refuses; the id
        // is that of the run looked up three days before.
        PassDays(3);
        Do(c => c.Give(Purse.Gold, 100));
        Assert.False((await Send<Verdict>(OfferRequests[Offers], offers, 1)).Success);
    }

    /// <summary>
    /// Reads field 1 alone. Protobuf skips fields that a contract does not declare, so this one
    /// type can take replies of different shapes.
    /// </summary>
    [ProtoBuf.ProtoContract]
    public sealed class Verdict
    {
        [ProtoBuf.ProtoMember(1)]
        public bool Success;
    }

    [Fact]
    public async Task A_rush_has_one_stock_for_all_and_a_daily_one_is_laid_out_anew()
    {
        const int Ware = 13;
        var second = await Join("second");
        PassDays(5);
        foreach (var client in (TestClient[])[Client, second])
            Do(
                c =>
                {
                    c.Player.Level = 40;
                    c.Give(Purse.Gold, 1000);
                },
                client
            );
        int run = RunOf(DailyRush);
        Task<QiangGouGiftResp> Buy(TestClient client) => Send<QiangGouGiftResp>(OfferRequests[DailyRush], run, Ware, client);
        // The stock is the number on the second line of quanfuWord; the parse throws if that line
        // is missing or holds other text.
        static int Stock(QiangGouGiftResp reply) => int.Parse(reply.gift!.quanfuWord.Split('\n')[1]);

        int left = Stock(await Buy(Client));
        Assert.False((await Buy(Client)).success);
        // Adds the whole rest to what is sold, which empties the stock for everybody: the second
        // client is refused though he has bought nothing.
        Do(c => c.Shared<RushSales>("carnival/CarnivalDailyRush").Rows[$"{Ware}"] += left);
        Assert.False((await Buy(second)).success);

        PassDays(1);
        Assert.True((await Buy(Client)).success);
        // With a stock of 10, one sale on the first day leaves 9. The new day starts from 10
        // again, and two sales leave 8, which is left - 1.
        Assert.Equal(left - 1, Stock(await Buy(second)));
    }

    [Fact]
    public async Task A_race_pays_him_who_never_looked_at_it()
    {
        Do(c => c.Player.Level = 40);
        PassDays(2);
        await State();
        // He spends during the race but does not fetch the carnival's list until it is over, so
        // his rank must come from the deed alone.
        Do(c => c.Did(Deed.GoldSpent, 5000));
        PassDays(3);
        int result = RunOf(SpendingResult);
        Assert.Equal(1, (await List()).rightdata!.secondactivitylist.Single(race => race.activityID == result).myRank);
        var mails = Ask(c => c.Shared<Mailbox>($"mail/{c.Player.Id}").Mails.ConvertAll(kept => kept.Mail));
        Assert.Contains(mails.SelectMany(mail => mail.attachements), goods => goods is { ItemId: Purse.Gold, ItemNum: 200 });
    }
}
