/*
 * Reports a finished barrier fight to the session and shows its result. VelkDoInitShow sends the
 * outcome, the place and the kills, and VelkLoadValue runs only with the reply, so onFinished
 * waits for it too. The confirm button leaves the battle and reloads the city screen.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Ends the fight at a barrier.</summary>
public sealed class ConquerBattleendVelkUIManager : StageEndManager
{
    private UI3DFX killFx = null!,
        smokeFx = null!;

    protected override bool ShowsStars => false;

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        killFx = Effects[2];
        smokeFx = Effects[3];
    }

    public static WindowCall With(BattleEndInfo info, int seconds, List<VelkHurtRecord> hurts) =>
        new("ui_win_ConquerBattleend", [info, seconds, hurts]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // The result, the seconds and the hurts come in the order of With. The seconds at index 1
        // are not kept; they only go into the report.
        BeginEnd((BattleEndInfo)pars[0]!, (List<VelkHurtRecord>)pars[2]!);
        var start = (VelkreqConquerBattleBegin)info.info!;
        Session.VelkDoConquerBattleEnd(
            info.isWin,
            start.stateId,
            start.citySid,
            start.barrierSid,
            info.alivePlayerCnt,
            Kills(),
            (int)pars[1]!,
            resp => VelkLoadValue(resp, onFinished)
        );
    }

    /// <summary>
    /// The smoke starts at 0.2 s, the kill effect and its sound at 0.7 s, and the inherited part at
    /// 1.0 s, which this routine waits for.
    /// </summary>
    protected override IEnumerator ShowKillFx()
    {
        yield return Wait.Seconds(0.2f);
        smokeFx.Play();
        yield return Wait.Seconds(0.5f);
        killFx.Play();
        Flourishes.Sound("sound_zhan", VelkgroupName);
        yield return Wait.Seconds(0.3f);
        yield return Start(base.ShowKillFx());
    }

    public override void OnSureVelkClick(SceneObject sender) =>
        VelkReturnBack(
            Object,
            WindowsOfBattle,
            () =>
            {
                // The screen is looked up when the callback runs, not when the button is pressed.
                // If another screen is current by then, there is nothing to reload.
                if (UIController.instance.uiManager is ConquerBarrierVelkUIManager city)
                    city.Act(city.ReloadBarrierInfo);
            }
        );
}
