/*
 * Takes a finished fight to the end window that suits it. VelkBattleEnd adds the fight's hurt
 * record to hurtRecords, then OpenEndWindow chooses by the type of the request that began the
 * fight. Stages with tables of their own first have the enemies' stars and break levels filled in
 * by VelkChangeHurtRecords, which must come before Open because the window is handed those
 * records. Gates wait for an answer from Session, and a won campaign stage tells its closing story
 * first.
 */
using System.Globalization;
using Banners.Client.LocalUtils;
using Banners.Messages;

namespace Banners.Client;

// From the end of a fight to the end window of its mode.
public sealed partial class battleVelkUIManager
{
    protected override void VelkBattleEnd(object? obj)
    {
        base.VelkBattleEnd(obj);
        var info = (BattleEndInfo)obj!;
        // Added before the window is chosen, since most of the windows below are given the whole
        // list.
        hurtRecords.Add(VelkGetHurtRecord(info));
        Act(() => OpenEndWindow(info));
    }

    private void OpenEndWindow(BattleEndInfo info)
    {
        // The request's type stands for the mode. One that has no case here gets the common end
        // window, with its records unchanged.
        switch (info.info)
        {
            case VelkAlwaysAttackBattleReq:
                Open(alwaysattackbattleendVelkUIManager.With(info, hurtRecords));
                break;
            case VelkStartMoWangReq:
                Open(mowangbattleendVelkUIManager.With(info, hurtRecords));
                break;
            case StartXianRenReq:
                Open(xianrenbattleendVelkUIManager.With(info, hurtRecords));
                break;
            case VelkStartHengSaoReq:
                Open(hengsaobattleendVelkUIManager.With(info));
                break;
            case StartActivityPveReq:
                Open(ActivityPvebattleendVelkUIManager.With(info, duaration, hurtRecords));
                break;
            case VelkreqConquerBattleBegin:
                Object.ActiveSelf = false;
                Open(ConquerBattleendVelkUIManager.With(info, duaration, hurtRecords));
                break;
            case VelkGuoGuanBattleReq:
                EndGate(info);
                break;
            case VelkStartPVEPB stage:
                EndCampaignStage(info, VelkPVEHelper.GetXiaoGuanKey(stage.daguanID, stage.xiaoguanID));
                break;
            case VelkStartLieZhuanReq stage:
                VelkChangeHurtRecords(
                    hurtRecords,
                    "pve_liezhuan",
                    VelkPVEHelper.GetLieZhuanKey(stage.wuJiangName, stage.xiaoguanId)
                );
                Open(battleendVelkUIManager.With(info, duaration, hurtRecords));
                break;
            case VelkStartQunXiongReq stage:
                VelkChangeHurtRecords(hurtRecords, "qunxiong", VelkQunXiongTbl.GetXiaoGuanKey(stage.daGuanId, stage.xiaoGuanId));
                Open(battleendVelkUIManager.With(info, duaration, hurtRecords));
                break;
            default:
                Open(battleendVelkUIManager.With(info, duaration, hurtRecords));
                break;
        }
    }

    /// <summary>
    /// The end info isn't used to find the gate; its number comes from Session, so the records are
    /// completed and the window opened only in the callback.
    /// </summary>
    private void EndGate(BattleEndInfo info) =>
        Session.VelkCheckGuoGuanInfo(gates =>
        {
            VelkChangeHurtRecords(hurtRecords, "guoguanzhanjiang", gates.current.ToString(CultureInfo.InvariantCulture));
            Open(GuoGuanBattleEndVelkUIManager.With(info, hurtRecords));
        });

    private void EndCampaignStage(BattleEndInfo info, string stage)
    {
        VelkChangeHurtRecords(hurtRecords, "pve_xiaoguan", stage);
        Object.ActiveSelf = false;
        // Only a victory has a closing story, keyed like the stage with _END behind it. Tell goes
        // straight on to OpenEnd if another dialogue is running, and doesn't call it if this
        // window has been closed by the time the story ends.
        if (info.isWin)
            Tell(stage + "_END", OpenEnd);
        else
            OpenEnd();

        void OpenEnd() => Open(battleendVelkUIManager.With(info, duaration, hurtRecords));
    }

    private void Open(WindowCall window) => VelkShowWindow(Object, window, false, null);

    /// <summary>The computer's generals have no stars and no rank of their own: their stage says what is shown.</summary>
    public static void VelkChangeHurtRecords(List<VelkHurtRecord> records, string table, string key)
    {
        // One row serves all enemies in all the records, and they are changed in place, so calling
        // this again with another key replaces the earlier values.
        int stageStars = ResTableFullNameWrapper.GetIntItem(table, key, "star");
        int breakLevel = ResTableFullNameWrapper.GetIntItem(table, key, "breakLevel");
        foreach (var enemy in records.SelectMany(record => record.enemyHurts))
        {
            // Bosses were never recruited with any.
            int ownStars = Utils.TryParse(ResTableFullNameWrapper.GetItem("actor", enemy.wuJiangName, "initialstar"), 0);
            // The higher of the two wins: a stage of 3 stars leaves a general of 5 at 5 but lifts
            // one of 2 to 3. A cell that is no number counts as 0. The break level has no such
            // floor and is simply the stage's.
            enemy.star = Math.Max(stageStars, ownStars);
            enemy.breakLevel = breakLevel;
        }
    }
}
