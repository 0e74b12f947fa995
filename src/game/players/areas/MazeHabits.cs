/*
 * Plays the maze and spends its pills on the trigrams. For the steady player, Claim clears
 * hasFinished, each call of Fight takes one step in the maze, and once no step is left Fight sets
 * hasFinished, which lets Raise train with the pills gathered. The tour's ways share
 * AtTheEntrance, which resets the server's maze to a known state, or Training, which hands out
 * pills. They then press their way to the window.
 */
using Banners.Client;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.RunWays;

namespace Banners.Game.Players;

/// <summary>The maze, and the trigrams that its pills feed.</summary>
internal sealed class MazeHabits : Habits
{
    private const string End = "ui_win_bazhentubattleend",
        Trigrams = "ui_win_baguayinyang",
        TrigramPill = "item_danyao_2",
        YinYangPill = "item_danyao_3";
    /// <summary>
    /// YinYang is both the number used in requests and the index in the list of items: 0 to 7 are
    /// the trigrams and 8 is the yin-yang.
    /// </summary>
    private const int YinYang = 8,
        Layers = 8;

    private bool hasFinished;
    /// <summary>
    /// Pills that the last training could not use. Raise waits until there are more than this, so
    /// it does not ask again in vain.
    /// </summary>
    private int pillsLeft;

    private static bool IsOpen => Features.Maze.IsOpen;
    private static int Pills => Session.VelkGetPackageItemNum(TrigramPill) + Session.VelkGetPackageItemNum(YinYangPill);

    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_bazhentu.entrance", AtTheEntrance),
            new("ui_win_bazhentu", game => Inside(game)),
            new("ui_win_BaZhenTuFormation", game => Inside(game, "FightBtn")),
            new("ui_win_BaZhenTuFormation.spells", game => Inside(game, "FightBtn", "LimitBtn")),
            new(End, Fought) { Staged = true },
            new(Trigrams, game => Training(game)),
            new(Trigrams + ".pills", game => Training(game, "LevelUpBtn")),
            new(Trigrams + ".risen", game => Training(game, "LevelUpOneBtn")),
        ];

    /// <summary>A chest that is not earned yet shows its pills only while it is held; a fight has tests of its own.</summary>
    public override IEnumerable<string> Avoided => ["ui_win_bazhentu/RewardBtn", "ui_win_BaZhenTuFormation/FightBtn"];

    public override void Claim(SteadyPlayer player) => hasFinished = false;

    /// <summary>He attacks the next gate if it is no stronger than he is, and otherwise sweeps.</summary>
    public override bool Fight(SteadyPlayer player)
    {
        if (!IsOpen || hasFinished)
            return false;
        var maze = player.Ask<VelkBaZhenTuResp>(then => Session.VelkInitBaZhenTu(then, null));
        var deepest = maze.baZhenTuLayers[^1];
        var next = deepest.isPassLayer ? null : deepest.arrayInfo.Find(gate => !gate.isPass);
        // The deepest passed layer that still has a gate not passed, or null if there is none to
        // sweep.
        var swept = maze.baZhenTuLayers.FindLast(layer => layer.isPassLayer && layer.arrayInfo.Exists(gate => !gate.isPass));
        // A waiting chest comes first, as it opens the way down. Then, with attempts left and a
        // power of 1000, a next gate of 900 is attacked; one of 1200 is left for a sweep if there
        // is a layer to sweep, and attacked all the same if there is none.
        if (deepest.status == BaZhenTuRewardProp.Waits)
            GoDeeper(player, deepest.layerId);
        else if (maze.leaveCount > 0 && next != null && (swept == null || next.totalFight <= Session.VelkTopFight))
            Attack(player, deepest.layerId, next.id);
        else if (maze.leaveCount > 0 && swept != null)
            player.Do(() =>
                Session.VelkBaZhenTuSaoDang(swept.layerId, swept.arrayInfo.Find(gate => !gate.isPass)!.id, null, null)
            );
        else
            hasFinished = true;
        // True means that one step was taken and another may follow; false comes only when nothing
        // was left to do.
        return !hasFinished;
    }

    private static void GoDeeper(SteadyPlayer player, int layer)
    {
        // The chest is taken before moving on. Layer 7 is the last, so from there no next layer is
        // asked for.
        player.Do(() => Session.VelkBaZhenTuReward($"{layer}", null, null));
        if (layer < Layers - 1)
            player.Do(() => Session.VelkBaZhenTuNextLayer(null, null));
    }

    private static void Attack(SteadyPlayer player, int layer, int gate)
    {
        var start = new VlekBaZhenTuFightReq
        {
            curLayer = layer,
            guanQiaId = gate,
            wuJiangs = Session.BattleFormation.wuJiangs,
            wiseSkillIds = Session.BattleFormation.wiseSkillIds,
        };
        var outcome = player.Battle("BaZhenTuFightStart", start);
        // Names the same layer and gate as the start request, and counts the kills for the
        // generals who were sent in.
        var end = new VelkBaZhenTuBattleEndReq
        {
            curLayer = layer,
            guanQia = gate,
            isWin = outcome.Won,
            killItems = outcome.KillsOf(start.wuJiangs),
        };
        player.Do(() => Session.VelkBaZhenTuBattleEnd(end, null, null));
    }

    /// <summary>Once the day's pills are in: the yin-yang first, then the lowest trigrams, a level each.</summary>
    public override void Raise(SteadyPlayer player)
    {
        if (!IsOpen || !hasFinished || Pills <= pillsLeft)
            return;
        // The yin-yang goes first because its level limits how far the trigrams may rise, as
        // Lowest works out.
        var state = Train(player, then => Session.VelkLevelUpBaGuaAuto(YinYang, then, null));
        // Each reply replaces the state, so the lowest is chosen again after every level. The loop
        // ends when the trigram pills are gone or no trigram can rise.
        while (Session.VelkGetPackageItemNum(TrigramPill) > 0 && Lowest(state) is { } lowest)
            state = Train(player, then => Session.VelkLevelUpBaGuaOnce(lowest.type, then, null));
        pillsLeft = Pills;
    }

    private static VelkBaGuaYinYangInitResp Train(SteadyPlayer player, Action<Action<VelkBaGuaLevelUpResp>> request) =>
        player.Ask(request).baguaResp!;

    private static VelkBaGuaItem? Lowest(VelkBaGuaYinYangInitResp state)
    {
        // With a maxLevel of 40, the yin-yang at 10 and an allowance of 5, trigrams may rise to
        // 15; one already at 15 is passed over. Null means that none is below the limit.
        int reach = Math.Min(state.maxLevel, state.items[YinYang].level + state.BaGuaOverYinYangLevel);
        return state.items.Take(YinYang).Where(item => item.level < reach).MinBy(item => item.level);
    }

    // ---- the tourist's ways ----

    private static void AtTheEntrance(PlayedGame game)
    {
        game.Arrange(c =>
        {
            c.Player.Attempts = new();
            // Whatever he has broken before, the deepest layer has gates left.
            if (c.Shared<Maze>($"maze/{c.Player.Id}").Layers is not [.., var deepest])
                return;
            deepest.Passed = deepest.ChestTaken = false;
            // Numbers start at 0, so the third and sixth gates are passed and the others open. The
            // window thus shows both kinds.
            foreach (var (number, gate) in deepest.Gates.Index())
                gate.Passed = number is 2 or 5;
        });
        Visit("bazhentu");
    }

    public static void Inside(PlayedGame game, params string[] controls)
    {
        AtTheEntrance(game);
        PlayedGame.Press("StartFight");
        // The button appears some time after the press, so following further controls at once
        // could miss it.
        PlayedGame.Until(() => PlayedGame.Shows("FightBtn"));
        Sight.Follow(controls);
    }

    private static void Fought(PlayedGame game)
    {
        Inside(game, "FightBtn");
        Decide("FightBtn", wins: true, End);
    }

    private static void Training(PlayedGame game, params string[] controls)
    {
        game.Arrange(c =>
        {
            // A partly filled first trigram and twelve pills give the training windows something
            // to show and to spend.
            c.Player.Trigrams[0] = new() { Level = 1, Exp = 50 };
            c.Give(TrigramPill, 12);
        });
        Sight.Follow(["BaGua", .. controls]);
    }
}
