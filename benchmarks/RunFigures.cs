/*
 * Counts how many places of each mode the steady player's team wins, at several ages of his save.
 * Run first collects the roads: Roads opens a game on a save, and Siege, Tower, Passes and Maze
 * ask its server for the battle of each place without fighting it. Only when those games are
 * closed does Run fight the collected levels in BlindFights and print the wins beside the bounds
 * of each road. The games share the static client session, so they are opened one after another.
 */
using Banners.Client;
using Banners.Game.Players;
using Banners.Messages;
using Banners.Server;

namespace Banners.Bench;

/// <summary>
/// How far the steady player's best five come in tower, siege, passes and maze, in real fights and unhurt at each place.
/// The first places must fall when a mode is young, and something must be left after a month.
/// </summary>
internal static class RunFigures
{
    /// <summary>
    /// Least and Most bound the number of places won, not the furthest place reached.
    /// </summary>
    private sealed record Road(string Name, int Least, int Most, List<LevelInfo> Places);

    public static void Run()
    {
        // The levels come from the server's rules, so the saves chosen below move along when an
        // unlock level changes.
        var (passesOpen, mazeOpens) = Save.Day1.Ask(c => (c.Rules.Unlock("gates").Level, c.Rules.Unlock("maze").Level));
        List<Road> roads =
        [
            .. Roads(Save.Day1, player => [Siege(player, 2, 6), Tower(player, 2, 5)]),
            .. Roads(Saves.Reaching(passesOpen), player => [Passes(player, 2, 6)]),
            .. Roads(Saves.Reaching(mazeOpens), player => [Maze(player, 1, 4)]),
            .. Roads(Save.Day7, player => [Siege(player, 6, 9), Tower(player, 5, 8), Passes(player, 4, 9), Maze(player, 1, 5)]),
            .. Roads(
                Save.Day30,
                player => [Siege(player, 8, 9), Tower(player, 9, 10), Passes(player, 9, 14), Maze(player, 5, 7)]
            ),
        ];
        using var blind = new BlindFights();
        foreach (var road in roads)
        {
            // Each place is fought whatever happened at the one before: wins at the first, second
            // and fourth place alone count as three.
            var fights = road.Places.ConvertAll(level => blind.Ground.Fight(level)!);
            Figure.PrintBetween($"{road.Name}: won of {fights.Count}", fights.Count(fight => fight.isWin), road.Least, road.Most);
            Console.WriteLine(
                $"  survivors {string.Join(' ', fights.Select(fight => fight.isWin ? $"{fight.alivePlayerCnt}" : "-"))}"
            );
        }
    }

    private static List<Road> Roads(Save save, Func<Visitor, List<Road>> roads)
    {
        using var game = new PlayedGame(new(Figure.Installed) { Save = save });
        var player = new Visitor(game, new(game));
        int level = VelkHttpWrapper.instance.VelkPlayerInfo.Level;
        // ConvertAll works at once, so all levels are fetched before the game is disposed. A save
        // of 7 days at level 20 turns "floors" into "Day 7, level 20, floors".
        return roads(player).ConvertAll(road => road with { Name = $"Day {save.Days}, level {level}, {road.Name}" });
    }

    private sealed record Visitor(PlayedGame Game, SteadyPlayer Player)
    {
        /// <summary>
        /// Worked out again at each read. Siege, Tower and Passes read it once and send the same
        /// team to all their places.
        /// </summary>
        public List<string> Team => RunWays.BestOf(0, _ => false);
        public List<string> WiseSkills => VelkHttpWrapper.instance.BattleFormation.wiseSkillIds;

        /// <summary>
        /// The mode and the start request must belong together, because the first sets the position
        /// on the server and the second asks for the battle there.
        /// </summary>
        public List<LevelInfo> Along<T>(string mode, int places, string start, T request)
            where T : class =>
            [
                .. Enumerable
                    .Range(0, places)
                    .Select(place =>
                    {
                        // Positions count from zero. The run is restarted for each place, so
                        // nothing carries over from the place before.
                        Game.OnServer(c => Server.Run.Restart(c, mode).Position = place);
                        return Player.Battle(start, request).Level;
                    }),
            ];
    }

    private static Road Siege(Visitor at, int least, int most)
    {
        var request = new VelkAlwaysAttackBattleReq { wuJiangs = at.Team, wiseSkillIds = at.WiseSkills };
        return new("cities", least, most, at.Along("endless", 10, "AlwaysAttackBattle", request));
    }

    private static Road Tower(Visitor at, int least, int most)
    {
        var request = new VelkTongTianBattleReq { wuJiangs = at.Team, wiseSkillIds = at.WiseSkills };
        return new("floors", least, most, at.Along("tower", 10, "TongTianBattle", request));
    }

    private static Road Passes(Visitor at, int least, int most)
    {
        var request = new VelkGuoGuanBattleReq { wuJiangs = at.Team, wiseSkillIds = at.WiseSkills };
        return new("passes", least, most, at.Along("gates", 15, "GuoGuanBattle", request));
    }

    /// <summary>The last gate of each layer.</summary>
    private static Road Maze(Visitor at, int least, int most)
    {
        var session = VelkHttpWrapper.instance;
        // With the old layers cleared, the client's call on the next line has to bring the first
        // one back, since the loop reaches for layer 0 straight away.
        at.Game.OnServer(c => c.Shared<Maze>($"maze/{c.Player.Id}").Layers.Clear());
        at.Player.Do(() => session.VelkInitBaZhenTu(null, null));
        List<LevelInfo> gates = [];
        for (int layer = 0; layer < 8; layer++)
        {
            // No gate is fought on the way. The chest is marked as taken on the server before the
            // client asks for the next layer, and the battle requested afterwards still names the
            // current one.
            at.Game.OnServer(c => c.Shared<Maze>($"maze/{c.Player.Id}").Layers[layer].ChestTaken = true);
            at.Player.Do(() => session.VelkBaZhenTuNextLayer(null, null));
            var request = new VlekBaZhenTuFightReq
            {
                curLayer = layer,
                guanQiaId = 7,
                wuJiangs = at.Team,
                wiseSkillIds = at.WiseSkills,
            };
            gates.Add(at.Player.Battle("BaZhenTuFightStart", request).Level);
        }
        return new("maze layers", least, most, gates);
    }
}
