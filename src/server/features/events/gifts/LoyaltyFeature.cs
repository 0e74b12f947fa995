/*
 * Lists gifts for the total of days played, sorted into tabs, and gives each of them once. Load
 * fills the tabs only when the feature is unlocked. IsEarned holds the rule for both the list and
 * Take, so a gift shown as earned is judged the same way when it is asked for.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>Gifts for the days played in all. A high VIP level need not wait for those of one tab; those of the other ask for a level each.</summary>
public sealed class LoyaltyFeature : IFeature
{
    private const string Feature = "loyalty";

    public void Map(Router router) => router.Map<VelkLeiJiLoginGiftReq, LeiJiLoginGiftRewardResp>("getAccLoginGift", Take);

    public void Load(Call c, VelkMainPBRespExt main) =>
        main.leiJiLoginGiftResp = new()
        {
            tabs = c.IsUnlocked(Feature) ? [.. c.Rules.Data["srv_loyaltytab"].Rows.Select(tab => Tab(c, tab))] : [],
        };

    /// <summary>
    /// The name under which a gift is noted as taken. HasTaken and GiveOnce must get the same one,
    /// and a change to its form would make gifts that were already taken look new.
    /// </summary>
    private static string Name(Table.Row row) => $"loyalty/{row.Key}";

    private static bool IsEarned(Call c, Table.Row row)
    {
        // The tab's VIP level replaces the days but not the level that the row itself asks for.
        // With 5 on the tab and 30 days and level 0 on the row, a VIP 5 gets it at once and a VIP
        // 4 after 30 days. If the row asks for 8, a VIP 5 gets nothing.
        int atOnce = c.Rules.Data["srv_loyaltytab"][row["tab"]].Int("vip");
        return Vip.Level(c) >= row.Int("vip") && (c.HasReached(Deed.Login, row.Int("days")) || Vip.Level(c) >= atOnce);
    }

    private static VelkLeiJiLoginTab Tab(Call c, Table.Row tab) =>
        new()
        {
            tabType = int.Parse(tab.Key),
            vipLevel = tab.Int("vip"),
            tabTitle = c.Text(tab["caption"]),
            title = c.Text(tab["title"]),
            desc = c.Text(tab["about"]),
            leiJiItems =
            [
                .. from row in c.Rules.Data["srv_loyalty"].Rows
                where row["tab"] == tab.Key
                select new VelkLeiJiLoginGiftItem
                {
                    // The row's key doubles as the id that Take looks up.
                    id = int.Parse(row.Key),
                    status = Presents.Status(IsEarned(c, row), c.HasTaken(Name(row))),
                    curDays = c.Total(Deed.Login),
                    totalDays = row.Int("days"),
                    vipLevel = row.Int("vip"),
                    loginDesc = c.Text(tab["line"]),
                    rewardItems = row.GoodsIn("goods").Rewards(),
                },
            ],
        };

    private static LeiJiLoginGiftRewardResp Take(Call c, VelkLeiJiLoginGiftReq request)
    {
        // The tests run from left to right, and GiveOnce stands last because it is the step that
        // gives. The tab in the request must be the row's own.
        bool taken =
            c.IsUnlocked(Feature)
            && c.Rules.Data["srv_loyalty"].Find($"{request.id}") is { } row
            && row.Int("tab") == request.type
            && IsEarned(c, row)
            && c.GiveOnce(Name(row), row.GoodsIn("goods"));
        return new()
        {
            success = taken,
            playerInfo = c.PlayerInfo(),
            packageItems = c.ChangedStacks(),
            infos = c.ChangedSummaries(),
        };
    }
}
