/*
 * Holds the JSON settings in one dictionary and hands them out as typed values. The constructor is
 * private, so an instance comes only from Parse, which refuses a file without the required
 * settings; reads of those can then do without a default. Each typed getter ends in Get, which
 * checks the JSON kind before it converts. Set writes to the same dictionary, so later reads see
 * the new value, but nothing here writes it to the file.
 */
using System.Numerics;
using System.Text.Json;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>The settings of "config.json". Without a default a setting must be there.</summary>
public sealed class Configuration
{
    public const string FileName = "config.json";

    // Read without a default wherever the game starts.
    private static readonly string[] RequiredTexts = ["LoginURL", "zoneTag"],
        RequiredFlags = ["useNewWWW"],
        RequiredNumbers =

        [
            "timeout",
            "PreCacheBossCnt",
            "PreCacheCnt",
            "minClearMemSize",
            "battleMusicVolume",
            "maxGraphicLevel",
            "waitSec",
            "countSec",
            "targetFPS",
        ];

    private readonly Dictionary<string, JsonElement> values;

    private Configuration(Dictionary<string, JsonElement> values) => this.values = values;

    /// <exception cref="InvalidDataException">Settings are missing or of the wrong kind; the message names all of them.</exception>
    public static Configuration Parse(byte[] json)
    {
        // A null result becomes an empty dictionary, so the check below names every required
        // setting as missing.
        var read = new Configuration(Utils.FromJson<Dictionary<string, JsonElement>>(MyStrHelper.Text(json)) ?? []);
        var wrong = RequiredTexts
            .Where(k => !read.Is(k, JsonValueKind.String))
            .Concat(RequiredNumbers.Where(k => !read.Is(k, JsonValueKind.Number)))
            .Concat(RequiredFlags.Where(k => !read.Is(k, JsonValueKind.True, JsonValueKind.False)))
            .ToList();
        if (wrong.Count > 0)
            throw new InvalidDataException($"These settings are missing or of the wrong kind: {string.Join(", ", wrong)}.");
        // Comes after the check of kinds, so Int finds a number here and needs no default. Int
        // cuts fractions: 0.5 becomes 0 and is refused.
        if (read.Int("timeout") <= 0)
            throw new InvalidDataException("The setting timeout must be above 0.");
        return read;
    }

    /// <summary>Takes the place of what the file says while the game runs.</summary>
    public void Set(string key, object value) => values[key] = JsonSerializer.SerializeToElement(value);

    public string Text(string key, string? byDefault = null) => Get(key, byDefault, e => e.GetString()!, JsonValueKind.String);

    public double Number(string key, double? byDefault = null) =>
        Get<double>(key, byDefault, e => e.GetDouble(), JsonValueKind.Number);

    /// <summary>
    /// The cast cuts toward zero, so 2.9 gives 2. A null default stays null on its way to Get,
    /// which then throws for a missing setting.
    /// </summary>
    public int Int(string key, int? byDefault = null) => (int)Number(key, byDefault);

    public bool Flag(string key, bool? byDefault = null) =>
        Get<bool>(key, byDefault, e => e.GetBoolean(), JsonValueKind.True, JsonValueKind.False);

    /// <summary>A flag, a whole number or a text, as the default is.</summary>
    public T Value<T>(string key, T byDefault) =>
        (T)
            (object)(
                byDefault switch
                {
                    bool flag => (object)Flag(key, flag),
                    int number => Int(key, number),
                    string text => Text(key, text),
                    _ => throw new NotSupportedException($"No setting is a {typeof(T).Name}."),
                }
            );

    /// <summary>A text of three numbers with commas between them.</summary>
    public Vector3 Vector(string key, string byDefault = "0,0,0")
    {
        string text = Text(key, byDefault);
        string[] parts = text.Split(',');
        // Parts after the third are ignored: "1,2,3,4" gives (1, 2, 3).
        if (parts.Length >= 3)
            return new(Utils.TryParse(parts[0], 0f), Utils.TryParse(parts[1], 0f), Utils.TryParse(parts[2], 0f));
        Log.Error($"{FileName}: {key} needs three numbers, not \"{text}\"");
        return Vector3.Zero;
    }

    /// <summary>
    /// JSON has separate kinds for true and false, hence the list. An explicit null in the file
    /// fails here although its key is present.
    /// </summary>
    private bool Is(string key, params JsonValueKind[] kinds) =>
        values.TryGetValue(key, out var value) && kinds.Contains(value.ValueKind);

    /// <summary>
    /// The default is an object so that one null test serves texts and numbers alike. The cast at
    /// the end unboxes, so the default must already have exactly the type T.
    /// </summary>
    private T Get<T>(string key, object? byDefault, Func<JsonElement, T> read, params JsonValueKind[] kinds)
    {
        if (Is(key, kinds))
            return read(values[key]);
        if (byDefault == null)
            throw new InvalidDataException($"{FileName}: the setting {key} is missing or of the wrong kind.");
        // An absent setting with a default is normal and stays silent.
        if (values.ContainsKey(key))
            Log.Warning($"{FileName}: the setting {key} is of the wrong kind, {byDefault} is used");
        return (T)byDefault;
    }
}
