// Keeps the places of real ones: whoever builds one of them deletes it here.
using Banners.Client.LocalUtils;

namespace Banners.Client;

public static class VelkHengSaoTbl
{
    public static string GetDaGuanKey(int daGuanId) => $"hengsao_{daGuanId}";

    public static string GetXiaoGuanKey(int daGuanId, int xiaoGuanId) => $"hengsao_{daGuanId}_{xiaoGuanId}";
}

public static class VelkQunXiongTbl
{
    public static string GetDaGuanKey(int daGuanId) => $"qunxiong_{daGuanId}";

    /// <summary>
    /// Names the stage's row in the qunxiong table when its fight ends: 2 and 3 give qunxiong_2_3.
    /// </summary>
    public static string GetXiaoGuanKey(int daGuanId, int xiaoGuanId) => $"qunxiong_{daGuanId}_{xiaoGuanId}";
}

public static class VelkBreakUpUnlockLevelTbl
{
    /// <summary>
    /// Takes the highest level among the rows already unlocked, whatever their order: with levels
    /// 1, 2 and 3 unlocked at 10, 20 and 30, a player of level 25 gets 2. Without a table or such a
    /// row it is 0.
    /// </summary>
    public static int VelkgetCurrentMaxBreakLevel(int playerLevel) =>
        (ResTableContainer.GetTable("breakupunlocklevel")?.GetCol("breakLevel") ?? [])
            .Where(row => ResTableFullNameWrapper.GetIntItem("breakupunlocklevel", row, "unlockLevel") <= playerLevel)
            .Select(row => Utils.TryParse(row, 0))
            .DefaultIfEmpty()
            .Max();
}
