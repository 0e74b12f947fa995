/*
 * Shows three chapter rewards with a progress bar and a large view of the last prize, and claims
 * those that are ready. VelkDoInitShow takes the list and VelkLoadValue paints the window from it.
 * A click on a cell comes back to VelkOnRewardBoxClick, which sends the request and, on success,
 * marks the row as claimed and repaints the cells. The list needs at least three rows, and the
 * first also carries the texts and picture for the whole window.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The rewards of three chapters, of which the last is a general.</summary>
public sealed class PveChapterRewardVelkUIManager : UIManager
{
    private Label desTitle = null!,
        jiangliName = null!,
        rewardDes = null!;
    private Sprite progressSprite = null!;
    private Picture wujiangTexture = null!;
    private VelkPayGiftItemRewardProp bigRewardProp = null!;
    private PveChapterRewardProp[] rewardProps = [];
    private List<VelkPveChapterRewardResp> myResps = [];

    /// <summary>
    /// Made at the first claim and then kept, so that Expect and Show work on the same object.
    /// </summary>
    private Takings Takings => field ??= new(Object);

    public override string VelkgroupName => "PveChapterReward";

    public override void VelkInitOther()
    {
        ShowWindowAni = ShowShadow = true;
        desTitle = Labels[0];
        jiangliName = Labels[1];
        rewardDes = Labels[2];
        progressSprite = Sprites[0];
        wujiangTexture = Textures[0];
        rewardProps = CellsAt<PveChapterRewardProp>(0, 3);
        bigRewardProp = Objects[3].Add<VelkPayGiftItemRewardProp>();
    }

    public static WindowCall With(List<VelkPveChapterRewardResp>? rewards) => new("ui_win_pveChapterReward", [rewards]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        myResps = (List<VelkPveChapterRewardResp>)pars[0]!;
        VelkLoadValue();
        onFinished();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    public void VelkLoadValue()
    {
        VelkBindChapterReward();
        // Ready and claimed rows both count, so two earned of three fill 2/3 of the bar and a
        // claim does not move it. Without the cast the division would be in whole numbers and give
        // 0.
        progressSprite.FillAmount = (float)myResps.Count(row => row.status != RewardState.Unearned) / myResps.Count;
        var prize = myResps[2].rewardItems[0];
        var offered = myResps[2].status == RewardState.Claimed ? prize : Recruiting.AsOffered([prize])[0];
        bigRewardProp.VelkBindValue(offered, VelkPayGiftItemRewardProp.NormalSize);
        // Equal means the prize is shown unchanged and the row's own title fits. If AsOffered gave
        // something else in its place, the title is the souls text with desc2.
        desTitle.Text = offered == prize ? myResps[0].desc1 : Local("pveChapterReward_souls", myResps[0].desc2);
        jiangliName.Text = myResps[0].desc2;
        rewardDes.Text = myResps[0].desc3;
        wujiangTexture.Name = myResps[0].bigIcon;
        wujiangTexture.UseNormalSize();
    }

    public void VelkBindChapterReward()
    {
        foreach (var (cell, row) in rewardProps.Zip(myResps))
            cell.VelkBindValue(row, VelkOnRewardBoxClick);
    }

    public void VelkOnRewardBoxClick(VelkPveChapterRewardResp row)
    {
        // Cells pass on clicks in whatever state they are, so unearned and claimed rows are turned
        // away here, before a request is sent.
        if (row.status != RewardState.Ready)
            return;
        Takings.Expect();
        Session.VelkGetPvePassReward(
            row.daGuan,
            reply =>
            {
                if (!reply.success)
                    return;
                Takings.Show(reply.rewardItems);
                // The row is the same object that myResps holds, so the status has to change
                // before the repaint below, which then shows the cell as claimed and stops its
                // effect.
                row.status = RewardState.Claimed;
                VelkBindChapterReward();
                TopBar.UpdateValue();
            },
            null
        );
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    public void OnSureBtnVelkClick(SceneObject sender) =>
        VelkReturnBack(Object, static () => WithCurrent<pveVelkUIManager>(map => map.TurnToFront()));
}

/// <summary>One chapter's reward. A cell with a frame shows the thing and tells of it; one without shows the row's own picture.</summary>
public sealed class PveChapterRewardProp : VelkItemBase
{
    private Label passTitle = null!;
    private Label? count;
    private Sprite icon = null!;
    private Sprite? frame;
    private UI3DFX fx = null!;
    private SceneObject? canRewardObj;
    private SceneObject rewardedObj = null!;
    private Action<VelkPveChapterRewardResp>? clickAction;
    private VelkPveChapterRewardResp myVal = new();

    protected override void Wake()
    {
        passTitle = Labels[0];
        // Parts fetched with Find may be missing from a cell's layout; their fields are nullable
        // and each use allows for that.
        count = Labels.Find(3);
        icon = Sprites[0];
        frame = Sprites.Find(1);
        fx = Effects[0];
        rewardedObj = Objects[0];
        canRewardObj = Objects.Find(1);
        Clicks[0].onClick = DoClick;
    }

    public void VelkBindValue(VelkPveChapterRewardResp row, Action<VelkPveChapterRewardResp> clickAction)
    {
        myVal = row;
        this.clickAction = clickAction;
        // The cell shows just the first item, so the row must have at least one.
        var first = row.rewardItems[0];
        itemName = first.itemName;
        isNull = frame == null;
        passTitle.Text = Local("pveChapterReward_rewardDes", row.daGuan);
        count?.Text = $"{first.count}";
        if (frame == null)
            VelkAtlasHelper.VelkBindSprite(icon, "atlas_pve", row.smallIcon, normalSize: true);
        else
            new ItemFace(icon, frame, Soul: Objects.Find(2)).Show(itemName);
        canRewardObj?.ActiveSelf = row.status == RewardState.Ready;
        rewardedObj.ActiveSelf = row.status == RewardState.Claimed;
        if (row.status == RewardState.Ready)
            fx.Play(row.specialEffect, null);
        else
            fx.Stop();
    }

    public void DoClick(SceneObject sender) => clickAction?.Invoke(myVal);
}
