using System.Diagnostics;

namespace Banners.Tests.Startup;

/// <summary>What every start does before the game, with a compiler that only copies.</summary>
public sealed class PrepareTests : IDisposable
{
    private const string Compiler = """
        release=.build/bin/game/release
        case "$*" in
            --list-sdks) echo 10.0.0 ;;
            "build banners.slnx"*)
                echo built >>builds
                while [ -e hold ]; do sleep 0.1; done
                mkdir -p $release/runtimes/linux-x64
                for kind in dll pdb json; do cp src/program $release/Banners.Game.$kind; done
                ;;
            "tool restore") ;;
            *Compiler.dll*) mkdir -p $release/data && cp content/table $release/data/made-from.txt ;;
            *) exit 1 ;;
        esac
        """;

    private readonly string folder = Directory.CreateTempSubdirectory("banners").FullName;

    public PrepareTests()
    {
        foreach (string part in (string[])[".ci", "src", "content"])
            Directory.CreateDirectory(Path.Combine(folder, part));
        foreach (string file in (string[])[".ci/prepare", "test"])
            File.Copy(Path.Combine(Repository.Root, file), Path.Combine(folder, file));
        foreach (string file in (string[])["banners.slnx", "Directory.Build.props", "content/table"])
            Write(file, "");
        Write("src/program", "old");
        Write("compiler", Compiler);
    }

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public void A_running_game_keeps_its_files_whatever_is_built_meanwhile()
    {
        string first;
        using (var game = new Start(folder))
        {
            first = game.Folder();
            Write("src/program", "new");
            Assert.Equal("new", Program(FolderOfNext()));
            // What nobody plays any more is thrown away at each start.
            FolderOfNext();
            Assert.Equal("old", Program(first));
        }
        FolderOfNext();
        Assert.False(Directory.Exists(first));
    }

    [Fact]
    public void Who_starts_during_the_first_build_waits_for_it()
    {
        Write("hold", "");
        using var first = new Start(folder);
        Assert.Equal("Building …", first.Says());
        using var second = new Start(folder);
        Assert.StartsWith("Waiting", second.Says());
        File.Delete(Path.Combine(folder, "hold"));
        Assert.Equal(first.Folder(), second.Folder());
        Assert.Equal("built\n", File.ReadAllText(Path.Combine(folder, "builds")));
    }

    /// <summary>Of itself sudo answers 1 to who may not; 100 is the answer of an apt-get that has failed.</summary>
    [Theory]
    [InlineData(1, "apt-get install fonts-.* libgl1 .* xvfb xauth\n$")]
    [InlineData(100, "see .build/packages.log")]
    public void A_failed_installation_says_what_helps(int status, string advice)
    {
        string machine = $"id() {{ echo 1000; }}; sudo() {{ return {status}; }}; apt-get() {{ :; }}; dpkg-query() {{ :; }}";
        using var start = new Start(folder, $"{machine}; . .ci/prepare; prepare game pictures");
        Assert.Matches(advice, start.Complaint());
    }

    [Fact]
    public void Tests_are_counted_whatever_language_the_system_speaks()
    {
        string tests = Path.Combine(".build", "bin", "tests");
        Directory.CreateDirectory(Path.Combine(folder, ".build", "bin"));
        Directory.CreateSymbolicLink(Path.Combine(folder, tests), Path.Combine(Repository.Root, tests));
        using var start = new Start(folder, "export LC_ALL=zh_CN.UTF-8; . ./test LanguageTests");
        Assert.Matches("^[1-9][0-9]* passed, 0 failed$", start.Report().Split('\n')[^2]);
    }

    private string FolderOfNext()
    {
        using var start = new Start(folder);
        return start.Folder();
    }

    private static string Program(string game) => File.ReadAllText(Path.Combine(game, "Banners.Game.dll"));

    private void Write(string file, string text) => File.WriteAllText(Path.Combine(folder, file), text);

    /// <summary>Plays until it is disposed of.</summary>
    private sealed class Start : IDisposable
    {
        private readonly Process process;

        public Start(string root, string script = ". .ci/prepare; prepare game server; echo \"$game\"; read -r")
        {
            // One that waits in vain ends by itself, and the test reads that it has said nothing.
            string[] command = ["2m", "bash", "-euc", $"dotnet() {{ bash compiler \"$@\"; }}; {script}"];
            var start = new ProcessStartInfo("timeout", command)
            {
                WorkingDirectory = root,
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            };
            // Where the system's language isn't installed, bash would speak of that first.
            start.Environment["LC_ALL"] = "C";
            process = Process.Start(start)!;
        }

        public string Folder() => process.StandardOutput.ReadLine() ?? throw new IOException(Complaint());

        public string Report() => process.StandardOutput.ReadToEnd();

        public string? Says() => process.StandardError.ReadLine();

        public string Complaint() => process.StandardError.ReadToEnd();

        public void Dispose()
        {
            process.Kill(true);
            process.WaitForExit();
            process.Dispose();
        }
    }
}
