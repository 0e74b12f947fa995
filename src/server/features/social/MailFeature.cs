using Banners.Messages;

namespace Banners.Server;

/// <summary>Mails to everybody, of which each player sees those that his level has reached.</summary>
public sealed class MailFeature(Realm realm) : IFeature
{
    private const int Success = 0,
        Fail = 1,
        MostAtOnce = 200;

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkPlayerMailInfo>("RefreshMail", (c, _) => All(c));
        router.Map<VelkMailReq, VelkPlayerMailDetail>(
            "readMail",
            (c, q) => Raise(c, Find(c, q), VelkPlayerMailDetail.Status_Read)
        );
        router.Map<VelkMailReq, VelkClickMailAttachementResp>(
            "clickMailAttachement",
            (c, q) =>
            {
                var taken = Take(c, q);
                return new()
                {
                    status = taken.status,
                    mail = taken.mail,
                    playerInfo = c.PlayerInfo(),
                    infos = c.ChangedSummaries(),
                    packageItems = c.ChangedStacks(),
                };
            }
        );
        router.Map<VelkAllMailReq, VelkGetAllMailItemResp>(
            "getAllMailAttachement",
            (c, q) =>
                new()
                {
                    result = [.. Bounded(q).Select(one => Take(c, one))],
                    playerInfo = c.PlayerInfo(),
                    infos = c.ChangedSummaries(),
                    packageItems = c.ChangedStacks(),
                }
        );
        router.Map<VelkMailReq, VelkPlayerMailDetail>("deleteMail", Delete);
        router.Map<VelkAllMailReq, VelkListPlayerMail>(
            "deleteAllMail",
            (c, q) => new() { listMail = [.. Bounded(q).Select(one => Delete(c, one))] }
        );
    }

    public void Load(Call c, VelkMainPBRespExt main) => main.mails = All(c);

    private VelkPlayerMailInfo All(Call c) =>
        new() { dayTime = realm.SinceMidnight, mails = [.. c.Rules.Data["srv_mail"].Rows.Select(row => Mail(c, row))] };

    private VelkPlayerMailDetail Mail(Call c, Table.Row row)
    {
        string Text(string column) => c.Rules.Data.Text(row[column], realm.Options.Language);
        return new()
        {
            id = long.Parse(row.Key),
            mailType = row["goods"] == "" ? 1 : 2,
            status = c.Player.Mails.GetValueOrDefault(int.Parse(row.Key)),
            condType = VelkPlayerMailDetail.MailCond_PlayerLevel,
            condValue = row.Int("level"),
            title = Text("title"),
            content = Text("content"),
            sender = Text("sender"),
            attachements = [.. row.GoodsIn("goods").Select(g => new VelkAttachement { ItemId = g.Name, ItemNum = g.Count })],
            sendTime = NewPlayerFeature.RegisteredAt(c.Player)[..10],
        };
    }

    private VelkPlayerMailDetail Find(Call c, VelkMailReq request) =>
        c.Rules.Data["srv_mail"].Find($"{request.mailId}") is { } row && row.Int("level") <= c.Player.Level
            ? Mail(c, row)
            : throw new GameError(GameError.NoItem);

    /// <summary>A mail goes from new to read to taken to deleted, never back.</summary>
    private static VelkPlayerMailDetail Raise(Call c, VelkPlayerMailDetail mail, int status)
    {
        if (status > mail.status)
            c.Player.Mails[(int)mail.id] = mail.status = status;
        return mail;
    }

    private VelkMailResult Take(Call c, VelkMailReq request)
    {
        var mail = Find(c, request);
        if (mail.status >= VelkPlayerMailDetail.Status_Rewarded)
            return new() { status = Fail, mail = mail };
        c.Give(mail.attachements.Select(a => new Goods(a.ItemId, a.ItemNum)));
        return new() { status = Success, mail = Raise(c, mail, VelkPlayerMailDetail.Status_Rewarded) };
    }

    /// <summary>What still holds something stays.</summary>
    private VelkPlayerMailDetail Delete(Call c, VelkMailReq request)
    {
        var mail = Find(c, request);
        return mail.attachements.Count > 0 && mail.status < VelkPlayerMailDetail.Status_Rewarded
            ? mail
            : Raise(c, mail, VelkPlayerMailDetail.Status_DontShow);
    }

    private static List<VelkMailReq> Bounded(VelkAllMailReq request) =>
        request.listReq.Count <= MostAtOnce ? request.listReq : throw new GameError(GameError.Unreadable);
}
