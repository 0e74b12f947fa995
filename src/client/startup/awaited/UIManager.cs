// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public abstract class UIManager : Component
{
    public bool ShowWindowAni, BackWindowAni, ShowShadow;

    public virtual string VelkgroupName => "";
    public virtual void VelkInitOther() { }
    public virtual void VelkDoAfterEnable() { }
    public virtual void VelkDoInitShow(object?[]? pars, Action? onFinished) => onFinished?.Invoke();
    public void VelkReturnBack(SceneObject sender, Action? onBack) { }
}
