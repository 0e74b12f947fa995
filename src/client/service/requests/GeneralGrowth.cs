/*
 * Loads the full records of generals and sends whatever makes them grow: stars, awakening, levels,
 * kill ranks, bonds, talents and skills. VelkLoadWuJiangDetail is the way in; it serves a held
 * record at once and asks the server only when there is none. Growth requests hand the changed
 * general and the items or player data from the reply to Finish, so held records move on without
 * being loaded again. Awaken and Feed carry the pairs of requests that differ only in their route.
 * Most callbacks receive just a status number, which the caller has to interpret.
 */
using Banners.Messages;

namespace Banners.Client;

// Generals: their full records, stars, levels, kill ranks and skills. Refusals bring the present state, too, and are merged like successes.
public sealed partial class VelkHttpWrapper
{
    /// <summary>A general with what his window shows beside him. Without a name, the first one of the team.</summary>
    public void VelkLoadInitWuJiangDetail(string? wuJiangName, Action<VelkWuJiangInitResp>? onFinished, Action? onError) =>
        VelkLoadWuJiangDetail(
            string.IsNullOrEmpty(wuJiangName) ? FirstGeneral() : wuJiangName,
            detail =>
            {
                // Sorted before VelkGetAllWuJiangs is read below, so that the list in the answer
                // already has the generals in battle at its head. This happens on each opening,
                // also when the detail was held and no request went out.
                wuJCache.VelkSort(battledFirst: true);
                Finish(
                    onFinished,
                    new()
                    {
                        detail = detail,
                        yaoshuis = wuJCache.yaoshuis,
                        wujiangs = VelkGetAllWuJiangs(),
                    }
                );
            },
            onError
        );

    /// <summary>The server is asked once for each general.</summary>
    public void VelkLoadWuJiangDetail(string wuJiangName, Action<VelkWuJiang>? onFinished, Action? onError)
    {
        // A held record is handed out without asking the server, so it is only as current as the
        // replies merged since. A growth reply that failed to update the cache would leave the old
        // values on show.
        if (VelkGetWuJiangDetail(wuJiangName) is { } held)
            Finish(onFinished, held);
        else
            Ask(
                "WuJiangDetail",
                new VelkWuJiangReq { wuJiangName = wuJiangName },
                (VelkWuJiang r) => Finish(onFinished, wuJCache.VelkUpdateWuJiangDetail(r)),
                onError
            );
    }

    public void VelkWuJiangStarup(string wuJiangName, int star, Action<int>? onFinished, Action? onError) =>
        Ask(
            "WuJiangBreakup",
            new VelkWuJiangBreakupReq { name = wuJiangName, star = star },
            (VelkWuJiangBreakupResp r) =>
            {
                // Set before Finish, so that the callback already reads the new fight rate. Awaken
                // receives the same type of reply but does not touch the rate.
                VelkFightRate = r.fightRate;
                Finish(onFinished, r.breakupStatus, r.detail, r.wuJiangBase);
            },
            onError
        );

    /// <summary>
    /// Differs from VelkWuJiangActiveUp only in the route; request, reply and merging are shared in
    /// Awaken.
    /// </summary>
    public void VelkWuJiangAwakeUp(string wuJiangName, Action<int>? onFinished, Action? onError) =>
        Awaken("WuJiangAwakeup", wuJiangName, onFinished, onError);

    public void VelkWuJiangActiveUp(string wuJiangName, Action<int>? onFinished, Action? onError) =>
        Awaken("wuJiangActive", wuJiangName, onFinished, onError);

    /// <summary>
    /// One potion is chosen by the caller through yaoshuiID, and the reply brings back that single
    /// stack. Level and yaoshuiID are both int and stand side by side, so swapped arguments would
    /// compile.
    /// </summary>
    public void VelkWuJiangLevelup(string wuJiangName, int level, int yaoshuiID, Action<int>? onFinished, Action? onError) =>
        Ask(
            "WuJiangLevelup",
            new VelkWuJiangLevelupReq
            {
                wuJiangName = wuJiangName,
                yaoshuiID = yaoshuiID,
                level = level,
            },
            (VelkWuJiangLevelupResp r) => Finish(onFinished, r.status, r.wuJiang, r.yaoshui),
            onError
        );

    /// <summary>
    /// No potion is named here or in VelkWuJiangAutoLevelup. The server chooses, and the reply
    /// therefore brings a list of items instead of one stack.
    /// </summary>
    public void VelkWuJiangLevelupOnce(string wuJiangName, Action<int>? onFinished, Action? onError) =>
        Feed("WuJiangAutoLevelOnce", wuJiangName, onFinished, onError);

    public void VelkWuJiangAutoLevelup(string wuJiangName, Action<int>? onFinished, Action? onError) =>
        Feed("WuJiangAutoLevelup", wuJiangName, onFinished, onError);

    /// <summary>
    /// The callback gets the whole reply, not just a status as with VelkUseWuJiangKillItem, so the
    /// caller can read the general and the items from it.
    /// </summary>
    public void VelkUpgradeWuJiangKillLevel(string name, Action<VelkUpgradeWuJiangKillResp>? onFinished, Action? onError) =>
        Ask(
            "UpgradeWuJiangKillLevel",
            new VelkUpgradeWuJiangKillReq { name = name },
            (VelkUpgradeWuJiangKillResp r) => Finish(onFinished, r, r.wuJiang, r.items),
            onError
        );

    public void VelkUseWuJiangKillItem(string wuJiangName, int id, Action<int>? onFinished, Action? onError) =>
        Ask(
            "UseWuJiangKillItem",
            new VelkUseWuJiangKillItemReq { wuJiangName = wuJiangName, killItemID = id },
            (VelkUseWuJiangKillItemResp r) => Finish(onFinished, r.status, r.wuJiang, r.item),
            onError
        );

    /// <summary>The bond is changed in the record that the settings hold.</summary>
    public void VelkRaiseDestiny(int id, Action<int>? onFinished) =>
        Ask(
            "addwujiangDestiny",
            new VelkDestinyUpReq { id = id },
            (VelkDestinyUpResp r) =>
            {
                // Three things must hold before anything is changed: status 0, a bond in the
                // reply, and a record with the same id in the settings. Otherwise the settings
                // stay as they are, and the callback still gets the status.
                if (r is { status: 0, destiny: { } raised } && sysInfo.destinyItems.Find(d => d.id == raised.id) is { } held)
                {
                    // Only the two levels are copied into the held record; replacing the object
                    // would leave screens that already refer to it with the old levels.
                    held.currentdestinyLv = raised.currentdestinyLv;
                    held.nextdestinyLv = raised.nextdestinyLv;
                }
                Finish(onFinished, r.status);
            }
        );

    /// <summary>Each general learns the talent of his faction for himself.</summary>
    public void VelkWuJiangTalentSkillLevelUp(string wuJName, Action<WuJiangTalentLevelUpResp>? onFinished, Action? onError) =>
        Ask(
            "levelUpFactionSkill",
            new WuJiangTalentLevelUpReq { wuJiangName = wuJName },
            (WuJiangTalentLevelUpResp r) =>
            {
                // An exception to the merging of refusals: the player and the generals are taken
                // only with status 0. The callback gets the reply either way.
                if (r.status == 0)
                    Take(r.playerInfo, r.wuJiangDetails);
                Finish(onFinished, r);
            },
            onError
        );

    /// <summary>
    /// The skill is named by its owner and its type, not by an id of its own. The material spent
    /// comes back as r.mat and goes to Finish with the general.
    /// </summary>
    public void VelkSkillBreakup(string owner, int breakLevel, int type, Action<int>? onFinished, Action? onError) =>
        Ask(
            "SkillBreakup",
            new VelkSkillBreakupReq
            {
                owner = owner,
                type = type,
                breakLevel = breakLevel,
            },
            (VelkSkillBreakupResp r) => Finish(onFinished, r.status, r.wuJiang, r.mat),
            onError
        );

    /// <summary>
    /// With isAuto the request asks for all levels at once through islevelAll; the level is sent in
    /// both cases. The reply brings playerInfo, where VelkSkillBreakup brings a material.
    /// </summary>
    public void VelkSkillLevelup(bool isAuto, string owner, int level, int type, Action<int>? onFinished, Action? onError) =>
        Ask(
            "SkillLevelup",
            new VelkSkillLevelupReq
            {
                owner = owner,
                type = type,
                level = level,
                islevelAll = isAuto,
            },
            (VelkSkillLevelupResp r) => Finish(onFinished, r.status, r.wuJiang, r.playerInfo),
            onError
        );

    public void VelkResetSkillNum(Action<bool>? onFinished, Action? onError) =>
        Ask(
            "ResetSkillNum",
            new ServerAccept(),
            (VelkResetSkillNumResp r) => Finish(onFinished, r.success, r.playerInfo),
            onError
        );

    /// <summary>
    /// Uses the request of VelkWuJiangStarup but leaves star unset, so it goes out as the default
    /// of its type; these routes get only the general's name.
    /// </summary>
    private void Awaken(string url, string wuJiangName, Action<int>? onFinished, Action? onError) =>
        Ask(
            url,
            new VelkWuJiangBreakupReq { name = wuJiangName },
            (VelkWuJiangBreakupResp r) => Finish(onFinished, r.breakupStatus, r.detail, r.wuJiangBase),
            onError
        );

    /// <summary>
    /// Shared by both automatic ways of levelling. The items in the reply must reach Finish along
    /// with the general, or the bag would go on showing potions that have been used up.
    /// </summary>
    private void Feed(string url, string wuJiangName, Action<int>? onFinished, Action? onError) =>
        Ask(
            url,
            new VelkWuJiangAutoLevelupReq { name = wuJiangName },
            (VelkWuJiangAutoLevelupResp r) => Finish(onFinished, r.status, r.wuJiang, r.items),
            onError
        );

    /// <summary>The first slot of the team that is not empty; without a team, the first general who is owned.</summary>
    private string FirstGeneral() =>
        wuJCache.formation.wuJiangs.Find(static name => name != "") ?? VelkGetAllWuJiangs().FirstOrDefault()?.name ?? "";
}
