using Banners.Engine;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Players;

public sealed class EnterTests
{
    /// <summary>Nor does a double one, in windows whose main button costs something. The mark shows what the next stroke would press.</summary>
    [Fact]
    public void A_stray_Enter_spends_nothing()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day30, ShowsWarnings = true, Language = "en" });
        Enter();
        var walker = new Walker(game);
        var costly = "buypower buysilver buyConsumeGood store.good package.sale GiftGiving tavernInvite.chat wujiangdetail.study";
        foreach (string window in costly.Split(' '))
        {
            walker.Visit(Habits.AllSights().Find(sight => sight.Name == $"ui_win_{window}")!);
            int sent = game.Sent.Count;
            Strike(Key.Enter);
            Input.Strike(Key.Enter);
            Frames(3);
            Assert.True(Keyboard.Marked != null && game.Sent.Count == sent, window);
        }
    }
}
