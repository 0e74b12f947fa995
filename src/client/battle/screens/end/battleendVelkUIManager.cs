/*
 * Closes a fight: VelkDoInitShow hands the result to the base class, then shows the scripted win
 * or lets SendEnd pick the session call that fits the stage's request. The answer comes back
 * through VelkLoadValue. The refight button leads through two checks to startLevel, which starts
 * the same request again and closes this window. The type of info.info picks the branch, so a new
 * kind of stage needs its own case in both SendEnd and startLevel.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Ends the stages of the campaign, of biographies and of the heroes, and the scripted fight that the main screen starts.</summary>
public sealed class battleendVelkUIManager : StageEndManager
{
    /// <summary>
    /// Integer division by this drops the last two digits of daguanID: 203 asks for the activity of
    /// 2.
    /// </summary>
    private const int ChaptersOfDifficulty = 100;

    private SceneObject refightBtn = null!;

    protected override bool AnyoneMayMarch => info.info is VelkStartPVEPB;

    /// <summary>
    /// Built at each read, so the button in it is still null before VelkInitOther has run.
    /// </summary>
    protected override SceneObject[] WaysOn => [.. base.WaysOn, refightBtn];

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        refightBtn = Objects[10];
    }

    /// <summary>
    /// VelkDoInitShow unpacks this array by position and casts each item, so order and types must
    /// change in both places.
    /// </summary>
    public static WindowCall With(BattleEndInfo info, int seconds, List<VelkHurtRecord> hurts) =>
        new("ui_win_battleend", [info, seconds, hurts]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        BeginEnd((BattleEndInfo)pars[0]!, (List<VelkHurtRecord>)pars[2]!);
        if (IsScripted)
            ShowScriptedWin(onFinished);
        else
            SendEnd((int)pars[1]!, resp => VelkLoadValue(resp, onFinished));
    }

    private void SendEnd(int duration, Action<VelkBattleEndResp> show)
    {
        bool won = info.isWin;
        int alive = info.alivePlayerCnt;
        switch (info.info)
        {
            case VelkStartPVEPB stage:
                BonusBadge.Show(activityObj, Session.VelkShowPVEActivity(stage.daguanID / ChaptersOfDifficulty));
                BonusBadge.Show(soulWeekActivity, Session.VelkShowPVEDoubleSoulActivity);
                ReportStage();
                Session.VelkDoPVEBattleEnd(stage.daguanID, stage.xiaoguanID, won, alive, Kills(), duration, show, null);
                break;
            case VelkStartLieZhuanReq stage:
                Session.VelkLieZhuanBattleEnd(stage.wuJiangName, stage.xiaoguanId, won, alive, Kills(), duration, show, null);
                break;
            case VelkStartQunXiongReq stage:
                Session.VelkQunXiongBattleEnd(stage.daGuanId, stage.xiaoGuanId, won, alive, Kills(), duration, show, null);
                break;
            default:
                // Nobody would ever answer, and the game would stay covered.
                UIController.instance.GiveUp(this);
                break;
        }
    }

    /// <summary>
    /// Both indexes come from the session, not from the request that is ending. SendEnd calls this
    /// before it sends the result, for lost stages as well as won ones.
    /// </summary>
    private static void ReportStage() =>
        GenSDKHelper.instance.submitPVEMission(
            Session.VelkserverDbName,
            Session.VelkserverName,
            Player.playerId,
            Player.nickName,
            Session.VelkCurrentDaGuanIndex,
            Session.VelkCurrentXiaoGuanIndex
        );

    protected override void VelkLoadValue(VelkBattleEndResp resp, Action onFinished)
    {
        // The answer's isWin decides here, not the one that was sent.
        if (!resp.isWin && info.info is VelkStartPVEPB)
            pveVelkUIManager.BackXiaoGuan();
        base.VelkLoadValue(resp, onFinished);
    }

    public void OnreFightVelkClick(SceneObject sender)
    {
        if (!TopBar.CheckPower(battleEndRespInfo.needPower))
            return;
        // Only a count of exactly 0 stops the player here; too little power has already ended the
        // click above.
        if (battleEndRespInfo.leaveCount == 0)
            VelkShowWarning("", Local("warning_not_enough_leaveCount"), Local("sure"), null, false);
        else
            IntoBattle.Behind(this, startLevel);
    }

    // The battle window below hears of the new level, and begins anew.
    private void startLevel()
    {
        // The battle window's own list: it keeps the rounds of a series there, and this is a new fight.
        hurtRecords.Clear();
        var level = LevelBehaviour.instance;
        if (info.info is VelkStartPVEPB campaign)
            level.StartLevel(info.url, campaign);
        else if (info.info is VelkStartLieZhuanReq biography)
            level.StartLevel(info.url, biography);
        else if (info.info is VelkStartQunXiongReq heroes)
            level.StartLevel(info.url, heroes);
        VelkReturnBack(Object, null);
    }
}
