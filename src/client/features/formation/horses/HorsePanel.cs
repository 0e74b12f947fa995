using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The general's horse beside its card, and the pages on which it is chosen and grows.</summary>
public sealed class HorsePanel : HallPanel
{
    private const string HorseBars = "horseBars";

    public SceneObject horseMain = null!,
        horseShtretch = null!;
    public SceneObject eatHorseBtn = null!,
        consiceBtn = null!,
        equipHorseBtn = null!,
        changeHorseBtn = null!,
        talentBtn = null!;
    public Label horseRider = null!;
    public HorseCard horseCard = null!;
    public HorseStall stall = null!;
    public HorseFeeding feeding = null!;
    public HorseBreakPanel breakthrough = null!;
    public HorseRefining refining = null!;
    public HorseTalents talents = null!;
    public HorseTriumph triumph = null!;

    /// <summary>The one that is open; none beside the plain card.</summary>
    public HorsePage? Page { get; private set; }

    private SceneObject? horseDesObj;

    /// <summary>Asked for when a general without a horse is shown, and for the tab.</summary>
    private VelkInitHorseResp? stable;

    /// <summary>Id of the horse that was drawn last.</summary>
    private int drawnHorse;

    public VelkInitHorseResp horseResp => stable!;

    /// <summary>False too as long as nobody has looked.</summary>
    public bool HasFreeHorse => stable is { horses.Count: > 0 };
    public VelkWuJiang General => wuJiang;
    private VelkHorseDetailPB Horse => wuJiang.horse;

    /// <summary>A refining that has not been kept yet stands in for the horse.</summary>
    private VelkHorseDetailPB DrawnHorse => refining.Result ?? Horse;

    /// <summary>Whether a page may be left; if not, the player is asked what is to become of his unsaved result.</summary>
    public bool VelkCheckHorseSaveStatus
    {
        get
        {
            if (refining.Result != null)
                Ask("horse_saveTips", refining.DropResult, refining.OnSaveConciseBtnVelkClick);
            else if (talents.HasRoll)
                Ask("horseTalent_saveTips", talents.DropTalents, talents.KeepTalents);
            else
                return true;
            return false;

            void Ask(string question, Action drop, Action keep) =>
                Hall.VelkShowAlertView(Local("tip"), Local(question), Local("cancel"), drop, Local("sure"), keep, false);
        }
    }

    protected override void Wake()
    {
        base.Wake();
        Object.Add<FullPainting>();
    }

    public override void Show(VelkWuJiang general)
    {
        base.Show(general);
        // A new day changes nothing for a horse: he may still keep what he has paid for.
        if (!Horse.isEmpty() && Horse.id == drawnHorse)
        {
            LoadHorse();
            return;
        }
        ForgetHorseResults();
        if (Object.ActiveSelf)
            Open();
    }

    /// <summary>What was rolled belongs to one horse, but would be saved under whichever is shown.</summary>
    public void ForgetHorseResults()
    {
        refining.Forget();
        talents.Forget();
    }

    /// <summary>For the red dot. Whoever enters the tab asks anew: fodder is won elsewhere, too.</summary>
    public void LearnOfStable()
    {
        if (stable == null)
            LoadStable(static () => { });
    }

    public void LoadStable(Action then) =>
        Session.InitHorse(reply =>
        {
            stable = reply;
            Hall.VelkLoadHint();
            then();
        });

    public override void Open()
    {
        base.Open();
        horseRider.Text = VelkDropHelper.VelkDropTitle(wuJiang.name);
        stall.Shut();
        // A result that still waits would else pass for the horse as he is.
        ShowHorsePage(refining.Result == null ? null : refining);
        LoadHorse();
    }

    public override void Hide()
    {
        refining.EndQuickConsise();
        base.Hide();
    }

    public void OnCloseHorseVelkClick(SceneObject sender) => Hide();

    public void OnhorseBackVelkClick(SceneObject sender) => Hide();

    public void OnhorseQualityRuleVelkClick(SceneObject sender) =>
        VelkRuleView.ShowRuleView(Hall.Object, horseDesObj, VelkERuleType.HorseQulityDes, view => horseDesObj = view);

    // ---- its pages ----

    public void ShowHorsePage(HorsePage? page)
    {
        if (stall.Object.ActiveSelf || Page == stall && page != stall)
            stall.LeaveStall();
        Page = page;
        LoadCurHorseStatusPanel();
        page?.Enter();
    }

    private void LoadCurHorseStatusPanel()
    {
        bool isPlain = Page == null || Page == stall;
        horseCard.CurHorsePanel.ActiveSelf = isPlain;
        horseCard.horseSliderPanel.ActiveSelf = isPlain || Page == refining;
        foreach (var page in new HorsePage[] { feeding, breakthrough, refining, talents })
            page.Object.ActiveSelf = page == Page;
    }

    /// <summary>Whichever comes next: fodder, a breakthrough, or nothing more.</summary>
    public void ShowGrowthPage() =>
        ShowHorsePage(
            Horse.level >= horseResp.maxLevel ? null
            : Horse.canBreakup && Horse.breakMaterialItem != "" ? breakthrough
            : feeding
        );

    public void OneatHorseBtnVelkClick(SceneObject sender)
    {
        if (VelkCheckHorseSaveStatus)
            ShowGrowthPage();
    }

    public void OnhorseHeadBtnVelkClick(SceneObject sender)
    {
        if (!stall.Object.ActiveSelf && VelkCheckHorseSaveStatus)
            ShowHorsePage(stall);
    }

    public void OnConicsesBtnVelkClick(SceneObject sender)
    {
        if (Page != refining)
            ShowHorsePage(refining);
    }

    public void OnTalentBtnVelkClick(SceneObject sender)
    {
        if (Page == talents)
            return;
        if (Horse.isEmpty())
            Hint(Local("horseTalent_unEquipHorseTips"));
        else if (Horse.level < Limits.unlockHorseTalentLevel || Player.Level < Limits.unlockTalentPlayerLevel)
            Hint(Local("horseTalent_unlockTips", Limits.unlockTalentPlayerLevel, Limits.unlockHorseTalentLevel));
        else if (VelkCheckHorseSaveStatus)
            ShowHorsePage(talents);
    }

    public void OnEquiphorseBtnVelkClick(SceneObject sender)
    {
        // A result that he has paid for would be lost with the horse.
        if (VelkCheckHorseSaveStatus)
            stall.MountOrDismount();
    }

    public void OnchangehorseBtnVelkClick(SceneObject sender)
    {
        if (stall.CanHorseChange)
            stall.Swap();
        else if (VelkCheckHorseSaveStatus)
        {
            // What there is to choose from is seen only in the stall.
            if (!stall.Object.ActiveSelf)
                ShowHorsePage(stall);
            Hint(Local("horse_chooseFirst"));
        }
    }

    // ---- the horse ----

    public void LoadHorse(bool aniAptitude = false)
    {
        Stop(HorseBars);
        drawnHorse = Horse.id;
        horseCard.doLoadHorse(DrawnHorse, horseResp.maxLevel);
        if (refining.Result != null)
            horseCard.Compare(Horse, refining.Result);
        if (aniAptitude)
            StartAnew(doAniAptitude(), HorseBars);
        else
            horseCard.SetBars(DrawnHorse);
        LoadBtnStatus();
    }

    /// <summary>Shows another horse in the place of his own, until that is drawn again.</summary>
    public void Preview(VelkHorseDetailPB other) =>
        StartAnew(horseCard.showAttribute(other, Horse, horseResp.maxLevel), HorseBars);

    private IEnumerator doAniAptitude()
    {
        const float seconds = 0.3f;
        Hall.Start(HoldInput(seconds));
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
        VelkButtonHelper.VelkSetButtonEnabledOrange(
            equipHorseBtn,
            stall.canEquipHorse || stall.canUnloadHorse,
            forceEnabled: !rides
        );
        VelkButtonHelper.VelkSetButtonEnabledOrange(changeHorseBtn, stall.CanHorseChange, forceEnabled: rides);
        VelkButtonHelper.VelkSetButtonEnabledOrange(
            talentBtn,
            rides && Horse.level >= Limits.unlockHorseTalentLevel,
            forceEnabled: true
        );
        eatHorseBtn.GetBelow<Label>()[0].Text = Local(Horse.canBreakup ? "horse_break" : "EatFodder");
        equipHorseBtn.GetBelow<Label>()[0].Text = Local(stall.canUnloadHorse ? "Equip_Unload" : "Equip_Dress");
        if (Page == refining)
            refining.ShowRefiningCost();
    }

    /// <summary>Takes in the general as a reply has him, and shows what has changed.</summary>
    public void TakeRider(VelkWuJiang? rider)
    {
        Session.VelkupdateWuJiang(rider);
        Hall.VelkPropUpdate();
        LoadHorse();
    }

    public void WarnOfHorse(string key) => Hall.VelkShowWarning(Local("warning"), Local(key), Local("sure"), null, is3DFX: false);

    // ---- where more horses come from ----

    public void OnHuntBtnVelkClick(SceneObject sender) =>
        Hall.VelkShowWindowWithOthersHide(sender, hunthorseVelkUIManager.With(RefreshHorseStall), false, null);

    public void OnHorsePacgkageBtnVelkClick(SceneObject sender) =>
        Hall.VelkShowWindowWithOthersHide(
            sender,
            packageVelkUIManager.With(RefreshHorseStall),
            false,
            () => (UIController.instance.uiManager as packageVelkUIManager)?.VelkClickHorsePage()
        );

    public void OnDropHorseBtnVelkClick(SceneObject sender) =>
        Hall.VelkShowWindow(sender, horseDropVelkUIManager.With(RefreshHorseStall), true, null);

    public void RefreshHorseStall() =>
        LoadStable(() =>
        {
            if (stall.Object.ActiveSelf)
                stall.loadHorseReplace();
            else if (Page == feeding || Page == breakthrough)
                ShowGrowthPage();
        });
}

/// <summary>A page of the horse, on an element of its own.</summary>
public abstract class HorsePage : CachedBehaviour
{
    protected static VelkSysInfo Limits => Session.VelkSysInfo;

    protected HorsePanel Tab => Object.GetAbove<HorsePanel>()!;
    protected wujiangdetailVelkUIManager Hall => Object.GetAbove<wujiangdetailVelkUIManager>()!;
    protected VelkWuJiang General => Tab.General;
    protected VelkHorseDetailPB Horse => General.horse;
    protected VelkInitHorseResp horseResp => Tab.horseResp;

    protected override void Wake() => TakeFields();

    /// <summary>The player turns to it.</summary>
    public abstract void Enter();
}
