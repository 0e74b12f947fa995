/*
 * Draws generals as rows of heads that can be chosen, in a full form and a plainer one. The lists
 * name prefab and cell type; a cell's Wake gathers its widgets, by index in the full form and by
 * child path in the plain one, and binding writes the general into them. After a breakthrough,
 * playFx on the list finds the chosen cell, whose PlayFx runs the effect and passes BindFrame
 * along to redraw the head frame from breakLevel.
 */
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The heads beside the general who is being looked at.</summary>
public sealed class WuJiangDetailWuJiangList : VelkCheckedListBase<WuJiangBase>
{
    protected override string PrefabName => "ui_item_wujiangdetailwujiang";
    protected override Type ItemType => typeof(WuJiangDetailWuJiangItem);

    /// <summary>
    /// Looks through the cells for the first that is checked and plays its effect; with none
    /// checked it does nothing.
    /// </summary>
    public void playFx() =>
        items
            .Select(static cell => cell.Get<WuJiangDetailWuJiangItem>())
            .FirstOrDefault(static item => item is { VelkChecked: true })
            ?.PlayFx();
}

public class WuJiangDetailWuJiangItem : VelkCheckedItemBase<WuJiangBase>
{
    public Sprite icon = null!,
        headFrame = null!,
        talent = null!;
    public Label wuJiangName = null!,
        level = null!;
    public SceneObject starRoot = null!,
        hint = null!,
        yishangzhen = null!;
    public UI3DFX fx = null!;

    protected override void Wake()
    {
        onDetailVelkClick = Clicks[0];
        checkObj = Objects[0];
        starRoot = Objects[1];
        hint = Objects[2];
        yishangzhen = Objects[3];
        icon = Sprites[0];
        headFrame = Sprites[1];
        talent = Sprites[2];
        wuJiangName = Labels[0];
        level = Labels[1];
        fx = Effects[0];
    }

    protected override void VelkDoBindValue(WuJiangBase val)
    {
        VelkAtlasHelper.VelkBindDropSprite(icon, val.name);
        // There is no room for a whole word before the name.
        string form = val.isAwake ? Local("detail_awake_short") : "{0}";
        // For a general who is not awake the form is just "{0}", which leaves his title unchanged;
        // otherwise the localized short form is wrapped around it.
        wuJiangName.Text = string.Format(form, ActorTable.TitleOf(val.name));
        // The level is hidden for an entry that is not isWuJiang, though its text is still written
        // below.
        level.Object.ActiveSelf = val.isWuJiang;
        level.Text = $"{val.level}";
        VelkStarHelper.VelkShowStar(starRoot, val.star, wuJiangName.Depth, Vector3.Zero, new(10, 0, 0), 13, true, true);
        talent.Name = VelkAssetHelper.VelkTalentIcon(val.name);
        hint.ActiveSelf = val.Hint;
        BindFrame();
        yishangzhen.ActiveSelf = Session.BattleFormation.IsBattled(val.name);
    }

    /// <summary>The general has broken through.</summary>
    public void PlayFx()
    {
        // Picks the effect by break level: 1 to 3 give grade 1, 4 to 7 grade 2, 8 to 12 grade 3,
        // and 13 or more grade 4. Level 0 also falls to grade 1, but the check below keeps it from
        // playing.
        int grade = val.breakLevel switch
        {
            >= 13 => 4,
            >= 8 => 3,
            >= 4 => 2,
            _ => 1,
        };
        if (val.breakLevel > 0)
            fx.Play($"fx_ui_touxiang_jj_{grade}", BindFrame);
    }

    /// <summary>
    /// Reads the cell's own val and takes no parameter, so it can serve both the binding and the
    /// effect's callback.
    /// </summary>
    private void BindFrame() => VelkStarHelper.VelkBindHeadFrame(headFrame, val.breakLevel, false);
}

/// <summary>A head in a window where nothing can be done about what his red dot means.</summary>
public class DotlessWuJiangItem : WuJiangDetailWuJiangItem
{
    protected override void VelkDoBindValue(WuJiangBase val)
    {
        base.VelkDoBindValue(val);
        // Has to follow the base binding, which sets the dot from val.Hint.
        hint.ActiveSelf = false;
    }
}

public sealed class WujiangAuditList : VelkCheckedListBase<WuJiangBase>
{
    protected override string PrefabName => "ui_item_wujiangAudit";
    protected override Type ItemType => typeof(WujiangAuditItem);
}

public sealed class WujiangAuditItem : VelkCheckedItemBase<WuJiangBase>
{
    public Sprite icon = null!,
        headFrame = null!;
    public Label wuJiangName = null!,
        level = null!;
    public SceneObject yishangzhen = null!;

    protected override void Wake()
    {
        onDetailVelkClick = Object.GetOrAdd<OnClickWrapper>();
        checkObj = Child<SceneObject>("touxiang/bg_sp");
        icon = Child<Sprite>("head_sp");
        headFrame = Child<Sprite>("touxiang/touxiang_sp");
        wuJiangName = Child<Label>("touxiang/name_lbl");
        level = Child<Label>("touxiang/level_lbl");
        yishangzhen = Child<SceneObject>("kuang");
    }

    /// <summary>
    /// Unlike the full cell, this one writes the bare title without an awake form, and shows the
    /// level whatever isWuJiang says.
    /// </summary>
    protected override void VelkDoBindValue(WuJiangBase val)
    {
        VelkAtlasHelper.VelkBindDropSprite(icon, val.name);
        wuJiangName.Text = ActorTable.TitleOf(val.name);
        level.Text = $"LV{val.level}";
        VelkStarHelper.VelkBindHeadFrame(headFrame, val.breakLevel, false);
        yishangzhen.ActiveSelf = Session.BattleFormation.IsBattled(val.name);
    }
}
