using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>A window that hosts pages: the reward hall and the carnival, both in the city's square.</summary>
public abstract class HallScreen : UIManager
{
    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        Start(doShow());
    }

    /// <summary>The first page comes a frame after the hall.</summary>
    private IEnumerator doShow()
    {
        Utils.SetChildLayer(Object, LayerManager.NoShow);
        yield return null;
        Utils.SetChildLayer(Object, Object.Layer);
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(null);

    public override void VelkDoShow3D() => SysDelegate.showMainScene?.Invoke(true);

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);
}
