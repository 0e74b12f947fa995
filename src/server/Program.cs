/*
 * Runs one server until it is told to stop: it reads the arguments, claims the folder, starts the
 * server and waits. The exit code is 0 after help or a normal stop, 1 if files or folders fail,
 * and 2 for wrong arguments.
 */
using Banners.Messages;
using Banners.Server;

// The server alone: for several games on this machine, or one that is being debugged.
string language = SystemLanguage.Of(Environment.GetEnvironmentVariable);
// Must come before Read, which knows no such option.
if (args.Contains("--help"))
{
    Console.WriteLine(Arguments.Usage(language));
    return 0;
}
if (Arguments.Read(args, language, out string fault) is not { } options)
{
    Console.Error.WriteLine(fault);
    return 2;
}
// Lets the shutdown run outside the signal's handler, which calls TrySetResult; a second signal is
// then harmless.
var stop = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
using var signals = new StopSignals(() => stop.TrySetResult());
try
{
    // Disposed after the server, so the folder stays claimed until that has closed.
    using var claim =
        FolderClaim.Take(options.SaveFile)
        ?? throw new IOException(
            options.Say(
                $"另一个服务器正在使用 {options.SaveFile.Folder} 中的玩家。请加入那个服务器，或换一个文件夹。",
                $"Another server keeps its players in {options.SaveFile.Folder}. Join that one, or name another folder."
            )
        );
    await using var server = await LocalServer.Start(options);
    Console.WriteLine(
        options.Say(
            $"{server.Url} 已开启。加入：./play --server {server.Url}",
            $"{server.Url} is open. Join it with: ./play --server {server.Url}"
        )
    );
    // An empty realm may only mean that the wrong folder was named.
    Console.WriteLine(
        options.Say(
            $"{options.SaveFile.Folder} 中有 {server.PlayerCount} 名玩家",
            $"{server.PlayerCount} {(server.PlayerCount == 1 ? "player" : "players")} in {options.SaveFile.Folder}"
        )
    );
    await stop.Task;
    return 0;
}
catch (Exception e) when (e is IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
