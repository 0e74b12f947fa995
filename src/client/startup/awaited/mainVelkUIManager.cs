// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class mainVelkUIManager : UIManager
{
    public static bool ShowContinueRewardFlag;

    public static void clear() { }
}
