/*
 * Draws the list of the trials and the detail of one, with its entry checks and its sweep. A
 * trial's number is measured against unlockLevelId in XianRenResp: a lower one is passed, an equal
 * one is the next to fight, a higher one is still locked. XianRenXiaoGuan carries the lock and the
 * level for one entry, and XianRenXiaoGuanProp draws it. xianrenxiaoguandetailVelkUIManager works
 * on the XianRenResp that it is given, so its attempts, hours and passed state follow that record.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>One of the immortal's trials, counted from 0.</summary>
/// <param name="isLocked">The one before it has not been passed.</param>
public sealed record XianRenXiaoGuan(int xiaoguanId, bool isLocked, int unlockLevel)
{
    /// <summary>
    /// Compared on each read, so a level gained after the record was made counts at once, while
    /// isLocked stays as it was when the record was built.
    /// </summary>
    public bool HasLevel => Player.Level >= unlockLevel;
    public bool IsOpen => !isLocked && HasLevel;
}

public sealed class XianRenXiaoGuanList : VelkListBase<XianRenXiaoGuan>
{
    public const string Cell = "ui_item_xianren";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(XianRenXiaoGuanProp);
}

public sealed class XianRenXiaoGuanProp : VelkListItemBase<XianRenXiaoGuan>
{
    /// <summary>
    /// Icons are numbered by trial up to 7 and later trials share the last: trial 9 shows icon 7.
    /// With 4 arts, trial 5 has art 1 and trial 8 begins again at 0.
    /// </summary>
    private const int LastIcon = 7,
        Arts = 4;

    public static string TitleOf(int trial) => Local($"xianrenguanqia_{trial}");

    /// <summary>The master's arts come round in turn.</summary>
    public static int ArtOf(int trial) => trial % Arts;

    protected override void Wake() => onBtnVelkClick = Clicks[0];

    protected override void VelkDoBindValue(XianRenXiaoGuan stage)
    {
        Sprites[0].Name = $"ui_com_liezhuan{Math.Min(stage.xiaoguanId, LastIcon)}";
        Field<Sprite>("place").Name = $"trial_{stage.xiaoguanId}";
        Objects[0].ActiveSelf = !stage.IsOpen;
        // The title holds two parts with a dot between them; the replacement moves the second to a
        // line of its own and colours it.
        Labels[0].Text = stage.IsOpen ? TitleOf(stage.xiaoguanId).Replace(" · ", "\n[ffd76a]") : "";
        // The missing level is told first: a trial that lacks both the level and the one before it
        // shows the level needed.
        Labels[1].Text = stage.HasLevel ? Local("xianren_lockedtitle") : Local("UnLockLevel", stage.unlockLevel);
        // isLocked is false for passed trials and for the next one alike, so the mark has to ask
        // the session how far the player has come.
        Field<SceneObject>("passed").ActiveSelf = stage.xiaoguanId < Session.VelkGetXianRenResp().unlockLevelId;
        VelkButtonHelper.VelkSetButtonEnabled(Object, stage.IsOpen);
    }
}

public sealed class xianrenxiaoguandetailVelkUIManager : SavedTeamDetail
{
    private XianRenResp myResp = new();
    private XianRenXiaoGuan xiaoGuan = new(0, false, 0);
    private Label rewardSilver = null!;
    private SceneObject saodang = null!,
        activityObj = null!,
        rewardObj = null!,
        rewardWeekActivity = null!;

    public override string VelkgroupName => "XianRenXiaoGuanDetail";
    protected override (int Left, int Total) Attempts => (myResp.leaveCount, myResp.totalCount);

    /// <summary>
    /// With unlockLevelId at 3, trials 0 to 2 are passed and trial 3 is not.
    /// </summary>
    private bool IsPassed => xiaoGuan.xiaoguanId < myResp.unlockLevelId;

    public static WindowCall With(XianRenResp state, XianRenXiaoGuan trial, Action onUpdate) =>
        new("ui_win_xianrenxiaoguandetail", [state, trial, onUpdate]);

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        leaveCount = Labels[2];
        rewardSilver = Labels[3];
        tiaozhan = Objects[6];
        zhenrong = Objects[7];
        saodang = Objects[8];
        activityObj = Objects[9];
        rewardObj = Objects[10];
        rewardWeekActivity = Objects[11];
    }

    protected override void TakeStage(object?[] pars)
    {
        myResp = (XianRenResp)pars[0]!;
        xiaoGuan = (XianRenXiaoGuan)pars[1]!;
        onUpdate = pars[2] as Action;
        formation = Session.Proposed(myResp.formation);
        // Hidden at each opening, so that the reward of an earlier sweep doesn't still stand
        // there.
        rewardObj.ActiveSelf = false;
    }

    public override void VelkLoadValue()
    {
        BonusBadge.Show(activityObj, Session.VelkShowXianRenActivity);
        daguanName.Text = XianRenXiaoGuanProp.TitleOf(xiaoGuan.xiaoguanId);
        Field<Label>("art").Text = Local($"xianren_art_{XianRenXiaoGuanProp.ArtOf(xiaoGuan.xiaoguanId)}");
        itemList.Show(["money_silver"]);
        // Silver is listed by trial number; a trial past the end of the list gives the default
        // instead of an exception.
        Field<Label>("prize").Text = $"{myResp.silver.ElementAtOrDefault(xiaoGuan.xiaoguanId)}";
        ShowTeam(VelkWiseskillDesPanelOffset.Xianren);
        // The look of the button follows attempts and passing, but OnSaoDangVelkClick checks for
        // itself and has a hint ready for a trial that isn't passed.
        VelkButtonHelper.VelkSetButtonEnabledOrange(saodang, myResp.leaveCount > 0 && IsPassed, forceEnabled: true);
    }

    public void VelkUpdateValue() => VelkChangeValue();

    /// <summary>
    /// timesup is true while the trials may be fought. When it is false the player is told the
    /// hours and the caller gets false.
    /// </summary>
    public bool VelkInTheBattleTime()
    {
        if (!myResp.timesup)
            Hint(Local("xianrenbattletime", myResp.startTimeStr, RealmHours.Name(myResp.endTimeStr)));
        return myResp.timesup;
    }

    public int VelkGetUnlockLevel(int trial) => xianrenVelkUIManager.LevelOf(myResp, trial);

    /// <summary>
    /// The hours come first: outside them the count of attempts is not looked at.
    /// </summary>
    protected override bool MayEnter() => VelkInTheBattleTime() && VelkCheckLeaveCount();

    /// <summary>
    /// Turns generals and skills into generals, trial, skills, the order that FightWith in
    /// xianrenVelkUIManager reads by position.
    /// </summary>
    protected override void Fight(object?[] team, int windows) => base.Fight([team[0], xiaoGuan.xiaoguanId, team[1]], windows);

    /// <summary>
    /// A sweep needs what a fight needs, and a passed trial and its level besides. Outside the
    /// hours MayEnter has already given its own hint, and a trial not yet passed adds another here.
    /// </summary>
    public void OnSaoDangVelkClick(SceneObject sender)
    {
        if (MayEnter() && IsPassed && Player.Level >= VelkGetUnlockLevel(xiaoGuan.xiaoguanId))
            Session.VelkXianRenSaoDang(xiaoGuan.xiaoguanId, ShowSwept, null);
        else if (!IsPassed)
            Hint(Local("xianrensandanghint"));
    }

    /// <summary>
    /// An unsuccessful reply leaves the window as it is. Otherwise the window and the top bar are
    /// brought up to date before the reward panel appears, and the panel stays until one of the two
    /// clicks below hides it.
    /// </summary>
    private void ShowSwept(XianRenBattleEndResp result)
    {
        if (!result.success)
            return;
        VelkUpdateValue();
        TopBar.UpdateValue();
        rewardObj.ActiveSelf = true;
        rewardSilver.Text = $"{result.addSilver}";
        BonusBadge.Show(rewardWeekActivity, Session.VelkShowXianRenActivity);
        SysDelegate.playUISound?.Invoke("sound_star");
    }

    public void OnStretchVelkClick(SceneObject sender) => rewardObj.ActiveSelf = false;

    public void OnSureBtnVelkClick(SceneObject sender) => rewardObj.ActiveSelf = false;
}
