// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class VelkSysNoticeView : SingletonBehaviour<VelkSysNoticeView>
{
    public void StartMove() { }
    public void EndMove() { }
}
