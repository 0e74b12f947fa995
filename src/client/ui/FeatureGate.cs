namespace Banners.Client;

/// <summary>The level and the stage of the campaign from which on a feature is open.</summary>
/// <param name="Stage">To have won, counted from 1; 0 or less for none.</param>
/// <param name="LevelText">Key of the text that names the level.</param>
/// <param name="StageText">Key of the one that names the stage.</param>
public readonly record struct FeatureGate(
    int Level,
    int Stage,
    string LevelText = "UnLockLevel",
    string StageText = "opensAfterStage"
)
{
    public bool IsOpen => Player.Level >= Level && HasStage;

    /// <summary>The one step that he has to take next: to a level, or through a stage.</summary>
    public (int Level, int Stage) Lacks => HasStage ? (Level, 0) : (0, Stage);

    private bool HasStage => Stage <= 0 || Session.CurrentLevelId >= Stage;

    /// <summary>
    /// What a player lacks who comes too early. Of both it names the stage: whoever marches there has the level by then, and who
    /// sweeps his way up to the level would find it still closed.
    /// </summary>
    public string Demand =>
        // What opens beyond the last level waits for another chapter of the game.
        Level > Session.VelkSysInfo.maxWuJiangLevel
            ? Local("featureNotOpenYet")
        : HasStage ? Local(LevelText, Level)
        : Local(StageText, VelkCheckStatusHelper.VelkLevelTitle(Stage));

    /// <summary>Tells him so, if he does.</summary>
    public bool Admits()
    {
        if (!IsOpen)
            Hint(Demand);
        return IsOpen;
    }
}
