namespace Banners.Client;

public sealed partial class Soldier
{
    /// <summary>The unit goes for whoever has taunted it.</summary>
    public sealed class Taunted : ReplaceBuff
    {
        public Taunted(Soldier owner)
            : base(owner) => onInactive = TauntInactive;

        protected override void DoEnable(BuffRec rec)
        {
            if (Owner.buff.ControlShield.TryShield())
                return;
            // Ending the older taunt orders the unit away; the order to chase must be the only one.
            onInactive = DefaultInactive;
            base.DoEnable(rec);
            onInactive = TauntInactive;
            Owner.Seek(rec.sender);
        }

        private void TauntInactive(int buffId)
        {
            DefaultInactive(buffId);
            if (Owner.Mode == FightMode.Positive)
                Owner.Forward();
            else
                Owner.Prepare();
        }
    }
}
