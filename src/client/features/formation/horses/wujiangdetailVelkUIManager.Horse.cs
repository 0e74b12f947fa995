using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The horse tab: the general's horse, and which of its pages is shown.
public sealed partial class wujiangdetailVelkUIManager
{
    public enum HorsePage
    {
        Plain,
        Stall,
        Feeding,
        Refining,
        BreakUp,
        Talents,
    }

    private const string HorseBars = "horseBars";

    public HorsePage curHorseStatus;

    public SceneObject horsePanel = null!,
        horseMain = null!,
        eatHorsePanel = null!,
        consicePanel = null!,
        breakUpPanel = null!,
        horseTalentPanel = null!;
    public SceneObject eatHorseBtn = null!,
        consiceBtn = null!,
        equipHorseBtn = null!,
        changeHorseBtn = null!,
        talentBtn = null!;
    public Label horseRider = null!;

    private HorseCard horseCard = null!;
    private SceneObject? horseDesObj;

    /// <summary>Asked for when the tab is first entered.</summary>
    private VelkInitHorseResp? stable;

    /// <summary>Id of the horse that was drawn last.</summary>
    private int drawnHorse;

    private VelkInitHorseResp horseResp => stable!;
    private VelkHorseDetailPB Horse => General.horse;
    private Label equipHorseBtnL => equipHorseBtn.GetBelow<Label>()[0];

    /// <summary>A refining that has not been kept yet stands in for the horse.</summary>
    private VelkHorseDetailPB DrawnHorse => horseConciseDetail ?? Horse;

    /// <summary>Whether a page may be left; if not, the player is asked what is to become of his unsaved result.</summary>
    public bool VelkCheckHorseSaveStatus
    {
        get
        {
            if (isInHorseConcise)
                Ask("horse_saveTips", VelkClearConciseArrtibute, OnSaveConciseBtnVelkClick);
            else if (isInHorseTalentRefresh)
                Ask("horseTalent_saveTips", DropTalents, KeepTalents);
            else
                return true;
            return false;

            void Ask(string question, Action drop, Action keep) =>
                VelkShowAlertView(Local("tip"), Local(question), Local("cancel"), drop, Local("sure"), keep, false);
        }
    }

    private void InitHorseTab()
    {
        horseCard = horseMain.Find("horseCard")!.Add<HorseCard>();
        horsePanel.Add<FullPainting>();
        InitHorseStall();
        InitHorseFeeding();
        InitHorseTalents();
    }

    private void AddHorseAssets(List<string> assets) =>
        VelkAddAsset(assets, [VelkHorseList.Cell, VelkHorseFodderList.Cell, HorseFanfare]);

    /// <summary>Another general is shown, or the same one has been loaded anew.</summary>
    private void HorseTabForgetGeneral()
    {
        // A new day changes nothing for a horse: he may still keep what he has paid for.
        if (!Horse.isEmpty() && Horse.id == drawnHorse)
        {
            LoadHorse();
            return;
        }
        ForgetHorseResults();
        if (horsePanel.ActiveSelf)
            HorseClick();
    }

    /// <summary>What was rolled belongs to one horse, but would be saved under whichever is shown.</summary>
    private void ForgetHorseResults()
    {
        EndQuickConsise();
        horseConciseDetail = null;
        talentRoll = null;
    }

    public void OnHorseBtnVelkClick(SceneObject sender) => HorseClick();

    public void HorseClick()
    {
        if (!GrowthRules.HorseGate.Admits())
            return;
        if (stable == null)
            LoadStable(Enter);
        else
            Enter();

        void Enter()
        {
            VelkHideObj();
            horsePanel.ActiveSelf = true;
            horseRider.Text = VelkDropHelper.VelkDropTitle(General.name);
            HideStall();
            horseMain.LocalPosition = new(StallShut, 0, 0);
            ShowHorsePage(HorsePage.Plain);
            LoadHorse();
        }
    }

    private void LoadStable(Action then) =>
        Session.InitHorse(reply =>
        {
            stable = reply;
            then();
        });

    public void OnCloseHorseVelkClick(SceneObject sender)
    {
        EndQuickConsise();
        horsePanel.ActiveSelf = false;
    }

    public void OnhorseBackVelkClick(SceneObject sender) => OnCloseHorseVelkClick(sender);

    public void OnhorseQualityRuleVelkClick(SceneObject sender) =>
        VelkRuleView.ShowRuleView(Object, horseDesObj, VelkERuleType.HorseQulityDes, view => horseDesObj = view);

    private void ShowHorsePage(HorsePage page)
    {
        if (horseStall.ActiveSelf || curHorseStatus == HorsePage.Stall && page != HorsePage.Stall)
            LeaveStall();
        curHorseStatus = page;
        LoadCurHorseStatusPanel();
    }

    private void LoadCurHorseStatusPanel()
    {
        horseCard.CurHorsePanel.ActiveSelf = curHorseStatus is HorsePage.Plain or HorsePage.Stall;
        horseCard.horseSliderPanel.ActiveSelf = curHorseStatus is HorsePage.Plain or HorsePage.Stall or HorsePage.Refining;
        eatHorsePanel.ActiveSelf = curHorseStatus == HorsePage.Feeding;
        consicePanel.ActiveSelf = curHorseStatus == HorsePage.Refining;
        breakUpPanel.ActiveSelf = curHorseStatus == HorsePage.BreakUp;
        horseTalentPanel.ActiveSelf = curHorseStatus == HorsePage.Talents;
    }

    private void LoadHorse(bool aniAptitude = false)
    {
        Stop(HorseBars);
        drawnHorse = Horse.id;
        horseCard.doLoadHorse(DrawnHorse, horseResp.maxLevel);
        if (horseConciseDetail != null)
            horseCard.Compare(Horse, horseConciseDetail);
        if (aniAptitude)
            Start(doAniAptitude(), HorseBars);
        else
            horseCard.SetBars(DrawnHorse);
        LoadBtnStatus();
    }

    /// <summary>Ends the preview of another horse.</summary>
    private void RestAttribute() => LoadHorse();

    private IEnumerator doAniAptitude()
    {
        const float seconds = 0.3f;
        Start(HoldInput(seconds));
        return horseCard.MoveBars(DrawnHorse, seconds);
    }

    // A routine of its own, so that it lets go even when the bars are stopped.
    private static IEnumerator HoldInput(float seconds)
    {
        VelkLoading.instance.ShowCollider();
        yield return Wait.Seconds(seconds);
        VelkLoading.instance.HideCollider();
    }

    private void LoadBtnStatus()
    {
        bool rides = !Horse.isEmpty();
        VelkButtonHelper.VelkSetButtonEnabledOrange(eatHorseBtn, rides && Horse.level < horseResp.maxLevel, false);
        VelkButtonHelper.VelkSetButtonEnabledOrange(consiceBtn, rides, false);
        VelkButtonHelper.VelkSetButtonEnabledOrange(equipHorseBtn, canEquipHorse || canUnloadHorse, forceEnabled: !rides);
        VelkButtonHelper.VelkSetButtonEnabledOrange(changeHorseBtn, CanHorseChange, false);
        VelkButtonHelper.VelkSetButtonEnabledOrange(
            talentBtn,
            rides && Horse.level >= Limits.unlockHorseTalentLevel,
            forceEnabled: true
        );
        eatHorseBtn.GetBelow<Label>()[0].Text = Local(Horse.canBreakup ? "horse_break" : "EatFodder");
        equipHorseBtnL.Text = Local(canUnloadHorse ? "Equip_Unload" : "Equip_Dress");
        if (curHorseStatus == HorsePage.Refining)
            ShowRefiningCost();
    }

    /// <summary>Takes in the general as a reply has him, and shows what has changed.</summary>
    private void TakeRider(VelkWuJiang? rider)
    {
        Session.VelkupdateWuJiang(rider);
        VelkPropUpdate();
        LoadHorse();
    }

    private void WarnOfHorse(string key) => Warn(key, "warning");
}
