/*
 * Works out, from the model, the clock and the open features, whether something waits for the
 * player, so a merged reply shows at the next read. The getters keep no result of their own. A
 * typical one asks Features whether the feature is open, then reads a count or a countdown from
 * its cache; where a property pattern does the reading, a null record simply gives no hint.
 * VelkHasHuoDong joins seven of these hints, and HasGeneralOf, IsMeant and IsBox hold the tests on
 * generals, mails and chests.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// Where something waits for the player. Screens ask whenever they draw.
public sealed partial class VelkHttpWrapper
{
    private const int Journeying = 1;

    private int Level => playerInfo.Level;

    public bool VelkHasHengSao =>
        Features.SweepThrough.IsOpen
        && (
            hengsaoCache.initPb.changbanpo.info is { islocked: false, leaveCount: > 0 }
            || hengsaoCache.initPb.qixingguan.info is { islocked: false, leaveCount: > 0 }
        );

    public bool VelkHasQunXiong =>
        Features.Heroes.IsOpen && qunxiongCache.initPb.daGuans.Exists(static d => d.info is { islocked: false, leaveCount: > 0 });
    public bool VelkHasMoWang => Features.WorldBoss.IsOpen && moWangCache.resp is { timesup: true, leaveCount: > 0 };
    public bool VelkHasXianRen => Features.Immortal.IsOpen && xianRenCache.resp is { timesup: true, leaveCount: > 0 };

    /// <summary>
    /// A run that is under way hints even when today's attempts are used up. Without VIP level info
    /// the limit is null, and a comparison with null is false, so no new run is offered.
    /// </summary>
    public bool VelkHasAlwaysAttack =>
        Features.Endless.IsOpen
        && HasGeneralOf(alwaysAttackCache.alwaysAttackInfo.minWuJiangLevel)
        && (
            alwaysAttackCache.alwaysAttackInfo.status != EAlwaysAttackStatus.NotStart
            || alwaysAttackCache.alwaysAttackInfo.todayCount < sysInfo.CurrentVIPLevelInfo?.alwaysAttackCount
        );

    public bool VelkHasHuBao => Features.Escort.IsOpen && huBaoCache.resp.items.Exists(static e => e.status == Arrived);

    /// <summary>
    /// &amp;&amp; binds tighter than ||, so a started run hints whether or not the feature is open
    /// and the generals are strong enough. Those conditions and the daily limit apply only to
    /// beginning a new one.
    /// </summary>
    public bool VelkHasTongTian =>
        tongTianCache.info is { isStarted: true, isGameOver: false }
        || Features.Tower.IsOpen
            && HasGeneralOf(tongTianCache.info.minWuJiangLevel)
            && tongTianCache.info.todayCount < sysInfo.CurrentVIPLevelInfo?.tongTianCount;

    /// <summary>
    /// A new activity has to be added here too, or its own hint won't reach whoever reads this sum.
    /// </summary>
    public bool VelkHasHuoDong =>
        VelkHasHengSao
        || VelkHasQunXiong
        || VelkHasMoWang
        || VelkHasXianRen
        || VelkHasAlwaysAttack
        || VelkHasHuBao
        || VelkHasTongTian;

    public bool VelkHasWangZhe =>
        Features.King.IsOpen && wangZheCache.wangZheInfo.info is { leaveCount: >= 1, nextFightTime: <= 0 };

    public bool VelkHasPVP => pvpCache.pvpInfo is { leaveCount: > 0, nextFightTime: <= 0 } && Features.Ladder.IsOpen;

    /// <summary>
    /// The field holds a point on Clock.Passed, not the time left: with 100 the hint appears once
    /// the clock reads 100 or more.
    /// </summary>
    public bool VelkHasCrossPvp => Features.CrossArena.IsOpen && Clock.Passed >= pvpCache.crossFightFrom;
    public bool VelkHasMelee => Features.Melee.IsOpen && Clock.Passed >= pvpCache.meleeFightFrom;

    /// <summary>
    /// A journey hints once its time is up: status 1 with leaveTime 0 counts, with leaveTime 5 it
    /// doesn't.
    /// </summary>
    public bool VelkHasExplore => Features.Explore.IsOpen && exploreCache.resp.resp is { status: Journeying, leaveTime: <= 0 };

    public bool VelkHasZhaoXiang => Features.Summoning.IsOpen && VelkCanSummonWuJiang;
    public bool VelkHasJiangCe => wuJCache.wuJiangs.Exists(static g => g.Hint);

    public bool VelkHasLookFor => HasTimedDraw || Features.Recruiting.IsOpen && Recruiting.FreeDraws > 0;

    /// <summary>One of the draws that are free now and then waits.</summary>
    public bool HasTimedDraw =>
        Features.Recruiting.IsOpen
        && (
            lookForInit.isFree
            || lookForInit.nextFreeTime < 0
            || (lookForInit.isSilverFree || lookForInit.nextSilverFreeTime < 0) && lookForInit.silverFreeCount > 0
        );

    public bool HasFreeSpin => VelkShowRouletteActivity && rouletteCache.resp.nextFreeTime <= 0;
    public bool HasFreeLimitedDraw => VelkShowLimitWuJiangActivity && limitWuJiangCache.resp.nextFreeTime <= 0;

    public bool VelkHasBox => wuJCache.packageItems.Exists(IsBox);
    /// <summary>
    /// Either hunt is enough, each behind its own feature. The countdown must be below zero here;
    /// exactly 0 gives no hint yet.
    /// </summary>
    public bool VelkHuntSoulHint =>
        Features.Horses.IsOpen && payCache.huntHorseInitResp is { nextFreeTime: < 0 }
        || Features.FightSouls.IsOpen && payCache.huntSoulInitResp is { nextFreeTime: < 0 };

    /// <summary>
    /// A mail counts until its status is rewarded, so one that was merely read still hints. A
    /// condType that IsMeant doesn't know hides the mail from this hint.
    /// </summary>
    public bool VelkHasMail =>
        mailCache.mailInfo.mails.Exists(m => m.status != VelkPlayerMailDetail.Status_Rewarded && IsMeant(m));
    /// <summary>
    /// A task at 3 of 3 hints until clickReward is set; a waiting chest hints without any finished
    /// task.
    /// </summary>
    public bool VelkHasTask =>
        Features.DailyTasks.IsOpen
        && (
            taskCache.taskContents.Exists(static t => t.curTime >= t.totalTime && !t.clickReward) || dailyTaskBoxCache.ChestWaits
        );
    public bool VelkHasLoginReward =>
        signCache.signInitResp is { } signs
        && (signs.TodaySignReward is { signStatus: Claimable } || signs.totalSignReward is { status: Claimable });
    public bool VelkShowFreePower => freePowerInit.timesup;

    /// <summary>Fight power of the five strongest generals together, with the wise skills of the battle formation.</summary>
    public int VelkTopFight =>
        (int)(
            VelkGetAllWuJiangs().Select(static g => g.Fight).OrderDescending().Take(5).Sum()
            * TeamHeads.SkillFactor(BattleFormation)
        );

    /// <summary>A chest that waits to be opened.</summary>
    public static bool IsBox(VelkPackageItemInfo stack) =>
        stack.count > 0 && stack.itemId.StartsWith("box_", StringComparison.Ordinal);

    /// <summary>Whether anybody may march where a general needs a level; a player may be far ahead of his generals.</summary>
    private bool HasGeneralOf(int level) => wuJCache.wuJiangs.Exists(g => g.isWuJiang && g.level >= level);

    /// <summary>Some mails are for players of a level or a rank only.</summary>
    private bool IsMeant(VelkPlayerMailDetail mail) =>
        mail.condType switch
        {
            VelkPlayerMailDetail.MailCond_None => true,
            VelkPlayerMailDetail.MailCond_PlayerLevel => Level >= mail.condValue,
            VelkPlayerMailDetail.MailCond_VipLevel => playerInfo.VipLevel >= mail.condValue,
            _ => false,
        };
}
