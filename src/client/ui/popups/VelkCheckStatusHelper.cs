/*
 * Gates a player's action: the checks compare a count or VIP level with the session's rules and
 * answer true or false at once. A failed check has normally put a hint or a dialog on the screen
 * before it returns, so callers only have to stop. Refuse gives the plain hint, OfferVip a dialog
 * whose button leads through TopUp to the pay window. Neither waits for the player, so a purchase
 * made there counts only when the check is run again; onUpdate is handed on to the window that
 * opens.
 */
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// Whether the player may do what he is about to ask for. Where not, he is told why, and sometimes offered a way out. Nothing is
/// sent or spent here.
/// </summary>
public static class VelkCheckStatusHelper
{
    private const string SweepTicket = "item_xiaohao_saodangling";

    /// <summary>
    /// Both are read anew at every use, so a changed level or rule counts from the next check on.
    /// </summary>
    private static VelkSysInfo Rules => Session.VelkSysInfo;
    private static int Vip => Player.VipLevel;

    public static VelkPackageItemInfo? Velksaodangling => Session.VelkGetPackageItem(SweepTicket);

    /// <summary>
    /// Without an entry in the package the answer is no, even for a need of 0.
    /// </summary>
    public static bool VelkCheckSaodanglingEnough(int needCount) => Velksaodangling is { } tickets && tickets.count >= needCount;

    /// <param name="onUpdate">Handed to the window that sells more.</param>
    public static bool VelkCheckSaodangling(Action? onUpdate, int saodanglingCount)
    {
        if (VelkCheckSaodanglingEnough(saodanglingCount))
            return true;
        // The cancel slot carries the "sure" caption and leads to the tickets, the sure slot leads
        // to topping up. The alert paints its cancel button as inviting because of that very
        // caption. Closing the dialog otherwise runs neither action.
        VelkAlertView.instance.VelkShowAlertView(
            Local("tip"),
            Local("saodanglingnotenough"),
            Local("sure"),
            BuyTickets,
            Local("vipup"),
            () => TopUp(onUpdate),
            false,
            false
        );
        return false;

        void BuyTickets()
        {
            // Looked up at the click, since the current screen may have changed while the dialog
            // was open.
            if (UIController.instance.uiManager is { } screen)
                screen.VelkShowWindow(screen.Object, buyConsumeGoodVelkUIManager.With(onUpdate, SweepTicket), true, null);
        }
    }

    public static bool VelkCheckThreeStar(int star) => star > 2 || Refuse(Local("saodangthreestar"));

    public static bool VelkCheckLeaveCount(int leaveCount) => leaveCount > 0 || Refuse(Local("leavecountnotenough"));

    public static bool VelkCheckRobPower(int robPower) => robPower > 0 || Refuse(Local("hubaorobpowernotenough"));

    public static bool VelkCheckFormationWuJiang(VelkFormation formation) =>
        formation.wuJiangs.Count > 0 || Refuse(Local("chooseformationwujiang"));

    /// <summary>
    /// Empty names count as free places; one filled place is enough.
    /// </summary>
    public static bool VelkCheckFormationWuJiang(List<string> wuJiangs) =>
        wuJiangs.Exists(name => !string.IsNullOrEmpty(name)) || Refuse(Local("chooseformationwujiang"));

    // ---- further attempts, of which each VIP level may buy some ----

    public static bool VelkCheckPVEBuyCount(int buyCount, Action? onUpdate) =>
        CheckBuyCount(buyCount, r => r.pveGuanQiaCount, "buycountnotenough", "ZhuXian", onUpdate);

    public static bool VelkCheckLieZhuanBuyCount(int buyCount, Action? onUpdate) =>
        CheckBuyCount(buyCount, r => r.liezhuanGuanQiaCount, "buycountnotenough", "LieZhuan", onUpdate);

    public static bool VelkCheckPVPBuyCount(int buyCount, Action? onUpdate) =>
        CheckBuyCount(buyCount, r => r.pvpCount, "buypvpcountnotenough", "LeiTai", onUpdate);

    public static bool VelkCheckWangZheBuyCount(int buyCount, Action? onUpdate) =>
        CheckBuyCount(buyCount, r => r.wangZheCount, "buywangzhecountnotenough", "WangZhe", onUpdate);

    public static bool VelkCheckTavernBuyCount(int buyCount) =>
        CheckBuyCount(buyCount, r => r.tavernTalkCount, "buytavernvipcountnotenough", null, null);

    /// <summary>
    /// 0 when the player's level has no row, which makes every check of attempts fail.
    /// </summary>
    private static int Allowed(Func<VelkBuyCount, int> allowance) =>
        Rules.CurrentVIPBuyCount is { } current ? allowance(current) : 0;

    /// <summary>A higher level is offered only where there is one that allows more.</summary>
    public static VelkBuyCount? FirstWithMore(Func<VelkBuyCount, int> allowance) =>
        Rules.buyCountList.Find(r => allowance(r) > Allowed(allowance));

    /// <param name="feature">Key of its name, where some levels may buy nothing.</param>
    private static bool CheckBuyCount(
        int buyCount,
        Func<VelkBuyCount, int> allowance,
        string notEnough,
        string? feature,
        Action? onUpdate
    )
    {
        // buyCount is what has been used already, hence the strict comparison: with 3 allowed, 2
        // passes and 3 fails.
        int allowed = Allowed(allowance);
        if (buyCount < allowed)
            return true;
        // Takes the first match in list order, so the level named below is the lowest only if the
        // list ascends.
        if (FirstWithMore(allowance) is not { } better)
            return Refuse(Local("leavecountnotenough"));
        // "Not open" needs an allowance of 0 and a feature name; otherwise the text says that the
        // attempts are used up.
        return OfferVip(
            allowed > 0 || feature == null ? Local(notEnough) : Local("buycountnotopen", Local(feature), better.vip),
            onUpdate
        );
    }

    public static bool VelkCheckSaoDangVIP(Action? onUpdate) => CheckVip("saodangvip", Rules.saodangVIPLevel, onUpdate);

    public static bool VelkCheckExploreVIP(Action? onUpdate, int needVip) => CheckVip("explorevip", needVip, onUpdate);

    public static bool VelkCheckExploreVisitVIP(int needVip) => CheckVip("explorevisitvip", needVip, null);

    private static bool CheckVip(string text, int level, Action? onUpdate) =>
        Vip >= level || OfferVip(Local(text, level), onUpdate);

    /// <summary>Whether silver can be bought yet.</summary>
    public static bool VelkCheckAddSilver() => Features.MoneyTree.Admits();

    /// <summary>Whether one more talent of a horse may be locked beside so many.</summary>
    public static bool VelkCheckRefreshLockCount(int lockCount)
    {
        // Relies on rows ascending by level and by locks. With rows (level 0, 1 lock) and (level
        // 3, 2 locks), one lock at level 0 passes over the first row and gets the VIP offer at the
        // second; two locks at level 3 run out of rows and are refused.
        foreach (var row in Rules.horseLockInfos)
        {
            if (Vip < row.VIPLimit)
                return OfferVip(Local("horseTalentRefreshLockCountNotEnough"), null);
            if (lockCount < row.lockNum)
                return true;
        }
        return Refuse(Local("horseTalent_lockMaxTips"));
    }

    /// <summary>Title of a stage of the campaign: ten make a chapter.</summary>
    public static string VelkLevelTitle(int levelId) => CampaignTables.StageTitle((levelId - 1) / 10 + 1, (levelId - 1) % 10 + 1);

    // ---- telling why not ----

    private static bool Refuse(string text)
    {
        Hint(text);
        return false;
    }

    /// <summary>
    /// Returns false so that it can stand as the right side of a check's ||, as Refuse does.
    /// </summary>
    private static bool OfferVip(string tip, Action? onUpdate)
    {
        VelkShowVip(tip, onUpdate);
        return false;
    }

    public static void VelkShowVip(string tip, Action? onUpdate) =>
        UIController.instance.uiManager?.Confirm(tip, () => TopUp(onUpdate), sure: "vipup");

    /// <summary>
    /// The pay window opens only if neither condition holds, and ByPublisher isn't called at all
    /// when HideSubmit is set.
    /// </summary>
    private static void TopUp(Action? onUpdate)
    {
        if (GenSDKHelper.instance.HideSubmit || Payment.ByPublisher())
            return;
        if (UIController.instance.uiManager is { } screen)
            screen.VelkShowWindowWithOthersHide(screen.Object, payVelkUIManager.With(onUpdate), true, null);
    }
}
