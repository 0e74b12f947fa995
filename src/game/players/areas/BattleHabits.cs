/*
 * Stages three sights of the battle screens: the fight under way, its victory and its defeat. They
 * all begin in FightUntil, which opens a stage fight with the session's own formation and waits
 * until the wanted window is there without a dialogue over it. Victory lets the fight run to its
 * end, while Defeat breaks in and strikes down the player's side.
 */
using Banners.Client;
using Banners.Messages;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

internal sealed class BattleHabits : Habits
{
    // Staged: these fights don't begin on the campaign's map, to which their buttons lead back.
    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_battle", _ => FightUntil("ui_win_battle")) { Staged = true },
            new("ui_win_battleend", _ => Victory()) { Staged = true },
            new("ui_win_battleend.defeat", _ => Defeat()) { Staged = true },
        ];

    private static void Victory()
    {
        FightUntil("ui_win_battleend");
        // Stars and spoils come one after the other.
        Frames(90);
    }

    private static void Defeat()
    {
        FightUntil("ui_win_battle");
        var level = LevelBehaviour.instance;
        Until(() => level.IsGaming);
        var enemy = level.GetUs(Soldier.CampType.Black)[0];
        // A general with 1,000 life takes a blow of 2,000, more than he can have left. The list is
        // copied first, so that the loop does not depend on who falls meanwhile.
        foreach (var general in level.GetUs(Soldier.CampType.Red).ToList())
            general.DecHp(general.TotalLife * 2, default, enemy);
        Until(() => Current == "ui_win_battleend");
        Frames(30);
    }

    private static void FightUntil(string window)
    {
        var stage = new VelkStartPVEPB
        {
            daguanID = 1,
            xiaoguanID = 3,
            wuJiangs = [.. Session.BattleFormation.wuJiangs],
        };
        var onlooker = Onlooker.Come();
        var fight = new StageFight<VelkStartPVEPB>("PVEBattle", stage);
        UIController.instance.ChangeWindow(null, BattleTempVelkUIManager.With(fight), true, null);
        Until(() => Current == window && !VelkUIDialog.instance.isDialoging, $"the fight comes to {window}");
        onlooker.Object.Destroy();
    }
}
