/*
 * Keeps the session's countdowns running between the server's replies. VelkUpdateTimeInfo
 * overwrites the held times with those of a reply, and RefreshTime then ages them by whole seconds
 * through Age and its groups for draws, gifts and modes. The cached records are changed in place,
 * so whoever reads them finds the current values. Small helpers at the end decide what happens
 * when a time is up: a flag changes, or a point is recovered. Countdowns hold the milliseconds
 * that are left, while VelkServerTime is a clock and runs upwards.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;
using ProtoBuf;

namespace Banners.Client;

// The server sends what is left of a time. Between its replies every such time runs on here, once a second.
public sealed partial class VelkHttpWrapper
{
    private const long Hour = 3_600_000,
        UsualClockShift = 7 * Hour;

    private const int OnTheRoad = 1,
        Arrived = 2;

    private long secretStoreStartTime,
        secretStoreEndTime;

    /// <summary>Changes when others have done something that a window may show.</summary>
    private int dealings;

    /// <summary>Up to here, in real seconds, everything has been aged.</summary>
    private double startTime;

    /// <summary>The server's clock in milliseconds since 1970.</summary>
    public long VelkServerTime { get; set; }

    /// <summary>So far is the clock that the player sees ahead of it.</summary>
    public long ClockShift { get; private set; } = UsualClockShift;

    /// <summary>The server's clock when it said so. Summer time may have begun or ended since.</summary>
    public long ClockShiftSaid { get; private set; }

    /// <summary>Milliseconds until the next point of stamina, and of stamina for robberies.</summary>
    public long NextPowerTime => playerInfo.nextPowerTime;
    public long NextRobPowerTime => huBaoCache.resp.nextRobPowerTime;

    /// <summary>Seconds until the next skill point.</summary>
    public long NextSkillNumTime => playerInfo.nextSkillNumTime / 1000;

    /// <param name="req">The time of the last notice that the caller has seen.</param>
    /// <param name="onFinished">Not called once the player has left the game.</param>
    public void VelksyncSysInfo(ServerAccept req, Action<VelkSysNotice>? onFinished, Action? onError) =>
        Ask(
            "syncSysInfo",
            req,
            (VelkSysNoticeEx r) =>
            {
                if (!isEnteredGame)
                    return;
                // Time and player are taken in only after a success, but the notice goes to the
                // caller in both cases.
                if (r.success)
                {
                    VelkUpdateTimeInfo(r.time!);
                    Take(r.playerInfo);
                }
                Finish(onFinished, r.notice!);
            },
            onError,
            showLoading: false
        );

    public void VelkLoadTime(Action? onFinished) =>
        Ask(
            "loadTime",
            new ServerAccept(),
            (VelkLoadTimeResp r) =>
            {
                VelkUpdateTimeInfo(r);
                Finish(onFinished);
            }
        );

    /// <summary>
    /// Spreads one reply over the caches. Gifts and the month card are touched only where their
    /// records are already held; the others are passed over.
    /// </summary>
    public void VelkUpdateTimeInfo(VelkLoadTimeResp timeInfo)
    {
        // Gets the new server time as an argument, because VelkServerTime still holds the old one
        // until further below.
        TakeDay(timeInfo.refreshTime, timeInfo.serverTime);
        lookForInit.nextFreeTime = timeInfo.nextFreeTime;
        lookForInit.nextSilverFreeTime = timeInfo.nextSilverFreeTime;
        // Refills the held list instead of replacing it, so whoever keeps the list sees the new
        // meals.
        freePowerInit.times.CopyFrom(timeInfo.freePowerTimes);
        // A meal is on offer when it has begun, is not over and was not received: a start of -5000
        // with an end of 60000 passes, a start of 1000 doesn't. If several pass, the last one
        // stays, as Serve writes the same fields each time.
        foreach (var meal in timeInfo.freePowerTimes)
            if (meal is { startTime: <= 0, endTime: > 0, received: false })
                Serve(meal);
        if (payCache.payGiftResp is { } pay)
            Set(out pay.startTime, out pay.endTime, out pay.timesup, timeInfo.payGiftStartTime, timeInfo.payGiftEndTime);
        if (payCache.lookForGiftResp is { } draw)
            Set(
                out draw.startTime,
                out draw.endTime,
                out draw.timesup,
                timeInfo.lookForGiftStartTime,
                timeInfo.lookForGiftEndTime
            );
        if (payCache.huntSoulGiftResp is { } hunt)
            Set(
                out hunt.startTime,
                out hunt.endTime,
                out hunt.timesup,
                timeInfo.huntSoulGiftStartTime,
                timeInfo.huntSoulGiftEndTime
            );
        if (payCache.payDayGiftResp is { } days)
            Set(out days.startTime, out days.endTime, out days.timesup, timeInfo.payDayGiftStartTime, timeInfo.payDayGiftEndTime);
        if (payCache.dailyPayGiftResp is { } daily)
            Set(
                out daily.startTime,
                out daily.endTime,
                out daily.timesup,
                timeInfo.dailyPayGiftStartTime,
                timeInfo.dailyPayGiftEndTime
            );
        if (payCache.spendgoldGiftResp is { } spend)
            Set(
                out spend.startTime,
                out spend.endTime,
                out spend.timesup,
                timeInfo.spendGoldGiftStartTime,
                timeInfo.spendGoldGiftEndTime
            );
        secretStoreStartTime = timeInfo.secretStoreStartTime;
        secretStoreEndTime = timeInfo.secretStoreEndTime;
        VelkServerTime = timeInfo.serverTime;
        VelkJiaNianHuaHint = !timeInfo.nothingAtCarnival;
        VelkGoalTaskHint = !timeInfo.nothingAtGoals;
        FriendsCall = timeInfo.friendsCall;
        FriendGifts = timeInfo.friendGifts;
        // A reply without a drive leaves the hint as it is.
        if (timeInfo.drive is { } drive)
            TakeDrive(drive);
        if (timeInfo.hasOffer)
            MarkStale();
        mailCache.mailInfo.dayTime = timeInfo.dayTime;
        wuJCache.legionInfos.CopyFrom(timeInfo.legionTechs);
        Take(timeInfo.playerInfo);
        if (payCache.monthCard is { } card)
        {
            card.count = timeInfo.monthCardPersonCount;
            foreach (var welfare in card.items)
            {
                welfare.curCount = card.count;
                // Only the step from "can't" to "can" is made here, so a reward in another state
                // keeps it. With a needCount of 100 a count of 100 is enough.
                if (welfare.status == VelkWelfareRewardStatus.CanNotReceive && welfare.needCount <= card.count)
                    welfare.status = VelkWelfareRewardStatus.CanReceive;
            }
        }
        if (timeInfo.hasMail)
            mailCache.VelkUpdateMails(timeInfo.mails?.mails);
        // Any difference counts, not just a rise. This check stands at the end because it leaves
        // the method, and because the windows should find the caches renewed when they are told.
        if (dealings == timeInfo.dealings)
            return;
        dealings = timeInfo.dealings;
        ForgetFriends();
        UIController.instance.tranverseEachWindow(static window => window.TellDealings());
    }

    /// <summary>The records of the three are the same on the wire, and no two run at once.</summary>
    private void TakeDrive(SnowmanInitResp drive)
    {
        // The activity that is shown decides which hint takes the record. With none of them shown
        // it is dropped.
        if (VelkShowSnowman)
            SnowmanHint = drive;
        else if (VelkShowCaoChuanJieJian)
            CaoChuanJieJianHint = Serializer.ChangeType<SnowmanInitResp, CaoChuanJieJianInitResp>(drive);
        else if (VelkShowDaYanSanJun)
            DaYanSanJunHint = Serializer.ChangeType<SnowmanInitResp, DaYanSanJunInitResp>(drive);
    }

    private IEnumerator RefreshTime()
    {
        // Ageing begins now; time that passed before the coroutine started is not made up.
        startTime = Clock.Passed;
        while (true)
        {
            yield return null;
            // The cast cuts off the fraction, and startTime moves on by the whole seconds only, so
            // nothing is lost: after 2.7 seconds 2000 ms are aged and 0.7 seconds wait for later
            // frames. After a long pause all the time is made up in one step.
            long seconds = (long)(Clock.Passed - startTime);
            if (seconds >= 1)
            {
                Age(seconds * 1000);
                startTime += seconds;
            }
            // Runs in each frame, not only when a second is full.
            KeepTrue();
        }
    }

    private void Age(long ms)
    {
        // Goes on below 0, unlike the times that pass through Run.
        refreshTime -= ms;
        VelkServerTime += ms;
        mailCache.mailInfo.dayTime += (int)ms;
        Run(ref secretStoreStartTime, ms);
        Run(ref secretStoreEndTime, ms);
        AgeDraws(ms);
        AgeGifts(ms);
        AgeModes(ms);
        Recover(ref playerInfo.nextPowerTime, ref playerInfo.power, playerInfo.maxPower, playerInfo.powerStep, ms);
        // The recover time is held in seconds, while Recover wants milliseconds. The L makes the
        // product a long, so it can't overflow an int.
        Recover(
            ref playerInfo.nextSkillNumTime,
            ref playerInfo.skillNum,
            playerInfo.maxSkillNum,
            playerInfo.skillNumRecoverTime * 1000L,
            ms
        );
        var raids = huBaoCache.resp;
        Recover(ref raids.nextRobPowerTime, ref raids.robPower, raids.maxRobPower, raids.robPowerStep, ms);
    }

    private void AgeDraws(long ms)
    {
        // RunOut also takes a time that came as 0: the next second makes it -1000 and sets the
        // flag. Run would pass over it, and the draw would not become free here.
        if (RunOut(ref lookForInit.nextFreeTime, ms))
            lookForInit.isFree = true;
        if (RunOut(ref lookForInit.nextSilverFreeTime, ms))
            lookForInit.isSilverFree = true;
        // Only the time matters here, so the result is dropped.
        if (payCache.huntHorseInitResp is { } horses)
            RunOut(ref horses.nextFreeTime, ms);
        if (payCache.huntSoulInitResp is { } souls)
            RunOut(ref souls.nextFreeTime, ms);
        if (VelkShowRouletteActivity)
        {
            Run(ref rouletteCache.resp.nextFreeTime, ms);
            Run(ref rouletteCache.resp.autoRefreshTime, ms);
        }
        if (VelkShowLimitWuJiangActivity)
            Run(ref limitWuJiangCache.resp.nextFreeTime, ms);
        // A list that is not there yet counts as empty.
        foreach (var store in wuJCache.storeRefreshItems ?? [])
            Run(ref store.time, ms);
    }

    private void AgeGifts(long ms)
    {
        foreach (var meal in freePowerInit.times)
        {
            if (meal.endTime <= 0)
                continue;
            // Run stands first, so the start is aged for a received meal too. The start is handled
            // before the end: if one long step passes both, the meal is served and then closed.
            // With a start of 1000 and an end of 5000 it is on offer from the first second to the
            // fifth.
            if (Run(ref meal.startTime, ms) && !meal.received)
                Serve(meal);
            if (Run(ref meal.endTime, ms))
                freePowerInit.timesup = false;
        }
        if (payCache.payGiftResp is { } pay)
            RunEvent(ref pay.startTime, ref pay.endTime, ref pay.timesup, ms);
        if (payCache.lookForGiftResp is { } draw)
            RunEvent(ref draw.startTime, ref draw.endTime, ref draw.timesup, ms);
        if (payCache.huntSoulGiftResp is { } hunt)
            RunEvent(ref hunt.startTime, ref hunt.endTime, ref hunt.timesup, ms);
        if (payCache.payDayGiftResp is { } days)
            RunEvent(ref days.startTime, ref days.endTime, ref days.timesup, ms);
        if (payCache.dailyPayGiftResp is { } daily)
            RunEvent(ref daily.startTime, ref daily.endTime, ref daily.timesup, ms);
        if (payCache.spendgoldGiftResp is { } spend)
            RunEvent(ref spend.startTime, ref spend.endTime, ref spend.timesup, ms);
        if (payCache.caiShenResp is { } god)
            RunEvent(ref god.startTime, ref god.endTime, ref god.timesup, ms);
        if (payCache.juBaoPenResp is { } bowl)
            RunEvent(ref bowl.startTime, ref bowl.endTime, ref bowl.timesup, ms);
        // Here timesup stays true while time is left. The pattern has to leave out a call that has
        // run out, because Run returns false for it and would turn timesup back to true.
        if (payCache.callOutGiftResp is { reminTime: > 0 } call)
            call.timesup = !Run(ref call.reminTime, ms);
        foreach (var gift in payCache.conditionGiftResps)
            Run(ref gift.leaveTime, ms);
        if (payCache.onlineGiftResp is { } online)
            Run(ref online.nextTime, ms);
        if (payCache.createRoleRewardResp is { } first)
            Run(ref first.nextTime, ms);
    }

    private void AgeModes(long ms)
    {
        // The time is taken off inside the condition, and only for a weapon that is being forged;
        // the others keep theirs.
        foreach (var weapon in wuJCache.exclusiveForgeInfo.exclusiveWeapons)
            if (weapon.weaponState == ExclusiveWeaponState.InForging && (weapon.forgeRestTime -= ms) <= 0)
                weapon.weaponState = ExclusiveWeaponState.ForgeDone;
        var demon = moWangCache.resp;
        // Both windows share one flag, so their order counts: if one step ends the first and
        // starts the second, the second is handled later and leaves the flag true.
        RunWindow(ref demon.startTime, ref demon.endTime, ref demon.timesup, ms);
        RunWindow(ref demon.secondStartTime, ref demon.secondEndTime, ref demon.timesup, ms);
        Run(ref demon.checkOutTime, ms);
        var immortal = xianRenCache.resp;
        RunWindow(ref immortal.startTime, ref immortal.endTime, ref immortal.timesup, ms);
        // As with the weapons, only an escort on the road loses time, and it arrives when none is
        // left.
        foreach (var escort in huBaoCache.resp.items)
            if (escort.status == OnTheRoad && (escort.leaveTime -= ms) <= 0)
                escort.status = Arrived;
        Run(ref pvpCache.pvpInfo.nextFightTime, ms);
        Run(ref wangZheCache.wangZheInfo.info.nextFightTime, ms);
        if (exploreCache.resp.resp is { } journey)
        {
            Run(ref journey.leaveTime, ms);
            Run(ref journey.nextFreeTime, ms);
        }
        Run(ref limitBossResp.startTime, ms);
        Run(ref limitBossResp.endTime, ms);
        foreach (var window in limitBossResp.times)
        {
            Run(ref window.startTime, ms);
            Run(ref window.endTime, ms);
        }
        if (wuJCache.activityPveInitResp is { } stages)
            Run(ref stages.leaveTime, ms);
    }

    private void Serve(VelkFreePowerTime meal)
    {
        freePowerInit.id = meal.id;
        freePowerInit.freePowerType = meal.freePowerType;
        freePowerInit.timesup = true;
    }

    /// <summary>Ages a time that has not come yet, and tells when it has come.</summary>
    private static bool Run(ref long left, long ms) => left > 0 && (left -= ms) <= 0;

    /// <summary>Ages a time once more after it has come, so that below 0 it counts as over.</summary>
    private static bool RunOut(ref long left, long ms) => left >= 0 && (left -= ms) <= 0;

    /// <summary>
    /// The start comes before the end, so a step that passes both leaves the event closed: a start
    /// of 1000 and an end of 3000 aged by 5000 open it and close it again. Through RunOut an end
    /// that came as 0 closes it as well.
    /// </summary>
    private static void RunEvent(ref long start, ref long end, ref bool open, long ms)
    {
        if (Run(ref start, ms))
            open = true;
        if (RunOut(ref end, ms))
            open = false;
    }

    /// <summary>
    /// Unlike RunEvent, this passes over an end of exactly 0, which two windows with one flag need.
    /// If the first ends at 0 in the step in which the second starts, RunOut would count that end
    /// again a second later and close the second window.
    /// </summary>
    private static void RunWindow(ref long start, ref long end, ref bool open, long ms)
    {
        if (Run(ref start, ms))
            open = true;
        if (Run(ref end, ms))
            open = false;
    }

    private static void Set(out long start, out long end, out bool open, long startsIn, long endsIn)
    {
        (start, end) = (startsIn, endsIn);
        // Callers pass their timesup here, which is therefore true while the event is open. A
        // start of 0 with an end of 5000 is open; a start of 1000 or an end of 0 is not.
        open = startsIn <= 0 && endsIn > 0;
    }

    /// <param name="step">Milliseconds for one point.</param>
    private static void Recover(ref long next, ref int points, int most, long step, long passed)
    {
        // At 0 or below nothing is recovering, so the points stay as they are.
        if (next <= 0)
            return;
        // A long step can bring several points. With 1000 left, a step of 5000 and 7000 passed,
        // next goes from -6000 to -1000 to 4000: two points, and 4000 until the third. The loop
        // stops at the maximum, whatever time remains.
        for (next -= passed; next <= 0 && points < most; next += step)
            points++;
        // With full points the countdown is put to 0, which keeps it at rest until another time is
        // set.
        if (points >= most)
            next = 0;
    }
}
