/*
 * Answers questions about the unworn fight souls out of fightSoulCache and sends the server the
 * requests that wear, take off and feed them. The queries read only the cache, so they are as
 * fresh as the last reply merged into it. The requests go out through Ask, and their handlers
 * bring the cache up to date before the caller's callback runs, so a screen can redraw from the
 * cache inside it. Replies come in two shapes: some replace the whole list of souls, others bring
 * changed souls or the ids of those that are gone.
 */
using Banners.Messages;

namespace Banners.Client;

// Fight souls: worn in slots, fed with each other.
public sealed partial class VelkHttpWrapper
{
    /// <summary>
    /// The kinds that count when VelkExistCanEquipFightSoul looks for something to wear.
    /// FightSoulType_Exp is not among them, so a bag holding only essences gives false. A new
    /// wearable kind must be added here or that check passes over it.
    /// </summary>
    private static readonly int[] wearableSouls =
    [
        FightSoulType.FightSoulType_Jin,
        FightSoulType.FightSoulType_Mu,
        FightSoulType.FightSoulType_Shui,
        FightSoulType.FightSoulType_Huo,
        FightSoulType.FightSoulType_Tu,
    ];

    public FightSoulItem[] VelkcheckFightSouls() => fightSoulCache.VelkgetFightSoulItems();

    public int VelkVelkFightSoulCount() => fightSoulCache.Velksize();

    /// <summary>Essences lie in one stack, of which nothing may be left.</summary>
    public int VelkVelkFightSoulCount(int type, int star) =>
        fightSoulCache
            .soulItems.Where(s => s.type == type && s.star == star)
            .Sum(static s => s.type == FightSoulType.FightSoulType_Exp ? s.count : 1);

    /// <summary>A general wears at most one soul of a kind.</summary>
    public bool VelkExistCanEquipFightSoul(List<int> equipedSoulTypes) =>
        fightSoulCache.soulItems.Exists(s => wearableSouls.Contains(s.type) && !equipedSoulTypes.Contains(s.type));

    /// <param name="worn">Their kinds.</param>
    /// <param name="gains">What each of them adds.</param>
    public bool HasStrongerFightSoul(List<int> worn, List<float> gains) =>
        worn.Zip(gains).Any(soul => fightSoulCache.soulItems.Exists(s => s.type == soul.First && s.addVal > soul.Second));

    public void VelkEquipFightSoul(string wuJiang, int pos, int soulId, Action<bool>? onFinished, Action? onError) =>
        Ask(
            "EquipFightSoul",
            new VelkEquipFightSoulReq
            {
                wuJiang = wuJiang,
                pos = pos,
                soulId = soulId,
            },
            (VelkEquipFightSoulResp r) =>
            {
                // Runs before the success flag is looked at, so the general and the list of souls
                // in the reply are taken over on a refusal as well.
                TakeAllSouls(r);
                Finish(onFinished, r.success);
            },
            onError
        );

    public void VelkUnloadFightSoul(string wuJiang, int pos, Action<bool>? onFinished, Action? onError) =>
        Ask(
            "UnloadFightSoul",
            new VelkUnloadFightSoulReq { wuJiang = wuJiang, pos = pos },
            (VelkEquipFightSoulResp r) =>
            {
                // Here the souls are replaced only on success; after a refusal the cache stays as
                // it was and the callback just gets false.
                if (r.success)
                    TakeAllSouls(r);
                Finish(onFinished, r.success);
            },
            onError
        );

    public void VelkautoEatFightSoulExp(
        string wuJiang,
        int pos,
        Action<bool, bool, List<FightSoulItem>>? onFinished,
        Action? onError
    ) =>
        Ask(
            "autoEatFightSoulExp",
            new VelkAutoEatFightSoulExpReq { wuJiang = wuJiang, pos = pos },
            (VelkAutoEatFightSoulExpResp r) =>
            {
                // The general and the souls are merged whether or not a screen still listens, and
                // before the callback, which may read them from the cache.
                if (r.success)
                    Take(r.wuJiang, r.items);
                // The callback takes three arguments while Finish is used with one answer, so it
                // is invoked directly, and the test for a listening screen has to be written out
                // here.
                if (ScreenRequest.IsHeard)
                    onFinished?.Invoke(r.success, r.isLevelup, r.items);
            },
            onError
        );

    public void VelkeatFightSoulExp(
        string wuJiang,
        int pos,
        int star,
        Action<bool, bool, FightSoulItem?>? onFinished,
        Action? onError
    ) =>
        Ask(
            "EatFightSoulExp",
            new VelkEatFightSoulExpReq
            {
                wuJiang = wuJiang,
                pos = pos,
                star = star,
            },
            (VelkEatFightSoulExpResp r) =>
            {
                if (r.success)
                    Take(r.wuJiang, r.item);
                // The soul can be null, as the callback's type says, so the caller must be ready
                // for a result without one.
                if (ScreenRequest.IsHeard)
                    onFinished?.Invoke(r.success, r.isLevelup, r.item);
            },
            onError
        );

    public void VelkeatFightSoul(string wuJiang, int pos, List<int> eatIds, Action<bool, bool>? onFinished, Action? onError) =>
        Ask(
            "EatFightSoul",
            new VelkEatFightSoulReq
            {
                wuJiang = wuJiang,
                pos = pos,
                eatSoulIds = eatIds,
            },
            (VelkEatFightSoulResp r) =>
            {
                Take(r.wuJiang);
                // The ids come from the reply and not from eatIds, so a soul that was offered but
                // is not listed as removed stays in the cache.
                r.removedSoulIds.ForEach(fightSoulCache.VelkremoveFightSoul);
                if (ScreenRequest.IsHeard)
                    onFinished?.Invoke(r.success, r.isLevelup);
            },
            onError
        );

    public void VelkequipFightSoulOne(string wuJiang, Action<bool>? onFinished, Action? onError) =>
        Ask(
            "EquipFightSoulOne",
            new VelkEquipFightSoulOneReq { wuJiang = wuJiang },
            (VelkEquipFightSoulOneResp r) =>
            {
                // The general and the added souls are taken before the removed ids are struck out.
                // For an id that stood in both lists, removal would have the last word.
                Take(r.wuJiang, r.addedSoulItems);
                r.removedSoulIds.ForEach(fightSoulCache.VelkremoveFightSoul);
                Finish(onFinished, r.success);
            },
            onError
        );

    /// <summary>
    /// Nothing has to be removed from the cache here, as unloading only gives souls back; they come
    /// as r.soulItems and go to Finish beside the general.
    /// </summary>
    public void VelkunloadFightSoulOne(string wuJiang, Action<bool>? onFinished, Action? onError) =>
        Ask(
            "UnloadFightSoulOne",
            new VelkUnloadFightSoulOneReq { wuJiang = wuJiang },
            (VelkUnloadFightSoulOneResp r) => Finish(onFinished, r.success, r.wuJiang, r.soulItems),
            onError
        );

    /// <summary>The reply lists every soul that nobody wears.</summary>
    private void TakeAllSouls(VelkEquipFightSoulResp r)
    {
        Take(r.wuJiang);
        // The list is refilled as a whole, so a soul that has just been put on leaves the bag
        // simply by missing from the reply. Merging item by item instead would leave it there as
        // if it were still free.
        fightSoulCache.soulItems.CopyFrom(r.soulItems);
    }
}
