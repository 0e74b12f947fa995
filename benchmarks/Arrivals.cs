using Banners.Game.Players;
using Banners.Messages;
using Banners.Server;

namespace Banners.Bench;

/// <summary>
/// The teams that the steady player has in the campaign when he comes to a level, in months with different dice. He hurries through
/// the first stages with whom he has; others take the time to find five.
/// </summary>
internal static class Arrivals
{
    private const string Campaign = "campaign";
    private const int Team = 5;

    private static readonly Lazy<List<List<DecidedFight>>> months = new(() =>
        Saves
            .Months()
            .ConvertAll(month =>
                month
                    .Days.SelectMany(day => day.Fights)
                    .Where(fight => fight.Area == Campaign && TeamOf(Wire.Decode<LevelInfo>(fight.Level)).Count == Team)
                    .ToList()
            )
    );

    /// <summary>Records of their own for every fight.</summary>
    public static List<Side> At(int level) =>
        months.Value.ConvertAll(fights =>
        {
            var first = fights.Find(fight => fight.PlayerLevel >= level) ?? fights[^1];
            var fight = Wire.Decode<LevelInfo>(first.Level);
            return new Side
            {
                Waves = [TeamOf(fight)],
                Level = level,
                WiseSkills = fight.playerWiseSkill,
            };
        });

    /// <summary>Without those whom their skills call.</summary>
    private static List<WarriorData> TeamOf(LevelInfo fight) =>
        [.. fight.playerFlockData[0].warriorId.Where(id => id >= 0).Select(id => fight.playerWarrior[id])];
}
