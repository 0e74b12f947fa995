/*
 * Draws two pages about the general, each wholly from his record whenever the base class refreshes
 * it. ProfilePage shows his badges, description and fight grades; StarPage shows how many souls he
 * has towards the next star or, once he is awake or at the highest star, towards the next lamp.
 * Neither page keeps state or changes him.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Who the general is, and how he compares.</summary>
public sealed class ProfilePage : HallPanel
{
    private const int GradeCount = 8;

    public Sprite detail_country = null!,
        detail_talent = null!,
        detail_pos = null!;
    public Label pos = null!,
        hurtDespL = null!,
        motto = null!;

    protected override void VelkLoadValue()
    {
        detail_talent.Name = VelkAssetHelper.VelkTalentIcon(wuJiang.name);
        detail_pos.Name = VelkPosType.BadgeOf(wuJiang.posType);
        Recruiting.BindCountry(detail_country, wuJiang.name);
        pos.Text = Local("wujiangdetail_dingwei1", ActorTable.Fact(wuJiang.name, "orientation"));
        hurtDespL.Text = Local(wuJiang.hurtType == 0 ? "phyhurt" : "maghurt");
        motto.Text = ActorTable.Fact(wuJiang.name, "desp");
        LoadGrades(wuJiang.fightGrades);
    }

    /// <summary>Each is a seal with its letter, and the name of what it judges below.</summary>
    private void LoadGrades(List<GradeInfo> grades)
    {
        // Everything is found by position: grade 2 uses Sprites[2] for its seal, Labels[2] for the
        // letter and Labels[10] for the name. The first eight sprites and sixteen labels must keep
        // that order.
        for (int i = 0; i < GradeCount; i++)
        {
            var seal = Sprites[i];
            // With fewer than eight grades the spare seals are hidden; grades past the eighth
            // aren't shown.
            seal.Object.ActiveSelf = i < grades.Count;
            if (i >= grades.Count)
                continue;
            string letter = VelkWuJiangGradeHelper.VelkGetFightGrade(grades[i].percent / 100);
            seal.Name = SealOf(letter);
            Labels[i].Text = letter;
            Labels[GradeCount + i].Text = Local($"fightGrade_{grades[i].type}", "").Trim();
        }
    }

    /// <summary>
    /// A letter not listed gets the grey seal, so a new grade still has a picture.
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
}

/// <summary>The souls that the general has for his next star or lamp.</summary>
public sealed class StarPage : HallPanel
{
    public Label about = null!,
        starUpL = null!,
        soulCount = null!;
    public Slider soulSlider = null!;
    public Sprite soulHead = null!;

    protected override void VelkLoadValue()
    {
        // Reaching the highest star is enough to switch the page to lamps, even before he is
        // awake.
        bool awakens = wuJiang.wujiangAwakeInfo.VelkWuJiangIsAwake || wuJiang.detail.star >= Session.VelkSysInfo.maxWuJiangStar;
        // Without a summary he counts as having no souls.
        int souls = wuJiang.Summary?.soulCount ?? 0,
            needed = wuJiang.NextSouls;
        about.Text = Local(awakens ? "detail_lamps_about" : "detail_souls_about");
        starUpL.Text = Local(awakens ? "wujiangAwakeup_1" : "StarUp");
        VelkAtlasHelper.VelkBindDropSprite(soulHead, wuJiang.name);
        soulCount.Text = needed > 0 ? $"{souls} / {needed}" : "";
        // With nothing needed the bar is full and the text empty, which also avoids dividing by
        // zero. 30 of 40 fills 0.75, where whole numbers would give 0; 50 of 40 is held at 1,
        // though the text still says 50 / 40.
        soulSlider.Value = needed > 0 ? Math.Min(1, (float)souls / needed) : 1;
    }
}
