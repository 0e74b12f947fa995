/*
 * Shows the ridden horse's talents, lets the player lock some and roll the rest, and holds one
 * roll until it is kept or dropped. The page's state is talentRoll and the lock list, and
 * VelkLoadHorseTalentsInfo redraws everything from these two, so they must be changed before it is
 * called. RollTalents sets the roll, KeepTalents sends its id to the session, and DropTalents
 * forgets it, the last two after a question. The window for ten rolls works on the same lock list
 * and calls back into this page to redraw it.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The horse's talents: some are locked, the others rolled anew, and the roll is kept or dropped.</summary>
public sealed class HorseTalents : HorsePage
{
    /// <summary>
    /// Holds positions, not talent ids: Flip adds and removes cell.pos. The list is shared with the
    /// batch window, so change its contents and never replace it.
    /// </summary>
    public readonly List<int> selectedTalentIds = [];

    public SceneObject ownTalents = null!,
        rolledTalents = null!,
        refreshBtnsObj = null!,
        horseTalentRefreshObj = null!,
        horseTalentCostJuanZhouObj = null!,
        horseTalentCostGoldObj = null!,
        horseTalentCostLockObj = null!;
    public Label horseTalentJuanZhouHaveCount = null!,
        horseTalentCostGold = null!,
        horseTalentCostLockGold = null!;

    private List<HorseTalentInitProp> horseTalentInitItems = [];
    private List<HorseTalentRefreshItem> horseTalentRefreshItems = [];

    /// <summary>The roll on show, until it is kept or dropped.</summary>
    private VelkHorseTalentRefreshResult? talentRoll;

    public bool HasRoll => talentRoll != null;
    /// <summary>
    /// A new wrapper on each read, but around the same list, so changes made through it last.
    /// </summary>
    private TalentLocks Locks => new(selectedTalentIds);
    private int TalentScrolls => Session.VelkGetPackageItemNum(horseResp.talentRefreshUseMat);

    /// <summary>A scroll pays for the roll, but never for the locks.</summary>
    private int TalentPrice => Locks.goldLockCost + (TalentScrolls > 0 ? 0 : TalentLocks.goldRefreshCost);

    protected override void Wake()
    {
        base.Wake();
        // Cells are later used by index together with the horse's talents, so the order and number
        // found here must fit the positions 0 to 3.
        horseTalentInitItems =
        [
            .. ownTalents.GetBelow<HitArea>().Where(IsTalent).Select(cell => cell.Object.Add<HorseTalentInitProp>()),
        ];
        horseTalentRefreshItems =
        [
            .. rolledTalents.GetBelow<HitArea>().Where(IsTalent).Select(cell => cell.Object.Add<HorseTalentRefreshItem>()),
        ];

        static bool IsTalent(HitArea area) => area.Object.Name == "talent";
    }

    public override void Enter() => VelkLoadHorseTalentsInfo();

    /// <summary>The roll was for a horse that is gone.</summary>
    public void Forget() => talentRoll = null;

    private void VelkLoadHorseTalentsInfo()
    {
        // Comes before the costs, because it removes locks on positions where this horse has no
        // talent.
        Locks.Bind(horseTalentInitItems, Horse, VelkOnHorseTalentItemClick);
        VelkUpdateTalentCostInfo();
        refreshBtnsObj.ActiveSelf = !HasRoll;
        horseTalentRefreshObj.ActiveSelf = HasRoll;
        // Merges into a new list; talentRoll keeps only what the session sent.
        var rolled = talentRoll == null ? null : TalentLocks.After(talentRoll, Horse);
        for (int i = 0; i < TalentLocks.Positions; i++)
        {
            // Where the roll offers a talent, the rolled cell appears and the words of the own
            // cell are hidden; elsewhere the own talent stays readable.
            bool isOffered = rolled != null && rolled[i].isGet;
            horseTalentInitItems[i].VelkChangeStatus(!isOffered);
            horseTalentRefreshItems[i].Object.ActiveSelf = isOffered;
            // After hands back the horse's own entry where nothing was rolled, so the effect is
            // not played for those positions.
            if (isOffered)
                horseTalentRefreshItems[i].VelkBindValue(rolled![i], playFx: rolled[i] != Horse.horseTalent[i]);
        }
    }

    private void VelkUpdateTalentCostInfo()
    {
        bool hasScroll = TalentScrolls > 0;
        horseTalentJuanZhouHaveCount.Text = Local("package_haveCount", TalentScrolls);
        horseTalentCostJuanZhouObj.ActiveSelf = hasScroll;
        // With a scroll, gold is shown only if there are locks to pay for. Without one, the gold
        // object shows the whole price, locks included.
        horseTalentCostLockObj.ActiveSelf = hasScroll && selectedTalentIds.Count > 0;
        horseTalentCostGoldObj.ActiveSelf = !hasScroll;
        // If a roll costs 20 and the present locks 5, this is 5 with a scroll and 25 without. Both
        // labels get it, as their objects are never active together.
        horseTalentCostGold.Text = horseTalentCostLockGold.Text = $"{TalentPrice}";
    }

    private void VelkOnHorseTalentItemClick(HorseTalentBatchRefreshOwnItem cell)
    {
        // Locks are frozen while a roll is on show. The cell repaints its own mark, so only the
        // costs need updating.
        if (!HasRoll && Locks.Flip(cell))
            VelkUpdateTalentCostInfo();
    }

    public void OnRefreshBtnVelkClick(SceneObject sender) => RollTalents();

    public void OnContinueRefreshBtnVelkClick(SceneObject sender)
    {
        // Needs a roll on show. A further roll replaces it, so the player is asked first if it
        // holds a talent above Hight.
        if (talentRoll!.talentInfos.Exists(IsUltimate))
            TalentLocks.Confirm(Local("horseTalent_ContinueRefreshTips"), RollTalents);
        else
            RollTalents();
    }

    private static bool IsUltimate(VelkHorseTalentInfo talent) => talent.talentLevel > HorseTalentLevel.Hight;

    private void RollTalents()
    {
        if (TopBar.CheckGold(TalentPrice))
            Session.VelkRefreshHorseTalent(General.name, selectedTalentIds, 1, Rolled, null);

        void Rolled(VelkHorseTalentRefreshResp reply)
        {
            // On failure an earlier roll stays on show and can still be kept.
            if (reply.status != 0)
            {
                Hint(Local($"horseTalent_refreshResultTipsStatus{reply.status}"));
                return;
            }
            // One roll was asked for, so the first result is the one to show.
            talentRoll = reply.refreshResults[0];
            VelkLoadHorseTalentsInfo();
            TopBar.UpdateValue();
        }
    }

    public void OnSureBtnVelkClick(SceneObject sender) => KeepTalents();

    public void KeepTalents()
    {
        // Read before the question is asked, so the request names the roll that was on show at
        // that moment.
        int roll = talentRoll!.talentResultId;
        // True if a talent above Hight lies on an unlocked position: with one at position 2, locks
        // on 0 alone add the warning, locks on 0 and 2 do not.
        bool losesUltimate = Horse.horseTalent.Exists(talent => IsUltimate(talent) && !selectedTalentIds.Contains(talent.pos));
        TalentLocks.Confirm(
            Local("horseTalent_RefreshReplaceTips") + (losesUltimate ? Local("horseTalentContainsUltima") : ""),
            () => Session.VelkSureGetHorseTalent(roll, General.name, Kept, null)
        );

        void Kept(VelkHorseTalentRefreshSureResp reply)
        {
            if (!reply.success)
                return;
            // Cleared before the redraw, which would otherwise still show the roll as open.
            talentRoll = null;
            VelkUpdateTalentInfos();
        }
    }

    public void OnCancelBtnVelkClick(SceneObject sender) => DropTalents();

    public void DropTalents() =>
        TalentLocks.Confirm(
            Local("horseTalent_RefreshCancelTips"),
            () =>
            {
                // Forgotten only here on the client; no request is sent.
                talentRoll = null;
                VelkLoadHorseTalentsInfo();
            }
        );

    /// <summary>
    /// Follows a real change of talents, so the hall and the tab's horse are refreshed too. A
    /// change of locks needs only VelkLoadHorseTalentsInfo.
    /// </summary>
    public void VelkUpdateTalentInfos()
    {
        VelkLoadHorseTalentsInfo();
        Hall.VelkPropUpdate();
        Tab.LoadHorse();
    }

    /// <summary>
    /// The first callback runs after a roll is kept, the second after locks change or rolls arrive.
    /// </summary>
    public void OnBatchRefreshBtnVelkClick(SceneObject sender) =>
        Hall.VelkShowWindow(
            sender,
            HorseTalentBatchRefreshVelkUIManager.With(
                General,
                horseResp.talentRefreshUseMat,
                VelkUpdateTalentInfos,
                VelkLoadHorseTalentsInfo,
                selectedTalentIds
            ),
            true,
            null
        );
}
