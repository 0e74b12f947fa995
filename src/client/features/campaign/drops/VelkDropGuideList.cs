/*
 * Draws the rows of the drop guide, one for each place where the item can be had. A click on a
 * store goes straight to the click handler, while other places take the route of the base class.
 * Each cell asks DropPlaces whether its place is open or locked and sets colours and marks by
 * that. The attempts left come later through a callback, so a cell may be bound again before they
 * arrive.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class VelkDropGuideList : VelkCheckedListBase<VelkDropSourceItem>
{
    public const string Cell = "ui_item_dropguide";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkdropGuideItem);

    // A store that was refused must answer the next click too, and leaves the check where it is.
    protected override void DoOnDetailVelkClick(VelkListItemBase<VelkDropSourceItem> cell)
    {
        if (DropPlaces.IsStore(cell.VelkValue))
            VelkonDetailClick?.Invoke(cell.VelkValue);
        else
            base.DoOnDetailVelkClick(cell);
    }
}

/// <summary>One place where the item can be had.</summary>
public sealed class VelkdropGuideItem : VelkCheckedItemBase<VelkDropSourceItem>
{
    private Label title = null!,
        xiaoguanTitle = null!,
        status = null!,
        leaveCount = null!;

    public static string VelkDropTitle(VelkDropSourceItem source) => DropPlaces.Title(source.dropSource!);

    public static string VelkDropXiaoGuanTitle(VelkDropSourceItem source) => DropPlaces.StageLine(source.dropSource!);

    protected override void Wake()
    {
        title = Labels[0];
        xiaoguanTitle = Labels[1];
        status = Labels[2];
        leaveCount = Labels[3];
        checkObj = Objects[0];
        onDetailVelkClick = Clicks[0];
    }

    public override bool VelkCanClickDetail() => DropPlaces.IsOpen(val);

    /// <summary>
    /// An open stage gets a coloured title, its stage line and a count; an open store gets no stage
    /// line. A locked place is grey with its stage line and the status mark. A place that is
    /// neither open nor locked shows only a grey title.
    /// </summary>
    protected override void VelkDoBindValue(VelkDropSourceItem val)
    {
        bool isOpen = DropPlaces.IsOpen(val);
        bool isLocked = DropPlaces.IsLocked(val);
        title.Text = isOpen ? $"[dc8e6c]{VelkDropTitle(val)}[-]" : $"[b1a9a8]{VelkDropTitle(val)}[-]";
        xiaoguanTitle.Text =
            isLocked ? $"[b1a9a8]{VelkDropXiaoGuanTitle(val)}[-]"
            : isOpen && !DropPlaces.IsStore(val) ? $"[e2c9b7]{VelkDropXiaoGuanTitle(val)}[-]"
            : "";
        status.Object.ActiveSelf = isLocked;
        leaveCount.Object.ActiveSelf = isOpen;
        // Cleared before the question goes out, so that a cell bound again does not show the
        // attempts of its former place while it waits.
        leaveCount.Text = "";
        if (isOpen)
            VelkBindLeaveCount(val.dropSource!);
    }

    public void VelkBindLeaveCount(VelkDropTableItem place) =>
        DropPlaces.AskAttempts(
            place,
            (left, total) =>
            {
                // By the time of a late answer the cell may show another place.
                if (this.IsAlive() && val.dropSource == place)
                    leaveCount.Text = Local("dropguideleavecount", left, total);
            }
        );
}
