/*
 * Writes the general's figures onto the page and animates changes in his power.
 * VelkLoadDetailValue is the full redraw and VelkLoadDetail the part for the page itself, which
 * splits into name, level, stars, profile and grades. InitPage must have run first, since it cuts
 * the shared object and label arrays into stars and grades. The power needs care: VelkLoadDetail
 * records it in oldFightVal, and VelkShowFightAdd compares the current power with that record, so
 * after a change the comparison has to come before the redraw.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// What the window tells of the general: name, stars, power, values and grades.
public sealed partial class wujiangdetailVelkUIManager
{
    /// <summary>
    /// These numbers also fix the layout of the shared arrays, so changing one moves every index
    /// behind it.
    /// </summary>
    private const int MostStars = 7,
        GradeCount = 8;
    private const float CountUpSeconds = 1,
        GainRises = 80;

    /// <summary>The power that was drawn last.</summary>
    public int oldFightVal;

    public SceneObject detailObj = null!,
        killTitleObj = null!,
        wujiangAttributeDetail = null!;
    public Label wuJiangNameLabel = null!,
        detail_level = null!,
        detail_exp = null!,
        detail_fight = null!,
        pos = null!,
        hurtDespL = null!,
        motto = null!,
        wujiangTitle = null!,
        starUpL = null!,
        soulCount = null!,
        fightAdd = null!;
    public Slider detail_expSlider = null!,
        soulSlider = null!;
    public Sprite detail_country = null!,
        detail_talent = null!,
        detail_pos = null!,
        soulHead = null!;
    public Panel fightAddPanel = null!;

    public SceneObject[] stars = [],
        backStars = [];
    public Label[] grateInfoLabels = [];

    /// <summary>
    /// Set while the power is being counted up. During that time the routine owns detail_fight, and
    /// VelkLoadDetail leaves the label alone.
    /// </summary>
    private Routine? countUp;

    /// <summary>
    /// Objects 0 to 6 are the lit stars and 7 to 13 their backgrounds. Labels 0 to 7 hold the grade
    /// letters, and LoadGrades takes 8 to 15 for the names.
    /// </summary>
    private void InitPage()
    {
        stars = [.. Enumerable.Range(0, MostStars).Select(position => Objects[position])];
        backStars = [.. Enumerable.Range(MostStars, MostStars).Select(position => Objects[position])];
        grateInfoLabels = [.. Enumerable.Range(0, GradeCount).Select(position => Labels[position])];
    }

    public void VelkLoadDetailValue(VelkWuJiang wuJiang)
    {
        VelkLoadDetail(wuJiang);
        VelkLoadYaoShui(initResp);
        VelkLoadOtherDetail(wuJiang);
        VelkloadFavorability(wuJiang);
    }

    public void VelkLoadDetail(VelkWuJiang wuJiang)
    {
        // Recorded even when the page is hidden, so the next comparison starts from the latest
        // power and not from the last one seen.
        oldFightVal = wuJiang.Fight;
        if (!detailObj.Active)
            return;
        // Writing here during a count-up would make the number jump to the end and back.
        if (countUp == null)
            detail_fight.Text = $"{oldFightVal}";
        LoadName(wuJiang);
        LoadLevel(wuJiang);
        LoadStars(wuJiang);
        LoadProfile(wuJiang);
        LoadGrades(wuJiang.fightGrades);
        VelkLoadDetailAddVal(wuJiang);
        VelkLoadHint(wuJiang);
        // The list is refilled only while it can be seen.
        if (destinyList.Object.Active)
            LoadDestinies();
    }

    private void LoadName(VelkWuJiang wuJiang)
    {
        // The text key joins the prefix and the break level: an awakened general at level 3 uses
        // "breakcolorAwake_3".
        string format = wuJiang.wujiangAwakeInfo.VelkWuJiangIsAwake ? "breakcolorAwake_" : "breakcolorwhite_";
        wuJiangNameLabel.Text = Local(format + wuJiang.CurBreakLevel, ActorTable.TitleOf(wuJiang.name));
        killTitleObj.ActiveSelf = wuJiang.killLevel > 0;
        if (wuJiang.killLevel > 0)
            wujiangTitle.Text = WuJiangKillTbl.getTitle(wuJiang.killLevel, true);
    }

    private void LoadLevel(VelkWuJiang wuJiang)
    {
        bool atTop = wuJiang.detail.level >= Limits.maxWuJiangLevel;
        detail_level.Text = Local("equipupgrade_level", wuJiang.detail.level);
        detail_exp.Text = atTop ? "" : $"{wuJiang.currentExp} / {wuJiang.nextLevelExp}";
        // At the top level the bar is full and nothing is divided. Otherwise the cast matters: 30
        // of 120 gives 0.25, where whole numbers would give 0.
        detail_expSlider.Value = atTop ? 1 : (float)wuJiang.currentExp / wuJiang.nextLevelExp;
    }

    private void LoadStars(VelkWuJiang wuJiang)
    {
        // The two rows have different limits: with 3 stars and a maximum of 5, three are lit over
        // five backgrounds and the last two places stay empty.
        for (int i = 0; i < MostStars; i++)
        {
            stars[i].ActiveSelf = i < wuJiang.detail.star;
            backStars[i].ActiveSelf = i < Limits.maxWuJiangStar;
        }
        // An awakened general, or one with all seven stars, has awakening as his next step, so the
        // button's text changes.
        bool awakens = wuJiang.wujiangAwakeInfo.VelkWuJiangIsAwake || wuJiang.detail.star >= MostStars;
        starUpL.Text = Local(awakens ? "wujiangAwakeup_1" : "StarUp");
        // Without a summary he counts as having no souls.
        int souls = wuJiang.Summary?.soulCount ?? 0;
        VelkAtlasHelper.VelkBindDropSprite(soulHead, wuJiang.name);
        soulCount.Text = wuJiang.nextStarupSoul > 0 ? $"{souls} / {wuJiang.nextStarupSoul}" : $"{souls}";
        // When no further souls are asked for, the bar is full and no division takes place. A
        // surplus is capped: 30 of 20 gives 1, not 1.5.
        soulSlider.Value = wuJiang.nextStarupSoul > 0 ? Math.Min(1, (float)souls / wuJiang.nextStarupSoul) : 1;
    }

    private void LoadProfile(VelkWuJiang wuJiang)
    {
        detail_talent.Name = VelkAssetHelper.VelkTalentIcon(wuJiang.name);
        detail_pos.Name = VelkPosType.BadgeOf(wuJiang.posType);
        Recruiting.BindCountry(detail_country, wuJiang.name);
        pos.Text = Local("wujiangdetail_dingwei1", ActorTable.Fact(wuJiang.name, "orientation"));
        hurtDespL.Text = Local(wuJiang.hurtType == 0 ? "phyhurt" : "maghurt");
        motto.Text = ActorTable.Fact(wuJiang.name, "desp");
    }

    /// <summary>Each is a seal with its letter, and the name of what it judges below.</summary>
    private void LoadGrades(List<GradeInfo> grades)
    {
        for (int i = 0; i < GradeCount; i++)
        {
            var seal = Sprites[i];
            // Seals beyond the number of grades are hidden, so a shorter list leaves none over
            // from the general shown before.
            seal.Object.ActiveSelf = i < grades.Count;
            if (i >= grades.Count)
                continue;
            string letter = VelkWuJiangGradeHelper.VelkGetFightGrade(grades[i].percent / 100);
            seal.Name = SealOf(letter);
            grateInfoLabels[i].Text = letter;
            Labels[GradeCount + i].Text = Local($"fightGrade_{grades[i].type}", "").Trim();
        }
    }

    /// <summary>
    /// Any letter outside these five gets the grey seal.
    /// </summary>
    private static string SealOf(string grade) =>
        grade switch
        {
            "SS" => "gradeseal_red",
            "S" => "gradeseal_orange",
            "A" => "gradeseal_purple",
            "B" => "gradeseal_blue",
            "C" => "gradeseal_green",
            _ => "gradeseal_grey",
        };

    public void OnwujiangdetailBtnVelkClick(SceneObject sender)
    {
        wujiangAttributeDetail.ActiveSelf = !wujiangAttributeDetail.ActiveSelf;
        // The potions are closed whether the breakdown opens or shuts; OnLevelupVelkClick does the
        // reverse, so the two do not overlap.
        jingyanWindow.ActiveSelf = false;
    }

    public void OnCloseBreakdownVelkClick(SceneObject sender) => wujiangAttributeDetail.ActiveSelf = false;

    public void VelkShowFightAdd()
    {
        int now = General.Fight;
        // An unchanged power has nothing to show, and a hidden window plays no animation.
        if (now == oldFightVal || !Object.Active)
            return;
        // An earlier run is ended first, or two routines would write to the same label.
        EndCountUp();
        countUp = Start(FightAdd(oldFightVal, now));
    }

    public IEnumerator FightAdd(int oldVal, int finalVal)
    {
        fightAddPanel.Depth = depth + 21;
        fightAddPanel.Object.ActiveSelf = true;
        fightAdd.Text = Flourishes.Change(finalVal - oldVal);
        for (float start = Clock.Real; Clock.Real - start < CountUpSeconds; )
        {
            float t = (Clock.Real - start) / CountUpSeconds;
            fightAddPanel.Object.LocalPosition = new(0, MyTween.EaseOutBack(0, GainRises, t), 0);
            // From 1000 to 1200 the label reads 1100 halfway. Math.Max keeps it from dropping
            // below the old value, so a loss stays at the old number until the end.
            detail_fight.Text = $"{(long)Math.Max(oldVal, MyTween.Linear(oldVal, finalVal, t))}";
            yield return null;
        }
        fightAddPanel.Object.ActiveSelf = false;
        // The loop stops short of the full second, so the exact value is written here.
        detail_fight.Text = $"{finalVal}";
        countUp = null;
    }

    /// <summary>
    /// A stopped routine never reaches its own last lines, so its panel and countUp are reset here.
    /// </summary>
    private void EndCountUp()
    {
        Stop(countUp);
        countUp = null;
        fightAddPanel.Object.ActiveSelf = false;
    }
}
