/*
 * Draws one general's head, name, level and remaining life, or a blank place when there is none to
 * show. Both branches of BindValue set the same parts, so a cell can be bound again without
 * keeping anything of the general before.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A general of a team in the legion war, with what is left of his life.</summary>
public sealed class VelkLegionWarBattleWuJiangProp : CachedBehaviour
{
    private Sprite headFrame = null!,
        logo = null!,
        talent = null!,
        blood = null!;
    private Label wujiangName = null!,
        level = null!;
    private SceneObject starRoot = null!,
        deadObj = null!;

    /// <summary>
    /// Built anew at each use from the fields that Wake fills, so it cannot be used before Wake.
    /// </summary>
    private SmallHead Head => new(logo, headFrame, talent, starRoot) { StarStep = 10, StarSize = 13 };

    protected override void Wake()
    {
        headFrame = Sprites[0];
        logo = Sprites[1];
        talent = Sprites[2];
        blood = Sprites[3];
        wujiangName = Labels[0];
        level = Labels[1];
        starRoot = Objects[0];
        deadObj = Objects[1];
    }

    /// <param name="show">False for an empty place, or for one that is kept secret.</param>
    public void BindValue(VelkLegionWarTeamWuJiang? val, bool show)
    {
        if (!show || val == null)
        {
            Head.Clear();
            headFrame.Name = VelkStarHelper.EMPTY_HEAD_WENHAO;
            deadObj.ActiveSelf = false;
            wujiangName.Text = level.Text = "";
            blood.FillAmount = 1;
            return;
        }
        Head.Show(val.name, val.star, val.breakLevel);
        wujiangName.Text = VelkDropHelper.VelkDropTitle(val.name);
        level.Text = $"{val.level}";
        deadObj.ActiveSelf = val.isDead;
        // The dead, and those without a positive total, get an empty bar, which also avoids
        // dividing by zero. Otherwise 30 of 120 gives 0.25; the cast keeps the fraction.
        blood.FillAmount = val.isDead || val.totalLife <= 0 ? 0 : (float)val.life / val.totalLife;
    }
}
