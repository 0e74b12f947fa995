/*
 * Lets a gift be claimed when its wait is over and draws that wait as a burning stick of incense.
 * The base class runs the countdown and the drawing, while each screen supplies WaitLeft, its
 * texts and its claim. Loading a state starts CountDown anew; a claim copies the goods, sends the
 * request and loads the next state from the reply, so the next wait begins by itself. WaitLeft
 * distinguishes null, when all gifts are taken, from zero, when one is ready.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A parcel that may be opened when its stick of incense has burnt down. For the template "waitingGift".</summary>
public abstract class WaitingGiftScreen : OfferScreen
{
    /// <summary>Milliseconds that a whole stick lasts; a longer wait leaves it whole for a while.</summary>
    private const float StickLasts = 20 * 60 * 1000;

    protected Label time => Labels[0];

    /// <summary>Of the wait for the next gift; none when all are taken.</summary>
    protected abstract long? WaitLeft { get; }

    public override void VelkDoEnable() => VelkLoadValue();

    public override void VelkAfterReloadValue() => VelkLoadValue();

    protected abstract void VelkLoadValue();

    /// <summary>Lets the wait be drawn each second, and once more when it is over.</summary>
    protected IEnumerator CountDown(Action<long> draw)
    {
        // Draws before it tests, so the state at zero is shown once before the routine ends. Null
        // and negative waits both count as 0 here.
        while (true)
        {
            long left = Math.Max(0, WaitLeft ?? 0);
            draw(left);
            Burn(left);
            if (left == 0)
                yield break;
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>
    /// The root stretches the end: 5 of the 20 minutes are a quarter of the time but fill half the
    /// stick, since the root of 0.25 is 0.5. A wait of 30 minutes is capped at 1 and shows it
    /// whole.
    /// </summary>
    private void Burn(long left)
    {
        var stick = Field<Sprite>("stick");
        var ember = Field<SceneObject>("ember");
        // The last minutes take up most of the stick, so that a short wait is seen to pass too.
        stick.FillAmount = MathF.Sqrt(Math.Min(1, left / StickLasts));
        // Puts the ember at the burning edge, counted from the stick's middle: a fill of 0.5 gives
        // no shift, a full stick half its height upwards.
        ember.LocalPosition =
            stick.Object.LocalPosition + new System.Numerics.Vector3(0, (stick.FillAmount - 0.5f) * stick.Height, 0);
        ember.ActiveSelf = left > 0;
        // Asks WaitLeft and not left, because left is 0 also when all gifts are taken. Null <= 0
        // is false, so the sign then stays hidden.
        Field<SceneObject>("ready").ActiveSelf = WaitLeft <= 0;
        // Started only when it is not already playing, as this runs every second.
        if (left > 0 && Field<UI3DFX>("smoke") is { IsPlaying: false } smoke)
            smoke.Play();
    }
}

/// <summary>The gifts that welcome a new role.</summary>
public sealed class CreateRoleRewardVelkUIManager : WaitingGiftScreen
{
    private VelkReceivedItemScrollList itemList = null!;

    public override string VelkgroupName => "CreateRoleReward";

    /// <summary>
    /// Reads the session's record anew at each use, so the claim's changes show without a copy
    /// here. No record counts as all taken.
    /// </summary>
    private static CreateRoleRewardResp myResp => Session.GetCreateRoleGift() ?? new() { allRecieved = true };

    private SceneObject lingquBtn => Objects[1];

    protected override long? WaitLeft => myResp.allRecieved ? null : myResp.nextTime;

    public override void VelkInitOther()
    {
        ShowShadow = true;
        itemList = Objects[0].Add<VelkReceivedItemScrollList>();
    }

    public static WindowCall With(Action onUpdate) => new("ui_win_CreateRoleReward", [onUpdate]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        TakeUpdateAction(pars);
        WithAssets(onFinished, "ui_item_receiveditem");
    }

    protected override void VelkLoadValue()
    {
        if (Running)
            BindCreateRoleGift();
    }

    private void BindCreateRoleGift()
    {
        // When all are taken the list is not filled again and keeps its last goods.
        if (!myResp.allRecieved)
            itemList.ShowCentred(myResp.rewarItemList);
        // CountDown ends at zero, so the next gift needs a fresh routine, and one still running
        // must not go on beside it.
        StartAnew(CreateRoleGiftTime(), nameof(CreateRoleGiftTime));
    }

    private IEnumerator CreateRoleGiftTime() =>
        CountDown(left =>
        {
            time.Object.ActiveSelf = left > 0;
            time.Text = Durations.HoursOfDay(left);
            // The comparison is false for null, so the button is off both during the wait and when
            // nothing is left.
            VelkButtonHelper.VelkSetButtonEnabledOrange(lingquBtn, WaitLeft <= 0, false);
        });

    public void OnLingquBtnVelkClick(SceneObject sender)
    {
        if (myResp.allRecieved)
        {
            Hint(Local("createRoleRewardreceived"));
            return;
        }
        // The reply writes the next gift into the same record.
        List<VelkRewardItem> rewards = [.. myResp.rewarItemList];
        Takings.Expect();
        Session.GetCreateRoleGift(
            reply =>
            {
                // Caller and countdown are refreshed after a refusal too; only the goods depend on
                // success.
                onUpdate?.Invoke();
                BindCreateRoleGift();
                if (reply.success)
                    Takings.Show(rewards, () => OnCloseBtnVelkClick(Object));
            },
            null
        );
    }
}

/// <summary>The gifts of every day for who stays a while.</summary>
public sealed class onlinegiftVelkUIManager : WaitingGiftScreen
{
    private VelkPayGiftItemRewardProp reward0 = null!,
        reward1 = null!;
    private VelkOnlineGiftResp myResp = new();

    public override string VelkgroupName => "onlinegift";

    private SceneObject lingquBtn => Objects[2];

    protected override long? WaitLeft => myResp.allRecieved ? null : myResp.nextTime;

    public override void VelkInitOther()
    {
        BePopup();
        reward0 = Objects[0].Add<VelkPayGiftItemRewardProp>();
        reward1 = Objects[1].Add<VelkPayGiftItemRewardProp>();
    }

    public static WindowCall With(Action onUpdate) => new("ui_win_onlinegift", [onUpdate]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        TakeUpdateAction(pars);
        onFinished();
    }

    protected override void VelkLoadValue()
    {
        // Fetched before the test for Running, so that myResp is current even when nothing can be
        // drawn yet.
        Session.VelkInitOnlineGift(state => myResp = state ?? new() { allRecieved = true });
        if (!Running)
            return;
        // With no goods in the answer the two places keep what they showed.
        if (myResp.rewarItemList.Count > 0)
            VelkPayGiftItemRewardProp.FillCentred([reward0, reward1], myResp.rewarItemList);
        StartAnew(ShowTime(), nameof(ShowTime));
    }

    private void VelkUpdateValue()
    {
        onUpdate?.Invoke();
        VelkLoadValue();
    }

    private IEnumerator ShowTime() =>
        CountDown(left =>
        {
            time.Text =
                myResp.allRecieved ? Local("onlinegiftallreceived")
                : left > 0 ? Durations.Minutes(left)
                : "";
            // Passed as forced until all gifts are taken; OnLingquBtnVelkClick answers an early
            // press with a hint.
            VelkButtonHelper.VelkSetButtonEnabledOrange(lingquBtn, WaitLeft <= 0, forceEnabled: !myResp.allRecieved);
        });

    public void OnLingquBtnVelkClick(SceneObject sender)
    {
        // Null means all taken and a positive wait means too early, each with its own hint. Only a
        // wait of zero or less goes on to the request.
        if (WaitLeft is null or > 0)
        {
            Hint(Local(myResp.allRecieved ? "onlinegiftallreceived" : "onlinegifttime"));
            return;
        }
        // The reply writes the next gift into the same record.
        List<VelkRewardItem> rewards = [.. myResp.rewarItemList];
        Takings.Expect();
        Session.VelkGetOnlineGift(
            success =>
            {
                // Runs before the test of success, so a refused claim also brings the screen back
                // in line with the session.
                VelkUpdateValue();
                if (!success)
                    return;
                Takings.ReportGold(GeneralSDKDef.OnlineGift);
                Takings.Show(rewards);
            },
            null
        );
    }
}
