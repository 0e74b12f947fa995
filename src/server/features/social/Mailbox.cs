using Banners.Messages;
using ProtoBuf;

namespace Banners.Server;

/// <summary>The words of a mail.</summary>
public sealed record Letter(string Title, string Text, string Sender)
{
    /// <summary>The day that it is dated, when that is not today.</summary>
    public int? Day { get; init; }

    /// <summary>The player who has it written in his name.</summary>
    public string? Signature { get; init; }

    /// <summary>The row of table srv_letter from which it is, and the values in it; "" for one without a row.</summary>
    internal string Key { get; init; } = "";
    internal List<string> Values { get; init; } = [];
}

/// <summary>A player's personal mails. They lie apart from his state, which nearly every request reads.</summary>
[ProtoContract]
public sealed class Mailbox : Extensible
{
    private const int MostMails = 100,
        KeptDays = 30;

    /// <summary>The oldest first.</summary>
    [ProtoMember(1)]
    public List<KeptMail> Mails = [];

    [ProtoMember(2)]
    public long LastId;

    internal static Mailbox Of(Call c)
    {
        var box = c.Shared<Mailbox>($"mail/{c.Player.Id}");
        box.Mails.RemoveAll(kept =>
            kept.Shelved.Count == 0
            && (kept.Arrived + KeptDays <= c.Today || kept.Mail.status == VelkPlayerMailDetail.Status_DontShow)
        );
        return box;
    }

    /// <summary>
    /// In a full box it takes the place of one that is done with, else of one that holds nothing, else of the oldest. Those whose
    /// goods are put aside stay until these come back, and take no room.
    /// </summary>
    internal void Add(VelkPlayerMailDetail mail, Letter letter, int today)
    {
        var whole = Mails.FindAll(kept => kept.Shelved.Count == 0);
        if (whole.Count >= MostMails)
            Mails.Remove(
                whole.Find(kept => kept.Mail.status == VelkPlayerMailDetail.Status_Rewarded)
                    ?? whole.Find(kept => kept.Mail.attachements.Count == 0)
                    ?? whole[0]
            );
        mail.id = ++LastId;
        Mails.Add(
            new()
            {
                Mail = mail,
                Arrived = today,
                Key = letter.Key,
                Values = letter.Values,
                IsSigned = letter.Signature != null,
            }
        );
    }
}

[ProtoContract]
public sealed class KeptMail : Extensible
{
    [ProtoMember(1, IsRequired = true)]
    public VelkPlayerMailDetail Mail = new();

    /// <summary>Its time runs from this day, however it is dated: what came due during a long absence is not lost.</summary>
    [ProtoMember(2)]
    public int Arrived;

    /// <summary>Goods that the tables no longer have. They are neither taken nor lost with the rest of the mail.</summary>
    [ProtoMember(3)]
    public List<VelkAttachement> Shelved = [];

    /// <summary>Its row of table srv_letter; "" when it has none, or comes from an earlier version.</summary>
    [ProtoMember(4)]
    public string Key = "";

    [ProtoMember(5)]
    public List<string> Values = [];

    [ProtoMember(6)]
    public bool IsSigned;

    /// <summary>As the player reads it now: in his language, and without goods that nobody knows any more.</summary>
    internal VelkPlayerMailDetail For(Call c)
    {
        try
        {
            if (Key != "" && c.Rules.Data["srv_letter"].Find(Key) != null)
                Server.Mail.Word(Mail, c.Letter(Key, [.. Values]) with { Signature = IsSigned ? Mail.sender : null });
        }
        catch (FormatException)
        {
            // The row has come to ask for more than was kept: the letter stays as it was written.
        }
        return WithKnownGoods(c);
    }

    private VelkPlayerMailDetail WithKnownGoods(Call c)
    {
        bool IsKnown(VelkAttachement part) => c.Rules.Knows(part.ItemId);
        bool isTaken = Mail.status >= VelkPlayerMailDetail.Status_Rewarded;
        if (Shelved.Exists(IsKnown))
        {
            // It comes anew, without what he has had of it.
            if (isTaken)
                Mail.attachements.Clear();
            Mail.status = VelkPlayerMailDetail.Status_New;
            Arrived = c.Today;
            isTaken = false;
        }
        if (isTaken)
            Mail.attachements.RemoveAll(part => !IsKnown(part));
        else
            Shelf.Sort(Mail.attachements, Shelved, IsKnown);
        return Mail;
    }
}

public static class Mail
{
    /// <summary>A row of table srv_letter, with the values in the places {0}, {1} and so on. Whoever gets it reads it in his language.</summary>
    /// <param name="values">The cell of a text column is worded too.</param>
    public static Letter Letter(this Call c, string key, params object[] values)
    {
        var row = c.Rules.Data["srv_letter"][key];
        List<string> cells = [.. values.Select(value => $"{value}")];
        object[] words = [.. cells.Select(c.Text)];
        return new(
            string.Format(c.Text(row["title"]), words),
            string.Format(c.Text(row["content"]), words),
            c.Text(row["sender"])
        )
        {
            Key = key,
            Values = cells,
        };
    }

    /// <summary>Sends a mail to any player, and answers it as he will see it. Rivals keep none.</summary>
    public static VelkPlayerMailDetail Post(this Call to, Letter letter, params IEnumerable<Goods> goods)
    {
        var mail = Write(letter, Goods.Sum(goods), to.Realm.DateOf(letter.Day ?? to.Today));
        mail.isPersonal = true;
        if (mail.attachements.Find(part => !to.Rules.Knows(part.ItemId)) is { } unknown)
            throw new InvalidDataException($"Nothing is called \"{unknown.ItemId}\".");
        if (!to.Player.IsRival)
            Mailbox.Of(to).Add(mail, letter, to.Today);
        return mail;
    }

    internal static VelkPlayerMailDetail Write(Letter letter, List<Goods> goods, DateOnly date)
    {
        const int notice = 1,
            reward = 2;
        List<VelkAttachement> attached =
        [
            .. goods.Where(g => g.Count > 0).Select(g => new VelkAttachement { ItemId = g.Name, ItemNum = Cap.Int(g.Count) }),
        ];
        var mail = new VelkPlayerMailDetail
        {
            mailType = attached.Count == 0 ? notice : reward,
            attachements = attached,
            sendTime = $"{date:yyyy-MM-dd}",
        };
        Word(mail, letter);
        return mail;
    }

    internal static void Word(VelkPlayerMailDetail mail, Letter letter)
    {
        mail.title = letter.Title;
        mail.abs = Beginning(letter.Text);
        mail.content = letter.Text;
        mail.sender = letter.Signature ?? letter.Sender;
    }

    /// <summary>What fits into one line of the mailbox. A Chinese letter takes the room of two others.</summary>
    private static string Beginning(string text)
    {
        const int room = 56;
        string line = text.Split('\n')[0];
        int used = 0;
        string kept = string.Concat(line.EnumerateRunes().TakeWhile(letter => (used += letter.IsAscii ? 1 : 2) <= room));
        if (kept == line)
            return line;
        return (kept.LastIndexOf(' ') is > room / 2 and var lastGap ? kept[..lastGap] : kept) + "…";
    }
}
