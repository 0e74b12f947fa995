using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// Finds classes by their name, as files and windows write it. Code that an update may bring is never run: it only
/// tells the start screen to ask for a restart.
/// </summary>
public sealed class CodeHelper : SingletonBehaviour<CodeHelper>
{
    private readonly Dictionary<string, Type> types = [];

    protected override void Wake()
    {
        base.Wake();
        new SceneObject("ResourceManager").Add<ResourceManager>();
        LocalVerison.DropOutdatedDownloads();
    }

    /// <summary>Null when there is no such class; letters may be large or small.</summary>
    public Type? GetType(string name)
    {
        if (types.TryGetValue(name, out var known))
            return known;
        string fullName = $"{nameof(Banners)}.{nameof(Client)}.{name}";
        var found =
            typeof(CodeHelper).Assembly.GetType(fullName)
            ?? typeof(CodeHelper).Assembly.GetType(fullName, throwOnError: false, ignoreCase: true);
        if (found != null)
            types[name] = found;
        return found;
    }

    public void Refresh() => types.Clear();
}
