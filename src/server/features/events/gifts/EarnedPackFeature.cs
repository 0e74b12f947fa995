/*
 * Offers packs for a limited time once a deed has been done often enough, and hands out their
 * goods after the order was delivered. Load starts the time of a pack that is due, while the pack
 * for the level starts only on the client's request. IsOffered tells whether a product may be
 * bought now, and Take gives the goods once. Pack is a thin view of a table row: the lasting state
 * is the time of the first offer in PacksOffered.
 */
using Banners.Messages;
using static Banners.Server.Milliseconds;

namespace Banners.Server;

/// <summary>Packs that are offered once in a role's life, for a day, when it has achieved something. Each is ordered like any top-up.</summary>
public sealed class EarnedPackFeature : IFeature
{
    public void Map(Router router)
    {
        router.Map<VelkConditionGiftReq, VelkActiveConditionGiftResp>("activeGift", OfferForLevel);
        router.Map<VelkConditionGiftReq, ConditionalRewardResp>("getConditionalReward", Take);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        // Earned yields at most one pack. While its time runs IsDue is false for the others, so
        // packs follow one another and don't overlap. This comes before Records, so that the new
        // offer is already in the reply.
        foreach (var pack in Earned(c))
            pack.Offer();
        main.conditionGiftResps = Records(c);
    }

    /// <summary>
    /// Only reports that a pack is due and doesn't start its time. The |= keeps a true that was set
    /// before.
    /// </summary>
    public void Times(Call c, VelkLoadTimeResp times) => times.hasOffer |= Earned(c).Any();

    /// <summary>
    /// A product is on offer while its pack still has time and it hasn't been delivered yet.
    /// </summary>
    public static bool IsOffered(Call c, Product product) =>
        !product.WasDelivered(c) && Packs(c).Any(pack => pack.Product.Id == product.Id && pack.TimeLeft > 0);

    /// <summary>
    /// Makes new objects each time it is walked through. That is harmless, because a Pack stores
    /// nothing itself.
    /// </summary>
    private static IEnumerable<Pack> Packs(Call c) => c.Rules.Data["srv_pack"].Rows.Select(row => new Pack(c, row));

    /// <summary>Those to offer now. The one for the level waits until the client has celebrated the level.</summary>
    private static IEnumerable<Pack> Earned(Call c) =>
        Packs(c).Where(pack => pack.Kind != VelkConditionGiftType.PlayerLevel && pack.IsDue).Take(1);

    /// <summary>
    /// The client names a pack by the item of its product, not by its kind.
    /// </summary>
    private static Pack? Find(Call c, string item) => Packs(c).FirstOrDefault(pack => pack.Product.Item == item);

    private static List<VelkConditionGiftResp> Records(Call c) => [.. Packs(c).Select(pack => pack.Record())];

    /// <summary>
    /// Refuses any pack but the one for the level, whatever the client asks for. Offer is true only
    /// when it starts the time, so a second request gets false.
    /// </summary>
    private static VelkActiveConditionGiftResp OfferForLevel(Call c, VelkConditionGiftReq request) =>
        new()
        {
            success = Find(c, request.type) is { Kind: VelkConditionGiftType.PlayerLevel } pack && pack.Offer(),
            conditionGiftResps = Records(c),
        };

    /// <summary>
    /// Three things must hold in turn: the item belongs to a pack, its product was delivered, and
    /// the goods weren't given before. The time of the offer plays no part, so a late player still
    /// gets what was ordered.
    /// </summary>
    private static ConditionalRewardResp Take(Call c, VelkConditionGiftReq request) =>
        new()
        {
            success =
                Find(c, request.type)?.Product is { } bought && bought.WasDelivered(c) && c.GiveOnce(bought.Item, bought.Gift),
            conditionGiftResps = Records(c),
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };

    private sealed class Pack(Call c, Table.Row row)
    {
        /// <summary>
        /// The row's key is the kind, and also the key in PacksOffered.
        /// </summary>
        public int Kind => int.Parse(row.Key);
        public Product Product => Product.Find(c, row.Int("product"))!;

        /// <summary>
        /// In milliseconds: 24 hours become 24 * Hour.
        /// </summary>
        private long Lasts => row.Int("hours") * Hour;
        /// <summary>
        /// Counted from the first offer. A pack that was never offered has 0, so it doesn't block
        /// others in IsDue and isn't on sale.
        /// </summary>
        public long TimeLeft => c.Player.Gifts.PacksOffered.TryGetValue(Kind, out long since) ? c.Until(since + Lasts) : 0;

        /// <summary>He has earned it, it has never been offered, and no other one is.</summary>
        public bool IsDue =>
            c.IsUnlocked("packs")
            && !c.Player.Gifts.PacksOffered.ContainsKey(Kind)
            && c.HasReached(Enum.Parse<Deed>(row["deed"]), row.Int("count"))
            && !Packs(c).Any(pack => pack.TimeLeft > 0);

        /// <summary>Starts its time, if it is due.</summary>
        public bool Offer() => IsDue && c.Player.Gifts.PacksOffered.TryAdd(Kind, c.Now);

        public VelkConditionGiftResp Record()
        {
            var product = Product;
            // Worked out first because the time shown depends on it: a pack that is delivered but
            // not taken shows its full length instead of the time left.
            int status = Presents.Status(product.WasDelivered(c), c.HasTaken(product.Item));
            var item = c.Rules.Data["item"][product.Item];
            return new()
            {
                conditionalType = Kind,
                giftID = product.Item,
                tradeId = product.Id,
                price = product.Points,
                giftName = c.Text(item["name"]),
                giftDes = c.Text(item["desc1"]),
                condition = row["count"],
                isTriiger = c.Player.Gifts.PacksOffered.ContainsKey(Kind),
                // What has been ordered waits for him, however long he takes.
                leaveTime = status == Presents.Waiting ? Lasts : TimeLeft,
                status = status,
                rewardItems = product.Gift.Rewards(),
                textureName = row["picture"],
                fxName = row["effect"],
            };
        }
    }
}
