/*
 * Decides which buttons stand on the main screen's bars, lays the bars out and folds the bottom
 * one. VelkDoUnlock clears a flag for each bar, starts DoWhenUnlock to block input, and fills the
 * bars through Fill, whose callbacks set the flags again. DoWhenUnlock lifts the block once all
 * six are set, so each bar's path has to end in setting its flag. The EnableFunc predicates answer
 * for one button by its name, from open features, running events and the switches in Sdk. The
 * folded state is static and outlives the window, so FillBars applies it again each time.
 */
using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The bars of features: each button comes when its feature opens, or while its event runs.
public sealed partial class mainVelkUIManager
{
    /// <summary>The bar at the bottom is folded. It stays so while the game runs.</summary>
    private static bool shrinked;

    /// <summary>
    /// Null where the window has no such bar; Fill then reports it as set.
    /// </summary>
    public ButtonList? rightList,
        topRightList,
        bottomLeftList,
        conditionGiftList,
        secondBottomList;
    public SceneObject? chuzhengBtn,
        shrinkObj,
        freePowerObj,
        nextUnlock;
    public Sprite? freePowerLogo,
        nextUnlockIcon;
    public Label? freePowerLabel,
        nextUnlockLabel,
        activityPveTitle;
    public UI3DFX? freePowerFx;

    /// <summary>
    /// Cleared together in VelkDoUnlock; one left false keeps AreBarsSet false and with it the
    /// block on input.
    /// </summary>
    private bool bottomEnable,
        secondBottomEnable,
        rightEnable,
        topRightEnable,
        bottomLeftEnable,
        offersEnable;
    private int freePowerType;

    public bool VelkFreePowerHint() => Session.VelkShowFreePower;

    /// <summary>Whether all bars have settled and can be seen.</summary>
    public bool ShowHint(SceneObject? sender) => AreBarsSet && !shrinked;

    public bool AreBarsMoving { get; private set; }

    private bool AreBarsSet =>
        bottomEnable && rightEnable && topRightEnable && bottomLeftEnable && secondBottomEnable && offersEnable;

    private static void VelkShowFx(bool show, UI3DFX? effect)
    {
        if (show)
            Play(effect);
        else
            effect?.Stop();
    }

    private void VelkDoUnlock()
    {
        // Has to come before the coroutine and the fills: a flag left true would let DoWhenUnlock
        // end before that bar is laid out.
        bottomEnable = secondBottomEnable = rightEnable = topRightEnable = bottomLeftEnable = offersEnable = false;
        freePowerType = Session.VelkFreePowerInit.freePowerType;
        // Type 2 takes the shiqin picture and text and type 1 the chigua ones; other values leave
        // both as they are.
        if (freePowerType is 1 or 2)
        {
            string kind = freePowerType == 2 ? "shiqin" : "chigua";
            freePowerLogo?.Name = $"ui_main_{kind}";
            freePowerLabel?.Text = Local($"freepower_{kind}");
        }
        StartAnew(DoWhenUnlock(), nameof(DoWhenUnlock));
        // Filled at once, since it does not depend on the bottom bar; the others may have to wait
        // until that has slid in.
        Fill(secondBottomList, VelkSecondBottomEnableFunc, () => secondBottomEnable = true);
        // A folded bar opens for a new button.
        if (bottomList is { Running: true } && bottomList.hasNewUnlock(VelkbottomEnableFunc))
            bottomList.DirectSlideIn(() =>
            {
                Shrinked(false);
                FillBars();
            });
        else
            FillBars();
    }

    private void FillBars()
    {
        // Turns the arrow to match the state kept from before, without an animation.
        Shrinked(shrinked);
        Fill(
            bottomList,
            VelkbottomEnableFunc,
            () =>
            {
                // The bar is laid out first and then, if it was folded, put away again before it
                // counts as set.
                if (shrinked)
                    bottomList?.DirectSlideOut(null);
                bottomEnable = true;
            }
        );
        Fill(
            rightList,
            VelkrightEnableFunc,
            () =>
            {
                rightEnable = true;
                PlayAll(rightList);
            }
        );
        Fill(
            topRightList,
            VelktopRightEnableFunc,
            () =>
            {
                topRightEnable = true;
                PlayAll(topRightList);
                BindCreateRoleGift();
                if (Session.activityPveTitle != "")
                    activityPveTitle?.Text = Session.activityPveTitle;
            }
        );
        Fill(
            bottomLeftList,
            VelkbottomLeftEnableFunc,
            () =>
            {
                bottomLeftEnable = true;
                // These names have to be in lower case, because PlayAll lowers each effect's name
                // before it compares.
                PlayAll(bottomLeftList, "mailfx", "freepowerfx");
            }
        );
        // None of the fills above sets offersEnable, and DoWhenUnlock goes on waiting until it is
        // true.
        FillOffers();
        // These two objects are switched apart from the bars, but by the same rules as the buttons
        // Chuzheng and FreePower.
        Utils.SetActiveSelf(chuzhengBtn, VelkbottomEnableFunc("Chuzheng"));
        Utils.SetActiveSelf(freePowerObj, IsFreePowerOn);
        VelkLoadWiseskillHintItem();
    }

    /// <summary>A bar that the window lacks, or that is hidden, is as good as set: nobody must wait for it.</summary>
    private static void Fill(ButtonList? bar, Predicate<string> isShown, Action onSet)
    {
        // Only a bar that is laid out anew loses the events that have ended and the gifts that have been taken.
        if (bar is { Running: true })
            bar.ForeachEnable(isShown, onSet, withoutAni: bar.buttons.Exists(button => !isShown(button.Name)));
        else
            onSet();
    }

    /// <summary>The effects of a bar's buttons, up to the first of those that run by rules of their own.</summary>
    private static void PlayAll(ButtonList? bar, params string[] until)
    {
        // A missing bar gives an empty list here, so callers need not check for one.
        foreach (var effect in bar?.Object.GetBelow<UI3DFX>(inactive: false) ?? [])
        {
            // Ends the whole loop, not just this effect: with glow, mailfx and spark in that order
            // only glow is played, so the order of the objects counts.
            if (until.Contains(effect.Object.Name.ToLowerInvariant()))
                return;
            Play(effect);
        }
    }

    /// <summary>Nothing is touched while buttons move.</summary>
    private IEnumerator DoWhenUnlock()
    {
        // The cover goes up before the first yield and comes down in the finally block, which also
        // runs if the enumerator is disposed midway.
        VelkLoading.instance.ShowCollider();
        AreBarsMoving = true;
        try
        {
            // Yields once before the first look, so the cover stays for at least one frame even if
            // the bars are set at once.
            do yield return null;
            while (!AreBarsSet);
        }
        finally
        {
            AreBarsMoving = false;
            VelkLoading.instance.HideCollider();
        }
    }

    // ---- what stands on each bar ----

    private static bool IsSelling => !Sdk.HideSubmit;
    private static bool IsEventful => !Sdk.HideSubmit && !Sdk.HideActivity;
    /// <summary>
    /// Builds on IsEventful, so any one of HideSubmit, HideActivity and HideChannel is enough to
    /// hide a button.
    /// </summary>
    private static bool IsEverywhere => IsEventful && !Sdk.HideChannel;
    private static bool IsNotReviewed => !Sdk.IsPlatformSubmit;
    /// <summary>
    /// Like IsEverywhere, but it asks IsPlatformSubmit in place of HideSubmit, so the two differ
    /// when only one of those switches is set.
    /// </summary>
    private static bool IsOffered => !Sdk.IsPlatformSubmit && !Sdk.HideActivity && !Sdk.HideChannel;

    /// <summary>
    /// Shared by the button on the lower left bar and by freePowerObj, so that both follow one
    /// rule.
    /// </summary>
    private bool IsFreePowerOn => Features.Bag.IsOpen && VelkFreePowerHint();

    /// <summary>
    /// A name without a case is shown. A new button that depends on a feature therefore needs its
    /// own line here, or it stands there from the start. Names are compared exactly, so legion and
    /// Legion would be two different buttons.
    /// </summary>
    public bool VelkbottomEnableFunc(string button) =>
        button switch
        {
            "Chuzheng" => Features.Campaign.IsOpen,
            "Package" => Features.Bag.IsOpen,
            "WiseSkillBtn" => Features.WiseSkills.IsOpen,
            "legion" => Features.Legion.IsOpen && IsSelling,
            "DianJiang" => Features.Recruiting.IsOpen,
            "WuJiang" => Features.Generals.IsOpen,
            "HuntSoul" => Features.FightSouls.IsOpen,
            "BaGua" => Features.Maze.IsOpen,
            _ => true,
        };

    /// <summary>
    /// HuoDong hangs on SideMode rather than on a feature: while that is null the button is left
    /// out.
    /// </summary>
    public bool VelkSecondBottomEnableFunc(string button) =>
        button switch
        {
            "pvpLadder" => Features.Ladder.IsOpen && !Sdk.HideChannel,
            "HuoDong" => SideMode != null,
            "Explore" => Features.Explore.IsOpen,
            "ZhuLu" => Features.Conquest.IsOpen,
            _ => true,
        };

    public bool VelkrightEnableFunc(string button) =>
        button switch
        {
            "ZhaoXiang" => Features.Summoning.IsOpen,
            "login" => Features.Bag.IsOpen && IsSelling && !Sdk.HideChannel,
            "DailyTask" => Features.DailyTasks.IsOpen,
            "Tavern" => Features.Bonding.IsOpen,
            _ => true,
        };

    /// <summary>
    /// An event's button needs both its event in the session and the Sdk switches. RewardWuJiang
    /// goes by its status instead and disappears once that is FINISHED, and DayPayLittle gets false
    /// in every case.
    /// </summary>
    public bool VelktopRightEnableFunc(string button) =>
        button switch
        {
            "Jiangli" => Features.Rewards.IsOpen && IsEventful,
            "MonthCardGift" => Session.VelkShowMonthCardGift && IsNotReviewed,
            "LimitWuJiang" => Session.VelkShowLimitWuJiangActivity && IsEverywhere,
            "RewardWuJiang" => Features.Summoning.IsOpen
                && Session.VelkGetRewardWuJiangInit().rewardWuJiangStatus != VelkERewardWuJiangStatus.FINISHED,
            "Roulette" => Session.VelkShowRouletteActivity && IsEverywhere,
            "JuBaoPen" => Session.VelkShowJuBaoPenActivity && IsEverywhere,
            "BigMillionaire" => Session.VelkShowDiceActivity && IsEverywhere,
            "dailypayBtn" => Session.VelkShowDailyPayGift && IsEventful,
            "dailyconsumeBtn" => Session.VelkShowSpendGoldGift && IsEventful,
            "Snowman" => Session.VelkShowSnowman && IsSelling,
            "Activitypve" => Session.ShowActivityPveActivity && IsSelling,
            "DayPayLittle" => false,
            "CaoChuanJieJian" => Session.VelkShowCaoChuanJieJian && IsNotReviewed,
            "DaYanSanJun" => Session.VelkShowDaYanSanJun && IsNotReviewed,
            _ => true,
        };

    /// <summary>
    /// Chat needs three things at once: a ChatType other than 0, the open feature and no
    /// HideChannel. FBCommunity gets false in every case.
    /// </summary>
    public bool VelkbottomLeftEnableFunc(string button) =>
        button switch
        {
            "FreePower" => IsFreePowerOn,
            "friend" => Features.Friends.IsOpen && IsEverywhere,
            "liaotian" => Session.ChatType != 0 && Features.Chat.IsOpen && !Sdk.HideChannel,
            "FBCommunity" => false,
            "hailiangyuanbao" => Features.GoldGuide.IsOpen && IsEventful,
            "Rank" => Features.Leaderboards.IsOpen && IsSelling && !Sdk.HideChannel,
            _ => true,
        };

    /// <summary>
    /// Gifts tied to a condition are told apart by the numbers 1 to 7, which have to match what
    /// VelkConditionGiftStatus expects.
    /// </summary>
    public bool VelkConditionGiftEnableFunc(string button) =>
        button switch
        {
            "LifeTimeCardgift" => Session.ShowLifeTimeCardGift && IsNotReviewed,
            "GoalTask" => Session.VelkShowGoalTask && IsEventful,
            "FirstPaygift" => Session.VelkShowFirstPayGift && IsSelling,
            "LeiJiLoginGift" => Session.VelkShowLeiJiLoginGift && IsNotReviewed,
            "buyGiftBtn" => Session.VelkShowBuyGift && IsSelling,
            "PlayerLevelGift" => Session.VelkConditionGiftStatus(1) && IsEverywhere,
            "AdvanceGift" => Session.VelkConditionGiftStatus(2) && IsEverywhere,
            "BuyTenGift" => Session.VelkConditionGiftStatus(3) && IsOffered,
            "HorseLevelGift" => Session.VelkConditionGiftStatus(4) && IsEverywhere,
            "HuntSoulLevelGift" => Session.VelkConditionGiftStatus(5) && IsOffered,
            "SwornGift" => Session.VelkConditionGiftStatus(6) && IsOffered,
            "EquipBookGift" => Session.VelkConditionGiftStatus(7) && IsOffered,
            _ => true,
        };

    // ---- folding ----

    public void OnShrinkVelkClick(SceneObject sender)
    {
        if (bottomList == null)
            return;
        // A click turns the present state round, so a folded bar opens. The value is copied
        // because shrinked changes only when the slide is done.
        bool opens = shrinked;
        StartAnew(ShrinkRotate(opens), nameof(ShrinkRotate));
        // While the bar is still opening shrinked remains true, so ShowHint holds back until the
        // slide ends.
        if (opens)
            bottomList.SlideIn(() => shrinked = false);
        else
            bottomList.SlideOut(() => shrinked = true);
    }

    private IEnumerator ShrinkRotate(bool opens)
    {
        // The arrow stands at 90 degrees for an open bar and at 0 for a folded one, as in
        // Shrinked.
        var (start, end) = opens ? (0, 90) : (90, 0);
        // Runs for as long as the bar's own slide takes. With a slideTime of 0 the loop is
        // skipped, so nothing is divided by it.
        for (float begin = Clock.Real; Clock.Real - begin < bottomList!.slideTime; )
        {
            // When opening with a slideTime of 0.4, after 0.1 seconds this gives 0 + 90 * 0.1 /
            // 0.4 = 22.5 degrees.
            TurnArrow(start + (end - start) * (Clock.Real - begin) / bottomList.slideTime);
            yield return null;
        }
        // The last step of the loop falls short of the end, so the final angle is set outright.
        TurnArrow(end);
    }

    private void TurnArrow(float degrees) => shrinkObj?.LocalAngles = new(0, 0, degrees);

    /// <summary>
    /// Sets the state and the arrow together, so that they cannot disagree where no slide is
    /// played.
    /// </summary>
    private void Shrinked(bool value)
    {
        shrinked = value;
        TurnArrow(value ? 0 : 90);
    }

    // ---- what opens next ----

    private void VelkBindUnlock()
    {
        // In the end the way to the conquest stands in its place.
        List<string> rows = Sdk.HideSubmit || Features.Conquest.IsOpen ? [] : NextUnlock.Rows();
        Utils.SetActiveSelf(nextUnlock, rows.Count > 0);
        // The object is hidden by now, and rows[0] below would fail on an empty list.
        if (rows.Count == 0)
            return;
        // The picture comes from the first row alone, while the text is made from the whole list.
        if (nextUnlockIcon != null)
            (nextUnlockIcon.Atlas, nextUnlockIcon.Name) = (
                NextUnlock.Cell(rows[0], VelkPlayerCourseTbl.atlas),
                NextUnlock.Cell(rows[0], VelkPlayerCourseTbl.icon)
            );
        nextUnlockLabel?.Text = NextUnlock.Text(rows);
    }
}
