using System.Collections;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Celebrates whenever the player has reached another level, whichever screen learns of it.</summary>
public sealed class VelkPlayerLevelUpBehaviour : SingletonBehaviour<VelkPlayerLevelUpBehaviour>
{
    private const string Window = "ui_win_playerlevelup";

    protected override void Wake()
    {
        base.Wake();
        MsgCenter.instance.Subscribe(MsgDef.Notify_Player_LevelUp, OnLevelUp);
    }

    protected override void OnDestroy()
    {
        if (MsgCenter.instance.IsAlive())
            MsgCenter.instance.Forget(this);
    }

    private void OnLevelUp(object? sender) => StartAnew(ShowWhenFree(sender as SceneObject), nameof(ShowWhenFree));

    // While one window gives way to another, a third would be refused; and whoever reads what has brought the level reads it in
    // peace. What is told once more is shown once more.
    private static IEnumerator ShowWhenFree(SceneObject? sender)
    {
        var windows = UIController.instance;
        while (windows.IsShowingWindow || windows.currentWindow is "" or Window || VelkReceivedItemView.IsShown)
            yield return null;
        windows.uiManager!.VelkShowWindow(sender, Window, true, null);
    }
}
