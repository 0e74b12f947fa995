/*
 * Supplies the lists and cells of a goal event that runs by days: banners for the days, tasks, and
 * goods on sale. The banners get the whole state through VelkLoadHint, which redraws them and
 * reports whether something waits. The other two lists hand the current day to each cell before it
 * is bound, because the cell's button depends on it. Once the day reaches GoalDays.Closed, nothing
 * can be claimed or bought here any more.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The banners of the seven days. All are in sight, so each has a cell.</summary>
public sealed class VelkGoalList : VelkCheckedListBase<int>
{
    public const string Cell = "ui_item_goal";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkGoalItemProp);

    /// <returns>Whether any day has something to claim.</returns>
    public bool VelkLoadHint(VelkGoalTaskResp state)
    {
        bool any = false;
        // The |= operator calls VelkLoadHint on each cell even when any is already true. A search
        // that stopped at the first hit would leave the later banners undrawn.
        foreach (var cell in VelkItems)
            any |= cell.Get<VelkGoalItemProp>()!.VelkLoadHint(state);
        return any;
    }
}

public sealed class VelkGoalItemProp : VelkCheckedItemBase<int>
{
    private Label title = null!;
    private Sprite banner = null!;
    private SceneObject hint = null!,
        finished = null!;

    protected override void Wake()
    {
        onDetailVelkClick = Clicks[0];
        title = Labels[0];
        banner = Sprites[0];
        checkObj = Objects[0];
        hint = Objects[1];
        finished = Objects[2];
    }

    protected override void VelkDoBindValue(int day) => title.Text = Local($"goaltitle_{day}");

    public bool VelkLoadHint(VelkGoalTaskResp state)
    {
        // val is the day bound to this cell, so the list must be filled before hints are loaded.
        var tasks = state.tasks.FindAll(task => task.day == val);
        bool hasCome = state.currentDay >= val;
        // On day 3 the banner of day 2 is blue, that of day 3 red and that of day 4 brown.
        banner.Name = $"daybanner_{val}_{(!hasCome ? "brown" : state.currentDay == val ? "red" : "blue")}";
        // TrueForAll is true for an empty list, so a day without tasks counts as finished.
        finished.ActiveSelf = tasks.TrueForAll(task => task.status == GoalStatus.Claimed);
        // Rewards of earlier days keep the dot lit until they are claimed or the event closes;
        // those of days to come do not light it.
        hint.ActiveSelf =
            hasCome && state.currentDay < GoalDays.Closed && tasks.Exists(task => task.status == GoalStatus.Claimable);
        return hint.ActiveSelf;
    }
}

/// <summary>A list whose cells go by the day that the player has reached.</summary>
public abstract class GoalDayList<T> : VelkListBase<T>
{
    /// <summary>
    /// Set this before filling the list: the value is copied to a cell at binding, and a later
    /// change redraws nothing by itself.
    /// </summary>
    public int VelkCurrentDay { get; set; }

    protected override void VelkBindValue(T val, SceneObject cell)
    {
        // Must come before the base call, since the cell reads the day while it is being bound.
        cell.Get<GoalDayCell<T>>()?.VelkCurrentDay = VelkCurrentDay;
        base.VelkBindValue(val, cell);
    }
}

public abstract class GoalDayCell<T> : VelkListItemBase<T>
{
    public int VelkCurrentDay { get; set; }
}

public sealed class VelkGoalTaskList : GoalDayList<VelkGoalTaskItem>
{
    public const string Cell = "ui_item_goaltask";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkGoalTaskItemProp);
}

public sealed class VelkGoalTaskItemProp : GoalDayCell<VelkGoalTaskItem>
{
    private Label title = null!,
        count = null!;
    private Button btn = null!;
    private Sprite btnIcon = null!;
    private VelkGoalTaskItemRewardProp[] rewards = [];
    private SceneObject glow = null!;

    protected override void Wake()
    {
        onBtnVelkClick = Clicks[0];
        title = Labels[0];
        count = Labels[1];
        btn = Buttons[0];
        btnIcon = Sprites[0];
        rewards = [Objects[0].Add<VelkGoalTaskItemRewardProp>(), Objects[1].Add<VelkGoalTaskItemRewardProp>()];
        glow = Field<SceneObject>("glow");
    }

    protected override void VelkDoBindValue(VelkGoalTaskItem task)
    {
        var (picture, reacts) = ButtonOf(task, VelkCurrentDay);
        title.Text = TitleOf(task);
        // With 2 of 5 done the text is "[ff3917]2[-][ffe5d2]/5[-]". From 5 on, the first colour
        // becomes 86c23d.
        count.Text =
            $"[{(task.currentCount < task.needCount ? "ff3917" : "86c23d")}]{task.currentCount}[-][ffe5d2]/{task.needCount}[-]";
        VelkButtonHelper.VelkSetButtonEnabled(btn, reacts);
        btnIcon.Name = picture;
        // Follows the picture and not the status, so a claimable task no longer glows once the
        // event has closed.
        glow.ActiveSelf = picture == RowButton.Claim;
        VelkPayGiftItemRewardProp.Fill(rewards, task.rewards);
    }

    public static (string Picture, bool Reacts) ButtonOf(VelkGoalTaskItem task, int today)
    {
        // Tested first, so closing outweighs everything else: a claimable task that was not taken
        // becomes Expired, and neither picture reacts.
        if (today >= GoalDays.Closed)
            return (task.status == GoalStatus.Claimed ? RowButton.Claimed : RowButton.Expired, false);
        // A task of a later day gets no picture, whatever its status, and its button stays
        // enabled.
        if (task.day > today)
            return (RowButton.Nothing, true);
        // The task type decides where the button leads. An unfinished task whose type leads
        // nowhere gets a button that does not react.
        string way = RowButton.To(task.taskType);
        return task.status switch
        {
            GoalStatus.Unfinished => (way, way != RowButton.Nothing),
            GoalStatus.Claimable => (RowButton.Claim, true),
            _ => (RowButton.Claimed, false),
        };
    }

    private static TaskLink RowOf(VelkGoalTaskItem task) => new("target_task", task.taskType);

    public static string TitleOf(VelkGoalTaskItem task)
    {
        string format = RowOf(task).Cell("desc");
        // Other tasks put one number in the text: the needed count, except for tongtianta, where
        // val is the goal.
        if (task.taskType != "pve")
            return string.Format(format, task.taskType == "tongtianta" ? task.val : task.needCount);
        // For pve, val holds the mode in its thousands: 3007 gives pveModel_3 by integer division,
        // and the stage title is asked for 3008.
        string stage = VelkCheckStatusHelper.VelkLevelTitle(task.val + 1);
        return string.Format(format, Local($"pveModel_{task.val / 1000}"), stage);
    }
}

public sealed class VelkGoalTaskOnSaleList : GoalDayList<VelkGoalTaskLimitBuyItem>
{
    public const string Cell = "ui_item_goalTaskOnSale";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkGoalTaskOnSaleItemProp);
}

public sealed class VelkGoalTaskOnSaleItemProp : GoalDayCell<VelkGoalTaskLimitBuyItem>
{
    private VelkGoalTaskItemRewardProp item = null!;
    private Label times = null!,
        disCount = null!,
        totalPrice = null!,
        name = null!;
    private Button buyBtn = null!;

    protected override void Wake()
    {
        onBtnVelkClick = Clicks[0];
        item = Objects[0].Add<VelkGoalTaskItemRewardProp>();
        times = Labels[1];
        disCount = Labels[2];
        totalPrice = Labels[3];
        name = Labels[4];
        buyBtn = Buttons[0];
    }

    protected override void VelkDoBindValue(VelkGoalTaskLimitBuyItem offer)
    {
        // canBuyTimes is taken off the maximum, so it counts as purchases already used: 2 with a
        // maximum of 5 leaves 3.
        int left = offer.maxTimes - offer.canBuyTimes;
        // Unlike a task, an offer stays open on later days until the event closes; the button also
        // needs a purchase left.
        bool isOpen = VelkCurrentDay >= offer.day && VelkCurrentDay < GoalDays.Closed;
        VelkButtonHelper.VelkSetButtonEnabledOrange(buyBtn, isOpen && left > 0, false);
        item.VelkBindValue(new() { itemName = offer.itemId, count = offer.count }, VelkPayGiftItemRewardProp.NormalSize);
        // When the item reports isNull after binding, the labels keep their old text; the button
        // has already been set.
        if (item.isNull)
            return;
        times.Text = Local("goaltime_timescount", left, offer.maxTimes);
        disCount.Text = Local("disCount", offer.discount);
        totalPrice.Text = $"{offer.price}";
        name.Text = VelkDropHelper.VelkDropTitle(offer.itemId);
    }
}

public sealed class VelkGoalTaskItemRewardProp : VelkPayGiftItemRewardProp;
