/*
 * Fetches packs in two ways that share the class's download and save routines. RequireBackResource
 * runs one quiet routine that asks for the next version, saves its pack under DownloadBackPath and
 * then records that version. downloadResources gets a list, leaves out the packs already noted in
 * LocalPrefs, asks the player, and saves the rest one after another under DownloadPath. It notes
 * each finished name on disk, and sets HasDownloadResource only after the last, which makes later
 * calls finish at once.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// Two more ways to fetch packs: the next version ahead of time, and a list of packs one by one.
public sealed partial class DownloadManager
{
    private const float PauseAfterFailure = 60;

    /// <summary>
    /// The latest run, kept so that a second call while it goes on starts no other.
    /// </summary>
    private Routine? ahead;

    /// <summary>Fetches the next version while the game goes on, so that a later update needs no download.</summary>
    public void RequireBackResource()
    {
        // The pattern holds both for null and for a run that has ended.
        if (Object.Active && ahead is not { Ended: false })
            ahead = Start(doRequireBackResource());
    }

    public void CheckDownloadBack(
        CheckDownloadBackReq request,
        Action<CheckDownloadBackResp> onFinished,
        Action<string>? onError
    ) => Ask("update/checkDownloadBack", request, onFinished, onError, showLoading: false);

    public static bool canDownloadBackFile =>
        ReachWrapper.instance.IsAlive() && ReachWrapper.instance is { IsInternetReachable: true, IsWiFi: true };

    private IEnumerator doRequireBackResource()
    {
        var version = LocalVerison.instance;
        // Only a failed request leads to another round; an answer, a battle or the loss of Wi-Fi
        // ends the routine, and RequireBackResource must then be called again.
        while (true)
        {
            yield return null;
            if (!canDownloadBackFile || InBattle)
                yield break;
            CheckDownloadBackResp? reply = null;
            bool failed = false;
            CheckDownloadBack(
                new()
                {
                    majorVersion = version.BackMainVersion,
                    subVersion = version.BackSubVersion,
                    macroVersion = version.BackMacroVersion,
                    build = InstalledData.Build,
                },
                r => reply = r,
                _ => failed = true
            );
            // The reply comes through callbacks in a later frame; either of them ends the wait.
            while (reply == null && !failed)
                yield return null;
            if (reply != null)
            {
                // Checked again, since a battle may have begun or Wi-Fi gone while the request was
                // under way.
                if (reply is { update: true, url: not "" } && canDownloadBackFile && !InBattle)
                    yield return Start(FetchAhead(reply));
                // Reached after a failed fetch too: the pack is not tried again in this run.
                yield break;
            }
            yield return Wait.Seconds(PauseAfterFailure);
        }
    }

    // A failure ends it without a word: the player has not asked for this.
    private IEnumerator FetchAhead(CheckDownloadBackResp reply)
    {
        // Stays null when the download fails, which is the only sign of it here, as the error
        // callback does nothing.
        byte[]? pack = null;
        yield return Start(DoDownLoadFile(reply.url, bytes => pack = bytes, static _ => { }, null, askAgain: false));
        if (pack == null)
            yield break;
        // A battle only delays the saving; the pack waits in memory meanwhile.
        while (InBattle)
            yield return null;
        // The version is set in the success callback, so a failed save leaves the recorded one as
        // it was.
        yield return Start(
            SaveDownloadStream(
                pack,
                PathManager.instance.DownloadBackPath,
                null,
                _ => LocalVerison.instance.Back = new(reply.majorVersion, reply.subVersion, reply.macroVersion),
                null
            )
        );
    }

    /// <summary>Fetches every pack that the update service lists, and goes on after the last finished one when it was cut off.</summary>
    public void downloadResources(Action<UpdateState, int, int> showDownloadState, Action updateDone, Action<string> updateError)
    {
        if (LocalPrefs.GetBool(HasDownloadResource))
            updateDone();
        else
            Ask<CheckDownloadReq, CheckResourceResp>(
                "update/checkResource",
                CreateCheckDownloadReq(),
                reply =>
                {
                    if (reply.files.Count == 0)
                    {
                        updateDone();
                        return;
                    }
                    // Counted before the finished packs are removed, because the size shown below
                    // is a share of the whole list.
                    int all = reply.files.Count;
                    string[] finished = LocalPrefs.GetString(DownloadResource).Trim(',').Split(',');
                    // No pack of this list was finished, so leftover files are deleted for a clean
                    // start. If all were finished, the list is now empty, and the routine goes
                    // straight to setting the flag once the player agrees.
                    if (reply.files.RemoveAll(f => finished.Contains(f.fileName)) == 0)
                    {
                        DeleteDownloadFile();
                        DeleteBackFile();
                    }
                    // The size is scaled to what is left: with a size of 100 and 2 of 5 packs
                    // finished, 100 * 3 / 5 = 60 is shown.
                    SysDelegate.showWarning!(
                        Local("Hint"),
                        Fill("downloadResource", Megabytes((double)reply.size * reply.files.Count / all)),
                        Local("sure"),
                        () => downloadResourceFiles(reply.files, reply.fileSize, showDownloadState, updateDone, updateError),
                        false
                    );
                },
                updateError,
                showLoading: true
            );
    }

    public void downloadResourceFiles(
        List<DownloadFileItem> files,
        int fileSize,
        Action<UpdateState, int, int> showDownloadState,
        Action updateDone,
        Action<string> updateError
    ) => Start(doDownloadResourceFiles(files, fileSize, showDownloadState, updateDone, updateError));

    private IEnumerator doDownloadResourceFiles(
        List<DownloadFileItem> files,
        int fileSize,
        Action<UpdateState, int, int> showDownloadState,
        Action updateDone,
        Action<string> updateError
    )
    {
        string? error = null;
        for (int i = 0; i < files.Count && error == null; i++)
        {
            bool saved = false;
            // A copy, because the loop's i is shared by the callbacks and moves on. With a
            // fileSize of 1000 and three packs, half of the third gives 1000 * (0.5 + 2) = 2500 of
            // 3000.
            int before = i;
            DownLoadFile(
                files[i].url,
                bytes =>
                    Start(SaveDownloadStream(bytes, PathManager.instance.DownloadPath, null, _ => saved = true, e => error = e)),
                e => error = e,
                p => showDownloadState(UpdateState.Update, (int)((double)fileSize * (p + before)), fileSize * files.Count)
            );
            // Waits for the save, not just the download, so packs never overlap.
            while (!saved && error == null)
                yield return null;
            // The error is set in this case, so the loop's condition ends it.
            if (!saved)
                continue;
            string finished = LocalPrefs.GetString(DownloadResource);
            // Noted only after the save and written to disk at once, so an interruption costs no
            // finished pack. The names are split at commas later, so none may contain one.
            LocalPrefs.SetString(DownloadResource, finished == "" ? files[i].fileName : $"{finished},{files[i].fileName}");
            LocalPrefs.SaveToDisk();
            yield return null;
        }
        // The names noted so far stay, and the next call goes on from them.
        if (error != null)
        {
            updateError(error);
            yield break;
        }
        // Set last, since it makes every later call skip the request.
        LocalPrefs.SetBool(HasDownloadResource, true);
        LocalPrefs.SaveToDisk();
        ResourceManager.instance.Refresh();
        updateDone();
    }
}
