/*
 * Runs the treasure bowl screen, where the player pays gold for a draw and is shown the gold won.
 * Everything is drawn from one state, myResp: a cached one is bound first if there is one, then a
 * fresh one is asked for, and both go through VelkBindValue. A draw runs from the table's button
 * to OnGetBtnVelkClick, then the request, then the table's animation, and last Won. VelkInitOther
 * has to come first, because it makes the table and the list that binding uses.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The treasure bowl: gold that is put in comes out more.</summary>
public sealed class jubaopenVelkUIManager : OfferScreen
{
    private WealthTable table = null!;
    private VelkRewardLabelList rewardList = null!;
    private VelkJuBaoPenResp myResp = new();

    public override string VelkgroupName => "jubaopen";

    private UI3DFX denglong => Effects[0];

    private WealthOffer Offer =>
        new(
            new(myResp.timesup, myResp.startTime, myResp.endTime, myResp.startTimeString, myResp.endTimeString),
            myResp.allRecieved,
            myResp.needGold,
            myResp.vipLevel
        );

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = resetTopWindow = true;
        var bowl = Child<SkeletalAnimation>("spine/yaoqianshu/yaoqianshu");
        // The offer goes in as a function because each reply replaces myResp as a whole; a value
        // taken here would stay at the empty first state.
        table = new(this, Labels, Objects, Field<SceneObject>("stake"), bowl, () => Offer)
        {
            OnDraw = sender => Act(() => OnGetBtnVelkClick(sender)),
        };
        rewardList = Objects[3].Add<VelkRewardLabelList>();
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        TakeUpdateAction(pars);
        WithAssets(onFinished, "ui_item_juBaoPenReward");
    }

    public override void VelkDoEnable()
    {
        denglong.Play();
        VelkLoadValue();
    }

    public override void VelkDoShow3D() => SysDelegate.showMainScene?.Invoke(true);

    public override void VelkAfterReloadValue() => VelkLoadValue();

    public override void VelkDeActive() => table.Release();

    private void VelkLoadValue()
    {
        // A reload also leads here, and if the screen is not running then, nothing is drawn or
        // asked for.
        if (!Running)
            return;
        VelkInitValue();
        table.KeepFresh(() => VelkRefreshJuBaoPen(showLoading: false));
    }

    private void VelkInitValue()
    {
        // The known state fills the screen while the request is under way; without one, the first
        // drawing waits for the reply.
        if (Session.VelkGetJuBaoPenResp() is { } known)
            VelkBindValue(known);
        VelkRefreshJuBaoPen(showLoading: true);
    }

    private void VelkRefreshJuBaoPen(bool showLoading) => Session.VelkRefreshJuBaoPen(VelkBindValue, null, showLoading);

    private void VelkBindValue(VelkJuBaoPenResp? state)
    {
        // Kept even when the table cannot be drawn yet, so that Offer reads the newest state. A
        // null reply becomes an empty one.
        myResp = state ?? new();
        if (!table.CanBeDrawn)
            return;
        // Two conditions count: something is left to receive, and the VIP level is reached. VIP 2
        // against a vipLevel of 3 looks unusable, but clicks still arrive and AllowsDraw judges
        // them.
        table.Draw(looksUsable: !myResp.allRecieved && Player.VipLevel >= myResp.vipLevel, alwaysReacts: true);
        rewardList.UpdateList(myResp.rewardItemList?.items ?? [], 0, false);
    }

    public void OnGetBtnVelkClick(SceneObject sender)
    {
        if (!table.AllowsDraw())
            return;
        // Exactly enough gold passes: 100 against a needGold of 100 goes on to the request, 99
        // leads to the top-up question and sends nothing.
        if (Player.gold < myResp.needGold)
        {
            Confirm(Local("buy_gold"), OfferTopUp);
            return;
        }
        Takings.Expect();
        Session.VelkRewardJuBaoPen(
            reply =>
            {
                // The win waits for the end of the animation, so the top bar does not give the
                // result away. A refusal plays nothing.
                if (reply.success)
                    table.Play(() => Won(reply.rewardGold));
            },
            null
        );
    }

    private void OfferTopUp() => TopBar.AddGold(Object);

    private void Won(int gold)
    {
        // Binds the state already held, for the sake of the redraw: the button is judged anew
        // after the draw.
        VelkBindValue(myResp);
        TopBar.UpdateValueWithOutOther();
        onUpdate?.Invoke();
        Takings.Show("money_gold", gold);
    }
}
