// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class pveVelkUIManager : UIManager
{
    public static int currentDaGuan,
        currentXiaoGuan;

    public static void BackXiaoGuan() { }
}
