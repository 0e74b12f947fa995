using Banners.Client;
using Banners.Engine;

namespace Banners.Game;

/// <summary>Counts the steps of a fight, and notes when each thing that is worth a look first happens.</summary>
internal sealed class FightMoments : Component
{
    private bool loaded;

    /// <summary>Since the armies have stood.</summary>
    public int Frame { get; private set; }

    public bool IsOver { get; private set; }

    public Dictionary<string, int> First { get; } = [];

    protected override void Wake()
    {
        On(MsgDef.Notify_LevelLoaded, () => loaded = true);
        On(MsgDef.Notify_LevelLoaded, () => Note("start"));
        On(MsgDef.Notify_DecreaseBlood, () => Note("blow"));
        On(MsgDef.Notify_SoldierDead, () => Note("death"));
        On(MsgDef.Notify_Boss, () => Note("boss"));
        On(MsgDef.Notify_EndCombo, () => Note("victory"));
        On(MsgDef.Notify_BattleEnd, () => IsOver = true);
        // The prologue's closing words belong to it.
        On(MsgDef.Notify_PrologueEnd, () => Start(End(after: LevelBehaviour.instance.SpecId == Story.Prologue ? 14 : 0)));
    }

    protected override void Update()
    {
        if (!loaded)
            return;
        Frame++;
        if (LevelBehaviour.instance.GetUs(Soldier.CampType.Red).Any(unit => unit.IsMainSkillRunning))
            Note("skill");
    }

    private System.Collections.IEnumerator End(float after)
    {
        yield return Wait.Seconds(after);
        IsOver = true;
    }

    private void Note(string moment) => First.TryAdd(moment, Frame);

    private static void On(int message, Action heard) => MsgCenter.instance.Subscribe(message, _ => heard());
}
