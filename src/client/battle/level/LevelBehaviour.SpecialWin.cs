using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using static Banners.Client.Soldier;

namespace Banners.Client;

// A won stage ends with one general alone before the camera, any other victory with the whole team.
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
        ClearFieldFor([winner]);
        BattleCamera.instance.PlaySpecialWin(winner.Object);
        ClearFX();
        Honour(winner, speaks: true);
    }

    private IEnumerator ShowVictory()
    {
        yield return StartInLevel(gameOverFx.DoGameOverShowWin());
        ClearFX();
        var winners = player.FindAll(unit => Alive(unit) && unit.IsWujiang);
        // Poison may have taken the last of them meanwhile.
        if (winners.Count == 0)
            yield break;
        ClearFieldFor(winners);
        BattleCamera.instance.ShowTeam(LineUpWinners(winners));
        int speaker = World.Random.Next(winners.Count);
        foreach (var (index, winner) in winners.Index())
            Honour(winner, speaks: index == speaker);
    }

    /// <summary>In rows before the camera, each as near to where he fought as can be. Gives the middle of the first row.</summary>
    private static Vector2 LineUpWinners(List<Soldier> winners)
    {
        const int InRow = 5;
        const float Apart = 1.65f,
            RowDepth = 1.6f,
            WingDepth = 0.35f;
        var sight = BattleCamera.instance.Sight;
        Vector2 right = new(sight.Y, -sight.X),
            middle = new(0, winners.Average(unit => unit.Pos.Y));
        Soldier[] fromTheLeft = [.. winners.OrderBy(unit => Vector2.Dot(unit.Pos, right))];
        for (int i = 0; i < fromTheLeft.Length; i++)
        {
            int row = i / InRow,
                inThisRow = Math.Min(InRow, fromTheLeft.Length - row * InRow);
            float aside = i % InRow - (inThisRow - 1) / 2f;
            Put(fromTheLeft[i], middle + right * aside * Apart + sight * (row * RowDepth + MathF.Abs(aside) * WingDepth), -sight);
        }
        return middle;
    }

    private void ClearFieldFor(List<Soldier> winners)
    {
        player.RemoveAll(winners.Contains);
        RecycleAll(player);
        player.AddRange(winners);
        winners.ForEach(static winner => winner.Object.Aside = default);
        RecycleAll(deading);
        RecycleAll(activeEnemy);
    }

    private void Honour(Soldier winner, bool speaks)
    {
        winner.StopAll();
        foreach (var warrior in playerData.Where(w => w.warriorName == winner.Object.Name))
            winner.ReloadSoldierFx(warrior);
        winner.Win(speaks, false);
    }
}
