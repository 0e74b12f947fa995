/*
 * Tests the shell scripts that build and start the game in a throwaway folder. Each test writes
 * the files it needs, runs bash through Start and reads the result: the game's folder on standard
 * output, messages on standard error. In place of dotnet the scripts mostly meet a short shell
 * script, and commands such as sudo, df or curl are replaced by shell functions. Functions of
 * .ci/prepare itself can be replaced only after it has been sourced. A game counts as running
 * until its Start is disposed of, because its script waits in read.
 */
using System.Diagnostics;
using System.Runtime.Versioning;
using System.Text.RegularExpressions;

namespace Banners.Tests.Startup;

/// <summary>What every start does before the game, with an SDK that only copies.</summary>
[SupportedOSPlatform("linux")]
public sealed partial class PrepareTests : IDisposable
{
    /// <summary>
    /// Plays dotnet by looking at its arguments; a call that it doesn't know fails with 1. The
    /// build copies src/program under the names of the game's files, so their content tells which
    /// source they came from. As cp -u skips a source older than its target, file times matter here
    /// too. The files hold and hold-ahead stop a build midway for as long as they exist. The
    /// doubled dollar sign lets bash keep its single braces.
    /// </summary>
    private static readonly string sdk = $$"""
        #!/usr/bin/env bash
        release=.build/bin/game/release
        # Told to stop, the real one ends as if something had failed.
        trap 'exit 1' INT
        case "$*" in
            "build "*banners.slnx*)
                echo built >>builds
                while [ -e hold ]; do sleep 0.1; done
                mkdir -p $release
                for kind in dll pdb json so; do cp -u src/program $release/Banners.Game.$kind; done
                ;;
            "build "*ahead.csproj*)
                while [ -e hold-ahead ]; do touch held; sleep 0.1; done
                cp $release/*.dll .build/ahead
                ;;
            "tool restore"*) ;;
            *Compiler.dll*) mkdir -p $release/data && cp content/table $release/data/made-from.txt ;;
            *Server.dll*) echo "$@" ;;
            test*) exec '{{Environment.ProcessPath}}' "$@" ;;
            *) exit 1 ;;
        esac
        """;

    private readonly string home = Directory.CreateTempSubdirectory("banners").FullName;

    // With signs that once kept a game from being built
    private readonly string folder;

    public PrepareTests()
    {
        // The folder lies one level below home, which Start uses as HOME. What a test puts in
        // "../" is therefore found as the user's own files and is deleted with the rest.
        folder = Path.Combine(home, "it's; $100 % [汉]");
        foreach (string file in (string[])["tests/test", "benchmarks/figure", "content/table"])
            Write(file, "");
        foreach (string file in (string[])["banners.slnx", "Directory.Build.props"])
            Write(file, "");
        // These are the real scripts from the repository; nearly everything else in the folder is
        // empty or made up.
        foreach (string file in (string[])[".ci/prepare", ".ci/install", "global.json", "play", "test"])
            Copy(file);
        Write("src/program", "old");
        WriteSdk("sdk", "10.0.100");
    }

    public void Dispose() => Directory.Delete(home, true);

    [Fact]
    public void A_running_game_keeps_its_files_whatever_is_built_meanwhile()
    {
        string first;
        using (var game = new Start(folder))
        {
            first = game.Folder();
            Write("src/program", "new");
            // An archive keeps the times that the files had where it was made.
            File.SetLastWriteTimeUtc(Path.Combine(folder, "src/program"), new(2020, 1, 1));
            // The source is now dated 2020, older than the files already built from "old", and
            // must be built nevertheless.
            Assert.Equal("new", Program(FolderOfNext()));
            // What nobody plays any more is thrown away at each start.
            FolderOfNext();
            // Two further starts have built and tidied up since, but the first game still runs and
            // must find its files unchanged.
            Assert.Equal("old", Program(first));
        }
        // The first game has ended by now, so this start is the one that must remove its folder.
        FolderOfNext();
        Assert.False(Directory.Exists(first));
    }

    [Fact]
    public void Who_starts_during_the_first_build_waits_for_it()
    {
        Write("hold", "");
        using var first = new Start(folder);
        // Waiting for this line makes sure that the first start is the one that builds before the
        // second begins.
        Assert.Equal("Building …", first.Says());
        using var second = new Start(folder);
        Assert.StartsWith("Waiting", second.Says());
        File.Delete(Path.Combine(folder, "hold"));
        Assert.Equal(first.Folder(), second.Folder());
        // The build adds one line per run, so a single line shows that the second start used the
        // first one's result.
        Assert.Equal("built\n", File.ReadAllText(Path.Combine(folder, "builds")));
    }

    [Fact]
    public void A_start_that_is_stopped_ends_and_the_next_does_the_rest()
    {
        Write("hold-ahead", "");
        using (var stopped = new Start(folder))
        {
            // The file held appears when the step after the main build has begun, so the
            // interruption falls into that step and not before it.
            Assert.True(SpinWait.SpinUntil(() => File.Exists(Path.Combine(folder, "held")), TimeSpan.FromMinutes(1)));
            // The program timeout leads a process group of its own, so a signal to its negative id
            // also reaches bash and the build below it.
            stopped.PressControlC();
            // Reading ends when no process holds the output open any more. An empty result thus
            // shows both that no game was named and that nothing was left running.
            Assert.Equal("", stopped.Report());
        }
        File.Delete(Path.Combine(folder, "hold-ahead"));
        using var next = new Start(folder);
        Assert.Equal("old", Program(next.Folder()));
        // The stopped start hadn't finished, so the next one still has work to announce.
        Assert.Equal("Installing the game …", next.Says());
    }

    /// <summary>Of itself sudo answers 1 to who may not; 100 is the answer of an apt-get that has failed.</summary>
    [Theory]
    [InlineData(1, "apt-get install fonts-.* libgl1 .* xvfb xauth\n$")]
    [InlineData(100, "see .build/packages.log")]
    public void A_failed_installation_says_what_helps(int status, string advice)
    {
        // Shell functions take precedence over programs of the same name. Here the user isn't
        // root, sudo fails with the given status, and dpkg-query prints nothing, so no package
        // appears to be installed.
        string machine = $"id() {{ echo 1000; }}; sudo() {{ return {status}; }}; apt-get() {{ :; }}; dpkg-query() {{ :; }}";
        using var start = new Start(folder, $"{machine}; . .ci/prepare; prepare game pictures");
        Assert.Matches(advice, start.Complaint());
    }

    [Theory]
    [InlineData(1)]
    [InlineData(100)]
    public void Who_can_install_no_fonts_reads_so_and_plays(int status)
    {
        // Reports every package as installed except those whose names begin with fonts-, so the
        // fonts alone are left to install.
        string machine = $$"""
            id() { echo 1000; }; sudo() { return {{status}}; }; apt-get() { :; }
            dpkg-query() { for package in "$@"; do [[ $package = fonts-* ]] || printf '/%s installed/' "$package"; done; }
            . .ci/prepare; prepare game; echo "$game"; read -r
            """;
        using (var start = new Start(folder, machine))
        {
            Assert.StartsWith("Installing: fonts-", start.Says());
            Assert.StartsWith("Could not install: fonts-", start.Says());
            Assert.Equal("old", Program(start.Folder()));
        }
        using var next = new Start(folder, machine);
        // The first message is already the failure: the next start repeats the advice without
        // trying the installation again.
        Assert.StartsWith("Could not install: fonts-", next.Says());
    }

    /// <summary>An apt-get alone says nothing: some systems have it for packages of another kind.</summary>
    [Fact]
    public void Where_packages_have_other_names_none_is_installed()
    {
        // The user is root here, so sudo isn't involved; apt-get fails and dpkg-query knows no
        // package. The game must start all the same.
        string machine = "id() { echo 0; }; apt-get() { return 100; }; dpkg-query() { return 1; }";
        using var start = new Start(folder, $"{machine}; . .ci/prepare; prepare game; echo \"$game\"; read -r");
        Assert.Equal("old", Program(start.Folder()));
    }

    [Fact]
    public void A_processor_that_the_game_has_no_library_for_runs_a_server()
    {
        const string Machine = "uname() { echo aarch64; }";
        // The script is sourced, not run, so that it sees the uname function defined before it.
        using (var start = new Start(folder, $"{Machine}; . ./play"))
            Assert.Contains("aarch64. It can run a server", start.Complaint());
        // The refusal has to come before anything is built or created.
        Assert.False(Directory.Exists(Path.Combine(folder, ".build")));
        using var server = new Start(folder, $"{Machine}; . ./play server --data friends");
        // The dotnet script prints its arguments for the server's program, so the report holds the
        // command that would have run.
        Assert.Contains("Banners.Server.dll", server.Report());
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("touch .git", false)]
    public void Who_unzips_one_version_over_another_reads_what_helps(string git, bool helps)
    {
        // The compiler gives CS0101 for a type defined twice, as when files of an older version
        // are left lying. The advice to unzip into an empty folder appears only where there is no
        // .git. The function compile is defined after .ci/prepare is sourced, or the script's own
        // would replace it.
        using var start = new Start(
            folder,
            $"{git}\n. .ci/prepare; compile() {{ echo 'error CS0101' >.build/build.log; return 1; }}; prepare game server"
        );
        string complaint = start.Complaint();
        Assert.Contains("CS0101", complaint);
        Assert.Equal(helps, complaint.Contains("unzip it into an empty folder"));
    }

    [Fact]
    public void A_source_of_packages_that_no_longer_exists_stops_nobody()
    {
        // Fails just for arguments that end in "update": "apt-get update" gives 100, while
        // "apt-get install" succeeds. A list of packages that can't be refreshed must not stop the
        // start.
        string machine =
            "id() { echo 1000; }; sudo() { [[ $* != *update ]] || return 100; }; apt-get() { :; }; dpkg-query() { :; }";
        using var start = new Start(folder, $"{machine}; . .ci/prepare; prepare game; echo \"$game\"; read -r");
        Assert.Equal("old", Program(start.Folder()));
    }

    [Fact]
    public void Without_a_network_the_first_build_says_so()
    {
        string offline = "compile() { echo 'error NU1101: Unable to find package' >.build/build.log; return 1; }";
        using var start = new Start(folder, $". .ci/prepare; {offline}; prepare game server");
        Assert.Contains("when there is a network", start.Complaint());
    }

    /// <summary>Free MB in the game's folder, for passing files and at home, where the packages lie.</summary>
    [Theory]
    [InlineData("90 900 900", "The disk with /1 is full")]
    [InlineData("900 0 900", "The disk with /2 is full")]
    [InlineData("900 900 0", "The disk with /3 is full")]
    [InlineData("900 128 128", "The build failed")]
    public void A_failed_step_names_the_disk_that_is_full(string free, string complaint)
    {
        // Prints a heading and one line per disk in the form of df, with the free space in the
        // fourth column. For "90 900 900" the disk /1 has 90000 and is named as full. With "900
        // 128 128" none is, so the general message about the build appears.
        string machine = $$"""
            df() { echo Head; local disk=0 free; for free in {{free}}; do echo "disk 9 9 ${free}000 9% /$((++disk))"; done; }
            . .ci/prepare; compile() { : >.build/build.log; return 1; }; prepare game server
            """;
        using var start = new Start(folder, machine);
        Assert.Contains(complaint, start.Complaint());
    }

    /// <summary>Each line is what the network gives at a start.</summary>
    [Theory]
    [InlineData("cp sdk.tar.gz $archive", "")]
    [InlineData("head -c 99 sdk.tar.gz >$archive; return 18", "Start again when there is a network")]
    [InlineData("echo '<html>Log in to this network' >$archive", "not what it should be")]
    public void A_computer_without_the_SDK_fetches_it(string network, string advice)
    {
        // Packs the SDK, removes it and prints the archive's SHA-512 sum, all in one script. The
        // folder has no SDK from here on.
        using (var packing = new Start(folder, "tar -C sdk -czf sdk.tar.gz . && rm -r sdk && sha512sum <sdk.tar.gz"))
        {
            string sum = packing.Report().Split(' ')[0];
            // Puts the sum of this archive where .ci/install has its own, or the check after the
            // download would refuse it. A SHA-512 sum has 128 hexadecimal digits, which is what
            // Sum looks for.
            Write(".ci/install", Sum().Replace(File.ReadAllText(Path.Combine(folder, ".ci/install")), sum));
        }
        // The broken downloads come first: a cut-off archive and a login page. Whatever they leave
        // behind must not spoil the good download that follows.
        if (advice != "")
        {
            using var first = new Start(folder, WithoutSdk(network));
            Assert.Contains(advice, first.Complaint());
        }
        using (var start = new Start(folder, WithoutSdk("cp sdk.tar.gz $archive")))
        {
            Assert.Matches(@"\(230 MB\)", start.Says());
            Assert.Equal("old", Program(start.Folder()));
        }
        // With curl failing, this passes only if the SDK from the start before is used again.
        // Folder throws when no game is named, so calling it is the check.
        using (var later = new Start(folder, WithoutSdk("return 1")))
            later.Folder();
        // Part of the installed SDK is missing now. The next start has to notice that and fetch it
        // again, and the one after must manage without the network.
        Directory.Delete(Path.Combine(folder, ".build/dotnet/sdk"), true);
        using (var damaged = new Start(folder, WithoutSdk("cp sdk.tar.gz $archive")))
            damaged.Folder();
        using var mended = new Start(folder, WithoutSdk("return 1"));
        mended.Folder();
    }

    [Fact]
    public void An_older_SDK_hides_no_newer_one()
    {
        // The working SDK goes to .dotnet in the home folder, and an older one whose program fails
        // takes its place at the front of PATH.
        Directory.Move(Path.Combine(folder, "sdk"), Path.Combine(home, ".dotnet"));
        WriteSdk("sdk", "9.0.100", "exit 1");
        using var start = new Start(folder);
        Assert.Equal("old", Program(start.Folder()));
    }

    [Fact]
    public void A_folder_in_which_nothing_can_be_built_is_named()
    {
        // The copy lies beside the test's folder, inside home, so Dispose removes it as well.
        using var start = new Start(folder, "cp -r . ../han%20qi; cd ../han%20qi; . .ci/prepare; prepare game server");
        Assert.Contains("han%20qi. Rename it", start.Complaint());
    }

    [Fact]
    public void The_game_starts_through_a_link()
    {
        File.CreateSymbolicLink(Path.Combine(home, "banners"), Path.Combine(folder, "play"));
        // Here cd goes to HOME, where the link is. The script must follow the link to its real
        // folder, or it would look for the game's files beside the link.
        using var start = new Start(folder, "cd; ./banners server --data friends");
        Assert.Matches("Banners.Server.dll --content .*/data --data friends\n$", start.Report());
    }

    [Fact]
    public void Tests_are_counted_whatever_language_the_system_speaks()
    {
        string tests = Path.Combine(".build", "bin", "tests");
        Directory.CreateDirectory(Path.Combine(folder, ".build", "bin"));
        // The dotnet script passes test calls on to the real program, which needs tests that are
        // already built. The link lends it those of the repository.
        Directory.CreateSymbolicLink(Path.Combine(folder, tests), Path.Combine(Repository.Root, tests));
        using var start = new Start(folder, "export LC_ALL=zh_CN.UTF-8; . ./test Core.LanguageTests");
        // The output ends with a line break, so the last piece after splitting is empty and the
        // one before it is the last line.
        Assert.Matches("^[1-9][0-9]* passed, 0 failed$", start.Report().Split('\n')[^2]);
    }

    /// <summary>With the real SDK, for it is that which stumbles over the folder's name and what lies above it.</summary>
    [Fact]
    public void The_compiler_minds_nothing_but_the_game()
    {
        string[] settings = ["global.json", "Directory.Build.props", "Directory.Packages.props"];
        foreach (string file in (string[])[.. settings, ".ci/ahead.csproj"])
            Copy(file, "mine/");
        // MSBuild and the SDK look for such files in the folders above a project. Each of these
        // would break the build of mine if it were taken into account: an SDK version to insist
        // on, an unknown option and a target that fails.
        Write("global.json", """{ "sdk": { "version": "9.0.100" } }""");
        Write("Directory.Build.rsp", "-unknown");
        Write("Directory.Build.targets", """<Project><Target Name="Theirs" BeforeTargets="Build"><Error /></Target></Project>""");
        string user = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        // The packages already on this computer serve as the source called "here" below, so
        // protobuf-net can be restored from a local folder.
        string packages = Environment.GetEnvironmentVariable("NUGET_PACKAGES") ?? Path.Combine(user, ".nuget/packages");
        Write(
            "../nuget.config",
            """<configuration><packageSources><clear /><add key="company" value="https://127.0.0.1:9/index.json" /></packageSources></configuration>"""
        );
        Write(
            "../.nuget/NuGet/config/mine.config",
            $"""
            <configuration>
              <packageSources>
                <add key="here" value="{packages}" />
                <add key="dead" value="https://127.0.0.1:9/index.json" />
                <add key="plain" value="http://127.0.0.1:9/index.json" />
              </packageSources>
            </configuration>
            """
        );
        Write(
            "mine/src/game.csproj",
            """<Project Sdk="Microsoft.NET.Sdk"><ItemGroup><PackageReference Include="protobuf-net" /></ItemGroup></Project>"""
        );
        Write("mine/src/Code.cs", "public class Ours;");
        // The real dotnet is put ahead of the script on PATH. MSBuild reads environment variables
        // as properties, so VERSION, PLATFORM and MSBuildSDKsPath would upset the build if they
        // got through. The second compile must cope with an emptied project.assets.json.
        using var build = new Start(
            folder,
            $"""
            export PATH='{Path.GetDirectoryName(Environment.ProcessPath)}':$PATH NUGET_PACKAGES=~/packages
            export VERSION=old PLATFORM=arm MSBuildSDKsPath=/nowhere
            cp -r '{user}/.nuget/NuGet' ~/.nuget || true
            . .ci/prepare
            cd mine
            mkdir -p .build/ahead
            compile game src/game.csproj -c Release
            # as after a power failure
            : >.build/obj/game/project.assets.json
            compile game src/game.csproj -c Release && compile ahead .ci/ahead.csproj -t:CompileAhead && grep -c Ours .build/ahead/game.dll
            """
        );
        // grep counts the lines of the finished library that hold the class name Ours, so 1 means
        // that its code was really compiled. The && chain prints no number if a step before it
        // fails.
        Assert.Equal("1\n", build.Report());
    }

    [GeneratedRegex("[0-9a-f]{128}")]
    private static partial Regex Sum();

    /// <summary>Only what lies in the game's own folder is there.</summary>
    private static string WithoutSdk(string network) =>
        $$"""
            type() { return 1; }
            curl() { {{network}}; }
            . .ci/prepare
            exists() { [[ $1 = "$PWD"/* && -e $1 ]]; }
            prepare game server; echo "$game"; read -r
            """;

    /// <summary>
    /// The game has ended when this returns, but its folder is still there to be read, since
    /// clearing up is left to a later start.
    /// </summary>
    private string FolderOfNext()
    {
        using var start = new Start(folder);
        return start.Folder();
    }

    private static string Program(string game) => File.ReadAllText(Path.Combine(game, "Banners.Game.dll"));

    /// <summary>
    /// Paths are relative to the test's folder and may lead out of it with "../". Missing folders
    /// are created.
    /// </summary>
    private void Write(string file, string text)
    {
        string path = Path.Combine(folder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    private void Copy(string file, string target = "")
    {
        // Writing an empty file first creates the folders; the copy then has to be allowed to
        // overwrite it.
        Write(target + file, "");
        File.Copy(Path.Combine(Repository.Root, file), Path.Combine(folder, target + file), true);
    }

    private void WriteSdk(string place, string version, string? program = null)
    {
        Write($"{place}/sdk/{version}/dotnet.dll", "");
        Write($"{place}/shared/Microsoft.AspNetCore.App/{version}/LICENSE", "");
        Write($"{place}/dotnet", program ?? sdk);
        // The bits are rwxr-xr-x, or 755 in octal. Without the right to execute, the script
        // couldn't be run as dotnet.
        File.SetUnixFileMode(Path.Combine(folder, place, "dotnet"), (UnixFileMode)0b111_101_101);
    }

    /// <summary>Plays until it is disposed of.</summary>
    private sealed class Start : IDisposable
    {
        private readonly Process process;

        public Start(string root, string script = ". .ci/prepare; prepare game server; echo \"$game\"; read -r")
        {
            // One that waits in vain ends by itself, and the test reads that it has said nothing.
            var start = new ProcessStartInfo("timeout", ["2m", "bash", "-euc", script])
            {
                WorkingDirectory = root,
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            };
            // Some systems give it another name than bash does.
            start.Environment["OSTYPE"] = "linux";
            // Where the system's language isn't installed, bash would speak of that first.
            start.Environment["LC_ALL"] = "C";
            // Keeps the user's real .dotnet and .nuget folders out of the tests, as "~" now means
            // the folder above root.
            start.Environment["HOME"] = Path.GetDirectoryName(root);
            // The folder's own dotnet comes first, before one installed on the computer.
            start.Environment["PATH"] = $"{root}/sdk:{Environment.GetEnvironmentVariable("PATH")}";
            start.Environment.Remove("DOTNET_ROOT");
            process = Process.Start(start)!;
        }

        /// <summary>
        /// The script prints the folder when the game is ready, so this waits for the preparation.
        /// If the output ends without a line, the exception carries what the script complained of.
        /// </summary>
        public string Folder() => process.StandardOutput.ReadLine() ?? throw new IOException(Complaint());

        /// <summary>
        /// Returns when the output is closed. A script that has reached its final read would keep
        /// this waiting until timeout ends it.
        /// </summary>
        public string Report() => process.StandardOutput.ReadToEnd();

        /// <summary>
        /// Takes one message at a time, so a later Complaint gives just the lines that are left.
        /// </summary>
        public string? Says() => process.StandardError.ReadLine();

        public string Complaint() => process.StandardError.ReadToEnd();

        /// <summary>It reaches all programs of the terminal.</summary>
        public void PressControlC() => Process.Start("kill", ["-INT", "--", $"-{process.Id}"]).WaitForExit();

        public void Dispose()
        {
            // Ends the whole tree, with bash and what it has started. Waiting afterwards makes
            // sure that a following start finds timeout itself gone.
            process.Kill(true);
            process.WaitForExit();
            process.Dispose();
        }
    }
}
