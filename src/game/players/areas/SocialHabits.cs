using Banners.Messages;

namespace Banners.Game.Players;

internal sealed class SocialHabits : Habits
{
    public override void Claim(SteadyPlayer player)
    {
        var mails = player.Ask<VelkPlayerMailInfo>(answer => Session.VelkgetMailList(answer, null)).mails;
        foreach (
            var mail in mails.FindAll(mail => mail.attachements.Count > 0 && mail.status < VelkPlayerMailDetail.Status_Rewarded)
        )
            player.Do(() => Session.VelkclickMailAttachement(mail.isPersonal, mail.id, null, null));
    }
}
