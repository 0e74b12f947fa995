using Banners.Client;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Game;

/// <summary>
/// Fights without window, interface or server, one after the other, as fast as they can be stepped. It does for them what a
/// battle window and its player would: starts them, closes dialogues, releases skills and keeps the time. It needs a
/// <see cref="ResourceManager"/> in the world, and goes when the world is reset.
/// </summary>
internal sealed class ProvingGround : Component
{
    public const int LongestFightSec = 90;
    private const int MostLoadingFrames = 1000,
        MostFrames = 30 * 300;

    private Action? closeDialogue;
    private int dialogueFrames;
    private bool loaded,
        timed;
    private AttentiveHand attentive = new();

    public static LevelBehaviour Level => LevelBehaviour.instance;

    /// <summary>Who lets the generals' skills loose. The prologue is tapped in any case.</summary>
    public Hand Hand { get; set; } = Hand.Auto;

    /// <summary>How many frames a dialogue stays open.</summary>
    public int ReadingFrames { get; set; } = 1;

    /// <summary>Game time since both camps were let loose, up to the decision.</summary>
    public float Seconds { get; private set; }

    public BattleEndInfo? Summary { get; private set; }

    /// <summary>The summary has come, or a story has ended without one.</summary>
    public bool IsOver { get; private set; }

    /// <summary>The keys of this fight's dialogues so far.</summary>
    public List<string> Dialogues { get; } = [];

    public static ProvingGround Open()
    {
        var files = ResourceManager.instance;
        SysDelegate.loadResRoot = files.LoadResTable<ResTableContainer.ResRoot>;
        GlobalDelegate.loadFirstBattle = files.LoadResTable<PBLevelInfo>;
        GlobalDelegate.loadWarriorDataDict = files.LoadResTable<WarriorDataDict>;
        AssetSource.Open();
        var root = new SceneObject("game");
        root.Add<InitBehaviour>();
        root.Add<ObjectCache>();
        root.Add<MsgCenter>();
        root.Add<AudioManager>().InitAudios(null);
        root.Add<FXManager>();
        root.Add<LevelBehaviour>();
        InitScene.createBattleCamera();
        return root.Add<ProvingGround>();
    }

    /// <summary>The whole of a fight; none when it is a story that ends without a summary.</summary>
    public BattleEndInfo? Fight(LevelInfo level, Action? afterEachStep = null)
    {
        Begin(level);
        for (int frame = 0; !IsOver; frame++)
        {
            if (frame == MostFrames)
                throw new TimeoutException($"The fight doesn't end (phase {Level.SpecPhase})");
            Step();
            afterEachStep?.Invoke();
        }
        return Summary;
    }

    /// <summary>Clears the field and steps until the level stands on it and has been told to start.</summary>
    public void Begin(LevelInfo level)
    {
        Clear();
        Level.StartSeqLevel(level, keepScene: false);
        AwaitLevel();
    }

    /// <summary>For a level that was started in another way.</summary>
    public void AwaitLevel()
    {
        loaded = false;
        for (int frame = 0; !loaded; frame++)
        {
            if (frame == MostLoadingFrames)
                throw new TimeoutException("The level doesn't load");
            Step();
        }
    }

    public void Clear()
    {
        BattleCamera.instance.Close();
        MsgCenter.instance.Broadcast(SysMsgDef.Notify_Battle_Recyle);
        Summary = null;
        IsOver = false;
        Seconds = 0;
        closeDialogue = null;
        Dialogues.Clear();
        attentive = new();
    }

    /// <param name="realSeconds">More than a step's length is a hitch.</param>
    public static void Step(float realSeconds = Clock.Step)
    {
        World.Frame(realSeconds);
        World.EndFrame();
    }

    protected override void Wake()
    {
        GlobalDelegate.debate = OpenDialogue;
        MsgCenter.instance.Subscribe(MsgDef.Notify_LevelLoaded, OnLevelLoaded);
        MsgCenter.instance.Subscribe(MsgDef.Notify_PVEStart, OnPVEStart);
        MsgCenter.instance.Subscribe(MsgDef.Notify_BattleEnd, OnEnd);
        MsgCenter.instance.Subscribe(MsgDef.Notify_PrologueEnd, OnEnd);
    }

    protected override void Update()
    {
        if (closeDialogue is { } close && --dialogueFrames <= 0)
        {
            closeDialogue = null;
            close();
        }
        if (!Level.IsGaming)
            return;
        Seconds += Clock.Delta;
        if (timed && Seconds > LongestFightSec)
            Level.TimeOut();
        else if (Hand == Hand.Auto || Level.SpecId == Story.Prologue)
            ReleaseSkills();
        else if (Hand == Hand.Attentive)
            attentive.Watch();
    }

    private static void ReleaseSkills()
    {
        foreach (var unit in Level.GetUs(Soldier.CampType.Red))
        {
            if (unit.AutoReleaseMainSkill || !unit.IsMainSkillReady)
                continue;
            // Only Zhao Yun has a button in the prologue.
            if (Level.SpecId == Story.Prologue && !unit.Object.Name.Contains("zhaoyun"))
                continue;
            unit.TryReleaseMainSkill();
            Level.releaseMainSkill();
        }
    }

    private void OpenDialogue(string key, Action? initDebate, Action? onFinished, string playerWuJiang, bool redialog)
    {
        Dialogues.Add(key);
        closeDialogue = onFinished;
        dialogueFrames = ReadingFrames;
    }

    private void OnLevelLoaded(object? message)
    {
        loaded = true;
        timed = Level.GameMode is not (LevelBehaviour.Mode.PVE_PROLOGUE or LevelBehaviour.Mode.PVE_SHOWSKILL);
        ((Action)((object[])message!)[1])();
        BattleCamera.instance.Open(false);
    }

    private void OnPVEStart(object? request)
    {
        BattleCamera.instance.Open(false);
        Level.DoStartBattle();
    }

    private void OnEnd(object? summary)
    {
        Summary = summary as BattleEndInfo;
        IsOver = true;
    }
}
