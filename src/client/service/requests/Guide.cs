/*
 * Checks and reports the steps of the new player's guide and looks up where an item drops.
 * VelkCheckGuide calls HttpBehaviour directly with its own options, while the other two go through
 * Ask and Fetch. A finished step is reported from a coroutine that first waits for running
 * requests to end.
 */
using System.Collections;
using Banners.Messages;

namespace Banners.Client;

// The new player's guide, and the one that tells where a thing drops.
public sealed partial class VelkHttpWrapper
{
    public void VelkCheckGuide(VelkGuideListPB req, Action<VelkGuideListPB>? onFinished, Action? onError)
    {
        var screen = ScreenRequest.Begin();
        HttpBehaviour.instance.Request<VelkGuideListPB, VelkGuideListPB>(
            "CheckGuide",
            req,
            (error, r) =>
            {
                // A Silent error still settles the screen's request through Fail, but without the
                // caller's handler.
                if (error == null)
                    screen.Succeed(() => Finish(onFinished, r!));
                else
                    screen.Fail(error == Silent ? null : onError);
            },
            er: true,
            dr: true,
            showLoading: true,
            retry: true,
            includeOther: false
        );
    }

    public void VelkGuideStepFinished(VelkGuideListPB list) => Start(doGuideStepFinished(list), nameof(doGuideStepFinished));

    /// <summary>The step is reported when what the player did in it has arrived.</summary>
    private IEnumerator doGuideStepFinished(VelkGuideListPB list)
    {
        // Waits at least one frame before the first look at isRequiring, so that a request started
        // later in the same frame is waited for as well.
        do yield return null;
        while (isRequiring);
        Ask(
            "GuideStepFinished",
            list,
            (VelkGuideStepFinishResp r) =>
            {
                // What the player gained is merged before the hint names it. The gift texts are
                // put together only when the list is joined, for example "A x3, B x1"; without
                // gifts no hint appears.
                Take(r.packageItems, r.wuJiangs, r.playerInfo);
                var gifts = r.gifts.Select(gift => $"{VelkDropHelper.VelkDropTitle(gift.itemName)} x{gift.count}");
                if (r.gifts.Count > 0)
                    Hint(Wording.Local("guide_gifts", string.Join(", ", gifts)));
            },
            showLoading: false
        );
    }

    public void VelkDropGuide(string itemName, Action<VelkDropGuideResp>? onFinished, Action? onError) =>
        Fetch("DropGuide", new VelkDropGuideReq { itemName = itemName }, onFinished, onError);
}
