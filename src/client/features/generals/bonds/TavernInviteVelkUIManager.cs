/*
 * Runs the tavern: it shows the guests at their seats, lets the player pay for new ones and talk
 * with one of them. The room arrives as a VelkTavernInviteResp, is kept in myResp and is redrawn
 * by VelkLoadValue after a change. A seat's button leads to VelkEventItemClick, which remembers
 * the guest in curItem and then declines, offers another talk for sale or opens the chat, where
 * OnSureVelkClick has the talk. TavernGuests derives a guest's title, head and coin from his type,
 * and the window, the seats and the chat share those answers.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The tavern: four guests at their tables, merchants with gifts and generals who like a talk.</summary>
public sealed class TavernInviteVelkUIManager : UIManager
{
    private const string TYPE_DRINK = "0",
        TYPE_FEAST = "1",
        ICON_YUANBAO = "ui_com_yuanbao",
        ICON_YINBI = "ui_main_yinbi";

    public SceneObject chatWindow = null!,
        chatReward = null!;
    public Label talkCount = null!,
        drinkPrice = null!,
        feastPrice = null!,
        chatText = null!,
        chatPrice = null!,
        chatTitle = null!;
    public Sprite drinkIcon = null!;
    public Panel scenery = null!;

    private VelkTavernInviteResp myResp = new();
    /// <summary>
    /// The guest last clicked, even if he was declined. VelkLoadValue and OnSureVelkClick read it.
    /// </summary>
    private TavernItem curItem = new();
    private SceneObject? viewObj,
        ruleObj;

    private static VelkTopWindowContent Purses => TopBar;
    /// <summary>
    /// Silver is taken until the limit is reached: with a limit of 3, counts 0 to 2 cost silver and
    /// 3 costs gold.
    /// </summary>
    private bool DrinkCostsGold => myResp.curDrinkCount >= myResp.maxSliverDrinkCount;
    private int DrinkPrice => DrinkCostsGold ? myResp.drinkGoldPrice : myResp.drinkSilverPrice;

    public override string VelkgroupName => "tavernInvite";

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        TakeFields();
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished) => VelkInitValue(onFinished);

    public override void VelkAfterReloadValue() => VelkInitValue(null);

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        StageCamera.SendBehind(scenery);
    }

    /// <summary>
    /// The room is drawn before onFinished is called, so the guests are in place when the window is
    /// reported ready.
    /// </summary>
    private void VelkInitValue(Action? onFinished) =>
        Session.VelkInitTavernInvite(
            room =>
            {
                VelkLoadValue(room);
                onFinished?.Invoke();
            },
            null
        );

    private void VelkLoadValue(VelkTavernInviteResp? room)
    {
        // Without a new room the old one is drawn again. An open chat may be closed below, but a
        // closed one is not opened.
        myResp = room ?? myResp;
        // Whoever sits there still goes on talking.
        chatWindow.ActiveSelf &= UIManager.IsNews && myResp.items.Exists(guest => guest.uuId == curItem.uuId);
        talkCount.Text = Local("tavern_leaveCount", myResp.talkLeaveCount, myResp.talkTotalCount);
        drinkPrice.Text = $"{DrinkPrice}";
        drinkIcon.Name = VelkRefreshMoneyIcon(DrinkCostsGold);
        feastPrice.Text = $"{myResp.feastGoldPrice}";
        // A seat without a guest is bound to null and hides itself. Guests beyond the number of
        // seats are not shown.
        for (int i = 0; i < Objects.Count; i++)
            Objects[i].GetOrAdd<TavernInviteEventProp>().VelkBindValue(myResp.items.ElementAtOrDefault(i), VelkEventItemClick);
    }

    /// <summary>
    /// Levels 1 to 4 choose a frame, so level 2 gives ui_com_touxiangnew5. Any other level keeps
    /// the name the sprite has.
    /// </summary>
    public static void VelkBindFrame(int level, Sprite frame)
    {
        string[] frames = ["ui_com_touxiangnew2", "ui_com_touxiangnew5", "ui_com_touxiangnew9", "ui_com_touxiangnew14"];
        VelkAtlasHelper.VelkBindSprite(frame, "atlas_head", frames.ElementAtOrDefault(level - 1) ?? frame.Name);
    }

    private static string VelkRefreshMoneyIcon(bool inGold) => inGold ? ICON_YUANBAO : ICON_YINBI;

    private static bool CanPay(bool inGold, int price) => inGold ? Purses.CheckGold(price) : Purses.CheckSilver(price);

    private void Offer(string text, int price, bool inGold, Action onSure) =>
        VelkShowBuyCountAlertView(
            Local("tip"),
            text,
            price,
            Local("cancel"),
            null,
            Local("sure"),
            onSure,
            false,
            VelkRefreshMoneyIcon(inGold)
        );

    // ---- new guests ----

    public void OnDrinkBtnVelkClick(SceneObject sender) => VelkRefreshEvent(TYPE_DRINK, DrinkCostsGold, DrinkPrice);

    public void OnFeastBtnVelkClick(SceneObject sender) => VelkRefreshEvent(TYPE_FEAST, true, myResp.feastGoldPrice);

    /// <summary>
    /// The purse is tested before the question is asked, and the request is sent only when the
    /// player is sure. Price and coin are those of the moment of the click.
    /// </summary>
    private void VelkRefreshEvent(string curType, bool inGold, int price)
    {
        if (CanPay(inGold, price))
            Offer(Local("refreshTavern"), price, inGold, () => Session.VelkRefreshTavern(curType, Welcome, null));

        void Welcome(TavernRefreshResp reply)
        {
            if (!reply.success)
                return;
            Purses.UpdateValue();
            VelkLoadValue(reply.tavernResp);
            // The seats get 0, 0.12, 0.24 and so on, so they do not all pop in together.
            for (int i = 0; i < Objects.Count; i++)
                PopIn.Begin(Objects[i], 0.12f * i);
        }
    }

    // ---- talking ----

    private void VelkEventItemClick(TavernItem guest)
    {
        // The order of the tests below decides the answer. A visit without a detail and a reward
        // of 0 are declined before the remaining talks are looked at, so no extra talk is sold for
        // the sake of such a guest.
        curItem = guest;
        // Nobody buys a talk that would win nothing.
        if (guest.IsVisit() && guest.detail == null)
            Decline(Local("tavern_nowujiangTips"));
        else if (guest is { rewardItem.count: 0 })
            Decline(Local("tavern_favourfull", guest.Title()));
        else if (myResp.talkLeaveCount <= 0)
            OfferTalk();
        else
            ShowChat(guest, guest.rewardItem!);

        void Decline(string reason) => VelkShowWarning(Local("tip"), reason, Local("sure"), null, false);
    }

    private void ShowChat(TavernItem guest, VelkRewardItem offer)
    {
        // The line has two places to fill: for a general his title and the favour to be won, for a
        // merchant the gift's name and the price text.
        string line = VelkTavernTbl.GetTblContent($"{guest.id}");
        chatWindow.ActiveSelf = true;
        chatTitle.Text = guest.Title();
        chatReward.GetOrAdd<TavernChatRewardProp>().VelkBindValue(guest);
        if (guest.IsVisit())
        {
            chatText.Text = string.Format(line, guest.Title(), offer.count);
            chatPrice.Text = Local("tavern_chatAdd", offer.count);
        }
        else
        {
            // Written first, because the line below takes in the finished price text.
            chatPrice.Text = Local(guest.CostsGold() ? "tavern_chatGoldConst" : "tavern_chatSilverConst", guest.price);
            chatText.Text = string.Format(line, GiftTable.GetSwornGiftName(offer.itemName), chatPrice.Text);
        }
    }

    private void OfferTalk()
    {
        if (!VelkCheckStatusHelper.VelkCheckTavernBuyCount(myResp.buyCount))
            return;
        // Without a record for the VIP level the limit counts as 0. With 5 allowed and 2 bought,
        // the player reads 3 of 5.
        int most = Session.VelkSysInfo.CurrentVIPBuyCount?.tavernTalkCount ?? 0;
        Offer(Local("buytaverncountnotenough", most - myResp.buyCount, most), myResp.buyPrice, inGold: true, Buy);

        void Buy()
        {
            // Offer does not look into the purse, so it is tested here, once the player is sure.
            if (Purses.CheckGold(myResp.buyPrice))
                Session.VelkBuyTavernChatCount(Take, null);
        }

        void Take(VelkBuyTavernCountResp reply)
        {
            if (!reply.success)
                return;
            myResp.talkLeaveCount = reply.leaveCount;
            Purses.UpdateValue();
            // The same room is redrawn with its new count. The chat does not open by itself; the
            // player clicks the guest again.
            VelkLoadValue(myResp);
        }
    }

    public void OnSureVelkClick(SceneObject sender)
    {
        // Held for the reply, since curItem may be another guest by then. The reward shown is the
        // one this guest offered.
        var guest = curItem;
        var owned = Session.GetAllWuJiangNames();
        if (CanPay(guest.CostsGold(), guest.price))
            Session.VelkTavernTalk(guest, Hear, null);

        void Hear(VelkRewardTavernResp reply)
        {
            if (!reply.success)
                return;
            Purses.UpdateValue();
            VelkLoadValue(reply.tarvernResp);
            if (guest.IsVisit())
                Hint(Local("tavern_addfavorability", guest.Title(), guest.rewardItem!.count));
            else
                VelkReceivedItemView.ShowReceivedItemView(Object, viewObj, [guest.rewardItem!], owned, view => viewObj = view);
        }
    }

    public void OnCloseVelkClick(SceneObject sender) => chatWindow.ActiveSelf = false;

    public void OnCancelVelkClick(SceneObject sender) => OnCloseVelkClick(sender);

    public void OnShadeVelkClick(SceneObject sender) => OnCloseVelkClick(sender);

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);

    public void OnRuleVelkClick(SceneObject sender) =>
        VelkRuleView.ShowRuleView(Object, ruleObj, VelkERuleType.Tavern, view => ruleObj = view);
}

/// <summary>
/// The event type decides what rewardItem.itemName means: for a visit it names a general, otherwise
/// a gift. Code that looks the name up in a table must therefore ask IsVisit first.
/// </summary>
public static class TavernGuests
{
    public static bool IsVisit(this TavernItem guest) => guest.eventId == (int)VelkTavernEventType.WuJiang;

    public static bool CostsGold(this TavernItem guest) => guest.priceType == (int)TavernChatPriceType.GOLD;

    public static string Title(this TavernItem guest) =>
        guest.IsVisit() ? VelkTavernTbl.GetTblContent(guest.rewardItem!.itemName) : Local($"tavern_eventType_{guest.eventId}");

    public static string Head(this TavernItem guest) =>
        guest.IsVisit() ? VelkTavernTbl.GetTblHeadName(guest.rewardItem!.itemName) : $"ui_head_jiuguan_{guest.eventId}";
}

/// <summary>A guest at his table.</summary>
public sealed class TavernInviteEventProp : CachedBehaviour
{
    public Label guestName = null!,
        description = null!;
    public Sprite head = null!,
        frame = null!,
        figure = null!,
        ware = null!;
    public OnClickWrapper talkBtn = null!;

    protected override void Wake() => TakeFields();

    public void VelkBindValue(TavernItem? guest, Action<TavernItem> onItemVelkClick)
    {
        // A seat is shown only if its reward names something, so the lines below and the click on
        // its button can count on rewardItem.
        Object.ActiveSelf = guest?.rewardItem is { itemName.Length: > 0 };
        if (!Object.ActiveSelf)
            return;
        string subject = guest!.rewardItem!.itemName;
        // Assigned and not added, so a seat that is bound again calls only for its present guest.
        talkBtn.onClick = _ => onItemVelkClick(guest);
        TavernInviteVelkUIManager.VelkBindFrame(guest.eventLevel, frame);
        head.Name = guest.Head();
        figure.Name = guest.IsVisit() ? ActorTable.PortraitOf(subject) : $"tavern_guest_{guest.eventId}";
        // The ware disappears once the talk has been had, and a general brings none.
        ware.Object.Parent!.ActiveSelf = !guest.IsVisit() && !guest.status;
        ware.Name = guest.IsVisit() ? "" : GiftTable.GetSwornIconName(subject);
        guestName.Text = Local($"tavern_nameColor_{guest.eventLevel}", guest.Title());
        // A merchant is described by the quality of his level, a general by his friendship with
        // the player. A general without a detail is given the lowest stage, level0.
        description.Text =
            !guest.IsVisit() ? Local($"tavern_eventQuality_{guest.eventLevel}")
            : guest.detail is { } general ? SwornHelper.Describe(general.favorInfo)
            : Local("BeforeSworn_level0");
        VelkButtonHelper.VelkSetButtonEnabledOrange(talkBtn.Object, !guest.status, false);
        talkBtn.Object.GetBelow<Label>()[0].Text = Local(guest.status ? "tavern_talked" : "tavern_talk");
    }
}

/// <summary>What a talk is about: the gift, which can be held to read of it, or the general.</summary>
public sealed class TavernChatRewardProp : VelkItemBase
{
    public void VelkBindValue(TavernItem guest)
    {
        // For a visit itemName holds a general's name, so isNull marks that there is no item
        // behind it.
        isNull = guest.IsVisit();
        itemName = guest.rewardItem!.itemName;
        if (guest.IsVisit())
        {
            Labels[0].Text = guest.Title();
            Sprites[0].Name = guest.Head();
            TavernInviteVelkUIManager.VelkBindFrame(guest.eventLevel, Sprites[1]);
        }
        else
        {
            Labels[0].Text = $"{GiftTable.GetSwornGiftName(itemName)} x{guest.rewardItem.count}";
            new ItemFace(Sprites[0], Sprites[1]).Show(itemName);
        }
    }
}
