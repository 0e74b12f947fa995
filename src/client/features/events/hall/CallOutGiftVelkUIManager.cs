/*
 * A reward hall page that gives the player words to send to the zone chat and shows what they
 * earn. VelkLoadValue asks the session for the state, and VelkBindPayGift stores and draws it. The
 * button claims nothing itself: it leaves the hall and only then hands the words to the chat.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Words to call out in the chat, and what they earn. The chat's own reply brings the gift.</summary>
public sealed class CallOutGiftVelkUIManager : VelkJiangLiUIBase<CallOutGiftVelkUIManager>
{
    private VelkPayGiftItemRewardProp[] rewards = [];
    private EventCountdown countdown = null!;
    private VelkCallOutGiftResp myResp = new();

    private Button btnLingqu => Buttons[0];
    private OnClickWrapper lingquBtn => Clicks[0];
    private Label lbBtn => Labels[0];
    private Label ruleLabel => Labels[3];
    private Label contentLabel => Labels[4];

    public static void Show(SceneObject parent, SceneObject? cached, Action? update, Action<SceneObject> cacheObj) =>
        Show(parent, cached, update, cacheObj, "ui_win_calloutgift");

    protected override void Wake()
    {
        base.Wake();
        rewards = VelkPayGiftItemRewardProp.Row(Objects, 4);
        countdown = new(Objects[4], Objects[5], Labels[1], Labels[2]);
        lingquBtn.onClick = OnGoBtnVelkClick;
    }

    public override void VelkLoadValue()
    {
        base.VelkLoadValue();
        VelkInitPayGift();
    }

    private void VelkInitPayGift()
    {
        var before = myResp;
        Session.VelkInitCallOutGift(VelkBindPayGift);
        // myResp can differ from before only if the session has answered within the call above.
        // Only such an answer, with timesup true, is followed by a request for a fresh state.
        if (myResp != before && myResp.timesup)
            Session.VelkRefreshCallOutGift(VelkBindPayGift, null);
    }

    private void VelkBindPayGift(VelkCallOutGiftResp? state)
    {
        // The state is stored even when the page is not running; only the drawing is left out,
        // until the next load.
        myResp = state ?? new();
        if (!Running)
            return;
        VelkPayGiftItemRewardProp.FillCentred(rewards, myResp.rewardItemList);
        ruleLabel.Text = myResp.ruleContent;
        contentLabel.Text = myResp.content;
        VelkLoadCallOutGift();
        // The countdown gets a function, so it reads the state of the latest reply and not the one
        // bound now.
        countdown.Follow(this, () => new(myResp.timesup, 0, myResp.reminTime));
    }

    private void VelkLoadCallOutGift()
    {
        bool isTaken = myResp.status == VelkCallOutGiftStatus.Received;
        // Usable only while the event runs and the gift is not taken. After the event the label
        // reads "callout_go" even for a taken gift, with the button disabled.
        VelkButtonHelper.VelkSetButtonEnabledOrange(btnLingqu, myResp.timesup && !isTaken, false);
        lbBtn.Text = Local(myResp.timesup && isTaken ? "gift_RECEIVED" : "callout_go");
    }

    public void OnGoBtnVelkClick(SceneObject sender)
    {
        // Despite its name, timesup is true while the event is on: false brings the hint and ends
        // the click.
        if (!myResp.timesup)
        {
            Hint(Local("huodongjieshu"));
            return;
        }
        // Taken now, because CallOut runs after the return and a later reply may have replaced
        // myResp by then.
        string words = myResp.content;
        UIController.instance.ReturnBack(UIController.instance.uiManager?.Object, CallOut);

        // Reads uiManager anew, since after the return it is no longer the screen that was left.
        // With no chat window, or another screen than the main one, the call concerned is simply
        // skipped.
        void CallOut()
        {
            // Only the chat that is in use answers.
            VelkChatWindow.instance?.VelkCall(ChatGroup.ChatGroup_Zone, words);
            (UIController.instance.uiManager as mainVelkUIManager)?.VelkLiaoTianClick(words);
        }
    }
}
