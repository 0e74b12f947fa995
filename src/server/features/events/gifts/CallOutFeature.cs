/*
 * Gives a gift to a player who says the set words in the zone's chat while the event runs. Spoke
 * checks each line and pays, and State describes the event for the main load and for the client's
 * own requests. Both look up the claims by the id of the run, so a new run makes the gift
 * available again.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>A gift, once in each run, for calling the given words out to the zone.</summary>
public sealed class CallOutFeature : IFeature
{
    private const string Key = "callOut";
    /// <summary>
    /// The only entry that the set of claims gets here, as there is one gift in each run.
    /// </summary>
    private const int Gift = 1;

    public void Map(Router router)
    {
        router.Map<CallOutGiftRewardsReq, VelkCallOutGiftResp>("hanHuaInit", (c, _) => State(c));
        // Only the line in the chat earns the gift.
        router.Map<CallOutGiftRewardsReq, VelkRewardCallOutGiftResp>(
            "hanHuarewards",
            (c, _) => new() { status = State(c).status, playerInfo = c.PlayerInfo() }
        );
    }

    public void Load(Call c, VelkMainPBRespExt main) => main.callOutGiftResp = State(c);

    public void Spoke(Call c, int group, string text, VelkChatInfo reply)
    {
        // Blanks around the line are ignored, but the rest must match exactly, upper and lower
        // case included. Any other line leaves the reply untouched.
        if (c.Running(Occasion.CallOut) is not { } run || group != ChatGroup.ChatGroup_Zone || text.Trim() != Words(c, Key))
            return;
        // Add returns false if the gift is already in the set, so this one step both checks and
        // notes the claim, before anything is given.
        if (!GiftClaims.Of(c, Occasion.CallOut, run.Id).Add(Gift))
            return;
        var goods = Presents.Named(c, Key);
        c.Give(goods);
        reply.status = VelkCallOutGiftStatus.Received;
        reply.rewardItems = goods.Rewards();
        reply.playerInfo = c.PlayerInfo();
        reply.packageItems = c.ChangedStacks();
        reply.wujiangsList = c.ChangedSummaries();
    }

    private static string Words(Call c, string key) => c.Text(c.Rules.Data["srv_phrase"][key]["text"]);

    /// <summary>
    /// Without a run it reports Received, so nothing is on offer. During a run the status is
    /// CanNotReceive until the gift is taken, because it is earned in the chat and not by a button.
    /// </summary>
    public static VelkCallOutGiftResp State(Call c)
    {
        if (c.Running(Occasion.CallOut) is not { } run)
            return new() { status = VelkCallOutGiftStatus.Received };
        bool isTaken = GiftClaims.Of(c, Occasion.CallOut, run.Id).Contains(Gift);
        return new()
        {
            giftId = run.Id,
            timesup = true,
            reminTime = c.TimeLeft(Occasion.CallOut),
            startTimeString = c.DayText(run.Days.First),
            endTimeString = c.DayText(run.Days.Last),
            content = Words(c, Key),
            ruleContent = Words(c, "callOutRules"),
            rewardItemList = Presents.Named(c, Key).Rewards(),
            status = isTaken ? VelkCallOutGiftStatus.Received : VelkCallOutGiftStatus.CanNotReceive,
        };
    }
}
