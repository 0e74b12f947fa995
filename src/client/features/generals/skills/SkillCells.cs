/*
 * Draws the cells for skills and talents. SkillTab.Show fills what both kinds of tab have in
 * common, and the two VelkBindValue methods work out quality, level and lock for it.
 * VelkSkillItemPropAudit stands apart: it finds its parts by path and lets the SkillChoice draw
 * itself.
 */
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

/// <summary>A skill or a talent in the row above the skills' panel.</summary>
public abstract class SkillTab : CachedBehaviour
{
    public Sprite icon = null!,
        frame = null!;
    public Label skillName = null!,
        effect = null!,
        level = null!;
    public SceneObject selected = null!,
        locked = null!,
        hint = null!;
    public UI3DFX fx = null!;

    /// <summary>
    /// Reuses the wrapper on the object or adds one, so the prefab needn't carry it.
    /// </summary>
    private OnClickWrapper onSkillVelkClick => Object.GetOrAdd<OnClickWrapper>();

    protected override void Wake() => TakeFields();

    protected void Show(string skill, int quality, int learnt, bool isLocked, Action<SceneObject> onClick)
    {
        VelkAtlasHelper.VelkBindSkillSprite(icon, skill);
        VelkStarHelper.VelkBindItemFrame(frame, quality, false);
        skillName.Text = $"[{VelkStarHelper.VelkLabelColor}]{ResTableFullNameWrapper.GetItem("skill", skill, "title")}[-]";
        effect.Text = ResTableFullNameWrapper.GetItem("skill", skill, "effect");
        // A locked tab shows no level, but it still gets its click handler.
        level.Text = isLocked ? "" : VelkStarHelper.VelkLevelFormat(learnt);
        locked.ActiveSelf = isLocked;
        // Assigned and not added, so binding a tab again replaces the former handler.
        onSkillVelkClick.onClick = onClick;
    }
}

public sealed class VelkSkillItemProp : SkillTab
{
    public void VelkBindValue(VelkSkill skill, bool isLocked, int selectedType, Action<SceneObject> onClick)
    {
        Show(skill.detail.resName, skill.detail.breakLevel, skill.detail.level, isLocked, onClick);
        // The tab is marked when its skill's type is the chosen one, and the effect is stopped
        // otherwise, in case it was playing from an earlier binding.
        selected.ActiveSelf = selectedType == skill.type;
        if (selected.ActiveSelf)
            fx.Play();
        else
            fx.Stop();
    }
}

public sealed class WuJiangTalentSkillItem : SkillTab
{
    /// <summary>
    /// Level 3 looks up the text "wuJiangTS_framColor3" and reads it as a number; a text that isn't
    /// one gives 0.
    /// </summary>
    public static int QualityOf(int talentLevel) => Utils.TryParse(Local($"wuJiangTS_framColor{talentLevel}"), 0);

    public void VelkBindValue(FactionSkillInfo talent, int breakLevel, Action<SceneObject> onClick) =>
        Show(
            talent.factionSkillName,
            QualityOf(talent.currentLevel),
            talent.currentLevel,
            breakLevel < Limits.unLockFactionSkill,
            onClick
        );
}

/// <summary>A skill in the plain window that a store's review sees.</summary>
public sealed class VelkSkillItemPropAudit : CachedBehaviour
{
    public Sprite icon = null!,
        frame = null!;
    public SceneObject selected = null!;

    protected override void Wake()
    {
        icon = Child<Sprite>("head_sp");
        frame = Child<Sprite>("touxiang_sp");
        selected = Child<SceneObject>("bg_sp");
    }

    public void VelkBindValue(SkillChoice skill, int selectedType)
    {
        skill.ShowIn(icon, frame);
        // Needs a new binding whenever the chosen type changes, as the cell doesn't keep its
        // skill.
        selected.ActiveSelf = skill.Type == selectedType;
    }
}
