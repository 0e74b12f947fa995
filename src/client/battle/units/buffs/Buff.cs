using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed partial class Soldier
{
    /// <summary>One buff as somebody laid it on a unit.</summary>
    public sealed class BuffRec(Soldier sender, Skill? senderSkill, float val, float sec)
    {
        /// <summary>The buff ends with his death.</summary>
        public readonly Soldier sender = sender;
        public readonly Skill? senderSkill = senderSkill;

        /// <summary>Below 0 it lasts for good.</summary>
        public readonly float sec = sec;
        public float leftSec = sec;
        public float val = val;

        /// <summary>A second value, for the kind that needs one.</summary>
        public float dVal;
        public Routine? routine;
    }

    /// <summary>All that lies on a unit under one buff number: one record for each sender and skill.</summary>
    public abstract class Buff
    {
        protected readonly Soldier owner;
        protected readonly List<BuffRec> recs = [];

        // When the first record comes and the last one goes.
        protected Action<int>? onActive;
        protected Action<int>? onInactive;

        // When any record comes or goes.
        protected Action<BuffRec>? onEnable;
        protected Action<BuffRec>? onDisable;
        private Routine? deamon;

        protected Buff(Soldier owner, Action<BuffRec>? onEnable = null, Action<BuffRec>? onDisable = null)
        {
            this.owner = owner;
            this.onEnable = onEnable;
            this.onDisable = onDisable;
            onActive = DefaultActive;
            onInactive = DefaultInactive;
        }

        public Soldier Owner => owner;
        public int Id { get; set; }
        public bool IsDebuff { get; set; }
        public bool IsEnabled => recs.Count > 0;
        public bool lastForever => recs.Exists(static rec => rec.sec < 0);

        /// <summary>Takes the place of what the same sender laid with the same skill.</summary>
        public void TryEnable(BuffRec rec)
        {
            for (int i = recs.Count - 1; i >= 0; i--)
            {
                if (recs[i].sender != rec.sender || recs[i].senderSkill != rec.senderSkill)
                    continue;
                DisableAt(i);
                break;
            }
            DoEnable(rec);
        }

        public void Terminate()
        {
            while (recs.Count > 0)
                DisableAt(recs.Count - 1);
        }

        protected virtual void DoEnable(BuffRec rec)
        {
            bool wasEnabled = IsEnabled;
            onEnable?.Invoke(rec);
            Add(rec);
            // What lasts for good is part of the unit, and isn't announced.
            if (!wasEnabled && IsEnabled && rec.sec >= 0)
                DoActive();
        }

        protected virtual void DoDisable(BuffRec rec)
        {
            rec.routine?.Stop();
            onDisable?.Invoke(rec);
            if (!IsEnabled)
                DoInactive();
        }

        protected void DisableAt(int index)
        {
            var rec = recs[index];
            recs.RemoveAt(index);
            DoDisable(rec);
        }

        protected void DefaultActive(int buffId)
        {
            if (!string.IsNullOrEmpty(SkillData.BuffIds.tip[buffId]))
                owner.ShowHudText(IsDebuff ? FightHUDInfoType.Debuff : FightHUDInfoType.Enbuff, buffId);
            owner.buff.Play(buffId);
        }

        protected void DefaultInactive(int buffId) => owner.buff.Stop(buffId);

        /// <summary>Calls it now and then once a period, or once a frame, while the buff lasts. Later records join the beat.</summary>
        protected void RunDeamon(Action tick, float periodSec)
        {
            if (deamon is { Ended: false })
                return;
            deamon = owner.StartRoutine(Beat(tick, periodSec));
        }

        private void Add(BuffRec rec) => rec.routine = owner.StartRoutine(CountDown(rec));

        private void DoActive() => onActive?.Invoke(Id);

        private void DoInactive()
        {
            deamon?.Stop();
            deamon = null;
            onInactive?.Invoke(Id);
        }

        private IEnumerator CountDown(BuffRec rec)
        {
            recs.Add(rec);
            if (rec.leftSec < 0)
                rec.leftSec = float.MaxValue;
            do
            {
                yield return null;
                rec.leftSec -= Clock.Delta;
            } while (rec.leftSec > 0 && Alive(owner) && Alive(rec.sender));
            if (Alive(owner) || owner.IsCompanion)
                DisableAt(recs.LastIndexOf(rec));
        }

        private IEnumerator Beat(Action tick, float periodSec)
        {
            var pause = periodSec > 0 ? Engine.Wait.Seconds(periodSec) : null;
            while (Alive(owner) && IsEnabled)
            {
                tick();
                yield return pause;
            }
        }
    }

    /// <summary>Holds one record at most: a new one ends the old.</summary>
    public class ReplaceBuff(Soldier owner, Action<BuffRec>? onEnable = null, Action<BuffRec>? onDisable = null)
        : Buff(owner, onEnable, onDisable)
    {
        protected override void DoEnable(BuffRec rec)
        {
            Terminate();
            base.DoEnable(rec);
        }
    }

    /// <summary>Every record works for itself: it changes a number while it lasts, or does something once a second.</summary>
    public sealed class AdditiveBuff : Buff
    {
        private readonly Action<BuffRec>? everySec;

        public AdditiveBuff(Soldier owner, Action<BuffRec> onEnable, Action<BuffRec> onDisable)
            : base(owner, onEnable, onDisable) { }

        public AdditiveBuff(Soldier owner, Action<BuffRec> everySec)
            : base(owner) => this.everySec = everySec;

        protected override void DoEnable(BuffRec rec)
        {
            base.DoEnable(rec);
            if (everySec != null)
                RunDeamon(Deamon, 1);
        }

        private void Deamon()
        {
            for (int i = 0; i < recs.Count; i++)
                everySec!(recs[i]);
        }
    }
}
