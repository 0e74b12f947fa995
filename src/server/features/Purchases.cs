using Banners.Messages;

namespace Banners.Server;

/// <summary>Orders of the top-up window. Nothing is on sale yet, so a check never finds a paid one.</summary>
public sealed class Purchases : IFeature
{
    public void Map(Router router)
    {
        // Which of the names the client asks under depends on how it was told to pay.
        foreach (string name in (string[])["checkOrder", "checkSelfPayOrder", "checkAibeiOrder", "checkBFBOrder", "checkUnionOrder"])
            router.Map<VelkCheckOrderReq, VelkCheckOrderResp>(name, (c, _) => new() { playerInfo = c.PlayerInfo() });
    }
}
