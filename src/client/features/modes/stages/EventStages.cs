/*
 * Runs the event's fights, from the choice of a general through the rows and detail of his stages
 * to the window that ends a fight. The list holds what all its stages share, which is the free
 * fights, the paying item and whether the event runs, and copies it into each cell as that cell is
 * bound. The cell joins this with the stage's own level, order and attempts to decide what it
 * offers. The end window reports the result to the session first and shows the outcome from the
 * reply.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class ActivityWujiangList : VelkCheckedListBase<ActivtySummon>
{
    public const string Cell = "ui_item_Activitywujiang";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(ActivityWujiangItem);
}

public sealed class ActivityWujiangItem : VelkCheckedItemBase<ActivtySummon>
{
    private Sprite icon = null!,
        headFrame = null!;

    protected override void Wake()
    {
        icon = Sprites[0];
        headFrame = Sprites[1];
        checkObj = Objects[0];
        onDetailVelkClick = Clicks[0];
    }

    protected override void VelkDoBindValue(ActivtySummon summon)
    {
        VelkAtlasHelper.VelkBindDropSprite(icon, summon.wujiangName);
        Labels[0].Text = summon.guanQiaName;
        VelkStarHelper.VelkBindHeadFrame(headFrame, 0, false);
    }
}

public sealed class ActivityXiaoGuanList : VelkListBase<ActivityXiaoGuan>
{
    public const string Cell = "ui_item_Activtyxiaoguan";

    /// <summary>Free fights that the event has left today.</summary>
    public int LeaveCount;

    /// <summary>What pays for more.</summary>
    public string UseMat = "";

    /// <summary>True while the event runs.</summary>
    public bool isTimeOut;

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(ActivityGuanQiaItem);

    /// <summary>
    /// The shared values go into the cell before the base call, so that a bind started there
    /// already sees them. Set them on the list before its rows are shown; a later change reaches a
    /// row only when it is bound again.
    /// </summary>
    protected override void VelkBindValue(ActivityXiaoGuan val, SceneObject cell)
    {
        if (cell.Get<ActivityGuanQiaItem>() is { } item)
        {
            item.LeaveCount = LeaveCount;
            item.UseMat = UseMat;
            item.isTimeOut = isTimeOut;
        }
        base.VelkBindValue(val, cell);
    }
}

public sealed class ActivityGuanQiaItem : ChainLink<ActivityXiaoGuan>
{
    public int LeaveCount;
    public string UseMat = "";
    public bool isTimeOut;

    /// <summary>The stage before it has been won, or there is none.</summary>
    public static bool IsReached(ActivityXiaoGuan stage) =>
        Session.FindLastActivityPveXiaoGuan(stage.wuJiang, stage.guanqiaId) is not { isPassed: false };

    /// <summary>
    /// The three shared fields must be filled before this runs, because the row can't get them from
    /// the stage.
    /// </summary>
    protected override void VelkDoBindValue(ActivityXiaoGuan stage)
    {
        bool hasLevel = Player.Level >= stage.unlockLevel;
        bool open = isTimeOut && hasLevel && IsReached(stage);
        // Two limits apply together: the event must have a free fight or a paying item, and the
        // stage must have attempts of its own. With 0 free fights, 2 items and 1 stage attempt
        // this is true; with 0 stage attempts it is false however many items there are.
        bool canPay = (LeaveCount > 0 || Session.VelkGetPackageItemNum(UseMat) > 0) && stage.xiaoguanLeaveCount > 0;
        // These stages have a grade, and no name.
        title.Text = "";
        // The grade picks both text and picture: difficulty 2 gives the key activityPveDifficult_2
        // and the sprite ui_com_liezhuan2, so each grade in use needs both.
        Field<Label>("grade").Text = Local($"activityPveDifficult_{stage.difficulty}");
        icon.Name = $"ui_com_liezhuan{stage.difficulty}";
        btnTitle.Text = Local("tiaozhan");
        // A missing level is named first. Once the level is reached, one text serves both an unwon
        // stage before this one and an event that isn't running.
        string locked = hasLevel ? Local("activityPveLocked") : LevelText(stage.unlockLevel);
        ShowAttempts(open ? null : locked, stage.xiaoguanLeaveCount, stage.xiaoguanCount);
        // A sweep asks that this stage itself was won, not that the one before it was. Both
        // actions need the event to run, the level and a way to pay.
        Offer(fight: open && canPay, sweep: isTimeOut && hasLevel && canPay && stage.isPassed);
    }
}

public sealed class activityxiaoguandetailVelkUIManager : StageDetail
{
    private string wuJiangName = "";
    private ActivityXiaoGuan xiaoguanData = new();

    public override string VelkgroupName => "LieZhuanXiaoGuanDetail";

    public static WindowCall With(string general, ActivityXiaoGuan stage, VelkFormation team, Action onUpdate) =>
        new("ui_win_activityxiaoguandetail", [general, stage, team, onUpdate]);

    protected override void TakeStage(object?[] pars)
    {
        wuJiangName = (string)pars[0]!;
        xiaoguanData = (ActivityXiaoGuan)pars[1]!;
        formation = (VelkFormation)pars[2]!;
        onUpdate = pars[3] as Action;
    }

    public override void VelkLoadValue() => LoadValue(wuJiangName, xiaoguanData, formation);

    /// <summary>
    /// Draws the stage and team it is given and leaves the fields as they are; the usual call
    /// passes those same fields.
    /// </summary>
    public void LoadValue(string general, ActivityXiaoGuan stage, VelkFormation team)
    {
        daguanName.Text = Local(
            "bracketedThen",
            Local($"activityPveDifficult_{stage.difficulty}"),
            ActorTable.Fact(general, "title")
        );
        Field<Label>("about").Text = stage.guanQiaDescription;
        ShowPower(team);
        itemList.Show(stage.dropItems);
        wuJiangs.Show(team.wuJiangs);
        VelkInitWiseSkillData(team.wiseSkillDatas, null, VelkWiseskillDesPanelOffset.Liezhuan);
    }
}

/// <summary>The end of a stage of the event: no stars, and no way to fight it again from here.</summary>
public sealed class ActivityPvebattleendVelkUIManager : StageEndManager
{
    private VelkBattleEndItemList loseItemList = null!;

    protected override bool ShowsStars => false;

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        loseItemList = Objects[15].Add<VelkBattleEndItemList>();
    }

    public static WindowCall With(BattleEndInfo info, int seconds, List<VelkHurtRecord> hurts) =>
        new("ui_win_activityPvebattleend", [info, seconds, hurts]);

    /// <summary>
    /// Takes info, seconds and hurts in the order With packs them. A scripted fight shows its win
    /// without a report from here. A fight begun by an event request is reported, and the window
    /// fills when the reply comes, so onFinished travels with the callback. Anything else gives the
    /// window up.
    /// </summary>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        BeginEnd((BattleEndInfo)pars[0]!, (List<VelkHurtRecord>)pars[2]!);
        // Hidden at the start because only a lost fight with items brings it back.
        loseItemList.Object.ActiveSelf = false;
        if (IsScripted)
            ShowScriptedWin(onFinished);
        else if (info.info is StartActivityPveReq stage)
            Session.ActivityPveBattleEnd(
                stage.wuJiangName,
                stage.xiaoguanId,
                info.isWin,
                info.alivePlayerCnt,
                Kills(),
                (int)pars[1]!,
                resp => VelkLoadValue(resp, onFinished),
                null
            );
        else
            UIController.instance.GiveUp(this);
    }

    protected override void VelkLoadValue(VelkBattleEndResp resp, Action onFinished)
    {
        // The base gets ShowConsolation in place of onFinished, so the consolation comes after the
        // base's own display, and onFinished is called last, whether or not there was anything to
        // console with.
        base.VelkLoadValue(resp, ShowConsolation);

        void ShowConsolation()
        {
            if (!resp.isWin && resp.items.Count > 0)
            {
                loseItemList.Object.ActiveSelf = true;
                Field<SceneObject>("consolation").ActiveSelf = true;
                loseItemList.UpdateList(resp.items, 0, false);
                loseItemList.Reposition();
            }
            onFinished();
        }
    }
}
