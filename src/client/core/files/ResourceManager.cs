using System.Collections;
using System.Text.Json;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Reads the files of the game, each from the download folder when an update has brought it, else as installed.</summary>
public sealed class ResourceManager : SingletonBehaviour<ResourceManager>
{
    private readonly HashSet<string> files = [];
    private readonly HashSet<string> isLoadingCache = [];
    private readonly BundleCache cache = new();
    private Configuration? configDict;

    private static PathManager Paths => PathManager.instance;

    protected override void Wake()
    {
        base.Wake();
        Refresh();
    }

    /// <summary>Looks again which files have been downloaded.</summary>
    public void Refresh()
    {
        files.Clear();
        if (!Directory.Exists(Paths.DownloadPath))
            return;
        foreach (string path in Directory.EnumerateFiles(Paths.DownloadPath, "*", SearchOption.AllDirectories))
        {
            string name = Path.GetFileName(path);
            if (!name.EndsWith(".meta") && !name.EndsWith(".DS_Store") && !name.StartsWith("._"))
                files.Add(path.Replace('\\', '/'));
        }
    }

    /// <summary>Whether the path was among the downloaded files when they were last looked at.</summary>
    public bool FileExist(string path) => files.Contains(path);

    /// <summary>The installed file is the one to read.</summary>
    public bool FromLocal(string fileName, ResourceType type) => !FileExist(Paths.Downloaded(type, fileName));

    /// <summary>The text of a configuration file; empty when there is none.</summary>
    public string LoadConfig(string fileName) => Read(fileName, ResourceType.Resource_Config, MyStrHelper.Text);

    /// <summary>The main settings, read once: those of an update count from the next start on.</summary>
    /// <exception cref="InvalidDataException">The file is missing or damaged; the message names it.</exception>
    public Configuration LoadConfig() =>
        configDict ??= Read(Configuration.FileName, ResourceType.Resource_Config, Configuration.Parse);

    /// <summary>A configuration file of names and values, read each time.</summary>
    /// <exception cref="InvalidDataException">The file is missing or damaged; the message names it.</exception>
    public Dictionary<string, JsonElement> LoadConfigJson(string fileName) =>
        Read(
            fileName,
            ResourceType.Resource_Config,
            bytes => Utils.FromJson<Dictionary<string, JsonElement>>(MyStrHelper.Text(bytes)) ?? []
        );

    public string LoadNotice() =>
        LoadConfig(Languages.Twin("notice") + ".txt") is { Length: > 0 } twin ? twin : LoadConfig("notice.txt");

    /// <summary>The version that came with the installation, whatever has been downloaded since.</summary>
    public Version installVersion
    {
        get
        {
            var settings = InstalledData.Read(Configuration.FileName, ResourceType.Resource_Config, Configuration.Parse);
            return new(settings.Int("MainVersion"), settings.Int("SubVersion"), settings.Int("MacroVersion"));
        }
    }

    public bool LanguageExist(string language)
    {
        string fileName = language + PathManager.LanguageSuffix;
        return !FromLocal(fileName, ResourceType.Resource_Language)
            || AndroidFileReader.FileExist(Paths.Installed(ResourceType.Resource_Language, fileName));
    }

    /// <summary>Empty when there is no such language.</summary>
    /// <exception cref="InvalidDataException">The file is damaged; the message names it.</exception>
    public byte[] LoadLanguage(string language) =>
        Read(
            language + PathManager.LanguageSuffix,
            ResourceType.Resource_Language,
            bytes =>
            {
                Texts.Read(MyStrHelper.Text(bytes));
                return bytes;
            }
        );

    public byte[] LoadCode() => Read(PathManager.codeFile, ResourceType.Resource_Code, bytes => bytes);

    /// <summary>Null when nobody has recorded any.</summary>
    public LightmapInfos? LoadLightmapInfos() =>
        LoadRecord<LightmapInfos>(PathManager.LightmapFile, ResourceType.Resource_Lightmap, false);

    /// <summary>Null when there is no such file.</summary>
    /// <exception cref="InvalidDataException">The file is damaged; the message names it.</exception>
    public T? LoadResTable<T>(string tblName, bool decode)
        where T : class => LoadRecord<T>(tblName + PathManager.TableSuffix, ResourceType.Resource_ResTable, decode);

    public void GarbageCollect(bool force) => cache.GarbageCollect(force);

    /// <summary>Hands a downloaded bundle on, or nothing when there is none of that name.</summary>
    public void LoadBundle(string name, Action<AssetBundle?> onLoaded)
    {
        if (name == "")
            onLoaded(null);
        else
            Start(DoLoadBundle(name, onLoaded));
    }

    private IEnumerator DoLoadBundle(string name, Action<AssetBundle?> onLoaded)
    {
        while (isLoadingCache.Contains(name))
            yield return null;
        if (cache.FindBundle(name) is { } known)
        {
            cache.UpdateBundle(name);
            onLoaded(known);
            yield break;
        }
        string path = Paths.Downloaded(ResourceType.Resource_Bundle, name + PathManager.BundleSuffix);
        if (!FileExist(path))
        {
            onLoaded(null);
            yield break;
        }
        isLoadingCache.Add(name);
        var loading = Task.Run(() => AssetBundle.Load(path));
        while (!loading.IsCompleted)
            yield return null;
        isLoadingCache.Remove(name);
        if (loading.IsCompletedSuccessfully)
            cache.AddCache(name, loading.Result);
        else
            Log.Error($"bundle {path}", loading.Exception!.GetBaseException());
        onLoaded(loading.IsCompletedSuccessfully ? loading.Result : null);
    }

    private T? LoadRecord<T>(string fileName, ResourceType type, bool decode)
        where T : class =>
        Choose(
            fileName,
            type,
            path => MyPBFileHelper.ReadPbFile<T>(path, decode),
            path => MyPBFileHelper.ReadAssetPbFile<T>(path, decode)
        );

    private T Read<T>(string fileName, ResourceType type, Func<byte[], T> parse) =>
        Choose(
            fileName,
            type,
            path => WholeFile.Parse(path, MyStrHelper.ReadBytes(path), parse),
            _ => InstalledData.Read(fileName, type, parse)
        );

    // A download that cannot be used must not keep the game from starting: the next update could never replace it.
    private T Choose<T>(string fileName, ResourceType type, Func<string, T> downloaded, Func<string, T> installed)
    {
        if (!FromLocal(fileName, type))
            try
            {
                return downloaded(Paths.Downloaded(type, fileName));
            }
            catch (Exception e) when (e is InvalidDataException or IOException)
            {
                Log.Error($"{e.Message} The installed file is used.");
            }
        return installed(Paths.Installed(type, fileName));
    }
}
