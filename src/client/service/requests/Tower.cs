/*
 * Runs the tower on the client: it shows the floors and the team, reports battles and resets the
 * run. The run's state is held in tongTianCache, from which the first three methods answer without
 * a request. The replies to a reset and to a battle both update and may clear that cache, and the
 * order of these two steps differs between them on purpose.
 */
using Banners.Messages;

namespace Banners.Client;

// The tower: floor after floor with generals who stay dead until the run is over.
public sealed partial class VelkHttpWrapper
{
    public VelkTongTianInfo VelkGetTongTianInfo() => tongTianCache.info;

    public VelkTongTianFloorItem? VelkGetTongTianFloorItem(int floorID) => tongTianCache.VelkfindFloor(floorID);

    public void VelkTongTianFormation(Action<FormationResp<TongTianWuJiangEx>>? onFinished)
    {
        // The lambda below keeps this run, so level limit, team and deaths are read from the same
        // object.
        var run = tongTianCache.info;
        Finish(
            onFinished,
            Survivors(
                run.minWuJiangLevel,
                run.formation.wuJiangs,
                general => new TongTianWuJiangEx { wuJiang = general, isDead = run.isDead(general.name) }
            )
        );
    }

    public void VelkResetTongTian(Action? onFinished, Action? onError) =>
        Ask(
            "ResetTongTian",
            new ServerAccept(),
            (VelkTongTianResetResp r) =>
            {
                // Cleared before Take, so that the fresh run in r.info is not wiped along with the
                // old one. A refused reset clears nothing, but its info is still taken over.
                if (r.success)
                    tongTianCache.VelkclearBattleInfo();
                Take(r.info);
                Finish(onFinished);
            },
            onError
        );

    public void VelkTongTianBattleEnd(
        VelkTongTianBattleEndReq req,
        Action<TongTianBattleEndRespEx>? onFinished,
        Action? onError
    ) =>
        Ask(
            "TongTianBattleEnd",
            req,
            (TongTianBattleEndRespEx r) =>
            {
                Take(r.playerInfo, r.info, r.floors, r.fightSoulItems);
                // Here the clearing comes last: r.info still belongs to the run that has just
                // ended and would otherwise bring its battle data back.
                if (r.resp is { isGameOver: true })
                    tongTianCache.VelkclearBattleInfo();
                FinishBattle(onFinished, r);
            },
            onError
        );

    public void VelkTongTianSaoDang(Action<VelkTongTianSaoDangResp>? onFinished, Action? onError) =>
        Ask(
            "TongTianSaoDang",
            new VelkTongTianSaoDangReq { playerId = playerInfo.playerId },
            (VelkTongTianSaoDangResp r) => Finish(onFinished, r, r.playerInfo, r.info, r.fightSoulItems),
            onError
        );
}
