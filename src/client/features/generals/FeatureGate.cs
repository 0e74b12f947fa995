namespace Banners.Client;

/// <summary>The level and the stage from which on a feature is open.</summary>
/// <param name="Key">Of the text that names the level; with "LevelId" behind it, of the one that names the stage.</param>
public readonly record struct FeatureGate(int Level, int Stage, string Key)
{
    public bool IsOpen => HasLevel && (Stage <= 0 || Session.CurrentLevelId >= Stage);

    private bool HasLevel => Player.Level >= Level;

    /// <summary>Tells a player who comes too early what he lacks.</summary>
    public bool Admits()
    {
        if (IsOpen)
            return true;
        string text = HasLevel ? Local(Key + "LevelId", VelkCheckStatusHelper.VelkLevelTitle(Stage)) : Local(Key, Level);
        Hint(text);
        return false;
    }
}
