using Banners.Client;
using Banners.Game;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Modes;

/// <summary>A new player who has been given a level, five generals and three chapters, so that the side modes are open.</summary>
internal static class Veteran
{
    public static void Enter(PlayedGame game, int level = 40)
    {
        PlayedGame.Enter();
        Onlooker.Come().TappingFrames = null;
        Settle();
        Until(() => !VelkUIDialog.instance.isDialoging);
        game.Arrange(c =>
        {
            c.Player.Level = level;
            c.Give(((string[])["zhangfei", "wangyi", "weiyan", "guojia"]).Select(name => new Goods($"wujiang_{name}", 1)));
            c.Give(Purse.Silver, 100_000);
            c.Player.Generals.ForEach(general => general.Level = level);
            c.Player.Formation = [.. c.Player.Generals.Select(general => general.Name).Take(Team.Slots)];
            foreach (var stage in c.Rules.Stages.Normal.Take(30))
                c.Player.Campaign.Stages[stage.Key] = new() { Stars = 3 };
        });
        // The main screen lays out its entries when it opens.
        UIController.instance.ResetMain(Restart.StartWindow, true, null);
        Settle();
        UIController.instance.ResetMain(MainWindow, false, null);
        new Walker(game).GoHome();
    }
}
