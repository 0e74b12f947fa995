// Keeps the place of the real one: whoever builds that deletes this file, and loads and opens "chatwindow" with the other
// windows of the session (InitScene).
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class VelkChatWindow : SingletonBehaviour<VelkChatWindow>
{
    protected override void FirstFrame() => Object.ActiveSelf = false;

    public bool isMain;

    public void VelkHide() { }

    public void VelkInitChatInfo() { }
}
