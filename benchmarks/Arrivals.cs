using Banners.Messages;
using Banners.Server;

namespace Banners.Bench;

/// <summary>The teams that the steady player has in the campaign when he comes to a level, in months with different dice.</summary>
internal static class Arrivals
{
    private const string Campaign = "campaign";

    private static readonly Lazy<List<List<(int Level, byte[] Fight)>>> months = new(() =>
        Saves
            .Months()
            .ConvertAll(month =>
                month
                    .Days.SelectMany(day => day.Fights)
                    .Where(fight => fight.Area == Campaign)
                    .Select(fight => (fight.PlayerLevel, fight.Level))
                    .ToList()
            )
    );

    /// <summary>Records of their own for every fight.</summary>
    public static List<Side> At(int level) =>
        months.Value.ConvertAll(fights =>
        {
            int first = fights.FindIndex(fight => fight.Level >= level);
            var fight = Wire.Decode<LevelInfo>(fights[first < 0 ? ^1 : first].Fight);
            return new Side
            {
                Waves = [fight.playerWarrior],
                Level = level,
                WiseSkills = fight.playerWiseSkill,
            };
        });
}
