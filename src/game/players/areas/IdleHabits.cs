/*
 * Plays the idle stage and the city defence once a day, and shows their windows to the tourist.
 * Fight opens the round, Patrol takes the first mode and Defend the second. Both raise the weakest
 * general until the stage's level is reached, fight one battle and report its end. The sights
 * enter by the mode's tab instead, and End forces the result rather than waiting for it.
 */
using Banners.Client;
using Banners.Messages;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

/// <summary>The idle stage and the city defence.</summary>
internal sealed class IdleHabits : Habits
{
    /// <summary>Enemies have so many levels for each stage.</summary>
    private const int LevelsAStage = 5;

    /// <summary>
    /// The day of the last round. It starts at the earliest date there is, so the first call finds
    /// a day not yet played.
    /// </summary>
    private DateOnly lastRound;

    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_guaji", _ => StageModeHabits.ToMode("GuaJi")),
            new("ui_win_guajibossbattle", _ => Charge("GuaJi", "ui_win_guajibossbattle")) { Staged = true },
            new("ui_win_guajibossbattleend", _ => End("GuaJi", "ui_win_guajibossbattle", won: false)) { Staged = true },
            new("ui_win_shoucheng", _ => StageModeHabits.ToMode("ShouCheng")),
            new("ui_win_shouchengbattle", _ => Charge("ShouCheng", "ui_win_shouchengbattle")) { Staged = true },
            new("ui_win_shouchengbattleend", _ => End("ShouCheng", "ui_win_shouchengbattle", won: true)) { Staged = true },
            new("ui_win_shouchengbattleend.defeat", _ => End("ShouCheng", "ui_win_shouchengbattle", won: false))
            {
                Staged = true,
            },
        ];

    public override IEnumerable<string> Avoided =>
        ["ui_win_guaji/Challenge", "ui_win_guaji/GuaJi", "ui_win_shoucheng/Challenge", "ui_win_shoucheng/ShouCheng"];

    /// <summary>Once a day he spends the silver of both modes, and fights the next stage where his three have its level.</summary>
    public override bool Fight(SteadyPlayer player)
    {
        int level = Session.VelkPlayerInfo.Level;
        if (lastRound == player.Today || !Features.IdleStage.IsOpen)
            return false;
        // Noted before the round and not after it, so a round cut short by lack of silver is not
        // begun again on the same day.
        lastRound = player.Today;
        Patrol(player);
        if (Features.Immortal.IsOpen)
            Defend(player);
        return true;
    }

    private static void Patrol(SteadyPlayer player)
    {
        // From here on each reply replaces the state, so levels and silver are the server's and
        // are not reckoned here.
        var state = Ask<GuajiPlayerInfo, GuajiResp>(player, "enterGuanQia", new()).playerData!;
        // The weakest is chosen anew after each step. For stage 4 the loop goes on until nobody is
        // below level 20.
        while (state.guanQiaWuJiangList.MinBy(general => general.Lv) is { } weakest && weakest.Lv < LevelsAStage * state.guaQia)
        {
            // Leaves before the battle: if the weakest cannot afford even one level, the stage is
            // not fought today.
            if (weakest.level1 > state.sliver)
                return;
            // At a price of 1000 for ten levels, 3000 silver gives the big step 2 and 2999 the
            // small step 1. The product is reckoned in long and cannot overflow.
            var step = new LevelData { wujiangming = weakest.nickName, LevelUp = StepFor(weakest.level10, state.sliver) };
            state = Ask<LevelData, PlayerData>(player, "updateWuJiangLevel", step);
        }
        var outcome = player.Battle("enterFight", new TiaozhanGuajiData());
        // The life of the first enemy goes into the report only after a win; a lost battle reports
        // 0.
        var end = new GuajiBossBattleEndReq
        {
            isKill = outcome.Won,
            hurt = outcome.Won ? (int)outcome.Level.enemyWarrior[0].data.life : 0,
        };
        Ask<GuajiBossBattleEndReq, GuajiBossBattleEndResp>(player, "fightEnd", end);
    }

    private static void Defend(SteadyPlayer player)
    {
        var city = Ask<ShouChengEnterSceneReq, ShouChengEnterSceneRes>(player, "enterDefenceCityUi", new());
        // The first reply has another type than those to the level requests, so its generals and
        // silver are moved into their form and one loop can serve both. The stage number is still
        // read from the first reply.
        var state = new ShouchengPlayerData { guanQiaWuJiangList = city.guanQiaWuJiangList, sliver = city.sliver };
        while (
            state.guanQiaWuJiangList.MinBy(general => general.Lv) is { } weakest
            && weakest.Lv < LevelsAStage * city.currentGuanQia
        )
        {
            // As on patrol, too little silver means no battle.
            if (weakest.level1 > state.sliver)
                return;
            var step = new ShouchengLevelData
            {
                wujiangming = weakest.nickName,
                LevelUp = StepFor(weakest.level10, state.sliver),
            };
            state = Ask<ShouchengLevelData, ShouchengPlayerData>(player, "updateDefenceCityWuJiangLevel", step);
        }
        bool won = player.Battle("enterDefenceCityFight", new TiaozhanShouchengData()).Won;
        // The defence reports only whether it was won.
        Ask<ShouchengBattleEndReq, ShouchengBattleEndResp>(player, "defenceCityFightEnd", new() { isWin = won });
    }

    /// <summary>Ten levels at once where all three can have them.</summary>
    private static int StepFor(int priceOfTen, int silver) => 3L * priceOfTen <= silver ? 2 : 1;

    /// <summary>
    /// Sends a request by its name and gives back the typed answer, which lets the loops above read
    /// as plain steps.
    /// </summary>
    private static TReply Ask<TRequest, TReply>(SteadyPlayer player, string name, TRequest request)
        where TRequest : class =>
        player.Ask<TReply>(answer => Session.VelkHttpRequest(name, request, answer, null, true, true, false));

    // ---- the tourist's ways ----

    private static void Charge(string tab, string battle)
    {
        // The tab must be open before its challenge can be pressed; after that the battle's window
        // is awaited.
        StageModeHabits.ToMode(tab);
        Press("Challenge");
        BossHabits.Watch(battle);
    }

    private static void End(string tab, string battle, bool won)
    {
        Charge(tab, battle);
        // Ends the running battle at once, a loss counting as time run out. It needs the battle
        // that Charge has brought up.
        LevelBehaviour.instance.OnGameOver(won ? LevelBehaviour.GameOverType.Win : LevelBehaviour.GameOverType.TimeOut);
        // The closing window bears the battle's name with end added, and gets thirty more frames
        // once it is there.
        Until(() => Current == battle + "end");
        Frames(30);
    }
}
