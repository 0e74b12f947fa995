/*
 * Looks up chapters, stages and formations by id in the records of side modes, returning the first
 * match or null. The lookups that start from the whole record find the chapter first and then read
 * from it.
 */
using Banners.Messages;

namespace Banners.Client;

/// <summary>Finds chapters and stages in the records of the side modes.</summary>
public static class Stages
{
    public static VelkLieZhuanXiaoGuan? FindXiaoGuan(this VelkLieZhuanItem story, int id) =>
        story.xiaoGuans.Find(x => x.xiaoguanId == id);

    /// <summary>The stage that leads to this one.</summary>
    public static ActivityXiaoGuan? FindXiaoGuanFromNextID(this ActivityItem chain, int id) =>
        chain.xiaoGuans.Find(x => x.nextGuanQiaId == id);

    public static VelkQunXiongXiaoGuanInfo? FindXiaoGuan(this VelkQunXiongDaGuanAll chapter, int id) =>
        chapter.xiaoguans.Find(x => x.id == id);

    public static VelkQunXiongDaGuanAll? FindDaGuanAll(this VelkQunXiongInitPB heroes, int id) =>
        heroes.daGuans.Find(d => d.info.id == id);

    /// <summary>
    /// Stage ids are searched only within the given chapter; an unknown chapter and an unknown
    /// stage both give null.
    /// </summary>
    public static VelkQunXiongXiaoGuanInfo? FindXiaoGuan(this VelkQunXiongInitPB heroes, int daguanId, int id) =>
        heroes.FindDaGuanAll(daguanId)?.FindXiaoGuan(id);

    public static VelkFormation? FindFormation(this VelkQunXiongInitPB heroes, int daguanId) =>
        heroes.FindDaGuanAll(daguanId)?.info.formation;
}
