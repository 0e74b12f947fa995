/*
 * Paints one reward cell for passing a stage and offers it for claiming. Wake caches the cell's
 * parts by index, VelkBindValue fills them for one reward and difficulty, and DoClick hands the
 * bound reward to the caller's action. The cell keeps no claim state: received and ready are
 * worked out from the session at each bind, so it has to be bound again after a claim.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The reward for passing a certain stage, on the cell "ui_item_passreward". They are claimed in their order.</summary>
public sealed class VelkPassRewardProp : CachedBehaviour, IPressed
{
    private const int StarSize = 11;

    private Sprite frame = null!,
        icon = null!;
    private Label desc = null!;
    private SceneObject starRoot = null!,
        receivedObj = null!;
    private RewardRow items = null!;
    private HeldPanel detailPanel = null!;
    private OnClickWrapper clickWrapper = null!;
    private UI3DFX fx = null!;
    private Action<VelkPassReward>? clickAction;
    private VelkPassReward myVal = new();

    protected override void Wake()
    {
        frame = Sprites[0];
        icon = Sprites[1];
        desc = Labels[0];
        items = new([Objects[0], Objects[1], Objects[2], Objects[3]]);
        starRoot = Objects[4];
        receivedObj = Objects[5];
        detailPanel = new(Panels[0]);
        clickWrapper = Clicks[0];
        fx = Effects[0];
    }

    public void VelkBindValue(VelkPassReward reward, Action<VelkPassReward> clickAction, int difficulty, int currentLevelId)
    {
        this.clickAction = clickAction;
        // Must be set before ShowFace, which reads the level id from this field.
        myVal = reward;
        ShowFace(difficulty);
        desc.Text = VelkPassRewardTbl.VelkgetDesc(reward.levelId);
        items.Show(reward.rewardItems, resize: false);
        var (next, allReceived) = Progress(difficulty);
        // Claims go in order, so a level below the next one counts as received. With next at 20,
        // level 10 shows as received, 20 is ready once the player has reached it, and 30 waits.
        receivedObj.ActiveSelf = reward.levelId < next;
        bool isReady = !allReceived && reward.levelId == next && currentLevelId >= next;
        // DoClick does not test readiness itself; taking the handler away is what keeps a cell
        // that is not ready from claiming.
        clickWrapper.onClick = isReady ? DoClick : null;
        if (isReady)
            fx.Play();
        else
            fx.Stop();
    }

    private void ShowFace(int difficulty)
    {
        starRoot.ActiveSelf = difficulty == CampaignTables.Normal;
        if (difficulty != CampaignTables.Normal)
        {
            VelkAtlasHelper.VelkBindSprite(icon, "atlas_item_1", "ui_item_box3");
            return;
        }
        VelkAtlasHelper.VelkBindSprite(icon, "atlas_head", "ui_head_npc132");
        VelkStarHelper.VelkBindItemFrame(frame, VelkPassRewardTbl.VelkgetColor(myVal.levelId), false);
        int stars = VelkPassRewardTbl.VelkgetStar(myVal.levelId);
        VelkStarHelper.VelkShowStar(
            starRoot,
            stars,
            frame.Depth + 1,
            default,
            new(10, 0, 0),
            StarSize,
            center: true,
            smallstar: true
        );
    }

    /// <summary>
    /// A difficulty that is neither Normal nor Hard gets the hell values.
    /// </summary>
    private static (int Next, bool AllReceived) Progress(int difficulty)
    {
        var session = Session;
        return difficulty switch
        {
            CampaignTables.Normal => (session.VelkNextPassRewardLevelId, session.VelkSysInfo.PassRewardAllReceived),
            CampaignTables.Hard => (session.VelkNextHardPassRewardLevelId, session.VelkSysInfo.PassHardRewardAllReceived),
            _ => (session.VelkNextHellPassRewardLevelId, session.VelkSysInfo.PassHellRewardAllReceived),
        };
    }

    public void DoClick(SceneObject sender) => clickAction?.Invoke(myVal);

    public void OnPress(bool isDown) => detailPanel.Show(isDown);
}
