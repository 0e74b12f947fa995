using Banners.Messages;
using static Banners.Messages.VelkPlayerMailDetail;

namespace Banners.Server;

/// <summary>A player's own mails, and those to everybody, of which he sees the ones that his level or VIP level has reached.</summary>
public sealed class MailFeature : IFeature
{
    private const int Success = 0,
        Fail = 1,
        Expired = 2,
        MostAtOnce = 200;

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkPlayerMailInfo>("RefreshMail", (c, _) => All(c));
        router.Map<VelkMailReq, VelkPlayerMailDetail>("readMail", Read);
        router.Map<VelkMailReq, VelkClickMailAttachementResp>("clickMailAttachement", ClaimOne);
        router.Map<VelkAllMailReq, VelkGetAllMailItemResp>("getAllMailAttachement", ClaimMany);
        router.Map<VelkMailReq, VelkPlayerMailDetail>("deleteMail", Delete);
        router.Map<VelkAllMailReq, VelkListPlayerMail>("deleteAllMail", DeleteMany);
    }

    public void Load(Call c, VelkMainPBRespExt main) => main.mails = All(c);

    /// <summary>The client has all mails to everybody since the whole state; only personal ones can be news to it.</summary>
    public void Times(Call c, VelkLoadTimeResp times)
    {
        times.mails = new() { dayTime = c.SinceMidnight, mails = [.. Personal(c).Where(mail => mail.status == Status_New)] };
        times.hasMail = times.mails.mails.Count > 0;
        times.dealings = HashCode.Combine(times.dealings, Mailbox.Of(c).LastId);
    }

    /// <summary>The newest first.</summary>
    private static VelkPlayerMailInfo All(Call c) =>
        new()
        {
            dayTime = c.SinceMidnight,
            mails = [.. Personal(c).Reverse(), .. c.Rules.Data["srv_mail"].Rows.Select(row => ToEverybody(c, row)).Where(IsKept)],
        };

    private static IEnumerable<VelkPlayerMailDetail> Personal(Call c) =>
        Mailbox.Of(c).Mails.Select(kept => kept.For(c)).Where(IsKept);

    private static bool IsKept(VelkPlayerMailDetail mail) => mail.status != Status_DontShow;

    private static VelkPlayerMailDetail ToEverybody(Call c, Table.Row row)
    {
        var letter = new Letter(c.Text(row["title"]), c.Text(row["content"]), c.Text(row["sender"]));
        var mail = Mail.Write(letter, row.GoodsIn("goods"), c.Realm.DateOf(c.Realm.DayOf(c.Player.Created)));
        mail.id = int.Parse(row.Key);
        mail.status = c.Player.Mails.GetValueOrDefault((int)mail.id);
        mail.isSealed = c.Player.SealedMails.Contains((int)mail.id);
        mail.condType = row.Int("vip") > 0 ? MailCond_VipLevel : MailCond_PlayerLevel;
        mail.condValue = row.Int(row.Int("vip") > 0 ? "vip" : "level");
        // Nobody has noted the day on which a player reached what the letter honours.
        if (mail.condType == MailCond_VipLevel || mail.condValue > 1)
            mail.sendTime = "";
        return mail;
    }

    /// <summary>Null for one that has expired, or never was the player's.</summary>
    private static VelkPlayerMailDetail? Find(Call c, VelkMailReq request)
    {
        if (request.isPersonal)
            return Personal(c).FirstOrDefault(mail => mail.id == request.mailId);
        if (c.Rules.Data["srv_mail"].Find($"{request.mailId}") is not { } row)
            return null;
        var mail = ToEverybody(c, row);
        return mail.condValue <= (mail.condType == MailCond_VipLevel ? Vip.Level(c) : c.Player.Level) ? mail : null;
    }

    /// <summary>Stands for a mail that is gone. An error in its place would fail a whole list for one stale mail.</summary>
    private static VelkPlayerMailDetail Gone(VelkMailReq request, int status) =>
        new()
        {
            id = request.mailId,
            isPersonal = request.isPersonal,
            status = status,
        };

    /// <summary>A mail goes from new to read to taken to deleted, never back.</summary>
    private static VelkPlayerMailDetail Raise(Call c, VelkPlayerMailDetail mail, int status)
    {
        mail.status = Math.Max(mail.status, status);
        if (!mail.isPersonal)
            c.Player.Mails[(int)mail.id] = mail.status;
        return mail;
    }

    /// <summary>One that holds nothing is done with; merely read, it would keep the red dot burning.</summary>
    private static VelkPlayerMailDetail Read(Call c, VelkMailReq request)
    {
        if (Find(c, request) is not { } mail)
            return Gone(request, Status_Rewarded);
        if (mail.isSealed)
            c.Player.SealedMails.Remove((int)mail.id);
        mail.isSealed = false;
        return Raise(c, mail, mail.attachements.Count > 0 ? Status_Read : Status_Rewarded);
    }

    private static VelkMailResult Claim(Call c, VelkMailReq request)
    {
        if (Find(c, request) is not { } mail)
            return new() { status = Expired, mail = Gone(request, Status_Rewarded) };
        if (mail.status >= Status_Rewarded)
            return new() { status = Fail, mail = mail };
        c.Give(mail.attachements.Select(part => new Goods(part.ItemId, part.ItemNum)));
        if (!mail.isPersonal && mail.status == Status_New)
        {
            mail.isSealed = true;
            c.Player.SealedMails.Add((int)mail.id);
        }
        return new() { status = Success, mail = Raise(c, mail, Status_Rewarded) };
    }

    private static VelkClickMailAttachementResp ClaimOne(Call c, VelkMailReq request)
    {
        var result = Claim(c, request);
        return new()
        {
            status = result.status,
            mail = result.mail,
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }

    private static VelkGetAllMailItemResp ClaimMany(Call c, VelkAllMailReq request) =>
        new()
        {
            result = Bounded(request).ConvertAll(one => Claim(c, one)),
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };

    /// <summary>What still holds something stays.</summary>
    private static VelkPlayerMailDetail Delete(Call c, VelkMailReq request)
    {
        if (Find(c, request) is not { } mail)
            return Gone(request, Status_DontShow);
        return mail.attachements.Count > 0 && mail.status < Status_Rewarded ? mail : Raise(c, mail, Status_DontShow);
    }

    private static VelkListPlayerMail DeleteMany(Call c, VelkAllMailReq request) =>
        new() { listMail = Bounded(request).ConvertAll(one => Delete(c, one)) };

    private static List<VelkMailReq> Bounded(VelkAllMailReq request) =>
        request.listReq.Count <= MostAtOnce ? request.listReq : throw new GameError(GameError.Unreadable);
}
