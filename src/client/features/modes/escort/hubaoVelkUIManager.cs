/*
 * Shows four places for carts and the player's power to rob, and leads on to the windows that
 * load, watch and claim a cart or look for a victim. VelkDoInitShow fetches myResp once, and later
 * draws read that same object, so they count on the session to keep it up to date. VelkLoadValue
 * hands each slot to a VelkHuBaoItemProp, which paints it and runs its countdown, and starts the
 * countdown of the robbing power. A click comes back through OnItemVelkClick, which chooses by
 * lock and status. Before a robbery the opponent is announced by message and kept in oppInfo, for
 * the loaded level and for Rob.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The road of the escorts: four places for a cart, and the way to other players' carts.</summary>
public sealed class hubaoVelkUIManager : ModeScreen
{
    /// <summary>Carries the summary of whoever is about to be robbed.</summary>
    public const int Notify_HuBaoBattle = 29;

    private const int Slots = 4,
        BareGround = 116,
        GroundWithTime = 253;

    private VelkHuBaoResp myResp = new();
    private VelkHuBaoItemProp[] props = [];
    private Label robPower = null!,
        powerTime = null!,
        searchMoney = null!;
    private Sprite powerGround = null!;
    private Button searchBtn = null!;
    private SceneObject powerTimeObj = null!,
        vipObj = null!;
    private SceneObject? receivedObj,
        cfwCam;
    private VelkPlayerBaseInfo? oppInfo;

    public override string VelkgroupName => "hubao";

    protected override VelkEHuoDongType? Tab => VelkEHuoDongType.HuBao;
    protected override VelkERuleType Rules => VelkERuleType.HuBao;

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        props = CellsAt<VelkHuBaoItemProp>(0, Slots);
        powerTimeObj = Objects[4];
        vipObj = Objects[5];
        robPower = Labels[0];
        powerTime = Labels[1];
        searchMoney = Labels[2];
        powerGround = Sprites[0];
        searchBtn = Buttons[0];
    }

    public override void VelkDoActive() => BattleCamera.instance.Close();

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        myResp = Session.VelkGetHuBaoResp();
        WithAssets(Ready, "ui_win_receiveditemview", "ui_item_receiveditem", "ui_win_rule");

        void Ready()
        {
            // The VIP box is closed and the slots are drawn before onFinished, so the window
            // appears complete; the reload then brings newer values.
            vipObj.ActiveSelf = false;
            VelkLoadValue();
            onFinished();
            ShowHelp(VelkERuleDialogType.HuBao);
            VelkReloadValue();
        }
    }

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        StageCamera.SendBehind(Field<Panel>("road"));
        // Enabling can come again while the camera from last time still stands, for only
        // VelkDeActive destroys it. Without the check a second one would be made and the first
        // lost.
        if (!cfwCam.IsAlive())
            cfwCam = StageCamera.Make("HuBaoCam", new(0.1f, 0.9f, 5.5f), new(-2, 180, 0), fieldOfView: 30).Object;
        VelkDoShow3D();
        MsgCenter.instance.Subscribe(Notify_HuBaoBattle, VelkSetOppInfo);
        MsgCenter.instance.Subscribe(MsgDef.Notify_LevelLoaded, VelkLevelLoaded);
        // This binding outlasts VelkDoDisable and is undone in VelkDeActive, so the top bar can
        // still redraw the slots while the window is merely disabled.
        TopBar.BindUpdateOther(VelkLoadValue);
        // A window above may have paid for a search, and one that hid this has ended its countdowns.
        VelkLoadValue();
    }

    public override void VelkDoShow3D() => VelkMainSceneLoader.instance.ShowScene(true);

    /// <summary>
    /// Takes back just the two subscriptions made in VelkDoEnable. A handler added there has to be
    /// removed here, or it would go on answering while the window is disabled.
    /// </summary>
    public override void VelkDoDisable()
    {
        MsgCenter.instance.Unsubscribe(Notify_HuBaoBattle, VelkSetOppInfo);
        MsgCenter.instance.Unsubscribe(MsgDef.Notify_LevelLoaded, VelkLevelLoaded);
    }

    public override void VelkDeActive()
    {
        cfwCam?.Destroy();
        VelkUI3DHelper.instance.RecycleAll();
        TopBar.UnbindUpdateOther(VelkLoadValue);
    }

    public override void VelkAfterReloadValue() => VelkReloadValue();

    /// <summary>
    /// The reply is not used: the redraw reads myResp, which is the session's own object.
    /// </summary>
    private void VelkReloadValue() => Session.VelkLoadHuBao(_ => VelkLoadValue(), null);

    // ---- drawing ----

    private void VelkLoadValue()
    {
        searchMoney.Text = $"{myResp.searchMoney}";
        VelkBindProps();
        // Each redraw replaces the running countdown by name, so that several never write to the
        // same labels.
        StartAnew(ShowPowerTime(), nameof(ShowPowerTime));
    }

    private void VelkBindProps()
    {
        // Zip ends with the shorter side: with four cells and three items, the fourth cell keeps
        // what it showed.
        foreach (var (prop, slot) in props.Zip(myResp.items))
            prop.VelkBindValue(slot, OnItemVelkClick);
    }

    /// <summary>
    /// Paints the robbing power once a second until it is full. Power and silver are read anew on
    /// each round, so the search button follows them within a second.
    /// </summary>
    private IEnumerator ShowPowerTime()
    {
        while (true)
        {
            bool isFull = myResp.robPower >= myResp.maxRobPower;
            // One point of power and the full price are both needed: with power 0, or with silver
            // 99 at a price of 100, the button is off.
            bool canSearch = myResp.robPower >= 1 && Player.silver >= myResp.searchMoney;
            robPower.Text = $"[ff5a00]{myResp.robPower}[-][ffe5d2]/{myResp.maxRobPower}[-]";
            VelkButtonHelper.VelkSetButtonEnabledOrange(searchBtn, canSearch, forceEnabled: true);
            powerTimeObj.ActiveSelf = !isFull;
            // Without the time beside it the ground is narrow. X follows as half the width, so 116
            // gives 58, and the left edge stays where it is.
            powerGround.Width = isFull ? BareGround : GroundWithTime;
            // It grows to the right.
            powerGround.Object.LocalPosition = powerGround.Object.LocalPosition with
            {
                X = powerGround.Width / 2,
            };
            // Stands after the painting, so that a full power is still shown once. The loop then
            // ends, and only the next VelkLoadValue starts it again.
            if (isFull)
                yield break;
            powerTime.Text = EscortDesk.VelkShowTime(Session.NextRobPowerTime);
            yield return Wait.Seconds(1);
        }
    }

    // ---- the carts ----

    private void OnItemVelkClick(VelkHuBaoItem slot)
    {
        // The lock comes first, so a locked slot opens the VIP box whatever its status says.
        if (slot.IsLocked)
            vipObj.ActiveSelf = true;
        else if (slot.status == EscortDesk.Arrived)
            Claim(slot);
        else if (slot.status == EscortDesk.OnTheRoad)
            VelkShowWindow(Object, hubaoitemdetailVelkUIManager.With(slot), true, null);
        else if (slot.status == EscortDesk.Idle)
            VelkShowWindow(Object, hubaodetailVelkUIManager.With(slot, VelkLoadValue), true, null);
    }

    private void Claim(VelkHuBaoItem slot)
    {
        // The reply empties the slot.
        int type = slot.type;
        // Gold and generals are noted before the request too: the report and the view need them as
        // they were before the reward.
        int gold = Player.gold;
        var generals = Session.GetAllWuJiangNames();
        Session.VelkGetHuBaoReward(slot.pos, Show, null);

        void Show(VelkHuBaoRewardResp reply)
        {
            PublisherReports.GainedGold(gold, "HuBaoReward");
            VelkLoadValue();
            TopBar.UpdateValue();
            if (!reply.success)
                return;
            // Robbers may have left no gold.
            var rewards = getRewardItems(type, reply).FindAll(reward => reward.count > 0);
            // Entries of nothing are already dropped: gold 0 with 200 silver shows one reward, and
            // 0 with 0 shows the hint. The view hands back its object, which is kept in
            // receivedObj and passed in again next time.
            if (rewards.Count == 0)
                Hint(Local("escort_nothingLeft"));
            else
                VelkReceivedItemView.ShowReceivedItemView(Object, receivedObj, rewards, generals, view => receivedObj = view);
        }
    }

    /// <summary>
    /// Gold comes first, then what the kind pays: type 1 and 2 have their own items, and any other
    /// type pays silver. Counts of zero stay in the list, so whoever shows it has to sift them, as
    /// Claim does.
    /// </summary>
    public static List<VelkRewardItem> getRewardItems(int type, VelkHuBaoRewardResp reply) =>
        [
            new() { itemName = "money_gold", count = reply.rewardGold },
            new()
            {
                itemName = type switch
                {
                    1 => "item_xiaohao_jingyan_3",
                    2 => "money_hb",
                    _ => "money_silver",
                },
                count = reply.rewardVal,
            },
        ];

    // ---- the robbery ----

    private void VelkSetOppInfo(object? owner) => oppInfo = owner as VelkPlayerBaseInfo;

    private void VelkLevelLoaded(object? obj)
    {
        // Levels are loaded for other reasons too, and without an opponent there is no duel to
        // prepare. A message with another payload leaves oppInfo null as well, since the cast
        // there is a soft one. Rob needs it to be set.
        if (oppInfo != null)
            LoadedLevel.Of(obj).Duel(this, oppInfo);
    }

    /// <summary>Against him who was announced last.</summary>
    public void Rob(VelkHuBaoBattleReq request) =>
        VelkTransTo(
            Object,
            BattleTempVelkUIManager.With(new ChallengeFight<VelkHuBaoBattleReq>("HuBaoBattle", request, Opponent.Of(oppInfo!))),
            true,
            null
        );

    // ---- the buttons ----

    public void OnSearchVelkClick(SceneObject sender)
    {
        // Silver and power are checked before Search, which reports the price as spent at once.
        if (EscortDesk.CanSearch(myResp.searchMoney))
            EscortDesk.Search("", myResp.searchMoney, Show);

        void Show(VelkHuBaoSearchResp found) =>
            VelkShowWindow(Object, hubaosearchVelkUIManager.With(found, myResp, 2), true, null);
    }

    public void OnRobRecordVelkClick(SceneObject sender) => VelkShowWindow(Object, "ui_win_hubaorobrecord", true, null);

    public void OnStoreVelkClick(SceneObject sender) => VelkTransTo(Object, storeVelkUIManager.With("hb"), false, null);

    public void OnVipCloseVelkClick(SceneObject sender) => vipObj.ActiveSelf = false;

    public void OnVipStretchVelkClick(SceneObject sender) => vipObj.ActiveSelf = false;

    public void OnVipBtnVelkClick(SceneObject sender)
    {
        vipObj.ActiveSelf = false;
        TopBar.AddGold(sender);
    }
}

/// <summary>A place on the road: locked, free, or a cart that is on its way or has arrived.</summary>
public sealed class VelkHuBaoItemProp : CachedBehaviour
{
    private const string Atlas = "atlas_hdlt",
        FreePlace = "ui_gjhb_huawen1";

    private Label time = null!,
        vip = null!;
    private Sprite icon = null!;
    private SceneObject background = null!;
    private UI3DFX addFx = null!,
        uiFx = null!;
    private VelkHuBaoItem item = new();
    private Action<VelkHuBaoItem>? onClick;

    protected override void Wake()
    {
        time = Labels[0];
        vip = Labels[1];
        icon = Sprites[0];
        background = Objects[0];
        addFx = Effects[0];
        uiFx = Effects[1];
        Clicks[0].onClick = OnClickEvent;
    }

    public void VelkBindValue(VelkHuBaoItem slot, Action<VelkHuBaoItem> onClick)
    {
        item = slot;
        this.onClick = onClick;
        // A cart that has arrived counts as laden too, so it keeps its icon and time label until
        // it is claimed. A locked slot is never laden, whatever its status.
        bool isLaden = !slot.IsLocked && slot.status != EscortDesk.Idle;
        // Cells are bound anew at each redraw, so the effects and the countdown of the last
        // binding have to end before the new slot is painted.
        addFx.Stop();
        uiFx.Stop();
        Stop(nameof(ShowTime));
        vip.Object.Parent!.ActiveSelf = slot.IsLocked;
        vip.Text = Local("hubaovip", slot.vipLevel);
        time.Object.ActiveSelf = background.ActiveSelf = isLaden;
        Field<SceneObject>("invitation").ActiveSelf = !isLaden && !slot.IsLocked;
        Field<SceneObject>("shine").ActiveSelf = false;
        icon.Color = Color.White with { A = slot.IsLocked ? 0.55f : 1 };
        VelkAtlasHelper.VelkBindSprite(
            icon,
            Atlas,
            isLaden ? VelkHuBaoTbl.Cell(slot.type, slot.grade, VelkHuBaoTbl.HuBao_icon) : FreePlace,
            true
        );
        Field<Sprite>("shadow").Name = isLaden ? "blob" : "cart_shade";
        icon.Object.Get<Swinging>()?.degrees = isLaden ? 1 : 0;
        // A laden place starts its countdown only while its object is active. One bound while
        // hidden gets its countdown when the window is enabled, which draws all slots again.
        if (!isLaden)
            addFx.Play();
        else if (Object.Active)
            Start(ShowTime(), nameof(ShowTime));
    }

    /// <summary>
    /// Does not count down by itself: it reads item.leaveTime anew each second and ends when that
    /// reaches 0. A cart that has already arrived skips the loop and is shown as done at once.
    /// </summary>
    private IEnumerator ShowTime()
    {
        while (item.leaveTime > 0)
        {
            time.Text = EscortDesk.VelkShowTime(item.leaveTime);
            yield return Wait.Seconds(1);
        }
        time.Text = Local("hubaodone");
        icon.Object.Get<Swinging>()?.degrees = 0;
        Field<SceneObject>("shine").ActiveSelf = true;
        // An effect that is already playing is left to run on, not started over.
        if (!uiFx.IsPlaying)
            uiFx.Play();
    }

    /// <summary>
    /// Hands on the slot bound last, so a click acts on what the cell shows now; before the first
    /// binding it does nothing.
    /// </summary>
    private void OnClickEvent(SceneObject sender) => onClick?.Invoke(item);
}
