namespace Banners.Client;

public enum ResourceType
{
    Resource_General,
    Resource_Bundle,
    Resource_Language,
    Resource_ResTable,
    Resource_Code,
    Resource_Config,
    Resource_Lightmap,
}

/// <summary>
/// Every file that the game reads may lie in two places: installed, and downloaded by an update. The downloaded one wins.
/// Paths have "/" between their parts on every system.
/// </summary>
public sealed class PathManager : SingletonScriptable<PathManager>
{
    public const string codeFile = "code.txt";
    public const string DependencyFile = "dependency.txt";
    public const string LanguageSuffix = ".txt";
    public const string BundleSuffix = ".bundle";
    public const string TableSuffix = ".res";
    public const string LightmapSuffix = ".lm";
    public const string LightmapFile = "lmInfo" + LightmapSuffix;

    /// <summary>The updates of one server are none for another.</summary>
    public string root => GameFolders.AtServer.Replace('\\', '/').TrimEnd('/');

    /// <summary>Files in use that an update has brought.</summary>
    public string DownloadPath => root + "/art";

    /// <summary>Files of the next update, fetched ahead.</summary>
    public string DownloadBackPath => root + "/back";

    /// <summary>Below the installed data.</summary>
    public string LocalResourcePath => "LocalResource.bundle";

    /// <summary>Folder of a kind of file, with "/" at both ends.</summary>
    public string SubDir(ResourceType type) =>
        type switch
        {
            ResourceType.Resource_Bundle => "/Bundles/",
            ResourceType.Resource_Language => "/Languages/",
            ResourceType.Resource_ResTable => "/ResTable/",
            ResourceType.Resource_Code => "/code/",
            ResourceType.Resource_Config or ResourceType.Resource_Lightmap => "/config/",
            _ => "/",
        };

    public string Downloaded(ResourceType type, string fileName) => DownloadPath + SubDir(type) + fileName;

    public string Installed(ResourceType type, string fileName) => LocalResourcePath + SubDir(type) + fileName;
}
