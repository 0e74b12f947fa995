namespace Banners.Messages;

/// <summary>What a lord of the Kings' Arena keeps to himself. The server holds back and the screens veil by this one rule.</summary>
public static class KingSecrets
{
    /// <summary>The better his rank, the fewer of his teams are told.</summary>
    public static int TeamsShown(int rank) =>
        rank switch
        {
            1 => 0,
            >= 2 and <= 50 => 1,
            >= 51 and <= 300 => 2,
            _ => 3,
        };
}
