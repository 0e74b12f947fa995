/*
 * Runs the window of an event in which one general can be drawn for, once or ten times. InitValue
 * fetches the state into myResp, and VelkLoadValue draws texts, chests, ranking and progress from
 * it. Draw sends a request and hands the reply to ShowResult, which deals out the cards and then
 * lets the generals among them step forward in their own window. Refresh keeps the free draw's
 * countdown going and closes the window after the event. Camera and model are held by the Figure
 * of the base class.
 */
using System.Collections;
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>For a few days one general can be drawn for: with chests along the way, and a race for the most draws.</summary>
public sealed class limitwujiangVelkUIManager : GeneralStage
{
    public const string limitWujiangMat = "summon_limithero";
    private const int RankRewardType = 2,
        Claimable = 1;

    /// <summary>Where on the bar its start and the six chests are.</summary>
    private static readonly float[] progressVals = [0, 0.09f, 0.27f, 0.44f, 0.6f, 0.77f, 1];

    public SceneObject ranking = null!,
        freeObj = null!,
        nextFreeTimeObj = null!,
        moneyObj = null!,
        stars = null!,
        resultPanel = null!,
        tenProps = null!,
        oneProp = null!,
        continueObj = null!,
        banner = null!,
        stretch = null!;
    public Label wuJiangName = null!,
        point = null!,
        startTime = null!,
        endTime = null!,
        nextFreeTime = null!,
        money = null!,
        tenMoney = null!,
        myRank = null!,
        myCount = null!,
        orientation = null!;
    public Sprite country = null!,
        progress = null!,
        useMatIcon = null!;
    public Panel backGroundPanel = null!;

    private VelkBoxRewardProp[] rewards = [];
    private VelkPointRankList rankList = null!;
    /// <summary>
    /// The state last fetched by InitValue. It starts as an empty one, so it can be read before the
    /// first reply.
    /// </summary>
    private VelkLimitWuJiangResp myResp = new();
    private SceneObject? viewObj,
        ruleObj;

    private static int limitWujiangLing => Session.VelkGetPackageItemNum(limitWujiangMat);
    /// <summary>
    /// Either the flag or a waiting time that has run down to 0 makes the single draw free.
    /// </summary>
    private bool IsFree => myResp.isFree || myResp.nextFreeTime <= 0;

    public override string VelkgroupName => "limitWuJiang";

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        rewards = CellsAt<VelkBoxRewardProp>(0, Objects.Count);
        rankList = ranking.Add<VelkPointRankList>();
    }

    public override void VelkDoActive() => SysDelegate.closeBattleCam?.Invoke();

    // It has taken the stage from those who stand in the city.
    public override void VelkGivenUp() => WithCurrent<mainVelkUIManager>(static main => main.VelkDoShow3D());

    /// <summary>
    /// The cell of the ranking is loaded before the state is asked for, because the reply fills
    /// that list.
    /// </summary>
    public override void VelkDoInitShow(object?[] pars, Action onFinished) =>
        WithAssets(() => InitValue(onFinished), VelkPointRankList.Cell);

    /// <summary>Others recruit too, for the same ranking.</summary>
    public override void AfterDealings() => VelkAfterReloadValue();

    /// <summary>
    /// Once the event is over nothing more is fetched; Refresh sees to the closing.
    /// </summary>
    public override void VelkAfterReloadValue()
    {
        if (Session.VelkShowLimitWuJiangActivity)
            InitValue(null);
    }

    /// <summary>
    /// The callback is null on a reload. On opening it runs after the values are drawn, so the
    /// window does not appear without them.
    /// </summary>
    private void InitValue(Action? onFinished) =>
        Session.VelkInitLimitWuJiang(
            state =>
            {
                myResp = state;
                VelkLoadValue();
                onFinished?.Invoke();
            },
            null
        );

    public override void VelkDoEnable()
    {
        Figure.Watch("cfwLimitWuJiangCam", new(0.7f, 0.7f, 8), new(-2, -180, 0), 30);
        AudioManager.instance.PlayMainMusic();
        // Bound with the same method that VelkDeActive unbinds, so that gold and price follow the
        // top bar. Keep the two calls paired.
        TopBar.BindUpdateOther(VelkLoadValue);
        StartAnew(Refresh(), nameof(Refresh));
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        StageCamera.SendBehind(backGroundPanel);
        rankList.Reposition();
    }

    /// <summary>
    /// Needs the general's name out of myResp, and gives the player leave to turn him round.
    /// </summary>
    public override void VelkDoShow3D() => Figure.ShowIdler(myResp.limitWuJiang, new(Vector3.Zero, 0), LetSpin);

    /// <summary>
    /// The camera is only switched off but the model is let go, so VelkdoUnhide has to load him
    /// again.
    /// </summary>
    public override void VelkdoHide()
    {
        cfwCam?.ActiveSelf = false;
        Figure.FreeModel();
    }

    public override void VelkdoUnhide()
    {
        cfwCam?.ActiveSelf = true;
        VelkDoShow3D();
    }

    public override void VelkDeActive()
    {
        base.VelkDeActive();
        FXManager.instance.HaltAll();
        TopBar.UnbindUpdateOther(VelkLoadValue);
    }

    /// <summary>Counts down to the free draw. It leaves with the event, but not before the player has seen what he drew last.</summary>
    private IEnumerator Refresh()
    {
        // Looks four times a second. If the event ends while the result panel is open, the loop
        // goes on until the player has put the panel away.
        while (Session.VelkShowLimitWuJiangActivity || resultPanel.ActiveSelf)
        {
            VelkBindFreeTime();
            yield return Wait.Seconds(0.25f);
        }
        CloseWhenCurrent();
    }

    /// <summary>
    /// Draws from myResp, the bag and the player's gold without asking the server. Opening,
    /// reloading, the top bar, a draw and a claim all lead here.
    /// </summary>
    private void VelkLoadValue()
    {
        string general = myResp.limitWuJiang;
        rankList.UpdateList(myResp.singleRankResp?.players ?? [], 0, false);
        // Goes as far as the shorter of the two: with 6 cells and 4 rewards, 4 are bound and the
        // other cells stay as they are.
        for (int i = 0; i < Math.Min(rewards.Length, myResp.rewards.Count); i++)
            rewards[i].VelkBindValue(i, myResp.rewards[i], Claim);
        Recruiting.BindStars(stars, ActorTable.Number(general, "initialstar"));
        Recruiting.BindCountry(country, general);
        wuJiangName.Text = VelkDropHelper.VelkDropTitle(general);
        orientation.Text = ActorTable.Fact(general, "orientation");
        point.Text = $"{myResp.limitWuJiangCount}";
        startTime.Text = myResp.startTimeString;
        endTime.Text = myResp.endTimeString;
        money.Text = $"{myResp.money}";
        // One item in the bag is enough to change both the icon and the price of ten draws, which
        // then reads 1.
        useMatIcon.Name = limitWujiangLing > 0 ? VelkAtlasHelper.DropIcon(limitWujiangMat) : "ui_com_yuanbao";
        tenMoney.Text = limitWujiangLing > 0 ? "1" : $"{myResp.tenMoney}";
        myCount.Text = $"{Player.gold}";
        // A rank below 1 means that he is not placed yet.
        myRank.Text = myResp.myRank < 1 ? Local("limitwujiang_unrank") : $"{myResp.myRank}";
        VelkBindFreeTime();
        // progressVals has the start and six chests, so the bar is set for one to six boxes and
        // otherwise left alone.
        if (myResp.rewards.Count is > 0 and < 7)
            progress.FillAmount = ProgressOf(myResp.rewards, myResp.limitWuJiangCount);
    }

    /// <summary>
    /// Called with the other values and again by Refresh, so the free sign and the countdown change
    /// places without a reload.
    /// </summary>
    private void VelkBindFreeTime()
    {
        freeObj.ActiveSelf = IsFree;
        nextFreeTimeObj.ActiveSelf = moneyObj.ActiveSelf = !IsFree;
        nextFreeTime.Text = Durations.HoursOfDay(myResp.nextFreeTime);
    }

    public static float ProgressOf(List<VelkBoxRewardItem> boxes, int draws) =>
        VelkBoxRewardProp.ProgressOf(boxes, draws, progressVals);

    // ---- drawing ----

    public void OnLimitWuJiangBtnVelkClick(SceneObject sender) => Draw(1, IsFree ? 0 : myResp.money);

    /// <summary>
    /// With the item in the bag the price in gold is 0. The single draw does not look at the item,
    /// only at whether it is free.
    /// </summary>
    public void OnLimitWuJiangTenBtnVelkClick(SceneObject sender) => Draw(10, limitWujiangLing > 0 ? 0 : myResp.tenMoney);

    private void Draw(int count, int price)
    {
        // A request still under way drops the click, so a double click does not draw twice.
        if (Session.isRequiring || !TopBar.CheckGold(price))
            return;
        if (price > 0)
            PublisherReports.SpendsGold(price, $"LimitWuJiang_{count}");
        // Taken before the request, since afterwards the winners could be among the names and
        // nobody would count as new.
        var allWuJiangNames = Session.GetAllWuJiangNames();
        Session.VelkStartLimitWuJiang(
            count == 1,
            reply =>
            {
                if (!reply.success)
                    return;
                VelkLoadValue();
                Start(ShowResult(reply.rewardItems, allWuJiangNames));
            },
            null
        );
    }

    /// <summary>
    /// Deals the cards out one by one and then shows the generals. It works on the names owned
    /// before the draw.
    /// </summary>
    private IEnumerator ShowResult(List<VelkRewardItem> drawn, List<string> ownedBefore)
    {
        resultPanel.ActiveSelf = stretch.ActiveSelf = true;
        continueObj.ActiveSelf = false;
        // Made from the raw rewards: in the list of what was received, a general he already had is
        // souls and would be missed here.
        var generals = VelkShowWuJiangItem.Among(drawn.Select(reward => reward.itemName), ownedBefore);
        Recruiting.BindBanner(banner, generals.Count > 0);
        // Cards of the last draw may still be showing, and a single draw uses another place than
        // ten.
        foreach (var cell in tenProps.Children.Append(oneProp))
            cell.ActiveSelf = false;
        // A general who is owned, or comes twice, turns into souls: with a tradecount of 10 and a
        // count of 1 the card shows 10.
        var came = Recruiting.AsReceived(drawn, ownedBefore);
        foreach (var (cell, reward) in (drawn.Count == 1 ? [oneProp] : tenProps.Children).Zip(came))
        {
            cell.ActiveSelf = true;
            cell.GetOrAdd<VelkTitleScript>().VelkRespWuJiang = new()
            {
                name = reward.itemName,
                count = reward.count,
                star = VelkDropHelper.VelkDropColor(reward.itemName),
            };
            PopIn.Begin(cell, 0);
            Recruiting.PlaySound("sound_star");
            // Ten cards take about two seconds, and the sign to continue comes after the last.
            yield return Wait.Seconds(0.2f);
        }
        continueObj.ActiveSelf = true;
        // Waits until this window is the current one before opening the next. A draw without
        // generals ends with the cards.
        if (generals.Count > 0)
            yield return Start(WhenCurrent(() => VelkShowWindow(Object, ShowWujiangVelkUIManager.With(generals), true, null)));
    }

    /// <summary>
    /// Also sets Refresh free to close the window if the event has ended meanwhile.
    /// </summary>
    public void OnContinueVelkClick(SceneObject sender) => resultPanel.ActiveSelf = false;

    // ---- the rest ----

    private void Claim(VelkBoxRewardItem box)
    {
        // Chests in another state ignore the click, so no request is sent for them.
        if (box.status != Claimable)
            return;
        // As with a draw, the names are noted before the request, so that the view can tell new
        // generals from those he had.
        var allWuJiangNames = Session.GetAllWuJiangNames();
        Session.VelkRewardLimitWuJiang(box.needCount, Show, null);

        void Show(VelkRewardLimitWuJiangResp reply)
        {
            if (!reply.success)
                return;
            VelkLoadValue();
            TopBar.UpdateValue();
            // The view is kept in viewObj and handed in again at the next claim.
            VelkReceivedItemView.ShowReceivedItemView(Object, viewObj, box.rewardItems, allWuJiangNames, view => viewObj = view);
        }
    }

    public void OnRewardVelkClick(SceneObject sender) =>
        Session.VelkCheckRankReward(
            RankRewardType,
            tiers => VelkShowWindow(sender, rankrewardVelkUIManager.With(tiers), true, null)
        );

    public void OnShowSkillBtnVelkClick(SceneObject sender) =>
        VelkShowWindowWithOthersHide(sender, showskillVelkUIManager.With(myResp.limitWuJiang), true, null);

    public void OnRuleVelkClick(SceneObject sender) =>
        VelkRuleView.ShowRuleView(Object, ruleObj, VelkERuleType.LimitWuJiang, view => ruleObj = view);

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);
}
