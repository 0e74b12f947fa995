using Banners.Client.LocalUtils;

namespace Banners.Client;

/// <summary>How far gear can be broken through at each level of the player.</summary>
public static class VelkBreakUpUnlockLevelTbl
{
    public static int VelkgetCurrentMaxBreakLevel(int playerLevel) =>
        (ResTableContainer.GetTable("breakupunlocklevel")?.GetCol("breakLevel") ?? [])
            .Where(row => ResTableFullNameWrapper.GetIntItem("breakupunlocklevel", row, "unlockLevel") <= playerLevel)
            .Select(row => Utils.TryParse(row, 0))
            .DefaultIfEmpty()
            .Max();
}
