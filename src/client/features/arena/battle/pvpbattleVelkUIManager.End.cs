/*
 * Takes a finished fight to what follows it: the next fight of its match, the end window of its
 * mode, or home. VelkBattleEnd stores the hurt record and GoOn picks the branch by mode. Duels,
 * legion war and maze fights are reported first and go on in the reply, while the rounds of a
 * series are counted here and need no answer between them. StartNext begins a further fight in the
 * same window, so hurtRecords and the counters carry over; Abandon is the way out when a report
 * fails.
 */
using Banners.Messages;

namespace Banners.Client;

/// <summary>The legion war's main screen, as a fight that came too late returns to it.</summary>
public interface ILegionWarScreen
{
    void VelkRefreshValue();
}

/// <summary>The screen on which the legion war's fights are chosen, as one of them returns to it.</summary>
public interface ILegionWarFront
{
    void VelkReloadValue();
}

// From the end of a fight to the next one of its match, or to the end window of its mode.
public sealed partial class pvpbattleVelkUIManager
{
    /// <summary>
    /// Teams count from 0, so LastTeam is the third. Two wins by either side decide a series.
    /// </summary>
    private const int LastTeam = 2,
        WinsOfSeries = 2;

    protected override void VelkBattleEnd(object? obj)
    {
        base.VelkBattleEnd(obj);
        var info = (BattleEndInfo)obj!;
        // Added before GoOn runs, because the end windows receive this list and must find the last
        // fight in it.
        hurtRecords.Add(VelkGetHurtRecord(info));
        Act(() => GoOn(info));
    }

    private void GoOn(BattleEndInfo info)
    {
        // The first match wins: the mode flags are asked before the type of the request, and the
        // plain end window takes whatever is left.
        if (isCrossPvp)
            EndDuel(info);
        else if (isSeqBattle)
            EndRound(info.isWin);
        else if (isLegionWar)
            EndLegionWar(info);
        else if (isMeleePVP)
            Open(meleepvpbattleendVelkUIManager.With(info, hurtRecords));
        else if (info.info is VelkHuBaoBattleReq)
            Open(hubaobattleendVelkUIManager.With(info, hurtRecords));
        else if (info.info is VelkTongTianBattleReq)
            Open(tongtianbattleendVelkUIManager.With(info, hurtRecords));
        else if (info.info is VlekBaZhenTuFightReq gate)
            EndMaze(info, baZhenTuFightReq ?? gate);
        else if (fight is SparringFight spar)
            Open(pvpbattleendVelkUIManager.With(info, hurtRecords, spar));
        else
            Open(pvpbattleendVelkUIManager.With(info, hurtRecords));
    }

    private void Open(WindowCall window)
    {
        // Its bars and buttons would show through the end window.
        Object.ActiveSelf = false;
        VelkShowWindow(Object, window, false, null);
    }

    private void EndDuel(BattleEndInfo info)
    {
        // The match is over when the beaten side has lost its last team, so a win looks at the
        // opponent's number and a loss at the player's. A win against team 1 leads to another
        // duel, a win against team 2 to the result.
        if ((info.isWin ? oppFormationId : myFormationId) == LastTeam)
            Report(
                "CrossPvpAllBattleEnd",
                new VelkCrossPvpAllBattleEndReq { isWin = info.isWin },
                (Action<VelkCrossPvpBattleEndResp>)ShowResult
            );
        else
            Report("CrossPvpBattleEnd", DuelReport(info), (Action<VelkBattleResp>)StartDuel);

        void ShowResult(VelkCrossPvpBattleEndResp resp)
        {
            LevelBehaviour.instance.ToClearScene();
            Open(pvpbattleendVelkUIManager.With(info, hurtRecords, resp.scoreChange));
        }
    }

    /// <summary>Only the winner's survivors fight on.</summary>
    public static VelkCrossPvpBattleEndReq DuelReport(BattleEndInfo info)
    {
        var report = new VelkCrossPvpBattleEndReq { isWin = info.isWin };
        // One list is filled, that of the winning side. Enemies must also be generals to be
        // listed.
        if (info.isWin)
            report.myWuJs = [.. info.playerInfo.Where(g => g.alive).Select(g => Survivor(g.name, g.lq, g.bloodLoss))];
        else
            report.oppWuJs =
            [
                .. info.enemyInfo.Where(g => g.alive && g.isWujiang).Select(g => Survivor(g.name, g.lq, g.bloodLoss)),
            ];
        return report;

        // Rage loses its fraction, so 57.9 is sent as 57. Lost life is capped instead of wrapping:
        // 3,000,000,000 becomes 2,147,483,647.
        static VelkCrossPvpBattleWuJiang Survivor(string name, float rage, long lifeLost) =>
            new()
            {
                wuJ = name,
                anger = (int)rage,
                bloodloss = int.CreateSaturating(lifeLost),
            };
    }

    private void StartDuel(VelkBattleResp resp)
    {
        // Without a level there is nothing to fight on, so a refusal and an empty answer both end
        // the match at home.
        if (resp.status != 0 || resp.levelInfo == null)
        {
            Abandon();
            return;
        }
        // The end of the coming duel compares these numbers with LastTeam, so they must be those
        // of the teams now taking the field.
        myFormationId = resp.myFormationId;
        oppFormationId = resp.oppFormationId;
        StartNext(resp.levelInfo, keepScene: true);
    }

    private void EndRound(bool won)
    {
        // Raised first, so that count is both the number of rounds fought and the index of the
        // next one: after the first round it is 1, and levelInfos[1] follows.
        count++;
        (won ? ref winCount : ref loseCount)++;
        // At 1 : 1 a third round is fought if there is one; at 2 : 0 it is left out. Running out
        // of levels ends the series too.
        if (winCount < WinsOfSeries && loseCount < WinsOfSeries && count < levelInfos.Count)
        {
            // The scene is kept only on the way from the first round to the second.
            StartNext(levelInfos[count], keepScene: count == 1);
            return;
        }
        LevelBehaviour.instance.ToClearScene();
        Open(pvpbattleendVelkUIManager.With(oppId, winCount, loseCount, hurtRecords));
    }

    private void StartNext(LevelInfo level, bool keepScene) =>
        VelkBattleLoading.instance.VelkResetShow(() =>
        {
            // The window may have been closed before this callback runs. The loading screen must
            // then be taken away here, as no level will start.
            if (Closed)
            {
                VelkBattleLoading.instance.VelkHide();
                return;
            }
            // The old fight leaves the field before the new level starts, so that this cleanup
            // cannot touch the new one.
            BattleEndManager.LeaveField();
            VelkResetWiseskillInfo();
            LevelBehaviour.instance.StartSeqLevel(level, keepScene);
        });

    private void EndLegionWar(BattleEndInfo info)
    {
        var report = new VelkLegionWarBattleEndReq
        {
            startReq = legionWarReq,
            isWin = info.isWin,
            wuJiangs = info.playerInfo.ConvertAll(g => Fighter(g.name, g.alive, g.bloodLoss, g.lq)),
            enemies = info.enemyInfo.ConvertAll(g => Fighter(g.name, g.alive, g.bloodLoss, g.lq)),
        };
        Report("LegionWarBattleEnd", report, (Action<VelkLegionWarBattleEndResp>)ShowLegionWar);

        // The dead are sent with no lost life and no anger, whatever they had when they fell;
        // isDead alone tells of them. For the living, lost life is capped at the largest int.
        static VelkLegionWarBattleWuJiang Fighter(string name, bool alive, long lifeLost, float rage) =>
            new()
            {
                name = name,
                isDead = !alive,
                bloodLoss = alive ? int.CreateSaturating(lifeLost) : 0,
                anger = alive ? rage : 0,
            };
    }

    private void ShowLegionWar(VelkLegionWarBattleEndResp resp)
    {
        if (resp.status == VelkLegionWarBattleEndStatus.Success)
        {
            Open(legionwarbattleendVelkUIManager.With(hurtRecords, resp));
            return;
        }
        // No end window opens on these paths, so the field is cleared here before going back. A
        // wrong date refreshes the war's main screen, any other refusal reloads the choice of
        // fights.
        ClearField();
        if (resp.status == VelkLegionWarBattleEndStatus.WrongDate)
            VelkReturnBack(Object, 3, () => WithCurrent<ILegionWarScreen>(war => war.VelkRefreshValue()));
        else
            VelkReturnBack(Object, 2, () => WithCurrent<ILegionWarFront>(front => front.VelkReloadValue()));
    }

    /// <summary>
    /// The layer and gate come from the request that began the fight, the result and each general's
    /// kills from the fight itself. The end window opens only with the answer.
    /// </summary>
    private void EndMaze(BattleEndInfo info, VlekBaZhenTuFightReq gate) =>
        Session.VelkBaZhenTuBattleEnd(
            new()
            {
                curLayer = gate.curLayer,
                guanQia = gate.guanQiaId,
                isWin = info.isWin,
                killItems = info.playerInfo.ConvertAll(g => new KillWuJiangItem { wuJiang = g.name, killCount = g.killCnt }),
            },
            resp => Open(BaZhenTuBattleEndVelkUIManager.With(hurtRecords, resp, info)),
            Abandon
        );

    /// <summary>
    /// Gives every report sent through it the same failure path, so a lost answer cannot leave the
    /// player in a finished fight.
    /// </summary>
    private void Report<TReq, TResp>(string url, TReq request, Action<TResp> onReply)
        where TReq : class
        where TResp : class => Session.Send(url, request, onReply, Abandon);

    /// <summary>A finished fight has no control left that would lead away from it.</summary>
    private void Abandon()
    {
        ClearField();
        UIController.instance.ReturnHome();
    }

    private static void ClearField()
    {
        LevelBehaviour.instance.ToClearScene();
        BattleEndManager.LeaveField();
    }
}
