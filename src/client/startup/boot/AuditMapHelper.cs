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
        try
        {
            foreach (var (name, value) in ResourceManager.instance.LoadConfigJson("auditMap.json"))
                if (value.ValueKind == JsonValueKind.Null || !config.TryAdd(name, value.ToString()))
                    Log.Error(name);
        }
        // The game does without a file that is missing or damaged.
        catch (InvalidDataException e)
        {
            Log.Error(e.Message);
        }
    }
}
