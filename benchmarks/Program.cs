using System.Diagnostics;
using System.Globalization;
using Banners.Bench;
using Banners.Game.Players;

if (args is [StartFigures.Empty])
{
    StartFigures.ShowEmpty();
    return;
}

// Each group prints its figures; an argument picks those whose name contains it.
(string Name, Action Run)[] usual =
[
    ("interface", InterfaceFigures.Run),
    ("list", ListFigures.Run),
    ("tables", TableFigures.Run),
    ("world", WorldFigures.Run),
    ("service", ServiceFigures.Run),
    ("server", ServerFigures.Run),
    ("light", LightFigures.Run),
    ("main", MainScreenFigures.Run),
    ("generals", GeneralsHallFigures.Run),
    ("campaign", CampaignWindowFigures.Run),
    ("conquest", ConquestFigures.Run),
    ("start", StartFigures.Run),
    ("battle-rules", FightFigures.Run),
    ("battle-pictures", FightPictureFigures.Run),
    ("kings", KingFigures.Run),
    ("stable", StableFigures.Run),
    ("sound", SoundFigures.Run),
];

// Thousands of fights take minutes: these run only when asked for.
(string Name, Action Run)[] slow =
[
    ("barriers", StageFigures.RunBarriers),
    ("later-marches", ConquestFigures.RunCampaigns),
    ("balance", BalanceFigures.Run),
    ("month", MonthFigures.Run),
    ("ladder", LadderFigures.Run),
    ("bosses", BossFigures.Run),
    ("stages", StageFigures.Run),
    ("stage-modes", StageModeFigures.Run),
    ("runs", RunFigures.Run),
    ("tour", TourFigures.Run),
];
(string Name, Action Run)[] all = [.. usual, .. slow];
if (args is ["--group", var one])
{
    all.First(g => g.Name == one).Run();
    return;
}
if (args is [Saves.PlayMonth, var number])
{
    Month.Number(int.Parse(number, CultureInfo.InvariantCulture), Figure.Installed);
    return;
}
Figure.PrintHead();
var chosen = args is [var wanted, ..] ? all.Where(g => g.Name.Contains(wanted, StringComparison.OrdinalIgnoreCase)) : usual;
foreach (var (name, _) in chosen)
{
    // A process of its own: nothing that one group has warmed up or left behind counts for the next.
    using var group = Process.Start(Environment.ProcessPath!, [typeof(Figure).Assembly.Location, "--group", name]);
    group.WaitForExit();
    if (group.ExitCode != 0)
        Environment.ExitCode = 1;
}
