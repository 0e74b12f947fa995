using System.Collections;
using Banners.Engine;

namespace Banners.Client;

// The panel of the enemy's leader, or of the gate that the fight is about, and the warning before he comes.
public sealed partial class battleVelkUIManager
{
    // Of the bar's length in a second.
    private const float WoundFading = 0.25f;

    private SceneObject boss = null!,
        warning = null!;
    private Label bossName = null!;
    private Sprite bossNuqi = null!,
        bossXue = null!,
        bossIcon = null!;

    /// <summary>Lies behind the life and follows it slowly, so that a great blow can be seen as one.</summary>
    private Sprite bossWound = null!;
    private Soldier? bossSoldier;

    private void TakeBossPanel()
    {
        boss = Objects[1];
        bossName = Labels[1];
        bossNuqi = Sprites[3];
        bossXue = Sprites[4];
        bossIcon = Sprites[5];
        bossWound = Sprites[7];
        warning = Field<SceneObject>("warning");
    }

    private void ForgetBoss()
    {
        boss.ActiveSelf = false;
        warning.ActiveSelf = false;
        bossSoldier = null;
    }

    protected override void VelkAddPerson(object? obj)
    {
        base.VelkAddPerson(obj);
        var unit = (Soldier)obj!;
        bool own = unit.Camp == Soldier.CampType.Red;
        if (own ? unit.IsDoor : unit.IsMainBoss && (unit.IsDoor || !boss.ActiveSelf))
            VelkOnBoss(unit);
    }

    protected override void VelkDecreaseBlood(object? obj)
    {
        if (!Object.Active)
            return;
        base.VelkDecreaseBlood(obj);
        if (LifeChange.UnitOf(obj) == bossSoldier)
            DecreaseBossBlood();
    }

    private void VelkOnBoss(Soldier unit)
    {
        bossSoldier = unit;
        string title = ResTableFullNameWrapper.GetItem("actor", unit.Object.Name, "title");
        string gate = unit.Camp == Soldier.CampType.Red ? "mydoorName" : "enemydoorName";
        bossName.Text = unit.IsDoor ? string.Format(Local(gate), title) : title;
        Medallion.Show(bossIcon, unit.Object.Name);
        bossXue.Name = unit.Camp == Soldier.CampType.Red ? "bar_fill_green" : "bar_fill_red";
        DecreaseBossBlood();
        bossWound.FillAmount = bossXue.FillAmount;
        bossNuqi.FillAmount = 0;
        Stop(nameof(ShowBoss));
        if (Object.Active)
            Start(ShowBoss(unit), nameof(ShowBoss));
    }

    private void DecreaseBossBlood() => bossXue.FillAmount = (float)bossSoldier!.Hp / bossSoldier.TotalLife;

    private IEnumerator ShowBoss(Soldier unit)
    {
        bool hasRage = !string.IsNullOrEmpty(unit.MainSkillName);
        bossNuqi.Object.Parent!.ActiveSelf = hasRage;
        boss.ActiveSelf = true;
        while (Soldier.Alive(unit) && Enabled)
        {
            if (hasRage && VelkFightWuJiang.IsVisibleChange(bossNuqi.FillAmount, unit.MainSkillReadyRate))
                bossNuqi.FillAmount = unit.MainSkillReadyRate;
            bossWound.FillAmount = Math.Max(bossXue.FillAmount, bossWound.FillAmount - WoundFading * Clock.Delta);
            yield return null;
        }
        boss.ActiveSelf = false;
    }

    private void VelkOnBossCome(object? obj)
    {
        if (!Object.Active)
            return;
        CancelOpening();
        warning.ActiveSelf = true;
        SysDelegate.playUISound?.Invoke("sound_warning");
        Stop(nameof(VelkOnBossCome));
        Start(ShowStart(warning, "fx_ui_djlx1_2", "fx_ui_djlx1_1"), nameof(VelkOnBossCome));
    }
}
