/*
 * Shows what the chapter on display has to give: its star boxes, the reward of its group of
 * chapters, and a bubble at the next stage that unlocks something. InitRewards must run first, as
 * it fills the arrays of boxes and the row of reward cells. VelkLoadDaGuanDetail then calls
 * ShowChapterReward and ShowStars, and VelkLoadValue ends with VelkLoadNextRewardInfo. The reward
 * button, its effect and the reward window share rewardResps, which ShowChapterReward fetches anew
 * for the current chapter.
 */
using System.Numerics;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.CampaignTables;

namespace Banners.Client;

// What a chapter promises: its star boxes, the prize of its group, and what its next stages open.
public sealed partial class pveVelkUIManager
{
    private const int StarsOfStage = 3,
        GroupSize = 3,
        LastBubbleStage = 158;

    /// <summary>
    /// Parsed reward ids by chapter, shared by all windows of this class. A chapter without ids
    /// isn't entered, so its table cell is read again at the next call.
    /// </summary>
    public static readonly Dictionary<int, int[]> chapterRewardIdDic = [];

    public Label starsEarned = null!,
        starsPossible = null!,
        nextText = null!,
        nextWhen = null!;
    public Slider starBar = null!;
    public SceneObject normalBoxPanel = null!,
        eliteBoxPanel = null!,
        rewardBtn = null!,
        nextContent = null!,
        nextPanel = null!,
        nextArrow = null!,
        nextRewards = null!;
    public Sprite rewardIcon = null!;
    public UI3DFX rewardFx = null!;
    public SceneObject rewardHint = null!;

    private List<VelkPveChapterRewardResp>? rewardResps;
    private VelkPVEStarRewardProp[] normalBoxes = [],
        eliteBoxes = [];
    private RewardRow nextCells = null!;

    private void InitRewards()
    {
        normalBoxes = AddToChildren<VelkPVEStarRewardProp>(normalBoxPanel);
        eliteBoxes = AddToChildren<VelkPVEStarRewardProp>(eliteBoxPanel);
        nextCells = new(nextRewards.Children);
    }

    // ---- star boxes ----

    private void ShowStars(int earned)
    {
        int possible = StarsOfStage * (IsElite ? EliteStages : NormalStages);
        starsEarned.Text = $"{earned}";
        starsPossible.Text = $"/{possible}";
        // The cast comes before the division; whole numbers would give 0 until the last star is
        // earned.
        VelkBindProgress((float)earned / possible);
        normalBoxPanel.ActiveSelf = !IsElite;
        eliteBoxPanel.ActiveSelf = IsElite;
        var boxes = IsElite ? eliteBoxes : normalBoxes;
        foreach (var (index, box) in boxes.Index())
        {
            // The boxes split the stars evenly: if 30 are possible and there are three boxes, they
            // stand at 10, 20 and 30. A box for which FindBox has nothing isn't bound again.
            int star = possible / boxes.Length * (index + 1);
            if (FindBox(star) is { } content)
                box.BindValue(content.rewardItems, star, BoxState(index), OnStarBoxVelkClick, index);
        }
    }

    public void VelkBindProgress(float share) => starBar.Value = share;

    public void OnStarBoxVelkClick(int star, int status)
    {
        if (Shown.info!.boxStatusList.Contains(RewardState.Ready))
            ClaimBox(
                star,
                () =>
                {
                    VelkLoadDaGuanDetail(Shown);
                    daguanList.VelkUpdateValue(daguanList.VelkCheckedValue);
                }
            );
    }

    // ---- the reward of three chapters ----

    public int[]? VelkGetRewardId
    {
        get
        {
            if (chapterRewardIdDic.TryGetValue(currentDaGuan, out int[]? known))
                return known;
            // A cell of "4,5,6" becomes the numbers 4, 5 and 6 and is remembered. An empty cell
            // gives null, and a part that isn't a number throws.
            string cell = CampaignTables.Chapter(currentDaGuan, "chapterRewardIds");
            return cell == "" ? null : chapterRewardIdDic[currentDaGuan] = [.. cell.Split(',').Select(int.Parse)];
        }
    }

    /// <summary>
    /// Elite chapters, a missing list and one with fewer than three rows all fail here. The code
    /// that reads rewardResps at GroupSize - 1 relies on this test having passed.
    /// </summary>
    private bool HasChapterReward => !IsElite && rewardResps is { Count: >= GroupSize };

    /// <summary>A chapter begins with a look at what it promises, and ends with it.</summary>
    public bool VelkCheckCurDaGuanReward =>
        HasChapterReward
        && (
            !Shown.xiaoGuans.Exists(stage => stage.pass)
            || Shown.xiaoGuans.TrueForAll(stage => stage.pass) && rewardResps!.Exists(row => row.status == RewardState.Ready)
        );

    private void ShowChapterReward()
    {
        // Must come before the rest, because HasChapterReward judges the list that is set here.
        rewardResps = Session.VelkGetPveChapterRewardResps(VelkGetRewardId);
        rewardBtn.ActiveSelf = HasChapterReward;
        if (HasChapterReward)
            rewardIcon.Name = rewardResps![GroupSize - 1].smallIcon;
        VelkPlayChapterRewardBtnFx();
    }

    public void VelkPlayChapterRewardBtnFx()
    {
        // Effect and hint go off together once the whole group is claimed. Until then the effect
        // plays, but the hint appears only while some row is ready.
        if (!HasChapterReward || rewardResps!.TrueForAll(row => row.status == RewardState.Claimed))
        {
            rewardFx.Stop();
            rewardHint.ActiveSelf = false;
            return;
        }
        rewardHint.ActiveSelf = rewardResps.Exists(row => row.status == RewardState.Ready);
        string effect = rewardResps[GroupSize - 1].specialEffect;
        // A different effect is stopped before the new one starts; one that stays the same isn't
        // stopped first.
        if (rewardFx.fxName != effect)
            rewardFx.Stop();
        rewardFx.Play(effect, null);
    }

    public void OnPassRewardBtnVelkClick(SceneObject sender)
    {
        if (HasChapterReward)
            VelkShowWindow(Object, PveChapterRewardVelkUIManager.With(rewardResps), false, null);
    }

    // ---- what opens next ----

    public void VelkLoadNextRewardInfo(VelkInitPVEResp resp)
    {
        bool isFront = Session.CurrentLevelId <= LastBubbleStage && currentDaGuan == resp.currentDaGuanIndex;
        // Find takes the first match in list order: with the player at stage 4 and unlock texts at
        // 2, 6 and 9, the bubble goes to 6. Outside the front chapter isFront is false, so nothing
        // matches and the bubble is hidden. The last stage is left out by the strict comparison
        // with NormalStages.
        var stage = Shown.xiaoGuans.Find(stage =>
            isFront
            && stage.id >= resp.currentXiaoGuanIndex
            && stage.id < NormalStages
            && CampaignTables.Stage(stage, "unlock") != ""
        );
        nextContent.ActiveSelf = stage != null;
        if (stage == null)
            return;
        List<VelkRewardItem> rewards = [];
        VelkAddRewardItem(rewards, stage, "reward1", "reward1Count");
        VelkAddRewardItem(rewards, stage, "reward2", "reward2Count");
        nextCells.Show(rewards, resize: true);
        nextText.Text = CampaignTables.Stage(stage, "unlock");
        // Some features come with a level, whatever has been won: he may have had it for long.
        var feature = Features.Of(CampaignTables.Stage(stage, "feature"));
        // The order of the arms matters: an open feature is announced as open even if its Stage is
        // 0. A null feature fails both patterns and reads as coming up.
        nextWhen.Text =
            feature is { IsOpen: true } ? Local("pve_openAlready")
            : feature is { Stage: 0 } ? feature.Value.Demand
            : Local("pve_comingUp");
        nextContent.LocalPosition = Place(stage);
        PointBubble(StageNumber(stage, "direction"));
        nextContent.Jump();
    }

    private static void VelkAddRewardItem(List<VelkRewardItem> rewards, VelkXiaoGuan stage, string itemColumn, string countColumn)
    {
        // An empty item cell adds no reward, and its count column isn't read at all.
        if (CampaignTables.Stage(stage, itemColumn) is { Length: > 0 } item)
            rewards.Add(new() { itemName = item, count = StageNumber(stage, countColumn) });
    }

    /// <summary>
    /// Panel and arrow lie on opposite sides: direction 1 puts the panel up at 130 and the arrow
    /// down at -74, turned by 90. Any number but 1, 2 or 3 takes the last arm.
    /// </summary>
    private void PointBubble(int direction)
    {
        (Vector2 Panel, Vector2 Arrow, float Turn) side = direction switch
        {
            1 => (new(102, 130), new(0, -74), 90),
            2 => (new(285, 35), new(-104, 0), 0),
            3 => (new(165, -92), new(0, 74), -90),
            _ => (new(-13, 35), new(104, 0), 180),
        };
        nextPanel.LocalPosition = new(side.Panel, 0);
        nextArrow.LocalPosition = new(side.Arrow, 0);
        nextArrow.LocalAngles = new(0, 0, side.Turn);
    }
}
