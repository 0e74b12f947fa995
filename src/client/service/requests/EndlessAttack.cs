/*
 * Runs the endless attack: builds the team for the next fight, reports the fight's end, sweeps and
 * restarts. The state lives in alwaysAttackCache, where bloodWuJiangs holds the wounds by
 * general's name. A general without an entry there counts as unhurt. The wounds are cleared when a
 * run is over or restarted, which also changes how the next team is chosen.
 */
using Banners.Messages;

namespace Banners.Client;

// The endless run: one team, whose wounds stay from fight to fight.
public sealed partial class VelkHttpWrapper
{
    public VelkAlwaysAttackInfo VelkAlwaysAttackInfo => alwaysAttackCache.alwaysAttackInfo;

    /// <summary>
    /// Built from the cache on each call, without a request, so it shows the state after the last
    /// reply.
    /// </summary>
    public void VelkInitAlwaysAttack(Action<VelkAlwaysAttackInitResp>? onFinished) =>
        Finish(onFinished, new() { alwaysAttackInfo = alwaysAttackCache.alwaysAttackInfo, daguans = alwaysAttackCache.daGuans });

    /// <summary>The name of a general who can still fight; nothing for the dead.</summary>
    public string VelkalwaysAttackWuJiangName(string? wuJiangName) =>
        string.IsNullOrEmpty(wuJiangName) || alwaysAttackCache.bloodWuJiangs.GetValueOrDefault(wuJiangName) is { isDead: true }
            ? ""
            : wuJiangName;

    public void VelkAlwaysAttackFormation(Action<FormationResp<AlwaysAttackWuJiangEx>>? onFinished)
    {
        // With no wounds recorded, the team is filtered by level: for a minimum of 40, a general
        // of level 40 stays and one of 39 goes, as does a name that VelkGetWuJiang does not find.
        // Once there are wounds, only generals with an entry stay.
        var wounds = alwaysAttackCache.bloodWuJiangs;
        var run = alwaysAttackCache.alwaysAttackInfo;
        Finish(
            onFinished,
            Survivors(
                run.minWuJiangLevel,
                // Before the first fight of a run the team of the last one stands ready.
                run.wuJiangs.FindAll(name =>
                    wounds.Count == 0 ? VelkGetWuJiang(name)?.level >= run.minWuJiangLevel : wounds.ContainsKey(name)
                ),
                general =>
                {
                    // Null for a general without an entry, who then gets full life and is not
                    // dead.
                    var wound = wounds.GetValueOrDefault(general.name);
                    // The recorded full life wins over the general's present one, so that the loss
                    // is measured against the right total. A fullLife of 1000 and a loss of 300
                    // give 700 of 1000; without an entry, a life of 1200 gives 1200 of 1200.
                    int life = wound is { fullLife: > 0 } ? wound.fullLife : general.life;
                    return new AlwaysAttackWuJiangEx
                    {
                        wuJiang = general,
                        isDead = wound is { isDead: true },
                        totalBlood = life,
                        currentBlood = life - (wound?.bloodLoss ?? 0),
                    };
                }
            )
        );
    }

    public void VelkAlwaysAttackBattleEnd(
        VelkAlwaysAttackBattleEndReq req,
        Action<VelkAlwaysAttackBattleEndResp>? onFinished,
        Action? onError
    ) =>
        Ask(
            "AlwaysAttackBattleEnd",
            req,
            (VelkAlwaysAttackBattleEndRespEx r) =>
            {
                // The records are taken first, then the wounds of a finished run are cleared, and
                // only then is the battle finished, so a callback that asks for the next team
                // meets the settled state.
                Take(r.playerInfo, r.alwaysAttackInfo, r.resp?.wuJiangs, r.infos, r.packageItems);
                if (r.resp is { isGameOver: true })
                    alwaysAttackCache.VelkClearWuJiangs();
                FinishBattle(onFinished, r.resp!);
            },
            onError
        );

    public void VelkAlwaysAttackSaoDang(Action<VelkAlwaysAttackSaoDangResp>? onFinished, Action? onError) =>
        SweepEndless("AlwaysAttackSaoDang", onFinished, onError);

    public void VelkAlwaysAttackChongFeng(Action<VelkAlwaysAttackSaoDangResp>? onFinished, Action? onError) =>
        SweepEndless("AlwaysAttackChongFeng", onFinished, onError);

    public void VelkAlwaysAttackRestart(Action<bool>? onFinished, Action? onError) =>
        Ask(
            "AlwaysAttackRestart",
            new ServerAccept(),
            (VelkAlwaysAttackRestartResp r) =>
            {
                // Taken even when the restart is refused; the wounds are cleared only on success.
                Take(r.playerInfo, r.info);
                if (r.success)
                    alwaysAttackCache.VelkClearWuJiangs();
                Finish(onFinished, r.success);
            },
            onError
        );

    /// <summary>
    /// Shared by both sweeps, which differ only in the endpoint. It leaves the recorded wounds
    /// alone.
    /// </summary>
    private void SweepEndless(string name, Action<VelkAlwaysAttackSaoDangResp>? onFinished, Action? onError) =>
        Ask(
            name,
            new VelkAlwaysAttackSaoDangReq(),
            (VelkAlwaysAttackSaoDangResp r) => Finish(onFinished, r, r.playerInfo, r.info, r.infos, r.packageItems, r.wuJiangs),
            onError
        );
}
