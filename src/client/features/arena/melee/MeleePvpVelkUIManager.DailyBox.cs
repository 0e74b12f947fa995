/*
 * Runs the box earned by a day's fights. VelkLoadTodayReward derives its state from the record,
 * sets icon, swing and effect to match, and binds VelkMeleeDailyRewardProp, which fills the cells
 * and accepts a click only while the box is ready. The click returns to VelkClickTodayReward,
 * which asks the server for the reward, takes the reply into record, player and package, and loads
 * the screen again before showing the takings.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The box that a day's fights earn.
public sealed partial class MeleePvpVelkUIManager
{
    private VelkMeleeDailyRewardProp dailyBox = null!;

    private Takings Takings => field ??= new(Object);

    /// <summary>
    /// Worked out anew at each read, so it follows the grade, rank and percentage of the current
    /// record.
    /// </summary>
    public VelkMeleePvpRewardItem TodayRewaderItem =>
        initMeleePvpInfo.GetDailyReward(currentMeleePvpInfo.grade, currentMeleePvpInfo.rank, currentMeleePvpInfo.percent);

    public void VelkLoadTodayReward()
    {
        var record = currentMeleePvpInfo;
        int state = VelkMeleeDailyRewardProp.StateOf(record);
        rewardIcon.Name = state switch
        {
            VelkMeleeDailyRewardProp.Ready => "ui_com_baoxiang3_2",
            VelkMeleeDailyRewardProp.Claimed => "ui_com_baoxiang3_3",
            _ => "ui_com_baoxiang3",
        };
        bool isReady = state == VelkMeleeDailyRewardProp.Ready;
        // GetOrAdd keeps one Swinging on the icon however often this runs; 0 degrees brings it to
        // rest without removing it.
        rewardIcon.Object.GetOrAdd<Swinging>().degrees = isReady ? 7 : 0;
        if (isReady)
            todayRewardFx.Play();
        else
            todayRewardFx.Stop();
        dailyBox.VelkBindValue(record, TodayRewaderItem, VelkClickTodayReward);
    }

    public void VelkClickTodayReward(VelkMeleePvpRewardItem row)
    {
        Takings.Expect();
        if (currentMeleePvpInfo.rewardStatus == VelkMeleeDailyRewardProp.Ready)
            MeleeRequests.Send<VelkGetBattleRewardResp>("GetBattleReward", Receive);
        else
            Hint(Local($"meleeBattleReward_{currentMeleePvpInfo.rewardStatus}"));

        void Receive(VelkGetBattleRewardResp reply)
        {
            if (!reply.success)
                return;
            // Goes into the record before it is loaded again below, so the reload works with the
            // new status.
            currentMeleePvpInfo.rewardStatus = reply.rewardStatus;
            Player.CopyFrom(reply.playerInfo);
            Session.VelkUpdatePackageItems(reply.packageItems);
            Session.VelkUpdateWuJiangs(reply.infos);
            VelkLoadMeleePvpInfo(currentMeleePvpInfo);
            // Uses the row that was bound when the box was clicked, not one picked again after the
            // reload.
            Takings.Show(row.rewardItems);
        }
    }
}

/// <summary>The melee's daily box. While it is held it shows what is in it.</summary>
public sealed class VelkMeleeDailyRewardProp : HeldDetail
{
    public const int NotEarned = 0,
        Ready = 1,
        Claimed = 2;
    private const int Cells = 4,
        CellWidth = 120;

    private List<VelkRewardItemProp> rewards = [];
    private OnClickWrapper clickWrapper = null!;
    private VelkMeleePvpRewardItem myVal = new();
    private Action<VelkMeleePvpRewardItem>? clickAction;

    /// <summary>
    /// With 2 of 3 needed fights the box counts as not earned, whatever rewardStatus says; from the
    /// third fight on rewardStatus decides.
    /// </summary>
    public static int StateOf(VelkMeleePvpInfo record) =>
        record.todayBattleCount < record.todayNeedCount ? NotEarned : record.rewardStatus;

    protected override void Wake()
    {
        rewards = [.. CellsAt<VelkRewardItemProp>(0, Cells)];
        detailPanel = Panels[0];
        clickWrapper = Clicks[0];
        detailPanel.Object.ActiveSelf = false;
    }

    public void VelkBindValue(VelkMeleePvpInfo record, VelkMeleePvpRewardItem row, Action<VelkMeleePvpRewardItem> onClaim)
    {
        myVal = row;
        clickAction = onClaim;
        // In the other states the handler is null, which also takes away one left from an earlier
        // binding.
        clickWrapper.onClick = StateOf(record) == Ready ? DoClick : null;
        foreach (var (i, cell) in rewards.Index())
        {
            // Cells without a reward are hidden, and the count is tested before indexing. A fifth
            // reward would have no cell and is not shown.
            cell.Object.ActiveSelf = i < row.rewardItems.Count;
            if (i < row.rewardItems.Count)
                cell.BindValue(row.rewardItems[i], resize: false);
        }
        // The cells stand from the box leftwards, on a ground that is as long as they need.
        var ground = Sprites[0];
        // Two rewards give a width of 240 and a position of -120; six are capped at four cells, so
        // 480 and -240.
        ground.Width = CellWidth * Math.Min(Cells, row.rewardItems.Count);
        ground.Object.LocalPosition = new(-ground.Width / 2, 0, 0);
    }

    public void DoClick(SceneObject sender) => clickAction?.Invoke(myVal);
}
