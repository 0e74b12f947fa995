using System.Collections;
using Banners.Engine;

namespace Banners.Client;

// Fetching packs, and the two directories that they are unpacked into.
public sealed partial class DownloadManager
{
    /// <summary>What follows the last slash.</summary>
    public static string CheckFileName(string path) => path[(path.LastIndexOf('/') + 1)..];

    /// <param name="onFinished">Gets the whole file. A broken connection asks the player to try again until it comes.</param>
    /// <param name="onError">The address is none that the game talks to: trying again would not help.</param>
    public void DownLoadFile(string url, Action<byte[]> onFinished, Action<string> onError, Action<float>? progress) =>
        Start(DoDownLoadFile(url, onFinished, onError, progress, askAgain: true));

    /// <param name="showDownloadState">Told how many entries are done, at most once a frame.</param>
    /// <param name="onFinished">Gets whether the pack brought code.</param>
    /// <param name="onError">The pack cannot be read, or its files cannot be written.</param>
    public IEnumerator SaveDownloadStream(
        byte[] pack,
        string directory,
        Action<UpdateState, int, int>? showDownloadState,
        Action<bool>? onFinished,
        Action<string>? onError
    )
    {
        var unpacking = new Unpacking(pack, directory);
        int shown = 0;
        do
        {
            yield return null;
            if (unpacking.Done == shown)
                continue;
            shown = unpacking.Done;
            showDownloadState?.Invoke(UpdateState.unZip, shown, unpacking.Total);
        } while (!unpacking.Ended || unpacking.Done > shown);
        if (unpacking.Failure is not { } failure)
        {
            if (unpacking.IsForAnotherGame)
                Log.Warning(
                    "The server's update was made for another version of the game. This game keeps its own texts and tables."
                );
            onFinished?.Invoke(unpacking.HasCode);
            yield break;
        }
        Log.Error("The pack cannot be unpacked", failure);
        onError?.Invoke(Unusable);
    }

    /// <summary>Copies what was fetched ahead over the downloads in use; true when code came along.</summary>
    /// <param name="name">A directory below, empty for all.</param>
    public static bool CopyBackFile(string name)
    {
        string below = name == "" ? "" : "/" + name;
        var source = new DirectoryInfo(PathManager.instance.DownloadBackPath + below);
        if (!source.Exists)
            return false;
        bool hasCode = false;
        foreach (var file in source.GetFiles())
        {
            using var content = file.OpenRead();
            WholeFile.Write($"{PathManager.instance.DownloadPath}{below}/{file.Name}", content.CopyTo);
            hasCode |= file.Name.EndsWith(PathManager.codeFile, StringComparison.Ordinal);
        }
        foreach (var directory in source.GetDirectories())
            hasCode |= CopyBackFile(name == "" ? directory.Name : $"{name}/{directory.Name}");
        return hasCode;
    }

    /// <summary>Empties a directory.</summary>
    public static void DeleteFiles(string directory)
    {
        if (!Directory.Exists(directory))
            return;
        try
        {
            foreach (string file in Directory.GetFiles(directory))
                File.Delete(file);
            foreach (string below in Directory.GetDirectories(directory))
                Directory.Delete(below, recursive: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{directory} cannot be emptied", e);
        }
    }

    /// <summary>Throws away what was fetched ahead.</summary>
    public static void DeleteBackFile()
    {
        DeleteFiles(PathManager.instance.DownloadBackPath);
        LocalVerison.instance.Back = LocalVerison.instance.Local;
    }

    /// <summary>Goes back to the installed files.</summary>
    public static void DeleteDownloadFile()
    {
        DeleteFiles(PathManager.instance.DownloadPath);
        LocalVerison.instance.Local = LocalVerison.instance.current;
        ResourceManager.instance.Refresh();
    }

    private IEnumerator DoDownLoadFile(
        string url,
        Action<byte[]> onFinished,
        Action<string> onError,
        Action<float>? progress,
        bool askAgain
    )
    {
        var address = WebAddress.From(HttpBehaviour.instance.serverURL, url);
        var transfer = address == null ? null : SysDelegate.wwwGet!(address.AbsoluteUri);
        if (transfer == null)
        {
            Log.Error($"Nothing is fetched from \"{url}\"");
            onError(Unusable);
            yield break;
        }
        for (bool done = transfer.isDone; !done; )
        {
            yield return null;
            // Asked first, so that the last progress told is that of the whole file.
            done = transfer.isDone;
            progress?.Invoke(transfer.progress);
        }
        bool complete = string.IsNullOrEmpty(transfer.error) && MathF.Abs(transfer.progress - 1) < 0.00001f;
        byte[] bytes = complete ? transfer.bytes : [];
        transfer.Dispose();
        if (complete)
            onFinished(bytes);
        else if (!askAgain)
            onError(Unusable);
        else
            HttpBehaviour.instance.AskToRetry(
                $"{HttpBehaviour.NoConnection}",
                () => DownLoadFile(url, onFinished, onError, progress)
            );
    }
}
