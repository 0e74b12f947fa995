/*
 * Sends research for the legion, one step or a counted batch at a time, and passes the player, the
 * item and the tech from the reply to Finish beside the reply itself.
 */
using Banners.Messages;

namespace Banners.Client;

// The legion's knowledge.
public sealed partial class VelkHttpWrapper
{
    public void VelkLegionResearch(
        int researchType,
        string techType,
        Action<VelkLegionResearchResp>? onFinished,
        Action? onError
    ) =>
        Ask(
            "LegionResearch",
            new VelkLegionResearchReq { researchType = researchType, techType = techType },
            (VelkLegionResearchResp r) => Finish(onFinished, r, r.playerInfo, r.packageItem, r.tech),
            onError
        );

    /// <summary>
    /// Wraps the single step's request and puts the number next to it, so a field added to
    /// VelkLegionResearchReq has to be filled here as well as in VelkLegionResearch.
    /// </summary>
    public void VelkLegionResearchten(
        int researchType,
        string techType,
        int count,
        Action<VelkListLegionResearchResp>? onFinished,
        Action? onError
    ) =>
        Ask(
            "LegionResearchten",
            new VelkLegionResearchtenReq
            {
                req = new() { researchType = researchType, techType = techType },
                techcount = count,
            },
            (VelkListLegionResearchResp r) => Finish(onFinished, r, r.playerInfo, r.packageItem, r.tech),
            onError
        );
}
