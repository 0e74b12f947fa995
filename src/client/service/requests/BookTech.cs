/*
 * Opens, researches and intensifies the books of a general. None of these methods takes an error
 * callback, so Ask is called without one. Opening a book patches the held record by hand, while
 * the other replies bring the general, who goes to Finish with the player info. Single and tenfold
 * research build their common request part in Research.
 */
using Banners.Messages;

namespace Banners.Client;

// Books of war that a general studies. The player reads of a failure; whoever asked is not told, and its page stays as it is.
public sealed partial class VelkHttpWrapper
{
    /// <summary>Opens a book. The reply brings no general: the book is changed in the record that is held.</summary>
    public void VelkBookTechActive(string wujiangName, string techType, Action<int>? onFinished) =>
        Ask(
            "BookTechActive",
            new VelkBookTechActiveReq { techType = techType, wuJiangName = wujiangName },
            (VelkBookTechActivrResp r) =>
            {
                // Both conditions are needed: the status alone does not promise that a book came
                // with it.
                if (r is { status: VelkBookTechActiveStatus.Success, bookTech: { } opened })
                {
                    VelkUpdatePackageItem(r.bookItem);
                    // The book is filled in place, so screens that already hold it see the change.
                    // Without a held detail, or without a book of that type, nothing is copied.
                    VelkGetWuJiangDetail(wujiangName)?.bookTechs.Find(book => book.techType == techType)?.CopyFrom(opened);
                }
                // Runs for every status, so the caller also gets the ones that are not Success.
                Finish(onFinished, r.status);
            }
        );

    public void VelkBookTechResearch(
        string wujiangName,
        string techType,
        int researchType,
        Action<VelkBookTechResearchResp>? onFinished
    ) =>
        Ask(
            "BookTechResearch",
            Research(wujiangName, techType, researchType),
            (VelkBookTechResearchResp r) => Finish(onFinished, r, r.wuJiang, r.playerInfo)
        );

    /// <summary>
    /// The single request is wrapped together with count. The caller gets the list of results, and
    /// the general, player info and items go to Finish beside it.
    /// </summary>
    public void VelkBookTechResearchTen(
        string wujiangName,
        string techType,
        int researchType,
        int count,
        Action<List<VelkBookTechResearchResult>>? onFinished
    ) =>
        Ask(
            "BookTechResearchTen",
            new VelkBookTechResearchTenReq { req = Research(wujiangName, techType, researchType), count = count },
            (VelkBookTechResearchTenResp r) => Finish(onFinished, r.results, r.wuJiang, r.playerInfo, r.packageItems)
        );

    /// <summary>
    /// This message calls the book bookType where the others say techType; the same value goes into
    /// it.
    /// </summary>
    public void VelkBookBreakUp(string wujiangName, string techType, int level, Action<VelkBookTechIntensifyResp>? onFinished) =>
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

    /// <summary>
    /// Shared by both research calls, so a new field added here reaches the two of them.
    /// </summary>
    private static VelkBookTechResearchReq Research(string wujiangName, string techType, int researchType) =>
        new()
        {
            reserarchType = researchType,
            techType = techType,
            wuJiangName = wujiangName,
        };
}
