/*
 * Plays the prologue by moving and posing real units of the level. Run casts the roles and then
 * goes through a table of beats: it waits until the level has reached a beat's phase, runs the act
 * to its end and only then looks at the next. Several acts set SpecPhase when they are done, which
 * tells the rest of the level how far the script has come. Units are placed with Put or Slide and
 * animated with clip ids that BindClips has tied to them beforehand.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using static Banners.Client.Soldier;

namespace Banners.Client;

public sealed partial class LevelBehaviour
{
    /// <summary>
    /// Moves the cast of the prologue. It acts on every cue of the camera in turn, also when the camera has run ahead of it.
    /// </summary>
    private sealed partial class PrologueScript(LevelBehaviour level)
    {
        private const float Blind = 0.1f,
            ShakeStrength = 30;

        private static readonly Vector2 Up = Vector2.UnitY,
            Down = -Vector2.UnitY;

        /// <summary>
        /// Filled in as the script goes on: zhaoyun in Cast, weiyan in RevealWeiYan, the other
        /// three in BringHeroes. An act that uses one of them must come after that beat.
        /// </summary>
        private Soldier zhaoyun = null!,
            weiyan = null!,
            zhugeliang = null!,
            huangyueyin = null!,
            jiangwei = null!;
        private Soldier guojia = null!,
            simayi = null!,
            dianwei = null!,
            caiwenji = null!,
            xiahoudun = null!;

        /// <summary>The three who have Wei Yan at bay.</summary>
        private Soldier[] bings = [];

        /// <summary>The other common soldiers.</summary>
        private Soldier[] xiaoBings = [];

        /// <summary>
        /// Builds a new array at each read, so it is of use only after Cast has found all five.
        /// </summary>
        private Soldier[] Lords => [guojia, simayi, dianwei, caiwenji, xiahoudun];

        public IEnumerator Run()
        {
            Cast();
            (int Phase, Func<IEnumerable> Act)[] beats =
            [
                (ProloguePhase.Run, RunIn),
                (ProloguePhase.Running, RevealWeiYan),
                (ProloguePhase.BattlePose, Once(StrikeBattlePose)),
                (ProloguePhase.WeiYanHolds, Once(() => Pose(weiyan, Hold))),
                (ProloguePhase.Dash, Dash),
                (ProloguePhase.Fight, Fight),
                (ProloguePhase.SkillReleased, ClearField),
                (ProloguePhase.TwoStand, Once(StandTogether)),
                (ProloguePhase.Lords, BringLords),
                (ProloguePhase.Reaction, Once(React)),
                (ProloguePhase.Gesture, Once(Gesture)),
                (ProloguePhase.Turn, Once(TurnRound)),
                (ProloguePhase.Heroes, BringHeroes),
                (ProloguePhase.Rage, Once(Rage)),
                (ProloguePhase.Charge, Charge),
            ];
            foreach (var (phase, act) in beats)
            {
                // A phase that has already been reached costs no frame, so late acts follow each
                // other directly until the script has caught up.
                while (!level.HasReached(phase))
                    yield return null;
                // Acts are iterators, so their bodies run piece by piece in this loop, and their
                // waits are handed on to the coroutine that runs the script.
                foreach (object? wait in act())
                    yield return wait;
            }
            level.SpecPhase = ProloguePhase.End;
            Broadcast(MsgDef.Notify_PrologueEnd);
        }

        /// <summary>
        /// Makes a plain action fit the table of beats. The action runs when the delegate is
        /// called, and the empty array gives the loop in Run nothing to wait for.
        /// </summary>
        private static Func<IEnumerable> Once(Action act) =>
            () =>
            {
                act();
                return Array.Empty<object>();
            };

        private void Cast()
        {
            zhaoyun = Enter("zhaoyun");
            Put(zhaoyun, new(0, -17), Up);
            Pose(zhaoyun, Ani_Soldier.stand);
            // Depends on the order of activeEnemy: its first three units get the roles xiaobing1
            // to xiaobing3, each with clips of its own.
            bings = [.. level.activeEnemy.Take(3)];
            for (int i = 0; i < bings.Length; i++)
                BindClips(bings[i], $"xiaobing{i + 1}");
            guojia = Lord("guojia");
            simayi = Lord("simayi");
            dianwei = Lord("dianwei");
            caiwenji = Lord("caiwenji");
            xiahoudun = Lord("xiahoudun");
            // Must come after the five lords are found, since they are subtracted here; whoever is
            // left is a common soldier.
            xiaoBings = [.. level.activeEnemy.Except(bings).Except(Lords)];
        }

        /// <summary>
        /// Calls a new unit to the stage, whereas Lord looks for one who is already among the
        /// enemies. Both throw if there is none, so a wrong level fails here and not at a later
        /// null.
        /// </summary>
        private Soldier Enter(string name) => BindClips(level.CallToStage(name) ?? throw Missing(name), name);

        private Soldier Lord(string name) =>
            BindClips(level.activeEnemy.Find(enemy => IsNamed(enemy, name)) ?? throw Missing(name), name);

        private static InvalidDataException Missing(string name) => new($"the prologue's level has no {name}");

        private IEnumerable RunIn()
        {
            level.JoinPlayer(zhaoyun);
            level.StartSoldier(zhaoyun);
            // By himself he would look around first, and be pushed along standing.
            zhaoyun.Forward();
            level.SpecPhase = ProloguePhase.Running;
            // The act ends only with the slide, so the next beat cannot start while he is still
            // running.
            yield return level.Slide(zhaoyun, new(0, -17), new(0, -1.9f), Up, 2);
        }

        private IEnumerable RevealWeiYan()
        {
            yield return Wait.Seconds(0.5f);
            zhaoyun.VisionRange = Blind;
            zhaoyun.Prepare();
            Pose(zhaoyun, Ani_Soldier.stand);

            weiyan = Enter("weiyan");
            weiyan.VisionRange = Blind;
            level.JoinPlayer(weiyan);
            Put(weiyan, new(-0.1f, 52.85f), Up);
            Put(bings[0], new(-1.53f, 55.437f), Down);
            Put(bings[1], new(0.133f, 55.927f), Down);
            Put(bings[2], new(1.287f, 55.026f), Down);
            foreach (var unit in (Soldier[])[weiyan, .. bings, .. xiaoBings])
            {
                // GetEnemies leaves out inactive units in the prologue, so from here on these
                // soldiers count as enemies.
                unit.Object.ActiveSelf = true;
                Freeze(unit);
                Pose(unit, Ani_Soldier.prepare);
            }
            level.SpecPhase = ProloguePhase.WeiYanSeen;
        }

        private void StrikeBattlePose()
        {
            // Only those with a Threaten clip take part; the other soldiers stay in the pose they
            // were given at the reveal.
            foreach (var unit in (Soldier[])[weiyan, .. bings])
            {
                Freeze(unit);
                PerformThen(unit, Threaten, Threatening);
            }
            // Pairs by index, so each soldier gets the effect with his own number.
            foreach (var (soldier, effect) in bings.Zip(threatFx))
                FXManager.instance.PlayLocal(effect, soldier.Object, null, null);
        }

        private IEnumerable Dash()
        {
            Freeze(weiyan);
            Pose(weiyan, Hold);
            Freeze(zhaoyun);
            Pose(zhaoyun, Dashing);
            PlayFx(DashFx, 0.82f, 55.5f, "sound_dash");
            // They leave the enemy list only when their clip is over, through the callback in
            // Fell.
            foreach (var soldier in bings)
                Fell(soldier, Thrown);
            // The divisor is a float, so this is about 0.87 seconds; whole numbers would give 0.
            yield return level.Slide(zhaoyun, new(-0.819f, 33.594f), new(0.82f, 55.5f), Up, 26 / 30f);
            Freeze(weiyan);
            Pose(weiyan, Ani_Soldier.stand);
            BattleCamera.instance.Shake(ShakeStrength, 0.5f);
            yield return Wait.Seconds(0.5f);
            level.SpecPhase = ProloguePhase.Dashed;
        }

        private IEnumerable Fight()
        {
            const float RageStep = 2,
                StepSec = 0.05f;
            // A unit without a rigidbody is passed over.
            foreach (var unit in (Soldier[])[zhaoyun, weiyan, .. xiaoBings])
                unit.rigidbody?.Enabled = true;
            March(zhaoyun);
            weiyan.Begin();
            Array.ForEach(xiaoBings, March);
            float due = FightClock.Game;
            for (float nuqi = 0; nuqi < FullRage; nuqi += RageStep)
            {
                // The due time grows by fixed steps and is not reset to the current time, so slow
                // frames lose no rage. After a frame of 0.12 seconds the steps due at 0.05 and
                // 0.10 are both taken, and the loop waits for 0.15. That makes 40 rage per second
                // at any frame rate.
                for (due += StepSec; FightClock.Game < due; )
                    yield return null;
                zhaoyun.SetMainQ(RageStep);
            }
        }

        private IEnumerable ClearField()
        {
            yield return Wait.Seconds(0.7f);
            // These soldiers had no clip of their own until now; the shared role gives them the
            // one for being thrown.
            foreach (var soldier in xiaoBings)
                Fell(BindClips(soldier, "xiaobing"), Thrown);
            yield return Wait.Seconds(1.8f);
            // Catches those whose clip has not yet reported them. For the others OnSoldierDead
            // returns early, as they are no longer in the list.
            foreach (var soldier in xiaoBings)
                level.OnSoldierDead(soldier);
            yield return Wait.Seconds(0.4f);
            Freeze(zhaoyun);
            Freeze(weiyan);
            Pose(zhaoyun, Ani_Soldier.stand);
            PerformThen(weiyan, Arrive, Arrived);
            yield return Wait.Seconds(1.5f);
            level.SpecPhase = ProloguePhase.FieldCleared;
            zhaoyun.Terminate();
            weiyan.Terminate();
            // Besides the effects this resets the count of highlighted casters, so the field is
            // bright again even if a caster has not signed off.
            level.ClearFX();
        }

        private void StandTogether()
        {
            Put(zhaoyun, new(0.52f, 52.85f), Up);
            // Set after Put, which is given a facing of its own.
            zhaoyun.Object.LocalAngles = new(0, 20, 0);
            Put(weiyan, new(2.21f, 52.77f), Up);
            weiyan.Object.LocalAngles = new(0, -45, 0);
        }

        private IEnumerable BringLords()
        {
            foreach (var lord in Lords)
            {
                // Makes the lords count in GetEnemies, which they did not while inactive.
                lord.Object.ActiveSelf = true;
                // Of the lords, only these two have a clip for Arrived in the table; the others go
                // over to the common stand.
                PerformThen(lord, Arrive, lord == dianwei || lord == caiwenji ? Arrived : Ani_Soldier.stand);
            }
            BattleCamera.instance.Shake(ShakeStrength, 1);
            PlayFx(GateFx, 3.52f, 69.5f, "sound_blackgate");
            level.Slide(simayi, new(3.19f, 67.65f), new(3.209f, 64.683f), Down, 2);
            level.Slide(guojia, new(1.77f, 68.12f), new(1.898f, 65.422f), Down, 2);
            level.Slide(dianwei, new(5.8f, 68.03f), new(6.157f, 65.957f), Down, 2);
            level.Slide(caiwenji, new(4.53f, 67.83f), new(4.565f, 65.088f), Down, 2);
            // All five slides take 2 seconds, so waiting for the last one covers the other four.
            yield return level.Slide(xiahoudun, new(0.38f, 68.89f), new(0.461f, 66.41f), Down, 2);
        }

        private void React()
        {
            PerformThen(zhaoyun, Startle, Startled);
            PerformThen(weiyan, Startle, Startled);
            level.SpecPhase = ProloguePhase.Lords;
        }

        private void Gesture()
        {
            PerformThen(simayi, Wave, Ani_Soldier.stand);
            Put(weiyan, new(5.07f, 51.68f), Up);
            Put(zhaoyun, new(-0.68f, 52.2f), Up);
        }

        private void TurnRound()
        {
            foreach (var unit in (Soldier[])[zhaoyun, weiyan])
            {
                Freeze(unit);
                // Neither has a clip to follow this one, so both fall back to the common stand if
                // nothing has cut it short.
                PerformThen(unit, LookBack, Ani_Soldier.stand);
            }
        }

        private IEnumerable BringHeroes()
        {
            PlayFx(PillarFx, 0.68f, 49.05f, "sound_pillar");
            yield return Wait.Seconds(1);
            zhugeliang = Enter("zhugeliang");
            // The string has to match the role in the clip table letter by letter; the field is
            // spelled differently.
            huangyueyin = Enter("huangyueying");
            jiangwei = Enter("jiangwei");
            foreach (var hero in (Soldier[])[zhugeliang, huangyueyin, jiangwei])
            {
                hero.VisionRange = Blind;
                level.JoinPlayer(hero);
                PerformThen(hero, StepOut, Ani_Soldier.stand);
            }
            level.Slide(jiangwei, new(3.77f, 49.19f), new(3.77f, 49.742f), Up, 0.2f);
            level.Slide(zhugeliang, new(2.22f, 49.2f), new(2.208f, 51.17f), Up, 4 / 3f);
            // Waits for one of the two longest slides; the one of jiangwei takes only 0.2 seconds
            // and is over long before.
            yield return level.Slide(huangyueyin, new(0.78f, 49.75f), new(0.727f, 51.587f), Up, 4 / 3f);
            Put(simayi, new(3.19f, 66.86f), Down);
            Put(guojia, new(0.29f, 66.15f), Down);
            Put(dianwei, new(5.8f, 69.53f), Down);
            Put(caiwenji, new(6.61f, 67.04f), Down);
            Put(xiahoudun, new(0.38f, 69.37f), Down);
        }

        private void Rage()
        {
            PerformThen(simayi, Fume, Ani_Soldier.stand);
            Put(zhugeliang, new(2.22f, 57.86f), Up);
            Put(huangyueyin, new(0.74f, 56.17f), Up);
            Put(jiangwei, new(4.16f, 56.11f), Up);
            Put(zhaoyun, new(-0.29f, 54.19f), Up);
            Put(weiyan, new(5.68f, 54.75f), Up);
        }

        private IEnumerable Charge()
        {
            // Needs the heroes of the earlier beat. With the five lords these are ten units, and
            // each has a clip for Charging.
            Soldier[] all = [zhugeliang, huangyueyin, jiangwei, zhaoyun, weiyan, .. Lords];
            level.ClearFX();
            Array.ForEach(all, Freeze);
            int cnt = 0;
            // When the command clip ends, all ten charge, the commander included, and each adds
            // one to the count as his own clip ends.
            Perform(zhugeliang, Command, () => Array.ForEach(all, unit => Perform(unit, Charging, () => cnt++)));
            yield return Wait.Seconds(1);
            // Timed from the start of the command and not from the charge itself.
            PlayFx(FireFx, 3.6f, 41.3f, "sound_charge");
            // Run sets the final phase only after this loop, so every one of the ten callbacks is
            // needed to finish the prologue.
            while (cnt < all.Length)
                yield return null;
        }

        // A frozen unit takes no orders: its state must be run anew.
        private static void March(Soldier unit) => unit.Run(RoutineId_Soldier.Move, MoveState.Forward);

        // One who was killed in earnest is gone already.
        private void Fell(Soldier soldier, int clip)
        {
            if (!level.activeEnemy.Contains(soldier))
                return;
            Freeze(soldier);
            // Until the clip ends the soldier stays in activeEnemy and is still found by whoever
            // searches that list.
            Perform(soldier, clip, () => level.OnSoldierDead(soldier));
        }

        // A clip that is cut short by a later cue must not be followed up.
        private static void PerformThen(Soldier unit, int clip, int after) =>
            Perform(
                unit,
                clip,
                () =>
                {
                    if (unit.IsPlaying(clip))
                        Pose(unit, after);
                }
            );

        private static void PlayFx(string effect, float x, float z, string sound)
        {
            // The second ground coordinate becomes the z of the world at height 0, so the dash
            // effect at 55.5 lies just where the slide of zhaoyun ends.
            FXManager.instance.PlayWorld(effect, new Vector3(x, 0, z), null, null);
            AudioManager.instance.PlaySound(AudioManager.playerChannel, sound);
        }
    }
}
