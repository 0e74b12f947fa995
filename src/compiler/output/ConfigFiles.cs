/*
 * Reads the files of the config folder into memory, tests those that are JSON, and later writes
 * the texts out unchanged. Read must come before Write, which only knows what Read has stored, and
 * before Deployment is used. CheckJson tests what holds for any JSON file and passes config.json
 * on to CheckMain for the settings that must be there.
 */
using System.Text.Json;
using Banners.Messages;

namespace Banners.Compiler.Output;

/// <summary>Checks the settings and copies them as they stand.</summary>
public sealed class ConfigFiles(string root, Faults faults)
{
    public const string Folder = "config";
    private const string Main = "config.json";

    /// <summary>The client reads these without a default.</summary>
    private static readonly (string Key, JsonValueKind[] Kinds)[] Required =
    [
        ("LoginURL", [JsonValueKind.String]),
        ("zoneTag", [JsonValueKind.String]),
        ("chatChannel", [JsonValueKind.String]),
        ("mainWindow", [JsonValueKind.String]),
        ("defaultLanguage", [JsonValueKind.String]),
        ("mainBrgAudit", [JsonValueKind.String]),
        ("pveBrgAudit", [JsonValueKind.String]),
        ("wujiangDeatilBrgAudit", [JsonValueKind.String]),
        ("useNewWWW", [JsonValueKind.True, JsonValueKind.False]),
        ("mainWindowBefore3d", [JsonValueKind.True, JsonValueKind.False]),
        ("timeout", [JsonValueKind.Number]),
        ("PreCacheBossCnt", [JsonValueKind.Number]),
        ("PreCacheCnt", [JsonValueKind.Number]),
        ("minClearMemSize", [JsonValueKind.Number]),
        ("battleMusicVolume", [JsonValueKind.Number]),
        ("maxGraphicLevel", [JsonValueKind.Number]),
        ("waitSec", [JsonValueKind.Number]),
        ("countSec", [JsonValueKind.Number]),
        ("targetFPS", [JsonValueKind.Number]),
        ("MainVersion", [JsonValueKind.Number]),
        ("SubVersion", [JsonValueKind.Number]),
        ("MacroVersion", [JsonValueKind.Number]),
    ];

    /// <summary>
    /// From file name to full text; filled by Read and written out by Write.
    /// </summary>
    private readonly SortedDictionary<string, string> _files = new(StringComparer.Ordinal);

    /// <summary>Null when the words that client and server share cannot be read.</summary>
    public Deployment? Deployment { get; private set; }

    public void Read()
    {
        string folder = Path.Combine(root, Folder);
        // Listing a folder that doesn't exist would throw. A new, empty one leads instead to the
        // faults for missing files below.
        if (!Directory.Exists(folder))
            Directory.CreateDirectory(folder);
        foreach (string path in Directory.GetFiles(folder))
        {
            string name = Path.GetFileName(path),
                text = File.ReadAllText(path);
            // Stored before the test, so a file with faults is kept too and isn't also reported as
            // missing.
            _files[name] = text;
            if (name.EndsWith(".json"))
                CheckJson(name, text);
        }
        foreach (string needed in (string[])[Main, Deployment.FileName])
            if (!_files.ContainsKey(needed))
                faults.Add($"{Folder}/{needed}", 1, "", "this file is missing");
    }

    /// <summary>
    /// Takes the texts from memory, so a change on disk after Read has no effect.
    /// </summary>
    public void Write(Installation installation, string folder)
    {
        foreach (var (name, text) in _files)
            installation.Write($"{folder}/{name}", text);
    }

    private void CheckJson(string name, string text)
    {
        string file = $"{Folder}/{name}";
        try
        {
            using var json = JsonDocument.Parse(text);
            // Compares without regard to case, so "timeout" and "Timeout" clash. The parser itself
            // accepts doubled members, which is why they are looked for here.
            var seen = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
            foreach (var member in json.RootElement.EnumerateObject())
                if (!seen.Add(member.Name))
                    faults.Add(
                        file,
                        LineOf(text, member.Name),
                        member.Name,
                        "stands twice; the game takes no notice of capitals"
                    );
            if (name == Main)
                CheckMain(file, text, json.RootElement);
            // Parsed inside the try, so a JsonException from here becomes a fault as well, and
            // Deployment stays null.
            if (name == Deployment.FileName)
                Deployment = Deployment.Parse(text);
        }
        catch (JsonException e)
        {
            faults.Add(file, (int)(e.LineNumber ?? 0) + 1, $"{e.BytePositionInLine + 1}", e.Message);
        }
    }

    private void CheckMain(string file, string text, JsonElement settings)
    {
        // A setting is either missing or of the wrong kind, never both. JSON has separate kinds
        // for true and false, so switches list two; the message names only the first.
        foreach (var (key, kinds) in Required)
            if (!settings.TryGetProperty(key, out var value))
                faults.Add(file, 1, key, "this setting is missing");
            else if (!kinds.Contains(value.ValueKind))
                faults.Add(file, LineOf(text, key), key, $"{value} is not of the kind {kinds[0]}");
        // Besides the languages that TableWriter knows, "system" is allowed. A missing setting is
        // passed over, as the loop above has reported it.
        if (
            settings.TryGetProperty("defaultLanguage", out var language)
            && !TableWriter.Languages.Append("system").Contains(language.ToString())
        )
            faults.Add(file, LineOf(text, "defaultLanguage"), "defaultLanguage", $"there are no texts in \"{language}\"");
    }

    private static int LineOf(string text, string key) =>
        text[..Math.Max(0, text.LastIndexOf($"\"{key}\"", StringComparison.Ordinal))].Count(c => c == '\n') + 1;
}
