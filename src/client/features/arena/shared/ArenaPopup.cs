using Banners.Engine;

namespace Banners.Client;

/// <summary>A list that springs open over an arena, and closes with its button or a touch beside it.</summary>
public abstract class ArenaPopup : UIManager
{
    public override void VelkInitOther() => ShowWindowAni = BackWindowAni = ShowShadow = true;

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(_ => OnCloseBtnVelkClick(Object));

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);
}
