/*
 * Brings units onto the field for a skill whose groups include a summon. DoSummon picks the
 * definitions and the places, DoSummonAt fixes the strength and waits, and Arrive creates the unit
 * when the delay is over. The battle may change during that delay, so Arrive looks again at what
 * it needs.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Messages;

namespace Banners.Client;

public sealed partial class Soldier
{
    /// <summary>Calling a unit onto the field. The level brings its definition, under a name that begins with the skill's.</summary>
    public sealed partial class Skill
    {
        private const int MostBearers = 4;
        private const float BearerDistance = 1.5f;

        private void DoSummon(Vector2 startPos)
        {
            if (specParams.Summon is not { } param)
                return;
            string prefix = GetSummonPrefix(Name);
            // Reversed, so that the definition listed last is found first; Enumerable.Reverse
            // leaves the level's own list as it is.
            var called = Enumerable
                .Reverse(Level.GetWarriorData(owner.camp))
                .Where(wd => wd.warriorName.StartsWith(prefix, StringComparison.Ordinal));
            if (owner.Object.Name.Contains("shuijing"))
                foreach (var bearer in called.Take(MostBearers))
                    DoSummonAt(owner.pos + BearerDistance * PlaceOfBearer(bearer.warriorName), bearer, param);
            else if (called.FirstOrDefault() is { } wd)
                DoSummonAt(startPos, wd, param);
        }

        /// <summary>
        /// A direction of length one, which the caller stretches to BearerDistance: UnitX becomes
        /// (1.5, 0) from the owner. Any other name lands on the owner's own position.
        /// </summary>
        private static Vector2 PlaceOfBearer(string name) =>
            name switch
            {
                "zhaohuan_shuijing0_baqilan" => -Vector2.UnitY,
                "zhaohuan_shuijing0_baqilv" => Vector2.UnitY,
                "zhaohuan_shuijing0_baqihong" => -Vector2.UnitX,
                "zhaohuan_shuijing0_baqihuang" => Vector2.UnitX,
                _ => Vector2.Zero,
            };

        private void DoSummonAt(Vector2 startPos, WarriorData wd, SummonParam param)
        {
            if (owner.summonFactor > 0)
            {
                // The bonus goes onto a copy; set on the level's own definition, it would be added
                // again at every later summon.
                wd = WarriorData.Create(wd);
                wd.data = FightData.AddF(wd.data, FightData.MulF(owner.oriFightData, owner.summonFactor));
            }
            DelayAction(param.delaySec, () => Arrive(startPos, wd, param), runAfterSkillOver: true, independent: true);
        }

        private void Arrive(Vector2 startPos, WarriorData wd, SummonParam param)
        {
            // The battle may have ended during the delay.
            if (!Level.IsGaming)
                return;
            // The new one takes the place of the one before.
            Friends.Find(friend => friend.Object.Name == wd.warriorName)?.fightData.life = 0;
            // NoPoint was passed, so the unit stands ahead of the owner and to one side, by his
            // position now and not at the cast.
            if (!IsPoint(startPos))
                startPos = owner.pos + owner.ForwardDir + Level.GetRight(owner.camp);
            Level.TestIfOutOfWall(ref startPos);
            if (Level.CreateSoldier(owner.camp, wd) is not { } unit)
                return;
            unit.Mode = FightMode.Positive;
            unit.summonOwner = owner;
            unit.autoReleaseMainSkill = true;
            Utils.SetActive(unit.Object, true);
            unit.Place(startPos.X, startPos.Y, owner.ForwardDir);
            Friends.Add(unit);
            unit.Begin();
            // Skills with a debuff halo on the other side listen for this and lay their lasting
            // debuffs on the newcomer.
            MsgCenter.instance.Broadcast(MsgDef.Notify_SoldierCreate, unit);
            // Zero or less sets no limit to its life.
            if (param.lifeSec > 0)
                unit.StartRoutine(killSummon(unit, param.lifeSec));
        }

        private static IEnumerator killSummon(Soldier s, float lifeSec)
        {
            yield return Engine.Wait.Seconds(lifeSec);
            // It may have fallen before its time was up.
            if (Alive(s))
                s.fightData.life = 0;
        }
    }
}
