/*
 * Runs the screen of a boss who can be fought only in his hours and a limited number of times, and
 * sells a bonus to attack or life beforehand. The state lives in myResp, which the session
 * replaces through the callback given in VelkDoInitShow; VelkLoadValue draws from it and is the
 * one way to refresh the screen. Prayers and fights check the hour and the attempts on the click,
 * before anything is spent or opened. A fight goes through the formation window to
 * VelkOnFormationFight, and FightWith turns the chosen team into the request.
 */
using System.Globalization;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The Demon King at his altar, where the player may pray before he fights him.</summary>
public sealed class mowangVelkUIManager : GiantScreen
{
    private const int ForAttack = 1,
        ForLife = 2,
        RankType = 2;

    private VelkMoWangResp myResp = new();
    private Label hours = null!;
    private SceneObject bonusPanel = null!;
    private BlessingLine attack = null!,
        life = null!;
    private VelkRecommendWuJiangView recommended = null!;

    public override string VelkgroupName => "mowang";

    protected override VelkEHuoDongType? Tab => VelkEHuoDongType.MoWang;
    protected override VelkERuleType Rules => VelkERuleType.MoWang;
    protected override string BossName => "wujiang_bosszhangjiao";
    protected override string SceneName => "worldboss";
    protected override LightmapTime LightTime => LightmapTime.Day;
    protected override Placement BossPlace => new(new(0, 0, 15), 180, 2);
    /// <summary>
    /// Both must hold: an open hour with leaveCount 0 is not fightable, nor is a closed one with
    /// attempts left.
    /// </summary>
    protected override bool IsFightable => myResp is { timesup: true, leaveCount: > 0 };

    protected override Camera Watch() => Figure.Watch("MoWangCam", new(1.5f, 1.4f, 3), new(355, 347, 0), 30);

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        attack = new("addAttack", Price: Labels[2], Range: Labels[4], Held: Labels[6], HeldLine: Objects[1]);
        life = new("addLife", Price: Labels[3], Range: Labels[5], Held: Labels[7], HeldLine: Objects[2]);
        hours = Labels[8];
        bonusPanel = Objects[0];
        recommended = Objects[3].Add<VelkRecommendWuJiangView>();
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // Nothing else assigns myResp, so without this callback each draw would show the empty
        // response the field starts with.
        Session.VelkInitMoWangResp(state => myResp = state);
        Figure.LoadScene(SceneName, LightTime, Ready, "ui_win_rule");

        void Ready()
        {
            // The held state is drawn before onFinished, so the screen does not open blank; the
            // reload comes last and draws again when it is answered.
            VelkLoadValue();
            recommended.VelkBindValue("mowang");
            onFinished();
            ShowHelp(VelkERuleDialogType.MoWang);
            VelkReloadValue();
        }
    }

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        MoWangTime();
    }

    private void MoWangTime() => WatchTheHour(nameof(MoWangTime));

    /// <summary>
    /// The reply itself is not read: VelkLoadValue draws from myResp, which the session's callback
    /// has to have renewed by then.
    /// </summary>
    protected override void VelkReloadValue() => Session.VelkLoadMoWangResp(_ => VelkLoadValue(), null);

    protected override void Draw() => VelkUpdateValue();

    public void VelkUpdateValue() => VelkLoadValue();

    private void VelkLoadValue()
    {
        DrawHours(hours, (myResp.startTimeStr, myResp.endTimeStr), (myResp.secondStartTimeStr, myResp.secondEndTimeStr));
        DrawAttempts(myResp.leaveCount, myResp.totalCount);
        // The two offers are drawn only while their panel shows. Hidden labels keep their old text
        // until a later call finds CanFight true.
        bonusPanel.ActiveSelf = CanFight;
        if (!CanFight)
            return;
        attack.Show(AttackOffer);
        life.Show(LifeOffer);
    }

    // ---- checks ----

    private bool VelkInTheBattleTime()
    {
        // Despite its name, timesup is true while the boss may be fought. A refusal also tells the
        // player both spans of hours, so callers need no hint of their own.
        if (!myResp.timesup)
            Hint(
                Local(
                    "mowangbattletime",
                    myResp.startTimeStr,
                    myResp.endTimeStr,
                    myResp.secondStartTimeStr,
                    myResp.secondEndTimeStr
                )
            );
        return myResp.timesup;
    }

    private bool VelkCheckLeaveCount()
    {
        // Draws first, so that the number on the screen is the one the check below goes by.
        VelkLoadValue();
        return VelkCheckStatusHelper.VelkCheckLeaveCount(myResp.leaveCount);
    }

    private bool VelkInTheCheckOutTime()
    {
        // Refuses only when startTime is above 0 and checkOutTime is not: 5 and 0 give the hint,
        // while 0 and 0, or 5 and 9, pass.
        bool counted = myResp.startTime <= 0 || myResp.checkOutTime > 0;
        if (!counted)
            Hint(Local("mowangcheckouttime"));
        return counted;
    }

    // ---- prayers ----

    private Blessing AttackOffer =>
        new(ForAttack, myResp.attackLowerLimit, myResp.attackHigherLimit, myResp.attackMoney, myResp.buffValueAttack);

    /// <summary>
    /// Like AttackOffer, this is built from myResp at each read, so a redraw after a prayer shows
    /// the new bonus. An offer already taken keeps the numbers it was made with.
    /// </summary>
    private Blessing LifeOffer =>
        new(ForLife, myResp.lifeLowerLimit, myResp.lifeHigherLimit, myResp.lifeMoney, myResp.buffValueLife);

    public void OnAttackVelkClick(SceneObject sender) => Offer(attack, AttackOffer);

    public void OnLifeVelkClick(SceneObject sender) => Offer(life, LifeOffer);

    private void Offer(BlessingLine line, Blessing offer)
    {
        // The checks run in this order and the first to fail ends it, so gold is looked at only
        // when the hour and the attempts allow a prayer.
        if (!VelkInTheBattleTime() || !VelkCheckLeaveCount() || !TopBar.CheckGold(offer.Price))
            return;
        // Held is a double, so a tiny limit stands in for zero: 0 asks whether to buy a bonus, 5.5
        // whether to change the one there is.
        string question = Local(offer.Held < 0.0001 ? "buybuff" : "changebuff", Local(line.Name), offer.Least, offer.Most);
        VelkShowBuyCountAlertView(
            Local("BuyTitle"),
            question,
            offer.Price,
            Local("cancel"),
            null,
            Local("sure"),
            Pray,
            false,
            "ui_com_yuanbao"
        );

        void Pray()
        {
            PublisherReports.SpendsGold(offer.Price, $"MoWangBuff_{offer.Type}");
            // The prayer is sent by the offer's type, 1 for attack and 2 for life; the dialog has
            // shown its price and range before.
            Act(() => Session.VelkMoWangBuff(offer.Type, OnAnswer, null));
        }

        void OnAnswer(bool heard)
        {
            if (!heard)
                return;
            // The redraw has to come before the pop-in, for Show may only now make HeldLine
            // visible: before a first prayer it was hidden.
            VelkLoadValue();
            TopBar.UpdateValue();
            PopIn.Begin(line.HeldLine, 0);
        }
    }

    // ---- the fight and the ranks ----

    public void OnFightVelkClick(SceneObject sender)
    {
        if (VelkInTheBattleTime() && VelkCheckLeaveCount())
            VelkShowWindow(
                Object,
                pveformationVelkUIManager.With(Session.Proposed(myResp.formation), VelkOnFormationFight, Local("fight")),
                true,
                null
            );
    }

    private void VelkOnFormationFight(object?[] team)
    {
        // The hour may have ended while the player was choosing his team, so it is checked once
        // more before he sets out.
        if (VelkInTheBattleTime())
            SetOut(team);
    }

    protected override void StartFightClick(object? team) => VelkStartFightClick(team);

    private void VelkStartFightClick(object? team) => Act(() => VelkDoStartFightClick((object?[])team!));

    private void VelkDoStartFightClick(object?[] team) => DoStartFightClick(team);

    /// <summary>
    /// The team must hold the generals' names at index 0 and the wise skill ids at index 1, both as
    /// lists of strings; the casts throw on anything else.
    /// </summary>
    protected override BattleLaunch FightWith(object?[] team) =>
        new StageFight<VelkStartMoWangReq>(
            "startMoWang",
            new() { wuJiangs = (List<string>)team[0]!, wiseSkillIds = (List<string>)team[1]! }
        );

    public void OnRankVelkClick(SceneObject sender)
    {
        // The ranks open only once the results are counted; until then the check gives its own
        // hint.
        if (VelkInTheCheckOutTime())
            ShowRanking(RankType, Session.VelkGetMoWangRank);
    }

    public void OnRewardVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, rankrewardVelkUIManager.With(Session.VelkGetMoWangReward()), true, null);

    /// <summary>What a prayer may bring, in percent, and what the last one has brought.</summary>
    private readonly record struct Blessing(int Type, int Least, int Most, int Price, double Held);

    /// <param name="Name">Key of what it raises.</param>
    private sealed record BlessingLine(string Name, Label Price, Label Range, Label Held, SceneObject HeldLine)
    {
        public void Show(Blessing offer)
        {
            // Rounding comes before the test for zero, so the line never reads 0: a bonus of 0.04
            // becomes 0 and hides it, 0.06 becomes 0.1 and shows it. The invariant culture keeps
            // the decimal point the same on every device.
            double held = Math.Round(offer.Held, 1);
            Range.Text = Local("addbuff", offer.Least, offer.Most);
            Price.Text = $"x{offer.Price}";
            HeldLine.ActiveSelf = Math.Abs(held) >= 0.001;
            Held.Text = string.Format(CultureInfo.InvariantCulture, Local("currentaddbuff"), held, Local(Name));
        }
    }
}
