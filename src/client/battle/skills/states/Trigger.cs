namespace Banners.Client;

public sealed partial class Soldier
{
    /// <summary>Holds a chance, a cooldown and a set of events, packed into one value. No event changes anything for it.</summary>
    public sealed class Trigger(Soldier owner) : ReplaceBuff(owner)
    {
        private const int Digits = 10000;

        public float p { get; private set; }
        public float coolDownSec { get; private set; }
        public long mask { get; private set; }

        public void OnBuffEnabled(int buffId) { }

        public void OnDam() { }

        public void BeDamed() { }

        public void OnCrit() { }

        public void BeCrited() { }

        public void OnDodge() { }

        public void BeDodged() { }

        public void OnAttack() { }

        protected override void DoEnable(BuffRec rec)
        {
            base.DoEnable(rec);
            int packed = (int)rec.val;
            p = packed / Digits * 0.001f;
            coolDownSec = packed % Digits;
            mask = rec.senderSkill?.GetTriggerBuffParam(rec.senderSkill.Name) ?? 0;
        }
    }
}
