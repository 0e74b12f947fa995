/*
 * Plays the mail window as a player would, with clicks and keys, against a server that runs along
 * with the game. Letters are posted on the server behind the client's back, so the client learns
 * of them only when it asks for the list or the time; Settle lets such requests finish before the
 * next look. The tests compare three things that can drift apart: what the server holds, what the
 * session has been told and what the screen shows.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Service;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Social;

public sealed class MailScreenTests
{
    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    /// <summary>
    /// Reads the first mail list on the screen anew at each use, so it follows a change of page or
    /// a reload.
    /// </summary>
    private static IEnumerable<string> Listed => Front.GetBelow<VelkMailList>()[0].VelkData!.Select(mail => mail.title);

    private static void Post(PlayedGame game, string title, int gold) =>
        game.OnServer(c => c.Post(new(title, "Words", "Somebody"), new Goods(Purse.Gold, gold)));

    [Fact]
    public void Claiming_all_shows_one_sum_of_what_was_really_paid_and_a_letter_is_read_taken_and_thrown_away()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day1 });
        Enter();
        // Empties the player's own box and marks the letters sent to everybody as hidden, so that
        // only the four posted below can appear.
        game.Arrange(c =>
        {
            c.Shared<Mailbox>($"mail/{c.Player.Id}").Mails.Clear();
            foreach (var toEverybody in c.Rules.Data["srv_mail"].Rows)
                c.Player.Mails[int.Parse(toEverybody.Key)] = VelkPlayerMailDetail.Status_DontShow;
        });
        Post(game, "first", 10);
        // It is known already when the others come.
        Session.VelkgetMailList(null, null);
        // The first letter must have arrived in the client before the others are posted, so that
        // known and new letters have to be merged.
        Settle();
        Post(game, "second", 20);
        Post(game, "third", 30);
        Post(game, "stale", 1000);
        Sight.Follow("Mail");
        Front.GetBelow<UIPageTable>()[0].Check(2);
        Assert.Equal(["stale", "third", "second", "first"], Listed);
        // None of the four has been claimed yet, so throwing away must leave them all; the third
        // is clicked right afterwards.
        Sight.Follow("alldelete");
        int gold = Session.VelkPlayerInfo.gold;

        Click(PlaceOf(Front.GetBelow<VelkMailRowProp>().Single(row => row.VelkValue.title == "third").Object));
        Sight.Follow("Attach");
        Assert.Equal(gold + 30, Session.VelkPlayerInfo.gold);
        Frames(60);
        Strike(Key.Escape);
        Sight.Follow("Attach");
        Assert.Equal("ui_win_mailmain", Current);
        Assert.DoesNotContain("third", Listed);

        // The client still lists this letter, but the server no longer has it. Claiming all must
        // therefore pay 10 and 20: with the 30 from before that makes 60, and the sum shown is
        // x30, not x1030.
        game.OnServer(c => c.Shared<Mailbox>($"mail/{c.Player.Id}").Mails.RemoveAll(kept => kept.Mail.title == "stale"));
        Sight.Follow("allAttach");
        Frames(60);
        Assert.Equal(gold + 60, Session.VelkPlayerInfo.gold);
        // Single demands that the window shows one view for all the gold and not one for each
        // letter.
        var shown = Front.GetBelow<VelkReceivedItemView>().Single().Object.GetBelow<Label>(inactive: false);
        Assert.Equal("x30", Assert.Single(shown, label => label.Text.StartsWith('x')).Text);
        Strike(Key.Escape);
        // What lies on one page is not thrown away from the other.
        Front.GetBelow<UIPageTable>()[0].Check(1);
        // The first page is showing here, so the claimed letters on the second must survive; the
        // same button empties the list once that page is open.
        Sight.Follow("alldelete");
        Front.GetBelow<UIPageTable>()[0].Check(2);
        Assert.NotEmpty(Listed);
        Sight.Follow("alldelete");
        Assert.Empty(Listed);
    }

    [Fact]
    public void A_letter_whose_goods_were_claimed_with_the_others_stays_sealed_until_it_is_read()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day1 });
        Enter();
        // Here the statuses are cleared instead of set to hidden, so the letters to everybody turn
        // up again as new, with the player's own box empty.
        game.Arrange(c =>
        {
            c.Shared<Mailbox>($"mail/{c.Player.Id}").Mails.Clear();
            c.Player.Mails.Clear();
        });
        Sight.Follow("Mail");
        Front.GetBelow<UIPageTable>()[0].Check(2);
        Sight.Follow("allAttach");
        Frames(60);
        Strike(Key.Escape);
        // The goods have been taken, but taking them all at once does not count as reading any
        // letter.
        Assert.All(Rows(), row => Assert.True(IsSealed(row)));

        Click(PlaceOf(Rows()[0].Object));
        Strike(Key.Escape);
        // Only the letter that was opened loses its seal. The rows are fetched again, because the
        // check is about what is shown after the window has closed.
        Assert.Equal([false, true], Rows().Take(2).Select(IsSealed));

        static List<VelkMailRowProp> Rows() => [.. Front.GetBelow<VelkMailRowProp>()];
        // A letter counts as sealed if a visible sprite of this name lies below its row; inactive
        // ones are passed over.
        static bool IsSealed(VelkMailRowProp row) =>
            row.Object.GetBelow<Sprite>(inactive: false).Any(sprite => sprite.Name == "ui_yj_xinyoujian");
    }

    [Fact]
    public void News_that_are_lost_disturb_nobody_and_come_with_the_next_minute()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day1 });
        Enter();
        Sight.Follow("Mail");
        Front.GetBelow<UIPageTable>()[0].Check(2);
        Post(game, "news", 1);
        // The working line is kept, since the last part of the test puts it back to show that the
        // news was only delayed.
        var usual = game.Line;
        game.Line = (name, _, send) =>
        {
            // Only the refresh of the mail is refused; the other requests go through, so the poll
            // itself succeeds and finds out that there is news.
            if (name != "RefreshMail")
                return send();
            var refused = new ServiceStage.Exchange(name, []);
            refused.Refuse(HttpBehaviour.ExceptionConst.unkownError);
            return refused;
        };
        // The first look at the time also changes something.
        for (int minute = 0; minute < 2; minute++)
        {
            Session.VelkLoadTime(null);
            Settle();
        }
        // A failed refresh in the background must open no alert, and the letter must not be marked
        // as known either, or the next poll would not fetch it.
        Assert.False(VelkAlertView.instance.VelkOpened);
        Assert.DoesNotContain("news", Listed);
        game.Line = usual;
        Session.VelkLoadTime(null);
        Settle();
        Assert.Contains("news", Listed);
    }
}
