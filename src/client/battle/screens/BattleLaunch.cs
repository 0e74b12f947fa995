namespace Banners.Client;

/// <summary>How a fight begins, and the window in which it is fought. Each kind of fight has a launch of its own.</summary>
public abstract class BattleLaunch
{
    /// <summary>Starts the level, which tells of itself once both armies stand.</summary>
    public abstract void Start(LevelBehaviour level);

    public abstract WindowCall Window(LoadedLevel loaded);
}

/// <summary>A level that tells a story and asks no server.</summary>
public sealed class ScriptedFight(int id) : BattleLaunch
{
    public override void Start(LevelBehaviour level) => level.StartSpecLevel(id);

    public override WindowCall Window(LoadedLevel loaded) => battleVelkUIManager.With(loaded, mayRelease: false);
}

/// <summary>A fight against the computer. The server answers the mode's request with the level.</summary>
public class StageFight<T>(string url, T request) : BattleLaunch
    where T : class
{
    public override void Start(LevelBehaviour level) => Session.VelkStartLevel(url, request);

    public override WindowCall Window(LoadedLevel loaded) => battleVelkUIManager.With(loaded, mayRelease: true);
}

/// <summary>Up to ten generals against one giant.</summary>
public sealed class GiantFight<T>(string url, T request) : StageFight<T>(url, request)
    where T : class
{
    public override WindowCall Window(LoadedLevel loaded) => limitbossbattleVelkUIManager.With(loaded);
}
