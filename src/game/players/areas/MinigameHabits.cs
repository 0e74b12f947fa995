/*
 * Plays the roulette, the dice board and the melon game, both as windows to be shown and as daily
 * gains for the steady player. Claim runs Spin and Travel only while their activities are shown,
 * and each first asks for the present state and then acts on it. The melon ways build on each
 * other: ToMelons brings the clock and the main screen to the right point, Eat starts the game and
 * taps, and EatAll waits for its end.
 */
using Banners.Messages;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

/// <summary>The wheel, the dice board and the melons.</summary>
internal sealed class MinigameHabits : Habits
{
    private const int Claimable = 1,
        Ten = 10;

    /// <summary>Gold that he has before he pays for ten spins.</summary>
    private const int Wealthy = 800;

    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_roulette", game => RewardHabits.Visit(game, Occasion.Roulette, "Roulette")),
            new("ui_win_roulette.won", game => RewardHabits.Visit(game, Occasion.Roulette, "Roulette", "RouletteBtn")),
            new("ui_win_bigMillionaire", game => RewardHabits.Visit(game, Occasion.Dice, "BigMillionaire")),
            new("ui_win_bigMillionaire.thrown", game => RewardHabits.Visit(game, Occasion.Dice, "BigMillionaire", "throwBtn")),
            new("ui_win_eatwatermelon", ToMelons),
            new("ui_win_eatwatermelon.eating", game => Eat(game, taps: 16)),
            new("ui_win_eatwatermelon.full", EatAll),
        ];

    // ---- the steady player ----

    public override void Claim(SteadyPlayer player)
    {
        if (Session.VelkShowRouletteActivity)
            Spin(player);
        if (Session.VelkShowDiceActivity)
            Travel(player);
    }

    private static void Spin(SteadyPlayer player)
    {
        var wheel = player.Ask<VelkRouletteResp>(answer => Session.VelkInitRoulette(answer, null));
        if (wheel.isFree)
            player.Do(() => Session.VelkStartRoulette(true, null, null));
        // The paid ten is bought only below ten spins: at a count of 9 with 800 gold he pays, at
        // 10 he doesn't, however rich he is.
        if (wheel.rouletteCount < Ten && Session.VelkPlayerInfo.gold >= Wealthy)
            player.Do(() => Session.VelkStartRoulette(false, null, null));
        foreach (var box in wheel.rewards.FindAll(box => box.status == Claimable))
            player.Do(() => Session.VelkRewardRoulette(box.needCount, null, null));
    }

    private static void Travel(SteadyPlayer player)
    {
        var board = player.Ask<VelkDiceResp>(Session.VelkInitBigMillionaire);
        // Whole division drops an unfinished price: 1250 gold spent at 100 a throw, with none
        // thrown, leaves 12, taken as one ten and two singles. Each reply replaces the board, so
        // the laps below are those after the last throw.
        for (int left = board.useGold / board.diceNeedGold - board.diceCount; left > 0; left -= left >= Ten ? Ten : 1)
            board = player
                .Ask<VelkStartDiceResp>(
                    left >= Ten ? Session.VelkStartThrowTenBigMillionaire : Session.VelkstartThrowBigMillionaire
                )
                .resp!;
        // One claim for each lap from the next rewarded one to the last completed: from 2 with 4
        // laps done makes three claims, and a next reward beyond the laps makes none.
        for (int lap = board.lapRewardItem!.needCount; lap <= board.laps; lap++)
            player.Do(() => Session.VelkBoxRewardBigMillionaire(null));
    }

    // ---- ways ----

    public static void ToMelons(PlayedGame game)
    {
        // If every sitting of today has been taken, only another day offers one.
        if (Session.VelkFreePowerInit.times.TrueForAll(sitting => sitting.received))
            game.Skip(TimeSpan.FromDays(1));
        if (Session.VelkFreePowerInit is { freePowerType: 2 } meal)
            Session.VelkGetFreePower(meal.id, Session.VelkGetFreePowerWuJiangs()[0].name, 0, null, null);
        Settle();
        game.Skip(TimeSpan.FromMinutes(21));
        // The main screen is rebuilt after the jump in time, before its button is sought.
        RewardHabits.Reenter();
        Sight.Follow("FreePower");
    }

    public static void Eat(PlayedGame game, int taps)
    {
        ToMelons(game);
        Sight.Follow("Sure");
        for (int i = 0; i < taps; i++)
            Press("EatBtn");
    }

    private static void EatAll(PlayedGame game)
    {
        Eat(game, taps: 1);
        // After a single tap 480 frames pass, and only then is the success button waited for.
        Frames(16 * 30);
        Until(() => Shows("SuccessSure"));
    }
}
