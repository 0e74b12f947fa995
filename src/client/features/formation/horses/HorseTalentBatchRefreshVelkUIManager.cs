/*
 * Drives a window that requests ten talent rolls at once and lets the player keep one of them or
 * drop them all. It has two states, switched by ShowRolls: idle, where locks can be changed, and
 * rolls on show, where locks are frozen and closing is refused until the player keeps or drops.
 * The lock list belongs to the caller and is changed in place, and two callbacks tell the caller
 * when to redraw. A kept roll goes through Keep, which updates the general, returns the window to
 * idle and shows the change in fight value.
 */
using System.Collections;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Rolls a horse's talents ten times, of which the player keeps one or none.</summary>
public sealed class HorseTalentBatchRefreshVelkUIManager : UIManager
{
    private const int needCount = 10;
    private const float GainRises = 80;

    private HorseTalentBatchRefreshOwnItem[] ownTalentItems = [];
    private HorseTalentRefreshResultList refreshResultList = null!;
    private SceneObject btn1 = null!,
        btn2 = null!;
    private Label juanZhouPrice = null!,
        goldPrice = null!,
        fightAdd = null!;
    private UI3DFX refreshFx = null!;
    private Panel fightAddPanel = null!;

    private VelkWuJiang wuJiang = new();
    private string useMatName = "";
    private Action? updateTalentAction,
        updateTalentLockStatus;
    private TalentLocks locks = new([]);
    /// <summary>
    /// True while rolls are on show. ShowRolls sets it together with the buttons and the list, so
    /// change it there.
    /// </summary>
    private bool isInRefresh;

    public override string VelkgroupName => "HorseTalentBatchRefresh";

    /// <summary>
    /// Counted afresh on each read, so the price follows the scrolls that a roll has used up.
    /// </summary>
    private int Scrolls => Session.VelkGetPackageItemNum(useMatName);

    /// <summary>Each roll without a scroll is paid in gold, and the locks always.</summary>
    private int Price => TalentLocks.goldRefreshCost * Math.Max(0, needCount - Scrolls) + locks.goldLockCost * needCount;

    public override void VelkInitOther()
    {
        ShowShadow = resetTopWindow = true;
        // The numbers here are places in the window's own arrays, so they must change along with
        // its layout.
        ownTalentItems = CellsAt<HorseTalentBatchRefreshOwnItem>(0, TalentLocks.Positions);
        btn1 = Objects[4];
        btn2 = Objects[5];
        refreshResultList = Objects[6].Add<HorseTalentRefreshResultList>();
        juanZhouPrice = Labels[0];
        goldPrice = Labels[1];
        fightAdd = Labels[2];
        refreshFx = Effects[0];
        fightAddPanel = Panels[0];
    }

    /// <param name="general">Whose horse it is.</param>
    /// <param name="material">The scroll that pays for a roll.</param>
    /// <param name="onTalents">Follows a change of talents.</param>
    /// <param name="onLocks">Follows a change of locks.</param>
    /// <param name="selected">The locked positions.</param>
    public static WindowCall With(VelkWuJiang general, string material, Action onTalents, Action onLocks, List<int> selected) =>
        new("ui_win_horseTalentBatchRefresh", [general, material, onTalents, onLocks, selected]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // The order must match the array built in With. The callbacks may be null, but the other
        // casts expect their exact types.
        wuJiang = (VelkWuJiang)pars[0]!;
        useMatName = (string)pars[1]!;
        updateTalentAction = pars[2] as Action;
        updateTalentLockStatus = pars[3] as Action;
        // Wraps the caller's list without copying it, so a lock set here is also set for the
        // caller.
        locks = new((List<int>)pars[4]!);
        WithAssets(Fill, HorseTalentRefreshResultList.Cell);

        void Fill()
        {
            VelkLoadValue();
            onFinished();
        }
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    private void VelkLoadValue()
    {
        // Must precede ShowRolls: Bind removes locks on positions without a talent, and the price
        // shown afterwards depends on how many are left.
        locks.Bind(ownTalentItems, wuJiang.horse, VelkOnLockClick);
        ShowRolls([]);
    }

    /// <summary>
    /// An empty list means idle: it shows btn1 and hides btn2, and any other list does the reverse.
    /// </summary>
    private void ShowRolls(List<VelkHorseTalentRefreshResult> rolls)
    {
        isInRefresh = rolls.Count > 0;
        btn1.ActiveSelf = !isInRefresh;
        btn2.ActiveSelf = isInRefresh;
        // Clears the choice, so that the sure button cannot keep a roll from an earlier batch.
        refreshResultList.VelkSetChecked(null!);
        refreshResultList.UpdateList(rolls, 0, isInRefresh);
        VelkBindInfo();
    }

    private void VelkBindInfo()
    {
        juanZhouPrice.Text = $"{Scrolls}";
        // If a roll costs 20 and the present locks 5, 7 scrolls give 20 * 3 + 5 * 10 = 110, and 12
        // scrolls give 50, because the missing scrolls never count below zero.
        goldPrice.Text = $"{Price}";
    }

    private void VelkOnLockClick(HorseTalentBatchRefreshOwnItem cell)
    {
        // Flip changes the cell and the shared list, or returns false at the limit. The cell
        // repaints its own lock mark once this handler returns.
        if (isInRefresh || !locks.Flip(cell))
            return;
        VelkBindInfo();
        updateTalentLockStatus?.Invoke();
    }

    public void OnRefreshBtnVelkClick(SceneObject sender)
    {
        if (TopBar.CheckGold(Price))
            Session.VelkRefreshHorseTalent(wuJiang.name, locks.Locked, needCount, Rolled, null);
    }

    private void Rolled(VelkHorseTalentRefreshResp reply)
    {
        if (reply.status != 0)
        {
            Hint(Local($"horseTalent_refreshResultTipsStatus{reply.status}"));
            return;
        }
        // The item cells pair with talents by order, so each roll is filled up to a full set: if
        // it holds positions 0 and 2, the horse's own talents fill 1 and 3.
        foreach (var roll in reply.refreshResults)
            roll.talentInfos = TalentLocks.After(roll, wuJiang.horse);
        ShowRolls(reply.refreshResults);
        TopBar.UpdateValue();
        // The window below counts the scrolls too.
        updateTalentLockStatus?.Invoke();
    }

    public void OnSureBtnVelkClick(SceneObject sender)
    {
        if (refreshResultList.VelkCheckedValue is { } roll)
            TalentLocks.Confirm(Local("horseTalent_RefreshReplaceTips"), () => Keep(roll));
        else
            Hint(Local("horseTalent_batchRefreshSelectTips"));
    }

    private void Keep(VelkHorseTalentRefreshResult roll)
    {
        // Taken before the request, because CopyFrom overwrites wuJiang and the old value would be
        // lost.
        int oldFightVal = wuJiang.Fight;
        Session.VelkSureGetHorseTalent(roll.talentResultId, wuJiang.name, Kept, null);

        void Kept(VelkHorseTalentRefreshSureResp reply)
        {
            // On failure the rolls stay on show, so the player can choose again or cancel.
            if (!reply.success)
                return;
            wuJiang.CopyFrom(reply.wuJiang);
            VelkShowFightAdd(wuJiang.Fight - oldFightVal);
            // Goes back to idle with the new talents, which also lets the window be closed again.
            VelkLoadValue();
            updateTalentAction?.Invoke();
            refreshFx.Play();
        }
    }

    public void OnCancelBtnVelkClick(SceneObject sender) =>
        TalentLocks.Confirm(Local("horseTalent_RefreshCancelTips"), () => ShowRolls([]));

    public void OnCloseBtnVelkClick(SceneObject sender)
    {
        // Also bound to a click on the background, so neither way out can lose rolls unasked.
        if (isInRefresh)
            Warn("horseTalent_saveTips", "tip");
        else
            VelkReturnBack(sender, null);
    }

    private void VelkShowFightAdd(int change)
    {
        // Only zero is skipped, so a loss is shown as well as a gain.
        if (change == 0)
            return;
        StartAnew(FightAdd(change), nameof(FightAdd));
    }

    /// <summary>
    /// Shows the change, lifts the panel from 0 to 80 within one second and hides it again.
    /// </summary>
    private IEnumerator FightAdd(int change)
    {
        fightAdd.Text = Flourishes.Change(change);
        fightAddPanel.Object.ActiveSelf = true;
        yield return Start(
            Flourishes.Over(1, part => fightAddPanel.Object.LocalPosition = new(0, MyTween.EaseOutBack(0, GainRises, part), 0)),
            nameof(FightAdd)
        );
        fightAddPanel.Object.ActiveSelf = false;
    }
}
