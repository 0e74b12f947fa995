/*
 * Connects the start screen to the server, brings the resources up to date and decides what the
 * player sees next. VelkConnectServer sends the request, and VelkAfterConnectServer takes over the
 * server's settings, then offers a retry, goes straight to Arrive or lets DownloadManager update
 * first. ConnectAnd wraps this in a routine that waits for connectDone and carries out the
 * player's wish only if isConnect is set too. A path that ends a try without success must
 * therefore still set connectDone, or the routine keeps waiting.
 */
using System.Collections;
using System.Globalization;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// From the first press to a server that knows this client, with its files up to date.
public sealed partial class startVelkUIManager
{
    private const string UpdateFailed = "error";

    /// <summary>The server has answered and nothing is left to update.</summary>
    private bool isConnect;

    /// <summary>The last try to connect is over, whatever came of it.</summary>
    private bool connectDone;

    /// <summary>What the player wants to do as soon as the connection stands.</summary>
    private Action? awaited;

    /// <summary>
    /// Kept from the answer, since an update may lie between it and the moment the notice is shown.
    /// </summary>
    private string notice = "",
        activity = "";

    // A session can be lost while the player types.
    private bool IsReady => isConnect && HttpBehaviour.instance.IsServerConnect;

    /// <summary>Back to the one large button.</summary>
    public void Velkinit()
    {
        isConnect = connectDone = false;
        progressPanel.ActiveSelf = false;
        VelkSetActive(false, true, false, false);
    }

    public void OnLoginGameVelkClick(object sender)
    {
        // Without accounts of the game's own, one press connects if needed and logs in. With them
        // it only connects, and VelkShowLogin decides how to go on.
        if (!Sdk.isSelfLogin && !IsReady)
            Connect(DoConnectAndLogin(false));
        else if (!Sdk.isSelfLogin)
            VelkDoLogin(false);
        else if (!IsReady)
            VelkConnectServer();
    }

    public IEnumerator DoConnectAndLogin(bool anonLogin) => ConnectAnd(() => VelkDoLogin(anonLogin));

    public IEnumerator DoConnectAndRegister(string usrName) => ConnectAnd(() => VelkDoRegister(usrName));

    private void Connect(IEnumerator steps) => StartAnew(steps, nameof(ConnectAnd));

    private IEnumerator ConnectAnd(Action next)
    {
        // Set before connecting, because VelkShowLogin reads it to see that no login has to be
        // offered, and a failed try hands it on to the retry.
        awaited = next;
        VelkConnectServer();
        while (!connectDone)
            yield return null;
        awaited = null;
        if (isConnect)
            Act(next);
    }

    public void VelkConnectServer()
    {
        // Cleared before the request, so that ConnectAnd cannot take the result of an earlier try
        // for this one.
        isConnect = connectDone = false;
        // A new session knows no player yet.
        curZoneIndex = -1;
        progressPanel.ActiveSelf = sdkPanel.ActiveSelf = false;
        if (DownloadManager.instance.IsAlive())
            loginPanel.ActiveSelf = false;
        // A chosen zone may have led elsewhere; accounts are known here.
        HttpBehaviour.instance.serverURL = ResourceManager.instance.LoadConfig().Text("LoginURL");
        HttpBehaviour.instance.ConnectServer(WhileOpen<ConnectServer>(VelkAfterConnectServer));
    }

    public void VelkAfterConnectServer(string? httpErr, ConnectServer? response)
    {
        (notice, activity) = (response?.notice ?? "", response?.activity ?? "");
        if (response != null)
        {
            Sdk.setMode(response.isTest);
            (Sdk.HideChannel, Sdk.HasPrologue) = (response.hideChannel, response.hasPrologue);
            // Without a positive port the configured one stays in force.
            if (response.chatPort > 0)
                ResourceManager.instance.LoadConfig().Set("chatPort", response.chatPort);
        }
        LocalizationHelper.resetLanguage(sceneType.VelkDefaultLanguage);
        // An answer that did not prove itself is none.
        if (string.IsNullOrEmpty(httpErr) && !HttpBehaviour.instance.IsServerConnect)
            httpErr = HttpBehaviour.NoConnection.ToString(CultureInfo.InvariantCulture);
        if (!string.IsNullOrEmpty(httpErr))
        {
            // The routine clears awaited once it sees connectDone, but not before a later frame.
            // Retry(awaited) is evaluated right here, so it still holds the player's wish.
            connectDone = true;
            HttpBehaviour.instance.AskToRetry(httpErr, Retry(awaited), BackToBegin);
        }
        else if (!DownloadManager.instance.IsAlive())
            Arrive(updated: false);
        else
            DownloadManager.instance.RequireResource(VelkShowDownloadState, VelkUpdateError, VelkUpdateDone, VelkUpdateFromStore);
    }

    private void Arrive(bool updated)
    {
        // The flags come after the update has been taken in and before VelkShowLogin, which would
        // go back to the large button if isConnect were still false.
        InitManager.instance.afterUpdate(updated, false);
        isConnect = connectDone = true;
        VelkShowLogin(notice, activity, true);
    }

    /// <param name="next">What he had wanted before the connection failed.</param>
    private Action Retry(Action? next) =>
        () =>
        {
            if (Closed)
                return;
            // With no wish pending only the connection is tried again; otherwise the wish is
            // wrapped anew, so it still follows a later success.
            if (next == null)
                Act(VelkConnectServer);
            else
                Connect(ConnectAnd(next));
        };

    /// <summary>
    /// Called after failures, where isConnect is false, so VelkShowLogin ends in Velkinit and shows
    /// no notice.
    /// </summary>
    private void BackToBegin() => VelkShowLogin(notice, activity, false);

    // ---- update ----

    public void VelkShowDownloadState(UpdateState state, int downloadedSize, int totalSize)
    {
        progressPanel.ActiveSelf = true;
        VelkShowStatus(state);
        // While files are being checked there is no amount to show yet, so bar and figures are
        // emptied.
        if (state != UpdateState.CheckResource)
        {
            VelkShowProgress(state, downloadedSize, totalSize);
            return;
        }
        if (VelkLoading.instance.IsAlive())
            VelkLoading.instance.LeaveWordsToScreen();
        progress.Value = 0;
        total.Text = "";
    }

    public void VelkShowStatus(UpdateState state) =>
        status.Text = state switch
        {
            UpdateState.CheckResource => Local("CheckResource"),
            UpdateState.Update => Local("UpdateResource"),
            UpdateState.unZip => Local("unZipResource"),
            _ => status.Text,
        };

    public void VelkShowProgress(UpdateState state, int downloadedSize, int totalSize)
    {
        // A total of zero would mean a division by zero and counts as no progress; the clamp keeps
        // the bar within its range.
        progress.Value = totalSize <= 0 ? 0 : Math.Clamp((float)downloadedSize / totalSize, 0, 1);
        total.Text =
            state == UpdateState.Update
                ? $"{Megabytes(downloadedSize)}M/{Megabytes(totalSize)}M"
                : $"{downloadedSize}/{totalSize}";
    }

    /// <summary>
    /// Rounded to two decimals at most: 1300000 bytes give 1.24, and 1572864 give 1.5. The
    /// invariant culture keeps the decimal point in every language.
    /// </summary>
    private static string Megabytes(int bytes) =>
        (Math.Round(bytes / 1048576.0 * 100) / 100).ToString(CultureInfo.InvariantCulture);

    public void VelkUpdateError(string error)
    {
        // Ends the waiting in ConnectAnd while isConnect stays false, so the pending login is
        // dropped.
        connectDone = true;
        Warn(error, UpdateFailed, BackToBegin);
    }

    public void VelkUpdateFromStore(string url)
    {
        connectDone = true;
        Warn(
            "downloadFromStoreContent",
            "otherVersion",
            () =>
            {
                // The downloaded files are deleted before the player is sent to the store, and the
                // screen returns to its first state behind him.
                DownloadManager.DeleteDownloadFile();
                DownloadManager.DeleteBackFile();
                Sdk.gameUpdate(url);
                Velkinit();
            }
        );
    }

    public void VelkUpdateDone(bool updated, bool updateCode)
    {
        // New code needs a restart, so Arrive is skipped and the game quits after the message.
        if (updateCode)
        {
            Warn("updateCodeContent", "updateCode", Window.Quit);
            return;
        }
        DownloadManager.instance.RequireBackResource();
        Arrive(updated);
    }

    // ---- what comes next ----

    /// <summary>Logs the player of the last time in, or lets him do it himself.</summary>
    public void VelkShowLogin(string notice, string activity, bool showNotice)
    {
        if (!isConnect)
        {
            Velkinit();
            return;
        }
        progressPanel.ActiveSelf = false;
        // Somebody who waits for the connection has said already who he is.
        if (awaited == null)
        {
            // The order decides: a reviewed build goes in as a guest, a build without own accounts
            // shows the large button, and otherwise the last login is repeated or, failing that,
            // asked for.
            if (IsReviewed)
                VelkselfLogin(true);
            else if (!Sdk.isSelfLogin)
                VelkSetActive(false, true, false, false);
            else if (!LoginAgain())
                VelkSetActive(true, false, false, false);
        }
        if (showNotice && !Sdk.HideActivity && !Sdk.IsTest && !Sdk.HideChannel)
            VelkShowWindow(Object, noticeVelkUIManager.With(notice, activity), true, null);
    }

    /// <summary>
    /// True means that a login was sent, not that it worked; if it is refused, ShowFailedLogin
    /// brings up the panel that the caller left out.
    /// </summary>
    private bool LoginAgain()
    {
        sdkPanel.ActiveSelf = false;
        if (!LocalPrefs.GetBool("IsLogin") || LocalPrefs.GetString("PlayerId") == "")
            return false;
        if (LocalPrefs.GetBool("IsAnonLogin"))
        {
            VelkselfLogin(true);
            return true;
        }
        pwdStr = null;
        // The user has to be loaded before Remembered is read. An empty account, such as a guest
        // login leaves behind, counts as none.
        if (!LocalPlayerData.LoadCurrentUser() || Remembered is not { Account: not "" } last)
            return false;
        account.Text = last.Account;
        VelkSetPanelPwd(last.Digest);
        VelkselfLogin(false);
        return true;
    }
}
