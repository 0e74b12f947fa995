namespace Banners.Client;

/// <summary>Shows one web page at a time, over a window that closes it again.</summary>
public static class VelkWebViewer
{
    private const string Empty = "about:blank";
    private const int StripHeight = 50;

    private static bool isLoadUrl,
        isWaiting;
    private static string address = "";
    private static Action? OnCloseWindow;

    public static void init() => WebView.Init(OnLoaded);

    /// <param name="onClose">Runs when the player has closed the page.</param>
    public static void OpenURL(string url, Action? onClose)
    {
        OnCloseWindow = onClose;
        loadUrl(url);
    }

    public static void loadUrl(string url)
    {
        isLoadUrl = true;
        address = url;
        UIController.instance.ShowWindow(
            UIController.instance.uiManager?.Object,
            uniwebviewVelkUIManager.With(closeWebView),
            true,
            () =>
            {
                isWaiting = true;
                SysDelegate.showLoading!();
                WebView.Load(url);
            }
        );
    }

    public static void closeWebView()
    {
        isLoadUrl = false;
        EndWaiting();
        WebView.Hide();
        WebView.Load(Empty);
        OnCloseWindow?.Invoke();
    }

    private static void OnLoaded(bool loaded)
    {
        if (!isLoadUrl)
            return;
        if (loaded)
            WebView.Show(0, (int)(ScaleManager.instance.Scale * StripHeight), 0, 0);
        else if (WebAddress.Accept(address) is { } accepted)
            (UIController.instance.uiManager as uniwebviewVelkUIManager)?.HandOver(accepted.AbsoluteUri);
        EndWaiting();
    }

    // A page that is closed before it has come must not leave the game covered.
    private static void EndWaiting()
    {
        if (isWaiting)
            SysDelegate.hideLoading!();
        isWaiting = false;
    }
}
