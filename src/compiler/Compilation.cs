/*
 * Turns a content directory into the installed data. Run takes its turn on the target, compares a
 * stamp of all inputs with the installed one, and only on a difference reads the content and puts
 * it through every check. The checks share one Faults, and writing starts only when that is still
 * empty. Build hashes code and windows; its result is installed as a mark and also opens the text
 * that Stamp hashes.
 */
using System.Security.Cryptography;
using System.Text;
using Banners.Compiler.Checks;
using Banners.Compiler.Output;
using Banners.Compiler.Sound;
using Banners.Compiler.Units;
using Banners.Messages;

namespace Banners.Compiler;

/// <summary>One run: reads the content, checks it, and writes the installed data directory when nothing is wrong.</summary>
public sealed class Compilation(string root, string target)
{
    private const string Installed = "LocalResource.bundle",
        Assets = "Resources";

    public Faults Faults { get; } = new();

    /// <summary>False when the directory already holds what this source gives.</summary>
    public bool Run()
    {
        // Held until Run returns, so that comparing the stamp and writing fall into the same turn.
        using var turn = Installation.WaitForTurn(target);
        string build = Build(),
            stamp = Stamp(build);
        if (Installation.IsMadeFrom(target, stamp))
            return false;

        var content = Content.Read(root, Faults);
        // No check stops the run, so one run collects the faults of all of them.
        new CellChecks(content, Faults).Run();
        new GameChecks(content, Faults).Run();
        new ServerChecks(content, Faults).Run();
        new TextChecks(content, Faults).Run();
        new LookChecks(content, Faults).Run();
        var battle = new BattleFiles(content, Faults);
        var config = new ConfigFiles(root, Faults);
        config.Read();
        var names = AssetNames.Collect(content);
        var made = AssetFiles.Find(root, Faults);
        var sounds = new SoundFolder(root, Faults);
        sounds.Read();
        names.Check([.. made.Keys, .. sounds.Names], Faults);
        // True here does not mean success: the caller has to look at Faults. The installation is
        // opened only below, so nothing has been written yet.
        if (Faults.Count > 0 || config.Deployment == null)
            return true;

        battle.Skills.TellWhatInterrupts(content);
        using var installation = new Installation(target);
        byte[] key = TableFile.Key(config.Deployment.TablePassPhrase);
        var (client, server) = new TableWriter(content).Write();
        // Goes to the server alone; name and table are added together to keep both lists in step.
        server.fileNames.Add(SkillBook.Growth);
        server.files.Add(battle.Skills.GrowthTable());
        installation.Write($"{Installed}/ResTable/resRoot.res", client, key);
        installation.Write("server/resRoot.res", server, key);
        battle.Write(installation, $"{Installed}/ResTable", key);
        foreach (string language in TableWriter.Languages)
            installation.Write($"{Installed}/Languages/{language}.txt", content.Texts.Write(language));
        config.Write(installation, $"{Installed}/config");
        installation.Write($"{Installed}/{BuildMark.File}", build);
        foreach (var (_, file) in made)
            installation.Write($"{Assets}/{file}", File.ReadAllBytes(Path.Combine(root, file)));
        sounds.Write(installation, Assets);
        installation.Write("assets.txt", names.List());
        // Comes after all writing, since this stamp is what lets a later run skip the work.
        installation.Finish(stamp);
        return true;
    }

    /// <summary>
    /// The same for all who have the same client code, windows and pictures, whatever they do to tables, texts and settings.
    /// </summary>
    private string Build()
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        string sources = Path.Combine(root, "..", "src");
        foreach (
            var (folder, pattern) in (ReadOnlySpan<(string, string)>)
                [(Path.Combine(sources, "client"), "*.cs"), (Path.Combine(sources, "messages"), "*.cs"), (root, "*.xml")]
        )
        {
            if (!Directory.Exists(folder))
                continue;
            // Sorted by ordinal, because the hash depends on the order and the file system
            // promises none.
            foreach (
                string file in Directory
                    .EnumerateFiles(folder, pattern, SearchOption.AllDirectories)
                    .Order(StringComparer.Ordinal)
            )
            {
                // The relative path makes a renamed or moved file count as a change, while the
                // place of the whole checkout does not matter.
                hash.AppendData(Encoding.UTF8.GetBytes(Path.GetRelativePath(folder, file)));
                hash.AppendData(File.ReadAllBytes(file));
            }
        }
        return Convert.ToHexString(hash.GetHashAndReset());
    }

    /// <summary>Changes whenever a source file or the compiler itself does.</summary>
    private string Stamp(string build)
    {
        var text = new StringBuilder(build);
        // These ids stand for the compiler and the messages library, whose changes can alter the
        // output while the content stays the same.
        text.AppendLine($"{typeof(Compilation).Module.ModuleVersionId} {typeof(ResRoot).Module.ModuleVersionId}");
        foreach (
            var file in new DirectoryInfo(root)
                .EnumerateFiles("*", SearchOption.AllDirectories)
                .OrderBy(f => f.FullName, StringComparer.Ordinal)
        )
            text.AppendLine($"{Path.GetRelativePath(root, file.FullName)} {file.Length} {file.LastWriteTimeUtc.Ticks}");
        // Content files enter by path, length and time of writing, not by their bytes: merely
        // saving one again leads to a new run.
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString())));
    }
}
