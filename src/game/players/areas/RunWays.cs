using Banners.Client;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

/// <summary>What the habits of tower, siege, passes and maze share.</summary>
internal static class RunWays
{
    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    /// <summary>The strongest five of those who may fight.</summary>
    public static List<string> BestOf(int leastLevel, Func<string, bool> isDead) =>
        [
            .. Session
                .VelkGetAllWuJiangs()
                .Where(general => general.level >= leastLevel && !isDead(general.name))
                .OrderByDescending(general => general.Fight)
                .Take(Team.Slots)
                .Select(general => general.name),
        ];

    /// <summary>He does not send his bench after a team that has mostly fallen.</summary>
    public static bool IsWorthSending(List<string> team) => team.Count(Session.BattleFormation.wuJiangs.Contains) >= 3;

    /// <summary>From the main screen to a mode's tab, and on. He has been greeted before.</summary>
    public static void Visit(string tab, params string[] controls)
    {
        foreach (var greeting in Enum.GetValues<VelkERuleDialogType>())
            LocalPlayerData.SetBool($"RuleDialog_{(int)greeting}", false);
        Sight.Follow(["HuoDong", tab, .. controls]);
    }

    /// <summary>Gives the day's attempts back and begins the mode's run anew, with the battle formation as its team.</summary>
    public static void Afresh(PlayedGame game, string mode, Action<Call, Run>? then = null) =>
        game.Arrange(c =>
        {
            c.Player.Attempts = new();
            c.Player.MostCities = 0;
            c.Player.Teams.Remove("TongTianBattle");
            c.Player.Teams.Remove("AlwaysAttackBattle");
            var run = Run.Restart(c, mode);
            then?.Invoke(c, run);
        });

    /// <summary>A run that has come so far, and has cost the last of the team his life and the first much blood.</summary>
    public static void Battered(Call c, Run run, int position)
    {
        run.Started = true;
        run.Position = position;
        string first = c.Player.Formation[0],
            last = c.Player.Formation[^1];
        run.Own[first] = new() { Name = first, LifeLost = c.Stats(c.Player.General(first)!).Total.life / 2 };
        run.Own[last] = new() { Name = last, Dead = true };
    }

    /// <summary>Fills the line-up that is open from its first rows.</summary>
    public static void FillLineUp<T>()
        where T : FormationWuJiangEx
    {
        var window = (FormationBaseVelkUIManager<T>)UIController.instance.uiManager!;
        while (window.FirstUnplaced() is { } row && row.Get<VelkFormationBaseListItem<T>>() != null)
        {
            Click(PlaceOf(row));
            Settle();
        }
    }

    /// <summary>Presses what starts a fight, and lets one side fall.</summary>
    public static void Decide(string control, bool wins, string endWindow)
    {
        Press(control);
        Until(() => LevelBehaviour.instance is { IsGaming: true }, "the fight begins");
        var level = LevelBehaviour.instance;
        var (losers, winners) = wins
            ? (Soldier.CampType.Black, Soldier.CampType.Red)
            : (Soldier.CampType.Red, Soldier.CampType.Black);
        Until(
            () =>
            {
                if (level.IsGaming && level.GetUs(winners) is [var striker, ..])
                    foreach (var unit in level.GetUs(losers).ToList())
                        unit.DecHp(unit.TotalLife * 2, default, striker);
                return Current == endWindow;
            },
            $"the fight comes to {endWindow}"
        );
        // Its ways on come last.
        Frames(75);
    }
}
