// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class VelkNewGuideController : SingletonBehaviour<VelkNewGuideController>
{
    public bool IsHinting,
        canGuide;
    public int CurrentGuideID;

    public void Hide() => Object.ActiveSelf = false;

    public void ChangeWindow(UIManager window) { }

    public void InitGuide() { }

    public void CheckGuide(Action? onFinished, Action? onError) => onFinished?.Invoke();
}
