using Banners.Messages;
using Banners.Server;

namespace Banners.Game.Players;

/// <summary>How a battle ends that nobody watches.</summary>
internal sealed record Outcome(int Survivors, int Seconds, int Enemies = 0)
{
    private const int Longest = 90,
        MarchSeconds = 5;

    // Fitted to real fights of the campaign: what skills add to a team's blows, and how much of an enemy's blows counts.
    private const double Skills = 1.4,
        Harm = 0.7;

    /// <summary>Wounds are shared for a while before anybody falls.</summary>
    private const double Sharing = 1.2;

    /// <summary>What was fought.</summary>
    public LevelInfo Level { get; init; } = new();

    public bool Won => Survivors > 0;

    /// <summary>Winners have felled all their enemies, and share them evenly.</summary>
    public List<KillWuJiangItem> KillsOf(List<string> slots)
    {
        var team = slots.FindAll(name => Won && name != "");
        return
        [
            .. team.Select((name, place) => new KillWuJiangItem { wuJiang = name, killCount = (Enemies + place) / team.Count }),
        ];
    }

    /// <summary>The team meets one group after the other. Whoever falls strikes no more, so its losses grow faster than its wounds.</summary>
    /// <param name="againstLord">Said where the level's mode doesn't tell it.</param>
    public static Outcome ByPower(LevelInfo level, bool againstLord = false)
    {
        // A gate comes in a group of its own, and those whom skills call in none.
        var team = Members(level.playerFlockData[0], level.playerWarrior);
        // Another lord's generals cast as well as his own.
        double harm = againstLord || level.mode == (int)BattleMode.Arena ? Skills : Harm;
        double seconds = 0,
            wounds = 0;
        foreach (var group in level.enemyFlockData)
        {
            var enemies = Members(group, level.enemyWarrior);
            double lasts = Life(enemies) / (Skills * Blows(team));
            wounds += harm * Blows(enemies) * lasts;
            seconds += MarchSeconds + lasts;
        }
        double standing = seconds > Longest ? 0 : Math.Sqrt(Math.Max(0, 1 - wounds / Life(team)));
        int met = level.enemyFlockData.Sum(group => Members(group, level.enemyWarrior).Count);
        return new(
            Math.Min(team.Count, (int)Math.Ceiling(team.Count * standing * Sharing)),
            (int)Math.Min(Longest, seconds),
            met
        );
    }

    /// <summary>Codes for the rows stand between the fighters.</summary>
    private static List<WarriorData> Members(FlockData group, List<WarriorData> side) =>
        [.. group.warriorId.Where(id => id >= 0).Select(id => side[id])];

    private static double Life(List<WarriorData> side) => side.Sum(fighter => (double)fighter.data.life);

    /// <summary>Damage in a second.</summary>
    private static double Blows(List<WarriorData> side) =>
        side.Sum(fighter => (fighter.data.normalDamage + fighter.data.magicDamage) / Math.Max(0.5, fighter.data.attackInterval));
}
