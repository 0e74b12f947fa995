/*
 * Holds the buffs of one Soldier in a pool indexed by buff number and filled once, in the
 * constructor. Enable is the way in: it sorts out what can't take hold, turns the raw number into
 * a value and gives the slot a BuffRec through TryEnable. What a slot does with it was settled by
 * Make, which builds simple buffs from an action and its undo on the owner, and the rest from
 * classes of their own. CampChange and Amplifier stand outside the pool, so loops over the pool
 * don't reach them.
 */
using Banners.Messages;
using static Banners.Messages.SkillData;

namespace Banners.Client;

public sealed partial class Soldier
{
    /// <summary>A unit's buffs, one slot for each number.</summary>
    public sealed class Buffs
    {
        private readonly Soldier owner;
        /// <summary>
        /// The index is the buff's number and equals its Id; no entry is null once the constructor
        /// is through.
        /// </summary>
        private readonly Buff[] buffPool = new Buff[BuffIds.totalCnt];

        /// <summary>
        /// The owner's camp must be set before this runs, because ChangeCamp remembers it here as
        /// the camp to return to. Debuffs are marked only after the loop, when all the slots exist.
        /// </summary>
        public Buffs(Soldier owner)
        {
            this.owner = owner;
            BufFx = new(owner);
            CampChange = new(owner);
            Amplifier = new(owner);
            for (int id = 0; id < buffPool.Length; id++)
            {
                buffPool[id] = Make(id);
                buffPool[id].Id = id;
            }
            foreach (int id in BuffIds.debuffId)
                buffPool[id].IsDebuff = true;
        }

        public BuffFxPlayer BufFx { get; }

        // Two kinds without a number: whoever wants them enables them here.
        public ChangeCamp CampChange { get; }
        public DamAmple Amplifier { get; }

        /// <summary>
        /// The cast holds because Make puts an ImmuneBuff in this slot; the same goes for the
        /// CtrlShield below. Change the case there and this throws.
        /// </summary>
        public ImmuneBuff Immunity => (ImmuneBuff)buffPool[BuffIds.immune];
        public CtrlShield ControlShield => (CtrlShield)buffPool[BuffIds.ctrlShield];

        private bool ShowsEffects => owner.IsBoss || InMode(LevelBehaviour.Mode.PVE_SHOWSKILL);

        /// <summary>A skill's positive numbers are thousandths; a number meant as it stands comes negative.</summary>
        public static float ExtractVal(float val) => val > 0 ? val * 0.001f : -val;

        /// <summary>The ten thousands are the bits of the countries, the rest is thousandths.</summary>
        public static (int countries, float percent) DecodeCountry(float val) => ((int)val / 10000, (int)val % 10000 * 0.001f);

        /// <summary>
        /// Unlike Enable, this and the other lookups by number check no range: a number outside the
        /// pool throws.
        /// </summary>
        public Buff GetBuff(int id) => buffPool[id];

        public bool IsEnabled(int id) => buffPool[id].IsEnabled;

        /// <summary>Lays a buff on the unit; with seconds below 0, for good. Numbers that are no buff are passed over.</summary>
        public void Enable(int id, Soldier sender, Skill? senderSkill, float val, float sec)
        {
            if (id is < 0 or >= BuffIds.totalCnt || !Alive(owner))
                return;
            // Immunity is asked only about debuffs, so a number missing from BuffIds.debuffId gets
            // through even if the unit's immunities cover it.
            if (buffPool[id].IsDebuff && Immunity.Immune(id))
                return;
            // The sender's attack is read now and fixed in the record, so later changes to it
            // don't matter. With 200 attack, 500 gives 100. For the other buffs ExtractVal makes
            // 250 into 0.25 and -3 into 3.
            float value = GrowsWithAttack(id) ? sender.fightData.atk * 0.001f * val : ExtractVal(val);
            buffPool[id].TryEnable(new(sender, senderSkill, value, sec));
        }

        /// <summary>
        /// Ends the pool from the highest number down, then the two buffs outside it. StopAll comes
        /// last, so that an effect started while the buffs end is cleared as well.
        /// </summary>
        public void Terminate()
        {
            for (int id = buffPool.Length - 1; id >= 0; id--)
                Terminate(id);
            CampChange.Terminate();
            Amplifier.Terminate();
            BufFx.StopAll();
        }

        public void Terminate(int id) => buffPool[id].Terminate();

        public void Play(int id)
        {
            if (ShowsEffects)
                BufFx.Play(id);
        }

        /// <summary>
        /// Needs no check of ShowsEffects: for a buff that was never shown, BufFx finds nothing to
        /// remove.
        /// </summary>
        public void Stop(int id) => BufFx.Stop(id);

        /// <summary>
        /// Works by the IsDebuff mark alone, so debuffs that last for good end too. PurifyBuff
        /// calls it.
        /// </summary>
        public void ClearDebuffs()
        {
            for (int id = buffPool.Length - 1; id >= 0; id--)
                if (buffPool[id].IsDebuff)
                    Terminate(id);
        }

        /// <summary>Ends raised numbers and shields, but no slot in which something lasts for good.</summary>
        public void ClearEnbuffsExceptHalo()
        {
            // The span rests on the order of the numbers in BuffIds: whatever lies between these
            // two is ended, whether marked as a debuff or not. Mind this when numbers are added or
            // moved.
            for (int id = BuffIds.incAtk; id <= BuffIds.ctrlShield; id++)
                if (!buffPool[id].lastForever)
                    Terminate(id);
        }

        /// <summary>
        /// For these the value is an amount measured by the sender's attack, not a share or factor.
        /// A number added here bypasses ExtractVal, and with it the rule for negative numbers.
        /// </summary>
        private static bool GrowsWithAttack(int id) =>
            id
                is BuffIds.hpShield
                    or BuffIds.magShield
                    or BuffIds.phyShield
                    or BuffIds.heal
                    or BuffIds.poison
                    or BuffIds.fire
                    or BuffIds.bleed;

        /// <summary>
        /// Each number below BuffIds.totalCnt needs a case, since the constructor asks for them all
        /// and the last arm throws. Heal, the three harms, rage and calm pass no undo: what they
        /// have done stays done. Poison, fire and bleed share Hurt but get separate slots.
        /// </summary>
        private Buff Make(int id) =>
            id switch
            {
                BuffIds.incAtk => Stat(static (d, v) => d.IncAtk(v), static (d, v) => d.UnIncAtk(v)),
                BuffIds.decAtk => Stat(static (d, v) => d.DecAtk(v), static (d, v) => d.UnDecAtk(v)),
                BuffIds.incPhyDef => Stat(static (d, v) => d.IncPhyDef(v), static (d, v) => d.UnIncPhyDef(v)),
                BuffIds.decPhyDef => Stat(static (d, v) => d.DecPhyDef(v), static (d, v) => d.UnDecPhyDef(v)),
                BuffIds.incMagDef => Stat(static (d, v) => d.IncMagDef(v), static (d, v) => d.UnIncMagDef(v)),
                BuffIds.decMagDef => Stat(static (d, v) => d.DecMagDef(v), static (d, v) => d.UnDecMagDef(v)),
                BuffIds.incDodge => Stat(static (d, v) => d.IncDodge(v), static (d, v) => d.UnIncDodge(v)),
                BuffIds.incHit => Stat(static (d, v) => d.IncHit(v), static (d, v) => d.UnIncHit(v)),
                BuffIds.decHit => Stat(static (d, v) => d.DecHit(v), static (d, v) => d.UnDecHit(v)),
                BuffIds.incCritChance => Stat(static (d, v) => d.IncCrit(v), static (d, v) => d.UnIncCrit(v)),
                BuffIds.decCritChance => Stat(static (d, v) => d.DecCrit(v), static (d, v) => d.UnDecCrit(v)),
                BuffIds.incMoveSpeed => Pace(static (s, f) => s.ChangeSpeed(s._speed * f)),
                BuffIds.decMoveSpeed => Pace(static (s, f) => s.ChangeSpeed(s._speed / f)),
                BuffIds.incAtkSpeed => Pace(static (s, f) => s._atkSpeedFactor *= f),
                BuffIds.decAtkSpeed => Pace(static (s, f) => s._atkSpeedFactor /= f),
                BuffIds.antiCountry => Countries(
                    static (d, c, p) => d.IncAntiCountry(c, p),
                    static (d, c, p) => d.UnIncAntiCountry(c, p)
                ),
                BuffIds.desCountry => Countries(
                    static (d, c, p) => d.IncDesCountry(c, p),
                    static (d, c, p) => d.UnIncDesCountry(c, p)
                ),
                BuffIds.heal => new AdditiveBuff(owner, Heal),
                BuffIds.poison or BuffIds.fire or BuffIds.bleed => new AdditiveBuff(owner, Hurt),
                BuffIds.rage => new AdditiveBuff(owner, rec => owner.skills.AddQi(rec.val)),
                BuffIds.calm => new AdditiveBuff(owner, rec => owner.skills.AddQi(-rec.val)),
                BuffIds.hpShield => new HpShield(owner),
                BuffIds.magShield => new MagShield(owner),
                BuffIds.phyShield => new PhyShield(owner),
                BuffIds.ctrlShield => new CtrlShield(owner),
                BuffIds.atkBite => new AtkBite(owner),
                BuffIds.magBite => new MagBite(owner),
                BuffIds.invincible => new Invincible(owner),
                BuffIds.scale => new ScaleBuff(owner),
                BuffIds.hide => new HideBuff(owner),
                BuffIds.reflect => new ReflectBuff(owner),
                BuffIds.purify => new PurifyBuff(owner),
                BuffIds.frost => new FrostBuff(owner),
                BuffIds.taunt => new Taunted(owner),
                BuffIds.pull => new PullBuff(owner),
                BuffIds.flee => new FleeBuff(owner),
                BuffIds.freeze => new Freeze(owner),
                BuffIds.stun or BuffIds.silence => new ControlBuff(owner),
                BuffIds.teleport => new Teleport(owner),
                BuffIds.enchant => new Enchant(owner),
                BuffIds.immune => new ImmuneBuff(owner),
                BuffIds.damLamda => new DamLamda(owner),
                BuffIds.tough => new Tough(owner),
                BuffIds.dispel => new DispelBuff(owner),
                BuffIds.autoRevive => new AutoRevive(owner),
                BuffIds.die => new Die(owner),
                BuffIds.trigger => new Trigger(owner),
                _ => throw new ArgumentOutOfRangeException(nameof(id), id, "no such buff"),
            };

        /// <summary>
        /// The undo gets the same record as the change, so the two must be exact opposites and
        /// rec.val must stay as it was, or the owner's numbers drift.
        /// </summary>
        private AdditiveBuff Stat(Action<FightData, float> change, Action<FightData, float> undo) =>
            new(owner, rec => change(owner.fightData, rec.val), rec => undo(owner.fightData, rec.val));

        /// <summary>
        /// Undoes a factor by applying its reciprocal: 0.25 gives 1.25, then 0.8. Where apply
        /// divides, the same 0.25 slows to 0.8 of the pace and the undo brings it back. Values from
        /// ExtractVal are never below 0, so the factor is at least 1.
        /// </summary>
        private AdditiveBuff Pace(Action<Soldier, float> apply) =>
            new(owner, rec => apply(owner, 1 + rec.val), rec => apply(owner, 1 / (1 + rec.val)));

        private AdditiveBuff Countries(Action<FightData, int, float> raise, Action<FightData, int, float> lower)
        {
            return new(owner, rec => Apply(raise, rec), rec => Apply(lower, rec));

            void Apply(Action<FightData, int, float> change, BuffRec rec)
            {
                // The packed number has to arrive whole, so it is given as negative: -30200 leaves
                // ExtractVal as 30200, which splits into country bits 3 and a share of 0.2.
                var (countries, percent) = DecodeCountry(rec.val);
                change(owner.fightData, countries, percent);
            }
        }

        private void Heal(BuffRec rec)
        {
            // A dead owner gets neither life nor a number on the screen. What is shown is the
            // result of DoHeal, not the value asked for.
            if (Alive(owner))
                owner.ShowGain(FightHUDInfoType.HealHp, DoHeal(BuffIds.heal, Whole(rec.val), owner));
        }

        private void Hurt(BuffRec rec)
        {
            // Defense is applied first, and the sender is credited with the same figure that is
            // handed to DecHp.
            float dam = owner.DamageAfterDefense(rec.sender, rec.val);
            owner.DecHp(dam, HitDamType.Normal, rec.sender);
            rec.sender.Credit(dam);
        }
    }
}
