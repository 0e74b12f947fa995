/*
 * Runs one compilation from the command line and tells the outcome by exit code: 2 for wrong
 * arguments, 1 for faults, 0 when the data was written or is up to date.
 */
using Banners.Compiler;

if (args is not [var content, var target])
{
    Console.Error.WriteLine("Usage: compiler CONTENT_DIR OUT_DIR");
    return 2;
}
var compilation = new Compilation(content, target);
bool ran = compilation.Run();
foreach (string note in compilation.Faults.Notes)
    Console.WriteLine($"note: {note}");
foreach (var fault in compilation.Faults.All)
    Console.Error.WriteLine(fault);
if (compilation.Faults.Count > 0)
{
    Console.Error.WriteLine($"{compilation.Faults.Count} faults: nothing was written.");
    return 1;
}
Console.WriteLine(ran ? $"Content written to {target}" : "Content is up to date.");
return 0;
