/*
 * Lets a player change his name and head picture and send feedback. Both forms of renaming run
 * through Rename, so checks and price are the same. Refusals are told in the reply and not thrown,
 * and the replies about name and head are built after the change, so they show what holds now.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The player window: name, head picture and reports to the makers.</summary>
public sealed class ProfileFeature : IFeature
{
    public void Map(Router router)
    {
        router.Map<VelkChangeNickNameReq, VelkChangeNicknameResp>("changeNickName", Rename, bare: RenameBriefly);
        router.Map<VelkChooseHeadReq, VelkChatInfo>("chooseChatHead", ChooseHead);
        router.Map<UpdateBugReq, UpdateBugRes>("playerFeedback", Report);
    }

    /// <summary>The same rules and the same price; "1" tells that it is done.</summary>
    private static ServerAccept RenameBriefly(Call c, ServerAccept request) =>
        new() { accStr = Rename(c, new() { modifiedname = request.accStr }).changenameStatus == 0 ? "1" : "0" };

    private static VelkChangeNicknameResp Rename(Call c, VelkChangeNickNameReq request)
    {
        // RenameBriefly compares with a literal 0, so done has to keep that value.
        const int done = 0,
            taken = 1,
            invalid = 2,
            tooPoor = 3;
        var player = c.Player;
        // The order matters: the gold is taken in the last test, so an invalid or used name costs
        // nothing, and reaching done means that the price has been paid.
        int status =
            !NewPlayerFeature.IsNickname(request.modifiedname) ? invalid
            : c.Database.IsNicknameTaken(c.Zone, request.modifiedname) ? taken
            : !c.Take(Purse.Gold, c.PlayerInfo().changenamePrice) ? tooPoor
            : done;
        if (status == done)
        {
            player.NickName = request.modifiedname;
            player.Renames++;
        }
        return new() { playerinfo = c.PlayerInfo(), changenameStatus = status };
    }

    /// <summary>Answers the head that holds from now on, also when the wish was refused.</summary>
    private static VelkChatInfo ChooseHead(Call c, VelkChooseHeadReq request)
    {
        // Only a general whom the player has can be his head. Asking for the present head again
        // counts as success.
        if (c.Player.General(request.wuJiangId) != null)
            c.Player.Head = request.wuJiangId;
        return new()
        {
            headTex = c.Player.Head,
            success = c.Player.Head == request.wuJiangId,
            time = request.time,
            serverTime = c.Now,
        };
    }

    private static UpdateBugRes Report(Call c, UpdateBugReq request)
    {
        const int longestTitle = 200,
            longestText = 4000,
            perDay = 20;
        if (request.title.Length is 0 or > longestTitle || request.text.Length is 0 or > longestText)
            return new();
        // Comes after the check of the lengths, so an empty or overlong report uses up none of the
        // 20 attempts.
        if (!new Attempts(c, "feedback", perDay).Use())
            return new();
        c.Database.AddFeedback(DateTimeOffset.FromUnixTimeMilliseconds(c.Now), c.Zone, c.Player.Id, request.title, request.text);
        return new() { result = true };
    }
}
