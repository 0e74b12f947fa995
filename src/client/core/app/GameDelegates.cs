using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What a text that floats over a unit tells.</summary>
public enum FightHUDInfoType
{
    Miss,
    Hit,
    CritHit,
    HealHp,
    BiteHp,
    Enbuff,
    Debuff,
    Interupted,
}

/// <summary>Operations of the game that battles call without knowing them.</summary>
public static class GlobalDelegate
{
    public delegate void Debate(string key, Action? initDebate, Action? onFinished, string playerWuJiang, bool redialog);
    public delegate void ShowFightHUDText(Component target, bool fromLeftToRight, FightHUDInfoType type, int val);

    /// <summary>Plays a story dialogue.</summary>
    public static Debate? debate;

    /// <summary>Goes back to the screen from which a fight was to begin.</summary>
    public static Action? leaveRefusedFight;

    /// <summary>Shows a text that floats over a unit.</summary>
    public static ShowFightHUDText? showFightHUDText;

    // Read a file of scripted battles or of unit definitions: its name, and whether it is encrypted.
    public static Func<string, bool, PBLevelInfo?>? loadFirstBattle;
    public static Func<string, bool, LevelInfo?>? loadShowSkillLevel;
    public static Func<string, bool, WarriorDataDict?>? loadWarriorDataDict;

    /// <summary>Scale of the interface.</summary>
    public static Func<float>? getPixelScale;
}

public static class CoreDelegate
{
    /// <summary>Lets the soldiers of a scene move.</summary>
    public static Action<SceneObject, List<SceneSoldierAniRec>>? playSceneSoldierAni;
}

/// <summary>What a soldier of a scene does: an idle clip, and now and then another one.</summary>
public sealed class SceneSoldierAniRec
{
    public string modName = "";
    public string idleAniName = "";
    public string winAniName = "";
    public float minIdleSec;
    public float maxIdleSec;
}
