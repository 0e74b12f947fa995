/*
 * Draws one general's head, an empty place or a secret one, in templates that may lack some
 * widgets. Show unpacks another player's general and passes it to BindValue, which either fills
 * the widgets or hands over to Clear. Optional widgets are null when the template has none, so
 * every write to them is guarded.
 */
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The head of a general, or the place for one. Only frame and picture must be there; the template is "headIcon".</summary>
public sealed class WuJiangItem : CachedBehaviour
{
    public Sprite headFrame = null!,
        logo = null!;
    public Label? wujiangName,
        wujiangLevel;
    public SceneObject? starRoot,
        add;
    public Sprite? talent;

    // A window may fill it before it shows it.
    protected override void Wake() => TakeWidgets();

    private void TakeWidgets()
    {
        headFrame = Sprites[0];
        logo = Sprites[1];
        talent = Sprites.Find(2);
        starRoot = Objects.Find(0);
        add = Objects.Find(1);
        // With two or more labels the first is the name and the second the level; a single label
        // is taken as the level, and there is no name.
        wujiangName = Labels.Count > 1 ? Labels.Find(0) : null;
        wujiangLevel = Labels.Find(Labels.Count > 1 ? 1 : 0);
    }

    /// <summary>A general of another player.</summary>
    public void Show(VelkPlayerWuJiangInfo general, int starSpace, int starSize) =>
        BindValue(
            general.wuJiangName,
            general.star,
            general.level,
            general.breakLevel,
            general.isAwake,
            true,
            starSpace,
            starSize
        );

    /// <param name="show">False keeps the place secret.</param>
    public void BindValue(string? name, int star, int level, int breakLevel, bool isAwake, bool show, int starSpace, int starSize)
    {
        // A missing logo tells that Wake has not run yet, so the widgets are gathered here.
        if (logo == null)
            TakeWidgets();
        // Depends on the name alone, so a secret place without a name shows this object too.
        add?.ActiveSelf = string.IsNullOrEmpty(name);
        if (!show || string.IsNullOrEmpty(name))
        {
            Clear(show);
            return;
        }
        VelkAtlasHelper.VelkBindDropSprite(logo!, name);
        VelkStarHelper.VelkBindHeadFrame(headFrame, breakLevel, false);
        wujiangName?.Text = VelkDropHelper.VelkGetWuJiangName(name, isAwake);
        wujiangLevel?.Text = $"{level}";
        talent?.Name = VelkAssetHelper.VelkTalentIcon(name);
        // Stars take the depth of the level label, or of the head frame where there is no such
        // label.
        if (starRoot != null)
            VelkStarHelper.VelkShowStar(
                starRoot,
                star,
                (wujiangLevel ?? (Widget)headFrame).Depth,
                Vector3.Zero,
                new(starSpace, 0, 0),
                starSize,
                true,
                true
            );
    }

    private void Clear(bool show)
    {
        // A place that may be seen gets the frame for break level -1 and no picture; a secret one
        // gets a fixed frame and a fixed picture instead. Texts, talent and stars are cleared in
        // both cases, so nothing remains of a general shown before.
        if (show)
            VelkStarHelper.VelkBindHeadFrame(headFrame, -1, false);
        else
            VelkAtlasHelper.VelkBindSprite(headFrame, "atlas_head", "ui_com_wupinbai1");
        logo.Name = show ? "" : "ui_jt_touxiangkuang2";
        wujiangName?.Text = "";
        wujiangLevel?.Text = "";
        talent?.Name = "";
        if (starRoot != null)
            VelkStarHelper.VelkClearStar(starRoot);
    }
}
