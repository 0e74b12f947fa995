/*
 * Shows the general's name, stars, level, power and totals, and below that, in TitlePlate, the
 * title from his kills. ValuesCard remembers the power it last drew; when a refresh finds another
 * value, a routine shows the difference and brings the label to the new figure. oldFightVal and
 * countUp carry this between refreshes, and EndCountUp clears both when the card is disabled or
 * shown anew.
 */
using System.Collections;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The general's name, stars, power, level and totals. His power counts up or down to what it has become.</summary>
public sealed class ValuesCard : HallPanel
{
    private const float CountUpSeconds = 1,
        GainRises = 80;

    public Label wuJiangNameLabel = null!,
        detail_level = null!,
        detail_exp = null!,
        detail_fight = null!,
        fightAdd = null!;
    public Label totalLifeL = null!,
        totalHurtL = null!,
        totalNormalDefenseL = null!,
        totalMagicDefenseL = null!,
        totalHitL = null!,
        totalDodgeL = null!,
        totalCritL = null!,
        totalDeCritL = null!;
    public Slider detail_expSlider = null!;
    public Panel fightAddPanel = null!;

    private SceneObject[] stars = [],
        backStars = [];

    /// <summary>The power that the player has seen; none once he has looked away.</summary>
    private int? oldFightVal;
    /// <summary>
    /// Not null while a count is running, and the routine alone then writes detail_fight.
    /// </summary>
    private Routine? countUp;

    protected override void Wake()
    {
        base.Wake();
        // The first Places objects are the lit stars and the next Places their backgrounds, so the
        // order in the scene matters.
        stars = [.. Enumerable.Range(0, VelkStarHelper.Places).Select(position => Objects[position])];
        backStars = [.. Enumerable.Range(VelkStarHelper.Places, VelkStarHelper.Places).Select(position => Objects[position])];
    }

    protected override void OnDisable() => EndCountUp();

    public override void Show(VelkWuJiang general)
    {
        // Has to precede the base call, which draws at once: otherwise the gap between two
        // generals' powers would appear as a gain.
        EndCountUp();
        base.Show(general);
    }

    protected override void VelkLoadValue()
    {
        VelkShowFightAdd();
        LoadName();
        LoadLevel();
        for (int i = 0; i < VelkStarHelper.Places; i++)
        {
            // With 3 stars out of a possible 5, three are lit and five backgrounds show.
            stars[i].ActiveSelf = i < wuJiang.detail.star;
            backStars[i].ActiveSelf = i < Limits.maxWuJiangStar;
        }
        LoadTotals(Hall.Totals);
    }

    private void LoadName()
    {
        string format = wuJiang.wujiangAwakeInfo.VelkWuJiangIsAwake ? "breakcolorAwake_" : "breakcolorwhite_";
        wuJiangNameLabel.Text = Local(format + wuJiang.CurBreakLevel, ActorTable.TitleOf(wuJiang.name));
    }

    private void LoadLevel()
    {
        bool atTop = wuJiang.detail.level >= Limits.maxWuJiangLevel;
        detail_level.Text = Local("equipupgrade_level", wuJiang.detail.level);
        detail_exp.Text = atTop ? "" : $"{wuJiang.currentExp} / {wuJiang.nextLevelExp}";
        // At the top level the bar is simply full and no quotient is taken. The cast keeps the
        // fraction that whole numbers would lose.
        detail_expSlider.Value = atTop ? 1 : (float)wuJiang.currentExp / wuJiang.nextLevelExp;
    }

    private void LoadTotals(AttributeTotals sums)
    {
        var own = wuJiang.detail;
        totalLifeL.Text = $"{sums.TotalLife}";
        totalHurtL.Text = $"{sums.TotalHurt}";
        totalNormalDefenseL.Text = $"{own.normalDefense + sums.normalDefenseVal}";
        totalMagicDefenseL.Text = $"{own.magicDefense + sums.magicDefenseVal}";
        totalHitL.Text = $"{own.hitRate + sums.hitVal}";
        totalDodgeL.Text = $"{own.dodge + sums.dodgeVal}";
        totalCritL.Text = $"{own.crit + sums.critVal}";
        totalDeCritL.Text = $"{sums.deCritVal}";
    }

    private void VelkShowFightAdd()
    {
        // With nothing remembered the power is compared with itself, so a first draw writes it
        // without a count.
        int before = oldFightVal ?? wuJiang.Fight;
        // Stored before the count ends, so a refresh in the meantime sees no change and doesn't
        // start it over.
        oldFightVal = wuJiang.Fight;
        if (before != wuJiang.Fight)
        {
            // A second change cuts the first count short. The new one starts from the value the
            // first was heading for, not from the number on screen.
            Stop(countUp);
            countUp = Start(FightAdd(before, wuJiang.Fight));
        }
        else if (countUp == null)
            detail_fight.Text = $"{wuJiang.Fight}";
    }

    public IEnumerator FightAdd(int oldVal, int finalVal)
    {
        fightAddPanel.Object.ActiveSelf = true;
        fightAdd.Text = Flourishes.Change(finalVal - oldVal);
        // Runs for one second of real time. A rise from 1000 to 1200 stands at about 1100 halfway,
        // while the gain floats up towards 80.
        for (float start = Clock.Real; Clock.Real - start < CountUpSeconds; )
        {
            float t = (Clock.Real - start) / CountUpSeconds;
            fightAddPanel.Object.LocalPosition = new(0, MyTween.EaseOutBack(0, GainRises, t), 0);
            detail_fight.Text = $"{(long)Math.Max(oldVal, MyTween.Linear(oldVal, finalVal, t))}";
            yield return null;
        }
        fightAddPanel.Object.ActiveSelf = false;
        // The last frame seldom falls exactly on the second, so the final value is written
        // outright.
        detail_fight.Text = $"{finalVal}";
        // Hands the label back to VelkShowFightAdd.
        countUp = null;
    }

    private void EndCountUp()
    {
        Stop(countUp);
        countUp = null;
        oldFightVal = null;
        // A stopped routine never reaches its own last lines, so the floating gain must be hidden
        // here.
        fightAddPanel.Object.ActiveSelf = false;
    }
}

/// <summary>The title that his kills have earned him, at his feet.</summary>
public sealed class TitlePlate : HallPanel
{
    public SceneObject killTitleObj = null!;
    public Label wujiangTitle = null!;

    protected override void VelkLoadValue()
    {
        // Without a kill level the plate is hidden and its old text left alone.
        killTitleObj.ActiveSelf = wuJiang.killLevel > 0;
        if (wuJiang.killLevel > 0)
            wujiangTitle.Text = WuJiangKillTbl.getTitle(wuJiang.killLevel, true);
    }
}
