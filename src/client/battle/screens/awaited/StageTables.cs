// Keeps the places of real ones: whoever builds one of them deletes it here.
using Banners.Client.LocalUtils;

namespace Banners.Client;

public static class VelkPVEHelper
{
    public static string GetXiaoGuanKey(int daguanID, int xiaoguanID) => $"PVE_{daguanID:00}_{xiaoguanID:00}";

    public static string GetLieZhuanKey(string wuJiangName, int xiaoguanID) => $"L_{wuJiangName}_{xiaoguanID:00}";
}

public static class VelkQunXiongTbl
{
    public static string GetXiaoGuanKey(int daGuanId, int xiaoGuanId) => $"qunxiong_{daGuanId}_{xiaoGuanId}";
}

public static class VelkBreakUpUnlockLevelTbl
{
    public static int VelkgetCurrentMaxBreakLevel(int playerLevel) =>
        (ResTableContainer.GetTable("breakupunlocklevel")?.GetCol("breakLevel") ?? [])
            .Where(row => ResTableFullNameWrapper.GetIntItem("breakupunlocklevel", row, "unlockLevel") <= playerLevel)
            .Select(row => Utils.TryParse(row, 0))
            .DefaultIfEmpty()
            .Max();
}
