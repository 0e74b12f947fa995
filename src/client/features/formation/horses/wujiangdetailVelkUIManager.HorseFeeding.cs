/*
 * Grows the general's horse by fodder and by breakthroughs. ShowGrowthPage picks the page that
 * fits the horse's present state, and the click handlers there send one request each through
 * Session. A reply with a status other than 0 ends in a warning; otherwise the new rider is taken
 * first and the page chosen anew, because that choice reads Horse. The breakthrough spends horses
 * from horseResp.horses, the same list that the stall shows.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// A horse eats until it reaches its cap; a breakthrough then lifts the cap.
public sealed partial class wujiangdetailVelkUIManager
{
    /// <summary>
    /// Turns a breakLevel into the levels that the success panel shows.
    /// </summary>
    private const int HorseLevelsPerBreak = 10;
    private const string HorseFanfare = "sound_gongxi_shengjie";

    public SceneObject fodderRows = null!,
        levelUpSuccess = null!;
    public Label beforeLevel = null!,
        afterLevel = null!;
    public Sprite afterIcon = null!;
    public UI3DFX HorsebreakupFx = null!;

    /// <summary>
    /// Made in InitHorseFeeding, which must have run before loadHorseExpAdd fills it.
    /// </summary>
    private VelkHorseFodderList fodderList = null!;

    /// <summary>
    /// Counted afresh at each read, so it follows horseResp.horses as soon as a reply replaces that
    /// list.
    /// </summary>
    private int BreakMaterialCount =>
        horseResp.horses.Count(other => other is { level: 1, isAwake: false } && other.horseName == Horse.breakMaterialItem);

    private void InitHorseFeeding()
    {
        fodderList = fodderRows.Add<VelkHorseFodderList>();
        fodderList.OnDetailVelkClick = OnFodderVelkClick;
    }

    public void OneatHorseBtnVelkClick(SceneObject sender)
    {
        if (VelkCheckHorseSaveStatus)
            ShowGrowthPage();
    }

    /// <summary>Whichever comes next: fodder, a breakthrough, or nothing more.</summary>
    private void ShowGrowthPage()
    {
        // The cap is tested first: a horse at maxLevel gets the plain page even if canBreakup is
        // set.
        if (Horse.level >= horseResp.maxLevel)
            ShowHorsePage(HorsePage.Plain);
        else if (Horse.canBreakup && Horse.breakMaterialItem != "")
            LoadHorseBreakupValue();
        else
            loadHorseExpAdd();
    }

    private void LoadHorseBreakupValue()
    {
        ShowHorsePage(HorsePage.BreakUp);
        breakUpPanel.GetOrAdd<HorseBreakPanel>().Show(Horse, horseCard, BreakMaterialCount);
    }

    private void loadHorseExpAdd()
    {
        ShowHorsePage(HorsePage.Feeding);
        fodderList.UpdateList(horseResp.fodders, 0, false);
    }

    /// <summary>
    /// A fodder that has run out leads to the drop guide instead, with RefreshHorseStall as its
    /// callback. At maxLevel a click on fodder in stock does nothing.
    /// </summary>
    public void OnFodderVelkClick(VelkFodder fodder)
    {
        if (fodder.count <= 0)
            ShowDropGuide(fodder.fodderName, 1, RefreshHorseStall);
        else if (Horse.level < horseResp.maxLevel)
            Session.EatFodder(General.name, fodder.fodderName, Eaten);

        void Eaten(VelkEatFodderResp reply)
        {
            // Written before Fed, which draws the fodder list again on success. A reply without a
            // fodder leaves the count as it was.
            fodder.count = reply.fodder?.count ?? fodder.count;
            Fed(reply.status, reply.wuJiang, reply.isLevelup);
        }
    }

    public void OneatfodderBtnVelkClick(SceneObject sender) => HorseLevelUp(islevelMax: true);

    public void OnLevelUpOnceVelkClick(SceneObject sender) => HorseLevelUp(islevelMax: false);

    /// <summary>
    /// Both buttons end here and differ in the flag that goes with the request. The first obstacle
    /// that applies is the one told: the cap, then missing fodder, then a breakthrough that is due.
    /// </summary>
    private void HorseLevelUp(bool islevelMax)
    {
        if (Horse.level >= horseResp.maxLevel)
            Hint(Local("horseLevel_max"));
        else if (!horseResp.fodders.Exists(fodder => fodder.count > 0))
            Hint(Local("horseLevel_Needfodder"));
        else if (Horse.canBreakup)
            Hint(Local("horseLevel_needBreak"));
        else
            Session.AutoEatFodder(General.name, islevelMax, Eaten);

        void Eaten(VelkAutoEatFodderResp reply)
        {
            // A failed reply must not replace the stock; Fed turns it into a warning right after.
            if (reply.status == 0)
                horseResp.fodders = reply.fodders;
            Fed(reply.status, reply.wuJiang, reply.isLevelup);
        }
    }

    /// <summary>
    /// Shared end of both ways of feeding. A status of 3, say, warns with "eatfodder_3" and leaves
    /// rider and page alone.
    /// </summary>
    private void Fed(int status, VelkWuJiang? rider, bool isLevelup)
    {
        if (status != 0)
        {
            WarnOfHorse($"eatfodder_{status}");
            return;
        }
        TakeRider(rider);
        ShowGrowthPage();
        if (isLevelup)
            Hint(Local("horselevelupSuccess"));
    }

    public void OnHorseBreakUpVelkClick(SceneObject sender)
    {
        if (!Horse.canBreakup)
            return;
        // Checked here before anything is sent: with 3 needed and 2 fitting horses in the stall,
        // the player gets a hint and no request goes out.
        if (BreakMaterialCount < Horse.breakMaterialCount)
            Hint(Local("horseBreakUp_notEnough"));
        else
            Session.HorseBreakup(General.name, BrokenThrough);
    }

    private void BrokenThrough(VelkHorseBreakupResp reply)
    {
        if (reply.status != 0)
        {
            WarnOfHorse($"horsebreakup_{reply.status}");
            return;
        }
        // The horses are replaced before ShowGrowthPage, which may open the breakthrough page
        // again and count the material left in this list.
        horseResp.horses = reply.horses;
        TakeRider(reply.wuJiang);
        ShowHorseUp();
        ShowGrowthPage();
    }

    private void ShowHorseUp()
    {
        levelUpSuccess.ActiveSelf = true;
        BindSuccessValue();
        HorsebreakupFx.Play();
        SysDelegate.playUISound?.Invoke(HorseFanfare);
    }

    private void BindSuccessValue()
    {
        // Runs after TakeRider, so breakLevel is read from the horse as the reply left it. A
        // breakLevel of 2 gives "20" before and "30" after.
        beforeLevel.Text = $"{Horse.breakLevel * HorseLevelsPerBreak}";
        afterLevel.Text = $"{(Horse.breakLevel + 1) * HorseLevelsPerBreak}";
        afterIcon.Name = VelkHorseTbl.Figure(Horse.horseName);
    }

    public void OnshadowSuccessVelkClick(SceneObject sender) => levelUpSuccess.ActiveSelf = false;

    public void OnaddHorseMatBtnVelkClick(SceneObject sender) => ShowDropGuide(Horse.breakMaterialItem, 1, DropHorseFodder);

    /// <summary>Looking for horses may have cost something, and taught the general something.</summary>
    private void DropHorseFodder() =>
        LoadStable(() =>
        {
            UpdateFodderValue();
            // Goes through the button's handler instead of ShowGrowthPage, so that
            // VelkCheckHorseSaveStatus is asked again before the page changes.
            OneatHorseBtnVelkClick(Object);
        });

    private void UpdateFodderValue()
    {
        VelkPropUpdate();
        TopBar.UpdateValue();
    }
}
