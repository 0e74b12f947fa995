/*
 * Lists what the player holds, and uses, sells and buys items through the server. A request goes
 * out through Ask with its name and a message object; the reply handler then gives Finish the
 * value meant for the caller, followed by the parts of the reply that concern the model. The two
 * store loads and the purchase write to wuJCache before they call Finish, so a screen that reads
 * the cache in its callback finds the new stock.
 */
using Banners.Messages;

namespace Banners.Client;

// The bag and the stores.
public sealed partial class VelkHttpWrapper
{
    /// <summary>Everything in the bag, then souls, then tokens.</summary>
    public void VelklistPackageItems(Action<VelkPackagePlayerItems>? onFinished) =>
        Finish(onFinished, new() { items = [.. GetPackageItems(null), .. SoulItems(), .. TokenItems()] });

    /// <param name="rewardName">What the player has chosen, if the item lets him choose.</param>
    public void VelkuseItem(
        string itemId,
        bool isBatchUse,
        Action<VelkPackageResp>? onFinished,
        Action? onError,
        int useCount,
        string? rewardName
    ) =>
        Ask(
            "useItem",
            new VelkPackageUseItem
            {
                itemId = itemId,
                isBatchUse = isBatchUse,
                useCount = useCount,
                rewardName = rewardName ?? "",
            },
            (VelkPackageResp r) => Finish(onFinished, r, r.playerInfo, r.infos, r.items, r.fightSoulItems),
            onError
        );

    /// <summary>
    /// A reply whose success is false still arrives through onFinished, as false. The handler
    /// itself does not call onError, which is only handed on to Ask.
    /// </summary>
    public void VelksellItem(string itemId, int count, Action<bool>? onFinished, Action? onError) =>
        Ask(
            "sellItem",
            new VelkPackageSellItem { itemId = itemId, sellCount = count },
            (VelkPackageResp r) => Finish(onFinished, r.success, r.playerInfo, r.items, r.infos),
            onError
        );

    /// <summary>
    /// The caller fills the request and it is sent as it stands, so one round trip covers the whole
    /// batch and one bool answers for it.
    /// </summary>
    public void VelksellItems(VelkPackageSellItems req, Action<bool>? onFinished, Action? onError) =>
        Ask("sellItems", req, (VelkPackageResp r) => Finish(onFinished, r.success, r.playerInfo, r.items), onError);

    /// <summary>
    /// FindAll builds a new list, so a caller may sort or trim it without disturbing the cache.
    /// While the cache holds no refresh items the null turns into an empty list.
    /// </summary>
    public List<StoreRefreshItem> VelkGetStoreRefreshItemList(string typeId) =>
        wuJCache.storeRefreshItems?.FindAll(s => s.typeId == typeId) ?? [];

    public void VelkInitStore(string typeId, Action<StoreResp> onFinished, Action? onError) =>
        Ask(
            "InitStore",
            new StoreReq { typeId = typeId },
            (StoreResp r) =>
            {
                // Must come before Finish, or the callback could still read the previous stock
                // from the cache.
                wuJCache.VelkUpdateStoreResp(r);
                Finish(onFinished, r);
            },
            onError
        );

    public void VelkRefreshStore(string typeId, Action<StoreRefreshResp> onFinished, Action? onError) =>
        Ask(
            "RefreshStore",
            new StoreReq { typeId = typeId },
            (StoreRefreshResp r) =>
            {
                // The store is nested in this reply, so it is taken out for the cache while the
                // callback gets the whole reply.
                wuJCache.VelkUpdateStoreResp(r.storeResp);
                Finish(onFinished, r, r.playerInfo);
            },
            onError
        );

    public void VelkbuyStoreItem(int id, Action<bool>? onFinished, Action? onError) =>
        Ask(
            "buyStoreItem",
            new StoreBuyItemReq { id = id },
            (StoreBuyItemResp r) =>
            {
                // Only the row that was bought is updated; the other rows of the store need no
                // reload.
                wuJCache.VelkUpdateStoreItem(r.storeItem);
                Finish(onFinished, r.success, r.playerInfo, r.item, r.info, r.fightSoulItem, r.secretItem);
            },
            onError
        );
}
