/*
 * Keeps the main screen's event entries and countdowns current by reading their state once a
 * second. The routines for the two bosses, the secret store and the online gift loop without end
 * and are started from VelkDoEnable. The new role's gift goes in a circle instead:
 * BindCreateRoleGift sets the entry and starts a countdown, which binds again on reaching zero.
 * Offers get one countdown for each label, which ends with the offer or once the label's parent is
 * inactive. Nothing here lowers the times; each turn reads them afresh.
 */
using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// Entries that are there while an event runs, and those that count down.
public sealed partial class mainVelkUIManager
{
    public SceneObject? mowangBtn,
        limitBossBtn,
        secretStoreObj,
        createRoleRewardeObj,
        createRoleGiftHint,
        onlineGiftObj,
        onlineGiftHint;
    public UI3DFX? mowangFX,
        limitBossFx;
    public Label? giftLeaveTime,
        onlineGiftTime;

    private CreateRoleRewardResp? createRoleRewardinfo;

    /// <summary>Of the offers that end, from type 1 on.</summary>
    private Widgets<Label> conditionGiftTimeLabels => Labels;

    private IEnumerator MoWangFight()
    {
        while (true)
        {
            // The button needs both the event's time and the open feature, while the effect
            // follows VelkHasMoWang alone.
            Utils.SetActiveSelf(mowangBtn, Session.VelkGetMoWangResp().timesup && Features.WorldBoss.IsOpen);
            // It glows for who can still fight him.
            VelkShowFx(Session.VelkHasMoWang, mowangFX);
            yield return Wait.Seconds(1);
        }
    }

    private IEnumerator LimitBossTime()
    {
        while (true)
        {
            var boss = Session.VelkGetLimitBossResp();
            bool isDue = boss.VelkTimesUp();
            Utils.SetActiveSelf(limitBossBtn, isDue);
            // With leaveCount at 0 the button stays and only the effect stops. The test of
            // IsPlaying below keeps a running effect from starting over every second.
            if (!isDue || boss.leaveCount <= 0)
                limitBossFx?.Stop();
            else if (limitBossFx is { IsPlaying: false })
                limitBossFx.Play(ResTableFullNameWrapper.GetItem("limitboss", boss.bossName, "fx"), null);
            yield return Wait.Seconds(1);
        }
    }

    private IEnumerator ShowSecretStore()
    {
        while (true)
        {
            Utils.SetActiveSelf(secretStoreObj, Session.VelkSecretStoreTimesUp);
            yield return Wait.Seconds(1);
        }
    }

    // ---- gifts for a new role ----

    private void BindCreateRoleGift()
    {
        // A countdown from an earlier binding must end first, or it would go on writing to the
        // label after the gift has become ready or is used up.
        Stop(nameof(CreateRoleGiftTime));
        createRoleRewardinfo = Session.GetCreateRoleGift();
        bool isOpen = createRoleRewardinfo is { allRecieved: false };
        Utils.SetActiveSelf(createRoleRewardeObj, isOpen);
        if (!isOpen || createRoleRewardeObj is not { Active: true })
            return;
        bool canTake = createRoleRewardinfo!.nextTime <= 0;
        Utils.SetActiveSelf(createRoleGiftHint, canTake);
        if (canTake)
            giftLeaveTime?.Text = Local("CreateRolegift");
        else
            Start(CreateRoleGiftTime(createRoleRewardinfo), nameof(CreateRoleGiftTime));
    }

    private IEnumerator CreateRoleGiftTime(CreateRoleRewardResp gift)
    {
        while (gift.nextTime > 0 && createRoleRewardeObj is { Active: true })
        {
            giftLeaveTime?.Text = Durations.Hours(gift.nextTime);
            yield return Wait.Seconds(1);
        }
        // The loop also ends when the entry goes inactive. With time left nothing is bound then,
        // and the countdown resumes only with the next BindCreateRoleGift.
        if (gift.nextTime <= 0)
            BindCreateRoleGift();
    }

    public void OnCreateRoleRewardVelkClick(SceneObject sender)
    {
        if (createRoleRewardinfo is { allRecieved: false })
            VelkShowWindow(sender, CreateRoleRewardVelkUIManager.With(UpdateCreateRoleRewardInfo), false, null);
        else
            Hint(Local("createRoleRewardreceived"));
    }

    private void UpdateCreateRoleRewardInfo()
    {
        BindCreateRoleGift();
        VelkUpdatePlayer();
    }

    // ---- gifts for staying ----

    private IEnumerator OnlineGiftTime()
    {
        while (true)
        {
            // No gift counts as a wait of 0, which shows the hint and the ready text; whether the
            // entry itself appears is up to VelkShowOnlineGift.
            long wait = Session.VelkGetOnlineGift()?.nextTime ?? 0;
            Utils.SetActiveSelf(onlineGiftObj, Session.VelkShowOnlineGift);
            Utils.SetActiveSelf(onlineGiftHint, wait <= 0);
            onlineGiftTime?.Text = wait <= 0 ? Local("CreateRolegift") : Durations.Hours(wait);
            yield return Wait.Seconds(1);
        }
    }

    public void OnOnlineGiftVelkClick(SceneObject sender) =>
        VelkShowWindow(sender, onlinegiftVelkUIManager.With(Refresh), true, null);

    // ---- offers that end ----

    private void FillOffers() =>
        Fill(
            conditionGiftList,
            VelkConditionGiftEnableFunc,
            () =>
            {
                offersEnable = true;
                // Types start at 1 and labels at 0, so label 2 shows type 3. The index in the
                // routine's name keeps the countdowns apart, so that starting one does not replace
                // another.
                for (int i = 0; i < conditionGiftTimeLabels.Count; i++)
                    if (conditionGiftTimeLabels.Find(i) is { } label && Session.VelkInitConditionGift(i + 1) is { } gift)
                    {
                        label.Object.ActiveSelf = true;
                        StartAnew(ShowConditionGiftsTime(label, gift), $"{nameof(ShowConditionGiftsTime)}{i}");
                    }
            }
        );

    private static IEnumerator ShowConditionGiftsTime(Label label, VelkConditionGiftResp gift)
    {
        label.Text = Durations.Hours(gift.leaveTime);
        // The parent is first tested after this second, so one that is still inactive at the start
        // does not end the countdown at once.
        yield return Wait.Seconds(1);
        while (gift.leaveTime > 0 && label.Object.Parent is { Active: true })
        {
            label.Text = Durations.Hours(gift.leaveTime);
            yield return Wait.Seconds(1);
        }
        // Only an offer that has run out loses its label; if the parent went inactive first, the
        // label stays as it was.
        if (gift.leaveTime <= 0)
            label.Object.ActiveSelf = false;
    }

    private void VelkShowConditionGift(int type) =>
        VelkShowWindow(Object, ConditionGiftVelkUIManager.With(Session.VelkInitConditionGift(type), Refresh), true, null);
}
