using Banners.Messages;

namespace Banners.Client;

/// <summary>More attempts at a stage for gold, as often a day as the player's VIP level allows.</summary>
/// <param name="Bought">Today.</param>
/// <param name="More">So many come with each purchase.</param>
/// <param name="Question">Key of the text.</param>
/// <param name="Reason">For the publisher's books.</param>
/// <param name="MayBuy">Tells him why not.</param>
/// <param name="Send">The request, which calls back with its success.</param>
internal sealed record AttemptOffer(
    int Bought,
    int Limit,
    int Price,
    int More,
    string Question,
    string Reason,
    Func<int, Action?, bool> MayBuy,
    Action<Action<bool>> Send
)
{
    public bool IsOpen => Bought < Limit;

    public static AttemptOffer For(VelkXiaoGuan stage) =>
        new(
            stage.buyCount,
            Session.VelkSysInfo.CurrentVIPBuyCount?.pveGuanQiaCount ?? 0,
            stage.gold,
            stage.totalCount,
            "PVEBuyHint",
            $"BuyPVECount_{stage.daguanID}_{stage.id}",
            VelkCheckStatusHelper.VelkCheckPVEBuyCount,
            answer => Session.VelkBuyPVECount(stage.daguanID, stage.id, answer, null)
        );

    public static AttemptOffer For(string general, VelkLieZhuanXiaoGuan stage) =>
        new(
            stage.buyCount,
            Session.VelkSysInfo.CurrentVIPBuyCount?.liezhuanGuanQiaCount ?? 0,
            stage.buyMoney,
            stage.totalCount,
            "LieZhuanBuyHint",
            $"BuyLieZhuanCount_{general}_{stage.xiaoguanId}",
            VelkCheckStatusHelper.VelkCheckLieZhuanBuyCount,
            answer => Session.VelkBuyLieZhuanCount(general, stage.xiaoguanId, answer, null)
        );

    /// <param name="refresh">Runs when he comes back from raising his VIP level.</param>
    /// <param name="onBought">Runs after a purchase.</param>
    public void Make(UIManager screen, Action refresh, Action onBought)
    {
        if (!MayBuy(Bought, refresh) || !TopBar.CheckGold(Price))
            return;
        string text = Local(Question, Limit - Bought, Limit, More);
        screen.VelkShowBuyCountAlertView(
            Local("BuyTitle"),
            text,
            Price,
            Local("cancel"),
            null,
            Local("sure"),
            () => Buy(onBought),
            false,
            "ui_com_yuanbao"
        );
    }

    private void Buy(Action onBought)
    {
        PublisherReports.SpendsGold(Price, Reason);
        Send(success =>
        {
            if (!success)
                return;
            onBought();
            TopBar.UpdateValue();
        });
    }
}
