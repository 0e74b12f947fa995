using Banners.Engine;

namespace Banners.Client;

/// <summary>The way from a role in a zone to the main screen.</summary>
public static class MainEntry
{
    /// <summary>Learns how far the player's guide has come.</summary>
    public static void CheckGuide(Action onFinished, Action onError)
    {
        if (VelkNewGuideController.instance.IsAlive())
            VelkNewGuideController.instance.CheckGuide(onFinished, onError);
        else
            onFinished();
    }

    /// <summary>Makes the main screen the root window. The store's reviewers see one that the configuration names.</summary>
    public static void Open()
    {
        var (sdk, config) = (GenSDKHelper.instance, ResourceManager.instance.LoadConfig());
        bool isReviewed = sdk.IsTest && sdk.sdkHideSubmit && Session.VelkserverDbName.Contains('-');
        if (isReviewed)
            UIController.instance.ResetMain(
                config.Text("mainWindow", "ui_win_main"),
                config.Flag("mainWindowBefore3d", false),
                null
            );
        else
            UIController.instance.ResetMain("ui_win_main", false, null);
    }
}
