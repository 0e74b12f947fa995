/*
 * Takes the tour through the windows of the cross arena and plays the steady player's one match a
 * day. The sights share Enter, with a lost match written into the log first where a window needs
 * one. Fight collects the worship rewards, asks for an opponent and hands over to Match, which
 * plays duel after duel, reporting each result to learn the next pairing, until one side's last
 * team has fallen.
 */
using Banners.Client;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

internal sealed class CrossArenaHabits : Habits
{
    /// <summary>
    /// The formation id whose defeat ends a match, for either side.
    /// </summary>
    private const int LastTeam = 2;

    /// <summary>The day of his last match: one a day earns a title, and he has other things to do.</summary>
    private DateOnly foughtOn;

    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_crosspvp", _ => Enter()),
            new("ui_win_crosspvp.bowed", _ => Enter("Worship1")),
            new("ui_win_crosspvp.rules", _ => Enter("Rule")),
            new("ui_win_CrossPvpFormation", _ => Enter("FormationBtn")),
            new("ui_win_CrossPvpOpp", _ => Enter("Fight")),
            new("ui_win_CrossPvpOpp.revenge", game => AfterDefeat(game, "FightRecord", "Revenge")),
            new("ui_win_fightrecord.points", game => AfterDefeat(game, "FightRecord")),
            new("ui_win_CrossPvpRank", _ => Enter("Rank")),
            new("ui_win_CrossPvpRankReward", _ => Enter("Reward")),
        ];

    // A match takes minutes, and has a test of its own; the arena's own tab does nothing in it.
    public override IEnumerable<string> Avoided => ["ui_win_CrossPvpOpp/FightBtn", "ui_win_crosspvp/HuangCheng"];

    private static void Enter(params string[] controls)
    {
        // Goes by way of the ladder and waits a little for the arena to appear. Without controls
        // he stays in its main window.
        Sight.Follow("pvpLadder", "HuangCheng");
        Frames(20);
        Sight.Follow(controls);
    }

    private static void AfterDefeat(PlayedGame game, params string[] controls)
    {
        // The lost match is written on the server, so no real one has to be played. It must be
        // there before the arena is entered, or the record would have nothing to show and no one
        // to take revenge on.
        game.Arrange(c => FightLog.Write(c.Other(Rivals.Id(30))!, c, CrossArena.Name, new(true, []), (0, -10), c.Now));
        Enter(controls);
    }

    public override bool Fight(SteadyPlayer player)
    {
        if (!Features.CrossArena.IsOpen || foughtOn == player.Today)
            return false;
        // Noted before anything is asked, so a day on which no opponent is granted is not tried
        // again. He still returns true then.
        foughtOn = player.Today;
        var state = Ask<ServerAccept, VelkInitCrossPvpInfo>(player, "initCrossPvp", new());
        // Status 1 marks a reward to be fetched, and places are counted from 1: index 0 is asked
        // for as "1".
        foreach (var (index, _) in state.worshipStaus.Index().Where(place => place.Item == 1))
            player.Do(() => Session.VelkgetWorshipReward($"{index + 1}", null, null));
        if (Ask<ServerAccept, VelkSelectCrossPvpOppResp>(player, "selectCrossPvpOpp", new()).status == 0)
            Match(player, state.formations);
        return true;
    }

    private static void Match(SteadyPlayer player, List<VelkFormation> teams)
    {
        var duel = Ask<VelkCrossFormationPB, VelkBattleResp>(player, CrossMatch.Kind, new() { formations = teams });
        while (true)
        {
            var level = duel.levelInfo ?? throw new PlayFault($"The steady player's duel was refused with status {duel.status}.");
            bool won = player.Watch(level).Won;
            // The loser's team decides. If he wins against team 1, the match goes on; if he wins
            // against team 2, or loses his own team 2, the whole match is reported and over.
            if ((won ? duel.oppFormationId : duel.myFormationId) == LastTeam)
            {
                Ask<VelkCrossPvpAllBattleEndReq, VelkCrossPvpBattleEndResp>(
                    player,
                    "CrossPvpAllBattleEnd",
                    new() { isWin = won }
                );
                return;
            }
            // Just the winning side's losses are sent, as the beaten team does not fight on. The
            // reply brings the next duel, which the loop checks for a refusal in its turn.
            var report = new VelkCrossPvpBattleEndReq
            {
                isWin = won,
                myWuJs = won ? Wounded(level.playerWarrior) : [],
                oppWuJs = won ? [] : Wounded(level.enemyWarrior),
            };
            duel = Ask<VelkCrossPvpBattleEndReq, VelkBattleResp>(player, "CrossPvpBattleEnd", report);
        }
    }

    /// <summary>A duel costs its winners half of what they had.</summary>
    private static List<VelkCrossPvpBattleWuJiang> Wounded(List<WarriorData> side) =>
        side.ConvertAll(fighter => new VelkCrossPvpBattleWuJiang
        {
            wuJ = fighter.warriorName,
            bloodloss = (int)(fighter.data.totalLife - fighter.data.life / 2),
        });

    /// <summary>
    /// The request type is a parameter of its own so that callers can write a bare new() and still
    /// send the right type.
    /// </summary>
    private static TResp Ask<TReq, TResp>(SteadyPlayer player, string name, TReq request)
        where TReq : class =>
        player.Ask<TResp>(answer => Session.VelkHttpRequest(name, request, answer, null, true, true, false));
}
