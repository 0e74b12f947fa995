// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class VelkShadow : SingletonBehaviour<VelkShadow>
{
    public void Show(bool before3D, int depth) { }
    public void Hide() { }
    public void BindBackgroundClickAction(Action<SceneObject> action) { }
}
