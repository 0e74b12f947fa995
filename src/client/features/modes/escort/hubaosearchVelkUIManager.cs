/*
 * Shows a cart that was found, with its owner and guards, and gives the player sixty seconds to
 * rob it or to pay for another search. VelkDoInitShow unpacks the find and VelkDoEnable starts the
 * countdown, which locks the rob button when it runs out. A further search replaces myResp,
 * timeLeft and ageing together and starts the countdown afresh. Robbing goes through the formation
 * window, whose chosen team comes back to VelkOnFormationFight; that builds the request and hands
 * it to the escorts' screen once the windows above it are closed.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The cart that the scouts have found, for a minute.</summary>
public sealed class hubaosearchVelkUIManager : WiseSkillDisplayVelkUIManager
{
    public const int expirationTime = 60000;

    private const int Heads = 5,
        StarSpace = 10,
        StarSize = 15;

    private VelkHuBaoSearchResp myResp = new();
    private VelkHuBaoResp hubaoResp = new();
    /// <summary>
    /// Handed to IntoBattle.Return, and so it must match the way by which this window was opened.
    /// </summary>
    private int backLevel;
    private string robPlayerId = "";

    /// <summary>Milliseconds until the cart is out of reach.</summary>
    private long timeLeft = expirationTime;
    /// <summary>
    /// Its Take gives the milliseconds to subtract from timeLeft, or zero while there is nothing to
    /// subtract yet.
    /// </summary>
    private SecondCounter ageing = new();

    private Label level = null!,
        title = null!,
        fight = null!,
        canRobVal = null!,
        searchMoney = null!,
        time = null!;
    private Button searchBtn = null!,
        robBtn = null!;
    private WuJiangItem[] wuJiangs = [];

    public override string VelkgroupName => "HuBaoSearch";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        level = Labels[0];
        title = Labels[1];
        fight = Labels[2];
        canRobVal = Labels[3];
        searchMoney = Labels[4];
        time = Labels[5];
        searchBtn = Buttons[0];
        robBtn = Buttons[1];
        wuJiangs = CellsAt<WuJiangItem>(0, Heads);
    }

    /// <param name="backLevel">So many windows lie above the escorts' screen.</param>
    /// <param name="robber">Whom the player pays back; empty for a chance find.</param>
    public static WindowCall With(VelkHuBaoSearchResp found, VelkHuBaoResp escorts, int backLevel, string robber = "") =>
        new("ui_win_hubaosearch", [found, escorts, backLevel, robber]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        myResp = (VelkHuBaoSearchResp)pars[0]!;
        hubaoResp = (VelkHuBaoResp)pars[1]!;
        backLevel = (int)pars[2]!;
        // A call without a fourth parameter counts as a chance find instead of failing.
        robPlayerId = pars.ElementAtOrDefault(3) as string ?? "";
        VelkLoadValue();
        onFinished();
    }

    public override void VelkDoEnable()
    {
        // The search button depends on the player's silver, so the values are drawn again when the
        // top bar reports a change. VelkDeActive has to unbind this same method.
        TopBar.BindUpdateOther(VelkLoadValue);
        // Only the loop starts again. timeLeft is left as it stands, so enabling the window once
        // more doesn't grant the cart a new minute.
        CountDown();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(_ => OnCloseBtnVelkClick(Object));

    public override void VelkDeActive() => TopBar.UnbindUpdateOther(VelkLoadValue);

    private void VelkLoadValue()
    {
        var owner = myResp.oppInfo!;
        VelkInitWiseSkillData(owner.wiseskillDatas, null, VelkWiseskillDesPanelOffset.HubaoSearch);
        level.Text = VelkStarHelper.VelkLevelFormat(owner.level);
        title.Text = Local($"hubaosearchtitle_{myResp.type}", owner.playerName);
        fight.Text = $"{TeamHeads.PowerOf(owner)}";
        searchMoney.Text = $"{myResp.searchMoney}";
        canRobVal.Text = $"{myResp.canRobVal}";
        Field<Label>("gold").Text = $"{myResp.gold}";
        EscortDesk.ShowKind(Sprites[0], myResp.type);
        Field<Sprite>("cart").Name = VelkHuBaoTbl.Cell(myResp.type, 2, VelkHuBaoTbl.HuBao_icon);
        VelkButtonHelper.VelkSetButtonEnabledOrange(searchBtn, Player.silver >= myResp.searchMoney, forceEnabled: true);
        foreach (var (slot, head) in wuJiangs.Index())
        {
            // Slots beyond the last guard are blanked on purpose, since a new search reuses the
            // same five heads. With three guards, slots 3 and 4 would otherwise keep faces from
            // the previous cart.
            if (owner.wuJiangs.ElementAtOrDefault(slot) is { } guard)
                head.Show(guard, StarSpace, StarSize);
            else
                head.BindValue("", 0, 0, -1, false, true, StarSpace, StarSize);
        }
    }

    private void CountDown() => StartAnew(ShowTime(), nameof(ShowTime));

    private IEnumerator ShowTime()
    {
        while (true)
        {
            // Label and button are set before the test for the end, so the last pass still hides
            // the time and locks the button before the loop breaks off.
            time.Object.ActiveSelf = timeLeft > 0;
            VelkButtonHelper.VelkSetButtonEnabledOrange(robBtn, timeLeft > 0, forceEnabled: false);
            if (timeLeft <= 0)
                yield break;
            time.Text = Local("hubaorobtime", Durations.Minutes(timeLeft));
            long passed;
            // Waits frame by frame until some time has been counted, then takes off exactly that
            // much: if Take gives 1000, 60000 becomes 59000. A slow frame therefore costs no
            // accuracy, though timeLeft may fall below zero, which is why the tests don't ask for
            // exactly zero.
            while ((passed = ageing.Take()) == 0)
                yield return null;
            timeLeft -= passed;
        }
    }

    public void OnSearchVelkClick(SceneObject sender)
    {
        if (EscortDesk.CanSearch(myResp.searchMoney))
            EscortDesk.Search(robPlayerId, myResp.searchMoney, Show);

        void Show(VelkHuBaoSearchResp found)
        {
            // The new find, its full minute and a fresh counter go in before anything is drawn, so
            // that time counted for the old cart isn't taken from the new one.
            myResp = found;
            timeLeft = expirationTime;
            ageing = new();
            VelkLoadValue();
            CountDown();
            foreach (var (slot, head) in wuJiangs.Index())
                PopIn.Begin(head.Object, slot * 0.05f);
        }
    }

    public void OnRobVelkClick(SceneObject sender)
    {
        Action<object?[]> onChosen = VelkOnFormationFight;
        // Rob power is checked before a team is chosen, so nobody picks generals for a raid he
        // can't begin.
        if (VelkCheckStatusHelper.VelkCheckRobPower(hubaoResp.robPower))
            VelkShowWindow(
                Object,
                pveformationVelkUIManager.With(Session.Proposed(Session.VelkHuBaoFormation), onChosen, Local("fight")),
                true,
                null
            );
    }

    /// <summary>
    /// The formation window answers with the generals at place 0 and the wise skills at place 1,
    /// both as lists of strings. Another order or type breaks the casts or the request.
    /// </summary>
    private void VelkOnFormationFight(object?[] team)
    {
        var owner = myResp.oppInfo!;
        var request = new VelkHuBaoBattleReq
        {
            playerId = owner.playerID,
            wuJiangs = (List<string>)team[0]!,
            wiseSkillIds = (List<string>)team[1]!,
        };
        PublisherReports.Used("RobPower", 1);
        // Owner and request are gathered beforehand because Launch runs later, after the return,
        // and uses only what it has captured.
        IntoBattle.Return(this, backLevel, Launch);

        // This window is closed by then.
        void Launch()
        {
            // The battle notice goes out before the request. The cast below holds only if the
            // escorts' screen is the current manager again, which is why all this waits for the
            // return.
            MsgCenter.instance.Broadcast(hubaoVelkUIManager.Notify_HuBaoBattle, owner);
            ((hubaoVelkUIManager)UIController.instance.uiManager!).Rob(request);
        }
    }

    /// <summary>The scouts were paid for this cart, and nothing leads back to it.</summary>
    public void OnCloseBtnVelkClick(SceneObject sender)
    {
        // While time remains, closing gives up a paid find and needs consent. After that there is
        // nothing left to lose, so the window closes at once.
        if (timeLeft > 0)
            ConfirmLoss(Local("escort_letGo", myResp.searchMoney), Close);
        else
            Close();

        void Close() => VelkReturnBack(Object, null);
    }
}
