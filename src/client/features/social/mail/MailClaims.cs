using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Tells the player what his letters have brought. Each window has one, and keeps its pop-up in it.</summary>
internal sealed class MailClaims(SceneObject window)
{
    private const int Success = 0,
        Expired = 2;

    private SceneObject? viewObj;
    private List<string> owned = [];
    private int gold;

    public static bool CanClaim(VelkPlayerMailDetail mail) =>
        mail.status != VelkPlayerMailDetail.Status_Rewarded && mail.attachements.Count > 0;

    public static void TellExpired() => Hint(Local("Mail_Expired"));

    /// <summary>Before the request: what is there already.</summary>
    public void Begin()
    {
        owned = Session.GetAllWuJiangNames();
        gold = Player.gold;
    }

    /// <summary>Only what has really been paid is shown, each kind of thing once.</summary>
    public void End(List<(VelkPlayerMailDetail Mail, int Result)> claims)
    {
        if (claims.Exists(claim => claim.Result == Expired))
            TellExpired();
        List<VelkRewardItem> paid =
        [
            .. claims
                .Where(claim => claim.Result == Success)
                .SelectMany(claim => claim.Mail.attachements)
                .GroupBy(attached => attached.ItemId)
                .Select(same => new VelkRewardItem
                {
                    itemName = same.Key,
                    count = int.CreateSaturating(same.Sum(attached => (long)attached.ItemNum)),
                }),
        ];
        if (paid.Count > 0)
            VelkReceivedItemView.ShowReceivedItemView(window, viewObj, paid, owned, view => viewObj = view);
        PublisherReports.GainedGold(gold, "RewardMail");
    }
}
