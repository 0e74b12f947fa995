using Banners.Messages;
using static Banners.Messages.SkillData;

namespace Banners.Client;

public sealed partial class Soldier
{
    /// <summary>What a cast gives to the caster's own side.</summary>
    public sealed partial class Skill
    {
        /// <summary>Called for one friend and one group of the skill's gifts, which begins at <paramref name="ith"/>.</summary>
        public delegate void EnbuffAction(Soldier sender, Skill skill, int ith, Soldier target);

        /// <summary>A gift for one row reaches so many friends at least.</summary>
        private const int LeastOfRow = 2;

        /// <param name="action">Gets every friend whom a gift is meant for, once for each gift.</param>
        /// <param name="considerRound">Leaves out the gifts of other stages.</param>
        public void ForeachEnbuffTarget(EnbuffAction action, bool considerRound)
        {
            for (int ith = 0; ith < sData.enbuffs.Count; ith += EnbuffSize)
            {
                var enbuff = Enbuff(ith);
                if (ComesFirst(enbuff) || considerRound && !IsOfThisStage(enbuff))
                    continue;
                foreach (var friend in Pick(enbuff.Who))
                    action(owner, this, ith, friend);
            }
        }

        private void DoEnbuff() => ForeachEnbuffTarget(EnbuffOnWithHitFx, considerRound: false);

        private void EnbuffOn(Soldier sender, Skill skill, int ith, Soldier target)
        {
            if (Give(ith, target))
                PlayBuffHitFxOn(target);
        }

        private void EnbuffOnWithHitFx(Soldier sender, Skill skill, int ith, Soldier target)
        {
            if (!Give(ith, target))
                return;
            PlayHitFxOn(target);
            PlayBuffHitFxOn(target);
        }

        /// <summary>False for a parameter of the skill: it stands among the gifts, but there is nothing to see.</summary>
        private bool Give(int ith, Soldier target)
        {
            var enbuff = Enbuff(ith);
            Lay(enbuff, target);
            return enbuff.Id < BuffIds.totalCnt;
        }

        private Soldier[] Pick(int who)
        {
            var friends = Friends;
            switch (who)
            {
                case ENBUFF_TARGET_ME:
                    return [owner];
                case ENBUFF_TARGET_MELEE_FIRST or ENBUFF_TARGET_RANGE_FIRST:
                    return Row(friends, ranged: who == ENBUFF_TARGET_RANGE_FIRST);
                case ENBUFF_TARGET_ALL:
                    return [.. friends];
                case ENBUFF_TARGET_LOWEST_HP_RATE or ENBUFF_TARGET_LOWEST_HP:
                    return IfAny(FindWeakest(friends, longRangeOnly: false, useHpRate: who == ENBUFF_TARGET_LOWEST_HP_RATE));
                case ENBUFF_TAEGET_RANDOM_ONE:
                    return friends.Count == 0 ? [] : [friends[Draw(friends.Count)]];
                case ENBUFF_TARGET_HIDE:
                    // The only one who holds the front is not hidden while he has somebody to cover.
                    bool loneGuard = friends.Count > 1 && friends.Count(friend => !friend.isLongRange) == 1;
                    return IfAny(FindWeakest(friends, longRangeOnly: loneGuard, useHpRate: false));
                case ENBUFF_TARGET_HIGHEST_QI:
                    return IfAny(friends.Where(friend => friend.skills.MainSkill != null).MaxBy(friend => friend.RageVal));
                case ENBUFF_TARGET_ALL_RANGE_PHY or ENBUFF_TARGET_ALL_RANGE_MAG:
                    bool physical = who == ENBUFF_TARGET_ALL_RANGE_PHY;
                    return [.. friends.Where(friend => friend.isLongRange && friend.fightData.IsPhyAtk == physical)];
                default:
                    LogError($"unsupport buff target type {who}");
                    return [];
            }
        }

        private static Soldier[] Row(List<Soldier> friends, bool ranged)
        {
            var row = friends.FindAll(friend => friend.isLongRange == ranged);
            return [.. row, .. friends.Except(row).Take(LeastOfRow - row.Count)];
        }

        private static Soldier[] IfAny(Soldier? friend) => friend == null ? [] : [friend];
    }
}
