/*
 * Sells stamina for gold within a count that depends on the VIP level. StaminaScreen owns the flow
 * and keeps the latest reply in offer, while its two subclasses draw that offer in InitValue and
 * choose the top-up window in OpenTopUp. Opening the window asks Session for the offer, and the
 * reply passes through Draw to InitValue. A purchase starts in Buy, and its reply returns through
 * LoadValue to the same Draw.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Stamina for gold, so many times a day as the VIP level allows.</summary>
public abstract class StaminaScreen : OfferScreen
{
    /// <summary>
    /// Starts as a blank reply so that InitValue has something to read before the first answer
    /// arrives.
    /// </summary>
    protected BuyResp offer = new();

    public override string VelkgroupName => "buyPower";

    /// <summary>
    /// Falls back to 0 without data for the current VIP level, and Buy then treats the allowance as
    /// used up.
    /// </summary>
    protected static int Allowance => Session.VelkSysInfo.CurrentVIPBuyCount?.pveCount ?? 0;

    protected abstract void InitValue();

    protected abstract void OpenTopUp(bool lacksGold);

    public override void VelkInitOther() => BePopup();

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        TakeUpdateAction(pars);
        // A caller that passes no action still gets the top bar refreshed after a purchase.
        onUpdate ??= TopBar.UpdateValue;
        VelkAfterReloadValue();
        onFinished();
    }

    public override void VelkAfterReloadValue() => Session.VelkInitBuyPower(Draw);

    private void Draw(BuyResp? state)
    {
        // A null reply keeps the previous offer, so the labels hold their last known numbers.
        offer = state ?? offer;
        InitValue();
    }

    /// <summary>The top-up window may call it after it has taken this one's place.</summary>
    protected void UpdateValue()
    {
        if (Closed)
            return;
        onUpdate?.Invoke();
        InitValue();
    }

    protected void Buy()
    {
        // The allowance is tested before the gold. With 3 of 3 bought, the player gets a plain
        // hint if FirstWithMore finds nothing, and otherwise a question that leads to the top-up.
        // With 2 of 3 bought, a price of 100 and 50 gold, the question is about gold.
        if (offer.buyCount >= Allowance && VelkCheckStatusHelper.FirstWithMore(r => r.pveCount) == null)
            Hint(Local("leavecountnotenough"));
        else if (offer.buyCount >= Allowance)
            Confirm(Local("buypowercountnotenough"), () => TopUp(lacksGold: false), sure: "vipup");
        else if (Player.gold < offer.price)
            Confirm(Local("buy_gold"), () => TopUp(lacksGold: true), "BuyTitle");
        else
        {
            PublisherReports.SpendsGold(offer.price, GeneralSDKDef.BuyPower);
            Session.VelkBuyPower(LoadValue, null);
        }
    }

    private void TopUp(bool lacksGold)
    {
        if (!Payment.ByPublisher())
            OpenTopUp(lacksGold);
    }

    private void LoadValue(BuyResp? state)
    {
        Draw(state);
        onUpdate?.Invoke();
        if (state is { success: true })
            Hint(Local("buySuccess"));
    }
}

/// <summary>It also counts down to the stamina that comes back by itself.</summary>
public sealed class buypowerVelkUIManager : StaminaScreen
{
    private Label des => Labels[0];
    private Label lbTips => Labels[1];
    private Label nextTime => Labels[2];
    private Label fullTime => Labels[3];
    private Button btnBuy => Buttons[0];
    private SceneObject activityObj => Objects[3];

    public static WindowCall With(Action onUpdate) => new("ui_win_buypower", [onUpdate]);

    public override void VelkDoEnable() => StartAnew(ShowPowerTime(), nameof(ShowPowerTime));

    protected override void InitValue()
    {
        activityObj.ActiveSelf = Session.VelkShowBuyPowerActivity;
        des.Text = Local("buyPower_des", offer.num, offer.price);
        // Keeps the remainder from going negative: 4 bought with an allowance of 3 shows 0, not
        // -1.
        lbTips.Text = Local("buyPower_todayCount", Math.Max(0, Allowance - offer.buyCount), Allowance);
        VelkButtonHelper.VelkSetButtonEnabledOrange(btnBuy, offer.buyCount < Allowance, true);
    }

    private IEnumerator ShowPowerTime()
    {
        var (nextObj, fullObj, fullHint) = (Objects[0], Objects[1], Objects[2]);
        while (Player.power < Player.maxPower)
        {
            long next = Math.Max(0, Session.NextPowerTime);
            nextTime.Text = Durations.Hours(next);
            // The next point arrives after next, so just the points behind it cost a whole step.
            // With 97 of 100, a step of 300 and next at 120, this gives 120 + 2 * 300 = 720.
            fullTime.Text = Durations.Hours(next + (Player.maxPower - Player.power - 1) * Player.powerStep);
            nextObj.ActiveSelf = fullObj.ActiveSelf = true;
            fullHint.ActiveSelf = false;
            yield return Wait.Seconds(1);
        }
        // Reached once the stamina is full, also when it was full at the start and the loop never
        // ran.
        nextObj.ActiveSelf = fullObj.ActiveSelf = false;
        fullHint.ActiveSelf = true;
    }

    protected override void OpenTopUp(bool lacksGold) =>
        VelkChangeWindow(Object, payVelkUIManager.With(lacksGold ? UpdateValue : null), true, null);

    public void OnBuyBtnVelkClick(SceneObject sender) => Buy();
}

/// <summary>The plain one that reviewers see.</summary>
public sealed class buypowerauditVelkUIManager : StaminaScreen
{
    public static WindowCall With(Action onUpdate) => new("ui_win_buypoweraudit", [onUpdate]);

    protected override void InitValue() =>
        Child<Label>("window_panel/brg/text2_lbl").Text = Local("buynumandprice", offer.num, offer.price);

    protected override void OpenTopUp(bool lacksGold) =>
        VelkShowWindow(Object, payauditVelkUIManager.With(UpdateValue), true, null);

    public void OnclosebtnBtnVelkClick(SceneObject sender) => OnCloseBtnVelkClick(sender);

    public void OnbuybtnBtnVelkClick(SceneObject sender) => Buy();
}
