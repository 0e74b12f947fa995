using Banners.Client;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

internal sealed class KingHabits : Habits
{
    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_friendbattle", Spar) { Staged = true },
            new("ui_win_wangzheoppformation", _ => Show("ui_win_wangzheoppformation", new VelkWangZheRankPlayerInfo()))
            {
                Staged = true,
            },
        ];

    /// <summary>As a legion opens it, with the day's count.</summary>
    private static void Spar(PlayedGame game)
    {
        var own = game.OnServer(CardOf);
        var other = game.OnServer(c => CardOf(c.Other(Rivals.Id(9))!));
        Show("ui_win_friendbattle", own, other, (Action<VelkPlayerBaseInfo, VelkPlayerBaseInfo>)((_, _) => { }), 1, 5);
        Frames(30);

        static VelkPlayerBaseInfo CardOf(Call lord) => lord.Card(lord.BattleFormation());
    }
}
