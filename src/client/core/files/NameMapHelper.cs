using Banners.Engine;

namespace Banners.Client;

/// <summary>Other names for screens and their events, without regard to capitals.</summary>
public sealed class NameMapHelper : SingletonScriptable<NameMapHelper>
{
    private readonly Dictionary<string, string> config = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, string> revertConfig = new(StringComparer.OrdinalIgnoreCase);

    protected override void AfterCreate()
    {
        foreach (var (name, mapped) in ResourceManager.instance.LoadConfigJson("nameMap.json"))
            if (config.TryAdd(name, mapped.ToString()))
                revertConfig.TryAdd(mapped.ToString(), name);
            else
                Log.Warning(name);
    }

    /// <summary>The mapped name, or the name itself.</summary>
    public string loadValue(string oriName) => config.GetValueOrDefault(oriName, oriName);

    /// <summary>The name behind a mapped one, or the name itself.</summary>
    public string checkOriName(string newName) => revertConfig.GetValueOrDefault(newName, newName);
}
