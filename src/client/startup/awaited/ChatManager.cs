// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client.Library;

public sealed class ChatManager : SingletonBehaviour<ChatManager>
{
    public string UpdateNickName
    {
        set { }
    }

    public void clear() { }
}
