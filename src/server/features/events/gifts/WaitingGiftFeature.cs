using Banners.Messages;
using static Banners.Server.Milliseconds;

namespace Banners.Server;

/// <summary>Gifts that only ask for patience: a few that welcome a new role, and a few on every day.</summary>
public sealed class WaitingGiftFeature : IFeature
{
    public void Map(Router router)
    {
        router.Map<ServerAccept, GetCreateRoleRewardResp>("GetCreateRoleGift", (c, _) => TakeWelcome(c));
        router.Map<ServerAccept, VelkGetOnlineGiftResp>("GetOnlineGift", (c, _) => TakeOnline(c));
    }

    public void NewDay(Call c)
    {
        c.Player.Gifts.Online = new() { Since = c.Now };
        if (c.Player.Gifts.Welcome.Since == 0)
            c.Player.Gifts.Welcome.Since = c.Now;
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        main.createRoleGiftResp = WelcomeState(c);
        main.onlineGiftResp = OnlineState(c);
    }

    private static Line Welcome(Call c) => new(c, "welcome", "srv_welcomegift", c.Player.Gifts.Welcome);

    private static Line Online(Call c) => new(c, "waiting", "srv_onlinegift", c.Player.Gifts.Online);

    private static CreateRoleRewardResp WelcomeState(Call c) =>
        new()
        {
            allRecieved = Welcome(c).IsOver,
            nextTime = Welcome(c).Wait,
            rewarItemList = Welcome(c).Goods.Rewards(),
        };

    private static VelkOnlineGiftResp OnlineState(Call c) =>
        new()
        {
            allRecieved = Online(c).IsOver,
            nextTime = Online(c).Wait,
            rewarItemList = Online(c).Goods.Rewards(),
        };

    private static GetCreateRoleRewardResp TakeWelcome(Call c) =>
        new()
        {
            success = Welcome(c).Take(),
            resp = WelcomeState(c),
            playerInfo = c.PlayerInfo(),
            wujiangInfo = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };

    private static VelkGetOnlineGiftResp TakeOnline(Call c) =>
        new()
        {
            success = Online(c).Take(),
            resp = OnlineState(c),
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };

    private readonly struct Line(Call c, string feature, string table, GiftQueue queue)
    {
        private Table.Row? Next => c.Rules.Data[table].Find($"{queue.Taken + 1}");

        /// <summary>There is none, or none yet. The waits run all the same.</summary>
        public bool IsOver => Next == null || !c.IsUnlocked(feature);
        public long Wait => Next is { } gift ? c.Until(queue.Since + gift.Int("minutes") * Minute) : 0;
        public List<Goods> Goods => Next?.GoodsIn("goods") ?? [];

        public bool Take()
        {
            if (IsOver || Wait > 0)
                return false;
            c.Give(Goods);
            queue.Taken++;
            queue.Since = c.Now;
            return true;
        }
    }
}
