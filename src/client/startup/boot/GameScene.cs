using Banners.Engine;

namespace Banners.Client;

/// <summary>The game itself, which follows the logo.</summary>
public static class GameScene
{
    /// <summary>Carries what lives as long as the game.</summary>
    public static SceneObject? Root { get; internal set; }

    public static bool IsLoaded => Root.IsAlive();

    /// <param name="settings">Changes the configuration before anybody has read it.</param>
    public static void Load(Action<Configuration> settings)
    {
        Root = new("game");
        // The registry of classes brings the files along, which everything else reads.
        new SceneObject("codeHelper").Add<CodeHelper>();
        var config = ResourceManager.instance.LoadConfig();
        settings(config);
        LocalizationHelper.resetLanguage(Languages.Of(config));
        Root.Add<InitManager>();
    }
}

/// <summary>Runs the steps of the start.</summary>
public sealed class InitManager : SingletonBehaviour<InitManager>
{
    /// <summary>Name of the first window.</summary>
    public string mainWindow = Restart.StartWindow;

    protected override void Wake()
    {
        base.Wake();
        InitScene.Init(Object, mainWindow);
    }

    /// <param name="updated">New files have come.</param>
    public void afterUpdate(bool updated, bool updateCode)
    {
        if (updated)
        {
            ResourceManager.instance.Refresh();
            LocalizationHelper.resetLanguage(LocalizationHelper.getLanguage());
        }
        if (updateCode)
            CodeHelper.instance.Refresh();
        InitScene.afterUpdate(Object, updated);
    }

    public void ClearStatus() => InitScene.ClearStatus(Object);
}
