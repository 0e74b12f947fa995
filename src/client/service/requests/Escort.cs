/*
 * Manages treasure escorts: which teams are on the road, starting and rewarding an escort, and
 * searching for and fighting other players. The getters read huBaoCache without a request. The
 * other methods ask the server and pass changed items and player data to Finish, so the getters
 * depend on what earlier replies brought.
 */
using Banners.Messages;

namespace Banners.Client;

// Treasure escorts: teams on the road, and robberies of other players'.
public sealed partial class VelkHttpWrapper
{
    /// <summary>
    /// Items with status 0 are not on the road: statuses 0, 1 and 2 give two teams. The query runs
    /// anew on each use, so it follows the cache.
    /// </summary>
    private IEnumerable<VelkFormation> TeamsOnTheRoad =>
        huBaoCache.resp.items.Where(static e => e.status != 0).Select(static e => e.formation);

    public VelkHuBaoResp VelkGetHuBaoResp() => huBaoCache.resp;

    public List<VelkHuSongItem> VelkGetHuSongItems() => huBaoCache.huSongItems;

    /// <summary>The team for robberies.</summary>
    public VelkFormation VelkHuBaoFormation => huBaoCache.resp.formation;

    /// <summary>
    /// Looks only at teams on the road; the robbery team is not counted.
    /// </summary>
    public bool VelkHuBaoWuJiangExist(string wuJiangName) => TeamsOnTheRoad.Any(team => team.wuJiangs.Contains(wuJiangName));

    /// <summary>
    /// An id used by two teams appears twice.
    /// </summary>
    public List<string> VelkGetHubaoItemsWiseskillIds() => [.. TeamsOnTheRoad.SelectMany(static team => team.wiseSkillIds)];

    /// <summary>
    /// The cached object is read before Finish runs, so the caller gets the one held at that moment
    /// and not r itself.
    /// </summary>
    public void VelkLoadHuBao(Action<VelkHuBaoResp>? onFinished, Action? onError) =>
        Ask(
            "LoadHuBaoResp",
            new VelkHuBaoReq { playerId = playerInfo.playerId },
            (VelkHuBaoResp r) => Finish(onFinished, huBaoCache.resp, r),
            onError
        );

    public void VelkStartHuSong(VelkStartHuSongReq req, Action<bool>? onFinished, Action? onError) =>
        Ask("StartHuSong", req, (VelkEndHuSongResp r) => Finish(onFinished, r.success, r.item), onError);

    public void VelkGetHuBaoReward(int pos, Action<VelkHuBaoRewardResp>? onFinished, Action? onError) =>
        Ask(
            "GetHuBaoReward",
            new VelkHuBaoRewardReq { pos = pos },
            (VelkHuBaoRewardResp r) => Finish(onFinished, r, r.item, r.playerInfo, r.packageItem),
            onError
        );

    /// <param name="playerId">Whom to take revenge on; empty for anybody.</param>
    public void VelkHuBaoSearch(string playerId, Action<VelkHuBaoSearchResp>? onFinished, Action? onError) =>
        Ask(
            "HuBaoSearch",
            new VelkHuBaoSearchReq { playerId = playerId },
            (VelkHuBaoSearchResp r) =>
            {
                // The price of a search is the one field of the held state that this reply renews,
                // so it is set by hand, and before the callback.
                huBaoCache.resp.searchMoney = r.searchMoney;
                Finish(onFinished, r, r.playerInfo);
            },
            onError
        );

    /// <summary>
    /// Sent after a defeat as well, with isWin false.
    /// </summary>
    public void VelkHuBaoBattleEnd(string playerId, bool isWin, Action<VelkHuBaoBattleEndResp>? onFinished, Action? onError) =>
        Ask(
            "HuBaoBattleEnd",
            new VelkHuBaoBattleEndReq { playerId = playerId, isWin = isWin },
            (VelkHuBaoBattleEndResp r) => FinishBattle(onFinished, r, r.playerInfo, r.items, r.resp),
            onError
        );

    public void VelkGetRobRecords(int count, Action<VelkRobRecordResp>? onFinished, Action? onError) =>
        Fetch("GetRobRecords", new VelkRobRecordReq { count = count }, onFinished, onError);
}
