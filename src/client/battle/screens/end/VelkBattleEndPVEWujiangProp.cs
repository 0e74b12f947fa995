/*
 * Fills a general's cell after a fight and runs its two animations. Binding resets the cell to the
 * state before the fight and starts the experience bar at once. The kills wait at their old total
 * until VelkPlayFx is called, which must follow a bind because it reads the bound value.
 * VelkStopFx cuts that count short and shows its final numbers.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A general after a stage: his bar of experience runs, and then his kills count up.</summary>
public sealed class VelkBattleEndPVEWujiangProp : VelkListItemBase<VelkBattleEndWuJiang>
{
    public const string Asset = "ui_win_battleend_pvewujiangContent";
    private const int BarFrames = 10;
    private const float KillDelay = 0.2f,
        KillSeconds = 2;

    private Sprite logo = null!,
        spHeadFrame = null!,
        expBar = null!,
        maxExpBar = null!;
    private Label level = null!,
        wujiangName = null!,
        killNum = null!,
        addNum = null!;
    /// <summary>
    /// Where the kill label stood in Wake. Binding restores it from here, since a row without a
    /// gain moves the label to X 0.
    /// </summary>
    private Vector3 killsAt;
    private SceneObject addNumObj = null!,
        canKillLevelUpObj = null!,
        levelUp = null!;

    protected override void Wake()
    {
        logo = Sprites[0];
        spHeadFrame = Sprites[1];
        expBar = Sprites[3];
        maxExpBar = Sprites[4];
        level = Labels[1];
        wujiangName = Labels[2];
        killNum = Labels[3];
        killsAt = killNum.Object.LocalPosition;
        addNum = Labels[4];
        addNumObj = Objects[0];
        canKillLevelUpObj = Objects[1];
        levelUp = Objects[2];
    }

    protected override void VelkDoBindValue(VelkBattleEndWuJiang? val)
    {
        // A cell may be bound again while its animations run, and they would go on writing the
        // former general's numbers into it.
        StopAll();
        Object.ActiveSelf = val != null;
        if (val == null)
            return;
        VelkBattleEndWujiangProp.ShowHead(val, logo, spHeadFrame, wujiangName);
        level.Text = VelkStarHelper.VelkLevelFormat(val.oldLevel);
        levelUp.ActiveSelf = false;
        canKillLevelUpObj.ActiveSelf = false;
        ShowExperience(val);
        // A negative addNum hides the gain, centres the total and makes VelkPlayFx do nothing;
        // zero still keeps the label's place.
        addNumObj.ActiveSelf = val.addNum >= 0;
        (killNum.Pivot, killNum.Object.LocalPosition) = addNumObj.ActiveSelf
            ? (Pivot.Left, killsAt)
            : (Pivot.Center, killsAt with { X = 0 });
        Field<Sprite>("kills").Object.ActiveSelf = val.killNum > 0;
        ShowKills(0);
    }

    private void ShowExperience(VelkBattleEndWuJiang row)
    {
        bool highest = row.oldLevel == Session.VelkSysInfo.maxWuJiangLevel;
        bool gains = row.expAdd > 0 && !highest;
        expBar.Object.ActiveSelf = gains || highest;
        maxExpBar.Object.ActiveSelf = gains || highest;
        expBar.FillAmount = highest ? 1 : row.oldExpRate;
        if (gains)
            Start(expMoving(row));
    }

    private IEnumerator expMoving(VelkBattleEndWuJiang row)
    {
        // In lengths of the bar.
        float gain = row.newLevel - row.oldLevel + row.newExpRate - row.oldExpRate;
        for (int frame = 1; frame <= BarFrames; frame++)
        {
            // From level 10 at 0.5 to level 12 at 0.25 the gain is 1.75 lengths, so frame 4 gives
            // (0.5 + 0.7) % 1 = 0.2: the remainder starts the bar afresh at each level. The last
            // frame takes newExpRate itself, free of rounding.
            expBar.FillAmount = frame == BarFrames ? row.newExpRate : (row.oldExpRate + gain * frame / BarFrames) % 1;
            yield return null;
        }
        level.Text = VelkStarHelper.VelkLevelFormat(row.newLevel);
        levelUp.ActiveSelf = row.newLevel > row.oldLevel;
    }

    public void VelkPlayFx()
    {
        if (val.addNum >= 0)
            Start(killAdd(), nameof(killAdd));
    }

    public void VelkStopFx()
    {
        // Stopping by the name given in VelkPlayFx leaves the experience bar running.
        Stop(nameof(killAdd));
        ShowKills(1);
    }

    private IEnumerator killAdd()
    {
        yield return Wait.Seconds(KillDelay);
        for (var count = Utils.TimeLerp01(KillSeconds, true, ShowKills, force01: true); count.MoveNext(); )
            yield return null;
        canKillLevelUpObj.ActiveSelf = HasEarnedKillRank(val.killNum, val.killLevel);
    }

    private void ShowKills(float part) => ShowKills(killNum, addNum, val.killNum, val.addNum, part);

    /// <param name="part">How many of this fight's kills have been counted, 0 to 1.</param>
    internal static void ShowKills(Label killNum, Label addNum, int total, int ofThisFight, float part)
    {
        int added = Math.Max(0, ofThisFight);
        // With a total of 50, 8 of them from this fight, a part of 0.5 counts 4: the total reads
        // 46 and the gain 4.
        int counted = (int)(added * part);
        // In a told battle others may have fought in his place.
        killNum.Text = total > 0 ? Local("battleend_killNum", total - added + counted) : "";
        addNum.Text = counted > 0 ? Local("battleend_addNum", counted) : "";
    }

    public static bool HasEarnedKillRank(int kills, int rank)
    {
        var rules = Session.VelkSysInfo;
        bool open = Features.Kills.IsOpen;
        // The rank is compared first, so the table is never asked for a rank above maxKillLevel.
        return open && rank < rules.maxKillLevel && kills >= WuJiangKillTbl.getNeedCount(rank + 1);
    }
}
