using Banners.Engine;

namespace Banners.Client;

/// <summary>A skill with its picture and name; held, it tells what it does.</summary>
public abstract class SkillMedal : HeldDetail
{
    public Sprite icon = null!,
        frame = null!;
    public Label lbName = null!,
        detailName = null!,
        desp = null!,
        effect = null!;

    protected override void Wake() => TakeFields();

    public void VelkBindValue(string skillName)
    {
        string Cell(string column) => ResTableFullNameWrapper.GetItem("skill", skillName, column);
        VelkAtlasHelper.VelkBindSkillSprite(icon, skillName);
        lbName.Text = detailName.Text = Cell("title");
        desp.Text = Cell("desp1");
        effect.Text = Cell("effect");
        detailPanel.Object.ActiveSelf = false;
        // On a button the name chooses the skill.
        if (Object.GetAbove<Button>() == null)
            Get<HitArea>()?.Include(lbName);
    }

    /// <summary>The three skills of a general, on the children of a row.</summary>
    public static void BindRow<T>(SceneObject row, string general)
        where T : SkillMedal, new()
    {
        for (int i = 0; i < row.Children.Count; i++)
            row.Children[i].GetOrAdd<T>().VelkBindValue(Recruiting.SkillOf(general, i));
    }
}

public sealed class VelkSummonSkillProp : SkillMedal
{
    private const int FullSize = 77;

    /// <param name="logoSize">Any other size than 77 is a small one.</param>
    public void VelkBindValue(string skillName, int logoSize)
    {
        VelkBindValue(skillName);
        if (logoSize == FullSize)
            return;
        icon.Width = icon.Height = 55;
        frame.Width = frame.Height = 66;
    }
}

public sealed class VelkLimitWuJiangSkillShow : SkillMedal;
