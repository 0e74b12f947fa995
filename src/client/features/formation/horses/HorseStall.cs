/*
 * Runs the panel where a free horse is picked, then mounted or swapped for the ridden one, and
 * where the ridden one is dismounted. Enter slides the tab's horse aside, shows the panel and
 * fills the list from horseResp.horses; a click moves the pick and asks the session for a preview.
 * What the buttons may do follows from the pick and from whether Horse is empty, and a successful
 * reply ends in HorseChanged, which updates the list before the tab redraws. LeaveStall and Shut
 * both pass through HideStall, which clears the pick.
 */
using System.Collections;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The stall: the free horses slide in beside the ridden one, to be compared, mounted or swapped.</summary>
public sealed class HorseStall : HorsePage
{
    private const float StallShut = -150,
        StallOpen = -350,
        StallSeconds = 0.3f;
    private const string StallSlide = "stallSlide";

    public SceneObject emptyStall = null!;
    public VelkHorseList horseList = null!;

    /// <summary>
    /// Null when no row is checked or the list has no data. OnHorseVelkClick clears the old check
    /// before it sets a new one, so one row at most is checked.
    /// </summary>
    private VelkHorseItemVal? PickedHorse => horseList.VelkData?.FirstOrDefault(row => row.isChecked);
    /// <summary>
    /// A pick without a ridden horse allows mounting, a pick with one allows swapping, and a ridden
    /// horse without a pick allows dismounting. With neither, none of the three holds.
    /// </summary>
    public bool canEquipHorse => PickedHorse != null && Horse.isEmpty();
    public bool CanHorseChange => PickedHorse != null && !Horse.isEmpty();
    public bool canUnloadHorse => PickedHorse == null && !Horse.isEmpty();
    public bool IsFilled => Object.Active && horseList.VelkData is { Length: > 0 };

    protected override void Wake()
    {
        base.Wake();
        horseList.OnBtnVelkClick = OnHorseVelkClick;
    }

    /// <summary>
    /// Swapping a and b puts the higher level first, then the higher star, then the lower horseId:
    /// level 30 with star 2 comes before level 30 with star 1.
    /// </summary>
    public static void SortHorseList(List<VelkHorseBase> horses) =>
        horses.Sort(static (a, b) => (b.level, b.star, a.horseId).CompareTo((a.level, a.star, b.horseId)));

    // The slide belongs to the tab: the stall itself is only seen once the horse has made room.
    public override void Enter() => Tab.StartAnew(ShowHorseStall(), StallSlide);

    private IEnumerator ShowHorseStall()
    {
        float from = Tab.horseMain.LocalPosition.X;
        yield return Tab.Start(
            Flourishes.Over(StallSeconds, part => MoveHorse(MyTween.EaseOutBack(from, StallOpen, part))),
            StallSlide
        );
        Object.ActiveSelf = true;
        loadHorseReplace();
    }

    /// <summary>
    /// Not an iterator, so the start is read at the call: if the opening was stopped at -240, the
    /// horse slides back from -240.
    /// </summary>
    private IEnumerator CloseHorseStall()
    {
        float from = Tab.horseMain.LocalPosition.X;
        return Flourishes.Over(StallSeconds, part => MoveHorse(MyTween.EaseInBack(from, StallShut, part)));
    }

    private void MoveHorse(float x) => Tab.horseMain.LocalPosition = new(x, 0, 0);

    public void LeaveStall()
    {
        HideStall();
        Tab.StartAnew(CloseHorseStall(), StallSlide);
        Tab.LoadHorse();
    }

    /// <summary>At once.</summary>
    public void Shut()
    {
        HideStall();
        MoveHorse(StallShut);
    }

    /// <summary>A pick that nobody sees must not decide what the buttons do.</summary>
    private void HideStall()
    {
        // Stopped before hiding, or an opening still under way would go on to show the panel
        // again.
        Tab.Stop(StallSlide);
        Object.ActiveSelf = false;
        PickedHorse?.isChecked = false;
    }

    public void loadHorseReplace()
    {
        // Sorts the shared list in place. The rows below are built anew, so an earlier pick is not
        // carried over.
        SortHorseList(horseResp.horses);
        emptyStall.ActiveSelf = horseResp.horses.Count == 0;
        horseList.UpdateList(horseResp.horses.ConvertAll(horse => new VelkHorseItemVal { horse = horse }), 0, false);
        Tab.LoadHorse();
    }

    public void OnHorseVelkClick(VelkHorseItemVal row)
    {
        // Read before the old pick is cleared, because that may be this very row: clicking the
        // checked row leaves nothing picked.
        bool picks = !row.isChecked;
        PickedHorse?.isChecked = false;
        row.isChecked = picks;
        horseList.VelkRefresh();
        Tab.LoadHorse();
        if (picks)
            Session.HorseDetail(row.horse.horseId, Preview);

        void Preview(VelkHorseDetailPB other)
        {
            // By the time the reply arrives the row may have been unchecked, and its preview would
            // then show the wrong horse.
            if (row.isChecked && !other.isEmpty())
                Tab.Preview(other);
        }
    }

    public void MountOrDismount()
    {
        // With both a pick and a ridden horse no branch applies, since that case belongs to Swap.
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
                Tab.WarnOfHorse($"unloadhorse_{reply.status}");
        }

        void Equipped(VelkEquipHorseResp reply)
        {
            if (reply.status == 0)
                HorseChanged(reply.wuJiang, null);
            else
                Tab.WarnOfHorse($"equiphorse_{reply.status}");
        }
    }

    public void Swap()
    {
        if (CanHorseChange)
            Session.ChangeHorse(General.name, PickedHorse!.horse.horseId, Changed);

        void Changed(VelkChangeHorseResp reply)
        {
            if (reply.status == 0)
                HorseChanged(reply.wuJiang, reply.horse);
            else
                Tab.WarnOfHorse($"changehorse_{reply.status}");
        }
    }

    private void HorseChanged(VelkWuJiang? rider, VelkHorseBase? freed)
    {
        // The horse now ridden leaves the free list, and the one set free joins it at the end;
        // loadHorseReplace sorts again when it next runs.
        horseResp.horses.RemoveAll(horse => horse.horseId == rider!.horse.id);
        if (freed != null)
            horseResp.horses.Add(freed);
        Tab.ForgetHorseResults();
        Tab.TakeRider(rider);
        Tab.ShowHorsePage(null);
    }
}
