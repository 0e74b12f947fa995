using Banners.Messages;

namespace Banners.Client;

// Books of war that a general studies. The player reads of a failure; whoever asked is not told, and its page stays as it is.
public sealed partial class VelkHttpWrapper
{
    public void VelkBookTechResearch(
        string wujiangName,
        string techType,
        int researchType,
        Action<VelkBookTechResearchResp>? onFinished,
        Action? onError
    ) =>
        Ask(
            "BookTechResearch",
            Research(wujiangName, techType, researchType),
            (VelkBookTechResearchResp r) => Finish(onFinished, r, r.wuJiang, r.playerInfo)
        );

    public void VelkBookTechResearchTen(
        string wujiangName,
        string techType,
        int researchType,
        int count,
        Action<List<VelkBookTechResearchResult>>? onFinished,
        Action? onError
    ) =>
        Ask(
            "BookTechResearchTen",
            new VelkBookTechResearchTenReq { req = Research(wujiangName, techType, researchType), count = count },
            (VelkBookTechResearchTenResp r) => Finish(onFinished, r.results, r.wuJiang, r.playerInfo, r.packageItems)
        );

    public void VelkBookBreakUp(
        string wujiangName,
        string techType,
        int level,
        Action<VelkBookTechIntensifyResp>? onFinished,
        Action? onError
    ) =>
        Ask(
            "BookTechIntensify",
            new VelkBookTechIntensifyRes
            {
                level = level,
                bookType = techType,
                wujiangName = wujiangName,
            },
            (VelkBookTechIntensifyResp r) => Finish(onFinished, r, r.wuJiang, r.playerInfo, r.packageItems)
        );

    private static VelkBookTechResearchReq Research(string wujiangName, string techType, int researchType) =>
        new()
        {
            reserarchType = researchType,
            techType = techType,
            wuJiangName = wujiangName,
        };
}
