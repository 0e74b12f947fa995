/*
 * Sells silver for gold, one purchase or ten at a time, and leaves buttons, top-up and results to
 * subclasses. Open loads the cell, then fetches the offer and draws it. BuySilver checks status,
 * allowance and gold, and passes through Shake to Send; a successful reply replaces the offer, is
 * drawn and goes to ShowResults. Price depends on both offer and Counts, so Counts is set before
 * any check.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Silver for gold, once or ten times; the server decides how lucky each purchase is.</summary>
public abstract class SilverScreen : OfferScreen
{
    protected const int Ten = 10;

    protected VelkBuySilver offer = new();
    protected Label lbNum = null!,
        lbPrice = null!,
        lbTips = null!,
        oldlbPrice = null!,
        newlbPrice = null!;

    /// <summary>How many purchases are under way.</summary>
    protected int Counts;

    private static int Allowance => Session.VelkSysInfo.CurrentVIPBuyCount?.silverCount ?? 0;
    /// <summary>
    /// Never below zero: an allowance of 5 with 7 already bought gives 0.
    /// </summary>
    private int Left => Math.Max(0, Allowance - offer.buyCount);
    /// <summary>
    /// The price of the whole purchase; tenPrice is for all ten together and isn't multiplied.
    /// </summary>
    private int Price => Counts == Ten ? offer.tenPrice : offer.price;

    private static bool IsOpen => Features.MoneyTree.IsOpen;

    protected abstract void DrawButtons(bool once, bool tenTimes);

    protected abstract void OpenTopUp();

    /// <summary>Whatever the player sees before the request goes out.</summary>
    protected virtual void Shake(Action then) => then();

    protected abstract void ShowResults(List<VelkBuySilverResult> results);

    protected void Open(Action onFinished, string cell) =>
        WithAssets(
            () =>
            {
                VelkAfterReloadValue();
                onFinished();
            },
            cell
        );

    public override void VelkAfterReloadValue() =>
        Session.VelkInitBuySilver(state =>
        {
            // A null state keeps the offer that is already there, at first the empty one.
            offer = state ?? offer;
            VelkBindValue();
        });

    protected virtual void VelkBindValue()
    {
        lbNum.Text = offer.num.ToString();
        lbPrice.Text = offer.price.ToString();
        oldlbPrice.Text = offer.tenOldPrice.ToString();
        newlbPrice.Text = offer.tenPrice.ToString();
        lbTips.Text = Local("buySilver_todayCount", Left, Allowance);
        // With 7 purchases left the single button is on and the one for ten is off.
        DrawButtons(IsOpen && Left >= 1, IsOpen && Left >= Ten);
    }

    protected void BuySilver(int count)
    {
        Counts = count;
        if (!VelkCheckStatusHelper.VelkCheckAddSilver())
            return;
        // The allowance is tested before the gold. When it is too small, top-up is proposed only
        // if FirstWithMore finds something; otherwise the player just sees the line with today's
        // count.
        if (Left < count && VelkCheckStatusHelper.FirstWithMore(r => r.silverCount) == null)
            Hint(lbTips.Text);
        else if (Left < count)
            Confirm(Local("buysilvercountnotenough"), TopUp, sure: "vipup");
        else if (Player.gold < Price)
            Confirm(Local("buy_gold"), TopUp, "BuyTitle");
        else
        {
            AudioManager.instance.PlayUI("sound_yqs");
            Shake(Send);
        }
    }

    private void TopUp()
    {
        // The screen's own top-up is the fallback, used only when ByPublisher returns false.
        if (!Payment.ByPublisher())
            OpenTopUp();
    }

    private void Send()
    {
        PublisherReports.SpendsGold(Price, string.Format(GeneralSDKDef.BuySilver, Counts));
        Session.VelkBuySilver(Counts, VelkLoadValue, null);
    }

    private void VelkLoadValue(VelkBuySilverResp reply)
    {
        // The reply may come when the window is no longer active. Then, as without success, the
        // offer stays and no results are shown.
        if (!Object.Active || reply.resp is not { success: true } state)
            return;
        offer = state;
        VelkBindValue();
        ShowResults(reply.results);
    }
}
