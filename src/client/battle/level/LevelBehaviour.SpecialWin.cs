using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using static Banners.Client.Soldier;

namespace Banners.Client;

// A won stage ends with one general alone before the camera.
public sealed partial class LevelBehaviour
{
    private IEnumerator PlaySpecialWin()
    {
        if (player.Count == 0)
            yield break;
        yield return StartInLevel(gameOverFx.DoGameOverShowWin());
        yield return StartInLevel(
            specId switch
            {
                Story.Village => ThankTheRescuer(),
                Story.RageLesson => CloseRageLesson(),
                _ => Cheer(),
            }
        );
        if (ChooseWinner() is { } winner)
            LeaveAlone(winner);
        else
            ClearFX();
    }

    private IEnumerator Cheer()
    {
        foreach (var unit in player.ToArray())
            unit.Win(false, false);
        yield return Wait.Seconds(0.5f);
    }

    /// <summary>None when a gate has outlasted all its defenders.</summary>
    private Soldier? ChooseWinner()
    {
        var generals = player.FindAll(unit => Alive(unit) && unit.IsWujiang && !unit.IsDoor);
        if (generals.Count == 0)
            return null;
        return specId switch
        {
            Story.Village => VillageRescuer() ?? generals[0],
            Story.RageLesson => generals[0],
            Story.Rescue => generals.Find(unit => IsNamed(unit, "sunshangxiang")) ?? generals[0],
            _ => generals[World.Random.Next(generals.Count)],
        };
    }

    private void LeaveAlone(Soldier winner)
    {
        player.Remove(winner);
        RecycleAll(player);
        player.Add(winner);
        RecycleAll(deading);
        RecycleAll(activeEnemy);
        BattleCamera.instance.PlaySpecialWin(winner.Object);
        ClearFX();
        winner.StopAll();
        foreach (var warrior in playerData.Where(w => w.warriorName == winner.Object.Name))
            winner.ReloadSoldierFx(warrior);
        winner.Win(true, false);
    }
}
