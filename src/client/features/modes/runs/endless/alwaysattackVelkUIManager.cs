/*
 * Runs the map screen of the siege: it draws the cities, scrolls to the one under siege and offers
 * to fight, sweep, charge or restart. VelkLoadValue draws everything from initResp, and the rules
 * for the buttons come from RunRules. A fight goes through the line-up, directly or by way of a
 * city's detail window; the chosen team returns through FightCallback and ends in VelkDoFight,
 * which launches the battle. A charge, sweep or restart is answered at once and redrawn by
 * ShowNewPlace.
 */
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The Endless Siege: a long map on which the road winds from one walled city to the next.</summary>
public sealed class alwaysattackVelkUIManager : RunScreen
{
    /// <summary>The map begins to move for a city this far left of its middle, and can move so far.</summary>
    private const int FirstScrolled = 580,
        LongestScroll = 575;

    private readonly List<VelkAlwaysAttackDaGuanPropItem> items = [];
    private Label leaveCount = null!,
        fightLabel = null!;
    private Button fightBtn = null!,
        restartBtn = null!;
    private ScrollView scroll = null!;
    private Grid grid = null!;
    private SceneObject daGuanRoot = null!,
        duihuanBtn = null!;
    /// <summary>
    /// The empty record lets Siege be read before the first reply has come.
    /// </summary>
    private VelkAlwaysAttackInitResp initResp = new() { alwaysAttackInfo = new() };

    /// <summary>The city that the map was last drawn for. The record is the session's own, which has moved on before the screen hears of it.</summary>
    private int drawnDaGuan;

    public override string VelkgroupName => "AlwaysAttack";
    protected override VelkEHuoDongType? Tab => VelkEHuoDongType.AlwaysAttack;
    protected override VelkERuleType Rules => VelkERuleType.GCBZ;

    private VelkAlwaysAttackInfo Siege => initResp.alwaysAttackInfo!;

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        leaveCount = Labels[0];
        fightLabel = Labels[1];
        fightBtn = Buttons[0];
        restartBtn = Buttons[1];
        scroll = Objects[0].Get<ScrollView>()!;
        // Each movement of the map goes through onDrag, so a city's fire starts and stops as it
        // comes into view or leaves it.
        scroll.Moved += onDrag;
        grid = Grids[0];
        daGuanRoot = Objects[1];
        duihuanBtn = Child<SceneObject>("buttons/store");
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished) =>
        Session.VelkInitAlwaysAttack(resp =>
        {
            List<string> assets = [];
            VelkCheckAssets(assets);
            WithAssets(
                () =>
                {
                    VelkLoadValue(resp);
                    onFinished();
                    ShowHelp(VelkERuleDialogType.GCBZ);
                },
                assets
            );
        });

    public void VelkCheckAssets(List<string> assets) =>
        VelkAddAsset(
            assets,
            [VelkAlwaysAttackDaGuanPropItem.Cell, "ui_win_receiveditemview", "ui_item_receiveditem", "ui_win_rule"]
        );

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        StageCamera.SendBehind(Field<Panel>("scenery"));
        grid.Reposition();
        // Scrolling waits until the grid has been laid out, and it places the map by the cells'
        // positions.
        ScrollToCurrent();
    }

    public override void VelkDoShow3D() => VelkMainSceneLoader.instance.ShowScene(true);

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        onDrag();
    }

    public override void VelkAfterReloadValue() =>
        Session.VelkInitAlwaysAttack(resp =>
        {
            // The old number is taken before VelkLoadValue overwrites drawnDaGuan. If the army has
            // not moved on, the map stays where the player dragged it.
            int stood = drawnDaGuan;
            VelkLoadValue(resp);
            if (Siege.currentDaGuan != stood)
                ScrollToCurrent();
        });

    // ---- drawing ----

    public void VelkLoadValue(VelkAlwaysAttackInitResp resp)
    {
        initResp = resp;
        drawnDaGuan = Siege.currentDaGuan;
        leaveCount.Text = StageDetail.AttemptsText(Siege.LeaveCount, RunRules.Sieges);
        ShowCities();
        // The labels are tested in the same order as the actions in OnFightVelkClick, so the
        // button names what it will do. Charging and sweeping both require that a siege may begin,
        // which also makes CanFight true, so CanFight alone can enable the button.
        fightLabel.Text =
            Siege.CanChongFeng ? Local("chongfeng")
            : Siege.CanSaoDang ? Local("saodang")
            : Siege.status == EAlwaysAttackStatus.Passed ? Local("passed")
            : Local("tiaozhan");
        VelkButtonHelper.VelkSetButtonEnabledOrange(fightBtn, Siege.CanFight, false);
        VelkButtonHelper.VelkSetButtonEnabledOrange(restartBtn, Siege.CanRestart, false);
    }

    private void ShowCities()
    {
        // Only missing cells are created: with 10 cities and 10 cells from an earlier drawing the
        // loop does nothing, and the old cells are bound anew.
        while (daGuanRoot.Children.Count < initResp.daguans.Count)
        {
            var cell = ObjectCache.instance.CreateObject(VelkAlwaysAttackDaGuanPropItem.Cell, createActive: false)!;
            Utils.MakeRelation(cell, daGuanRoot, useTrans: false);
            Utils.SetActive(cell, true);
        }
        items.Clear();
        items.AddRange(daGuanRoot.Children.Select(cell => cell.GetOrAdd<VelkAlwaysAttackDaGuanPropItem>()));
        // Cells and cities are paired by position, and ScrollToCurrent later uses currentDaGuan as
        // an index into items, so the cities must come in the order of their numbers, from 0.
        foreach (var (cell, city) in items.Zip(initResp.daguans))
        {
            cell.Object.LocalPosition = VelkAlwaysAttackTbl.PlaceOf(city.id);
            cell.VelkBindValue(city, VelkOnDaGuanDetail, Siege.currentDaGuan);
        }
    }

    private void ScrollToCurrent()
    {
        // The move below is relative, so the map goes back to its start first; otherwise repeated
        // calls would add up.
        scroll.ResetPosition();
        // A city at x = -700 gives -120, clamped to 0, and the map stays. One at -400 moves it
        // left by 180, and one at 100 gives 680, held at 575. If no cell has that index the map
        // stays at its start.
        if (items.ElementAtOrDefault(Siege.currentDaGuan) is { } city)
            scroll.MoveRelative(new(-Math.Clamp(city.Object.LocalPosition.X + FirstScrolled, 0, LongestScroll), 0, 0));
        onDrag();
    }

    public void onDrag() => items.ForEach(city => city.VelkonDragRefresh());

    /// <summary>After a charge, a sweep or a restart the army stands elsewhere.</summary>
    private void ShowNewPlace()
    {
        // The same reply object is drawn again, because the session changes the record inside it
        // in place.
        VelkLoadValue(initResp);
        ScrollToCurrent();
        TopBar.UpdateValue();
    }

    // ---- what the player does ----

    public void VelkOnDaGuanDetail(VelkAlwaysAttackDaGuanItem city)
    {
        // Cities ahead of the army do not open. With the army at 3, city 2 opens for reading only,
        // and city 3 can also offer the fight.
        if (city.id > Siege.currentDaGuan)
            return;
        bool canFight = city.id == Siege.currentDaGuan && (Siege.CanFight || Siege.CanSaoDang);
        VelkShowWindow(
            Object,
            alwaysattackdaguandetailVelkUIManager.With(city, canFight, FightCallback, initResp.daguans.Count),
            false,
            null
        );
    }

    public void OnFightVelkClick(SceneObject sender)
    {
        // Asked for before the request goes out, because by the time ShowResult runs the session
        // may already count what was won.
        var owned = Session.GetAllWuJiangNames();
        if (Siege.CanChongFeng)
            Session.VelkAlwaysAttackChongFeng(ShowResult, null);
        else if (Siege.CanSaoDang)
            Session.VelkAlwaysAttackSaoDang(ShowResult, null);
        else if (Siege.CanFight)
            VelkShowWindow(Object, alwaysAttackformationVelkUIManager.With(FightCallback, 1), false, null);

        void ShowResult(VelkAlwaysAttackSaoDangResp resp)
        {
            // A refusal leaves both map and record view untouched and opens no result window.
            if (!resp.success)
                return;
            ShowNewPlace();
            VelkShowWindow(Object, alwaysattacksaodangVelkUIManager.With(resp, owned), false, null);
        }
    }

    public override void VelkDoFight(List<string> wuJiangs, List<string> wiseSkillIds) =>
        Launch(
            new StageFight<VelkAlwaysAttackBattleReq>(
                "AlwaysAttackBattle",
                new() { wuJiangs = wuJiangs, wiseSkillIds = wiseSkillIds }
            )
        );

    public void OnRestartVelkClick(SceneObject sender)
    {
        // The rule is checked again at the click, and the request is sent only after the player
        // has confirmed the loss. The map is redrawn only if the server reports success.
        if (Siege.CanRestart)
            ConfirmLoss(Local("alwaysAttackRestart"), () => Session.VelkAlwaysAttackRestart(Restarted, null));

        void Restarted(bool success)
        {
            if (success)
                ShowNewPlace();
        }
    }

    public void OnstoreVelkClick(SceneObject sender) => VelkTransTo(duihuanBtn, storeVelkUIManager.With("gcbz"), false, null);

    public void OnRulerCloseBtnVelkClick(SceneObject sender) => OnRuleCloseVelkClick(sender);

    public void OnRulerStretchVelkClick(SceneObject sender) => OnRuleCloseVelkClick(sender);
}
