/*
 * Lets the player raise the general's level with potions, one at a time from the list or through
 * the one-level and automatic buttons. ClickLevelup opens or shuts the window, and VelkLoadYaoShui
 * fills it. Each way of drinking ends in AfterDrinking, which refreshes the whole window and
 * celebrates if a level was gained.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// Levels from potions.
public sealed partial class wujiangdetailVelkUIManager
{
    public SceneObject jingyanWindow = null!,
        potions = null!,
        oneLevelBtn = null!,
        success = null!;
    public YaoShuiPropList yaoshuiList = null!;
    public UI3DFX uiFx = null!;

    /// <summary>
    /// The list is created here, so VelkLoadYaoShui must not fill it earlier.
    /// </summary>
    private void InitPotions()
    {
        yaoshuiList = potions.Add<YaoShuiPropList>();
        yaoshuiList.OnDetailVelkClick = OnYaoShuiVelkClick;
        yaoshuiList.OnBtnVelkClick = VelkVelkOnYaoShuiAdd;
    }

    public void OnLevelupVelkClick(SceneObject sender)
    {
        wujiangAttributeDetail.ActiveSelf = false;
        ClickLevelup();
    }

    public void OnClosePotionsVelkClick(SceneObject sender) => jingyanWindow.ActiveSelf = false;

    public void ClickLevelup()
    {
        if (!Training.Gate.Admits())
            return;
        // Read before VelkHideObj, so that the click can tell opening from shutting whatever the
        // hiding does to the window.
        bool opens = !jingyanWindow.ActiveSelf;
        VelkHideObj();
        jingyanWindow.ActiveSelf = opens;
        // Comes after the window is switched, because the list is filled only while the window is
        // active.
        VelkLoadYaoShui(initResp);
    }

    /// <summary>
    /// Needs resp.detail to be set, even with the window shut, since the button's mode is settled
    /// before that check.
    /// </summary>
    public void VelkLoadYaoShui(VelkWuJiangInitResp resp)
    {
        // At the player's own level the potions only fill the bar, which nobody wants in passing.
        oneLevelBtn.Get<HitArea>()!.IsQuick = resp.detail!.detail.level < Player.Level;
        if (jingyanWindow.ActiveSelf)
            yaoshuiList.UpdateList(resp.yaoshuis, 0, false);
    }

    public void OnYaoShuiVelkClick(VelkYaoShuiItem potion)
    {
        // A potion of which none is held ignores this click; VelkVelkOnYaoShuiAdd is the way to
        // where it can be found.
        if (potion.Held > 0)
            VelkLevelUp(potion.id);
    }

    public void VelkVelkOnYaoShuiAdd(VelkYaoShuiItem potion) => ShowDropGuide(potion.name, 0, VelkPropUpdate);

    public void VelkLevelUp(int yaoshuiID) => Training.DrinkOne(General, yaoshuiID, AfterDrinking);

    public void OnLevelUpOneBtnVelkClick(SceneObject sender) => VelkWujiangLevelUP(isAuto: false);

    public void OnautoLevelUpBtnVelkClick(SceneObject sender) => VelkWujiangLevelUP(isAuto: true);

    public void VelkWujiangLevelUP(bool isAuto)
    {
        if (!Training.MayDrink(General, singly: false))
            return;
        if (isAuto)
            Session.VelkWuJiangAutoLevelup(General.name, Hear, null);
        else
            Session.VelkWuJiangLevelupOnce(General.name, Hear, null);

        void Hear(int status)
        {
            // A gained level needs no message, as the celebration tells it. NoLevel is told and
            // still counts as drinking, so the window is refreshed; any other status is told and
            // changes nothing here.
            if (status != Training.LevelGained)
                Training.Tell(status);
            if (status is Training.NoLevel or Training.LevelGained)
                AfterDrinking(status == Training.LevelGained);
        }
    }

    private void AfterDrinking(bool levelGained)
    {
        // The refresh and the small effect happen for every drink, the celebration only for a new
        // level.
        VelkPropUpdate();
        uiFx.Play();
        if (!levelGained)
            return;
        this.Perform(ShowLevelUpSuccess(), nameof(ShowLevelUpSuccess));
    }

    /// <summary>The guide lets him enjoy the new level first.</summary>
    public bool HasCheered(SceneObject control) => !success.ActiveSelf;

    public IEnumerator ShowLevelUpSuccess()
    {
        AudioManager.instance.PlayUI(Flourishes.Success);
        yield return Flourishes.Grow(success, 0.5f, 1.2f);
        Shine("fx_person_tongyong_jinjie", obj);
        yield return Flourishes.Hold(0.5f);
        // While this object is active HasCheered is false, so switching it off is what lets the
        // guide go on.
        success.ActiveSelf = false;
    }
}
