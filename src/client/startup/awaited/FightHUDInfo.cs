// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class FightHUDInfo : SingletonBehaviour<FightHUDInfo>
{
    public void VelkInitHudInfo() { }

    public void VelkShowText(Component target, bool fromLeftToRight, FightHUDInfoType type, int val) { }
}
