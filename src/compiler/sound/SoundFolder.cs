/*
 * Keeps the game's sound files in step with their descriptions. Read must run first: it gathers a
 * score and a stamp for each description, and Write then renders them in parallel, taking over the
 * old sound where the stamp is unchanged.
 */
using System.Security.Cryptography;
using Banners.Compiler.Output;
using Banners.Compiler.Tables;

namespace Banners.Compiler.Sound;

/// <summary>Reads all descriptions of sounds and plays those into files that have changed since the last run.</summary>
public sealed class SoundFolder(string root, Faults faults)
{
    private const string Folder = "sounds";
    private readonly List<(Score Score, string Stamp)> _scores = [];

    public IEnumerable<string> Names => _scores.Select(s => s.Score.Name);

    public void Read()
    {
        foreach (string file in Areas.Files(root, Folder, "*.txt").Concat(GeneralFile.Files(root, "*.txt")))
        {
            string path = Path.Combine(root, file);
            var score = new ScoreReader(file, faults).Read(path);
            string description = Convert.ToHexString(MD5.HashData(File.ReadAllBytes(path)));
            // The stamp joins the identity of the compiler's module with a hash of the
            // description, so a change to either has the sound rendered again.
            _scores.Add((score, $"{typeof(Score).Module.ModuleVersionId} {description}"));
        }
    }

    /// <param name="assets">Folder of the installed directory that holds "sounds".</param>
    public void Write(Installation installation, string assets) =>
        Parallel.ForEach(
            _scores.OrderByDescending(s => s.Score.Tones.Count),
            sound =>
            {
                string file = $"{assets}/{Folder}/{sound.Score.Name}.wav",
                    stampFile = $"stamps/{sound.Score.Name}";
                bool same = installation.Old(stampFile) is { } stamp && System.Text.Encoding.UTF8.GetString(stamp) == sound.Stamp;
                // Even with an equal stamp the old sound may be missing; then it is rendered after
                // all.
                installation.Write(file, (same ? installation.Old(file) : null) ?? Mixer.Render(sound.Score));
                installation.Write(stampFile, sound.Stamp);
            }
        );
}
