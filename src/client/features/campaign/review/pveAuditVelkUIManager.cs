/*
 * Shows the campaign as two panels in one window, of which ShowPanel has one open at a time: the
 * chapters, or the stages of a chosen chapter. A click on an open chapter goes through
 * LoadXiaoGuanDetail, which waits for the detail, stores it in pveInfo and fills the stage panel.
 * Whether pveXiaoGuanPanel is active is the state that Redraw, a reload and the back button go by.
 * VelkInitOther has to run before any of this, as it looks up the controls.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The campaign while a store reviews the game: a list of chapters, and a list of the chosen one's stages.</summary>
public sealed class pveAuditVelkUIManager : CampaignScreen
{
    /// <summary>
    /// The boxes stand at 10, 20 and 30 stars, so the last one needs AllStars.
    /// </summary>
    private const int StarsOfBox = 10,
        AllStars = 30;
    private const string Chapters = "window/pve_panel",
        Stages = "window/xiaoguan_panel";

    /// <summary>
    /// Separate from the statics of the same names in pveVelkUIManager, so moving in one window
    /// doesn't move the other.
    /// </summary>
    public static int currentDaGuan,
        currentXiaoGuan;

    private SceneObject pveXiaoGuanPanel = null!,
        downSpr = null!;
    private Label daguanName = null!,
        daguanIndexL = null!,
        daguanTips = null!,
        daguanStar1 = null!,
        daguanStar2 = null!;
    private Picture daguanTexture = null!;
    private VelkPVEDaGuanListAudit daguanList = null!;
    private VelkPveXiaoGuanListAudit xiaoguanList = null!;
    private VelkPVEStarRewardAuditProp[] starRewardProps = [];

    public override string VelkgroupName => "pveAudit";

    protected override WindowCall DetailOf(VelkXiaoGuan stage) =>
        pvexiaoguandetailAuditVelkUIManager.With(stage, Session.BattleFormation);

    protected override int Chapter
    {
        get => currentDaGuan;
        set => currentDaGuan = value;
    }

    protected override int Stage
    {
        get => currentXiaoGuan;
        set => currentXiaoGuan = value;
    }

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = resetTopWindow = true;
        string background = ResourceManager.instance.LoadConfig().Text("pveBrgAudit", "");
        var texturePanel = Child<SceneObject>("window/texture_panel");
        mainAuditVelkUIManager.SetMainUITexture(texturePanel, background, -1);
        pveXiaoGuanPanel = Child<SceneObject>(Stages);
        downSpr = Child<SceneObject>($"{Chapters}/down/down_sp");
        daguanName = Child<Label>($"{Stages}/daGuan/text_lbl");
        daguanIndexL = Child<Label>($"{Stages}/daGuan/text/text_lbl");
        daguanTips = Child<Label>($"{Chapters}/tips/tips_lbl");
        daguanStar1 = Child<Label>($"{Stages}/down/text_lbl");
        daguanStar2 = Child<Label>($"{Stages}/daGuan/star/text_lbl");
        daguanTexture = Child<Picture>($"{Stages}/daGuan/pic_sp");
        daguanList = Child<SceneObject>($"{Chapters}/daguan_ScrollView/ScrollRect").Add<VelkPVEDaGuanListAudit>();
        daguanList.OnDetailVelkClick = OnDaGuanDetailVelkClick;
        xiaoguanList = Child<SceneObject>($"{Stages}/xiaoguan_ScrollView/ScrollRect").Add<VelkPveXiaoGuanListAudit>();
        xiaoguanList.OnDetailVelkClick = OnXiaoGuanVelkClick;
        // The order counts: LoadDaguanInfo works out a box's stars from its index, and
        // OnStarBoxVelkClick works back from the stars to the index.
        starRewardProps =
        [
            .. Enumerable
                .Range(1, 3)
                .Select(n => Child<SceneObject>($"{Stages}/down/baoxiang{n}/xiang{n}Btn").Add<VelkPVEStarRewardAuditProp>()),
        ];
        // ShowPanel touches both panels and the tips label, so it can't be called before they have
        // been looked up.
        ShowPanel(stages: false);
    }

    public override void VelkCheckAssets(VelkInitPVEResp resp, List<string> assets) =>
        VelkAddAsset(assets, [VelkPVEDaGuanListAudit.Cell, VelkPveXiaoGuanListAudit.Cell]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        Remember(pars);
        LoadState(() =>
        {
            VelkLoadValue(pveInfo);
            onFinished();
        });
    }

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        TopBar.BindUpdateOther(Redraw);
        Redraw();
    }

    /// <summary>
    /// Undoes the binding made in VelkDoEnable, with the same method, so that the top bar doesn't
    /// go on redrawing an inactive window.
    /// </summary>
    public override void VelkDeActive() => TopBar.UnbindUpdateOther(Redraw);

    public override void VelkAfterReloadValue() =>
        LoadState(() =>
        {
            VelkLoadValue(pveInfo);
            // The chapter list is refilled in any case, but the detail is asked for again only if
            // the stages are open.
            if (pveXiaoGuanPanel.ActiveSelf)
                LoadXiaoGuanDetail(currentDaGuan);
        });

    public override void VelkDoShow3D() => VelkMainSceneLoader.instance.ShowScene(false);

    public void VelkLoadValue(VelkInitPVEResp resp) => daguanList.UpdateList(resp.daguans, 0, false);

    private void Redraw()
    {
        daguanList.VelkRefresh();
        // With the chapters in front there is no stage panel to refresh, and Shown isn't touched.
        if (!pveXiaoGuanPanel.ActiveSelf)
            return;
        LoadDaguanInfo(Shown);
        xiaoguanList.VelkRefresh();
    }

    private void ShowPanel(bool stages)
    {
        pveXiaoGuanPanel.ActiveSelf = stages;
        // The chapter list and downSpr go together and are the opposite of the stage panel.
        daguanList.Object.ActiveSelf = downSpr.ActiveSelf = !stages;
        daguanTips.Text = stages ? " " : Local("daguanTips");
    }

    public void OnDaGuanDetailVelkClick(VelkDaGuanIndex entry)
    {
        // The arrows come through here too, by way of Turn, so moving on to a locked chapter gives
        // the hint and leaves the current one in place.
        if (entry.locked)
            Hint(Local("pveAudit_chapterLocked"));
        else
            LoadXiaoGuanDetail(entry.id);
    }

    public void LoadXiaoGuanDetail(int daguanID) =>
        Session.VelkLoadPVEDaGuanDetail(
            daguanID,
            detail =>
            {
                // Runs when the detail has come; until then the chapter list stays in front.
                ShowPanel(stages: true);
                pveInfo.currentDaGuan = detail;
                // LoadDaguanInfo takes the stars from the detail but the name, caption and picture
                // from currentDaGuan, so this must be set first.
                currentDaGuan = detail.info!.id;
                LoadDaguanInfo(detail);
                xiaoguanList.UpdateList(detail.xiaoGuans, 0, false);
            },
            null
        );

    public void LoadDaguanInfo(VelkDaGuanDetail detail)
    {
        daguanName.Text = CampaignTables.Chapter(currentDaGuan, "name");
        daguanIndexL.Text = CampaignTables.Caption(currentDaGuan);
        daguanStar1.Text = daguanStar2.Text = $"{detail.info!.star}/{AllStars}";
        daguanTexture.Name = CampaignTables.Chapter(currentDaGuan, "texture");
        foreach (var (index, box) in starRewardProps.Index())
        {
            // Index 0 asks for the box at 10 stars and index 2 for the one at 30. A chapter
            // without such a box hides the control instead of leaving old content in it.
            var content = FindBox(StarsOfBox * (index + 1));
            box.Object.ActiveSelf = content != null;
            if (content != null)
                box.BindValue(content.star, BoxState(index), OnStarBoxVelkClick, index);
        }
    }

    public void OnleftbtnBtnVelkClick(SceneObject sender) => VelkMoveLeft();

    public void OnrightbtnBtnVelkClick(SceneObject sender) => VelkMoveRight();

    public void VelkMoveLeft() => Turn(-1);

    public void VelkMoveRight() => Turn(1);

    private void Turn(int step)
    {
        // Steps from the chapter that is shown. An id that isn't found, as before the first
        // chapter, does nothing.
        if (pveInfo.FindDaGuanIndex(Shown.info!.id + step) is { } entry)
            OnDaGuanDetailVelkClick(entry);
    }

    public void OnbackBtnVelkClick(SceneObject sender)
    {
        // Back has two steps: from the stages to the chapters, and from there out of the window.
        if (pveXiaoGuanPanel.ActiveSelf)
            ShowPanel(stages: false);
        else
            VelkReturnBack(Object, null);
    }

    public void OnStarBoxVelkClick(int star, int status)
    {
        // The state is read afresh instead of trusting the status bound to the click. The index
        // comes from the stars: 20 / 10 - 1 gives 1, the second box. This needs star to be a
        // multiple of StarsOfBox, from 10 upwards.
        switch (BoxState(star / StarsOfBox - 1))
        {
            case RewardState.Ready:
                ClaimBox(star, Redraw);
                break;
            case RewardState.Unearned:
                Hint(Local("pveAudit_starsMissing", star));
                break;
            case RewardState.Claimed:
                Hint(Local("pveAudit_claimed"));
                break;
        }
    }

    protected override void Advance()
    {
        // The stage moves on only at the front and stops at the last one; the chapter number isn't
        // touched here.
        if (IsAtFront && currentXiaoGuan != CampaignTables.NormalStages)
            currentXiaoGuan++;
    }
}
