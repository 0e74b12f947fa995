using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using static Banners.Client.Soldier;

namespace Banners.Client;

// The told battles of the first chapter. A step whose unit has fallen is left out.
public sealed partial class LevelBehaviour
{
    private const float FullRage = 100;
    private const int BowId = 100;
    private const string BowClip = "@job10_bow1";

    // The village: Wang Yi is surrounded, and Sun Jian comes to help. The camera starts the fight.

    private Soldier? VillageRescuer() =>
        player.FindLast(unit => Alive(unit) && (IsNamed(unit, "sunjian") || IsNamed(unit, "zhaoyun")));

    private Soldier? VillageLady() => player.FindLast(unit => Alive(unit) && IsNamed(unit, "wangyi"));

    private void OpenVillage()
    {
        if (VillageLady() is { } lady)
        {
            lady.BindAni(BowId, BowClip, ScriptFade);
            foreach (var enemy in activeEnemy)
                enemy.Object.Face(lady.Object.Position - enemy.Object.Position);
        }
        // On guard he would hold his sword before his face, just where the camera looks.
        if (VillageRescuer() is { } lead)
            Pose(lead, Ani_Soldier.stand);
        BattleCamera.instance.Open(false);
    }

    private IEnumerator ThankTheRescuer()
    {
        const float RunningSpeed = 4,
            Apart = 3,
            Berth = 1.5f;
        if (VillageRescuer() is not { } lead || VillageLady() is not { } lady)
            yield break;
        lady.StopAll();
        Pose(lady, Ani_Soldier.prepare);
        yield return Wait.Seconds(2);

        Freeze(lead);
        Freeze(lady);
        Pose(lead, Ani_Soldier.stand);
        Pose(lady, Ani_Soldier.run);
        FXManager.instance.HaltAll();
        Vector2 from = lady.Pos,
            to = lead.Pos + new Vector2(0, Apart);
        lead.Object.Face(Vector3.UnitZ);
        yield return StartInLevel(Utils.TimeLerp01(Vector2.Distance(from, to) / RunningSpeed, false, RunOn, force01: true));

        lady.Object.Face(lead.Object.Position - lady.Object.Position);
        Perform(lady, BowId, () => Pose(lady, Ani_Soldier.stand));
        yield return Wait.Seconds(1);
        yield return Talk("PVE_01_01_OVER", stopTime: false);

        // In a bend that leads past him, not through him.
        void RunOn(float t)
        {
            var at = Vector2.Lerp(from, to, t) - Vector2.UnitX * Berth * MathF.Sin(MathF.PI * t * t);
            Put(lady, at, (at - lady.Pos).Normalized());
        }
    }

    // The lesson: two generals are ready and wait, one for a crowd, the other for a blow that he can break. Each speaks when his
    // moment is there: the player may have let a skill loose before it.

    private IEnumerator RunRageLesson()
    {
        const int Crowd = 3;
        const float Around = 4;
        List<(Soldier? Teacher, string Dialogue, Func<Soldier, bool> IsTheMoment)> lessons =
        [
            (player.ElementAtOrDefault(1), "PVE_01_S_2", IsReadyInCrowd),
            (player.ElementAtOrDefault(0), "PVE_01_S_3", CanShowHowToInterrupt),
        ];
        while (!gaming)
            yield return null;
        yield return Wait.Seconds(1);
        yield return Talk("PVE_01_S_1");
        SpecPhase = 1;
        while (lessons.Count > 0)
        {
            yield return null;
            var lesson = lessons.Find(IsNow);
            if (lesson.Teacher == null)
                continue;
            // His portrait is seen to light up before the dialogue hides it, and once more after it. The player may seize the moment.
            yield return Wait.Seconds(0.5f);
            if (!IsNow(lesson))
                continue;
            lessons.Remove(lesson);
            yield return Talk(lesson.Dialogue, after: 1);
            lesson.Teacher.TryReleaseMainSkill();
            SpecPhase++;
            // The skill is seen before the next one is talked about.
            yield return Wait.Seconds(3);
        }

        static bool IsNow((Soldier? Teacher, string, Func<Soldier, bool> IsTheMoment) lesson) =>
            Alive(lesson.Teacher) && lesson.IsTheMoment(lesson.Teacher!);

        // Even if the player has let his skill loose too early.
        static bool CanShowHowToInterrupt(Soldier unit)
        {
            if (unit.skills.MainSkill is { IsRunning: false, MayInterruptEnemyMainSkill: true })
                unit.SetMainQ(FullRage);
            return unit.CanInterruptEnemyMainSkillRightNow;
        }

        bool IsReadyInCrowd(Soldier unit) =>
            unit.IsMainSkillReady
            && activeEnemy.Count(enemy => Alive(enemy) && Vector2.Distance(enemy.Pos, unit.Pos) < Around) >= Crowd;
    }

    private IEnumerator CloseRageLesson()
    {
        yield return Talk("PVE_01_S_4");
        foreach (var unit in player)
        {
            unit.StopAll();
            Pose(unit, Ani_Soldier.prepare);
        }
        yield return Wait.Seconds(1);
    }

    // The rescue: the enemy's commanders strike together, and Sun Shangxiang breaks their second blow.

    private IEnumerator RunRescue()
    {
        while (!gaming)
            yield return null;
        yield return Talk("PVE_01_07_1");
        while (enemyFlock is [_, var soldiers] && soldiers.PlaceSoldier(true))
            yield return null;
        SpecPhase = 1;
        if (enemyFlock is [var commanders, ..])
            commanders.PlaceSoldier(true);
        enemyFlock.Clear();

        for (bool announced = false; !CommandersAreClose(); )
        {
            if (!announced && activeEnemy.Count == activeEnemyBossCnt)
            {
                announced = true;
                yield return Talk("PVE_01_07_2");
            }
            yield return null;
        }
        yield return Talk("PVE_01_07_3");
        foreach (var commander in Commanders())
        {
            Unleash(commander);
            yield return Wait.Seconds(0.1f);
        }
        foreach (var general in player.Where(unit => unit.IsWujiang))
            general.LoseHeart();
        SpecPhase = 2;

        yield return Wait.Seconds(3);
        yield return Talk("PVE_01_07_4");
        yield return Wait.Seconds(2);
        Commanders().ForEach(Unleash);
        SpecPhase = 3;

        yield return Wait.Seconds(0.1f);
        if (!GetMaxMinOfLiveWujiangPlayers(out var rear, out var front) || CallToStage("sunshangxiang") is not { } rescuer)
            yield break;
        Vector2 from = new(2, rear.Y - 5),
            to = new(2, front.Y - 3);
        Put(rescuer, from, Vector2.UnitY);
        foreach (var soldier in player.Where(unit => !unit.IsWujiang))
            soldier.LoseHeart();
        LastSlow = rescuer;
        Utils.SetTimeScale(SLOW_SCALE);
        yield return Talk("PVE_01_07_5");
        rescuer.PlayAnimationOnce(Ani_Soldier.parry, null, null, null, false, 1 / Clock.Scale);
        yield return Slide(rescuer, from, to, Vector2.UnitY, 7 / 3f);
        JoinPlayer(rescuer);
        StartSoldier(rescuer);
        LastSlow = null;
        Utils.SetTimeScale(1);
        Unleash(rescuer);
        SpecPhase = 4;

        yield return Wait.Seconds(1.5f);
        yield return Talk("PVE_01_07_6");
        Commanders().ForEach(Unleash);
        yield return Wait.Seconds(0.6f);
        Unleash(rescuer);
        SpecPhase = 5;
    }

    private List<Soldier> Commanders() => activeEnemy.FindAll(enemy => enemy.IsBoss);

    private bool CommandersAreClose() =>
        GetMaxMinOfLiveWujiangEnemies(out var theirs, out _)
        && GetMaxMinOfLiveWujiangPlayers(out _, out var ours)
        && MathF.Abs(theirs.Y - ours.Y) < 3;

    private static void Unleash(Soldier unit)
    {
        if (!Alive(unit))
            return;
        unit.SetMainQ(FullRage);
        unit.TryReleaseMainSkill();
    }
}
