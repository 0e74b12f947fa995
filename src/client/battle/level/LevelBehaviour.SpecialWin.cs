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
        const float FallSeconds = 0.5f;
        yield return StartInLevel(gameOverFx.DoGameOverShowWin());
        // The last foe is seen to reach the ground.
        yield return Wait.Seconds(FallSeconds);
        ClearFX();
        var winners = player.FindAll(unit => Alive(unit) && unit.IsWujiang);
        // Poison may have taken the last of them meanwhile.
        if (winners.Count == 0)
            yield break;
        ClearFieldFor(winners);
        Vector2 middle = new(0, winners.Average(unit => unit.Pos.Y));
        LineUp(winners, middle);
        BattleCamera.instance.ShowTeam(middle);
        int speaker = World.Random.Next(winners.Count);
        foreach (var (index, winner) in winners.Index())
            Honour(winner, speaks: index == speaker);
    }

    /// <summary>
    /// Whoever has held out until the end stands before the leader of his foes, and all look into the camera; the window's title
    /// hides nobody. Whom they have called has left, as after a victory.
    /// </summary>
    private void FaceOnlookers(Soldier? leader)
    {
        const float BeforeHim = 4,
            BesideHim = 5.3f;
        var team = player.FindAll(static unit => unit.IsWujiang);
        if (team.Count == 0 && (leader == null || !IsWorldBoss(mode)))
            return;
        var sight = BattleCamera.instance.Sight;
        // In the middle of the road: a fight may end at its edge, and the team would stand among what lies beyond.
        Vector2 place = new(0, leader?.Pos.Y ?? team.Average(static unit => unit.Pos.Y)),
            middle = leader == null ? place : place - sight * BeforeHim - new Vector2(sight.Y, -sight.X) * BesideHim;
        RecycleAll(deading);
        var crowd = activeEnemy.FindAll(enemy => enemy != leader);
        activeEnemy.RemoveAll(crowd.Contains);
        RecycleAll(crowd);
        var called = player.FindAll(static unit => !unit.IsWujiang);
        player.RemoveAll(called.Contains);
        RecycleAll(called);
        player.ForEach(static unit => unit.Object.Aside = default);
        if (leader != null)
            Put(leader, place, -sight);
        LineUp(team, middle);
        team.ForEach(static unit => Pose(unit, Ani_Soldier.stand));
        BattleCamera.instance.ShowTeam(middle, beforeGiant: true);
    }

    /// <summary>In rows before the camera, each as near to where he fought as can be.</summary>
    /// <param name="middle">Of the first row.</param>
    private static void LineUp(List<Soldier> team, Vector2 middle)
    {
        const int InRow = 5;
        const float Apart = 1.65f,
            RowDepth = 1.6f,
            WingDepth = 0.35f;
        var sight = BattleCamera.instance.Sight;
        Vector2 right = new(sight.Y, -sight.X);
        Soldier[] fromTheLeft = [.. team.OrderBy(unit => Vector2.Dot(unit.Pos, right))];
        for (int i = 0; i < fromTheLeft.Length; i++)
        {
            int row = i / InRow,
                inThisRow = Math.Min(InRow, fromTheLeft.Length - row * InRow);
            // Whoever stands behind looks through a gap.
            float aside = i % InRow - (inThisRow - 1) / 2f - row % 2 * 0.5f;
            Put(fromTheLeft[i], middle + right * aside * Apart + sight * (row * RowDepth + MathF.Abs(aside) * WingDepth), -sight);
        }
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
