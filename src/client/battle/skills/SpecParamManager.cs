/*
 * Keeps the extra parameters of a skill, as a single set or, for a skill of several stages, as
 * ten. The constructor decides which, and from then on exactly one of stageParam and normalParam
 * is filled. Setters name their stage and go through Check, where stages count from 0; getters
 * follow the owner's multiSkillRound, which counts from 1. What was set for stage 0 is thus read
 * in round 1.
 */
using Banners.Engine;

namespace Banners.Client;

public sealed partial class Soldier
{
    public sealed partial class Skill
    {
        /// <summary>When a summoned unit comes, and how long it stays; without seconds it stays for good.</summary>
        public sealed record SummonParam(float delaySec, float lifeSec);

        /// <summary>What a skill, or one stage of it, does beyond damage and buffs.</summary>
        public sealed class SpecParam
        {
            public HitReactionType hitType;
            public float hitReactionP;
            /// <summary>
            /// The values given here stay in force for a stage until a setter replaces them.
            /// </summary>
            public float pushDist = 2;
            public float pushTime = 0.3f;

            /// <summary>Which targets take more damage.</summary>
            public int damAmpMask;
            public float damAmpFactor = 1;
            public float damAmpParam1,
                damAmpParam2;
            /// <summary>
            /// Null until it is set, which is how a stage without a summoned unit is told apart.
            /// </summary>
            public SummonParam? summonParam;
            public float toughMaxPercent;
            public ToughIncType toughIncType;
            /// <summary>
            /// Keyed by the name of a skill; setting the same name again replaces the value.
            /// </summary>
            public readonly Dictionary<string, long> triggerBuffParam = [];
        }

        /// <summary>One set of parameters, or one for each stage. A stage of -1 means the only set.</summary>
        public sealed class SpecParamManager
        {
            /// <summary>
            /// Sizes the array and bounds both the rounds that are read and the stages that are
            /// set, so all three change together.
            /// </summary>
            public const int MAX_STAGE_CNT = 10;

            private readonly Skill owner;
            private readonly SpecParam[]? stageParam;
            private readonly SpecParam? normalParam;

            public SpecParamManager(Skill owner)
            {
                this.owner = owner;
                // The owner's sData must be in place before this runs, and the choice is not made
                // again later. Every stage gets an object of its own; with a shared one, setting a
                // stage would change them all.
                if (owner.sData.IsMultiStage)
                    stageParam = [.. Enumerable.Range(0, MAX_STAGE_CNT).Select(_ => new SpecParam())];
                else
                    normalParam = new();
            }

            /// <summary>Null before the first stage and after the last.</summary>
            public SpecParam? nowParam =>
                normalParam
                ?? (owner.multiSkillRound is >= 1 and <= MAX_STAGE_CNT ? stageParam![owner.multiSkillRound - 1] : null);

            /// <summary>
            /// Goes by nowParam and not by Current: outside the stages nothing is summoned, whereas
            /// the getters below fall back to the first stage.
            /// </summary>
            public SummonParam? Summon => nowParam?.summonParam;
            public HitReactionType HitType => Current.hitType;
            public float HitReactionP => Current.hitReactionP;
            public float PushDist => Current.pushDist;
            public float PushSec => Current.pushTime;
            public int DamAmpMask => Current.damAmpMask;
            public float DamAmpFactor => Current.damAmpFactor;
            public float DamAmpParam1 => Current.damAmpParam1;
            public float DamAmpParam2 => Current.damAmpParam2;

            /// <summary>
            /// Reached with no set only in a skill of several stages, so the array exists here.
            /// Rounds 0 and 11 both read the first stage.
            /// </summary>
            private SpecParam Current => nowParam ?? stageParam![0];

            /// <summary>
            /// Zero stands both for a name that was not set and for a round outside the stages.
            /// </summary>
            public long GetTriggerBuffParam(string skillName) => nowParam?.triggerBuffParam.GetValueOrDefault(skillName) ?? 0;

            public void SetTriggerParam(string skillName, int triggerMask1, int triggerMask2, int stage)
            {
                long low = triggerMask2;
                Check(stage)?.triggerBuffParam[skillName] = (long)triggerMask1 << 32 | low;
            }

            /// <summary>
            /// Like the other setters, it does nothing more when Check gives null: a wrong stage
            /// costs a line in the log and leaves the sets as they were.
            /// </summary>
            public void SetHitType(HitReactionType hitType, int stage) => Check(stage)?.hitType = hitType;

            public void SetHitReactionP(float p, int stage) => Check(stage)?.hitReactionP = p;

            public void SetPushDist(float dist, int stage) => Check(stage)?.pushDist = dist;

            public void SetPushTime(float sec, int stage) => Check(stage)?.pushTime = sec;

            public void SetDamAmpMask(int mask, int stage) => Check(stage)?.damAmpMask = mask;

            public void SetDamAmpFactor(float factor, int stage) => Check(stage)?.damAmpFactor = factor;

            public void SetDamAmpParam1(float param, int stage) => Check(stage)?.damAmpParam1 = param;

            public void SetDamAmpParam2(float param, int stage) => Check(stage)?.damAmpParam2 = param;

            public void SetToughParam(float maxP, int stage) => Check(stage)?.toughMaxPercent = maxP;

            public void SetToughAdditionalParam(int incType, int stage) => Check(stage)?.toughIncType = (ToughIncType)incType;

            public void SetSummonParam(float delaySec, float lifeSec, int stage) =>
                Check(stage)?.summonParam = new(delaySec, lifeSec);

            /// <summary>The set of a stage; null, and a line in the log, when the skill has no such stage.</summary>
            private SpecParam? Check(int stage)
            {
                // Any negative number asks for the only set, and a skill of several stages refuses
                // it.
                if (stage < 0)
                    return normalParam ?? Refuse("normaParam == null");
                if (stageParam == null)
                    return Refuse("stateParam == null");
                // The last stage is 9; 10 is refused.
                return stage < MAX_STAGE_CNT ? stageParam[stage] : Refuse($"invalid Stage {stage}");
            }

            /// <summary>
            /// Hands back null in the type of a set, so that a refusal can stand as one branch of
            /// the expressions in Check.
            /// </summary>
            private static SpecParam? Refuse(string why)
            {
                Log.Error(why);
                return null;
            }
        }
    }
}
