/*
 * Runs a trial fight from messages alone. Open creates the overlay, Wake takes its widgets and
 * caches the cells, and OnEnable subscribes the handlers. A loaded level is begun at once, and
 * Notify_PVEStart then opens the camera and starts the battle. Units add their marks and buttons
 * as they are created, wounds update them, and the end of the battle clears both for the next
 * level.
 */
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// A bare overlay for trying a fight out, without server and without windows: numbers and bars over everybody, and a button for
/// each of the player's generals. It gives the word as soon as a level stands.
/// </summary>
public sealed class TestBattleVelkUIManager : CachedBehaviour
{
    public const string Asset = "TestBattle";
    private const string Group = "test";
    private const float AboveHead = 0.2f,
        ComboGap = 3;

    private readonly List<VelkFightWuJiang> fightWuJiangs = [];
    private SceneObject wuJiangParent = null!,
        comboRoot = null!;
    private Camera battleCamera = null!;
    private float lastTime;

    /// <summary>Where the first button stands; the others follow to the left.</summary>
    public float startX = 240;

    /// <summary>Hits on enemies since the last lull.</summary>
    public int comboCount { get; private set; }

    /// <summary>Lays the overlay over the battle's objects, which are there already.</summary>
    public static TestBattleVelkUIManager Open()
    {
        // CreateObject asks for the asset by name on the next line, so it has to be cached before.
        ObjectCache.instance.DoCacheAsset(false, Group, Asset, null);
        var overlay = ObjectCache.instance.CreateObject(Asset, createActive: true)!;
        Utils.SetLayer(overlay, LayerManager.Before3DUILayer);
        overlay.Add<MyUIRoot>();
        return overlay.Add<TestBattleVelkUIManager>();
    }

    protected override void Wake()
    {
        wuJiangParent = Objects[0];
        comboRoot = Objects[1];
        DisableCombo();
        // Handed to the marks of each unit later, so the battle camera must exist before the
        // overlay wakes.
        battleCamera = BattleCamera.instance.camera!;
        string[] cells = [UnitMarks.TextAsset, UnitMarks.BarAsset, VelkFightWuJiang.Asset];
        // The warm-up waits in the callback because it needs the text and bar assets cached.
        ObjectCache.instance.CacheAssets(false, Group, null, static () => UnitMarks.Warmup(bars: 20, texts: 40), cells);
    }

    protected override void OnEnable()
    {
        MsgCenter.instance.Subscribe(MsgDef.Notify_LevelLoaded, LevelLoaded);
        MsgCenter.instance.Subscribe(MsgDef.Notify_PVEStart, StartFight);
        MsgCenter.instance.Subscribe(MsgDef.Notify_SoldierCreate, AddPerson);
        MsgCenter.instance.Subscribe(MsgDef.Notify_SoldierDead, PersonDead);
        MsgCenter.instance.Subscribe(MsgDef.Notify_SoldierVanish, PersonVanish);
        MsgCenter.instance.Subscribe(MsgDef.Notify_DecreaseBlood, DecreaseBlood);
        MsgCenter.instance.Subscribe(MsgDef.Notify_BattleEnd, battleEnd);
    }

    protected override void OnDisable()
    {
        // The message centre may be gone before the overlay is. Forget takes the overlay itself,
        // so the handlers need not be listed again.
        if (MsgCenter.instance.IsAlive())
            MsgCenter.instance.Forget(this);
    }

    protected override void Update()
    {
        // After a hit at game time 10 the count holds up to 13 and falls to 0 in the first update
        // after that. Each new hit moves the limit on.
        if (Clock.Game - lastTime <= ComboGap)
            return;
        comboCount = 0;
        DisableCombo();
    }

    public void DisableCombo() => comboRoot.ActiveSelf = false;

    /// <summary>A trial counts its hits without showing them.</summary>
    public void ShowCombo() { }

    private void LevelLoaded(object? obj) => LoadedLevel.Of(obj).Begin();

    private void StartFight(object? request)
    {
        BattleCamera.instance.Open(false);
        LevelBehaviour.instance.DoStartBattle();
    }

    private void AddPerson(object? obj)
    {
        var unit = (Soldier)obj!;
        UnitMarks.AddTexts(battleCamera, unit, AboveHead);
        UnitMarks.AddBar(battleCamera, unit, AboveHead);
        // Everybody has marks by now, but only the player's generals, Red and boss, get a button.
        if (unit.Camp == Soldier.CampType.Red && unit.IsBoss)
            fightWuJiangs.AddLeftwards(unit, wuJiangParent, startX, inPrologue: false);
    }

    /// <summary>
    /// Death takes the title only; the unit's texts stay until PersonVanish.
    /// </summary>
    private void PersonDead(object? obj) => HudTitleManager.instance.DestroyHudTitle(((Soldier)obj!).Object);

    private void PersonVanish(object? obj) => HUDTextManager.instance.VelkDestroyHudText(((Soldier)obj!).Object);

    private void DecreaseBlood(object? obj)
    {
        var unit = LifeChange.UnitOf(obj);
        // Of finds nothing for a unit without a button, and then only its bar is updated.
        fightWuJiangs.Of(unit)?.VelkDecreaseBlood();
        UnitMarks.UpdateBar(unit);
        // Wounds of the player's own side neither count as hits nor prolong the combo. Any other
        // wound counts as one, whatever its size.
        if (unit.Camp == Soldier.CampType.Red)
            return;
        comboCount++;
        lastTime = Clock.Game;
    }

    private void battleEnd(object? obj)
    {
        UnitMarks.Clear();
        foreach (var button in fightWuJiangs)
            button.Object.Destroy();
        // Emptied so that wounds in the next fight cannot reach buttons already destroyed.
        fightWuJiangs.Clear();
    }
}
