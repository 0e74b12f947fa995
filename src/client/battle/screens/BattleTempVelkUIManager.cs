namespace Banners.Client;

/// <summary>
/// The door to every fight. It shows nothing: it starts the level that it is handed, and gives way to the window of that fight
/// once the armies stand.
/// </summary>
public sealed class BattleTempVelkUIManager : UIManager
{
    private BattleLaunch? launch;

    public override void VelkInitOther() => hideTopWindow = true;

    public static WindowCall With(BattleLaunch launch) => new("ui_win_BattleTemp", [launch]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        launch = pars.FirstOrDefault() as BattleLaunch;
        // The way back never begins it again.
        ForgetParameters();
        mainVelkUIManager.clear();
        ObjectCache.instance.ClearGroup(UIController.instance.groupName, forceGC: true);
        onFinished();
        var level = LevelBehaviour.instance;
        // The request of the fight before must not be taken for this one's.
        level.NullInfo();
        launch?.Start(level);
    }

    public override void VelkDoEnable() => MsgCenter.instance.Subscribe(MsgDef.Notify_LevelLoaded, VelkLevelLoaded);

    public override void VelkDoDisable() => MsgCenter.instance.Unsubscribe(MsgDef.Notify_LevelLoaded, VelkLevelLoaded);

    private void VelkLevelLoaded(object? obj)
    {
        var loaded = LoadedLevel.Of(obj);
        if (launch != null)
            VelkTransTo(Object, launch.Window(loaded), true, loaded.Begin);
    }
}
