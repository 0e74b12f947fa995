namespace Banners.Client;

/// <summary>The level and the stage from which on a feature is open.</summary>
/// <param name="Key">Of the text that names the level; with "LevelId" behind it, of the one that names the stage.</param>
public readonly record struct FeatureGate(int Level, int Stage, string Key)
{
    public bool IsOpen => HasLevel && (Stage <= 0 || Session.CurrentLevelId >= Stage);

    private bool HasLevel => Player.Level >= Level;

    /// <summary>What a player lacks who comes too early.</summary>
    public string Demand => HasLevel ? Local(Key + "LevelId", VelkCheckStatusHelper.VelkLevelTitle(Stage)) : Local(Key, Level);

    /// <summary>Tells him so, if he does.</summary>
    public bool Admits()
    {
        if (!IsOpen)
            Hint(Demand);
        return IsOpen;
    }
}
