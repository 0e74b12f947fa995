using Banners.Messages;

namespace Banners.Client;

// The campaign.
public sealed partial class VelkHttpWrapper
{
    public int VelkCurrentDaGuanIndex => pveCache.currentDaGuanIndex;
    public int VelkCurrentXiaoGuanIndex => pveCache.currentXiaoGuanIndex;

    /// <summary>The stage that the player has reached, counted from 0 over all chapters. Features open at such numbers.</summary>
    public int CurrentLevelId => pveCache.currentXiaoGuanIndex + 10 * pveCache.currentDaGuanIndex - 11;
}
