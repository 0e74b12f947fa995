/*
 * Runs the hall: it draws the counters and the player's teams, opens the other windows and sells
 * extra challenges or an early end of the rest. VelkDoInitShow takes the state from Session into
 * info, and VelkloadValue draws it; later changes are made to info in place, and the opponents'
 * window works on the same object. ShowTime keeps the cooldown running while the screen is
 * enabled. Purchases go through Sell and come back through TakeCounters. The teams of other lords
 * are fetched by WithTeamsOf, which keeps them in players.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

/// <summary>The hall of the Kings' Arena: the player's rank, his three teams, and the way to everything else of it.</summary>
public sealed class wangzheVelkUIManager : WiseSkillsDisplayVelkUIManager
{
    private const int RankedKings = 50,
        Records = 20;

    private Label rank = null!,
        unRank = null!,
        leaveCount = null!,
        cooldownTimeLabel = null!;
    private SceneObject leaveCountRoot = null!,
        coolDownCDRoot = null!,
        spent = null!;
    private Sprite selectBtnSprite = null!,
        champion = null!;
    private VelkWangZheBaseWindow baseWindow = null!;
    private SceneObject? ruleObj;

    /// <summary>The lords whose teams have been asked for.</summary>
    private readonly Dictionary<string, VelkWangZheRankPlayerInfo> players = [];

    /// <summary>The screen's own copy. The panel and the choice of opponents edit its teams.</summary>
    public VelkWangZhePB info { get; private set; } = new();

    public override string VelkgroupName => "WangZhe";

    /// <summary>
    /// Read through info on each use, so it follows when VelkDoInitShow puts another state there.
    /// </summary>
    private VelkWangZheInfo Counters => info.info;

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        resetTopWindow = true;
        rank = Labels[0];
        unRank = Labels[1];
        leaveCount = Labels[2];
        cooldownTimeLabel = Labels[3];
        leaveCountRoot = Objects[0];
        coolDownCDRoot = Objects[1];
        baseWindow = Objects[2].Add<VelkWangZheBaseWindow>();
        selectBtnSprite = Sprites[0];
        spent = Field<SceneObject>("spent");
        champion = Field<Sprite>("champion");
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // Has to come before VelkloadValue, which takes the counters from this field.
        info = Session.VelkGetWangZheInfo();
        champion.Name = ActorTable.PortraitOf(Player.headTexture);
        VelkloadValue(info);
        VelkRuleDialogView.ShowRuleDialogView(Object, VelkERuleDialogType.WangZhe, null);
        onFinished();
        // The hall is first drawn with the rank at hand; the answer to this request then corrects
        // it through ShowRank.
        AfterDealings();
    }

    /// <summary>Somebody may have taken his place.</summary>
    public override void AfterDealings() =>
        Session.VelkLoadWangZheRank(
            place =>
            {
                Counters.rank = place;
                ShowRank(place);
            },
            null
        );

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        StageCamera.SendBehind(Field<Panel>("scenery"));
        VelkPVPBottomView.VelkShow(Object, EPVPType.WangZhe);
        VelkMainSceneLoader.instance.ShowScene(true);
        // The coroutine is started under its own name, by which VelkDeActive stops it.
        StartAnew(ShowTime(), nameof(ShowTime));
    }

    public override void VelkDeActive()
    {
        base.VelkDeActive();
        Stop(nameof(ShowTime));
    }

    /// <summary>A new day has brought new challenges.</summary>
    public override void VelkAfterReloadValue() => TakeCounters();

    // ---- drawing ----

    public void VelkRefresh() => VelkloadValue(info);

    public void VelkUpdateValue() => VelkloadValue(info);

    private void ShowCounters()
    {
        ShowRank(Counters.rank);
        selectBtnSprite.Name = Counters.leaveCount > 0 ? "btn_orange" : "btn_grey";
        leaveCount.Text = $"[ffe5d2][ff5a00]{Counters.leaveCount}[-]/{Counters.totalCount}[-]";
        ShowReadiness();
    }

    /// <summary>
    /// The teams come from state but the counters from info, so state has to be info itself, as it
    /// is in the calls from here and from the opponents' window.
    /// </summary>
    public void VelkloadValue(VelkWangZhePB state)
    {
        ShowCounters();
        baseWindow.BindOwn(state.formations, VelkRefresh);
        VelkInitWiseSkillInfo(state.formations, null, VelkWiseskillDesPanelOffset.WangzheUI, VelkWangZheBaseWindow.NoRank);
    }

    /// <summary>
    /// A place below 1 means unranked: 0 shows unRank and hides the number, 1 does the reverse.
    /// </summary>
    private void ShowRank(int place)
    {
        unRank.Object.ActiveSelf = place < 1;
        rank.Object.ActiveSelf = place >= 1;
        rank.Text = $"{place}";
    }

    /// <summary>One of three: the challenges left, the time that the teams still rest, or the offer of one more.</summary>
    private void ShowReadiness()
    {
        bool hasChallenges = Counters.leaveCount > 0;
        bool rests = KingChallenge.Rest > 0;
        // With 2 challenges left, a running rest shows the cooldown and a finished one the count.
        // With 0 left the offer shows, whether the teams rest or not.
        leaveCountRoot.ActiveSelf = hasChallenges && !rests;
        coolDownCDRoot.ActiveSelf = hasChallenges && rests;
        spent.ActiveSelf = !hasChallenges;
        if (rests)
            cooldownTimeLabel.Text = KingChallenge.RestText;
    }

    private IEnumerator ShowTime()
    {
        while (KingChallenge.Rest > 0)
        {
            ShowReadiness();
            yield return Wait.Seconds(1);
        }
        // The loop ends without drawing the finished rest, so this last call swaps the cooldown
        // for the count of challenges.
        ShowReadiness();
    }

    // ---- challenges ----

    public void VelkChangeFormation() => Session.VelkwangzheChangeFormation(info.formations, null, null);

    /// <summary>
    /// The cases are tried in order: no challenges left, teams at rest, teams complete. When no
    /// challenge can be offered for sale, the click sends the teams to the server instead. The
    /// opponents' window is told whether the teams have changed here, so that it can send them
    /// along with its question.
    /// </summary>
    public void OnOppBtnVelkClick(SceneObject sender)
    {
        if (Counters.leaveCount < 1)
        {
            if (!OfferChallenge())
                VelkChangeFormation();
        }
        else if (KingChallenge.Rest > 0)
            OfferEndOfRest();
        else if (info.allFormationed)
            VelkShowWindow(Object, wangzheoppVelkUIManager.With(info, baseWindow.VelkFormationChanged), true, null);
        else
            Hint(Local("unBatlleEnough"));
    }

    public void OnBuyVelkClick(SceneObject sender) => OfferChallenge();

    /// <summary>False when he may not buy one, or cannot.</summary>
    private bool OfferChallenge()
    {
        if (
            !VelkCheckStatusHelper.VelkCheckWangZheBuyCount(Counters.buyCount, VelkUpdateValue)
            || !TopBar.CheckGold(Counters.buyMoney)
        )
            return false;
        // With a limit of 5 and 2 bought, the question names 3 of 5.
        int most = Limits.CurrentVIPBuyCount!.wangZheCount;
        Sell(
            Local("WangZheBuyHint", most - Counters.buyCount, most),
            Counters.buyMoney,
            "BuyWangZheCount",
            Session.VelkBuyWangZheCount
        );
        // True means that the question was put, not that anything was bought.
        return true;
    }

    private void OfferEndOfRest()
    {
        int price = Counters.resetCDMoney;
        // The gold is compared here, without TopBar.CheckGold, so that a player who is short gets
        // an offer naming the price. Gold equal to the price is enough.
        if (Player.gold >= price)
            Sell(Local("WangZheBuyCDHint"), price, "ResetWangZheCD", Session.VelkWangZheResetCD);
        else
            ArenaOffers.OfferGold(this, Local("WangZheResetMoneyNotEnough", price));
    }

    private void Sell(string question, int gold, string reason, Action<Action<bool>?, Action?> request)
    {
        ArenaOffers.Sell(this, question, gold, Buy);

        // A refusal brings the true counters too.
        void Buy()
        {
            PublisherReports.SpendsGold(gold, reason);
            request(_ => TakeCounters(), null);
        }
    }

    private void TakeCounters()
    {
        // The counters are copied into the present object and info is left in place, so edited
        // teams survive and the windows that hold info see the new numbers.
        Counters.CopyFrom(Session.VelkGetWangZheInfo().info);
        ShowCounters();
        TopBar.UpdateValue();
    }

    // ---- other lords ----

    public void OnRankBtnVelkClick(SceneObject sender)
    {
        // Opening the ranking empties the cache, so details are fetched anew; the records do not
        // empty it and may show teams fetched earlier.
        players.Clear();
        VelkShowAnswer(show =>
            Session.VelkLoadLadder(
                VelkRankType.WangZhe,
                RankedKings,
                ranking => show(singlerankVelkUIManager.With(VelkRankType.WangZhe, ranking.infos, "", VelkOnRankDetail)),
                null
            )
        );
    }

    /// <summary>
    /// A row without base info has no id, and WithTeamsOf then opens nothing.
    /// </summary>
    public void VelkOnRankDetail(VelkRankPlayerInfo row) =>
        WithTeamsOf(row.playerBaseInfo?.playerID, lord => ShowInFront(wangzheoppformationVelkUIManager.With(lord)));

    public void OnFightRecordBtnVelkClick(SceneObject sender) =>
        VelkShowAnswer(show =>
            Session.VelkInitWangZheFightRecord(
                Records,
                records => show(fightrecordVelkUIManager.With(records, showsRanks: true, VelkFightRecordDetail)),
                null
            )
        );

    public void VelkFightRecordDetail(VelkFightRecord record) =>
        WithTeamsOf(
            record.oppInfo.playerID,
            lord =>
            {
                // Stored first, because VelkShowRecord reads the teams from the record.
                record.wangzheInfo = lord;
                VelkShowRecord(record);
            }
        );

    public void VelkShowRecord(VelkFightRecord record)
    {
        // The revenge window gets info as well, since it needs the challenges left and the
        // player's own teams.
        if (record.CallsForRevenge())
            ShowInFront(wangzhehostilityVelkUIManager.With(record.wangzheInfo, info));
        else
            ShowInFront(wangzheoppformationVelkUIManager.With(record.wangzheInfo));
    }

    private void WithTeamsOf(string? id, Action<VelkWangZheRankPlayerInfo> then)
    {
        if (string.IsNullOrEmpty(id))
            return;
        // A known lord is handed on at once; otherwise the callback runs when the answer comes,
        // after the lord has been stored in players.
        if (players.TryGetValue(id, out var known))
            then(known);
        else
            Session.VelkWangZheRankPlayerDetail(id, lord => then(players[id] = lord), null);
    }

    // The ranking or the records lie above this screen.
    private void ShowInFront(WindowCall window) => VelkShowWindow(UIController.instance.uiManager?.Object, window, true, null);

    // ---- other windows ----

    public void OnEnemyBtnVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, rankrewardVelkUIManager.With(Session.VelkGetWangZheReward()), true, null);

    public void OnRuleBtnVelkClick(SceneObject sender) =>
        VelkRuleView.ShowRuleView(Object, ruleObj, VelkERuleType.WangZhe, view => ruleObj = view);

    public void OnStoreBtnVelkClick(SceneObject sender) => VelkTransTo(Object, storeVelkUIManager.With("wz"), true, null);

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);
}
