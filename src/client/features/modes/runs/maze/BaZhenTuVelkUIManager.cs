/*
 * Shows one layer of the maze at a time: its eight gates, the chosen gate's army and conditions,
 * and the chest. VelkInitValue plays an introduction on the first visit and otherwise loads
 * myResp, from which EnterLayer picks layerResp and arrayResp. VelkLoadValue then shifts the
 * emblems, turns the wheel and redraws. Move takes the same path by one layer, asking the server
 * first when the next layer isn't loaded yet. While the wheel turns, the gates are hidden and a
 * collider is up; EndTurn undoes both, also when the window is disabled midway.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The Stone Maze: eight gates round a wheel that turns from layer to layer.</summary>
public sealed partial class BaZhenTuVelkUIManager : WiseSkillDisplayVelkUIManager
{
    private const int Gates = 8,
        LastLayer = 7;
    private const float TurnSeconds = 0.3f,
        Step = 360f / Gates;

    private VelkBaZhenTuResp myResp = new();
    private VelkFormation myFormation = new();
    /// <summary>
    /// Index into myResp.baZhenTuLayers; EnterLayer sets it together with layerResp and arrayResp,
    /// so the three agree.
    /// </summary>
    private int curLayerIndex;
    private VelkBaZhenTuLayer layerResp = new();
    private VelkBaZhenTuArray arrayResp = new();

    /// <summary>The player has been told that his attempts are used up.</summary>
    private bool isShowd;
    private SceneObject? viewObj,
        ruleObj;

    private SceneObject mainWindow = null!,
        firstWindow = null!,
        backgroundObj = null!,
        fightButton = null!,
        prayButton = null!,
        lastFloorButton = null!,
        nextFloorButton = null!;
    private WuJiangItem[] wuJiangs = [];
    private BaZhenTuRewardProp rewardProp = null!;
    private BaZhenTuProp[] baguaObjs = [];
    private Sprite[] baguaSprites = [];
    private string[] firstEmblems = [];
    private Label curFloorLabel = null!,
        curGateLabel = null!,
        limitConditionLabel = null!,
        countLabel = null!,
        armyNameLabel = null!,
        armyFightLabel = null!,
        fightBtnLabel = null!,
        zhenLabel = null!;
    private UI3DFX startFx = null!,
        endFx = null!,
        refreshFx = null!;

    // Where the wheel is going; null while it stands.
    private float? turningTo;
    /// <summary>
    /// A turn asked for while the window was inactive; VelkDoShowUI makes up for it.
    /// </summary>
    private bool turnsWhenShown;

    public override string VelkgroupName => "bazhentu";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        resetTopWindow = true;
        mainWindow = Objects[0];
        firstWindow = Objects[1];
        backgroundObj = Objects[2];
        // Objects are taken by position: the five heads fill 3 to 7 and the eight gates 13 to 20,
        // so an entry inserted in between shifts all that follow.
        wuJiangs = CellsAt<WuJiangItem>(3, 5);
        fightButton = Objects[8];
        prayButton = Objects[9];
        lastFloorButton = Objects[10];
        nextFloorButton = Objects[11];
        rewardProp = Objects[12].Add<BaZhenTuRewardProp>();
        baguaObjs = CellsAt<BaZhenTuProp>(13, Gates);
        baguaSprites = [.. Enumerable.Range(0, Gates).Select(gate => Sprites[gate])];
        // The emblems before any shift, kept so that VelkInitValue can start again from them.
        firstEmblems = [.. baguaSprites.Select(sprite => sprite.Name)];
        curFloorLabel = Labels[0];
        curGateLabel = Labels[1];
        limitConditionLabel = Labels[2];
        countLabel = Labels[3];
        armyNameLabel = Labels[4];
        armyFightLabel = Labels[5];
        fightBtnLabel = Labels[6];
        zhenLabel = Labels[7];
        startFx = Effects[0];
        endFx = Effects[1];
        refreshFx = Effects[2];
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // Cleared at each opening but not on a reload, so the warning comes at most once per
        // visit.
        isShowd = false;
        WithAssets(() => VelkInitValue(onFinished), "ui_item_receiveditem");
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        StageCamera.SendBehind(Field<Panel>("scenery"));
        if (turnsWhenShown)
            Turn(isNext: true);
    }

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        // Paired with the Unsubscribe in VelkDoDisable, so a disabled window doesn't answer the
        // start of a fight.
        MsgCenter.instance.Subscribe(MsgDef.Notify_StartFightClick, VelkStartFightClick);
        AudioManager.instance.PlayMainMusic();
    }

    public override void VelkDoDisable()
    {
        base.VelkDoDisable();
        MsgCenter.instance.Unsubscribe(MsgDef.Notify_StartFightClick, VelkStartFightClick);
        // A turn cut short is finished at once; otherwise the gates would stay hidden and the
        // collider up.
        EndTurn();
    }

    public override void VelkdoUnhide()
    {
        // During the introduction no gate has been loaded, so there is nothing to choose again.
        if (mainWindow.ActiveSelf)
            VelkOnSelectClick(arrayResp.id, arrayResp);
    }

    public override void VelkAfterReloadValue() => VelkInitValue(null);

    // ---- entering ----

    public void VelkInitValue(Action? onFinished)
    {
        // The introduction sends no request. OnStartFightVelkClick clears the flag and calls this
        // method again, which then loads the maze.
        if (Session.VelkBaZhenTuFirst)
        {
            ShowMaze(false);
            startFx.Play();
            onFinished?.Invoke();
            return;
        }
        Session.VelkInitBaZhenTu(
            resp =>
            {
                myResp = resp;
                myFormation = resp.formation!;
                ShowMaze(true);
                // VelkRotateSprites shifts the present names, so they are put back first. Without
                // this a reload on layer 3 would shift by 3 once more and end at 6.
                foreach (var (sprite, emblem) in baguaSprites.Zip(firstEmblems))
                    sprite.Name = emblem;
                EnterLayer(resp.curPassedStorey);
                // The emblems are shifted by the layer's full index, while the background turns by
                // a single step. On layer 0 neither moves.
                VelkLoadValue(isNext: true, curLayerIndex, isZhuanDong: true);
                VelkOnSelectClick(arrayResp.id, arrayResp);
                onFinished?.Invoke();
            },
            null
        );
    }

    private void ShowMaze(bool isEntered)
    {
        mainWindow.ActiveSelf = isEntered;
        firstWindow.ActiveSelf = !isEntered;
    }

    public void OnStartFightVelkClick(SceneObject sender)
    {
        startFx.Stop();
        endFx.Play(() =>
        {
            // Cleared before VelkInitValue, which would otherwise show the introduction again. It
            // is cleared even if the window was closed while the effect played.
            Session.VelkBaZhenTuFirst = false;
            if (!Closed)
                Act(() => VelkInitValue(null));
        });
    }

    // ---- the wheel ----

    private void EnterLayer(int index)
    {
        curLayerIndex = index;
        // With all gates passed the first one is chosen, so a layer must have at least one gate.
        layerResp = myResp.baZhenTuLayers[index];
        // An attempt is meant for a gate that still stands.
        arrayResp = layerResp.arrayInfo.Find(static gate => !gate.isPass) ?? layerResp.arrayInfo[0];
    }

    public void VelkLoadValue(bool isNext, int count, bool isZhuanDong)
    {
        if (count is > 0 and < Gates)
        {
            VelkRotateSprites(count, isNext);
            if (isZhuanDong)
                Turn(isNext);
        }
        VelkLoadLayerInfo();
    }

    public void VelkRotateSprites(int count, bool isNext)
    {
        string[] emblems = [.. baguaSprites.Select(sprite => sprite.Name)];
        // Going on by 1, place 0 takes the emblem of place 1. Going back by 1 is a shift of 7, so
        // place 0 takes that of place 7, and the two cancel out. The names are copied first
        // because the loop overwrites them.
        int shift = isNext ? count : Gates - count;
        foreach (var (place, sprite) in baguaSprites.Index())
            sprite.Name = emblems[(place + shift) % Gates];
    }

    /// <summary>A window that is still opening turns its wheel once it is seen.</summary>
    private void Turn(bool isNext)
    {
        // Also clears the flag once the window is active, so a delayed turn runs a single time.
        turnsWhenShown = !Object.Active;
        if (Object.Active)
            Start(RotateBackground(isNext, 1), nameof(RotateBackground));
    }

    private IEnumerator RotateBackground(bool isNext, int count)
    {
        float from = backgroundObj.LocalAngles.Z;
        // One step is 360 / 8 = 45 degrees, downwards when going on and upwards when going back.
        float to = from + (isNext ? -Step : Step) * count;
        turningTo = to;
        VelkLoading.instance.ShowCollider();
        ShowGates(false);
        // Runs for 0.3 seconds of Clock.Real, and stops early when EndTurn clears turningTo.
        for (float start = Clock.Real; turningTo == to && Clock.Real - start < TurnSeconds; )
        {
            backgroundObj.LocalAngles = new(0, 0, float.Lerp(from, to, (Clock.Real - start) / TurnSeconds));
            yield return null;
        }
        EndTurn();
    }

    private void EndTurn()
    {
        // Null means that no turn is under way or that it has already been ended, so a second call
        // changes nothing and the collider is hidden once per turn.
        if (turningTo is not { } angle)
            return;
        turningTo = null;
        // The last frame drawn usually falls short: one at 0.28 seconds reaches about 42 of the 45
        // degrees. Setting the exact angle keeps that error out of the next turn, which starts
        // from here.
        backgroundObj.LocalAngles = new(0, 0, angle);
        ShowGates(true);
        // The gates have just been shown again and may be bound to another layer, so the chosen
        // one is marked afresh.
        VelkOnSelectClick(arrayResp.id, arrayResp);
        VelkLoading.instance.HideCollider();
    }

    private void ShowGates(bool shown)
    {
        foreach (var gate in baguaObjs)
            gate.Object.ActiveSelf = shown;
    }

    public void OnLastStoreyBtnVelkClick(SceneObject sender)
    {
        if (curLayerIndex < 1)
            Hint(Local("bazhentu_lastLayerTip"));
        else
            Move(isNext: false);
    }

    public void OnNextStoreyBtnVelkClick(SceneObject sender)
    {
        // The order decides which hint is given: the last layer, then unpassed gates, then an
        // untaken chest. After these, a layer already in myResp is entered at once and only a
        // missing one is asked for.
        if (curLayerIndex >= LastLayer)
            Hint(Local("bazhentu_nextLayerTip"));
        else if (!layerResp.isPassLayer)
            Hint(Local("bazhentu_curTips"));
        else if (layerResp.status != BaZhenTuRewardProp.Taken)
            Hint(Local("bazhentu_nextTips"));
        else if (curLayerIndex < myResp.baZhenTuLayers.Count - 1)
            Move(isNext: true);
        else
            Session.VelkBaZhenTuNextLayer(GoDeeper, null);
    }

    private void GoDeeper(VelkBaZhenTuResp resp)
    {
        // Without this EnterLayer would index past the end. From layer 2 the reply must hold at
        // least four layers; with three the player stays where he is.
        if (resp.baZhenTuLayers.Count <= curLayerIndex + 1)
            return;
        myResp.CopyFrom(resp);
        TopBar.UpdateValue();
        Move(isNext: true);
    }

    private void Move(bool isNext)
    {
        EnterLayer(curLayerIndex + (isNext ? 1 : -1));
        VelkLoadValue(isNext, 1, isZhuanDong: true);
    }

    // ---- the layer and its chosen gate ----

    public void VelkLoadLayerInfo()
    {
        countLabel.Text = Local("bazhentu_fightCount", myResp.leaveCount, myResp.totalCount);
        curFloorLabel.Text = Local($"bazhentu_layer{layerResp.layerId}");
        if (myResp.leaveCount < 1 && !isShowd)
        {
            isShowd = true;
            Warn("bazhentu_noFightCount", "tip");
        }
        // Binding doesn't touch the marks of the chosen stone; those come from VelkOnSelectClick,
        // which EndTurn calls after a turn.
        foreach (var (stone, gate) in baguaObjs.Zip(layerResp.arrayInfo))
            stone.VelkBindValue(gate.id, gate, VelkOnSelectClick);
        VelkBindArrayInfo();
        rewardProp.VelkBindValue(layerResp, OnRewardBtnVelkClick);
    }

    public void VelkOnSelectClick(int index, VelkBaZhenTuArray arrayInfo)
    {
        arrayResp = arrayInfo;
        foreach (var stone in baguaObjs)
            stone.VelkCheckValue(index);
        VelkBindArrayInfo();
    }

    public void VelkBindArrayInfo()
    {
        // The caption moves on with the layer: on layer 2 with eight gates, gate id 7 gives (2 +
        // 7) % 8 = 1.
        zhenLabel.Text = Local($"bazhentu_zhen{(curLayerIndex + arrayResp.id) % layerResp.arrayInfo.Count}");
        limitConditionLabel.Text = VelkBaZhenTuTab.Describe(arrayResp.buffOrDebuffEffects);
        curGateLabel.Text = Local($"bazhentu_gate{arrayResp.gateId}");
        armyNameLabel.Text = arrayResp.oppName;
        armyFightLabel.Text = $"{arrayResp.totalFight}";
        foreach (var (slot, head) in wuJiangs.Index())
        {
            // Each of the five heads is bound, because one without a general would otherwise keep
            // the general of the gate shown before.
            if (arrayResp.formationWuJiangs.ElementAtOrDefault(slot) is { } general)
                head.BindValue(general.wjName, general.star, general.level, general.breakLevel, general.isAwake, true, 7, 12);
            else
                head.BindValue("", 0, 0, -1, false, true, 10, 15);
        }
        VelkInitWiseSkillData(arrayResp.wiseSkillDatas, null, VelkWiseskillDesPanelOffset.BaZhenTu);
        VelkCheckButton();
    }

    public void VelkCheckButton()
    {
        bool hasAttempts = myResp.leaveCount > 0;
        fightBtnLabel.Text = layerResp.isPassLayer ? Local("saodang") : Local("fight");
        VelkButtonHelper.VelkSetButtonEnabledOrange(
            fightButton,
            hasAttempts && !(layerResp.isPassLayer && arrayResp.isPass),
            false
        );
        // Prayer changes a gate's conditions, so it is offered only while the layer isn't passed
        // and attempts remain.
        VelkButtonHelper.VelkSetButtonEnabledOrange(prayButton, hasAttempts && !layerResp.isPassLayer, false);
        VelkSetButtonActive(lastFloorButton, curLayerIndex != 0);
        VelkSetButtonActive(nextFloorButton, curLayerIndex != LastLayer);
    }

    private static void VelkSetButtonActive(SceneObject button, bool enable) =>
        VelkButtonHelper.VelkSetButtonEnabled(button, enable, "ui_com_anniu12", "ui_com_anniu8", forceEnabled: false);

    public void OnRuleVelkClick(SceneObject sender) =>
        VelkRuleView.ShowRuleView(Object, ruleObj, VelkERuleType.BaZhenTu, view => ruleObj = view);

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);
}
