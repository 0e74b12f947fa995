using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The page of an event whose steps are earned and claimed one by one. For the template "timedGifts".</summary>
/// <typeparam name="T">The page's own class.</typeparam>
/// <typeparam name="TState">The event's record.</typeparam>
public abstract class TimedGiftPage<T, TState> : VelkJiangLiUIBase<T>
    where T : TimedGiftPage<T, TState>, new()
    where TState : class, new()
{
    /// <summary>The session's own record, which it ages.</summary>
    protected TState myResp = new();

    private VelkHuoDongGiftList huoDongGiftList = null!;
    private EventCountdown countdown = null!;

    /// <summary>Key of the rows' title.</summary>
    protected abstract string RowTitle { get; }

    /// <summary>What the publisher is told of gold that a gift brings.</summary>
    protected abstract string Reason(int giftId);
    protected abstract EventTime Time { get; }
    protected abstract List<VelkHuoDongGift> Gifts { get; }

    /// <summary>Of the first and the last day; a page without it has no label for them.</summary>
    protected virtual string? PeriodFormat => null;

    private Label timeLabel => Labels[0];

    protected abstract void Fetch(Action<TState?> onFinished);

    protected abstract void Claim(int giftId, Action<bool> onFinished);

    protected override void Wake()
    {
        base.Wake();
        huoDongGiftList = Objects[0].Add<VelkHuoDongGiftList>();
        huoDongGiftList.OnBtnVelkClick = OnGetBtnVelkClick;
        huoDongGiftList.ValStrFormat = Local(RowTitle);
        int first = PeriodFormat == null ? 0 : 1;
        countdown = new(Objects[1], Objects[2], Labels[first], Labels[first + 1]);
    }

    public override void VelkLoadValue()
    {
        base.VelkLoadValue();
        VelkInitPayGift();
    }

    protected virtual void VelkInitPayGift() => Fetch(Keep);

    protected void Keep(TState? state)
    {
        myResp = state ?? new();
        if (Running)
            VelkBindPayGift();
    }

    protected virtual void VelkBindPayGift()
    {
        BindRows();
        if (PeriodFormat != null)
            timeLabel.Text = Time.From == "" ? "" : string.Format(PeriodFormat, Time.From, Time.To);
        countdown.Follow(this, () => Time);
    }

    protected void BindRows() => huoDongGiftList.UpdateList(Gifts, 0, false);

    /// <summary>The reply has brought all that has changed.</summary>
    protected override void DrawAfterClaim() => VelkBindPayGift();

    public void OnGetBtnVelkClick(VelkHuoDongGift gift)
    {
        if (Time.AllowsClaim())
            Claim(gift.id, Expect(gift.rewarItemList, Reason(gift.id)));
    }
}

/// <summary>One about gold, whose button leads to the top-ups.</summary>
public abstract class GoldGiftPage<T, TState> : TimedGiftPage<T, TState>
    where T : GoldGiftPage<T, TState>, new()
    where TState : class, new()
{
    private OnClickWrapper payBtn => Clicks[0];

    protected override void Wake()
    {
        base.Wake();
        payBtn.onClick = OnPayBtnVelkClick;
    }
}

/// <summary>One about something that is done in another window, whose button leads there and back.</summary>
public abstract class ErrandGiftPage<T, TState> : TimedGiftPage<T, TState>
    where T : ErrandGiftPage<T, TState>, new()
    where TState : class, new()
{
    protected abstract void Refresh(Action<TState?> onFinished);

    protected override void VelkInitPayGift()
    {
        base.VelkInitPayGift();
        if (Time.Runs)
            Refresh(Keep);
    }

    protected static void GoTo(WindowCall window) =>
        UIController.instance.TransTo(UIController.instance.uiManager?.Object, window, true, null);
}
