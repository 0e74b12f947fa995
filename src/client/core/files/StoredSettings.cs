using System.Globalization;
using System.Text.Json;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// The few values that a player's client keeps, in one file. A change is written within a moment and at the latest
/// when the game ends; a crash while writing leaves the file as it was.
/// </summary>
public sealed class StoredSettings
{
    private const int WriteAfterMs = 300;
    private static StoredSettings? current,
        general;

    private readonly string path;
    private readonly Dictionary<string, string> values;
    private readonly Timer writer;

    // Keys changed since the last writing: another start of the game may have changed others in the same file.
    private readonly HashSet<string> changed = [];
    private bool willWrite;

    private StoredSettings(string path)
    {
        this.path = path;
        values = Read(path);
        writer = new(_ => Save());
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Save();
    }

    /// <summary>Those that belong to the server.</summary>
    public static StoredSettings Current => In(GameFolders.AtServer, ref current);

    /// <summary>Those that hold on every server.</summary>
    public static StoredSettings General => GameFolders.Host == null ? Current : In(GameFolders.Player, ref general);

    private static StoredSettings In(string folder, ref StoredSettings? open)
    {
        string path = Path.Combine(folder, "settings.json");
        if (open?.path == path)
            return open;
        open?.Save();
        return open = new(path);
    }

    public bool Has(string key)
    {
        lock (values)
            return values.ContainsKey(key);
    }

    public string GetText(string key)
    {
        lock (values)
            return values.GetValueOrDefault(key, "");
    }

    public int GetInt(string key) => Utils.TryParse(GetText(key), 0);

    public float GetFloat(string key) => Utils.TryParse(GetText(key), 0f);

    public void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Set(string key, float value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Set(string key, string value)
    {
        lock (values)
        {
            if (values.TryGetValue(key, out string? old) && old == value)
                return;
            values[key] = value;
            Changed(key);
        }
    }

    public void Delete(string key)
    {
        lock (values)
            if (values.Remove(key))
                Changed(key);
    }

    public void Save()
    {
        // One writer at a time. Whoever reads or sets a value meanwhile doesn't wait for the disk.
        lock (writer)
        {
            Dictionary<string, string?> news;
            lock (values)
            {
                willWrite = false;
                news = changed.ToDictionary(key => key, key => values.GetValueOrDefault(key));
                changed.Clear();
            }
            if (news.Count == 0)
                return;
            try
            {
                var all = Read(path);
                foreach (var (key, value) in news)
                    if (value != null)
                        all[key] = value;
                    else
                        all.Remove(key);
                Utils.WriteJson(all, path);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Error($"The settings in {path} cannot be saved", e);
                lock (values)
                    changed.UnionWith(news.Keys);
            }
        }
    }

    /// <summary>Forgets what is in memory: the next question reads the file again.</summary>
    public static void Reopen() => current = general = null;

    private void Changed(string key)
    {
        changed.Add(key);
        if (!willWrite)
            writer.Change(WriteAfterMs, Timeout.Infinite);
        willWrite = true;
    }

    private static Dictionary<string, string> Read(string path)
    {
        try
        {
            return File.Exists(path) ? Utils.LoadJson<Dictionary<string, string>>(path) ?? [] : [];
        }
        catch (JsonException e)
        {
            // Kept beside the new one: it may still tell somebody what was in it.
            File.Move(path, path + ".damaged", overwrite: true);
            Log.Error($"{path} is damaged, all settings start anew: {e.Message}");
            return [];
        }
    }
}
