using System.Text.Json;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Windows and cells that take the place of others while the store reviews the game.</summary>
public sealed class AuditMapHelper : SingletonScriptable<AuditMapHelper>
{
    private readonly Dictionary<string, string> config = new(StringComparer.OrdinalIgnoreCase);

    public string LoadValue(string name) =>
        SysDelegate.showAuditWindow?.Invoke() == true ? config.GetValueOrDefault(name, name) : name;

    protected override void AfterCreate()
    {
        foreach (var (name, value) in NamedValues.Read("auditMap.json"))
            if (value.ValueKind == JsonValueKind.Null || !config.TryAdd(name, value.ToString()))
                Log.Error(name);
    }
}

/// <summary>Switches and numbers by name.</summary>
public sealed class VelkTrackHelper : SingletonScriptable<VelkTrackHelper>
{
    private readonly Dictionary<string, bool> config = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, int> intConfig = new(StringComparer.OrdinalIgnoreCase);

    protected override void AfterCreate()
    {
        foreach (var (name, value) in NamedValues.Read("trackConfig.json"))
        {
            bool added = value.ValueKind is JsonValueKind.True or JsonValueKind.False
                ? config.TryAdd(name, value.GetBoolean())
                : value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out int number) && intConfig.TryAdd(name, number);
            if (!added)
                Log.Info(name);
        }
    }
}

internal static class NamedValues
{
    /// <summary>The game does without a file that is missing or damaged.</summary>
    public static Dictionary<string, JsonElement> Read(string fileName)
    {
        try
        {
            return ResourceManager.instance.LoadConfigJson(fileName);
        }
        catch (InvalidDataException e)
        {
            Log.Error(e.Message);
            return [];
        }
    }
}
