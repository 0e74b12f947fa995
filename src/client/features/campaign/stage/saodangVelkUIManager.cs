/*
 * Sweeps a stage through a Sweep object, which hides the differences between the four stage types
 * from the window. The With overloads pack type, stage, refresh callback and, where needed, a
 * fourth value; VelkDoInitShow turns them into the Sweep. InitValue redraws attempts, stamina and
 * buttons, and runs again after a sweep, a purchase or an update from the top bar. A won result
 * goes from Show to LoadValue, which shows the gains and then calls the refresh callback of the
 * caller.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Wins a mastered stage of any mode again without a fight, and shows what that brought.</summary>
public sealed class saodangVelkUIManager : UIManager
{
    private const float FirstDrop = 0.2f,
        DropGap = 0.11f,
        OnceBesideAll = 70;

    private VelkBattleEndItemList itemList = null!;
    private VelkBattleEndPVEWuJiangList wujiangList = null!;
    private SceneObject goAdd = null!,
        saodang = null!,
        saodang10 = null!,
        reset = null!,
        activityObj = null!;
    private Label expAdd = null!,
        moneyAdd = null!,
        saodangTitle = null!,
        saodang10Title = null!,
        saodanglingCount = null!,
        leaveCountLabel = null!,
        cunsume = null!,
        desTitle = null!;
    /// <summary>
    /// May be null: InitValue then returns at once, and the sweep and reset buttons do nothing.
    /// </summary>
    private Sweep? sweep;
    private Action? OnBackChange;

    public override string VelkgroupName => "saodang";

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        itemList = Objects[0].Add<VelkBattleEndItemList>();
        wujiangList = Objects[1].Add<VelkBattleEndPVEWuJiangList>();
        goAdd = Objects[2];
        saodang = Objects[3];
        saodang10 = Objects[4];
        reset = Objects[5];
        activityObj = Objects[6];
        expAdd = Labels[0];
        moneyAdd = Labels[1];
        saodangTitle = Labels[2];
        saodang10Title = Labels[3];
        saodanglingCount = Labels[6];
        leaveCountLabel = Labels[7];
        cunsume = Labels[8];
        desTitle = Labels[9];
    }

    /// <summary>
    /// Has no fourth value, unlike the other overloads, which is why VelkDoInitShow reads that
    /// place with ElementAtOrDefault.
    /// </summary>
    public static WindowCall With(VelkXiaoGuan stage, Action? refresh) =>
        new("ui_win_saodang", [VelkESaodangType.pve, stage, refresh]);

    public static WindowCall With(VelkLieZhuanXiaoGuan stage, Action? refresh, string general) =>
        new("ui_win_saodang", [VelkESaodangType.liezhuan, stage, refresh, general]);

    public static WindowCall With(VelkQunXiongXiaoGuanInfo stage, Action? refresh, VelkQunXiongDaGuanInfo chapter) =>
        new("ui_win_saodang", [VelkESaodangType.qunxiong, stage, refresh, chapter]);

    public static WindowCall With(ActivityXiaoGuan stage, Action? refresh, ActivityPveInitResp activity) =>
        new("ui_win_saodang", [VelkESaodangType.activityPve, stage, refresh, activity]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        var saodangType = (VelkESaodangType)pars[0]!;
        sweep = Sweep.Of(saodangType, pars[1], pars.ElementAtOrDefault(3));
        OnBackChange = pars[2] as Action;
        WithAssets(Ready, VelkBattleEndItemProp.Asset, VelkBattleEndPVEWujiangProp.Asset);

        void Ready()
        {
            InitValue();
            // The panel of gains stays hidden until LoadValue shows it after a win.
            goAdd.ActiveSelf = false;
            InitWujiangList(sweep?.Team ?? []);
            onFinished();
        }
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseVelkClick);

    /// <summary>
    /// Bound while the window is enabled and released in VelkDeActive. Both calls must name the
    /// same method, or the top bar would go on redrawing a window that is no longer active.
    /// </summary>
    public override void VelkDoEnable() => TopBar.BindUpdateOther(InitValue);

    public override void VelkDeActive() => TopBar.UnbindUpdateOther(InitValue);

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        wujiangList.Reposition();
    }

    public override bool ClosesOnReload => true;

    /// <summary>
    /// Reads everything from the sweep and keeps no numbers of its own, so it can be called at any
    /// time and as often as needed.
    /// </summary>
    public void InitValue()
    {
        if (sweep == null)
            return;
        activityObj.ActiveSelf = sweep.IsBonusDay;
        if (sweep.IsBonusDay)
            activityObj.GetBelow<UI3DFX>().FirstOrDefault()?.Play();
        saodanglingCount.Text = $"{VelkCheckStatusHelper.Velksaodangling?.count ?? 0}";
        desTitle.Text = Local(sweep.AttemptsCaption);
        leaveCountLabel.Text = StageDetail.AttemptsText(sweep.AttemptsShown, sweep.PerDay);
        // Switches the label's parent, so whatever else stands under it disappears too when the
        // sweep has no stamina value.
        cunsume.Object.Parent!.ActiveSelf = sweep.Stamina != null;
        cunsume.Text = $"{sweep.Stamina}";
        Field<Label>("resetTitle").Text = Local(sweep.Offer == null ? "saodang_spent" : "win_buyattempts");
        // The pattern is false for a missing offer as well as for a closed one, so the reset
        // button looks disabled in both cases.
        SetButtonActive(sweep.Attempts, sweep.Most, canBuy: sweep.Offer is { IsOpen: true });
    }

    /// <summary>
    /// Shows either the sweep buttons or the reset button. With 0 attempts only reset is seen; with
    /// 3 attempts and a most of 1, only the single sweep; with 3 and 3, both sweeps.
    /// </summary>
    private void SetButtonActive(int attempts, int most, bool canBuy)
    {
        saodangTitle.Text = Local("saodangTitle", 1);
        saodang10Title.Text = Local("saodangTitle", most);
        saodang.ActiveSelf = attempts > 0;
        // Two buttons that do the same would make him look for the difference.
        saodang10.ActiveSelf = attempts > 0 && most > 1;
        VelkButtonHelper.PlaceBeside(saodang, saodang10, OnceBesideAll);
        reset.ActiveSelf = attempts < 1;
        if (attempts < 1)
            VelkButtonHelper.VelkSetButtonEnabledOrange(reset, canBuy, forceEnabled: true);
    }

    /// <summary>
    /// Names for which the session has no general drop out at OfType, which skips nulls. Old and
    /// new level are both the present one, so the rows start without a rise; LoadWujiangList fills
    /// in the gains later.
    /// </summary>
    public void InitWujiangList(List<string> names) =>
        wujiangList.ShowCentred([
            .. names
                .Select(Session.VelkGetWuJiang)
                .OfType<WuJiangBase>()
                .Select(general => new VelkBattleEndWuJiang
                {
                    name = general.name,
                    oldLevel = general.level,
                    newLevel = general.level,
                    star = general.star,
                    breakLevel = general.breakLevel,
                    killNum = general.killNum,
                    addNum = -1,
                    isAwake = general.isAwake,
                }),
        ]);

    public void OnSaoDangVelkClick(SceneObject sender) =>
        sweep?.Begin(all: false, InitValue, result => Show(result, tell: false));

    /// <summary>
    /// The VIP check comes first and gets InitValue as its callback; the sweep begins only if the
    /// check returns true.
    /// </summary>
    public void OnSaoDang10VelkClick(SceneObject sender)
    {
        if (VelkCheckStatusHelper.VelkCheckSaoDangVIP(InitValue))
            sweep?.Begin(all: true, InitValue, result => Show(result, tell: true));
    }

    /// <summary>
    /// A lost result stops here, so the lists, the gains and the caller's view stay as they were.
    /// </summary>
    private void Show(VelkBattleEndResp result, bool tell)
    {
        if (!result.isWin)
        {
            Hint(Local("saodang_failure"));
            return;
        }
        if (tell)
            Hint(Local("saodangCount", result.count));
        LoadValue(result);
    }

    public void LoadValue(VelkBattleEndResp result)
    {
        goAdd.ActiveSelf = true;
        Field<SceneObject>("waiting").ActiveSelf = false;
        PopIn.Begin(goAdd, 0);
        StageEndManager.ShowGain(Field<SceneObject>("exp"), expAdd, result.playerExpAdd);
        StageEndManager.ShowGain(Field<SceneObject>("silver"), moneyAdd, result.moneyAdd);
        // A count of 0 is still written as one win, since a won result stands for at least one.
        Field<Label>("wins").Text = Local("saodang_wins", Math.Max(1, result.count));
        SysDelegate.playUISound?.Invoke("sound_star");
        InitValue();
        LoadWujiangList(result);
        LoadItemList(result);
        if (result.playerOldLevel < result.playerNewLevel)
            MsgCenter.instance.Broadcast(MsgDef.Notify_Player_LevelUp);
        TopBar.UpdateValue();
        // Comes last, when this window already shows the new state, so that the caller can redraw
        // what lies behind it.
        OnBackChange?.Invoke();
    }

    /// <summary>
    /// Matches rows to gains by name and leaves a row without a gain untouched. The effects are
    /// stopped before the rows change and started again afterwards; a list without data is treated
    /// as empty.
    /// </summary>
    private void LoadWujiangList(VelkBattleEndResp result)
    {
        wujiangList.VelkstopFx();
        foreach (var row in wujiangList.VelkData ?? [])
            if (result.wuJiangs.Find(gained => gained.name == row.name) is { } gained)
                wujiangList.VelkUpdateValue(row.CopyFrom(gained));
        wujiangList.VelkplayFx();
    }

    private void LoadItemList(VelkBattleEndResp result)
    {
        Field<SceneObject>("noDrops").ActiveSelf = result.items.Count == 0;
        itemList.UpdateList(result.items, 0, false);
        // The drops appear one after another: the first after 0.2, the second after 0.31, the
        // third after 0.42.
        foreach (var (index, drop) in itemList.VelkItems.Index())
            PopIn.Begin(drop, FirstDrop + index * DropGap);
    }

    /// <summary>
    /// Without an offer the click does nothing. The last callback redraws this window before it
    /// tells the caller, whereas the one before it only redraws.
    /// </summary>
    public void OnResetVelkClick(SceneObject sender) =>
        sweep?.Offer?.Make(
            this,
            InitValue,
            () =>
            {
                InitValue();
                OnBackChange?.Invoke();
            }
        );

    public void OnCloseVelkClick(SceneObject sender) => VelkReturnBack(Object, null);
}
