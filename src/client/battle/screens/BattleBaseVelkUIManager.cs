using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// What every window of a fight has: a button for each general, numbers and bars over the units, the timer, and the opening.
/// It is opened with the player's units, the level record, and whatever its mode adds.
/// </summary>
public abstract partial class BattleBaseVelkUIManager : BattleWiseskillVelkUIManager
{
    private const int SpareBars = 30,
        SpareTexts = 50,
        FirstBuffSlot = 5,
        BuffSlotsOfSide = 2;
    private const float AboveHead = 0.3f,
        OpeningDelay = 0.5f;

    protected Sprite mask = null!;
    protected UI3DFX startFx1 = null!,
        startFx2 = null!;
    protected Camera battleCamera = null!;
    protected LevelInfo levelInfo = new();
    protected List<battleBaGuaBuffProp> myBuffList = [],
        enemyBuffList = [];

    /// <summary>One for each fight that has ended in this window.</summary>
    protected readonly List<VelkHurtRecord> hurtRecords = [];

    /// <summary>What the window is opened with, behind units and record, when a further level is loaded into it.</summary>
    public virtual object?[] VelkLevelLoadedObj { get; set; } = [];

    public override string VelkgroupName => "FightWuJiang";

    /// <summary>By the generals' buttons.</summary>
    public override float TakenFoot => 140;

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        hideTopWindow = true;
        wuJiangParent = Objects[0];
        time = Labels[0];
        mask = Sprites[0];
        startFx1 = Effects[0];
        startFx2 = Effects[1];
        myBuffList = TakeBuffSlots(FirstBuffSlot);
        if (Objects.Count >= FirstBuffSlot + 2 * BuffSlotsOfSide)
            enemyBuffList = TakeBuffSlots(FirstBuffSlot + BuffSlotsOfSide);
    }

    private List<battleBaGuaBuffProp> TakeBuffSlots(int first) => [.. CellsAt<battleBaGuaBuffProp>(first, BuffSlotsOfSide)];

    public override void VelkDoActive()
    {
        base.VelkDoActive();
        battleCamera = BattleCamera.instance.camera!;
        MsgCenter.instance.Subscribe(MsgDef.Notify_SoldierCreate, VelkAddPerson);
        MsgCenter.instance.Subscribe(MsgDef.Notify_SoldierDead, VelkPersonDead);
        MsgCenter.instance.Subscribe(MsgDef.Notify_SoldierVanish, PersonVanish);
        MsgCenter.instance.Subscribe(MsgDef.Notify_DecreaseBlood, VelkDecreaseBlood);
        MsgCenter.instance.Subscribe(MsgDef.Notify_EndCombo, OnDecided);
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        var units = (Soldier[])pars[0]!;
        levelInfo = (LevelInfo)pars[1]!;
        VelkInitWiseskillData(levelInfo);
        ShowBuffs(myBuffList, levelInfo.bgyyIds);
        ShowBuffs(enemyBuffList, levelInfo.oppBgyyIds);
        // A gate or a strategist has no button that could be tapped for it.
        foreach (var thing in units.Where(unit => unit.IsBoss && unit.IsObj))
            thing.AutoReleaseMainSkill = true;
        VelkStartShowSec();
        StartOpening();
        string[] cells = [VelkFightWuJiang.Asset, UnitMarks.TextAsset, UnitMarks.BarAsset];
        WithAssets(WhenCached, cells);

        void WhenCached()
        {
            UnitMarks.Warmup(SpareBars, SpareTexts);
            ShowGenerals([.. units.Where(unit => unit.IsBoss && !unit.IsObj)]);
            onFinished();
        }
    }

    private static void ShowBuffs(List<battleBaGuaBuffProp> slots, List<RandomAttribute> buffs)
    {
        foreach (var (index, slot) in slots.Index())
        {
            slot.Object.ActiveSelf = index < buffs.Count;
            if (index < buffs.Count)
                slot.VelkBindValue(buffs[index]);
        }
    }

    public override void VelkDoEnable()
    {
        VelkMainSceneLoader.instance.clear();
        Object.ActiveSelf = true;
        MsgCenter.instance.Subscribe(MsgDef.Notify_LevelLoaded, VelkLevelLoaded);
        MsgCenter.instance.Subscribe(MsgDef.Notify_BattleEnd, VelkBattleEnd);
        SysDelegate.HideTopWindow?.Invoke();
        ResetButtons();
    }

    public override void VelkDoDisable()
    {
        // Its routines end with it.
        Object.ActiveSelf = false;
        MsgCenter.instance.Unsubscribe(MsgDef.Notify_LevelLoaded, VelkLevelLoaded);
        MsgCenter.instance.Unsubscribe(MsgDef.Notify_BattleEnd, VelkBattleEnd);
    }

    private void VelkLevelLoaded(object? obj)
    {
        var loaded = LoadedLevel.Of(obj);
        Act(() => VelkDoInitShow([loaded.Units, loaded.Level, .. VelkLevelLoadedObj], Begin));

        void Begin()
        {
            ResetButtons();
            loaded.Begin();
        }
    }

    // ---- the opening ----

    private void StartOpening()
    {
        CancelOpening();
        KeepBandClear(true);
        Start(ShowOpening(), nameof(ShowOpening));
    }

    private IEnumerator ShowOpening()
    {
        // The call to battle comes when everybody has had his say.
        do yield return null;
        while (!LevelBehaviour.instance.IsGaming || VelkUIDialog.instance.isDialoging);
        mask.Object.ActiveSelf = true;
        bool trigrams = levelInfo.bgyyIds.Count > 0;
        var effects = trigrams ? ShowStart(mask.Object, "fx_ui_zdcf2") : ShowStart(mask.Object, "fx_ui_zdks1_2", "fx_ui_zdks1_1");
        while (effects.MoveNext())
            yield return effects.Current;
        KeepBandClear(false);
    }

    protected void CancelOpening()
    {
        Stop(nameof(ShowOpening));
        KeepBandClear(false);
        mask.Object.ActiveSelf = false;
    }

    private static void KeepBandClear(bool isOpening)
    {
        if (HUDTextManager.instance.IsAlive())
            HUDTextManager.instance.Lanes.IsOpening = isOpening;
    }

    /// <summary>Plays one or two effects in turn, and then takes away the band that they play on.</summary>
    protected IEnumerator ShowStart(SceneObject band, string first, string second = "")
    {
        // On the real clock: a skill's slow motion must not keep the band over the field.
        for (float start = Clock.Real; Clock.Real - start < OpeningDelay; )
            yield return null;
        foreach (var (holder, effect) in new[] { (startFx1, first), (startFx2, second) }.Where(e => e.Item2 != ""))
        {
            bool played = false;
            holder.Stop();
            holder.Play(effect, () => played = true);
            while (!played)
                yield return null;
        }
        band.ActiveSelf = false;
    }

    // ---- the units ----

    protected virtual void VelkAddPerson(object? obj)
    {
        var unit = (Soldier)obj!;
        UnitMarks.AddTexts(battleCamera, unit, AboveHead);
        bool duel =
            LevelBehaviour.instance.GameMode
            is LevelBehaviour.Mode.PVE_LIEZHUAN
                or LevelBehaviour.Mode.PVP
                or LevelBehaviour.Mode.PVP_TONGTIAN;
        if (unit.Camp != Soldier.CampType.Red && !unit.IsDoor && (unit.IsBoss || duel))
            UnitMarks.AddBar(battleCamera, unit, AboveHead);
    }

    protected virtual void VelkPersonDead(object? obj) => HudTitleManager.instance.DestroyHudTitle(((Soldier)obj!).Object);

    private void PersonVanish(object? obj)
    {
        var unit = (Soldier)obj!;
        fightWuJiangs.Of(unit)?.VelkStop();
        HUDTextManager.instance.VelkDestroyHudText(unit.Object);
    }

    protected virtual void VelkDecreaseBlood(object? obj)
    {
        var unit = LifeChange.UnitOf(obj);
        fightWuJiangs.Of(unit)?.VelkDecreaseBlood();
        UnitMarks.UpdateBar(unit);
    }

    // ---- the end ----

    /// <summary>Each mode's window goes on to its end window.</summary>
    protected virtual void VelkBattleEnd(object? obj)
    {
        StopTimer();
        ((BattleEndInfo)obj!).isOnAuto = fightWuJiangs.Exists(button => button.VelkAutoRelease);
        foreach (var button in fightWuJiangs)
            button.VelkStop();
        UnitMarks.Clear();
    }

    /// <summary>What the generals of both sides have dealt.</summary>
    public static VelkHurtRecord VelkGetHurtRecord(BattleEndInfo info) =>
        new()
        {
            myHurts = [.. info.playerInfo.Select(g => Hurt(g.name, g.totalDam, g.star, g.breakLevel))],
            enemyHurts = [.. info.enemyInfo.Where(e => e.isWujiang).Select(g => Hurt(g.name, g.totalDam, g.star, g.breakLevel))],
        };

    private static VelkHurtRecordItem Hurt(string name, float dealt, int star, int breakLevel) =>
        new()
        {
            wuJiangName = name,
            hurt = (int)dealt,
            star = star,
            breakLevel = breakLevel,
        };
}
