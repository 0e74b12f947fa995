/*
 * Builds row keys and reads single columns of the stage tables. In the first two classes one sheet
 * holds both chapters and stages, told apart by the key alone: chapter 1 is hengsao_1 and its
 * stage 2 is hengsao_1_2.
 */
namespace Banners.Client;

public static class VelkHengSaoTbl
{
    public static string GetDaGuanKey(int daGuanId) => $"hengsao_{daGuanId}";

    public static string GetXiaoGuanKey(int daGuanId, int xiaoGuanId) => $"hengsao_{daGuanId}_{xiaoGuanId}";

    public static string Chapter(int id, string column) => ResTableFullNameWrapper.GetItem("hengsao", GetDaGuanKey(id), column);

    public static string Stage(int chapter, int id, string column) =>
        ResTableFullNameWrapper.GetItem("hengsao", GetXiaoGuanKey(chapter, id), column);
}

public static class VelkQunXiongTbl
{
    public static string GetDaGuanKey(int daGuanId) => $"qunxiong_{daGuanId}";

    public static string GetXiaoGuanKey(int daGuanId, int xiaoGuanId) => $"qunxiong_{daGuanId}_{xiaoGuanId}";

    public static string Chapter(int id, string column) => ResTableFullNameWrapper.GetItem("qunxiong", GetDaGuanKey(id), column);

    public static string Stage(int chapter, int id, string column) =>
        ResTableFullNameWrapper.GetItem("qunxiong", GetXiaoGuanKey(chapter, id), column);
}

/// <summary>
/// Episodes are found by a general's name and a number instead of a chapter, and their key comes
/// from VelkPVEHelper.
/// </summary>
public static class BiographyTable
{
    public static string Episode(string general, int id, string column) =>
        ResTableFullNameWrapper.GetItem("pve_liezhuan", VelkPVEHelper.GetLieZhuanKey(general, id), column);
}
