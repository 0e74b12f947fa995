/*
 * Lets the times in currentMeleePvpInfo run down on the client between two records from the
 * server. RefreshTime hands the time passed to CountDown, the one method here that lowers them.
 * The three display routines only read the record, write a label each second and ask for a new
 * record at the end, so without RefreshTime their loops would not finish.
 */
using System.Collections;
using Banners.Engine;

namespace Banners.Client;

// One routine lets the record's times run down; each of the others shows one, and asks for a new record at its end.
public sealed partial class MeleePvpVelkUIManager
{
    // Seconds in which the screen was hidden are made up from it.
    private SecondCounter ageing = new();

    private IEnumerator RefreshTime()
    {
        while (true)
        {
            CountDown(ageing.Take());
            yield return Wait.Seconds(1);
        }
    }

    private void CountDown(long passed)
    {
        var record = currentMeleePvpInfo;
        // The recovery time stands still during a bout and while no entry is lacking.
        if (record.status != InBout && LacksEntries && record.nextRecoverTime > 0)
            record.nextRecoverTime -= passed;
        if (record.status == InBout && record.leaveFightTime > 0)
            record.leaveFightTime -= passed;
        // These two are lowered without a guard and may turn negative, so readers must test for
        // zero or less.
        record.startTime -= passed;
        record.endTime -= passed;
        // A startTime of 120 gives 120. With startTime run out, a running bout or an entry left
        // gives 0; otherwise a nextRecoverTime of 300 gives 300.
        long wait =
            record.startTime > 0 ? record.startTime
            : record.status == InBout || record.leaveCount > 0 ? 0
            : record.nextRecoverTime;
        Session.pvpCache.meleeFightFrom = Clock.Passed + wait / 1000.0;
    }

    private IEnumerator NextJoinShowTime()
    {
        // Leaves without a request when there is nothing to wait for; falling through would ask
        // for a new record at every start.
        if (currentMeleePvpInfo.startTime <= 0)
            yield break;
        while (currentMeleePvpInfo.startTime > 0)
        {
            nextJoinTime.Text = Durations.Hours(currentMeleePvpInfo.startTime);
            recoverObj.ActiveSelf = false;
            AllowMatch(false);
            yield return Wait.Seconds(1);
        }
        Act(VelkRefreshMeleePVP);
    }

    private IEnumerator NextRecoverShowTime()
    {
        while (currentMeleePvpInfo.nextRecoverTime > 0)
        {
            nextRecoverTime.Text = Durations.Hours(currentMeleePvpInfo.nextRecoverTime);
            AllowMatch(currentMeleePvpInfo.leaveCount > 0);
            yield return Wait.Seconds(1);
        }
        Act(VelkRefreshMeleePVP);
    }

    private IEnumerator FightShowTime()
    {
        while (currentMeleePvpInfo.leaveFightTime > 0)
        {
            leaveTime.Text = Durations.Hours(currentMeleePvpInfo.leaveFightTime);
            yield return Wait.Seconds(1);
        }
        Act(VelkRefreshMeleePVP);
        // Clearing also turns away generals that were called but have not arrived yet.
        Act(VelkClearWuJiangs);
    }
}
