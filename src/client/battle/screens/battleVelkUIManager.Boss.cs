using Banners.Engine;

namespace Banners.Client;

// The panel of the enemy's leader, or of the gate that the fight is about, and the warning before he comes.
public sealed partial class battleVelkUIManager
{
    private SceneObject boss = null!,
        warning = null!;

    private void TakeBossPanel()
    {
        boss = Objects[1];
        warning = Field<SceneObject>("warning");
        TakeBossBar(wound: Sprites[7]);
    }

    private void ForgetBoss()
    {
        boss.ActiveSelf = false;
        warning.ActiveSelf = false;
    }

    protected override bool TakesThePanel(Soldier unit) =>
        unit.Camp == Soldier.CampType.Red
            ? unit.IsDoor
            : unit.IsMainBoss && (unit.IsDoor || !boss.ActiveSelf || bossSoldier is { IsMainBoss: false, IsDoor: false });

    protected override void VelkOnBoss(Soldier unit)
    {
        if (Object.Active)
            boss.ActiveSelf = true;
        base.VelkOnBoss(unit);
    }

    protected override void OnBossGone() => boss.ActiveSelf = false;

    private void VelkOnBossCome(object? obj)
    {
        if (!Object.Active)
            return;
        CancelOpening();
        bool isGate = LevelBehaviour.instance is { GameMode: LevelBehaviour.Mode.PVE_SIEGE };
        Field<Label>("warningText").Text = Local(isGate ? "battle_warningGate" : "battle_warning");
        warning.ActiveSelf = true;
        SysDelegate.playUISound?.Invoke("sound_warning");
        StartAnew(ShowStart(warning, "fx_ui_djlx1_2", "fx_ui_djlx1_1"), nameof(VelkOnBossCome));
        if (!boss.ActiveSelf && StrongestGeneral() is { } leader)
            VelkOnBoss(leader);
    }

    /// <summary>The enemy may be led by a general like those of the player, whom nothing marks as a boss.</summary>
    private static Soldier? StrongestGeneral() =>
        LevelBehaviour
            .instance.GetUs(Soldier.CampType.Black)
            .Where(static unit => unit.IsWujiang && Soldier.Alive(unit))
            .MaxBy(static unit => unit.TotalLife);
}
