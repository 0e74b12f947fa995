/*
 * Works out from a run's record and the VIP allowance which actions are open: fighting, sweeping,
 * charging or restarting. Each property is computed anew when read, so it follows changes to the
 * record, and the screens use them both to draw buttons and to check clicks.
 */
using Banners.Messages;

namespace Banners.Client;

/// <summary>What the state of a run allows. The day's allowance is that of the player's VIP level.</summary>
public static class RunRules
{
    public static int TowerClimbs => Vip?.tongTianCount ?? 0;
    public static int Sieges => Vip?.alwaysAttackCount ?? 0;

    /// <summary>
    /// Without VIP data both allowances are 0, so no new run can begin.
    /// </summary>
    private static VelkVIPLevelInfo? Vip => Session.VelkSysInfo.CurrentVIPLevelInfo;

    extension(VelkTongTianInfo tower)
    {
        public int LeaveCount => TowerClimbs - tower.todayCount;
        public bool CanFight => tower.LeaveCount > 0 || tower is { isStarted: true, isGameOver: false };
        public bool CanSaoDang => tower is { LeaveCount: > 0, passed: true, isStarted: false };
        public bool CanRestart => tower is { LeaveCount: > 0, isStarted: true };
    }

    extension(VelkAlwaysAttackInfo siege)
    {
        public int LeaveCount => Sieges - siege.todayCount;
        // A siege under way may go on with no attempts left: with an allowance of 2 and a
        // todayCount of 2, LeaveCount is 0 and Started still passes. Beginning or restarting needs
        // at least 1.
        public bool CanFight => siege.MayBegin || siege is { LeaveCount: >= 0, status: EAlwaysAttackStatus.Started };
        public bool CanSaoDang => siege.MayBegin && siege.passed;
        public bool CanChongFeng => siege.MayBegin && siege is { passed: false, chongFengCount: > 0 };
        public bool CanRestart => siege is { LeaveCount: > 0, status: not EAlwaysAttackStatus.NotStart };

        private bool MayBegin => siege is { LeaveCount: > 0, status: EAlwaysAttackStatus.NotStart };
    }

    extension(VelkAlwaysAttackDaGuanItem)
    {
        /// <summary>A list in brackets stands for any one of its things.</summary>
        public static string ConvertDropItem(string reward) =>
            !reward.Contains('[') ? reward
            : reward.Contains("wujiang") ? "item_suijiwujiang1"
            : VelkStarHelper.KEY_TONGYONGCAILIAO;
    }
}
