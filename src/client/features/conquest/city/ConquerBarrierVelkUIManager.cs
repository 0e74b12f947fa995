/*
 * Shows a city's barriers and takes him from a chosen one into its fight. Each load binds the
 * cells twice: the configuration locks them all, then the statuses open those that have been
 * reached. A click on an open barrier remembers its id and shows its details, and the start of the
 * fight arrives later as a message that is combined with that id into the request. Once all
 * barriers are beaten the fall is celebrated until he confirms it. Closing returns to the map and
 * reports the city's state.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>One city: the road to its gate with the four barriers on it. Their fights start here.</summary>
public sealed class ConquerBarrierVelkUIManager : ConquestScreen
{
    private const int Shown = 4;

    public VelkBarrierInfoResp BarriersInfo = new();

    private VelkCity city = new();
    private Action<int>? appointManager;

    /// <summary>The city's fall has been celebrated.</summary>
    private bool isShow;
    /// <summary>
    /// Set by the click on a barrier and read when the fight starts, because the start message
    /// brings the team but not the barrier.
    /// </summary>
    private int currentBarrierID;

    private List<VelkConquerBarrierListItem> barriers = [];
    private Picture guanqia = null!;
    private Label cityTitle = null!,
        val = null!;
    private SceneObject passObj = null!;
    private SkeletalAnimation successFx = null!;

    public override string VelkgroupName => "ConquerBarrierDetail";

    public override void VelkInitOther()
    {
        ShowShadow = hideTopWindow = true;
        guanqia = Textures[0];
        cityTitle = Labels[0];
        val = Labels[1];
        barriers = [.. CellsAt<VelkConquerBarrierListItem>(0, Shown)];
        passObj = Objects[4];
        successFx = Objects[5].GetOrAdd<SkeletalAnimation>();
    }

    /// <summary>
    /// The order of the array must match the casts in VelkDoInitShow. The callback gets the id of
    /// the city's state when the window closes.
    /// </summary>
    public static WindowCall With(VelkBarrierInfoResp barriers, VelkCity city, Action<int> refresh, bool isShown) =>
        new("ui_win_ConquerBarrier", [barriers, city, refresh, isShown]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        BarriersInfo = (VelkBarrierInfoResp)pars[0]!;
        city = (VelkCity)pars[1]!;
        appointManager = pars[2] as Action<int>;
        isShow = (bool)pars[3]!;
        WithAssets(
            VelkLoadValue + onFinished,
            VelkDropItemList.Cell,
            "fx_ui_jiantou6",
            "ui_background_zlzy_xiaoguan01",
            "ui_background_zlzy_xiaoguan02"
        );
    }

    public override void VelkDoEnable()
    {
        // Paired with the unsubscription in VelkDoDisable, so a disabled window doesn't react to a
        // start message.
        MsgCenter.instance.Subscribe(MsgDef.Notify_StartFightClick, StartFightClick);
        AudioManager.instance.PlayMainMusic();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    public override void VelkDoDisable() => MsgCenter.instance.Unsubscribe(MsgDef.Notify_StartFightClick, StartFightClick);

    // A new day has brought new fights.
    public override void VelkAfterReloadValue() => ReloadBarrierInfo();

    // A fight that was broken off ends without a reload, and the arrow went out while the window was hidden.
    public override void VelkdoUnhide() => VelkLoadValue();

    public void ReloadBarrierInfo() =>
        Session.GetCityBarriers(
            city,
            BarriersInfo.barriers[0].difficulty,
            reply =>
            {
                BarriersInfo = reply;
                VelkLoadValue();
            }
        );

    public void VelkLoadValue()
    {
        // Compares the beaten statuses with the configured barriers and not with the number of
        // statuses. With 4 barriers and 3 statuses, all beaten, the city still stands.
        bool hasFallen = BarriersInfo.barriersStatus.Count(status => status.isPass) == BarriersInfo.barriers.Count;
        // Hidden at each load and shown again just below if the fall is still to be celebrated.
        passObj.ActiveSelf = false;
        if (hasFallen && !isShow)
            ShowPass();
        cityTitle.Text = city.name;
        guanqia.Name = ConquestTables.City(city.id, "texture");
        ShowFightsLeft();
        // This pass must come before the next one: it locks each cell and would undo what the
        // status has set.
        foreach (var (cell, barrier) in barriers.Zip(BarriersInfo.barriers))
            cell.VelkBindConfigValue(barrier, OnBarrierVelkClick);
        // Pairs by position, so the statuses must be in the order of the barriers. With 2 statuses
        // the first two cells open and the others keep their lock.
        foreach (var (cell, status) in barriers.Zip(BarriersInfo.barriersStatus))
            cell.VelkBindStatusValue(status);
    }

    private void ShowFightsLeft() =>
        Field<Label>("fights").Text = $"{BarriersInfo.fightLimit.leaveFightCount}/{BarriersInfo.fightLimit.totalFightCount}";

    public void ShowPass()
    {
        passObj.ActiveSelf = true;
        successFx.Play("play");
        val.Text = Local("conquerBarrier_Pass", city.name);
        Flourishes.Sound("sound_gongxi_jjc", VelkgroupName);
    }

    public void OnBarrierVelkClick(VelkBarrierDso BarrierDso, VelkBarrier barrier)
    {
        // A beaten barrier can't be fought again; he gets a hint, and currentBarrierID stays as it
        // was.
        if (BarrierDso.isPass)
        {
            Hint(Local("conquerBarrier_isPass"));
            return;
        }
        currentBarrierID = barrier.id;
        var spoils = BarriersInfo.barrierItems.Find(item => item.barrierSid == barrier.id);
        VelkShowWindow(
            Object,
            ConquerBarrierdetailVelkUIManager.With(
                BarrierDso,
                barrier,
                spoils,
                Session.BattleFormation,
                BarriersInfo.fightLimit,
                Velkreset
            ),
            false,
            null
        );
    }

    /// <summary>A fight was bought.</summary>
    public void Velkreset(int left)
    {
        // The limit is changed in place and its label rewritten, which spares a reload of the
        // barriers.
        BarriersInfo.fightLimit.leaveFightCount = left;
        ShowFightsLeft();
    }

    private void StartFightClick(object? team)
    {
        // The message carries a plain object. The first two elements must be the lists of generals
        // and skills, further ones are allowed, and any other shape is ignored.
        if (team is object?[] and [List<string> generals, List<string> wiseSkills, ..])
            DoStartFightClick(generals, wiseSkills);
    }

    public void DoStartFightClick(List<string> generals, List<string> wiseSkills)
    {
        VelkMainSceneLoader.instance.ShowScene(false);
        var request = new VelkreqConquerBattleBegin
        {
            stateId = city.stateSid,
            citySid = city.id,
            barrierSid = currentBarrierID,
            wuJiangs = generals,
            wiseSkillIds = wiseSkills,
        };
        battleVelkUIManager.star = 0;
        var fight = new StageFight<VelkreqConquerBattleBegin>("reqZlzyBattleBegin", request);
        VelkShowWindowWithOthersHide(Object, BattleTempVelkUIManager.With(fight), true, null);
    }

    public void OnSureshowBtnVelkClick(SceneObject sender)
    {
        passObj.ActiveSelf = false;
        // Set before closing, so that a later load of this window doesn't celebrate the same fall
        // again.
        isShow = true;
        OnCloseBtnVelkClick(sender);
    }

    public void OnshadowshowVelkClick(SceneObject sender) => OnCloseBtnVelkClick(sender);

    public void OnCloseBtnVelkClick(SceneObject sender) => ReturnToMap(() => appointManager?.Invoke(city.stateSid));
}

/// <summary>One barrier: the head of its defender on a pedestal, grey once he is beaten.</summary>
public sealed class VelkConquerBarrierListItem : CachedBehaviour
{
    private const string Table = "ConquerPve_barrier",
        barrierEnableAtlas = "atlas_head",
        barrierdisEnableAtlas = "atlas_headGray",
        Icon = "Icon",
        barrierPos_x = "LocalPos_X",
        barrierPos_y = "LocalPos_Y";

    public VelkBarrier barrier = new();
    public VelkBarrierDso? barrierStatus;

    private Sprite barrierIcon = null!,
        frame = null!,
        dizuo = null!,
        sanjiao = null!;
    private Label barrierName = null!;
    private OnClickWrapper clickWrapper = null!;
    private UI3DFX fx = null!;
    private Action<VelkBarrierDso, VelkBarrier>? clickAction;

    protected override void Wake()
    {
        barrierIcon = Sprites[0];
        frame = Sprites[1];
        dizuo = Sprites[2];
        sanjiao = Sprites[3];
        barrierName = Labels[0];
        clickWrapper = Clicks[0];
        fx = Effects[0];
    }

    /// <summary>
    /// Puts the cell into its locked condition: coloured head, lock shown and a click that just
    /// gives a hint. VelkBindStatusValue then opens it if there is a status.
    /// </summary>
    public void VelkBindConfigValue(VelkBarrier barrier, Action<VelkBarrierDso, VelkBarrier> clickAction)
    {
        this.barrier = barrier;
        this.clickAction = clickAction;
        barrierName.Text = barrier.name;
        // Reads a whole number from this barrier's row, so the table and not the prefab decides
        // where the cell stands on the road.
        int Place(string column) => ResTableFullNameWrapper.GetIntItem(Table, $"{barrier.id}", column);
        Object.LocalPosition = new(Place(barrierPos_x), Place(barrierPos_y), 0);
        Field<SceneObject>("lock").ActiveSelf = true;
        clickWrapper.onClick = static _ => Hint(Local("conquerBarrier_Locked"));
        Paint(barrier.id, barrierEnableAtlas, "ui_zlzy_dizuo1");
    }

    public void VelkBindStatusValue(VelkBarrierDso status)
    {
        barrierStatus = status;
        // Replaces the hint of the locked condition. The status is captured here, so a new reply
        // has to bind the cell again.
        clickWrapper.onClick = _ => clickAction?.Invoke(status, barrier);
        Field<SceneObject>("lock").ActiveSelf = false;
        if (!status.isPass)
        {
            // An open barrier needs no painting, since the configuration pass has already given it
            // the coloured look.
            fx.Play();
            return;
        }
        Paint(status.barrierSid, barrierdisEnableAtlas, "ui_zlzy_dizuo2");
        fx.Stop();
    }

    /// <summary>
    /// Colour and grey are two atlases with the same sprite names. The head is looked up through
    /// the defender in the table, while the frame and sanjiao keep their own names and just change
    /// atlas.
    /// </summary>
    private void Paint(int id, string atlas, string pedestal)
    {
        string defender = ResTableFullNameWrapper.GetItem(Table, $"{id}", Icon);
        VelkAtlasHelper.VelkBindSprite(barrierIcon, atlas, ActorTable.Fact(defender, "headFullName"), true);
        VelkAtlasHelper.VelkBindSprite(frame, atlas, frame.Name, true);
        VelkAtlasHelper.VelkBindSprite(sanjiao, atlas, sanjiao.Name, true);
        dizuo.Name = pedestal;
    }
}
