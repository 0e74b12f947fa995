using Banners.Bench;

if (args is [StartFigures.Empty])
{
    StartFigures.ShowEmpty();
    return;
}
// Each prints its figures; an argument picks those whose name contains it.
(string Name, Action Run)[] all = [("interface", InterfaceFigures.Run), ("list", ListFigures.Run), ("world", WorldFigures.Run), ("service", ServiceFigures.Run), ("main", MainScreenFigures.Run), ("start", StartFigures.Run)];
foreach (var (name, run) in all)
    if (args.Length == 0 || name.Contains(args[0], StringComparison.OrdinalIgnoreCase)) run();
