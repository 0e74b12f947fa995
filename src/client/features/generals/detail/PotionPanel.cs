/*
 * Lets the player raise the general with potions, either by picking one from the list or by the
 * buttons for one level and for as many as possible. Each way asks Training first whether a dose
 * is allowed, then calls the server through Session. A reply that means a potion was drunk ends in
 * AfterDrinking, which updates the hall and then tells onDrunk.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Levels from potions.</summary>
public sealed class PotionPanel : HallPanel
{
    private const int OneBesideAll = -100;

    public SceneObject oneLevelBtn = null!,
        allLevelsBtn = null!;
    public YaoShuiPropList yaoshuiList = null!;

    /// <summary>Learns whether he has gained a level.</summary>
    public Action<bool>? onDrunk;

    protected override void Wake()
    {
        base.Wake();
        yaoshuiList.OnDetailVelkClick = OnYaoShuiVelkClick;
        yaoshuiList.OnBtnVelkClick = VelkVelkOnYaoShuiAdd;
    }

    protected override void VelkLoadValue()
    {
        // At the player's own level the potions only fill the bar, which nobody wants in passing, and one button is enough.
        bool canRise = Training.CanRise(wuJiang);
        oneLevelBtn.Get<HitArea>()!.IsQuick = canRise;
        oneLevelBtn.GetBelow<Label>()[0].Text = Local(canRise ? "detail_one_level" : "detail_save_exp");
        allLevelsBtn.ActiveSelf = canRise;
        VelkButtonHelper.PlaceBeside(oneLevelBtn, allLevelsBtn, OneBesideAll);
        yaoshuiList.UpdateList(Session.VelkGetYaoShuis(), 0, false);
        // Uses the same test as VelkWujiangLevelUP, so a button is offered just when its click
        // would get past MayDrink.
        foreach (var button in (SceneObject[])[oneLevelBtn, allLevelsBtn])
            GrowthDesk.Offer(button, Training.Refusal(wuJiang, singly: false) == null);
    }

    public void OnClosePotionsVelkClick(SceneObject sender) => Hide();

    /// <summary>
    /// A potion of which none is held does nothing here.
    /// </summary>
    public void OnYaoShuiVelkClick(VelkYaoShuiItem potion)
    {
        if (potion.Held > 0)
            VelkLevelUp(potion.id);
    }

    public void VelkVelkOnYaoShuiAdd(VelkYaoShuiItem potion) => Hall.ShowDropGuide(potion.name, 0, Hall.VelkPropUpdate);

    /// <summary>
    /// A single dose is judged more mildly than the buttons. A level 5 general with a full bar
    /// under a level 5 player may still drink one, since 5 is below the head start of 10, while the
    /// buttons refuse him.
    /// </summary>
    public void VelkLevelUp(int yaoshuiID) => Training.DrinkOne(wuJiang, yaoshuiID, AfterDrinking);

    public void OnLevelUpOneBtnVelkClick(SceneObject sender) => VelkWujiangLevelUP(isAuto: false);

    public void OnautoLevelUpBtnVelkClick(SceneObject sender) => VelkWujiangLevelUP(isAuto: true);

    public void VelkWujiangLevelUP(bool isAuto)
    {
        if (!Training.MayDrink(wuJiang, singly: false))
            return;
        if (isAuto)
            Session.VelkWuJiangAutoLevelup(wuJiang.name, Hear, null);
        else
            Session.VelkWuJiangLevelupOnce(wuJiang.name, Hear, null);

        void Hear(int status)
        {
            // A gained level is left to the celebration; every other status is put into words.
            if (status != Training.LevelGained)
                Training.Tell(status);
            // NoLevel also counts as drunk: the potion is spent and the bar has moved, so the
            // panels must be redrawn.
            if (status is Training.NoLevel or Training.LevelGained)
                AfterDrinking(status == Training.LevelGained);
        }
    }

    private void AfterDrinking(bool levelGained)
    {
        Hall.VelkPropUpdate();
        onDrunk?.Invoke(levelGained);
    }
}
