/*
 * Keeps a monthly count of sign-ins and pays a reward for each step of it, plus further ones at
 * certain totals. Days counts sign-ins and not calendar dates, so a missed day only delays the row
 * that comes next. Load, Sign and TakeTotal fetch their record through State, which starts a new
 * one when the month has changed; Status and Total then read from it what can be taken.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>A reward for each day of the month on which the player signs in, one a day, and more for many days.</summary>
public sealed class SignInFeature : IFeature
{
    private const int NotYet = 0,
        Ready = 1,
        Taken = 2;

    public void Map(Router router)
    {
        router.Map<SignReq, SignResp>("SignToday", Sign);
        router.Map<ServerAccept, GetTotalSignRewardResp>("GetTotalSignReward", TakeTotal);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        var state = State(c);
        main.signInitResp = new()
        {
            month = c.Realm.DateOf(c.Today).Month,
            monthSignTotal = state.Days,
            totalSignReward = Total(c, state),
        };
        // A month of 30 days shows the first 30 rows, which counts on the table being in order of
        // days.
        foreach (
            var row in c
                .Rules.Data["srv_signin"]
                .Rows.Take(DateTime.DaysInMonth(c.Realm.DateOf(c.Today).Year, c.Realm.DateOf(c.Today).Month))
        )
            main.signInitResp.signRewards.Add(
                new()
                {
                    day = int.Parse(row.Key),
                    signStatus = Status(c, state, int.Parse(row.Key)),
                    vipLevel = Vip.IsKnown(c) ? row.Int("vip") : 0,
                    rewardItem = row.GoodsIn("goods")[0].Reward,
                }
            );
    }

    private static SignInState State(Call c)
    {
        // Month 5 of year 2000 gives 200005, so the same month of another year counts as new.
        int month = c.Realm.DateOf(c.Today).Year * 100 + c.Realm.DateOf(c.Today).Month;
        // A fresh record drops Days, Last and TotalsTaken together, so totals not claimed within
        // the month are gone.
        if (c.Player.SignIn.Month != month)
            c.Player.SignIn = new() { Month = month };
        return c.Player.SignIn;
    }

    /// <summary>
    /// After 4 sign-ins, the last on an earlier day, days 1 to 4 are Taken, 5 is Ready and 6 is
    /// NotYet, whatever the date. Signing 5 sets Last to today, which holds 6 back until tomorrow.
    /// </summary>
    private static int Status(Call c, SignInState state, int day) =>
        day <= state.Days ? Taken
        : day == state.Days + 1 && state.Last != c.Today ? Ready
        : NotYet;

    private static SignResp Sign(Call c, SignReq request)
    {
        var state = State(c);
        // Only day Days + 1 can be Ready, so a request can neither skip ahead nor sign twice. The
        // row must exist too, since its goods are read below.
        bool signed = Status(c, state, request.day) == Ready && c.Rules.Data["srv_signin"].Find($"{request.day}") != null;
        if (signed)
        {
            (state.Days, state.Last) = (request.day, c.Today);
            var day = c.Rules.Data["srv_signin"][$"{request.day}"];
            // A row with vip 0 is not doubled for anyone.
            bool isDoubled = day.Int("vip") > 0 && Vip.Level(c) >= day.Int("vip");
            c.Give(day.GoodsIn("goods").Select(goods => goods * (isDoubled ? 2 : 1)));
        }
        // An empty general or stack would turn up in the client's lists: what did not change is left out.
        return new()
        {
            success = signed,
            signStatus = Status(c, state, request.day),
            monthSignTotal = state.Days,
            totalSignReward = Total(c, state),
            playerInfo = c.PlayerInfo(),
            info = c.ChangedSummaries().FirstOrDefault(),
            packageItem = c.ChangedStacks().FirstOrDefault(),
        };
    }

    private static GetTotalSignRewardResp TakeTotal(Call c, ServerAccept request)
    {
        var state = State(c);
        var total = Total(c, state);
        bool taken = total.status == Ready;
        if (taken)
        {
            state.TotalsTaken++;
            // Gives from the total read before the count went up; asking Total again here would
            // name the next one's goods.
            c.Give(total.rewarItemList.Select(r => new Goods(r.itemName, r.count)));
        }
        return new()
        {
            success = taken,
            totalSignReward = Total(c, state),
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }

    /// <summary>The next one that has not been taken; after the last of the month that one as taken.</summary>
    private static TotalSignReward Total(Call c, SignInState state)
    {
        var totals = c.Rules.Data["srv_signintotal"].Rows.ToList();
        if (totals.Count == 0)
            return new();
        // TotalsTaken is the index of the next row, so the rows must stand by rising need. With
        // needs of 5, 10 and 20, one taken and 7 days signed, this is the 10, as NotYet; with all
        // three taken, Min stays on the 20 and the status is Taken.
        var next = totals[Math.Min(state.TotalsTaken, totals.Count - 1)];
        int needed = int.Parse(next.Key);
        return new()
        {
            currentDay = state.Days,
            needDay = needed,
            rewarItemList = [.. next.GoodsIn("goods").Select(g => g.Reward)],
            status =
                state.TotalsTaken >= totals.Count ? Taken
                : state.Days >= needed ? Ready
                : NotYet,
        };
    }
}
