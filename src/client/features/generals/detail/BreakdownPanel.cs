/*
 * Fills a table of the shown general's stats: his own value, what is added to it, and then several
 * groups of percentages. VelkLoadValue does all the drawing, and the base class calls it on Show,
 * Open and Refresh, but only while the panel is active. It reads wuJiang.detail and Hall.Totals
 * anew on each draw and keeps no copy, so the figures are as fresh as those two are.
 */
using Banners.Engine;

namespace Banners.Client;

/// <summary>The general's own values, and what is added to each.</summary>
public sealed class BreakdownPanel : HallPanel
{
    public Label detail_life = null!,
        detail_hurt = null!,
        detail_normalDefense = null!,
        detail_magicDefense = null!,
        detail_hitRate = null!,
        detail_dodge = null!,
        detail_crit = null!,
        detail_defCrit = null!;
    public Label lifeAdd = null!,
        hurtAdd = null!,
        normalDefenseAdd = null!,
        magicDefenseAdd = null!,
        hitAdd = null!,
        dodgeAdd = null!,
        critAdd = null!,
        detail_defAddVal = null!,
        lifeAddVal = null!,
        hurtAddval = null!,
        atkTypeDesp = null!;
    public Label atkWei = null!,
        defWei = null!,
        atkShu = null!,
        defShu = null!,
        atkWu = null!,
        defWu = null!,
        atkQun = null!,
        defQun = null!;
    public Label book_normalhurt = null!,
        book_skillhurt = null!,
        book_normalCrit = null!,
        book_skillCrit = null!;

    protected override void VelkLoadValue()
    {
        var own = wuJiang.detail;
        var sums = Hall.Totals;
        WriteLine(detail_life, own.life, lifeAdd, sums.FlatLife);
        WriteLine(detail_hurt, own.hurt, hurtAdd, sums.FlatHurt);
        WriteLine(detail_normalDefense, own.normalDefense, normalDefenseAdd, sums.normalDefenseVal);
        WriteLine(detail_magicDefense, own.magicDefense, magicDefenseAdd, sums.magicDefenseVal);
        WriteLine(detail_hitRate, own.hitRate, hitAdd, sums.hitVal);
        WriteLine(detail_dodge, own.dodge, dodgeAdd, sums.dodgeVal);
        WriteLine(detail_crit, own.crit, critAdd, sums.critVal);
        // The own column is fixed at 0 here, so deCritVal stands for the whole value; ValuesCard
        // prints the same figure as its total.
        detail_defCrit.Text = "0";
        // The sign is written by hand instead of by FlatText, so zero shows as "+0".
        detail_defAddVal.Text = $"+{sums.deCritVal}";

        lifeAddVal.Text = AttributeTotals.PercentText(sums.lifeVal) ?? "0";
        hurtAddval.Text = AttributeTotals.PercentText(sums.hurtVal) ?? "0";
        atkTypeDesp.Text = Local(wuJiang.hurtType == 0 ? "normalAddVal" : "magiclAddVal");
        // Labels and values are paired by position alone, so the labels must keep the order of the
        // array beside them.
        WritePercents([atkWei, atkShu, atkWu, atkQun], sums.FactionAttack);
        WritePercents([defWei, defShu, defWu, defQun], sums.FactionDefense);
        WritePercents(
            [book_normalhurt, book_skillhurt, book_normalCrit, book_skillCrit],
            [sums.normalHurtAddVal, sums.skillHurtAddVal, sums.PhyCritDamAddVal, sums.MagCritDamAddVal]
        );
    }

    private static void WriteLine(Label ownLabel, int own, Label addedLabel, int added)
    {
        ownLabel.Text = $"{own}";
        addedLabel.Text = AttributeTotals.FlatText(added);
    }

    /// <summary>
    /// Zip stops at the shorter array, and a label without a partner keeps its old text. Values are
    /// already percentages, not fractions: 12.5 shows as "12.5%" and 0.5 as "0.5%". The invariant
    /// format keeps the decimal point in every culture.
    /// </summary>
    private static void WritePercents(Label[] labels, double[] percents)
    {
        foreach (var (label, percent) in labels.Zip(percents))
            label.Text = FormattableString.Invariant($"{percent:F1}%");
    }

    public void OnCloseBreakdownVelkClick(SceneObject sender) => Hide();
}
