/*
 * Turns legions and their members into the records the client shows, mostly as extension methods
 * on Call. Hall joins LegionInfo, SelfInfo and a MemberInfo row for each member, while the other
 * features ask for single pieces, often right after a change. The result depends on the Call it is
 * asked through: attempts used and envelopes still to open are those of its player.
 * DonationOfTheDay and Sparring name the daily counters that LegionLifeFeature uses up.
 * LegionBoard lists the legions themselves by rank.
 */
using Banners.Messages;
using static Banners.Server.Milliseconds;

namespace Banners.Server;

/// <summary>A legion and its members as the client is told about them.</summary>
public static class LegionRecords
{
    /// <summary>
    /// Ago takes a member for present until this long after he was last seen.
    /// </summary>
    private const long StillThere = 5 * Minute;

    /// <summary>A row of table srv_legionword for the player.</summary>
    public static string LegionWord(this Call c, string key, params object[] values) =>
        string.Format(c.Text(c.Rules.Data["srv_legionword"][key]["words"]), values);

    /// <summary>A newcomer goes to war from the next day on.</summary>
    public static bool MayGoToWar(this Call c, LegionMember member) => c.Realm.DayOf(member.Joined) < c.Today;

    /// <summary>
    /// One donation a day, so Left goes from 1 to 0. Each call makes a new object, and Donate reads
    /// Left from one and calls Use on another, so the count has to live outside it, under the key.
    /// </summary>
    internal static Attempts DonationOfTheDay(this Call c) => new(c, "legionDonation", 1);

    internal static Attempts Sparring(this Call c) => new(c, "legionSparring", c.Rules.Whole("legionSparring"));

    internal static VelkLegionInfo LegionInfo(this Call c, Legion legion)
    {
        // The rows are taken by position, so the table's order must agree with the numbers of
        // VelkDonateType. Donate finds its row by key instead.
        var donations = c.Rules.Data["srv_donation"].Rows.ToList();
        // Reads the first goods of the price alone, so a price must hold at least one entry.
        int Price(int kind) => (int)donations[kind].GoodsIn("price")[0].Count;
        return new()
        {
            id = legion.Id,
            name = legion.Name,
            flag = legion.Flag,
            declaration = legion.Motto,
            member = legion.Members.Count,
            maxMember = Roster.Places(c),
            needLevel = legion.LeastLevel,
            addLegionCond = legion.Admission,
            level = legion.Level,
            maxLevel = c.Rules.Whole("legionTopLevel"),
            currentExp = legion.Exp,
            nextExp = Legions.ExpForNextLevel(c, legion),
            hasApply = Roster.WaitingFor(c, legion).Count > 0,
            hasSendMail = legion.MailDay == c.Today,
            donate1SilverCount = Price(VelkDonateType.type_junior),
            donate1Val = donations[VelkDonateType.type_junior].Int("merit"),
            donate1Exp = Legions.ExpOf(c, legion, donations[VelkDonateType.type_junior]),
            donate2SilverCount = Price(VelkDonateType.type_middle),
            donate2Val = donations[VelkDonateType.type_middle].Int("merit"),
            donate2Exp = Legions.ExpOf(c, legion, donations[VelkDonateType.type_middle]),
            donate3GoldCount = Price(VelkDonateType.type_senior),
            donate3Val = donations[VelkDonateType.type_senior].Int("merit"),
            donate3Exp = Legions.ExpOf(c, legion, donations[VelkDonateType.type_senior]),
        };
    }

    /// <summary>
    /// hasDonate turns true when the day's donation is used up. Donated is kept by day, so a member
    /// who has given nothing today gets 0.
    /// </summary>
    internal static VelkSelfInfo SelfInfo(this Call c, Membership own) =>
        new()
        {
            enableBattle = c.MayGoToWar(own.Self),
            enableBoss = LegionBosses.AreOpen(c, own.Legion),
            enableStore = true,
            enableDonate = true,
            enableTech = true,
            memberType = own.Self.Duty,
            hasDonate = c.DonationOfTheDay().Left == 0,
            todayDonate = own.Self.Donated.GetValueOrDefault(c.Today),
            todayBattleCount = c.Sparring().Used,
            maxBattleCount = c.Sparring().PerDay,
        };

    /// <summary>A member with those of his envelopes that the viewer can still open.</summary>
    internal static VelkLegionMember MemberInfo(this Call viewer, Legion legion, LegionMember member)
    {
        // The viewer matters: the packets are those waiting for him, so two viewers can get
        // different rows for one member.
        var player = viewer.Other(member.Id)!.Player;
        // These are the days weekDonate adds up. With 10 given on day 3 and 20 on day 9, and a
        // week that holds 9 but not 3, the sum is 20.
        var week = viewer.Season(7);
        return new()
        {
            playerId = player.Id,
            nickName = player.NickName,
            level = player.Level,
            headTexture = player.Head,
            memberType = member.Duty,
            loginTime = Ago(viewer, viewer.Now - Presence.LastSeen(viewer.Other(member.Id)!)),
            packets =
            [
                .. RedEnvelopes
                    .WaitingFor(viewer, legion)
                    .Where(e => e.Owner == member.Id)
                    .Select(e => new VelkPacket { id = e.Id }),
            ],
            todayDonate = member.Donated.GetValueOrDefault(viewer.Today),
            weekDonate = member.Donated.Where(day => week.Contains(day.Key)).Sum(day => day.Value),
        };
    }

    /// <summary>
    /// The arms are tried from the top, so none needs a lower limit, and division drops the
    /// remainder: 4 minutes read as seenNow, 5 give seenMinutes with 5, and 47 hours give seenDays
    /// with 1. A negative time also reads as seenNow.
    /// </summary>
    private static string Ago(Call c, long time) =>
        time switch
        {
            < StillThere => c.LegionWord("seenNow"),
            < LegionHours.Hour => c.LegionWord("seenMinutes", time / Minute),
            < Realm.DayLength => c.LegionWord("seenHours", time / LegionHours.Hour),
            _ => c.LegionWord("seenDays", time / Realm.DayLength),
        };

    /// <summary>The leaders first, then who has something to give away, then by level.</summary>
    internal static VelkInitLegionInfo Hall(this Call c, Membership own) =>
        new()
        {
            legionInfo = c.LegionInfo(own.Legion),
            selfInfo = c.SelfInfo(own),
            myInfo = c.Card(c.BattleFormation()),
            members =
            [
                .. own
                    .Legion.Members.Select(member => (Member: member, Row: c.MemberInfo(own.Legion, member)))
                    .OrderByDescending(entry => entry.Member.IsChief)
                    .ThenByDescending(entry => entry.Member.IsDeputy)
                    .ThenByDescending(entry => entry.Member == own.Self)
                    .ThenByDescending(entry => entry.Row.packets.Count > 0)
                    .ThenByDescending(entry => entry.Row.level)
                    .Select(entry => entry.Row),
            ],
        };

    /// <summary>The leaderboard of legions: each stands there with its flag for a head.</summary>
    internal static VelkRankResp LegionBoard(this Call c, int count)
    {
        var ranked = Legions.Ranked(c);
        // The whole ranking is searched, not just the rows to be sent, so myRank can lie beyond
        // them. FindIndex gives -1 for a player whose legion is not there.
        int own = ranked.FindIndex(entry => entry.Legion.Id == c.Player.LegionId);
        // Index 0 becomes rank 1. A negative count sends no rows, and one above Standings.MostRows
        // is cut down to it.
        return new()
        {
            myRank = own < 0 ? -1 : own + 1,
            infos =
            [
                .. ranked
                    .Take(Math.Clamp(count, 0, Standings.MostRows))
                    .Select((entry, place) => Row(entry.Legion, entry.Power, place + 1)),
            ],
        };

        // Borrows the record made for players: the legion's name, flag and level stand where a
        // player's name, head and level would. Power is a long and passes through Cap.Int on the
        // way.
        static VelkRankPlayerInfo Row(Legion legion, long power, int rank) =>
            new()
            {
                rank = rank,
                val = Cap.Int(power),
                playerBaseInfo = new()
                {
                    playerName = legion.Name,
                    headTexture = legion.Flag,
                    level = legion.Level,
                },
            };
    }
}
