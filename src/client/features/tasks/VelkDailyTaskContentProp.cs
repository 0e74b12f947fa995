/*
 * Draws the daily tasks as list cells. VelkDailyTaskContentList names the prefab and the cell
 * type, and each cell finds its widgets in Wake, then fills them in VelkDoBindValue. Progress and
 * rewards come from the task itself, while texts, icon and target window come from its table row
 * through RowOf.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class VelkDailyTaskContentList : VelkListBase<VelkTaskContent>
{
    public const string Cell = "ui_win_dailyTask_content";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkDailyTaskContentProp);
}

/// <summary>A task on its wooden tally: what is to be done, what it pays, and the way there or the claim.</summary>
public sealed class VelkDailyTaskContentProp : VelkListItemBase<VelkTaskContent>
{
    private Label title = null!,
        desc = null!,
        time = null!,
        rewardLabel = null!,
        activityPower = null!;
    private Sprite logo = null!;
    private SceneObject lingjiangObj = null!,
        gotoObj = null!,
        doneRim = null!;

    public static TaskLink RowOf(VelkTaskContent task) => new("DailyTask", task.taskId);

    protected override void Wake()
    {
        onDetailVelkClick = Clicks[0];
        onBtnVelkClick = Clicks[1];
        title = Labels[0];
        desc = Labels[1];
        time = Labels[2];
        rewardLabel = Labels[3];
        activityPower = Labels[4];
        logo = Sprites[0];
        lingjiangObj = Objects[0];
        gotoObj = Objects[1];
        doneRim = Field<SceneObject>("doneRim");
    }

    protected override void VelkDoBindValue(VelkTaskContent task)
    {
        var row = RowOf(task);
        // At 2 of 3 the counter shows; at 3 of 3, or beyond, the claim and the rim replace it.
        bool isDone = task.curTime >= task.totalTime;
        title.Text = $"[ffe5d2]{row.Cell("title")}[-]";
        // The table text is a format string, in which {0} becomes the total.
        desc.Text = $"[ffe5d2]{string.Format(row.Cell("desc"), task.totalTime)}[-]";
        activityPower.Object.ActiveSelf = task.activityPower >= 1;
        activityPower.Text = Local("activityPower") + task.activityPower;
        rewardLabel.Text = string.Join("  ", task.rewards.Select(r => $"{VelkDropHelper.VelkDropTitle(r.id)} x{r.count}"));
        time.Text = $"[ffe5d2][ff3917]{task.curTime}[-]/{task.totalTime}[-]";
        time.Object.ActiveSelf = !isDone;
        // An unfinished task whose row names no window shows neither the go button nor the claim.
        gotoObj.ActiveSelf = !isDone && row.Window != "";
        lingjiangObj.ActiveSelf = doneRim.ActiveSelf = isDone;
        // A biography task without an icon of its own borrows the picture of the drop named in
        // param1.
        if (row.Window == "ui_win_liezhuan" && row.Cell("icon") == "")
            VelkAtlasHelper.VelkBindDropSprite(logo, row.Cell("param1"));
        else
            (logo.Atlas, logo.Name) = ("atlas_task", row.Cell("icon"));
    }
}
