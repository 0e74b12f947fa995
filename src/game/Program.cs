using Banners.Game;

if (args is ["look", "fight", .. var fight])
    return FightStrips.Run(fight);
if (args is ["look", .. var names])
    return LookCommand.Run(names);
if (args is [Trial.Name, .. var more])
    return Trial.Run(stays: more is [Trial.Stay]);
if (Options.Read(args, out string reason) is { } options)
    return options.Account is { } save ? BorrowedGame.Run(options, save) : Game.Run(options);
Console.Error.WriteLine(reason);
Console.Error.WriteLine(Options.Usage);
return 2;
