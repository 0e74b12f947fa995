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
(string Name, Action Run)[] all =
[
    ("interface", InterfaceFigures.Run),
    ("list", ListFigures.Run),
    ("tables", TableFigures.Run),
    ("world", WorldFigures.Run),
    ("service", ServiceFigures.Run),
    ("server", ServerFigures.Run),
    ("main", MainScreenFigures.Run),
    ("generals", GeneralsHallFigures.Run),
    ("campaign", CampaignWindowFigures.Run),
    ("conquest", ConquestFigures.Run),
    ("barriers", StageFigures.RunBarriers),
    ("later-marches", ConquestFigures.RunCampaigns),
    ("start", StartFigures.Run),
    ("battle-rules", FightFigures.Run),
    ("battle-pictures", FightPictureFigures.Run),
    ("balance", BalanceFigures.Run),
    ("month", MonthFigures.Run),
    ("ladder", LadderFigures.Run),
    ("bosses", BossFigures.Run),
    ("kings", KingFigures.Run),
    ("stages", StageFigures.Run),
    ("stage-modes", StageModeFigures.Run),
    ("runs", RunFigures.Run),
    ("stable", StableFigures.Run),
    ("tour", TourFigures.Run),
];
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
foreach (var (name, _) in all)
{
    // Thousands of fights take minutes: they run only when asked for.
    if (
        args.Length > 0
            ? !name.Contains(args[0], StringComparison.OrdinalIgnoreCase)
            : name
                is "month"
                    or "balance"
                    or "barriers"
                    or "later-marches"
                    or "ladder"
                    or "bosses"
                    or "stages"
                    or "stage-modes"
                    or "runs"
                    or "tour"
    )
        continue;
    // A process of its own: nothing that one group has warmed up or left behind counts for the next.
    using var group = Process.Start(Environment.ProcessPath!, [typeof(Figure).Assembly.Location, "--group", name]);
    group.WaitForExit();
    if (group.ExitCode != 0)
        Environment.ExitCode = 1;
}
