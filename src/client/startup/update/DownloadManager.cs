/*
 * Brings the client's resources up to date through callbacks and coroutines. RequireResource sends
 * the versions held in LocalVerison to the server, and TakeUpdate carries out the reply: it takes
 * over files fetched ahead, then downloads a pack if one is named and unpacks it on top. Each
 * version is stored after its file step has ended without error, because the next check reports
 * these numbers. A failed step ends in updateError, but a broken download asks the player to try
 * again.
 */
using System.Collections;
using System.Globalization;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// The two counts told with a state change their unit: CheckResource comes with 0 and 0, Update
/// counts bytes, unZip counts entries of the pack.
/// </summary>
public enum UpdateState
{
    CheckResource,
    Update,
    unZip,
}

/// <summary>Asks the update service whether this client's resources are up to date, and brings them there.</summary>
public sealed partial class DownloadManager : SingletonBehaviour<DownloadManager>
{
    /// <summary>
    /// Values of updateType in the server's reply. update_FromBack takes over the files fetched
    /// ahead, update_FromServer downloads the pack at reply.url, and update_FromMix does both in
    /// that order.
    /// </summary>
    public const int update_None = 0,
        update_FromStore = 1,
        update_FromServer = 2,
        update_FromBack = 3,
        update_FromMix = 4;

    /// <summary>
    /// Keys in LocalPrefs, the first for a flag and the second for a text. LocalVerison resets both
    /// when it falls back to the installed resources.
    /// </summary>
    public const string HasDownloadResource = "hasDownloadResource",
        DownloadResource = "DownloadResource";

    /// <summary>The player would have to pay for a pack above this size on a metered connection.</summary>
    private const int AskAboveBytes = 2_999_999;

    /// <summary>
    /// Codes handed to updateError: Declined when the player refuses or closes the size question,
    /// Unusable when a step fails without an error text of its own.
    /// </summary>
    private const string Declined = "911",
        Unusable = "800";

    private static string Local(string key) => SysDelegate.getLocalStr!(key);

    /// <summary>Nothing is fetched ahead while it is set.</summary>
    public bool InBattle { get; set; }

    /// <summary>Exactly one of the last three is called, when all is done.</summary>
    /// <param name="showDownloadState">What is being done, how much of it is done, and how much there is.</param>
    /// <param name="updateDone">Something was updated; the update brought new code.</param>
    /// <param name="updateFromStore">Where a new version of the whole game is.</param>
    public void RequireResource(
        Action<UpdateState, int, int> showDownloadState,
        Action<string> updateError,
        Action<bool, bool> updateDone,
        Action<string> updateFromStore
    )
    {
        showDownloadState(UpdateState.CheckResource, 0, 0);
        CheckDownload(
            CreateCheckDownloadReq(),
            reply =>
            {
                if (reply.updateType == update_FromStore)
                    updateFromStore(reply.url);
                else if (reply.updateType == update_None)
                    updateDone(false, false);
                else
                    Start(TakeUpdate(reply, showDownloadState, updateError, updateDone));
            },
            updateError
        );
    }

    public void CheckDownload(CheckDownloadReq request, Action<CheckDownloadResp> onFinished, Action<string>? onError) =>
        Ask("update/checkDownload", request, onFinished, onError, showLoading: true);

    /// <summary>
    /// LocalVerison keeps the back version from falling behind the local one, so equal numbers mean
    /// that nothing newer has been fetched ahead. Unpacking compares the same Build with the mark
    /// in a pack.
    /// </summary>
    public static CheckDownloadReq CreateCheckDownloadReq()
    {
        var version = LocalVerison.instance;
        return new()
        {
            majorVersion = version.LocalMainVersion,
            subVersion = version.LocalSubVersion,
            macroVersion = version.LocalMacroVersion,
            backMajorVersion = version.BackMainVersion,
            backSubVersion = version.BackSubVersion,
            backMacroVersion = version.BackMacroVersion,
            build = InstalledData.Build,
        };
    }

    /// <summary>Asks before a large download.</summary>
    public void ShowAlert(int totalBytes, int mainVersion, int subVersion, int macroVersion, Action<bool> toDownload) =>
        SysDelegate.showAlertView!(
            Local("downloadFromStoreTitle"),
            Fill("download", new Version(mainVersion, subVersion, macroVersion), Megabytes(totalBytes)),
            Local("cancel"),
            () => toDownload(false),
            Local("sure"),
            () => toDownload(true),
            false,
            false
        );

    /// <summary>
    /// Rounds to three decimals: 3,000,000 bytes give 2.861.
    /// </summary>
    private static double Megabytes(double bytes) => Math.Round(bytes / 1024 / 1024 * 1000, MidpointRounding.ToEven) / 1000;

    private static string Fill(string key, params object[] values) =>
        string.Format(CultureInfo.InvariantCulture, Local(key), values);

    private IEnumerator TakeUpdate(
        CheckDownloadResp reply,
        Action<UpdateState, int, int> showDownloadState,
        Action<string> updateError,
        Action<bool, bool> updateDone
    )
    {
        bool codeUpdated = false;
        var version = LocalVerison.instance;
        if (reply.updateType is update_FromBack or update_FromMix)
        {
            // Copying runs on a worker thread while this coroutine looks once a frame, so the game
            // keeps drawing.
            var copying = Task.Run(() => CopyBackFile(""));
            while (!copying.IsCompleted)
                yield return null;
            if (!copying.IsCompletedSuccessfully)
            {
                // Leaves before DeleteBackFile, so the files fetched ahead and both version
                // numbers stay for another attempt, even if some files were already copied.
                Log.Error("The fetched update cannot be taken into use", copying.Exception!.GetBaseException());
                updateError(Unusable);
                yield break;
            }
            codeUpdated = copying.Result;
            // Must come before DeleteBackFile, which sets Back to Local: the other way round, the
            // new version number would be lost although its files are in use.
            version.Local = version.Back;
            LocalPrefs.SaveToDisk();
        }
        // Runs for update_FromServer too, where the files fetched ahead are dropped without being
        // used.
        DeleteBackFile();
        if (reply.url == "" || reply.updateType is not (update_FromServer or update_FromMix))
            updateDone(true, codeUpdated);
        else if (ReachWrapper.instance.IsWiFi || reply.size <= AskAboveBytes)
            Download(true);
        else
        {
            // Shared by the button callbacks and the loop below; it keeps a question that was
            // answered and then closed from being counted as declined as well.
            bool answered = false;
            ShowAlert(
                reply.size,
                reply.mainVersion,
                reply.subVersion,
                reply.macroVersion,
                wanted =>
                {
                    answered = true;
                    Download(wanted);
                }
            );
            // There are more ways to close a question than to answer it.
            while (!answered && !IsClosed())
                yield return null;
            // Closing without an answer counts as a refusal, so the caller still hears back.
            if (!answered)
                Download(false);
        }

        // While the view is not alive it does not count as closed, and the wait goes on.
        static bool IsClosed() => VelkAlertView.instance.IsAlive() && !VelkAlertView.instance.VelkOpened;

        void Download(bool wanted)
        {
            // Progress arrives as a fraction and is turned into bytes: 0.25 of 4,000,000 is told
            // as 1,000,000.
            if (wanted)
                DownLoadFile(
                    reply.url,
                    Unpack,
                    updateError,
                    p => showDownloadState(UpdateState.Update, (int)(reply.size * p), reply.size)
                );
            else
                updateError(Declined);
        }

        void Unpack(byte[] pack) =>
            Start(
                SaveDownloadStream(
                    pack,
                    PathManager.instance.DownloadPath,
                    showDownloadState,
                    hasCode =>
                    {
                        // Both versions move together, so nothing seems to be waiting ahead. This
                        // also runs for a pack made for another build, which Unpacking leaves
                        // packed and reports without code.
                        version.Local = version.Back = new(reply.mainVersion, reply.subVersion, reply.macroVersion);
                        LocalPrefs.SaveToDisk();
                        // Code may have come with the copied files or with the pack; either is
                        // enough.
                        updateDone(true, hasCode || codeUpdated);
                    },
                    updateError
                )
            );
    }

    private static void Ask<RequestT, ResponseT>(
        string name,
        RequestT request,
        Action<ResponseT> onFinished,
        Action<string>? onError,
        bool showLoading
    )
        where RequestT : class
        where ResponseT : class =>
        HttpBehaviour.instance.Request<RequestT, ResponseT>(
            name,
            request,
            (error, reply) =>
            {
                // An empty error is not enough for success, since the reply may still be missing.
                // Without onError a failure goes unreported.
                if (string.IsNullOrEmpty(error) && reply != null)
                    onFinished(reply);
                else
                    onError?.Invoke(error ?? Unusable);
            },
            er: true,
            dr: true,
            showLoading,
            retry: false,
            includeOther: false
        );
}
