/*
 * Leads through the hengsao mode, from the choice between two fields to the stages of one and then
 * to a stage's detail and ranking. hengsaoVelkUIManager takes both chapters from the session and
 * hands the chosen object to hengsaoxiaoguanVelkUIManager, which passes its info, a stage and
 * VelkLoadValue on to the detail. The team that comes back is turned into a fight request by the
 * stage list, not by the detail. Texts and icons come from VelkHengSaoTbl, and several labels and
 * pictures are found by a name that ends in the chapter's id.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The two fields on which kills are counted; they are open on alternate days.</summary>
public sealed class hengsaoVelkUIManager : ChapterScreen
{
    /// <summary>
    /// VelkLoadDaguans replaces both records as a pair, so the click handlers read these fields at
    /// the moment of the click instead of keeping a record from before.
    /// </summary>
    private VelkHengSaoDaGuanAll changbanpo = new(),
        qixingguan = new();
    private Sprite changbanpoIcon = null!,
        changbanpoBack = null!,
        qixingguanIcon = null!,
        qixingguanBack = null!;
    private SceneObject changban = null!,
        qixing = null!,
        activityObj = null!;

    public override string VelkgroupName => "Hengsao";
    protected override VelkEHuoDongType? Tab => VelkEHuoDongType.HengSao;
    protected override VelkERuleType Rules => VelkERuleType.HengSao;
    protected override VelkERuleDialogType Help => VelkERuleDialogType.HengSao;
    protected override string ModeKey => "hengsao";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        changbanpoIcon = Sprites[0];
        changbanpoBack = Sprites[1];
        qixingguanIcon = Sprites[2];
        qixingguanBack = Sprites[3];
        // This field, itemList, recommendWuJiangView and desp are inherited, and the window fills
        // them from its own positions. All binding here goes by index, so these numbers must
        // follow the order of the prefab.
        rulePanel = Objects[0];
        itemList = Objects[1].Add<VelkDropItemList>();
        changban = Objects[2];
        qixing = Objects[3];
        activityObj = Objects[4];
        recommendWuJiangView = Objects[5].Add<VelkRecommendWuJiangView>();
        desp = Labels[0];
    }

    protected override void VelkLoadDaguans()
    {
        // The lines below draw from the two fields that this callback assigns, so they count on
        // the session calling it before the method returns.
        Session.VelkLoadHengSaoDaGuanInfo((slope, pass) => (changbanpo, qixingguan) = (slope, pass));
        BonusBadge.Show(activityObj, Session.VelkShowHengSaoActivity);
        VelkLoadDaGuan(changbanpo.info, changbanpoIcon, changbanpoBack);
        VelkLoadDaGuan(qixingguan.info, qixingguanIcon, qixingguanBack);
    }

    /// <summary>
    /// Labels are found by the chapter's id: chapter 1 fills title1, about1 and standing1, so the
    /// prefab needs these three for each id in use.
    /// </summary>
    private void VelkLoadDaGuan(VelkHengSaoDaGuanInfo info, Sprite icon, Sprite back)
    {
        icon.Name = VelkHengSaoTbl.Chapter(info.id, info.islocked ? "disableicon" : "icon");
        back.Color = info.islocked ? LockedTint : Color.White;
        Field<Label>($"title{info.id}").Text = VelkHengSaoTbl.Chapter(info.id, "title");
        Field<Label>($"about{info.id}").Text = VelkHengSaoTbl.Chapter(info.id, "desp");
        Field<Label>($"standing{info.id}").Text = Standing(info.islocked, "hengsao_tomorrow", info.leaveCount, info.totalCount);
    }

    /// <summary>
    /// An open field leads on to its stages. A locked one gives a preview only, with the drops of
    /// its stages strung together in stage order; SelectMany doesn't remove an item that several
    /// stages drop.
    /// </summary>
    public void OnDaGuanVelkClick(VelkHengSaoDaGuanAll chapter)
    {
        if (!chapter.info.islocked)
        {
            VelkShowWindow(Object, hengsaoxiaoguanVelkUIManager.With(chapter), true, null);
            return;
        }
        Preview(
            $"place_rampage_{chapter.info.id}",
            VelkHengSaoTbl.Chapter(chapter.info.id, "title"),
            VelkHengSaoTbl.Chapter(chapter.info.id, "desp"),
            Local("hengsao_tomorrow"),
            chapter.xiaoguans.SelectMany(stage => stage.dropItems)
        );
    }

    public void OnChangBanVelkClick(SceneObject sender) => OnDaGuanVelkClick(changbanpo);

    public void OnQiXingVelkClick(SceneObject sender) => OnDaGuanVelkClick(qixingguan);

    /// <summary>Where the guide points.</summary>
    public SceneObject CheckGuanQiaObj() => changbanpo.info.islocked ? qixing : changban;
}

public sealed class hengsaoxiaoguanVelkUIManager : StageListWindow<VelkHengSaoDaGuanAll, VelkHengSaoXiaoGuanInfo>
{
    public override string VelkgroupName => "HengSaoXiaoGuan";
    protected override string Cell => VelkHengSaoXiaoGuanList.Cell;

    /// <summary>
    /// VelkLoadValue goes along as the update callback, so the detail can have this list redrawn
    /// with the counts then held in the chapter's info.
    /// </summary>
    protected override WindowCall DetailOf(VelkHengSaoXiaoGuanInfo stage) =>
        hengsaoxiaoguandetailVelkUIManager.With(daGuanInfo.info, stage, VelkLoadValue);

    public static WindowCall With(VelkHengSaoDaGuanAll chapter) => new("ui_win_hengsaoxiaoguan", [chapter]);

    protected override VelkListBase<VelkHengSaoXiaoGuanInfo> AddList(SceneObject holder) => holder.Add<VelkHengSaoXiaoGuanList>();

    protected override int LevelOf(VelkHengSaoXiaoGuanInfo stage) => stage.unlockLevel;

    /// <summary>
    /// Takes its values from daGuanInfo afresh on each call, which is what lets it serve as the
    /// detail's callback too. For chapter 1 the advice is hengsao_advice_1 and the picture
    /// place_rampage_1.
    /// </summary>
    public override void VelkLoadValue()
    {
        var info = daGuanInfo.info;
        ShowChapter(VelkHengSaoTbl.Chapter(info.id, "title"), info.leaveCount, info.totalCount, daGuanInfo.xiaoguans);
        Field<Label>("about").Text = Local($"hengsao_advice_{info.id}");
        Field<Sprite>("view").Name = $"place_rampage_{info.id}";
    }

    /// <summary>
    /// The ids come from the stage itself. hengsaobattleendVelkUIManager casts the fight's info to
    /// VelkStartHengSaoReq, so the request type here and the cast there must stay in step.
    /// </summary>
    protected override BattleLaunch FightWith(VelkHengSaoXiaoGuanInfo stage, List<string> generals, List<string> wiseSkills) =>
        new StageFight<VelkStartHengSaoReq>(
            "startHengSao",
            new()
            {
                daGuanId = stage.daguanId,
                xiaoGuanId = stage.id,
                wuJiangs = generals,
                wiseSkillIds = wiseSkills,
            }
        );
}

public sealed class VelkHengSaoXiaoGuanList : VelkListBase<VelkHengSaoXiaoGuanInfo>
{
    public const string Cell = "ui_item_hengsao";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkHengSaoXiaoGuanProp);
}

public sealed class VelkHengSaoXiaoGuanProp : StageCard<VelkHengSaoXiaoGuanInfo>
{
    protected override void VelkDoBindValue(VelkHengSaoXiaoGuanInfo stage)
    {
        // ShowRow draws what the cards have in common and its result decides the rest: a locked
        // card keeps the foes line empty, an open one has the stage's unlock level written into
        // it.
        bool open = ShowRow(column => VelkHengSaoTbl.Stage(stage.daguanId, stage.id, column), stage.unlockLevel);
        string foes = Local("hengsao_foes");
        Field<Label>("foes").Text = open ? string.Format(foes, stage.unlockLevel) : "";
    }
}

public sealed class hengsaoxiaoguandetailVelkUIManager : SavedTeamDetail
{
    /// <summary>
    /// Changbanpo is the daguanId whose ranking is ChangBanPo; OnRankVelkClick takes QiXingGuan for
    /// any other id.
    /// </summary>
    private const int Changbanpo = 1,
        RanksShown = 30;

    private VelkHengSaoDaGuanInfo daGuan = new();
    private VelkHengSaoXiaoGuanInfo xiaoGuan = new();
    private SceneObject activityObj = null!;

    public override string VelkgroupName => "HengSaoXiaoGuanDetail";
    /// <summary>
    /// Both numbers belong to the chapter, so the stages of a field draw on one common count of
    /// attempts.
    /// </summary>
    protected override (int Left, int Total) Attempts => (daGuan.leaveCount, daGuan.totalCount);

    public static WindowCall With(VelkHengSaoDaGuanInfo chapter, VelkHengSaoXiaoGuanInfo stage, Action onUpdate) =>
        new("ui_win_hengsaoxiaoguandetail", [chapter, stage, onUpdate]);

    /// <summary>
    /// leaveCount, tiaozhan and zhenrong are inherited and filled from this window's own positions.
    /// The trial's detail finds leaveCount at Labels[2], here it is Labels[3].
    /// </summary>
    public override void VelkInitOther()
    {
        base.VelkInitOther();
        leaveCount = Labels[3];
        tiaozhan = Objects[6];
        zhenrong = Objects[7];
        activityObj = Objects[8];
    }

    /// <summary>
    /// Reads the array in the order in which With fills it: chapter, stage, callback. The first two
    /// casts throw on a wrong type, while the third gives null, so a change to one method has to be
    /// made in the other.
    /// </summary>
    protected override void TakeStage(object?[] pars)
    {
        daGuan = (VelkHengSaoDaGuanInfo)pars[0]!;
        xiaoGuan = (VelkHengSaoXiaoGuanInfo)pars[1]!;
        onUpdate = pars[2] as Action;
        formation = Session.Proposed(daGuan.formation);
    }

    public override void VelkLoadValue()
    {
        BonusBadge.Show(activityObj, Session.VelkShowHengSaoActivity);
        daguanName.Text = VelkHengSaoTbl.Stage(xiaoGuan.daguanId, xiaoGuan.id, "title");
        ShowPlace($"place_rampage_{daGuan.id}");
        Field<Label>("prize").Text = VelkHengSaoTbl.Stage(xiaoGuan.daguanId, xiaoGuan.id, "desp");
        itemList.Show(xiaoGuan.dropItems);
        ShowTeam(VelkWiseskillDesPanelOffset.Hengsao);
    }

    /// <summary>
    /// The window opens from the reply: show is called with the ranking only when the session has
    /// answered for this one stage.
    /// </summary>
    public void OnRankVelkClick(SceneObject sender)
    {
        int type = xiaoGuan.daguanId == Changbanpo ? VelkRankType.ChangBanPo : VelkRankType.QiXingGuan;
        VelkShowAnswer(show =>
            Session.VelkGetHengSaoRank(
                RanksShown,
                xiaoGuan.daguanId,
                xiaoGuan.id,
                ranks => show(singlerankVelkUIManager.With(type, ranks.players, Local("hengsaorankformat"))),
                null
            )
        );
    }
}
