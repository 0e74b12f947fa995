/*
 * Checks how ServerHost starts, shares and gives up its server, and which command lines Options
 * takes. Hosts meet in the folder "server" below the player's folder, where address.json tells
 * where the server listens and an open claim file keeps others out. Ready ends when a server can
 * be used and throws when none can, so each test awaits it before going on. GameData is made first
 * in each of these tests, before any path is read from GameFolders.
 */
using System.Net;
using System.Net.Sockets;
using Banners.Client;
using Banners.Game;
using Banners.Server;

namespace Banners.Tests.Startup;

public sealed class ServerHostTests
{
    [Fact]
    public async Task Two_starts_of_the_game_share_a_server_and_the_second_carries_it_on()
    {
        using var data = new GameData();
        // Settle enters the host's address into the configuration, from which it is read back as
        // the game would.
        static string Url(ServerHost host)
        {
            host.Settle(ResourceManager.instance.LoadConfig());
            return ResourceManager.instance.LoadConfig().Text("LoginURL");
        }
        var first = new ServerHost();
        await first.Ready;
        using var second = new ServerHost();
        await second.Ready;
        string url = Url(first);
        Assert.Equal(url, Url(second));
        first.Dispose();
        using var http = new HttpClient();
        bool answers = false;
        // The second host needs a moment to take over the same address. A refused connection is
        // tried again after 100 ms, which makes about ten seconds for 100 tries.
        for (int i = 0; i < 100 && !answers; i++)
            try
            {
                answers = (await http.PostAsync(url, new ByteArrayContent([]))).IsSuccessStatusCode;
            }
            catch (HttpRequestException)
            {
                await Task.Delay(100);
            }
        Assert.True(answers);
    }

    [Fact]
    public async Task A_game_that_is_closed_at_once_leaves_no_server_behind()
    {
        using var data = new GameData();
        // Disposed without waiting for Ready, while the start may still be under way.
        new ServerHost().Dispose();
        string folder = Path.Combine(GameFolders.Player, "server");
        // Windows refuses to delete a file that a running server still holds open, so a leftover
        // would show here.
        Directory.Delete(folder, true);
        using var next = new ServerHost(TimeSpan.Zero);
        await next.Ready;
        Assert.True(File.Exists(Path.Combine(folder, "address.json")));
    }

    [Fact]
    public async Task A_start_that_hangs_is_not_waited_for_without_end()
    {
        using var data = new GameData();
        string folder = Path.Combine(GameFolders.Player, "server");
        Directory.CreateDirectory(folder);
        // It takes connections, and that is all.
        var hanging = new TcpListener(IPAddress.Loopback, 0);
        hanging.Start();
        // The address leads to the listener that stays mute, so the host finds a server but gets
        // no answer from it.
        File.WriteAllText(Path.Combine(folder, "address.json"), $$"""{"Url":"http://{{hanging.LocalEndpoint}}/","ChatPort":1}""");
        // Holding the claim without sharing looks like another start in progress, and keeps the
        // second host from starting a server of its own.
        using (new FileStream(Path.Combine(folder, "claim"), FileMode.Create, FileAccess.ReadWrite, FileShare.None))
        {
            using var second = new ServerHost(TimeSpan.Zero);
            // With no time allowed for waiting the start has to fail, and the message must name
            // the folder concerned.
            var failure = await Assert.ThrowsAsync<IOException>(() => second.Ready);
            Assert.Contains(GameFolders.Player, failure.Message);
        }
        hanging.Dispose();
    }

    [Fact]
    public async Task A_folder_that_cannot_be_written_is_named_in_the_players_language()
    {
        using var data = new GameData();
        // The superuser may write anywhere, but not into a folder as if it were a file.
        Directory.CreateDirectory(Path.Combine(GameFolders.Player, "server", "claim"));
        using var host = new ServerHost(language: Languages.English);
        var failure = await Assert.ThrowsAsync<SaveException>(() => host.Ready);
        Assert.Contains($"{ServerHost.DatabaseIn(GameFolders.Player)} cannot be written", failure.Message);
    }

    /// <summary>
    /// Null from Read means refused, which covers "--help" as well. An option without its value, a
    /// width of zero and plain http to another machine are refused too. Dropping empty entries
    /// turns the empty line into no arguments at all, not into one empty argument.
    /// </summary>
    [Theory]
    [InlineData("--size 800x600 --data here", true)]
    [InlineData("", true)]
    [InlineData("--server https://example.org/", true)]
    [InlineData("--server http://example.org/", false)]
    [InlineData("--size 0x600", false)]
    [InlineData("--size", false)]
    [InlineData("--help", false)]
    public void Options_are_understood_or_refused(string line, bool understood) =>
        Assert.Equal(understood, Options.Read(line.Split(' ', StringSplitOptions.RemoveEmptyEntries), out _) != null);
}
