/*
 * Hands "look" and "trial" to their own runners, otherwise parses options; unreadable ones print
 * the reason and usage to stderr and exit with 2.
 */
using Banners.Game;

if (args is ["look", .. var names])
    return names.Contains("fight") ? FightStrips.Run([.. names.Where(name => name != "fight")]) : LookCommand.Run(names);
if (args is [Trial.Name, .. var more])
    return Trial.Run(stays: more is [Trial.Stay]);
if (Options.Read(args, out string reason) is { } options)
    return options.Account is { } save ? BorrowedGame.Run(options, save) : Game.Run(options);
Console.Error.WriteLine(reason);
Console.Error.WriteLine(Options.Usage);
return 2;
