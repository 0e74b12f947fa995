namespace Banners.Client;

public sealed partial class Soldier
{
    /// <summary>A buff that is one amount: the points of a shield, or a share of the damage.</summary>
    public class ValueBuff(Soldier owner, Action<BuffRec>? onEnable = null, Action<BuffRec>? onDisable = null)
        : ReplaceBuff(owner, onEnable, onDisable)
    {
        /// <summary>0 while it is off. Nothing left ends it.</summary>
        public float Val
        {
            get => IsEnabled ? recs[0].val : 0;
            set
            {
                if (!IsEnabled)
                    Owner.LogError("running is null, can't set it's val.");
                else if (value <= 0)
                    Terminate();
                else
                    recs[0].val = value;
            }
        }
    }
}
