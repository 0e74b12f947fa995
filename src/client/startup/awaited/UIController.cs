// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// Receives the events of the interface: InitScene.BindFirstWindows hands its event methods to
/// SysDelegate as method groups, so a changed signature must still fit the delegate there.
/// uiManager starts as null, and by default LogoScript keeps the sign up until it is set.
/// MainWindow is filled by InitScene.Init, after AuditMapHelper has had the chance to put another
/// name in place.
/// </summary>
public sealed class UIController : SingletonBehaviour<UIController>
{
    public UIManager? uiManager;
    public string MainWindow = "";

    public void ShowWindow(SceneObject? sender, string windowName, object?[]? pars, bool before3D, Action? onFinished) { }
    public void ResetMain(string mainWindow, bool before3D, Action? onFinished) { }
    public void ReturnHome() { }
    public void OnHover(SceneObject sender, string eventName) { }
    public void OnLeave(SceneObject sender, string eventName) { }
    public void OnPress(SceneObject sender, string eventName) { }
    public void OnRelease(SceneObject sender, string eventName) { }
    public void OnClick(SceneObject sender, string eventName) { }
    public void OnSubmit(SceneObject sender, string eventName) { }
    public void OnDoubleClick(SceneObject sender, string eventName) { }
    public void OnSelect(SceneObject sender, string eventName, bool selected) { }
    public void OnInput(SceneObject sender, string eventName, string text) { }
    public void OnKey(SceneObject sender, string eventName, int key) { }
}
