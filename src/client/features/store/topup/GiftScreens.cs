/*
 * Runs the windows for the gifts of a first top-up, a month card and a lifetime card.
 * TopUpGiftScreen loads the cell asset and then calls VelkLoadValue, which each window fills from
 * Session and which runs again on a reload or when the window is unhidden. Each window passes its
 * goods to ShowGoods, which decides whether to show them as they are or as they were offered. The
 * button leads to a purchase or claims the gift, and a successful claim ends in Takings.Show.
 * CardGiftScreen holds the status handling that both card windows share, and they supply Product,
 * Take and the loading.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A gift that comes once with a top-up: its goods, and one button that leads to the top-up or takes them.</summary>
public abstract class TopUpGiftScreen : OfferScreen
{
    protected VelkReceivedItemScrollList receiveList = null!;
    /// <summary>
    /// What ShowGoods last settled on, null until it first runs. It outlives the claim on purpose,
    /// so that the list doesn't change once the goods are taken.
    /// </summary>
    private List<VelkRewardItem>? offered;
    /// <summary>
    /// Always set together with offered, and returned again unchanged after the claim.
    /// </summary>
    private bool comesHimself;

    protected SceneObject Button => Objects[0];
    private SceneObject scrollObj => Objects[1];

    /// <summary>Draws the gift as the client knows it.</summary>
    protected abstract void VelkLoadValue();

    public override void VelkInitOther()
    {
        BePopup();
        // The list has to exist before VelkLoadValue, since ShowGoods fills it.
        receiveList = scrollObj.Add<VelkReceivedItemScrollList>();
        receiveList.grid = Grids[0];
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        TakeUpdateAction(pars);
        // The drawing waits in the callback because ShowGoods builds cells from this asset, and
        // onFinished runs only after they are filled.
        WithAssets(
            () =>
            {
                VelkLoadValue();
                onFinished();
            },
            "ui_item_receiveditem"
        );
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        PlayEffects();
    }

    public override void VelkAfterReloadValue() => VelkLoadValue();

    /// <summary>The player may come back from the top-up that the gift waited for.</summary>
    public override void VelkdoUnhide() => VelkLoadValue();

    /// <summary>A general is promised only to who doesn't have him yet.</summary>
    /// <returns>Whether he comes in person.</returns>
    protected bool ShowGoods(List<VelkRewardItem> goods, bool isTaken)
    {
        // By now he has the general, but what he has taken is what was offered.
        if (!isTaken || offered == null)
        {
            // If AsOffered leaves the goods as they are, the sequences match and the answer is
            // true; one exchanged entry makes it false. A gift that was already taken when the
            // window opened is compared with itself, which gives true.
            offered = isTaken ? goods : Recruiting.AsOffered(goods);
            comesHimself = offered.SequenceEqual(goods);
        }
        receiveList.VelkShow(offered);
        return comesHimself;
    }

    protected void GoToTopUp() => VelkChangeWindow(Object, TopUpWindow, true, null);
}

public sealed class firstpaygiftVelkUIManager : TopUpGiftScreen
{
    /// <summary>
    /// Starts as a blank response, so there is something to draw and to press on before any state
    /// has come.
    /// </summary>
    private VelkFirstPayGiftResp firstPayGiftResp = new();

    public override string VelkgroupName => "firstpaygift";

    private Label btnLable => Labels[0];

    public static WindowCall With(Action onUpdate) => new("ui_win_firstpaygift", [onUpdate]);

    protected override void VelkLoadValue()
    {
        // The lines below read the field right after this call and draw whatever it holds then. A
        // null state keeps the previous one.
        Session.VelkFirstPayGift(state => firstPayGiftResp = state ?? firstPayGiftResp);
        bool isTaken = firstPayGiftResp.ReceivedStatus == VelkFirstPayGiftStatus.Received;
        // The goods have to be shown before the loop below, which walks over the cells of the
        // list.
        bool comesHimself = ShowGoods(firstPayGiftResp.rewardItemList, isTaken);
        Field<Label>("promise").Text = Local(comesHimself ? "gift_first_about" : "gift_first_souls");
        // Everything in this gift counts as precious.
        foreach (var cell in receiveList.VelkItems)
            VelkAtlasHelper.VelkBindSprite(
                cell.Get<UISpriteContainer>()!.sprites[1]!,
                "atlas_general",
                "ui_com_wupincheng1",
                true
            );
        VelkLoadFirstPayGift();
    }

    /// <summary>
    /// Kept apart from VelkLoadValue so that Taken can redraw the button without rebuilding the
    /// goods.
    /// </summary>
    private void VelkLoadFirstPayGift()
    {
        int status = firstPayGiftResp.ReceivedStatus;
        btnLable.Text = Local(
            status switch
            {
                VelkFirstPayGiftStatus.CanNotReceive => "firstpaygift_goPay",
                VelkFirstPayGiftStatus.CanReceive => "firstpaygift_gain",
                _ => "gift_RECEIVED",
            }
        );
        // Only a received gift disables the button; before the top-up it still has to lead there.
        VelkButtonHelper.VelkSetButtonEnabledOrange(Button, status != VelkFirstPayGiftStatus.Received, false);
    }

    public void OnPayBtnVelkClick(SceneObject sender)
    {
        // A received gift matches neither case, so a press then does nothing.
        if (firstPayGiftResp.ReceivedStatus == VelkFirstPayGiftStatus.CanNotReceive)
            GoToTopUp();
        else if (firstPayGiftResp.ReceivedStatus == VelkFirstPayGiftStatus.CanReceive)
        {
            Takings.Expect();
            Session.VelkGetFirstPayGift(Taken, null);
        }
    }

    private void Taken(VelkRewardFirstPayGiftResp reply)
    {
        if (!reply.status)
            return;
        TopBar.UpdateValueWithOutOther();
        onUpdate?.Invoke();
        VelkLoadFirstPayGift();
        // The goods shown come from the state held here; the reply is asked only for its status.
        Takings.Show(firstPayGiftResp.rewardItemList);
    }
}

/// <summary>The gift that comes with a card.</summary>
public abstract class CardGiftScreen : TopUpGiftScreen
{
    /// <summary>
    /// BindValue writes this and the button reads it, so a press acts on the status that was last
    /// drawn.
    /// </summary>
    private int status;

    private Label btnlabel => Labels[1];

    protected abstract int Product { get; }

    /// <summary>
    /// Sends the claim. Its reply has to end in Answered, which shows the goods and reloads the
    /// window.
    /// </summary>
    protected abstract void Take();

    /// <returns>Whether a general among the goods comes in person.</returns>
    protected bool BindValue(int giftStatus, List<VelkRewardItem> goods)
    {
        // Stored before anything is drawn, since the button's handler depends on it.
        status = giftStatus;
        bool waitsForCard = status == CardGiftStatus.NeedsCard;
        // A status that is neither Ready nor NeedsCard reads as received.
        btnlabel.Text = Local(
            status == CardGiftStatus.Ready ? "monthCardGift_lingqu"
            : waitsForCard ? "monthCardGift_buy"
            : "gift_RECEIVED"
        );
        VelkButtonHelper.VelkSetButtonEnabledOrange(Button, status != CardGiftStatus.Taken, false);
        return ShowGoods(goods, isTaken: status == CardGiftStatus.Taken);
    }

    public void OnLingquBtnVelkClick(SceneObject sender)
    {
        // A ready gift is claimed, and a missing card is ordered unless the SDK helper hides
        // submitting. In other states the press has no effect.
        if (status == CardGiftStatus.Ready)
        {
            Takings.Expect();
            Take();
        }
        else if (status == CardGiftStatus.NeedsCard && !GenSDKHelper.instance.HideSubmit)
            TopBar.Order(Product);
    }

    protected void Answered(bool success, List<VelkRewardItem> goods, string reason)
    {
        // Only a success reports gold and shows goods. The update action and the reload below run
        // after a refusal too, so the window is drawn from the current status either way.
        if (success)
        {
            Takings.ReportGold(reason);
            Takings.Show(goods);
        }
        onUpdate?.Invoke();
        VelkLoadValue();
    }
}

public sealed class monthcardgiftVelkUIManager : CardGiftScreen
{
    protected override int Product => ProductKind.MonthCard;

    private bool isMain;

    public override string VelkgroupName => "monthcardgift";

    private Label despCountLabel => Labels[0];

    /// <param name="isMain">The main screen lies below.</param>
    public static WindowCall With(Action onUpdate, bool isMain) => new("ui_win_monthcardgift", [onUpdate, isMain]);

    /// <param name="onFinished">Called once the cells are loaded.</param>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // True only if the second parameter is the value true. A shorter list or another value
        // gives false instead of an exception.
        isMain = pars is [_, true, ..];
        base.VelkDoInitShow(pars, onFinished);
    }

    protected override void VelkLoadValue() =>
        Session.VelkInitMonthCard(card =>
        {
            // A missing card is replaced by a blank one, so count, status and goods take their
            // default values.
            card ??= new();
            despCountLabel.Text = Local("monthcard_curBuyCount", card.count);
            BindValue(card.monthCardGiftStatus, card.buyItemList);
        });

    protected override void Take() =>
        Session.VelkGetMonthCardGift(reply => Answered(reply.success, reply.rewardItemList, GeneralSDKDef.MonthCardGift), null);

    public void OnDetailsBtnVelkClick(SceneObject sender)
    {
        // Over the main screen, the details open the rewards window on its month card tab.
        // Elsewhere this window just closes.
        if (isMain)
            VelkChangeWindow(
                Object,
                "ui_win_jiangli",
                true,
                () => jiangliVelkUIManager.Select(jiangliVelkUIManager.MonthCardTab)
            );
        else
            OnCloseBtnVelkClick(sender);
    }
}

public sealed class LifeTimeCardGiftVelkUIManager : CardGiftScreen
{
    protected override int Product => ProductKind.LifeTimeCard;

    public override string VelkgroupName => "lifetimecardgift";

    public static WindowCall With(Action onUpdate) => new("ui_win_lifetimecardgift", [onUpdate]);

    protected override void VelkLoadValue() =>
        Session.InitLifeTimeCard(card =>
        {
            // Without a card the gift counts as taken with no goods, so the button is disabled and
            // the list is empty. The month card falls back on a blank card instead.
            bool comesHimself = BindValue(card?.lifeTimeCardGiftStatus ?? CardGiftStatus.Taken, card?.buyItemList ?? []);
            Field<Label>("promise").Text = Local(comesHimself ? "gift_life_about" : "gift_life_souls");
        });

    protected override void Take() =>
        Session.GetLifeTimeCardGift(reply => Answered(reply.success, reply.rewardItemList, GeneralSDKDef.LifeTimeCardGift), null);
}
