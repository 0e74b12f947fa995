using System.Collections;
using Banners.Engine;

namespace Banners.Client;

/// <summary>A fight with a panel for whom it is about: his face, name, life and rage. Its template is "bossPanel".</summary>
public abstract class BossBattleWindow : PveBattleWindow
{
    // Of the bar's length in a second.
    private const float WoundFading = 0.25f;

    protected Label bossName = null!;
    protected Soldier? bossSoldier;

    private Sprite bossNuqi = null!,
        bossXue = null!,
        bossIcon = null!;

    /// <summary>Lies behind the life and follows it slowly, so that a great blow can be seen as one.</summary>
    private Sprite bossWound = null!;

    protected void TakeBossBar(Sprite wound)
    {
        bossName = Labels[1];
        bossNuqi = Sprites[3];
        bossXue = Sprites[4];
        bossIcon = Sprites[5];
        bossWound = wound;
    }

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        bossSoldier = null;
    }

    protected virtual bool TakesThePanel(Soldier unit) => unit.Camp != Soldier.CampType.Red && unit.IsMainBoss;

    protected override void VelkAddPerson(object? obj)
    {
        base.VelkAddPerson(obj);
        if (TakesThePanel((Soldier)obj!))
            VelkOnBoss((Soldier)obj!);
    }

    protected override void VelkDecreaseBlood(object? obj)
    {
        if (!Object.Active)
            return;
        base.VelkDecreaseBlood(obj);
        VelkDecreaseBossBlood(LifeChange.UnitOf(obj));
    }

    protected void ShowBossFace(string unit)
    {
        bossName.Text = ResTableFullNameWrapper.GetItem("actor", unit, "title");
        Medallion.Show(bossIcon, unit);
    }

    protected virtual void VelkOnBoss(Soldier unit)
    {
        ShowBossFace(unit.Object.Name);
        if (unit.IsDoor)
            bossName.Text = Local(unit.Camp == Soldier.CampType.Red ? "mydoorName" : "enemydoorName", bossName.Text);
        OnBoss(unit);
    }

    /// <summary>The bars follow him from now on.</summary>
    private void OnBoss(Soldier unit)
    {
        bossSoldier = unit;
        bossXue.Name = unit.Camp == Soldier.CampType.Red ? "bar_fill_green" : "bar_fill_red";
        DecreaseBossBlood();
        bossWound.FillAmount = bossXue.FillAmount;
        bossNuqi.FillAmount = 0;
        StartAnew(BossNuqi(unit), nameof(BossNuqi));
    }

    /// <summary>He has fallen, or the window is covered.</summary>
    protected virtual void OnBossGone() => bossWound.FillAmount = bossXue.FillAmount;

    private void VelkDecreaseBossBlood(Soldier wounded)
    {
        if (wounded == bossSoldier)
            DecreaseBossBlood();
    }

    private void DecreaseBossBlood() => bossXue.FillAmount = (float)bossSoldier!.Hp / bossSoldier.TotalLife;

    private IEnumerator BossNuqi(Soldier unit)
    {
        bool hasRage = !string.IsNullOrEmpty(unit.MainSkillName);
        bossNuqi.Object.Parent!.ActiveSelf = hasRage;
        while (Soldier.Alive(unit) && Enabled)
        {
            if (hasRage && VelkFightWuJiang.IsVisibleChange(bossNuqi.FillAmount, unit.MainSkillReadyRate))
                bossNuqi.FillAmount = unit.MainSkillReadyRate;
            bossWound.FillAmount = Math.Max(bossXue.FillAmount, bossWound.FillAmount - WoundFading * Clock.Delta);
            yield return null;
        }
        OnBossGone();
    }
}
