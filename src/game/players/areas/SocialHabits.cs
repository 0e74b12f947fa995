/*
 * Covers mail, rankings and the details of other players. The sights lead a tourist to each
 * window, first putting a letter in the mailbox where one is needed, and OpenFirst does the shared
 * work of following a way and clicking the first row of a list. Claim is the steady player's part:
 * he collects the goods attached to his mail through session calls, without any window.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

internal sealed class SocialHabits : Habits
{
    private const int RewardTab = 2;

    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_mailmain", game => ToMail(game)),
            new("ui_win_maildetail", OpenLetter),
            new("ui_win_rank", "Rank"),
            new("ui_win_rank.ladder", "Rank", $"RankTab{VelkRankType.PVP}"),
            new("ui_win_rank.legions", "Rank", $"RankTab{VelkRankType.Army}"),
            new("ui_win_playerdetail", _ => OpenFirst<VelkRankItem>("Rank")),
            new("ui_win_playerdetail.grades", _ => HoldGeneral()) { Staged = true },
        ];

    /// <summary>He has left no letter unopened, so some come for the occasion.</summary>
    private static void ToMail(PlayedGame game)
    {
        // The server posts the letter before the mailbox is opened, so the list already holds it.
        // Its words and goods come from the first row of the mail table, which therefore must not
        // be empty.
        game.OnServer(c =>
        {
            var gift = c.Rules.Data["srv_mail"].Rows.First();
            var letter = new Letter(c.Text(gift["title"]), c.Text(gift["content"]), c.Text(gift["sender"]));
            return c.Post(letter, gift.GoodsIn("goods"));
        });
        Sight.Follow("Mail");
        UIController.instance.uiManager!.Object.GetBelow<UIPageTable>()[0].Check(RewardTab);
        Sight.Follow("alldelete");
    }

    private static void OpenLetter(PlayedGame game)
    {
        ToMail(game);
        OpenFirst<VelkMailRowProp>();
    }

    private static void HoldGeneral()
    {
        OpenFirst<VelkRankItem>("Rank");
        // This search also finds rows that are not active yet, hence the wait before pressing. At
        // least one such row must exist by the time the player's details have settled.
        var row = UIController.instance.uiManager!.Object.GetBelow<VelkPVPOpponentWuJiangItem>()[0].Object;
        Until(() => row.Active);
        Input.Press(PlaceOf(row));
    }

    /// <summary>
    /// Without a way, as in OpenLetter, it works on the window already open. It waits for a first
    /// active row, lets 30 more frames pass, and then looks the row up again, so the click goes to
    /// the row that is first by then.
    /// </summary>
    private static void OpenFirst<TRow>(params string[] way)
        where TRow : Component
    {
        Sight.Follow(way);
        Until(() => FirstRow() != null);
        Frames(30);
        Click(PlaceOf(FirstRow()!.Object));
        Settle();

        static TRow? FirstRow() => UIController.instance.uiManager!.Object.GetBelow<TRow>(inactive: false).FirstOrDefault();
    }

    public override void Claim(SteadyPlayer player)
    {
        // The list is asked for anew at each claim. FindAll makes a list of its own, so the loop
        // is not disturbed if claiming changes the mails.
        var mails = player.Ask<VelkPlayerMailInfo>(answer => Session.VelkgetMailList(answer, null)).mails;
        foreach (
            var mail in mails.FindAll(mail => mail.attachements.Count > 0 && mail.status < VelkPlayerMailDetail.Status_Rewarded)
        )
            player.Do(() => Session.VelkclickMailAttachement(mail.isPersonal, mail.id, null, null));
    }
}
