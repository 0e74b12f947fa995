// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class VelkBattleLoading : SingletonBehaviour<VelkBattleLoading>
{
    protected override void FirstFrame() => VelkHide();

    public void VelkOnLoading(float part) { }

    public void VelkHide() => Object.ActiveSelf = false;

    public void VelkResetShow(Action onShown) => onShown();
}
