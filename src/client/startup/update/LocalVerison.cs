namespace Banners.Client;

/// <summary>
/// Versions of the resources in use and of those fetched ahead. Neither is ever older than what is installed:
/// files of an older version, or laid over an older installation, are thrown away.
/// </summary>
public sealed class LocalVerison : SingletonScriptable<LocalVerison>
{
    private const string Main = "mainVersion",
        Sub = "subVersion",
        Macro = "macroVersion";
    private const string BackMain = "BackMainVersion",
        BackSub = "BackSubVersion",
        BackMacro = "BackMacroVersion";

    public int LocalMainVersion
    {
        get => LocalPrefs.GetInt(Main);
        set => LocalPrefs.SetInt(Main, value);
    }
    public int LocalSubVersion
    {
        get => LocalPrefs.GetInt(Sub);
        set => LocalPrefs.SetInt(Sub, value);
    }
    public int LocalMacroVersion
    {
        get => LocalPrefs.GetInt(Macro);
        set => LocalPrefs.SetInt(Macro, value);
    }
    public int BackMainVersion
    {
        get => LocalPrefs.GetInt(BackMain);
        set => LocalPrefs.SetInt(BackMain, value);
    }
    public int BackSubVersion
    {
        get => LocalPrefs.GetInt(BackSub);
        set => LocalPrefs.SetInt(BackSub, value);
    }
    public int BackMacroVersion
    {
        get => LocalPrefs.GetInt(BackMacro);
        set => LocalPrefs.SetInt(BackMacro, value);
    }

    /// <summary>All three numbers of the resources in use.</summary>
    public Version Local
    {
        get => new(LocalMainVersion, LocalSubVersion, LocalMacroVersion);
        set => (LocalMainVersion, LocalSubVersion, LocalMacroVersion) = (value.mainVersion, value.subVersion, value.macroVersion);
    }

    /// <summary>All three numbers of the resources fetched ahead.</summary>
    public Version Back
    {
        get => new(BackMainVersion, BackSubVersion, BackMacroVersion);
        set => (BackMainVersion, BackSubVersion, BackMacroVersion) = (value.mainVersion, value.subVersion, value.macroVersion);
    }

    /// <summary>As installed.</summary>
    public Version current { get; private set; } = new(0, 0, 0);

    public void DelLocalVersion()
    {
        foreach (string key in (string[])[Main, Sub, Macro, BackMain, BackSub, BackMacro])
            LocalPrefs.DeleteKey(key);
    }

    protected override void AfterCreate()
    {
        current = ResourceManager.instance.installVersion;
        bool isNewer = current.isGreaterThan(Local);
        if (isNewer)
            SysDelegate.ReportInstall?.Invoke();
        if (isNewer || (Local.isGreaterThan(current) && !Fits(PathManager.instance.DownloadPath)))
        {
            Local = current;
            LocalPrefs.SetBool(DownloadManager.HasDownloadResource, false);
            LocalPrefs.SetString(DownloadManager.DownloadResource, "");
            LocalPrefs.SaveToDisk();
            DownloadManager.DeleteDownloadFile();
        }
        if (Back.isGreaterThan(Local) && !Fits(PathManager.instance.DownloadBackPath))
            DownloadManager.DeleteBackFile();
        if (!Local.isGreaterThan(Back))
            return;
        Back = Local;
        LocalPrefs.SaveToDisk();
        DownloadManager.DeleteBackFile();
    }

    /// <summary>After an update of the game, what was laid over it before is older than its own files.</summary>
    private static bool Fits(string folder) =>
        MyStrHelper.Text(MyStrHelper.ReadBytes(Path.Combine(folder, Unpacking.Below))) == InstalledData.Installation;

    /// <summary>Before anything is read: downloads older than a new installation would hide its files.</summary>
    public static void DropOutdatedDownloads()
    {
        var local = new Version(LocalPrefs.GetInt(Main), LocalPrefs.GetInt(Sub), LocalPrefs.GetInt(Macro));
        if (!ResourceManager.instance.installVersion.isGreaterThan(local) && Fits(PathManager.instance.DownloadPath))
            return;
        DownloadManager.DeleteFiles(PathManager.instance.DownloadPath);
        ResourceManager.instance.Refresh();
    }
}
