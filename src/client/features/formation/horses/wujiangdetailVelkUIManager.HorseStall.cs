/*
 * Opens the stall beside the ridden horse and carries out mounting, dismounting and swapping. A
 * slide moves horseMain aside, then the free horses from horseResp.horses are listed; a click on a
 * row ticks it and fetches its details for comparison. What the buttons do follows from two facts,
 * whether a row is ticked and whether the general has a horse. Successful replies meet in
 * HorseChanged, which moves horses between general and list and returns to the plain page. Windows
 * that can bring in more horses get RefreshHorseStall as their callback.
 */
using System.Collections;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The stall: the free horses slide in beside the ridden one, to be compared, mounted or swapped.
public sealed partial class wujiangdetailVelkUIManager
{
    /// <summary>
    /// Both places are local X values of horseMain, so opening moves it by 200 towards negative X.
    /// </summary>
    private const float StallShut = -150,
        StallOpen = -350,
        StallSeconds = 0.3f;
    /// <summary>
    /// Opening and closing run under this one name, so that a Stop reaches whichever is under way.
    /// </summary>
    private const string StallSlide = "stallSlide";

    public SceneObject horseStall = null!,
        horseRows = null!,
        emptyStall = null!;

    private VelkHorseList horseList = null!;

    /// <summary>
    /// Not stored but read from the rows: the tick is the pick. OnHorseVelkClick keeps it to one
    /// row at a time; before a list is loaded there is no pick.
    /// </summary>
    private VelkHorseItemVal? PickedHorse => horseList.VelkData?.FirstOrDefault(row => row.isChecked);
    /// <summary>
    /// This and the next two exclude one another. With neither a pick nor a ridden horse none of
    /// them holds.
    /// </summary>
    private bool canEquipHorse => PickedHorse != null && Horse.isEmpty();
    private bool CanHorseChange => PickedHorse != null && !Horse.isEmpty();
    private bool canUnloadHorse => PickedHorse == null && !Horse.isEmpty();

    private void InitHorseStall()
    {
        horseList = horseRows.Add<VelkHorseList>();
        horseList.OnBtnVelkClick = OnHorseVelkClick;
    }

    /// <summary>For the guide.</summary>
    public bool ShowHintHorse(SceneObject target) => horseStall.Active && horseList.VelkData is { Length: > 0 };

    /// <summary>
    /// Sorts the given list in place. The sides are swapped for level and star but not for the id:
    /// level 20 comes before level 10, at equal level 3 stars before 2, and equal stars fall back
    /// on the ascending id.
    /// </summary>
    public static void SortHorseList(List<VelkHorseBase> horses) =>
        horses.Sort(static (a, b) => (b.level, b.star, a.horseId).CompareTo((a.level, a.star, b.horseId)));

    public void OnhorseHeadBtnVelkClick(SceneObject sender)
    {
        // ActiveSelf turns true when the slide has ended, so this stops clicks on a stall that is
        // already open, not those during the slide.
        if (horseStall.ActiveSelf || !VelkCheckHorseSaveStatus)
            return;
        ShowHorsePage(HorsePage.Stall);
        StartAnew(ShowHorseStall(), StallSlide);
    }

    /// <summary>
    /// The rows appear after the slide has finished, since the outer routine waits for the inner
    /// one.
    /// </summary>
    private IEnumerator ShowHorseStall()
    {
        // Starts from where horseMain is now, not from StallShut, so that a slide begun halfway
        // does not jump.
        float from = horseMain.LocalPosition.X;
        yield return Start(
            Flourishes.Over(
                StallSeconds,
                part => horseMain.LocalPosition = new(MyTween.EaseOutBack(from, StallOpen, part), 0, 0)
            ),
            StallSlide
        );
        horseStall.ActiveSelf = true;
        loadHorseReplace();
    }

    /// <summary>
    /// No iterator of its own: the starting X is read at the call, and the returned routine does
    /// the moving.
    /// </summary>
    private IEnumerator CloseHorseStall()
    {
        float from = horseMain.LocalPosition.X;
        return Flourishes.Over(
            StallSeconds,
            part => horseMain.LocalPosition = new(MyTween.EaseInBack(from, StallShut, part), 0, 0)
        );
    }

    private void LeaveStall()
    {
        // Must come before the closing slide starts, because its Stop would end that one too.
        HideStall();
        Start(CloseHorseStall(), StallSlide);
        RestAttribute();
    }

    /// <summary>A pick that nobody sees must not decide what the buttons do.</summary>
    private void HideStall()
    {
        // An opening slide left running would show the stall again at its end.
        Stop(StallSlide);
        horseStall.ActiveSelf = false;
        PickedHorse?.isChecked = false;
    }

    private void loadHorseReplace()
    {
        SortHorseList(horseResp.horses);
        emptyStall.ActiveSelf = horseResp.horses.Count == 0;
        // New rows carry no tick, so a redraw drops the pick; RestAttribute follows to match that.
        horseList.UpdateList(horseResp.horses.ConvertAll(horse => new VelkHorseItemVal { horse = horse }), 0, false);
        RestAttribute();
    }

    /// <summary>Lists only those that a breakthrough could take, the last first.</summary>
    public void loadHorseBreak()
    {
        // In a list sorted by SortHorseList the fitting horses share level 1, so turning it round
        // puts those with the fewest stars first.
        var fit = horseResp.horses.Where(horse => horse.level == 1 && horse.horseName == Horse.breakMaterialItem).Reverse();
        horseList.UpdateList(fit.Select(horse => new VelkHorseItemVal { horse = horse }).ToList(), 0, false);
    }

    public void OnHorseVelkClick(VelkHorseItemVal row)
    {
        // Read before the old pick is cleared, as the clicked row may be that pick. Cleared first,
        // it would look unticked and be ticked again, and a second click could never take a pick
        // back.
        bool picks = !row.isChecked;
        PickedHorse?.isChecked = false;
        row.isChecked = picks;
        horseList.VelkRefresh();
        RestAttribute();
        if (picks)
            Session.HorseDetail(row.horse.horseId, Preview);

        void Preview(VelkHorseDetailPB other)
        {
            // The reply may arrive after the player has picked another row or none; its details
            // are then dropped.
            if (row.isChecked && !other.isEmpty())
                Start(horseCard.showAttribute(other, Horse, horseResp.maxLevel), HorseBars);
        }
    }

    public void OnEquiphorseBtnVelkClick(SceneObject sender)
    {
        // A result that he has paid for would be lost with the horse.
        if (!VelkCheckHorseSaveStatus)
            return;
        // One button both dismounts and mounts. With a horse ridden and another picked no branch
        // applies, since swapping belongs to OnchangehorseBtnVelkClick.
        if (canUnloadHorse)
            Session.UnloadHorse(General.name, Unloaded);
        else if (canEquipHorse)
            Session.EquipHorse(General.name, PickedHorse!.horse.horseId, Equipped);
        else if (Horse.isEmpty())
            Hint(Local("horse_chooseFirst"));

        void Unloaded(VelkUnloadHorseResp reply)
        {
            if (reply.status == 0)
                HorseChanged(reply.wuJiang, reply.horse);
            else
                WarnOfHorse($"unloadhorse_{reply.status}");
        }

        void Equipped(VelkEquipHorseResp reply)
        {
            // Mounting from an empty saddle frees no horse, hence the null.
            if (reply.status == 0)
                HorseChanged(reply.wuJiang, null);
            else
                WarnOfHorse($"equiphorse_{reply.status}");
        }
    }

    public void OnchangehorseBtnVelkClick(SceneObject sender)
    {
        if (CanHorseChange)
            Session.ChangeHorse(General.name, PickedHorse!.horse.horseId, Changed);

        void Changed(VelkChangeHorseResp reply)
        {
            if (reply.status == 0)
                HorseChanged(reply.wuJiang, reply.horse);
            else
                WarnOfHorse($"changehorse_{reply.status}");
        }
    }

    /// <summary>
    /// Keeps the free list in step with the saddle: a general on horse A who swaps to B takes B out
    /// of the list and puts A in. The rider must not be null here. The order of the list is
    /// restored when loadHorseReplace next sorts it.
    /// </summary>
    private void HorseChanged(VelkWuJiang? rider, VelkHorseBase? freed)
    {
        horseResp.horses.RemoveAll(horse => horse.horseId == rider!.horse.id);
        if (freed != null)
            horseResp.horses.Add(freed);
        ForgetHorseResults();
        TakeRider(rider);
        ShowHorsePage(HorsePage.Plain);
    }

    // ---- where more horses come from ----

    public void OnHuntBtnVelkClick(SceneObject sender) =>
        VelkShowWindowWithOthersHide(sender, hunthorseVelkUIManager.With(RefreshHorseStall), false, null);

    public void OnHorsePacgkageBtnVelkClick(SceneObject sender) =>
        VelkShowWindowWithOthersHide(
            sender,
            packageVelkUIManager.With(RefreshHorseStall),
            false,
            () => (UIController.instance.uiManager as packageVelkUIManager)?.VelkClickHorsePage()
        );

    public void OnDropHorseBtnVelkClick(SceneObject sender) =>
        VelkShowWindow(sender, horseDropVelkUIManager.With(RefreshHorseStall), true, null);

    public void RefreshHorseStall() =>
        LoadStable(() =>
        {
            // An open stall is listed anew, which drops the pick. The growth pages are chosen
            // again because new horses may be material for a breakthrough; on other pages the
            // reloaded data is enough.
            if (horseStall.ActiveSelf)
                loadHorseReplace();
            else if (curHorseStatus is HorsePage.Feeding or HorsePage.BreakUp)
                ShowGrowthPage();
        });
}
