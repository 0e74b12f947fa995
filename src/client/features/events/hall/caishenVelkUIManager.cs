/*
 * Runs the page where the player stakes gold and wins gold back, with a list of others' wins
 * beside it. Replies from Session end in VelkBindValue, which keeps the state and draws it through
 * the WealthTable. A draw goes from the table's OnDraw through the checks and the request to the
 * table's animation, and Won books the prize when that calls back.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The god of wealth takes an offering of gold and shakes more from his tree.</summary>
public sealed class caishenVelkUIManager : VelkJiangLiUIBase<caishenVelkUIManager>
{
    private WealthTable table = null!;
    private List<Label> rewardLabels = [];
    private VelkCaiShenResp myResp = new();

    /// <summary>
    /// Built anew from myResp at each read. The table gets it as a lambda, so it sees the latest
    /// reply and not the one from Wake.
    /// </summary>
    private WealthOffer Offer =>
        new(
            new(myResp.timesup, myResp.startTime, myResp.endTime, myResp.startTimeString, myResp.endTimeString),
            myResp.allRecieved,
            myResp.needGold,
            myResp.vipLevel
        );

    public static void Show(SceneObject parent, SceneObject? cached, Action? update, Action<SceneObject> cacheObj) =>
        Show(parent, cached, update, cacheObj, "ui_win_caishen");

    protected override void Wake()
    {
        base.Wake();
        var tree = Child<SkeletalAnimation>("spine/yaoqianshu/yaoqianshu");
        table = new(this, Labels, Objects, Field<SceneObject>("stake"), tree, () => Offer) { OnDraw = OnGetBtnVelkClick };
        rewardLabels = [.. Field<SceneObject>("wins").GetBelow<Label>()];
    }

    /// <summary>
    /// The table is null until Wake has run, hence the null check.
    /// </summary>
    protected override void OnDisable() => table?.Release();

    public override void VelkLoadValue()
    {
        base.VelkLoadValue();
        VelkInitValue();
        table.KeepFresh(() => VelkRefreshCaiShen(showLoading: false));
    }

    /// <summary>
    /// Both requests end in VelkBindValue, so the later answer replaces the earlier one.
    /// </summary>
    private void VelkInitValue()
    {
        Session.VelkInitCaiShen(VelkBindValue);
        VelkRefreshCaiShen(showLoading: true);
    }

    private void VelkRefreshCaiShen(bool showLoading) => Session.VelkRefreshCaiShen(VelkBindValue, null, showLoading);

    private void VelkBindValue(VelkCaiShenResp? state)
    {
        // The state is kept even if the table can't be drawn now; null becomes an empty record.
        myResp = state ?? new();
        if (!table.CanBeDrawn)
            return;
        table.Draw(looksUsable: !myResp.allRecieved, alwaysReacts: false);
        var wins = myResp.rewardItemList?.items ?? [];
        // The number of labels sets the limit: with five labels and three wins the last two are
        // blanked, and wins beyond the fifth are left out.
        for (int i = 0; i < rewardLabels.Count; i++)
            rewardLabels[i].Text = i < wins.Count ? VelkgetRewardText(wins[i]) : "";
    }

    private static string VelkgetRewardText(VelkCaiShenRewardItem win) =>
        Local("caishenreward", win.playerName, win.useGold, win.rewardGold);

    public void OnGetBtnVelkClick(SceneObject sender)
    {
        // The gold check runs only if the table allows a draw.
        if (!table.AllowsDraw() || !TopBar.CheckGold(myResp.needGold))
            return;
        Takings.Expect();
        Session.VelkRewardCaiShen(
            reply =>
            {
                if (reply.success && Running)
                    table.Play(() => Won(reply.rewardGold));
            },
            null
        );
    }

    /// <summary>
    /// Runs from the table's callback, so the prize is wrapped as a one-item reward list for
    /// Claimed only then.
    /// </summary>
    private void Won(int gold)
    {
        Takings.ReportGold(GeneralSDKDef.RewardCaiShen);
        Claimed([new() { itemName = "money_gold", count = gold }]);
    }

    /// <summary>
    /// Redraws from the kept state without a new request.
    /// </summary>
    protected override void DrawAfterClaim() => VelkBindValue(myResp);
}
