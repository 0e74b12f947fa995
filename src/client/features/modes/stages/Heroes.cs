/*
 * Leads the player from the warlords' cards through a chapter's list of stages to the detail of
 * one stage, and from there to a fight or a sweep. The screen binds its cards from one session
 * answer and opens an unlocked chapter as a window, passing the chapter along; a locked one gets a
 * preview instead. Attempts are counted on the chapter, so its stages draw on the same number,
 * while stars belong to the single stage. Each window hands the next a callback that redraws it,
 * which keeps the counts current after a change below.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Four warlords, each before his city.</summary>
public sealed class qunxiongVelkUIManager : ChapterScreen
{
    /// <summary>
    /// Object slots 0 to 3 are the cards, which is why the panels in VelkInitOther start at 4. A
    /// change here moves those positions and needs a matching click handler.
    /// </summary>
    private const int Slots = 4;

    private VelkQunXiongDaGuanProp[] daGuanProps = [];
    private VelkQunXiongInitPB myInitPB = new();

    public override string VelkgroupName => "QunXiong";
    protected override VelkEHuoDongType? Tab => VelkEHuoDongType.QunXiong;
    protected override VelkERuleType Rules => VelkERuleType.QunXiong;
    protected override VelkERuleDialogType Help => VelkERuleDialogType.QunXiong;
    protected override string ModeKey => "qunxiong";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        daGuanProps = CellsAt<VelkQunXiongDaGuanProp>(0, Slots);
        rulePanel = Objects[4];
        itemList = Objects[5].Add<VelkDropItemList>();
        recommendWuJiangView = Objects[6].Add<VelkRecommendWuJiangView>();
        desp = Labels[0];
    }

    protected override void VelkLoadDaguans()
    {
        // The loop below uses myInitPB as it stands when this call returns, so the callback has to
        // have run by then for the cards to show the new answer.
        Session.VelkLoadQunXiongInfo(heroes => myInitPB = heroes);
        foreach (var (slot, card) in daGuanProps.Index())
        {
            // A card without a chapter is hidden and not bound, which keeps the index in range.
            // With 3 chapters, slots 0 to 2 show and slot 3 is hidden; a fifth chapter would have
            // no card.
            card.Object.ActiveSelf = slot < myInitPB.daGuans.Count;
            if (card.Object.ActiveSelf)
                card.VelkBindValue(myInitPB.daGuans[slot].info);
        }
    }

    public void OnDaGuanVelkClick(VelkQunXiongDaGuanAll chapter)
    {
        if (!chapter.info.islocked)
        {
            VelkShowWindow(Object, qunxiongxiaoguanVelkUIManager.With(chapter), true, null);
            return;
        }
        // The opening level is that of the chapter's first stage, and the drops of its stages are
        // joined into one sequence. A chapter without stages passes null as the level instead of
        // throwing here.
        Preview(
            $"place_warlord_{chapter.info.id}",
            VelkQunXiongTbl.Chapter(chapter.info.id, "title"),
            VelkQunXiongTbl.Chapter(chapter.info.id, "desp"),
            Local("UnLockLevel", chapter.xiaoguans.FirstOrDefault()?.unlockLevel),
            chapter.xiaoguans.SelectMany(stage => stage.dropItems)
        );
    }

    /// <summary>
    /// The four handlers index the chapters without a check. They rely on VelkLoadDaguans having
    /// hidden each card whose slot has no chapter, since a hidden card can't be clicked.
    /// </summary>
    public void OnDaGuan0VelkClick(SceneObject sender) => OnDaGuanVelkClick(myInitPB.daGuans[0]);

    public void OnDaGuan1VelkClick(SceneObject sender) => OnDaGuanVelkClick(myInitPB.daGuans[1]);

    public void OnDaGuan2VelkClick(SceneObject sender) => OnDaGuanVelkClick(myInitPB.daGuans[2]);

    public void OnDaGuan3VelkClick(SceneObject sender) => OnDaGuanVelkClick(myInitPB.daGuans[3]);

    /// <summary>Where the guide points.</summary>
    public SceneObject? VelkCheckGuanQiaObj() =>
        daGuanProps.ElementAtOrDefault(myInitPB.daGuans.FindIndex(chapter => !chapter.info.islocked))?.Object;
}

public sealed class VelkQunXiongDaGuanProp : CachedBehaviour
{
    private Sprite daguanDi = null!,
        background = null!;
    private Label desp1 = null!,
        desp2 = null!;
    private UI3DFX fx = null!;

    protected override void Wake()
    {
        daguanDi = Sprites[0];
        background = Sprites[1];
        desp1 = Labels[0];
        desp2 = Labels[1];
        fx = Effects[0];
    }

    /// <summary>
    /// Runs again on each redraw of the screen, so both states set the tint, the picture and the
    /// effect; a card that has just been unlocked must lose its locked look.
    /// </summary>
    public void VelkBindValue(VelkQunXiongDaGuanInfo info)
    {
        Field<Label>("title").Text = VelkQunXiongTbl.Chapter(info.id, "title");
        Field<Label>("standing").Text = ChapterScreen.Standing(
            info.islocked,
            "qunxiong_locked",
            info.leaveCount,
            info.totalCount
        );
        desp1.Text = VelkQunXiongTbl.Chapter(info.id, "daguandesp1");
        desp2.Text = VelkQunXiongTbl.Chapter(info.id, "daguandesp2");
        background.Color = info.islocked ? ChapterScreen.LockedTint : Color.White;
        daguanDi.Name = VelkQunXiongTbl.Chapter(info.id, info.islocked ? "disableicon" : "icon");
        // The effect is started only if it isn't playing, because a redraw would otherwise start
        // it afresh on a card that was open already.
        if (info.islocked)
            fx.Stop();
        else if (!fx.IsPlaying)
            fx.Play();
    }
}

public sealed class qunxiongxiaoguanVelkUIManager : StageListWindow<VelkQunXiongDaGuanAll, VelkQunXiongXiaoGuanInfo>
{
    public override string VelkgroupName => "QunXiongXiaoGuan";
    protected override string Cell => VelkQunXiongXiaoGuanList.Cell;

    /// <summary>
    /// Passes this window's own VelkLoadValue as the callback, so that attempts used or stars won
    /// through the detail show up in the list behind it.
    /// </summary>
    protected override WindowCall DetailOf(VelkQunXiongXiaoGuanInfo stage) =>
        qunxiongxiaoguandetailVelkUIManager.With(daGuanInfo.info, stage, VelkLoadValue);

    public static WindowCall With(VelkQunXiongDaGuanAll chapter) => new("ui_win_qunxiongxiaoguan", [chapter]);

    protected override VelkListBase<VelkQunXiongXiaoGuanInfo> AddList(SceneObject holder) =>
        holder.Add<VelkQunXiongXiaoGuanList>();

    protected override int LevelOf(VelkQunXiongXiaoGuanInfo stage) => stage.unlockLevel;

    /// <summary>
    /// The attempts come from the chapter and not from a stage, so one number at the top holds for
    /// the whole list.
    /// </summary>
    public override void VelkLoadValue()
    {
        var info = daGuanInfo.info;
        ShowChapter(VelkQunXiongTbl.Chapter(info.id, "title"), info.leaveCount, info.totalCount, daGuanInfo.xiaoguans);
        Field<Label>("about").Text = VelkQunXiongTbl.Chapter(info.id, "desp");
        Field<Sprite>("view").Name = $"place_warlord_{info.id}";
    }

    /// <summary>
    /// Chapter and stage ids are both read from the stage, so the request names a matching pair
    /// whatever chapter the window holds.
    /// </summary>
    protected override BattleLaunch FightWith(VelkQunXiongXiaoGuanInfo stage, List<string> generals, List<string> wiseSkills) =>
        new StageFight<VelkStartQunXiongReq>(
            "startQunXiong",
            new()
            {
                daGuanId = stage.daguanId,
                xiaoGuanId = stage.id,
                wuJiangs = generals,
                wiseSkillIds = wiseSkills,
            }
        );
}

public sealed class VelkQunXiongXiaoGuanList : VelkListBase<VelkQunXiongXiaoGuanInfo>
{
    public const string Cell = "ui_item_qunxiong";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkQunXiongXiaoGuanProp);
}

public sealed class VelkQunXiongXiaoGuanProp : StageCard<VelkQunXiongXiaoGuanInfo>
{
    /// <summary>
    /// Goes to VelkShowStar twice, once as the x of a vector and once as a plain number, so that
    /// the two change together.
    /// </summary>
    private const int StarSize = 30;

    private SceneObject starRoot = null!;

    protected override void Wake()
    {
        base.Wake();
        starRoot = Objects[1];
    }

    protected override void VelkDoBindValue(VelkQunXiongXiaoGuanInfo stage)
    {
        // ShowRow gets a lookup that needs only a column name, with chapter and stage already
        // fixed, and returns whether the row is open.
        bool open = ShowRow(column => VelkQunXiongTbl.Stage(stage.daguanId, stage.id, column), stage.unlockLevel);
        // An open stage without a star reuses the label for the locked title. This has to follow
        // ShowRow, which deals with the row as a whole.
        if (open && stage.star < 1)
            lockedTitle.Text = Local("guanqiaStatus_unlock");
        // A locked stage is drawn with 0 stars whatever its record holds.
        VelkStarHelper.VelkShowStar(
            starRoot,
            open ? stage.star : 0,
            icon.Depth,
            default,
            new(StarSize, 0, 0),
            StarSize,
            true,
            false
        );
    }
}

public sealed class qunxiongxiaoguandetailVelkUIManager : SavedTeamDetail
{
    private VelkQunXiongDaGuanInfo daGuan = new();
    private VelkQunXiongXiaoGuanInfo xiaoGuan = new();
    private Button saodang = null!;
    private SceneObject star1 = null!,
        star2 = null!,
        star3 = null!;

    public override string VelkgroupName => "QunXiongXiaoGuanDetail";
    protected override (int Left, int Total) Attempts => (daGuan.leaveCount, daGuan.totalCount);

    public static WindowCall With(VelkQunXiongDaGuanInfo chapter, VelkQunXiongXiaoGuanInfo stage, Action onUpdate) =>
        new("ui_win_qunxiongxiaoguandetail", [chapter, stage, onUpdate]);

    /// <summary>
    /// Fills the fields that the base class declares but leaves to each window: the attempts label
    /// and the two buttons must be set before ShowTeam writes to them.
    /// </summary>
    public override void VelkInitOther()
    {
        base.VelkInitOther();
        leaveCount = Labels[3];
        saodang = Buttons[0];
        tiaozhan = Buttons[1].Object;
        zhenrong = Buttons[2].Object;
        star1 = Objects[6];
        star2 = Objects[7];
        star3 = Objects[8];
    }

    protected override void TakeStage(object?[] pars)
    {
        daGuan = (VelkQunXiongDaGuanInfo)pars[0]!;
        xiaoGuan = (VelkQunXiongXiaoGuanInfo)pars[1]!;
        onUpdate = pars[2] as Action;
        // The team isn't among the parameters, unlike in the other detail windows. It is looked up
        // by chapter id, so daGuan must be assigned first, and the stages of one chapter share a
        // team.
        formation = Session.Proposed(Session.VelkQunXiongFormation(daGuan.id));
    }

    public override void VelkLoadValue()
    {
        // The stars are thresholds: 2 lights the first two and leaves the third dark.
        star1.ActiveSelf = xiaoGuan.star >= 1;
        star2.ActiveSelf = xiaoGuan.star >= 2;
        star3.ActiveSelf = xiaoGuan.star >= 3;
        daguanName.Text = VelkQunXiongTbl.Stage(xiaoGuan.daguanId, xiaoGuan.id, "title");
        ShowPlace($"place_warlord_{daGuan.id}");
        itemList.Show(VelkDropItemList.Kinds(xiaoGuan.dropItems));
        ShowTeam(VelkWiseskillDesPanelOffset.Qunxiong);
        // The look shows whether a sweep is possible, which takes an attempt left in the chapter
        // and 3 stars. Being forced enabled, the button answers clicks in either look, so the
        // click handler has to check again.
        VelkButtonHelper.VelkSetButtonEnabledOrange(saodang, daGuan.leaveCount > 0 && xiaoGuan.star > 2, forceEnabled: true);
    }

    public void OnSaoDangVelkClick(SceneObject sender)
    {
        // The checks run from left to right and stop at the first that fails, so the later ones
        // aren't run. The order is attempts, stars, then what the sweep costs, and the window
        // opens only when all three pass.
        if (
            VelkCheckLeaveCount()
            && VelkCheckStatusHelper.VelkCheckThreeStar(xiaoGuan.star)
            && VelkCheckStatusHelper.VelkCheckSaodangling(VelkChangeValue, 1)
        )
            VelkShowWindow(sender, saodangVelkUIManager.With(xiaoGuan, VelkChangeValue, daGuan), true, null);
    }
}
