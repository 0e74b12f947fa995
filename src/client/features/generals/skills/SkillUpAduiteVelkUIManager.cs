/*
 * Runs a plain window for a general's skills: three cells to choose from, the chosen skill's
 * details, and one panel each for levels and breakthroughs. Wake finds the parts and binds the
 * buttons once; VelkLoadValue then fills everything from a SkillChoice. The field type says which
 * skill is shown, and Choose changes it and loads again. Rules, prices and requests are left to
 * SkillChoice.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Skills in the plain window that a store's review sees: the same steps, without any show.</summary>
public sealed class SkillUpAduiteVelkUIManager : VelkWuJiangDetailAuditUIBase<SkillUpAduiteVelkUIManager>
{
    public int type;

    private Label levelupTitle = null!,
        level = null!,
        efficeDes = null!,
        silver = null!,
        matTitle = null!,
        matNum = null!;
    private Sprite chosenIcon = null!,
        chosenFrame = null!,
        matIcon = null!,
        matFrame = null!;
    private SceneObject levelUpWindow = null!,
        breakWindow = null!;
    private OnClickWrapper breakupBtn = null!;
    private VelkSkillItemPropAudit[] cells = [];

    /// <summary>
    /// Made anew at each use, so the buttons bound once in Wake act on the skill chosen at the time
    /// of the press.
    /// </summary>
    private SkillChoice Skill => new(wuJiang, type);

    public static void Show(
        SceneObject parent,
        SceneObject? kept,
        VelkWuJiang wuJiang,
        int type,
        Action onUpdate,
        Action<SceneObject> keep
    ) => VelkShow(parent, kept, "ui_win_skillupAudit", wuJiang, onUpdate, keep, opened => opened.type = type);

    protected override void Wake()
    {
        base.Wake();
        levelupTitle = Part<Label>("skillninfo/name_lbl");
        level = Part<Label>("skillninfo/lv_lbl");
        efficeDes = Part<Label>("skillninfo/desp_lbl");
        chosenIcon = Part<Sprite>("skillninfo/head_sp");
        chosenFrame = Part<Sprite>("skillninfo/touxiang_sp");
        silver = Part<Label>("levelup/onceneed/text_lbl");
        matIcon = Part<Sprite>("breakup/head/head_sp");
        matFrame = Part<Sprite>("breakup/head/touxiang_sp");
        matTitle = Part<Label>("breakup/namet_lbl");
        matNum = Part<Label>("breakup/count_lbl");
        levelUpWindow = Part<SceneObject>("levelup");
        breakWindow = Part<SceneObject>("breakup");
        // Each cell's number, 1 to 3, is passed to Choose as a skill type, so it has to agree with
        // the order of SkillChoice.All, which fills the same cells.
        cells =
        [
            .. Enumerable
                .Range(1, 3)
                .Select(number => Bind($"leftskill/head{number}Btn", () => Choose(number)).Object.Add<VelkSkillItemPropAudit>()),
        ];
        Bind("levelup/oncelevelupBtn", () => Skill.LevelUp(all: false, VelkDoUpdateValue, VelkLoadValue));
        breakupBtn = Bind("breakup/breakupBtn", () => Skill.BreakUp(VelkDoUpdateValue));
    }

    protected override void VelkLoadValue()
    {
        var skill = Skill;
        // If the general's level and the break level both leave room, VelknotNeedBreakup picks
        // exactly one panel. Otherwise each panel goes by its own limit: a skill level with its
        // general shows only the breakthrough, and with both limits reached neither is shown.
        bool bothPossible = skill.VelkskillLevelMax && skill.VelknotMaxBreakLevel;
        levelUpWindow.ActiveSelf = bothPossible ? skill.VelknotNeedBreakup : skill.VelkskillLevelMax;
        breakWindow.ActiveSelf = bothPossible ? !skill.VelknotNeedBreakup : skill.VelknotMaxBreakLevel;
        silver.Text = $"{skill.Price}";
        skill.ShowBook(matIcon, matFrame, matTitle, matNum);
        breakupBtn.Offer(skill.VelkCanBreakupSkill);
        skill.ShowIn(chosenIcon, chosenFrame);
        efficeDes.Text = skill.Effects;
        levelupTitle.Text = skill.Cell("title");
        level.Text = $"LV.{skill.Now.level}";
        foreach (var (cell, each) in cells.Zip(SkillChoice.All(wuJiang)))
            cell.VelkBindValue(each, type);
    }

    private void Choose(int chosen)
    {
        // A press on the skill already shown ends before the unlock check, and so gives no
        // message. The check lets the active skill through even while it is locked.
        if (chosen == type || !new SkillChoice(wuJiang, chosen).VelkCheckSkillUnlock())
            return;
        type = chosen;
        VelkLoadValue();
    }
}
