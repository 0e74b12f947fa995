/*
 * Handles the audience bought with gold, from the click to the closing of the gift panel. A click
 * checks the remaining count and the gold, then asks the server; a good reply updates the counts
 * and starts the coroutine that plays the dragon and afterwards shows the gifts. Flags shared
 * between the click handlers and the running coroutines cut these effects short. Asking again from
 * the gift panel skips the dragon, and closing the panel brings it back for the next time.
 */
using System.Collections;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// An audience is paid in gold and brings its gifts at once, behind a rising dragon.
public sealed partial class ConquerLookForVelkUIManager
{
    /// <summary>
    /// Up to four fight souls go into the ordinary list; from the fifth on all the gifts move to
    /// fightSoulList.
    /// </summary>
    private const int FewSouls = 4;
    private const float DragonSeconds = 2,
        GiftSeconds = 0.2f;

    /// <summary>The dragon rises only before the first of several audiences in a row.</summary>
    private bool isShowFx = true;
    /// <summary>
    /// Set by a click and read once a frame by the waiting loop of the dragon.
    /// </summary>
    private bool isHurried;
    /// <summary>
    /// Once set, it ends the wait for the current gift and for those after it.
    /// </summary>
    private bool isStopItemFx;

    private SceneObject rewardPanel = null!,
        reloadBtn = null!;
    private VelkReceivedItemScrollList itemList = null!,
        fightSoulList = null!;
    private SkeletalAnimation GoldRewardFx = null!;
    private UI3DFX tenglong = null!;
    private Label leaveCount = null!,
        goldCount = null!,
        reGold = null!,
        reLevelCount = null!;

    /// <summary>
    /// Relies on initLookFor having been loaded with its goldLookFor; there is no check for null
    /// here.
    /// </summary>
    private VelkGoldLookFor Audiences => initLookFor.goldLookFor!;

    private void TakeAudienceWidgets()
    {
        rewardPanel = Objects[3];
        itemList = Objects[4].Add<VelkReceivedItemScrollList>();
        fightSoulList = Objects[5].Add<VelkReceivedItemScrollList>();
        GoldRewardFx = Objects[16].GetOrAdd<SkeletalAnimation>();
        tenglong = Effects[0];
        leaveCount = Labels[0];
        goldCount = Labels[1];
        reGold = Labels[12];
        reLevelCount = Labels[13];
        var (rewardSureClick, rewardCloseClick, RewardReLoadClick) = (Clicks[0], Clicks[1], Clicks[2]);
        // Confirming and closing do the same, since the gifts have been received by the time the
        // panel opens.
        rewardSureClick.onClick = rewardCloseClick.onClick = VelkCloseReward;
        RewardReLoadClick.onClick = ReLoadLookForClick;
        reloadBtn = RewardReLoadClick.Object;
    }

    public void VelkBindGoldLookforValue()
    {
        // Count and price each stand twice, on the visit screen and on the gift panel, and are
        // written together so that they agree.
        leaveCount.Text = reLevelCount.Text = Local("conquerVisit_Leavecount", Audiences.leaveCount, Audiences.totalCount);
        goldCount.Text = reGold.Text = $"{Audiences.needGold}";
        GrowthDesk.Offer(Field<SceneObject>("attend"), Audiences.leaveCount > 0);
    }

    /// <summary>
    /// Tells the player as well as the caller: with nothing left it shows a hint and returns false.
    /// </summary>
    public bool CheckLeaveCount()
    {
        if (Audiences.leaveCount <= 0)
            Hint(Local("conquerVisit_GoldLookingForNoCount"));
        return Audiences.leaveCount > 0;
    }

    public void OnGoldLookForBtnVelkClick(SceneObject sender)
    {
        // The count is checked before the gold, so nobody is sent to buy gold for an audience that
        // is used up.
        if (!CheckLeaveCount())
            return;
        if (!TopBar.CheckGold(Audiences.needGold))
        {
            string text = Local("NotEnoughMoneyToGlodLookFor");
            Confirm(text, () => TopBar.AddGold(null), "BuyTitle");
            return;
        }
        PublisherReports.SpendsGold(Audiences.needGold, "ZlzyGoldVisit");
        // Read before the request goes out. ShowReward uses these names to prepare the gifts and
        // to find the generals to present.
        allWuJiangs = Session.GetAllWuJiangNames();
        Session.VelkConquerGoldLookFor(OnAttended, null);
    }

    private void OnAttended(VelkrespTianziLookFor reply)
    {
        // A refusal leaves counts and gifts as they were and picks its text by the name of the
        // status.
        if (reply.status != VelkTianziLookforStatus.Success)
        {
            Hint(Local($"conquerVisit_tianziresp_{reply.status}"));
            return;
        }
        // Copied into the existing object, which initLookFor goes on holding.
        Audiences.CopyFrom(reply.goldLookFor);
        rewardItems = reply.rewards;
        ShowStock();
        Start(ShowGlodLookForFx());
    }

    public IEnumerator ShowGlodLookForFx()
    {
        tenglong.Stop();
        if (isShowFx)
        {
            // Nothing else can be begun under the dragon.
            var veil = Field<SceneObject>("veil");
            LookForObj.ActiveSelf = false;
            veil.ActiveSelf = true;
            tenglong.Play();
            Flourishes.Sound("sound_skill_dragon", VelkgroupName);
            // Cleared right before the wait, or a click from an earlier audience would end this
            // one at once.
            isHurried = false;
            // Waits in real time, a frame at a time. Begun at 10.0 it ends at 12.0, or in the
            // first frame after a click.
            for (float start = Clock.Real; !isHurried && Clock.Real - start < DragonSeconds; )
                yield return null;
            if (isHurried)
                tenglong.Stop();
            veil.ActiveSelf = false;
        }
        ShowReward(rewardItems, mayComeAgain: true);
        // The labels are renewed after the wait, so the new count does not show before the gifts
        // do.
        VelkBindGoldLookforValue();
    }

    /// <summary>Who has seen the dragon often enough goes on to the gifts.</summary>
    public void OnHurryVelkClick(SceneObject sender) => isHurried = true;

    public void ShowReward(List<VelkRewardItem> rewards, bool mayComeAgain)
    {
        rewardPanel.ActiveSelf = true;
        GoldRewardFx.Play();
        reloadBtn.ActiveSelf = mayComeAgain;
        GrowthDesk.Offer(reloadBtn, Audiences.leaveCount > 0);
        // Decides which list is used. Of six gifts, five of them souls, all six go to
        // fightSoulList; with four souls they go to itemList.
        bool manySouls = rewards.Count(reward => reward.itemName.StartsWith("fightsoul_", StringComparison.Ordinal)) > FewSouls;
        itemList.Object.ActiveSelf = !manySouls;
        fightSoulList.Object.ActiveSelf = manySouls;
        (manySouls ? fightSoulList : itemList).ShowCentred(Recruiting.AsReceived(rewards, allWuJiangs));
        Start(ShowFx(manySouls));
        // A large batch of souls appears together, without the gift-by-gift effect and without the
        // window for generals.
        if (manySouls)
            return;
        Start(showItemFx(itemList.VelkItems), nameof(showItemFx));
        if (VelkShowWuJiangItem.Among(rewards.Select(reward => reward.itemName), allWuJiangs) is { Count: > 0 } generals)
            UIController.instance.ShowWindow(UIController.instance.Object, ShowWujiangVelkUIManager.With(generals), true, null);
    }

    public IEnumerator showItemFx(SceneObject[] cells)
    {
        // Asking again is shut off until the last gift is in place.
        VelkDisableButton(reloadBtn);
        isStopItemFx = false;
        // All cells are hidden first and then shown one after another, each shrinking from 1.2 to
        // full size in 0.2 seconds, so five gifts take about one second.
        foreach (var cell in cells)
            cell.ActiveSelf = false;
        yield return null;
        foreach (var cell in cells)
        {
            cell.ActiveSelf = true;
            // When isStopItemFx is set this loop is left or skipped for each remaining cell, and
            // they all appear in the same frame.
            for (float start = Clock.Real; !isStopItemFx && Clock.Real - start < GiftSeconds; )
            {
                float size = MyTween.EaseInCirc(1.2f, 1, (Clock.Real - start) / GiftSeconds);
                cell.LocalScale = new(size, size, 1);
                yield return null;
            }
            // The loop ends on a frame where the size has not quite reached 1, so it is set
            // exactly here.
            cell.LocalScale = new(1);
        }
        VelkEnableButton(reloadBtn);
    }

    public IEnumerator ShowFx(bool isFightSoul)
    {
        // Lets one frame pass after the list was filled before its cells are arranged and their
        // effects played.
        yield return null;
        var list = isFightSoul ? fightSoulList : itemList;
        list.Reposition();
        list.VelkplayFx();
    }

    /// <summary>Gifts that are still on their way appear at once.</summary>
    public void ReLoadLookForClick(SceneObject sender)
    {
        // Stays off until the panel is closed, which is what makes several audiences one row.
        isShowFx = false;
        isStopItemFx = true;
        OnGoldLookForBtnVelkClick(sender);
    }

    public void VelkCloseReward(SceneObject sender)
    {
        rewardPanel.ActiveSelf = false;
        // The dragon hid the visit screen, and this brings it back.
        LookForObj.ActiveSelf = true;
        isShowFx = true;
    }
}
